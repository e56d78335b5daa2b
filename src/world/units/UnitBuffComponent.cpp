#include "world/units/UnitBuffComponent.h"

#include "framework/Game.h"
#include "framework/objects/ObjectPoolManager.h"
#include "protocol/Units.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Skills.h"
#include "world/hud/UnitHudInfoComponent.h"
#include "world/units/BuffData.h"
#include "world/units/Unit.h"
#include "world/units/UnitEffectComponent.h"
#include "world/units/UnitEvents.h"

namespace VurHotfixRunTime {

int64_t UnitBuffComponent::UUID() const { return mOwner ? mOwner->UUID() : 0; }

void UnitBuffComponent::AddBuff(int64_t uuid, int buffID, int buffType, int time, const Attributes& effectAttr,
                                int64_t protectUUID) {
    if (mID2DataDict.contains(uuid)) {
        Logger::LogFormat("添加失败. 已存在BUFF ID->{0},将执行更新操作!!", uuid);
        return UpdateBuff(uuid, time, effectAttr, protectUUID);
    }
    Logger::LogFormat("--------------------------------------------------------------{0}", buffType);
    // Skips the party's powers, buffs for the whole run: another window lists them.
    if (const BuffBase* row = BuffBaseManager::instance().Find(buffType); row && !row->bufficon.empty()) return;

    const auto data = Game::PoolMgr().GetObjectPool<BuffData>().Spawn();
    data->InitDataByID(uuid, buffID, buffType, time, effectAttr, protectUUID);
    mID2DataDict[uuid] = data;
    mType2IdListDict[buffType].push_back(uuid);
    if (std::ranges::find(mBuffTypeOrderList, buffType) == mBuffTypeOrderList.end()) {
        mBuffTypeOrderList.push_back(buffType);
        if (mOwner && mOwner->HudInfoComponent()) mOwner->HudInfoComponent()->AddBuff(buffType);
    }
    Notify();
}

void UnitBuffComponent::UpdateBuff(int64_t uuid, int time, const Attributes& effectAttr, int64_t protectUUID) {
    if (!mID2DataDict.contains(uuid)) return Logger::LogErrorFormat("更新失败. 不存在BUFF ID->{0}", uuid);
    Logger::LogFormat("BUFF更新 Uid = {0} 回合数 = {1} protectID = {2}", uuid, time, protectUUID);
    if (!effectAttr.empty() && effectAttr[0])
        Logger::LogFormat("        属性类型 = {0} 属性值 = {1}", effectAttr[0]->AttriType, effectAttr[0]->Value);
    BuffEffect(uuid, time, effectAttr, protectUUID);
}

void UnitBuffComponent::BuffEffect(int64_t uuid, int time, const Attributes& effectAttr, int64_t protectUUID) {
    const auto data = GetBuffDataByID(uuid);
    if (!data) return;
    data->UpdateData(time, effectAttr, protectUUID);
    Notify();
}

void UnitBuffComponent::RemoveBuff(int64_t uuid) {
    const auto data = GetBuffDataByID(uuid);
    if (!data) return Logger::LogErrorFormat("移除失败. 不存在此BUFF ID->{0}", uuid);
    mID2DataDict.erase(uuid);
    const int buffType = data->BuffType();
    auto& sameType = mType2IdListDict[buffType];
    std::erase(sameType, uuid);
    if (sameType.empty()) EndType(buffType);
    Game::PoolMgr().GetObjectPool<BuffData>().Unspawn(data);
    Notify();
}

// Removes a type's icon and effect. The free place on the name plate may then show another type.
void UnitBuffComponent::EndType(int buffType) {
    std::erase(mBuffTypeOrderList, buffType);
    if (auto* plate = mOwner ? mOwner->HudInfoComponent() : nullptr) {
        plate->RemoveBuff(buffType);
        for (const int shown : mBuffTypeOrderList) plate->AddBuff(shown);
    }
    if (const auto effect = mType2EffectObjDict.extract(buffType)) RemoveKeepEffect(effect.mapped());
}

void UnitBuffComponent::RemoveKeepEffect(EffectObject* effect) const {
    auto* effects = mOwner ? mOwner->GetComponent<UnitEffectComponent>() : nullptr;
    if (effects) effects->RemoveEffect(effect);
}

void UnitBuffComponent::AddBuffKeepEffect(int buffType, EffectObject* effectObject) {
    if (!mType2EffectObjDict.try_emplace(buffType, effectObject).second)
        Logger::LogErrorFormat("已存在此BUFF类型的持续特效 -> buffType = {0}", buffType);
}

bool UnitBuffComponent::IsExistBuffByType(int buffType) const {
    const auto* buffs = GetBuffIDListByType(buffType);
    return buffs && !buffs->empty();
}

std::shared_ptr<BuffData> UnitBuffComponent::GetBuffDataByID(int64_t uuid) const {
    const auto found = mID2DataDict.find(uuid);
    return found == mID2DataDict.end() ? nullptr : found->second;
}

const std::vector<int64_t>* UnitBuffComponent::GetBuffIDListByType(int buffType) const {
    const auto found = mType2IdListDict.find(buffType);
    return found == mType2IdListDict.end() ? nullptr : &found->second;
}

void UnitBuffComponent::Notify() { Game::EventMgr().FireNow(UnitEvents::BuffModifyEvent{this}); }

void UnitBuffComponent::Dispose() {
    Component::Dispose();
    mType2IdListDict.clear();
    mBuffTypeOrderList.clear();
    for (const auto& [uuid, data] : std::exchange(mID2DataDict, {}))
        Game::PoolMgr().GetObjectPool<BuffData>().Unspawn(data);
    for (const auto& [type, effect] : std::exchange(mType2EffectObjDict, {})) RemoveKeepEffect(effect);
    mOwner = nullptr;
    Notify();
}

}  // namespace VurHotfixRunTime
