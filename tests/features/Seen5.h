#pragma once
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "framework/Game.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/framework/WindowsManager.h"

// What the player sees of a window's part, found by its name, and what he answers to a question.

inline bool IsSeen(engine::Node* below, std::string_view name) {
    const engine::Node* node = below->Find(name);
    return node && node->ActiveInHierarchy();
}
inline bool IsSeen(const VurHotfixRunTime::WindowBase* window, std::string_view name) {
    return IsSeen(window->gameObject(), name);
}

// Returns the name of the picture that an image shows; empty if it shows none.
inline std::string PictureOf(engine::Node* below, std::string_view name) {
    const auto* image = below->Find<engine::Image>(name);
    return image && image->sprite ? image->sprite->Name() : "";
}
// Returns whether any image of this part shows the picture.
inline bool Shows(engine::Node* part, std::string_view picture) {
    return std::ranges::any_of(part->GetAllBelow<engine::Image>(), [picture](const auto* image) {
        return image->node()->ActiveInHierarchy() && image->sprite && image->sprite->Name() == picture;
    });
}
inline bool IsGrey(engine::Node* below, std::string_view name) {
    return below->Find<engine::Image>(name)->material == engine::Material::Grey;
}

inline void Type(const VurHotfixRunTime::WindowBase* window, std::string_view field, const std::string& words) {
    window->gameObject()->Find<engine::InputField>(field)->SetText(words);
}

// Answers the open question with yes, and returns what was asked; an empty text if nothing was.
inline std::string SayYes() {
    auto* box = VurHotfixRunTime::Game::WindowsMgr().FindWindow<VurHotfixRunTime::MessageBoxWnd>();
    if (!box || !box->IsVisible()) return "";
    const std::string question = box->gameObject()->Find<engine::Text>("Text_Content")->Value();
    box->OnConfirm();
    return question;
}
