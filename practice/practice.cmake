# The practice server, which answers the client where there is no real server, and in tests.
file(GLOB practice_sources CONFIGURE_DEPENDS ${HERE}/practice/*.cpp
     ${HERE}/practice/answers/*.cpp ${HERE}/practice/run/*.cpp
     ${HERE}/practice/fight/*.cpp ${HERE}/practice/wilds/*.cpp)
list(REMOVE_ITEM practice_sources ${CMAKE_SOURCE_DIR}/practice/main.cpp)
add_library(practice_server OBJECT ${practice_sources})
target_link_libraries(practice_server PRIVATE rooms)
target_include_directories(practice_server PRIVATE ${CMAKE_SOURCE_DIR})
add_dependencies(practice_server protocol_sources)
share_header(practice_server)

# Adds the practice server to a program: to the server itself, and to its tests.
function(add_practice_server program)
  target_sources(${program} PRIVATE $<TARGET_OBJECTS:practice_server>)
  target_include_directories(${program} PRIVATE ${CMAKE_SOURCE_DIR})
  target_link_libraries(${program} PRIVATE crypt)
endfunction()
add_program(practice ${CMAKE_SOURCE_DIR}/practice/main.cpp)
add_practice_server(practice)
