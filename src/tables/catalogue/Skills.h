// Skills and buffs.
#pragma once
#include "tables/TableManager.h"

struct SkillBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SkillBase", 0xC18C70AA};
    int64_t Key() const { return ID; }

    struct AimPosData : QX_Table::Binary {
        std::vector<int32_t> Pos;  // positions counted from 1
        TABLE_COLUMNS(Pos)
    };
    struct DesData : QX_Table::Binary {
        int32_t DesType = 0;  // value kind 1 to 14, selects a SkillAttributeBase column; other = empty text
        int32_t DesPos = 0;   // which list entry, from 1; matters only when DesType is 5, 6 or 9
        TABLE_COLUMNS(DesType, DesPos)
    };
    struct SkillDes : QX_Table::Binary {
        std::vector<DesData> Data;  // one entry per slot of Desc, in order
        TABLE_COLUMNS(Data)
    };
    struct AimSpecial : QX_Table::Binary {
        std::vector<int32_t> Data;  // positions, from 1, whose name plate is shown linked with that of the next one
        TABLE_COLUMNS(Data)
    };
    struct CampSkillSource : QX_Table::Binary {
        int32_t ID = 0;
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };

    int32_t ID = 0;    // skill number, also used by fight reports and the skill's playback file
    int32_t Type = 0;  // skill kind; 27 = needs pressure above 99
    std::string Name;
    int32_t OpenLevel = 0;  // level that unlocks the skill
    int32_t AimCamp = 0;    // side aimed at: 0 own, 1 enemy
    AimPosData AimPos;      // positions that may be targeted on the side in AimCamp
    int32_t AimCount = 0;   // above 1 = one touch selects every position of AimPos; else only the touched unit
    int32_t AimOwner = 0;   // caster as target: 0 never, 1 allowed, 2 only the caster
    std::string Icon;
    std::string Desc;          // description format, its slots filled from descriptionType
    SkillDes descriptionType;  // values for the slots of Desc
    int32_t buildingLimit = 0;
    AimSpecial aimSpecial;     // positions whose name plate is shown linked with that of the next position
    int32_t UseType = 0;       // 0 = fight skill, 1 = camp skill
    int32_t specialOrNot = 0;  // 1 = the unit's special skill with a slot of its own
    std::string isTransfer;
    CampSkillSource campSkillSource;
    std::string campSkillSourceDesc;  // text for campSkillSource; {0} = its figure
    std::string Effect;               // effect played on targets hit by additional damage
    TABLE_COLUMNS(ID, Type, Name, OpenLevel, AimCamp, AimPos, AimCount, AimOwner, Icon, Desc, descriptionType,
                  buildingLimit, aimSpecial, UseType, specialOrNot, isTransfer, campSkillSource, campSkillSourceDesc,
                  Effect)
};
using SkillBaseManager = QX_Table::TableManager<SkillBase>;

