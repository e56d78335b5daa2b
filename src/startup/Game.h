#pragma once
#include "engine/Task.h"
#include "startup/basics/ObjectPool.h"

class PlatformBase;

namespace VurBaseFramework {

// The start-up layer: configuration, splash, update, and the hand-over to the game layer, whose own root is
// VurHotfixRunTime::Game.
class Game {
public:
    static constexpr std::string_view ENTRY_CLASS_NAME = "VurHotfixRunTime.GameEntry";

    static void Initialize();
    static void Update();
    static void Close();

    // The pool of the start-up layer's short-lived records; made when it is first used.
    static VurBaseFramework::ObjectPool& ObjectPool();
    // The host application's SDK, for the whole run.
    static PlatformBase& platform();

private:
    static engine::Task<> Start();
    static void StartGameEntry();
    static std::unique_ptr<VurBaseFramework::ObjectPool>& Pool();
};

}  // namespace VurBaseFramework
