// The protoc plugin that writes the message classes and the command classes of one .proto file:
// MODULE.h (messages), MODULECommands.h (commands) and MODULE.cpp (their field lists and registration).
#include <google/protobuf/compiler/code_generator.h>
#include <google/protobuf/compiler/plugin.h>
#include <google/protobuf/descriptor.h>
#include <google/protobuf/io/printer.h>
#include <google/protobuf/io/zero_copy_stream.h>
#include <google/protobuf/wire_format_lite.h>

#include <map>
#include <memory>
#include <set>
#include <string>

#include "Options.pb.h"

using namespace google::protobuf;
using google::protobuf::internal::WireFormatLite;
using Variables = std::map<std::string, std::string>;

namespace {

// Cuts the name at its last dot and keeps the folders: "game/Bag.proto" gives "game/Bag", and a
// name without a dot stays whole.
std::string Module(const FileDescriptor* file) { return file->name().substr(0, file->name().rfind('.')); }

// Returns the type's name with its namespace, because a field may bear the same name.
std::string ClassOf(const EnumDescriptor* type) {
    // A nested enumeration has to sit two levels deep, in the Types of a message: Kind in
    // Bag.Types becomes Msg::Bag::Types::Kind, while one at the top of its file becomes Msg::Kind.
    const Descriptor* types = type->containing_type();
    return "Msg::" + (types ? types->containing_type()->name() + "::Types::" : "") + type->name();
}

// Names the type of a single value and leaves repetition to TypeOf. Messages are held by
// shared_ptr, so a header can do with a forward declaration of their class. A type outside this
// list yields an empty string; the C++ type built from it has no entry in KindOf, and so Check
// refuses the field.
std::string ElementType(const FieldDescriptor* field) {
    switch (field->type()) {
        case FieldDescriptor::TYPE_INT32: return "int32_t";
        case FieldDescriptor::TYPE_UINT32: return "uint32_t";
        case FieldDescriptor::TYPE_INT64: return "int64_t";
        case FieldDescriptor::TYPE_BOOL: return "bool";
        case FieldDescriptor::TYPE_FLOAT: return "float";
        case FieldDescriptor::TYPE_DOUBLE: return "double";
        case FieldDescriptor::TYPE_STRING:
        case FieldDescriptor::TYPE_BYTES: return "std::string";
        case FieldDescriptor::TYPE_ENUM: return ClassOf(field->enum_type());
        case FieldDescriptor::TYPE_MESSAGE: return "std::shared_ptr<Msg::" + field->message_type()->name() + ">";
        default: return "";
    }
}

// Returns the function that reads a field. It limits times, which are known by their names, and numbers of places:
// other code calculates with them, or makes that many places.
std::string ReaderOf(const FieldDescriptor* field) {
    static const std::set<std::string> times = {"Start", "End", "Overdue", "DeclareWarSt", "DeclareWarEt"},
                                       places = {"CurSize", "SectionNum"};
    // Repeated fields, which include maps, take the plain Read whatever their name.
    if (field->is_repeated()) return "Read";
    const bool isTime = field->name().find("Time") != std::string::npos || times.contains(field->name());
    // The name alone is not enough: StartTime is read by ReadTime when it is an int64, but by Read
    // when it is an int32.
    if (isTime && field->type() == FieldDescriptor::TYPE_INT64) return "ReadTime";
    return places.contains(field->name()) ? "ReadPlaces" : "Read";
}

std::string TypeOf(const FieldDescriptor* field) {
    // Protobuf counts a map as a repeated message field, so maps have to be tested first;
    // otherwise map<int32, int64> would become a vector of its entry type instead of
    // Dictionary<int32_t, int64_t>.
    if (field->is_map()) {
        const Descriptor* entry = field->message_type();
        return "Dictionary<" + ElementType(entry->map_key()) + ", " + ElementType(entry->map_value()) + ">";
    }
    return field->is_repeated() ? "std::vector<" + ElementType(field) + ">" : ElementType(field);
}

// Returns the field's FieldKind of src/framework/messages/MessageType.h; empty when the codec has none for it.
std::string KindOf(const FieldDescriptor* field) {
    // The keys are the exact texts that TypeOf builds, down to the space after the comma. Strings
    // and bytes share an entry because both become std::string. Lists of uint32 or double have no
    // entry and so no kind.
    static const std::map<std::string, std::string> kinds = {
        {"int32_t", "Int32"},
        {"uint32_t", "UInt32"},
        {"int64_t", "Int64"},
        {"bool", "Bool"},
        {"float", "Float"},
        {"double", "Double"},
        {"std::string", "String"},
        {"std::vector<int32_t>", "Int32List"},
        {"std::vector<int64_t>", "Int64List"},
        {"std::vector<bool>", "BoolList"},
        {"std::vector<float>", "FloatList"},
        {"std::vector<std::string>", "StringList"},
        {"Dictionary<int32_t, int32_t>", "Int32Map"},
        {"Dictionary<int32_t, int64_t>", "Int64Map"},
    };
    // A single enumeration goes as its number; a list of them has no kind, so Check refuses it.
    if (field->type() == FieldDescriptor::TYPE_ENUM) return field->is_repeated() ? "" : "Int32";
    // A map is of message type too, and has to pass on to the lookup below.
    if (field->type() == FieldDescriptor::TYPE_MESSAGE && !field->is_map()) {
        return field->is_repeated() ? "MessageList" : "Message";
    }
    auto found = kinds.find(TypeOf(field));
    return found == kinds.end() ? "" : found->second;
}

// Writes three files from one descriptor and keeps no state between calls. Check runs before a
// file is opened, so the printers can rely on each field of a top-level message having a kind and
// standing outside any oneof.
class Generator : public compiler::CodeGenerator {
public:
    // Without this flag protoc itself turns away files with proto3 optional fields. With it such a
    // field reaches Check, which refuses it by name, because protobuf wraps it in a synthetic
    // oneof.
    uint64_t GetSupportedFeatures() const override { return FEATURE_PROTO3_OPTIONAL; }

