# How every target is compiled and linked.

find_program(CCACHE ccache)
if(CCACHE)
	# Precompiled headers need the looser time checks; without them nothing would ever be found in the cache. It must ask
	# the dependency files what has changed: the preprocessor would read the old precompiled header and see no difference.
	set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
		CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
		CCACHE_DEPEND=1 CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE})
endif()

find_program(MOLD mold)
if(MOLD)
	add_link_options(-fuse-ld=mold)
endif()

add_compile_options(-Wall -Wextra -Wno-missing-field-initializers -fpch-preprocess)
# g++ 12 sees overflows and overlaps that are none, already in `"x" + text`. The sanitizers look for the real ones.
add_compile_options(-Wno-stringop-overflow -Wno-restrict -Wno-array-bounds)
if(CAROMHOLD_STRICT)
	add_compile_options(-Werror)
endif()
if(CAROMHOLD_SANITIZE)
	add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer -O1)
	add_compile_options(-Wno-maybe-uninitialized) # the checks make g++ see that in std::regex
	add_link_options(-fsanitize=address,undefined)
endif()

# A library of all sources in the current folder and below it.
function(caromhold_library name)
	file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
	add_library(${name} STATIC ${sources})
endfunction()
