#include "battle/dungeon/PVEGameBuilder.h"

#include "battle/dungeon/camp/PveCampController.h"
#include "battle/dungeon/map/PVEGameCtrlEvents.h"
#include "battle/dungeon/map/PVEGameToucher.h"
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/ShowOwnPet.h"
#include "battle/playback/PlaybackNeeds.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "battle/run/ReenterPveController.h"
#include "battle/settlement/OpenSettlement.h"
#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/RetinueInfo.h"
#include "features/guide/GuideController.h"
#include "features/stories/GossipController.h"
#include "features/stories/StoryController.h"
#include "features/tasks/TaskEvent.h"
#include "framework/Records.h"
#include "protocol/PVE.h"
#include "protocol/Units.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Units.h"
#include "ui/boxes/FadeWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/GameDefine.h"
#include "world/camera/CameraHelper.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"
#include "world/hud/UnitHudFlagComponent.h"
#include "world/units/Unit.h"
#include "world/units/UnitHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kNewLeader = 269, kHasLeft = 363;            // ids of texts
constexpr const char* kClash = "E_ui_zdks_CPvur_vdk_001";  // shown when a fight begins

// Returns the kind of scenery for the map: Type of its MapBase row, or 1 without a row.
int MazeOf(const Msg::MapInfo* map) {
    const auto* row = map ? MapBaseManager::instance().Find(static_cast<int>(map->MapID)) : nullptr;
    return row ? row->Type : 1;
}

void StopPointing() {
    if (WindowBase* arrow = Game::WindowsMgr().FindWindowByName("GuideWndEx")) Game::WindowsMgr().Close(arrow);
}

}  // namespace

engine::Task<> PVEGameBuilder::PreLoadRes() {
    const auto& run = Game::Get<PveBattleController>();
    mPreLoader.AddPreLoadRes(EABType::Maze, MazeMapBuilder::MAZE_MAP_ROOT);
    mPreLoader.AddPreLoadRes(EABType::Maze,
                             MazeMapBuilder::MAZE_RES_NAME + std::to_string(MazeOf(run.MapInfo().get())));
    AddStage(mPreLoader);
    for (const auto& unit : run.UnitDatas()) mPreLoader.AddUnit(Unit::PutSkinID(unit->UnitId, unit->SkinId));
    for (const char* name : {"TalkWnd", "ThreeChoicesWnd", "GuideWnd", "FightMainBaseWnd", "FightMainWnd_RoleInfo",
                             "FightMainWnd_Bag", "FightMainWnd_MiniMap", "FightMainWnd_Mission",
                             "FightMainWnd_Functions", "FightMainWnd_PowerOfGod", "FightMainWnd_OtherInfo",
                             "FightMainWnd_Skill", "PveStartWnd", "RewardWnd", "MessageBoxWnd", "Tips_FightSkillWnd2"})
        mPreLoader.AddPreLoadRes(EABType::UI, name);
    mPreLoader.AddPreLoadRes(EABType::Effect, kClash);
    PVECampBuilder::PreLoadRes(mPreLoader);
    return mPreLoader.StartLoad();
}

void PVEGameBuilder::Start() { mTasks.Run(Begin()); }

// Builds the scene over several frames: the windows use the first four, then the dungeon and its party are made, and in
// the last frame the run begins. The server's commands wait meanwhile.
engine::Task<> PVEGameBuilder::Begin() {
    const auto shown = Game::Get<BattleQueue>().Take();
    for (int frame = 0; frame < 4; ++frame) co_await engine::NextFrame();
    if (!Game::Get<PveBattleController>().MapInfo()) co_return Game::Get<ReenterPveController>().ReqIsInPveBattle();
    Build();
    co_await engine::NextFrame();
    Open();
}

void PVEGameBuilder::Build() {
    const auto& run = Game::Get<PveBattleController>();
    const auto& map = run.MapInfo();
    Utility::GameObj::SetActive(CameraHelper::MaskGo, false);
    mCloseupMgr.Init();
    mWalk.Start(map, MazeOf(map.get()), mUnitGroup);
    mUnitGroup.Init(run.UnitDatas(), mWalk.Scenery().MapGroundNodeGo());
    ShowOwnPet(run.UnitDatas());
}

