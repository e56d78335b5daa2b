// Module 21: followers.
#include "tables/catalogue/Followers.h"
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Companions.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Neighbours.h"
#include "practice/Notices.h"
#include "practice/Pieces.h"
#include "practice/Sales.h"
#include "practice/Tasks.h"
#include "practice/Training.h"
#include "protocol/BagCommands.h"
#include "protocol/Retinue.h"
#include "protocol/RetinueCommands.h"
#include "protocol/TransferCommands.h"
#include "protocol/Units.h"
#include "rules/Breakthrough.h"
#include "rules/Inheritance.h"
#include "rules/ItemPairs.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Units.h"

namespace practice {

namespace {

using Follower = std::shared_ptr<Msg::RetinueData>;
using Msg::RListType;

constexpr int kCharacter = 1;  // the number that stands for the character in line-ups
constexpr size_t kTeam = 4;
constexpr int kKeepsakes = 10;
constexpr uint32_t kFirstLimit = 60;

// Changes a follower's own attributes by his traits. A trait for the least attack changes the greatest attack, too.
void AddTraits(Msg::UnitAttr& own, const std::vector<std::shared_ptr<Msg::RetinueCharacter>>& traits) {
    constexpr int kGreatestAttack = 3;
    const Msg::UnitAttr before = own;
    for (const auto& trait : traits)
        if (const auto* row = RetinueCharacterBaseManager::instance().Find(trait->Cid))
            for (const auto& change : row->Attri.attribute)
                if (change.type != kGreatestAttack) AddLine(own, before, change.type, change.num, true);
}

void AddWeapon(Msg::UnitAttr& all, const Msg::RetinueWeapon& weapon) {
    const auto* row = RetinueWeaponUpgradeBaseManager::instance().Find(static_cast<int>(weapon.RetinueId),
                                                                       static_cast<int>(weapon.Level));
    if (row)
        for (const auto& gain : row->basisAttribute.attributes) AddLine(all, all, gain.AttriType, gain.Number, false);
    for (const auto& rolled : weapon.ExtraAttr) AddLine(all, all, rolled->Id, rolled->Value, false);
}

// Computes a follower's attributes from level, stars, traits, weapon and equipment.
void ComputeAttributes(Msg::RetinueData& follower) {
    const int unit = static_cast<int>(follower.RetinueId);
    const auto* row = RetinueAttributeBaseManager::instance().Find(unit, static_cast<int>(follower.Level));
    if (!row) return;
    constexpr uint32_t kCritDamage = 15'000;  // every follower has at least this much
    const auto own = Attributes(*row);
    own->CritDamage = std::max(own->CritDamage, kCritDamage);
    if (const auto* star = RetinueStarBaseManager::instance().Find(unit, static_cast<int>(follower.Star)))
        for (const auto& gain : star->Attri.attribute)
            if (gain.IsInteger) AddLine(*own, *own, gain.Type, gain.Num, false);
    AddTraits(*own, follower.Character);
    own->Pressure = follower.UnitAttr ? follower.UnitAttr->Pressure : 0;
    follower.UnitAttr = std::make_shared<Msg::UnitAttr>(*own);
    AddWorn(*follower.UnitAttr, *own, follower.Slot);
    if (follower.Weapon) AddWeapon(*follower.UnitAttr, *follower.Weapon);
    follower.UnitAttr->Hp = follower.UnitAttr->MaxHp;
    follower.FightVal = FightValue(*follower.UnitAttr);
}

using Traits = std::vector<std::shared_ptr<Msg::RetinueCharacter>>;

// Adds and returns the trait slots newly unlocked. Initial slots hold a trait; slots for levels and stars are empty.
Traits OpenTraits(Msg::RetinueData& follower) {
    const auto& row = Need(RetinueBaseManager::instance().Find(follower.RetinueId));
    const auto* star = RetinueStarBaseManager::instance().Find(row.unitId, static_cast<int>(follower.Star));
    Traits opened;
    int place = 0;
    const auto open = [&](bool isDue, int trait = 0) {
        const int slot = place++;
        if (!isDue || Find(follower.Character, &Msg::RetinueCharacter::Idx, slot)) return;
        Msg::RetinueCharacter& added = Add(opened);
        added.Idx = slot;
        added.Cid = trait;
        added.IsLimit = trait != 0;
    };
    for (const int trait : row.InitialCharacter.CharacterId) open(true, trait);
    for (const int level : row.LvCharacter.CharacterId) open(static_cast<int>(follower.Level) >= level);
    open(star && star->StarExp.Star >= row.StarCharacer);
    std::ranges::copy(opened, std::back_inserter(follower.Character));
    return opened;
}

constexpr int kFirstLevel = 1;

Follower NewFollower(const RetinueBase& row, int64_t id, int level = kFirstLevel) {
    auto follower = std::make_shared<Msg::RetinueData>();
    follower->RId = id;
    follower->RetinueId = static_cast<uint32_t>(row.unitId);
    follower->Level = static_cast<uint32_t>(level);
    follower->Star = 1;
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
    OpenTraits(*follower);
    ComputeAttributes(*follower);
    return follower;
}

// Returns a new follower's number, unique among all players: their followers meet in duels.
int64_t NextId(const Player& player, const Msg::L2C_RetinueListInfo& list) {
    constexpr int64_t kMost = 100'000;
    int64_t last = player.id * kMost;
    for (const Follower& follower : list.RetinueList) last = std::max(last, follower->RId);
    return last + 1;
}

// Everybody begins with three followers. Those of neighbours have two thirds of their master's level.
const InitialState<Msg::L2C_RetinueListInfo> sFollowers([](Player& player, Msg::L2C_RetinueListInfo& list) {
    const auto& rows = RetinueBaseManager::instance().Rows();
    const auto* neighbour = FindNeighbour(player.id);
    const int level = neighbour ? std::max(neighbour->level * 2 / 3, kFirstLevel) : kFirstLevel;
    for (size_t index = 0; index < std::min<size_t>(rows.size(), 3); ++index)
        list.RetinueList.push_back(NewFollower(rows[index], NextId(player, list), level));
});

const InitialState<Msg::L2C_RetinueTeam> sTeam([](Player& player, Msg::L2C_RetinueTeam& team) {
    team.RIds = {kCharacter};
    auto& list = player.State<Msg::L2C_RetinueListInfo>();
    for (const Follower& follower : list.RetinueList) team.RIds.push_back(follower->RId);
    team.RIds.resize(kTeam);
});

Msg::RetinueData& Get(Player& player, int64_t id) {
    return Need(Find(player.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, id));
}

// Tells the player of one kind of change to a follower: the client takes only one kind at a time.
void Tell(Player& player, RListType what, const Msg::RetinueData& follower,
          const std::function<void(Msg::L2C_RetinueListUpdate&)>& fill) {
    player.Send<L2C_RetinueListUpdateCommand>([&](auto& update) {
        update.Rltype = what;
        update.RId = follower.RId;
        fill(update);
    });
}
void TellAttributes(Player& player, Msg::RetinueData& follower) {
    ComputeAttributes(follower);
    Tell(player, RListType::UpdateAttr, follower, [&](auto& update) {
        update.UnitAttr = follower.UnitAttr;
        update.FightVal = follower.FightVal;
        update.BufferInfo = follower.BufferInfo;
    });
}

void TellTraits(Player& player, Msg::RetinueData& follower, const Traits& traits) {
    if (traits.empty()) return;
    Tell(player, RListType::UpdateCharacter, follower, [&](auto& update) { update.Character = traits; });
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
    const auto& followers = player.State<Msg::L2C_RetinueListInfo>().RetinueList;
    if (std::ranges::count(followers, static_cast<uint32_t>(request.RetinueId),
                           [](const auto& one) { return one->RetinueId; }))
        Refuse();
    Pay(player, {{row.compoundItem.ID, row.compoundItem.Num}});
    HireFollower(player, request.RetinueId);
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

// Returns the follower's highest level, at most the player's own.
uint32_t LevelLimit(Player& player, const Msg::RetinueData& follower) {
    return std::min(follower.LvLimit, static_cast<uint32_t>(player.Character().Level));
}

const On<C2L_RetinueLvUpCommand, L2C_RetinueListUpdateCommand> sLevelUp([](Player& player,
                                                                           const Msg::C2L_RetinueLvUp& request) {
    Msg::RetinueData& follower = Get(player, request.RId);
    const auto& books = Need(RetinueBaseManager::instance().Find(follower.RetinueId)).UseItem.material;
    const auto book = std::ranges::find(books, request.ItemId, &RetinueBase::Materials::ID);
    if (book == books.end() || request.Num < 1 || follower.Level >= LevelLimit(player, follower)) Refuse();
    Pay(player, {{request.ItemId, request.Num}});
    AddFollowerExperience(player, follower, int64_t{book->Num} * request.Num);
});

// Raises a follower's level limit by one, up to the player's own limit.
const On<C2L_RetinueBreachCommand, L2C_RetinueBreachCommand> sBreach([](Player& player,
                                                                        const Msg::C2L_RetinueBreach& request,
                                                                        auto& reply) {
    Msg::RetinueData& follower = Get(player, request.RId);
    const int limit = static_cast<int>(follower.LvLimit), mastersLimit = player.State<Msg::L2C_TransferInfo>().LimitLv;
    const auto& price = Need(VurHotfixRunTime::BreakthroughCost(
        Need(RetinueBaseManager::instance().Find(follower.RetinueId)), limit, mastersLimit));
    if (limit >= mastersLimit) Refuse();
    Pay(player, {{price.ID, price.Num}});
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
    TellTraits(player, follower, OpenTraits(follower));
    TellAttributes(player, follower);
});

// ---- The equipment that followers wear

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
        Msg::RetinueData& follower = Get(player, request.RId);
        const auto item = Need(Find(follower.Slot, &Msg::Slot::Index, request.SrcIdx)).Item;
        if (Bag(player, Msg::BagTag::Box).Add(item, 1) > 0) Refuse(ErrorCode::PackIsFull);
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

// Rolls as many extra attributes as the weapon's quality allows: all anew, or only the missing ones.
void RollWeapon(Msg::RetinueWeapon& weapon, const RetinueWeaponUpgradeBase& row, bool isAnew) {
    using Type = Msg::EAttributeType;
    constexpr int kMost = 5;  // an attribute's highest value, as a multiple of that in kKinds
    constexpr std::pair<Type, int> kKinds[]{
        {Type::MaxHp, 20}, {Type::Defense, 1}, {Type::Crit, 100}, {Type::Agility, 1}};
    if (isAnew) weapon.ExtraAttr.clear();
    std::vector<std::pair<Type, int>> kinds;
    for (const auto& kind : kKinds)
        if (!Find(weapon.ExtraAttr, &Msg::WeaponAttr::Id, static_cast<int>(kind.first))) kinds.push_back(kind);
    while (static_cast<int>(weapon.ExtraAttr.size()) < row.Quality - 1 && !kinds.empty()) {
        const auto kind = kinds.begin() + Random(0, static_cast<int>(kinds.size()) - 1);
        Msg::WeaponAttr& attribute = Add(weapon.ExtraAttr);
        attribute.Id = static_cast<int>(kind->first);
        attribute.Value = kind->second * Random(1, kMost);
        kinds.erase(kind);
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
        RollWeapon(*follower.Weapon, next, false);
        reply.Weapon = follower.Weapon;
        TellAttributes(player, follower);
    });

const On<C2L_RetinueWeaponResetAttrCommand, L2C_RetinueWeaponResetAttrCommand> sReforge(
    [](Player& player, const Msg::C2L_RetinueWeaponResetAttr& request, auto& reply) {
        Msg::RetinueData& follower = Get(player, request.RId);
        const auto& row = Need(RetinueWeaponUpgradeBaseManager::instance().Find(
            static_cast<int>(follower.RetinueId), static_cast<int>(follower.Weapon->Level)));
        if (follower.Weapon->ExtraAttr.empty()) Refuse();
        Pay(player, {{row.item2.ItemId, row.item2.Num}});
        RollWeapon(*follower.Weapon, row, true);
        reply.Weapon = follower.Weapon;
        TellAttributes(player, follower);
    });

// Draws a trait that the follower does not have yet.
int NewTrait(const Msg::RetinueData& follower) {
    constexpr int kLearnt = 2;
    std::vector<int> others;
    for (const auto& one : RetinueCharacterBaseManager::instance().Rows())
        if (one.type == kLearnt && !Find(follower.Character, &Msg::RetinueCharacter::Cid, one.id))
            others.push_back(one.id);
    if (others.empty()) Refuse();
    return others[Random(0, static_cast<int>(others.size()) - 1)];
}

// Fills an empty trait slot, or replaces all traits but the initial and the locked ones. Locked ones raise the price.
const On<C2L_RetinueCharacterChangeCommand, L2C_RetinueCharacterChangeCommand> sChangeTrait(
    [](Player& player, const Msg::C2L_RetinueCharacterChange& request, auto& reply) {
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
        Traits changed{trait};
        if (trait->Cid) {
            changed.clear();
            std::ranges::copy_if(follower.Character, std::back_inserter(changed),
                                 [](const auto& one) { return one->Cid && !one->IsLock && !one->IsLimit; });
        }
        for (const auto& one : changed) one->Cid = NewTrait(follower);
        reply.Cid = trait->Cid;
        TellTraits(player, follower, changed);
        TellAttributes(player, follower);
    });

const On<C2L_RetinueCharacterLockCommand, L2C_RetinueCharacterLockCommand> sLockTrait(
    [](Player& player, const Msg::C2L_RetinueCharacterLock& request, auto&) {
        Msg::RetinueData& follower = Get(player, request.RId);
        const auto trait = Find(follower.Character, &Msg::RetinueCharacter::Idx, request.Idx);
        if (!Need(trait).Cid || trait->IsLimit) Refuse();
        trait->IsLock = request.Lock;
        TellTraits(player, follower, {trait});
    });

// ---- Experience, and passing it on

void AddExperience(Msg::RetinueData& follower, int64_t experience, uint32_t limit) {
    experience += follower.Exp;
    while (const auto* level = RetinueAttributeBaseManager::instance().Find(static_cast<int>(follower.RetinueId),
                                                                            static_cast<int>(follower.Level))) {
        const bool isAtLimit = follower.Level >= limit;
        if (isAtLimit) experience = std::min<int64_t>(experience, level->Exp);
        if (isAtLimit || experience < level->Exp) break;
        experience -= level->Exp;
        ++follower.Level;
    }
    follower.Exp = static_cast<uint32_t>(experience);
}

// Passes one follower's growth on to another. The giver begins at level 1 again, but keeps stars and traits. Only the
// receiver's own limit counts, not the player's level.
const On<C2L_RetinueInheritCommand, L2C_RetinueInheritCommand> sInherit([](Player& player,
                                                                           const Msg::C2L_RetinueInherit& request,
                                                                           auto& reply) {
    using namespace VurHotfixRunTime::Inheritance;
    Msg::RetinueData &receiver = Get(player, request.RId), &giver = Get(player, request.TId);
    if (giver.Level <= receiver.Level) Refuse();
    const Payment payment = request.Tag == Gold ? Gold : Props;
    const int share = Share(payment, ActiveCards(player));
    const auto price = Price(giver, payment);
    if (!price.id) Refuse();
    Pay(player, {{price.id, price.count}});
    AddExperience(receiver, Experience(giver, share), receiver.LvLimit);
    OpenTraits(receiver);
    std::vector<practice::Goods> returned;
    for (const auto& one : Returned(giver, share)) returned.push_back({one.id, one.count});
    giver.Level = 1;
    giver.Exp = 0;
    giver.Weapon->Level = 0;
    giver.Weapon->ExtraAttr.clear();
    for (const auto& skill : giver.SkillInfo) skill->Level = 1, skill->Exp = 0;
    ComputeAttributes(receiver);
    ComputeAttributes(giver);
    Happen(Moment::Looks, player);
    player.Send<L2C_RetinueListUpdateCommand>([&](auto& update) {
        update.Rltype = RListType::UpdateRetinueData;
        update.RId = receiver.RId;
        const auto& list = player.State<Msg::L2C_RetinueListInfo>().RetinueList;
        for (const int64_t id : {request.RId, request.TId})
            update.RData.push_back(Find(list, &Msg::RetinueData::RId, id));
    });
    reply.Oitem = Give(player, returned);
});

// ---- Invitations: the player chooses one of several followers, which uses the item up

std::vector<int64_t> Invited(int itemId) {
    const auto* item = ItemBaseManager::instance().Find(itemId);
    if (!item) return {};
    // ItemBase::num lists the followers before its "|".
    return VurHotfixRunTime::ParseNumbers(item->num.substr(0, item->num.find('|')));
}

const On<C2L_RetinueChoiceOptCommand, L2C_RetinueChoiceOptCommand> sChoose([](Player& player,
                                                                              const Msg::C2L_RetinueChoiceOpt& request,
                                                                              auto&) {
    const auto units = Invited(request.ItemId);
    if (units.size() < 2 || request.Index < 0 || request.Index >= std::ssize(units)) Refuse();
    Pay(player, {{request.ItemId, 1}});
    const Received keepsakes = HireFollower(player, static_cast<int>(units[static_cast<size_t>(request.Index)]));
    if (!keepsakes.empty()) player.Send<L2C_UseItemObtainItem>([&](auto& reply) { reply.Oitem = keepsakes; });
});

}  // namespace

bool OfferFollowers(Player& player, int itemId) {
    const auto units = Invited(itemId);
    if (units.size() < 2) return false;
    player.Send<L2C_RetinueChoiceWindowCommand>([&](auto& offer) {
        offer.RetinueId.assign(units.begin(), units.end());
        offer.ItemId = itemId;
    });
    return true;
}

void AddFollowerExperience(Player& player, Msg::RetinueData& follower, int64_t experience) {
    const uint32_t before = follower.Level;
    AddExperience(follower, experience, LevelLimit(player, follower));
    Tell(player, RListType::UpdateLv, follower, [&](auto& update) {
        update.Level = follower.Level;
        update.Exp = follower.Exp;
    });
    TellTraits(player, follower, OpenTraits(follower));
    TellAttributes(player, follower);
    if (follower.Level != before) Happen(Moment::Looks, player);
}

void AddCompanionsExperience(Player& player, int64_t experience) {
    if (experience <= 0) return;
    for (const int64_t id : player.State<Msg::L2C_RetinueTeam>().RIds)
        if (const auto one = Find(player.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, id))
            AddFollowerExperience(player, *one, experience);
}

void FollowerFeels(Player& player, Msg::RetinueData& follower, uint32_t pressure, int breakdown) {
    int& state = follower.BufferInfo->BufferId;
    if (!follower.UnitAttr || (follower.UnitAttr->Pressure == pressure && state == breakdown)) return;
    follower.UnitAttr->Pressure = pressure;
    state = IsCalm(*follower.UnitAttr) ? 0 : breakdown;
    TellAttributes(player, follower);
}

void FollowerWears(Player& player, Msg::RetinueData& follower, const std::shared_ptr<Msg::Slot>& slot) {
    Tell(player, RListType::UpdateEquip, follower, [&](auto& update) {
        update.SrcIdx = slot->Index;
        update.Slot = slot;
    });
    TellAttributes(player, follower);
}

Received AddFollower(Player& player, int unit) {
    const auto* row = RetinueBaseManager::instance().Find(unit);
    if (!row) return {};
    auto& list = player.State<Msg::L2C_RetinueListInfo>();
    const auto same = [unit](const Follower& follower) { return static_cast<int>(follower->RetinueId) == unit; };
    if (std::ranges::any_of(list.RetinueList, same)) return Give(player, {{row->compoundItem.ID, kKeepsakes}});
    list.RetinueList.push_back(NewFollower(*row, NextId(player, list)));
    TellNew(player, list.RetinueList.back());
    constexpr int kJoined = 3;
    if (const auto* who = UnitBaseManager::instance().Find(unit)) Announce(player, kJoined, who->Name);
    Progress(player, Deed::GainFollower);
    return {};
}

Received HireFollower(Player& player, int unit) {
    Received keepsakes = AddFollower(player, unit);
    if (keepsakes.empty()) Progress(player, Deed::Hire);
    return keepsakes;
}

}  // namespace practice
