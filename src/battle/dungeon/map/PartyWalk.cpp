/*
 * Turns the leader's touches into requests and the server's notices into movement. A touch goes
 * through OnTouch and RequestStep, which may halt before an object ahead and otherwise only asks
 * the server; the party moves once a notice starts Walk or Change as a task. Place and Walk both
 * set mCell and the party's position, one by a jump, the other on foot. Cells are counted in two
 * ways, the server's and the screen's, and the map's TrueGrid converts between them. Start comes
 * first, and a room or road has to be entered before there is anything to walk on.
 */
#include "battle/dungeon/map/PartyWalk.h"

#include "battle/dungeon/map/MapHelper.h"
#include "battle/dungeon/map/PVEGameCtrlEvents.h"
#include "battle/dungeon/map/UnitCameraFollowComponent.h"
#include "battle/fight/BattleQueue.h"
#include "battle/hud/tips/FightTips.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "engine/Time.h"
#include "features/guide/GuideController.h"
#include "features/guide/GuideData.h"
#include "rules/SceneObject.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Scenes.h"
#include "ui/boxes/FadeWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"
#include "world/ExtraParams.h"
#include "world/builders/GameDefine.h"
#include "world/camera/CameraHelper.h"
#include "world/units/Unit.h"
#include "world/units/UnitGroup.h"
#include "world/units/UnitMoveComponent.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kStep = 2;                              // cells that the party walks for one touch
constexpr double kRequestPause = 0.1, kTipPause = 1;  // seconds
constexpr int kTipBlocked = 24, kTipWaysOut = 641;
constexpr int kTutorial = 99;  // value of BattleBase::chapterId

PveBattleController& Run() { return Game::Get<PveBattleController>(); }

bool BlocksTheWay(const SceneObjectBase& row) {
    return row.Type == ESceneObjType::Obstacle || row.Type == ESceneObjType::Obstacle2;
}

// Returns true for objects that hosting acts on by itself when the party comes by.
bool IsWorthAStop(const SceneObjectBase& row) {
    constexpr int kKinds[]{10001, 10002, 10003, 10004, 90001, 10021, 10022, 10023, 10024, 10025, 10026};
    return std::ranges::find(kKinds, row.ObjType) != std::end(kKinds);
}

}  // namespace

// Keeps a plain pointer to the party, which must therefore outlive the walk until Release. The
// listeners are added last, so that an event finds party, scenery and map in place. The party is
// not placed here: EnterRoom or EnterRoad does that.
void PartyWalk::Start(std::shared_ptr<Msg::MapInfo> map, int maze, UnitGroup& party) {
    mParty = &party;
    mScenery.Init(maze);
    SetMap(std::move(map));
    mCanWalk = mCameraFollows = true;
    using Me = PartyWalk;
    Listen<PVEGameCtrlEvents::TouchSceneEvent>(&Me::OnTouch);
    Listen<PVEGameCtrlEvents::Touch2EnterNxRoomEvent>(&Me::OnTouchNextRoom);
    Listen<PveBattleCtrlEvents::L2C_EnterRoomResultEvent>(&Me::OnEnterRoomResult);
    Listen<PveBattleCtrlEvents::SrvNoticeMoveEvent>(&Me::OnMove);
    Listen<PveBattleCtrlEvents::SrvNoticeEnterRoomEvent>(&Me::OnEnterRoom);
    Listen<PveBattleCtrlEvents::SrvNoticeEnterRoadEvent>(&Me::OnEnterRoad);
}

void PartyWalk::SetMap(std::shared_ptr<Msg::MapInfo> map) {
    // The scenery reads the map before the next line moves the pointer away; in the other order it
    // would get null. A null map leaves the scenery's floor as it was.
    if (map) mScenery.SetFloor(*map);
    mMap = DungeonMap(std::move(map));
}

void PartyWalk::Update(float deltaTime) {
    mScenery.Update(deltaTime);
    // Checked on each update, because the order of the units can change without a call to this
    // class.
    AttachCamera();
    if (CameraHelper::CameraRootGo) mScenery.UpdateMaskPos(CameraHelper::CameraRootGo->LocalPosition().x);
}

void PartyWalk::Release() {
    // Events end first so that none starts a new task, then the tasks, because Walk and Change use
    // the scenery and the party that are let go below.
    StopListening();
    mTasks.Clear();
    mScenery.Release();
    mWaysOut = nullptr;
    mLeading = nullptr;
    mParty = nullptr;
    mMap = {};
}

// ---- The party's room or road

