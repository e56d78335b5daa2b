// Role classes, their creation and their growth.
#pragma once
#include "tables/TableManager.h"

struct PlayerAttributeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"PlayerAttributeBase", 0x9346064E, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(JobId, Level, 4); }

    int32_t JobId = 0;  // role class (UnitBase id)
    int32_t Level = 0;
    int32_t Exp = 0;  // experience that fills the bar of this level
    int32_t TotalExp = 0;
    int32_t Hp = 0;  // hit points at this level
    int32_t Dodge = 0;
    int32_t MixAttack = 0;  // minimum attack at this level
    int32_t MaxAttack = 0;  // maximum attack at this level
    int32_t Crit = 0;
    int32_t Speed = 0;
    int32_t Precision = 0;  // precision at this level
    int32_t Def = 0;        // defence at this level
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
    int32_t skillOpen = 0;  // SkillBase id of the skill gained at this level; below 1 = none
    TABLE_COLUMNS(JobId, Level, Exp, TotalExp, Hp, Dodge, MixAttack, MaxAttack, Crit, Speed, Precision, Def, CritRes,
                  Penetration, CritDamage, StunRes, CorrosionRes, IllRes, DeadRes, BleedRes, DebuffRes, TrapRes, Luck,
                  skillOpen)
};
using PlayerAttributeBaseManager = QX_Table::TableManager<PlayerAttributeBase>;

struct CreatingRoleBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"CreatingRoleBase", 0xE18AA7F9};
    int64_t Key() const { return id; }

    int32_t id = 0;         // row number; the row's place in the file counts, not this number
    int32_t JobId = 0;      // role class (UnitBase id)
    std::string JobName;    // class title picture, sprite of atlas CreateRole
    std::string MainClass;  // class talent picture, sprite of atlas CreateRole
    std::string MianClassLabel;
    std::string MainClassDistribution;
    std::string SecondClass;
    std::string SecondClassLabel;
    std::string SecondClassDistribution;
    std::string StoryText;       // background story of the class
    std::string Responsibility;  // text next to the talent picture
    int32_t MethodsTheId = 0;    // SkillBase id of the skill presented for the class
    std::string Describe;
    int32_t IfCreating = 0;  // 1 = offered to new characters, 0 = offered at reincarnation
    TABLE_COLUMNS(id, JobId, JobName, MainClass, MianClassLabel, MainClassDistribution, SecondClass, SecondClassLabel,
                  SecondClassDistribution, StoryText, Responsibility, MethodsTheId, Describe, IfCreating)
};
using CreatingRoleBaseManager = QX_Table::TableManager<CreatingRoleBase>;

struct SkinBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SkinBase", 0x0A407874};
    int64_t Key() const { return id; }

    int32_t id = 0;      // owner unit id x 100 + skin number; number 0 is the default look
    int32_t UnitId = 0;  // unit id of the owner, player role or follower
    int32_t skinId = 0;
    std::string name;
    std::string icon;        // head portrait, used in most places
    std::string friendIcon;  // portrait for friend, guild member and guild war lists
    std::string ChatIcon;    // portrait for chat, rankings, invitations and join lists
    std::string fightIcon;   // portrait for the pressure panel and the eating panel
    std::string bust;
    std::string teamIcon;     // portrait for the player's team window
    std::string loadingIcon;  // portrait for the competition loading window
    std::string skinIcon;     // bust picture for the clothing list
    int32_t tradeTips = 0;    // TranslateBase id of the question asked before buying
    std::string Inactivated;  // picture for the follower choice window
    std::string Price;        // price as "item id-count"
    std::string itemIcon;     // icon of the follower in item cells (dispatch result, inheritance)
    std::string Description;  // text of the clothing page
    TABLE_COLUMNS(id, UnitId, skinId, name, icon, friendIcon, ChatIcon, fightIcon, bust, teamIcon, loadingIcon,
                  skinIcon, tradeTips, Inactivated, Price, itemIcon, Description)
};
using SkinBaseManager = QX_Table::TableManager<SkinBase>;

