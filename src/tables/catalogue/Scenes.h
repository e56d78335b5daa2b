// Scenes, maps, map objects and the search map.
#pragma once
#include "tables/TableManager.h"

struct SceneBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SceneBase", 0xBCB02B9C};
    int64_t Key() const { return ID; }

    int32_t ID = 0;
    std::string Name;
    std::string SceneName;  // name of both the asset bundle and the engine scene in it
    std::string Bgm;        // background music started after loading
    TABLE_COLUMNS(ID, Name, SceneName, Bgm)
};
using SceneBaseManager = QX_Table::TableManager<SceneBase>;

struct MapBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"MapBase", 0x22B0CDB5};
    int64_t Key() const { return ID; }

    struct RoadSectionRange : QX_Table::Binary {
        int32_t min = 0;
        int32_t max = 0;
        TABLE_COLUMNS(min, max)
    };

    int32_t ID = 0;
    int32_t Type = 0;  // maze style, the number at the end of the maze bundle's name
    std::string Name;
    int32_t RoomNum = 0;
    int32_t RoadNum = 0;
    int32_t InstanceScale = 0;
    RoadSectionRange RoadSectionNum;
    int32_t SceneID = 0;  // SceneBase id the run is played in
    TABLE_COLUMNS(ID, Type, Name, RoomNum, RoadNum, InstanceScale, RoadSectionNum, SceneID)
};
using MapBaseManager = QX_Table::TableManager<MapBase>;

struct SceneObjectBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SceneObjectBase", 0xB7827CB3};
    int64_t Key() const { return ID; }

    struct MonsterInfo : QX_Table::Binary {
        int32_t MonsterID = 0;
        int32_t MonsterLevel = 0;
        TABLE_COLUMNS(MonsterID, MonsterLevel)
    };
    struct MonsterGroup : QX_Table::Binary {
        std::vector<MonsterInfo> Monsters;
        TABLE_COLUMNS(Monsters)
    };
    struct Type2ID : QX_Table::Binary {
        int32_t ResultType = 0;
        int32_t TranslateID = 0;
        TABLE_COLUMNS(ResultType, TranslateID)
    };
    struct TypeTips : QX_Table::Binary {
        std::vector<Type2ID> tips;
        TABLE_COLUMNS(tips)
    };

    int32_t ID = 0;         // kind of map object, which the server's maps name
    int32_t Type = 0;       // object kind code
    int32_t ClearType = 0;  // how the object gets cleared, code 0 to 9
    std::string Name;       // name in the trigger window
    std::string Desc;       // text in the trigger window
    std::string Prefab;     // name of the template that shows the object in the dungeon; not used for monsters
    MonsterGroup Monsters;
    TypeTips ObjType1Tips;
    int32_t ClearupBtId = 0;  // playback in assets/skills/ that shows how the object is cleared; 0 = none
    int32_t ObjType = 0;      // finer kind code; automatic play stays in a room with objects of 10001 to 10004 or 90001
    std::string AudioName;    // sound when triggered; empty = none
    int32_t MonsterType = 0;
    std::string SearchIcon;  // own mini-map icon, sprite of atlas fightmain; empty = the icon of its kind
    TABLE_COLUMNS(ID, Type, ClearType, Name, Desc, Prefab, Monsters, ObjType1Tips, ClearupBtId, ObjType, AudioName,
                  MonsterType, SearchIcon)
};
using SceneObjectBaseManager = QX_Table::TableManager<SceneObjectBase>;

struct MapIconBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"MapIconBase", 0xBBB98340};
    int64_t Key() const { return type1; }

    struct Icons : QX_Table::Binary {
        std::vector<std::string> iconName;  // sprites of atlas fightmain: first for ClearType above 0, else last
        TABLE_COLUMNS(iconName)
    };

    int32_t type1 = 0;  // kind of map object: SceneObjectBase::Type
    Icons icon;         // icons of a cell with a single object of this kind
    int32_t boss = 0;   // 1 = a cell shared with a boss shows the boss icon
    Icons overlayIcon;  // icons of a cell with two or more objects
    TABLE_COLUMNS(type1, icon, boss, overlayIcon)
};
using MapIconBaseManager = QX_Table::TableManager<MapIconBase>;

struct CreateSceneObjBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"CreateSceneObjBase", 0xAEF86EBB};
    int64_t Key() const { return ID; }

    struct SceneObjGroup : QX_Table::Binary {
        std::vector<int32_t> SceneObjID;
        TABLE_COLUMNS(SceneObjID)
    };
    struct SceneObjGroups : QX_Table::Binary {
        std::vector<SceneObjGroup> Datas;
        TABLE_COLUMNS(Datas)
    };
    struct SceneObjDistribute : QX_Table::Binary {
        int32_t RoomNum = 0;
        int32_t RoadNum = 0;
        TABLE_COLUMNS(RoomNum, RoadNum)
    };
    struct CreateSceneObjInfo : QX_Table::Binary {
        std::vector<SceneObjDistribute> Datas;
        TABLE_COLUMNS(Datas)
    };

    int32_t ID = 0;
    SceneObjGroups ObjGroups;
    CreateSceneObjInfo CreateInfos;
    int32_t IsExistBoss = 0;
    int32_t SceneObjForBossID = 0;
    TABLE_COLUMNS(ID, ObjGroups, CreateInfos, IsExistBoss, SceneObjForBossID)
};
using CreateSceneObjBaseManager = QX_Table::TableManager<CreateSceneObjBase>;

