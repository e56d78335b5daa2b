#include "features/modes/worldboss/WorldBossWnd.h"

#include "features/character/CharacterDataController.h"
#include "features/followers/lineup/BattleTeam.h"
#include "features/modes/worldboss/WorldBossController.h"
#include "features/teams/TeamController.h"
#include "protocol/WorldBoss.h"
#include "rules/Rules.h"
#include "tables/catalogue/Chapters.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/people/RankRow.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {
const auto sType = Describe<WorldBossWnd, WindowBase>();
const HubButton sButton{{.name = "Button_WorldBoss",
                         .press = [] { OpenWindow("WorldBossWnd"); },
                         .isShown = WorldBossController::IsButtonShown}};
WorldBossController& Boss() { return Game::Get<WorldBossController>(); }
}  // namespace

void WorldBossWnd::AfterInit() {
    constexpr int kRules = 833;  // id of a text
    mTags.emplace(Find("Tag"), [this](auto&) { ShowPage(mTags->GetSelectTagIndex()); });
    mRanks.Use(Find("RankContent"), Find("RankTemplate"));
    mRewards.Use(Find("RankRewardContent"), Find("RankReward"));
    mItems = ItemBoxes(Find("ItemGrid"));
    AddComponent<BattleTeam>();
    RegisterEventClick("Close", [this] { Close(); });
    RegisterEventClick("Join", [this] { Join(); });
    RegisterEventClick("ResInfo", [this] {
        SetActive("Message", true);
        SetText("Desc_Text", CommonHelper::GetTranslate(kRules));
    });
    RegisterEventClick("bgmask", [this] { SetActive("Message", false); });
}

void WorldBossWnd::AfterShow() {
    constexpr int kIntroduction = 58, kAfterwards = 60, kRewards = 59, kPicture = 62;  // rows of MessyBase
    Listen<WbUIinfoEvent>(&WorldBossWnd::Refresh);
    SetText("AboutText", CommonHelper::GetMessyBase(kIntroduction) + "\n" + CommonHelper::GetMessyBase(kAfterwards));
    mItems.Show(ParsePairs(CommonHelper::GetMessyBase(kRewards)));
    SetPicture("Boss", "Boss", CommonHelper::GetMessyBase(kPicture));
    mRewards.Show(WorldBossRankRewardManager::instance().Rows());
    for (const char* view : {"AboutView", "HoursView"}) Find<engine::ScrollView>(view)->ScrollToTop();
    mTags->Select(0);
    ShowPage(0);
    SetActive("Message", false);
    Refresh();
    ShowHours();
    Boss().C2L_WbUIInfo();
}

void WorldBossWnd::BeforeClose() {
    mItems.Clear();
    mRanks.Clear();
    mRewards.Clear();
}

void WorldBossWnd::ShowPage(int page) {
    SetActive("RankViewport", page == 0);
    SetActive("RankRewardViewport", page == 1);
}

void WorldBossWnd::Refresh() {
    const auto info = Boss().WbUiInfo();
    const auto own = info ? info->SelfRank : nullptr;
    RankRow::Show(Find("MyselfRank"), own ? own->Index : RankRow::kNone, Game::Get<CharacterDataController>().Name(),
                  engine::Format("{0}", own ? own->HurtHp : 0));
    SetActive("BossInfo", info && info->BossInfo);
    SetActive("Nobody", info && info->BossInfo && info->Ranks.empty());
    if (!info || !info->BossInfo) return;
    const auto* unit = UnitBaseManager::instance().Find(info->BossInfo->UnitID);
    SetText("BossName_Text", unit ? unit->Name : "没有配置单位ID");
    SetText("BossLevel_Text", engine::Format("LV.{0}", info->BossInfo->Level));
    SetText("NumText", engine::Format("{0}", info->Count));
    ShowRatio(Find<engine::Slider>("Slider_Hp"), info->BossInfo->PercentHp, 1);
    SetText("Text", Rules::WholePercent(info->BossInfo->PercentHp), Find("Slider_Hp"));
    mRanks.Fill(info->Ranks, [](engine::Node* row, const Msg::Rank& rank) {
        RankRow::Show(row, rank.Index, rank.Name, engine::Format("{0}", rank.HurtHp));
    });
}

// Shows the time until the boss's next opening or closing, and how long the player's own pause still lasts.
void WorldBossWnd::ShowHours() {
    constexpr int kLabel = 65;
    const OpenHours hours = WorldBossController::Hours();
    const int64_t now = HeartBeatController::MSecond();
    const auto next = hours.Next(now);
    const bool isOpen = hours.At(now) == OpenHours::Phase::Open;
    std::string times;
    for (const auto& opening : hours.OfDay(now)) times += (times.empty() ? "" : "\n") + opening.Text();
    SetText("HoursText", times);
    if (next) {
        const int64_t left = ((isOpen ? next->end : next->begin) - now) / 1000;
        SetText("TimeText", engine::Format(isOpen ? "距离结束 {0:D2}:{1:D2}:{2:D2}" : "距离开始 {0:D2}:{1:D2}:{2:D2}",
                                           left / 3600, left / 60 % 60, left % 60));
    }
    const std::string label = CommonHelper::GetMessyBase(kLabel, "参加活动");
    const int64_t pause = Boss().SecondsToWait();
    SetText("Text", pause ? engine::Format("({0}){1}", pause, label) : label, Find("Join"));
}

void WorldBossWnd::Join() {
    constexpr int kClosed = 826, kNoFights = 827, kTooEarly = 828;
    const auto info = Boss().WbUiInfo();
    if (!Game::Get<TeamController>().CheckAlone()) return;
    if (WorldBossController::Hours().Now() != OpenHours::Phase::Open) return TipsWnd::ShowText(kClosed);
    if (info && info->Count < 1) return TipsWnd::ShowText(kNoFights);
    if (Boss().SecondsToWait()) return TipsWnd::ShowText(kTooEarly);
    if (info) mJoin.Press([] { Boss().C2L_WbStart(); });
}

}  // namespace VurHotfixRunTime
