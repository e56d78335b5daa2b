#pragma once
#include "framework/ControllerBase.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

// Moves the player to another scene when the server says so.
class SceneController final : public VurHotfixFramework::ControllerBase {
public:
    // The kind of scene the player is in or on the way to.
    EProcedureType SceneID = EProcedureType::Invalid;

    bool IsAtHome() const;     // in the town or on a farm, where other features may be opened
    bool CheckAtHome() const;  // like IsAtHome; tells a player who isn't that he cannot do this now

private:
    struct Replies;
};

}  // namespace VurHotfixRunTime
