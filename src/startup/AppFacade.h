#pragma once
#include "startup/HotFixHelper.h"

namespace VurBaseFramework {

// Hands the engine's calls to the start-up layer and, after the hand-over, to the game layer as well.
class AppFacade {
public:
    static AppFacade& Instance();
    // The game layer's operations; empty until the game layer takes over.
    StaticMethod mUpdateMethod, mLateUpdateMethod, mFixedUpdateMethod, mCloseMethod, mApplicationQuitMethod;

    void StartUp();
    void OnUpdate();
    void OnLateUpdate() { Run(mLateUpdateMethod); }
    void OnFixedUpdate() { Run(mFixedUpdateMethod); }
    void Close();
    void OnApplicationQuit() { Run(mApplicationQuitMethod); }

private:
    static void Run(const StaticMethod& method) {
        if (method) method();
    }
};

}  // namespace VurBaseFramework
