#include "element/core/ElementFile.h"

#include <zlib.h>

#include <nlohmann/json.hpp>

#include "element/core/Budget.h"
#include "element/core/Element.h"
#include "engine/Format.h"
#include "engine/ui/TextLayout.h"
#include "startup/log/Logger.h"

namespace ElementFramework {

namespace {

using Json = nlohmann::json;
using VurHotfixFramework::Registry, VurHotfixFramework::TypeDescriptor;

bool HasField(const TypeDescriptor* type, std::string_view field) {
    while (type && !type->FindField(field)) type = type->base ? Registry::Find(*type->base) : nullptr;
    return type != nullptr;
}

// ---- Making objects from JSON

class Reader {
public:
    std::shared_ptr<Element> ReadElement(const Json& json) {
        const auto element = std::dynamic_pointer_cast<Element>(ReadObject(json, nullptr));
        if (!element) Fail("this is no element");
        for (Variable* variable : mLinked) Bind(*variable);
        return element;
    }

private:
    [[noreturn]] void Fail(const std::string& reason) const {
        std::string place;
        for (const std::string& step : mPath) place += "/" + step;
        throw std::runtime_error(reason + ": " + place);
    }

    std::shared_ptr<Object> ReadObject(const Json& json, Object* parent) {
        constexpr int kSteps = 10;  // making one object uses up as many steps as ten node updates
        Budget::Spend(kSteps);
        const std::string name = json.value("type", "");
        const auto* type = Registry::Find("ElementFramework." + name.substr(name.rfind('.') + 1));
        if (!type || !type->make || !Registry::IsA(*type, typeid(Object))) Fail("no class \"" + name + "\"");
        void* made = type->make();
        const std::shared_ptr<Object> object(static_cast<Object*>(Registry::As(made, type->type, typeid(Object))));
        object->parent = parent;
        for (const auto& [field, value] : json.at("value").items()) {
            if (value.is_null() || !HasField(type, field)) continue;  // the field keeps its default value
            mPath.push_back(field);
            try {
                Registry::Set({made, type->type, object}, field, Read(value, object.get()));
            } catch (const std::invalid_argument& error) {
                Fail(error.what());
            }
            mPath.pop_back();
        }
        if (auto* variable = dynamic_cast<Variable*>(object.get()); variable && variable->Share)
            mLinked.push_back(variable);
        return object;
    }

    Value Read(const Json& json, Object* parent) {
        if (json.is_boolean()) return json.get<bool>();
        if (json.is_number_integer()) return json.get<int64_t>();
        if (json.is_number()) return json.get<double>();
        if (json.is_string()) return json.get<std::string>();
        if (json.is_array()) return ReadList(json, parent);
        if (!json.is_object()) return {};
        if (!json.contains("type") || !json.contains("value")) Fail("an object needs its type and its value");
        if (json["value"].is_array()) return ReadList(json["value"], parent);
        const auto object = ReadObject(json, parent);
        return Instance{dynamic_cast<void*>(object.get()), &typeid(*object), object};
    }

    Value ReadList(const Json& json, Object* parent) {
        auto list = std::make_shared<VurHotfixFramework::Values>();
        for (const Json& entry : json) {
            mPath.push_back(std::to_string(list->size()));
            if (entry.is_null()) Fail("nothing stands there");
            list->push_back(Read(entry, parent));
            mPath.pop_back();
        }
        return std::shared_ptr<const VurHotfixFramework::Values>(list);
    }

    // Links a variable to the element's variable with the id in its Share. Clears Share in the element's own variables.
    static void Bind(Variable& variable) {
        auto* element = variable.GetRootForType<Element>();
        if (!element) return;
        if (variable.parent == element) return variable.Share.reset();
        for (const auto& own : element->mVariables)
            if (own->InstanceID == variable.Share->InstanceID) variable.Share = own;
    }

