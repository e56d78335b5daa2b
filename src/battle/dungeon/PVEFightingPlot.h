#pragma once
#include "battle/fight/FightingBuilder.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "framework/events/EventListener.h"
#include "world/builders/PreLoader.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

// Plays a recorded fight that tells a story before a run: its rounds
// play between the parts of a talk (PvePlotWnd).
class PVEFightingPlot final : public VurHotfixFramework::EventListener {
public:
    // True: the next run begins with a story fight. No code sets this yet.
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
    bool PlayNext();  // returns false when nothing is left of the recording

    std::function<void()> mAction;  // runs once, when the story ends
    engine::Ref<engine::Node> mManorRootGO;
    PreLoader mPreLoader;
    CloseupMgr mCloseupMgr;
    FightingBuilder mFightingBuilder{EProcedureType::Battle};
    bool m_Finish = false;  // true: no round is playing, the next one may begin
    bool m_Start = false;
};

}  // namespace VurHotfixRunTime
