#include "battle/hud/map/FightMainWnd_MiniMap.h"

#include "battle/dungeon/PVEGameBuilder.h"
#include "battle/dungeon/map/MapHelper.h"
#include "battle/dungeon/map/PVEGameCtrlEvents.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/FightMainBaseWnd.h"
#include "battle/hud/map/MiniMapWnd.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "features/guide/ShowGuidePicture.h"
#include "protocol/PVE.h"
#include "tables/catalogue/Battles.h"
#include "ui/Window.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightMainWnd_MiniMap, WindowBase>();

void FightMainWnd_MiniMap::AfterInit() {
    mView.Use(Find("Content"), Find("Room"), Find("Road"));
    for (int direction = 0; direction < 4; ++direction)
        RegisterEventClick(engine::Format("Button_Direction{0}", direction), [direction] {
            Game::EventMgr().FireNow(PVEGameCtrlEvents::Touch2EnterNxRoomEvent{direction});
        });
    RegisterEventClick("Button_Fly", [this] { OpenMap(); });
    RegisterEventClick("OpenMiniMapImage", [] {
        constexpr int kHelp = 101, kStep = 2;
        ShowGuidePicture(kHelp, kStep);
    });
    // Lets the player drag the map; it springs back when he lets go.
    engine::Node* ground = Find("DragBg");
    RegisterEventClickBeginDrag(ground, [this](engine::PointerEvent& event) { mDragPos = event.pressPosition; });
    RegisterEventClickDrag(ground, [this, ground](engine::PointerEvent& event) {
        const engine::Vec2 way = event.position - std::exchange(mDragPos, event.position);
        ground->SetLocalPosition(ground->LocalPosition() + engine::Vec3{way.x, way.y, 0});
    });
    RegisterEventClickEndDrag(ground, [ground] { ground->SetLocalPosition({}); });
}

void FightMainWnd_MiniMap::AfterShow() {
    Listen<FightingEvents::FightingStartEvent>(&FightMainWnd_MiniMap::ShowWaysOut);
    Listen<FightingEvents::FightingFinishEvent>(&FightMainWnd_MiniMap::OnFightingFinish);
    Listen<PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent>(&FightMainWnd_MiniMap::ShowWaysOut);
    Listen<PveBattleCtrlEvents::PopupMapEvent>(&FightMainWnd_MiniMap::OnPopupMap);
    Listen<PveBattleCtrlEvents::SrvNoticeClearupMapObjEvent>(&FightMainWnd_MiniMap::OnClearup);
    SetActive("Button_Fly", !Game::Get<FightingController>().isAbyss);
    mStoodSeconds = 0;
    mHasCleared = false;
    ShowWaysOut();
}

void FightMainWnd_MiniMap::BeforeClose() {
    mView.Clear();
    mInfo = nullptr;
    mPVEBuilder = nullptr;
}

void FightMainWnd_MiniMap::Update(float deltaTime) {
    if (!mPVEBuilder || !mPVEBuilder->Map().Info()) return;
    const DungeonMap& map = mPVEBuilder->Map();
    const bool isNew = mInfo != map.Info();
    if (isNew) {
        mInfo = map.Info();
        mView.Show(map);
        const BattleBase* battle = BattleBaseManager::instance().Find(Game::Get<PveBattleController>().BattleID());
        SetText("Mystery", battle ? battle->name : "");
    }
    const int cell = map.TrueGrid(MapHelper::Position2Grid(mPVEBuilder->Party().Position()));
    mStoodSeconds = cell == std::exchange(mCell, cell) && !IsHeldUp() ? mStoodSeconds + deltaTime : 0;
    const bool rests = mPVEBuilder->CurrentStatus() == PVEGameBuilder::EStatus::Camp;
    if (std::exchange(mRests, rests) != rests) ShowWaysOut();
    if (!mView.PlaceParty(map, cell) && !isNew) return;
    mHasCleared = false;
    const engine::Vec2 place = mView.PartyPlace();
    engine::Node* content = Find("Content");
    content->SetLocalPosition(engine::Vec3{-place.x, -place.y, 0} * content->LocalScale().x);
    mView.ShowParty(Find<engine::Image>("Current"));
    ShowWaysOut();
}

// Shows what was cleared since the last second, and reminds a player who has stood still for long to walk on.
void FightMainWnd_MiniMap::UpdateOneSecond(float) {
    constexpr int kPatience = 51;  // row of MessyBase
    mView.Refresh();
    if (auto* run = dynamic_cast<FightMainBaseWnd*>(ParentWindow()))
        run->ShowMovingTips(mStoodSeconds > CommonHelper::GetNumber(kPatience, 15.0f));
}

// Returns true if the party has a reason to stand still: a fight, a rest, another player as leader, or a room where it
// has not cleared everything yet.
bool FightMainWnd_MiniMap::IsHeldUp() const {
    if (mPVEBuilder->CurrentStatus() != PVEGameBuilder::EStatus::Normal) return true;
    if (!Game::Get<PveBattleController>().IsLeader()) return true;
    const DungeonMap& map = mPVEBuilder->Map();
    if (!map.CurrentRoom()) return false;
    return !mHasCleared ||
           std::ranges::any_of(map.GetMapObjData(), [](const auto& object) { return object && !object->IsDestroy; });
}

// ---- Ways out, and the large map

uint32_t FightMainWnd_MiniMap::WaysOut(const PVEGameBuilder* scene) {
    const bool isOpen = scene && scene->Map().CurrentRoom() &&
                        scene->CurrentStatus() != PVEGameBuilder::EStatus::Camp &&
                        Game::Get<PveBattleController>().IsLeader() && !PveBattleController::IsFighting();
    return isOpen ? scene->Map().GetAroundRoomFlagByRoomID(scene->Map().CurrentRoomID()) : 0;
}

void FightMainWnd_MiniMap::ShowWaysOut() {
    const uint32_t ways = WaysOut(mPVEBuilder);
    SetActive("DirectionNode", ways != 0);
    for (int direction = 0; direction < 4; ++direction)
        SetActive(engine::Format("Button_Direction{0}", direction), ways >> direction & 1);
}

void FightMainWnd_MiniMap::OnFightingFinish() {
    mView.RemoveMonster();
    ShowWaysOut();
}

// Opens the large map if the player may choose the way out of the room.
void FightMainWnd_MiniMap::OnPopupMap() {
    const auto* open = Game::WindowsMgr().FindWindow<MiniMapWnd>();
    const bool isOpen = open && open->IsVisible();
    if (!Game::Get<FightingController>().isAbyss && !isOpen && WaysOut(mPVEBuilder)) OpenMap();
}

void FightMainWnd_MiniMap::OpenMap() {
    if (mPVEBuilder && !Game::Get<FightingController>().Fight())
        Game::WindowsMgr().ShowWindow<MiniMapWnd>(mPVEBuilder, &mView);
}

}  // namespace VurHotfixRunTime
