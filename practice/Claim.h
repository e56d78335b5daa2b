#pragma once

namespace practice {

// How far a goal and its reward are, as messages count it: that of a done one can be taken.
enum Claim { Open, Done, Taken };

}  // namespace practice
