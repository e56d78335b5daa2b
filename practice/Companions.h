#pragma once
#include "practice/Session.h"

namespace practice {

// A new follower or pet of this kind; a second one of it becomes keepsakes.
void AddFollower(Session& session, int unit);
void AddPet(Session& session, int kind);

}  // namespace practice
