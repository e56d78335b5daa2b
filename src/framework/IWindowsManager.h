#pragma once
#include "framework/Game.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// The part of the windows' manager that lower code uses.
class IWindowsManager {
public:
    virtual ~IWindowsManager() = default;
    virtual void SetWindowsRoot(engine::Node* root) = 0;
};

// Registers the class of the windows' manager, which higher code has; the game root makes it with the other modules.
//
//   class WindowsManager final : public VurHotfixFramework::GameModuleBase, public IWindowsManager { ... };
//   static const WindowsModule<WindowsManager> sModule;
template <class T>
struct WindowsModule {
    WindowsModule() {
        Game::sMakeWindows = []() -> IWindowsManager* {
            T* windows = GameModuleManager::CreateModule<T>();
            Game::sWindowsMgr = windows;
            return windows;
        };
    }
};

}  // namespace VurHotfixRunTime
