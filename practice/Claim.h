#pragma once

namespace practice {

// How far a goal and its reward are, as messages count it. Done: the reward can be taken.
enum Claim { Open, Done, Taken };

}  // namespace practice
