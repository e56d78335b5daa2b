#pragma once
#include "startup/ObjectPool.h"

namespace VurBaseFramework {

// The start-up layer: configuration, splash, update, and the hand-over to the game layer.
class Game {
public:
    // Of the start-up layer's short-lived records; made when it is first used.
    static VurBaseFramework::ObjectPool& ObjectPool();
    static void Close();

private:
    static std::unique_ptr<VurBaseFramework::ObjectPool>& Pool();
};

}  // namespace VurBaseFramework
