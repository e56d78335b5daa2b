#include "features/modes/mystery/MysteryWnd_Info.h"

#include "features/dungeons/ChapterController.h"
#include "features/dungeons/ChapterEvent.h"
#include "features/dungeons/EntryCost.h"
#include "protocol/Chapter.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Chapters.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<MysteryWnd_Info, WindowBase>();

namespace {

constexpr int kFloor = 515;  // id of a text
ChapterController& Chapters() { return Game::Get<ChapterController>(); }

std::vector<int> Stages(int first, int last) {
    std::vector<int> stages;
    for (int stage = first; stage <= last; ++stage) stages.push_back(stage);
    return stages;
}

const std::vector<RewardBase::ItemData>& RewardsOf(const BattleBase& floor) {
    static const std::vector<RewardBase::ItemData> sNone;
    const auto* reward = RewardBaseManager::instance().FindOrLog(floor.reward);
    return reward ? reward->CommonItems.data : sNone;
}

}  // namespace

std::string MysteryWnd_Info::NumberToChinese(int number) {
    constexpr const char* kDigits[]{"零", "壹", "贰", "叁", "肆", "伍", "陆", "柒", "捌", "玖"};
    constexpr const char* kPlaces[]{"", "拾", "佰", "仟", "万", "拾", "佰"};
    const std::string digits = std::to_string(std::max(number, 0));
    std::string text = kDigits[digits.front() - '0'];
    if (digits.size() <= std::size(kPlaces)) text += kPlaces[digits.size() - 1];
    const int rest = digits.size() > 1 ? std::atoi(digits.c_str() + 1) : 0;
    return rest > 0 ? text + NumberToChinese(rest) : text;
}

void MysteryWnd_Info::AfterInit() {
    mPhaseTags.emplace(Find("Phase"), [this](auto&) { OnPhase(mPhaseTags->GetSelectTagIndex()); });
    mFloors.Use(Find("MysteryView"));
    mRewards = ItemBoxes(Find("Content", Find("ItemView")), Find("ItemInfo"));
    mTickets[0].Use(Find("TicketCost"));
    mTickets[1].Use(Find("TiliCost"));
    engine::Node* preview = Find("TowerRewardTipsWnd");
    mPreview.Use(Find("Content", preview), Find("FloorReward", preview));
    RegisterEventClick("Preview", [this] { ShowTips(true); });
    OnPressOutside(Find("Bg", preview), [this] { ShowTips(false); });
    RegisterEventClick(Find("Button_Close", preview), [this] { ShowTips(false); });
    RegisterEventClick("GoOntBtn", [this] { OnFight(); });
    RegisterEventClick("RestartBtn", [this] { Restart(); });
}

void MysteryWnd_Info::AfterShow() {
    Listen<ChapterEvent::MysteryResetEvent>(&MysteryWnd_Info::Refresh);
    Listen<ChapterEvent::CheckPointInfoEvent>(&MysteryWnd_Info::Refresh);
    ShowTips(false);
    mMysteryBase = Chapters().MysteryBase;
    if (!mMysteryBase) return Logger::LogError("MysteryBase is null ");
    Refresh();
}

void MysteryWnd_Info::BeforeClose() {
    mRewards.Clear();
    mPreviewRewards.Clear();
}

const BattleBase* MysteryWnd_Info::Floor(int stage) const {
    const auto& floors = mMysteryBase->LevelID.id;
    if (stage < 0 || stage >= std::ssize(floors)) return nullptr;
    return BattleBaseManager::instance().FindOrLog(floors[static_cast<size_t>(stage)]);
}

// Shows the next floor; once all floors are cleared, the first floor again.
void MysteryWnd_Info::Refresh() {
    Chapters().SetMysteryBase(*mMysteryBase);
    if (Chapters().Tier >= std::ssize(mMysteryBase->LevelID.id)) Chapters().Tier = 0;
    ShowRecord();
    if (const BattleBase* floor = Floor(Chapters().Tier)) ShowFloor(*floor);
    ShowWays();
    RefreshPhase();
}

void MysteryWnd_Info::ShowRecord() {
    constexpr int kNone = 31060, kBest = 31061;
    const auto record = Chapters().GetSecretStatus(mMysteryBase->id);
    SetText("MysteryNum", mMysteryBase->name);
    SetText("TimeText", record && record->BestLevel > 0
                            ? CommonHelper::Format(kBest, record->BestLevel, Utility::TimeStrBySecond(record->Time))
                            : CommonHelper::GetTranslate(kNone));
}

