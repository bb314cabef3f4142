# How every target is compiled and linked.

if(CMAKE_SOURCE_DIR MATCHES "['&?^*`\t]")
	file(CREATE_LINK ${CMAKE_SOURCE_DIR} ${CMAKE_BINARY_DIR}/checkout SYMBOLIC)
	set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/cmake/compile)
endif()

find_program(MOLD mold)
if(MOLD)
	add_link_options(-fuse-ld=mold)
endif()

add_compile_options(-Wall -Wextra -Wno-missing-field-initializers)
add_compile_options(-Wno-deprecated-declarations) # libstdc++'s own stable_sort uses one
if(CAROMHOLD_STRICT)
	add_compile_options(-Werror)
endif()
if(CAROMHOLD_SANITIZE)
	add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer -O1)
	add_link_options(-fsanitize=address,undefined)
endif()

# Sources of one folder are compiled together, also with those of folders in it, as in battle/shots. That takes little
# more than half the time from nothing, but more after an edit.
function(caromhold_compile_together target)
	if(NOT CAROMHOLD_TOGETHER)
		return()
	endif()
	set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
	get_target_property(sources ${target} SOURCES)
	foreach(source ${sources})
		cmake_path(GET source PARENT_PATH folder)
		cmake_path(RELATIVE_PATH folder BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
		string(REGEX REPLACE "^([^/]*/[^/]*)/.*" "\\1" folder "${folder}")
		string(MAKE_C_IDENTIFIER "${folder}" group)
		set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${group})
	endforeach()
endfunction()

# A library of all sources in the current folder and below it.
function(caromhold_library name)
	file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
	add_library(${name} STATIC ${sources})
endfunction()
