// Module 5: questions that the whole party decides.
#include "practice/run/Votes.h"

#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/Server.h"
#include "practice/run/Answers.h"
#include "practice/run/Wonders.h"
#include "protocol/Fight.h"
#include "protocol/PVECommands.h"
#include "protocol/Units.h"

namespace practice {

namespace {

using Kind = Ballot::Kind;
using std::chrono::milliseconds;
// Lower is better, with 1 in between. Decisive relies on this order when it looks for the smallest
// choice.
constexpr int kBest = 0, kBad = 2;              // values of both ResultTrap and AttrTestType
constexpr int kWrong = 40230, kNearly = 40231;  // texts for MapObjResult::TipsId

bool HasAnswered(const Ballot& ballot, int64_t player) {
    return std::ranges::count(ballot.answers, player, &Ballot::Answer::player) > 0;
}

// What an answer means depends on the kind and stage of the ballot. With offered {7, 9, 4} and
// place 1, a vote yields the option 9, but the choice of a test yields the place 1, because
// BeginTrial expects a place. Dials and trials yield a result from 0 to 2.
int RandomAnswer(const Ballot& ballot) {
    if (ballot.kind == Kind::Divination || ballot.isTrial) return Random(kBest, kBad);
    const int place = Random(0, static_cast<int>(ballot.offered.size()) - 1);
    return ballot.kind == Kind::Choose ? ballot.offered.at(static_cast<size_t>(place)) : place;
}

// Returns the answer that decides: the most frequent one in a vote, the best one in a test or at a dial.
Ballot::Answer Decisive(const Ballot& ballot) {
    // The list must not be empty, since both searches below are dereferenced at once. Decide sees
    // to that.
    const auto& answers = ballot.answers;
    if (ballot.kind == Kind::Divination || ballot.isTrial)
        return *std::ranges::min_element(answers, {}, &Ballot::Answer::choice);
    // max_element keeps the first of equals, so a tie goes to the option of the earliest answer:
    // choices 5, 6, 6, 5 give 5. The player in the returned answer is the first in the list who
    // chose it.
    return *std::ranges::max_element(answers, {}, [&](const Ballot::Answer& one) {
        return std::ranges::count(answers, one.choice, &Ballot::Answer::choice);
    });
}

void TellVotes(Run& run, const Ballot& ballot, bool isOver) {
    run.Send<L2C_NoticeChooseResultCommand>([&](auto& notice) {
        for (const auto& [player, choice] : ballot.answers) {
            auto& vote = Add(notice.ChooseResult);
            vote.PlayerId = player;
            vote.ResultChoose = choice;
        }
        notice.IsFinish = isOver;
    });
}

void TellLuck(Run& run, const Ballot& ballot) {
    run.Send<L2C_NoticeTrapResultCommand>([&](auto& notice) {
        for (const auto& [player, choice] : ballot.answers) {
            auto& one = Add(notice.TrapResult);
            one.PlayerId = player;
            one.ResultTrap = static_cast<Msg::ResultTrap>(choice);
        }
    });
}

void TellTrial(Run& run, const Ballot& ballot) {
    run.Send<L2C_NoticeAttrTestResultCommand>([&](auto& notice) {
        for (const auto& [player, choice] : ballot.answers) {
            auto& one = Add(notice.AttrTestResult);
            one.PlayerId = player;
            one.AttrTestType = static_cast<Msg::AttrTestType>(choice);
        }
        notice.IsFinish = true;
    });
}

// Starts the attribute test that the party has chosen: every player has 30 seconds to take it.
void BeginTrial(Run& run, Ballot ballot, int test) {
    constexpr int64_t kTimeToTry = 30'000;
    run.Send<L2C_NoticeAttrTestChooseResultCommand>([&](auto& notice) {
        // The place may come straight from a client, so the remainder keeps it inside the list:
        // with three tests, place 4 means place 1.
        notice.AttrChooseId = ballot.offered[static_cast<size_t>(test) % ballot.offered.size()];
        notice.TimeStamp = Now() + kTimeToTry;
    });
    // The same ballot goes on into its second stage. The old answers were places in the list of
    // tests and would now count as results, so they have to go before the players are asked again.
    ballot.isTrial = true;
    ballot.answers.clear();
    Call(run, std::move(ballot), kTimeToTry);
}

void Decide(Run& run) {
    // Takes the ballot out of the run first. From here on late answers are refused, the timer
    // finds nothing to decide, and BeginTrial can put a new ballot in its place.
    Ballot ballot = std::move(*std::exchange(run.ballot, nullptr));
    const auto thing = run.Object(ballot.thing);
    // Decides nothing without players: when they come back, they can touch the map object again.
    if (run.Present().empty() || !thing || thing->IsDestroy) return;
    // A unit that is its own owner stands for a player or neighbour; units that belong to somebody
    // else have no say.
    for (const auto& unit : run.team)
        if (unit->Uuid == unit->OwnerId && !HasAnswered(ballot, unit->Uuid))
            ballot.answers.push_back({unit->Uuid, RandomAnswer(ballot)});
    // Keeps the list from being empty, which Decisive needs.
    if (ballot.answers.empty()) ballot.answers.push_back({ballot.caller, RandomAnswer(ballot)});
    const auto [id, choice] = Decisive(ballot);
    // The first stage only picks the test. Its gain is settled when Decide runs again for the
    // trial.
    if (ballot.kind == Kind::AttrTestChoose && !ballot.isTrial) return BeginTrial(run, std::move(ballot), choice);

    Gain gain;
    if (ballot.kind == Kind::Choose) {
        TellVotes(run, ballot, true);
        gain = choice == ballot.answer ? Gain::Items : Gain::Nothing;
    } else if (ballot.kind == Kind::Divination) {
        TellLuck(run, ballot);
        // The middle result, 1, brings neither items nor a fright.
        gain = choice == kBest ? Gain::Items : choice == kBad ? Gain::Fright : Gain::Nothing;
    } else {
        TellTrial(run, ballot);
        // A trial is more lenient than a dial: 0 and 1 both win items, and 2 brings nothing.
        gain = choice == kBad ? Gain::Nothing : Gain::Items;
    }
    // Gives what a neighbour has won to the first player.
    const auto players = run.Players();
    // The id may belong to a neighbour, who is not among the run's players.
    const auto finder = std::ranges::find(players, id, &Player::id);
    Player& player = finder == players.end() ? *players.front() : **finder;
    // A fright can still be turned away: ClearObstacle gives items instead if the party has the
    // right tool for this object.
    const auto result = gain == Gain::Fright ? ClearObstacle(player, run, *thing, gain) : GiveGain(player, run, gain);
    // Looks at the result and not at gain, because GiveGain may have replaced the gain by one that
    // was ordered.
    if (!ballot.isTrial && result->ResultType == static_cast<int>(Gain::Nothing))
        result->TipsId = ballot.kind == Kind::Choose ? kWrong : kNearly;
    TellCleared(player, run, *thing, result);
}

}  // namespace

// Opens a ballot and sets its timer; a ballot that is still open is dropped undecided. The time is
// in milliseconds, so 30'000 gives the players 33 seconds in all.
void Call(Run& run, Ballot ballot, int64_t time) {
    constexpr int64_t kOnTheWay = 3'000;  // leaves time for answers that clients send at the last moment
    run.ballot = std::make_shared<Ballot>(std::move(ballot));
    // Holds both by weak pointers, so a waiting timer keeps neither a finished run nor a decided
    // ballot alive.
    run.server.DoLater(milliseconds(time + kOnTheWay),
                       [run = run.weak_from_this(), ballot = std::weak_ptr(run.ballot)] {
                           const auto same = run.lock();
                           // The timer may act only on its own ballot, not on a later one. The
                           // check for null matters too: once the ballot is decided, both pointers
                           // can be null and would compare equal.
                           if (same && same->ballot && same->ballot == ballot.lock()) Decide(*same);
                       });
}

void CountAnswers(Run& run) {
    if (!run.ballot) return;
    const auto hasAnswered = [&](const Player* player) { return HasAnswered(*run.ballot, player->id); };
    // With nobody present this holds as well, and Decide then drops the ballot. Decide also
    // empties run.ballot, so nothing after it may use the ballot.
    if (std::ranges::all_of(run.Present(), hasAnswered)) return Decide(run);
    if (run.ballot->kind == Kind::Choose) TellVotes(run, *run.ballot, false);
}

void AnswerAtRandom(Player& player, Run& run) {
    if (!run.ballot || HasAnswered(*run.ballot, player.id)) return;
    // This may be the last answer that the ballot was waiting for, hence the count afterwards.
    run.ballot->answers.push_back({player.id, RandomAnswer(*run.ballot)});
    CountAnswers(run);
}

void AnswerBallot(Player& player, Run& run, const Msg::C2L_ClearupMapObj& request) {
    // An answer to an earlier question, or to another map object, must not count for the open
    // ballot.
    if (!run.ballot || run.ballot->thing != request.MapObjectID) Refuse();
    Ballot& ballot = *run.ballot;
    // Each kind of ballot has its own field in the request. For a test the field also changes with
    // the stage: first the place of the chosen test, then the result.
    const int choice = ballot.kind == Kind::Choose       ? request.ResultChoose
                       : ballot.kind == Kind::Divination ? static_cast<int>(request.ResultTrap)
                       : ballot.isTrial                  ? static_cast<int>(request.AttrTestType)
                                                         : request.AttrChooseIdx;
    // A player who answers again changes the choice but keeps the place in the list, which matters
    // for ties.
    const auto before = std::ranges::find(ballot.answers, player.id, &Ballot::Answer::player);
    if (before == ballot.answers.end())
        ballot.answers.push_back({player.id, choice});
    else
        before->choice = choice;
    CountAnswers(run);
}

}  // namespace practice
