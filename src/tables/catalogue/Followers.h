// Followers, their weapons and dispatch tasks.
#pragma once
#include "tables/TableManager.h"

struct RetinueBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RetinueBase", 0x606E25CA};
    int64_t Key() const { return unitId; }

    struct StageProperty : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };
    struct Materials : QX_Table::Binary {
        int32_t ID = 0;   // ItemBase id
        int32_t Num = 0;  // amount to pay in BreakthroughCost, experience per item in UseItem
        TABLE_COLUMNS(ID, Num)
    };
    struct ExpMaterials : QX_Table::Binary {
        std::vector<Materials> material;
        TABLE_COLUMNS(material)
    };
    struct InitialCharacters : QX_Table::Binary {
        std::vector<int32_t> CharacterId;  // trait in each slot that is unlocked from the start
        TABLE_COLUMNS(CharacterId)
    };
    struct LvCharacters : QX_Table::Binary {
        std::vector<int32_t> CharacterId;  // follower level that unlocks each further trait slot
        TABLE_COLUMNS(CharacterId)
    };
    struct AwakeningCost : QX_Table::Binary {
        int32_t itemId = 0;  // ItemBase id of the item to pay
        int32_t num = 0;
        TABLE_COLUMNS(itemId, num)
    };
    struct LockItem : QX_Table::Binary {
        int32_t itemId = 0;
        int32_t num = 0;
        TABLE_COLUMNS(itemId, num)
    };
    struct LockItems : QX_Table::Binary {
        std::vector<LockItem> Items;
        TABLE_COLUMNS(Items)
    };
    struct FeatureList : QX_Table::Binary {
        std::vector<int32_t> ID;  // RetinueFeaturesBase ids
        TABLE_COLUMNS(ID)
    };
    struct Cost : QX_Table::Binary {
        int32_t SlotNum = 0;
        int32_t CostNum = 0;  // amount of the awakening item
        TABLE_COLUMNS(SlotNum, CostNum)
    };
    struct CostList : QX_Table::Binary {
        std::vector<Cost> Replace;  // entry n is the price with n locked traits; the last entry covers higher counts
        TABLE_COLUMNS(Replace)
    };

    int32_t unitId = 0;                  // UnitBase id of the follower
    StageProperty compoundItem;          // shard item and how many shards summon the follower
    ExpMaterials UseItem;                // experience items, each with the experience it gives
    InitialCharacters InitialCharacter;  // traits in the slots that are unlocked from the start
    LvCharacters LvCharacter;            // follower levels that unlock further trait slots
    int32_t StarCharacer = 0;            // number of stars that unlocks the last trait slot
    AwakeningCost AwakeningItem;         // cost of awakening a trait in an empty slot
    LockItems CostLockItem;
    FeatureList retinueFeatureID;   // features that dispatch conditions ask for
    CostList RetinueCost;           // cost of replacing unlocked traits, by number of locked ones
    int32_t Rare = 0;               // rarity, a quality code
    std::string ResultFrame;        // row background in settlement windows, sprite of atlas PveInstanceFinish
    ExpMaterials BreakthroughCost;  // costs of raising the level limit: entry 1 is for 61, entry 2 for 62 and so on
    TABLE_COLUMNS(unitId, compoundItem, UseItem, InitialCharacter, LvCharacter, StarCharacer, AwakeningItem,
                  CostLockItem, retinueFeatureID, RetinueCost, Rare, ResultFrame, BreakthroughCost)
};
using RetinueBaseManager = QX_Table::TableManager<RetinueBase>;

struct RetinueAttributeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RetinueAttributeBase", 0x73586747, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(UnitId, Level, 4); }

    struct Cost : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };

    int32_t UnitId = 0;  // UnitBase id of the follower
    int32_t Level = 0;
    int32_t Exp = 0;       // experience that completes this level
    int32_t TotalExp = 0;  // running total of Exp up to and including this level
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
    int32_t IllRes = 0;
    int32_t DeadRes = 0;
    int32_t BleedRes = 0;
    int32_t DebuffRes = 0;
    int32_t TrapRes = 0;
    int32_t Luck = 0;
    int32_t excellenceRate = 0;
    int32_t MaxStar = 0;
    Cost goldcost;  // price in gold for passing this follower's growth on to another
    Cost itemcost;  // price in items for passing this follower's growth on to another
    TABLE_COLUMNS(UnitId, Level, Exp, TotalExp, Hp, Dodge, MixAttack, MaxAttack, Crit, Speed, Precision, Def, CritRes,
                  Penetration, CritDamage, StunRes, CorrosionRes, IllRes, DeadRes, BleedRes, DebuffRes, TrapRes, Luck,
                  excellenceRate, MaxStar, goldcost, itemcost)
};
using RetinueAttributeBaseManager = QX_Table::TableManager<RetinueAttributeBase>;

