// The guild, its boss and war, and the arena.
#pragma once
#include "tables/TableManager.h"

struct GuildBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"GuildBase", 0xA0DA7844};
    int64_t Key() const { return id; }

    int32_t id = 0;
    int32_t level = 0;
    int32_t nextLvExp = 0;  // guild experience up to the next level
    std::string welfareItem;
    int32_t memberSize = 0;
    std::string MeassgeInfo;
    std::string TextInfo;
    std::string levelDesc;
    std::string buildingIcon;
    int32_t ViceNum = 0;
    int32_t EliteNum = 0;
    TABLE_COLUMNS(id, level, nextLvExp, welfareItem, memberSize, MeassgeInfo, TextInfo, levelDesc, buildingIcon,
                  ViceNum, EliteNum)
};
using GuildBaseManager = QX_Table::TableManager<GuildBase>;

struct GuildContributionBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"GuildContributionBase", 0x86B3A3FB};
    int64_t Key() const { return id; }

    struct CostItem : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        int32_t Name = 0;  // TranslateBase id of the option's name
        TABLE_COLUMNS(ID, Num, Name)
    };
    struct CostList : QX_Table::Binary {
        std::vector<CostItem> data;
        TABLE_COLUMNS(data)
    };
    struct GuildItem : QX_Table::Binary {
        int32_t ID = 0;
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };

    int32_t id = 0;          // number of the contribution group, sent by the server
    CostList levelCostItem;  // ways to contribute; requests name them by position
    int32_t lv = 0;
    GuildItem contribute;  // personal contribution earned; only Num is read
    int32_t exp = 0;
    TABLE_COLUMNS(id, levelCostItem, lv, contribute, exp)
};
using GuildContributionBaseManager = QX_Table::TableManager<GuildContributionBase>;

struct GuildSkillBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"GuildSkillBase", 0x8BE848A6, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(id, level, 4); }

    struct CostItem : QX_Table::Binary {
        int32_t ID = 0;   // attribute type inside attri, item inside cost
        int32_t Num = 0;  // attribute value inside attri, amount inside cost
        TABLE_COLUMNS(ID, Num)
    };
    struct CostList : QX_Table::Binary {
        std::vector<CostItem> data;
        TABLE_COLUMNS(data)
    };

    int32_t id = 0;
    int32_t level = 0;  // skill level, 0 = not learned
    std::string name;
    CostItem attri;          // attribute raised: ID is its type, Num the rise in 1/100 percent
    CostList cost;           // cost of the next level; the window shows the first entry
    int32_t guildLimit = 0;  // guild level required for the next level
    std::string icon;
    std::string desc;  // description format; {0} = the value as a percentage
    TABLE_COLUMNS(id, level, name, attri, cost, guildLimit, icon, desc)
};
using GuildSkillBaseManager = QX_Table::TableManager<GuildSkillBase>;

struct GuildBossBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"GuildBossBase", 0x244566D3};
    int64_t Key() const { return id; }

    struct MonsterInfo : QX_Table::Binary {
        int32_t MonsterId = 0;  // UnitBase id of the boss
        int32_t MonsterLv = 0;
        int32_t MonsterSkillLv = 0;
        int32_t RewardId = 0;
        TABLE_COLUMNS(MonsterId, MonsterLv, MonsterSkillLv, RewardId)
    };
    struct MonsterInfos : QX_Table::Binary {
        std::vector<MonsterInfo> monsterInfo;
        TABLE_COLUMNS(monsterInfo)
    };
    struct killRewards : QX_Table::Binary {
        std::vector<int32_t> RewardID;  // RewardBase id for each boss, by his position
        TABLE_COLUMNS(RewardID)
    };
    struct BossLvs : QX_Table::Binary {
        std::vector<int32_t> Lv;  // level of each boss, by his position
        TABLE_COLUMNS(Lv)
    };

    int32_t id = 0;
    MonsterInfos Monster;
    int32_t dropGroup2 = 0;
    int32_t bossHp = 0;
    killRewards killReward;    // reward for each boss defeated
    int32_t attendReward = 0;  // RewardBase id for taking part
    BossLvs bossLv;            // level at which each boss fights, and which the window shows
    TABLE_COLUMNS(id, Monster, dropGroup2, bossHp, killReward, attendReward, bossLv)
};
using GuildBossBaseManager = QX_Table::TableManager<GuildBossBase>;

struct GuildBossRankReward : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"GuildBossRankReward", 0xDE33061C};
    int64_t Key() const { return id; }

    int32_t id = 0;  // row number; the row's place in the file counts, not this number
    int32_t minRank = 0;
    int32_t maxRank = 0;
    int32_t rankReward = 0;  // RewardBase id of the reward for these ranks
    std::string describe;    // title format; {0} = minRank, {1} = maxRank
    int32_t contribution = 0;
    TABLE_COLUMNS(id, minRank, maxRank, rankReward, describe, contribution)
};
using GuildBossRankRewardManager = QX_Table::TableManager<GuildBossRankReward>;

struct GuildWarBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"GuildWarBase", 0x628FCB39};
    int64_t Key() const { return ID; }

    struct Fixed : QX_Table::Binary {
        int32_t min = 0;
        int32_t max = 0;
        TABLE_COLUMNS(min, max)
    };

    int32_t ID = 0;  // number of the chapter that guilds fight for, sent by the server
    std::string ChapterName;
    int32_t cost = 0;     // lowest bid; 10000 stored = 1 shown
    int32_t step = 0;     // by how much each press changes the bid, same scale as cost
    int32_t maxCost = 0;  // highest bid, same scale as cost
    int32_t minRate = 0;
    int32_t maxRate = 0;
    int32_t earningsP = 0;
    Fixed earnings;  // lowest and highest earnings of the chapter in one hour
    std::string description;
    TABLE_COLUMNS(ID, ChapterName, cost, step, maxCost, minRate, maxRate, earningsP, earnings, description)
};
using GuildWarBaseManager = QX_Table::TableManager<GuildWarBase>;

struct ArenaRankRewardBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ArenaRankRewardBase", 0x8D7D6E21};
    int64_t Key() const { return id; }

    struct RewardItem : QX_Table::Binary {
        int32_t ID = 0;
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };

    int32_t id = 0;  // row number; the row's place in the file counts, not this number
    int32_t minRank = 0;
    int32_t maxRank = 0;
    int32_t storeSlot = 0;
    RewardItem onceReward;  // paid once when the range is first reached; only Num is used
    int32_t dayReward = 0;  // RewardBase id of the daily reward; 0 or less = none
    TABLE_COLUMNS(id, minRank, maxRank, storeSlot, onceReward, dayReward)
};
using ArenaRankRewardBaseManager = QX_Table::TableManager<ArenaRankRewardBase>;
