#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/people/UnitItem.h"

struct RetinueDispatchBase;

namespace VurHotfixRunTime {

namespace RetinueEvent {
struct DispatchChangeEvent;
struct RetinueUpdateEvent;
}  // namespace RetinueEvent
class WndPlayEffectComponent;
struct RetinueDispatchData;

// The page of errands: their list, the chosen errand, and the followers who could be sent.
class DispatchTaskWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void UpdateOneSecond(float time) override;

private:
    void RefreshUi();
    void ShowTasks(int chosen);  // lists the errands; chooses this one, or, if it is gone, the one in its place
    void RefreshCell();
    void ShowFollower(engine::Node* cell, int64_t rid);
    void ShowTask(engine::Node* row, const RetinueDispatchData& errand);
    void ShowState(engine::Node* row, const RetinueDispatchData& errand);
    void Choose(int taskId);
    void RefreshInfoData();
    void ShowConditions(const ::RetinueDispatchBase& row);
    void ShowButtons(const RetinueDispatchData& errand);
    void RefreshPreview();  // shows the errand's followers and its chance of success
    void RefreshTime(const RetinueDispatchData& errand, int rate);

    void OnDispatch();
    void OnChange(const RetinueEvent::DispatchChangeEvent& event);
    void OnUpdateInfo(const RetinueEvent::RetinueUpdateEvent& event);
    void Pick(int64_t rid);
    void Drop(size_t place);
    void OnSend();
    void OnFlush();
    void OnRecall();
    void OnSending();

    const RetinueDispatchData* Chosen() const;
    std::vector<int64_t> ErrandFollowers() const;

    Rows mTasks, mConditions, mFollowers;
    ItemBoxes mRewards;
    std::vector<std::unique_ptr<UnitItem>> mStand;
    UnitItems mHeads;  // heads of the followers in view
    WndPlayEffectComponent* mWndPlayEffect = nullptr;
    int mTaskId = 0;       // the chosen errand
    int mSelectIndex = 0;  // the chosen errand's place in the list
};

}  // namespace VurHotfixRunTime
