// Equipment, gems and suits.
#pragma once
#include "tables/TableManager.h"

struct EquipBaseNew : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"EquipBaseNew", 0x292AA2AD, 2};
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
        std::vector<strengthen> data;  // cost items of one step: copper first, then possibly a material
        TABLE_COLUMNS(data)
    };
    struct StrengthenList : QX_Table::Binary {
        std::vector<StrengthenData> data;  // entry L (from 0) pays for the step from level L to L+1
        TABLE_COLUMNS(data)
    };
    using Recycling = strengthen;
    struct SuitIdList : QX_Table::Binary {
        std::vector<int32_t> ID;  // SuitEquipBase ids
        TABLE_COLUMNS(ID)
    };

    int32_t id = 0;          // ItemBase id of the piece
    std::string name;        // base name, put behind the prefix and tinted by quality
    int32_t quality = 0;     // quality of the owned piece
    int32_t levelLimit = 0;  // character level required to wear the piece; also the level shown for the item
    int32_t part = 0;        // equipment slot code
    int32_t probability = 0;
    AttributeList basisAttribute;  // base attribute ranges a new piece can roll
    int32_t basisStrengthenNum1 = 0;
    int32_t basisStrengthenNum2 = 0;
    StrengthenList strengthenCost;  // costs of strengthening, level by level
    std::string additionalAttribute;
    int32_t additionalStrengthenNum1 = 0;
    int32_t additionalStrengthenNum2 = 0;
    std::string gemTroughNum;
    Recycling recoverCost;  // price of recycling the piece
    int32_t strengthenmaxlv = 0;
    int32_t strengthenlv = 0;  // a piece gains a new attribute line every so many strengthen levels; 0 = never
    int32_t priceNum = 0;      // percent added to the item's sale price
    int32_t oranmentExp = 0;   // experience that an ornament gains when it uses up this piece
    SuitIdList suitIDs;        // suits that the piece belongs to; may be empty
    int32_t if70Eq = 0;        // 1 = level-70 piece with its own background art
    TABLE_COLUMNS(id, name, quality, levelLimit, part, probability, basisAttribute, basisStrengthenNum1,
                  basisStrengthenNum2, strengthenCost, additionalAttribute, additionalStrengthenNum1,
                  additionalStrengthenNum2, gemTroughNum, recoverCost, strengthenmaxlv, strengthenlv, priceNum,
                  oranmentExp, suitIDs, if70Eq)
};
using EquipBaseNewManager = QX_Table::TableManager<EquipBaseNew>;

struct EquipMeltingBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"EquipMeltingBase", 0xAE0C1C67};
    int64_t Key() const { return quality; }

    struct convertItem : QX_Table::Binary {
        int32_t ID = 0;
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };

    int32_t quality = 0;  // lowest quality among the melted pieces, 6 at most
    convertItem num;
    TABLE_COLUMNS(quality, num)
};
using EquipMeltingBaseManager = QX_Table::TableManager<EquipMeltingBase>;

struct EquipPrefixNameBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"EquipPrefixNameBase", 0x07E9568B};
    int64_t Key() const { return id; }

    struct NameList : QX_Table::Binary {
        std::vector<std::string> name;  // name prefixes; `num` of the pair's second attribute says which one is used
        TABLE_COLUMNS(name)
    };

    int32_t id = 0;            // attribute code
    int32_t num = 0;           // as a pair's second attribute: which of the first attribute's prefixes is used
    std::string singleName;    // name prefix where the attribute has no partner
    NameList doubleNameFront;  // prefixes of pairs that begin with a piece's first or second attribute
    NameList doubleNamePost;   // prefixes of pairs that begin with a later attribute
    TABLE_COLUMNS(id, num, singleName, doubleNameFront, doubleNamePost)
};
using EquipPrefixNameBaseManager = QX_Table::TableManager<EquipPrefixNameBase>;

