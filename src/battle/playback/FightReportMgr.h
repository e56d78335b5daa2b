#pragma once
#include "battle/playback/tree/BTNode.h"

namespace VurHotfixRunTime {

// Plays one tree at a time on a stage. Keeps the stage and the object in `held` until the tree has ended or failed, has
// played for 25 seconds, or is released.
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
