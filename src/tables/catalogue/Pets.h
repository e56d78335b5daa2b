// Pets, and the prices of summoning them.
#pragma once
#include "tables/TableManager.h"

struct PetBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"PetBase", 0xD47E03A2};
    int64_t Key() const { return id; }

    struct Condition : QX_Table::Binary {
        int32_t Lv = 0;  // pet level required
        int32_t Star = 0;
        TABLE_COLUMNS(Lv, Star)
    };
    struct EvolveConditions : QX_Table::Binary {
        std::vector<Condition> conditions;
        TABLE_COLUMNS(conditions)
    };
    struct LoyaltyStages : QX_Table::Binary {
        std::vector<int32_t> loyalty;
        TABLE_COLUMNS(loyalty)
    };
    struct Talentbonuses : QX_Table::Binary {
        std::vector<int32_t> number;  // bonus of each stage; a pet has those of all stages so far
        TABLE_COLUMNS(number)
    };
    struct BreakCostItem : QX_Table::Binary {
        int32_t itemId = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        TABLE_COLUMNS(itemId, Num)
    };
    struct Item : QX_Table::Binary {
        int32_t itemId = 0;  // ItemBase id of the food
        int32_t ExpNum = 0;
        TABLE_COLUMNS(itemId, ExpNum)
    };
    struct ItemExps : QX_Table::Binary {
        std::vector<Item> items;  // food items in display order
        TABLE_COLUMNS(items)
    };
    struct HeadIcon : QX_Table::Binary {
        std::vector<std::string> Icon;  // icons by evolution phase; the first also serves pets not owned
        TABLE_COLUMNS(Icon)
    };
    struct AnimInfo : QX_Table::Binary {
        std::string name;
        int32_t time = 0;  // milliseconds until the pet idles again; 9999999 = random, 1000 to 4999
        TABLE_COLUMNS(name, time)
    };
    struct AABB : QX_Table::Binary {
        std::vector<AnimInfo> anim;
        TABLE_COLUMNS(anim)
    };
    struct BBAA : QX_Table::Binary {
        std::vector<AABB> anims;
        TABLE_COLUMNS(anims)
    };
    struct Idles : QX_Table::Binary {
        std::vector<std::string> NatName;  // an animation for each evolution phase; entry 0 fills in for missing phases
        TABLE_COLUMNS(NatName)
    };
    struct VECTOR2 : QX_Table::Binary {
        int32_t x = 0;
        int32_t y = 0;
        TABLE_COLUMNS(x, y)
    };

    int32_t id = 0;
    int32_t initStar = 0;  // star with which the pet comes to the player, shown before that, too
    int32_t rarity = 0;
    EvolveConditions evolve;  // evolution phases in order, from phase 0
    LoyaltyStages loyaltyStage;
    Talentbonuses loyaltyAttr;  // talent bonus that each loyalty stage adds
    BreakCostItem breakCost;    // cost of breaking the loyalty limit
    int32_t localPos = 0;       // team slot reserved for this pet, 0 to 2
    std::string model;
    int32_t loyaltyLimit = 0;  // loyalty that can be gained per day
    ItemExps ItemExp;          // food items with the experience they give
    std::string PetName;
    HeadIcon PetIcons;
    BBAA Animations;       // animations played now and then while idle, by evolution phase
    Idles Idle;            // idle animation per evolution phase
    std::string Run;       // run animations per evolution phase, joined by ","
    int32_t Order = 0;     // added to the owner's drawing order
    VECTOR2 RelativePos;   // offset from the owner, 100 = one scene unit
    VECTOR2 Scale;         // model scale in percent
    std::string petFrame;  // cell frame in the pet list, sprite of atlas Pet
    TABLE_COLUMNS(id, initStar, rarity, evolve, loyaltyStage, loyaltyAttr, breakCost, localPos, model, loyaltyLimit,
                  ItemExp, PetName, PetIcons, Animations, Idle, Run, Order, RelativePos, Scale, petFrame)
};
using PetBaseManager = QX_Table::TableManager<PetBase>;

struct PetAttributeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"PetAttributeBase", 0x5D43E91E, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(id, lv, 4); }

    struct HaloAttri : QX_Table::Binary {
        int32_t AttriType = 0;
        int32_t AttriNum = 0;
        int32_t AccountType = 0;
        TABLE_COLUMNS(AttriType, AttriNum, AccountType)
    };
    struct HaloDatas : QX_Table::Binary {
        std::vector<HaloAttri> Datas;
        TABLE_COLUMNS(Datas)
    };

    int32_t id = 0;  // PetBase id
    int32_t lv = 0;
    int32_t exp = 0;       // experience that completes this level
    int32_t totalExp = 0;  // experience summed up to this level
    int32_t fight = 0;
    HaloDatas TalentHalo;   // attributes that the pet raises for its master; loyalty adds to them
    std::string skillName;  // name of the level skill
    std::string skillDes;   // description of the level skill
    std::string skillIcon;  // icon of the level skill
    TABLE_COLUMNS(id, lv, exp, totalExp, fight, TalentHalo, skillName, skillDes, skillIcon)
};
using PetAttributeBaseManager = QX_Table::TableManager<PetAttributeBase>;

struct PetStartBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"PetStartBase", 0x2ADD3BEE, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(id, star, 4); }

    struct Cost : QX_Table::Binary {
        std::vector<int32_t> itemId;  // ItemBase ids in display order
        TABLE_COLUMNS(itemId)
    };
    struct Attri : QX_Table::Binary {
        int32_t AttriType = 0;
        int32_t AttriNum = 0;
        int32_t AccountType = 0;
        TABLE_COLUMNS(AttriType, AttriNum, AccountType)
    };
    struct HaloAttri : QX_Table::Binary {
        std::vector<Attri> Datas;
        TABLE_COLUMNS(Datas)
    };
    struct HaloData : QX_Table::Binary {
        int32_t type = 0;
        HaloAttri Halo;  // attributes that the pet raises
        TABLE_COLUMNS(type, Halo)
    };

    int32_t id = 0;  // PetBase id
    int32_t star = 0;
    Cost costItem;          // materials accepted for the next star
    int32_t Num = 0;        // how many materials the next star takes
    HaloData StarHalo;      // attributes that the pet raises for the whole team; may be empty
    std::string skillName;  // name of the star skill
    std::string skillDes;   // description of the star skill
    std::string skillIcon;  // icon of the star skill
    TABLE_COLUMNS(id, star, costItem, Num, StarHalo, skillName, skillDes, skillIcon)
};
using PetStartBaseManager = QX_Table::TableManager<PetStartBase>;

struct PetCallBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"PetCallBase", 0xD163C809};
    int64_t Key() const { return id; }

    struct SingleCost : QX_Table::Binary {
        int32_t itemId = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        TABLE_COLUMNS(itemId, Num)
    };
    using TenTimesCost = SingleCost;
    struct SummonCost : QX_Table::Binary {
        SingleCost Single;
        TenTimesCost TenTimes;
        TABLE_COLUMNS(Single, TenTimes)
    };

    int32_t id = 0;  // way to summon pets: 1 for copper, 2 for items
    std::string describe;
    SummonCost cost;       // prices of summoning once and ten times
    int32_t dayLimit = 0;  // how often pets can be summoned in a day; only summoning for copper is limited
    TABLE_COLUMNS(id, describe, cost, dayLimit)
};
using PetCallBaseManager = QX_Table::TableManager<PetCallBase>;
