#include "world/units/BuffData.h"

#include "startup/log/Logger.h"
#include "tables/catalogue/Skills.h"

namespace VurHotfixRunTime {

void BuffData::InitDataByID(int64_t uuid, int buffID, int buffType, int time, const Attributes& effectAttr,
                            int64_t protecterUUID) {
    mID = uuid;
    mBuffID = buffID;
    mBuffType = buffType;
    UpdateData(time, effectAttr, protecterUUID);
    mBuffBase = BuffBaseManager::instance().Find(buffID);
    mBuffEffectBase = BuffEffectBaseManager::instance().Find(buffType);
    if (!mBuffEffectBase) Logger::LogFormat("找不到对应的BuffEffect表 Type -> {0}", buffType);
}

void BuffData::UpdateData(int time, const Attributes& effectAttr, int64_t protecterUUID) {
    mTime = time;
    mEffectAttr = effectAttr;
    mProtecterUUID = protecterUUID;
}

}  // namespace VurHotfixRunTime
