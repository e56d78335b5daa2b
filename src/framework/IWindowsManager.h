#pragma once
#include "framework/Game.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// What the floors below the windows need of them.
class IWindowsManager {
public:
    virtual ~IWindowsManager() = default;
    virtual void SetWindowsRoot(engine::Node* root) = 0;
};

// The windows stand on a floor above: their manager names itself, and the game root makes it with the other modules.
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
