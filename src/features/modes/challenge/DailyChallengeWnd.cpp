#include "features/modes/challenge/DailyChallengeWnd.h"

#include "features/guide/GuideController.h"
#include "features/modes/challenge/DailyChallengeController.h"
#include "features/modes/challenge/DailyChallengeWndEvent.h"
#include "protocol/DailyChallenge.h"
#include "rules/Player.h"
#include "tables/catalogue/Chapters.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/pictures/AtlasHelper.h"
#include "ui/shared/Checks.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<DailyChallengeWnd, WindowBase>();
const HubButton sButton{{.name = "Button_DailyChallenge",
                         .press = [] { OpenWindow("DailyChallengeWnd"); },
                         .unlock = {{ClientBuildingType::DailyChanllenge}}}};

DailyChallengeController& Challenges() { return Game::Get<DailyChallengeController>(); }
void ChooseTeam() { OpenWindow("DailyChallengeFollowWnd"); }

}  // namespace

void DailyChallengeWnd::AfterInit() {
    mTabList.emplace(Find("Tab"), [this](auto&) { ChangeTab(mTabList->GetSelectTagIndex()); });
    mLevelTabList.Use(Find("LevelTab"), nullptr, "Image_Page_Active");
    mLevelTabList.OnSelect([this](int64_t index) { ChangeLevelTab(static_cast<int>(index)); });
    mDiffList.Use(Find("DifficultTab"), Find("DifficultInfo"), "SelectBg");
    mDiffList.OnSelect([this](int64_t id) { RefreshInfo(static_cast<int>(id)); });
    mUnitInfoGrid.Use(Find("UnitView"), Find("UnitInfo"));
    mPlays.Use(Find<engine::Text>("PlayNumText"), Find("Button_Add", Find("Info")), [this] { return PlaysToday(); });
    RegisterEventClick("UnitView", ChooseTeam);
    RegisterEventClick("Button_Fight", [this] { Fight(); });
    RegisterEventClick("Button_Fast", [this] { AskToSweep(); });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void DailyChallengeWnd::AfterShow() {
    using namespace DailyChallengeWndEvent;
    Listen<DailyChallengeInfoEvent>(&DailyChallengeWnd::OnChange);
    Listen<DailyChallengeUpdateStateEvent>(&DailyChallengeWnd::OnChange);
    Listen<DailyChallengePlayEvent>(&DailyChallengeWnd::RefreshCount);
    Listen<DailyChallengeDisplaySetEvent>(&DailyChallengeWnd::RefreshFollowTeamn);
    OnChange();
    Challenges().ReqDailyChallengeInfo();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::DailyChallengeWnd);
}

void DailyChallengeWnd::BeforeClose() {
    mTasks.Clear();
    mUnits.Dispose();
}

// ---- Showing the challenges

void DailyChallengeWnd::OnChange() {
    mTasks.Clear();
    mTasks.Run(Refresh());
}

// Fills the window in two frames, since its opening animation already runs.
engine::Task<> DailyChallengeWnd::Refresh() {
    co_await engine::NextFrame();
    ChangeTab(mTabList->Get(mCurrentTypeIndex) ? mCurrentTypeIndex : 0);
    co_await engine::NextFrame();
    RefreshFollowTeamn();
}

void DailyChallengeWnd::ChangeTab(int kind) {
    mCurrentTypeIndex = kind;
    mTabList->Select(kind);
    mPlays.Refresh();
    mKind = DailyChallengeTageBaseManager::instance().Find(kind);
    const bool hasLevels = mKind && !mKind->level.ID.empty() && mKind->level.ID.size() == mKind->levelId.ID.size();
    SetActive("Button_Add", hasLevels);
    if (mKind) SetPicture("IconBg", AtlasHelper::DailyChallenge, mKind->icon);
    if (!hasLevels) {
        mLevelTabList.Clear();
        mDiffList.Clear();
        return RefreshInfo(Rows::kNone);
    }
    const auto& levels = mKind->level.ID;
    mLevelTabList.Fill(levels, [this](engine::Node* tab, int level) { ShowLevelTab(tab, level); });
    const auto open = std::ranges::count_if(levels, [](int level) { return level <= Features::PlayerLevel(); });
    mLevelTabList.Select(std::max<int64_t>(open - 1, 0));
}

