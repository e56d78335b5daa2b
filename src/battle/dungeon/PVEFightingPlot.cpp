#include "battle/dungeon/PVEFightingPlot.h"

#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/run/ZVirtualController.h"
#include "framework/commands/CommandHelper.h"
#include "startup/log/Logger.h"
#include "ui/boxes/LoadingWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/OpenWindow.h"
#include "world/camera/CameraHelper.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* kScenery = "SealedRoot";
constexpr int kSpeed = 2, kUsualSpeed = 1;

ZVirtualController& Recording() { return Game::Get<ZVirtualController>(); }

}  // namespace

engine::Task<> PVEFightingPlot::PreLoadRes() {
    mPreLoader.AddPreLoadRes(EABType::Misc, kScenery);
    return mPreLoader.StartLoad();
}

void PVEFightingPlot::Start(std::function<void()> ended) {
    const auto* scenery = Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(EABType::Misc, kScenery);
    if (!scenery) {
        Logger::LogErrorFormat("未加载资源 -> {0}", kScenery);
        return ended();
    }
    mAction = std::move(ended);
    mManorRootGO = scenery->Instantiate();
    m_Finish = true;
    mCloseupMgr.Init();
    mFightingBuilder.Init(mCloseupMgr, nullptr);
    Listen<FightingCtrlEvents::NoticeStartFightEvent>(&PVEFightingPlot::OnNoticeStartFight);
    Listen<ZVirtualEvent>(&PVEFightingPlot::Step);
    Listen<FightingEvents::RoundRptFinishEvent>(&PVEFightingPlot::OnEventFightingRoundRptFinish);
    Game::Get<FightingController>().SetSpeed(kSpeed);
    Game::Get<BattleQueue>().SetSceneLoaded(true);
    Recording().ReqZVirtual();
}

void PVEFightingPlot::OnNoticeStartFight() {
    if (mCloseupMgr.Objs.Root) mCloseupMgr.Objs.Root->SetPosition({});
    if (CameraHelper::CameraRootGo) CameraHelper::CameraRootGo->SetPosition({});
}

void PVEFightingPlot::OnEventFightingRoundRptFinish() {
    m_Finish = true;
    Step();
}

// Continues the talk when no round is playing. The talk then starts the next round.
void PVEFightingPlot::Step() {
    if (!std::exchange(m_Finish, false)) return;
    if (!std::exchange(m_Start, true)) {
        WaitingOtherWnd::Lift();
        PlayNext();
    }
    OpenWindow("PvePlotWnd", std::function<void(bool)>([this](bool isEnd) { OnTalk(isEnd); }));
}

void PVEFightingPlot::OnTalk(bool isEnd) {
    const bool isPlaying = PlayNext();
    if (!isEnd && !isPlaying) OnEventFightingRoundRptFinish();
    if (const auto ended = isEnd ? std::exchange(mAction, nullptr) : nullptr) ended();
}

bool PVEFightingPlot::PlayNext() {
    auto command = Recording().GetByte();
    if (!command) return false;
    BufferReader reader(std::move(*command));
    return CommandHelper::Process(reader) != nullptr;
}

void PVEFightingPlot::Release() {
    StopListening();
    mAction = nullptr;
    if (!mManorRootGO) return;
    mManorRootGO->Destroy();
    mManorRootGO = nullptr;
    CameraHelper::OldFilmUICamera(false);
    Recording().OnReset();
    Game::Get<FightingController>().LeaveFight();
    mFightingBuilder.Release();
    mCloseupMgr.Release();
    mPreLoader.Release();
    Game::Get<FightingController>().SetSpeed(kUsualSpeed);
    Game::Get<BattleQueue>().SetSceneLoaded(false);
    m_Finish = m_Start = false;
}

}  // namespace VurHotfixRunTime
