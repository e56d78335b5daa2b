#include "element/core/ElementFile.h"

#include <nlohmann/json.hpp>

#include "element/core/Gzip.h"
#include "element/core/Reader.h"

namespace ElementFramework {

namespace {

constexpr uint8_t kScramble = 37;                // added to each byte
constexpr size_t kMostBytes = 32 * 1024 * 1024;  // of a file's text

std::string Shift(std::string_view bytes, uint8_t by) {
    std::string shifted(bytes);
    for (char& byte : shifted) byte = static_cast<char>(static_cast<uint8_t>(byte) + by);
    return shifted;
}

// In the order in which they first came.
struct Template {
    int id;
    std::string name, group;
    std::shared_ptr<const nlohmann::json> text;
};
std::vector<Template>& Templates() {
    static std::vector<Template> templates;
    return templates;
}

template <class Fits>
int FindTemplate(Fits fits) {
    for (const Template& one : Templates())
        if (fits(one.group + "." + one.name) || fits(one.name)) return one.id;
    return 0;
}

}  // namespace

void UtilsHelper::LoadElement(std::string_view file) {
    const std::string text = Gunzip(Shift(file, static_cast<uint8_t>(-kScramble)), kMostBytes);
    const auto root = nlohmann::json::parse(text);
    if (!root.is_object() || !root.contains("value") || !root["value"].is_array())
        throw std::runtime_error("the file is no list of elements");
    std::vector<Template> read;
    for (const auto& item : root["value"]) {
        const auto element = Reader::Read<Element>(item);  // shows that it can be read
        read.push_back(
            {element->InstanceID, element->name, element->GroupName, std::make_shared<const nlohmann::json>(item)});
    }
    for (Template& one : read) {
        const auto known = std::ranges::find(Templates(), one.id, &Template::id);
        if (known == Templates().end())
            Templates().push_back(std::move(one));
        else
            *known = std::move(one);
    }
}

std::string UtilsHelper::Pack(std::string_view text) { return Shift(Gzip(text), kScramble); }

uint32_t UtilsHelper::CalculateHash(std::string_view name) {
    constexpr uint32_t kSeed = 0xAAAAAB6F;
    uint32_t hash = kSeed;
    for (const char unit : name) hash = (hash + static_cast<uint8_t>(unit)) * kSeed;
    return hash;
}

// ---- Element

std::shared_ptr<Element> Element::Instantiate(int id) {
    const auto found = std::ranges::find(Templates(), id, &Template::id);
    if (found == Templates().end()) throw std::out_of_range("there is no element " + std::to_string(id));
    auto element = Reader::Read<Element>(*found->text);
    element->OriginalID = id;
    element->InstanceID = Object().InstanceID;
    return element;
}

int Element::GetElementByName(std::string_view name) {
    return FindTemplate([name](const std::string& known) { return known == name; });
}
int Element::GetElementByName(uint32_t hash) {
    return FindTemplate([hash](const std::string& known) { return UtilsHelper::CalculateHash(known) == hash; });
}

}  // namespace ElementFramework
