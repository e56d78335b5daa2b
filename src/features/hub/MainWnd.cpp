#include "features/hub/MainWnd.h"

#include <nlohmann/json.hpp>

#include "battle/run/ZVirtualController.h"
#include "engine/Log.h"
#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/Tween.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"
#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/character/TopGradeEvents.h"
#include "features/events/weeks/LoginRewardController.h"
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "features/hub/MainWnd_Mission.h"
#include "features/hub/MainWnd_Money.h"
#include "features/hub/Meal.h"
#include "features/inventory/BagController.h"
#include "features/inventory/BagWndEvent.h"
#include "features/modes/worldboss/WorldBossController.h"
#include "features/remind/RemindController.h"
#include "features/settings/GMController.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/tasks/TaskController.h"
#include "features/teams/TeamController.h"
#include "startup/Game.h"
#include "startup/host/PlatformBase.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"
#include "ui/framework/PlayerAsks.h"
#include "ui/shared/Hub.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<MainWnd, WindowBase>();

namespace {

// Into a dungeon: first the guided one, then wherever the map leads; a team goes together or not at all.
void EnterDungeon() {
    if (Features::StartGuidePve()) return;
    if (!Game::Get<TeamController>().CheckAlone()) return;
    OpenWindow("DungeonWnd_Map");
}

struct Unlock {
    ClientBuildingType type;
    int child = 0;
};

struct HubButton {
    const char* name;
    void (*press)();
    std::optional<Unlock> unlock = {};          // else it is always there, or a feature shows it
    std::optional<Build_Bubble> reminder = {};  // what its red dot tells
};

const HubButton kButtons[] = {
    // Upper row
    {"Button_Email", [] { OpenWindow("MailWnd"); }},
    {"Button_DailynLogin", [] { Game::Get<LoginRewardController>().ReqLoginRewardInfo(true); },
     Unlock{ClientBuildingType::LoginReward}},
    {"Button_Extract", [] { OpenWindow("SummonWnd"); }, Unlock{ClientBuildingType::Summon}},
    {"Button_EventList", [] { OpenWindow("EventListWnd"); }, {}, Build_Bubble::EventList},
    {"Button_Skin", [] { OpenWindow("PackWnd", 4, 0); }},
    {"Button_CombatTrial", [] { OpenWindow("CombatTrialWnd"); }, {}, Build_Bubble::CombatTrial},
    {"Button_Coupon", [] { OpenWindow("CouponCashWnd"); }},
    {"Button_FirstCharge", [] { OpenWindow("FirstRechargeWnd", 0); }, {}, Build_Bubble::FirstCharge},
    {"Button_SecondCharge", [] { OpenWindow("ContinuousRechargeWnd"); }},
    {"Button_GoldShop", [] { OpenWindow("MallWnd"); }},
    {"Button_WorldBoss", [] { OpenWindow("WorldBossWnd"); }},
    {"Button_Card", [] { OpenWindow("RechargeCardWnd"); }},
    // Left
    {"Recharge", [] { OpenWindow("RechargeWnd"); }},
    {"Button_Grow", [] { OpenWindow("DailyGrowWnd"); }},
    {"Button_Welfare", [] { OpenWindow("WelfareWnd"); }, Unlock{ClientBuildingType::Welfare}, Build_Bubble::Welfare},
    {"Button_Act", [] { OpenWindow("TaskWndActivity"); }, {}, Build_Bubble::Dailytask},
    {"Button_Seven", [] { OpenWindow("SevenSignWnd"); }, {}, Build_Bubble::SevenDay},
    {"Button_Online", [] { OpenWindow("WelfareWnd", 2); }},
    // Right
    {"Function", [] { OpenWindow("FunctionMessageWnd"); }},
    {"Button_Boss", [] { OpenWindow("BossWnd"); }, Unlock{ClientBuildingType::Boss}, Build_Bubble::Boss},
    {"Button_DailyChallenge", [] { OpenWindow("DailyChallengeWnd"); }, Unlock{ClientBuildingType::DailyChanllenge}},
    {"Button_PK", [] { PlayerAsks::Do(Features::ShowCompetition, 0); }},
    // Below
    {"Button_GM", [] { OpenWindow("GMWnd"); }},
    {"Button_Setting", [] { OpenWindow("SettingWnd"); }},
    {"Button_Dispatch", [] { OpenWindow("TaskWnd", 1); }, Unlock{ClientBuildingType::Npc, 2},
     Build_Bubble::RetinueDispatch},
    {"Button_DG", [] { OpenWindow("DGIllustrationWnd"); }, Unlock{ClientBuildingType::Illustration},
     Build_Bubble::Illustration},
    {"Button_Arena", [] { OpenWindow("ArenaWnd"); }, Unlock{ClientBuildingType::Arena}, Build_Bubble::Arena},
    {"Button_Team", [] { Game::Get<TeamController>().ReqTeamJudgeInfo(); }, Unlock{ClientBuildingType::Team}},
    {"Button_Character", [] { OpenWindow("FriendWnd"); }, Unlock{ClientBuildingType::Friend}, Build_Bubble::Friend},
    {"Button_Bag", [] { OpenWindow("PackWnd", 1, 0); }, Unlock{ClientBuildingType::Bag}},
    {"Button_Skill", EnterDungeon, Unlock{ClientBuildingType::Battle}},
    // The player
    {"HeadIcon", [] { OpenWindow("PackWnd", 0, 0); }},
    {"Btn", OfferMeal, Unlock{ClientBuildingType::Jiulou, 2}},
};

}  // namespace

