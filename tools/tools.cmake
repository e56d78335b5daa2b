# Each tool stands in a folder of its own.
include(tools/pack/pack.cmake OPTIONAL)
