// Sounds, effects, frames of the quality grades, camera close-ups.
#pragma once
#include "tables/TableManager.h"

struct AudioBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"AudioBase", 0x19DFB634};
    int64_t Key() const { return ID; }

    int32_t ID = 0;
    std::string Name;
    TABLE_COLUMNS(ID, Name)
};
using AudioBaseManager = QX_Table::TableManager<AudioBase>;

struct ActionAudioBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ActionAudioBase", 0x19DFB634};
    int64_t Key() const { return Type; }

    int32_t Type = 0;       // audio slot (7 intro opening sound, 8 intro music, 9 fight music)
    std::string AudioName;  // sound asset for the slot
    TABLE_COLUMNS(Type, AudioName)
};
using ActionAudioBaseManager = QX_Table::TableManager<ActionAudioBase>;

struct UIEffectBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"UIEffectBase", 0xC78B0172};
    int64_t Key() const { return id; }

    int32_t id = 0;
    std::string name;
    int32_t duration = 0;  // milliseconds one play lasts
    int32_t coverage = 0;  // 1 = a repeat on the same parent restarts the effect; else the effect under way continues
    std::string describe;
    int32_t Loop = 0;  // 1 = starts over when its time is up
    int32_t CanJump = 0;
    int32_t JumpTime = 0;
    int32_t perpetual = 0;  // 0 = removed from the window when its time is up; other = stays until cleared
    int32_t mask = 0;       // 1 = clipped to the nearest rectangular clip area above it
    TABLE_COLUMNS(id, name, duration, coverage, describe, Loop, CanJump, JumpTime, perpetual, mask)
};
using UIEffectBaseManager = QX_Table::TableManager<UIEffectBase>;

struct UnitUIScaleFactorBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"UnitUIScaleFactorBase", 0x1EB2722D};
    int64_t Key() const { return ID; }

    int32_t ID = 0;          // UnitBase id
    int32_t CreateTeam = 0;  // model scale in percent for team views
    TABLE_COLUMNS(ID, CreateTeam)
};
using UnitUIScaleFactorBaseManager = QX_Table::TableManager<UnitUIScaleFactorBase>;

struct ItemImageBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ItemImageBase", 0x93897A64};
    int64_t Key() const { return id; }

    int32_t id = 0;         // grade (item quality, follower or pet rarity), from 0 without gaps
    std::string color;      // colouring format for names of this grade; {0} = the name
    std::string bg;         // item cell background, sprite of atlas CommonImage
    std::string SpBg;       // cell background for rewards and search-map results, sprite of CommonImage
    std::string ReHeadBG;   // frame around follower and pet heads, sprite of CommonImage
    std::string ReTalkBG;   // background of a follower in the team invitation window, sprite of atlas Friend
    std::string EquipBg70;  // cell background of level-70 equipment
    TABLE_COLUMNS(id, color, bg, SpBg, ReHeadBG, ReTalkBG, EquipBg70)
};
using ItemImageBaseManager = QX_Table::TableManager<ItemImageBase>;

struct GemImageBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"GemImageBase", 0x1BC60EEF};
    int64_t Key() const { return gemType; }

    int32_t gemType = 0;  // gem type of a socket
    std::string huge_Bg;
    std::string small_Bg;
    TABLE_COLUMNS(gemType, huge_Bg, small_Bg)
};
using GemImageBaseManager = QX_Table::TableManager<GemImageBase>;

struct CloseupBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"CloseupBase", 0xE4EC03BE};
    int64_t Key() const { return ID; }

    struct CloseupData : QX_Table::Binary {
        int32_t ScaleFactor = 0;  // zoomed field of view, 100 = normal
        int32_t Time = 0;         // milliseconds until that field of view is reached; 0 or less = at once
        TABLE_COLUMNS(ScaleFactor, Time)
    };
    struct ShakeData : QX_Table::Binary {
        int32_t Range = 0;     // shake strength, 100 = one scene unit
        int32_t HZ = 0;        // pause between offsets in milliseconds
        int32_t Delay = 0;     // milliseconds before the shake sets in
        int32_t Duration = 0;  // milliseconds the shake lasts
        TABLE_COLUMNS(Range, HZ, Delay, Duration)
    };

    int32_t ID = 0;
    int32_t TotalTime = 0;      // total milliseconds
    CloseupData CloseUp;        // zoom, used when there is no animation clip
    ShakeData Shake;            // camera shake, used when there is no animation clip
    std::string AnimationName;  // camera clip played in place of zoom and shake; empty = none
    TABLE_COLUMNS(ID, TotalTime, CloseUp, Shake, AnimationName)
};
using CloseupBaseManager = QX_Table::TableManager<CloseupBase>;
