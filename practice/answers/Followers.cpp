// Module 21: followers.
#include "tables/catalogue/Followers.h"
#include "battle/fight/UnitAttributeHelper.h"
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Companions.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Pieces.h"
#include "practice/Tasks.h"
#include "practice/Training.h"
#include "protocol/Retinue.h"
#include "protocol/RetinueCommands.h"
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

// What its level, its stars and what it wears make of it.
void Grow(Msg::RetinueData& follower) {
    using VurHotfixRunTime::UnitAttributeHelper;
    const int unit = static_cast<int>(follower.RetinueId);
    const auto* row = RetinueAttributeBaseManager::instance().Find(unit, static_cast<int>(follower.Level));
    if (!row) return;
    const auto own = Attributes(*row);
    if (const auto* star = RetinueStarBaseManager::instance().Find(unit, static_cast<int>(follower.Star)))
        for (const auto& gain : star->Attri.attribute) {
            const auto type = static_cast<Msg::EAttributeType>(gain.Type);
            if (gain.IsInteger)
                UnitAttributeHelper::SetAttrib(*own, type, UnitAttributeHelper::GetAttrib(*own, type) + gain.Num);
        }
    follower.UnitAttr = std::make_shared<Msg::UnitAttr>(*own);
    AddWorn(*follower.UnitAttr, *own, follower.Slot);
    follower.UnitAttr->Hp = follower.UnitAttr->MaxHp;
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

Msg::RetinueData& Get(Player& player, int64_t id) {
    return Need(Find(player.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, id));
}

// The client takes one kind of news at a time.
void Tell(Player& player, RListType what, const Msg::RetinueData& follower,
          const std::function<void(Msg::L2C_RetinueListUpdate&)>& fill) {
    player.Send<L2C_RetinueListUpdateCommand>([&](auto& update) {
        update.Rltype = what;
        update.RId = follower.RId;
        fill(update);
    });
}
void TellAttributes(Player& player, Msg::RetinueData& follower) {
    Grow(follower);
    Tell(player, RListType::UpdateAttr, follower, [&](auto& update) {
        update.UnitAttr = follower.UnitAttr;
        update.FightVal = follower.FightVal;
        update.BufferInfo = follower.BufferInfo;
    });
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
    const bool isKnown = std::ranges::all_of(request.RIds, [&](int64_t id) {
        return id == 0 || id == kCharacter || Find(list.RetinueList, &Msg::RetinueData::RId, id) != nullptr;
    });
    if (isKnown && request.RIds.size() == kTeam) team.RIds = request.RIds;
    player.SendMessage<L2C_RetinueTeamCommand>(team);
});

const On<C2L_RetinueLvUpCommand, L2C_RetinueListUpdateCommand> sLevelUp([](Player& player,
                                                                           const Msg::C2L_RetinueLvUp& request) {
    Msg::RetinueData& follower = Get(player, request.RId);
    const auto& books = Need(RetinueBaseManager::instance().Find(follower.RetinueId)).UseItem.material;
    const auto book = std::ranges::find(books, request.ItemId, &RetinueBase::Materials::ID);
    if (book == books.end() || request.Num < 1 || follower.Level >= follower.LvLimit) Refuse();
    Pay(player, {{request.ItemId, request.Num}});
    FollowerLearns(player, follower, int64_t{book->Num} * request.Num);
});

// The limit rises level by level; each step has its price.
const On<C2L_RetinueBreachCommand, L2C_RetinueBreachCommand> sBreach([](Player& player,
                                                                        const Msg::C2L_RetinueBreach& request,
                                                                        auto& reply) {
    Msg::RetinueData& follower = Get(player, request.RId);
    const auto& prices = Need(RetinueBaseManager::instance().Find(follower.RetinueId)).BreakthroughCost.material;
    const size_t step = follower.LvLimit - kFirstLimit + 1;
    if (step >= prices.size() || follower.Level < follower.LvLimit) Refuse();
    Pay(player, {{prices[step].ID, prices[step].Num}});
    reply.RId = request.RId;
    reply.LvLimit = ++follower.LvLimit;
});

