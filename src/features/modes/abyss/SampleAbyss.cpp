// Sample data for the abyss: its floors, their rankings and a roll for items.
#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/modes/abyss/AbyssWnd.h"
#include "features/modes/abyss/AbyssWnd_MiniMap.h"
#include "features/modes/abyss/AbyssWnd_Preview.h"
#include "features/modes/abyss/Tips_RollPointWnd.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/AbyssCommands.h"
#include "protocol/Items.h"
#include "protocol/PVE.h"
#include "protocol/Units.h"
#include "tables/catalogue/Towers.h"
#include "ui/Window.h"
#include "ui/items/SampleItem.h"

namespace VurHotfixRunTime {

namespace {

struct Person {
    const char* name;
    int role, level;
};
constexpr Person kPeople[]{{"沈三更", 1010, 42}, {"白露", 1020, 38}, {"燕小七", 1030, 35}, {"苏合香", 1040, 31}};

// Returns a map whose rooms stand in a row that turns between two directions; every third room has a boss.
std::shared_ptr<Msg::MapInfo> Floor(const AbyssBase& row) {
    constexpr int kRooms = 8;
    std::vector<int> bosses;
    for (const AbyssBossBase& boss : AbyssBossBaseManager::instance().Rows())
        if (boss.mapId == row.id) bosses.push_back(boss.id);
    auto map = std::make_shared<Msg::MapInfo>();
    map->MapID = static_cast<uint32_t>(row.id);
    map->BornRoomID = 1;
    for (int id = 1; id <= kRooms; ++id) {
        auto& room = Records::Add(map->Rooms);
        room.RoomID = id;
        const int way = id % 3 ? 1 : 0, before = (id - 1) % 3 ? 1 : 0;
        if (id > 1) {
            room.Direction2RoadID[before + 2] = id - 1;
            room.Direction2RoomID[before + 2] = id - 1;
        }
        if (id < kRooms) {
            room.Direction2RoadID[way] = id;
            room.Direction2RoomID[way] = id + 1;
            auto& road = Records::Add(map->Roads);
            road.RoadID = id;
            road.SectionNum = 4;
        }
        const size_t place = static_cast<size_t>(id / 3 - 1);
        if (id % 3 || place >= bosses.size()) continue;
        auto& boss = Records::Add(room.Obstacles);
        boss.MapObjectID = id;
        boss.SceneObjectID = static_cast<uint32_t>(bosses[place]);
        boss.IsBoss = boss.IsShow = true;
    }
    return map;
}

template <class Member>
std::vector<std::shared_ptr<Member>> Team() {
    std::vector<std::shared_ptr<Member>> team;
    for (const Person& person : kPeople) {
        auto& member = Records::Add(team);
        member.PlayerId = static_cast<int64_t>(9001 + team.size());
        member.Name = person.name;
        member.RoleId = person.role;
        if constexpr (requires { member.Lv; }) member.Lv = person.level;
    }
    return team;
}

const SampleData sAbyss{[] {
    ReceiveCommand<L2C_AbyssMapInfoCMD>([](auto& floors) {
        for (const AbyssBase& row : AbyssBaseManager::instance().Rows()) {
            floors.MapInfo.push_back(Floor(row));
            auto& record = Records::Add(floors.AbyssRecord);
            record.Id = row.id;
            record.Count = 1;
        }
    });
    for (const AbyssBossBase& boss : AbyssBossBaseManager::instance().Rows()) {
        ReceiveCommand<L2C_AbyssRankCMD>([&](auto& rank) {
            rank.Datas = std::make_shared<Msg::AbyssRankData>();
            rank.Datas->BossId = boss.id;
            rank.Datas->FirstTeam = Team<Msg::TeamPlayer>();
            for (int place = 0; place < 5; ++place) {
                auto& item = Records::Add(rank.Datas->Rank);
                item.Team = Team<Msg::TeamPlayer>();
                std::ranges::rotate(item.Team, item.Team.begin() + place % 4);
                item.Time = 95.7 + 40 * place;
                item.Idx = place;
            }
        });
    }
}};

const SampleWindow<AbyssWnd_MiniMap> sMap{
    [] { return static_cast<WindowBase*>(Game::WindowsMgr().ShowWindow<AbyssWnd>()); }};
const SampleWindow<AbyssWnd_Preview> sPreview{[] {
    auto* window = Game::WindowsMgr().ShowWindow<AbyssWnd>();
    WindowPreview::Settle();
    window->TabIndex(1);
    return static_cast<WindowBase*>(window);
}};

const SampleWindow<Tips_RollPointWnd> sRoll{[] {
    Game::Get<BattleQueue>().Reset();  // drops a sample fight that still waits for its scene
    ReceiveCommand<L2C_AbyssRollEquipCMD>([](auto& roll) {
        for (const int id : {135150, 109005, 114004}) {
            auto& item = Records::Add(roll.EquipData);
            item.Oitem = SampleItem(id, id == 109005 ? 2 : 1);
            item.Info = Team<Msg::RollInfo>();
            item.Info.front()->PlayerId = Game::Get<CharacterDataController>().UUID();
            const int own = static_cast<int>(roll.EquipData.size()) - 1;
            for (int member = 0; member < 4; ++member) {
                item.Info[member]->State = member ? member % 3 : own;
                item.Info[member]->RollNum = item.Info[member]->State == 1 ? 23 + 17 * member : 0;
            }
        }
    });
    ReceiveCommand<L2C_AbyssRollEquipTimeCMD>(
        [](auto& time) { time.TimeOut = HeartBeatController::MSecond() - HeartBeatController::FromUtc(0) + 18'000; });
}};

}  // namespace

}  // namespace VurHotfixRunTime
