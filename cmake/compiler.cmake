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

# A library of all sources in the current folder and below it.
function(caromhold_library name)
	file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
	add_library(${name} STATIC ${sources})
endfunction()
