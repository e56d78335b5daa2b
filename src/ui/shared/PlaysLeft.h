#pragma once
#include "engine/Node.h"
#include "ui/shared/WaitButton.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// How often a mode can still be played today, and what one play more costs. The lists go by purchase: the first entry
// is for the first one, the last one holds on.
struct Plays {
    struct Price {
        int itemId = 0;
        int64_t count = 0;
    };
    int left = 0, most = 0;
    int bought = 0, forSale = 0;                // today
    std::vector<Price> prices = {};             // none when only the server knows them
    std::vector<int> questions = {824};         // texts; {0} is the price
    int count = 0;                              // text; {0} is what is left, {1} the most. 0: "2/3"
    int none = 721, soldOut = 718, poor = 722;  // texts
    std::function<void()> buy = {};
};

// Shows that number and sells more of them at a button. It asks for the mode's present state whenever it needs it.
//
//   mPlays.Use(Find<engine::Text>("PlayNumText"), Find("Button_Add"), [this] { return PlaysOf(mKind); });  // AfterInit
//   mPlays.Refresh();                                 // whenever that state has changed
//   if (mPlays.Check()) ReqPlay();                    // else the player was told that none is left
class PlaysLeft {
public:
    void Use(engine::Text* count, engine::Node* add, std::function<Plays()> plays);
    void Refresh();
    bool Check() const;

private:
    void OfferMore();

    engine::Ref<engine::Text> mCount;
    engine::Ref<engine::Node> mAdd;
    std::function<Plays()> mPlays;
    WaitButton mBuying;
};

}  // namespace VurHotfixRunTime
