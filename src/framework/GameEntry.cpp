/*
 * Connects the start-up layer with the game layer: a static object registers the entry functions
 * by name, Initialize starts the game, and the update functions drive the modules with the frame's
 * time. Beside that, two timers set the light to 0 after 180 seconds and back to 1 at a touch.
 */
#include "engine/Time.h"
#include "engine/system/Input.h"
#include "framework/Game.h"
#include "startup/Game.h"
#include "startup/HotFixHelper.h"
#include "startup/basics/TimeManager.h"
#include "startup/host/PlatformBase.h"

namespace VurHotfixRunTime {

// The start-up layer calls these operations once all files are up to date.
class GameEntry {
public:
    static void Initialize() {
        Game::Init();
        DimWhenIdle();
        sTimer.AddTimer(0, kTouchWatcher, [](int) {
            // Without a touch the light and the idle timer are left as they are.
            if (engine::Input::TouchCount() == 0) return;
            SetLight(1);
            DimWhenIdle();
        });
    }
    static void Update() {
        // This timer belongs to no module, so GameModuleManager does not update it.
        sTimer.Update();
        GameModuleManager::Update(engine::Time::Delta());
    }
    static void LateUpdate() { GameModuleManager::LateUpdate(engine::Time::Delta()); }
    static void FixedUpdate() {}
    static void Close() {}
    static void ApplicationQuit() { GameModuleManager::Shutdown(); }

private:
    // The numbers tell the two timers of sTimer apart, so they must differ.
    static constexpr int kDimmer = 0, kTouchWatcher = 1;
    static constexpr float kIdleSeconds = 180;

    static void DimWhenIdle() {
        sTimer.AddTimer(kIdleSeconds, kDimmer, [](int) { SetLight(0); });
    }
    static void SetLight(float light) { VurBaseFramework::Game::platform().SetLight(light); }

    static inline TimeManager::TimerSpawnHelp sTimer;
};

namespace {
// Made during static initialisation, so the names are registered before the start-up layer calls
// Initialize.
const VurBaseFramework::HotFixHelper::EntryType sEntry("VurHotfixRunTime.GameEntry",
                                                       {{"Initialize", &GameEntry::Initialize},
                                                        {"Update", &GameEntry::Update},
                                                        {"LateUpdate", &GameEntry::LateUpdate},
                                                        {"FixedUpdate", &GameEntry::FixedUpdate},
                                                        {"Close", &GameEntry::Close},
                                                        {"ApplicationQuit", &GameEntry::ApplicationQuit}});
}

}  // namespace VurHotfixRunTime
