#pragma once
#include "framework/ControllerBase.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

// The server moves the player to another scene.
class SceneController final : public VurHotfixFramework::ControllerBase {
public:
    // The kind of scene the player is in or on the way to.
    EProcedureType SceneID = EProcedureType::Invalid;

    bool IsAtHome() const;     // in the town or on a farm: nobody walks out of a run or a fight for something else
    bool CheckAtHome() const;  // the same; tells the player that he cannot do this now

private:
    struct Replies;
};

}  // namespace VurHotfixRunTime
