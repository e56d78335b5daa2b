#pragma once
#include "battle/fight/FightingBuilder.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "framework/events/EventListener.h"
#include "world/builders/PreLoader.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

// A fight that tells a story before a run: the server has recorded it, and its rounds play between the parts of a talk
// (PvePlotWnd).
class PVEFightingPlot final : public VurHotfixFramework::EventListener {
public:
    // The next run begins with one. Nothing asks for it so far.
    static inline bool IsNext = false;

    ~PVEFightingPlot() override { Release(); }
    engine::Task<> PreLoadRes();
    void Start(std::function<void()> ended);
    void Update(float deltaTime) { mFightingBuilder.Update(deltaTime); }
    void Release();

private:
    void OnNoticeStartFight();
    void OnEventFightingRoundRptFinish();
    void Step();
    void OnTalk(bool isEnd);
    bool PlayNext();  // false: nothing is left of the recording

    std::function<void()> mAction;  // once, at its end
    engine::Ref<engine::Node> mManorRootGO;
    PreLoader mPreLoader;
    CloseupMgr mCloseupMgr;
    FightingBuilder mFightingBuilder{EProcedureType::Battle};
    bool m_Finish = false;  // what was played has been seen: the next part may come
    bool m_Start = false;
};

}  // namespace VurHotfixRunTime
