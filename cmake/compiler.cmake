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

# The sources of a folder such as battle/shots are compiled together, and so are small neighbours in one folder. That
# takes little more than half the time from nothing, but more after an edit.
function(caromhold_compile_together target)
	if(NOT CAROMHOLD_TOGETHER)
		return()
	endif()
	set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
	get_target_property(sources ${target} SOURCES)
	foreach(source ${sources})
		cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE path)
		string(REGEX MATCH "^[^/]*/([^/]*/)?" folder ${path})
		list(APPEND folders ${folder})
		list(APPEND sources_of_${folder} ${source})
	endforeach()
	list(REMOVE_DUPLICATES folders)
	foreach(folder ${folders})
		list(LENGTH sources_of_${folder} size)
		set(group ${folder})
		if(size LESS 4)
			string(REGEX REPLACE "/.*" "/small" group ${folder})
		endif()
		string(MAKE_C_IDENTIFIER ${group} group)
		set_source_files_properties(${sources_of_${folder}} PROPERTIES UNITY_GROUP ${group})
	endforeach()
endfunction()

# A library of all sources in the current folder and below it.
function(caromhold_library name)
	file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
	add_library(${name} STATIC ${sources})
endfunction()
