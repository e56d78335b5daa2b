// Sign-in, seven-day events and other welfare.
#pragma once
#include "tables/TableManager.h"

struct SevenDayBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SevenDayBase", 0x5C903C88};
    int64_t Key() const { return id; }

    struct WndId : QX_Table::Binary {
        std::vector<int32_t> id;  // window to open: a JumpMainWnd, then tab and page
        TABLE_COLUMNS(id)
    };
    struct Function : QX_Table::Binary {
        std::vector<int32_t> id;  // functionId and childId in FunctionBase; fewer than two entries = no condition
        TABLE_COLUMNS(id)
    };

    int32_t id = 0;         // one task of the sign-in event
    int32_t main_type = 0;  // task kind; 9 = param2 is a BattleBase id
    int32_t sub_type = 0;
    int32_t param1 = 0;
    int32_t param2 = 0;        // second figure for the text, or a BattleBase id; 0 or less = none
    std::string name;          // wording with {0} and {1}, filled according to main_type and param2
    int32_t rewardbaseId = 0;  // RewardBase id of the reward
    WndId goTo;                // window that the go button opens; empty = no button
    Function functionId;       // feature that must be unlocked for the go button to work
    TABLE_COLUMNS(id, main_type, sub_type, param1, param2, name, rewardbaseId, goTo, functionId)
};
using SevenDayBaseManager = QX_Table::TableManager<SevenDayBase>;

struct SevenDayRewardBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SevenDayRewardBase", 0x4954E199};
    int64_t Key() const { return day; }

    struct TaskId : QX_Table::Binary {
        std::vector<int32_t> id;  // SevenDayBase ids in display order
        TABLE_COLUMNS(id)
    };

    int32_t day = 0;  // day from 1, in file order
    TaskId ids;
    int32_t rewardbaseID = 0;  // RewardBase id of the day's reward
    int32_t step = 0;          // how many of the day's tasks the reward asks for
    TABLE_COLUMNS(day, ids, rewardbaseID, step)
};
using SevenDayRewardBaseManager = QX_Table::TableManager<SevenDayRewardBase>;

struct SevenDay2Base : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SevenDay2Base", 0x1EB2722D};
    int64_t Key() const { return day; }

    struct TaskIds : QX_Table::Binary {
        std::vector<int32_t> id;  // SevenDay2Event ids in display order
        TABLE_COLUMNS(id)
    };

    int32_t day = 0;  // day number; windows count the days by file order
    TaskIds ids;
    TABLE_COLUMNS(day, ids)
};
using SevenDay2BaseManager = QX_Table::TableManager<SevenDay2Base>;

struct SevenDay2Event : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SevenDay2Event", 0xB62B8467};
    int64_t Key() const { return id; }

    struct WndId : QX_Table::Binary {
        std::vector<int32_t> id;  // window to open: a JumpMainWnd, then tab and page; never empty
        TABLE_COLUMNS(id)
    };

    int32_t id = 0;  // task of the celebration event
    int32_t type = 0;
    int32_t param = 0;
    std::string title;
    std::string name;
    WndId JumpTo;        // window that the go button opens; a first id of 0 = no button
    int32_t reward = 0;  // RewardBase id of the reward
    int32_t score = 0;
    TABLE_COLUMNS(id, type, param, title, name, JumpTo, reward, score)
};
using SevenDay2EventManager = QX_Table::TableManager<SevenDay2Event>;

struct SevenDay2RewardBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SevenDay2RewardBase", 0x1BA2622A};
    int64_t Key() const { return id; }

    int32_t id = 0;            // number of a box in the celebration event
    int32_t rewardbaseID = 0;  // RewardBase id of the box
    int32_t targetScore = 0;   // score required; the last row's value ends the score bar
    TABLE_COLUMNS(id, rewardbaseID, targetScore)
};
using SevenDay2RewardBaseManager = QX_Table::TableManager<SevenDay2RewardBase>;

struct SevenDay3Base : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SevenDay3Base", 0x1EB2722D};
    int64_t Key() const { return day; }

    struct TaskIds : QX_Table::Binary {
        std::vector<int32_t> id;  // SevenDay3Event ids in display order
        TABLE_COLUMNS(id)
    };

    int32_t day = 0;  // day number; windows count the days by file order
    TaskIds ids;
    TABLE_COLUMNS(day, ids)
};
using SevenDay3BaseManager = QX_Table::TableManager<SevenDay3Base>;

