// Modules 21 and 40: followers, and the errands they are sent on.
#include "tables/catalogue/Followers.h"
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Companions.h"
#include "practice/Goods.h"
#include "practice/Tasks.h"
#include "protocol/Retinue.h"
#include "protocol/RetinueCommands.h"
#include "protocol/RetinueDispatchCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Skills.h"

namespace practice {

namespace {

using Follower = std::shared_ptr<Msg::RetinueData>;
using Msg::RListType;

constexpr int kCharacter = 1;  // in a line-up the character stands under the number 1
constexpr size_t kTeam = 4;
constexpr int kKeepsakes = 10;
constexpr uint32_t kFirstLimit = 60;

void Grow(Msg::RetinueData& follower) {
    const auto* row = RetinueAttributeBaseManager::instance().Find(static_cast<int>(follower.RetinueId),
                                                                   static_cast<int>(follower.Level));
    if (!row) return;
    follower.UnitAttr = Attributes(*row);
    follower.FightVal = FightValue(*follower.UnitAttr);
}

// Traits stand in the slots that are open from the start; the others sleep.
void AddTraits(Msg::RetinueData& follower, const RetinueBase& row) {
    const size_t slots = row.InitialCharacter.CharacterId.size() + row.LvCharacter.CharacterId.size() + 1;
    for (size_t slot = 0; slot < slots; ++slot) {
        auto trait = std::make_shared<Msg::RetinueCharacter>();
        trait->Idx = static_cast<int>(slot);
        if (slot < row.InitialCharacter.CharacterId.size()) {
            trait->Cid = row.InitialCharacter.CharacterId[slot];
            trait->IsLimit = 1;
        }
        follower.Character.push_back(trait);
    }
}

Follower NewFollower(const RetinueBase& row, int64_t id) {
    auto follower = std::make_shared<Msg::RetinueData>();
    follower->RId = id;
    follower->RetinueId = static_cast<uint32_t>(row.unitId);
    follower->Level = follower->Star = 1;
    follower->LvLimit = kFirstLimit;
    follower->BufferInfo = std::make_shared<Msg::CharacterBuffer>();
    follower->NorAttr = std::make_shared<Msg::NorAttr>();
    follower->Weapon = std::make_shared<Msg::RetinueWeapon>();
    follower->Weapon->RetinueId = follower->RetinueId;
    if (const auto* skills = UnitSkillBaseManager::instance().Find(row.unitId))
        for (const int skill : skills->skillGroup.data) {
            follower->SkillInfo.push_back(std::make_shared<Msg::SkillData>());
            follower->SkillInfo.back()->SkillId = skill;
            follower->SkillInfo.back()->Level = 1;
            follower->SkillInfo.back()->IsOpen = true;
        }
    AddTraits(*follower, row);
    Grow(*follower);
    return follower;
}

int64_t NextId(const Msg::L2C_RetinueListInfo& list) {
    int64_t last = 100;
    for (const Follower& follower : list.RetinueList) last = std::max(last, follower->RId);
    return last + 1;
}

const AtFirst<Msg::L2C_RetinueListInfo> sFollowers([](Player&, Msg::L2C_RetinueListInfo& list) {
    const auto& rows = RetinueBaseManager::instance().Rows();
    for (size_t index = 0; index < std::min<size_t>(rows.size(), 3); ++index)
        list.RetinueList.push_back(NewFollower(rows[index], NextId(list)));
});

const AtFirst<Msg::L2C_RetinueTeam> sTeam([](Player& player, Msg::L2C_RetinueTeam& team) {
    team.RIds = {kCharacter};
    auto& list = player.State<Msg::L2C_RetinueListInfo>();
    for (const Follower& follower : list.RetinueList) team.RIds.push_back(follower->RId);
    team.RIds.resize(kTeam);
});

Follower Find(const Msg::L2C_RetinueListInfo& list, int64_t id) {
    const auto found = std::ranges::find(list.RetinueList, id, [](const Follower& follower) { return follower->RId; });
    return found == list.RetinueList.end() ? nullptr : *found;
}

void TellNew(Player& player, const Follower& follower) {
    player.Send<L2C_RetinueListUpdateCommand>([&](auto& update) {
        update.Rltype = RListType::AddRetinue;
        update.RId = follower->RId;
        update.RetinueData = follower;
    });
}

const On<C2L_RetinueSummonCommand, L2C_RetinueListUpdateCommand> sSummon([](Player& player,
                                                                            const Msg::C2L_RetinueSummon& request) {
    const auto& row = Need(RetinueBaseManager::instance().Find(request.RetinueId));
    Pay(player, {{row.compoundItem.ID, row.compoundItem.Num}});
    AddFollower(player, request.RetinueId);
    Progress(player, Deed::Hire);
});

const On<C2L_RetinueTeamCommand> sSetTeam([](Player& player, const Msg::C2L_RetinueTeam& request) {
    auto& team = player.State<Msg::L2C_RetinueTeam>();
    auto& list = player.State<Msg::L2C_RetinueListInfo>();
    const bool isKnown = std::ranges::all_of(
        request.RIds, [&](int64_t id) { return id == 0 || id == kCharacter || Find(list, id) != nullptr; });
    if (isKnown && request.RIds.size() == kTeam) team.RIds = request.RIds;
    player.SendMessage<L2C_RetinueTeamCommand>(team);
});

const On<C2L_RetinueLvUpCommand, L2C_RetinueListUpdateCommand> sLevelUp([](Player& player,
                                                                           const Msg::C2L_RetinueLvUp& request) {
    auto& list = player.State<Msg::L2C_RetinueListInfo>();
    const Follower follower = Find(list, request.RId);
    const auto* row = follower ? RetinueBaseManager::instance().Find(follower->RetinueId) : nullptr;
    int64_t worth = 0;
    for (const auto& book : row ? row->UseItem.material : std::vector<RetinueBase::Materials>())
        if (book.ID == request.ItemId) worth = book.Num;
    if (!worth || request.Num < 1) Refuse();
    Pay(player, {{request.ItemId, request.Num}});
    int64_t experience = follower->Exp + worth * request.Num;
    while (follower->Level < follower->LvLimit) {
        const auto* level =
            RetinueAttributeBaseManager::instance().Find(row->unitId, static_cast<int>(follower->Level));
        if (!level || experience < level->Exp) break;
        experience -= level->Exp;
        ++follower->Level;
    }
    follower->Exp = static_cast<uint32_t>(experience);
    Grow(*follower);
    player.Send<L2C_RetinueListUpdateCommand>([&](auto& update) {
        update.Rltype = RListType(static_cast<int>(RListType::UpdateLv) | static_cast<int>(RListType::UpdateAttr));
        update.RId = follower->RId;
        update.Level = follower->Level;
        update.Exp = follower->Exp;
        update.UnitAttr = follower->UnitAttr;
        update.FightVal = follower->FightVal;
        update.BufferInfo = follower->BufferInfo;
    });
});

// ---- Errands

const AtFirst<Msg::L2C_RetinueDispatchTask> sErrands([](Player&, Msg::L2C_RetinueDispatchTask& errands) {
    const auto& rows = RetinueDispatchBaseManager::instance().Rows();
    for (size_t index = 0; index < std::min<size_t>(rows.size(), 4); ++index) {
        errands.Task.push_back(std::make_shared<Msg::RetinueDispatchTask>());
        errands.Task.back()->TId = static_cast<int>(rows[index].Key());
    }
    errands.UpdateTime = NextMidnight();
});

}  // namespace

void AddFollower(Player& player, int unit) {
    const auto* row = RetinueBaseManager::instance().Find(unit);
    if (!row) return;
    auto& list = player.State<Msg::L2C_RetinueListInfo>();
    const auto same = [unit](const Follower& follower) { return static_cast<int>(follower->RetinueId) == unit; };
    if (std::ranges::any_of(list.RetinueList, same)) {
        Give(player, {{row->compoundItem.ID, kKeepsakes}});
        return;
    }
    list.RetinueList.push_back(NewFollower(*row, NextId(list)));
    TellNew(player, list.RetinueList.back());
}

}  // namespace practice
