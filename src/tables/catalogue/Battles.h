// Battles, elite bosses and PVP segments.
#pragma once
#include "tables/TableManager.h"

struct BattleBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"BattleBase", 0xC1E937C4};
    int64_t Key() const { return id; }

    // Kinds of battles, in levelType; kinds that are not named are ordinary, too.
    enum LevelType { Ordinary = 0, Realm = 1, RealmTier = 2, Guide = 3, Boss = 5, Abyss = 8, TreasureMap = 11 };
    bool IsOfRealm() const { return levelType == Realm || levelType == RealmTier; }

    struct MonsterInfo : QX_Table::Binary {
        int32_t MonsterId = 0;  // UnitBase id
        int32_t MonsterLv = 0;
        TABLE_COLUMNS(MonsterId, MonsterLv)
    };
    struct Monsters : QX_Table::Binary {
        std::vector<MonsterInfo> Monster;
        TABLE_COLUMNS(Monster)
    };
    struct MissionTarget : QX_Table::Binary {
        int32_t Type = 0;  // 0 kill monsters, 1 search rooms, 2 clear map objects
        int32_t Target = 0;
        int32_t Num = 0;
        TABLE_COLUMNS(Type, Target, Num)
    };
    struct SupplyType : QX_Table::Binary {
        int32_t SupplyID = 0;  // ItemBase id
        int32_t Num = 0;
        TABLE_COLUMNS(SupplyID, Num)
    };
    struct AllSupply : QX_Table::Binary {
        std::vector<SupplyType> SupplyInfo;
        TABLE_COLUMNS(SupplyInfo)
    };
    struct Cost : QX_Table::Binary {
        int32_t Id = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        TABLE_COLUMNS(Id, Num)
    };
    struct Costs : QX_Table::Binary {
        std::vector<Cost> cost;
        TABLE_COLUMNS(cost)
    };
    struct PrefixID : QX_Table::Binary {
        std::vector<int32_t> ID;  // BattleBase ids; 0 among them = the battle is unlocked from the start
        TABLE_COLUMNS(ID)
    };
    struct LevelIDs : QX_Table::Binary {
        std::vector<int32_t> id;  // BattleBase id of tier n at entry n-1
        TABLE_COLUMNS(id)
    };

    int32_t id = 0;  // battle number, which messages call Checkpoint or InstanceID
    std::string name;
    Monsters monsterList;  // monsters of the run, which are also previewed
    MissionTarget mission;
    AllSupply supply;    // supplies the run hands out
    int32_t reward = 0;  // RewardBase id of the reward
    Costs cost;
    int32_t chapterId = 0;    // ChapterBase id; 99 = tutorial
    std::string chapterName;  // chapter name in team rooms, titles and invitations
    int32_t instanceId = 0;
    int32_t battleMode = 0;  // 0 solo, 1 multi-player, 2 nightmare
    int32_t levelLimit = 0;
    PrefixID prefixId;  // battles of which one must be won to unlock this one
    int32_t linkMission = 0;
    int32_t mapID = 0;  // MapBase id of the run, unused for treasure-map battles
    int32_t createSceneObjID = 0;
    int32_t IfOpen = 0;            // 1 = not released yet
    std::string DungeonMisc;       // free text in the mission area before the fight
    int32_t levelType = Ordinary;  // a LevelType
    LevelIDs LevelID;              // tier battles of a mystery realm; else empty
    std::string missionDesc;
    int32_t fightingTips = 0;
    // Level of the loot, and the monster level shown; monsters fight at the levels that monsterList gives them.
    int32_t monsterLv = 0;
    std::string Icon;  // unit icon for team rooms and invitations; empty = none
    int32_t specialLevl = 0;
    std::string BattleIcon;
    std::string cost2;  // stamina that a sweep costs: 2 for "0-2"
    int32_t type = 0;
    int32_t MonsterType = 0;
    TABLE_COLUMNS(id, name, monsterList, mission, supply, reward, cost, chapterId, chapterName, instanceId, battleMode,
                  levelLimit, prefixId, linkMission, mapID, createSceneObjID, IfOpen, DungeonMisc, levelType, LevelID,
                  missionDesc, fightingTips, monsterLv, Icon, specialLevl, BattleIcon, cost2, type, MonsterType)
};
using BattleBaseManager = QX_Table::TableManager<BattleBase>;

struct BossBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"BossBase", 0xDF98E80A};
    int64_t Key() const { return ID; }

    int32_t ID = 0;
    int32_t mission = 0;   // BattleBase id of the fight
    std::string bossIcon;  // unit icon in the elite-boss window
    std::string name;
    int32_t bosstype = 0;     // boss kind; the team window lists the bosses before the second one of kind 1
    std::string description;  // text of the boss's message window
    TABLE_COLUMNS(ID, mission, bossIcon, name, bosstype, description)
};
using BossBaseManager = QX_Table::TableManager<BossBase>;

struct SegmentBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SegmentBase", 0xC8A30167};
    int64_t Key() const { return ID; }

    int32_t ID = 0;  // segment level; ID + 1 is the next segment
    std::string name;
    int32_t exp = 0;           // experience from which a player belongs to the segment
    int32_t seasonReward = 0;  // RewardBase id of the season reward
    int32_t weekReward = 0;    // RewardBase id of the weekly reward
    int32_t firstReward = 0;
    std::string icon;  // badge, sprite of atlas PvPAltas
    TABLE_COLUMNS(ID, name, exp, seasonReward, weekReward, firstReward, icon)
};
using SegmentBaseManager = QX_Table::TableManager<SegmentBase>;
