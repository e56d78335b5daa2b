// Farm, restaurant and buildings.
#pragma once
#include "tables/TableManager.h"

struct FarmBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"FarmBase", 0xBB3E3944};
    int64_t Key() const { return landId; }

    struct LandCost : QX_Table::Binary {
        int32_t ItemId = 0;  // ItemBase id of the item to pay
        int32_t num = 0;
        TABLE_COLUMNS(ItemId, num)
    };

    int32_t landId = 0;     // number of the land, from 1; lands are unlocked in this order
    LandCost landCostItem;  // what unlocking the land costs
    int32_t openOrNot = 0;
    TABLE_COLUMNS(landId, landCostItem, openOrNot)
};
using FarmBaseManager = QX_Table::TableManager<FarmBase>;

struct CropBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"CropBase", 0x9F6D4E15};
    int64_t Key() const { return ID; }

    struct CostCurrency : QX_Table::Binary {
        int32_t ItemID = 0;
        int32_t Cost = 0;
        TABLE_COLUMNS(ItemID, Cost)
    };
    struct GetCurrency : QX_Table::Binary {
        int32_t ItemID = 0;
        int32_t Min = 0;
        int32_t Max = 0;
        TABLE_COLUMNS(ItemID, Min, Max)
    };
    struct ImageTimer : QX_Table::Binary {
        float seed = 0;    // growth fraction up to which the seed stage lasts
        int32_t grow = 0;  // growth fraction at which the growing stage ends
        TABLE_COLUMNS(seed, grow)
    };

    int32_t ID = 0;          // ItemBase id of the seed
    std::string cropName;    // name put into the planting question
    int32_t finishTime = 0;  // growth time in seconds
    int32_t canGrowNum = 0;
    int32_t canStoleNum = 0;
    int32_t stoleNum = 0;
    CostCurrency useCost;
    int32_t canLessTime = 0;
    GetCurrency waterCanGet;
    std::string seedImage;    // land in the seed stage, sprite of atlas FarmAltas
    std::string growImage;    // land in the growing stage, sprite of FarmAltas
    std::string rewardImage;  // land with a ripe crop, sprite of FarmAltas
    ImageTimer ImageTime;     // growth fractions that switch the stages
    int32_t Item = 0;         // ItemBase id of the harvest
    std::string cropIcon;     // harvest mark, sprite of FarmAltas
    TABLE_COLUMNS(ID, cropName, finishTime, canGrowNum, canStoleNum, stoleNum, useCost, canLessTime, waterCanGet,
                  seedImage, growImage, rewardImage, ImageTime, Item, cropIcon)
};
using CropBaseManager = QX_Table::TableManager<CropBase>;

struct CookBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"CookBase", 0x8D7D6E21, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(FoodMaterial, FoodMaterial2, 4); }

    struct Talk : QX_Table::Binary {
        std::vector<int32_t> range;  // TranslateBase ids, one drawn at random
        TABLE_COLUMNS(range)
    };
    struct Foods : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id of the dish
        int32_t num = 0;
        TABLE_COLUMNS(ID, num)
    };

    int32_t id = 0;             // recipe number sent when cooking; not part of the key
    int32_t FoodMaterial = 0;   // lower ItemBase id of the two materials
    int32_t FoodMaterial2 = 0;  // higher ItemBase id of the two materials; 0 = only one material
    Talk npc;                   // what the cook may say
    Foods food;
    int32_t LimitLevel = 0;
    TABLE_COLUMNS(id, FoodMaterial, FoodMaterial2, npc, food, LimitLevel)
};
using CookBaseManager = QX_Table::TableManager<CookBase>;