struct SevenDay3Event : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SevenDay3Event", 0xB62B8467};
    int64_t Key() const { return id; }

    struct WndId : QX_Table::Binary {
        std::vector<int32_t> id;  // window to open: a JumpMainWnd, then tab and page; never empty
        TABLE_COLUMNS(id)
    };

    int32_t id = 0;  // task of the return event
    int32_t type = 0;
    int32_t param = 0;
    std::string group;
    std::string name;
    WndId JumpTo;        // window that the go button opens; a first id of 0 = no button
    int32_t reward = 0;  // RewardBase id of the reward
    int32_t score = 0;
    TABLE_COLUMNS(id, type, param, group, name, JumpTo, reward, score)
};
using SevenDay3EventManager = QX_Table::TableManager<SevenDay3Event>;

struct SevenDay3RewardBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SevenDay3RewardBase", 0x1BA2622A};
    int64_t Key() const { return id; }

    int32_t id = 0;            // number of a box in the return event
    int32_t rewardbaseID = 0;  // RewardBase id of the box
    int32_t targetScore = 0;   // score required; the last row's value ends the score bar
    TABLE_COLUMNS(id, rewardbaseID, targetScore)
};
using SevenDay3RewardBaseManager = QX_Table::TableManager<SevenDay3RewardBase>;

struct SignBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SignBase", 0x1BA2622A, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(month, day, 4); }

    int32_t month = 0;  // month 1 to 12
    int32_t day = 0;
    int32_t rewardid = 0;  // RewardBase id of the day's reward
    TABLE_COLUMNS(month, day, rewardid)
};
using SignBaseManager = QX_Table::TableManager<SignBase>;

struct LoginRewardBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"LoginRewardBase", 0x1EB2722D};
    int64_t Key() const { return day; }

    int32_t day = 0;           // reward number; modulo 100 it is the weekday, 1 to 7
    int32_t rewardbaseID = 0;  // RewardBase id of the reward
    TABLE_COLUMNS(day, rewardbaseID)
};
using LoginRewardBaseManager = QX_Table::TableManager<LoginRewardBase>;

struct LoginActivityBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"LoginActivityBase", 0x1EB2722D};
    int64_t Key() const { return day; }

    int32_t day = 0;           // login days required, also sent with the claim
    int32_t rewardbaseID = 0;  // RewardBase id of the reward
    TABLE_COLUMNS(day, rewardbaseID)
};
using LoginActivityBaseManager = QX_Table::TableManager<LoginActivityBase>;

struct LevelRewardBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"LevelRewardBase", 0x1BA2622A};
    int64_t Key() const { return ID; }

    int32_t ID = 0;
    int32_t level = 0;
    int32_t reward = 0;  // RewardBase id of the reward
    TABLE_COLUMNS(ID, level, reward)
};
using LevelRewardBaseManager = QX_Table::TableManager<LevelRewardBase>;

struct OnLineRewardbase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"OnLineRewardbase", 0x1BA2622A};
    int64_t Key() const { return id; }

    int32_t id = 0;        // row number; entry i of the server's state list belongs to row i
    int32_t time = 0;      // seconds that the player must be online in one day
    int32_t rewardId = 0;  // RewardBase id; only the first common item is pictured
    TABLE_COLUMNS(id, time, rewardId)
};
using OnLineRewardbaseManager = QX_Table::TableManager<OnLineRewardbase>;

struct PowerReturnBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"PowerReturnBase", 0xFB3DF11D};
    int64_t Key() const { return id; }

    struct TimeHorizon : QX_Table::Binary {
        int32_t StartTime = 0;  // hour of the day at which it begins, on the server's clock
        int32_t EndTime = 0;    // hour of the day at which it ends, on the server's clock
        TABLE_COLUMNS(StartTime, EndTime)
    };
    struct Power : QX_Table::Binary {
        int32_t ID = 0;
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };

    int32_t id = 0;    // meal number from 1; the request for the meal sends id - 1
    TimeHorizon time;  // when the meal is on offer
    Power power;
    TABLE_COLUMNS(id, time, power)
};
using PowerReturnBaseManager = QX_Table::TableManager<PowerReturnBase>;
