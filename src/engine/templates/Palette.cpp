#include "engine/templates/Palette.h"

#include <fast_float/fast_float.h>
#include <pugixml.hpp>

namespace engine {

namespace {

struct State {
    std::string source;
    std::map<std::string, Color, std::less<>> colors;
    std::map<std::string, Palette::Fields, std::less<>> styles;
};
State& Now() {
    static State& made = *new State;
    return made;
}

}  // namespace

void Palette::Read(const std::string& xml) {
    if (xml == Now().source) return;
    pugi::xml_document document;
    if (const auto result = document.load_buffer(xml.data(), xml.size()); !result)
        throw std::runtime_error("palette: " + std::string(result.description()));
    Now() = {xml, {}, {}};
    for (const pugi::xml_node color : document.child("Palette").children("Color")) {
        const auto value = Find(color.attribute("value").value());
        if (!value) throw std::runtime_error("palette: no colour: " + std::string(color.attribute("value").value()));
        Now().colors[color.attribute("name").value()] = *value;
    }
    for (const pugi::xml_node style : document.child("Palette").children("Style")) {
        auto& fields = Now().styles[style.attribute("name").value()];
        for (const pugi::xml_attribute field : style.attributes())
            if (std::string_view(field.name()) != "name") fields[field.name()] = field.value();
    }
}

std::optional<Color> Palette::Find(std::string_view color) {
    if (const size_t star = color.find('*'); star != std::string_view::npos) {
        auto found = Find(color.substr(0, star));
        float alpha = 1;
        const std::string_view factor = color.substr(star + 1);
        const auto [end, error] = fast_float::from_chars(factor.data(), factor.data() + factor.size(), alpha);
        if (!found || error != std::errc() || end != factor.data() + factor.size()) return std::nullopt;
        return found->WithAlpha(found->a * alpha);
    }
    const auto known = Now().colors.find(color);
    return known != Now().colors.end() ? known->second : Color::Parse(color);
}

const Palette::Fields& Palette::Style(std::string_view name) {
    static const Fields& none = *new Fields;
    const auto known = Now().styles.find(name);
    return known == Now().styles.end() ? none : known->second;
}

}  // namespace engine
