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
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "features/home/BuildingController.h"
#include "features/hub/MainWnd_Mission.h"
#include "features/hub/MainWnd_Money.h"
#include "features/inventory/BagController.h"
#include "features/inventory/BagWndEvent.h"
#include "features/remind/RemindController.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/tasks/TaskController.h"
#include "startup/Game.h"
#include "startup/host/PlatformBase.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<MainWnd, WindowBase>();

static constexpr int kFirstFrames = 4;  // frames before the panels open: hub, character and features come first

void MainWnd::AfterInit() {
    mAvatarInfo.Init(Find("AvatarInfo"));
    mTopButtons = Find("RT/ButtonList");
    InitialPosX = mTopButtons->Rect()->AnchoredPosition().x;
    mButtons.clear();
    for (const HubButton* button : HubButton::All()) {
        engine::Node* node = Find(button->options.name);
        mButtons.emplace_back(&button->options, node);
        RegisterEventClick(node, [press = button->options.press] { press(); });
        if (button->options.reminder) Game::Get<RemindController>().CommonType(node, *button->options.reminder, true);
    }
    RegisterEventClick("Beyond", [] { JumpWndHelper::JumpWnd(JumpMainWnd::Building, 3, 2); });
    if (engine::Node* channel = TryFind("Button_xiao7"))
        RegisterEventClick(channel, [] { Game::Get<ZVirtualController>().C2L_ZGetInfo("1"); });
    mOffers.Use(gameObject());
}

void MainWnd::AfterShow() {
    mIsTownFilled = false;
    mPanelsOpened = -kFirstFrames;
    mTasks.Clear();  // stops WakeFeatures of the last visit
    mTasks.Run(WakeFeatures());
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&MainWnd::OnInfoChanged);
    Listen<CharacterDataCtrlEvents::ChangeNameEvent>(&MainWnd::OnInfoChanged);
    Listen<TopGradeUpdateEvent>(&MainWnd::OnInfoChanged);
    Listen<BagWndEvent::L2C_BagSettleNotifyEvent>(&MainWnd::OnBagSettle);
    Listen<RedDot::Changed>(&MainWnd::RefreshDots);
    Listen<ZGetInfoEvent>(&MainWnd::RefreshGetInfo);
    Listen<Greeting::Changed>(&MainWnd::RefreshGreetings);
    RefreshInfo();
    RefreshDots();
    RefreshGetInfo();
    RefreshGreetings();
}

void MainWnd::BeforeClose() {
    mPet.Stop();
    mAvatarInfo.ReleaseIcons();
    mOffers.Close();
    Game::WindowsMgr().CloseWindow<MainWnd_Mission>();
}

void MainWnd::Update(float deltaTime) {
    if (std::exchange(mIsInfoStale, false)) RefreshInfo();
    mBuildingName.Follow();
    if (mPanelsOpened < 0) return void(++mPanelsOpened);
    OpenPanel();
    FillTown();
    mPet.Update(deltaTime);
    Greet(deltaTime);
}

