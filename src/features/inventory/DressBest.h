#pragma once
#include <deque>

#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

// The pieces that somebody should put on, one for each part of the body where a candidate is better than what is worn:
// the one of the greatest fight value; of ornaments the most strengthened, then the finest. Of equals the worn one
// stays, then the first counts. Candidates that may not be worn are the caller's to leave out.
std::vector<std::shared_ptr<ItemData>> DressBest(const std::vector<std::shared_ptr<ItemData>>& worn,
                                                 const std::vector<std::shared_ptr<ItemData>>& candidates);

// Puts them on one after the other, each when the last one was answered, or its answer counts as lost. The player hears
// of the end, unless none of them was taken.
//
//   if (!mDressing.IsOn()) mDressing.Begin(DressBest(worn, candidates), EquipOwner::kPlayer);
class Dressing {
public:
    void Begin(const std::vector<std::shared_ptr<ItemData>>& pieces, int64_t owner);
    void Answered(bool isRefused = false);
    void Update(float deltaTime);  // in the window's
    void Stop() { mIsOn = false; }
    bool IsOn() const { return mIsOn; }

private:
    void Next();

    int64_t mOwner = 0;
    std::deque<std::shared_ptr<ItemData>> mPieces;
    bool mIsOn = false, mIsAllRefused = false;
    int mRequest = 0;  // for the last one
    float mWait = 0;   // seconds left for the news after its answer
};

}  // namespace VurHotfixRunTime
