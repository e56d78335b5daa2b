#pragma once
#include "framework/ControllerBase.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

// The server moves the player to another scene.
class SceneController final : public VurHotfixFramework::ControllerBase {
public:
    // The kind of scene the player is in or on the way to.
    EProcedureType SceneID = EProcedureType::Invalid;

private:
    struct Replies;
};

}  // namespace VurHotfixRunTime
