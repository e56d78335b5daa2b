#include "battle/playback/FightReportMgr.h"

#include "battle/playback/stage/CloseupMgr.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

void FightReportMgr::Start(BT::BTNodePtr tree, const BT::BTDatabase& stage, std::shared_ptr<const void> held) {
    Release();
    mStage = stage;
    mBTReporter = std::move(tree);
    mHeld = std::move(held);
    if (mStage.Closeups) mOnStage = mStage.Closeups->Play();
    mStarted = engine::Time::UnscaledNow();
    mBTReporter->Activate(mStage);
}

void FightReportMgr::Update() {
    constexpr double kPatience = 25;  // real seconds after which a playback is cut off
    if (!mBTReporter) return;
    bool isOver = engine::Time::UnscaledNow() - mStarted > kPatience;
    try {
        const BT::EBTResult result = mBTReporter->Tick();
        if (result == BT::EBTResult::Failed) Logger::LogError("战报报告返回错误中断流程!");
        isOver = isOver || result != BT::EBTResult::Running;
    } catch (const std::exception& error) {
        Logger::LogErrorFormat("--------播放异常 -> {0}", error.what());
        isOver = true;
    }
    if (isOver) Release();
}

void FightReportMgr::Release() {
    if (!mBTReporter) return;
    mBTReporter->Clear();
    mBTReporter = nullptr;
    mOnStage = nullptr;
    mHeld = nullptr;
}

}  // namespace VurHotfixRunTime
