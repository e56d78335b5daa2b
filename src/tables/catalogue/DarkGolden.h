// Dark-golden equipment and ornaments.
#pragma once
#include "tables/TableManager.h"

struct DarkGoldenEquipBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"DarkGoldenEquipBase", 0x9A2A4116, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(id, quality, 4); }

    struct Attribute : QX_Table::Binary {
        int32_t Id = 0;  // attribute code
        int32_t FrontNum = 0;
        int32_t LastNum = 0;
        int32_t Type = 0;
        TABLE_COLUMNS(Id, FrontNum, LastNum, Type)
    };
    struct AttributeList : QX_Table::Binary {
        std::vector<Attribute> data;  // base attributes, in display order
        TABLE_COLUMNS(data)
    };
    struct strengthen : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };
    struct StrengthenData : QX_Table::Binary {
        std::vector<strengthen> data;  // cost items of one step: copper first, then a material
        TABLE_COLUMNS(data)
    };
    struct StrengthenList : QX_Table::Binary {
        std::vector<StrengthenData> data;  // entry L (from 0) pays for the step from level L to L+1
        TABLE_COLUMNS(data)
    };
    using Recycling = strengthen;
    struct specialAttr : QX_Table::Binary {
        int32_t Id = 0;
        int32_t Num = 0;  // base value of the special effect
        int32_t Type = 0;
        TABLE_COLUMNS(Id, Num, Type)
    };
    struct specialList : QX_Table::Binary {
        std::vector<specialAttr> data;  // effect values; all but the first are ignored
        TABLE_COLUMNS(data)
    };
    struct SkillAttri : QX_Table::Binary {
        int32_t Id = 0;
        int32_t Num = 0;  // base value of the special effect
        TABLE_COLUMNS(Id, Num)
    };
    struct Obtain : QX_Table::Binary {
        std::vector<std::string> describe;  // two hint lines, with an optional third
        TABLE_COLUMNS(describe)
    };

    int32_t id = 0;                // ItemBase id of the piece
    std::string name;              // display name, tinted by quality
    int32_t quality = 0;           // always 5
    int32_t levelLimit = 0;        // character level required to wear the piece
    int32_t part = 0;              // equipment slot code
    AttributeList basisAttribute;  // ranges of the base attributes that a new piece gets
    int32_t basisStrengthenNum1 = 0;
    int32_t basisStrengthenNum2 = 0;
    StrengthenList strengthenCost;  // costs of strengthening, level by level
    std::string gemTroughNum;
    Recycling recoverCost;  // price of recycling the piece
    int32_t strengthenmaxlv = 0;
    int32_t priceNum = 0;          // percent added to the item's sale price
    specialList specialAttribute;  // base value of the special effect when skilltype is 1
    std::string SPdesc;            // special effect text; {0} = its value at the present strengthen level
    SkillAttri specialSkill;       // base value of the special effect when skilltype is not 1
    std::string Skilldescription;  // special effect text of the picture book; {0} = its value at level 0
    Obtain Wnd;                    // hints on where to get the piece
    int32_t oranmentExp = 0;       // experience that an ornament gains when it uses up this piece
    int32_t SpeSklNum = 0;         // what each strengthen level adds to the special effect, in 1/1000 of the base
    int32_t skilltype = 0;         // 1 = base value from specialAttribute, other = from specialSkill
    int32_t if70Eq = 0;            // 1 = level-70 piece with its own background art
    TABLE_COLUMNS(id, name, quality, levelLimit, part, basisAttribute, basisStrengthenNum1, basisStrengthenNum2,
                  strengthenCost, gemTroughNum, recoverCost, strengthenmaxlv, priceNum, specialAttribute, SPdesc,
                  specialSkill, Skilldescription, Wnd, oranmentExp, SpeSklNum, skilltype, if70Eq)
};
using DarkGoldenEquipBaseManager = QX_Table::TableManager<DarkGoldenEquipBase>;

struct DarkGoldenComposeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"DarkGoldenComposeBase", 0x1BA2622A};
    int64_t Key() const { return equipPiecesId; }

    int32_t equipPiecesId = 0;  // ItemBase id of the fragment
    int32_t num = 0;            // fragments needed for one piece of equipment
    int32_t DGequipId = 0;      // DarkGoldenEquipBase id of the result (quality 5)
    TABLE_COLUMNS(equipPiecesId, num, DGequipId)
};
using DarkGoldenComposeBaseManager = QX_Table::TableManager<DarkGoldenComposeBase>;

