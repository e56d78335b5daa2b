#pragma once
#include "engine/Registered.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// The stages in which the game layer starts. StartStage below tells what the framework does in each. Higher folders add
// their own steps to a stage, each in its own file, and get the node that the stage made:
//
//   static const StartStep sTables{StartStage::Tables, [](engine::Node*) { LoadAllTables(); }};
//
// Within a stage, steps with a lower order come first.
enum class StartStage {
    UIRoot,          // copies "UIRoot" into the scene, for good, and gives its "CanvasRoot" to the windows
    MainCamera,      // copies "MainCamera" into the scene, for good
    Hud,             // copies "HUD" into the scene, for good
    LoadingWindow,   // does nothing itself; src/ui shows the loading window
    Tables,          // does nothing itself; src/tables loads the tables
    Procedures,      // sets up sound and the procedures' machine; each folder adds its procedures
    FirstProcedure,  // does nothing itself; src/login starts the first procedure
};

struct StartStep : engine::Registered<StartStep> {
    using Action = std::function<void(engine::Node* copy)>;
    StartStep(StartStage stage, Action action, int order = 0) : stage(stage), action(std::move(action)), order(order) {}

    // Runs all steps of a stage, the lowest order first.
    static void Run(StartStage stage, engine::Node* copy = nullptr);

    const StartStage stage;
    const Action action;
    const int order;
};

}  // namespace VurHotfixRunTime
