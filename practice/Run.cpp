#include "practice/Run.h"

#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Wonders.h"
#include "protocol/Pet.h"
#include "protocol/Retinue.h"
#include "protocol/Skill.h"
#include "protocol/Units.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Texts.h"

namespace practice {

namespace {

constexpr int kCharacter = 1;  // stands for the character in line-ups
constexpr int kPets = 3;
constexpr std::pair<int, int> kWays[]{{0, 1}, {1, 0}, {0, -1}, {-1, 0}};  // up, right, down, left

// Map objects, rows of SceneObjectBase.
constexpr int kEnemy = 10, kElite = 11, kBoss = 12;
constexpr int kFinds[]{20, 21, 22, 23, 30, 40, 1, 2, 3, 50, 51, 70, 80};

// How many cells a room and a section of a road have.
const ExtraParamBase& Sizes() {
    static const ExtraParamBase sNone;
    const auto& rows = ExtraParamBaseManager::instance().Rows();
    return rows.empty() ? sNone : rows.front();
}

std::shared_ptr<Msg::BattleUnitData> Unit(int64_t id, int kind, int level, std::shared_ptr<Msg::UnitAttr> attributes) {
    auto unit = std::make_shared<Msg::BattleUnitData>();
    unit->Uuid = id;
    unit->UnitId = static_cast<uint32_t>(kind);
    unit->Level = static_cast<uint32_t>(level);
    unit->UnitAttr = std::move(attributes);
    unit->NorAttr = std::make_shared<Msg::NorAttr>();
    for (int pet = 0; pet < kPets; ++pet) {
        unit->PetData.push_back(std::make_shared<Msg::BattlePetData>());
        unit->PetData.back()->IsNull = true;
    }
    return unit;
}

void AddSkill(Msg::BattleUnitData& unit, const Msg::SkillData& skill) {
    unit.Skill.push_back(std::make_shared<Msg::SkillData>(skill));
    unit.Skill.back()->IsNotLimitCount = true;
}

template <class Piece, class Id>
std::shared_ptr<Piece> Find(const std::vector<std::shared_ptr<Piece>>& pieces, Id Piece::*name, int id) {
    const auto found = std::ranges::find(pieces, id, [name](const auto& piece) { return (*piece).*name; });
    return found == pieces.end() ? nullptr : *found;
}

// Those of the character's pets that go with it.
void AddPets(Player& player, Msg::BattleUnitData& unit) {
    const auto& places = player.State<Msg::L2C_PetTeam>().Pid;
    for (size_t place = 0; place < std::min(places.size(), unit.PetData.size()); ++place) {
        const auto& pets = player.State<Msg::L2C_PetList>().Petdatas;
        const auto pet = std::ranges::find(pets, places[place], [](const auto& one) { return one->Pid; });
        if (pet == pets.end()) continue;
        unit.PetData[place]->IsNull = false;
        unit.PetData[place]->BaseId = (*pet)->BaseId;
        unit.PetData[place]->Level = (*pet)->Level;
        unit.PetData[place]->Star = (*pet)->Star;
        unit.PetData[place]->IconIdx = (*pet)->IconIdx;
    }
}

}  // namespace

Fight::Side Team(Player& player) {
    auto& character = player.State<Msg::CharacterData>();
    auto& followers = player.State<Msg::L2C_RetinueListInfo>();
    auto& lineUp = player.State<Msg::L2C_RetinueTeam>();
    Fight::Side team;
    for (const int64_t id : lineUp.RIds) {
        if (id == kCharacter) {
            team.push_back(Unit(character.PlayerId, static_cast<int>(character.UnitId),
                                static_cast<int>(character.Level), character.UnitAttr));
            team.back()->Name = character.Name;
            team.back()->LeaderFlag = 1;
            team.back()->SkinId = character.SkinId;
            AddPets(player, *team.back());
            for (const auto& place : character.SkillInfo->BattleSlot)
                if (const auto skill = Find(character.SkillInfo->SkillInfo, &Msg::SkillData::SkillId, place->SkillId))
                    AddSkill(*team.back(), *skill);
        } else if (const auto follower = Find(followers.RetinueList, &Msg::RetinueData::RId, static_cast<int>(id))) {
            team.push_back(
                Unit(id, static_cast<int>(follower->RetinueId), static_cast<int>(follower->Level), follower->UnitAttr));
            for (const auto& skill : follower->SkillInfo) AddSkill(*team.back(), *skill);
        }
    }
    for (size_t place = 0; place < team.size(); ++place) {
        team[place]->AlignIdx = static_cast<int>(place);
        team[place]->OwnerId = character.PlayerId;
    }
    return team;
}

Run::Run(Player& player, const BattleBase& battle)
    : battle(battle),
      map(std::make_shared<Msg::MapInfo>()),
      team(Team(player)),
      task(std::make_shared<Msg::TaskInfo>()) {
    DrawMap();
    PutObjects();
    EnterRoom(map->BornRoomID);
}

void Run::NextFloor() {
    map = std::make_shared<Msg::MapInfo>();
    stores.clear();
    gifts.clear();
    DrawMap();
    PutObjects();
    EnterRoom(map->BornRoomID);
}

// Rooms on a grid, each joined by a road to one that was there before.
void Run::DrawMap() {
    const auto* plan = MapBaseManager::instance().Find(battle.mapID);
    const int rooms = plan ? std::max(plan->RoomNum, 2) : 3;
    std::map<std::pair<int, int>, std::shared_ptr<Msg::MapRoomData>> drawn;
    const auto add = [&](std::pair<int, int> place) {
        auto room = std::make_shared<Msg::MapRoomData>();
        room->RoomID = static_cast<int>(map->Rooms.size()) + 1;
        map->Rooms.push_back(room);
        return drawn[place] = room;
    };
    map->MapID = static_cast<uint32_t>(battle.mapID);
    map->BornRoomID = add({0, 0})->RoomID;
    map->BornPos = std::make_shared<Msg::MapPosition>();
    map->BornPos->XGrid = Sizes().BornGrid;
    while (static_cast<int>(map->Rooms.size()) < rooms) {
        auto start = std::next(drawn.begin(), Random(0, static_cast<int>(drawn.size()) - 1));
        const int way = Random(0, 3), back = (way + 2) % 4;
        const std::pair place{start->first.first + kWays[way].first, start->first.second + kWays[way].second};
        if (drawn.contains(place)) continue;
        const auto near = start->second, far = add(place);
        auto road = std::make_shared<Msg::MapRoadData>();
        road->RoadID = static_cast<int>(map->Roads.size()) + 1;
        road->SectionNum = Random(3, 4);
        map->Roads.push_back(road);
        near->Direction2RoadID[way] = far->Direction2RoadID[back] = road->RoadID;
        near->Direction2RoomID[way] = far->RoomID;
        far->Direction2RoomID[back] = near->RoomID;
    }
}

// Enough enemies for the aim, the boss in the last room; finds in between.
void Run::PutObjects() {
    int next = 1;
    const auto put = [&](auto& piece, int kind, int cell) {
        auto object = std::make_shared<Msg::MapObjectData>();
        object->MapObjectID = next++;
        object->SceneObjectID = static_cast<uint32_t>(kind);
        object->Pos = std::make_shared<Msg::MapPosition>();
        object->Pos->XGrid = cell;
        object->IsBoss = kind == kBoss;
        object->IsShow = true;
        piece.Obstacles.push_back(object);
    };
    const int middle = Sizes().RoomGridNum / 2;
    for (const auto& road : map->Roads) put(*road, kEnemy, Sizes().RoadSectionGridNum * road->SectionNum / 2);
    for (const auto& room : map->Rooms) {
        const bool isLast = room == map->Rooms.back();
        if (room->RoomID == map->BornRoomID)
            put(*room, NextKind(kFinds[0]), middle);
        else if (isLast || Random(0, 1))
            put(*room, isLast ? kBoss : kElite, middle);
        else
            put(*room, kFinds[Random(0, std::size(kFinds) - 1)], middle);
    }
}

std::shared_ptr<Msg::MapRoomData> Run::Room(int id) const { return Find(map->Rooms, &Msg::MapRoomData::RoomID, id); }
std::shared_ptr<Msg::MapRoadData> Run::Road(int id) const { return Find(map->Roads, &Msg::MapRoadData::RoadID, id); }
std::shared_ptr<Msg::MapObjectData> Run::Object(int id) const {
    const auto here = room ? Room(room)->Obstacles : Road(road)->Obstacles;
    return Find(here, &Msg::MapObjectData::MapObjectID, id);
}

void Run::EnterRoom(int id) {
    room = id;
    road = from = to = 0;
    cell = Sizes().BornGrid;
    Room(id)->IsReachable = true;
}

bool Run::EnterRoad(int id) {
    if (!room) return false;
    const auto left = Room(room);
    for (const auto& [way, leaving] : left->Direction2RoadID) {
        if (leaving != id) continue;
        from = std::exchange(room, 0);
        to = left->Direction2RoomID[way];
        road = id;
        // The ends of a road lead into the rooms; the party starts just inside.
        const int sections = Road(id)->SectionNum, section = Sizes().RoadSectionGridNum;
        cell = from < to ? section : section * (sections - 1) + 1;
        Road(id)->IsReachable = true;
        return true;
    }
    return false;
}

std::shared_ptr<Msg::MapObjectData> Run::Move(int target) {
    constexpr int kUnseen = 1;  // SceneObjectBase::Type
    const int end = room ? Sizes().RoomGridNum : Sizes().RoadSectionGridNum * Road(road)->SectionNum;
    const int start = std::exchange(cell, std::clamp(target, 1, end));
    for (const auto& object : room ? Room(room)->Obstacles : Road(road)->Obstacles) {
        const auto* row = SceneObjectBaseManager::instance().Find(static_cast<int>(object->SceneObjectID));
        const auto [left, right] = std::minmax(start, cell);
        if (object->IsDestroy || !row || row->Type != kUnseen || object->Pos->XGrid < left ||
            object->Pos->XGrid > right)
            continue;
        cell = object->Pos->XGrid;
        return object;
    }
    return nullptr;
}

bool Run::Count(int kind) {
    if (task->IsFinish || battle.mission.Type != kind) return false;
    task->IsFinish = ++task->Count >= battle.mission.Num;
    return task->IsFinish;
}

}  // namespace practice
