// Module 6: what players choose in fights, and what they hear of them.
#include "practice/fight/Battle.h"

#include "practice/Answer.h"
#include "practice/Bags.h"
#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Pieces.h"
#include "practice/Server.h"
#include "practice/fight/States.h"
#include "practice/run/Run.h"
#include "protocol/FightCommands.h"
#include "protocol/Retinue.h"

namespace practice {

namespace {

// What a server may do wrong, each once when a journey asks for it: refuse a choice, play two rounds at once, tell of
// the fight's end before the last round, or not tell of it at all.
std::set<std::string> oddities;
bool TakeOddity(const char* oddity) { return oddities.erase(oddity) > 0; }

// Takes the items that were used out of the players' packs. A player who was stunned or frozen, or fell before his
// turn, keeps his item.
void TakeUsed(const std::vector<Player*>& players, const Msg::RoundReport& report) {
    for (const auto& action : report.Actions)
        for (Player* player : players) {
            const auto& used = action->OperaReport ? action->OperaReport->ItemReport : nullptr;
            if (!used || used->OwnerUUID != player->id) continue;
            Bag pack(*player, Msg::BagTag::Pack);
            const auto cells = pack.Cells();
            const auto slot = std::ranges::find(cells, used->ItemId, [](const auto& one) { return one->Item->ItemId; });
            if (slot != cells.end()) pack.Remove((*slot)->Index, 1);
        }
}

// Returns what a player's character or a follower wears.
Gear Worn(Player& owner, const Msg::BattleUnitData& unit) {
    if (unit.Uuid == owner.id) return GearOf(Bag(owner, Msg::BagTag::Equipbar).Cells(), static_cast<int>(unit.UnitId));
    const auto follower = Find(owner.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, unit.Uuid);
    return follower ? GearOf(follower->Slot) : Gear();
}

}  // namespace

void Battle::Send(uint8_t first, uint8_t second, const Msg::Message& message) {
    for (Player* player : Players()) player->Send(first, second, message);
}

void Battle::Begin(Server& server, const Fight::Side& attackers, const Fight::Side& defenders) {
    fight = std::make_unique<Fight>(attackers, defenders);
    for (const auto* side : {&attackers, &defenders})
        for (const auto& unit : *side)
            if (Player* owner = server.Find(unit->OwnerId)) fight->gear[unit->Uuid] = Worn(*owner, *unit);
    const auto players = Players();
    for (Player* player : players)
        player->Send<L2C_NoticeStartFightCommand>([&](auto& notice) { notice.FightInfo = SeenBy(*player); });
    if (players.empty()) Send<L2C_NoticeStartFightCommand>([&](auto& notice) { notice.FightInfo = Seen(true); });
    TellAbsent();
}

const Fight::Side& Battle::SideOf(const Player& player) const {
    const auto& others = fight->Defenders();
    return std::ranges::count(others, player.id, &Msg::BattleUnitData::OwnerId) ? others : fight->Attackers();
}

std::shared_ptr<Msg::FightInfoDef> Battle::SeenBy(const Player& player) const {
    return Seen(&SideOf(player) == &fight->Attackers());
}

std::shared_ptr<Msg::FightInfoDef> Battle::Seen(bool isAttacker) const {
    const auto show = [this](const Fight::Side& side) {
        auto shown = std::make_shared<Msg::FighterInfoDef>();
        std::ranges::copy_if(side, std::back_inserter(shown->BattleUnitDatas),
                             [](const auto& unit) { return unit->UnitAttr->Hp > 0; });
        shown->BattleOwnerInfo = LeaderOf(side);
        return shown;
    };
    auto info = std::make_shared<Msg::FightInfoDef>();
    info->Attacker = show(isAttacker ? fight->Attackers() : fight->Defenders());
    info->Defender = show(isAttacker ? fight->Defenders() : fight->Attackers());
    return info;
}

void Battle::TellEnd() {
    using Result = Msg::EFightingRsultType;
    const auto& winners = fight->GetState() == Fight::State::Won ? fight->Attackers() : fight->Defenders();
    const auto tell = [&](const Fight::Side& side) {
        return [&](auto& notice) { notice.ResultType = &side == &winners ? Result::AttackerWin : Result::DefenderWin; };
    };
    const auto players = Players();
    for (Player* player : players) player->Send<L2C_NoticeEndFightCommand>(tell(SideOf(*player)));
    if (players.empty()) Send<L2C_NoticeEndFightCommand>(tell(fight->Attackers()));
}

Fight::Side Battle::Standing(const Player& player) const {
    Fight::Side units;
    std::ranges::copy_if(SideOf(player), std::back_inserter(units),
                         [&](const Fight::Unit& unit) { return unit->OwnerId == player.id && unit->UnitAttr->Hp > 0; });
    return units;
}

// Says whether the player has chosen for his character, or for each of his units if he leads them. When his character
// has fallen, a choice for one other unit is enough. The stunned have nothing to choose.
bool Battle::HasDecided(const Player& player) {
    if (Of(player).isReady || !IsThere(player)) return true;
    const Fight::Side units = Standing(player);
    const auto hasChosen = [this](const Fight::Unit& unit) { return fight->HasChosen(unit->Uuid); };
    const auto isDone = [&](const Fight::Unit& unit) { return hasChosen(unit) || HasState(*unit, StateKind::Stunned); };
    const auto own = std::ranges::find(units, player.id, &Msg::BattleUnitData::Uuid);
    const bool isLed = own == units.end() || (*own)->LeaderFlag;
    if (isLed && Of(player).mode == Msg::SetModeType::FullManual) return std::ranges::all_of(units, isDone);
    if (own != units.end()) return isDone(*own);
    return std::ranges::any_of(units, hasChosen) || std::ranges::all_of(units, isDone);
}

bool Battle::IsThere(const Player& player) { return player.IsPlayed() && !Of(player).isPaused; }

std::vector<Player*> Battle::Present() {
    auto players = Players();
    std::erase_if(players, [this](const Player* player) { return !IsThere(*player); });
    return players;
}

void Battle::Pause(Player& player) {
    Of(player).isPaused = true;
    GoOn();
}

void Battle::GoOn() {
    const auto players = Present();
    if (!fight || players.empty()) return;
    TellAbsent();
    PlayRound(*players.front());
}

// Says whether no present player has anything to choose in the next round.
bool Battle::IsOnlyWatched() {
    const auto players = Present();
    return !players.empty() &&
           std::ranges::all_of(players, [this](const Player* player) { return HasDecided(*player); });
}

// Reports neighbours and absent players as having chosen: nobody waits for them.
void Battle::TellAbsent() {
    const auto players = Present();
    std::vector<int64_t> absent;
    for (const auto* side : {&fight->Attackers(), &fight->Defenders()})
        for (const auto& unit : *side)
            if (unit->OwnerId == unit->Uuid && !std::ranges::count(players, unit->Uuid, &Player::id))
                absent.push_back(unit->Uuid);
    if (!absent.empty() && !players.empty())
        Send<L2C_NoticeOperationCommand>([&](auto& notice) { notice.PlayerId = absent; });
}

void Battle::PlayRound(Player& player) {
    const auto players = Players();
    if (!std::ranges::all_of(players, [&](const Player* each) { return HasDecided(*each); })) return;
    for (const Player* each : players) Of(*each).isReady = false;
    for (bool isOnce = !TakeOddity("two"); fight; isOnce = true) {
        const bool isTooEarly = TakeOddity("end-first"), isUntold = TakeOddity("end-alone");
        if (isTooEarly || isUntold)
            for (const auto& enemy : fight->Defenders()) enemy->UnitAttr->Hp = 0;
        const auto report = fight->PlayRound();
        TakeUsed(players, *report);
        if (isTooEarly) TellEnd();
        Send<L2C_NoticeRoundReportCommand>([&](auto& notice) { notice.RoundReport = report; });
        if (report->FightEndFlag && !isTooEarly && !isUntold) TellEnd();
        if (report->FightEndFlag) Finish(player, *std::exchange(fight, nullptr));
        if (fight) TellAbsent();
        if (isOnce && !(fight && IsOnlyWatched())) return;
    }
}

bool Battle::OrderRound(const std::string& kind) {
    constexpr const char* kOddities[]{"refuse", "two", "end-first", "end-alone"};
    if (std::ranges::count(kOddities, kind)) {
        oddities.insert(kind);  // a second player's order for the same oddity changes nothing
        return true;
    }
    if (kind != "chosen") return fight->OrderRound(kind);
    Send<L2C_NoticeOperationCommand>([&](auto& notice) {
        for (const auto& unit : fight->Attackers()) notice.PlayerId.push_back(unit->Uuid);
    });
    return true;
}

// ---- Fights outside the dungeons

// A fight of one player, against the enemies that a feature chooses.
struct Duel final : Battle {
    Duel(Player& player, Outcome outcome, Msg::SetModeType mode)
        : mServer(player.server), mPlayer(player.id), mShare{mode}, mOutcome(std::move(outcome)) {}
    Share& Of(const Player&) override { return mShare; }
    std::vector<Player*> Players() const override { return {&mServer.PlayerOf(mPlayer)}; }
    void Finish(Player& player, const Fight& fight) override {
        const auto ended = player.server.duels.extract(mPlayer);
        mOutcome(player, fight);
    }

private:
    Server& mServer;
    const int64_t mPlayer;
    Share mShare;
    const Outcome mOutcome;
};

std::shared_ptr<Battle> BattleOf(const Player& player) {
    const auto found = player.server.duels.find(player.id);
    return found != player.server.duels.end() ? found->second : RunOf(player);
}

bool IsAtBoss(const Player& player) {
    const auto battle = BattleOf(player);
    return battle && battle->fight && battle->fight->IsAtBoss();
}

void LetFight(Player& player, const Fight::Side& own, const Fight::Side& enemies, Outcome outcome,
              Msg::SetModeType mode) {
    const auto duel = std::make_shared<Duel>(player, std::move(outcome), mode);
    player.server.duels[player.id] = duel;
    duel->Begin(player.server, own, enemies);
}

void LetWatch(Player& player, const Fight::Side& own, const Fight::Side& enemies, Outcome outcome) {
    LetFight(player, own, enemies, std::move(outcome));
    for (const auto duel = BattleOf(player); duel->fight; duel->PlayRound(player)) duel->Of(player).isReady = true;
}

bool LeaveFight(Player& player) {
    const auto left = player.server.duels.extract(player.id);
    if (left) left.mapped()->GiveUp(player);
    return !left.empty();
}

namespace {

// ---- Players' choices, silent lines, players who leave

bool Commands(const Player& player, const Fight& fight, int64_t unit) {
    for (const auto* side : {&fight.Attackers(), &fight.Defenders()})
        if (const auto found = Find(*side, &Msg::BattleUnitData::Uuid, unit)) return found->OwnerId == player.id;
    return false;
}

bool Choose(Player& player, Fight& fight, const Msg::ChooseOperDef& choice) {
    if (!Commands(player, fight, choice.DstId)) return false;
    if (choice.OperType != Msg::EOperType::Item || !choice.ItemOper) return fight.Choose(choice);
    const auto slot = Bag(player, Msg::BagTag::Pack).At(choice.ItemOper->Slot);
    return slot && fight.ChooseItem(choice.DstId, slot->Item->ItemId, choice.ItemOper->Target);
}

const On<C2L_ChoseOperationCommand> sChoose([](Player& player, const Msg::C2L_ChoseOperation& request) {
    const auto battle = BattleOf(player);
    if (!battle) return;
    const bool isPossible =
        battle->fight && request.OperInfo && !TakeOddity("refuse") && Choose(player, *battle->fight, *request.OperInfo);
    player.Send<L2C_ChoseOperationResultCommand>([&](auto& reply) {
        reply.Result = isPossible ? kOk : kRefused;
        reply.OperInfo = request.OperInfo;
    });
    if (!isPossible) return;
    battle->Send<L2C_NoticeOperationCommand>([&](auto& notice) { notice.PlayerId = {request.OperInfo->DstId}; });
    battle->PlayRound(player);
});
const On<C2L_AutoChooseCommand> sAuto([](Player& player, const auto&) {
    const auto battle = BattleOf(player);
    if (!battle) return;
    player.Send<L2C_AutoChooseResultCommand>([&](auto& reply) { reply.Result = battle->fight ? kOk : kRefused; });
    if (!battle->fight) return;
    battle->Of(player).isReady = true;
    battle->Send<L2C_NoticeOperationCommand>([&](auto& notice) { notice.PlayerId = {player.id}; });
    battle->PlayRound(player);
});
// Says whether others wait for the player: those in his battle; after a boss's hours, all who await the ranking.
bool IsWaitedFor(const Player& player) {
    const auto battle = BattleOf(player);
    if (IsAtBoss(player)) return battle->fight->bossLeaves <= Now();
    return battle && battle->IsThere(player) && battle->Players().size() > 1;
}
// Closes a line that was silent for three heartbeats, like that of a sleeping phone, if others wait for its player.
void Watch(const std::shared_ptr<Session>& line, int silence = 0) {
    constexpr int kThreeBeats = 45;  // seconds
    line->server.CallLater(std::chrono::seconds(1),
                           [weak = std::weak_ptr(line), received = line->BytesReceived(), silence] {
                               const auto same = weak.lock();
                               const Player* player = same ? same->Character() : nullptr;
                               if (!player) return;
                               const int seconds = same->BytesReceived() == received ? silence + 1 : 1;
                               if (seconds >= kThreeBeats && IsWaitedFor(*player)) return same->Close();
                               Watch(same, seconds);
                           });
}
const When sComes(Moment::Enters, [](Player& player) {
    if (Session* line = player.server.LineOf(player.id)) Watch(line->shared_from_this());
});
// Ends the fight of a player who has left. Against a boss his team fights on alone to the end, and the damage counts.
void EndAlone(Player& player, Battle& battle) {
    while (battle.fight && battle.fight->IsAtBoss()) {
        battle.Of(player).isReady = true;
        battle.PlayRound(player);
    }
    LeaveFight(player);
}
// Ends a duel when its player leaves. Other battles continue without him, or wait if he was alone.
const When sLeaves(Moment::Leaves, [](Player& player) {
    const auto battle = BattleOf(player);
    if (std::dynamic_pointer_cast<Duel>(battle))
        EndAlone(player, *battle);
    else if (battle)
        battle->GoOn();
});

}  // namespace

}  // namespace practice
