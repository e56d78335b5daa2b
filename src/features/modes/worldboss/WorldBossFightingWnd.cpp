// The window over the square before the world's boss: a touch on the boss begins the fight.
#include "features/modes/worldboss/WorldBossController.h"
#include "protocol/WorldBoss.h"
#include "rules/Rules.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/people/RankRow.h"
#include "ui/pictures/WindowExtendCreateUnit.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/ProcedureTypes.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {
WorldBossController& Boss() { return Game::Get<WorldBossController>(); }
}  // namespace

class WorldBossFightingWnd : public WindowExtendCreateUnit {
public:
    WorldBossFightingWnd() { SetWindowType(EWindowType::Main); }
    const char* BundleName() const override { return "WorldBossFightingWnd"; }

protected:
    void AfterInit() override {
        mRanks.Use(Find("RankContent"), Find("RankTemplate"));
        RegisterEventClick("Boss", [this] { Challenge(); });
        RegisterEventClick("Button_Rank", [this] { ShowRanks(true); });
        for (const char* way : {"Click", "Button_Close"}) RegisterEventClick(way, [this] { ShowRanks(false); });
        RegisterEventClick("Button_Friend", [] { OpenWindow("FriendWnd"); });
        RegisterEventClick("Button_Carriage", [] {
            Boss().C2L_LeaveWb();
            Game::EventMgr().FireNow(ProcedureEvents::TransProcedureArgs{EProcedureType::House});
        });
    }
    void AfterShow() override {
        Listen<FightingEvents::FightingStartEvent>(&WorldBossFightingWnd::OnFightingStart);
        Listen<BossInfoEvent>(&WorldBossFightingWnd::OnBossInfo);
        mWait = 0;
        ShowRanks(false);
        const auto info = Boss().WbUiInfo();
        if (!info || !info->BossInfo) return;
        const auto& boss = *info->BossInfo;
        ShowHealth(boss.PercentHp);
        SetText("BossLevel_Text", engine::Format("LV.{0}", boss.Level));
        if (const auto* unit = UnitBaseManager::instance().FindOrLog(boss.UnitID)) {
            SetText("BossName_Text", unit->Name);
            SetIcon("BossHead", EIconType::Unit, unit->Icon);
            CreateUnit(static_cast<uint32_t>(boss.UnitID), Find("Scaler"), 0, ECreateUnitType::Invalid, "idle_atk");
        }
        mRanks.Fill(info->Ranks, [](engine::Node* row, const Msg::Rank& rank) { ShowRank(row, rank); });
        if (info->SelfRank) ShowRank(Find("MyselfRank"), *info->SelfRank);
    }
    void Update(float deltaTime) override {
        if (mWait > 0 && (mWait -= deltaTime) <= 0) StopWaiting();
    }
    void BeforeClose() override {
        if (mWait > 0) StopWaiting();
        WindowExtendCreateUnit::BeforeClose();
    }

private:
    // Hides the boss's figure while the ranking is open: it would cover the list.
    void ShowRanks(bool shown) {
        SetActive("Bg", shown);
        SetActive("Boss", !shown);
    }
    static void ShowRank(engine::Node* row, const Msg::Rank& rank) {
        RankRow::Show(row, rank.Index, rank.Name, engine::Format("{0}", rank.HurtHp));
    }
    void ShowHealth(float health) {
        ShowRatio(Find<engine::Slider>("Slider_Hp1"), health, 1);
        SetText("Text", Rules::WholePercent(health), Find("Slider_Hp1"));
    }
    void OnBossInfo(const BossInfoEvent& event) { ShowHealth(event.health); }
    void OnFightingStart() { Close(); }

    // Asks for the fight, then waits until it begins, or kPatience is over.
    void Challenge() {
        constexpr float kPatience = 15;  // seconds
        constexpr int kOver = 31083;
        if (mWait > 0) return;
        if (WorldBossController::Hours().Now() != OpenHours::Phase::Open) return TipsWnd::ShowText(kOver);
        mWait = kPatience;
        Boss().C2L_WbFight();
        Game::WindowsMgr().ShowWindow<WaitingWnd>();
    }
    void StopWaiting() {
        mWait = 0;
        Game::WindowsMgr().CloseWindow<WaitingWnd>();
    }

    Rows mRanks;
    float mWait = 0;
};
static const auto sType = Describe<WorldBossFightingWnd, WindowBase>();

// WorldBossFightingWnd as scripts open it: lies above the hub's windows, and closes together with other windows.
class WorldBossWindow final : public WorldBossFightingWnd {
public:
    WorldBossWindow() { SetWindowType(EWindowType::Normal); }
};
static const auto sWindow = Describe<WorldBossWindow, WindowBase>();

}  // namespace VurHotfixRunTime
