// Module 57: the guilds' war for the chapters. Every day they bid, wait, and fight in the evening; who holds a chapter
// taxes what others earn there.
#include "practice/GuildWar.h"

#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Group.h"
#include "practice/Guilds.h"
#include "practice/Lists.h"
#include "practice/Mails.h"
#include "practice/Moments.h"
#include "practice/Neighbours.h"
#include "practice/Orders.h"
#include "practice/fight/Recording.h"
#include "practice/run/Party.h"
#include "protocol/CreateRole.h"
#include "protocol/Guild.h"
#include "protocol/GuildWarCommands.h"
#include "protocol/Retinue.h"
#include "protocol/SceneCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Guild.h"
#include "tables/catalogue/Tasks.h"

namespace practice {

namespace {

using Msg::GuildPosition;

constexpr int kSucceeded = 1, kFailed = 2;  // DeclareState of a bid
constexpr int kLatest = 1, kBefore = 2;     // tags of the reports: the latest fights, and those before them
constexpr int kContested = 2;               // the chapter that the neighbours' guilds fight for

// Refuses a request whose condition does not hold. The handlers below rely on Refuse() not
// returning: what follows a Require() may take its condition as given.
void Require(bool isTrue, ErrorCode code = ErrorCode::Fail) {
    if (!isTrue) Refuse(code);
}

// One day of war, in the same unit as Now(). It runs from one end hour to the next, so it begins
// on the evening of the day before.
struct Day {
    int64_t begins, bidsEnd, ends;
};
// Both hours come from the refresh times of modules 26 and 25. If these were 20 and 22, a day
// would begin at 22:00, take bids until 19:00 the next day, one hour before the fights, and end at
// 22:00.
Day Today() {
    constexpr int kFights = 26, kEnd = 25;
    const auto hour = [](int module) {
        return Need(ModuleBaseManager::instance().Find(module)).refresh.Times.front() * kHour;
    };
    // At the very moment of the end the comparison is already false, so the next day counts and
    // `ends` lies after Now().
    const int64_t end = Now() / kDay * kDay + hour(kEnd), ends = Now() < end ? end : end + kDay;
    return {ends - kDay, ends - hour(kEnd) + hour(kFights) - kHour, ends};
}

// ---- The guilds

struct Army : Group {
    using Group::Group;
    // The guild's own record of the war: its coffers, its chapter, its bid and the limits of its
    // current day. A DeclareWarEt of 0 marks a guild that has not entered the war yet.
    Msg::L2C_GuildWarInfo& War() const { return State<Msg::L2C_GuildWarInfo>(); }
    Msg::DeclarePriceListInfo& Bid() const { return State<Msg::DeclarePriceListInfo>(); }
    // Returns the member who paid a part of the bid himself (PlayerId), and how much (Contribution).
    Msg::GuildMember& Payer() const { return State<Msg::GuildMember>(); }
    Msg::L2C_GuildWarActionList& Report(int tag) const { return State<Msg::L2C_GuildWarActionList>(tag); }
    // Keeps each fight's commands under a key made of tag and number: fight 7 of the older reports
    // has 207. Numbers have to stay below 100, or the keys of one tag would run into those of the
    // next.
    Msg::L2C_GuildWarAction& Recorded(int tag, int number) const {
        constexpr int kMost = 100;
        return State<Msg::L2C_GuildWarAction>(tag * kMost + number);
    }
    const Msg::L2C_GuildInfo& Info() const { return InfoOf(*this); }
    const std::string& Name() const { return Info().Guildmsg->GuildName; }
    // 0 stands for no chapter, here and in WantedChapter(), so no row of the chapter table may
    // have the id 0.
    int HeldChapter() const { return War().OccupyInfo ? War().OccupyInfo->CId : 0; }
    int WantedChapter() const { return War().DeclareWarInfo ? War().DeclareWarInfo->CId : 0; }
    GuildPosition PositionOf(const Player& player) const {
        return Need(Find(Info().MemberList, &Msg::GuildMember::PlayerId, player.id)).Position;
    }
    // Says whether all members are neighbours.
    bool IsNeighbours() const {
        // One member who is no neighbour is enough to make this false. For an empty member list it
        // is true.
        return std::ranges::all_of(Info().MemberList,
                                   [](const auto& member) { return FindNeighbour(member->PlayerId) != nullptr; });
    }
};
using Armies = std::vector<Army>;

// Records a bid but takes no money; sDeclare does that itself. The payer is cleared so that
// GiveBack() can't repay a share from an earlier bid, and a caller with a payer has to enter him
// afterwards.
void Declare(const Army& army, int chapter, int price, int64_t time) {
    army.War().DeclareWarInfo = std::make_shared<Msg::DeclareWarInfo>();
    army.War().DeclareWarInfo->CId = chapter;
    army.Bid().GuildName = army.Name();
    army.Bid().Price = price;
    army.Bid().OptTime = time;
    army.Payer() = {};
}

// Makes a fresh record, so a guild holds one chapter at most: taking a second one gives up the
// first, and the tax rate starts again at the minimum.
void Take(const Army& army, const GuildWarBase& chapter) {
    constexpr int kHours = 24;
    auto& held = army.War().OccupyInfo = std::make_shared<Msg::OccupyInfo>();
    held->CId = chapter.ID;
    held->Rate = chapter.minRate;
    // A day's earnings are 24 times the middle of the range: 100 to 200 gives 150 * 24 = 3600.
    held->Earnings = (chapter.earnings.min + chapter.earnings.max) / 2 * kHours;
}

// The amount goes into the coffers once; the members are merely told of it.
void AddMoney(const Army& army, int amount) {
    army.War().GuildMoney += amount;
    for (const auto& member : army.Info().MemberList)
        army.server.PlayerOf(member->PlayerId).Send<L2C_GuildWarAddMoney>([=](auto& push) { push.AddMoney = amount; });
}

// ---- The course of a day

const GuildWarBase& Chapter(int id) { return Need(GuildWarBaseManager::instance().Find(id)); }

// The result points into `armies`, which therefore has to outlive it and must not grow meanwhile.
// Without the test for 0, a battle outside the chapters would match the first guild that holds
// nothing.
const Army* HolderOf(const Armies& armies, int chapter) {
    if (chapter == 0) return nullptr;  // a battle outside the chapters has no holder
    const auto holder = std::ranges::find(armies, chapter, &Army::HeldChapter);
    return holder == armies.end() ? nullptr : &*holder;
}

// Returns a chapter's bidders, the highest bid first; of equal bids, the earlier one first.
std::vector<const Army*> Bidders(const Armies& armies, int chapter) {
    // These pointers, too, are good only as long as `armies` is. Bids that failed still count as
    // bids until Begin() clears them.
    std::vector<const Army*> bidders;
    for (const Army& army : armies)
        if (army.WantedChapter() == chapter) bidders.push_back(&army);
    // The negated price turns the ascending order round, while the time stays ascending. Bids of
    // 500 at 10:00, 700 at 12:00 and 700 at 11:00 come out as 700 (11:00), 700 (12:00), 500.
    std::ranges::stable_sort(bidders, {},
                             [](const Army* army) { return std::pair(-army->Bid().Price, army->Bid().OptTime); });
    return bidders;
}

// Pays a bid back: the guild's part to its coffers, the rest to the member who paid it.
void GiveBack(const Army& bidder) {
    // Of a bid of 1000 to which the president added 300, 700 go back to the coffers and 300 to him
    // by mail. This must run once for a bid, which DecideBids() ensures through ShowDeclareState.
    constexpr int kMail = 24;
    const Msg::GuildMember& payer = bidder.Payer();
    bidder.War().GuildMoney += bidder.Bid().Price - payer.Contribution;
    // Stays null if the coffers paid everything or the server doesn't find the payer; then no mail
    // is sent.
    Player* president = payer.Contribution > 0 ? bidder.server.Find(payer.PlayerId) : nullptr;
    if (president)
        SendMail(*president, kMail, {Chapter(bidder.WantedChapter()).ChapterName, std::to_string(payer.Contribution)},
                 std::vector<Goods>{{KnownItem::Copper, payer.Contribution}});
}

// Decides the bids. The best bidder may attack a chapter's holder; for a free chapter the two best fight. All others
// get their money back.
void DecideBids(const Armies& armies) {
    for (const auto& row : GuildWarBaseManager::instance().Rows()) {
        // A holder fills one of the two sides, which leaves one place for a bidder. For a free
        // chapter with bids of 900, 800 and 700, the first two succeed and 700 is paid back.
        int places = HolderOf(armies, row.ID) ? 1 : 2;
        for (const Army* bidder : Bidders(armies, row.ID)) {
            auto& war = bidder->War();
            // Marks the bid as decided and skips it if it was so before. AllArmies() comes here at
            // each call after the end of the bids, and without this mark a loser would be repaid
            // each time.
            if (std::exchange(war.ShowDeclareState, true)) continue;
            war.DeclareState = places-- > 0 ? kSucceeded : kFailed;
            if (war.DeclareState == kFailed) GiveBack(*bidder);
        }
    }
}

// The pointers lead into the list of armies from which Pairings() was called.
struct Pairing {
    int chapter;
    const Army *attacker, *defender;  // no defender: the attacker gets the chapter without a fight
};
// Before DecideBids() has run, no bid has succeeded and the result is empty. The pairs follow the
// order of the chapter table, which is also the order of the fights.
std::vector<Pairing> Pairings(const Armies& armies) {
    std::vector<Pairing> pairings;
    for (const auto& row : GuildWarBaseManager::instance().Rows()) {
        auto bidders = Bidders(armies, row.ID);
        std::erase_if(bidders, [](const Army* army) { return army->War().DeclareState != kSucceeded; });
        if (bidders.empty()) continue;
        const Army* holder = HolderOf(armies, row.ID);
        // The holder defends if there is one, otherwise the second bidder does. A single bidder
        // for a free chapter gets no opponent.
        pairings.push_back({row.ID, bidders[0], holder ? holder : bidders.size() > 1 ? bidders[1] : nullptr});
    }
    return pairings;
}

// Returns all members of a guild, the strongest first.
std::vector<Player*> Fighters(const Army& army) {
    // Members who are not logged in are not left out: the list is built from the member list
    // alone.
    std::vector<Player*> fighters;
    for (const auto& member : army.Info().MemberList) fighters.push_back(&army.server.PlayerOf(member->PlayerId));
    std::ranges::stable_sort(fighters, std::greater(), [](Player* one) { return one->Character().FightVal; });
    return fighters;
}

std::vector<std::shared_ptr<Msg::WarActionPInfo>> Shown(const Fight::Side& team) {
    std::vector<std::shared_ptr<Msg::WarActionPInfo>> shown;
    for (const auto& unit : team) {
        auto& info = Add(shown);
        info.Uuid = unit->Uuid;
        info.UnitId = unit->UnitId;
        info.Name = unit->Name;
        info.Level = unit->Level;
        info.SkinId = unit->SkinId;
        info.NorAttr = unit->NorAttr;
    }
    return shown;
}

// Moves the latest reports to the older place. The recordings go first, because their numbers are
// read from the latest report, which is emptied at the end. Leftover recordings with higher
// numbers stay unreachable, since sReplay looks for the number in the report first.
void ForgetOldest(const Army& army) {
    for (const auto& item : army.Report(kLatest).Item)
        army.Recorded(kBefore, item->No) = army.Recorded(kLatest, item->No);
    army.Report(kBefore) = army.Report(kLatest);
    army.Report(kBefore).Tag = kBefore;
    army.Report(kLatest) = {};
}

// Lets members of both guilds fight one by one, the strongest first, until a guild has none left. Returns whether the
// attackers win.
bool LetFight(const Army& attacker, const Army& defender) {
    // Both orders are settled before the first fight and hold for the whole evening's battle.
    const auto ours = Fighters(attacker), theirs = Fighters(defender);
    const auto lineUp = [](Player& player) { return player.State<Msg::L2C_GuildWarDisplaySet>().DisplayList; };
    // Has to come before the loop, which writes new recordings over the latest ones of both
    // guilds.
    for (const Army* army : {&attacker, &defender}) ForgetOldest(*army);
    Msg::L2C_GuildWarActionList report;
    size_t own = 0, other = 0;
    // The winner stays and the loser's guild sends its next member. Each fight removes one
    // fighter, so 3 against 2 takes at most 4 fights; up to 100 members in both guilds together
    // keep the numbers within the limit of Recorded().
    while (own < ours.size() && other < theirs.size()) {
        const Fight::Side team = Team(*ours[own], lineUp(*ours[own]));
        const Fight::Side rivals = Team(*theirs[other], lineUp(*theirs[other]));
        auto& item = Add(report.Item);
        // The item has already been added, so numbers start at 1.
        item.No = static_cast<int>(report.Item.size());
        item.Info1 = Shown(team);
        item.Info2 = Shown(rivals);
        // The attacker's side comes first here, so isWon speaks for the attackers and a win sends
        // up the next defender.
        const Recording recording = RecordFight(*ours[own], team, rivals);
        item.IsWin = recording.isWon;
        recording.isWon ? ++other : ++own;
        for (const Army* army : {&attacker, &defender})
            army->Recorded(kLatest, item.No).FightAction = recording.commands;
    }
    // The attackers win if one of them is left. Without any members they lose, even against an
    // empty guild; against an empty guild they otherwise win without a fight.
    const bool isWon = own < ours.size();
    const auto guild = [](const Army& army, bool hasWon) {
        auto shown = std::make_shared<Msg::GuildWarBaseGuild>();
        shown->GuildName = army.Name();
        shown->GuildIcon = army.Info().Guildmsg->GuildLogo;
        shown->IsGWin = hasWon;
        return shown;
    };
    report.Tag = kLatest;
    report.GuildWarBaseGuild1 = guild(attacker, isWon);
    report.GuildWarBaseGuild2 = guild(defender, !isWon);
    // Both guilds get the same report, so the attackers are in the first place in the defenders'
    // copy too.
    for (const Army* army : {&attacker, &defender}) army->Report(kLatest) = report;
    return isWon;
}

// Neighbours are passed over, so mail goes to real players alone.
void TellResult(const Army& army, int chapter, bool isWon) {
    constexpr int kMail = 9;
    for (const auto& member : army.Info().MemberList)
        if (!FindNeighbour(member->PlayerId))
            SendMail(army.server.PlayerOf(member->PlayerId), kMail,
                     {Chapter(chapter).ChapterName, isWon ? "获胜" : "落败"}, std::vector<Goods>());
}

void LetFight(const Pairing& pairing) {
    const auto& [chapter, attacker, defender] = pairing;
    // Without a defender the fight is skipped and the attacker wins.
    const bool isWon = !defender || LetFight(*attacker, *defender);
    TellResult(*attacker, chapter, isWon);
    if (defender) TellResult(*defender, chapter, !isWon);
    // A beaten holder loses this chapter, but not another one that he has won this evening.
    const Army& winner = isWon ? *attacker : *defender;
    // The pairs were made before the first fight. If the holder of chapter 3 has just won chapter
    // 1, he holds 1 by now, and a defeat in 3 must not take that from him.
    if (isWon && defender && defender->HeldChapter() == chapter) defender->War().OccupyInfo = nullptr;
    // A holder who defends his chapter did not bid for it, so he is not given it anew and his tax
    // rate stays as he set it.
    if (winner.WantedChapter() == chapter) Take(winner, Chapter(chapter));
}

// Pays a guild what its chapter earned in this number of days.
void Earn(const Army& army, int64_t days) {
    // A guild without a chapter, or with no full day gone by, gets nothing and no notice.
    const auto& held = army.War().OccupyInfo;
    if (held && days > 0) AddMoney(army, held->Earnings * static_cast<int>(days));
}

// Begins a guild's new day of war. A neighbours' guild without a chapter bids at once.
void Begin(const Army& army, const Day& today) {
    // Clears the bid and its outcome, while the chapter and the coffers carry over. The new
    // DeclareWarEt tells AllArmies() that this guild has reached the current day.
    auto& war = army.War();
    war.DeclareWarInfo = nullptr;
    war.DeclareState = 0;
    war.ShowDeclareState = false;
    war.DeclareWarSt = today.begins;
    war.DeclareWarEt = today.bidsEnd;
    // The neighbours offer the lowest price allowed, dated one hour into the day. A player's guild
    // outbids them with a higher price, or with the same price in that first hour.
    if (army.IsNeighbours() && !army.HeldChapter())
        Declare(army, kContested, Chapter(kContested).cost, today.begins + kHour);
}

void EnterFirstWar(const Army& army, const Day& today) {
    constexpr int kStrong = 5;  // the level from which a neighbours' guild holds a chapter at first
    // Runs before Begin(), so that a guild which starts with a chapter doesn't bid for one as
    // well.
    if (army.IsNeighbours() && army.Info().Guildmsg->GuildLevel >= kStrong) {
        Take(army, Chapter(kContested));
        Earn(army, 1);
    }
    Begin(army, today);
}

// Returns all guilds, after all that was due since the last call: decides the bids, plays the fights (always with the
// same random numbers) and pays the chapters' earnings.
Armies AllArmies(Server& server) {
    // The handlers reach the war through this function, directly or through ArmyOf(). Nothing runs
    // on a timer here: the evening's events are made up for at the next call.
    constexpr unsigned kDice = 57;
    Armies armies;
    for (const int64_t id : server.store.Groups()) armies.emplace_back(server, id);
    const Day today = Today();
    // A new guild is set to the current day, so it has no days to catch up on and doesn't set off
    // a new day by itself.
    for (const Army& army : armies)
        if (!army.War().DeclareWarEt) EnterFirstWar(army, today);
    // A stored end of bids before the current one means that an evening has passed since the last
    // call.
    const bool isNewDay =
        std::ranges::any_of(armies, [&](const Army& army) { return army.War().DeclareWarEt < today.bidsEnd; });
    // The bids have to be decided before Pairings(), which keeps successful ones alone. On a new
    // day this also catches bids that nobody's call has decided yet.
    if (isNewDay || Now() >= today.bidsEnd) DecideBids(armies);
    if (!isNewDay) return armies;
    // Pays the day of the fights to a chapter's former holder, all later days to its new one.
    const auto daysOf = [&](const Army& army) { return (today.bidsEnd - army.War().DeclareWarEt) / kDay; };
    // After three days without a call, this pays one day to the old holder and the loop below pays
    // two to the new one. The fights are played once, however many days have passed.
    for (const Army& army : armies) Earn(army, std::min<int64_t>(daysOf(army), 1));
    WithSeed(kDice, [&] {
        for (const Pairing& pairing : Pairings(armies)) LetFight(pairing);
    });
    for (const Army& army : armies) {
        // Must come before Begin(), which resets the DeclareWarEt that daysOf() counts from.
        Earn(army, daysOf(army) - 1);
        Begin(army, today);
    }
    return armies;
}

// ---- The state of the war, line-ups, bids and taxes

Army ArmyOf(Player& player) {
    // The list is not needed, but the call is: it settles all that is due, so that callers read
    // the state of the current day.
    AllArmies(player.server);
    return {player.server, Need(GuildOf(player), ErrorCode::GuildIsNotExist).id};
}
Army ArmyLedBy(Player& player) {
    // Goes through ArmyOf(), so the president's requests also act on a settled war. Other members
    // get GuildPowerLimit.
    const Army army = ArmyOf(player);
    Require(army.PositionOf(player) == GuildPosition::GuildPresident, ErrorCode::GuildPowerLimit);
    return army;
}

// The line-up for the war starts as the player's usual team and is kept apart from it afterwards.
const InitialState<Msg::L2C_GuildWarDisplaySet> sTeam([](Player& player, Msg::L2C_GuildWarDisplaySet& team) {
    team.DisplayList = player.State<Msg::L2C_RetinueTeam>().RIds;
});

Msg::L2C_GuildWarInfo WarFor(Player& player, const Army& army) {
    // A copy, because the line-up belongs to one player while War() is shared by the whole guild.
    Msg::L2C_GuildWarInfo war = army.War();
    war.DisplayList = player.State<Msg::L2C_GuildWarDisplaySet>().DisplayList;
    return war;
}
const On<C2L_GuildWarInfo, L2C_GuildWarInfo> sInfo([](Player& player, const auto&, Msg::L2C_GuildWarInfo& reply) {
    reply = WarFor(player, ArmyOf(player));
});

Msg::L2C_GuildWarMapInfo MapOf(const Armies& armies) {
    Msg::L2C_GuildWarMapInfo map;
    for (const auto& row : GuildWarBaseManager::instance().Rows()) {
        auto& chapter = Add(map.Info);
        chapter.CId = row.ID;
        // Counts failed bids too, until the next day begins.
        chapter.DeclareWarNum = static_cast<int>(Bidders(armies, row.ID).size());
        const Army* holder = HolderOf(armies, row.ID);
        // A free chapter keeps the default rate and an empty name. Past this line OccupyInfo can't
        // be null, as HolderOf() found the guild by it.
        if (!holder) continue;
        chapter.Rate = holder->War().OccupyInfo->Rate;
        chapter.GuildName = holder->Name();
        chapter.GuildIcon = holder->Info().Guildmsg->GuildLogo;
    }
    return map;
}
// Needs no guild, unlike sInfo, which goes through ArmyOf().
const On<C2L_GuildWarMapInfo, L2C_GuildWarMapInfo> sMap([](Player& player, const auto&, auto& reply) {
    reply = MapOf(AllArmies(player.server));
});

const On<C2L_GuildWarDisplaySet, L2C_GuildWarDisplaySet> sLineUp([](Player& player,
                                                                    const Msg::C2L_GuildWarDisplaySet& request,
                                                                    auto& reply) {
    // What LineUp() returns is stored, not the request itself, so the reply shows the line-up that
    // will fight.
    reply.DisplayList = LineUp(player, request.DisplayList);
    player.State<Msg::L2C_GuildWarDisplaySet>().DisplayList = reply.DisplayList;
});

// Bids for a chapter. The guild pays as far as it can, its president the rest.
const On<C2L_GuildWarDeclare, L2C_GuildWarDeclare> sDeclare([](Player& player, const Msg::C2L_GuildWarDeclare& request,
                                                               auto& reply) {
    const Army army = ArmyLedBy(player);
    const auto& row = Chapter(request.CId);
    // ArmyLedBy() has just brought the guild to the current day, so this is today's limit. A guild
    // can't bid for its own chapter and has one bid a day, which stands.
    Require(Now() < army.War().DeclareWarEt, ErrorCode::InGuildWarFightTime);
    Require(army.HeldChapter() != row.ID, ErrorCode::IsPlayerHimself);
    Require(!army.WantedChapter(), ErrorCode::HadDeclareGuildWar);
    Require(row.cost <= request.Price && request.Price <= row.maxCost);
    // With 600 in the coffers, a bid of 1000 takes 600 from them and 400 from the president.
    const int own = std::min(army.War().GuildMoney, request.Price);
    const int rest = request.Price - own;
    // Comes before any change to the guild, so that a president who can't pay leaves the coffers
    // and the bid as they were.
    if (rest > 0) Pay(player, {{KnownItem::Copper, rest}});
    army.War().GuildMoney -= own;
    Declare(army, row.ID, request.Price, Now());
    // Entered after Declare(), which clears the payer. GiveBack() later splits the refund by these
    // two values.
    army.Payer().PlayerId = player.id;
    army.Payer().Contribution = rest;
    const Armies armies = AllArmies(player.server);
    reply.CId = row.ID;
    reply.DeclareWarNum = static_cast<int>(Bidders(armies, row.ID).size());
    reply.GuildMoney = army.War().GuildMoney;
    const auto map = MapOf(armies);
    for (Player* member : MembersOf(army)) {
        // The bidder learns the same from the reply.
        if (member == &player) continue;
        member->SendMessage<L2C_GuildWarInfo>(WarFor(*member, army));
        member->SendMessage<L2C_GuildWarMapInfo>(map);
    }
});

// Gives back the bid of a guild that disbands before the bids are decided.
const When sDisbands(Moment::Disbands, [](Player& player) {
    // The guild has to exist still at this moment. If the bids are already due, this call decides
    // them and repays the losers, and the flag below then prevents a second refund.
    const Army army = ArmyOf(player);
    if (army.WantedChapter() && !army.War().ShowDeclareState) GiveBack(army);
});

const On<C2L_GuildWarDeclarePriceList, L2C_GuildWarDeclarePriceList> sBids(
    [](Player& player, const Msg::C2L_GuildWarDeclarePriceList& request, auto& reply) {
        const Armies armies = AllArmies(player.server);
        reply.CId = request.CId;
        for (const Army* bidder : Bidders(armies, request.CId)) {
            // `bid` refers to the copy in the reply, so numbering it by rank leaves the stored bid
            // alone.
            auto& bid = Add(reply.Info) = bidder->Bid();
            bid.No = static_cast<int>(reply.Info.size());
        }
    });

const On<C2L_GuildWarDeclareWarList, L2C_GuildWarDeclareWarList> sPairings([](Player& player, const auto&,
                                                                              auto& reply) {
    const Armies armies = AllArmies(player.server);
    for (const auto& [chapter, attacker, defender] : Pairings(armies)) {
        // Attackers without an opponent are left out, and before the bids are decided the list is
        // empty.
        if (!defender) continue;
        auto& pair = Add(reply.Info);
        pair.CId = chapter;
        pair.GuildName1 = attacker->Name();
        pair.GuildName2 = defender->Name();
    }
});

const On<C2L_GuildWarChangeRate, L2C_GuildWarChangeRate> sRate([](Player& player,
                                                                  const Msg::C2L_GuildWarChangeRate& request,
                                                                  auto& reply) {
    const Army army = ArmyLedBy(player);
    // A guild without a chapter asks for row 0, which must not exist. This is what keeps
    // OccupyInfo from being null below.
    const auto& row = Chapter(army.HeldChapter());
    Require(row.minRate <= request.Rate && request.Rate <= row.maxRate);
    // The next PayTax() in this chapter uses the new rate at once.
    army.War().OccupyInfo->Rate = reply.Rate = request.Rate;
});

// ---- The coffers

const On<C2L_GuildWarMoney, L2C_GuildWarMoney> sMoney([](Player& player, const auto&, auto& reply) {
    const Army army = ArmyOf(player);
    reply.GuildMoney = army.War().GuildMoney;
    reply.OccupyInfo = army.War().OccupyInfo;
});

// Pays out money of the coffers. The members of a position divide its share equally.
const On<C2L_GuildWarAllocation, L2C_GuildWarAllocation> sAllocation([](Player& player,
                                                                        const Msg::C2L_GuildWarAllocation& request,
                                                                        auto&) {
    constexpr int kWhole = 100, kMail = 8;
    const Army army = ArmyLedBy(player);
    const std::map<GuildPosition, int> shares{{GuildPosition::GuildPresident, request.Rate1},
                                              {GuildPosition::GuildVicePresident, request.Rate2},
                                              {GuildPosition::GuildElite, request.Rate3},
                                              {GuildPosition::GuildNormal, request.Rate4}};
    int sum = 0;
    for (const auto& [position, share] : shares) {
        // Each share is checked by itself, since -50 and 150 would add up to an acceptable 100.
        Require(0 <= share && share <= kWhole);
        sum += share;
    }
    Require(sum <= kWhole && 0 < request.Price && request.Price <= army.War().GuildMoney);
    const auto& members = army.Info().MemberList;
    for (const auto& member : members) {
        // Counts the member himself, so the division below is never by zero.
        const auto alike = std::ranges::count(members, member->Position, &Msg::GuildMember::Position);
        // For a price of 1000 and a share of 30, four members get 1000 * 30 / 100 / 4 = 75 each.
        // The product is taken in 64 bits, as it can exceed an int.
        const int64_t part = int64_t{request.Price} * shares.at(member->Position) / kWhole / alike;
        if (part == 0) continue;
        // Takes out just what is sent. Of 300 for seven members each gets 42, and the remaining 6
        // stay in the coffers.
        army.War().GuildMoney -= static_cast<int>(part);
        SendMail(army.server.PlayerOf(member->PlayerId), kMail, {std::to_string(part)},
                 std::vector<Goods>{{KnownItem::Copper, part}});
    }
});

// ---- Reports of the fights

const On<C2L_GuildWarActionList, L2C_GuildWarActionList> sReports([](Player& player,
                                                                     const Msg::C2L_GuildWarActionList& request,
                                                                     auto& reply) {
    // Any tag other than the latest gets the older reports, and the reply repeats the tag that was
    // asked for.
    reply = ArmyOf(player).Report(request.Tag == kLatest ? kLatest : kBefore);
    reply.Tag = request.Tag;
});

const On<C2L_GuildWarAction, L2C_GuildWarAction> sReplay([](Player& player, const Msg::C2L_GuildWarAction& request,
                                                            auto& reply) {
    const Army army = ArmyOf(player);
    // Admits only numbers in the guild's current report, which shuts out recordings left over from
    // longer battles.
    Need(Find(army.Report(request.Tag).Item, &Msg::WarActionItem::No, request.No));
    reply = army.Recorded(request.Tag, request.No);
    reply.Tag = request.Tag;
    reply.No = request.No;
    // The player counts as outside during the replay, until sExit takes him off the list and sends
    // him back to the house.
    player.server.outside.insert(player.id);
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::Guildwar; });
});
const On<C2L_GuildWarActionExit> sExit([](Player& player, const auto&) {
    player.server.outside.erase(player.id);
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::House; });
});

