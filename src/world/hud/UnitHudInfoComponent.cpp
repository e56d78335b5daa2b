#include "world/hud/UnitHudInfoComponent.h"

#include "engine/Time.h"
#include "framework/Game.h"
#include "startup/log/Logger.h"
#include "world/builders/ProcedureTypes.h"
#include "world/hud/HudInfo.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

namespace {

std::shared_ptr<HudInfoBase> Spawn(EHudInfoType type) {
    auto& pools = Game::PoolMgr();
    switch (type) {
        case EHudInfoType::Player: return pools.GetObjectPool<HudInfoPlayer>().Spawn();
        case EHudInfoType::Monster: return pools.GetObjectPool<HudInfoMonster>().Spawn();
        case EHudInfoType::WorldBoss: return pools.GetObjectPool<HudInfoWorldBoss>().Spawn();
        case EHudInfoType::GuildBoss: return pools.GetObjectPool<HudInfoGuildBoss>().Spawn();
    }
    Logger::LogError("未定义的HudInfo类型");
    return nullptr;
}

}  // namespace

void UnitHudInfoComponent::Awake(Unit* owner, EHudInfoType type) {
    mOwner = owner;
    mIsLeader = false;
    mHudInfo = Spawn(type);
    if (!mHudInfo) return;
    mHudInfo->InitInfo(owner);
    Listen<ProcedureEvents::TransProcedureArgs>(&UnitHudInfoComponent::OnEventSceneTrans);
}

void UnitHudInfoComponent::Update() {
    if (mHudInfo) mHudInfo->Update(engine::Time::Delta());
}

// Removes the plate from the screen before the scene is left.
void UnitHudInfoComponent::OnEventSceneTrans() {
    StopListening();
    if (mHudInfo) mHudInfo->OnUnspawn();
}

void UnitHudInfoComponent::Dispose() {
    Component::Dispose();
    StopListening();
    mOwner = nullptr;
    if (const auto plate = std::exchange(mHudInfo, nullptr)) plate->Dispose();
}

bool UnitHudInfoComponent::Visible() const { return mHudInfo && mHudInfo->Visible(); }
void UnitHudInfoComponent::SetVisible(bool visible) {
    if (mHudInfo) mHudInfo->SetVisible(visible);
}
void UnitHudInfoComponent::SetIsLeader(bool isLeader) {
    mIsLeader = isLeader;
    if (mHudInfo) mHudInfo->SetIsLeader(isLeader);
}
void UnitHudInfoComponent::Link(bool enable) {
    if (mHudInfo) mHudInfo->DisplayLink(enable);
}
void UnitHudInfoComponent::EnablemHpBar(bool enable) {
    if (mHudInfo) mHudInfo->EnablemHpBar(enable);
}
void UnitHudInfoComponent::AddBuff(int buffType) {
    if (mHudInfo) mHudInfo->AddBuff(buffType);
}
void UnitHudInfoComponent::RemoveBuff(int buffType) {
    if (mHudInfo) mHudInfo->RemoveBuff(buffType);
}

}  // namespace VurHotfixRunTime
