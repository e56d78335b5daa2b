// Where duels are fought: both players choose at the same time, round after round.
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/ModeFightWnd.h"
#include "battle/hud/SampleFight.h"
#include "battle/hud/SidesWnd.h"
#include "battle/run/ReenterPveController.h"
#include "features/arena/competition/PVPUIController.h"
#include "features/arena/competition/PvPRealFinishWnd.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/PVPRealCommands.h"
#include "scenes/fights/FightScene.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "ui/Window.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/OpenWindow.h"
#include "world/events/FightingCtrlEvents.h"

namespace VurHotfixRunTime {

namespace {
constexpr auto kMode = EProcedureType::PvpReal;
PVPUIController& Competition() { return Game::Get<PVPUIController>(); }
}  // namespace

// Here nobody but the player decides for his units.
class PVPRealFightMainBaseWnd final : public ModeFightWnd {
public:
    PVPRealFightMainBaseWnd() : ModeFightWnd(kMode) {}

protected:
    void TellMode(Msg::SetModeType mode) override { Competition().C2L_PvpSetMode(mode); }
    void TellLeaving() override { Competition().C2L_LeavePvp(); }
    void GoAway() override { Game::WindowsMgr().ShowWindow<PvPRealFinishWnd>(nullptr); }  // filled by the settlement
    void AfterShow() override {
        ModeFightWnd::AfterShow();
        for (const char* button : {"Hosting", "Button_StateLeader"}) SetActive(button, false);
    }
};
static const auto sMain = Describe<PVPRealFightMainBaseWnd, WindowBase>();

// Both sides; in a duel also who fights beside the opponent.
class PvPRealMainWnd final : public SidesWnd {
public:
    const char* BundleName() const override { return "pvpRealMainWnd"; }

protected:
    void AfterShow() override {
        SidesWnd::AfterShow();
        Listen<PvpUIEvent::PvpInfoEvent>(&PvPRealMainWnd::OnPvpInfo);
        Listen<FightingCtrlEvents::BTUnitDeadEvent>(&PvPRealMainWnd::OnUnitDead);
        SetActive("Others", false);
    }
    void BeforeClose() override { mHeads.Dispose(); }

private:
    void OnPvpInfo(const PvpUIEvent::PvpInfoEvent& event);
    void OnUnitDead(const FightingCtrlEvents::BTUnitDeadEvent& event);

    UnitItems mHeads;
    std::map<int64_t, engine::Node*> mFollowers;
};
static const auto sSides = Describe<PvPRealMainWnd, WindowBase>();

static const SampleWindow<PvPRealMainWnd> sSample{[] {
    BeginSampleFight({{1020, "白露"}, {2001, "阿灰"}, {2002, "贺老三"}});
    Game::WindowsMgr().ShowWindow<PvPRealMainWnd>();
    ReceiveCommand<L2C_PvpInfoCommand>([](Msg::L2C_PvpInfo& info) {
        for (const int unit : {1020, 2001, 2002}) {
            auto& shown = Records::Add(info.BattleUnitDatas);
            shown.UnitID = unit;
            shown.Level = 46;
            shown.FightVal = 1200;
        }
    });
}};

void PvPRealMainWnd::OnPvpInfo(const PvpUIEvent::PvpInfoEvent& event) {
    int strength = 0;
    size_t place = 0;
    mFollowers.clear();
    const auto& places = Find("FollowList")->Children();
    for (const auto& unit : event.data->BattleUnitDatas) {
        if (!unit) continue;
        strength += unit->FightVal;
        const auto* follower = RetinueBaseManager::instance().Find(unit->UnitID);
        if (!follower || place == places.size()) continue;
        engine::Node* cell = places[place++].get();
        mFollowers[unit->Uuid] = cell;
        mHeads.Of(cell).ShowFollower({.skin = SkinOf(unit->UnitID), .level = unit->Level, .rare = follower->Rare});
        SetActive("Dead", false, cell);
    }
    for (size_t free = 0; free < places.size(); ++free) SetActive(places[free].get(), free < place);
    SetText("FightText", strength);
    SetActive("Others", true);
}

void PvPRealMainWnd::OnUnitDead(const FightingCtrlEvents::BTUnitDeadEvent& event) {
    const auto fallen = mFollowers.find(event.uuid);
    if (fallen != mFollowers.end()) SetActive("Dead", true, fallen->second);
}

// It begins for both players at once; who comes back is in the midst of it.
class ProcedureRealPvp final : public FightScene {
public:
    ProcedureRealPvp() : FightScene(kMode, "PVPRealFightMainBaseWnd") {}

protected:
    bool IsReady() const override { return mIsReady; }
    void OnStage() override;

private:
    void Begin();
    static void ShowScene();
    void OnSettle(const PvpUIEvent::PvpSettleEvent& event);
    engine::Task<> WaitForTheOther();

    bool mIsReady = false;
    engine::TaskScope mWait;
};
static const RegisterProcedure<ProcedureRealPvp> sProcedure{kMode};

void ProcedureRealPvp::OnStage() {
    mWait.Clear();
    Listen<PvpUIEvent::PvpReadyEvent>(&ProcedureRealPvp::Begin);
    Listen<PvpUIEvent::PvpSettleEvent>(&ProcedureRealPvp::OnSettle);
    OpenWindow("PvPRealMainWnd");
    Competition().C2LPvpInfo();
    const auto last = Game::Get<ReenterPveController>().TakeLastPvp();
    mIsReady = last != nullptr;
    if (last) {
        GoOn(*last);
        ShowScene();
    } else {
        Competition().C2L_PvpReady();
        mWait.Run(WaitForTheOther());
    }
    if (const auto& settlement = Competition().Settlement()) OnSettle({settlement});
}

void ProcedureRealPvp::Begin() {
    if (std::exchange(mIsReady, true)) return;
    Game::Get<BattleQueue>().Block(false);
    ShowScene();
}

void ProcedureRealPvp::ShowScene() { Game::EventMgr().Fire(PvpUIEvent::LoadingCloseEvent{}); }

// He may never come; then the server's settlement tells so.
engine::Task<> ProcedureRealPvp::WaitForTheOther() {
    constexpr float kPatience = 15;
    co_await engine::Seconds(kPatience);
    Begin();
}

// Who leaves ends it for both.
void ProcedureRealPvp::OnSettle(const PvpUIEvent::PvpSettleEvent& event) {
    constexpr int kOtherLeft = 703;
    if (!event.Data->IsLeaveTrigger) return;
    mWait.Clear();
    Game::Get<FightingController>().LeaveFight();
    ShowScene();
    if (event.Data->IsWin) TipsWnd::ShowText(kOtherLeft);
}

}  // namespace VurHotfixRunTime