struct RestaurantBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RestaurantBase", 0x07F56DE9};
    int64_t Key() const { return id; }

    struct LevelCostItemData : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };
    struct LevelCostList : QX_Table::Binary {
        std::vector<LevelCostItemData> data;
        TABLE_COLUMNS(data)
    };
    struct RewardItemData : QX_Table::Binary {
        int32_t RewardItem = 0;  // ItemBase id
        int32_t RewardNum = 0;
        TABLE_COLUMNS(RewardItem, RewardNum)
    };
    struct RewardItemList : QX_Table::Binary {
        std::vector<RewardItemData> Reward;
        TABLE_COLUMNS(Reward)
    };
    struct RelaxTypeData : QX_Table::Binary {
        int32_t Type = 0;  // ItemBase id of the item to pay
        int32_t Cost = 0;
        int32_t Recover = 0;
        int32_t RoomType = 0;
        TABLE_COLUMNS(Type, Cost, Recover, RoomType)
    };
    struct RelaxTypeList : QX_Table::Binary {
        std::vector<RelaxTypeData> RelaxType;
        TABLE_COLUMNS(RelaxType)
    };
    struct UseData : QX_Table::Binary {
        int32_t Growth = 0;  // price that each earlier rest adds
        int32_t num = 0;     // number of rests after which the price stays
        TABLE_COLUMNS(Growth, num)
    };
    struct UseTypeData : QX_Table::Binary {
        std::vector<UseData> type;
        TABLE_COLUMNS(type)
    };
    struct MeassgeInfoData : QX_Table::Binary {
        int32_t Type = 0;
        int32_t Num = 0;
        TABLE_COLUMNS(Type, Num)
    };
    struct MeassgeInfoList : QX_Table::Binary {
        std::vector<MeassgeInfoData> MeassgeInfo;
        TABLE_COLUMNS(MeassgeInfo)
    };
    struct BuildingIcon : QX_Table::Binary {
        std::vector<std::string> IconName;  // icons by level; level 1 uses the first
        TABLE_COLUMNS(IconName)
    };
    struct RelaxHungrys : QX_Table::Binary {
        std::vector<int32_t> HungerValue;  // one value per room; 0 or less = hidden
        TABLE_COLUMNS(HungerValue)
    };
    struct CookCost : QX_Table::Binary {
        int32_t costId = 0;   // ItemBase id of the item to pay
        int32_t costNum = 0;  // base price
        TABLE_COLUMNS(costId, costNum)
    };
    struct BuyCookCosts : QX_Table::Binary {
        std::vector<CookCost> Cost;
        TABLE_COLUMNS(Cost)
    };
    struct CookTypeData : QX_Table::Binary {
        int32_t Growth = 0;  // number of meals after which the price stays; UseData calls it num
        int32_t num = 0;     // price that each earlier meal adds; UseData calls it Growth
        TABLE_COLUMNS(Growth, num)
    };
    struct CookTypeDatas : QX_Table::Binary {
        std::vector<CookTypeData> type;
        TABLE_COLUMNS(type)
    };
    struct CookIcons : QX_Table::Binary {
        std::vector<int32_t> id;  // ItemBase id per dish
        TABLE_COLUMNS(id)
    };
    struct HungryUps : QX_Table::Binary {
        std::vector<int32_t> HungryNum;
        TABLE_COLUMNS(HungryNum)
    };

    int32_t id = 0;
    int32_t buildingLevel = 0;
    std::string name;
    LevelCostList levelCostItem;  // what the upgrade to the next level costs
    RewardItemList rewardItem;    // items that the free meal gives
    RelaxTypeList RelaxType;
    UseTypeData UseType;  // how room prices rise with use
    MeassgeInfoList MeassgeInfo;
    int32_t TextInfo = 0;
    std::string levelDesc;  // text about the building at this level
    BuildingIcon buildingIcon;
    int32_t levelLimit = 0;    // character level required for the upgrade
    RelaxHungrys RelaxHungry;  // hunger that a rest takes away, for each room
    BuyCookCosts BuyCookCost;  // starting price of each dish
    CookTypeDatas cookType;    // how dish prices rise with use
    CookIcons cookIcon;
    HungryUps HungryUp;
    TABLE_COLUMNS(id, buildingLevel, name, levelCostItem, rewardItem, RelaxType, UseType, MeassgeInfo, TextInfo,
                  levelDesc, buildingIcon, levelLimit, RelaxHungry, BuyCookCost, cookType, cookIcon, HungryUp)
};
using RestaurantBaseManager = QX_Table::TableManager<RestaurantBase>;

struct BuildingBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"BuildingBase", 0xBCD44759};
    int64_t Key() const { return id; }

    int32_t id = 0;    // building number from 0
    std::string name;  // name on the building's plate
    int32_t levelUp = 0;
    int32_t limit = 0;  // character level that unlocks the building
    TABLE_COLUMNS(id, name, levelUp, limit)
};
using BuildingBaseManager = QX_Table::TableManager<BuildingBase>;
