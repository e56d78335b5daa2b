#include "startup/Game.h"

namespace VurBaseFramework {

std::unique_ptr<ObjectPool>& Game::Pool() {
    static std::unique_ptr<VurBaseFramework::ObjectPool> pool;
    return pool;
}

ObjectPool& Game::ObjectPool() {
    if (!Pool()) Pool() = std::make_unique<VurBaseFramework::ObjectPool>();
    return *Pool();
}

void Game::Close() { Pool().reset(); }

}  // namespace VurBaseFramework
