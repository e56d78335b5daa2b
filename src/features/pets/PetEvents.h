#pragma once
#include "standard.h"

namespace Msg {
struct L2C_PetListUpdate;
}

// What happens to the pets. When an event arrives, the records have changed already: read them there.
namespace VurHotfixRunTime {

struct PetListUpdateEvent {  // a new pet, or new numbers of one
    std::shared_ptr<const Msg::L2C_PetListUpdate> Cmd;
};
struct PetStarEvent {  // this one has won a star
    int64_t Pid;
};
struct PetEvolveEvent {  // this one looks different now
    int64_t Pid;
};
struct PetTeamEvent {};     // others go along
struct PetPromoteEvent {};  // the calls of the day are known, or one more was made
struct PetSelectEvent {};   // the windows show another one

}  // namespace VurHotfixRunTime
