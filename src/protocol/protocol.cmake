# The message and command classes of every .proto file here, written into the build folder by our plugin for protoc.
set(schema ${CMAKE_SOURCE_DIR}/src/protocol)
set(written ${CMAKE_BINARY_DIR}/generated/protocol)
file(MAKE_DIRECTORY ${written})

set(options_written ${written}/Options.pb.cc ${written}/Options.pb.h)
add_custom_command(
  OUTPUT ${options_written}
  COMMAND protobuf::protoc -I ${schema} --cpp_out=${written} Options.proto
  DEPENDS ${schema}/Options.proto VERBATIM)
add_executable(message_generator tools/protocol/Generator.cpp ${options_written})
target_include_directories(message_generator PRIVATE ${written})
target_link_libraries(message_generator PRIVATE protobuf::libprotoc protobuf::libprotobuf)
target_compile_options(message_generator PRIVATE -fno-sanitize=all)
target_link_options(message_generator PRIVATE -fno-sanitize=all)

file(GLOB modules CONFIGURE_DEPENDS ${HERE}/src/protocol/*.proto)
list(REMOVE_ITEM modules ${schema}/Options.proto)
# protoc reads the schema through a link in the build folder: it writes paths into the file of dependencies as they are,
# and the project's own may have spaces.
file(CREATE_LINK ${schema} ${CMAKE_BINARY_DIR}/generated/schema SYMBOLIC)
set(protocol_GENERATED "")
set(headers "")
foreach(module ${modules})
  get_filename_component(name ${module} NAME_WE)
  add_custom_command(
    OUTPUT ${written}/${name}.cpp ${written}/${name}.h ${written}/${name}Commands.h
    COMMAND protobuf::protoc -I generated/schema --plugin=protoc-gen-messages=$<TARGET_FILE:message_generator>
            --messages_out=generated/protocol --dependency_out=generated/protocol/${name}.d ${name}.proto
    WORKING_DIRECTORY ${CMAKE_BINARY_DIR}
    DEPENDS ${module} message_generator
    DEPFILE ${written}/${name}.d VERBATIM)
  list(APPEND protocol_GENERATED ${written}/${name}.cpp)
  list(APPEND headers ${written}/${name}.h ${written}/${name}Commands.h)
endforeach()
add_custom_target(protocol_sources DEPENDS ${headers})

# The same messages as protoc's own generator makes them, to measure ours against.
set(standard ${CMAKE_BINARY_DIR}/standard)
file(MAKE_DIRECTORY ${standard})
set(standard_modules Options Items Units Bag Fight)
list(TRANSFORM standard_modules REPLACE "(.+)" "${standard}/\\1.pb.cc" OUTPUT_VARIABLE standard_sources)
list(TRANSFORM standard_modules APPEND .proto)
add_custom_command(
  OUTPUT ${standard_sources}
  COMMAND protobuf::protoc -I ${schema} --cpp_out=${standard} ${standard_modules}
  DEPENDS ${modules} VERBATIM)
add_library(protocol_standard STATIC EXCLUDE_FROM_ALL ${standard_sources})
target_include_directories(protocol_standard PUBLIC ${standard})
target_link_libraries(protocol_standard PUBLIC protobuf::libprotobuf)
