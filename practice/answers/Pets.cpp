// Module 50: pets.
#include "tables/catalogue/Pets.h"
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Companions.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Notices.h"
#include "practice/Tasks.h"
#include "protocol/CreateRole.h"
#include "protocol/Items.h"
#include "protocol/PetCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Items.h"

namespace practice {

namespace {

using Pet = std::shared_ptr<Msg::PetData>;

constexpr int kKeepsakes = 10;

Pet NewPet(const PetBase& row, int64_t id) {
    auto pet = std::make_shared<Msg::PetData>();
    pet->Pid = id;
    pet->BaseId = row.id;
    pet->Level = 1;
    pet->Star = row.initStar;
    return pet;
}

const InitialState<Msg::L2C_PetList> sPets([](Player&, Msg::L2C_PetList& list) {
    const auto& rows = PetBaseManager::instance().Rows();
    for (size_t index = 0; index < std::min<size_t>(rows.size(), 2); ++index)
        list.Petdatas.push_back(NewPet(rows[index], static_cast<int64_t>(index) + 1));
});
const InitialState<Msg::L2C_PetInfo> sInfo([](Player&, Msg::L2C_PetInfo& info) { info.UpdataTime = NextMidnight(); });
const InitialState<Msg::L2C_PetTeam> sTeam([](Player& player, Msg::L2C_PetTeam& team) {
    auto& list = player.State<Msg::L2C_PetList>();
    team.Pid = {list.Petdatas.empty() ? 0 : list.Petdatas.front()->Pid, 0, 0};
});

Pet Get(Player& player, int64_t id) {
    const Pet pet = Find(player.State<Msg::L2C_PetList>().Petdatas, &Msg::PetData::Pid, id);
    Need(pet);
    return pet;
}

// Sends a pet's new data. Call it after the reply, with which the client's effects begin.
void Tell(Player& player, Msg::PListType what, const Pet& pet) {
    player.Send<L2C_PetListUpdate>([&](auto& update) {
        update.Pltype = what;
        update.Pid = pet->Pid;
        update.Level = pet->Level;
        update.Exp = pet->Exp;
        update.Star = pet->Star;
        update.IconIdx = pet->IconIdx;
        update.Loyalty = pet->Loyalty;
        update.LoyaltyIdx = pet->LoyaltyIdx;
        update.DayLoyalty = pet->DayLoyalty;
        update.IsBreak = pet->IsBreak;
    });
}

bool Has(Player& player, int kind) {
    return Find(player.State<Msg::L2C_PetList>().Petdatas, &Msg::PetData::BaseId, kind) != nullptr;
}

// Returns what the player gets in place of a second pet of this kind.
Goods Keepsakes(const PetBase& row) {
    const auto& star = Need(PetStartBaseManager::instance().Find(row.id, row.initStar));
    return {star.costItem.itemId.at(0), kKeepsakes};
}

// Returns the stage of a pet's loyalty; the last stage opens only after a breakthrough.
int StageOf(const PetBase& row, const Msg::PetData& pet) {
    const auto& stages = row.loyaltyStage.loyalty;
    const auto reached = std::ranges::upper_bound(stages, pet.Loyalty) - stages.begin() - 1;
    const auto last = std::ssize(stages) - (pet.IsBreak ? 1 : 2);
    return static_cast<int>(std::clamp<std::ptrdiff_t>(reached, 0, std::max<std::ptrdiff_t>(last, 0)));
}

// Returns the state of the pets; a new day resets its counts.
Msg::L2C_PetInfo& PetsToday(Player& player) {
    auto& info = player.State<Msg::L2C_PetInfo>();
    if (!BeginNextDay(info.UpdataTime)) return info;
    info.CopperCallNum = 0;
    for (const Pet& pet : player.State<Msg::L2C_PetList>().Petdatas) pet->DayLoyalty = 0;
    return info;
}

// Sends how often the player has summoned pets for copper today. Clients ask for this when a day begins.
const On<C2L_PetInfo> sToday([](Player& player, const Msg::C2L_PetInfo&) {
    player.SendMessage<L2C_PetInfo>(PetsToday(player));
});
const On<C2L_PetList> sList([](Player& player, const Msg::C2L_PetList&) {
    PetsToday(player);
    player.SendMessage<L2C_PetList>(player.State<Msg::L2C_PetList>());
});

const On<C2L_PetTeamSet, L2C_PetTeamSet> sSetTeam([](Player& player, const Msg::C2L_PetTeamSet& request) {
    constexpr size_t kPlaces = 3;
    if (request.Pid.size() != kPlaces) Refuse();
    for (const int64_t pet : request.Pid)
        if (pet) Get(player, pet);
    auto& team = player.State<Msg::L2C_PetTeam>();
    team.Pid = request.Pid;
    player.Send<L2C_PetTeamSet>();
    player.SendMessage<L2C_PetTeam>(team);
});

const On<C2L_PetLvUp, L2C_PetLvUp> sLevelUp([](Player& player, const Msg::C2L_PetLvUp& request) {
    const Pet pet = Get(player, request.Pid);
    const auto& row = Need(PetBaseManager::instance().Find(pet->BaseId));
    int64_t worth = 0;
    for (const auto& food : row.ItemExp.items)
        if (food.itemId == Need(request.Cost).ItemId) worth = int64_t{food.ExpNum} * request.Cost->Num;
    if (worth <= 0) Refuse();
    Pay(player, {{request.Cost->ItemId, request.Cost->Num}});
    player.Send<L2C_PetLvUp>();
    int64_t experience = pet->Exp + worth;
    const auto levelOf = [&](int level) { return PetAttributeBaseManager::instance().Find(pet->BaseId, level); };
    const int limit = static_cast<int>(player.State<Msg::CharacterData>().Level);  // pets rise at most to his own level
    while (const auto* level = levelOf(pet->Level)) {
        if (experience < level->exp) break;
        if (pet->Level >= limit || !levelOf(pet->Level + 1)) {
            experience = level->exp - 1;
            break;
        }
        experience -= level->exp;
        ++pet->Level;
    }
    pet->Exp = static_cast<int32_t>(experience);
    Tell(player, Msg::PListType::PetLv, pet);
    Progress(player, Deed::FeedPet);
});

const On<C2L_PetStarUp, L2C_PetStarUp> sStarUp([](Player& player, const Msg::C2L_PetStarUp& request) {
    const Pet pet = Get(player, request.Pid);
    const auto& row = Need(PetStartBaseManager::instance().Find(pet->BaseId, pet->Star));
    Need(PetStartBaseManager::instance().Find(pet->BaseId, pet->Star + 1));
    std::vector<Goods> price;
    int64_t count = 0;
    for (const auto& cost : request.Costs) {
        if (cost->Num < 1 || !std::ranges::count(row.costItem.itemId, cost->ItemId)) Refuse();
        price.push_back({cost->ItemId, cost->Num});
        count += cost->Num;
    }
    if (count != row.Num) Refuse(kTooLittle);
    Pay(player, price);
    ++pet->Star;
    player.Send<L2C_PetStarUp>();
    Tell(player, Msg::PListType::PetStar, pet);
});

const On<C2L_PetEvolve, L2C_PetEvolve> sEvolve([](Player& player, const Msg::C2L_PetEvolve& request) {
    const Pet pet = Get(player, request.Pid);
    const auto& row = Need(PetBaseManager::instance().Find(pet->BaseId));
    const auto& phases = row.evolve.conditions;
    const auto next = static_cast<size_t>(pet->IconIdx) + 1;
    if (next >= phases.size() || pet->Level < phases[next].Lv || pet->Star < phases[next].Star) Refuse();
    ++pet->IconIdx;
    player.Send<L2C_PetEvolve>();
    Tell(player, Msg::PListType::PetEvolve, pet);
    constexpr int kEvolved = 19;
    Announce(player, kEvolved, row.PetName);
});

const On<C2L_PetBreak, L2C_PetBreak> sBreak([](Player& player, const Msg::C2L_PetBreak& request) {
    const Pet pet = Get(player, request.Pid);
    const auto& row = Need(PetBaseManager::instance().Find(pet->BaseId));
    if (pet->IsBreak || row.loyaltyStage.loyalty.empty() || pet->Loyalty < row.loyaltyStage.loyalty.back()) Refuse();
    Pay(player, {{row.breakCost.itemId, row.breakCost.Num}});
    pet->IsBreak = true;
    pet->LoyaltyIdx = StageOf(row, *pet);
    player.Send<L2C_PetBreak>();
    Tell(player, Msg::PListType::PetLoyalty, pet);
});

// ---- Summoning pets, for copper or for whistles

constexpr int kForCopper = 501, kForWhistles = 502;  // rows of DropGroupBase

Goods Draw(int group) {
    const auto& chances = Need(DropGroupBaseManager::instance().Find(group)).CommonItems1.data;
    int luck = Random(1, 10'000);
    for (const auto& one : chances)
        if ((luck -= one.Probability) <= 0) return {one.ItemID, one.Count};
    Refuse();
}

// Returns the pet that a nest, a kind of item, brings to the player; null: the item is no nest.
const PetBase* PetIn(int itemId) {
    constexpr int kCard = 2, kNest = 16;
    const auto* item = ItemBaseManager::instance().Find(itemId);
    const bool isNest = item && item->mainType == kCard && item->subType == kNest;
    return isNest ? PetBaseManager::instance().Find(std::atoi(item->num.c_str())) : nullptr;
}

const On<C2L_PetCall, L2C_PetCall> sCall([](Player& player, const Msg::C2L_PetCall& request, auto& reply) {
    using Type = Msg::PetCallType;
    const bool isForCopper = request.PetCallType == Type::CallCopper1 || request.PetCallType == Type::CallCopper10;
    const bool isTenfold = request.PetCallType == Type::CallCopper10 || request.PetCallType == Type::CallItem10;
    const int calls = isTenfold ? 10 : 1;
    const auto& row = Need(PetCallBaseManager::instance().Find(isForCopper ? 1 : 2));
    auto& today = PetsToday(player);
    reply.PetCallType = request.PetCallType;
    reply.CopperCallNum = today.CopperCallNum;
    if (isForCopper && today.CopperCallNum + calls > row.dayLimit) Refuse(ErrorCode::TmpIsError);
    const auto& price = isTenfold ? row.cost.TenTimes : row.cost.Single;
    Pay(player, {{price.itemId, price.Num}});
    if (isForCopper) reply.CopperCallNum = today.CopperCallNum += calls;
    for (int call = 0; call < calls; ++call) {
        const Goods drawn = Draw(isForCopper ? kForCopper : kForWhistles);
        const PetBase* pet = PetIn(drawn.id);
        if (pet && !Has(player, pet->id)) {
            AddPet(player, pet->id);
            reply.NewPetTag.push_back(static_cast<int>(reply.Oitem.size()));
            reply.Oitem.push_back(std::make_shared<Msg::ItemData>());
            reply.Oitem.back()->Count = 1;
            reply.Oitem.back()->Item = std::make_shared<Msg::Item>();
            reply.Oitem.back()->Item->ItemId = drawn.id;
        } else {
            std::ranges::copy(Give(player, {pet ? Keepsakes(*pet) : drawn}), std::back_inserter(reply.Oitem));
        }
    }
});

}  // namespace

Received AddPet(Player& player, int kind) {
    const auto* row = PetBaseManager::instance().Find(kind);
    if (!row) return {};
    if (Has(player, kind)) return Give(player, {Keepsakes(*row)});
    auto& list = player.State<Msg::L2C_PetList>();
    int64_t last = 0;
    for (const Pet& pet : list.Petdatas) last = std::max(last, pet->Pid);
    list.Petdatas.push_back(NewPet(*row, last + 1));
    player.Send<L2C_PetListUpdate>([&](auto& update) {
        update.Pltype = Msg::PListType::PetAdd;
        update.Pid = last + 1;
        update.PetData = list.Petdatas.back();
    });
    return {};
}

void RaisePetLoyalty(Player& player) {
    constexpr int kForEach = 5;
    PetsToday(player);
    for (const int64_t id : player.State<Msg::L2C_PetTeam>().Pid) {
        const Pet pet = Find(player.State<Msg::L2C_PetList>().Petdatas, &Msg::PetData::Pid, id);
        const auto* row = pet ? PetBaseManager::instance().Find(pet->BaseId) : nullptr;
        if (!row || row->loyaltyStage.loyalty.empty()) continue;
        const int most = std::min(row->loyaltyLimit - pet->DayLoyalty, row->loyaltyStage.loyalty.back() - pet->Loyalty);
        const int gain = std::clamp(most, 0, kForEach);
        pet->DayLoyalty += gain;
        pet->Loyalty += gain;
        pet->LoyaltyIdx = StageOf(*row, *pet);
        Tell(player, Msg::PListType::PetLoyalty, pet);
    }
}

}  // namespace practice
