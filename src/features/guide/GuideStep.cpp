// Makes a step of a guide ready: finds and measures its targets, allows the player to touch only these, and shows the
// step.
#include "battle/dungeon/map/PVEGameCtrlEvents.h"
#include "engine/Log.h"
#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "engine/world/Camera.h"
#include "engine/world/Collider.h"
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "features/guide/GuideImageWnd.h"
#include "features/guide/GuideMaskWnd.h"
#include "features/guide/GuideWnd.h"
#include "features/home/BuildingController.h"
#include "features/tasks/TaskEvent.h"
#include "framework/Game.h"
#include "startup/log/Logger.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/framework/PointerListener.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/OpenWindow.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {

enum HollowType { Widget = 1, Building = 2, MapObject = 3 };
constexpr int kNextScene = 1;  // value of GuideBase::Event

constexpr int kNoWidget = 31106, kNoTarget = 31107;  // ids of texts

bool Fail(const std::string& text) {
    MessageBoxWnd::ShowMsgBox(EStyle::Confirm, text);
    return false;
}

std::string Join(const std::vector<std::string>& names) {
    std::string all;
    for (const std::string& name : names) all += name + ",";
    return all;
}

// Makes a filter that calls the controller. It captures nothing, because the call may remove the filter itself.
template <auto Operation>
PointerListener::Filter FilterBy() {
    return [](const engine::PointerEvent& event) { return (Game::Get<GuideController>().*Operation)(event); };
}

// Returns the middle of the area where a building can be touched, which lies above the building's position.
engine::Vec3 MiddleOf(const engine::Node* building) {
    if (!building) return {};
    const auto* box = building->Get<engine::BoxCollider>();
    return building->PointToWorld(box ? engine::Vec3{box->offset.x, box->offset.y, 0} : engine::Vec3{});
}

GuideData DataOf(const GuideBase& row) {
    GuideData data;
    data.GuideType = row.GuideType;
    data.IsShowMask = row.ShowMask == 1;
    data.IsShowSkip = row.CanSkip == 1;
    data.isShowNextStep = row.NextStep > 0;
    data.ExtraShowNodeName = row.ExtraShowWidget;
    data.TipsContent = row.TipsContent;
    data.TipsOffset = {static_cast<float>(row.TipsOffset.x), static_cast<float>(row.TipsOffset.y)};
    return data;
}

}  // namespace

engine::Task<> GuideController::InnerStartGuide(const GuideBase& row) {
    Game::EventMgr().FireNow(PVEGameCtrlEvents::TouchedResetTouch{});
    mWindow = nullptr;
    mPointsInto.clear();
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Guide);
    mStep = std::make_shared<char>();
    const Step step = mStep;
    mCurrID = row.ID;
    mCurrStep = row.Step;
    ClearFilters();
    mClickGo = mDragSrcGo = mDragDstGo = nullptr;
    mMapObjID.reset();

    mAwaitsScene = row.Event == kNextScene;
    if (mAwaitsScene) co_await NextScene();
    if (step.expired()) co_return;
    Game::EventMgr().FireNow(FightingEvents::IgnoreOperateCountdownEvent{true});  // stops the countdown in a fight
    mWindow = Game::WindowsMgr().ShowWindow<GuideMaskWnd>();
    if (row.Delay >= 1) co_await engine::Seconds(static_cast<float>(row.Delay) / 1000);
    if (step.expired() || ShowOwnWindow(row)) co_return;

    GuideData data = DataOf(row);
    bool isReady = true;
    if (row.GuideType & EGuideType::Hollow) isReady = co_await FindHollow(row, data);
    if (step.expired()) co_return;
    if (row.GuideType & EGuideType::Hightlight) {
        data.HighlightObj = co_await GetWndWidget(row.HighlightWidget);
        if (step.expired()) co_return;
        if (!data.HighlightObj) isReady = Fail(CommonHelper::GetTranslate(kNoTarget));
    }
    if (isReady && row.GuideType & EGuideType::Drag) isReady = co_await FindDrag(row);
    if (step.expired()) co_return;
    Game::WindowsMgr().CloseWindow<GuideMaskWnd>();
    if (isReady) {
        mWindow = Game::WindowsMgr().ShowWindow<GuideWnd>(data);
        co_return;
    }
    EndGuide();
    Logger::LogErrorFormat("引导失败 id -> {0} step -> {1}", row.ID, row.Step);
}

