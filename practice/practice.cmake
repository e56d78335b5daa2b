# The practice server: the other end of the wire, for players without a server and for tests.
file(GLOB practice_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/practice/*.cpp)
add_program(practice ${practice_sources})
target_include_directories(practice PRIVATE ${CMAKE_SOURCE_DIR})
target_link_libraries(practice PRIVATE crypt)
