// Module 12: the farms, and who walks about on them.
#include "practice/Farms.h"

#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Friends.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Neighbours.h"
#include "practice/Persons.h"
#include "practice/Tasks.h"
#include "protocol/FriendCommands.h"
#include "protocol/ManorCommands.h"
#include "protocol/SceneCommands.h"
#include "tables/catalogue/Home.h"

namespace practice {

namespace {

using Land = Msg::FarmLandInfo;
using Deeds = std::vector<std::shared_ptr<Msg::FarmRecordData>>;

constexpr int kPlots = 3, kDailyLimit = 5;

std::map<int64_t, int64_t> sWhere;  // the owner of the farm on which each player stands

Msg::FarmInfo& Farm(Player& owner) { return *owner.State<Msg::L2C_ManorSysInfo>().FarmInfo; }
const CropBase& Crop(const Land& land) { return Need(CropBaseManager::instance().Find(land.ItemId)); }
bool IsRipe(const Land& land) { return land.HarvestTime <= Now(); }

// Returns what visitors have done to the crop on this plot.
Deeds& Visits(Player& owner, int plot) { return owner.State<Msg::L2C_FarmRecord>(1 + plot).Frdata; }
int Stolen(Player& owner, int plot) {
    int stolen = 0;
    for (const auto& visit : Visits(owner, plot))
        if (visit->FrType == Msg::FRType::Steal) stolen += visit->Num;
    return stolen;
}
bool Did(Player& visitor, Player& owner, int plot, Msg::FRType what) {
    return std::ranges::any_of(
        Visits(owner, plot), [&](const auto& visit) { return visit->PlayerId == visitor.id && visit->FrType == what; });
}

void Note(Player& visitor, Player& owner, Deeds& log, Msg::FRType what, int item = 0, int count = 0) {
    constexpr size_t kLongest = 30;
    if (visitor.id == owner.id) return;
    auto& record = Add(log);
    record.PlayerId = visitor.id;
    record.PlayerName = visitor.Character().Name;
    record.FrType = what;
    record.ItemId = item;
    record.Num = count;
    if (log.size() > kLongest) log.erase(log.begin());
}

// Returns a plot with what this visitor may do there. CanStole ignores ripeness: the crop may ripen during the visit.
std::shared_ptr<Land> LandFor(Player& visitor, Player& owner, const Land& land) {
    auto seen = std::make_shared<Land>(land);
    const bool isGuest = visitor.id != owner.id;
    seen->CanWater = isGuest && !IsRipe(land) && !Did(visitor, owner, land.Index, Msg::FRType::Water);
    seen->CanStole = isGuest && !Did(visitor, owner, land.Index, Msg::FRType::Steal) &&
                     Stolen(owner, land.Index) < Crop(land).canStoleNum;
    return seen;
}

// ---- Who stands on a farm

std::vector<Player*> Guests(Player& owner) {
    std::vector<Player*> guests;
    for (const auto& [player, master] : sWhere)
        if (master == owner.id) guests.push_back(&owner.server.PlayerOf(player));
    return guests;
}

// Returns the neighbours who are shown on the owner's farm: at most two of his friends who are online.
std::vector<Player*> VisitingNeighbours(Player& owner) {
    constexpr size_t kMost = 2;
    std::vector<Player*> visiting;
    for (Player* neighbour : Neighbours(owner.server))
        if (neighbour->IsHere() && visiting.size() < kMost && AreFriends(owner, *neighbour))
            visiting.push_back(neighbour);
    return visiting;
}

std::vector<Player*> People(Player& owner) {
    std::vector<Player*> people = Guests(owner);
    if (owner.IsNeighbour()) {
        if (owner.IsHere()) people.push_back(&owner);
        return people;
    }
    std::ranges::copy(VisitingNeighbours(owner), std::back_inserter(people));
    return people;
}

// Returns everybody on the farm, and also the owner wherever he is.
std::vector<Player*> Hearers(Player& owner) {
    std::vector<Player*> hearers = Guests(owner);
    if (!std::ranges::count(hearers, &owner)) hearers.push_back(&owner);
    return hearers;
}

// Tells everybody on the farm, and the owner, of a changed plot.
void TellLand(Player& owner, const Land& land) {
    for (Player* guest : Hearers(owner))
        guest->Send<L2C_UpdateFarmLandCommand>([&](auto& update) {
            update.ManorPlayerId = owner.id;
            update.LandInfo = LandFor(*guest, owner, land);
        });
}

// Lets a neighbour harvest ripe crops after some hours, and sow the next kind.
void Tend(Player& owner) {
    if (!owner.IsNeighbour()) return;
    const int64_t left = (4 + owner.id % 5) * kHour;
    const auto& crops = CropBaseManager::instance().Rows();
    for (const auto& land : Farm(owner).LandInfo) {
        if (land->HarvestTime + left > Now()) continue;
        while (land->HarvestTime + left <= Now()) {
            const auto grown = std::ranges::find(crops, land->ItemId, &CropBase::ID);
            const CropBase& next = grown == crops.end() || std::next(grown) == crops.end() ? crops.front() : grown[1];
            land->ItemId = next.ID;
            land->HarvestTime += left + next.finishTime * 1000LL;
        }
        Visits(owner, land->Index).clear();
        TellLand(owner, *land);
    }
}

void Clear(Player& owner, int plot) {
    Remove(Farm(owner).LandInfo, &Land::Index, plot);
    for (Player* guest : Hearers(owner))
        guest->Send<L2C_PlantDelCommand>([&](auto& update) {
            update.ManorPlayerId = owner.id;
            update.Index = plot;
        });
}

void Go(Player& player) {
    const auto place = sWhere.find(player.id);
    if (place == sWhere.end()) return;
    Player& owner = player.server.PlayerOf(place->second);
    sWhere.erase(place);
    for (Player* guest : Guests(owner))
        guest->Send<L2C_FarmPlayerInfoDelCommand>([&](auto& update) {
            update.ManorPlayerId = owner.id;
            update.PlayerId = player.id;
        });
}
const When sLeaves(Moment::Leaves, Go), sSetsOut(Moment::SetsOut, Go);

// ---- The player's own farm

const InitialState<Msg::L2C_ManorSysInfo> sFarm([](Player&, Msg::L2C_ManorSysInfo& manor) {
    manor.Levle = 1;
    manor.FarmInfo = std::make_shared<Msg::FarmInfo>();
    manor.FarmInfo->FarmLandNum = kPlots;
    const auto& crops = CropBaseManager::instance().Rows();
    for (int plot = 1; plot <= std::min<int>(2, static_cast<int>(crops.size())); ++plot) {
        Land& land = Add(manor.FarmInfo->LandInfo);
        land.Index = plot;
        land.ItemId = crops[plot - 1].ID;
        land.HarvestTime = Now() + (plot == 1 ? 0 : crops[plot - 1].finishTime * 1000LL);
    }
});

const InitialState<Msg::L2C_FarmRecord> sLog([](Player&, Msg::L2C_FarmRecord&) {});

bool HasRipe(Player& visitor, Player& owner) {
    return std::ranges::any_of(Farm(owner).LandInfo, [&](const auto& land) {
        return IsRipe(*land) && LandFor(visitor, owner, *land)->CanStole;
    });
}

// Returns the farm; a new day resets its counts.
Msg::FarmInfo& FarmToday(Player& player) {
    Msg::FarmInfo& farm = Farm(player);
    if (!BeginNextDay(player.State<Land>().HarvestTime)) return farm;  // HarvestTime: here the end of the day's counts
    farm.WaterNum = farm.StoleNum = 0;
    for (Player* neighbour : VisitingNeighbours(player))
        Note(*neighbour, player, player.State<Msg::L2C_FarmRecord>().Frdata, Msg::FRType::Enter);
    return farm;
}

const On<C2L_ManorSysInfoCommand, L2C_ManorSysInfoCommand> sInfo([](Player& player, const auto&, auto& reply) {
    Msg::FarmInfo& farm = FarmToday(player);
    farm.Ffdata.clear();
    for (const auto& person : player.State<Msg::L2C_FriendData>().FriendList)
        if (Player* other = player.server.Find(person->PlayerId)) {
            Tend(*other);
            auto& friendly = Add(farm.Ffdata);
            friendly.PlayerId = other->id;
            friendly.CanStole = HasRipe(player, *other);
        }
    reply = player.State<Msg::L2C_ManorSysInfo>();
});

const On<C2L_PlantAddCommand, L2C_PlantAddCommand> sPlant([](Player& player, const Msg::C2L_PlantAdd& request, auto&) {
    Msg::FarmInfo& farm = Farm(player);
    const auto& crop = Need(CropBaseManager::instance().Find(request.ItemId));
    const bool isOpen = request.Index >= 0 && request.Index < farm.FarmLandNum;
    if (!isOpen) Refuse(ErrorCode::FarmlandNotExist);
    if (Find(farm.LandInfo, &Land::Index, request.Index)) Refuse(ErrorCode::PlantExist);
    Pay(player, {{crop.ID, 1}, {crop.useCost.ItemID, crop.useCost.Cost}});
    Visits(player, request.Index).clear();
    Land& land = Add(farm.LandInfo);
    land.Index = request.Index;
    land.ItemId = crop.ID;
    land.HarvestTime = Now() + crop.finishTime * 1000LL;
    TellLand(player, land);
});

const On<C2L_PlantDelCommand, L2C_PlantDelCommand> sUproot([](Player& player, const Msg::C2L_PlantDel& request) {
    Need(Find(Farm(player).LandInfo, &Land::Index, request.Index), ErrorCode::PlantNotExist);
    Clear(player, request.Index);
});

const On<C2L_PlantGetCommand, L2C_PlantGetCommand> sHarvest([](Player& player, const Msg::C2L_PlantGet& request,
                                                               auto& reply) {
    const auto land = Find(Farm(player).LandInfo, &Land::Index, request.Index);
    if (!IsRipe(Need(land, ErrorCode::PlantNotExist))) Refuse(ErrorCode::CanNotHarvest);
    const CropBase& crop = Crop(*land);
    auto& produce = Add(reply.FarmProduce);
    produce.ItemId = crop.Item;
    produce.Num = crop.canGrowNum - Stolen(player, request.Index);
    Give(player, {{produce.ItemId, produce.Num}});
    Clear(player, request.Index);
    Progress(player, Deed::Harvest);
});

const On<C2L_OpenFarmLandCommand, L2C_OpenFarmLandCommand> sReclaim([](Player& player, const auto&, auto& reply) {
    int& plots = Farm(player).FarmLandNum;
    const auto& next = Need(FarmBaseManager::instance().Find(plots + 1));
    Pay(player, {{next.landCostItem.ItemId, next.landCostItem.num}});
    reply.FarmLandNum = ++plots;
    Progress(player, Deed::Reclaim);
});

// ---- Visits to friends' farms

const On<C2L_EnterFarmCommand, L2C_EnterFarmCommand> sEnter([](Player& player, const Msg::C2L_EnterFarm& request,
                                                               auto& reply) {
    Player& owner = Need(player.server.Find(request.ManorPlayerId));
    if (owner.id != player.id && !AreFriends(player, owner)) Refuse(ErrorCode::FriendNotExist);
    const bool isOnFarm = IsOnFarm(player);
    Go(player);
    Tend(owner);
    const auto self = PersonAs<Msg::FarmPlayerInfo>(player);
    for (Player* guest : Guests(owner))
        guest->Send<L2C_FarmPlayerInfoAddCommand>([&](auto& update) {
            update.ManorPlayerId = owner.id;
            update.PlayerInfo = self;
        });
    sWhere[player.id] = owner.id;
    Note(player, owner, owner.State<Msg::L2C_FarmRecord>().Frdata, Msg::FRType::Enter);
    reply.Master = PersonAs<Msg::FarmPlayerInfo>(owner);
    reply.FarmLandNum = Farm(owner).FarmLandNum;
    for (const auto& land : Farm(owner).LandInfo) reply.LandInfo.push_back(LandFor(player, owner, *land));
    for (Player* other : People(owner)) reply.PlayerInfo.push_back(PersonAs<Msg::FarmPlayerInfo>(*other));
    if (!isOnFarm) player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::Farm; });
});

