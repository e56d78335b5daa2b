#pragma once
#include "battle/playback/tree/BTNode.h"

namespace VurHotfixRunTime {

// Plays one tree at a time on a stage, and lets go of the stage however the tree ends: when it is over, when it fails,
// after 25 seconds, or when it is released. An object in `held` is kept as long.
class FightReportMgr {
public:
    ~FightReportMgr() { Release(); }
    void Start(BT::BTNodePtr tree, const BT::BTDatabase& stage, std::shared_ptr<const void> held);
    void Update();
    void Release();
    bool IsPlaying() const { return mBTReporter != nullptr; }

private:
    BT::BTDatabase mStage;
    BT::BTNodePtr mBTReporter;
    std::shared_ptr<const void> mOnStage, mHeld;
    double mStarted = 0;
};

}  // namespace VurHotfixRunTime