void PVEGameBuilder::Open() {
    auto& run = Game::Get<PveBattleController>();
    const auto& map = mWalk.Map().Info();  // PveBattleController may already hold the map of another run
    const auto last = Game::Get<ReenterPveController>().TakeLastPve();
    if (last && last->UnitCurrPos)
        PlaceParty(*last->UnitCurrPos);
    else
        mWalk.EnterRoom(map->BornRoomID, map->BornPos ? map->BornPos->XGrid : 0);
    mObjects.Start(mWalk, mUnitGroup, mCloseupMgr);
    mBuffs.Start(mWalk, mUnitGroup, mCloseupMgr);
    mCampBuilder.Init(mUnitGroup, mCloseupMgr);
    mGameToucher = std::make_unique<PVEGameToucher>(mWalk);
    SetStatus(EStatus::Normal);
    Listen<FightingCtrlEvents::NoticeStartFightEvent>(&PVEGameBuilder::OnNoticeStartFight);
    Listen<FightingEvents::FightingFinishEvent>(&PVEGameBuilder::OnFightFinish);
    Listen<PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent>(&PVEGameBuilder::OnSrvNoticeUpadteMembersEvent);
    Listen<PveBattleCtrlEvents::SrvNoticeEnterRoomEvent>(&PVEGameBuilder::PointTheWay);
    Listen<PveBattleCtrlEvents::SrvNoticeEnterRoadEvent>(&PVEGameBuilder::PointTheWay);
    Listen<TaskEvent::BeginDialogueEvent>(&PVEGameBuilder::PointTheWay);  // a guide that covered the screen has ended
    Listen<TaskEvent::GuideSkipEvent>(&PVEGameBuilder::PointTheWay);
    Listen<PveBattleCtrlEvents::SrvNotifySettleInfoEvent>(&PVEGameBuilder::OnSettle);
    Listen<PveBattleCtrlEvents::SrvNotifyEnterNxInstanceEvent>(&PVEGameBuilder::OnNextInstance);
    Listen<PveCampCtrlEvents::SrvNotifyPveCampStartEvent>(&PVEGameBuilder::OnCampStart);
    Listen<PveCampCtrlEvents::SrvNotifyPveCampStopEvent>(&PVEGameBuilder::OnCampStop);
    Listen<RetinueEvent::RetinueLvUpdateEvent>(&PVEGameBuilder::OnRetinueLvUpdateEvent);
    mFightingBuilder.Init(mCloseupMgr, &mUnitGroup);
    Game::Get<StoryController>().FightTalk(last != nullptr);
    Game::EventMgr().FireNow(PVEGameCtrlEvents::MiniMap_Show{last});
    mTasks.Run(Welcome(last == nullptr));
    if (last && last->State == Msg::EPveBattleState::Fighting) GoOnFighting(last->Defender);
    if (last && last->State == Msg::EPveBattleState::Camp && last->CampData) GoOnResting(*last->CampData);
    mHosting.Start(mWalk, mUnitGroup);
    Game::Get<BattleQueue>().SetSceneLoaded(true);
    Game::Get<BattleQueue>().Block(false);
    Game::Get<FightingController>().SetSceneLoaded(true);
    // Asks for the settlement if the aim is met: an earlier one was lost with the connection.
    if (last && mCurrentStatus != EStatus::Camp)
        Game::Get<FightingController>().AfterFight([&run] { run.SettleWhenDone(); });
}

// In the starting room, lets the first object speak without a touch, but only to the player who leads the party.
void PVEGameBuilder::TriggerFirstObject() const {
    const DungeonMap& map = mWalk.Map();
    const auto& things = map.GetMapObjData();
    const bool isThere = map.Info() && map.CurrentRoomID() == map.Info()->BornRoomID && !things.empty();
    const auto first = isThere ? things.front() : nullptr;
    if (first && !first->IsDestroy && MapObjects::HasWords(*first) && Game::Get<PveBattleController>().IsLeader())
        MapObjects::Trigger(*first);
}

