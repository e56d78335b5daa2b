#include "practice/run/Party.h"

#include "practice/Lists.h"
#include "practice/Player.h"
#include "protocol/CreateRole.h"
#include "protocol/Pet.h"
#include "protocol/Retinue.h"
#include "protocol/Skill.h"
#include "protocol/Units.h"

namespace practice {

namespace {

constexpr int kCharacter = 1;  // stands for the character in line-ups
constexpr int kPets = 3;

std::shared_ptr<Msg::BattleUnitData> Unit(int64_t id, int kind, int level, std::shared_ptr<Msg::UnitAttr> attributes) {
    auto unit = std::make_shared<Msg::BattleUnitData>();
    unit->Uuid = id;
    unit->UnitId = static_cast<uint32_t>(kind);
    unit->Level = static_cast<uint32_t>(level);
    unit->UnitAttr = std::move(attributes);
    unit->NorAttr = std::make_shared<Msg::NorAttr>();
    for (int pet = 0; pet < kPets; ++pet) {
        unit->PetData.push_back(std::make_shared<Msg::BattlePetData>());
        unit->PetData.back()->IsNull = true;
    }
    return unit;
}

void AddSkill(Msg::BattleUnitData& unit, const Msg::SkillData& skill) {
    unit.Skill.push_back(std::make_shared<Msg::SkillData>(skill));
    unit.Skill.back()->IsNotLimitCount = true;
}

// Those of the character's pets that go with it.
void AddPets(Player& player, Msg::BattleUnitData& unit) {
    const auto& places = player.State<Msg::L2C_PetTeam>().Pid;
    for (size_t place = 0; place < std::min(places.size(), unit.PetData.size()); ++place) {
        const auto& pets = player.State<Msg::L2C_PetList>().Petdatas;
        const auto pet = std::ranges::find(pets, places[place], [](const auto& one) { return one->Pid; });
        if (pet == pets.end()) continue;
        unit.PetData[place]->IsNull = false;
        unit.PetData[place]->BaseId = (*pet)->BaseId;
        unit.PetData[place]->Level = (*pet)->Level;
        unit.PetData[place]->Star = (*pet)->Star;
        unit.PetData[place]->IconIdx = (*pet)->IconIdx;
        unit.PetData[place]->LoyaltyIdx = (*pet)->LoyaltyIdx;
    }
}

}  // namespace

Fight::Side Team(Player& player) {
    auto& character = player.State<Msg::CharacterData>();
    auto& followers = player.State<Msg::L2C_RetinueListInfo>();
    auto& lineUp = player.State<Msg::L2C_RetinueTeam>();
    Fight::Side team;
    for (const int64_t id : lineUp.RIds) {
        if (id == kCharacter) {
            team.push_back(Unit(character.PlayerId, static_cast<int>(character.UnitId),
                                static_cast<int>(character.Level), character.UnitAttr));
            team.back()->Name = character.Name;
            team.back()->LeaderFlag = 1;
            team.back()->SkinId = character.SkinId;
            AddPets(player, *team.back());
            for (const auto& place : character.SkillInfo->BattleSlot)
                if (const auto skill = Find(character.SkillInfo->SkillInfo, &Msg::SkillData::SkillId, place->SkillId))
                    AddSkill(*team.back(), *skill);
        } else if (const auto follower = Find(followers.RetinueList, &Msg::RetinueData::RId, static_cast<int>(id))) {
            team.push_back(
                Unit(id, static_cast<int>(follower->RetinueId), static_cast<int>(follower->Level), follower->UnitAttr));
            for (const auto& skill : follower->SkillInfo) AddSkill(*team.back(), *skill);
        }
    }
    for (size_t place = 0; place < team.size(); ++place) {
        team[place]->AlignIdx = static_cast<int>(place);
        team[place]->OwnerId = character.PlayerId;
    }
    return team;
}

}  // namespace practice