void PartyWalk::EnterRoom(int id, int cell) {
    // An unknown room is logged, and the party is neither redrawn nor placed.
    if (!mMap.EnterRoom(id)) return Logger::LogErrorFormat("找不到房间数据 ID = {0}", id);
    mScenery.GenerateRoom(*mMap.CurrentRoom());
    Place(cell);
}

void PartyWalk::EnterRoad(int id, std::optional<int> cell, int fromRoomID, int toRoomID) {
    // TakeRoad goes first, because TrueGrid converts for the road that the map is on at that
    // moment. Cell 0 is the left end of the screen, where the party comes in.
    if (TakeRoad(id, fromRoomID, toRoomID)) Place(cell ? mMap.TrueGrid(*cell) : 0);
}

bool PartyWalk::TakeRoad(int id, int fromRoomID, int toRoomID) {
    if (!mMap.EnterRoad(id, fromRoomID, toRoomID)) {
        Logger::LogErrorFormat("找不到道路数据 ID = {0}", id);
        return false;
    }
    mScenery.GenerateRoad(*mMap.CurrentRoad(), mMap.IsForward());
    const auto* battle = BattleBaseManager::instance().Find(Run().BattleID());
    // The sign appears only in the tutorial chapter, and only when the party leaves the room where
    // the run began.
    if (battle && battle->chapterId == kTutorial && mMap.Info()->BornRoomID == fromRoomID) mScenery.PutStartSign();
    return true;
}

// Puts the party on a screen cell at once, without walking. The new scenery must already be drawn,
// because AttachCamera reads its bounds. The tip is dropped since it belonged to the former place.
void PartyWalk::Place(int screenGrid) {
    mWaysOut = nullptr;
    mCell = screenGrid;
    mParty->SetPosition({MapHelper::Grid2PosX(screenGrid), 0});
    mParty->AlignTeam();
    mLeading = nullptr;  // makes AttachCamera take new bounds
    AttachCamera();
}

// Lets the camera follow the party's first unit, also when the order changes.
void PartyWalk::AttachCamera() {
    Unit* first = mParty && mCameraFollows ? mParty->FirstUnit() : nullptr;
    // While the same unit leads, nothing is done. Setting mLeading to null is thus the way to
    // force a fresh attachment with new bounds.
    if (!first || first == mLeading) return;
    for (const auto& unit : mParty->Units())
        if (unit.get() != first) unit->RemoveComponent<UnitCameraFollowComponent>();
    auto* follow = first->GetComponent<UnitCameraFollowComponent>();
    if (!follow) follow = first->AddComponent<UnitCameraFollowComponent>(first, CameraHelper::CameraRootGo);
    const auto& [left, right] = mScenery.MapBoundingBox();
    // Keeps the edges of the view inside the map: with a map from 0 to 30 and a half width of 5,
    // the camera may go from 5 to 25.
    follow->SetValidBound({left + GameDefine::HalfDesignWidth, right - GameDefine::HalfDesignWidth});
    mLeading = first;
}

void PartyWalk::SetCanWalk(bool canWalk) {
    mCanWalk = canWalk;
    // Allowing to walk again does not resume a walk that was stopped; the party waits for the next
    // touch or notice.
    if (canWalk) return;
    Stop();
    mWaysOut = nullptr;
}

std::shared_ptr<const void> PartyWalk::StandStill() {
    // Callers share one hold, and mHeld only watches it. If two callers hold it and one lets go,
    // CanWalk stays false until the other does too. A caller that ignores the returned pointer
    // ends the hold immediately.
    auto held = mHeld.lock();
    if (!held) mHeld = held = std::make_shared<const char>();
    Stop();
    return held;
}

// Sets whether the camera follows the party. A camera that stops following first moves to its target.
void PartyWalk::SetCameraFollows(bool follows) {
    mCameraFollows = follows;
    mLeading = nullptr;
    if (follows || !mParty) return;
    for (const auto& unit : mParty->Units()) {
        // Arrive needs the component, so it has to come before the removal. With mCameraFollows
        // false, AttachCamera does not add it again.
        if (auto* follow = unit->GetComponent<UnitCameraFollowComponent>()) follow->Arrive();
        unit->RemoveComponent<UnitCameraFollowComponent>();
    }
}

void PartyWalk::Stop() const {
    if (!mParty) return;
    for (const auto& unit : mParty->Units()) {
        auto* move = unit->MoveComponent();
        if (!move) continue;
        move->Stop();
        move->FaceForward();
    }
}

