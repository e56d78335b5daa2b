#include "battle/run/Hosting.h"

#include "battle/dungeon/map/PVEGameCtrlEvents.h"
#include "battle/dungeon/map/PVEWayFinding.h"
#include "battle/dungeon/map/PartyWalk.h"
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/FightMainBaseWnd.h"
#include "battle/hud/tips/FightTips.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "clock/HeartBeatController.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "features/character/CharacterDataController.h"
#include "features/inventory/BagController.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "rules/Food.h"
#include "rules/SceneObject.h"
#include "rules/UnitAttributeHelper.h"
#include "tables/catalogue/Scenes.h"
#include "ui/framework/WindowsManager.h"
#include "ui/items/ItemData.h"
#include "ui/shared/CommonHelper.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"
#include "world/units/Unit.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

namespace {

using ClearType = Msg::L2C_NoticeTriggerMapObj::Types::ClearType;

constexpr float kTick = 0.1f, kTimeToSee = 1.5f, kPatience = 2;  // seconds
constexpr const char* kRewards[]{"RewardItemWnd", "RewardWnd"};
// Windows that ask what to do with an object; hosting closes them with its answer.
constexpr const char* kQuestions[]{"TriggerSceneObjWnd", "MapWnd_ChooseThree"};
// Windows of tests of luck and skill, which decide themselves when their time is up.
constexpr const char* kTests[]{"DivinationWnd", "TrialWnd", "TrialSelectWnd"};

PveBattleController& Run() { return Game::Get<PveBattleController>(); }
bool IsOn() { return Game::Get<FightingController>().Mode() == Msg::SetModeType::Hosting; }

double In(float seconds) { return engine::Time::UnscaledNow() + seconds; }
bool IsPast(double time) { return engine::Time::UnscaledNow() >= time; }

WindowBase* Shown(const char* name) {
    WindowBase* window = Game::WindowsMgr().FindWindowByName(name);
    return window && window->IsVisible() ? window : nullptr;
}

}  // namespace

void Hosting::Start(PartyWalk& walk, const UnitGroup& party) {
    mWalk = &walk;
    mParty = &party;
    Listen<FightingCtrlEvents::SetModeChange>(&Hosting::OnModeChange);
    Listen<PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent>(&Hosting::OnTrigger);
    Listen<PveBattleCtrlEvents::RspClearupMapObjEvent>(&Hosting::OnAccepted);
    Listen<PveBattleCtrlEvents::MapObjRefusedEvent>(&Hosting::OnRefused);
    Listen<PVEGameCtrlEvents::ZeroEvent>(&Hosting::OnZero);
    Listen<PVEGameCtrlEvents::ObstaclEvent>(&Hosting::OnObstacle);
    Listen<PVEGameCtrlEvents::EnterNextInstance>(&Hosting::ForgetFloor);
    Listen<PVEGameCtrlEvents::TouchedResetTouch>(&Hosting::OnInterrupted);
    OnModeChange();
}

void Hosting::Release() {
    StopListening();
    mTasks.Clear();
    ForgetFloor();
    mSign = nullptr;
}

// Forgets the floor's objects: the next floor numbers its own anew.
void Hosting::ForgetFloor() {
    mAsked = nullptr;
    mTouched.reset();
    mStuck.clear();
}

void Hosting::OnModeChange() {
    constexpr int kOrder = 10, kOrderOverTips = 250;
    mTasks.Clear();
    if (auto* window = Game::WindowsMgr().FindWindow<FightMainBaseWnd>(); window && window->IsVisible())
        window->setCanvas(IsOn() ? kOrderOverTips : kOrder);
    mSign = nullptr;
    if (IsOn()) mTasks.Run(Play());
}

// Ends hosting when a guide has something to show.
void Hosting::OnInterrupted() {
    if (IsOn()) Game::Get<FightingController>().SetMode(Msg::SetModeType::SemiManual);
}

engine::Task<> Hosting::Play() {
    for (;;) {
        co_await engine::Seconds(kTick);
        const Requests::Unprompted unprompted;
        engine::RunGuarded("hosting", [this] { Act(); });
    }
}

void Hosting::Act() {
    const bool isWalking = IsOn() && !Run().IsFighting();
    if (!isWalking) mSign = nullptr;
    if (isWalking && !mSign) mSign = FightTips::ShowAt(FightTips::EPos::AutoTips);
    if (!isWalking) return;
    // Waits while the settlement or rewards are shown, or other commands of the server are being played.
    if (Run().IsOver() || SeeRewards() || !Game::Get<BattleQueue>().IsIdle()) return;
    Explore();
}

// ---- Walking through the dungeon

PveBattleController& Hosting::AwaitAnswer() {
    mWait.Begin(kPatience);
    return Run();
}

void Hosting::Explore() {
    if (Requests::IsOpen(mWait.Number())) mHeard = In(kTick * 3);
    if (!IsPast(mHeard)) return;
    Eat();
    if (!mWalk->CanWalk() || Answer() || !Run().IsLeader()) return;
    for (const auto& object : mWalk->Map().GetMapObjData()) {
        const SceneObjectBase* row = object && !object->IsDestroy ? RowOf(*object) : nullptr;
        constexpr int kCrate = 5, kBag = 6;
        if (!row || (row->Type != kCrate && row->Type != kBag) || mStuck.contains(object->MapObjectID)) continue;
        if (!IsPast(mNextObject)) return;
        if (std::exchange(mTouched, object->MapObjectID) == object->MapObjectID) {  // the last touch didn't open it
            mStuck.insert(object->MapObjectID);
            continue;
        }
        mNextObject = In(kPatience);
        return AwaitAnswer().ReqTriggerMapObj(object->MapObjectID);
    }
    if (mWalk->Map().CurrentRoom()) LeaveRoom();
    if (IsPast(mNextStep)) GoOn();
}

