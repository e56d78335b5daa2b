// Modules 8 and 18: what runs bring home, and sweeps.
#include "practice/run/Loot.h"

#include "practice/Answer.h"
#include "practice/Bags.h"
#include "practice/Character.h"
#include "practice/Companions.h"
#include "practice/GuildWar.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Orders.h"
#include "practice/Sales.h"
#include "practice/Server.h"
#include "practice/Tasks.h"
#include "practice/run/Answers.h"
#include "practice/run/Party.h"
#include "protocol/BagCommands.h"
#include "protocol/ChapterCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/PVE.h"
#include "protocol/Retinue.h"
#include "protocol/Units.h"
#include "rules/Food.h"
#include "rules/OutsideBags.h"
#include "rules/PackPlaces.h"
#include "rules/SoldPrice.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Items.h"

namespace practice {

using Msg::BagTag;
using VurHotfixRunTime::IsDish, VurHotfixRunTime::IsProvision, VurHotfixRunTime::IsCounted, VurHotfixRunTime::IsGem,
    VurHotfixRunTime::IsTreasureMap;

namespace {

constexpr int kFood = 106001;

// Moves the stacks that `fits` accepts, as far as there is room.
template <class F>
void Move(Bag& from, Bag& to, F fits) {
    const auto cells = from.Cells();
    for (const auto& slot : cells) {
        if (!fits(slot->Item->ItemId)) continue;
        const int count = slot->Count;
        from.Remove(slot->Index, count - to.Add(slot->Item, count));
    }
}

void EmptyCarriage(Player& player) {
    Bag carriage(player, BagTag::Gharry);
    while (!carriage.Cells().empty()) carriage.Remove(carriage.Cells().front()->Index, carriage.Cells().front()->Count);
}

// IsSwept says whether a sweep's loot still waits to be put away; at first there is none.
const Empty<Msg::L2C_PveBattleFast> sNothingSwept;
bool& IsSwept(Player& player) { return player.State<Msg::L2C_PveBattleFast>().IsFinish; }

// Moves the items that don't stay in the pack into the main bag; what finds no room there comes by letter.
void PutAway(Player& player, bool (*stays)(int item)) {
    Bag pack(player, BagTag::Pack), box(player, BagTag::Box);
    Move(pack, box, [stays](int item) { return !stays(item); });
    Received left;
    for (const auto& slot : std::vector(pack.Cells())) {
        if (stays(slot->Item->ItemId)) continue;
        Msg::ItemData& one = Add(left);
        one.Item = slot->Item;
        one.Count = slot->Count;
        pack.Remove(slot->Index, slot->Count);
    }
    SendOverflow(player, left);
    EmptyCarriage(player);
    IsSwept(player) = false;
}

// Gives the pack the places that the player's active cards add. When a card has ended, the items in its places move to
// free places, or into the main bag.
void SizePack(Player& player) {
    Bag pack(player, BagTag::Pack);
    const int size = VurHotfixRunTime::PackPlaces::Count(ActiveCards(player));
    if (size == pack.Size()) return;
    std::vector<std::pair<std::shared_ptr<Msg::Item>, int>> outside;
    for (const auto& slot : std::vector(pack.Cells())) {
        if (slot->Index < size) continue;
        outside.emplace_back(slot->Item, slot->Count);
        pack.Remove(slot->Index, slot->Count);
    }
    pack.Resize(size);
    for (const auto& [item, count] : outside) GiveItem(player, item, {BagTag::Pack, BagTag::Box}, count);
}

}  // namespace

void PackSupplies(Player& player, const BattleBase& battle) {
    EmptyCarriage(player);
    SizePack(player);
    Bag pack(player, BagTag::Pack);
    for (const auto& supply : battle.supply.SupplyInfo) pack.Add(MakeItem(supply.SupplyID), supply.Num);
}

Received Load(Player& player, const std::vector<Goods>& goods) {
    return Give(player, goods, {BagTag::Pack, BagTag::Gharry});
}

static bool IsListed(int item) {
    const auto* row = ItemBaseManager::instance().Find(item);
    return !IsCounted(row) && !IsGem(row) && !IsTreasureMap(row);
}

Received TellSpecialLoot(Player& player, Received earned) {
    const auto special =
        std::ranges::stable_partition(earned, [](const auto& one) { return IsListed(one->Item->ItemId); });
    player.Send<L2C_RspItemSysPackCopyInfo>([&](auto& notice) { notice.Items.assign(special.begin(), special.end()); });
    earned.erase(special.begin(), special.end());
    return earned;
}

void Unload(Player& player) { PutAway(player, IsDish); }

int ExperienceIn(const Received& received) {
    int experience = 0;
    for (const auto& one : received)
        if (one->Item->ItemId == KnownItem::Experience) experience += one->Count;
    return experience;
}

std::vector<std::shared_ptr<Msg::MembersSettleInfo>> Members(Player& player, const Fight::Side& team, int experience) {
    using Type = Msg::MembersSettleInfo::Types::MemberType;
    std::vector<std::shared_ptr<Msg::MembersSettleInfo>> members;
    for (const auto& unit : team) {
        Player& owner = player.server.PlayerOf(unit->OwnerId);
        const auto& character = owner.Character();
        const auto follower =
            Find(owner.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, unit->Uuid);
        const int now = static_cast<int>(follower ? follower->Exp : character.Exp);
        auto& member = *members.emplace_back(std::make_shared<Msg::MembersSettleInfo>());
        member.PlayerId = unit->Uuid;
        member.Name = unit->Name;
        member.RoleId = static_cast<int>(unit->UnitId);
        member.Level = static_cast<int>(follower ? follower->Level : character.Level);
        member.AddExp = experience;  // the same for everybody
        // The experience before the run: below 0 when a level was gained. Neighbours gain nothing.
        member.CurrentExp = owner.IsNeighbour() ? 0 : now - member.AddExp;
        member.IsLeader = unit->LeaderFlag == 1;
        member.IsBest = unit->Uuid == player.id;
        member.MemberType = unit->Uuid == unit->OwnerId ? Type::Human : Type::Follow;
        member.NorAttr = unit->NorAttr;
        member.SkinId = unit->SkinId;
    }
    return members;
}

namespace {

// ---- Sorting the loot

// Ranks loot by quality, then by price.
std::pair<int, int64_t> WorthOf(const Bag::Slot& slot) {
    const auto* row = ItemBaseManager::instance().Find(slot->Item->ItemId);
    if (!row) return {};
    const int quality = slot->Item->EquipData ? slot->Item->EquipData->Quality : row->quality;
    return {quality, VurHotfixRunTime::SoldPrice(*row, quality) * slot->Count};
}

// Swaps loot on the carriage for lesser loot in the pack; provisions stay in the pack.
void KeepTheBest(Bag& pack, Bag& carriage) {
    while (true) {
        std::vector<Bag::Slot> loot;
        std::ranges::remove_copy_if(pack.Cells(), std::back_inserter(loot),
                                    [](const Bag::Slot& slot) { return IsProvision(slot->Item->ItemId); });
        if (loot.empty() || carriage.Cells().empty()) return;
        const Bag::Slot least = *std::ranges::min_element(loot, {}, WorthOf);
        const Bag::Slot best = *std::ranges::max_element(carriage.Cells(), {}, WorthOf);
        if (WorthOf(best) <= WorthOf(least)) return;
        const auto [down, up] = std::pair(least->Count, best->Count);
        pack.Remove(least->Index, down);
        carriage.Remove(best->Index, up);
        pack.Add(best->Item, up);
        carriage.Add(least->Item, down);
    }
}

}  // namespace

void PackBestLoot(Player& player) {
    Bag pack(player, BagTag::Pack), carriage(player, BagTag::Gharry);
    Move(carriage, pack, [](int) { return true; });
    KeepTheBest(pack, carriage);
    Move(carriage, pack, [](int) { return true; });  // fills the places that became free when stacks were joined
}

namespace {

const On<C2L_ReqBagGatherCommand> sGather([](Player& player, const Msg::C2L_BagGather& request) {
    if (request.IsSave) PackBestLoot(player);
});
// Moves the loot into the main bag. Provisions stay in the pack, for the next run.
const On<C2L_BagSettleCommand> sSettle([](Player& player, const auto&) {
    PutAway(player, IsProvision);
    player.Send<L2C_BagSettleCommand>();
});

// Moves the first dish of the main bag into the pack, when the pack has none.
const On<C2L_SupplementaryFood, L2C_SupplementaryFood> sFood([](Player& player, const auto&, auto&) {
    Bag pack(player, BagTag::Pack), box(player, BagTag::Box);
    const auto isDish = [](const Bag::Slot& slot) { return IsDish(slot->Item->ItemId); };
    if (std::ranges::any_of(pack.Cells(), isDish)) return;
    const auto food = std::ranges::find_if(box.Cells(), isDish);
    if (food == box.Cells().end()) return;
    const Bag::Slot slot = *food;
    const int count = slot->Count;
    box.Remove(slot->Index, count - pack.Add(slot->Item, count));
});

// ---- Sweeps: won battles that are settled again without a run

const On<C2L_PveBattleFastCommand, L2C_PveBattleFastCommand> sSweep([](Player& player,
                                                                       const Msg::C2L_PveBattleFast& request,
                                                                       auto& reply) {
    const BattleBase& battle = Need(BattleBaseManager::instance().Find(static_cast<int>(request.InstanceID)));
    const auto& passed = player.State<Msg::L2C_CheckPointInfo>().Checkpoint;
    if (std::ranges::find(passed, battle.id) == passed.end()) Refuse();
    int item = 0, price = 0;
    std::sscanf(battle.cost2.c_str(), "%d-%d", &item, &price);
    if (!CanPay(player, {{KnownItem::Stamina, price}})) Refuse(ErrorCode::PlayerVpIsNotEnough);
    Pay(player, {{KnownItem::Stamina, price}});
    reply.IsFinish = true;
    SizePack(player);
    auto reward = RewardOf(player, battle.reward);
    PayTax(player, battle, reward);
    const Received earned = Load(player, reward);
    AddCompanionsExperience(player, ExperienceIn(earned));
    reply.ItemData = TellSpecialLoot(player, earned);
    reply.Info = Members(player, Team(player), ExperienceIn(earned));
    IsSwept(player) = true;
    CountExploration(player, battle);
    if (battle.mission.Target) Progress(player, Deed::BeatBoss);
});
// Reminds the player of a sweep's loot that was not put away.
const When sComes(Moment::Enters, [](Player& player) {
    if (IsSwept(player) && !RunOf(player)) player.Send<L2C_BagSettleNotifyCommand>();
});

// ---- Orders for journeys

// Gives this many stacks of food as loot.
const Order sLoot("loot", [](Player& player, int stacks) {
    const auto* food = ItemBaseManager::instance().Find(kFood);
    for (int stack = 0; stack < stacks; ++stack) Load(player, {{kFood + stack % 5, food->addNum}});
});
// Gives the player loot that he still has to sort in the town, and this many kinds of supplies.
const Order sUnsettled("unsettled", [](Player& player, int stacks) {
    for (int stack = 0; stack < stacks; ++stack) Load(player, {{107001 + stack % 5, 2}});
    Load(player, {{kFood, 1}});
    player.Send<L2C_BagSettleNotifyCommand>();
});

}  // namespace

}  // namespace practice