int PartyWalk::ScreenGrid(const Unit* unit) const { return unit ? MapHelper::Position2Grid(unit->Position()) : 0; }
int PartyWalk::ScreenGrid(const Msg::MapObjectData& object) const {
    // Objects store the server's count of cells, so theirs is converted before it is compared with
    // the party's. An object without a position counts as cell 0.
    return mMap.TrueGrid(object.Pos ? object.Pos->XGrid : 0);
}

bool PartyWalk::IsNear(const Msg::MapObjectData& object) const {
    // Measures from mCell, not from the units, which may still be on their way. With a reach of 2
    // and the party at cell 10, objects at cells 8 to 12 are near.
    return std::abs(ScreenGrid(object) - mCell) <= ExtraParams::ClearupMapObjDis;
}

// ---- The leader's requests. All cells here are those of the screen, where the party comes in on the left.

void PartyWalk::OnTouch(const PVEGameCtrlEvents::TouchSceneEvent& event) {
    constexpr int kStandStill = 103;  // id of a step of the guide
    if (!CanWalk() || !mParty || !mParty->FirstUnit() || !Run().IsLeader()) return;
    if (Game::Get<GuideController>().GetCurrentStep() == kStandStill) return;
    const bool isRight = event.TouchedPoint.x > mParty->HeadUnitPos().x;
    // A given direction wins over the touched point. A point exactly at the head unit's position
    // counts as left.
    RequestStep(event.Direction.value_or(isRight ? EDirection::Right : EDirection::Left));
}

// Works out the cell to walk to and sends at most one request. Nothing moves here: the answer
// comes back through OnMove or one of the enter notices.
void PartyWalk::RequestStep(EDirection direction) {
    const bool isRight = direction == EDirection::Right;
    const int here = ScreenGrid(mParty->FirstUnit());
    int step = kStep;
    const auto [object, distance] = NextObject();
    // Only a step to the right is checked, so the party can walk back from an object that blocks
    // it.
    if (isRight && object && StopBefore(*object, distance, step)) return;
    const int target = here + (isRight ? step : -step);

    if (mMap.CurrentRoad()) {
        const int section = ExtraParams::RoadSectionGridNum;
        // With a road of 40 cells and sections of 4, a party at cell 36 aims at 38, which is
        // beyond 37, and asks for the next room. From cell 5 to the left it aims at 3, below 4,
        // and asks for the room it came from.
        if (target > mMap.GridLength() - section + 1) return Run().ReqEnterRoom(mMap.ToRoomID());
        if (target < section) return Run().ReqEnterRoom(mMap.FromRoomID());
    } else {
        constexpr int kEnds = GameDefine::RoomInvalidGridCount;
        if (target >= mMap.GridLength() - kEnds) return;
        // Going left, the last unit is nearest to the wall, so it decides. With 3 cells kept free,
        // it may step from cell 5 but not from cell 4.
        if (!isRight && ScreenGrid(mParty->LastUnit()) - 1 <= kEnds) return;
    }
    const double now = engine::Time::UnscaledNow();
    // A held finger is checked every 0.05 seconds by PVEGameToucher; this lets through at most one
    // move request in 0.1 seconds of real time.
    if (now - mLastRequest < kRequestPause) return;
    mLastRequest = now;
    Run().ReqMove(mMap.TrueGrid(target));
}

// Returns the nearest object before the party that is not cleared, and how many cells away it stands.
std::pair<DungeonMap::Object, int> PartyWalk::NextObject() const {
    // The largest int lets the first object ahead win. Of several objects in one cell the last in
    // the list is taken, and with none ahead the object stays null.
    std::pair<DungeonMap::Object, int> next{nullptr, std::numeric_limits<int>::max()};
    const int here = ScreenGrid(mParty->FirstUnit());
    for (const auto& object : mMap.GetMapObjData()) {
        const bool isThere = object && !object->IsDestroy && mScenery.GetMapObjByID(object->MapObjectID);
        const int distance = isThere ? ScreenGrid(*object) - here : -1;
        if (distance >= 0 && distance <= next.second) next = {object, distance};
    }
    return next;
}

