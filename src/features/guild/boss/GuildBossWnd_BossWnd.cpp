#include "features/guild/boss/GuildBossWnd_BossWnd.h"

#include "features/followers/lineup/BattleTeam.h"
#include "features/guild/boss/BossRanks.h"
#include "features/guild/boss/GuildBossController.h"
#include "features/guild/hall/GuildController.h"
#include "protocol/Guild.h"
#include "protocol/GuildBoss.h"
#include "rules/Rules.h"
#include "tables/catalogue/Guild.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Tasks.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<GuildBossWnd_BossWnd, WindowBase>();
GuildBossController& Boss() { return Game::Get<GuildBossController>(); }

void ShowReward(ItemBoxes& boxes, int reward) {
    if (const auto* row = RewardBaseManager::instance().FindOrLog(reward)) boxes.Show(row->CommonItems.data);
}

std::string Hours() {
    constexpr int kModule = 23, kText = 31064;
    const auto* row = ModuleBaseManager::instance().Find(kModule);
    return row && !row->refresh.Times.empty()
               ? CommonHelper::Format(kText, row->refresh.Times.front(), row->refresh.Times.back())
               : "";
}

std::string Members() {
    const auto guild = Game::Get<GuildController>().GetGuildInfo();
    const auto* level = guild ? GuildBaseManager::instance().Find(guild->GuildLevel) : nullptr;
    return level ? engine::Format("公会成员：{0}/{1}", guild->MemberNum, level->memberSize) : "";
}

}  // namespace

void GuildBossWnd_BossWnd::AfterInit() {
    constexpr int kRules = 934;
    mPages.Use(Find("PageGrid"));
    mParticipationAwards = ItemBoxes(Find("ParticipationAwardGrid"));
    mDefeatAwards = ItemBoxes(Find("DefeatAwardGrid"));
    AddComponent<BattleTeam>();
    mPages.OnSelect([this](int64_t position) { SelectBoss(static_cast<int>(position)); });
    RegisterEventClick("ArrowLeft", [this] { mPages.Select(mPages.Selected() - 1); });
    RegisterEventClick("ArrowRight", [this] { mPages.Select(mPages.Selected() + 1); });
    RegisterEventClick("BeginBtn", [] { Boss().C2L_GuildBossStart(); });
    RegisterEventClick("DetailedRules", [this] {
        SetActive("Message", true);
        SetText("Desc_Text", CommonHelper::GetTranslate(kRules));
    });
    RegisterEventClick("bgmask", [this] { SetActive("Message", false); });
}

void GuildBossWnd_BossWnd::AfterShow() {
    Listen<GuildBossUIinfoEvent>(&GuildBossWnd_BossWnd::OnNews);
    SetActive("Message", false);
    SetText("ActivityTimeText", Hours());
    SetText("MemberText", Members());
    SetActive("Stage", Boss().GuildBossUIinfo() != nullptr);
    mIsAnswered = false;
    BossInfo();
}

void GuildBossWnd_BossWnd::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    mParticipationAwards.Clear();
    mDefeatAwards.Clear();
    mUnit = nullptr;
}

void GuildBossWnd_BossWnd::OnNews() {
    BossInfo();
    mIsAnswered = true;
}

// Shows the level that the guild has reached. Selects the boss that is fought now when the page opens, when the level
// changes and when another evening begins; otherwise the player's choice stays. After the last level, its bosses are
// shown as beaten.
void GuildBossWnd_BossWnd::BossInfo() {
    const auto info = Boss().GuildBossUIinfo();
    if (!info) return;
    const auto& levels = GuildBossBaseManager::instance();
    const auto* before = mLevel;
    const std::pair up(info->CurLevel, info->BossIndex);
    const bool isAnew = std::exchange(mCurrentBoss, up) > up;
    mLevel = levels.Find(info->CurLevel);
    mIsFinish = !mLevel;
    if (mIsFinish) mLevel = levels.FindOrLog(info->CurLevel - 1);
    SetActive("Stage", mLevel != nullptr);
    SetActive("BeginBtn", !mIsFinish);
    SetText("NumText", info->LeftCount);
    if (!mLevel) return;
    SetText("Level", BossLevel(mLevel->id));
    mPages.Fill(mLevel->Monster.monsterInfo, [](engine::Node*, const auto&) {});
    const bool stays = mIsAnswered && !isAnew && mLevel == before && mPages.Selected() != Rows::kNone;
    mPages.Select(stays ? mPages.Selected() : mIsFinish ? BossCount() - 1 : info->BossIndex);
}

int GuildBossWnd_BossWnd::BossCount() const { return static_cast<int>(mLevel->Monster.monsterInfo.size()); }

// Returns a boss's health, 0 to 1. Bosses before the current one are beaten, later ones unhurt.
float GuildBossWnd_BossWnd::HealthOf(int position) const {
    const auto& info = *Boss().GuildBossUIinfo();
    if (mIsFinish || position < info.BossIndex) return 0;
    if (position > info.BossIndex) return 1;
    return info.BossMaxHp > 0 ? static_cast<float>(info.BossHp) / static_cast<float>(info.BossMaxHp) : 0;
}

void GuildBossWnd_BossWnd::SelectBoss(int position) {
    const auto place = static_cast<size_t>(position);
    if (place >= mLevel->Monster.monsterInfo.size()) return;
    SetActive("ArrowLeft", position > 0);
    SetActive("ArrowRight", position < BossCount() - 1);
    const int kind = mLevel->Monster.monsterInfo[place].MonsterId;
    if (mUnit && kind != mKind) DestroyUnit(std::exchange(mUnit, nullptr));
    mKind = kind;
    const auto* unit = UnitBaseManager::instance().FindOrLog(kind);
    if (!unit) return;
    if (!mUnit)
        mUnit = CreateUnit(static_cast<uint32_t>(kind), Find("Scaler"), 0, ECreateUnitType::Invalid, "idle_atk");

    const auto& levels = mLevel->bossLv.Lv;
    SetText("BossNameText", engine::Format("Lv{0}. {1}", place < levels.size() ? levels[place] : 0, unit->Name));
    const float health = HealthOf(position);
    auto* bar = Find<engine::Slider>("Slider_Hp");
    ShowRatio(bar, health, 1);
    SetText("Text", Rules::WholePercent(health), bar->node());
    ShowReward(mParticipationAwards, mLevel->attendReward);
    const auto& rewards = mLevel->killReward.RewardID;
    if (place < rewards.size()) ShowReward(mDefeatAwards, rewards[place]);
}

}  // namespace VurHotfixRunTime