// Closes the window of rewards after a while. Returns true while one is shown.
bool Hosting::SeeRewards() {
    WindowBase* shown = nullptr;
    for (const char* name : kRewards)
        if (WindowBase* window = Shown(name)) shown = window;
    if (shown && !std::exchange(mIsRewardShown, true)) mRewards = In(kTimeToSee);
    if (!shown) mIsRewardShown = false;
    if (shown && IsPast(mRewards)) Game::WindowsMgr().Close(shown);
    return shown != nullptr;
}

void Hosting::Eat() {
    constexpr float kHungry = 0.55f, kDigestion = 8;
    using Type = Msg::EAttributeType;
    const Unit* self = mParty->GetUnit(Game::Get<CharacterDataController>().UUID());
    if (!self || !IsPast(mNextMeal) || !UnitAttributeHelper::GetAttrib(self->UnitAttrib(), Type::MaxSatiation) ||
        UnitAttributeHelper::AttrRatio(self->UnitAttrib(), Type::Satiation, Type::MaxSatiation) > kHungry)
        return;
    auto food = Game::Get<BagController>().GetItemOfBagtypeAndMainType(Msg::BagTag::Pack, ItemMainType::Nourriture);
    std::erase_if(food,
                  [](const auto& slot) { return slot->Count < 1 || !slot->Item || !SatiationOf(slot->Item->ItemId); });
    if (food.empty()) return;
    mNextMeal = In(kDigestion);
    AwaitAnswer().ReqUseItem(
        (*std::ranges::min_element(food, {}, [](const auto& slot) { return slot->Item->ItemId; }))->Index);
}

// Stops the party and touches the object that it has reached.
void Hosting::OnZero(const PVEGameCtrlEvents::ZeroEvent& event) {
    if (!IsOn()) return;
    mWalk->Stop();
    AwaitAnswer().ReqTriggerMapObj(event.ObstaclID);
}

// Lets the party wait a while before an obstacle; then hosting tries again.
void Hosting::OnObstacle() { mNextStep = In(kPatience); }

// Notes an object that asks for a decision, so that Answer takes the first choice. Shops and exits are left to the
// player, tests to their countdown. A player who doesn't lead the party only votes.
void Hosting::OnTrigger(const PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent& event) {
    using Type = Msg::L2C_NoticeTriggerMapObj::Types::ClearType;
    constexpr Type kOthers[]{Type::Store,     Type::Floor,      Type::MishiEnter,
                             Type::MishiExit, Type::Divination, Type::AttrTestChoose};
    const bool isHis = std::ranges::find(kOthers, event.Data->ClearType) != std::end(kOthers);
    const bool maySpeak = Run().IsLeader() || event.Data->ClearType == Type::Choose;
    mAsked = isHis || !maySpeak ? nullptr : event.Data;
    mIsAnswered = false;
    mDecision = In(kTimeToSee);
}

// Waits longer after an answer: other members of the team may still have to vote.
void Hosting::OnAccepted() {
    constexpr float kLeast = 20, kOnTheWay = 5;
    if (!mIsAnswered || !mAsked) return;
    const int64_t left = mAsked->TimeStamp - HeartBeatController::MSecond();
    const bool isVote = mAsked->ClearType == ClearType::Choose;
    mDecision = In(isVote ? std::max(static_cast<float>(left) / 1000 + kOnTheWay, kLeast) : kLeast);
}

// Ends the wait after a touch or a decision that the server has refused.
void Hosting::OnRefused() {
    mNextObject = 0;
    if (mIsAnswered) mDecision = 0;
}

bool Hosting::Answer() {
    if (std::ranges::any_of(kTests, &Shown)) return true;
    const auto object = mAsked ? mWalk->Map().GetMapObjDataByID(mAsked->MapObjectID) : nullptr;
    if (!object || object->IsDestroy) {
        mAsked = nullptr;
        return false;
    }
    if (!IsPast(mDecision)) return true;
    if (std::exchange(mIsAnswered, true)) {  // the first answer had no effect
        mAsked = nullptr;
        return false;
    }
    mDecision = In(kPatience);
    const int vote = mAsked->ChooseItem.empty() ? 0 : mAsked->ChooseItem.front()->ChooseId;
    AwaitAnswer().ReqClearupMapObj(object->MapObjectID, [vote](auto& request) { request.ResultChoose = vote; });
    for (const char* name : kQuestions)
        if (WindowBase* window = Shown(name)) Game::WindowsMgr().Close(window);
    return true;
}

// Leaves the room once its enemies are beaten and the way is free.
void Hosting::LeaveRoom() {
    constexpr int kHolds[]{10001, 10002, 10003, 10004, 90001};
    const auto& room = *mWalk->Map().CurrentRoom();
    const bool isHeld = std::ranges::any_of(room.Obstacles, [&](const auto& object) {
        const SceneObjectBase* row = object && !object->IsDestroy ? RowOf(*object) : nullptr;
        return row && std::ranges::find(kHolds, row->ObjType) != std::end(kHolds);
    });
    if (isHeld || !IsPast(mNextRoad)) return;
    mNextRoad = In(kPatience);
    mStuck.clear();  // crates may be tried again when the party comes back
    mTouched.reset();
    if (const auto step = PVEWayFinding(mWalk->Map()).NextAct(true, room.RoomID)) AwaitAnswer().ReqEnterRoad(step->ID);
}

void Hosting::GoOn() const { Game::EventMgr().FireNow(PVEGameCtrlEvents::TouchSceneEvent{{}, EDirection::Right}); }

}  // namespace VurHotfixRunTime