    std::vector<std::string> mPath;
    std::vector<Variable*> mLinked;
};

// ---- Templates: the elements that files have brought

struct Template {
    int id;
    std::string group, name;
    Json json;
};
std::vector<Template>& Templates() {
    static std::vector<Template> templates;
    return templates;
}

template <class Matches>
int FindByName(Matches matches) {
    for (const Template& one : Templates())
        if (matches(one.group + "." + one.name) || matches(one.name)) return one.id;
    return 0;
}

// ---- Packing and unpacking files

constexpr unsigned char kOffset = 73;
constexpr size_t kLargest = 16 << 20;  // bytes after unpacking

template <class Step>
std::string Stream(std::string_view in, z_stream& stream, Step step) {
    std::string out;
    std::array<char, 64 << 10> buffer;
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(in.data()));
    stream.avail_in = static_cast<uInt>(in.size());
    int result = Z_OK;
    while (result == Z_OK) {
        if (out.size() > kLargest) throw std::runtime_error("the file is too large");
        stream.next_out = reinterpret_cast<Bytef*>(buffer.data());
        stream.avail_out = static_cast<uInt>(buffer.size());
        result = step(&stream);
        out.append(buffer.data(), buffer.size() - stream.avail_out);
    }
    if (result != Z_STREAM_END) throw std::runtime_error("the file is damaged");
    return out;
}

constexpr int kGzip = 15 + 16;  // for zlib: the largest window (15), and a gzip header (16)

std::string Move(std::string_view text, unsigned char by) {
    std::string moved(text);
    for (char& byte : moved) byte = static_cast<char>(static_cast<unsigned char>(byte) + by);
    return moved;
}

}  // namespace

// Parses JSON. Throws when it is nested too deep: such a value could not even be copied.
static Json Parse(std::string_view text) {
    constexpr int kDeepest = 500;
    return Json::parse(text, [](int depth, Json::parse_event_t, const Json&) {
        if (depth > kDeepest) throw std::runtime_error("the file is nested too deep");
        return true;
    });
}

void ElementFile::Load(std::string_view text) {
    const Json file = Parse(text);
    std::vector<Template> loaded;
    std::exception_ptr fault;
    for (const Json& json : file.is_array() ? file : file.at("value")) {
        try {
            const auto element = Reader().ReadElement(json);
            loaded.push_back({element->InstanceID, element->GroupName, element->name, json});
        } catch (const Budget::Spent&) {
            throw;  // the steps are used up: the other elements would fail as well
        } catch (const std::exception& error) {
            Logger::LogErrorFormat("an element is left out: {0}", error.what());
            if (!fault) fault = std::current_exception();
        }
    }
    if (loaded.empty() && fault) std::rethrow_exception(fault);
    for (Template& one : loaded) {
        const auto place = std::ranges::find(Templates(), one.id, &Template::id);
        if (place == Templates().end())
            Templates().push_back(std::move(one));
        else
            *place = std::move(one);
    }
}

void ElementFile::LoadPacked(std::string_view file) {
    const std::string packed = Move(file, static_cast<unsigned char>(-kOffset));
    z_stream stream{};
    inflateInit2(&stream, kGzip);
    const std::shared_ptr<z_stream> end(&stream, inflateEnd);
    Load(Stream(packed, stream, [](z_stream* at) { return inflate(at, Z_NO_FLUSH); }));
}

std::string ElementFile::Pack(std::string_view json) {
    z_stream stream{};
    deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, kGzip, 8, Z_DEFAULT_STRATEGY);
    const std::shared_ptr<z_stream> end(&stream, deflateEnd);
    return Move(Stream(json, stream, [](z_stream* at) { return deflate(at, Z_FINISH); }), kOffset);
}

std::shared_ptr<Element> ElementFile::Instantiate(int id) {
    const auto found = std::ranges::find(Templates(), id, &Template::id);
    if (found == Templates().end()) throw std::runtime_error(engine::Format("no element {0}", id));
    const auto element = Reader().ReadElement(found->json);
    element->OriginalID = id;
    return element;
}

int ElementFile::GetElementByName(std::string_view name) {
    return FindByName([&](const std::string& known) { return known == name; });
}
int ElementFile::GetElementByName(uint32_t hash) {
    return FindByName([&](const std::string& known) { return CalculateHash(known) == hash; });
}

// Hashes the text in UTF-16 units, as scripts count their letters.
uint32_t ElementFile::CalculateHash(std::string_view text) {
    constexpr uint32_t kFactor = 0xAAAAAB6F;
    uint32_t hash = kFactor;
    const auto add = [&hash](uint32_t unit) { hash = (hash + unit) * kFactor; };
    while (!text.empty()) {
        const char32_t letter = engine::TakeCharacter(text);
        if (letter < 0x10000) {
            add(letter);
        } else {
            add(0xD7C0 + (letter >> 10));
            add(0xDC00 + (letter & 0x3FF));
        }
    }
    return hash;
}

void ElementFile::Clear() { Templates().clear(); }

}  // namespace ElementFramework
