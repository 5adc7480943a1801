# Compiler options and functions for the libraries, programs and tests of this project.

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(ZLIB REQUIRED)
find_package(CURL REQUIRED)
find_package(SQLite3 REQUIRED)
pkg_check_modules(SDL REQUIRED IMPORTED_TARGET sdl2 SDL2_image SDL2_ttf SDL2_mixer vorbisfile)
pkg_check_modules(ICU REQUIRED IMPORTED_TARGET icu-uc)

find_program(TANSY_LINKER mold)
find_program(TANSY_COMPILER_CACHE ccache)
if(TANSY_COMPILER_CACHE)
  # Relative paths let all checkouts of the project share the compiler's cache.
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_SLOPPINESS=pch_defines,time_macros
      CCACHE_DEPEND=1 CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${TANSY_COMPILER_CACHE})
endif()

add_library(tansy_options INTERFACE)
target_include_directories(tansy_options INTERFACE "${CMAKE_SOURCE_DIR}/src")
# Without fused multiply-add, calculations with floats give the same result on all processors. Without errno,
# the compiler can calculate several square roots at once, which makes drawing faster; no code reads errno
# after a mathematical function.
target_compile_options(tansy_options INTERFACE -ffp-contract=off -fno-math-errno -Wall -Wextra -Wno-missing-field-initializers)
target_link_libraries(tansy_options INTERFACE PkgConfig::SDL PkgConfig::ICU ZLIB::ZLIB CURL::libcurl SQLite::SQLite3 Threads::Threads)
if(TANSY_LINKER)
  # Without --no-fork, mold may still have the program open for writing when the build ends. The system would
  # then refuse to start the program.
  target_link_options(tansy_options INTERFACE -fuse-ld=mold -Wl,--no-fork)
endif()
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  # For an error inside a macro such as HAS_MEMBERS, print only the line, not every step of its expansion.
  target_compile_options(tansy_options INTERFACE -ftrack-macro-expansion=0
                         $<$<BOOL:${TANSY_BATCHES}>:-Wno-subobject-linkage>)
  # In optimised builds, GCC 12 gives false warnings about overflows when strings are joined with +.
  target_compile_options(tansy_options INTERFACE
                         "$<$<CONFIG:Release>:-Wno-stringop-overflow;-Wno-array-bounds;-Wno-restrict>")
  # Later versions and other compilers have further warnings, which must not stop the build.
  if(TANSY_CHECKS AND CMAKE_CXX_COMPILER_VERSION VERSION_LESS 13)
    target_compile_options(tansy_options INTERFACE -Werror)
  endif()
endif()
if(TANSY_CHECKS)
  target_compile_options(tansy_options INTERFACE -fsanitize=address -fno-omit-frame-pointer)
  target_link_options(tansy_options INTERFACE -fsanitize=address,undefined)
endif()

# Additional options for the game's own code. Tests don't use them, because their long functions would take
# several times as long to compile.
add_library(tansy_source_options INTERFACE)
target_link_libraries(tansy_source_options INTERFACE tansy_options)
if(TANSY_CHECKS)
  # Three checks are switched off, because they take a third of the compile time. The address sanitizer finds
  # null pointers too, and the other two have never found an error.
  target_compile_options(tansy_source_options INTERFACE -fsanitize=undefined
                         -fno-sanitize=null,alignment,object-size -fno-sanitize-recover=undefined)
endif()

# Files that are never compiled in a batch with others, so that a single test can be linked with them.
set(TANSY_COMPILED_ALONE "^(support/|main\\.cpp)")

# Precompiles the standard headers that nearly every file includes.
add_library(tansy_precompiled OBJECT "${CMAKE_SOURCE_DIR}/cmake/Precompiled.cpp")
target_link_libraries(tansy_precompiled PUBLIC tansy_source_options)
target_precompile_headers(tansy_precompiled PRIVATE "<../cmake/Precompiled.h>")

# Only these files are compiled with the path of the checkout. All others are compiled identically in every
# checkout, so that the checkouts can share the compiler's cache.
set_property(SOURCE src/player/Main.cpp tests/support/EngineTest.cpp
             tests/game/map/MapPartsTest.cpp tests/play/SessionsTest.cpp
             bench/game/BoardBench.cpp bench/game/PlayBench.cpp bench/game/BookBench.cpp bench/game/MapBench.cpp
             APPEND PROPERTY COMPILE_DEFINITIONS "TANSY_CONTENT_FOLDER=\"${CMAKE_SOURCE_DIR}/content\"")
set_property(SOURCE tests/game/shell/tables/BrokenTablesTest.cpp APPEND PROPERTY COMPILE_DEFINITIONS
             "TANSY_SHIPPED_TABLES=\"${CMAKE_SOURCE_DIR}/content/Resources/net_config.json\"")
