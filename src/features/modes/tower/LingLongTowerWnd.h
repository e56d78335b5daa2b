#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

struct DailyTowerBase;

namespace VurHotfixRunTime {

// The tower as one climbs it: its layers, and the page of the next one.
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

// The daily tower.
class LingLongTowerWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
};

}  // namespace VurHotfixRunTime
