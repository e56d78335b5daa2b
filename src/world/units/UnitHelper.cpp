#include "world/units/UnitHelper.h"

#include "startup/log/Logger.h"
#include "tables/catalogue/Units.h"
#include "world/units/UnitKinds.h"

namespace VurHotfixRunTime {

namespace {

template <class Kind>
std::shared_ptr<Unit> Create(uint32_t unitID, int64_t uuid, float timeScale, const char* animation) {
    const auto unit = EntityFactory::Create<Kind>(uuid, unitID);
    static_cast<Unit&>(*unit).PlayAnimation(animation, false, timeScale);
    return unit;
}

constexpr const char *kStanding = "idle_nat", *kReady = "idle_atk";

}  // namespace

EUnitTypeFlag UnitHelper::FlagByType(EUnitType type) {
    const int number = static_cast<int>(type);
    const bool hasFlag = (number >= 1 && number <= 9) || (number >= 21 && number <= 26) || type == EUnitType::Retinue;
    return hasFlag ? static_cast<EUnitTypeFlag>(1u << number) : EUnitTypeFlag::Invalid;
}

bool UnitHelper::IsOwn(int64_t uuid) { return uuid != 0 && uuid == Features::PlayerUUID(); }

std::shared_ptr<Unit> UnitHelper::CreateUnitByID(uint32_t unitID, int64_t uuid, float timeScale) {
    const UnitBase* row = UnitBaseManager::instance().Find(Unit::GetUnitID(unitID));
    if (!row) {
        Logger::LogErrorFormat("UnitBase 找不到此单位 ID = {0}", unitID);
        return nullptr;
    }
    const EUnitTypeFlag flag = FlagByType(static_cast<EUnitType>(row->Type));
    if (HasAny(flag, EUnitTypeFlag::Role)) return Create<Player>(unitID, uuid, timeScale, kStanding);
    if (HasAny(flag, EUnitTypeFlag::Monster)) return Create<Monster>(unitID, uuid, timeScale, kReady);
    if (flag == EUnitTypeFlag::Retinue) return Create<Retinue>(unitID, uuid, timeScale, kStanding);
    if (flag == EUnitTypeFlag::Corpse) return Create<Corpse>(unitID, uuid, timeScale, kStanding);
    Logger::LogErrorFormat("此单位类型未定义 Type = {0}", row->Type);
    return nullptr;
}

std::shared_ptr<Unit> UnitHelper::CreateUnitByIDForType(uint32_t unitID, int64_t uuid, float timeScale,
                                                        EUnitTypeFlag type) {
    switch (type) {
        case EUnitTypeFlag::Role: return Create<Player>(unitID, uuid, timeScale, kStanding);
        case EUnitTypeFlag::Retinue: return Create<Retinue>(unitID, uuid, timeScale, kStanding);
        case EUnitTypeFlag::Corpse: return Create<Corpse>(unitID, uuid, timeScale, kStanding);
        case EUnitTypeFlag::Monster: return Create<Monster>(unitID, uuid, timeScale, kReady);
        case EUnitTypeFlag::WorldBoss: return Create<WorldBoss>(unitID, uuid, timeScale, kReady);
        case EUnitTypeFlag::GuildBoss: return Create<GuildBoss>(unitID, uuid, timeScale, kReady);
        default: Logger::LogErrorFormat("此单位类型未定义 Type = {0}", static_cast<uint32_t>(type)); return nullptr;
    }
}

}  // namespace VurHotfixRunTime