    bool Generate(const FileDescriptor* file, const std::string&, compiler::GeneratorContext* context,
                  std::string* error) const override {
        if (!Check(file, error)) return false;
        auto write = [&](const std::string& ending, auto print) {
            // The printer is declared after the stream and so destroyed before it, which lets it
            // hand back the unused part of its buffer while the stream still exists.
            std::unique_ptr<io::ZeroCopyOutputStream> output(context->Open(Module(file) + ending));
            io::Printer printer(output.get(), '$');
            print(file, printer);
        };
        write(".h", PrintMessages);
        write("Commands.h", PrintCommands);
        write(".cpp", PrintSource);
        return true;
    }

private:
    // Goes through the fields without stopping, so of several bad ones the last is reported.
    static bool Check(const FileDescriptor* file, std::string* error) {
        ForEachField(file, [&](const FieldDescriptor* field) {
            if (!KindOf(field).empty() && !field->containing_oneof()) return;
            *error = field->full_name() + ": the message codec knows no such type";
        });
        // The text itself is the sign of failure, so error has to come in empty.
        return error->empty();
    }

    // The order of the parts matters: enumerations come before the classes whose members hold them
    // by value, and forward declarations before the first shared_ptr to a class, which may stand
    // further down or in another module.
    static void PrintMessages(const FileDescriptor* file, io::Printer& out) {
        out.Print("#pragma once\n#include \"framework/messages/Message.h\"\n");
        if (HasMap(file)) out.Print("#include \"startup/basics/Dictionary.h\"\n");
        for (const std::string& header : EnumHeaders(file))
            out.Print("#include \"protocol/$header$.h\"\n", "header", header);
        out.Print("\nnamespace Msg {\n\n");
        for (int i = 0; i < file->enum_type_count(); i++) PrintEnum(file->enum_type(i), out);
        // Takes in classes of other modules as well. Declaring them here spares the header an
        // include of theirs, so modules may refer to each other's messages in a circle.
        std::set<std::string> classes = Classes(file);
        for (const std::string& name : classes) out.Print("struct $name$;\n", "name", name);
        if (!classes.empty()) out.Print("\n");
        for (int i = 0; i < file->message_type_count(); i++) PrintMessage(file->message_type(i), out);
        out.Print("}  // namespace Msg\n");
    }

    static bool HasMap(const FileDescriptor* file) {
        bool hasMap = false;
        ForEachField(file, [&](const FieldDescriptor* field) { hasMap |= field->is_map(); });
        return hasMap;
    }

    // Returns the headers of foreign enumerations inside messages: these cannot be declared forward.
    static std::set<std::string> EnumHeaders(const FileDescriptor* file) {
        std::set<std::string> headers;
        ForEachField(file, [&](const FieldDescriptor* field) {
            // Enumerations of this file are left out, since PrintMessages writes them into the
            // same header.
            if (field->enum_type() && field->enum_type()->file() != file)
                headers.insert(Module(field->enum_type()->file()));
        });
        return headers;
    }

