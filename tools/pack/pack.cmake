# pack ASSETS PRODUCTS: makes bundles of assets/. It needs little of the client, so that it builds early and fast.
file(GLOB pack_sources CONFIGURE_DEPENDS ${HERE}/tools/pack/*.cpp)
list(REMOVE_ITEM pack_sources ${CMAKE_SOURCE_DIR}/tools/pack/main.cpp)
pkg_check_modules(PACKED REQUIRED IMPORTED_TARGET libwebp vorbisenc vorbis ogg)
add_library(asset_packer OBJECT ${pack_sources})
target_include_directories(asset_packer PUBLIC ${CMAKE_SOURCE_DIR}/tools/pack)
target_link_libraries(asset_packer PRIVATE rooms PUBLIC PkgConfig::PACKED)
share_header(asset_packer)

add_executable(pack ${CMAKE_SOURCE_DIR}/tools/pack/main.cpp ${CMAKE_SOURCE_DIR}/src/engine/system/BundleFile.cpp
    ${CMAKE_SOURCE_DIR}/src/engine/system/File.cpp ${CMAKE_SOURCE_DIR}/src/engine/templates/TemplateXml.cpp
    ${CMAKE_SOURCE_DIR}/src/startup/basics/Crc.cpp ${CMAKE_SOURCE_DIR}/src/framework/messages/MessageCodec.cpp
    ${CMAKE_SOURCE_DIR}/src/framework/messages/MessageFields.cpp ${CMAKE_BINARY_DIR}/generated/protocol/SkillData.cpp)
add_dependencies(asset_packer protocol_sources)
know_locks(pack)
target_link_libraries(pack PRIVATE rooms asset_packer)
share_header(pack)
