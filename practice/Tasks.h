#pragma once
#include "practice/Player.h"

struct TaskBase;

namespace practice {

// Deeds that a task can ask for: TaskBase::type. The answer to a request that is such a deed calls Progress.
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
    // Deeds that only events ask for
    SpendStamina = 101,
    Recharge,  // each step is a yuan
    BeatBoss,  // a boss of a dungeon
    BeatNightmare,
    ClearLayer,    // a layer of the tower
    GainFollower,  // a new follower, in whatever way
    CookAnother,   // a dish that the player had not made before
    JoinGuild,
    MakeFineGem,  // a gem of the fifth level or above
    Anything,     // for journeys: stands for each of these deeds
};
void Progress(Player& player, Deed deed, int steps = 1);

// Registers a function that hears of each deed, for features that count deeds. It stands beside the feature's answers:
//
//   const Counts sSeason([](Player& player, Deed deed, int steps) { ... });
struct Counts {
    using Call = void (*)(Player& player, Deed deed, int steps);
    explicit Counts(Call call) { All().push_back(call); }
    static std::vector<Call>& All();
};
// Says whether `number` means this deed; `numbers` maps a table's numbers to deeds. Always true for Deed::Anything.
bool Means(const std::map<int, Deed>& numbers, int number, Deed deed);

// Counts a won battle for the tasks that ask for it, and for main tasks whose battle it helps to unlock.
void CountWinForTasks(Player& player, int battle);

// Counts steps in every open task for which `which` is true; the last step fulfils a task.
void Progress(Player& player, const std::function<bool(const TaskBase&)>& which, int steps = 1);

// OfferAtLevel offers tasks unlocked by levels above `before`, OfferAfterMain those unlocked by the main task `before`.
void OfferAtLevel(Player& player, int before);
void OfferAfterMain(Player& player, int before);

}  // namespace practice
