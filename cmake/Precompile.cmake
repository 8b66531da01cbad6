# Precompiles headers for a target. Names in angle brackets keep the work tree's path out, so that the compiler cache
# serves all trees.
function(precompile target)
  target_precompile_headers(${target} PRIVATE ${ARGN})
  set_target_properties(${target} PROPERTIES DEFINE_SYMBOL "")  # else only the library itself could use them
endfunction()
