// Tasks, achievements, stories and feature unlocks.
#pragma once
#include "tables/TableManager.h"

struct TaskBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"TaskBase", 0x0FB7739D};
    int64_t Key() const { return id; }

    struct LvLimit : QX_Table::Binary {
        int32_t Min = 0;
        int32_t Max = 0;
        TABLE_COLUMNS(Min, Max)
    };
    struct ParamId : QX_Table::Binary {
        std::vector<int32_t> Id;  // ItemBase ids
        TABLE_COLUMNS(Id)
    };
    struct TaskProgress : QX_Table::Binary {
        int32_t Id = 0;
        int32_t num = 0;
        TABLE_COLUMNS(Id, num)
    };
    struct WndId : QX_Table::Binary {
        std::vector<int32_t> Id;  // window to open: a JumpMainWnd, then tab and page
        TABLE_COLUMNS(Id)
    };
    struct JumpType : QX_Table::Binary {
        WndId wndId;        // window to open
        int32_t close = 0;  // 1 = a jump from the daily list closes the task window
        TABLE_COLUMNS(wndId, close)
    };
    struct Talk : QX_Table::Binary {
        int32_t type = 0;      // when the talk is shown: 0 fight start, 2 meeting a monster, 3 handing in the task
        int32_t id = 0;        // the talk's battle if type is 0 or 2, its MessyBase dialogue if type is 3
        int32_t ObjectId = 0;  // MessyBase dialogue if type is 0 (0 = the one that id names); the monster if type is 2
        int32_t talkId = 0;    // dialogue on meeting the monster, if type is 2
        TABLE_COLUMNS(type, id, ObjectId, talkId)
    };
    struct NPC : QX_Table::Binary {
        std::vector<Talk> talk;  // talks; only the first of each type is used
        TABLE_COLUMNS(talk)
    };

    int32_t id = 0;    // task number; row 99999 supplies placeholder texts for tasks of too high a level
    std::string name;  // task name, the {0} of title2
    int32_t tag = 0;   // task kind: 1 main, 2 side, 3 daily, 4 item
    LvLimit lv;
    int32_t type = 0;  // 3 = hand in items: the client first checks that the player has them; other = no check
    ParamId param;     // items to hand in when type is 3
    int32_t num = 0;   // target count; for hand-in tasks also the count of each item
    int32_t nextId = 0;
    int32_t groupId = 0;
    TaskProgress progress;
    int32_t rewardBaseId = 0;   // RewardBase id of the reward
    int32_t recommendedLv = 0;  // character level from which the task shows its own texts
    std::string goalDescribe;   // goal format; {0} = progress, {1} = num
    std::string describe;
    int32_t title = 0;   // number of the picture for the task's kind, from 0
    std::string title2;  // title format; {0} = name
    std::string title3;
    JumpType JumpTo;          // window that the go button opens
    int32_t DoneGuideID = 0;  // guide that starts when the reward is collected; 0 = none
    int32_t autoFinish = 0;   // 1 = until the task is done, a press on the dungeon map begins the tutorial run
    NPC npc;                  // talks tied to the task
    int32_t target = 0;       // battle a main task asks for
    int32_t GuideType = 0;    // what DoneGuideID names: 1 = an ActionGuideBase row, other = a GuideBase guide
    int32_t transferON = 0;   // sort weight in the task list, higher first
    TABLE_COLUMNS(id, name, tag, lv, type, param, num, nextId, groupId, progress, rewardBaseId, recommendedLv,
                  goalDescribe, describe, title, title2, title3, JumpTo, DoneGuideID, autoFinish, npc, target,
                  GuideType, transferON)
};
using TaskBaseManager = QX_Table::TableManager<TaskBase>;

struct TaskDailyRewardBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"TaskDailyRewardBase", 0x1BA2622A};
    int64_t Key() const { return id; }

    int32_t id = 0;  // the server's box number plus 1
    int32_t progress = 0;
    int32_t rewardBaseId = 0;  // RewardBase id of the box's reward, which is also previewed
    TABLE_COLUMNS(id, progress, rewardBaseId)
};
using TaskDailyRewardBaseManager = QX_Table::TableManager<TaskDailyRewardBase>;

struct AchievementEvent : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"AchievementEvent", 0xD8F52C13};
    int64_t Key() const { return id; }

    struct Jump : QX_Table::Binary {
        std::vector<int32_t> ID;  // window to open: a JumpMainWnd, then tab and page; never empty
        TABLE_COLUMNS(ID)
    };

    int32_t id = 0;
    int32_t param = 0;
    std::string title;
    std::string desc;    // text format; {0} = present count, {1} = param
    Jump GoTo;           // window that the go button opens; a first id of 0 = no button
    int32_t reward = 0;  // RewardBase id of the reward
    TABLE_COLUMNS(id, param, title, desc, GoTo, reward)
};
using AchievementEventManager = QX_Table::TableManager<AchievementEvent>;

