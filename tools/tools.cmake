# Each tool stands in a folder of its own.
include(tools/tables/tables.cmake OPTIONAL)
