# pack_tables IN_FOLDER OUT_FOLDER packs the JSON rows of assets/tables/ into table files.
add_library(table_packer OBJECT ${CMAKE_SOURCE_DIR}/tools/tables/TablePacker.cpp)
target_include_directories(table_packer PUBLIC ${CMAKE_SOURCE_DIR})
target_link_libraries(table_packer PRIVATE rooms)
share_header(table_packer)

# pack_tables links only these four folders of src/: the game's data need not wait for the whole client.
add_executable(pack_tables ${CMAKE_SOURCE_DIR}/tools/tables/main.cpp $<TARGET_OBJECTS:engine> $<TARGET_OBJECTS:startup>
    $<TARGET_OBJECTS:framework> $<TARGET_OBJECTS:tables>)
target_link_libraries(pack_tables PRIVATE rooms table_packer)
share_header(pack_tables)
