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