struct DarkGoldenBookBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"DarkGoldenBookBase", 0x7099DBDF};
    int64_t Key() const { return id; }

    struct piecesList : QX_Table::Binary {
        std::vector<int32_t> ID;  // DarkGoldenComposeBase keys in display order
        TABLE_COLUMNS(ID)
    };

    int32_t id = 0;  // entry of the picture book, which lists the rows in file order
    std::string name;
    std::string icon;
    int32_t part = 0;  // slot code under which the fragments are listed
    piecesList piecesId;
    int32_t unitId = 0;  // role class the entry is meant for; 0 = all
    TABLE_COLUMNS(id, name, icon, part, piecesId, unitId)
};
using DarkGoldenBookBaseManager = QX_Table::TableManager<DarkGoldenBookBase>;

struct OrnamentsBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"OrnamentsBase", 0x6E9AB1D2, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(id, quality, 4); }

    struct UpgradeExp : QX_Table::Binary {
        std::vector<int32_t> Data;  // entry L (from 0) is the experience from level L to L+1
        TABLE_COLUMNS(Data)
    };
    struct WashItem : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };
    struct RetrieveItem : QX_Table::Binary {
        int32_t ID = 0;
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };
    struct OranmentItem : QX_Table::Binary {
        int32_t ID = 0;   // ItemBase id of the material
        int32_t Num = 0;  // experience that one item gives; recovery pays it back in items of the first entry
        TABLE_COLUMNS(ID, Num)
    };
    struct OranmentCost : QX_Table::Binary {
        std::vector<OranmentItem> Data;
        TABLE_COLUMNS(Data)
    };
    using WashCost = WashItem;
    struct WashCostList : QX_Table::Binary {
        std::vector<WashCost> Cost;  // entry n is the price with n locks; the last entry covers all higher counts
        TABLE_COLUMNS(Cost)
    };

    int32_t id = 0;  // ItemBase id of the ornament
    int32_t quality = 0;
    int32_t levelLimit = 0;  // character level required to wear the piece
    int32_t part = 0;        // ornament slot: 7 first, 8 second
    int32_t arrtibuteNum = 0;
    int32_t maxAttribute = 0;
    UpgradeExp Exp;  // experience that each strengthen level takes
    int32_t maxLV = 0;
    WashItem item;            // price of one attribute reroll
    int32_t priceNum = 0;     // percent added to the item's sale price
    RetrieveItem returnCost;  // price of recovering the ornament
    std::string gemTroughNum;
    int32_t oranmentExp = 0;     // experience that another ornament gains when it uses up this one
    OranmentCost oranmentCost;   // items that give the ornament experience; the window reads the row of quality 1
    WashCostList BatchWashCost;  // price of a batch reroll by number of locked attributes
    TABLE_COLUMNS(id, quality, levelLimit, part, arrtibuteNum, maxAttribute, Exp, maxLV, item, priceNum, returnCost,
                  gemTroughNum, oranmentExp, oranmentCost, BatchWashCost)
};
using OrnamentsBaseManager = QX_Table::TableManager<OrnamentsBase>;

struct OrnamentNameBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"OrnamentNameBase", 0x4E392580};
    int64_t Key() const { return id; }

    int32_t id = 0;  // number of the name that the server has rolled for an ornament
    int32_t quality = 0;
    int32_t attributeRegion = 0;
    std::string NamePost;  // text put in front of the ornament's item name
    TABLE_COLUMNS(id, quality, attributeRegion, NamePost)
};
using OrnamentNameBaseManager = QX_Table::TableManager<OrnamentNameBase>;

struct OrnamentAttributeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"OrnamentAttributeBase", 0xF4FCCB44};
    int64_t Key() const { return id; }

    int32_t id = 0;
    int32_t type = 0;
    int32_t attributeId = 0;
    int32_t accountType = 0;
    std::string name;
    std::string attributeRegion;
    std::string MaxAttackRegion;
    int32_t StrengthenNum1 = 0;
    int32_t StrengthenNum2 = 0;
    TABLE_COLUMNS(id, type, attributeId, accountType, name, attributeRegion, MaxAttackRegion, StrengthenNum1,
                  StrengthenNum2)
};
using OrnamentAttributeBaseManager = QX_Table::TableManager<OrnamentAttributeBase>;
