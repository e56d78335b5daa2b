#include "practice/Character.h"

#include "battle/control/UnitAttributeHelper.h"
#include "practice/Bags.h"
#include "practice/Tasks.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/Skill.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Skills.h"

namespace practice {

namespace {

constexpr int kFullStamina = 6;
constexpr size_t kSkillPlaces = 5;

const PlayerAttributeBase* Level(const Msg::CharacterData& character, uint32_t level) {
    return PlayerAttributeBaseManager::instance().Find(static_cast<int>(character.UnitId), static_cast<int>(level));
}

// What the level has opened; new fight skills take the free places of the bar.
void LearnSkills(Msg::CharacterData& character) {
    auto& known = *character.SkillInfo;
    const auto* unit = UnitSkillBaseManager::instance().Find(character.UnitId);
    if (!unit) return;
    for (const bool camp : {false, true}) {
        auto& places = camp ? known.CampSlot : known.BattleSlot;
        for (const int id : (camp ? unit->camp : unit->skillGroup).data) {
            const auto* skill = SkillBaseManager::instance().Find(id);
            const auto same = [id](const auto& one) { return one->SkillId == id; };
            if (!skill || skill->OpenLevel > static_cast<int>(character.Level) ||
                std::ranges::any_of(known.SkillInfo, same))
                continue;
            auto data = std::make_shared<Msg::SkillData>();
            data->SkillId = id;
            data->Level = 1;
            data->IsOpen = true;
            known.SkillInfo.push_back(data);
            if (places.size() == kSkillPlaces) continue;
            auto place = std::make_shared<Msg::SkillSlot>();
            place->SkillId = id;
            place->Slot = static_cast<int>(places.size());
            places.push_back(place);
        }
    }
}

// Plain numbers add up; rates raise what the level gives.
void Wear(Msg::UnitAttr& attributes, const Msg::UnitAttr& own, const Msg::EquipAttr& line) {
    using VurHotfixRunTime::UnitAttributeHelper;
    const auto type = static_cast<Msg::EAttributeType>(line.Id);
    const uint32_t value = line.Tag ? UnitAttributeHelper::GetAttrib(own, type) * line.Value / 10'000 : line.Value;
    UnitAttributeHelper::SetAttrib(attributes, type, UnitAttributeHelper::GetAttrib(attributes, type) + value);
}

void Grow(Session& session, Msg::CharacterData& character) {
    const auto* level = Level(character, character.Level);
    if (!level) return;
    const auto own = Attributes(*level);
    auto sum = std::make_shared<Msg::UnitAttr>(*own);
    const Bag worn(session, Msg::BagTag::Equipbar);
    for (const auto& slot : worn.Cells())
        if (const auto& equipment = slot->Item->EquipData)
            for (const auto* lines : {&equipment->BaseAttr, &equipment->ExtraAttr})
                for (const auto& line : *lines) Wear(*sum, *own, *line);
    sum->Hp = sum->MaxHp;
    if (const auto& before = character.UnitAttr) {
        sum->Satiation = before->Satiation;
        sum->Pressure = before->Pressure;
    }
    character.UnitAttr = sum;
    character.FightVal = FightValue(*sum);
}

}  // namespace

template <class Row>
std::shared_ptr<Msg::UnitAttr> Attributes(const Row& row) {
    auto attributes = std::make_shared<Msg::UnitAttr>();
    attributes->MaxHp = attributes->Hp = row.Hp;
    attributes->MinAttack = row.MixAttack;
    attributes->MaxAttack = row.MaxAttack;
    attributes->Dodge = row.Dodge;
    attributes->Defense = row.Def;
    attributes->Agility = row.Speed;
    attributes->Crit = row.Crit;
    attributes->Precision = row.Precision;
    attributes->CiritResist = row.CritRes;
    attributes->Penetration = row.Penetration;
    attributes->CritDamage = row.CritDamage;
    attributes->StunResist = row.StunRes;
    attributes->CorrosionResist = row.CorrosionRes;
    attributes->IllResist = row.IllRes;
    attributes->DeadlyResist = row.DeadRes;
    attributes->BleedResist = row.BleedRes;
    attributes->DebuffResist = row.DebuffRes;
    attributes->TrapResist = row.TrapRes;
    attributes->LucklyFactor = row.Luck;
    attributes->MaxPressure = attributes->MaxSatiation = attributes->Satiation = 100;
    return attributes;
}
template std::shared_ptr<Msg::UnitAttr> Attributes(const PlayerAttributeBase&);
template std::shared_ptr<Msg::UnitAttr> Attributes(const RetinueAttributeBase&);

int FightValue(const Msg::UnitAttr& attributes) {
    const std::unordered_map<std::string_view, uint32_t> values{
        {"Hp", attributes.MaxHp},      {"Attack", (attributes.MinAttack + attributes.MaxAttack) / 2},
        {"Def", attributes.Defense},   {"Crit", attributes.Crit},
        {"Speed", attributes.Agility},
    };
    int64_t sum = 0;
    for (const auto& weight : FightingCapacityBaseManager::instance().Rows())
        if (const auto value = values.find(weight.name); value != values.end())
            sum += int64_t{value->second} * weight.coefficient;
    return static_cast<int>(sum / 100);
}

std::shared_ptr<Msg::CharacterData> NewCharacter(int64_t id, const Msg::C2L_CreateRole& request) {
    auto character = std::make_shared<Msg::CharacterData>();
    character->PlayerId = id;
    character->Uid = static_cast<int32_t>(id);
    character->UnitId = request.Role;
    character->Name = request.Name;
    character->Level = character->HisLevel = 1;
    character->VP = kFullStamina;
    character->SkillInfo = std::make_shared<Msg::CharacterSkill>();
    character->BufferInfo = std::make_shared<Msg::CharacterBuffer>();
    character->NorAttr = std::make_shared<Msg::NorAttr>();
    character->GameMoney = std::make_shared<Msg::GameMoney>();
    character->GameMoney->CopperVal = 20'000;
    character->GameMoney->UbGoldVal = 500;
    character->UnitAttr = Attributes(*Level(*character, 1));
    character->FightVal = FightValue(*character->UnitAttr);
    LearnSkills(*character);
    return character;
}

void Change(Session& session, const std::function<Flag(Msg::CharacterData&)>& change) {
    const auto character = session.Read<Msg::CharacterData>();
    const Flag parts = change(*character);
    session.Write(*character);
    session.Send<L2C_NotifyModifyCharacterDataCommand>([&](auto& notice) {
        notice.MdfFlag = parts;
        notice.Data = character;
    });
    const auto shown = session.Read<Msg::CreatedRoleInfo>();
    shown->Level = character->Level;
    shown->FightVal = character->FightVal;
    shown->SkinId = character->SkinId;
    session.Write(*shown);
}

void AddExperience(Session& session, int64_t amount) {
    uint32_t before = 0, now = 0;
    Change(session, [&](auto& character) {
        before = now = character.Level;
        int64_t experience = character.Exp + amount;
        const auto* level = Level(character, character.Level);
        while (level && experience >= level->Exp) {
            const auto* next = Level(character, character.Level + 1);
            if (!next) break;
            experience -= level->Exp;
            character.HisLevel = static_cast<int>(++character.Level);
            level = next;
        }
        character.Exp = static_cast<uint32_t>(experience);
        now = character.Level;
        if (now == before) return Flag::Exp;
        Grow(session, character);
        LearnSkills(character);
        return Flag::Level | Flag::Exp | Flag::UnitAttr | Flag::FightVal | Flag::SkillInfo;
    });
    if (now > before) OfferTasks(session, static_cast<int>(before), static_cast<int>(now));
}

void RefreshAttributes(Session& session) {
    Change(session, [&](auto& character) {
        Grow(session, character);
        return Flag::UnitAttr | Flag::FightVal;
    });
}

}  // namespace practice
