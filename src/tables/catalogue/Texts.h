// Texts, messages and loose parameters.
#pragma once
#include "tables/TableManager.h"

struct TranslateBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"TranslateBase", 0x1BC60EEF};
    int64_t Key() const { return id; }

    int32_t id = 0;
    std::string content;  // wording; may contain {0}, {1} slots that the caller fills
    std::string field2;
    TABLE_COLUMNS(id, content, field2)
};
using TranslateBaseManager = QX_Table::TableManager<TranslateBase>;

struct MessyBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"MessyBase", 0x19DFB634};
    int64_t Key() const { return id; }

    int32_t id = 0;
    std::string content;  // wording, or a parameter in text form whose layout depends on the row
    TABLE_COLUMNS(id, content)
};
using MessyBaseManager = QX_Table::TableManager<MessyBase>;

struct MixedBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"MixedBase", 0x19DFB634};
    int64_t Key() const { return id; }

    int32_t id = 0;
    std::string content;  // wording, or a parameter in text form whose layout depends on the row
    TABLE_COLUMNS(id, content)
};
using MixedBaseManager = QX_Table::TableManager<MixedBase>;

struct ErrorCode : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ErrorCode", 0x19DFB634};
    int64_t Key() const { return id; }

    int32_t id = 0;        // result code that a server's answer carries
    std::string descript;  // message that a floating tip shows for the code
    TABLE_COLUMNS(id, descript)
};
using ErrorCodeManager = QX_Table::TableManager<ErrorCode>;

struct SystemMessageBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SystemMessageBase", 0x19DFB634};
    int64_t Key() const { return id; }

    int32_t id = 0;  // number of the system broadcast, sent by the server
    std::string
        content;  // broadcast format, filled with the message's arguments and then the item name if there is one
    TABLE_COLUMNS(id, content)
};
using SystemMessageBaseManager = QX_Table::TableManager<SystemMessageBase>;

struct MailBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"MailBase", 0x1BC60EEF};
    int64_t Key() const { return id; }

    int32_t id = 0;           // template number of a server mail
    std::string title;        // subject format; {0} takes the first title argument
    std::string description;  // body format, filled with all body arguments
    TABLE_COLUMNS(id, title, description)
};
using MailBaseManager = QX_Table::TableManager<MailBase>;

struct RandomNameBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RandomNameBase", 0x1BC60EEF};
    int64_t Key() const { return id; }

    int32_t id = 0;
    std::string surName;  // family name for random role names
    std::string Name;     // given name for random role names
    TABLE_COLUMNS(id, surName, Name)
};
using RandomNameBaseManager = QX_Table::TableManager<RandomNameBase>;

struct ExtraParamBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ExtraParamBase", 0x1F88F178};
    int64_t Key() const { return ID; }

    int32_t ID = 0;                  // only the first row counts, whatever its number
    int32_t RoomGridNum = 0;         // cells across one dungeon room
    int32_t RoadSectionGridNum = 0;  // length of one road section in cells
    int32_t BornGrid = 0;
    int32_t FightReleaseSkillTime = 0;   // seconds a side has to pick its actions in a fight turn
    int32_t ClearupMapObjDis = 0;        // distance in cells at which a road object counts as reached
    int32_t ActionCameraViewRotate = 0;  // left/right yaw in degrees of the turned fight cameras
    // the higher this divisor, the less an attribute slows the pointers of dials and attribute tests
    int32_t TrapResForDivSpeedFactor = 0;
    TABLE_COLUMNS(ID, RoomGridNum, RoadSectionGridNum, BornGrid, FightReleaseSkillTime, ClearupMapObjDis,
                  ActionCameraViewRotate, TrapResForDivSpeedFactor)
};
using ExtraParamBaseManager = QX_Table::TableManager<ExtraParamBase>;