void MysteryWnd_Info::ShowFloor(const BattleBase& floor) {
    const int count = floor.mission.Num;
    SetText("MissionText",
            mMysteryBase->mission.Num == 1 ? floor.missionDesc : engine::Format("{0} X{1}", floor.missionDesc, count));
    SetText("FightText", floor.fightingTips);
    mRewards.Show(RewardsOf(floor));
    const auto& costs = floor.cost.cost;
    for (size_t ticket = 0; ticket < mTickets.size(); ++ticket)
        ticket < costs.size() ? mTickets[ticket].Show(costs[ticket].Id, costs[ticket].Num) : mTickets[ticket].Hide();
}

void MysteryWnd_Info::ShowWays() {
    constexpr int kBegin = 699, kGoOn = 700;
    const bool hasBegun = Chapters().ChallengeTier > 1;
    SetActive("RestartBtn", hasBegun);
    SetActive("GoOntBtn", Floor(Chapters().ChallengeTier - 1) != nullptr);
    SetText("Text", CommonHelper::GetTranslate(hasBegun ? kGoOn : kBegin), Find("GoOntBtn"));
}

// ---- The floors

// Shows the current phase. A realm without phases counts as a single one.
void MysteryWnd_Info::RefreshPhase() {
    const int last = static_cast<int>(mMysteryBase->LevelID.id.size()) - 1;
    m_Phases.clear();
    if (const auto* chapter = ChapterBaseManager::instance().Find(mMysteryBase->chapterId))
        for (const auto& range : chapter->divide.Index)
            m_Phases.push_back({range.StartIndex, std::min(range.EndIndex, last)});
    if (m_Phases.empty()) m_Phases.push_back({0, last});

    const int next = Chapters().ChallengeTier - 1, count = std::min<int>(std::ssize(m_Phases), mPhaseTags->Count());
    int now = 0;
    while (now < count - 1 && m_Phases[static_cast<size_t>(now)].EndStageIndex < next) ++now;
    SetActive("ListTExt", count < 2);
    for (int phase = 0; phase < mPhaseTags->Count(); ++phase) {
        SetActive(mPhaseTags->Get(phase), count > 1 && phase < count);
        SetActive("Now", phase == now, mPhaseTags->Get(phase));
    }
    OnPhase(now);
}

// Shows a phase's floors, counted from 1 in each phase. The last floor has a boss.
void MysteryWnd_Info::OnPhase(int phase) {
    if (phase < 0 || phase >= std::ssize(m_Phases)) return;
    const auto [start, end] = m_Phases[static_cast<size_t>(phase)];
    mPhaseTags->Select(phase);
    Chapters().StartStageIndex = start;
    Chapters().EndStageIndex = end;
    const int next = Chapters().ChallengeTier - 1;
    mFloors.Fill(Stages(start, end), std::identity(),
                 [=, this, first = start, last = end](engine::Node* row, int stage) {
                     SetText("NumText", CommonHelper::Format(kFloor, NumberToChinese(stage - first + 1)), row);
                     SetActive("LockBg", stage > next, row);
                     SetActive("SelectBg", stage == next, row);
                     SetActive("Passed", stage < next, row);
                     SetActive("Boss", stage == last, row);
                 });
}

void MysteryWnd_Info::ShowTips(bool isShown) {
    SetActive("TowerRewardTipsWnd", isShown);
    if (!isShown || !mMysteryBase) return;
    mPreview.Fill(Stages(0, static_cast<int>(mMysteryBase->LevelID.id.size()) - 1),
                  [this](engine::Node* row, int stage) {
                      const BattleBase* floor = Floor(stage);
                      if (!floor) return;
                      SetText("NumText", CommonHelper::Format(kFloor, stage + 1), row);
                      SetText("Text", floor->name, row);
                      mPreviewRewards.In(Find("ItemList", row), Find("Item", row)).Show(RewardsOf(*floor));
                  });
}

// ---- Entering the realm, and starting it over

void MysteryWnd_Info::OnFight() {
    const BattleBase* floor = Floor(Chapters().ChallengeTier - 1);
    if (floor) WithEntryCost(*floor, [realm = mMysteryBase->id] { Chapters().OnCheckPointStart(realm); });
}

void MysteryWnd_Info::Restart() {
    constexpr int kQuestion = 640;
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kQuestion),
                              [realm = mMysteryBase->id] { Chapters().OnResetMijing(realm); });
}

}  // namespace VurHotfixRunTime