    static std::set<std::string> Classes(const FileDescriptor* file) {
        std::set<std::string> classes;
        ForEachField(file, [&](const FieldDescriptor* field) {
            // A map's entry type is passed over because no class is written for it. The set gives
            // each name once and in sorted order, so the output doesn't depend on the order of the
            // fields.
            if (field->message_type() && !field->is_map()) classes.insert(field->message_type()->name());
        });
        return classes;
    }

    // Visits the fields of top-level messages only, in the order of the file; nested types, such
    // as the entry of a map, are not entered.
    template <class Visit>
    static void ForEachField(const FileDescriptor* file, Visit visit) {
        for (int i = 0; i < file->message_type_count(); i++) {
            for (int k = 0; k < file->message_type(i)->field_count(); k++) visit(file->message_type(i)->field(k));
        }
    }

    static void PrintEnum(const EnumDescriptor* type, io::Printer& out) {
        out.Print("enum class $name$ : int32_t {\n", "name", type->name());
        for (int i = 0; i < type->value_count(); i++) {
            const EnumValueDescriptor* value = type->value(i);
            // Drops the type's name and one more character without comparing them: Color_Red of
            // Color loses 5 + 1 characters and becomes Red. Value names must therefore be longer
            // than the type's name, or substr throws.
            out.Print("    $name$ = $number$,\n", "name", value->name().substr(type->name().size() + 1), "number",
                      std::to_string(value->number()));
        }
        out.Print("};\n\n");
    }

    static void PrintMessage(const Descriptor* message, io::Printer& out) {
        out.Print("struct $name$ final : Message {\n", "name", message->name());
        out.Indent();
        // Each call indents by two spaces, so the members stand four in, as in the texts that are
        // printed with their own spaces.
        out.Indent();
        for (int i = 0; i < message->nested_type_count(); i++) {
            const Descriptor* types = message->nested_type(i);
            if (types->name() != "Types") continue;  // skips the entry of a map
            out.Print("struct Types {\n");
            for (int k = 0; k < types->enum_type_count(); k++) PrintEnum(types->enum_type(k), out);
            out.Print("};\n\n");
        }
        for (int i = 0; i < message->field_count(); i++) {
            const FieldDescriptor* field = message->field(i);
            // Numbers, bools and enumerations would start with an undefined value, so they get
            // "{}" and begin at zero, as in "int32_t Count{};". Strings, containers and shared_ptr
            // have constructors that leave them empty.
            bool isPlain = !field->is_repeated() && field->type() != FieldDescriptor::TYPE_STRING &&
                           field->type() != FieldDescriptor::TYPE_BYTES &&
                           field->type() != FieldDescriptor::TYPE_MESSAGE;
            out.Print("$type$ $name$$start$;\n", "type", TypeOf(field), "name", field->name(), "start",
                      isPlain ? "{}" : "");
        }
        if (message->field_count() > 0) out.Print("\n");
        // The definitions of these four come from PrintType, PrintMerge and PrintWrite; a changed
        // signature has to change there too.
        out.Print(
            "static const MessageType kType;\n"
            "const MessageType& GetType() const override;\n"
            "bool MergeField(uint32_t tag, Reader& in) override;\n"
            "void WriteFields(Writer& out) const override;\n");
        out.Outdent();
        out.Outdent();
        out.Print("};\n\n");
    }

    // Calls `visit` for each command, with the variables that describe the command.
    template <class Visit>
    static void ForEachCommand(const FileDescriptor* file, Visit visit) {
        for (int i = 0; i < file->message_type_count(); i++) {
            const Descriptor* message = file->message_type(i);
            auto each = [&](auto& extension, const char* direction) {
                // A message may carry several opcodes, and each makes a command of its own. A
                // message without any makes none.
                for (int k = 0; k < message->options().ExtensionSize(extension); k++) {
                    const protocol::Opcode& opcode = message->options().GetExtension(extension, k);
                    // An opcode without a name takes that of its message: Login gives
                    // LoginCommand. A message with several opcodes therefore needs names for them,
                    // or two structs would bear the same one.
                    visit(Variables{{"message", message->name()},
                                    {"name", opcode.name().empty() ? message->name() + "Command" : opcode.name()},
                                    {"direction", direction},
                                    {"first", std::to_string(opcode.first())},
                                    {"second", std::to_string(opcode.second())},
                                    {"answer", opcode.answer()}});
                }
            };
            each(protocol::request, "Request");
            each(protocol::response, "Response");
        }
    }