struct SkillAttributeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SkillAttributeBase", 0x7627204B, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(ID, Level, 4); }

    struct BuffList : QX_Table::Binary {
        std::vector<int32_t> buffID;  // BuffBase ids
        TABLE_COLUMNS(buffID)
    };
    struct Damage : QX_Table::Binary {
        int32_t ID = 0;
        int32_t Num = 0;  // damage bonus, 100 = 1 percent
        TABLE_COLUMNS(ID, Num)
    };
    struct SpecialList : QX_Table::Binary {
        std::vector<Damage> Data;  // damage bonuses, which skill texts quote by position
        TABLE_COLUMNS(Data)
    };
    struct DegressionRevise : QX_Table::Binary {
        std::vector<int32_t> Data;  // bonus values, 100 = 1 percent
        TABLE_COLUMNS(Data)
    };
    struct TariningExp : QX_Table::Binary {
        int32_t ID = 0;  // ItemBase id of the item to pay
        int32_t Num = 0;
        TABLE_COLUMNS(ID, Num)
    };

    int32_t ID = 0;  // SkillBase id
    int32_t Level = 0;
    BuffList Buff2Self;    // buffs given to the caster
    BuffList Buff2Target;  // buffs given to the targets
    int32_t SkillPrecision = 0;
    int32_t DamageRevise = 0;  // damage bonus, 10000 = +100 percent
    int32_t CritRevise = 0;    // critical bonus, 100 = 1 percent
    int32_t SpecialAim = 0;
    int32_t SpecialAimDamage = 0;
    SpecialList MarkAimDamage;
    int32_t TreatRevise = 0;      // healing bonus, 100 = +1 percent
    int32_t BeheadedFactor = 0;   // figure for skill texts, shown as it stands
    int32_t BeheadedFactor2 = 0;  // figure for skill texts, shown as so many percent
    int32_t BattleLimit = 0;
    int32_t InstanceLimit = 0;
    DegressionRevise degressionRevise;  // bonuses that skill texts quote by position
    int32_t skillExp = 0;               // skill experience that completes this level
    TariningExp tariningCost;           // item cost of one training at this level
    int32_t tariningExp = 0;
    int32_t campCost = 0;     // action points one use costs at camp
    int32_t defRevise = 0;    // defence bonus, 100 = 1 percent
    int32_t SpeedRevise = 0;  // speed bonus, 100 = 1 percent
    int32_t PenRevise = 0;    // penetration bonus, 100 = 1 percent
    int32_t EvdRevise = 0;    // evasion bonus, 100 = 1 percent
    int32_t SkillCD = 0;      // cooldown at this level; 0 = none shown
    int32_t PrecRevise = 0;   // precision bonus, 100 = 1 percent
    TABLE_COLUMNS(ID, Level, Buff2Self, Buff2Target, SkillPrecision, DamageRevise, CritRevise, SpecialAim,
                  SpecialAimDamage, MarkAimDamage, TreatRevise, BeheadedFactor, BeheadedFactor2, BattleLimit,
                  InstanceLimit, degressionRevise, skillExp, tariningCost, tariningExp, campCost, defRevise,
                  SpeedRevise, PenRevise, EvdRevise, SkillCD, PrecRevise)
};
using SkillAttributeBaseManager = QX_Table::TableManager<SkillAttributeBase>;

struct UnitSkillBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"UnitSkillBase", 0xF20D9C8E};
    int64_t Key() const { return ID; }

    struct SkillGroup : QX_Table::Binary {
        std::vector<int32_t> data;  // SkillBase ids
        TABLE_COLUMNS(data)
    };

    int32_t ID = 0;         // UnitBase id
    SkillGroup skillGroup;  // fight skills in display order
    SkillGroup camp;
    int32_t CounterSkillID = 0;   // skill played for a counter-attack; 0 = none
    int32_t transferSkillID = 0;  // extra skill of a transferred character, replaces the special one
    TABLE_COLUMNS(ID, skillGroup, camp, CounterSkillID, transferSkillID)
};
using UnitSkillBaseManager = QX_Table::TableManager<UnitSkillBase>;

struct SkillTrainingBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SkillTrainingBase", 0xF728EFD1};
    int64_t Key() const { return id; }

    struct Item : QX_Table::Binary {
        int32_t itemID = 0;  // ItemBase id of the item to pay
        int32_t num = 0;
        TABLE_COLUMNS(itemID, num)
    };
    struct LevelCost : QX_Table::Binary {
        std::vector<Item> item;
        TABLE_COLUMNS(item)
    };
    struct BuildingIcon : QX_Table::Binary {
        std::vector<std::string> IconName;  // one icon per building level
        TABLE_COLUMNS(IconName)
    };

    int32_t id = 0;  // level of the skill building
    int32_t buildingLevel = 0;
    std::string name;
    LevelCost levelCostItem;      // what the upgrade to the next level costs
    int32_t skillLevelLimit = 0;  // highest skill level trainable at this building level
    int32_t skillNum = 0;
    int32_t uniqueSkillNum = 0;
    int32_t ActionPoint = 0;
    std::string levelDesc;      // text about this building level
    BuildingIcon buildingIcon;  // icons by building level; level 1 uses the first
    int32_t levelLimit = 0;     // character level required for the upgrade
    TABLE_COLUMNS(id, buildingLevel, name, levelCostItem, skillLevelLimit, skillNum, uniqueSkillNum, ActionPoint,
                  levelDesc, buildingIcon, levelLimit)
};
using SkillTrainingBaseManager = QX_Table::TableManager<SkillTrainingBase>;

