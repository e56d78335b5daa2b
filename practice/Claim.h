#pragma once

namespace practice {

// Says how far a goal and its reward are, as messages number it. Open: not reached yet; Done: the reward can be taken.
enum Claim { Open, Done, Taken };

}  // namespace practice
