#pragma once
#include "standard.h"
#include "tables/Codes.h"

namespace VurHotfixRunTime {

// One bit for each type, and unions of them. The two bosses have no bit of their own: their values only name a kind.
enum class EUnitTypeFlag : uint32_t {
    Invalid = 0,
    WorldBoss = 1,
    GuildBoss = 2,
    Soldier = 1u << 1,
    Tasoism = 1u << 2,
    Assassin = 1u << 3,
    Doctor = 1u << 4,
    Monk = 1u << 5,
    Hunter = 1u << 6,
    Musician = 1u << 7,
    Eunuch = 1u << 8,
    YaoTong = 1u << 9,
    NormalMonster = 1u << 21,
    EliteMonster = 1u << 22,
    Boss = 1u << 23,
    InteractObj = 1u << 24,
    Obstacle = 1u << 25,
    Corpse = 1u << 26,
    Retinue = 1u << 31,
    Role = 0x3FE,
    Monster = NormalMonster | EliteMonster | Boss,
    SceneObj = InteractObj | Obstacle,
};
constexpr bool HasAny(EUnitTypeFlag flag, EUnitTypeFlag of) {
    return (static_cast<uint32_t>(flag) & static_cast<uint32_t>(of)) != 0;
}

// Kinds of name plates.
enum class EHudInfoType { Player, Monster, WorldBoss, GuildBoss };

enum class EDirection { Left, Right };

}  // namespace VurHotfixRunTime
