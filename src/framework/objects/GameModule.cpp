#include "framework/objects/GameModule.h"

#include "framework/objects/ReferencePool.h"
#include "framework/registry/TypeName.h"

namespace VurHotfixFramework {

void GameModuleManager::Insert(std::unique_ptr<GameModuleBase> module) {
    const auto lower = std::find_if(sModules.begin(), sModules.end(),
                                    [&](auto& other) { return other->Priority() < module->Priority(); });
    sModules.insert(lower, std::move(module));
}

// Updates all modules. An exception in one ends only that module's update; the next ones still run.
void GameModuleManager::Update(float deltaTime) {
    for (const auto& module : sModules) RunGuarded(typeid(*module), [&] { module->Update(deltaTime); });
}

void GameModuleManager::LateUpdate(float deltaTime) {
    for (const auto& module : sModules) RunGuarded(typeid(*module), [&] { module->LateUpdate(deltaTime); });
}

void GameModuleManager::Shutdown() {
    for (auto module = sModules.rbegin(); module != sModules.rend(); ++module)
        RunGuarded(typeid(**module), [&] { (*module)->Shutdown(); });
    while (!sModules.empty()) sModules.pop_back();
    ReferencePool::ClearAll();
}

}  // namespace VurHotfixFramework