const On<C2L_ExitFarmCommand, L2C_ExitFarmCommand> sExit([](Player& player, const auto&, auto& reply) {
    reply.ManorPlayerId = sWhere[player.id];
    Go(player);
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::House; });
});

struct Visit {
    Player& owner;
    Land& land;
};
Visit VisitTo(Player& player, int plot) {
    const auto place = sWhere.find(player.id);
    if (place == sWhere.end() || place->second == player.id) Refuse(ErrorCode::IsNotInFarm);
    Player& owner = player.server.PlayerOf(place->second);
    return {owner, Need(Find(Farm(owner).LandInfo, &Land::Index, plot), ErrorCode::PlantNotExist)};
}

const On<C2L_WaterCommand, L2C_WaterCommand> sWater([](Player& player, const Msg::C2L_Water& request, auto& reply) {
    const auto [owner, land] = VisitTo(player, request.Index);
    int& watered = FarmToday(player).WaterNum;
    if (watered >= kDailyLimit) Refuse(ErrorCode::WaterNumIsZero);
    if (!LandFor(player, owner, land)->CanWater) Refuse(ErrorCode::ManorPlantCanNotWater);
    const CropBase& crop = Crop(land);
    land.HarvestTime -= crop.canLessTime * 1000LL;
    Note(player, owner, Visits(owner, land.Index), Msg::FRType::Water);
    Note(player, owner, owner.State<Msg::L2C_FarmRecord>().Frdata, Msg::FRType::Water);
    TellLand(owner, land);
    reply.WaterNum = ++watered;
    reply.ItemId = crop.waterCanGet.ItemID;
    reply.Num = Random(crop.waterCanGet.Min, crop.waterCanGet.Max);
    Give(player, {{reply.ItemId, reply.Num}});
});

