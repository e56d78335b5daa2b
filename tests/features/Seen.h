#pragma once
#include "engine/Node.h"
#include "engine/RealWait.h"
#include "engine/ui/Graphic.h"

// What a player sees below a node of a window.

// Returns the texts that can be read, in the order of their nodes.
inline std::vector<std::string> Words(const engine::Node* below) {
    std::vector<std::string> words;
    for (const auto* text : below->GetAllBelow<engine::Text>())
        if (text->node()->ActiveInHierarchy() && !text->Value().empty()) words.push_back(text->Value());
    return words;
}

// Returns those of the named nodes that can be seen.
inline std::vector<std::string> Marks(engine::Node* below, const std::vector<std::string>& names) {
    std::vector<std::string> marks;
    for (const auto& name : names)
        if (const engine::Node* node = below->Find(name); node && node->ActiveInHierarchy()) marks.push_back(name);
    return marks;
}

// Returns the name of the picture that the first image of this name shows, once it is loaded.
inline std::string PictureOf(engine::Node* below, const std::string& name) {
    engine::RealWait::Settle();
    const auto* image = below->Find<engine::Image>(name);
    return image && image->Enabled() && image->sprite ? image->sprite->Name() : "";
}

inline bool IsGrey(engine::Node* below, const std::string& name) {
    return below->Find<engine::Image>(name)->material == engine::Material::Grey;
}
