#include "features/modes/elite/BossWnd.h"

#include "features/modes/elite/BossMessageWnd.h"
#include "features/modes/elite/EliteBossController.h"
#include "features/modes/elite/EliteBossEvent.h"
#include "features/remind/RemindController.h"
#include "protocol/EliteBossCommands.h"
#include "rules/KnownItem.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<BossWnd, WindowBase>();
static const HubButton sButton{{.name = "Button_Boss",
                                .press = [] { OpenWindow("BossWnd"); },
                                .unlock = {{ClientBuildingType::Boss}},
                                .reminder = Build_Bubble::Boss}};

namespace {

EliteBossController& Bosses() { return Game::Get<EliteBossController>(); }

template <class Manager>
const auto* FindRow(const char* table, int id) {
    const auto* row = Manager::instance().Find(id);
    if (!row) Logger::LogErrorFormat("can not find {0} ID:{1}", table, id);
    return row;
}

std::string TimeLeft(int64_t seconds) {
    constexpr int kMinutes = 31056, kLastMinute = 31057;
    return seconds < 60 ? CommonHelper::GetTranslate(kLastMinute) : CommonHelper::Format(kMinutes, seconds / 60);
}

}  // namespace

void BossWnd::AfterInit() {
    mBossItems.Use(Find("List"));
    mBell.Use(Find("Bell"));
    RegisterEventClick("bgmask", [this] { Close(); });
    RegisterEventClick("Button_Close", [this] { Close(); });
    RegisterEventClick("Button_Call", [this] { Call(); });
}

void BossWnd::AfterShow() {
    Listen<EliteBossEvent::EliteBossInfoUpdateEvent>(&BossWnd::Refresh);
    Listen<EliteBossEvent::EliteBossCallEvent>(&BossWnd::Refresh);
    Listen<OwnedEvent>(&BossWnd::ShowBell);
    mBell.Show(KnownItem::Bell, 1);
    Refresh();
    Bosses().ReqEliteBossInfo();
    Game::Get<RemindController>().EnterBubble(Build_Bubble::Boss);
}

void BossWnd::BeforeClose() { mRewards.clear(); }

void BossWnd::Refresh() {
    mRewards.clear();
    mBossItems.Fill(Bosses().EliteBossInfos(),
                    [this](engine::Node* card, const Msg::EliteBossInfo& slot) { ShowSlot(card, slot); });
    for (int slot = 0; slot < mBossItems.Count(); ++slot)
        RegisterEventClick(Find("Button_Fight", mBossItems.Of(slot)), [this, slot] { Challenge(slot); });
    SetText("ChallengesNumber", engine::Format("{0}/{1}", Bosses().Count(), EliteBossController::kMostFights));
    ShowBell();
}

void BossWnd::ShowSlot(engine::Node* card, const Msg::EliteBossInfo& slot) {
    const bool isEmpty = EliteBossController::IsNull(slot);
    SetActive("BossInfo", !isEmpty, card);
    SetActive("GetBoss", isEmpty, card);
    if (isEmpty) return;
    CountDownTo(Find<engine::Text>("TimeText", card), slot.DeleteTime, {}, TimeLeft);
    if (const auto* boss = FindRow<BossBaseManager>("BossBaseManager", slot.BossId)) ShowBoss(card, *boss);
}

void BossWnd::ShowBoss(engine::Node* card, const ::BossBase& boss) {
    RegisterEventClick(Find("Info", card), [&boss] { Game::WindowsMgr().ShowWindow<BossMessageWnd>(&boss); });
    const auto* battle = FindRow<BattleBaseManager>("BattleBaseManager", boss.mission);
    if (!battle) return;
    SetIcon("Icon", EIconType::Unit, boss.bossIcon, card);
    SetText("NameText", boss.name, card);
    SetText("LevelText", engine::Format("Lv.{0}", battle->monsterLv), card);
    SetText("FightText", battle->fightingTips, card);
    if (const auto* reward = FindRow<RewardBaseManager>("RewardBaseManager", battle->reward))
        mRewards.emplace_back(Find("RewardList", card)).Show(reward->CommonItems.data);
}

void BossWnd::ShowBell() { UIHelper::GreyImage(Find<engine::Image>("Button_Call"), !mBell.IsEnough()); }

// ---- Fighting and calling bosses

void BossWnd::Challenge(int slot) {
    const auto info = Records::At(Bosses().EliteBossInfos(), slot);
    if (info && !EliteBossController::IsNull(*info))
        mChallenge.SendAwaiting<L2C_EliteBossChallenge>([&] { Bosses().ReqEliteBossChallenge(slot); });
}

void BossWnd::Call() {
    constexpr int kReplace = 686, kNoBell = 50;
    const auto slot = Bosses().NullEliteBoss();
    const auto call = [this] { mCall.Press([&] { Bosses().ReqEliteBossCall(); }); };
    if (!mBell.IsEnough()) return TipsWnd::ShowText(kNoBell);
    if (!slot) return;
    if (EliteBossController::IsNull(*slot)) return call();
    if (const auto* boss = BossBaseManager::instance().Find(slot->BossId))
        MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kReplace, boss->name), call);
}

}  // namespace VurHotfixRunTime
