#pragma once
#include "engine/FrameLoop.h"
#include "engine/Node.h"
#include "engine/RealWait.h"
#include "engine/ui/Graphic.h"

// Words and Pictures tell what a player sees below a node, in the order of its nodes, with a bar between two. Hidden
// nodes and empty texts are left out.
//
//   EXPECT_EQ(Words(page->gameObject()->Find("NamePart")), "阿灰|Lv5");
inline std::string Words(engine::Node* below) {
    std::string all;
    for (const auto* text : below->GetAllBelow<engine::Text>())
        if (text->node()->ActiveInHierarchy() && !text->Value().empty())
            all += (all.empty() ? "" : "|") + text->Value();
    return all;
}

// Waits until the icons are loaded. "-" stands before a grey picture.
inline std::string Pictures(engine::Node* below) {
    for (int frame = 0; frame < 3; ++frame) {
        engine::RealWait::Settle();
        engine::FrameLoop::Step(0);
    }
    std::string all;
    for (const auto* image : below->GetAllBelow<engine::Image>()) {
        const std::string name = image->ActiveAndEnabled() && image->sprite ? image->sprite->Name() : "";
        if (name.empty() || name == "blank") continue;
        all += all.empty() ? "" : "|";
        if (image->material == engine::Material::Grey) all += "-";
        all += name;
    }
    return all;
}

// Tells which of these nodes are visible: for marks that differ only in their colour.
inline std::string Visible(engine::Node* below, std::initializer_list<std::string_view> names) {
    std::string all;
    for (const auto name : names) {
        const engine::Node* node = below->Find(name);
        if (node && node->ActiveInHierarchy()) all += (all.empty() ? "" : "|") + std::string(name);
    }
    return all;
}