set_property(SOURCE tests/IncludeDirectionsTest.cpp tests/AwaitedCallsTest.cpp tests/TypeNamesTest.cpp
             tests/engine/assets/ShippedTextsTest.cpp
             APPEND PROPERTY COMPILE_DEFINITIONS "TANSY_SOURCE_FOLDER=\"${CMAKE_SOURCE_DIR}/src\"")

set_property(GLOBAL PROPERTY TANSY_LIBRARIES "")

# tansy_sources(RESULT FOLDER ROOT) sets RESULT to the sources below FOLDER. With TANSY_BATCHES, up to five files
# of a folder are compiled as one, which takes half the time, because they include the same headers. CMake's own
# unity builds can't be used: they contain the path of the checkout, so that checkouts couldn't share the
# compiler's cache.
function(tansy_sources result folder root)
  file(GLOB_RECURSE files CONFIGURE_DEPENDS "${folder}/*.cpp")
  if(NOT TANSY_BATCHES)
    set(${result} ${files} PARENT_SCOPE)
    return()
  endif()
  set(sources "")
  set(last "")
  foreach(file ${files})
    cmake_path(RELATIVE_PATH file BASE_DIRECTORY "${CMAKE_SOURCE_DIR}/${root}" OUTPUT_VARIABLE name)
    get_property(definitions SOURCE "${file}" PROPERTY COMPILE_DEFINITIONS)
    if(definitions OR name MATCHES "${TANSY_COMPILED_ALONE}")
      list(APPEND sources "${file}")
      continue()
    endif()
    cmake_path(GET name PARENT_PATH place)
    if(NOT place STREQUAL last OR count EQUAL 5)
      if(NOT place STREQUAL last)
        set(number 0)
      endif()
      math(EXPR number "${number} + 1")
      set(last "${place}")
      set(count 0)
      set(batch "${CMAKE_BINARY_DIR}/batches/${root}/${place}/${number}.cpp")
      list(APPEND batches "${batch}")
      set(text_${batch} "")
    endif()
    math(EXPR count "${count} + 1")
    string(APPEND "text_${batch}" "#include \"${name}\"\n")
  endforeach()
  foreach(batch ${batches})
    file(CONFIGURE OUTPUT "${batch}" CONTENT "${text_${batch}}" @ONLY)
  endforeach()
  set(${result} ${sources} ${batches} PARENT_SCOPE)
endfunction()

# Adds a library with all sources below a folder. It is an object library, because component types register
# themselves when the program starts: the linker would drop their files from a static library.
function(tansy_library name folder)
  tansy_sources(sources ${folder} src)
  add_library(${name} OBJECT ${sources})
  target_link_libraries(${name} PUBLIC tansy_source_options)
  target_precompile_headers(${name} REUSE_FROM tansy_precompiled)
  set_property(GLOBAL APPEND PROPERTY TANSY_LIBRARIES ${name})
endfunction()

# Adds an executable with all sources below a folder and all libraries.
function(tansy_executable name folder)
  string(REGEX MATCH "^[a-z]+" root ${folder})
  tansy_sources(sources ${folder} ${root})
  add_executable(${name} ${sources})
  get_property(libraries GLOBAL PROPERTY TANSY_LIBRARIES)
  foreach(library ${libraries})
    target_sources(${name} PRIVATE $<TARGET_OBJECTS:${library}>)
  endforeach()
  # Exports the names of functions, so that stack traces in the log can show them.
  target_link_options(${name} PRIVATE -rdynamic)
endfunction()

function(tansy_program name folder)
  tansy_executable(${name} ${folder})
  target_link_libraries(${name} PRIVATE tansy_source_options)
  target_precompile_headers(${name} REUSE_FROM tansy_precompiled)
endfunction()

function(tansy_tests name folder)
  find_package(GTest REQUIRED)
  tansy_executable(${name} ${folder})
  target_include_directories(${name} PRIVATE ${folder})
  target_link_libraries(${name} PRIVATE tansy_options GTest::gmock GTest::gtest)
  target_compile_options(${name} PRIVATE -O0)
  target_precompile_headers(${name} PRIVATE "<../cmake/PrecompiledTests.h>")
  include(GoogleTest)
  gtest_discover_tests(${name} DISCOVERY_MODE PRE_TEST PROPERTIES TIMEOUT 120)
endfunction()

function(tansy_benchmarks name folder)
  find_package(benchmark REQUIRED)
  # The benchmarks define the same short names in several files, so the files can't be compiled as one.
  set(TANSY_BATCHES OFF)
  tansy_program(${name} ${folder})
  target_include_directories(${name} PRIVATE ${folder})
  target_link_libraries(${name} PRIVATE benchmark::benchmark)
endfunction()
