#pragma once
#include "standard.h"

namespace engine {

// Encrypts passwords and tokens that are stored on disk. A sealed text can only be opened by this installation: it is
// encrypted with a key of its own, which lies in the player's data folder and is readable by the player alone.
class Secret {
public:
    // Makes the key where there is none yet. That takes a while: call it in the background, before anything is sealed.
    static void Prepare();
    // Encrypts a text; throws std::runtime_error when there is no key and none can be made.
    static std::string Seal(std::string_view text);
    // Returns a text that was never sealed as it stands, and "" for one that is damaged or was sealed elsewhere.
    static std::string Open(std::string_view sealed);
};

}  // namespace engine
