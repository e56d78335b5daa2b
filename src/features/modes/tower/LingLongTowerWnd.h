#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

struct DailyTowerBase;

namespace VurHotfixRunTime {

// Shows the tower's layers as a list, and beside it the page of the next layer.
class LingLongTowerWnd_MapInfo final : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnChange();
    engine::Task<> Refresh();
    void TowerInfo();
    void ShowLayers();
    void ShowLayer(engine::Node* cell, const DailyTowerBase& layer);

    Rows mLayers;  // the highest first
    engine::TaskScope mTasks;
};

// The window of the daily tower, around LingLongTowerWnd_MapInfo.
class LingLongTowerWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
};

}  // namespace VurHotfixRunTime
