#include "framework/objects/Fsm.h"

namespace VurHotfixFramework {

// Walks a copy of the list: machines may be added or removed during their updates.
void FsmManager::Update(float deltaTime) {
    for (const auto& fsm : std::vector(mFsms))
        if (!fsm->IsDestroyed()) fsm->Update(deltaTime);
}

void FsmManager::LateUpdate(float deltaTime) {
    for (const auto& fsm : std::vector(mFsms))
        if (!fsm->IsDestroyed()) fsm->LateUpdate(deltaTime);
}

void FsmManager::Shutdown() {
    for (const auto& fsm : std::exchange(mFsms, {})) fsm->Shutdown();
}

FsmBase* FsmManager::Find(const std::type_info& owner) const {
    for (const auto& fsm : mFsms)
        if (fsm->OwnerType() == owner) return fsm.get();
    return nullptr;
}

bool FsmManager::Destroy(const std::type_info& owner) {
    const auto found = std::ranges::find_if(mFsms, [&](auto& fsm) { return fsm->OwnerType() == owner; });
    if (found == mFsms.end()) return false;
    const auto fsm = *found;
    fsm->Shutdown();
    std::erase(mFsms, fsm);
    return true;
}

}  // namespace VurHotfixFramework
