// Modules 5 and 20: the camp, and food on the way.
#include "practice/run/Answers.h"

#include "practice/Bags.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/Server.h"
#include "practice/fight/States.h"
#include "practice/run/Wonders.h"
#include "protocol/Fight.h"
#include "protocol/PVECampCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/Skill.h"
#include "tables/catalogue/Skills.h"

namespace practice {

namespace {

// An item that was used out of the pack: who used it on whom, and its effects.
struct Use {
    std::shared_ptr<Msg::ItemOperData> item;
    StateReports effects;
};
// Takes one item from a pack slot and applies it to a unit of the team. All checks come before the
// removal, so a refused request costs no item: the slot must be filled, the target in the team and
// the item of some effect. The id is read first because the slot may be empty afterwards.
Use UseFromPack(Player& player, Run& run, int slot, int64_t target) {
    Bag pack(player, Msg::BagTag::Pack);
    const int id = Need(pack.At(slot)).Item->ItemId;
    auto& unit = Need(Find(run.team, &Msg::BattleUnitData::Uuid, target));
    if (!HasEffect(id)) Refuse();
    pack.Remove(slot, 1);
    auto item = std::make_shared<Msg::ItemOperData>();
    item->SrcPlayerId = player.id;
    item->DstPlayerId = target;
    item->Slot = slot;
    item->ItemId = id;
    return {item, UseItem(unit, id)};
}

const On<C2L_PveUseItemCommand, L2C_PveUseItemCommand> sEat([](Player& player, const Msg::C2L_PveUseItem& request,
                                                               auto&) {
    Run& run = Need(RunOf(player));
    if (run.fight) Refuse();  // in a fight another request uses items
    // On the way a player can only feed himself; in the camp he may choose another unit.
    const Use use = UseFromPack(player, run, request.Slot, player.id);
    run.Send<L2C_NotifyPveUseItemCommand>([&](auto& notice) {
        notice.ItemOperData = use.item;
        notice.Buffs = use.effects;
    });
});

// ---- The camp

constexpr int kActionPoints = 6, kAll = 10'000;  // kAll: rates are in hundredths of a percent

// Heals by a share of the greatest health, not of what is missing: 1,200 at a rate of 5,000 gives
// 600.
StateReport Heal(Msg::BattleUnitData& unit, int rate) {
    const int amount = static_cast<int>(unit.UnitAttr->MaxHp) * rate / kAll;
    return ApplyEffect(unit, StateKind::Heal, Msg::EAttributeType::Hp, amount);
}

// Heals and calms the whole party after the camp.
StateReports Sleep(Run& run) {
    constexpr int kHalf = 5'000, kPeace = 20;
    StateReports reports;
    for (const auto& unit : run.team) {
        reports.push_back(Heal(*unit, kHalf));
        reports.push_back(ApplyEffect(*unit, StateKind::Relief, Msg::EAttributeType::Pressure, -kPeace));
        // Recover comes last, because it judges by the health that the lines above have just
        // changed.
        std::ranges::copy(Recover(*unit), std::back_inserter(reports));
    }
    return reports;
}

// Clearing campEnds first marks the camp as over, so that a later stop request or the timer
// doesn't heal the party a second time.
void EndCamp(Run& run) {
    run.campEnds = 0;
    run.Send<L2C_NotifyPveCampStopCommand>();
    run.Send<L2C_NotifyMoveBufferCommand>([&](auto& notice) { notice.Buffs = Sleep(run); });
}

const On<C2L_PveCampStartCommand, L2C_PveCampStartCommand> sCamp([](Player& player, const auto&) {
    constexpr int64_t kNight = 120'000;
    Run& run = Need(RunOf(player));
    // A camp needs a run without a fight, a party that stands in a room, and a camp left to spend.
    if (run.fight || run.room == Run::kNone || run.camps < 1) Refuse();
    --run.camps;
    run.campEnds = Now() + kNight;
    for (Player* each : run.Players())
        each->Send<L2C_NotifyPveCampStartCommand>([&](auto& notice) {
            // Points are set afresh for each player at every camp; unspent ones don't carry over.
            notice.ActionPoint = run.Of(*each).actionPoints = kActionPoints;
            notice.Skill = CampSkills(*each);
            notice.Time = run.campEnds;
        });
    run.Send<L2C_PveNoticeUpdateInstanceInfoCommand>([&](auto& notice) {
        notice.InfoType = Msg::L2C_NoticeInstanceInfo::Types::InstanceInfoType::Camp;
        notice.CampCount = run.camps;
    });
    // The timer holds the run weakly, so it doesn't keep a finished run alive. It compares the end
    // time because the camp may have been stopped early and another begun: a camp begun at 0 ends
    // at 120,000, and if a second one begun at 60,000 is under way, its end of 180,000 differs and
    // the old timer leaves it alone.
    run.server.DoLater(std::chrono::milliseconds(kNight), [run = run.weak_from_this(), ends = run.campEnds] {
        const auto same = run.lock();
        if (same && same->campEnds == ends && !same->fight) EndCamp(*same);
    });
});
const On<C2L_PveCampStopCommand, L2C_PveCampStopCommand> sCampEnd([](Player& player, const auto&) {
    Run& run = Need(RunOf(player));
    // The player gets his answer before the notices that EndCamp sends to the party.
    player.Send<L2C_PveCampStopCommand>();
    if (run.campEnds) EndCamp(run);  // another player may have ended the camp already
});

// Uses a camp skill by its row: gives states or health, to one or to everybody.
StateReports Help(const Run& run, const SkillAttributeBase& skill, int64_t own, int64_t target) {
    constexpr int kThird = 3;  // heals a third of the health if the skill's TreatRevise is 0
    const auto& row = Need(SkillBaseManager::instance().Find(skill.ID));
    StateReports reports;
    for (const auto& unit : run.team) {
        // The user's own states come before the target check, so he gets them even when the skill
        // is aimed at somebody else.
        if (unit->Uuid == own)
            for (const int buff : skill.Buff2Self.buffID) reports.push_back(AddState(*unit, buff));
        // With an AimCount of 1 or less only the chosen unit is helped; with more, the whole team
        // is, and the chosen target no longer matters.
        if (row.AimCount <= 1 && unit->Uuid != target) continue;
        for (const int buff : skill.Buff2Target.buffID) reports.push_back(AddState(*unit, buff));
        // A TreatRevise of 2,000 gives a rate of 12,000 / 3 = 4,000, which heals 480 of 1,200
        // health.
        if (Promises(skill.ID, Promise::Healing)) reports.push_back(Heal(*unit, (kAll + skill.TreatRevise) / kThird));
        std::ranges::copy(Recover(*unit), std::back_inserter(reports));
    }
    return reports;
}

const On<C2L_PveCampUseSkillCommand, L2C_PveCampUseSkillCommand> sCampSkill([](Player& player,
                                                                               const Msg::C2L_PveCampUseSkill& request,
                                                                               auto& reply) {
    Run& run = Need(RunOf(player));
    // The list must outlive the references taken from it below. Searching it also ensures that
    // only skills laid in the camp slots can be used.
    const auto skills = CampSkills(player);
    const auto& skill = Need(Find(skills, &Msg::SkillData::SkillId, request.SkillId));
    const auto& level = Need(SkillAttributeBaseManager::instance().Find(skill.SkillId, skill.Level));
    // A reference, so the subtraction below changes the points kept in the run as well as those in
    // the reply. Points are checked before anything is spent.
    int& points = run.Of(player).actionPoints;
    if (!run.campEnds || points < level.campCost) Refuse(kTooLittle);
    reply.ActionPoint = points -= level.campCost;
    reply.SkillId = request.SkillId;
    run.Send<L2C_NotifyPveCampOperCommand>([&](auto& notice) {
        notice.Name = player.Character().Name;
        notice.SkillId = request.SkillId;
        notice.Uuid = player.id;
        notice.Buffs = Help(run, level, player.id, request.PlayerId);
    });
});
const On<C2L_PveCampUseItemCommand, L2C_PveCampUseItemCommand> sCampItem([](Player& player,
                                                                            const Msg::C2L_PveCampUseItem& request,
                                                                            auto&) {
    Run& run = Need(RunOf(player));
    if (!run.campEnds) Refuse();
    // Items cost no action points, unlike skills, and may go to any unit of the team.
    const Use use = UseFromPack(player, run, request.Slot, request.DstPlayerId);
    run.Send<L2C_NotifyPveCampOperCommand>([&](auto& notice) {
        notice.Name = player.Character().Name;
        notice.Uuid = player.id;
        notice.ItemOperData = use.item;
        notice.Buffs = use.effects;
    });
});

}  // namespace

// Lists the skills in the order of the camp slots. A slot whose skill the player doesn't know is
// left out, so the list can be shorter than the slots. The entries are copies, so changing them
// leaves the character as he is.
std::vector<std::shared_ptr<Msg::SkillData>> CampSkills(Player& player) {
    const auto& known = *player.Character().SkillInfo;
    std::vector<std::shared_ptr<Msg::SkillData>> skills;
    for (const auto& place : known.CampSlot)
        if (const auto skill = Find(known.SkillInfo, &Msg::SkillData::SkillId, place->SkillId))
            skills.push_back(std::make_shared<Msg::SkillData>(*skill));
    return skills;
}

}  // namespace practice
