#pragma once
#include "framework/objects/Entity.h"

namespace Msg {
struct AttriData;
}

namespace VurHotfixRunTime {

class BuffData;
class EffectObject;
class Unit;

// Keeps the buffs of a unit, by their own numbers and by type. Each type has one icon on the name plate and at most one
// looping effect. Every change fires UnitEvents::BuffModifyEvent.
class UnitBuffComponent final : public VurHotfixFramework::Component {
public:
    using Attributes = std::vector<std::shared_ptr<Msg::AttriData>>;

    void Awake(Unit* owner) { mOwner = owner; }
    void Dispose() override;
    int64_t UUID() const;  // id of the unit

    // Adds a buff, or updates it when the unit carries it already.
    void AddBuff(int64_t uuid, int buffID, int buffType, int time, const Attributes& effectAttr, int64_t protectUUID);
    void UpdateBuff(int64_t uuid, int time, const Attributes& effectAttr, int64_t protectUUID);
    void BuffEffect(int64_t uuid, int time, const Attributes& effectAttr, int64_t protectUUID);
    void RemoveBuff(int64_t uuid);
    void AddBuffKeepEffect(int buffType, EffectObject* effectObject);

    bool IsExistBuffByType(int buffType) const;
    bool IsExistBuffKeepEffect(int buffType) const { return mType2EffectObjDict.contains(buffType); }
    std::shared_ptr<BuffData> GetBuffDataByID(int64_t uuid) const;
    const std::vector<int64_t>* GetBuffIDListByType(int buffType) const;  // null if the unit never had such a buff
    const std::vector<int>& BuffTypeOrderList() const { return mBuffTypeOrderList; }
    int BuffCount() const { return static_cast<int>(mID2DataDict.size()); }

private:
    void EndType(int buffType);
    void RemoveKeepEffect(EffectObject* effect) const;
    void Notify();

    Unit* mOwner = nullptr;
    std::map<int, std::vector<int64_t>> mType2IdListDict;
    std::map<int64_t, std::shared_ptr<BuffData>> mID2DataDict;
    std::vector<int> mBuffTypeOrderList;  // types in the order in which they appeared
    std::map<int, EffectObject*> mType2EffectObjDict;
};

}  // namespace VurHotfixRunTime
