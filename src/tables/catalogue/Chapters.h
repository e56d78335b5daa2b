// Chapters, the daily challenge and the world boss.
#pragma once
#include "tables/TableManager.h"

struct ChapterBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ChapterBase", 0x2550C002};
    int64_t Key() const { return id; }

    struct ChapterID : QX_Table::Binary {
        std::vector<int32_t> ID;  // BattleBase ids
        TABLE_COLUMNS(ID)
    };
    struct IdIndex : QX_Table::Binary {
        int32_t StartIndex = 0;  // first tier of the phase, counted from 0
        int32_t EndIndex = 0;    // last tier of the phase, counted from 0
        TABLE_COLUMNS(StartIndex, EndIndex)
    };
    struct Phases : QX_Table::Binary {
        std::vector<IdIndex> Index;
        TABLE_COLUMNS(Index)
    };
    struct BossLevelID : QX_Table::Binary {
        std::vector<int32_t> ID;
        TABLE_COLUMNS(ID)
    };

    int32_t id = 0;  // chapter number, ascending from 1 without gaps
    std::string chapterName;
    std::string chapterTexture;
    ChapterID SoloMissionID;  // battles of solo play, in display order
    ChapterID MuMissionID;
    std::string title;
    std::string chapterBg;  // map picture, sprite of atlas Map
    ChapterID LevelID;      // battles of the chapter's mystery realm: tier n at entry n-1; empty = no realm
    Phases divide;          // first and last tier of each phase of the mystery realm
    BossLevelID bossLevel;
    int32_t firstReward = 0;  // RewardBase id of the box for winning all normal battles
    ChapterID HrMissionID;
    int32_t HrfirstReward = 0;  // RewardBase id of the box for winning all nightmare battles
    TABLE_COLUMNS(id, chapterName, chapterTexture, SoloMissionID, MuMissionID, title, chapterBg, LevelID, divide,
                  bossLevel, firstReward, HrMissionID, HrfirstReward)
};
using ChapterBaseManager = QX_Table::TableManager<ChapterBase>;

struct ChapterRewardBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ChapterRewardBase", 0xF3C21E5D};
    int64_t Key() const { return id; }

    int32_t id = 0;  // number of an achievement for a chapter's normal battles
    std::string title;
    std::string desc;
    int32_t firstReward = 0;  // RewardBase id of the reward
    int32_t chapter = 0;      // ChapterBase id of its chapter
    TABLE_COLUMNS(id, title, desc, firstReward, chapter)
};
using ChapterRewardBaseManager = QX_Table::TableManager<ChapterRewardBase>;

struct ChapterRewardHrBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ChapterRewardHrBase", 0xF3C21E5D};
    int64_t Key() const { return id; }

    int32_t id = 0;  // number of an achievement for a chapter's nightmare battles
    std::string title;
    std::string desc;
    int32_t firstReward = 0;  // RewardBase id of the reward
    int32_t chapter = 0;      // ChapterBase id of its chapter
    TABLE_COLUMNS(id, title, desc, firstReward, chapter)
};
using ChapterRewardHrBaseManager = QX_Table::TableManager<ChapterRewardHrBase>;

struct DailyChallengeTageBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"DailyChallengeTageBase", 0xD7A4613C};
    int64_t Key() const { return id; }

    struct ChallengeLevel : QX_Table::Binary {
        std::vector<int32_t> ID;  // character levels, one for each tab
        TABLE_COLUMNS(ID)
    };
    struct ChallengeID : QX_Table::Binary {
        std::vector<int32_t> ID;  // DailyChallengeBase ids
        TABLE_COLUMNS(ID)
    };
    struct ChallengeList : QX_Table::Binary {
        std::vector<ChallengeID> ID;
        TABLE_COLUMNS(ID)
    };
    struct conData : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };
    struct conNum : QX_Table::Binary {
        std::vector<conData> Data;
        TABLE_COLUMNS(Data)
    };

    int32_t id = 0;  // challenge kind, 0 copper or 1 potion
    std::string name;
    ChallengeLevel level;   // character level that unlocks each tab
    ChallengeList levelId;  // difficulties of each tab, same length as level
    int32_t challengeCount = 0;
    int32_t buyCount = 0;   // extra plays for sale per day
    conNum consumptionNum;  // prices of extra plays, in the order in which they are bought
    std::string icon;       // picture, sprite of atlas DailyChallenge
    TABLE_COLUMNS(id, name, level, levelId, challengeCount, buyCount, consumptionNum, icon)
};
using DailyChallengeTageBaseManager = QX_Table::TableManager<DailyChallengeTageBase>;

struct DailyChallengeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"DailyChallengeBase", 0x3E54FA45};
    int64_t Key() const { return id; }

    struct Cost : QX_Table::Binary {
        int32_t ID = 0;
        int32_t Num = 0;  // how many of the item it costs to win without a fight
        TABLE_COLUMNS(ID, Num)
    };

    int32_t id = 0;  // difficulty number, also the index into the server's state list
    int32_t type = 0;
    int32_t index = 0;
    int32_t level = 0;
    std::string name;
    int32_t battleId = 0;
    std::string titleName;  // title of the cell and the info panel
    std::string Desc;
    Cost cost;                // price of winning without a fight
    int32_t orderId = 0;      // which mark of difficulty is shown, 1 to 3; any other number = none
    int32_t rewardCheck = 0;  // RewardBase id of the reward; its first common item is also previewed
    TABLE_COLUMNS(id, type, index, level, name, battleId, titleName, Desc, cost, orderId, rewardCheck)
};
using DailyChallengeBaseManager = QX_Table::TableManager<DailyChallengeBase>;

struct WorldBossRankReward : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"WorldBossRankReward", 0xF5605897};
    int64_t Key() const { return ID; }

    int32_t ID = 0;  // row number; the row's place in the file counts, not this number
    int32_t minRank = 0;
    int32_t maxRank = 0;
    int32_t rankReward = 0;  // RewardBase id of the reward for these ranks
    std::string describe;    // label format; {0} = minRank, {1} = maxRank
    TABLE_COLUMNS(ID, minRank, maxRank, rankReward, describe)
};
using WorldBossRankRewardManager = QX_Table::TableManager<WorldBossRankReward>;