const On<C2L_RetinueStarUpCommand, L2C_RetinueListUpdateCommand> sStarUp([](Player& player,
                                                                            const Msg::C2L_RetinueStarUp& request) {
    Msg::RetinueData& follower = Get(player, request.RId);
    const int unit = static_cast<int>(follower.RetinueId), star = static_cast<int>(follower.Star);
    Need(RetinueStarBaseManager::instance().Find(unit, star + 1));
    std::vector<Goods> price;
    for (const auto& cost : Need(RetinueStarBaseManager::instance().Find(unit, star)).item.material)
        price.push_back({cost.ID, cost.Num});
    Pay(player, price);
    ++follower.Star;
    Tell(player, RListType::UpdateStar, follower, [&](auto& update) { update.Star = follower.Star; });
    TellAttributes(player, follower);
});

// ---- Equipment

const On<C2L_RetinueTakeOnEquipCommand, L2C_RetinueListUpdateCommand> sTakeOn(
    [](Player& player, const Msg::C2L_RetinueTakeOnEquip& request) {
        Msg::RetinueData& follower = Get(player, request.RId);
        const int part = FitOf(*Need(Bag(player, Msg::BagTag::Box).At(request.SrcIdx)).Item).part;
        auto slot = Find(follower.Slot, &Msg::Slot::Index, part);
        PutOn(player, request.SrcIdx, static_cast<int>(follower.Level), true, request.IsInherit, slot);
        Remove(follower.Slot, &Msg::Slot::Index, part);
        follower.Slot.push_back(slot);
        FollowerWears(player, follower, slot);
    });

const On<C2L_RetinueTakeOffEquipCommand, L2C_RetinueListUpdateCommand> sTakeOff(
    [](Player& player, const Msg::C2L_RetinueTakeOffEquip& request) {
        constexpr int kPackIsFull = 10001;
        Msg::RetinueData& follower = Get(player, request.RId);
        const auto item = Need(Find(follower.Slot, &Msg::Slot::Index, request.SrcIdx)).Item;
        if (Bag(player, Msg::BagTag::Box).Add(item, 1) > 0) Refuse(kPackIsFull);
        Remove(follower.Slot, &Msg::Slot::Index, request.SrcIdx);
        const auto bare = std::make_shared<Msg::Slot>();
        bare->Index = request.SrcIdx;
        FollowerWears(player, follower, bare);
    });

// ---- Skills, weapons and traits

const On<C2L_RetinueSkillTrainingCommand, L2C_RetinueSkillTrainingCommand> sTrain(
    [](Player& player, const Msg::C2L_RetinueSkillTraining& request, auto& reply) {
        Msg::RetinueData& follower = Get(player, request.RId);
        Msg::SkillData& skill = Need(Find(follower.SkillInfo, &Msg::SkillData::SkillId, request.SkillId));
        Train(player, skill, static_cast<int>(follower.Level));
        reply.RId = request.RId;
        reply.SkillId = request.SkillId;
        reply.Level = skill.Level;
        reply.Exp = skill.Exp;
    });

void RollWeapon(Msg::RetinueWeapon& weapon) {
    constexpr int kLines = 2;
    weapon.ExtraAttr.clear();
    for (int line = 0; line < kLines; ++line) {
        using Type = Msg::EAttributeType;
        Msg::WeaponAttr& attribute = Add(weapon.ExtraAttr);
        attribute.Id = static_cast<int>(line ? Type::Defense : Type::MaxHp);
        attribute.Value = 100 * Random(1, 10);
        attribute.Tag = 1;
    }
}

const On<C2L_RetinueWeaponLvUpCommand, L2C_RetinueWeaponLvUpCommand> sForge(
    [](Player& player, const Msg::C2L_RetinueWeaponLvUp& request, auto& reply) {
        Msg::RetinueData& follower = Get(player, request.RId);
        const int unit = static_cast<int>(follower.RetinueId), level = static_cast<int>(follower.Weapon->Level);
        const auto& row = Need(RetinueWeaponUpgradeBaseManager::instance().Find(unit, level));
        const auto& next = Need(RetinueWeaponUpgradeBaseManager::instance().Find(unit, level + 1));
        if (next.levelLimt > static_cast<int>(follower.Level)) Refuse();
        Pay(player, {{row.item1.ItemId, row.item1.Num}});
        ++follower.Weapon->Level;
        if (follower.Weapon->ExtraAttr.empty()) RollWeapon(*follower.Weapon);
        reply.Weapon = follower.Weapon;
    });

