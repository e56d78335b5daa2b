#include "features/modes/tower/TowerWnd_ChallengeLayer.h"

#include "battle/fight/FightingController.h"
#include "clock/HeartBeatController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/lineup/Embattle.h"
#include "features/modes/tower/TowerController.h"
#include "features/modes/tower/TowerTeam.h"
#include "features/modes/tower/Tower_Follow.h"
#include "features/teams/TeamController.h"
#include "protocol/DailyTowerCommands.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Towers.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TowerWnd_ChallengeLayer, WindowBase>();

namespace {

TowerController& Tower() { return Game::Get<TowerController>(); }

std::vector<RewardBase::ItemData> RewardsOf(int id) {
    const auto* row = RewardBaseManager::instance().FindOrLog(id);
    return row ? row->CommonItems.data : std::vector<RewardBase::ItemData>();
}

// Returns the layer up to which the quick fight leads; it depends on the player's highest layer.
int QuickLayers() {
    const auto* highest = DailyTowerBaseManager::instance().Find(Tower().Info().HisLayer);
    return highest ? highest->max : 0;
}

}  // namespace

void TowerWnd_ChallengeLayer::AfterInit() {
    mRewards = ItemBoxes(Find("ItemList"));
    mQuickRewards.Use(Find("RewardView"));
    const auto edit = [] { Game::WindowsMgr().ShowWindow<Tower_Follow>(); };
    RegisterEventClick("UnitView", edit);
    for (const auto& head : Find("UnitView")->Children()) RegisterEventClick(head.get(), edit);
    RegisterEventClick("Button_Fight", [this] { Fight(); });
    RegisterEventClick("Button_Fast", [this] { AskForQuickFight(); });
    RegisterEventClick("FastFightTips", [this] { ShowQuickRewards(); });
    RegisterEventClick("Button_Recover", [this] { AskForReset(); });
    OnPressOutside(Find("Bg", Find("TowerRewardTipsWnd")), [this] { OpenQuickRewards(false); });
    RegisterEventClick("CloseRewards", [this] { OpenQuickRewards(false); });
}

void TowerWnd_ChallengeLayer::AfterShow() {
    Listen<TowerEvent::TowerDisplaySetEvent>(&TowerWnd_ChallengeLayer::RefreshTeam);
    Listen<TowerEvent::TowerUpdateEvent>(&TowerWnd_ChallengeLayer::OnChange);
    OpenQuickRewards(false);
    Refresh();
    CountDown();
}

void TowerWnd_ChallengeLayer::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    mWaiting.clear();
    mMonsters.clear();
    mRewardsOf = 0;
    mRewards.Clear();
    mTeam.Dispose();
    mQuickRewards.Clear();
    mQuickBoxes.Clear();
}

void TowerWnd_ChallengeLayer::Update(float deltaTime) {
    WindowExtendCreateUnit::Update(deltaTime);
    if (mIsStale) Refresh();
}

// ---- Showing the layer

void TowerWnd_ChallengeLayer::Refresh() {
    mIsStale = false;
    if (!mDailyTowerBase) return;
    constexpr int kHighest = 734;
    SetText("Title", mDailyTowerBase->name);
    SetText("SuggestFightTips", mDailyTowerBase->fightTips);
    SetText("HistoricHighLayer", CommonHelper::Format(kHighest, Tower().Info().HisLayer));
    RefreshRewards();
    RefreshButtons();
    RefreshMonsters();
    RefreshTeam();
}

void TowerWnd_ChallengeLayer::RefreshButtons() {
    constexpr int kQuickly = 772;
    const auto& info = Tower().Info();
    const bool isClimbed = info.CurLayer >= TowerController::Height();
    SetActive("TowerFinish", isClimbed);
    SetActive("Button_Fight", !isClimbed);
    UIHelper::GreyImage(Find<engine::Image>("Button_Recover"), !info.CanReset);
    SetActive("Quick", !info.HadFast && info.HisLayer >= 1);
    SetText("FastFightText", CommonHelper::Format(kQuickly, QuickLayers()));
}

void TowerWnd_ChallengeLayer::RefreshRewards() {
    if (std::exchange(mRewardsOf, mDailyTowerBase->id) != mDailyTowerBase->id)
        mRewards.Show(RewardsOf(mDailyTowerBase->rewardId));
}