void MainWnd::AfterInit() {
    mAvatarInfo.Init(Find("AvatarInfo"));
    mTopButtons = Find("RT/ButtonList");
    InitialPosX = mTopButtons->Rect()->AnchoredPosition().x;
    for (const HubButton& button : kButtons) {
        engine::Node* node = Find(button.name);
        RegisterEventClick(node, [press = button.press] { press(); });
        if (button.reminder) Game::Get<RemindController>().CommonType(node, *button.reminder, true);
    }
    RegisterEventClick("Beyond", [] { JumpWndHelper::JumpWnd(JumpMainWnd::Building, 3, 2); });
    if (engine::Node* channel = TryFind("Button_xiao7"))
        RegisterEventClick(channel, [] { Game::Get<ZVirtualController>().C2L_ZGetInfo("1"); });
    mOffers.Use(gameObject());
}

void MainWnd::AfterShow() {
    mIsTownFilled = false;
    OpenPanels(false);
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&MainWnd::RefreshInfo);
    Listen<CharacterDataCtrlEvents::ChangeNameEvent>(&MainWnd::RefreshInfo);
    Listen<TopGradeUpdateEvent>(&MainWnd::RefreshInfo);
    Listen<BagWndEvent::L2C_BagSettleNotifyEvent>(&MainWnd::OnBagSettle);
    Listen<RedDot::Changed>(&MainWnd::RefreshDots);
    Listen<ZGetInfoEvent>(&MainWnd::RefreshGetInfo);
    Listen<Greeting::Changed>(&MainWnd::RefreshGreetings);
    RefreshInfo();
    RefreshDots();
    RefreshGetInfo();
    WakeFeatures();
    RefreshGreetings();
}

void MainWnd::BeforeClose() {
    mPet.Stop();
    mAvatarInfo.ReleaseIcons();
    mOffers.Close();
    Game::WindowsMgr().CloseWindow<MainWnd_Mission>();
}

void MainWnd::Update(float deltaTime) {
    FillTown();
    mBuildingName.Follow();
    mPet.Update(deltaTime);
    Greet(deltaTime);
}

// What opens by itself comes one after the other, while the player has only the town before him.
void MainWnd::Greet(float deltaTime) {
    constexpr float kPause = 0.5f;
    if (mGreetings.empty()) return;
    mIdle = engine::Input::OverUI(engine::Application::ScreenSize() * 0.5f) ? 0 : mIdle + deltaTime;
    if (mIdle < kPause) return;
    mIdle = 0;
    std::erase_if(mGreetings, [](const Greeting* one) { return !one->isDue(); });
    for (const Greeting* one : mGreetings)
        if (one->greet()) return;
}

void MainWnd::RefreshGreetings() {
    mGreetings.clear();
    std::ranges::copy_if(Greeting::All(), std::back_inserter(mGreetings), [](const auto* one) { return one->isDue(); });
}

// What comes and goes by the clock.
void MainWnd::UpdateOneSecond(float) {
    SetActive("Button_WorldBoss", WorldBossController::IsInSight());
    for (const HubSight* sight : HubSight::All()) {
        engine::Node* button = Find(sight->button);
        const bool isShown = sight->isShown();
        SetActive(button, isShown);
        if (!isShown) continue;
        if (sight->text) SetText("Text", sight->text(), button);
        if (sight->isCalling) SetActive("EffectRoot", sight->isCalling(), button);
    }
    mOffers.Refresh();
}