void DailyChallengeWnd::ShowLevelTab(engine::Node* tab, int level) {
    constexpr int kLevel = 233, kTooLow = 480;  // ids of texts
    const bool isLocked = level > Features::PlayerLevel();
    for (auto* text : tab->GetAllBelow<engine::Text>()) SetText(text, CommonHelper::Format(kLevel, level));
    SetActive("Image_Page_Disable", isLocked, tab);
    if (isLocked) RegisterEventClick(tab, [] { TipsWnd::ShowText(kTooLow); });
}

// Shows a level's challenges, and selects the hardest one that is unlocked.
void DailyChallengeWnd::ChangeLevelTab(int index) {
    std::vector<const ::DailyChallengeBase*> rows;
    int64_t hardest = Rows::kNone;
    for (const int id : mKind->levelId.ID.at(static_cast<size_t>(index)).ID) {
        const auto* row = DailyChallengeBaseManager::instance().Find(id);
        if (!row) continue;
        rows.push_back(row);
        if (hardest == Rows::kNone || Challenges().StateOf(id) != DailyChallengeController::Closed) hardest = id;
    }
    mDiffList.Fill(rows, &::DailyChallengeBase::id,
                   [this](engine::Node* cell, const ::DailyChallengeBase& row) { ShowChallenge(cell, row); });
    mDiffList.Select(hardest);
}

void DailyChallengeWnd::ShowChallenge(engine::Node* cell, const ::DailyChallengeBase& row) {
    for (const int mark : {1, 2, 3}) SetActive(std::to_string(mark), mark == row.orderId, Find("Icon", cell));
    SetActive("UnOpen", Challenges().StateOf(row.id) == DailyChallengeController::Closed, cell);
    SetText("Title", row.titleName, cell);
    const auto* reward = RewardBaseManager::instance().Find(row.rewardCheck);
    const auto* first = reward && !reward->CommonItems.data.empty() ? &reward->CommonItems.data.front() : nullptr;
    const auto* item = first ? ItemBaseManager::instance().Find(first->ItemID) : nullptr;
    SetText("NumText", first ? std::to_string(first->Count) : "", cell);
    if (item) SetIcon("bgg", EIconType::Item, item->smallIcon, cell);
}

void DailyChallengeWnd::RefreshInfo(int id) {
    const auto* row = DailyChallengeBaseManager::instance().Find(id);
    const auto state = Challenges().StateOf(id);
    SetText("TypeTitle", row ? row->titleName : "");
    SetText("TypeDesc", row ? row->Desc : "");
    Find<engine::ScrollView>("DescView")->ScrollToTop();
    SetActive("Button_Fight", state != DailyChallengeController::Closed);
    SetActive("Button_Fast", state == DailyChallengeController::Cleared);
}

void DailyChallengeWnd::RefreshFollowTeamn() {
    constexpr size_t kPlaces = 4;
    auto team = Challenges().GetDisplayList();
    team.resize(kPlaces);
    mUnitInfoGrid.Fill(team, [this](engine::Node* cell, int64_t member) { mUnits.Of(cell).RefreshData(member); });
}

Plays DailyChallengeWnd::PlaysToday() const {
    const auto* kind = DailyChallengeTageBaseManager::instance().Find(mCurrentTypeIndex);
    if (!kind) return {};
    const auto& count = Challenges().Count(kind->id);
    Plays plays{.left = count.PlayCount,
                .most = kind->challengeCount,
                .bought = kind->buyCount - count.BuyCount,
                .forSale = kind->buyCount,
                .count = 720,
                .buy = [id = kind->id] { Challenges().ReqDailyChallengeBuyCount(id); }};
    for (const auto& price : kind->consumptionNum.Data) plays.prices.push_back({price.ID, price.Num});
    return plays;
}

// ---- Fighting a challenge, or winning it without a fight

void DailyChallengeWnd::Fight() {
    AskAboutGap(Challenges().GetDisplayList(), ChooseTeam, [this] { Enter(false); });
}

void DailyChallengeWnd::AskToSweep() {
    constexpr int kQuestion = 719;
    const auto* row = DailyChallengeBaseManager::instance().Find(static_cast<int>(mDiffList.Selected()));
    if (!row || !mPlays.Check()) return;
    AskToPay(row->cost.ID, row->cost.Num, CommonHelper::Format(kQuestion, row->cost.Num), [this] { Enter(true); });
}

void DailyChallengeWnd::Enter(bool isQuick) {
    if (mPlays.Check()) Challenges().ReqDailyChallengePlay(static_cast<int>(mDiffList.Selected()), isQuick);
}

}  // namespace VurHotfixRunTime
