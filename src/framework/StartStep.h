#pragma once
#include "engine/Registered.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// How the game layer comes up. The framework does what stands on the right; floors above add their own steps to a
// stage, each in its own file, and get what the stage made:
//
//   static const StartStep sTables{StartStage::Tables, [](engine::Node*) { LoadAllTables(); }};
//
// Within a stage, steps with a lower order come first.
enum class StartStage {
    UIRoot,          // copies "UIRoot" into the scene, for good, and gives its "CanvasRoot" to the windows
    MainCamera,      // copies "MainCamera"
    Hud,             // copies "HUD"
    LoadingWindow,   // (shown by the floor of the windows)
    Tables,          // (loaded by the floor of the tables)
    Procedures,      // sets up sound and the procedures' machine; each floor adds its procedures
    FirstProcedure,  // (started by the floor of the login)
};

struct StartStep : engine::Registered<StartStep> {
    using Action = std::function<void(engine::Node* copy)>;
    StartStep(StartStage stage, Action action, int order = 0) : stage(stage), action(std::move(action)), order(order) {}

    // Runs the floors' steps of a stage.
    static void Run(StartStage stage, engine::Node* copy = nullptr);

    const StartStage stage;
    const Action action;
    const int order;
};

}  // namespace VurHotfixRunTime
