#pragma once
#include <deque>

#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

// Returns the pieces to put on: for each part of the body the best candidate, if it is better than the worn piece. The
// greatest fight value is best; for ornaments, the highest strengthening, then the highest quality. Of equally good
// candidates, the first is taken. Callers leave out what may not be worn.
std::vector<std::shared_ptr<ItemData>> DressBest(const std::vector<std::shared_ptr<ItemData>>& worn,
                                                 const std::vector<std::shared_ptr<ItemData>>& candidates);

// Puts pieces on one after the other, each when the last request was answered, or its answer counts as lost. Tells the
// player at the end, unless every piece was refused.
//
//   if (!mDressing.IsOn()) mDressing.Begin(DressBest(worn, candidates), EquipOwner::kPlayer);
class Dressing {
public:
    void Begin(const std::vector<std::shared_ptr<ItemData>>& pieces, int64_t owner);
    void OnAnswer(bool isRefused = false);
    void Update(float deltaTime);  // call it in the window's Update
    void Stop() { mIsOn = false; }
    bool IsOn() const { return mIsOn; }

private:
    void PutOnNext();

    int64_t mOwner = 0;
    std::deque<std::shared_ptr<ItemData>> mPieces;
    bool mIsOn = false, mIsAllRefused = false;
    int mRequest = 0;  // number of the last request
    float mWait = 0;   // seconds left for the changed piece to come after the answer
};

}  // namespace VurHotfixRunTime