// Returns true when a guide or an obstacle stops the party. Shortens a step that would lead past an object that a guide
// explains.
bool PartyWalk::StopBefore(const Msg::MapObjectData& object, int distance, int& step) {
    const SceneObjectBase* row = RowOf(object);
    if (!row) return false;
    const int reach = ExtraParams::ClearupMapObjDis;
    auto& guide = Game::Get<GuideController>();
    const auto lesson = guide.CheckObjCanTriggerGuide(row->Type, row->ClearType);
    // The lesson comes before the obstacle check. With a reach of 2, an object 3 cells away cuts
    // the step from 2 to 1, so the party ends 2 cells away, where the next touch starts the guide.
    if (lesson != EActionGuideType{} && !guide.IsGuideing()) {
        if (distance <= reach) {
            Stop();
            // The guide is started with the lesson alone, so the object is noted in GuideHelper
            // beforehand.
            GuideHelper::CurrGuideSceneObj = mScenery.GetMapObjByID(object.MapObjectID);
            GuideHelper::CurrGuideMapObjID = object.MapObjectID;
            guide.StartGuideByType(lesson);
            // Ends a finger still held down, which would otherwise go on sending touches.
            Game::EventMgr().FireNow(PVEGameCtrlEvents::TouchedResetTouch{});
            return true;
        }
        if (distance <= reach + 1) step = 1;
    }
    const double now = engine::Time::UnscaledNow();
    const bool isNew = now - mLastTip >= kTipPause;
    if (BlocksTheWay(*row) && distance <= reach + 1) {
        // The way stays blocked while the tip pauses; only the tip, the event and the request are
        // left out.
        if (!isNew || guide.IsGuideing()) return true;
        mLastTip = now;
        Stop();
        Game::EventMgr().FireNow(PVEGameCtrlEvents::ObstaclEvent{object.MapObjectID});
        TipsWnd::ShowText(kTipBlocked);
        Run().ReqTriggerMapObj(object.MapObjectID);
        return true;
    }
    // Does not stop the party. It shares the pause of the obstacle's tip, but does not start that
    // pause anew.
    if (IsWorthAStop(*row) && distance <= reach && isNew)
        Game::EventMgr().FireNow(PVEGameCtrlEvents::ZeroEvent{object.MapObjectID});
    return false;
}

void PartyWalk::OnTouchNextRoom(const PVEGameCtrlEvents::Touch2EnterNxRoomEvent& event) {
    const auto& room = mMap.CurrentRoom();
    if (!CanWalk() || !room || !Run().IsLeader()) return;
    if (const int* road = room->Direction2RoadID.Find(event.Direction)) return Run().ReqEnterRoad(*road);
    Logger::LogErrorFormat("此方向没有相应的道路ID currRoom = {0} direction = {1}", room->RoomID, event.Direction);
}

// Turns the party back into the road when the door is closed.
void PartyWalk::OnEnterRoomResult(const PveBattleCtrlEvents::L2C_EnterRoomResultEvent& event) {
    // Sends the party away from the door through OnTouch, so only the leader's game asks for the
    // step. The empty point is not used, because a direction is given.
    if (event.Result != 0 && mMap.CurrentRoad())
        Game::EventMgr().FireNow(PVEGameCtrlEvents::TouchSceneEvent{{}, EDirection::Left});
}

// ---- The server's notices

void PartyWalk::OnMove(const PveBattleCtrlEvents::SrvNoticeMoveEvent& event) {
    if (!CanWalk() || !mParty || !event.Data->Pos) return;
    // The notice's cell means nothing in another room or road, so the place is compared first.
    if (IsElsewhere(*event.Data)) return GoThere(*event.Data);
    mTasks.Run(Walk(event.Data->Pos->XGrid));
}

bool PartyWalk::IsElsewhere(const Msg::L2C_NoticeMove& notice) const {
    // A negative ID means that the notice names no room or no road, and is not compared.
    return (notice.CurrentRoomId >= 0 && notice.CurrentRoomId != mMap.CurrentRoomID()) ||
           (notice.CurrentRoadId >= 0 && notice.CurrentRoadId != mMap.CurrentRoadID());
}

void PartyWalk::GoThere(const Msg::L2C_NoticeMove& notice) {
    if (!mMap.Info()) return;
    Logger::LogError("触发更新位置bug,前后端所在道路或房间ID不一致, 强制校准当前位置");
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Normal);
    if (notice.CurrentRoomId >= 0) return EnterRoom(notice.CurrentRoomId, notice.Pos->XGrid);
    // The notice names only the road, so its ends are looked up. The first room in the map's order
    // that has this road counts as the one the party came from.
    for (const auto& room : mMap.Info()->Rooms)
        for (const auto& [direction, road] : room->Direction2RoadID)
            if (road == notice.CurrentRoadId)
                return EnterRoad(road, notice.Pos->XGrid, room->RoomID, room->Direction2RoomID.Get(direction));
}

