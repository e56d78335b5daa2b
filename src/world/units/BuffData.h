#pragma once
#include "framework/objects/ObjectPoolManager.h"

struct BuffBase;
struct BuffEffectBase;
namespace Msg {
struct AttriData;
}

namespace VurHotfixRunTime {

// One buff that a unit carries.
class BuffData final : public VurHotfixFramework::IPoolObject {
public:
    using Attributes = std::vector<std::shared_ptr<Msg::AttriData>>;

    void InitDataByID(int64_t uuid, int buffID, int buffType, int time, const Attributes& effectAttr,
                      int64_t protecterUUID);
    void UpdateData(int time, const Attributes& effectAttr, int64_t protecterUUID);

    int64_t ID() const { return mID; }
    int BuffID() const { return mBuffID; }
    int BuffType() const { return mBuffType; }  // row of BuffEffectBase
    int Time() const { return mTime; }          // rounds left
    const Attributes& EffectAttr() const { return mEffectAttr; }
    const ::BuffBase* BuffBase() const { return mBuffBase; }
    const ::BuffEffectBase* BuffEffectBase() const { return mBuffEffectBase; }
    int64_t ProtecterUUID() const { return mProtecterUUID; }

private:
    int64_t mID = 0;
    int mBuffID = 0, mBuffType = 0, mTime = 0;
    Attributes mEffectAttr;
    const ::BuffBase* mBuffBase = nullptr;
    const ::BuffEffectBase* mBuffEffectBase = nullptr;
    int64_t mProtecterUUID = 0;
};

}  // namespace VurHotfixRunTime
