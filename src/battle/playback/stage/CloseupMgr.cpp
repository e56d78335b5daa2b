#include "battle/playback/stage/CloseupMgr.h"

#include <random>

#include "engine/Outside.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "engine/world/Animator.h"
#include "framework/Game.h"
#include "framework/assets/ResourcesManager.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Presentation.h"
#include "world/builders/GameDefine.h"
#include "world/camera/CameraHelper.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* CLOSEUP_ROOT_NAME = "FightingRoot";
constexpr float kClipSpeed = 1.2f;  // speed of clips in real time, however fast the fight plays

float Shake(float range) {
    static std::mt19937 random{engine::Outside::Seed()};
    return std::uniform_real_distribution(-range, range)(random);
}

// Moves the visible parts of a model to this layer. The model itself keeps its layer, so that touches still find it.
void ShowOn(int layer, const engine::Node& model) {
    for (const auto& part : model.Children()) part->SetLayer(layer, true);
}

}  // namespace

engine::Node* CloseupObjs::ActionNode(int place) const {
    return place >= 0 && place < static_cast<int>(kPlaces) ? ActionNodes[static_cast<size_t>(place)].get() : nullptr;
}

// ---- Close views of units

void UnitCloseupMgr::AddUnit(Unit& unit, int place, float x, float y, bool flip) {
    engine::Node* target = mCloseupObjs.ActionNode(flip ? static_cast<int>(CloseupObjs::kPlaces) - 1 - place : place);
    const bool isLifted =
        std::ranges::find(mUnitPreDataList, unit.UUID(), &UnitPreData::uuid) != mUnitPreDataList.end();
    if (!target || isLifted || !unit.Transform()) return;
    if (mUnitPreDataList.empty()) LeaveFront();
    mUnitPreDataList.push_back({unit.UUID(), unit.Transform(), unit.Transform()->Parent(), unit.Position(), {}});
    unit.Transform()->SetParent(target, false);
    unit.SetLocalPostion({flip ? -x : x, flip ? -y : y, 0});
    if (!unit.EntityObject()) return;
    mInFront.emplace_back(unit.EntityObject());
    ShowOn(target->Layer(), *unit.EntityObject());
}

void UnitCloseupMgr::RemoveUnit(int64_t uuid) {
    std::erase_if(mUnitPreDataList, [uuid](const UnitPreData& data) { return data.uuid == uuid; });
}

void UnitCloseupMgr::BeginReturn() {
    for (UnitPreData& data : mUnitPreDataList) {
        if (!data.unit || !data.parent) continue;
        data.unit->SetParent(data.parent, true);
        data.from = data.unit->LocalPosition();
    }
}

void UnitCloseupMgr::Return(float part) {
    for (const UnitPreData& data : mUnitPreDataList)
        if (data.unit) data.unit->SetLocalPosition(engine::Lerp(data.from, data.place, part));
}

void UnitCloseupMgr::PutBack() {
    BeginReturn();
    Return(1);
    mUnitPreDataList.clear();
}

void UnitCloseupMgr::LeaveFront() {
    for (const auto& model : std::exchange(mInFront, {}))
        if (model) ShowOn(model->Layer(), *model);
}

// ---- Close views of the camera

void CameraCloseupMgr::Init() {
    mIsShown = false;
    mAtRest = Now();
}

CameraCloseupMgr::View CameraCloseupMgr::Now() const {
    if (!mCloseupObjs.ActionCamera || !mCloseupObjs.CameraNode) return {};
    return {mCloseupObjs.ActionCamera->fieldOfView, mCloseupObjs.CameraNode->LocalPosition(),
            mCloseupObjs.CameraNode->LocalRotation()};
}

void CameraCloseupMgr::Show(const View& view) {
    if (!mCloseupObjs.ActionCamera || !mCloseupObjs.CameraNode) return;
    mCloseupObjs.ActionCamera->fieldOfView = view.fieldOfView;
    if (mCloseupObjs.BlurCamera) mCloseupObjs.BlurCamera->fieldOfView = view.fieldOfView;
    mCloseupObjs.CameraNode->SetLocalPosition(view.place);
    mCloseupObjs.CameraNode->SetLocalRotation(view.rotation);
}

void CameraCloseupMgr::StartCloseup(const CloseupBase& closeup) {
    if (!mCloseupObjs.CameraNode) return;
    mIsShown = true;
    mNextShake = static_cast<float>(closeup.Shake.Delay) * 0.001f;
    mFrom = Now();
    GameDefine::CurrentCamera = mCloseupObjs.ActionCamera;
    mCloseupObjs.CameraNode->SetActive(true);
    auto* clips = closeup.AnimationName.empty() ? nullptr : mCloseupObjs.CameraNode->Get<engine::Animator>();
    if (!clips) return;
    clips->speed = kClipSpeed / std::max(engine::Time::Scale(), 0.01f);
    clips->Play(closeup.AnimationName);
}

