# products: what the client reads while it is developed, packed from assets/. Only what changed is packed again.
set(PRODUCTS ${CMAKE_BINARY_DIR}/products)
add_custom_target(products ALL COMMAND pack ${CMAKE_SOURCE_DIR}/assets ${PRODUCTS})
if(TARGET pack_tables)
  add_custom_command(TARGET products POST_BUILD
      COMMAND pack_tables ${CMAKE_SOURCE_DIR}/assets/tables ${PRODUCTS}/RunTimeResources/table)
  add_dependencies(products pack_tables)
endif()
# Programs find what is packed into the application beside themselves.
file(MAKE_DIRECTORY ${PRODUCTS}/package)
file(CREATE_LINK ${PRODUCTS}/package ${CMAKE_BINARY_DIR}/StreamingAssets SYMBOLIC)