    static void PrintCommands(const FileDescriptor* file, io::Printer& out) {
        out.Print("#pragma once\n#include \"framework/commands/Command.h\"\n#include \"protocol/$module$.h\"\n\n",
                  "module", Module(file));
        out.Print("namespace VurHotfixRunTime {\n\n");
        // Both directions give the same kind of struct; whether a command is a request or a
        // response is told only in the list that PrintRegistration writes.
        ForEachCommand(file, [&](const Variables& names) {
            out.Print(names,
                      "struct $name$ final : CommandBase<Msg::$message$> {\n"
                      "    static constexpr uint8_t kFirst = $first$, kSecond = $second$;\n"
                      "};\n");
        });
        out.Print("\n}  // namespace VurHotfixRunTime\n");
    }

    static void PrintSource(const FileDescriptor* file, io::Printer& out) {
        std::set<std::string> modules;  // modules whose messages this file's messages hold
        ForEachField(file, [&](const FieldDescriptor* field) {
            // The module's own header merely declares foreign message classes forward, so the
            // source includes the headers that define them.
            if (field->message_type() && field->message_type()->file() != file)
                modules.insert(Module(field->message_type()->file()));
        });
        // The Commands header already includes the module's message header, so only other modules
        // are added below.
        out.Print(
            "#include \"protocol/$module$Commands.h\"\n\n"
            "#include <cstddef>\n\n"
            "#include \"framework/messages/MessageCodec.h\"\n"
            "#include \"framework/messages/MessageType.h\"\n",
            "module", Module(file));
        for (const std::string& module : modules) out.Print("#include \"protocol/$module$.h\"\n", "module", module);
        // Messages have virtual functions: compilers support offsetof for them, but don't promise it.
        out.Print("\n#pragma GCC diagnostic ignored \"-Winvalid-offsetof\"\n\nnamespace Msg {\n\n");
        for (int i = 0; i < file->message_type_count(); i++) PrintType(file->message_type(i), out);
        // C++ allows no array without elements, so a file without messages gets neither the list
        // nor its registration.
        if (file->message_type_count() > 0) {
            out.Print("static const MessageType* const kTypes[] = {\n");
            for (int i = 0; i < file->message_type_count(); i++) {
                out.Print("    &$message$::kType,\n", "message", file->message_type(i)->name());
            }
            out.Print("};\nstatic const MessageRegistration sRegistration(kTypes);\n\n");
        }
        out.Print("}  // namespace Msg\n");
        PrintRegistration(file, out);
    }

    static void PrintType(const Descriptor* message, io::Printer& out) {
        std::map<int, const FieldDescriptor*> fields;  // ascending by number, whatever their order in the file
        for (int i = 0; i < message->field_count(); i++) fields[message->field(i)->number()] = message->field(i);
        // A message without fields has no array either, so its type takes "{}" in place of the
        // array's name.
        Variables names = {{"message", message->name()}, {"fields", fields.empty() ? "{}" : "k" + message->name()}};
        if (!fields.empty()) {
            out.Print(names, "static constexpr Field k$message$[] = {\n");
            for (auto& [number, field] : fields) {
                bool isMessage = field->message_type() && !field->is_map();
                names["name"] = field->name();
                names["number"] = std::to_string(number);
                names["kind"] = KindOf(field);
                // The flag stands before the table in Field, so a message field has to fill it
                // with false to reach the table. The secret option is looked at for the other
                // fields only, and without it both members are left to their defaults.
                names["more"] = isMessage ? ", false, &Access<" + TypeOf(field) + ">::kTable"
                                : field->options().GetExtension(protocol::secret) ? ", true"
                                                                                  : "";
                // For Size = 2, an int32 in Bag, this prints {"Size", 2, offsetof(Bag, Size),
                // FieldKind::Int32}, which ties the number to the member whatever the order of
                // declaration.
                out.Print(names, "    {\"$name$\", $number$, offsetof($message$, $name$), FieldKind::$kind$$more$},\n");
            }
            out.Print("};\n");
        }
        // With constinit the compiler refuses a kType that isn't filled in before dynamic
        // initialization. Registration objects run during that phase, in no fixed order between
        // source files, and so find each type complete.
        out.Print(names,
                  "constinit const MessageType $message$::kType = {\"$message$\", $fields$, MakeMessage<$message$>};\n"
                  "const MessageType& $message$::GetType() const { return kType; }\n");
        PrintMerge(message, out);
        PrintWrite(fields, message, out);
    }

