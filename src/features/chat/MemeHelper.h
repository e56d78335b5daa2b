#pragma once
#include "engine/Asset.h"
#include "engine/ui/Graphic.h"
#include "framework/ControllerBase.h"
#include "framework/assets/HeldBundle.h"

namespace VurHotfixRunTime {

// The emoticons of the chat. Players write and send them as codes such as "[#smile]"; a text shows the moving picture
// in place of the code. A code that is no emoticon's stays as it was typed.
class MemeHelper final : public VurHotfixFramework::ControllerBase {
public:
    struct Meme {
        std::string code;
        std::vector<engine::Ref<engine::Sprite>> frames;
        const engine::Sprite* Now() const;  // the frame that is due now
    };

    void Init() override;
    const std::vector<Meme>& Memes() const { return mMemes; }  // in the picker's order

    // Returns a player's words as tagged text that shows them as typed, with a gap for each emoticon. Adds the
    // emoticons to found, in their order.
    std::string ReplaceText(std::string_view words, std::vector<const Meme*>& found) const;

private:
    VurHotfixFramework::HeldBundle mBundle;
    std::vector<Meme> mMemes;
};

// Draws a text's emoticons where it has room for them.
class MemeAnimation final : public engine::Copied<MemeAnimation, engine::Graphic> {
public:
    MemeAnimation() { raycastTarget = false; }
    std::vector<const MemeHelper::Meme*> shown;  // the emoticons, one for each gap (engine::kPictureRoom) in the text
    void Draw(engine::DrawList& list) const override;
};

}  // namespace VurHotfixRunTime
