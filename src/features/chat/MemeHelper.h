#pragma once
#include "engine/Asset.h"
#include "engine/ui/Graphic.h"
#include "framework/ControllerBase.h"
#include "framework/assets/HeldBundle.h"

namespace VurHotfixRunTime {

// The emoticons of the chat. Players write and send them as codes, "[#smile]" say; where one stands, a text shows its
// moving picture. A code that is no emoticon's stays as it was typed.
class MemeHelper final : public VurHotfixFramework::ControllerBase {
public:
    struct Meme {
        std::string code;
        std::vector<engine::Ref<engine::Sprite>> frames;
        const engine::Sprite* Now() const;  // of this moment
    };

    void Init() override;
    const std::vector<Meme>& Memes() const { return mMemes; }  // as the picker shows them

    // Words of a player for a text that reads tags: as they were typed, with room for each emoticon. Those are added to
    // the list in their order.
    std::string ReplaceText(std::string_view words, std::vector<const Meme*>& found) const;

private:
    VurHotfixFramework::HeldBundle mBundle;
    std::vector<Meme> mMemes;
};

// Draws a text's emoticons where it has room for them.
class MemeAnimation final : public engine::Copied<MemeAnimation, engine::Graphic> {
public:
    MemeAnimation() { raycastTarget = false; }
    std::vector<const MemeHelper::Meme*> shown;  // one for each engine::kPictureRoom of the text
    void Draw(engine::DrawList& list) const override;
};

}  // namespace VurHotfixRunTime
