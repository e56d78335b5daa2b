// The abyss, the towers and treasure maps.
#pragma once
#include "tables/TableManager.h"

struct AbyssBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"AbyssBase", 0x2B1AD338};
    int64_t Key() const { return id; }

    int32_t id = 0;  // floor; also its BattleBase id and map id
    std::string name;
    int32_t count1 = 0;
    int32_t count2 = 0;  // extra entries for sale per day
    std::string items;
    int32_t lvlimit = 0;  // unlocks at this character level
    std::string des;
    std::string tradeTips;  // TranslateBase ids joined by "|", one purchase question each
    TABLE_COLUMNS(id, name, count1, count2, items, lvlimit, des, tradeTips)
};
using AbyssBaseManager = QX_Table::TableManager<AbyssBase>;

struct AbyssBossBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"AbyssBossBase", 0x4E5D4945};
    int64_t Key() const { return id; }

    int32_t id = 0;           // boss; also its SceneObjectBase id on the floor map
    int32_t mapId = 0;        // AbyssBase id of the floor
    std::string dropGroupId;  // drop list of the boss: a DropGroupBase id stored as digits in a string
    int32_t bossid = 0;       // UnitBase id of the boss
    TABLE_COLUMNS(id, mapId, dropGroupId, bossid)
};
using AbyssBossBaseManager = QX_Table::TableManager<AbyssBossBase>;

struct DailyTowerBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"DailyTowerBase", 0x769DF023};
    int64_t Key() const { return id; }

    int32_t id = 0;  // layer from 1; the row count is the tower's height
    std::string name;
    int32_t rewardId = 0;     // RewardBase id of the layer's reward
    int32_t type = 0;         // kind of layer; 2 = boss, 3 = choice of a boon
    int32_t chest = 0;        // 0 = no chest, 1 = chest that can be opened, other = chest only shown
    int32_t chestReward = 0;  // RewardBase id of the chest
    std::string desc;
    std::string fightTips;    // suggested fighting capacity as text
    int32_t max = 0;          // a player whose highest cleared layer is this one can climb to `max` without fights
    int32_t quickReward = 0;  // RewardBase id of the reward for climbing without a fight
    TABLE_COLUMNS(id, name, rewardId, type, chest, chestReward, desc, fightTips, max, quickReward)
};
using DailyTowerBaseManager = QX_Table::TableManager<DailyTowerBase>;

struct TowerRadomBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"TowerRadomBase", 0x666DB061};
    int64_t Key() const { return id; }

    int32_t id = 0;  // number of a boon that the server offers
    std::string title;
    std::string icon;  // picture, sprite of atlas DailyChallenge
    std::string desc;
    int32_t type = 0;  // kind of boon: 1 skill, 2 health, 3 calm, 4 revival, 5 armour
    int32_t addHp = 0;
    int32_t addPressure = 0;
    TABLE_COLUMNS(id, title, icon, desc, type, addHp, addPressure)
};
using TowerRadomBaseManager = QX_Table::TableManager<TowerRadomBase>;

struct TreasureBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"TreasureBase", 0xD2271282, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(ID, quality, 4); }

    struct MissionTarget : QX_Table::Binary {
        int32_t Type = 0;
        int32_t Target = 0;
        int32_t Num = 0;
        TABLE_COLUMNS(Type, Target, Num)
    };

    int32_t ID = 0;  // BattleBase id
    int32_t quality = 0;
    int32_t mapID = 0;
    std::string MonsterNum;
    std::string BossNum;
    std::string ItemNum;
    std::string BuffNum;
    std::string TestNum;
    MissionTarget mission;
    TABLE_COLUMNS(ID, quality, mapID, MonsterNum, BossNum, ItemNum, BuffNum, TestNum, mission)
};
using TreasureBaseManager = QX_Table::TableManager<TreasureBase>;

struct TreasureAffixBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"TreasureAffixBase", 0x713235C9};
    int64_t Key() const { return ID; }

    int32_t ID = 0;  // affix tag of a treasure map, above 0
    std::string BuffID;
    int32_t ExtraDrop = 0;
    std::string AffixName;  // affix name, put before item and battle names
    std::string AffixDes;   // text about the affix in the map's tips
    std::string EquipDes;   // text about equipment in the map's tips
    TABLE_COLUMNS(ID, BuffID, ExtraDrop, AffixName, AffixDes, EquipDes)
};
using TreasureAffixBaseManager = QX_Table::TableManager<TreasureAffixBase>;

struct TreasureLevelBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"TreasureLevelBase", 0x4441D403};
    int64_t Key() const { return MapLevel; }

    int32_t MapLevel = 0;
    int32_t MonLevel = 0;
    int32_t SkillLevel = 0;
    std::string ExpPower;
    std::string drop1;
    std::string drop2;
    std::string drop3;
    std::string drop4;
    std::string drop5;
    TABLE_COLUMNS(MapLevel, MonLevel, SkillLevel, ExpPower, drop1, drop2, drop3, drop4, drop5)
};
using TreasureLevelBaseManager = QX_Table::TableManager<TreasureLevelBase>;

struct TreasureMixBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"TreasureMixBase", 0x2CF0259C};
    int64_t Key() const { return ID; }

    int32_t ID = 0;  // workshop recipe, from 1 without gaps
    int32_t type = 0;
    std::string qualityIN;  // map that is needed, as "quality id,count"; empty = any quality
    std::string item;       // additional material as "item id-count"; empty = none
    int32_t maxNum = 0;     // most maps mixed in one request
    std::string MixDes;
    int32_t product = 0;    // ItemBase id of the result
    int32_t material1 = 0;  // ItemBase id of the first material
    int32_t material2 = 0;  // ItemBase id of the second material; 0 = none
    TABLE_COLUMNS(ID, type, qualityIN, item, maxNum, MixDes, product, material1, material2)
};
using TreasureMixBaseManager = QX_Table::TableManager<TreasureMixBase>;

struct TreasureTagBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"TreasureTagBase", 0x1CABCAF6};
    int64_t Key() const { return ID; }

    int32_t ID = 0;  // number of a kind of treasure-map battle for teams
    std::string TagName;
    int32_t battleID = 0;  // BattleBase id of the battle
    TABLE_COLUMNS(ID, TagName, battleID)
};
using TreasureTagBaseManager = QX_Table::TableManager<TreasureTagBase>;
