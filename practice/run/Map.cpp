#include "practice/run/Map.h"

#include "practice/Bags.h"
#include "practice/Clock.h"
#include "practice/Orders.h"
#include "practice/run/Bosses.h"
#include "practice/run/Wonders.h"
#include "protocol/PVE.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Texts.h"
#include "tables/catalogue/Towers.h"

namespace practice {

namespace {

constexpr std::pair<int, int> kWays[]{{0, 1}, {1, 0}, {0, -1}, {-1, 0}};  // up, right, down, left

// Map objects, rows of SceneObjectBase.
constexpr int kEnemy = 10, kElite = 11, kBoss = 12;
constexpr int kFinds[]{20, 21, 22, 23, 30, 40, 1, 2, 3, 50, 51, 70, 80};

// For journeys: gives the next map this many rooms, and packs food for them. The party then has to see all of them to
// meet the aim of searching rooms.
int nextRooms = 0;
const Order sRooms("rooms", [](Player& player, int rooms) {
    constexpr int kRoomsADay = 2;  // rooms for which one ration lasts: the party passes most of them twice
    nextRooms = rooms;
    Bag(player, Msg::BagTag::Pack).Add(MakeItem(KnownItem::Rations), rooms / kRoomsADay);
});

// Lays rooms on a grid, each joined by a road to an earlier one.
std::shared_ptr<Msg::MapInfo> Lay(const BattleBase& battle, int first) {
    auto map = std::make_shared<Msg::MapInfo>();
    const auto* plan = MapBaseManager::instance().Find(battle.mapID);
    const int rooms = std::max(std::exchange(nextRooms, 0), plan ? std::max(plan->RoomNum, 2) : 3);
    std::map<std::pair<int, int>, std::shared_ptr<Msg::MapRoomData>> laid;
    const auto add = [&](std::pair<int, int> place) {
        auto room = std::make_shared<Msg::MapRoomData>();
        room->RoomID = static_cast<int>(map->Rooms.size()) + first;
        map->Rooms.push_back(room);
        return laid[place] = room;
    };
    map->MapID = static_cast<uint32_t>(battle.mapID);
    map->BornRoomID = add({0, 0})->RoomID;
    map->BornPos = std::make_shared<Msg::MapPosition>();
    map->BornPos->XGrid = Sizes().BornGrid;
    while (static_cast<int>(map->Rooms.size()) < rooms) {
        auto start = std::next(laid.begin(), Random(0, static_cast<int>(laid.size()) - 1));
        const int way = Random(0, 3), back = (way + 2) % 4;
        const std::pair place{start->first.first + kWays[way].first, start->first.second + kWays[way].second};
        if (laid.contains(place)) continue;
        const auto near = start->second, far = add(place);
        auto road = std::make_shared<Msg::MapRoadData>();
        road->RoadID = static_cast<int>(map->Roads.size()) + first;
        road->SectionNum = Random(3, 4);
        map->Roads.push_back(road);
        near->Direction2RoadID[way] = far->Direction2RoadID[back] = road->RoadID;
        near->Direction2RoomID[way] = far->RoomID;
        far->Direction2RoomID[back] = near->RoomID;
    }
    return map;
}

template <class Piece>
void Put(Piece& piece, int& last, int kind, int cell, bool isBoss) {
    auto object = std::make_shared<Msg::MapObjectData>();
    object->MapObjectID = ++last;
    object->SceneObjectID = static_cast<uint32_t>(kind);
    object->Pos = std::make_shared<Msg::MapPosition>();
    object->Pos->XGrid = cell;
    object->IsBoss = isBoss;
    object->IsShow = true;
    piece.Obstacles.push_back(object);
}

int SomeFind() { return kFinds[Random(0, std::size(kFinds) - 1)]; }

// Puts enemies, enough for the aim, and other objects into the map, and the boss into the last room. A called boss is
// the only enemy.
void PutObjects(Msg::MapInfo& map, const BattleBase& battle, int first) {
    const bool isAlone = IsCalledBoss(battle);
    int last = first - 1;
    const int middle = Sizes().RoomGridNum / 2;
    for (const auto& road : map.Roads)
        if (!isAlone) Put(*road, last, kEnemy, Sizes().RoadSectionGridNum * road->SectionNum / 2, false);
    for (const auto& room : map.Rooms) {
        const bool isLast = room == map.Rooms.back();
        if (room->RoomID == map.BornRoomID)
            Put(*room, last, OrderedKindOr(kFinds[0]), middle, false);
        else if (isLast || (!isAlone && Random(0, 1)))
            Put(*room, last, isLast ? kBoss : kElite, middle, isLast);
        else
            Put(*room, last, SomeFind(), middle, false);
    }
}

// Puts more map objects beside those in the middle of the rooms. Those already there seed the random numbers, so that
// the same map always gets the same objects. Mystery realms get no stairs: clearing a floor leads to the next.
void PutMore(Msg::MapInfo& map, const BattleBase& battle) {
    constexpr int kCrate = 20, kStairs = 60;
    constexpr int kMore[]{20, 21, 22, 23, 30, 31, 40, 41, 61, 20, 21, 22, 23, 30, 31, 40, 41, 61, 60},
        kPlaces[]{23, 10};
    int last = 0;
    unsigned seed = static_cast<unsigned>(map.Rooms.size());
    const auto read = [&](const auto& piece) {
        for (const auto& object : piece->Obstacles) {
            last = std::max(last, object->MapObjectID);
            seed = seed * 31 + object->SceneObjectID;
        }
    };
    std::ranges::for_each(map.Roads, read);
    std::ranges::for_each(map.Rooms, read);
    WithSeed(seed, [&] {
        for (const auto& room : map.Rooms)
            for (const int place : kPlaces) {
                if (room->RoomID == map.BornRoomID || !Random(0, 1)) continue;
                const int kind = kMore[Random(0, std::size(kMore) - 1)];
                Put(*room, last, kind == kStairs && battle.IsOfRealm() ? kCrate : kind, place, false);
            }
    });
}

// ---- The abyss, whose only enemies are bosses

std::vector<int> BossesOf(const BattleBase& battle) {
    std::vector<int> bosses;
    for (const AbyssBossBase& boss : AbyssBossBaseManager::instance().Rows())
        if (boss.mapId == battle.id) bosses.push_back(boss.id);
    return bosses;
}

// Puts one boss into each of the last rooms, and another one into the first room if a journey has ordered an enemy.
void PutBosses(Msg::MapInfo& map, std::vector<int> bosses, int first) {
    int last = first - 1;
    const bool isNear = OrderedKindOr(0) == kEnemy;
    for (const auto& room : map.Rooms) {
        const size_t after = static_cast<size_t>(map.Rooms.back()->RoomID - room->RoomID);
        const bool isBoss = after < bosses.size() || (isNear && room == map.Rooms.front());
        Put(*room, last, isBoss ? bosses[after % bosses.size()] : SomeFind(), Sizes().RoomGridNum / 2, isBoss);
    }
}

// Returns today's seed: the abyss is the same for everybody until midnight.
unsigned PlanOfToday() {
    static std::pair<int64_t, int> sPlan;
    if (sPlan.first != Now() / kDay) sPlan = {Now() / kDay, Random(0, 1'000'000)};
    return static_cast<unsigned>(sPlan.second);
}

}  // namespace

std::shared_ptr<Msg::MapInfo> MakeMap(const BattleBase& battle, int first) {
    std::shared_ptr<Msg::MapInfo> map;
    const auto bosses = BossesOf(battle);
    if (!bosses.empty()) {
        WithSeed(PlanOfToday() + static_cast<unsigned>(battle.id), [&] {
            map = Lay(battle, first);
            PutBosses(*map, bosses, first);
        });
        return map;
    }
    constexpr int kFirstLevel = 1;  // level of the first dungeon's monsters: beginners meet no additional objects
    map = Lay(battle, first);
    PutObjects(*map, battle, first);
    if (battle.monsterLv > kFirstLevel) PutMore(*map, battle);
    return map;
}

std::shared_ptr<Msg::MapInfo> MakeSecretRoom(const BattleBase& battle, int first) {
    constexpr int kExit = 62, kBehind = 100'000;  // kExit: row of SceneObjectBase; objects are numbered after kBehind
    auto map = std::make_shared<Msg::MapInfo>();
    map->MapID = static_cast<uint32_t>(battle.mapID);
    map->BornPos = std::make_shared<Msg::MapPosition>();
    map->BornPos->XGrid = Sizes().BornGrid;
    auto& room = *map->Rooms.emplace_back(std::make_shared<Msg::MapRoomData>());
    map->BornRoomID = room.RoomID = first;
    int last = kBehind;
    for (const int place : {11, 19}) Put(room, last, kFinds[Random(0, 3)], place, false);
    Put(room, last, kExit, 27, false);
    return map;
}

Affix AffixOf(const std::shared_ptr<Msg::TreasureData>& treasure) {
    return treasure ? static_cast<Affix>(treasure->Tag) : Affix::None;
}

BattleBase AdaptBattle(const Msg::TreasureData& treasure, BattleBase battle) {
    if (const auto* row = TreasureBaseManager::instance().Find(battle.id, treasure.Quality))
        battle.mission.Num = row->mission.Num;
    for (auto& monster : battle.monsterList.Monster) monster.MonsterLv = treasure.Lv + treasure.AddLv;
    return battle;
}

// Adds chests, removes traps, or adds another boss, as the treasure map's affix says.
void ApplyAffix(Msg::MapInfo& map, const std::shared_ptr<Msg::TreasureData>& treasure) {
    constexpr int kChest = 21, kTraps[]{40, 41}, kPlace = 23;
    map.TreasureData = treasure;
    const Affix affix = AffixOf(treasure);
    int last = 0;
    const auto sift = [&](auto& piece) {
        for (const auto& object : piece->Obstacles) last = std::max(last, object->MapObjectID);
        if (affix == Affix::Silence)
            std::erase_if(piece->Obstacles, [&](const auto& object) {
                return std::ranges::count(kTraps, static_cast<int>(object->SceneObjectID)) > 0;
            });
    };
    std::ranges::for_each(map.Roads, sift);
    std::ranges::for_each(map.Rooms, sift);
    for (const auto& room : map.Rooms) {
        const bool isBoss = affix == Affix::Echo && room == map.Rooms.back();
        if (!isBoss && (affix != Affix::Plenty || room->RoomID == map.BornRoomID)) continue;
        std::erase_if(room->Obstacles, [](const auto& object) { return object->Pos->XGrid == kPlace; });
        Put(*room, last, isBoss ? kBoss : kChest, kPlace, isBoss);
    }
}

int StepsToAim(const BattleBase& battle, const Msg::MapInfo& map) {
    const auto* plan = MapBaseManager::instance().Find(battle.mapID);
    const int rooms = static_cast<int>(map.Rooms.size());
    return plan && rooms > std::max(plan->RoomNum, 2) ? rooms - 1 : battle.mission.Num;
}

const ExtraParamBase& Sizes() {
    static const ExtraParamBase sNone;
    const auto& rows = ExtraParamBaseManager::instance().Rows();
    return rows.empty() ? sNone : rows.front();
}

}  // namespace practice
