option(PRECOMPILE "Precompile the headers that most files use" ON)
if(PRECOMPILE)
  # With a timestamp in the precompiled header, none of ccache's results would fit after a new clone.
  target_compile_options(ours INTERFACE "$<$<CXX_COMPILER_ID:Clang>:SHELL:-Xclang -fno-pch-timestamp>")
else()
  set(CMAKE_DISABLE_PRECOMPILE_HEADERS ON)
endif()

# precompiled(NAME [OPTIONS …] [LIBRARIES …]) precompiles NAME.h of this folder.
function(precompiled name)
  cmake_parse_arguments(PARSE_ARGV 1 its "" "" "OPTIONS;LIBRARIES")
  set(target precompiled_${name})
  file(CONFIGURE OUTPUT ${target}.cpp CONTENT "")
  add_library(${target} OBJECT ${CMAKE_CURRENT_BINARY_DIR}/${target}.cpp)
  target_link_libraries(${target} PUBLIC ours ${its_LIBRARIES})
  target_compile_options(${target} PUBLIC ${its_OPTIONS})
  target_precompile_headers(${target} PRIVATE <tools/precompiled/${name}.h>)
endfunction()

# The target also takes over the header's options and libraries, since the header can't be used with others.
function(precompile target name)
  target_link_libraries(${target} PRIVATE precompiled_${name})
  target_precompile_headers(${target} REUSE_FROM precompiled_${name})
endfunction()
