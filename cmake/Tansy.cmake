# How this project's libraries, programs and tests are put together.

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(ZLIB REQUIRED)
find_package(CURL REQUIRED)
find_package(SQLite3 REQUIRED)
pkg_check_modules(SDL REQUIRED IMPORTED_TARGET sdl2 SDL2_image SDL2_ttf SDL2_mixer)

find_program(TANSY_LINKER mold)
find_program(TANSY_COMPILER_CACHE ccache)
if(TANSY_COMPILER_CACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${TANSY_COMPILER_CACHE})
endif()

add_library(tansy_options INTERFACE)
target_include_directories(tansy_options INTERFACE "${CMAKE_SOURCE_DIR}/src")
# Single-precision formulas must give the same result everywhere, so no fused steps.
target_compile_options(tansy_options INTERFACE -ffp-contract=off -Wall -Wextra -Wno-missing-field-initializers)
target_link_libraries(tansy_options INTERFACE PkgConfig::SDL ZLIB::ZLIB CURL::libcurl SQLite::SQLite3 Threads::Threads)
if(TANSY_LINKER)
  target_link_options(tansy_options INTERFACE -fuse-ld=mold)
endif()
if(TANSY_CHECKS)
  target_compile_options(tansy_options INTERFACE -Werror -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  target_link_options(tansy_options INTERFACE -fsanitize=address,undefined)
endif()

# The standard headers that nearly every file reads are compiled once.
add_library(tansy_precompiled OBJECT "${CMAKE_SOURCE_DIR}/cmake/Precompiled.cpp")
target_link_libraries(tansy_precompiled PUBLIC tansy_options)
target_precompile_headers(tansy_precompiled PRIVATE "${CMAKE_SOURCE_DIR}/cmake/Precompiled.h")

set_property(GLOBAL PROPERTY TANSY_LIBRARIES "")

# A folder of sources. Component types register themselves while the program
# starts, so a program takes every object file of a library, named or not.
function(tansy_library name folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS "${folder}/*.cpp")
  if(NOT sources)
    return()
  endif()
  add_library(${name} OBJECT ${sources})
  target_link_libraries(${name} PUBLIC tansy_options)
  target_precompile_headers(${name} REUSE_FROM tansy_precompiled)
  set_property(GLOBAL APPEND PROPERTY TANSY_LIBRARIES ${name})
endfunction()

function(tansy_link target)
  get_property(libraries GLOBAL PROPERTY TANSY_LIBRARIES)
  foreach(library ${libraries})
    target_sources(${target} PRIVATE $<TARGET_OBJECTS:${library}>)
  endforeach()
  # Names of functions for the stack texts in the log.
  target_link_options(${target} PRIVATE -rdynamic)
  target_link_libraries(${target} PRIVATE tansy_options)
  target_precompile_headers(${target} REUSE_FROM tansy_precompiled)
  target_compile_definitions(${target} PRIVATE TANSY_CONTENT_FOLDER="${CMAKE_SOURCE_DIR}/content")
endfunction()

function(tansy_program name folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS "${folder}/*.cpp")
  if(NOT sources)
    return()
  endif()
  add_executable(${name} ${sources})
  tansy_link(${name})
endfunction()

function(tansy_tests name folder)
  find_package(GTest REQUIRED)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS "${folder}/*.cpp")
  add_executable(${name} ${sources})
  tansy_link(${name})
  target_include_directories(${name} PRIVATE "${CMAKE_SOURCE_DIR}/${folder}")
  target_compile_definitions(${name} PRIVATE TANSY_TEST_FOLDER="${CMAKE_SOURCE_DIR}/${folder}")
  target_link_libraries(${name} PRIVATE GTest::gmock GTest::gtest)
  include(GoogleTest)
  gtest_discover_tests(${name} DISCOVERY_MODE PRE_TEST PROPERTIES TIMEOUT 120)
endfunction()

function(tansy_benchmarks name folder)
  find_package(benchmark REQUIRED)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS "${folder}/*.cpp")
  add_executable(${name} ${sources})
  tansy_link(${name})
  target_link_libraries(${name} PRIVATE benchmark::benchmark)
endfunction()