// Leaves the player free until the next scene is entered: his time to choose runs again, and waiting talks begin.
engine::Task<> GuideController::NextScene() {
    const Step step = mStep;
    Game::EventMgr().FireNow(FightingEvents::IgnoreOperateCountdownEvent{false});
    Game::EventMgr().FireNow(TaskEvent::BeginDialogueEvent{});
    while (!step.expired() && mAwaitsScene) co_await engine::NextFrame();
}

// Shows the step in a window of its own; returns false for a step that GuideWnd shows. A step without a window is done
// at once.
bool GuideController::ShowOwnWindow(const GuideBase& row) {
    if (!(row.GuideType & (EGuideType::ExGuide | EGuideType::ImgTips | EGuideType::FightCtrl))) return false;
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Guide);
    if (row.GuideType & EGuideType::ExGuide) {
        const Step step = mStep;
        const WindowBase* window = OpenWindow(row.ExtraUIName);
        if (!window) return TryStartNextGuide(), true;
        if (!step.expired()) mWindow = window;  // otherwise the window has ended the step
    } else if (row.GuideType & EGuideType::ImgTips) {
        mWindow = Game::WindowsMgr().ShowWindow<GuideImageWnd>(&row, true);
    } else {
        Game::EventMgr().FireNow(FightingEvents::IgnoreOperateCountdownEvent{row.FightFlag != 0});
        TryStartNextGuide();
    }
    return true;
}

// ---- What the step frames

engine::Task<bool> GuideController::FindHollow(const GuideBase& row, GuideData& data) {
    if (row.HollowType == Widget) {
        const Step step = mStep;
        const engine::Ref<engine::Node> widget = co_await GetWndWidget(row.HollowWidget);
        if (step.expired()) co_return false;
        if (!widget || !widget->Rect())
            co_return Fail(CommonHelper::Format(kNoWidget, Join(row.HollowWidget.Windows.WndName),
                                                Join(row.HollowWidget.WidgetName.Name)));
        data.HollowObj = widget;
        data.HollowSize = widget->Rect()->Size();
        mClickGo = widget;
        PointerListener::ClickListenerHandle = FilterBy<&GuideController::OnClickHandle>();
        co_return true;
    }
    if (row.HollowType == Building) {
        const int id = row.HollowBuilding.BuildingID;
        const auto type = static_cast<ClientBuildingType>(id);
        // A locked building only tells when it opens: nothing would end the step.
        mClickGo = Game::Get<FunctionController>().GetFunctionOpen(type)
                       ? Game::Get<BuildingController>().GetBuildingObj(type)
                       : nullptr;
        if (!mClickGo) Logger::LogErrorFormat("引导找不到建筑 id->{0} buildingID -> {1}", row.ID, id);
        data.HollowSize = {static_cast<float>(row.HollowBuilding.SizeX), static_cast<float>(row.HollowBuilding.SizeY)};
        PointerListener::ClickListenerHandle = FilterBy<&GuideController::OnClickFailEverHandle>();
        co_return PlaceInScene(mClickGo, MiddleOf(mClickGo), data);
    }
    if (row.HollowType == MapObject) {
        mMapObjID = GuideHelper::CurrGuideMapObjID;
        data.HollowSize = {static_cast<float>(row.HollowInstanceObj.x), static_cast<float>(row.HollowInstanceObj.y)};
        data.HollowOffset = {0, data.HollowSize.y / 2};
        const engine::Node* thing = GuideHelper::CurrGuideSceneObj;
        co_return PlaceInScene(thing, thing ? thing->Position() : engine::Vec3{}, data);
    }
    Logger::LogErrorFormat("错误的镂空类型 id -> {0} step -> {1}", row.ID, row.Step);
    data.GuideType &= ~EGuideType::Hollow;
    co_return true;
}

