#include "startup/basics/Utility.h"

#include <cxxabi.h>

#include "engine/Format.h"
#include "startup/log/Logger.h"

using engine::Node;

bool Utility::CompareFloatValue(float a, float b, int accuracy) {
    return std::nearbyint(a * accuracy) == std::nearbyint(b * accuracy);
}

std::string Utility::TimeStrBySecond(int64_t seconds) {
    return FormatTimeStr(seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

std::string Utility::FormatTimeStr(int64_t hour, int64_t min, int64_t sec) {
    return engine::Format("{0:D2}:{1:D2}:{2:D2}", hour, min, sec);
}

Node* Utility::GameObj::FindByPath(Node* node, std::string_view path) {
    while (node && !path.empty()) {
        const std::string_view step = path.substr(0, path.find('/'));
        path.remove_prefix(std::min(step.size() + 1, path.size()));
        if (Node* child = node->FindChild(step))
            node = child;
        else
            Logger::LogWarningFormat("没有找到{0}", step);
    }
    return node;
}

void Utility::GameObj::SetActive(Node* node, bool active) {
    if (node && node->ActiveSelf() != active) node->SetActive(active);
}

void Utility::GameObj::SetActive(engine::Component* component, bool active) {
    if (component) SetActive(component->node(), active);
}

void Utility::GameObj::SetLayer(Node* node, int layer, bool includeChild) {
    if (node) node->SetLayer(layer, includeChild);
}

void Utility::GameObj::ResetTransform(Node* node) {
    if (!node) return;
    node->SetLocalPosition({});
    node->SetLocalRotation({});
    node->SetLocalScale(engine::Vec3::One());
}

std::vector<std::string> Utility::Text::SplitToLines(std::string_view text) {
    std::vector<std::string> lines;
    size_t position = 0;
    while (auto line = ReadLine(text, position)) lines.push_back(std::move(*line));
    return lines;
}

std::optional<std::string> Utility::Text::ReadLine(std::string_view text, size_t& position) {
    if (position >= text.size()) return std::nullopt;
    const size_t start = position;
    const size_t end = std::min(text.find_first_of("\r\n", start), text.size());
    position = end + (text.substr(end, 2) == "\r\n" ? 2 : 1);
    position = std::min(position, text.size());
    return std::string(text.substr(start, end - start));
}

std::string Utility::Text::GetFullName(const std::type_info& type, std::string_view name) {
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    std::string full = readable ? readable.get() : type.name();
    for (size_t at; (at = full.find("::")) != std::string::npos;) full.replace(at, 2, ".");
    return name.empty() ? full : full + "." + std::string(name);
}

std::string_view Utility::Text::Trim(std::string_view text) {
    constexpr std::string_view space = " \t\r\n";
    text.remove_prefix(std::min(text.find_first_not_of(space), text.size()));
    return text.substr(0, text.find_last_not_of(space) + 1);
}

std::string Utility::Text::FieldNameForDisplay(std::string_view fieldName) {
    const auto lower = [](char letter) { return letter >= 'a' && letter <= 'z'; };
    const auto upper = [](char letter) { return letter >= 'A' && letter <= 'Z'; };
    if (fieldName.starts_with("m_")) fieldName.remove_prefix(2);
    std::string shown;
    for (size_t i = 0; i < fieldName.size(); ++i) {
        const bool afterLower = i > 0 && lower(fieldName[i - 1]);
        const bool beforeLower = i + 1 < fieldName.size() && lower(fieldName[i + 1]);
        if (upper(fieldName[i]) && (afterLower || beforeLower)) shown += ' ';
        shown += fieldName[i];
    }
    return std::string(Trim(shown));
}
