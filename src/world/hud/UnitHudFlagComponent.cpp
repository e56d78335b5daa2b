#include "world/hud/UnitHudFlagComponent.h"

#include "framework/Game.h"
#include "framework/objects/ObjectPoolManager.h"
#include "startup/basics/Utility.h"

namespace VurHotfixRunTime {

std::shared_ptr<HudFlag> UnitHudFlagComponent::SpawnFlag() const {
    return Game::PoolMgr().GetObjectPool<HudFlag>().Spawn();
}
std::shared_ptr<HudFlag> UnitHudFlagWorldBossComponent::SpawnFlag() const {
    return Game::PoolMgr().GetObjectPool<WorldBossHudFlag>().Spawn();
}
std::shared_ptr<HudFlag> UnitHudFlagGuildBossComponent::SpawnFlag() const {
    return Game::PoolMgr().GetObjectPool<GuildBossHudFlag>().Spawn();
}

void UnitHudFlagComponent::Awake(Unit* owner) {
    mHudFlag = SpawnFlag();
    mHudFlag->Init(owner);
}

void UnitHudFlagComponent::Dispose() {
    Component::Dispose();
    if (const auto flag = std::exchange(mHudFlag, nullptr)) flag->Dispose();
}

void UnitHudFlagComponent::Update() {
    if (mHudFlag) mHudFlag->Update();
}

void UnitHudFlagComponent::SetVisible(bool visible) {
    if (mHudFlag) Utility::GameObj::SetActive(mHudFlag->Instance(), visible);
}
void UnitHudFlagComponent::DisplayMarker(bool enable, HudFlag::EMarkType type) {
    if (mHudFlag) mHudFlag->DisplayMarker(enable, type);
}
void UnitHudFlagComponent::DisplayHighlight(bool enable) {
    if (mHudFlag) mHudFlag->DisplayHighlight(enable);
}
void UnitHudFlagComponent::DisplayWaiting(bool enable) {
    if (mHudFlag) mHudFlag->DisplayWaiting(enable);
}

}  // namespace VurHotfixRunTime
