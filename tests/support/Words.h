#pragma once
#include <sstream>

#include "engine/Node.h"
#include "engine/journey/Sight.h"

// Returns the words that a node and those below show, in one line.
inline std::string Words(const engine::Node* node) {
    std::istringstream all(engine::VisibleText(node));
    std::string line;
    for (std::string word; all >> word;) line += (line.empty() ? "" : " ") + word;
    return line;
}
// Returns the words of each child that is shown, of the first ones at most.
inline std::vector<std::string> WordsOfEach(const engine::Node* parent, size_t most = 100) {
    std::vector<std::string> words;
    for (const auto& child : parent->Children())
        if (child->ActiveInHierarchy() && words.size() < most) words.push_back(Words(child.get()));
    return words;
}