// ---- What stands beside it

void MainWnd::OpenPanels(bool onlyMissing) {
    const auto open = [onlyMissing](WindowBase*& panel, auto show) {
        if (!onlyMissing || (panel && !panel->IsVisible() && !panel->IsLoading())) panel = show();
    };
    open(mMission, [this] {
        return Game::WindowsMgr().ShowWindow<MainWnd_Mission>(
            true, [this](bool shown, float time, float width) { MoveAction(shown, time, width); });
    });
    open(mChat, [] { return OpenWindow("MainWnd_Chat", 0); });
    open(mMoney, [] { return Game::WindowsMgr().ShowWindow<MainWnd_Money>(Currency::Main); });
}

void MainWnd::MoveAction(bool back, float time, float width) {
    const float y = mTopButtons->Rect()->AnchoredPosition().y;
    engine::MoveAnchored(mTopButtons, {back ? InitialPosX : InitialPosX + width, y}, time);
}

// What the features do whenever the player is back in the town.
void MainWnd::WakeFeatures() {
    for (const InTown* feature : InTown::All()) engine::Guarded("in town", feature->wake);
    OpenWindow("FightTipsWnd_EquipStats", static_cast<float>(Game::Get<CharacterDataController>().FightVal()));
}

// Its names and its pet, as soon as the town stands.
void MainWnd::FillTown() {
    if (mIsTownFilled) return;
    engine::Node* petHouse = engine::Scene::Find("Building_10");
    if (!petHouse) return;
    mIsTownFilled = true;
    if (!mBuildingName.IsBuilt()) {
        mBuildingName.Build(Find("CC"));
        mBuildingName.SetVisible(BuildingNames::kCemetery, Game::Get<CharacterDataController>().IsTransfer());
    }
    mPet.Start(petHouse, TownPet::ReadRoute(CommonHelper::GetMessyBase(8888)));
}

// ---- What it shows

void MainWnd::RefreshInfo() {
    const auto& character = Game::Get<CharacterDataController>();
    Game::Get<RechargeController>().SendMissedOrders();
    mAvatarInfo.Refresh();
    if (character.LastLevel != character.Level()) OpenWindow("LevelUpWnd");
    RefreshButtons();
    RefreshForecast();
    mBuildingName.SetVisible(BuildingNames::kCemetery, character.IsTransfer());
}

void MainWnd::RefreshButtons() {
    auto& functions = Game::Get<FunctionController>();
    for (const HubButton& button : kButtons)
        if (button.unlock) SetActive(button.name, functions.GetFunctionOpen(button.unlock->type, button.unlock->child));
    UpdateOneSecond(0);
    SetActive("Button_GM", Game::Get<GMController>().OpenGm);
    Game::Get<RemindController>().ResetOpenState();
}

// What opens next.
void MainWnd::RefreshForecast() {
    const auto& coming = Game::Get<FunctionController>().GetNotice();
    engine::Node* function = Find("Function");
    SetActive(function, !coming.empty());
    if (coming.empty()) return;
    SetIcon("Icon", EIconType::Item, coming.front()->icon, function);
    SetText("Text", CommonHelper::Format(653, coming.front()->desc), function);
}

void MainWnd::RefreshDots() {
    for (const RedDot* dot : RedDot::All()) SetActive(FindByPath(dot->path), dot->isOn());
}

// The channel's own button, which its server switches on.
void MainWnd::RefreshGetInfo() {
    engine::Node* button = TryFind("Button_xiao7");
    if (!button) return;
    using nlohmann::json;
    const json info = json::parse(Game::Get<ZVirtualController>().ZGetInfo, nullptr, false);
    const auto says = [&](const char* what) {
        const json::json_pointer at(what);
        return info.contains(at) && info.at(at) == true;
    };
    const bool isChannel = VurBaseFramework::Game::platform().SdkType == PlatformBase::SDK::SDK_XIAOQI;
    button->SetActive(isChannel && says("/msg/IsOpen"));
    SetDot(button, says("/msg/ShowNotification"), "Alert");
}

// What a run brought home has to be sorted out; the guide does that for a beginner.
void MainWnd::OnBagSettle() {
    if (Game::Get<GuideController>().IsGuideing()) return Game::Get<BagController>().C2L_BagSettle();
    OpenWindow("TipsFinishWnd");
}

}  // namespace VurHotfixRunTime
