#include "features/guild/hall/GuildDevoteWnd.h"

#include <numeric>

#include "features/guild/hall/GuildController.h"
#include "features/guild/hall/GuildHelper.h"
#include "features/guild/hall/GuildWndEvent.h"
#include "protocol/GuildCommands.h"
#include "tables/catalogue/Guild.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/boxes/HeldQuestion.h"
#include "ui/framework/TabPage.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<GuildDevoteWnd, WindowBase>();
const TabPage sPage{"GuildDevoteWnd", "BuildingCreateGuildWnd", 1};

constexpr int kIdle = 45, kGiven = 46;  // ids of effects

GuildController& Guilds() { return Game::Get<GuildController>(); }

int MostDonations() {
    constexpr int kMost = 38;
    return CommonHelper::GetNumber(kMost, 0);
}
bool MayDonate() {
    const auto donations = Guilds().GetGuildCBInfo();
    return donations && donations->GcbCount < MostDonations();
}

// Returns the current price of this way to donate; null if the tables do not know it.
const GuildContributionBase::CostItem* CostOf(const Msg::CbGroupInfo& way) {
    const auto* row = GuildContributionBaseManager::instance().Find(way.Id);
    const bool isKnown = row && way.Index >= 0 && way.Index < std::ssize(row->levelCostItem.data);
    return isKnown ? &row->levelCostItem.data[static_cast<size_t>(way.Index)] : nullptr;
}

}  // namespace

void GuildDevoteWnd::AfterInit() {
    mWays.Use(Find("Content"), Find("DevoteItem"));
    mEffects = AddComponent<WndPlayEffectComponent>();
}

void GuildDevoteWnd::AfterShow() {
    Listen<GuildWndEvent::GuildInfo>(&GuildDevoteWnd::RefreshUI);
    Listen<GuildWndEvent::GuildBaseInfo>(&GuildDevoteWnd::OnLvUp);
    Listen<GuildWndEvent::GUildContribute>(&GuildDevoteWnd::OnUpdateDevote);
    Listen<OwnedEvent>(&GuildDevoteWnd::RefreshUI);
    RefreshUI();
    for (int place = 0; place < mWays.Count(); ++place) mEffects->PlayEffect(kIdle, Find("Effect", mWays.Of(place)));
}

void GuildDevoteWnd::RefreshUI() {
    RefreshGuild();
    const auto donations = Guilds().GetGuildCBInfo();
    if (!donations) return;
    SetText("BuildNumText", engine::Format("{0}/{1}", donations->GcbCount, MostDonations()));
    std::vector<int> places(donations->CbInfo.size());
    std::iota(places.begin(), places.end(), 0);
    mWays.Fill(places, [this](engine::Node* cell, int place) { ShowWay(cell, place); });
}

void GuildDevoteWnd::RefreshGuild() {
    constexpr int kLevel = 409;
    const auto guild = Guilds().GetGuildInfo();
    if (!guild) return;
    SetPicture("Flag", "GuildFlag", GuildHelper::GuildSmallIcon(guild->GuildLogo));
    SetText("GuildRank_Num", CommonHelper::Format(kLevel, guild->GuildLevel));
    GuildHelper::ShowExperience(Find("Exp"), *guild);
}

void GuildDevoteWnd::ShowWay(engine::Node* cell, int place) {
    constexpr int kExperience = 537, kContribution = 643;
    const auto& way = *Guilds().GetGuildCBInfo()->CbInfo[static_cast<size_t>(place)];
    const auto* cost = CostOf(way);
    if (!cost) return SetActive(cell, false);
    const auto& row = *GuildContributionBaseManager::instance().Find(way.Id);
    SetText("NameText", CommonHelper::GetTranslate(cost->Name), cell);
    SetText("ExpGetText", CommonHelper::Format(kExperience, row.exp), cell);
    SetText("ContriText", CommonHelper::Format(kContribution, row.contribute.Num), cell);
    SetText("BuildText", way.Count, cell);
    CostLine& line = mCosts[place];
    line.Use(Find("Cost", cell));
    line.Show(cost->ID, cost->Num);
    SetActive("Cannot", !line.IsEnough() || !MayDonate(), cell);
    RegisterEventClick(Find("Button_Sure", cell), [this, place] { OnDevoteSure(place); });
}

void GuildDevoteWnd::OnDevoteSure(int place) {
    constexpr int kQuestion = 272;
    if (!mDonating.CheckReady()) return;  // the last donation is unanswered: another would not be sent
    const auto donations = Guilds().GetGuildCBInfo();
    const auto way = donations ? Records::At(donations->CbInfo, place) : nullptr;
    const auto* cost = way ? CostOf(*way) : nullptr;
    if (!cost) return;  // this way to donate is no longer offered
    const auto* item = ItemBaseManager::instance().Find(cost->ID);
    mQuestion = HoldQuestion(CommonHelper::Format(kQuestion, item ? item->name : ""), [this, place] { Devote(place); });
}

void GuildDevoteWnd::Devote(int place) {
    constexpr int kTooPoor = 273, kTooOften = 274;
    if (!MayDonate()) return TipsWnd::ShowText(kTooOften);
    if (!mCosts[place].IsEnough()) return TipsWnd::ShowText(kTooPoor);
    mDonating.SendAwaiting<L2C_GuildMsgModify>([&] {
        Guilds().ReqGuildContribute(place);
        engine::Node* where = Find("Effect", mWays.Of(place));
        mEffects->PlayEffect(kGiven, where, [this, where](auto*) { mEffects->PlayEffect(kIdle, where); });
    });
}

void GuildDevoteWnd::OnUpdateDevote() {
    constexpr int kDonated = 583;
    TipsWnd::ShowText(kDonated);
    RefreshUI();
}

void GuildDevoteWnd::OnLvUp(const GuildWndEvent::GuildBaseInfo& event) {
    constexpr int kRisen = 30009;
    if (event.IsLvUp) TipsWnd::ShowText(kRisen);
    RefreshGuild();
}

}  // namespace VurHotfixRunTime