// Shows the aim and the story of a new run. Then points the way, also to a player who comes back.
engine::Task<> PVEGameBuilder::Welcome(bool isNew) {
    constexpr float kToRead = 2;
    if (isNew) OpenWindow("PveStartWnd");
    co_await engine::Seconds(kToRead);
    const bool hasStory = Game::Get<StoryController>().IsTalking();  // the story comes first, as a guide would cover it
    while (Game::Get<StoryController>().IsTalking()) co_await engine::NextFrame();
    if (mCurrentStatus != EStatus::Normal || mIsSettled) co_return;  // the party fights or rests, or the aim is met
    if (!Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::Instance1)) PointTheWay();
    if (!isNew) co_return;
    Game::Get<GossipController>().Trigger();
    if (!hasStory) TriggerFirstObject();
}

// In the tutorial dungeon, shows the player where to touch, whenever the party can walk and the aim is not met.
void PVEGameBuilder::PointTheWay() {
    constexpr int kTutorial = 99;
    const auto* battle = BattleBaseManager::instance().Find(Game::Get<PveBattleController>().BattleID());
    if (mIsSettled || !battle || battle->chapterId != kTutorial) return;
    Game::Get<BattleQueue>().AfterCommand([this] {
        if (mCurrentStatus == EStatus::Normal && !mIsSettled && !Game::Get<GuideController>().IsGuideing())
            OpenWindow("GuideWndEx", mWalk.Map().CurrentRoom() != nullptr);
    });
}

// ---- After a lost connection

void PVEGameBuilder::PlaceParty(const Msg::PveUnitDetailPos& place) {
    const auto cell = place.Pos ? std::optional(place.Pos->XGrid) : std::nullopt;
    if (place.IsInRoom)
        mWalk.EnterRoom(place.RoomID, cell.value_or(0));
    else
        mWalk.EnterRoad(place.RoadID, cell, place.FromRoomID, place.ToRoomID);
}

void PVEGameBuilder::GoOnResting(const Msg::PveCampData& camp) {
    Game::Get<PveCampController>().InitStartCamp(camp.ActionPoint, camp.Skill, camp.Time);
    OnCampStart();
}

void PVEGameBuilder::GoOnFighting(const FightState::Units& enemies) {
    Game::Get<FightingController>().Continue(FightState(Game::Get<PveBattleController>().UnitDatas(), enemies));
    Game::Get<BattleQueue>().SetFighting(true);
    OnNoticeStartFight();
    mFightingBuilder.Resume();
}

void PVEGameBuilder::Update(float deltaTime) {
    GameBuilderBase::Update(deltaTime);
    if (mCurrentStatus == EStatus::Invalid) return;
    mWalk.Update(deltaTime);
    mObjects.Update(deltaTime);
    mEffects.Update(deltaTime);
    mBuffs.Update();
    mCampBuilder.Update();
    mFightingBuilder.Update(deltaTime);
    mUnitGroup.Update(deltaTime);
}

// Sets the scene's status. The party can walk only in Normal; fights and camps hide the map objects.
void PVEGameBuilder::SetStatus(EStatus status) {
    mCurrentStatus = status;
    mWalk.SetCanWalk(status == EStatus::Normal);
    mWalk.Scenery().DisplayAllMapObj(status != EStatus::Fighting && status != EStatus::Camp);
    mWalk.Scenery().DisplayForeground(status != EStatus::Camp);
}

// ---- Fights of the party

// Starts to show a fight: in the middle of a room, or where the party is on a road.
void PVEGameBuilder::OnNoticeStartFight() {
    constexpr int kFirstBattle = 1001;
    if (mCurrentStatus == EStatus::Camp) Game::Get<PveCampController>().End();  // the fight ends the rest
    SetStatus(EStatus::Fighting);
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Normal);  // open windows would cover the enemies
    StopPointing();
    if (mWalk.Map().CurrentRoom()) mUnitGroup.SetPosition({4, 0});
    const float middle = mUnitGroup.Position().x + GameDefine::CameraFollowOffset;
    if (mCloseupMgr.Objs.Root) mCloseupMgr.Objs.Root->SetLocalPosition({middle, 0, 0});
    mUnitGroup.AlignTeam();
    mEffects.PlayEffect(kClash, 1.5f, nullptr, {middle, 0, 0});
    if (Game::Get<PveBattleController>().BattleID() == kFirstBattle)
        Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::Instance1001Start);
}

