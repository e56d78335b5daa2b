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

// Leads the player by the hand: one guide at a time, step by step. A step shows him something and goes on when he has
// done it. Features start the guide that explains them when he first comes there:
//
//   Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::Tower);
class GuideController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Update(float deltaTime) override;
    void Reset() override;

    // ---- What is explained once
    bool CheckCanDoActionGuide(EActionGuideType type) const;  // not done yet
    bool CheckAndStartActionGuide(EActionGuideType type);     // tells whether it was due
    void ReqActionGuideDone(EActionGuideType type);
    void StartGuideByType(EActionGuideType type, std::function<void()> finishAction = {});
    // For a thing that the party comes upon; None: nothing new. Types as in SceneObjectBase and in the server's notice.
    EActionGuideType CheckObjCanTriggerGuide(int objType, int clearType) const;

    // ---- The guide that runs
    void StartGuide(int id, int step = 1);
    // A task was handed in: starts what explains the next thing. True when there is nothing to explain.
    bool OnEventTaskDone(const TaskBase* task);
    bool IsGuideing() const { return mStep != nullptr; }
    int GetCurrentID() const { return mCurrID; }  // of the last one when none runs
    int GetCurrentStep() const { return mCurrStep; }
    EActionGuideType ActionGuideType() const { return mCurrActionGuideType; }
    void TryStartNextGuide();  // its step is done
    void TryStartNextGuide(const GuideBase* next);
    void SkipGuide();
    void ResetGuide();
    // These buttons work whatever else may be touched.
    void SetSkipClickGo(engine::Node* skipGo, engine::Node* nextGo);
    // So do those of a question: whoever narrows down what may be touched asks this about everything else.
    bool OnClickFailEverHandle(const engine::PointerEvent& event);
    // What is to be touched now: a widget or a building.
    engine::Node* ClickGo() const { return mClickGo; }

    // ---- Guides of the server
    void ReqStartGuidePve();  // into the dungeon that teaches
    void ReqGuide4Guild(bool isUpdate);
    int Guide4GuildState = -1;  // 1: the guild's guide is due; -1: not known

private:
    // The step (GuideStep.cpp). Whoever waits in one holds this: a guide that was reset has none.
    using Step = std::weak_ptr<char>;
    engine::Task<> InnerStartGuide(const GuideBase& row);
    void FinishGuide();
    void EndGuide();
    bool ShowOwnWindow(const GuideBase& row);
    engine::Task<bool> FindHollow(const GuideBase& row, GuideData& data);
    bool PlaceInScene(const engine::Node* target, engine::Vec3 place, GuideData& data);
    engine::Task<> FindDrag(const GuideBase& row);
    engine::Task<engine::Node*> GetWndWidget(const GuideBase::UIWidget2Def& widget);
    engine::Task<engine::Node*> FindWindow(const std::vector<std::string>& names);

    // What the player may touch meanwhile.
    bool OnClickHandle(const engine::PointerEvent& event);
    engine::Task<> GoOnAfterClick();
    bool OnDraging(const engine::PointerEvent& event) const;
    bool OnDragEnd(const engine::PointerEvent& event);
    static void ClearFilters();

    struct Replies;
    void OnEventClickBuilding(const BuildingWndEvent::BuildingTouch& event);
    void OnEventSrvNoticeTriggerMapObj(const PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent& event);
    void OnSceneEntered() { mIsSceneEntered = true; }

    std::shared_ptr<char> mStep;                 // a new one for each step
    const WindowBase* mWindow = nullptr;         // the step's own
    std::vector<const WindowBase*> mPointsInto;  // those that hold what it points at
    int mCurrID = 0, mCurrStep = 0;
    EActionGuideType mCurrActionGuideType = EActionGuideType::None;
    std::function<void()> mActionGuideFinishHandle;
    engine::Ref<engine::Node> mSkipGo, mNextGo;
    engine::Ref<engine::Node> mClickGo;  // its touch ends the step; so does the server's word about the map object
    std::optional<int> mMapObjID;
    engine::Ref<engine::Node> mDragSrcGo, mDragDstGo;
    bool mIsSceneEntered = false;
};

}  // namespace VurHotfixRunTime
