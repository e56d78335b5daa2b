#include "battle/dungeon/map/PVEGameToucher.h"

#include "battle/dungeon/map/PVEGameCtrlEvents.h"
#include "battle/dungeon/map/PartyWalk.h"
#include "battle/dungeon/objects/MapObjects.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "engine/system/Input.h"
#include "engine/world/Camera.h"
#include "engine/world/Collider.h"
#include "features/guide/GuideController.h"
#include "framework/Game.h"
#include "rules/SceneObject.h"
#include "world/builders/GameDefine.h"

namespace VurHotfixRunTime {

namespace {

std::optional<engine::RayHit> Hit(engine::Vec2 position, std::string_view layer) {
    if (!GameDefine::CurrentCamera) return std::nullopt;
    constexpr float kFar = 20;
    const auto hits =
        engine::CastRay(GameDefine::CurrentCamera->ScreenRay(position), kFar, engine::Layers::Mask({layer}));
    if (hits.empty()) return std::nullopt;
    return hits.front();
}

}  // namespace

PVEGameToucher::PVEGameToucher(PartyWalk& walk) : mWalk(walk) {
    Listen<PVEGameCtrlEvents::TouchedResetTouch>(&PVEGameToucher::Reset);
    // Ends a touch that is still held: else it would make the party act on the obstacle again and again.
    Listen<PVEGameCtrlEvents::ObstaclEvent>(&PVEGameToucher::Reset);
    // A question stops the party, though the player's finger may still be down.
    Listen<PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent>(&PVEGameToucher::Reset);
    Listen<PveBattleCtrlEvents::SrvNotifySettleInfoEvent>(&PVEGameToucher::Reset);
}

void PVEGameToucher::Reset() {
    mIsTouchedScene = false;
    mMapObjID.reset();
}

void PVEGameToucher::Release() {
    Reset();
    StopListening();
}

// Sends the party to a touched object, or, if none is touched, towards the finger. Cleared objects cannot be touched.
void PVEGameToucher::Touched(engine::Vec2 position) {
    mMapObjID.reset();
    mPause = CHECK_TOUCHED_STATIONARY_TIME;
    if (const auto thing = Hit(position, "SceneObj"))
        mMapObjID = mWalk.Scenery().TryGetMapObjID(thing->node);
    else
        LeadAlong(position);
}

void PVEGameToucher::Update(float deltaTime) {
    if (!mWalk.CanWalk()) return Reset();
    GameToucherBase::Update(deltaTime);
    mPause += deltaTime;
    if (mPause < CHECK_TOUCHED_STATIONARY_TIME) return;
    mPause = 0;
    if (mIsTouchedScene) LeadAlong(engine::Input::PointerPosition());
    if (mMapObjID) GoToItem();
}

// Leads the party towards the finger. An object on the way may end the touch.
void PVEGameToucher::LeadAlong(engine::Vec2 position) {
    const auto ground = Hit(position, "Touch");
    mIsTouchedScene = ground.has_value();
    if (ground) Game::EventMgr().FireNow(PVEGameCtrlEvents::TouchSceneEvent{ground->point, std::nullopt});
}

// Sends the party to the chosen object, then acts on it. An object that a guide explains is not touched yet: the guide
// begins when the party arrives. A member who doesn't lead touches only what is in reach.
void PVEGameToucher::GoToItem() {
    const int id = *mMapObjID;
    const auto object = mWalk.Map().GetMapObjDataByID(id);
    const engine::Node* placed = mWalk.Scenery().GetMapObjByID(id);
    if (!object || object->IsDestroy || !placed) return mMapObjID.reset();
    const bool isNear = mWalk.IsNear(*object), isLeader = Game::Get<PveBattleController>().IsLeader();
    if (!isNear && !isLeader) return mMapObjID.reset();
    const auto& guide = Game::Get<GuideController>();
    const auto* row = RowOf(*object);
    const bool isExplained = isLeader && row && !guide.IsGuideing() &&
                             guide.CheckObjCanTriggerGuide(row->Type, row->ClearType) != EActionGuideType{};
    if (!isNear || isExplained)
        return Game::EventMgr().FireNow(PVEGameCtrlEvents::TouchSceneEvent{placed->Position(), std::nullopt});
    mMapObjID.reset();
    MapObjects::Trigger(*object);
}

}  // namespace VurHotfixRunTime
