#include "features/arena/arena/ArenaPkWnd.h"

#include "clock/HeartBeatController.h"
#include "features/arena/arena/ArenaUIController.h"
#include "features/character/CharacterDataController.h"
#include "features/followers/lineup/Embattle.h"
#include "features/remind/RemindController.h"
#include "protocol/ArenaCommands.h"
#include "protocol/ArenaUI.h"
#include "protocol/CreateRole.h"
#include "rules/KnownItem.h"
#include "rules/Rules.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "ui/Window.h"
#include "ui/people/RankRow.h"
#include "ui/shared/OpenWindow.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<ArenaPkWnd, WindowBase>();

namespace {

constexpr int kMostForSale = 43, kPrices = 44, kPause = 45;  // rows of MessyBase

ArenaUIController& Arena() { return Game::Get<ArenaUIController>(); }

void EditTeam() { OpenWindow("ArenaFollowWnd"); }

// Returns the prices of the extra fights of a day: of the first, of the second, and so on.
std::vector<Plays::Price> Prices() {
    std::vector<Plays::Price> prices;
    for (const auto& [number, price] : ParsePairs(CommonHelper::GetMessyBase(kPrices)))
        prices.push_back({KnownItem::Gold, price});
    return prices;
}

Plays PlaysLeftToday() {
    const auto& info = Arena().Info();
    const int forSale = CommonHelper::GetNumber(kMostForSale, info.PlayCount);
    return {.left = info.FreeCount,
            .most = 5,
            .bought = forSale - info.PlayCount,
            .forSale = forSale,
            .prices = Prices(),
            .questions = {557},
            .count = 210,
            .none = 682,
            .soldOut = 559,
            .poor = 137,
            .buy = [] { Arena().ReqArenaBuyFreeCount(); }};
}

}  // namespace

void ArenaPkWnd::AfterInit() {
    mOpponents.Use(Find("PlayerView"), Find("PlayerInfo"));
    mPlays.Use(Find<engine::Text>("Frequency"), Find("AddNumBtn"), &PlaysLeftToday);
    RegisterEventClick("ChangeFollowBtn", &EditTeam);
    RegisterEventClick("HistoryBtn", [] { Arena().ReqArenaReport(); });
    RegisterEventClick("Button_Refresh", [this] { OnChangePlayer(); });
}

void ArenaPkWnd::AfterShow() {
    Listen<ArenaWndEvent::ArenaSelfInfoEvent>(&ArenaPkWnd::RefreshAll);
    Listen<ArenaWndEvent::ArenaCountEvent>(&ArenaPkWnd::RefreshSelfInfo);
    Listen<ArenaWndEvent::ArenaDisplaySetEvent>(&ArenaPkWnd::RefreshAll);
    Listen<ArenaWndEvent::ArenaChangeEvent>(&ArenaPkWnd::RefreshAll);
    Listen<ArenaWndEvent::ArenaReportEvent>(&ArenaPkWnd::ShowReport);
    Listen<OwnedEvent>(&ArenaPkWnd::RefreshPrestige);
    RefreshAll();
    ShowPause();
    Arena().ReqArenaSelfInfo();  // other players' fights may have changed the player's rank
}

void ArenaPkWnd::BeforeClose() {
    mTeam.Dispose();
    mOthers.Dispose();
}

// ---- What the window shows

void ArenaPkWnd::RefreshAll() {
    RefreshSelfInfo();
    RefreshFollowTeam();
    RefreshRankPlayer();
}

void ArenaPkWnd::RefreshSelfInfo() {
    const auto& info = Arena().Info();
    const auto self = Game::Get<CharacterDataController>().CharacterData();
    if (self) PersonCell::Show(Find("Person", Find("AvatarInfo")), PersonInfo::Of(*self));
    RefreshPrestige();
    SetText("FightNum", info.FightVal);
    ShowRank(Find("AvatarInfo"), ArenaUIController::IsRanked(info.RankNum) ? info.RankNum : RankRow::kNone);
    mPlays.Refresh();
    // Clears the red dot: the player sees the arena now.
    Game::Get<RemindController>().CloseSign(Build_Bubble::Arena, Build_Child::Subset_0);
}

void ArenaPkWnd::RefreshPrestige() {
    constexpr int kAmount = 565;
    SetText("Prestige", CommonHelper::Format(kAmount, Rules::CountOwned(KnownItem::Prestige)));
}

void ArenaPkWnd::RefreshFollowTeam() {
    const auto& team = Arena().Info().Displays;
    const auto& places = Find("UnitView", Find("Team"))->Children();
    for (size_t place = 0; place < places.size(); ++place)
        mTeam.Of(places[place].get()).RefreshData(place < team.size() ? team[place] : 0);
}

void ArenaPkWnd::RefreshRankPlayer() {
    mOpponents.Fill(Arena().Info().RkPlayer, &Msg::RankedPlayer::PId,
                    [this](engine::Node* row, const Msg::RankedPlayer& opponent) { ShowOpponent(row, opponent); });
}

// Shows the opponent's portrait, with his followers beside it.
void ArenaPkWnd::ShowOpponent(engine::Node* row, const Msg::RankedPlayer& opponent) {
    constexpr int kPlace = 564;
    PersonCell::Show(row, PersonInfo::Of(opponent));
    SetText("FightNum", opponent.FightVal, row);
    SetText("RankNum", CommonHelper::Format(kPlace, opponent.RankNum), row);
    std::vector<const RetinueBase*> followers;
    for (const int unit : opponent.RoleId)
        if (const auto* follower = RetinueBaseManager::instance().Find(unit)) followers.push_back(follower);
    const auto& places = Find("UnitView", row)->Children();
    for (size_t place = 0; place < places.size(); ++place) {
        const bool isThere = place < followers.size();
        SetActive(places[place].get(), isThere);
        if (!isThere) continue;
        const RetinueBase& follower = *followers[place];
        mOthers.Of(places[place].get()).ShowFollower({.skin = SkinOf(follower.unitId), .rare = follower.Rare});
        SetText("Level", "", places[place].get());
    }
    RegisterEventClick(Find("Button_Fight", row), [this, id = opponent.PId] { Challenge(id); });
}

void ArenaPkWnd::ShowReport() { OpenWindow("ArenaFightTipsWnd"); }

void ArenaPkWnd::ShowPause() {
    constexpr int kSecondsLeft = 558;
    const bool isPause = mNextChange > HeartBeatController::MSecond();
    SetActive("Button_Refresh", !isPause);
    SetActive("CountDownObj", isPause);
    if (isPause)
        CountDownTo(
            Find<engine::Text>("CountDown"), mNextChange, [this] { ShowPause(); },
            [](int64_t left) { return CommonHelper::Format(kSecondsLeft, left); });
}

// ---- Asking for other opponents, and fighting

void ArenaPkWnd::OnChangePlayer() {
    Arena().ReqArenaChange();
    mNextChange = HeartBeatController::MSecond() + CommonHelper::GetNumber(kPause, 0) * int64_t{1000};
    ShowPause();
}

void ArenaPkWnd::Challenge(int64_t opponent) {
    if (!mPlays.Check()) return;
    AskAboutGap(Arena().Info().Displays, &EditTeam,
                [=, this] { mStart.SendAwaiting<L2C_ArenaStart>([=] { Arena().ReqArenaStart(opponent); }); });
}

}  // namespace VurHotfixRunTime
