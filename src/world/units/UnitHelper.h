#pragma once
#include "framework/Provided.h"
#include "world/units/UnitTypes.h"

namespace VurHotfixRunTime {

class Unit;

namespace Features {
inline Provided<int64_t()> PlayerUUID = OrPending("CharacterDataController::UUID");
}

class UnitHelper {
public:
    // Returns the type's bit; Invalid for the two kinds of bosses, which have none.
    static EUnitTypeFlag FlagByType(EUnitType type);
    static bool IsRole(EUnitType type) { return HasAny(FlagByType(type), EUnitTypeFlag::Role); }

    // Returns true for the id of the player's own character.
    static bool IsOwn(int64_t uuid);

    // Makes the kind of unit that the table row calls for, playing its idle clip. Returns null and logs an error when
    // there is no row or no kind for it.
    static std::shared_ptr<Unit> CreateUnitByID(uint32_t unitID, int64_t uuid, float timeScale = 1);
    // Makes the kind of unit that the caller names: Role, Monster, Corpse, Retinue, WorldBoss or GuildBoss.
    static std::shared_ptr<Unit> CreateUnitByIDForType(uint32_t unitID, int64_t uuid, float timeScale = 1,
                                                       EUnitTypeFlag type = EUnitTypeFlag::Monster);
};

}  // namespace VurHotfixRunTime