void PVEGameBuilder::OnFightFinish() {
    SetStatus(EStatus::Normal);
    mUnitGroup.PlayAnimation("idle_nat");
    const auto& character = Game::Get<CharacterDataController>();
    const bool hasLeft = Game::Get<PveBattleController>().HasLeftFight();  // the town or the next fight tells his level
    if (!hasLeft && character.LastLevel != character.Level()) OpenWindow("LevelUpWnd");
    ReplaceMembers(std::exchange(mTransUnits, {}));
    if (mWalk.Map().CurrentRoad()) PointTheWay();
}

// ---- Changes of the party's members

void PVEGameBuilder::OnSrvNoticeUpadteMembersEvent(const PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent& event) {
    mTasks.Run(UpdateMembers(event.Data));
}

// Loads the figures of new members, then applies the change to the party.
engine::Task<> PVEGameBuilder::UpdateMembers(std::shared_ptr<Msg::L2C_NoticeUpdateMembers> notice) {
    const auto shown = Game::Get<BattleQueue>().Take();
    for (const auto& member : notice->Data)
        if (member && member->UnitId) mPreLoader.AddUnit(Unit::PutSkinID(member->UnitId, member->SkinId));
    const auto loaded = mPreLoader.StartLoad();
    co_await loaded;
    using Type = Msg::L2C_NoticeUpdateMembers::Types::UpdateType;
    if (notice->UpdateType == Type::LeaderChange) {
        const auto leader = Game::Get<PveBattleController>().GetUnitDataByUUID(notice->LeaderId);
        if (leader) TipsWnd::ShowText(kNewLeader, engine::PlainWords(leader->Name));
        for (auto& member : mTransUnits)
            Records::Replace(member, [&](auto& unit) { unit.LeaderFlag = unit.Uuid == notice->LeaderId; });
    }
    if (notice->UpdateType == Type::MemberRemove && mCurrentStatus == EStatus::Fighting) {
        for (const auto& member : notice->Data) {
            if (!member) continue;
            const Unit* unit = mUnitGroup.GetUnit(member->Uuid);  // a follower's record has no name, his unit has one
            if (unit) TipsWnd::ShowText(kHasLeft, unit->Name());
            if (auto* flag = unit ? unit->HudFlagComponent() : nullptr) flag->DisplayWaiting(false);
        }
        co_return;  // the member's unit stays in the fight until that ends
    }
    const bool isFixed = notice->UpdateType == Type::MemberFixed;
    if (mCurrentStatus == EStatus::Fighting && (isFixed || notice->UpdateType == Type::MemberAdd)) {
        for (const auto& member : notice->Data)
            if (isFixed || (member && !mUnitGroup.IsExistUnit(member->Uuid)))
                Records::Put(mTransUnits, &Msg::BattleUnitData::Uuid, member);
        co_return;  // the fight goes on with the figures that are in it
    }
    mUnitGroup.ModifyMembers(notice.get());
    mCampBuilder.SitDown();  // in a camp, seats the party by the fire again
    if (isFixed) ReplaceMembers(notice->Data);
}

// Gives members their new records, in their old places, and adds those who have no figure yet.
void PVEGameBuilder::ReplaceMembers(const std::vector<std::shared_ptr<Msg::BattleUnitData>>& members) {
    Game::EventMgr().FireNow(FightingEvents::UpdateBattleUnitDataEvent{members});
    for (const auto& member : members) {
        if (!member) continue;
        const Unit* before = mUnitGroup.GetUnit(member->Uuid);
        const bool isSame = before && before->PackedID() == Unit::PutSkinID(member->UnitId, member->SkinId) &&
                            before->UnitAttrib().Hp > 0;  // a figure that looks the same doesn't fade in again
        mUnitGroup.RemoveUnit(member->Uuid, false, true);
        isSame ? mUnitGroup.AddUnit(member) : mUnitGroup.AddUnitEx(member);
    }
    mUnitGroup.LineUp(Game::Get<PveBattleController>().UnitDatas());
    mCampBuilder.SitDown();
}

