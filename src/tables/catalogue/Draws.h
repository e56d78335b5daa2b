// Lucky draw, wishes, integral event and season pass.
#pragma once
#include "tables/TableManager.h"

struct LuckyDrawBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"LuckyDrawBase", 0xC0B7AF16};
    int64_t Key() const { return id; }

    struct LvRange : QX_Table::Binary {
        int32_t Min = 0;
        int32_t Max = 0;  // highest level, included
        TABLE_COLUMNS(Min, Max)
    };
    struct Item : QX_Table::Binary {
        int32_t id = 0;  // ItemBase id
        int32_t num = 0;
        TABLE_COLUMNS(id, num)
    };
    struct CostItem : QX_Table::Binary {
        std::vector<Item> currency;  // entry 0 pays one draw, entry 1 ten draws
        TABLE_COLUMNS(currency)
    };
    struct DropBaseData : QX_Table::Binary {
        int32_t DropID = 0;       // DropGroupBase id
        int32_t Probability = 0;  // chance of the group in 1/10000
        TABLE_COLUMNS(DropID, Probability)
    };
    struct RewardData : QX_Table::Binary {
        std::vector<DropBaseData> data;
        TABLE_COLUMNS(data)
    };
    struct RewardList : QX_Table::Binary {
        std::vector<Item> data;
        TABLE_COLUMNS(data)
    };
    struct Prizes : QX_Table::Binary {
        std::vector<int32_t> ID;  // ItemBase ids
        TABLE_COLUMNS(ID)
    };

    int32_t id = 0;    // row number; the row's place in the file counts, not this number
    int32_t Type = 0;  // number of the draw pool, 1 to 4
    LvRange Level;     // character levels the row covers
    CostItem Cost1;    // price used when Cost2 cannot be paid
    CostItem Cost2;
    RewardData reward;     // drop groups of the prizes; the window lists their chances
    int32_t keepNum1 = 0;  // 10 = every tenth draw brings purple quality or better
    int32_t keepNum2 = 0;  // 50 = every fiftieth draw is of the last group; the window counts up to it
    RewardList BestPrize;
    Prizes RarePrize;  // items revealed with the rare effect
    TABLE_COLUMNS(id, Type, Level, Cost1, Cost2, reward, keepNum1, keepNum2, BestPrize, RarePrize)
};
using LuckyDrawBaseManager = QX_Table::TableManager<LuckyDrawBase>;

struct ActivityWishBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ActivityWishBase", 0xFCFA9FD4};
    int64_t Key() const { return id; }

    struct Item : QX_Table::Binary {
        int32_t ItemID = 0;  // ItemBase id
        int32_t Num = 0;
        TABLE_COLUMNS(ItemID, Num)
    };

    int32_t id = 0;
    int32_t quality = 0;  // row of the wishing board, from 1; each has four wishes
    Item items;
    TABLE_COLUMNS(id, quality, items)
};
using ActivityWishBaseManager = QX_Table::TableManager<ActivityWishBase>;

struct ActIntegralEventBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ActIntegralEventBase", 0x8B5892EF};
    int64_t Key() const { return id; }

    struct JumpIds : QX_Table::Binary {
        std::vector<int32_t> id;  // window to open: a JumpMainWnd, then tab and page
        TABLE_COLUMNS(id)
    };

    int32_t id = 0;
    int32_t type = 0;
    int32_t count = 0;
    std::string content;  // task format; {0} = present count, {1} = count
    int32_t reward = 0;   // RewardBase id of the reward
    int32_t score = 0;
    JumpIds JumpTo;  // window that the go button opens
    TABLE_COLUMNS(id, type, count, content, reward, score, JumpTo)
};
using ActIntegralEventBaseManager = QX_Table::TableManager<ActIntegralEventBase>;

struct SeasonPassEventBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SeasonPassEventBase", 0x8A97103C};
    int64_t Key() const { return id; }

    struct JumpIds : QX_Table::Binary {
        std::vector<int32_t> id;
        TABLE_COLUMNS(id)
    };

    int32_t id = 0;
    int32_t type = 0;
    int32_t count = 0;
    int32_t group = 0;    // label of the goal: 1 = daily, 2 = weekly, other = trial
    std::string content;  // task format; {0} = present count up to the target, {1} = count
    int32_t score = 0;
    JumpIds JumpTo;
    TABLE_COLUMNS(id, type, count, group, content, score, JumpTo)
};
using SeasonPassEventBaseManager = QX_Table::TableManager<SeasonPassEventBase>;

struct SeasonPassReward : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SeasonPassReward", 0xF20D9C8E};
    int64_t Key() const { return level; }

    struct rewards : QX_Table::Binary {
        std::vector<int32_t> id;  // RewardBase id of level L at entry L-1
        TABLE_COLUMNS(id)
    };
    struct ExpList : QX_Table::Binary {
        std::vector<int32_t> num;  // points needed to leave level L at entry L-1; the last entry's L is the top level
        TABLE_COLUMNS(num)
    };

    int32_t level = 0;        // season (activity) number, not a level
    rewards reward1;          // free rewards per season level
    rewards reward2;          // rewards per season level that need the bought pass
    ExpList Exp;              // points per season level
    int32_t unitPreview = 0;  // ItemBase id of the season's showcase item
    TABLE_COLUMNS(level, reward1, reward2, Exp, unitPreview)
};
using SeasonPassRewardManager = QX_Table::TableManager<SeasonPassReward>;
