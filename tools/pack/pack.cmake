# pack ASSETS PRODUCTS: makes bundles of assets/. It needs little of the client, so that it builds early and fast.
file(GLOB pack_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/pack/*.cpp)
add_executable(pack ${pack_sources} ${CMAKE_SOURCE_DIR}/src/engine/system/BundleFile.cpp
    ${CMAKE_SOURCE_DIR}/src/engine/system/File.cpp)
target_link_libraries(pack PRIVATE rooms)
share_header(pack)
