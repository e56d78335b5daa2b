#pragma once

namespace practice {

// States of a goal and its reward, numbered as in messages. Open: not reached yet; Done: the reward can be taken.
enum Claim { Open, Done, Taken };

}  // namespace practice
