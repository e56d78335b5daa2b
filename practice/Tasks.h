#pragma once
#include "practice/Player.h"

struct TaskBase;

namespace practice {

// What a task asks for: TaskBase::type. Whoever answers the request for such a deed counts it.
enum class Deed {
    Win = 1,  // the battle that the task names
    Explore,
    HandIn,
    Rest,
    Hire,
    Befriend,
    FeedPet,
    Strengthen,
    Train,
    Duel,
    Harvest,
    Reclaim,
    Listen,
    Challenge,
    Climb,
    Donate,
    Dispatch,
    Wear,
    // What only events ask for
    SpendStamina = 101,
    Recharge,  // so many yuan
    BeatBoss,  // in a dungeon
    BeatNightmare,
    ClearLayer,    // of the tower
    GainFollower,  // another one, in whatever way
    CookAnother,   // a dish that he had not made before
    JoinGuild,
    MakeFineGem,  // of the fifth level or above
    Anything,     // an order of a journey
};
void Progress(Player& player, Deed deed, int steps = 1);

// Who else counts deeds says so where he stands:
//
//   const Counts sSeason([](Player& player, Deed deed, int steps) { ... });
struct Counts {
    using Call = void (*)(Player& player, Deed deed, int steps);
    explicit Counts(Call call) { All().push_back(call); }
    static std::vector<Call>& All();
};
// Whether a table that has numbers of its own for deeds means this one.
bool Means(const std::map<int, Deed>& numbers, int number, Deed deed);

// A battle was won: for the task of the main line that asks for it, or for one behind it.
void Won(Player& player, int battle);

// A step in every open task of which this is true; the last one fulfils it.
void Progress(Player& player, const std::function<bool(const TaskBase&)>& which, int steps = 1);

// More tasks are offered to who has risen since this level, or has come on along the main line since this task of it.
void OfferAtLevel(Player& player, int before);
void OfferAfterMain(Player& player, int before);

}  // namespace practice
