# A room is a folder of src/, built as an OBJECT library, so that what registers itself at start survives the link. All
# rooms together make one shared library, which every program loads; they share one precompiled header.

set(ROOM_LIBRARIES Threads::Threads CURL::libcurl protobuf::libprotobuf ZLIB::ZLIB LibLZMA::LibLZMA fmt::fmt
    spdlog::spdlog nlohmann_json::nlohmann_json pugixml::pugixml PkgConfig::SDL PkgConfig::ZIP PkgConfig::LUA
    PkgConfig::SODIUM PkgConfig::CRYPTO PkgConfig::SQLITE)

add_library(rooms INTERFACE)
target_include_directories(rooms INTERFACE ${CMAKE_SOURCE_DIR}/src ${CMAKE_BINARY_DIR}/generated)
target_link_libraries(rooms INTERFACE ${ROOM_LIBRARIES})
set(ROOM_OBJECTS "" CACHE INTERNAL "")

file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/shared.cpp CONTENT "")
add_library(shared_header OBJECT ${CMAKE_BINARY_DIR}/shared.cpp)
target_link_libraries(shared_header PRIVATE rooms)
target_precompile_headers(shared_header PRIVATE ${CMAKE_SOURCE_DIR}/src/standard.h)

set(HEADER_OWNER shared_header)
function(share_header target)
  target_precompile_headers(${target} REUSE_FROM ${HEADER_OWNER})
endfunction()

# Adds a room. Its sources are globbed; further ones (generated, say) follow the name.
function(add_room name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${HERE}/src/${name}/*.cpp)
  list(APPEND sources ${ARGN} ${${name}_GENERATED})
  if(NOT sources)
    return()
  endif()
  add_library(${name} OBJECT ${sources})
  target_link_libraries(${name} PRIVATE rooms)
  add_dependencies(${name} protocol_sources)
  if(NOT name MATCHES "^(engine|startup)$")
    target_compile_options(${name} PRIVATE -Woverloaded-virtual)  # a window's own Update(event) would hide its tick
  endif()
  share_header(${name})
  set(ROOM_OBJECTS ${ROOM_OBJECTS} $<TARGET_OBJECTS:${name}> CACHE INTERNAL "")
endfunction()

# Joins all rooms into one library, after the last room.
function(join_rooms)
  add_library(all_rooms SHARED ${ROOM_OBJECTS})
  set_target_properties(all_rooms PROPERTIES OUTPUT_NAME rooms)
  target_link_libraries(all_rooms PUBLIC rooms)
  target_link_options(all_rooms PRIVATE -Wl,-Bsymbolic-non-weak-functions)  # calls within the library are direct
endfunction()

# Tells the thread sanitizer of a lock that it cannot see itself.
function(know_locks program)
  if(SANITIZE STREQUAL "thread")
    target_sources(${program} PRIVATE ${CMAKE_SOURCE_DIR}/cmake/ThreadSanitizer.cpp)
  endif()
endfunction()

function(add_program name)
  add_executable(${name} ${ARGN})
  know_locks(${name})
  set_target_properties(${name} PROPERTIES ENABLE_EXPORTS ON)  # the log names the functions that led to an error
  target_link_libraries(${name} PRIVATE all_rooms)
  add_dependencies(${name} protocol_sources)
  share_header(${name})
endfunction()

# tests/ROOM/*.cpp make the program test_ROOM. Helpers that several rooms' tests share stand in tests/support/.
function(add_tests)
  find_package(GTest REQUIRED)
  file(GLOB folders CONFIGURE_DEPENDS ${HERE}/tests/*)
  file(GLOB support CONFIGURE_DEPENDS ${HERE}/tests/support/*.cpp)
  if(support)
    add_library(support_for_tests OBJECT ${support})
    target_link_libraries(support_for_tests PRIVATE rooms GTest::gmock)
    target_include_directories(support_for_tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_precompile_headers(support_for_tests PRIVATE ${CMAKE_SOURCE_DIR}/src/standard.h <gmock/gmock.h>)
    set(HEADER_OWNER support_for_tests)
    set(support $<TARGET_OBJECTS:support_for_tests>)
  endif()
  add_custom_target(tests)
  foreach(folder ${folders})
    get_filename_component(name ${folder} NAME)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${HERE}/tests/${name}/*.cpp)
    if(name STREQUAL "support" OR NOT sources)
      continue()
    endif()
    add_program(test_${name} ${sources} ${support})
    target_include_directories(test_${name} PRIVATE ${CMAKE_SOURCE_DIR}/tests ${CMAKE_SOURCE_DIR})
    target_link_libraries(test_${name} PRIVATE GTest::gmock GTest::gtest_main)
    add_dependencies(tests test_${name})
  endforeach()
endfunction()

# bench/NAME.cpp makes the program bench_NAME; they are built on demand: ninja benches.
function(add_benches)
  find_package(benchmark REQUIRED)
  file(GLOB sources CONFIGURE_DEPENDS ${HERE}/bench/*.cpp)
  add_custom_target(benches)
  foreach(source ${sources})
    get_filename_component(name ${source} NAME_WE)
    add_program(bench_${name} ${source})
    target_include_directories(bench_${name} PRIVATE ${CMAKE_SOURCE_DIR})
    target_link_libraries(bench_${name} PRIVATE benchmark::benchmark_main)
    set_target_properties(bench_${name} PROPERTIES EXCLUDE_FROM_ALL ON)
    add_dependencies(benches bench_${name})
  endforeach()
endfunction()
