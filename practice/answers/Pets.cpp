// Module 50: pets.
#include "tables/catalogue/Pets.h"
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Companions.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Tasks.h"
#include "protocol/PetCommands.h"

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

const AtFirst<Msg::L2C_PetList> sPets([](Player&, Msg::L2C_PetList& list) {
    const auto& rows = PetBaseManager::instance().Rows();
    for (size_t index = 0; index < std::min<size_t>(rows.size(), 2); ++index)
        list.Petdatas.push_back(NewPet(rows[index], static_cast<int64_t>(index) + 1));
});
const AtFirst<Msg::L2C_PetInfo> sInfo([](Player&, Msg::L2C_PetInfo& info) { info.UpdataTime = NextMidnight(); });
const AtFirst<Msg::L2C_PetTeam> sTeam([](Player& player, Msg::L2C_PetTeam& team) {
    auto& list = player.State<Msg::L2C_PetList>();
    team.Pid = {list.Petdatas.empty() ? 0 : list.Petdatas.front()->Pid, 0, 0};
});

const On<C2L_PetTeamSet> sSetTeam([](Player& player, const Msg::C2L_PetTeamSet& request) {
    auto& team = player.State<Msg::L2C_PetTeam>();
    team.Pid = request.Pid;
    player.Send<L2C_PetTeamSet>();
});

const On<C2L_PetLvUp, L2C_PetLvUp> sLevelUp([](Player& player, const Msg::C2L_PetLvUp& request) {
    const Pet pet = Find(player.State<Msg::L2C_PetList>().Petdatas, &Msg::PetData::Pid, request.Pid);
    const auto& row = Need(PetBaseManager::instance().Find(Need(pet).BaseId));
    int64_t worth = 0;
    for (const auto& food : row.ItemExp.items)
        if (food.itemId == Need(request.Cost).ItemId) worth = int64_t{food.ExpNum} * request.Cost->Num;
    if (worth <= 0) Refuse();
    Pay(player, {{request.Cost->ItemId, request.Cost->Num}});
    player.Send<L2C_PetLvUp>();
    int64_t experience = pet->Exp + worth;
    for (const auto* level = PetAttributeBaseManager::instance().Find(pet->BaseId, pet->Level);
         level && experience >= level->exp; level = PetAttributeBaseManager::instance().Find(pet->BaseId, pet->Level)) {
        if (!PetAttributeBaseManager::instance().Find(pet->BaseId, pet->Level + 1)) break;
        experience -= level->exp;
        ++pet->Level;
    }
    pet->Exp = static_cast<int32_t>(experience);
    player.Send<L2C_PetListUpdate>([&](auto& update) {
        update.Pltype = Msg::PListType::PetLv;
        update.Pid = pet->Pid;
        update.Level = pet->Level;
        update.Exp = pet->Exp;
    });
    Progress(player, Deed::FeedPet);
});

Pet Get(Player& player, int64_t id) {
    const Pet pet = Find(player.State<Msg::L2C_PetList>().Petdatas, &Msg::PetData::Pid, id);
    Need(pet);
    return pet;
}

// After the answer, which only starts effects.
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
    const auto& phases = Need(PetBaseManager::instance().Find(pet->BaseId)).evolve.conditions;
    const auto next = static_cast<size_t>(pet->IconIdx) + 1;
    if (next >= phases.size() || pet->Level < phases[next].Lv || pet->Star < phases[next].Star) Refuse();
    ++pet->IconIdx;
    player.Send<L2C_PetEvolve>();
    Tell(player, Msg::PListType::PetEvolve, pet);
});

const On<C2L_PetBreak, L2C_PetBreak> sBreak([](Player& player, const Msg::C2L_PetBreak& request) {
    const Pet pet = Get(player, request.Pid);
    if (pet->IsBreak) Refuse();
    const auto& price = Need(PetBaseManager::instance().Find(pet->BaseId)).breakCost;
    Pay(player, {{price.itemId, price.Num}});
    pet->IsBreak = true;
    player.Send<L2C_PetBreak>();
    Tell(player, Msg::PListType::PetLoyalty, pet);
});

// ---- Calling: mostly food, now and then keepsakes of some pet

Goods Called(bool isItemCall) {
    const int luck = Random(1, 100) + (isItemCall ? 20 : 0);
    if (luck <= 60) return {105001, Random(1, 5)};
    if (luck <= 85) return {105002, Random(1, 3)};
    const auto& pets = PetBaseManager::instance().Rows();
    const PetBase& pet = pets[Random(0, static_cast<int>(pets.size()) - 1)];
    return {Need(PetStartBaseManager::instance().Find(pet.id, pet.initStar)).costItem.itemId.at(0), Random(1, 5)};
}

const On<C2L_PetCall, L2C_PetCall> sCall([](Player& player, const Msg::C2L_PetCall& request, auto& reply) {
    using Type = Msg::PetCallType;
    const bool isItemCall = request.PetCallType == Type::CallItem1 || request.PetCallType == Type::CallItem10;
    const bool isTenfold = request.PetCallType == Type::CallCopper10 || request.PetCallType == Type::CallItem10;
    const int calls = isTenfold ? 10 : 1;
    const auto& row = Need(PetCallBaseManager::instance().Find(isItemCall ? 2 : 1));
    auto& info = player.State<Msg::L2C_PetInfo>();
    if (info.UpdataTime <= Now()) {
        info.CopperCallNum = 0;
        info.UpdataTime = NextMidnight();
    }
    reply.PetCallType = request.PetCallType;
    reply.CopperCallNum = info.CopperCallNum;
    if (!isItemCall && info.CopperCallNum + calls > row.dayLimit) Refuse();
    const auto& price = isTenfold ? row.cost.TenTimes : row.cost.Single;
    Pay(player, {{price.itemId, price.Num}});
    if (!isItemCall) reply.CopperCallNum = info.CopperCallNum += calls;
    std::vector<Goods> goods;
    for (int call = 0; call < calls; ++call) goods.push_back(Called(isItemCall));
    reply.Oitem = Give(player, goods);
});

}  // namespace

void AddPet(Player& player, int kind) {
    const auto* row = PetBaseManager::instance().Find(kind);
    if (!row) return;
    auto& list = player.State<Msg::L2C_PetList>();
    if (std::ranges::any_of(list.Petdatas, [kind](const Pet& pet) { return pet->BaseId == kind; })) {
        const auto* star = PetStartBaseManager::instance().Find(kind, row->initStar);
        if (star && !star->costItem.itemId.empty()) Give(player, {{star->costItem.itemId.front(), kKeepsakes}});
        return;
    }
    int64_t last = 0;
    for (const Pet& pet : list.Petdatas) last = std::max(last, pet->Pid);
    list.Petdatas.push_back(NewPet(*row, last + 1));
    player.Send<L2C_PetListUpdate>([&](auto& update) {
        update.Pltype = Msg::PListType::PetAdd;
        update.Pid = last + 1;
        update.PetData = list.Petdatas.back();
    });
}

}  // namespace practice
