// Items, rewards and drops.
#pragma once
#include "tables/TableManager.h"

struct ItemBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ItemBase", 0xE5996987};
    int64_t Key() const { return itemId; }

    struct JobIDList : QX_Table::Binary {
        std::vector<int32_t> data;  // role unit ids; a first entry of 0 admits everyone
        TABLE_COLUMNS(data)
    };
    struct BuffID : QX_Table::Binary {
        std::vector<int32_t> ID;  // BuffBase ids that form a group
        TABLE_COLUMNS(ID)
    };
    struct BuffList : QX_Table::Binary {
        std::vector<BuffID> data;
        TABLE_COLUMNS(data)
    };
    struct TurnWnd : QX_Table::Binary {
        std::vector<int32_t> Index;  // window to open: a JumpMainWnd, then tab and page
        TABLE_COLUMNS(Index)
    };

    int32_t itemId = 0;
    std::string name;
    std::string description;
    std::string icon;
    int32_t quality = 0;  // quality grade, selects cell frame and background
    JobIDList jobLimit;   // roles allowed to use or wear the item
    int32_t sexLimit = 0;
    int32_t mainType = 0;
    int32_t subType = 0;  // item sub type, meaningful together with mainType
    int32_t addNum = 0;   // how many of the item fit into one cell; below 2 = one
    int32_t canUse = 0;   // 1 = usable from the bag, 2 = using it opens turnWnd, other = cannot be used
    int32_t canLotUse = 0;
    int32_t useType = 0;
    int32_t bagNO = 0;
    int32_t Disposable = 0;
    int32_t canSold = 0;    // 0 = can be sold; other = the server refuses, and tips have no sell button
    int32_t soldPrice = 0;  // sale price of one piece, in currencyType
    BuffList buffid;
    // extra parameter, layout depends on the item type (model id, pet id, piece count, fodder experience)
    std::string num;
    TurnWnd turnWnd;           // window that using the item opens when canUse is 2
    std::string smallIcon;     // small icon for costs, prices and other tight places
    TurnWnd ObtainWnd;         // window that the tip's obtain button opens; empty = no button
    int32_t currencyType = 0;  // ItemBase id of the sale currency; 0 = copper
    int32_t ComMaterial = 0;   // ItemBase id of the material it is synthesised from
    TABLE_COLUMNS(itemId, name, description, icon, quality, jobLimit, sexLimit, mainType, subType, addNum, canUse,
                  canLotUse, useType, bagNO, Disposable, canSold, soldPrice, buffid, num, turnWnd, smallIcon, ObtainWnd,
                  currencyType, ComMaterial)
};
using ItemBaseManager = QX_Table::TableManager<ItemBase>;

struct RewardBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RewardBase", 0xB850A7A5};
    int64_t Key() const { return ID; }

    struct ItemData : QX_Table::Binary {
        int32_t ItemID = 0;  // ItemBase id
        int32_t Count = 0;
        TABLE_COLUMNS(ItemID, Count)
    };
    struct ItemDataList : QX_Table::Binary {
        std::vector<ItemData> data;
        TABLE_COLUMNS(data)
    };

    int32_t ID = 0;  // reward number that other tables and the server name
    ItemDataList CommonItems;
    ItemDataList SoldierItems;      // additional items for the soldier
    ItemDataList AssassinItems;     // additional items for the assassin
    ItemDataList TaoistItems;       // additional items for the Taoist
    ItemDataList DoctorItems;       // additional items for the doctor
    ItemDataList BonzeItems;        // additional items for the monk
    ItemDataList HunterItems;       // additional items for the hunter
    ItemDataList MusicMasterItems;  // additional items for the musician
    ItemDataList SecretItems;       // additional items for the role with job code 8
    TABLE_COLUMNS(ID, CommonItems, SoldierItems, AssassinItems, TaoistItems, DoctorItems, BonzeItems, HunterItems,
                  MusicMasterItems, SecretItems)

    // Returns the additional items for a character of this unit; null when there is no such class.
    const ItemDataList* OfClass(int unitId) const {
        switch (unitId) {
            case 1010: return &SoldierItems;
            case 1020: return &TaoistItems;
            case 1030: return &AssassinItems;
            case 1040: return &DoctorItems;
            case 1050: return &BonzeItems;
            case 1060: return &HunterItems;
            case 1070: return &MusicMasterItems;
            case 1080: return &SecretItems;
            default: return nullptr;
        }
    }
};
using RewardBaseManager = QX_Table::TableManager<RewardBase>;

struct DropGroupBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"DropGroupBase", 0xA3406112};
    int64_t Key() const { return ID; }

    struct ItemData : QX_Table::Binary {
        int32_t ItemID = 0;  // ItemBase id
        int32_t Count = 0;
        int32_t Probability = 0;  // chance inside the group, in 1/10000
        TABLE_COLUMNS(ItemID, Count, Probability)
    };
    struct ItemDataList : QX_Table::Binary {
        std::vector<ItemData> data;
        TABLE_COLUMNS(data)
    };

    int32_t ID = 0;             // number of the drop group, by which LuckyDrawBase and AbyssBossBase name it
    ItemDataList CommonItems1;  // what the lucky draw and pet summons can bring; the draw's window lists it
    ItemDataList CommonItems2;  // what a boss of the abyss can drop, which its window also previews
    ItemDataList SoldierItems;
    ItemDataList AssassinItems;
    ItemDataList TaoistItems;
    ItemDataList DoctorItems;
    std::string prefab;
    TABLE_COLUMNS(ID, CommonItems1, CommonItems2, SoldierItems, AssassinItems, TaoistItems, DoctorItems, prefab)
};
using DropGroupBaseManager = QX_Table::TableManager<DropGroupBase>;

struct DropExchangeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"DropExchangeBase", 0xF20D9C8E};
    int64_t Key() const { return ID; }

    struct RTemTimeData : QX_Table::Binary {
        // for each day from the event's start, the rTem of the RechargeDropBase packs on sale
        std::vector<int32_t> rTem;
        TABLE_COLUMNS(rTem)
    };

    int32_t ID = 0;       // activity number from the server
    int32_t EndTime = 0;  // drops stop this many days before the activity ends
    int32_t ExtraDropID = 0;
    RTemTimeData rTemTime;  // which packs are on sale on each day of the event
    int32_t costID = 0;     // ItemBase id of the exchange token
    TABLE_COLUMNS(ID, EndTime, ExtraDropID, rTemTime, costID)
};
using DropExchangeBaseManager = QX_Table::TableManager<DropExchangeBase>;

struct BackpackExpandBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"BackpackExpandBase", 0xAE0C1C67};
    int64_t Key() const { return id; }

    struct Cost : QX_Table::Binary {
        int32_t ItemID = 0;  // ItemBase id of the currency
        int32_t CostNum = 0;
        TABLE_COLUMNS(ItemID, CostNum)
    };

    int32_t id = 0;  // bag size after this purchase; the last row has the largest size
    Cost price;
    TABLE_COLUMNS(id, price)
};
using BackpackExpandBaseManager = QX_Table::TableManager<BackpackExpandBase>;

struct ObtainWayBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ObtainWayBase", 0xBCD44759};
    int64_t Key() const { return id; }

    struct JumPWnd : QX_Table::Binary {
        std::vector<int32_t> wndID;
        TABLE_COLUMNS(wndID)
    };

    int32_t id = 0;
    std::string btnName;
    JumPWnd WndName;
    int32_t SceneId = 0;
    TABLE_COLUMNS(id, btnName, WndName, SceneId)
};
using ObtainWayBaseManager = QX_Table::TableManager<ObtainWayBase>;
