#include "features/home/tavern/RestWnd.h"

#include "engine/Tween.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/guide/FunctionController.h"
#include "features/home/tavern/TavernController.h"
#include "features/home/tavern/TavernWndEvent.h"
#include "features/remind/RemindController.h"
#include "protocol/Retinue.h"
#include "protocol/Units.h"
#include "tables/catalogue/Home.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<RestWnd, WindowBase>();
const TabPage sPage{"RestWnd",
                    "TavernWnd",
                    0,
                    {.isShown = IsFunctionOpen<ClientBuildingType::Jiulou, 1>,
                     .mark = MarkTab<Build_Bubble::Tavern, Build_Child::Subset_0>}};

constexpr int kFirstRoom = 77, kRested = 43;  // id of the first room's name; id of the effect of a rest

struct Room {
    int type;
    std::string name;
    const ItemBase* money = nullptr;
    int cost = 0, recover = 0, satiation = 0;
};

// Returns a room as the tavern's level offers it, with the price of the next rest.
std::optional<Room> RoomOf(size_t type) {
    const auto* row = TavernController::Restaurant();
    if (!row || type >= row->RelaxType.RelaxType.size()) return std::nullopt;
    const auto& offer = row->RelaxType.RelaxType[type];
    const int room = static_cast<int>(type);
    Room found{room, CommonHelper::GetTranslate(kFirstRoom + room), ItemBaseManager::instance().Find(offer.Type),
               offer.Cost, offer.Recover};
    if (type < row->UseType.type.size()) {
        const auto& rise = row->UseType.type[type];
        found.cost += rise.Growth * std::min(rise.num, Game::Get<TavernController>().RelaxCount(room));
    }
    if (type < row->RelaxHungry.HungerValue.size()) found.satiation = row->RelaxHungry.HungerValue[type];
    return found;
}

}  // namespace

void RestWnd::AfterInit() {
    mRooms.Use(Find("RelaxType"), nullptr, "SelectBg");
    mRooms.OnSelect([](int64_t) {});  // without a handler, rooms could not be chosen; OnBuyBtn reads the choice
    mFollow.Use(Find("FollowView"));
    mEffects = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Button_Buy", [this] { OnBuyBtn(); });
}

void RestWnd::AfterShow() {
    TavernPage::AfterShow();
    Listen<TavernWndEvent::TavernRelaxEvent>(&RestWnd::OnRelax);
    Listen<TavernWndEvent::TavernInfoEvent>(&RestWnd::RefreshRooms);
    Listen<RetinueEvent::RetinueUpdateEvent>(&RestWnd::RefreshFollow);
    SetActive("EffectRoot", false);
    RefreshRooms();
    mRooms.SelectFirst();
    RefreshFollow();
    auto& remind = Game::Get<RemindController>();
    remind.CloseSign(Build_Bubble::Tavern, Build_Child::Subset_0);
    remind.RemoveBuble(Build_Bubble::Tavern);
}

void RestWnd::BeforeClose() {
    engine::KillTweens(Find("EffectRoot"));
    TavernPage::BeforeClose();
}

void RestWnd::RefreshRooms() {
    constexpr int kGain = 740, kRelief = 741;
    std::vector<Room> rooms;
    while (const auto room = RoomOf(rooms.size())) rooms.push_back(*room);
    mRooms.Fill(rooms, [this](engine::Node* cell, const Room& room) {
        SetText("Text_Name", room.name, cell);
        SetPicture("Picture", "BuildingAltas2", "room_" + std::to_string(room.type), cell);
        SetText("CostText_Num", room.cost, cell);
        SetIcon("Icon", EIconType::Item, room.money ? room.money->smallIcon : "", cell);
        SetText("Text_Effect", CommonHelper::Format(kRelief, room.recover), cell);
        SetActive("hungryInfo", room.satiation > 0, cell);
        SetText("HungryText", CommonHelper::Format(kGain, room.satiation), cell);
    });
}

void RestWnd::RefreshFollow() {
    constexpr int kMost = 100;
    std::vector<const RetinueInfo*> followers;
    auto& retinue = Game::Get<RetinueController>();
    for (const int64_t id : retinue.Formation())
        if (const RetinueInfo* follower = retinue.GetRetinueInfo(id); follower && follower->mRetinueData)
            followers.push_back(follower);
    mFollow.Fill(followers, &RetinueInfo::RId, [this](engine::Node* row, const RetinueInfo& follower) {
        mHeads.Of(Find("HeadIcon", row)).RefreshData(follower.RId());
        SetText("NameText", follower.mUnitBase ? follower.mUnitBase->Name : "", row);
        const auto& attributes = follower.mRetinueData->UnitAttr;
        ShowRatio(Find<engine::Slider>("FollowPressures", row), attributes ? attributes->Pressure : 0, kMost,
                  Find<engine::Text>("Text", row));
        SetActive("Hopeless", RetinueController::PressureBuff(follower.mRetinueData->BufferInfo.get()), row);
    });
}

// ---- Paying for a rest

void RestWnd::OnBuyBtn() {
    constexpr int kQuestion = 87;
    const int64_t type = mRooms.Selected();
    const auto room = type == Rows::kNone ? std::nullopt : RoomOf(static_cast<size_t>(type));
    if (!room || !room->money) return;
    AskToPay(room->money->itemId, room->cost,
             CommonHelper::Format(kQuestion, room->cost, room->money->name, room->name),
             [this, type] { mWait.Press([&] { Game::Get<TavernController>().ReqRelax(static_cast<int>(type)); }); });
}

void RestWnd::OnRelax(const TavernWndEvent::TavernRelaxEvent& event) {
    constexpr float kNight = 1.5f;
    engine::Node* night = Find("EffectRoot");
    SetActive(night, true);
    engine::FadeTo(night, 0, 0);
    engine::FadeTo(night, 1, kNight / 3).SetRealTime();
    engine::TweenValue(night, "night", kNight, [](float) {}).SetRealTime().OnComplete([this, room = event.RoomType] {
        OnRested(room);
    });
}

void RestWnd::OnRested(int type) {
    constexpr int kRelieved = 88;
    SetActive("EffectRoot", false);
    if (const auto room = RoomOf(static_cast<size_t>(type))) TipsWnd::ShowText(kRelieved, room->name, room->recover);
    RefreshRooms();
    RefreshFollow();
    // Clears the tavern's red dot: the server's answer may have lit it before the followers' lower pressure was known.
    Game::Get<RemindController>().CloseSign(Build_Bubble::Tavern, Build_Child::Subset_0);
    Game::Get<RetinueController>().RetinueTeamAlert();
    mEffects->PlayEffect(kRested, Find("HeadIcon", Find("PlayerInfo")));
    for (const int64_t id : Game::Get<RetinueController>().Formation())
        if (engine::Node* row = mFollow.Of(id)) mEffects->PlayEffect(kRested, Find("HeadIcon", row));
}

}  // namespace VurHotfixRunTime
