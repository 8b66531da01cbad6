set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_CXX_SCAN_FOR_MODULES OFF)
set(CMAKE_CXX_FLAGS_DEBUG "-Og -g1")
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -g1")
# For a debugger, without optimisation. fmt optimises its own functions all the same; tracked variables in them would
# make gdb stop at the start of all functions around them, where the arguments are not in place yet. With the linker's
# stubs for calls it would stop in those, too.
set(CMAKE_CXX_FLAGS_SYMBOLS "-g -fno-var-tracking -fno-plt")
# The mod/ref analysis of g++ 12 overlooks structs that a function reads or writes through a reference, so that its
# callers lose stores (seen in the outlines of models). g++ 13 is sound.
add_compile_options($<$<COMPILE_LANG_AND_ID:CXX,GNU>:-fno-ipa-modref>)

# One position-independent form for libraries and programs, so that all of them can share precompiled headers.
set(CMAKE_POSITION_INDEPENDENT_CODE OFF)
add_compile_options(-Wall -Wextra -fPIC -Wno-unused-parameter -Wno-missing-field-initializers)
add_compile_options($<$<COMPILE_LANGUAGE:CXX>:-Wno-subobject-linkage> $<$<COMPILE_LANGUAGE:CXX>:-Winvalid-pch>)
add_compile_definitions(GLM_FORCE_CTOR_INIT)

if(WARNINGS_AS_ERRORS)
  add_compile_options(-Werror)
endif()

if(CHECKS)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# Static libraries name their objects, which would else lie on the disk twice.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qc --thin <TARGET> <LINK_FLAGS> <OBJECTS>")
set(CMAKE_CXX_ARCHIVE_APPEND "<CMAKE_AR> q --thin <TARGET> <LINK_FLAGS> <OBJECTS>")

find_program(CCACHE ccache)
if(CCACHE)
  set(launcher ${CMAKE_SOURCE_DIR}/cmake/compile ${CMAKE_SOURCE_DIR} ${CCACHE})
  set(CMAKE_C_COMPILER_LAUNCHER ${launcher})
  set(CMAKE_CXX_COMPILER_LAUNCHER ${launcher})
  add_compile_options($<$<COMPILE_LANGUAGE:CXX>:-fpch-preprocess>)
endif()
add_compile_options(-fmacro-prefix-map=${CMAKE_SOURCE_DIR}/=)
