#include "battle/hud/FightMainBaseWnd.h"

#include "battle/dungeon/PVEGameBuilder.h"
#include "battle/fight/FightingController.h"
#include "battle/fight/FightingHelper.h"
#include "battle/hud/map/FightMainWnd_MiniMap.h"
#include "battle/hud/pages/FightMainWnd_Bag.h"
#include "battle/hud/pages/FightMainWnd_Functions.h"
#include "battle/hud/pages/FightMainWnd_Mission.h"
#include "battle/hud/pages/FightMainWnd_OtherInfo.h"
#include "battle/hud/pages/FightMainWnd_PowerOfGod.h"
#include "battle/hud/pages/FightMainWnd_RoleInfo.h"
#include "battle/run/PveBattleController.h"
#include "engine/ui/Canvas.h"
#include "features/character/CharacterDataController.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatEvent.h"
#include "features/dungeons/ChapterController.h"
#include "features/guide/GuideController.h"
#include "features/stories/StoryController.h"
#include "rules/StateKind.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"
#include "world/events/FightingEvents.h"
#include "world/units/Unit.h"
#include "world/units/UnitBuffComponent.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightMainBaseWnd, WindowBase>();

void FightMainBaseWnd::AfterInit() {
    mChat = Find<engine::Canvas>("Chat");
    RegisterEventClick("Chat", [] { OpenWindow("ChatWnd"); });
}

void FightMainBaseWnd::InitSubWindow() {
    engine::Node* always = Find("ChildWnd");
    mPages = {
        CreateChildWindow<FightMainWnd_RoleInfo>(Find("Fight")), CreateChildWindow<FightMainWnd_Bag>(Find("Bag")),
        CreateChildWindow<FightMainWnd_MiniMap>(Find("Map")),    CreateChildWindow<FightMainWnd_Mission>(always),
        CreateChildWindow<FightMainWnd_Functions>(always),       CreateChildWindow<FightMainWnd_PowerOfGod>(always),
        CreateChildWindow<FightMainWnd_OtherInfo>(always)};
    for (WindowBase* page : mPages) page->PreLoad();  // loads the pages while the run still loads
}

void FightMainBaseWnd::AfterShow() {
    GetChildWindow<FightMainWnd_MiniMap>()->InitData(mPVEGameBuilder);
    mTasks.Clear();
    mTasks.Run(ShowPages());
    Game::Get<StoryController>().EnterTheCopy(true);
    // Opens the page with the run's aim folded, at the screen's side.
    OpenWindow("MainWnd_Mission", false, std::function<void(bool, float, float)>());
    SetActive("Map", true);
    ShowMovingTips(false);
    setCanvas(0);
    mIsTaught = false;
    Listen<FightingEvents::FightingStartEvent>(&FightMainBaseWnd::OnFightingStart);
    Listen<FightingEvents::FightingFinishEvent>(&FightMainBaseWnd::OnFightingFinish);
    Listen<ChatEvent::ChatBroadcastEvent>(&FightMainBaseWnd::OnBroadcast);
}

void FightMainBaseWnd::BeforeClose() {
    mTasks.Clear();
    mPVEGameBuilder = nullptr;
}

// Shows the pages over several frames: all in one frame would make the game stutter.
engine::Task<> FightMainBaseWnd::ShowPages() {
    for (size_t page = 0; page < mPages.size(); ++page) {
        if (page < 3 || page == 4) co_await engine::NextFrame();  // gives each of the largest pages its own frame
        mPages[page]->Show();
    }
}

// Shows a new message of the team's chat across the screen.
void FightMainBaseWnd::OnBroadcast(const ChatEvent::ChatBroadcastEvent& event) {
    if (event.Message->ChatEnv == ChannelType::Team) ChatController::ShowAcrossScreen(event.Message);
}

void FightMainBaseWnd::OnFightingStart() {
    SetActive("Map", false);
    const auto& fighting = Game::Get<FightingController>();
    if (fighting.Mode() != Msg::SetModeType::Hosting && !TeachFirstFight()) StartFightGuide();
    if (fighting.Fight()) Game::Get<StoryController>().CheckFightTalk(fighting.Fight()->Defenders());
}

// Starts the guide to a first fight in the oil store's dungeon, once in a run. Returns false if it isn't due.
bool FightMainBaseWnd::TeachFirstFight() {
    constexpr int kOilStore = 1004, kAfterwards = 1011, kGuide = 112;  // two rows of BattleBase, one of GuideBase
    const bool isNew = Game::Get<PveBattleController>().BattleID() == kOilStore &&
                       !Game::Get<ChapterController>().BattleStatus(kAfterwards);
    if (!isNew || std::exchange(mIsTaught, true)) return false;
    Game::Get<GuideController>().StartGuide(kGuide);
    return true;
}

// Starts the guide to a player's first turn; later, another guide when his character breaks down or excels under
// pressure.
void FightMainBaseWnd::StartFightGuide() {
    auto& guide = Game::Get<GuideController>();
    if (guide.CheckAndStartActionGuide(EActionGuideType::Fighting)) return;
    const Unit* own = FightingHelper::FindUnitEx(Game::Get<CharacterDataController>().UUID());
    const auto* buffs = own ? own->BuffComponent() : nullptr;
    if (buffs && (buffs->IsExistBuffByType(StateKind::Virtue) || buffs->IsExistBuffByType(StateKind::Crash)))
        guide.CheckAndStartActionGuide(EActionGuideType::UnnormalStateFight);
}

void FightMainBaseWnd::OnFightingFinish() { SetActive("Map", true); }

void FightMainBaseWnd::setCanvas(int order) {
    if (mChat) mChat->sortingOrder = Order() + order + 1;
}

}  // namespace VurHotfixRunTime