struct StoryBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"StoryBase", 0xB35C89A8};
    int64_t Key() const { return ID; }

    struct RewardItem : QX_Table::Binary {
        int32_t Id = 0;  // ItemBase id
        int32_t Num = 0;
        TABLE_COLUMNS(Id, Num)
    };
    struct Rewards : QX_Table::Binary {
        std::vector<RewardItem> item;
        TABLE_COLUMNS(item)
    };

    int32_t ID = 0;
    int32_t type = 0;
    std::string content;
    std::string result;  // how the story ends, shown once its StoryInfo::Flag is set
    std::string reward;
    int32_t difficulty = 0;
    Rewards rewPreview;  // the story's rewards, which its record also previews
    TABLE_COLUMNS(ID, type, content, result, reward, difficulty, rewPreview)
};
using StoryBaseManager = QX_Table::TableManager<StoryBase>;

struct StoryTextBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"StoryTextBase", 0x07E9568B};
    int64_t Key() const { return ID; }

    int32_t ID = 0;    // row number; the row's place in the file counts, not this number
    int32_t type = 0;  // gossip character who says the line, 1 to 3
    std::string talk;
    std::string NPC;          // character picture, sprite of atlas BuildingAltas3
    std::string NpcTalkIcon;  // picture of the talk window, sprite of BuildingAltas3; empty = NPC-bugua
    TABLE_COLUMNS(ID, type, talk, NPC, NpcTalkIcon)
};
using StoryTextBaseManager = QX_Table::TableManager<StoryTextBase>;

struct FunctionBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"FunctionBase", 0xEE7EE2C6};
    int64_t Key() const { return id; }

    int32_t id = 0;          // number by which other tables name the feature
    int32_t functionId = 0;  // feature code
    int32_t childId = 0;     // sub-feature index, 0 = the feature itself
    std::string desc;
    std::string type;
    int32_t limit = 0;
    int32_t taskId = 0;        // TaskBase id of the main task that must be passed
    int32_t notice = 0;        // 1 = the feature is forecast to the player before it unlocks
    int32_t firstShow = 0;     // order in the forecast of features with the same limit
    std::string icon;          // picture in the forecast, one of the item icons
    std::string functionDesc;  // long text for a selected forecast entry
    int32_t unlockNotice = 0;  // 1 = the player is told when the feature is unlocked
    TABLE_COLUMNS(id, functionId, childId, desc, type, limit, taskId, notice, firstShow, icon, functionDesc,
                  unlockNotice)
};
using FunctionBaseManager = QX_Table::TableManager<FunctionBase>;

struct ModuleBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ModuleBase", 0x1EB2722D};
    int64_t Key() const { return id; }

    struct RefreshTime : QX_Table::Binary {
        std::vector<int32_t> Times;  // full hours of the server clock, 0 to 23
        TABLE_COLUMNS(Times)
    };

    int32_t id = 0;
    RefreshTime refresh;
    TABLE_COLUMNS(id, refresh)
};
using ModuleBaseManager = QX_Table::TableManager<ModuleBase>;

struct MenuBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"MenuBase", 0x8D7D6E21};
    int64_t Key() const { return id; }

    struct Talk : QX_Table::Binary {
        std::vector<int32_t> range;
        TABLE_COLUMNS(range)
    };
    struct Foods : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id of the dish
        int32_t num = 0;
        TABLE_COLUMNS(ID, num)
    };

    int32_t id = 0;             // dish on the cooking menu
    int32_t FoodMaterial = 0;   // first ingredient, an ItemBase id; not above 0 = none
    int32_t FoodMaterial2 = 0;  // second ingredient, an ItemBase id; not above 0 = none
    Talk npc;
    Foods food;
    int32_t LimitLevel = 0;
    TABLE_COLUMNS(id, FoodMaterial, FoodMaterial2, npc, food, LimitLevel)
};
using MenuBaseManager = QX_Table::TableManager<MenuBase>;

struct DailyGrowBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"DailyGrowBase", 0xB89B827B};
    int64_t Key() const { return id; }

    struct WndTag : QX_Table::Binary {
        std::vector<int32_t> ID;  // window to open: a JumpMainWnd, then tab and page
        TABLE_COLUMNS(ID)
    };

    int32_t id = 0;  // number of the entry; the code has its own conditions for 4, 6 and 12, in place of functionId
    std::string childTagName;
    std::string tagDesc;
    int32_t functionId = 0;    // FunctionBase id of the feature that must be unlocked; 0 = never listed
    std::string image;         // picture, one of the item icons
    int32_t suggestOrNot = 0;  // 1 = marked as suggested
    WndTag GotoWnd;            // window that the go button opens
    int32_t canCheck = 0;      // 1 = has a button for the detail window
    std::string checkDesc;
    TABLE_COLUMNS(id, childTagName, tagDesc, functionId, image, suggestOrNot, GotoWnd, canCheck, checkDesc)
};
using DailyGrowBaseManager = QX_Table::TableManager<DailyGrowBase>;

struct DailyGrowTagBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"DailyGrowTagBase", 0x1CABCAF6};
    int64_t Key() const { return id; }

    struct ChildTag : QX_Table::Binary {
        std::vector<int32_t> ID;  // DailyGrowBase ids, listed in this order
        TABLE_COLUMNS(ID)
    };

    int32_t id = 0;
    std::string tagName;
    ChildTag childTagId;
    TABLE_COLUMNS(id, tagName, childTagId)
};
using DailyGrowTagBaseManager = QX_Table::TableManager<DailyGrowTagBase>;
