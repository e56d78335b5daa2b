# products: what the client reads while it is developed, packed from assets/ and the pictures that tools/pictures/ draws. Only what changed is packed again.
set(PRODUCTS ${CMAKE_BINARY_DIR}/products)
set(PICTURES ${CMAKE_BINARY_DIR}/pictures)
add_custom_target(products ALL COMMAND python3 ${CMAKE_SOURCE_DIR}/tools/pictures/draw.py ${PICTURES}
    COMMAND pack ${CMAKE_SOURCE_DIR}/assets ${PICTURES} ${PRODUCTS} VERBATIM)
add_custom_command(TARGET products POST_BUILD
    COMMAND pack_tables ${CMAKE_SOURCE_DIR}/assets/tables ${PRODUCTS}/RunTimeResources/table VERBATIM)
add_dependencies(products pack_tables)
# Programs look in their own folder for the files that are packed into the application.
file(MAKE_DIRECTORY ${PRODUCTS}/package)
file(CREATE_LINK ${PRODUCTS}/package ${CMAKE_BINARY_DIR}/StreamingAssets SYMBOLIC)