struct RetinueCharacterBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RetinueCharacterBase", 0xC762A3D5};
    int64_t Key() const { return id; }

    struct Attribute : QX_Table::Binary {
        int32_t type = 0;  // attribute code
        int32_t num = 0;   // bonus in 1/100 percent, whatever the code
        int32_t IsPercent = 0;
        TABLE_COLUMNS(type, num, IsPercent)
    };
    struct Attributes : QX_Table::Binary {
        std::vector<Attribute> attribute;
        TABLE_COLUMNS(attribute)
    };

    int32_t id = 0;
    int32_t type = 0;  // 1 = innate, cannot be awakened anew; 2 = listed in the trait preview
    Attributes Attri;
    int32_t propensity = 0;     // 1 = good trait, 2 = bad trait, other = no mark
    std::string characterName;  // name on the trait slot
    std::string SpecialText;    // heading in the attribute column and the preview
    std::string description;    // text in the attribute column
    TABLE_COLUMNS(id, type, Attri, propensity, characterName, SpecialText, description)
};
using RetinueCharacterBaseManager = QX_Table::TableManager<RetinueCharacterBase>;

struct RetinueStarBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RetinueStarBase", 0xCAD6A258, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(UnitId, Star, 4); }

    struct Attribute : QX_Table::Binary {
        int32_t Type = 0;  // attribute code
        int32_t Num = 0;
        int32_t IsInteger = 0;
        TABLE_COLUMNS(Type, Num, IsInteger)
    };
    struct Attributes : QX_Table::Binary {
        std::vector<Attribute> attribute;
        TABLE_COLUMNS(attribute)
    };
    struct Materials : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };
    struct StageProperty : QX_Table::Binary {
        std::vector<Materials> material;
        TABLE_COLUMNS(material)
    };
    struct ShowStar : QX_Table::Binary {
        int32_t Star = 0;
        int32_t lv = 0;       // steps done towards the next star
        int32_t totalLv = 0;  // steps that the next star takes
        TABLE_COLUMNS(Star, lv, totalLv)
    };

    int32_t UnitId = 0;  // UnitBase id of the follower
    int32_t Star = 0;
    Attributes Attri;
    StageProperty item;  // materials for the next step
    int32_t num = 0;
    ShowStar StarExp;  // the star itself, which opens traits, and the steps to the next one
    TABLE_COLUMNS(UnitId, Star, Attri, item, num, StarExp)
};
using RetinueStarBaseManager = QX_Table::TableManager<RetinueStarBase>;

struct RetinueWeaponUpgradeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RetinueWeaponUpgradeBase", 0x333C5202, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(unitid, Lv, 4); }

    struct Attribute : QX_Table::Binary {
        int32_t AttriType = 0;  // attribute code
        int32_t Number = 0;
        int32_t form = 0;
        TABLE_COLUMNS(AttriType, Number, form)
    };
    struct BasicAttribute : QX_Table::Binary {
        std::vector<Attribute> attributes;
        TABLE_COLUMNS(attributes)
    };
    struct CostItem : QX_Table::Binary {
        int32_t ItemId = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        TABLE_COLUMNS(ItemId, Num)
    };

    int32_t unitid = 0;  // UnitBase id of the follower
    int32_t Lv = 0;      // weapon level, from 0
    int32_t Quality = 0;
    int32_t isBreak = 0;            // 1 = the next upgrade is a breakthrough
    BasicAttribute basisAttribute;  // base attributes at this level
    CostItem item1;                 // cost of the next upgrade
    CostItem item2;                 // cost of rerolling the extra attributes
    int32_t levelLimt = 0;          // follower level required for this weapon level
    std::string name;
    std::string color;  // format for the title line; {0} = weapon title
    std::string bg;     // background on the follower page, sprite of atlas CommonImage
    std::string icon;
    std::string smallIcon;
    TABLE_COLUMNS(unitid, Lv, Quality, isBreak, basisAttribute, item1, item2, levelLimt, name, color, bg, icon,
                  smallIcon)
};
using RetinueWeaponUpgradeBaseManager = QX_Table::TableManager<RetinueWeaponUpgradeBase>;