const On<C2L_RetinueWeaponResetAttrCommand, L2C_RetinueWeaponResetAttrCommand> sReforge(
    [](Player& player, const Msg::C2L_RetinueWeaponResetAttr& request, auto& reply) {
        Msg::RetinueData& follower = Get(player, request.RId);
        const auto& row = Need(RetinueWeaponUpgradeBaseManager::instance().Find(
            static_cast<int>(follower.RetinueId), static_cast<int>(follower.Weapon->Level)));
        Pay(player, {{row.item2.ItemId, row.item2.Num}});
        RollWeapon(*follower.Weapon);
        reply.Weapon = follower.Weapon;
    });

void TellTrait(Player& player, const Msg::RetinueData& follower, const std::shared_ptr<Msg::RetinueCharacter>& trait) {
    Tell(player, RListType::UpdateCharacter, follower, [&](auto& update) { update.Character = {trait}; });
}

// A sleeping trait wakes; one that stands is replaced, and every locked one beside it raises the price.
const On<C2L_RetinueCharacterChangeCommand, L2C_RetinueCharacterChangeCommand> sChangeTrait(
    [](Player& player, const Msg::C2L_RetinueCharacterChange& request, auto& reply) {
        constexpr int kLearnt = 2;
        Msg::RetinueData& follower = Get(player, request.RId);
        const auto& row = Need(RetinueBaseManager::instance().Find(follower.RetinueId));
        const auto trait = Find(follower.Character, &Msg::RetinueCharacter::Idx, request.Idx);
        if (Need(trait).IsLock || trait->IsLimit) Refuse();
        int64_t price = row.AwakeningItem.num;
        const auto& steps = row.RetinueCost.Replace;
        if (trait->Cid && !steps.empty()) {
            const auto locked = static_cast<size_t>(
                std::ranges::count_if(follower.Character, [](const auto& one) { return one->IsLock != 0; }));
            price = steps[std::min(locked, steps.size() - 1)].CostNum;
        }
        Pay(player, {{row.AwakeningItem.itemId, price}});
        std::vector<int> others;
        for (const auto& one : RetinueCharacterBaseManager::instance().Rows())
            if (one.type == kLearnt && !Find(follower.Character, &Msg::RetinueCharacter::Cid, one.id))
                others.push_back(one.id);
        if (others.empty()) Refuse();
        reply.Cid = trait->Cid = others[Random(0, static_cast<int>(others.size()) - 1)];
        TellTrait(player, follower, trait);
    });

const On<C2L_RetinueCharacterLockCommand, L2C_RetinueCharacterLockCommand> sLockTrait(
    [](Player& player, const Msg::C2L_RetinueCharacterLock& request, auto&) {
        Msg::RetinueData& follower = Get(player, request.RId);
        const auto trait = Find(follower.Character, &Msg::RetinueCharacter::Idx, request.Idx);
        if (!Need(trait).Cid) Refuse();
        trait->IsLock = request.Lock;
        TellTrait(player, follower, trait);
    });

}  // namespace

void FollowerLearns(Player& player, Msg::RetinueData& follower, int64_t experience) {
    experience += follower.Exp;
    while (follower.Level < follower.LvLimit) {
        const auto* level = RetinueAttributeBaseManager::instance().Find(static_cast<int>(follower.RetinueId),
                                                                         static_cast<int>(follower.Level));
        if (!level || experience < level->Exp) break;
        experience -= level->Exp;
        ++follower.Level;
    }
    follower.Exp = static_cast<uint32_t>(experience);
    Tell(player, RListType::UpdateLv, follower, [&](auto& update) {
        update.Level = follower.Level;
        update.Exp = follower.Exp;
    });
    TellAttributes(player, follower);
}

void FollowerWears(Player& player, Msg::RetinueData& follower, const std::shared_ptr<Msg::Slot>& slot) {
    Tell(player, RListType::UpdateEquip, follower, [&](auto& update) {
        update.SrcIdx = slot->Index;
        update.Slot = slot;
    });
    TellAttributes(player, follower);
}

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
