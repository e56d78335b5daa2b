// Modules 5 and 20: the camp, and what is eaten on the way.
#include "practice/run/Answers.h"

#include "practice/Bags.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/run/Wonders.h"
#include "protocol/Fight.h"
#include "protocol/PVECampCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/Skill.h"
#include "tables/catalogue/Skills.h"

namespace practice {

namespace {

// One piece out of the pack. What it does for whom it is meant.
std::shared_ptr<Msg::ItemOperData> Eat(Player& player, Run& run, int slot, int64_t target) {
    constexpr int kFill = 20, kHeal = 10;  // percent of the most
    Bag pack(player, Msg::BagTag::Pack);
    const auto cell = Need(pack.At(slot)).Item;
    const auto unit = Find(run.team, &Msg::BattleUnitData::Uuid, target);
    if (!unit || !unit->UnitAttr) Refuse();
    pack.Remove(slot, 1);
    auto used = std::make_shared<Msg::ItemOperData>();
    used->SrcPlayerId = player.id;
    used->DstPlayerId = target;
    used->Slot = slot;
    used->ItemId = cell->ItemId;
    auto& attributes = *unit->UnitAttr;
    attributes.Satiation = std::min(attributes.Satiation + kFill, attributes.MaxSatiation);
    attributes.Hp = std::min(attributes.Hp + attributes.MaxHp * kHeal / 100, attributes.MaxHp);
    return used;
}

// What fills and heals shows over the head.
std::vector<std::shared_ptr<Msg::BuffReport>> Comfort(const Run& run, int64_t target) {
    constexpr int kTea = 4004;
    auto reports = Bless(run, kTea);
    std::erase_if(reports, [target](const auto& report) { return report->TargetUUID != target; });
    return reports;
}

const On<C2L_PveUseItemCommand, L2C_PveUseItemCommand> sEat([](Player& player, const Msg::C2L_PveUseItem& request,
                                                               auto&) {
    Run& run = Need(RunOf(player));
    const auto used = Eat(player, run, request.Slot, player.id);
    run.Send<L2C_NotifyPveUseItemCommand>([&](auto& notice) {
        notice.ItemOperData = used;
        notice.Buffs = Comfort(run, player.id);
    });
});

// ---- The camp

constexpr int kActionPoints = 6;

const On<C2L_PveCampStartCommand, L2C_PveCampStartCommand> sCamp([](Player& player, const auto&) {
    constexpr int64_t kNight = 120'000;
    Run& run = Need(RunOf(player));
    if (run.fight || !run.room || run.camps < 1) Refuse();
    --run.camps;
    run.actionPoints = kActionPoints;
    run.campEnds = Now() + kNight;
    for (const auto& unit : run.team) unit->UnitAttr->Hp = unit->UnitAttr->MaxHp;
    run.Send<L2C_NotifyPveCampStartCommand>([&](auto& notice) {
        notice.ActionPoint = run.actionPoints;
        notice.Skill = CampSkills(player);
        notice.Time = run.campEnds;
    });
    run.Send<L2C_PveNoticeUpdateInstanceInfoCommand>([&](auto& notice) {
        notice.InfoType = Msg::L2C_NoticeInstanceInfo::Types::InstanceInfoType::Camp;
        notice.CampCount = run.camps;
    });
});
const On<C2L_PveCampStopCommand, L2C_PveCampStopCommand> sCampEnd([](Player& player, const auto&) {
    Run& run = Need(RunOf(player));
    run.campEnds = 0;
    player.Send<L2C_PveCampStopCommand>();
    run.Send<L2C_NotifyPveCampStopCommand>();
});
const On<C2L_PveCampUseSkillCommand, L2C_PveCampUseSkillCommand> sCampSkill([](Player& player,
                                                                               const Msg::C2L_PveCampUseSkill& request,
                                                                               auto& reply) {
    Run& run = Need(RunOf(player));
    const auto skills = CampSkills(player);
    const auto& skill = Need(Find(skills, &Msg::SkillData::SkillId, request.SkillId));
    const auto& level = Need(SkillAttributeBaseManager::instance().Find(skill.SkillId, skill.Level));
    if (!run.campEnds || run.actionPoints < level.campCost) Refuse(kTooLittle);
    run.actionPoints -= level.campCost;
    reply.ActionPoint = run.actionPoints;
    reply.SkillId = request.SkillId;
    run.Send<L2C_NotifyPveCampOperCommand>([&](auto& notice) {
        notice.Name = player.Character().Name;
        notice.SkillId = request.SkillId;
        notice.Uuid = player.id;
        notice.Buffs = Comfort(run, request.PlayerId);
    });
});
const On<C2L_PveCampUseItemCommand, L2C_PveCampUseItemCommand> sCampItem([](Player& player,
                                                                            const Msg::C2L_PveCampUseItem& request,
                                                                            auto&) {
    Run& run = Need(RunOf(player));
    const auto used = Eat(player, run, request.Slot, request.DstPlayerId);
    run.Send<L2C_NotifyPveCampOperCommand>([&](auto& notice) {
        notice.Name = player.Character().Name;
        notice.Uuid = player.id;
        notice.ItemOperData = used;
        notice.Buffs = Comfort(run, request.DstPlayerId);
    });
});

}  // namespace

std::vector<std::shared_ptr<Msg::SkillData>> CampSkills(Player& player) {
    const auto& known = *player.Character().SkillInfo;
    std::vector<std::shared_ptr<Msg::SkillData>> skills;
    for (const auto& place : known.CampSlot)
        if (const auto skill = Find(known.SkillInfo, &Msg::SkillData::SkillId, place->SkillId))
            skills.push_back(std::make_shared<Msg::SkillData>(*skill));
    return skills;
}

}  // namespace practice
