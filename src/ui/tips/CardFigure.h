#pragma once
#include "ui/pictures/WindowExtendCreateUnit.h"

struct ItemBase;

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// Returns whether an item is a card for a follower or a pet: such a prize is shown as its figure.
bool IsCard(const ::ItemBase& item);

// Shows the follower or the pet that a card gives, with its name. The figure ends when the window closes.
class CardFigure {
public:
    // Shows a card's figure in place of the last one. Returns false when the item gives no known follower or pet.
    bool Show(WindowExtendCreateUnit& window, const ::ItemBase& card, engine::Node* place,
              engine::Text* name = nullptr);
    void Drop(WindowExtendCreateUnit& window);

private:
    const WindowModel* mModel = nullptr;
};

// Shows a prize on a stage: the figure of a card, and a button that tells more. The stage is made from the shared
// template Showcase.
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
