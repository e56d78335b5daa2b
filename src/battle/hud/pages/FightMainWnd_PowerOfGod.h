#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/UIGridTool.h"

namespace VurHotfixRunTime {

namespace PveBattleCtrlEvents {
struct SrvNoticeClearupMapObjEvent;
}

// Shows how many powers (buffs that last for the whole run) the team has, and a list of what they do.
class FightMainWnd_PowerOfGod final : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }
    void ShowList();

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void HideList() { SetActive("GodBuffTipsWnd", false); }
    void RefreshCount();
    void OnClearup(const PveBattleCtrlEvents::SrvNoticeClearupMapObjEvent& event);
    UIGridTool mSpeciaReward;
};

}  // namespace VurHotfixRunTime
