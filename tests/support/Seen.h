#pragma once
#include <sstream>

#include "engine/FrameLoop.h"
#include "engine/RealWait.h"
#include "engine/journey/Sight.h"
#include "engine/ui/Graphic.h"
#include "ui/framework/WindowBase.h"

// These functions tell what a player sees: on the screen, by the paths that journeys use, or below a node.
//
//   Click(NodeAt("OrnamentList/ItemCell[2]"));
//   EXPECT_EQ(Reads(page->Find("Cost")), "铜币 9000/4000 升星");
//   EXPECT_THAT(Texts(page, "ActNameText"), ElementsAre("3级", "5级"));
//   EXPECT_EQ(Pictures(page->Find("Cost")), "copper_coin -button_gold");  // the button is grey

// Returns the first visible node of a path.
inline engine::Node* NodeAt(std::string_view path) {
    const auto found = engine::FindVisible(path);
    if (found.empty()) throw std::runtime_error("not on the screen: " + std::string(path));
    return found.front();
}

// Sees returns whether a node is shown: the one of this path, or the first one of this name below another.
inline bool Sees(std::string_view path) { return !engine::FindVisible(path).empty(); }
inline bool Sees(engine::Node* below, std::string_view name) {
    const engine::Node* node = below ? below->Find(name) : nullptr;
    return node && node->ActiveInHierarchy();
}
inline bool Sees(const VurHotfixRunTime::WindowBase* window, std::string_view name) {
    return Sees(window->gameObject(), name);
}
// Returns which of the named nodes are shown: "Select Lock".
inline std::string Marks(engine::Node* below, std::initializer_list<std::string_view> names) {
    std::string marks;
    for (const auto name : names)
        if (Sees(below, name)) marks += (marks.empty() ? "" : " ") + std::string(name);
    return marks;
}
// Returns how many pictures and texts of this name are shown.
inline size_t CountSeen(const engine::Node* below, std::string_view name) {
    return static_cast<size_t>(std::ranges::count_if(below->GetAllBelow<engine::Graphic>(), [name](const auto* one) {
        return one->node()->Name() == name && one->node()->ActiveInHierarchy();
    }));
}

// Texts returns what is written, one text after the other: all that is not empty, or each text of this name.
inline std::vector<std::string> Texts(const engine::Node* below) {
    std::vector<std::string> texts;
    for (const auto* text : below->GetAllBelow<engine::Text>())
        if (text->ActiveAndEnabled() && !text->Value().empty()) texts.push_back(text->Value());
    return texts;
}
inline std::vector<std::string> Texts(const engine::Node* below, std::string_view name) {
    std::vector<std::string> texts;
    for (const auto* text : below->GetAllBelow<engine::Text>())
        if (text->ActiveAndEnabled() && text->node()->Name() == name) texts.push_back(text->Value());
    return texts;
}
// Reads returns all texts in one line, with one space between two words.
inline std::string Reads(const engine::Node* below) {
    std::istringstream all(engine::VisibleText(below));
    std::string line;
    for (std::string word; all >> word;) line += (line.empty() ? "" : " ") + word;
    return line;
}
inline std::string Reads(std::string_view path) { return Sees(path) ? Reads(NodeAt(path)) : "not on the screen"; }
// Returns a line for each node directly below this one that is shown, at most for the first ones.
inline std::vector<std::string> RowTexts(const engine::Node* parent, size_t most = 100) {
    std::vector<std::string> rows;
    for (const auto& child : parent->Children())
        if (child->ActiveInHierarchy() && rows.size() < most) rows.push_back(Reads(child.get()));
    return rows;
}

// Waits until the pictures are loaded, and returns their names: of all images, or of those with this name. A "-" stands
// before a grey picture.
inline std::string Pictures(const engine::Node* below, std::string_view name = {}) {
    for (int frame = 0; frame < 3; ++frame) {
        engine::RealWait::WaitForAll();
        engine::FrameLoop::Step(0);
    }
    std::string all;
    for (const auto* image : below->GetAllBelow<engine::Image>()) {
        if (!name.empty() && image->node()->Name() != name) continue;
        const std::string picture = image->ActiveAndEnabled() && image->sprite ? image->sprite->Name() : "";
        if (picture.empty() || picture == "blank") continue;
        all += (all.empty() ? "" : " ") + std::string(image->material == engine::Material::Grey ? "-" : "") + picture;
    }
    return all;
}
// Returns how the node of this path looks: its pictures, their colours, and how full its bars are.
inline std::string Looks(std::string_view path) {
    return Sees(path) ? engine::VisibleLook(NodeAt(path)) : "not on the screen";
}
inline bool IsGrey(const engine::Node* picture) {
    return picture->Get<engine::Image>()->material == engine::Material::Grey;
}
