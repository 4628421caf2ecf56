# Precompiled headers of one content differ from build to build. So that ccache still knows what it has compiled
# with an equal one, also in another work tree, it takes the .sum beside it: what went into the header.
function(quorvanite_precompile target)
  target_precompile_headers(${target} PRIVATE ${ARGN})
  set(inputs ${ARGN} ${CMAKE_SOURCE_DIR}/src/core/text/app_localizations.h
      ${CMAKE_SOURCE_DIR}/src/core/text/messages/messages_en.def)
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${inputs})
  set(sum "${CMAKE_CXX_COMPILER_VERSION} ${Qt6_VERSION}")
  foreach(input ${inputs})
    file(SHA256 ${input} hash)
    string(APPEND sum " ${hash}")
  endforeach()
  file(WRITE ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${target}.dir/cmake_pch.hxx.gch.sum "${sum}")
endfunction()

# A library is one folder of src/ with everything below it. A file that ends in _windows.cpp or _linux.cpp is
# for that system alone.
function(quorvanite_library name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${name}/*.cpp
       ${CMAKE_SOURCE_DIR}/src/${name}/*.h)
  if(WIN32)
    list(FILTER sources EXCLUDE REGEX _linux.cpp$)
  else()
    list(FILTER sources EXCLUDE REGEX _windows.cpp$)
  endif()
  if(NOT sources)
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${ARGN})
    return()
  endif()
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  target_link_libraries(${name} PUBLIC ${ARGN})
  quorvanite_precompile(${name} ${CMAKE_SOURCE_DIR}/cmake/${name}_pch.h)
endfunction()