// Returns the skin of a player's class or a follower; logs an error when there is none.
inline const SkinBase* SkinOf(int unitId, uint32_t skinId = 0) {
    return SkinBaseManager::instance().FindOrLog(static_cast<int>(static_cast<uint32_t>(unitId) * 100 + skinId));
}

struct TopGradeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"TopGradeBase", 0xFB3DF11D};
    int64_t Key() const { return level; }

    struct Attr : QX_Table::Binary {
        int32_t type = 0;  // attribute code
        int32_t num = 0;   // total value at this level
        TABLE_COLUMNS(type, num)
    };
    struct AttrData : QX_Table::Binary {
        std::vector<Attr> attr;  // one value, or two that form a range
        TABLE_COLUMNS(attr)
    };
    struct attrList : QX_Table::Binary {
        std::vector<AttrData> data;  // entry i belongs to attribute line i
        TABLE_COLUMNS(data)
    };
    struct Item : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id of the material
        int32_t num = 0;
        TABLE_COLUMNS(ID, num)
    };

    int32_t level = 0;  // level of an attribute line, from 0 without gaps
    attrList AttrList;  // value of each attribute line at this level
    Item item;          // material for the step to the next level
    TABLE_COLUMNS(level, AttrList, item)
};
using TopGradeBaseManager = QX_Table::TableManager<TopGradeBase>;

struct TopGradeAttributeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"TopGradeAttributeBase", 0xAE0C1C67};
    int64_t Key() const { return level; }

    struct Attr : QX_Table::Binary {
        int32_t type = 0;  // attribute code
        int32_t num = 0;
        TABLE_COLUMNS(type, num)
    };

    int32_t level = 0;  // milestone number; windows take the rows in file order
    Attr attr;
    TABLE_COLUMNS(level, attr)
};
using TopGradeAttributeBaseManager = QX_Table::TableManager<TopGradeAttributeBase>;

struct RespawnAttributeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RespawnAttributeBase", 0xAE0C1C67};
    int64_t Key() const { return Num; }

    struct Cost : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };

    int32_t Num = 0;  // number of the lineage transfer, from 1 without gaps
    Cost cost;        // price; the last row covers all later transfers
    TABLE_COLUMNS(Num, cost)
};
using RespawnAttributeBaseManager = QX_Table::TableManager<RespawnAttributeBase>;

struct AttrTestChooseBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"AttrTestChooseBase", 0xA83C46E3};
    int64_t Key() const { return id; }

    int32_t id = 0;        // option number sent by the server
    int32_t mainType = 0;  // attribute type under test; also finds the option's texts
    std::string desType;
    int32_t param = 0;     // difficulty; lowers the success chance
    int32_t criPer = 0;    // lowest critical chance, in percent
    int32_t sucPer = 0;    // lowest success chance, in percent
    int32_t speed = 0;     // milliseconds that the pointer takes from side to side; the tested attribute adds more
    std::string attrIcon;  // option icon, sprite of atlas DivinationAltas
    TABLE_COLUMNS(id, mainType, desType, param, criPer, sucPer, speed, attrIcon)
};
using AttrTestChooseBaseManager = QX_Table::TableManager<AttrTestChooseBase>;

struct AttrTestChooseTextBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"AttrTestChooseTextBase", 0x235009E6};
    int64_t Key() const { return id; }

    int32_t id = 0;        // mainType x 1000 + variant x 10 + scene object id
    int32_t mainType = 0;  // attribute type that links the text to the chosen option
    std::string topic;
    std::string option;
    std::string test1;  // message after a good result
    std::string test2;  // message after a bad result
    std::string test3;  // message after the best result
    TABLE_COLUMNS(id, mainType, topic, option, test1, test2, test3)
};
using AttrTestChooseTextBaseManager = QX_Table::TableManager<AttrTestChooseTextBase>;

struct FightingCapacityBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"FightingCapacityBase", 0xBBDDEF85};
    int64_t Key() const { return id; }

    int32_t id = 0;
    std::string name;
    std::string nameCN;
    int32_t coefficient = 0;
    TABLE_COLUMNS(id, name, nameCN, coefficient)
};
using FightingCapacityBaseManager = QX_Table::TableManager<FightingCapacityBase>;