struct RetinueDispatchBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RetinueDispatchBase", 0x89BE998A};
    int64_t Key() const { return id; }

    struct ItemData : QX_Table::Binary {
        int32_t ID = 0;   // inside missionCondition a RetinueDispConditionBase id; inside item the currency
        int32_t Num = 0;  // inside missionCondition the success rate that it adds; inside item the refresh price
        TABLE_COLUMNS(ID, Num)
    };
    struct MissionList : QX_Table::Binary {
        std::vector<ItemData> Data;
        TABLE_COLUMNS(Data)
    };

    int32_t id = 0;
    int32_t lv = 0;
    std::string name;
    std::string missionLv;
    std::string missionIcon;       // task icon, sprite of atlas paiqian
    std::string missionBG;         // background of the details, sprite of atlas paiqian
    int32_t rate = 0;              // base success rate in 1/100 percent; counts only if followers or conditions add any
    int32_t retinueRate = 0;       // success rate that each follower sent adds, in 1/100 percent
    MissionList missionCondition;  // conditions that add to the success rate
    int32_t time = 0;              // seconds the task takes
    int32_t num = 0;               // time saved for each 1/100 percent of success above rate, in units of 10 ms
    int32_t rewardId1 = 0;         // RewardBase id of the rewards, which are also previewed
    int32_t rewardId2 = 0;
    int32_t exp = 0;
    ItemData item;  // price of refreshing the task; ending it early is paid in the same currency
    int32_t reportTime = 0;
    int32_t num2 = 0;  // price of ending the task early: 1 for every so many seconds left
    std::string story;
    TABLE_COLUMNS(id, lv, name, missionLv, missionIcon, missionBG, rate, retinueRate, missionCondition, time, num,
                  rewardId1, rewardId2, exp, item, reportTime, num2, story)
};
using RetinueDispatchBaseManager = QX_Table::TableManager<RetinueDispatchBase>;

struct RetinueDispConditionBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RetinueDispConditionBase", 0xAB387542};
    int64_t Key() const { return id; }

    struct Data : QX_Table::Binary {
        int32_t ID = 0;
        int32_t Num = 0;  // what is asked for: a RetinueFeaturesBase id, or the lowest fight value, level or stars
        TABLE_COLUMNS(ID, Num)
    };

    int32_t id = 0;
    int32_t type = 0;  // what is asked for: 1 feature, 2 fight value, 3 level, 4 stars; other = never met
    std::string name;  // wording; {0} = followers required, {1} = feature name or lowest value
    Data num;
    TABLE_COLUMNS(id, type, name, num)
};
using RetinueDispConditionBaseManager = QX_Table::TableManager<RetinueDispConditionBase>;

struct RetinueFeaturesBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RetinueFeaturesBase", 0x19DFB634};
    int64_t Key() const { return id; }

    int32_t id = 0;
    std::string name;  // feature name in condition wordings
    TABLE_COLUMNS(id, name)
};
using RetinueFeaturesBaseManager = QX_Table::TableManager<RetinueFeaturesBase>;

struct RetinueDispatchReportBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RetinueDispatchReportBase", 0x1CCFA633};
    int64_t Key() const { return id; }

    int32_t id = 0;
    int32_t groupId = 0;
    std::string text;  // report line; {0} = follower name
    TABLE_COLUMNS(id, groupId, text)
};
using RetinueDispatchReportBaseManager = QX_Table::TableManager<RetinueDispatchReportBase>;

struct RetinueFriendshipBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RetinueFriendshipBase", 0xB888CD21, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(UnitId, lv, 4); }

    struct DodgeData : QX_Table::Binary {
        int32_t Numer = 0;
        int32_t BonusTypes = 0;
        TABLE_COLUMNS(Numer, BonusTypes)
    };
    using SpeedData = DodgeData;
    using PrecisionData = DodgeData;

    int32_t UnitId = 0;
    int32_t lv = 0;
    int32_t Friendship = 0;
    int32_t total = 0;
    int32_t Hp = 0;
    DodgeData Dodge;
    int32_t MixAttack = 0;
    int32_t MaxAttack = 0;
    int32_t Crit = 0;
    SpeedData Speed;
    PrecisionData Precision;
    int32_t Def = 0;
    int32_t CritRes = 0;
    int32_t Penetration = 0;
    int32_t CritDamage = 0;
    int32_t StunRes = 0;
    int32_t CorrosionRes = 0;
    int32_t IllRes = 0;
    int32_t DeadRes = 0;
    int32_t BleedRes = 0;
    int32_t DebuffRes = 0;
    int32_t TrapRes = 0;
    int32_t Luck = 0;
    int32_t excellenceRate = 0;
    TABLE_COLUMNS(UnitId, lv, Friendship, total, Hp, Dodge, MixAttack, MaxAttack, Crit, Speed, Precision, Def, CritRes,
                  Penetration, CritDamage, StunRes, CorrosionRes, IllRes, DeadRes, BleedRes, DebuffRes, TrapRes, Luck,
                  excellenceRate)
};
using RetinueFriendshipBaseManager = QX_Table::TableManager<RetinueFriendshipBase>;
