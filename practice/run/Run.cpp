#include "practice/run/Run.h"

#include "practice/Clock.h"
#include "practice/Companions.h"
#include "practice/Lists.h"
#include "practice/Server.h"
#include "practice/run/Loot.h"
#include "practice/run/Map.h"
#include "protocol/Items.h"
#include "rules/SceneObject.h"
#include "tables/catalogue/Texts.h"
#include "tables/catalogue/Towers.h"

namespace practice {

Run::Run(Server& server, const BattleBase& battle, Fight::Side team)
    : server(server),
      battle(battle),
      map(MakeMap(battle, server.whims.First())),
      team(std::move(team)),
      everybody(this->team),
      task(std::make_shared<Msg::TaskInfo>()),
      began(Now()) {
    EnterRoom(map->BornRoomID);
}

std::vector<Player*> Run::Players() const {
    std::vector<Player*> players;
    for (const auto& [id, run] : server.runs) {
        const auto share = mShares.find(id);
        const bool hasLeft = share != mShares.end() && share->second.hasLeft;
        if (run.get() == this && !hasLeft) players.push_back(&server.PlayerOf(id));
    }
    return players;
}

// Returns the goods with the extra that a special treasure map gives: some of each kind, or, with Affix::Gold, twice
// the copper.
static std::vector<Goods> More(std::vector<Goods> goods, const std::shared_ptr<Msg::TreasureData>& treasure) {
    constexpr int kWhole = 100;
    const auto* affix = treasure ? TreasureAffixBaseManager::instance().Find(treasure->Tag) : nullptr;
    if (!affix) return goods;
    for (Goods& one : goods) {
        const bool isDouble = AffixOf(treasure) == Affix::Gold && one.id == KnownItem::Copper;
        one.count += one.count * (isDouble ? kWhole : affix->ExtraDrop) / kWhole;
    }
    return goods;
}

Received Run::Earn(Player& player, const std::vector<Goods>& goods) {
    const Received received = Load(player, More(goods, treasure));
    AddCompanionsExperience(player, ExperienceIn(received));
    Received& earned = Of(player).earned;
    for (const auto& one : received) {
        const auto same = std::ranges::find_if(earned, [&](const auto& other) {
            return other->Item->ItemId == one->Item->ItemId && !one->Item->EquipData;
        });
        if (same == earned.end()) {
            earned.push_back(one);
        } else {
            *same = std::make_shared<Msg::ItemData>(**same);
            (*same)->Count += one->Count;
        }
    }
    return received;
}

std::vector<std::shared_ptr<Msg::MembersSettleInfo>> Run::TeamResults(Player& player) {
    using Status = Msg::MembersSettleInfo::Types::MemberStatus;
    auto members = Members(player, everybody, ExperienceIn(Of(player).earned));
    for (size_t place = 0; place < members.size(); ++place)
        members[place]->Status = everybody[place]->UnitAttr->Hp == 0          ? Status::IsDead
                                 : std::ranges::count(team, everybody[place]) ? Status::IsLive
                                                                              : Status::IsLeave;
    return members;
}

void Run::EnterSecretRoom() {
    if (mOutside) return;
    mDoor = room;
    mOutside = std::exchange(map, MakeSecretRoom(battle, server.whims.First()));
    map->TreasureData = treasure;
    EnterRoom(map->BornRoomID);
}

void Run::LeaveSecretRoom() {
    if (!mOutside) return NextFloor();
    map = std::exchange(mOutside, nullptr);
    EnterRoom(mDoor);
}

void Run::NextFloor() {
    mOutside = nullptr;
    map = MakeMap(battle, server.whims.First());
    ApplyAffix(*map, treasure);
    stores.clear();
    gifts.clear();
    EnterRoom(map->BornRoomID);
}

void Run::NextFloor(const BattleBase& another) {
    battle = another;
    NextFloor();
}

std::shared_ptr<Msg::MapRoomData> Run::Room(int id) const { return Find(map->Rooms, &Msg::MapRoomData::RoomID, id); }
std::shared_ptr<Msg::MapRoadData> Run::Road(int id) const { return Find(map->Roads, &Msg::MapRoadData::RoadID, id); }
std::shared_ptr<Msg::MapObjectData> Run::Object(int id) const {
    const auto here = room != kNone ? Room(room)->Obstacles : Road(road)->Obstacles;
    return Find(here, &Msg::MapObjectData::MapObjectID, id);
}

std::shared_ptr<Msg::MapPosition> Run::Place() const {
    auto place = std::make_shared<Msg::MapPosition>();
    place->XGrid = cell;
    return place;
}

void Run::EnterRoom(int id) {
    ballot = nullptr;
    room = id;
    road = from = to = kNone;
    cell = Sizes().BornGrid;
    Room(id)->IsReachable = true;
}

bool Run::EnterRoad(int id) {
    if (room == kNone) return false;
    const auto left = Room(room);
    for (const auto& [way, leaving] : left->Direction2RoadID) {
        if (leaving != id) continue;
        ballot = nullptr;
        from = std::exchange(room, kNone);
        to = left->Direction2RoomID[way];
        road = id;
        // A road's first and last sections lie within the rooms: the party starts where the room ends.
        const int sections = Road(id)->SectionNum, section = Sizes().RoadSectionGridNum;
        cell = from < to ? section : section * (sections - 1) + 1;
        Road(id)->IsReachable = true;
        return true;
    }
    return false;
}

std::shared_ptr<Msg::MapObjectData> Run::Move(int target) {
    constexpr int kLantern = 4007;  // row of BuffBase: shows the way round traps
    const bool isCareful = ballot || std::ranges::count(powers, kLantern);
    const int end = room != kNone ? Sizes().RoomGridNum : Sizes().RoadSectionGridNum * Road(road)->SectionNum;
    const int start = std::exchange(cell, std::clamp(target, 1, end));
    for (const auto& object : room != kNone ? Room(room)->Obstacles : Road(road)->Obstacles) {
        const auto* row = VurHotfixRunTime::RowOf(*object);
        const auto [left, right] = std::minmax(start, cell);
        if (object->IsDestroy || !row || object->Pos->XGrid < left || object->Pos->XGrid > right) continue;
        const bool snaps = row->Type == ESceneObjType::Trap && !isCareful && object->Pos->XGrid != start;
        if (row->Type != ESceneObjType::Monster && !snaps) continue;
        cell = object->Pos->XGrid;
        return object;
    }
    return nullptr;
}

bool Run::Count(Aim kind) {
    if (task->IsFinish || battle.mission.Type != kind) return false;
    task->IsFinish = ++task->Count >= StepsToAim(battle, *map);
    return task->IsFinish;
}

}  // namespace practice
