#pragma once
#include "standard.h"

namespace Msg {
struct L2C_PetListUpdate;
}

// Events of the pets. When an event arrives, the records of PetController have changed already.
namespace VurHotfixRunTime {

struct PetListUpdateEvent {  // a new pet, or new numbers of a pet
    std::shared_ptr<const Msg::L2C_PetListUpdate> Cmd;
};
struct PetStarEvent {  // this pet has won a star
    int64_t Pid;
};
struct PetEvolveEvent {  // this pet has evolved
    int64_t Pid;
};
struct PetTeamEvent {};     // the pets that go along were received
struct PetPromoteEvent {};  // today's number of summonings for copper was received
struct PetSelectEvent {};   // the windows show another pet

}  // namespace VurHotfixRunTime