// Creates the monsters' figures, unless the same monsters stand there already.
void TowerWnd_ChallengeLayer::RefreshMonsters() {
    const auto& waiting = Tower().Info().Mstate;
    if (!waiting.empty() && mWaiting == waiting) return;
    mWaiting = waiting;
    for (const WindowModel* monster : std::exchange(mMonsters, {})) DestroyUnit(monster);
    const engine::Node* places = Find("Monster");
    for (size_t index = 0; index < places->ChildCount(); ++index) {
        engine::Node* place = places->Child(index);
        const bool isThere = index < waiting.size() && waiting[index];
        SetActive(place, isThere);
        if (isThere) ShowMonster(place, *waiting[index]);
    }
}

void TowerWnd_ChallengeLayer::ShowMonster(engine::Node* place, const Msg::TowerMonsterState& monster) {
    const auto* row = MonsterAttributeBaseManager::instance().FindOrLog(monster.Id, monster.Lv);
    SetText("Name", row ? row->MonsterName : "", place);
    SetText("Level", engine::Format("Lv{0}", monster.Lv), place);
    ShowRatio(Find<engine::Image>("Hp", place), monster.Hp, 100);
    mMonsters.push_back(CreateUnit(static_cast<uint32_t>(monster.Id), Find("Scaler", place), 0,
                                   ECreateUnitType::CreateTeam, "idle_atk"));
}

void TowerWnd_ChallengeLayer::RefreshTeam() {
    const auto& team = Tower().DisplayList();
    const engine::Node* places = Find("UnitView");
    for (size_t index = 0; index < places->ChildCount(); ++index) {
        const int64_t member = index < team.size() ? team[index] : RetinueController::kNobody;
        engine::Node* cell = places->Child(index);
        mTeam.Of(cell).RefreshData(IsPlayer(member) ? RetinueController::kPlayer : member);
        ShowLineUpState(cell, member ? std::optional(TowerState(member)) : std::nullopt);
    }
    SetText("NowFightTips", FightingController::GetTeamnFightingVal(team));
}

void TowerWnd_ChallengeLayer::CountDown() {
    const int64_t end = Tower().Info().ResetTime;
    SetActive("Time", end > HeartBeatController::MSecond());
    if (end > HeartBeatController::MSecond())
        CountDownTo(
            Find<engine::Text>("Text", Find("Time")), end, [] { Tower().ReqDailyTowerInfo(); }, &TimeToReset);
}

// Opens or closes the list of rewards. Hides the monsters' figures while it is open: they would cover it.
void TowerWnd_ChallengeLayer::OpenQuickRewards(bool open) {
    SetActive("TowerRewardTipsWnd", open);
    SetActive("Monster", !open);
}

void TowerWnd_ChallengeLayer::ShowQuickRewards() {
    OpenQuickRewards(true);
    mQuickRewards.Fill(DailyTowerBaseManager::instance().Rows(),
                       [this](engine::Node* cell, const DailyTowerBase& layer) {
                           SetText("Name", layer.name, cell);
                           mQuickBoxes.In(Find("Items", cell)).Show(RewardsOf(layer.quickReward));
                       });
}

// ---- Fighting, and beginning the tower anew

void TowerWnd_ChallengeLayer::Fight() {
    // A player in a team may not fight: if the team set out, he would be torn out of the fight.
    if (!Game::Get<TeamController>().CheckAlone()) return;
    const auto play = [this] {
        constexpr int kNobodyLeft = 941;
        const bool isAnybody = std::ranges::any_of(
            Tower().DisplayList(), [](int64_t member) { return member && !TowerState(member).isFallen; });
        if (!isAnybody) return TipsWnd::ShowText(kNobodyLeft);
        mPlay.SendAwaiting<L2C_DailyTowerPlayCommand>([] { Tower().ReqDailyTowerPlay(false); });
    };
    AskAboutGap(
        Tower().DisplayList(), [] { Game::WindowsMgr().ShowWindow<Tower_Follow>(); }, play);
}

// Begins the tower anew if the player confirms: the layers that were climbed today are lost.
void TowerWnd_ChallengeLayer::AskForReset() {
    constexpr const char* kAsk = "重置后队伍恢复如初，从第1层重新开始，每天只能重置一次。确定重置吗？";
    if (!Tower().Info().CanReset) return;
    MessageBoxWnd::ShowMsgBox(EStyle::All, kAsk, [this] {
        mReset.SendAwaiting<L2C_DailyTowerResetCommand>([] { Tower().ReqDailyTowerReset(); });
    });
}

void TowerWnd_ChallengeLayer::AskForQuickFight() {
    constexpr int kAsk = 958;
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kAsk, QuickLayers()), [this] {
        mPlay.SendAwaiting<L2C_DailyTowerPlayCommand>([] { Tower().ReqDailyTowerPlay(true); });
    });
}

}  // namespace VurHotfixRunTime
