#pragma once
#include <gtest/gtest.h>

#include "engine/journey/Sight.h"

// These functions read the screen by the same paths as journeys: "OrnamentList/ItemCell[2]/Select".
inline bool Sees(std::string_view path) { return !engine::FindVisible(path).empty(); }
// Returns the first visible node of the path.
inline engine::Node* NodeAt(std::string_view path) {
    const auto found = engine::FindVisible(path);
    if (found.empty()) throw std::runtime_error("not on the screen: " + std::string(path));
    return found.front();
}
inline std::string Reads(std::string_view path) {
    return Sees(path) ? engine::VisibleText(NodeAt(path)) : "not on the screen";
}
inline std::string Looks(std::string_view path) {
    return Sees(path) ? engine::VisibleLook(NodeAt(path)) : "not on the screen";
}
