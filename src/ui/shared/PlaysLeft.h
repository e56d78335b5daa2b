#pragma once
#include "engine/Node.h"
#include "ui/shared/WaitButton.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// How often a mode can still be played today, and what one more play costs. Each list has an entry for the first
// purchase, the second ...; its last entry also counts for all later ones.
struct Plays {
    struct Price {
        int itemId = 0;
        int64_t count = 0;
    };
    int left = 0, most = 0;
    int bought = 0, forSale = 0;                // plays bought today, and the most that are for sale
    std::vector<Price> prices = {};             // empty when only the server knows them
    std::vector<int> questions = {824};         // ids of texts that offer one more play, {0} for the price
    int count = 0;                              // id of the text that shows `left` as {0}, `most` as {1}; 0: "2/3"
    int none = 721, soldOut = 718, poor = 722;  // ids of texts: no play left, none for sale, too little money
    std::function<void()> buy = {};
};

// Shows how many plays are left, and sells more at a button. It calls `plays` whenever it needs the mode's state.
//
//   mPlays.Use(Find<engine::Text>("PlayNumText"), Find("Button_Add"), [this] { return PlaysOf(mKind); });  // AfterInit
//   mPlays.Refresh();                                 // whenever the mode's state has changed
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