struct ChooseBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ChooseBase", 0xAE0C1C67};
    int64_t Key() const { return SceneObjID; }

    struct Dialogue : QX_Table::Binary {
        int32_t UnitId = 0;  // speaker as UnitBase id; 1 = the player
        int32_t TalkId = 0;  // TranslateBase id of the line
        TABLE_COLUMNS(UnitId, TalkId)
    };
    struct Dialogues : QX_Table::Binary {
        std::vector<Dialogue> dialogue;
        TABLE_COLUMNS(dialogue)
    };

    int32_t SceneObjID = 0;  // SceneObjectBase id
    Dialogues dialogue;      // talk played before the trigger request; empty = none
    TABLE_COLUMNS(SceneObjID, dialogue)
};
using ChooseBaseManager = QX_Table::TableManager<ChooseBase>;

struct DivinationBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"DivinationBase", 0x47A3E2C3};
    int64_t Key() const { return SceneObjID; }

    struct UnitID2Speed : QX_Table::Binary {
        int32_t UnitID = 0;  // UnitBase id of the character
        int32_t Speed = 0;
        TABLE_COLUMNS(UnitID, Speed)
    };
    struct UnitSpeedData : QX_Table::Binary {
        std::vector<UnitID2Speed> Data;
        TABLE_COLUMNS(Data)
    };

    int32_t SceneObjID = 0;    // SceneObjectBase id
    int32_t LimitTime = 0;     // milliseconds before the wheel times out
    int32_t DefaultSpeed = 0;  // milliseconds that the pointer takes from side to side, for all units not listed below
    UnitSpeedData UnitSpeeds;  // milliseconds that the pointer takes from side to side, for certain units
    TABLE_COLUMNS(SceneObjID, LimitTime, DefaultSpeed, UnitSpeeds)
};
using DivinationBaseManager = QX_Table::TableManager<DivinationBase>;

struct NewChooseBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"NewChooseBase", 0xBC53FD5D};
    int64_t Key() const { return Id; }

    struct BBAA : QX_Table::Binary {
        int32_t BufID = 0;  // BuffBase id
        int32_t Ration = 0;
        TABLE_COLUMNS(BufID, Ration)
    };
    struct AABB : QX_Table::Binary {
        std::vector<BBAA> BuffID;  // buffs that can be offered; messages name them by position
        TABLE_COLUMNS(BuffID)
    };

    int32_t Id = 0;
    AABB BuffID;  // buffs that the map object can offer
    std::string tips;
    TABLE_COLUMNS(Id, BuffID, tips)
};
using NewChooseBaseManager = QX_Table::TableManager<NewChooseBase>;

struct TopicBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"TopicBase", 0xFCFA9FD4};
    int64_t Key() const { return ID; }

    struct OptionPair : QX_Table::Binary {
        int32_t Id = 0;
        int32_t TranslateID = 0;
        TABLE_COLUMNS(Id, TranslateID)
    };
    struct OptionListDef : QX_Table::Binary {
        std::vector<OptionPair> data;
        TABLE_COLUMNS(data)
    };

    int32_t ID = 0;
    int32_t ContentID = 0;  // TranslateBase id of the question
    OptionListDef OptionList;
    TABLE_COLUMNS(ID, ContentID, OptionList)
};
using TopicBaseManager = QX_Table::TableManager<TopicBase>;

struct AsideBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"AsideBase", 0x1BC60EEF};
    int64_t Key() const { return id; }

    int32_t id = 0;
    std::string Desc;
    std::string Audio;  // sound played along; empty = none
    TABLE_COLUMNS(id, Desc, Audio)
};
using AsideBaseManager = QX_Table::TableManager<AsideBase>;

struct AreaBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"AreaBase", 0x2CDE64C5};
    int64_t Key() const { return ID; }

    int32_t ID = 0;
    int32_t Level = 0;
    int32_t RewardP = 0;
    std::string Object1;
    std::string Object2;
    std::string battle;
    TABLE_COLUMNS(ID, Level, RewardP, Object1, Object2, battle)
};
using AreaBaseManager = QX_Table::TableManager<AreaBase>;

struct AreaBossBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"AreaBossBase", 0x1BC60EEF};
    int64_t Key() const { return id; }

    int32_t id = 0;  // number by which blocks of the search map name the row
    std::string prefab;
    std::string text;  // one talk line as "speaker unit-TranslateBase id"; speaker 1 = the player
    TABLE_COLUMNS(id, prefab, text)
};
using AreaBossBaseManager = QX_Table::TableManager<AreaBossBase>;

struct AreaTopicBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"AreaTopicBase", 0x07E9568B};
    int64_t Key() const { return id; }

    int32_t id = 0;
    int32_t content = 0;  // TranslateBase id of the question
    std::string chooseItem;
    std::string result;
    std::string prefab;
    TABLE_COLUMNS(id, content, chooseItem, result, prefab)
};
using AreaTopicBaseManager = QX_Table::TableManager<AreaTopicBase>;

struct AreaTradeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"AreaTradeBase", 0x8210D5C3};
    int64_t Key() const { return id; }

    int32_t id = 0;
    std::string Item;    // item asked for, as "item id-count"
    std::string Reward;  // items given, "item id-count" joined by ","; the first four are shown
    std::string prefab;
    std::string text;  // text of the trade window
    int32_t type = 0;
    TABLE_COLUMNS(id, Item, Reward, prefab, text, type)
};
using AreaTradeBaseManager = QX_Table::TableManager<AreaTradeBase>;