// Sets data.HollowPos to the target's place, converted from the scene's to the windows' coordinates.
bool GuideController::PlaceInScene(const engine::Node* target, engine::Vec3 place, GuideData& data) {
    const engine::Camera* camera = target ? engine::Camera::ForLayer(target->Layer()) : nullptr;
    if (!camera) return Fail(CommonHelper::GetTranslate(kNoTarget));
    const auto onCanvas =
        engine::Canvas::ScreenToWorld(Game::WindowsMgr().WindowsRoot(), camera->WorldToScreen(place).Flat());
    if (!onCanvas) return Fail(CommonHelper::GetTranslate(kNoTarget));
    data.HollowPos = *onCanvas;
    return true;
}

engine::Task<bool> GuideController::FindDrag(const GuideBase& row) {
    const Step step = mStep;
    mDragSrcGo = co_await GetWndWidget(row.DragSrcWidget);
    if (step.expired()) co_return false;
    mDragDstGo = co_await GetWndWidget(row.DragDstWidget);
    if (step.expired()) co_return false;
    if (!mDragSrcGo || !mDragDstGo) co_return Fail(CommonHelper::GetTranslate(kNoTarget));
    DragListener::BeginDragListenerHandle = DragListener::DragingListenerHandle =
        FilterBy<&GuideController::OnDraging>();
    DragListener::EndDragListenerHandle = FilterBy<&GuideController::OnDragEnd>();
    PointerListener::ClickListenerHandle = FilterBy<&GuideController::OnClickFailEverHandle>();
    co_return true;
}

// ---- Finding widgets by the names of their windows and their own

engine::Task<engine::Node*> GuideController::GetWndWidget(const GuideBase::UIWidget2Def& widget) {
    const Step step = mStep;
    engine::Node* found = co_await FindWindow(widget.Windows.WndName);
    if (step.expired() || !found) co_return nullptr;
    for (const std::string& name : widget.WidgetName.Name)
        if (found) found = found->Find(name);
    const engine::Ref<engine::Node> target = found;
    constexpr int kTries = 20;  // the widget's window may still be opening
    for (int tries = 0; tries < kTries && !step.expired(); ++tries) {
        co_await engine::Seconds(0.1f);  // gives the window time to settle
        if (!target || target->ActiveInHierarchy()) break;
    }
    if (step.expired()) co_return nullptr;
    if (target && target->ActiveInHierarchy()) co_return target;
    Logger::LogErrorFormat("引导->{0} 找不到控件 {1}", mCurrID, Join(widget.WidgetName.Name));
    co_return nullptr;
}

// Returns the node to which a path of names leads: through windows, their pages and nodes below these. Waits for
// windows that are still loading.
engine::Task<engine::Node*> GuideController::FindWindow(const std::vector<std::string>& names) {
    const Step step = mStep;
    const WindowBase* window = nullptr;
    engine::Ref<engine::Node> found;
    for (const std::string& name : names) {
        const WindowBase* next = window ? window->GetChildWndByName(name) : Game::WindowsMgr().FindWindowByName(name);
        while (next && next->IsLoading()) {
            co_await engine::NextFrame();
            if (step.expired()) co_return nullptr;
        }
        if (next && next->IsInited()) {
            window = next;
            found = window->gameObject();
        } else {
            found = found ? found->Find(name) : Game::WindowsMgr().WindowsRoot()->FindChild(name);
        }
        if (found) continue;
        Logger::LogErrorFormat(next ? "引导 - 窗口未在打开状态 guideID -> {0} WndName -> {1}"
                                    : "引导 - 找不到窗口 guideID -> {0} WndName -> {1}",
                               mCurrID, name);
        co_return nullptr;
    }
    if (window) mPointsInto.push_back(window);
    co_return found;
}

}  // namespace VurHotfixRunTime