engine::Task<> PartyWalk::Walk(int cell) {
    // Lives until the coroutine ends, thus until the units have arrived.
    const auto shown = Game::Get<BattleQueue>().Take();
    // Set before the units start, so that IsNear already judges by the new cell.
    mCell = mMap.TrueGrid(cell);
    const float x = MapHelper::Grid2PosX(mCell);
    const float way = x - mParty->HeadUnitPos().x;
    mParty->SetPosition({x, mParty->Position().y});
    const auto& [left, right] = mScenery.MapBoundingBox();
    const float camera = mParty->HeadUnitPos().x + GameDefine::CameraFollowOffset;
    // The background moves only where the camera can follow. Near the ends of the map the camera
    // stands still at the bounds set in AttachCamera.
    if (camera > left + GameDefine::HalfDesignWidth && camera < right - GameDefine::HalfDesignWidth)
        mScenery.StartMoveBackground(way);
    ShowWaysOut(way);

    std::vector<engine::Task<>> walks;
    // Each unit covers the same distance, which keeps the formation. The walks are collected
    // before the first is awaited.
    for (const auto& unit : mParty->Units())
        if (auto* move = unit->MoveComponent()) walks.push_back(move->Walk({way, 0, 0}));
    for (const auto& walk : walks) co_await walk;
}

// Shows a tip and the map near the ends of a room, where the player chooses his way. Shows neither in a secret room.
void PartyWalk::ShowWaysOut(float way) {
    const auto& room = mMap.CurrentRoom();
    if (!room || room->Direction2RoadID.Empty()) return;
    // kMapRow is a row of MessyBase: how many cells after the tip the map opens.
    constexpr int kNear = GameDefine::RoomTipsGridCount, kMapRow = 1210;
    const int kOpensMap = CommonHelper::GetNumber(kMapRow, 5);
    // The head is taken from the party's position, which Walk has already set to its goal.
    const int tail = ScreenGrid(mParty->LastUnit()), head = MapHelper::Position2Grid({mParty->Position().x, 0, 0});
    const int left = way < 0 ? tail : mMap.GridLength() - head;  // cells to the end that the party walks to
    // If kNear were 12 and kOpensMap 5, the tip would appear with 12 cells left and the map with
    // 7. The event is fired before the window is looked up, so a map that opens at once keeps the
    // tip away.
    if (left <= kNear - kOpensMap) Game::EventMgr().FireNow(PveBattleCtrlEvents::PopupMapEvent{});
    const auto* map = Game::WindowsMgr().FindWindowByName("MiniMapWnd");
    const bool isNear = left <= kNear && !(map && map->IsVisible());
    // The tip is held by mWaysOut, so assigning null lets go of the former one.
    mWaysOut = isNear ? FightTips::ShowAt(FightTips::EPos::CTTips, CommonHelper::GetTranslate(kTipWaysOut)) : nullptr;
}

void PartyWalk::OnEnterRoom(const PveBattleCtrlEvents::SrvNoticeEnterRoomEvent& event) {
    // The lambda keeps its own copy of the notice's data, because it runs after the wait in
    // Change, when the event is gone.
    mTasks.Run(Change(
        [this, notice = event.Data] { EnterRoom(notice->RoomID, notice->InitPos ? notice->InitPos->XGrid : 0); }));
}

// Puts the party on the road. The notice's cell counts from the door where the party enters.
void PartyWalk::OnEnterRoad(const PveBattleCtrlEvents::SrvNoticeEnterRoadEvent& event) {
    mTasks.Run(Change([this, notice = event.Data] {
        // Calls Place directly, not EnterRoad, which would convert a cell that is already counted
        // from the entrance.
        if (TakeRoad(notice->RoadID, notice->FormRoomID, notice->ToRoomID))
            Place(notice->InitPos ? notice->InitPos->XGrid : 0);
    }));
}

// Moves the party to another room or road while the screen is dark.
engine::Task<> PartyWalk::Change(std::function<void()> enter) {
    constexpr float DELAY_ENTER_ROOM_ROAD = 0.5f;
    const auto shown = Game::Get<BattleQueue>().Take();
    Stop();
    Game::WindowsMgr().ShowWindow<FadeWnd>(true, false);
    co_await engine::Seconds(DELAY_ENTER_ROOM_ROAD);
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Normal);
    // Runs between the two fades, so the change of scenery is not seen. The second fade also
    // follows when the room or road was not found, so the screen does not stay dark.
    enter();
    Game::WindowsMgr().ShowWindow<FadeWnd>(false, true);
}

}  // namespace VurHotfixRunTime
