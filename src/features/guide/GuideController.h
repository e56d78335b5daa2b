#pragma once
#include "engine/Task.h"
#include "features/guide/GuideData.h"
#include "features/guide/GuideTypes.h"
#include "framework/ControllerBase.h"
#include "tables/catalogue/Guides.h"

struct TaskBase;

namespace engine {
struct PointerEvent;
}

namespace VurHotfixRunTime {

class WindowBase;

namespace BuildingWndEvent {
struct BuildingTouch;
}
namespace PveBattleCtrlEvents {
struct SrvNoticeTriggerMapObjEvent;
}

// Runs guides, one at a time, step by step. A step shows the player something to do, and the next step follows when he
// has done it. Features start the guide that explains them when the player first opens them:
//
//   Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::Tower);
class GuideController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Update(float deltaTime) override;
    void Reset() override;

    // ---- Guides that each character sees once
    bool CheckCanDoActionGuide(EActionGuideType type) const;  // true if the guide was not done yet
    bool CheckAndStartActionGuide(EActionGuideType type);     // returns whether the guide was due
    void ReqActionGuideDone(EActionGuideType type);
    void StartGuideByType(EActionGuideType type, std::function<void()> finishAction = {});
    // Returns the guide for a map object that the party meets, or None. Both types are those of SceneObjectBase.
    EActionGuideType CheckObjCanTriggerGuide(int objType, int clearType) const;

    // ---- The guide that runs
    void StartGuide(int id, int step = 1);
    // Starts the guide that follows a finished task. Returns true if no guide follows.
    bool OnEventTaskDone(const TaskBase* task);
    // True while a guide leads the player. A step that waits for the next scene leaves him free.
    bool IsGuideing() const { return mStep && !mAwaitsScene; }
    bool IsBetweenScenes() const { return mStep && mAwaitsScene; }  // true while such a step waits
    int GetCurrentID() const { return mCurrID; }                    // id of the running guide, or else of the last one
    int GetCurrentStep() const { return mCurrStep; }
    EActionGuideType ActionGuideType() const { return mCurrActionGuideType; }
    void TryStartNextGuide();  // called when the current step is done
    void TryStartNextGuide(const GuideBase* next);
    void SkipGuide();
    void ResetGuide();
    // Sets the buttons that always work: skipGo skips the guide, nextGo leads to the next step.
    void SetSkipClickGo(engine::Node* skipGo, engine::Node* nextGo);
    // Handles clicks that the step does not wait for: skips the guide, or lets the button for the next step work.
    bool OnClickFailEverHandle(const engine::PointerEvent& event);
    // Returns what the player is to touch now: a widget or a building.
    engine::Node* ClickGo() const { return mClickGo; }

    // ---- Guides that need the server
    void ReqStartGuidePve();  // asks for the tutorial dungeon
    void ReqGuide4Guild(bool isUpdate);
    int Guide4GuildState = -1;  // 1: the guild's guide is due; -1: not known

private:
    // The running step (GuideStep.cpp). Coroutines keep it while they wait, and stop when it has expired.
    using Step = std::weak_ptr<char>;
    engine::Task<> InnerStartGuide(const GuideBase& row);
    engine::Task<> NextScene();
    void FinishGuide();
    void EndGuide();
    bool ShowOwnWindow(const GuideBase& row);
    engine::Task<bool> FindHollow(const GuideBase& row, GuideData& data);
    bool PlaceInScene(const engine::Node* target, engine::Vec3 place, GuideData& data);
    engine::Task<bool> FindDrag(const GuideBase& row);
    engine::Task<engine::Node*> GetWndWidget(const GuideBase::UIWidget2Def& widget);
    engine::Task<engine::Node*> FindWindow(const std::vector<std::string>& names);

    // ---- Filters for what the player may touch during a guide
    bool OnClickHandle(const engine::PointerEvent& event);
    engine::Task<> GoOnAfterClick();
    bool OnDraging(const engine::PointerEvent& event) const;
    bool OnDragEnd(const engine::PointerEvent& event);
    static void ClearFilters();

    struct Replies;
    void OnEventClickBuilding(const BuildingWndEvent::BuildingTouch& event);
    void OnEventSrvNoticeTriggerMapObj(const PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent& event);
    void OnSceneEntered() { mAwaitsScene = false; }

    std::shared_ptr<char> mStep;                 // a new object for each step; null while no guide runs
    const WindowBase* mWindow = nullptr;         // the step's own window
    std::vector<const WindowBase*> mPointsInto;  // windows with the widgets that the step points at
    int mCurrID = 0, mCurrStep = 0;
    EActionGuideType mCurrActionGuideType = EActionGuideType::None;
    std::function<void()> mActionGuideFinishHandle;
    engine::Ref<engine::Node> mSkipGo, mNextGo;
    engine::Ref<engine::Node> mClickGo;  // touching this node ends the step, as does triggering map object mMapObjID
    std::optional<int> mMapObjID;
    engine::Ref<engine::Node> mDragSrcGo, mDragDstGo;
    bool mAwaitsScene = false;  // the running step begins in the next scene
};

}  // namespace VurHotfixRunTime
