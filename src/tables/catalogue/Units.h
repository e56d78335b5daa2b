// Units and monsters.
#pragma once
#include "tables/TableManager.h"

struct UnitBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"UnitBase", 0x34067398};
    int64_t Key() const { return ID; }

    int32_t ID = 0;    // unit number; ids at run time also hold the skin, in their top four bits
    int32_t Type = 0;  // unit kind code
    std::string Name;
    std::string Icon;
    std::string friendIcon;  // head icon of boss and tower defenders and of guild applicants
    std::string ChatIcon;    // small head icon for team, match and invitation lists
    std::string Intro;       // story for the illustration page
    int32_t BoundingX = 0;   // width, 100 = one world unit
    int32_t BoundingY = 0;   // height, 100 = one world unit
    std::string Introduce;   // text of the story page and of the monster tips
    std::string Inactivated;
    std::string chooseDesc;   // text for choosing a follower
    std::string fightIcon;    // head icon for the fight screen's role panel
    std::string bust;         // half-length portrait for dialogues; empty = hidden
    std::string monsterType;  // name of the monster's kind in the fight tips
    int32_t followType = 0;   // the follower's talent: 1 attack, 2 defence, 3 trick, 4 help
    std::string teamIcon;
    std::string loadingIcon;
    int32_t size = 0;
    TABLE_COLUMNS(ID, Type, Name, Icon, friendIcon, ChatIcon, Intro, BoundingX, BoundingY, Introduce, Inactivated,
                  chooseDesc, fightIcon, bust, monsterType, followType, teamIcon, loadingIcon, size)
};
using UnitBaseManager = QX_Table::TableManager<UnitBase>;

struct MonsterAttributeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"MonsterAttributeBase", 0x5E428A97, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(MonsterId, Level, 4); }

    int32_t MonsterId = 0;    // UnitBase id of the monster
    std::string MonsterName;  // name for the tower's list
    int32_t Level = 0;
    int32_t Hp = 0;
    int32_t Dodge = 0;
    int32_t MixAttack = 0;
    int32_t MaxAttack = 0;
    int32_t Crit = 0;
    int32_t Speed = 0;
    int32_t Precision = 0;
    int32_t Def = 0;
    int32_t CritRes = 0;
    int32_t Penetration = 0;
    int32_t CritDamage = 0;
    int32_t StunRes = 0;
    int32_t CorrosionRes = 0;
    int32_t BleedRes = 0;
    int32_t DebuffRes = 0;
    int32_t Luck = 0;
    TABLE_COLUMNS(MonsterId, MonsterName, Level, Hp, Dodge, MixAttack, MaxAttack, Crit, Speed, Precision, Def, CritRes,
                  Penetration, CritDamage, StunRes, CorrosionRes, BleedRes, DebuffRes, Luck)
};
using MonsterAttributeBaseManager = QX_Table::TableManager<MonsterAttributeBase>;
