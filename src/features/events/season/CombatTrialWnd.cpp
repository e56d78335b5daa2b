#include "features/events/season/CombatTrialWnd.h"

#include "engine/ui/RecyclingList.h"
#include "features/events/season/CombatTrialWnd_Buy1.h"
#include "features/events/season/CombatTrialWnd_Buy2.h"
#include "features/events/season/SeasonController.h"
#include "protocol/Season.h"
#include "rules/KnownItem.h"
#include "rules/Rules.h"
#include "tables/catalogue/Draws.h"
#include "ui/Window.h"
#include "ui/rewards/ClaimCell.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<CombatTrialWnd, WindowBase>();

static SeasonController& Season() { return Game::Get<SeasonController>(); }

void CombatTrialWnd::AfterInit() {
    mTags = std::make_unique<TagTool>(Find("Tab"), [this](auto&) { Refresh(); });
    mPrize.Use(*this, Find("Follow"));
    mLevels = Find<engine::RecyclingList>("RewardsView");
    mLevels->onShow.Set([this](engine::Node* cell, int place) { ShowLevel(cell, place + 1); });
    mTasks.Use(FindByPath("CC/Task/TaskView/Content"), FindByPath("CC/Task/TaskView/Task"));
    RegisterEventClick("Button", [this] {
        if (Season().IsReady()) mTakeAll.Press([] { Season().ReqSeasonPassGetAll(); });
    });
    RegisterEventClick("Button_Buy1", [this] { OnBuyLv(); });
    RegisterEventClick("Button_Buy2", [this] { OnBuyingPrivileges(); });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void CombatTrialWnd::AfterShow() {
    if (!Season().Row()) return Close();
    Listen<SeasonPassInfoEvent>(&CombatTrialWnd::Refresh);
    Listen<OwnedEvent>(&CombatTrialWnd::RefreshMoney);
    mPrize.Show(Season().Row()->unitPreview);
    mTags->Select(0);
    mLevels->Fill(Season().MaxLevel(), Season().Level() - 1);
    Refresh();
    RefreshMoney();
}

void CombatTrialWnd::Refresh() {
    const int tab = mTags->GetSelectTagIndex();
    SetDot(mTags->Get(0), Season().IsReady(), "Alert");
    SetActive("BattleRewards", tab == 0);
    SetActive("Task", tab != 0);
    RefreshLevel();
    tab == 0 ? RefreshRewards() : RefreshTasks(tab);
}

void CombatTrialWnd::RefreshLevel() {
    constexpr int kLevel = 233, kHighest = 355;
    const bool isHighest = Season().Level() >= Season().MaxLevel();
    SetText("Level_TXT", CommonHelper::Format(kLevel, Season().Level()));
    ShowRatio(Find<engine::Image>("Fill", Find("LevelSet")), isHighest ? 1 : Season().Exp(),
              isHighest ? 1 : Season().ExpToNext(), Find<engine::Text>("Exp_Text"));
    if (isHighest) SetText("Exp_Text", CommonHelper::GetTranslate(kHighest));
    SetText("TimeText", DateRange(Season().GetActivity().Begin(), Season().GetActivity().End()));
}

void CombatTrialWnd::RefreshMoney() {
    SetText("NumText", Rules::CountOwned(KnownItem::Copper), Find("TongBi"));
    SetText("NumText", Rules::CountOwned(KnownItem::Gold), Find("YuanBao"));
}

// ---- The rewards of the levels

void CombatTrialWnd::RefreshRewards() {
    SetActive("Lock", !Season().HasPass(), Find("BattleRewards"));
    SetActive("Button_Buy2", !Season().HasPass());
    UIHelper::GreyImage(FindByPath<engine::Image>("CC/BattleRewards/Button"), !Season().IsReady());
    mLevels->Fill(Season().MaxLevel());
    ShowMilestone(m_CurrentMark);
}

void CombatTrialWnd::ShowLevel(engine::Node* cell, int level) {
    constexpr int kLevel = 233;
    if (!cell || level < 1) return;
    for (const auto& [name, track] : {std::pair{"Free", SeasonController::Free}, {"Paid", SeasonController::Paid}}) {
        const EClaim state = Season().IsTaken(level, track)   ? EClaim::Taken
                             : Season().IsReady(level, track) ? EClaim::Ready
                                                              : EClaim::NotYet;
        ClaimCell::Show(Find(name, cell), {.state = state,
                                           .reward = Season().RewardOf(level, track),
                                           .claim = [level, track] { Season().ReqSeasonPassGet(level, track); }});
    }
    SetText("Lv_Num", CommonHelper::Format(kLevel, level), cell);
    SetActive("Freeze", level > Season().Level(), cell);
}

// Shows the next milestone beside the list: the first multiple of five above the levels in view, or the last level.
void CombatTrialWnd::Update(float) {
    constexpr int kStep = 5;
    const auto& cells = mLevels->Cells();
    if (cells.empty()) return;
    const int last = cells.rbegin()->first + 1;
    const int next = std::min((last + kStep) / kStep * kStep, Season().MaxLevel());
    if (next != m_CurrentMark) ShowMilestone(next);
}

void CombatTrialWnd::ShowMilestone(int level) {
    m_CurrentMark = level;
    ShowLevel(Find("Item3"), level);
}

// ---- The season's goals

void CombatTrialWnd::RefreshTasks(int tab) {
    constexpr int kNotes[] = {12130, 12131, 0}, kKinds[] = {31078, 31079, 761};
    const auto kind = static_cast<SeasonController::Goals>(tab - 1);
    SetText("Note", kNotes[kind] ? CommonHelper::GetTranslate(kNotes[kind]) : "");
    mTasks.Fill(Season().GoalsOf(kind), &Msg::SeasonPassEvent::EventId,
                [=, this](engine::Node* cell, const Msg::SeasonPassEvent& goal) {
                    const auto* row = SeasonPassEventBaseManager::instance().FindOrLog(goal.EventId);
                    if (!row) return;
                    const bool isDone = goal.EventCount >= row->count;
                    SetText("TargetText",
                            engine::Format(row->content, std::min(goal.EventCount, row->count), row->count), cell);
                    SetText("Type", CommonHelper::GetTranslate(kKinds[std::clamp(row->group, 1, 3) - 1]), cell);
                    SetText("Text_Num", row->score, cell);
                    SetActive("HadGet", isDone, cell);
                    SetActive("Item", !isDone, cell);
                });
}

// ---- Buying levels and the pass

void CombatTrialWnd::OnBuyLv() {
    constexpr int kHighest = 12127;
    if (Season().Level() >= Season().MaxLevel()) return TipsWnd::ShowText(kHighest);
    Game::WindowsMgr().ShowWindow<CombatTrialWnd_Buy1>();
}

void CombatTrialWnd::OnBuyingPrivileges() {
    constexpr int kOwned = 12126;
    if (Season().HasPass()) return TipsWnd::ShowText(kOwned);
    Game::WindowsMgr().ShowWindow<CombatTrialWnd_Buy2>();
}

}  // namespace VurHotfixRunTime
