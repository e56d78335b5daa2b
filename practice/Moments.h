#pragma once
#include "practice/Player.h"

// Moments in a character's life, to which any feature can react.
namespace practice {

enum class Moment {
    Enters,  // comes online
    LogsIn,  // comes online by a login, not after a lost connection
    Leaves,
    Vanishes,    // is deleted for good
    Rises,       // reaches another level
    Changes,     // gets another name, or begins another life
    Looks,       // has another dress, or a follower has another dress or level
    Feels,       // has another hunger or pressure than before
    SetsOut,     // begins a dungeon run
    Returns,     // comes back into a dungeon run that he had interrupted
    Succeeds,    // meets the aim of a dungeon run
    BagsChange,  // a bag holds more or less than before
    Disbands,    // leaves a guild as its last member, which ends it
    KnowsAll,    // needs no guides for new players and no welcome gifts any more: "server guided"
};

// Registers what a feature does at a moment. Write it beside the feature's answers:
//
//   const When sRises(Moment::Rises, [](Player& player) { ... });
struct When {
    using Call = std::function<void(Player&)>;
    When(Moment moment, Call call) { All().emplace(moment, std::move(call)); }
    static std::multimap<Moment, Call>& All();
};
void Happen(Moment moment, Player& player);

}  // namespace practice