const On<C2L_StoleCommand, L2C_StoleCommand> sSteal([](Player& player, const Msg::C2L_Stole& request, auto& reply) {
    const auto [owner, land] = VisitTo(player, request.Index);
    int& stolen = FarmToday(player).StoleNum;
    if (stolen >= kDailyLimit) Refuse(ErrorCode::StoleNumIsZero);
    if (Did(player, owner, land.Index, Msg::FRType::Steal)) Refuse(ErrorCode::HadStole);
    if (!IsRipe(land) || !LandFor(player, owner, land)->CanStole) Refuse(ErrorCode::CanNotStole);
    const CropBase& crop = Crop(land);
    reply.FarmProduce = std::make_shared<Msg::FarmProduce>();
    reply.FarmProduce->ItemId = crop.Item;
    reply.FarmProduce->Num = crop.stoleNum;
    reply.StoleNum = ++stolen;
    Give(player, {{crop.Item, crop.stoleNum}});
    Note(player, owner, Visits(owner, land.Index), Msg::FRType::Steal, crop.Item, crop.stoleNum);
    Note(player, owner, owner.State<Msg::L2C_FarmRecord>().Frdata, Msg::FRType::Steal, crop.Item, crop.stoleNum);
    TellLand(owner, land);
});

}  // namespace

bool IsOnFarm(const Player& player) { return sWhere.contains(player.id); }
int ReclaimedPlots(Player& player) { return Farm(player).FarmLandNum - kPlots; }

}  // namespace practice
