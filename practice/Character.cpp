#include "practice/Character.h"

#include "practice/Bags.h"
#include "practice/Clock.h"
#include "practice/Grades.h"
#include "practice/Guilds.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Pieces.h"
#include "practice/Server.h"
#include "practice/Tasks.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/Skill.h"
#include "protocol/TransferCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Skills.h"

namespace practice {

namespace {

constexpr int64_t kRest = kHour / 2;  // the time in which a point of stamina comes back
constexpr int kSkillPlaces = 5;

int FullStamina() {
    constexpr int kRow = 81;  // row of MessyBase: the full stamina
    return Setting(kRow);
}

const PlayerAttributeBase* Level(const Msg::CharacterData& character, uint32_t level) {
    return PlayerAttributeBaseManager::instance().Find(static_cast<int>(character.UnitId), static_cast<int>(level));
}

// Returns `skill`, or, for the class's special skill in a later life, the skill that replaces it.
int InThisLife(int skill, const Msg::CharacterData& character, const UnitSkillBase& unit) {
    const auto* row = SkillBaseManager::instance().Find(skill);
    const bool isHeir = character.NorAttr && character.NorAttr->TransferCount > 0;
    return isHeir && unit.transferSkillID && row && row->specialOrNot == 1 ? unit.transferSkillID : skill;
}

void ComputeAttributes(Player& player) {
    Msg::CharacterData& character = player.Character();
    const auto* level = Level(character, character.Level);
    if (!level) return;
    const auto own = Attributes(*level);
    auto sum = std::make_shared<Msg::UnitAttr>(*own);
    AddWorn(*sum, *own, Bag(player, Msg::BagTag::Equipbar).Cells(), static_cast<int>(character.UnitId));
    AddGuildSkills(*sum, *own, player);
    AddGrades(*sum, *own, player);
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

bool IsCalm(const Msg::UnitAttr& attributes) { return attributes.Pressure * 2 < attributes.MaxPressure; }

void BeginCharacter(Player& player, int role, const std::string& name, int level) {
    Msg::CharacterData& character = player.Character();
    character.PlayerId = player.id;
    character.Uid = static_cast<int32_t>(player.id);
    character.Name = name;
    character.VP = FullStamina();
    character.BufferInfo = std::make_shared<Msg::CharacterBuffer>();
    character.NorAttr = std::make_shared<Msg::NorAttr>();
    character.GameMoney = std::make_shared<Msg::GameMoney>();
    character.GameMoney->CopperVal = 20'000;
    character.GameMoney->UbGoldVal = 500;
    BeginLife(player, role, level);
}

void PlaceSkill(std::vector<std::shared_ptr<Msg::SkillSlot>>& bar, int skill, int slot) {
    Remove(bar, &Msg::SkillSlot::SkillId, skill);
    Remove(bar, &Msg::SkillSlot::Slot, slot);
    Msg::SkillSlot& place = Add(bar);
    place.SkillId = skill;
    place.Slot = slot;
    std::ranges::sort(bar, {}, [](const auto& one) { return one->Slot; });
}

void LearnSkills(Msg::CharacterData& character) {
    auto& known = *character.SkillInfo;
    const auto* unit = UnitSkillBaseManager::instance().Find(character.UnitId);
    if (!unit) return;
    for (const auto& skill : known.SkillInfo) skill->SkillId = InThisLife(skill->SkillId, character, *unit);
    for (const auto& place : known.BattleSlot) place->SkillId = InThisLife(place->SkillId, character, *unit);
    if (known.Hangup) known.Hangup->SkillId = InThisLife(known.Hangup->SkillId, character, *unit);
    for (const bool camp : {false, true}) {
        auto& places = camp ? known.CampSlot : known.BattleSlot;
        for (const int listed : (camp ? unit->camp : unit->skillGroup).data) {
            const int id = InThisLife(listed, character, *unit);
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
            int free = 0;
            while (Find(places, &Msg::SkillSlot::Slot, free)) ++free;
            if (free < kSkillPlaces) PlaceSkill(places, id, free);
        }
    }
}

void BeginLife(Player& player, int role, int level) {
    Msg::CharacterData& character = player.Character();
    character.UnitId = static_cast<uint32_t>(role);
    character.SkinId = character.Exp = 0;
    character.Level = static_cast<uint32_t>(level);
    character.HisLevel = std::max(character.HisLevel, level);
    character.SkillInfo = std::make_shared<Msg::CharacterSkill>();
    ComputeAttributes(player);
    LearnSkills(character);
}

int HighestLevel(Player& player) {
    const Msg::CharacterData& character = player.Character();
    return std::max(character.HisLevel, static_cast<int>(character.Level));
}

std::shared_ptr<Msg::CreatedRoleInfo> RoleInfo(Player& player) {
    const Msg::CharacterData& character = player.Character();
    auto info = player.Share<Msg::CreatedRoleInfo>();
    info->PlayerId = player.id;
    info->UnitId = character.UnitId;
    info->Name = character.Name;
    info->Level = character.Level;
    info->NorAttr = character.NorAttr;
    info->FightVal = character.FightVal;
    info->SkinId = character.SkinId;
    info->ServerId = player.server.store.ServerOf(player.id);
    return info;
}

void TellChanged(Player& player, Flag parts) {
    auto& news = player.News<L2C_NotifyModifyCharacterDataCommand>();
    news.MdfFlag = news.MdfFlag | parts;
    news.Data = player.Share<Msg::CharacterData>();
    if (static_cast<int>(parts) & static_cast<int>(Flag::UnitAttr)) Happen(Moment::Feels, player);
}

void AddStamina(Player& player, int64_t count) {
    Msg::CharacterData& character = player.Character();
    int64_t& next = character.NextVpUpdateTime;
    const int full = FullStamina();
    if (character.VP < full && next <= Now()) {
        const int64_t rested = std::min<int64_t>((Now() - next) / kRest + 1, full - character.VP);
        character.VP += static_cast<int32_t>(rested);
        next += rested * kRest;
    }
    character.VP += static_cast<int32_t>(count);
    if (character.VP < full && next <= Now()) next = Now() + kRest;
    TellChanged(player, Flag::Vp);
}

// Limits the wait for the next point of stamina: its time may have been set by a clock that was ahead.
static const When sEnters(Moment::Enters, [](Player& player) {
    int64_t& next = player.Character().NextVpUpdateTime;
    next = std::min(next, Now() + kRest);
});

void AddExperience(Player& player, int64_t amount) {
    Msg::CharacterData& character = player.Character();
    const uint32_t before = character.Level;
    const auto limit = static_cast<uint32_t>(player.State<Msg::L2C_TransferInfo>().LimitLv);  // this life's level limit
    int64_t experience = character.Exp + amount;
    const auto* level = Level(character, character.Level);
    while (level && character.Level < limit && experience >= level->Exp) {
        const auto* next = Level(character, character.Level + 1);
        if (!next) break;
        experience -= level->Exp;
        character.HisLevel = std::max(character.HisLevel, static_cast<int>(++character.Level));
        level = next;
    }
    if (character.Level >= limit) GainGrades(player, std::exchange(experience, 0));
    character.Exp = static_cast<uint32_t>(experience);
    TellChanged(player, Flag::Exp);
    if (character.Level == before) return;
    ComputeAttributes(player);
    LearnSkills(character);
    TellChanged(player, Flag::Level | Flag::UnitAttr | Flag::FightVal | Flag::SkillInfo);
    OfferAtLevel(player, static_cast<int>(before));
    Happen(Moment::Rises, player);
}

void RefreshAttributes(Player& player) {
    ComputeAttributes(player);
    TellChanged(player, Flag::UnitAttr | Flag::FightVal);
}

}  // namespace practice