void CameraCloseupMgr::UpdateCloseup(const CloseupBase& closeup, float time) {
    if (!closeup.AnimationName.empty() || !mIsShown) return;
    const float zoomTime = static_cast<float>(closeup.CloseUp.Time) * 0.001f;
    const float target = mAtRest.fieldOfView * static_cast<float>(closeup.CloseUp.ScaleFactor) * 0.01f;
    View view = Now();
    view.fieldOfView = engine::Lerp(mFrom.fieldOfView, target, zoomTime > 0 ? std::min(time / zoomTime, 1.0f) : 1);
    if (closeup.Shake.Range > 0 && time >= mNextShake) {
        const float range = static_cast<float>(closeup.Shake.Range) * 0.01f;
        mNextShake = time + static_cast<float>(closeup.Shake.HZ) * 0.001f;
        view.place = mAtRest.place + engine::Vec3{Shake(range), Shake(range), 0};
    }
    Show(view);
}

void CameraCloseupMgr::Return(float part) {
    if (!mIsShown) return;
    if (part <= 0) mFrom = Now();
    Show({engine::Lerp(mFrom.fieldOfView, mAtRest.fieldOfView, part), engine::Lerp(mFrom.place, mAtRest.place, part),
          part < 1 ? mFrom.rotation : mAtRest.rotation});
    if (part >= 1) Reset();
}

void CameraCloseupMgr::Reset() {
    if (!std::exchange(mIsShown, false)) return;
    Show(mAtRest);
    Utility::GameObj::SetActive(mCloseupObjs.CameraNode, false);
    GameDefine::CurrentCamera = CameraHelper::MainCamera;
}

// ---- Close views of map objects

void GoCloseupMgr::AddGameObject(engine::Node* object, int place, float x, float y) {
    engine::Node* target = mCloseupObjs.ActionNode(place);
    if (!object || !target) return;
    object->SetParent(target, true);
    object->SetLocalPosition({x, y, 0});
    mGoList.emplace_back(object);
}

void GoCloseupMgr::DestroyAll() {
    for (const auto& object : std::exchange(mGoList, {}))
        if (object) object->Destroy();
}

// ---- The whole stage

void CloseupMgr::Init() {
    const auto* root = Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(EABType::Misc, CLOSEUP_ROOT_NAME);
    if (!root) return Logger::LogErrorFormat("未加载资源 -> {0}", CLOSEUP_ROOT_NAME);
    using Nodes = Utility::GameObj;
    Objs.Root = root->Instantiate();
    Objs.AttackerNode = Nodes::Find(Objs.Root, "AttackerNode");
    Objs.DefencerNode = Nodes::Find(Objs.Root, "DefencerNode");
    engine::Node* places = Nodes::Find(Objs.Root, "ActionNode");
    for (size_t place = 0; place < CloseupObjs::kPlaces; ++place)
        Objs.ActionNodes[place] = Nodes::Find(places, "Node_" + std::to_string(place));
    engine::Node* adaptive = Nodes::Find(Objs.Root, "CameraAdaptive");
    if (adaptive && CameraHelper::CameraAdaptiveGo)
        adaptive->SetLocalPosition(CameraHelper::CameraAdaptiveGo->LocalPosition());
    Objs.CameraNode = Nodes::Find(adaptive, "CameraNode");
    Objs.ActionCamera = Nodes::Find<engine::Camera>(Objs.CameraNode, "ActionCamera");
    Objs.BlurCamera = Nodes::Find<engine::Camera>(Objs.CameraNode, "BlurCamera");
    Nodes::SetActive(Objs.CameraNode, false);
    Camera.Init();
}

std::shared_ptr<const void> CloseupMgr::Play() {
    auto playing = mPlaying.lock();
    if (!playing) mPlaying = playing = std::shared_ptr<const void>(this, [this](const void*) { Restore(); });
    return playing;
}

void CloseupMgr::Restore() {
    Units.PutBack();
    Camera.Reset();
    Objects.DestroyAll();
    if (engine::Node* turned = Utility::GameObj::Find(CameraHelper::CameraAdaptiveGo, "CameraCtrler")) {
        engine::KillTweens(turned);
        turned->SetLocalPosition({});
        turned->SetLocalRotation({});
    }
    CameraHelper::ResetMainCamera();
    CameraHelper::ResetHudCamera();
    engine::Time::SetScale(1);
}

void CloseupMgr::Release() {
    Restore();
    if (Objs.Root) Objs.Root->Destroy();
}

}  // namespace VurHotfixRunTime
