#pragma once
#include "practice/Player.h"

// What happens to a character outside of its own requests, for whoever has to do with it.
namespace practice {

enum class Moment {
    Enters,  // comes on the line
    LogsIn,  // does so from the login, not after a break
    Leaves,
    Vanishes,    // is deleted for good
    Rises,       // reaches another level
    Changes,     // bears another name, or lives another life
    Looks,       // otherwise, or a companion does: in another dress, or a level higher
    Feels,       // is hungrier or more troubled than before, or less
    SetsOut,     // into a dungeon
    Returns,     // into it, after a break
    Succeeds,    // does there what he came for
    BagsChange,  // more or less than before
    Disbands,    // his guild: he is the last to leave it
    KnowsAll,    // needs nothing explained and no greeting any more: "server guided"
};

// Stands beside the answers of the feature that listens:
//
//   const When sRises(Moment::Rises, [](Player& player) { ... });
struct When {
    using Call = std::function<void(Player&)>;
    When(Moment moment, Call call) { All().emplace(moment, std::move(call)); }
    static std::multimap<Moment, Call>& All();
};
void Happen(Moment moment, Player& player);

}  // namespace practice
