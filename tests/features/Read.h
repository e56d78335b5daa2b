#pragma once
#include "engine/Node.h"
#include "engine/ui/Graphic.h"

// Returns what the player reads below a node: all visible texts of this name, in order.
//
//   EXPECT_THAT(Read(page, "ActNameText"), ElementsAre("3级", "5级"));
inline std::vector<std::string> Read(const engine::Node* below, std::string_view name) {
    std::vector<std::string> texts;
    for (const auto* text : below->GetAllBelow<engine::Text>())
        if (text->node()->Name() == name && text->node()->ActiveInHierarchy()) texts.push_back(text->Value());
    return texts;
}

// Returns whether the player sees the first node of this name below another.
inline bool Sees(engine::Node* below, std::string_view name) {
    const engine::Node* node = below ? below->Find(name) : nullptr;
    return node && node->ActiveInHierarchy();
}

// Returns in how many places below a node the player sees a picture or text of this name.
inline size_t Count(const engine::Node* below, std::string_view name) {
    return static_cast<size_t>(std::ranges::count_if(below->GetAllBelow<engine::Graphic>(), [name](const auto* one) {
        return one->node()->Name() == name && one->node()->ActiveInHierarchy();
    }));
}

inline bool IsGrey(engine::Node* button) { return button->Get<engine::Image>()->material == engine::Material::Grey; }
