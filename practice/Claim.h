#pragma once

namespace practice {

// States of a goal and its reward, with the messages' numbers. Open: not reached yet; Done: the reward can be taken.
enum Claim { Open, Done, Taken };

}  // namespace practice