void PVEGameBuilder::OnRetinueLvUpdateEvent(const RetinueEvent::RetinueLvUpdateEvent& event) {
    constexpr int kRose = 411;
    const auto* follower = Game::Get<RetinueController>().GetRetinueInfo(event.RId);
    if (follower && follower->mUnitBase) TipsWnd::ShowText(kRose, follower->mUnitBase->Name);
}

// ---- Rests in a camp

void PVEGameBuilder::OnCampStart() { mTasks.Run(Rest()); }

// Begins the rest after all earlier commands were shown.
engine::Task<> PVEGameBuilder::Rest() {
    while (!Game::Get<BattleQueue>().IsIdle() || mCurrentStatus == EStatus::Fighting) co_await engine::NextFrame();
    if (!Game::Get<PveCampController>().IsCamping) co_return;
    SetStatus(EStatus::Camp);
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Normal);  // the camp's pages would lie over open windows
    mWalk.SetCameraFollows(false);
    Game::EventMgr().FireNow(PveCampCtrlEvents::SrvNotifyPveCampStartEvent1{});
    mCampBuilder.Start(CameraHelper::CameraRootGo ? CameraHelper::CameraRootGo->LocalPosition().x : 0);
}

void PVEGameBuilder::OnCampStop() {
    if (mCurrentStatus != EStatus::Camp) return;
    mCampBuilder.Reset();
    mWalk.SetCameraFollows(true);
    SetStatus(EStatus::Normal);
}

// ---- The end of the run, or its next floor

void PVEGameBuilder::OnSettle(const PveBattleCtrlEvents::SrvNotifySettleInfoEvent& event) {
    mIsSettled = true;
    StopPointing();
    auto& run = Game::Get<PveBattleController>();
    // A player who has gone back into the run once isn't asked again.
    const bool hasLookedAround = std::exchange(run.isContinue, false);
    OpenSettlement(event.Data, hasLookedAround || mWalk.Map().IsReachable());
    if (hasLookedAround) run.ReqLeaveTeam();
}

void PVEGameBuilder::OnNextInstance(const PveBattleCtrlEvents::SrvNotifyEnterNxInstanceEvent& event) {
    mTasks.Run(EnterNextInstance(event.Data));
}

engine::Task<> PVEGameBuilder::EnterNextInstance(std::shared_ptr<Msg::L2C_NoticeNextSceneInfo> notice) {
    constexpr float kInTheDark = 0.5f;
    const auto shown = Game::Get<BattleQueue>().Take();
    const auto standing = mWalk.StandStill();
    Game::WindowsMgr().ShowWindow<FadeWnd>(true, false);
    co_await engine::Seconds(kInTheDark);
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Normal);
    mWalk.SetMap(notice->MapInfo);
    const auto cell = notice->Pos ? std::optional(notice->Pos->XGrid) : std::nullopt;
    if (notice->IsInRoom)
        mWalk.EnterRoom(notice->RoomID, cell.value_or(0));
    else
        mWalk.EnterRoad(notice->RoadID, cell, notice->FromRoomID, notice->ToRoomID);
    Game::EventMgr().FireNow(PVEGameCtrlEvents::EnterNextInstance{});
    Game::WindowsMgr().ShowWindow<FadeWnd>(false, true);
}

void PVEGameBuilder::Release() {
    Game::Get<FightingController>().SetSceneLoaded(false);
    GameBuilderBase::Release();
    StopListening();
    Game::Get<FightingController>().LeaveFight();  // else the next run would wait for its end
    mTasks.Clear();
    mHosting.Release();
    mObjects.Release();
    mBuffs.Release();
    mCampBuilder.Release();
    mTransUnits.clear();
    mFightingBuilder.Release();
    mUnitGroup.Release();
    mWalk.Release();
    mCloseupMgr.Release();
    mEffects.Release();
    mPreLoader.Release();
    mCurrentStatus = EStatus::Invalid;
    mIsSettled = false;
}

}  // namespace VurHotfixRunTime
