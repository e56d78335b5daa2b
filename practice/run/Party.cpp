/*
 * Builds the units that fight for a player or a room out of the players' stored data. The Team
 * overloads turn each id into a character's or a follower's unit and pass the list through
 * InOrder, which drops the places that gave no unit, numbers the rest and lets the pets add their
 * attributes. LineUp uses the same path to check a chosen line-up. RenewUnits builds fresh units
 * during a run and moves their attributes and levels into the existing ones, so pet bonuses must
 * be added to the fresh units first.
 */
#include "practice/run/Party.h"

#include "practice/Lists.h"
#include "practice/Neighbours.h"
#include "practice/Pieces.h"
#include "practice/Results.h"
#include "practice/Server.h"
#include "protocol/CreateRole.h"
#include "protocol/NewTeam.h"
#include "protocol/Pet.h"
#include "protocol/Retinue.h"
#include "protocol/Skill.h"
#include "protocol/Units.h"
#include "tables/catalogue/Pets.h"
#include "tables/catalogue/Skills.h"

namespace practice {

namespace {

constexpr int kCharacter = 1;  // the number that stands for the character in line-ups
constexpr int kPets = 3;

// Copies the attributes, so that what a run does to the unit leaves the owner's data alone; null
// gives default attributes. The pet places are created here, marked as empty, because AddPets
// fills them by index.
std::shared_ptr<Msg::BattleUnitData> Unit(int64_t id, int kind, int level,
                                          const std::shared_ptr<Msg::UnitAttr>& attributes) {
    auto unit = std::make_shared<Msg::BattleUnitData>();
    unit->Uuid = id;
    unit->UnitId = static_cast<uint32_t>(kind);
    unit->Level = static_cast<uint32_t>(level);
    unit->UnitAttr = attributes ? std::make_shared<Msg::UnitAttr>(*attributes) : std::make_shared<Msg::UnitAttr>();
    unit->NorAttr = std::make_shared<Msg::NorAttr>();
    for (int pet = 0; pet < kPets; ++pet) {
        unit->PetData.push_back(std::make_shared<Msg::BattlePetData>());
        unit->PetData.back()->IsNull = true;
    }
    return unit;
}

// Works on a copy of the skill, since the limits belong to the unit and not to the player's data.
// A level below 1 is looked up as level 1. Without a row, or with a BattleLimit below 1, the
// number of uses in battle is unlimited.
void AddSkill(Msg::BattleUnitData& unit, const Msg::SkillData& skill) {
    const auto* row = SkillAttributeBaseManager::instance().Find(skill.SkillId, std::max(skill.Level, 1));
    auto& own = *unit.Skill.emplace_back(std::make_shared<Msg::SkillData>(skill));
    own.IsNotLimitCount = !row || row->BattleLimit < 1;
    own.InstanceCount = row ? row->InstanceLimit : 0;
}

// Adds those of the character's pets that go with it.
void AddPets(Player& player, Msg::BattleUnitData& unit) {
    const auto& places = player.State<Msg::L2C_PetTeam>().Pid;
    for (size_t place = 0; place < std::min(places.size(), unit.PetData.size()); ++place) {
        const auto& pets = player.State<Msg::L2C_PetList>().Petdatas;
        const auto pet = std::ranges::find(pets, places[place], [](const auto& one) { return one->Pid; });
        // A place whose pet is not in the player's list keeps IsNull, and PetsHelp then passes
        // over it.
        if (pet == pets.end()) continue;
        unit.PetData[place]->IsNull = false;
        unit.PetData[place]->BaseId = (*pet)->BaseId;
        unit.PetData[place]->Level = (*pet)->Level;
        unit.PetData[place]->Star = (*pet)->Star;
        unit.PetData[place]->IconIdx = (*pet)->IconIdx;
        unit.PetData[place]->LoyaltyIdx = (*pet)->LoyaltyIdx;
    }
}

std::shared_ptr<Msg::BattleUnitData> CharacterOf(Player& player) {
    const auto& character = player.Character();
    const auto unit =
        Unit(player.id, static_cast<int>(character.UnitId), static_cast<int>(character.Level), character.UnitAttr);
    unit->Name = character.Name;
    unit->SkinId = character.SkinId;
    unit->OwnerId = player.id;
    if (character.NorAttr) *unit->NorAttr = *character.NorAttr;
    AddPets(player, *unit);
    // The character takes along just the skills in its battle slots, in the order of the slots,
    // whereas FollowerOf takes all that the follower has.
    for (const auto& place : character.SkillInfo->BattleSlot)
        if (const auto skill = Find(character.SkillInfo->SkillInfo, &Msg::SkillData::SkillId, place->SkillId))
            AddSkill(*unit, *skill);
    return unit;
}

// Returns null if the player has no such follower. Callers depend on this: InOrder removes the
// null, LineUp notices the missing unit, and RenewUnits gives up.
std::shared_ptr<Msg::BattleUnitData> FollowerOf(Player& player, int64_t id) {
    const auto follower = Find(player.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, id);
    if (!follower) return nullptr;
    const auto unit =
        Unit(id, static_cast<int>(follower->RetinueId), static_cast<int>(follower->Level), follower->UnitAttr);
    unit->SkinId = follower->SkinId;
    unit->OwnerId = player.id;
    for (const auto& skill : follower->SkillInfo) AddSkill(*unit, *skill);
    return unit;
}

// Returns how much of a pet's talent counts, in hundredths of a percent: more at a higher loyalty.
int TalentShare(const Msg::BattlePetData& pet) {
    constexpr int kAll = 10'000;
    // Starts at the whole and adds the stages from 0 up to and including LoyaltyIdx. With stages
    // of 500 and 700 and a LoyaltyIdx of 1, the share is 10,000 + 500 + 700 = 11,200, so the
    // talent counts 1.12 times.
    int share = kAll;
    if (const auto* row = PetBaseManager::instance().Find(pet.BaseId))
        for (int stage = 0; stage <= pet.LoyaltyIdx && stage < std::ssize(row->loyaltyAttr.number); ++stage)
            share += row->loyaltyAttr.number[static_cast<size_t>(stage)];
    return share;
}

// Adds the attributes that pets give: by their talent to their master alone, by their star skill to the whole team.
void PetsHelp(const Fight::Side& team) {
    // Keeps the attributes from before any pet has helped. Each bonus is worked out against this
    // copy, so the order of the pets does not matter to the base that AddLine receives.
    std::vector<Msg::UnitAttr> own;
    for (const auto& unit : team) own.push_back(*unit->UnitAttr);
    const auto raise = [&](size_t place, int type, int64_t rate) {
        Msg::UnitAttr& attributes = *team[place]->UnitAttr;
        AddLine(attributes, own[place], type, rate, true);
        // Health rises by as much as the maximum has risen, so wounds stay as they are: 80 of 100
        // becomes 100 of 120. Starting from the copy each time keeps earlier rises from being
        // added twice.
        attributes.Hp = own[place].Hp + attributes.MaxHp - own[place].MaxHp;
    };
    for (size_t master = 0; master < team.size(); ++master)
        for (const auto& pet : team[master]->PetData) {
            if (pet->IsNull) continue;
            if (const auto* talent = PetAttributeBaseManager::instance().Find(pet->BaseId, pet->Level))
                for (const auto& line : talent->TalentHalo.Datas)
                    raise(master, line.AttriType, int64_t{line.AttriNum} * TalentShare(*pet) / 10'000);
            if (const auto* star = PetStartBaseManager::instance().Find(pet->BaseId, pet->Star))
                for (const auto& line : star->StarHalo.Halo.Datas)
                    for (size_t place = 0; place < team.size(); ++place) raise(place, line.AttriType, line.AttriNum);
        }
}

// The nulls must go first, because the numbering and PetsHelp dereference every unit. AlignIdx
// therefore runs from 0 without gaps, even if the line-up had empty places.
Fight::Side InOrder(Fight::Side team) {
    std::erase(team, nullptr);
    for (size_t place = 0; place < team.size(); ++place) team[place]->AlignIdx = static_cast<int>(place);
    PetsHelp(team);
    return team;
}

}  // namespace

Fight::Side Team(Player& player) { return Team(player, player.State<Msg::L2C_RetinueTeam>().RIds); }

Fight::Side Team(Player& player, const std::vector<int64_t>& places) {
    Fight::Side team;
    for (const int64_t id : places) {
        const bool isCharacter = id == kCharacter || id == player.id;
        // An empty place, 0, finds no follower and becomes a null that InOrder removes.
        team.push_back(isCharacter ? CharacterOf(player) : FollowerOf(player, id));
        if (isCharacter) team.back()->LeaderFlag = 1;
    }
    return InOrder(std::move(team));
}

std::vector<int64_t> LineUp(Player& player, std::vector<int64_t> places) {
    constexpr size_t kPlaces = 4;
    std::vector<int64_t> members = places;
    std::erase(members, 0);
    // adjacent_find sees equal ids only when they stand side by side, hence the sorting. It is
    // done on a copy, as the chosen order must survive.
    std::ranges::sort(members);
    const bool isTwice = std::ranges::adjacent_find(members) != members.end();
    // Team leaves out ids that it cannot resolve, so a shorter team betrays one: members 1, 7 and
    // 9, with no follower 9, give two units for three ids.
    if (places.size() > kPlaces || isTwice || Team(player, members).size() != members.size()) Refuse();
    // Fills a shorter line-up with 0, the mark of an empty place.
    places.resize(kPlaces);
    return places;
}

// Returns who leads the run: the room's leader, or, if he is a neighbour, the first player in the room.
static int64_t LeaderOf(const Msg::L2C_TeamJudgeInfo& room) {
    if (!FindNeighbour(room.LeaderId)) return room.LeaderId;
    const auto player = std::ranges::find_if(
        room.TeamMember, [](const auto& member) { return member->IsHuman && !FindNeighbour(member->MemberId); });
    // With 0 no member's id should match, and so Team marks nobody as leader.
    return player == room.TeamMember.end() ? 0 : (*player)->MemberId;
}

Fight::Side Team(Server& server, const Msg::L2C_TeamJudgeInfo& room) {
    const int64_t leader = LeaderOf(room);
    Fight::Side team;
    for (const auto& member : room.TeamMember) {
        // Members who are not human are followers of the room's leader, and are looked up with him
        // even when he is a neighbour and LeaderOf names somebody else for the flag.
        team.push_back(member->IsHuman ? CharacterOf(server.PlayerOf(member->MemberId))
                                       : FollowerOf(server.PlayerOf(room.LeaderId), member->MemberId));
        if (team.back()) team.back()->LeaderFlag = member->MemberId == leader;
    }
    return InOrder(std::move(team));
}

// Works in two passes. The first builds all new units and returns false, with the team untouched,
// if an owner no longer has one of the followers. The second changes the team's units in place, so
// other holders of these units see the new values.
bool RenewUnits(Server& server, Fight::Side& team) {
    Fight::Side now;
    for (const auto& unit : team) {
        Player& owner = server.PlayerOf(unit->OwnerId);
        now.push_back(unit->Uuid == unit->OwnerId ? CharacterOf(owner) : FollowerOf(owner, unit->Uuid));
        if (!now.back()) return false;
    }
    PetsHelp(now);
    bool hasRisen = false;
    for (size_t place = 0; place < team.size(); ++place) {
        const auto before = std::exchange(team[place]->UnitAttr, now[place]->UnitAttr);
        Msg::UnitAttr& after = *team[place]->UnitAttr;
        // A higher maximum heals by the difference, a lower one merely caps: 60 of 100 becomes 80
        // of 120, but 50 of 50.
        after.Hp = before->Hp + (after.MaxHp > before->MaxHp ? after.MaxHp - before->MaxHp : 0);
        after.Hp = std::min(after.Hp, after.MaxHp);
        after.Pressure = before->Pressure;
        after.Satiation = before->Satiation;
        // exchange returns the old level, so the comparison is between old and new; a lower level
        // counts as well as a higher one.
        hasRisen |= std::exchange(team[place]->Level, now[place]->Level) != now[place]->Level;
    }
    return hasRisen;
}

}  // namespace practice
