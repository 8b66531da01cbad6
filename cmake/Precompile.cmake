# Precompiles headers for a target. Names in angle brackets keep the work tree's path out, so that the compiler
# cache serves all trees. Headers of ours that are not written yet are left out.
function(precompile target)
  set(headers)
  foreach(header ${ARGN})
    string(REGEX REPLACE "[<>]" "" path ${header})
    if(NOT path MATCHES "^(engine|core)/" OR EXISTS ${CMAKE_SOURCE_DIR}/src/${path})
      list(APPEND headers ${header})
    endif()
  endforeach()
  target_precompile_headers(${target} PRIVATE ${headers})
  set_target_properties(${target} PROPERTIES DEFINE_SYMBOL "")  # else only the library itself could use them
endfunction()
