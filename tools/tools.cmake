# Each tool stands in a folder of its own.
include(tools/pack/pack.cmake OPTIONAL)
include(tools/tables/tables.cmake OPTIONAL)
include(tools/products.cmake)
