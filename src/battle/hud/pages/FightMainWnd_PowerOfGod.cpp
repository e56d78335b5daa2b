#include "battle/hud/pages/FightMainWnd_PowerOfGod.h"

#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/PVECommands.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/PveCampCtrlEvents.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightMainWnd_PowerOfGod, WindowBase>();
static const SampleWindow<FightMainWnd_PowerOfGod> sSample{[] {
    auto* window = Game::WindowsMgr().ShowWindow<FightMainWnd_PowerOfGod>();
    ReceiveCommand<L2C_ChooseBuffListCommand>([](auto& list) { list.BuffId = {4001, 4004, 4006}; });
    window->ShowList();
    return window;
}};

void FightMainWnd_PowerOfGod::AfterInit() {
    mSpeciaReward = UIGridTool(Find("Content"), Find("BuffItem"));
    RegisterEventClick("Button", [this] { ShowList(); });
    RegisterEventClick("Button_Close", [this] { HideList(); });
}

void FightMainWnd_PowerOfGod::AfterShow() {
    Listen<PveBattleCtrlEvents::BuffIdEvents>(&FightMainWnd_PowerOfGod::RefreshCount);
    Listen<PveBattleCtrlEvents::SrvNoticeClearupMapObjEvent>(&FightMainWnd_PowerOfGod::OnClearup);
    // Closes the list when a fight or a rest begins, as the list would cover it.
    Listen<FightingCtrlEvents::NoticeStartFightEvent>(&FightMainWnd_PowerOfGod::HideList);
    Listen<PveCampCtrlEvents::SrvNotifyPveCampStartEvent1>(&FightMainWnd_PowerOfGod::HideList);
    HideList();
    RefreshCount();
    Game::Get<PveBattleController>().C2L_ChooseBuffList();
}

void FightMainWnd_PowerOfGod::RefreshCount() {
    const size_t count = Game::Get<PveBattleController>().BuffId().size();
    SetActive("CT", count > 0);
    SetText("Count", count);
}

// Asks the server for the team's powers again if a cleared object has brought one.
void FightMainWnd_PowerOfGod::OnClearup(const PveBattleCtrlEvents::SrvNoticeClearupMapObjEvent& event) {
    const auto& result = event.Data->Result;
    if (result && !result->Buffs.empty()) Game::Get<PveBattleController>().C2L_ChooseBuffList();
}

void FightMainWnd_PowerOfGod::ShowList() {
    SetActive("GodBuffTipsWnd", true);
    mSpeciaReward.Fill(Game::Get<PveBattleController>().BuffId(), [this](engine::Node* row, int id, int) {
        const BuffBase* buff = BuffBaseManager::instance().Find(id);
        if (!buff) return row->SetActive(false);
        SetIcon("Image_BuffIcon", EIconType::Buff, buff->bufficon, row);
        SetText("Text_BuffName", buff->Name, row);
        SetText("Text_BuffDesc", buff->FightDesc, row);
        if (!buff->levelIcon.empty()) SetPicture("Edge_icon", buff->atlas, buff->levelIcon, row);
    });
}

}  // namespace VurHotfixRunTime