    // A tag is the field's number times 8 plus the wire type: field 5 gives 40 as a varint (type
    // 0) and 42 as length-delimited (type 2).
    static std::string Tag(const FieldDescriptor* field, WireFormatLite::WireType type) {
        return std::to_string(WireFormatLite::MakeTag(field->number(), type));
    }

    // The cast works because protobuf numbers the types alike in both enumerations. For a list of
    // numbers this is the wire type of one element, not of the packed list.
    static WireFormatLite::WireType WireTypeOf(const FieldDescriptor* field) {
        return WireFormatLite::WireTypeForFieldType(WireFormatLite::FieldType(field->type()));
    }

    static void PrintMerge(const Descriptor* message, io::Printer& out) {
        // Without fields the switch would hold nothing but its default, so the function only skips
        // what it is given.
        if (message->field_count() == 0) {
            out.Print("bool $message$::MergeField(uint32_t tag, Reader& in) { return in.Skip(tag); }\n", "message",
                      message->name());
            return;
        }
        out.Print("bool $message$::MergeField(uint32_t tag, Reader& in) {\n    switch (tag) {\n", "message",
                  message->name());
        for (int i = 0; i < message->field_count(); i++) {
            const FieldDescriptor* field = message->field(i);
            // The label includes the wire type, so a known number that arrives with another wire
            // type goes to the default and is skipped instead of being misread.
            out.Print("        case $tag$: return in.$read$($name$);\n", "tag", Tag(field, WireTypeOf(field)), "read",
                      ReaderOf(field), "name", field->name());
            if (field->is_packable()) {  // a list of numbers comes in one piece or number by number
                // A repeated int32 with number 5 gets the labels 40 for a single number and 42 for
                // the packed list. They can't clash, because packable types are never
                // length-delimited by themselves.
                out.Print("        case $tag$: return in.ReadPacked($name$);\n", "tag",
                          Tag(field, WireFormatLite::WIRETYPE_LENGTH_DELIMITED), "name", field->name());
            }
        }
        out.Print("        default: return in.Skip(tag);\n    }\n}\n");
    }

    static void PrintWrite(const std::map<int, const FieldDescriptor*>& fields, const Descriptor* message,
                           io::Printer& out) {
        out.Print("void $message$::WriteFields(Writer& out) const {\n", "message", message->name());
        // Goes from the highest number to the lowest: fields 1, 2 and 5 give calls for 5, 2 and 1.
        // The map from PrintType supplies the sorting.
        for (auto at = fields.rbegin(); at != fields.rend(); ++at) {
            const FieldDescriptor* field = at->second;
            // Asks whether the field can be packed, not whether the .proto file says so: lists of
            // numbers are always written in one piece, while MergeField takes both forms.
            auto type = field->is_packable() ? WireFormatLite::WIRETYPE_LENGTH_DELIMITED : WireTypeOf(field);
            out.Print("    out.Write($tag$, $name$);\n", "tag", Tag(field, type), "name", field->name());
        }
        out.Print("}\n\n");
    }

    static void PrintRegistration(const FileDescriptor* file, io::Printer& out) {
        bool isAny = false;
        ForEachCommand(file, [&](const Variables& names) {
            // The exchange returns the old value, so the opening is printed before the first
            // command only. A file without commands gets no block at all, which also avoids an
            // empty array.
            if (!std::exchange(isAny, true))
                out.Print("\nnamespace VurHotfixRunTime {\n\nstatic const CommandInfo kCommands[] = {\n");
            // The direction is pasted in as an enumerator, so the words that ForEachCommand passes
            // have to be names in CommandDirection.
            out.Print(names,
                      "    DescribeCommand<$name$>(\"$name$\", \"$message$\", CommandDirection::$direction$, "
                      "\"$answer$\"),\n");
        });
        if (isAny)
            out.Print(
                "};\nstatic const CommandRegistration sRegistration(kCommands);\n\n}  // namespace VurHotfixRunTime\n");
    }
};

}  // namespace

// Protoc talks to a plugin through its standard input and output, so nothing else may be printed
// to standard output here.
int main(int count, char** words) {
    Generator generator;
    return compiler::PluginMain(count, words, &generator);
}