// Opens the greetings that are due, one by one, while nothing covers the town.
void MainWnd::Greet(float deltaTime) {
    constexpr float kPause = 0.5f;
    constexpr float kLongestFrame = 1 / 30.0f;  // a longer frame counts as this: windows take some frames to open
    if (mGreetings.empty()) return;
    mIdle = engine::Input::OverUI(engine::Application::ScreenSize() * 0.5f)
                ? 0
                : mIdle + std::min(deltaTime, kLongestFrame);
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

// Refreshes the buttons: some come and go by the clock.
void MainWnd::UpdateOneSecond(float) {
    for (const auto& [button, node] : mButtons) RefreshButton(*button, node);
    mOffers.Refresh();
}

void MainWnd::RefreshButton(const HubButton::Options& button, engine::Node* node) {
    if (button.unlock || button.isShown) {
        const bool isOpen =
            !button.unlock || Game::Get<FunctionController>().GetFunctionOpen(button.unlock->type, button.unlock->part);
        const bool isShown = isOpen && (!button.isShown || button.isShown());
        SetActive(node, isShown);
        if (!isShown) return;
    }
    if (button.text) SetText("Text", button.text(), node);
    if (button.isCalling) SetActive("EffectRoot", button.isCalling(), node);
}

// ---- The panels beside the hub

// Opens at most one panel in each frame. A panel that was closed with other windows opens again.
void MainWnd::OpenPanel() {
    const auto open = [this](int place, WindowBase*& panel, auto show) {
        const bool isNew = place == mPanelsOpened;
        if (!isNew && (!panel || panel->IsVisible() || panel->IsLoading())) return false;
        const auto* talk = Game::WindowsMgr().FindWindowByName("TalkWnd");
        if (talk && (talk->IsVisible() || talk->IsLoading())) return true;  // a panel would cover the talk
        if (isNew) ++mPanelsOpened;
        panel = show();
        return true;
    };
    const auto showMission = [this] {
        return Game::WindowsMgr().ShowWindow<MainWnd_Mission>(
            true, [this](bool shown, float time, float width) { MoveAction(shown, time, width); });
    };
    open(0, mMission, showMission) || open(1, mChat, [] { return OpenWindow("MainWnd_Chat", 0); }) ||
        open(2, mMoney, [] { return Game::WindowsMgr().ShowWindow<MainWnd_Money>(Currency::Main); });
}

void MainWnd::MoveAction(bool back, float time, float width) {
    const float y = mTopButtons->Rect()->AnchoredPosition().y;
    engine::MoveAnchored(mTopButtons, {back ? InitialPosX : InitialPosX + width, y}, time);
}

// Calls the InTown functions of all features once the player is back in the town, even if a window covers the hub.
engine::Task<> MainWnd::WakeFeatures() {
    const auto hasLeft = [] { return !Game::Get<CharacterDataController>().IsInMainScene; };
    for (int frame = 1; frame < kFirstFrames; ++frame) co_await engine::NextFrame();
    if (hasLeft()) co_return;
    if (!Game::Get<BagController>().SettleUnlessLoot()) {  // the server sent its notice before the hub was open
        OnBagSettle();
        co_await engine::NextFrame();
    }
    if (hasLeft()) co_return;
    for (const InTown* feature : InTown::All()) engine::RunGuarded("in town", feature->wake);
    OpenWindow("FightTipsWnd_EquipStats", static_cast<float>(Game::Get<CharacterDataController>().FightVal()));
}

// Adds the buildings' names and the pet as soon as the town is loaded.
void MainWnd::FillTown() {
    if (mIsTownFilled) return;
    engine::Node* petHouse = Game::Get<BuildingController>().GetBuildingObj(ClientBuildingType::Pet);
    if (!petHouse) return;
    mIsTownFilled = true;
    if (!mBuildingName.IsBuilt()) {
        mBuildingName.Build(Find("CC"));
        mBuildingName.SetVisible(BuildingNames::kCemetery, Game::Get<CharacterDataController>().IsTransfer());
    }
    mPet.Start(petHouse, TownPet::ReadRoute(CommonHelper::GetMessyBase(8888)));
}

// ---- What the hub shows

// Refreshes only in the next frame: a reward brings many changes at once.
void MainWnd::OnInfoChanged() { mIsInfoStale = true; }

void MainWnd::RefreshInfo() {
    const auto& character = Game::Get<CharacterDataController>();
    Game::Get<RechargeController>().SendMissedOrders();
    mAvatarInfo.Refresh();
    if (character.LastLevel != character.Level()) OpenWindow("LevelUpWnd");
    UpdateOneSecond(0);
    Game::Get<RemindController>().ResetOpenState();
    RefreshForecast();
    mBuildingName.SetVisible(BuildingNames::kCemetery, character.IsTransfer());
}

// Shows which feature unlocks next.
void MainWnd::RefreshForecast() {
    const auto& coming = Game::Get<FunctionController>().GetNotice();
    engine::Node* function = Find("Function");
    SetActive(function, !coming.empty());
    if (coming.empty()) return;
    SetIcon("Icon", EIconType::Item, coming.front()->icon, function);
    SetText("Text", CommonHelper::Format(653, coming.front()->desc), function);
}

void MainWnd::RefreshDots() {
    std::map<std::string_view, bool> lit;
    for (const RedDot* dot : RedDot::All()) lit[dot->path] |= dot->isOn();
    for (const auto& [path, isLit] : lit) SetActive(FindByPath(path), isLit);
}

// Shows the button of the sales channel, if the channel's server switches it on.
void MainWnd::RefreshGetInfo() {
    engine::Node* button = TryFind("Button_xiao7");
    const bool isChannel = VurBaseFramework::Game::platform().SdkType == PlatformBase::SDK::SDK_XIAOQI;
    if (!button || !isChannel) return SetActive(button, false);
    using nlohmann::json;
    const json info = json::parse(Game::Get<ZVirtualController>().ZGetInfo, nullptr, false);
    const auto says = [&](const char* what) {
        const json::json_pointer at(what);
        return info.contains(at) && info.at(at) == true;
    };
    button->SetActive(says("/msg/IsOpen"));
    SetDot(button, says("/msg/ShowNotification"), "Alert");
}

// Opens the window to sort out what a run brought home; during a guide, only asks the server to settle it.
void MainWnd::OnBagSettle() {
    if (Game::Get<GuideController>().IsGuideing()) return Game::Get<BagController>().C2L_BagSettle();
    OpenWindow("TipsFinishWnd");
}

}  // namespace VurHotfixRunTime
