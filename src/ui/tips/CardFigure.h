#pragma once
#include "ui/pictures/WindowExtendCreateUnit.h"

struct ItemBase;

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// A card that brings a follower or a pet: such a prize is shown in person.
bool IsCard(const ::ItemBase& item);

// The follower or the pet that a card gives, with its name. It goes when the window closes.
class CardFigure {
public:
    // In place of the last one. False for what is no card, and for one that gives nobody known.
    bool Show(WindowExtendCreateUnit& window, const ::ItemBase& card, engine::Node* place,
              engine::Text* name = nullptr);
    void Drop(WindowExtendCreateUnit& window);

private:
    const WindowModel* mModel = nullptr;
};

// A prize on its stage: the figure of a card, and a sign that tells more. The stage is made from the shared template
// Showcase.
//
//   mPrize.Use(*this, Find("Follow"));                            // in AfterInit
//   mPrize.Show(itemId);                                          // in AfterShow
class Showcase {
public:
    void Use(WindowExtendCreateUnit& window, engine::Node* stage);
    void Show(int card);

private:
    WindowExtendCreateUnit* mWindow = nullptr;
    engine::Ref<engine::Node> mStage;
    CardFigure mFigure;
};

}  // namespace VurHotfixRunTime