// ---- For journeys: sets the money in the guild's coffers.
const Order sCoffers("coffers", [](Player& player, int money) { ArmyOf(player).War().GuildMoney = money; });

}  // namespace

// Lowers the copper in `earned` itself, so it has to be called before the goods are handed out.
void PayTax(Player& player, const BattleBase& battle, std::vector<Goods>& earned) {
    constexpr int kWhole = 100;
    // Settles the war first, so that the tax goes to the holder after the latest fights.
    const Armies armies = AllArmies(player.server);
    const Army* holder = HolderOf(armies, battle.chapterId);
    const auto copper = std::ranges::find(earned, KnownItem::Copper, &Goods::id);
    const auto own = GuildOf(player);
    // No tax is due without a holder or without copper, nor from members of the holder's own
    // guild.
    if (!holder || copper == earned.end() || (own && own->id == holder->id)) return;
    // Rounds down: at a rate of 10, 250 copper cost 25, while 9 cost nothing and bring no notice.
    const int64_t tax = copper->count * holder->War().OccupyInfo->Rate / kWhole;
    if (tax == 0) return;
    copper->count -= tax;
    holder->War().GuildMoney += static_cast<int>(tax);
    player.Send<L2C_GuildWarTax>([&](auto& push) {
        push.GuildName = holder->Name();
        push.GuildTax = static_cast<int>(tax);
    });
}

}  // namespace practice
