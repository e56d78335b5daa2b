#include "features/arena/competition/CompetitionWnd_Pk.h"

#include "features/arena/competition/PVPUIController.h"
#include "features/arena/competition/Segments.h"
#include "features/guide/GuideController.h"
#include "protocol/PVPUI.h"
#include "rules/KnownItem.h"
#include "rules/Rules.h"
#include "ui/Window.h"
#include "ui/pictures/AtlasHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<CompetitionWnd_Pk, WindowBase>();

static PVPUIController& Competition() { return Game::Get<PVPUIController>(); }

void CompetitionWnd_Pk::AfterInit() {
    constexpr int kRules = 12159;
    mMonthRewards = ItemBoxes(Find("MonthRewardList"));
    mWeekRewards = ItemBoxes(Find("WeeKRewardList"));
    SetText("Desc_Text", CommonHelper::GetTranslate(kRules));
    RegisterEventClick("DetailedRules", [this] { SetActive("Message", true); });
    RegisterEventClick("bgmask", [this] { SetActive("Message", false); });
    const auto edit = [] { OpenWindow("CompetitionWnd_Formation"); };
    RegisterEventClick("UnitView", edit);
    for (const auto& head : Find("UnitView")->Children()) RegisterEventClick(head.get(), edit);
    RegisterEventClick("Button_PK", [] { Competition().ReqPvpMatchStart(); });
    RegisterEventClick("Button_Cancel", [] { Competition().ReqPvpMatchCancle(); });
}

void CompetitionWnd_Pk::AfterShow() {
    Listen<PvpUIEvent::PvpUIInfoEvent>(&CompetitionWnd_Pk::Refresh);
    Listen<PvpUIEvent::PvpFormationEvent>(&CompetitionWnd_Pk::RefreshFormation);
    Listen<PvpUIEvent::PvpRankEvent>(&CompetitionWnd_Pk::RefreshSegmentInfo);
    Listen<PvpUIEvent::PvpMatchStartEvent>(&CompetitionWnd_Pk::RefreshMatch);
    Listen<PvpUIEvent::PvpMatchCancleEvent>(&CompetitionWnd_Pk::RefreshMatch);
    std::string hours;
    for (const auto& opening : PVPUIController::Hours().OfDay()) hours += (hours.empty() ? "" : "\n") + opening.Text();
    SetText("OpenTimeText", hours);
    SetActive("Message", false);
    Refresh();
    RefreshMatch();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::CompetitionWnd_Pk);
}

void CompetitionWnd_Pk::BeforeClose() {
    mTeam.Dispose();
    mMonthRewards.Clear();
    mWeekRewards.Clear();
}

void CompetitionWnd_Pk::Refresh() {
    RefreshFormation();
    RefreshSegmentInfo();
}

void CompetitionWnd_Pk::RefreshFormation() {
    const auto& team = Competition().Info().Displays;
    const auto& places = Find("UnitView")->Children();
    for (size_t place = 0; place < places.size(); ++place)
        mTeam.Of(places[place].get()).RefreshData(place < team.size() ? team[place] : 0);
}

void CompetitionWnd_Pk::RefreshSegmentInfo() {
    constexpr int kUnranked = 706;
    const auto& info = Competition().Info();
    const int rank = Competition().RankNum();
    SetText("CoinNum", Rules::CountOwned(KnownItem::DuelCoin));
    SetText("RankNum", rank ? std::to_string(rank) : CommonHelper::GetTranslate(kUnranked));
    const auto* segment = SegmentBaseManager::instance().FindOrLog(info.SegmentLv);
    if (!segment) return;
    SetText("SegmentName", segment->name);
    SetPicture("SegmentIcon", AtlasHelper::PvPAltas, segment->icon);
    ShowSegmentExp(Find("Slider_Exp"), info.SegmentLv, info.SegmentExp);
    mMonthRewards.ShowReward(segment->seasonReward);
    mWeekRewards.ShowReward(segment->weekReward);
}

// ---- The search for an opponent

void CompetitionWnd_Pk::RefreshMatch() {
    const bool isOn = Competition().MatchState();
    SetActive("Button_PK", !isOn);
    SetActive("Button_Cancel", isOn);
    SetActive("Matching", isOn);
    ShowWait();
}

void CompetitionWnd_Pk::ShowWait() {
    const int64_t seconds = Competition().SecondsOfMatch();
    SetText("MatchingTime", engine::Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60));
}

}  // namespace VurHotfixRunTime
