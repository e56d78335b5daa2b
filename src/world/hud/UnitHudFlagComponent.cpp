#include "world/hud/UnitHudFlagComponent.h"

#include "battle/control/FightingEvents.h"
#include "framework/Game.h"
#include "startup/Logger.h"
#include "world/hud/HudFlag.h"
#include "world/units/Facades.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

namespace {

const ObjectEventFacadeAttribute<Ticked<UnitHudFlagComponent, Unit*>> sPlain;
const ObjectEventFacadeAttribute<Ticked<UnitHudFlagWorldBossComponent, Unit*>> sWorldBoss;
const ObjectEventFacadeAttribute<Ticked<UnitHudFlagGuildBossComponent, Unit*>> sGuildBoss;

}  // namespace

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
    mOwner = owner;
    mHudFlag = SpawnFlag();
    mHudFlag->Init(owner);
    Listen<FightingEvents::ActionMarkerEvent>(&UnitHudFlagComponent::OnActionMarker);
    Listen<FightingEvents::SkillTargetFlagEvent>(&UnitHudFlagComponent::OnSkillTargetFlagEvent);
}

void UnitHudFlagComponent::Dispose() {
    Component::Dispose();
    StopListening();
    mOwner = nullptr;
    if (const auto flag = std::exchange(mHudFlag, nullptr)) flag->Dispose();
}

void UnitHudFlagComponent::Update() {
    if (mHudFlag) mHudFlag->Update();
}

bool UnitHudFlagComponent::IsMeant(int64_t uuid) const {
    constexpr int64_t kEveryUnit = -1;
    return mHudFlag && mOwner && (uuid == mOwner->UUID() || uuid == kEveryUnit);
}

void UnitHudFlagComponent::OnActionMarker(const FightingEvents::ActionMarkerEvent& event) {
    if (IsMeant(event.UUID)) mHudFlag->DisplayMarker(event.Enable, event.MarkType);
}

void UnitHudFlagComponent::OnSkillTargetFlagEvent(const FightingEvents::SkillTargetFlagEvent& event) {
    Logger::LogFormat("{0}={1}", event.UUID, event.Flag);
    if (IsMeant(event.UUID)) mHudFlag->DisplayHighlight(event.Flag);
}

void UnitHudFlagComponent::DisplayWaiting(bool enable) {
    Logger::LogFormat("DisplayWaiting==={0}={1}", mOwner ? mOwner->UUID() : 0, enable);
    if (mHudFlag) mHudFlag->DisplayWaiting(enable);
}

}  // namespace VurHotfixRunTime