struct SuitEquipBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SuitEquipBase", 0xDE33061C};
    int64_t Key() const { return suitID; }

    struct EquipIDList : QX_Table::Binary {
        std::vector<int32_t> ID;  // ItemBase ids of the pieces
        TABLE_COLUMNS(ID)
    };
    struct SuitNums : QX_Table::Binary {
        std::vector<int32_t> Num;  // worn pieces that bonus step i needs
        TABLE_COLUMNS(Num)
    };
    struct SuitAttrIDList : QX_Table::Binary {
        std::vector<int32_t> AttrID;  // SuitAttributeBase ids, one for each bonus step
        TABLE_COLUMNS(AttrID)
    };

    int32_t suitID = 0;
    EquipIDList EquipID;  // pieces that make up the suit
    SuitNums SuitNum;     // worn pieces that each bonus step needs
    SuitAttrIDList SuitAttr;
    std::string SuitName;  // heading of the suit tip
    int32_t unitID = 0;    // UnitBase id of the role class for which the suit is made
    TABLE_COLUMNS(suitID, EquipID, SuitNum, SuitAttr, SuitName, unitID)
};
using SuitEquipBaseManager = QX_Table::TableManager<SuitEquipBase>;

struct SuitAttributeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SuitAttributeBase", 0x0FF72001};
    int64_t Key() const { return id; }

    struct Attribute : QX_Table::Binary {
        int32_t Id = 0;   // attribute code
        int32_t Num = 0;  // bonus, 100 = 1 percent
        int32_t Type = 0;
        TABLE_COLUMNS(Id, Num, Type)
    };
    struct AttributeList : QX_Table::Binary {
        std::vector<Attribute> data;
        TABLE_COLUMNS(data)
    };

    int32_t id = 0;               // bonus number, named by SuitEquipBase
    AttributeList baseAttribute;  // attribute bonuses; the tip shows only the first
    std::string description;      // text of the bonus in the suit's tip, may contain line breaks
    TABLE_COLUMNS(id, baseAttribute, description)
};
using SuitAttributeBaseManager = QX_Table::TableManager<SuitAttributeBase>;

struct GemBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"GemBase", 0x05444C8D};
    int64_t Key() const { return id; }

    struct GemAttri : QX_Table::Binary {
        int32_t ID = 0;  // attribute code
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };
    struct GemAttriList : QX_Table::Binary {
        std::vector<GemAttri> Attri;
        TABLE_COLUMNS(Attri)
    };
    struct RemoveGemCost : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };

    int32_t id = 0;  // ItemBase id of the gem; id + 1 is its next level
    std::string name;
    GemAttriList gemAttribute;
    int32_t num = 0;  // gems that merge into one of the next level; 0 = none can be made
    int32_t compoundGemId = 0;
    int32_t probability = 0;
    RemoveGemCost removeGemCost;
    std::string addtiveAttribute;
    int32_t gemType = 0;       // gem type; fits only sockets of that type
    std::string gemBigIcon;    // icon on a filled socket in the window for setting gems
    std::string gemSmallIcon;  // icon in item cells, attribute lines and equipment tips
    int32_t gemLevel = 0;
    TABLE_COLUMNS(id, name, gemAttribute, num, compoundGemId, probability, removeGemCost, addtiveAttribute, gemType,
                  gemBigIcon, gemSmallIcon, gemLevel)
};
using GemBaseManager = QX_Table::TableManager<GemBase>;

struct GemMixBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"GemMixBase", 0xBBB98340};
    int64_t Key() const { return id; }

    struct GemIDList : QX_Table::Binary {
        std::vector<int32_t> data;
        TABLE_COLUMNS(data)
    };

    int32_t id = 0;
    std::string tagName;
    GemIDList gemid;
    std::string gemImage;
    TABLE_COLUMNS(id, tagName, gemid, gemImage)
};
using GemMixBaseManager = QX_Table::TableManager<GemMixBase>;