struct SkillPreviewBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SkillPreviewBase", 0xBCB02B9C};
    int64_t Key() const { return ItemID; }

    struct skillToStrings : QX_Table::Binary {
        std::vector<std::string> skill;  // one text per previewed skill
        TABLE_COLUMNS(skill)
    };

    int32_t ItemID = 0;        // UnitBase or PetBase id that the item grants, not the item's id
    skillToStrings skillName;  // skill names; their number is how many skills are previewed
    skillToStrings skillIcon;  // skill icons, parallel to the names
    skillToStrings skillDes;   // skill descriptions, parallel to the names
    TABLE_COLUMNS(ItemID, skillName, skillIcon, skillDes)
};
using SkillPreviewBaseManager = QX_Table::TableManager<SkillPreviewBase>;

struct BuffBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"BuffBase", 0x70B79A86};
    int64_t Key() const { return ID; }

    struct Param : QX_Table::Binary {
        std::vector<int32_t> numerical;  // figures; entry 1 of a food buff is the satiation gained
        TABLE_COLUMNS(numerical)
    };

    int32_t ID = 0;
    int32_t Type = 0;  // buff kind code
    std::string Name;
    std::string Desc;
    std::string FightDesc;  // text used in fights: tip format with {0} = time left, or bubble text as it stands
    Param Numerical;
    std::string bufficon;
    std::string atlas;      // atlas holding the icon's frame
    std::string levelIcon;  // frame sprite in that atlas
    TABLE_COLUMNS(ID, Type, Name, Desc, FightDesc, Numerical, bufficon, atlas, levelIcon)
};
using BuffBaseManager = QX_Table::TableManager<BuffBase>;

struct BuffEffectBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"BuffEffectBase", 0x3BA5F84B};
    int64_t Key() const { return Type; }

    struct EffectData : QX_Table::Binary {
        std::string EffectName;  // effect asset; empty = none
        int32_t Duration = 0;    // milliseconds, also the length of the playback step
        int32_t OffsetX = 0;     // horizontal shift, 100 = one world unit
        int32_t offsetY = 0;     // vertical shift, 100 = one world unit
        TABLE_COLUMNS(EffectName, Duration, OffsetX, offsetY)
    };
    struct PopupData : QX_Table::Binary {
        int32_t PopupType = 0;  // popup kind code
        int32_t Duration = 0;   // milliseconds that the popup lasts, unless it is a bubble; 0 or less = no popup
        TABLE_COLUMNS(PopupType, Duration)
    };

    int32_t Type = 0;  // buff kind code
    std::string Name;  // heading in the buff tips
    std::string Desc;  // effect text format; {0} = first attribute change or protector's name, {1} = time left
    std::string Icon;  // icon on name plates and in tips; empty = not shown
    int32_t Overlay = 0;
    int32_t ShowInCloseup = 0;
    EffectData MissEffect;
    EffectData StartEffect;  // plays on adding or enhancing the buff
    EffectData KeepEffect;   // loops on the unit as long as it carries a buff of this type
    PopupData ApplyPopup;    // popup when the buff acts
    std::string ApplyEffectDesc;
    std::string StartAudio;
    EffectData ApplyEffect;  // effect when the buff acts
    TABLE_COLUMNS(Type, Name, Desc, Icon, Overlay, ShowInCloseup, MissEffect, StartEffect, KeepEffect, ApplyPopup,
                  ApplyEffectDesc, StartAudio, ApplyEffect)
};
using BuffEffectBaseManager = QX_Table::TableManager<BuffEffectBase>;
