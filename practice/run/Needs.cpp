#include "practice/run/Needs.h"

#include "practice/Character.h"
#include "practice/Companions.h"
#include "practice/Lists.h"
#include "practice/fight/States.h"
#include "protocol/PVECommands.h"
#include "protocol/Retinue.h"

namespace practice {

void Walk(Run& run, int cells) {
    constexpr int kStretch = 36, kAppetite = 3, kHunger = 3010;  // cells; points; BuffBase
    run.walked += cells;
    if (run.walked < kStretch) return;
    run.walked = 0;
    run.Send<L2C_NotifyMoveBufferCommand>([&](auto& notice) {
        for (const auto& unit : run.team) {
            const Msg::UnitAttr& now = *unit->UnitAttr;
            notice.Buffs.push_back(Sudden(*unit, StateKind::Appetite, Msg::EAttributeType::Satiation, -kAppetite));
            if (now.Satiation * 10 <= now.MaxSatiation * 3 && !Has(*unit, StateKind::Hungry))
                notice.Buffs.push_back(AddState(*unit, kHunger));
        }
    });
}

void BringHome(Player& player, const Run& run) {
    const auto unit = Find(run.team, &Msg::BattleUnitData::Uuid, player.id);
    if (!unit) return;
    auto& attributes = *player.Character().UnitAttr;
    attributes.Satiation = unit->UnitAttr->Satiation;
    attributes.Pressure = unit->UnitAttr->Pressure;
    Changed(player, Flag::UnitAttr);
    for (const auto& follower : player.State<Msg::L2C_RetinueListInfo>().RetinueList)
        if (const auto one = Find(run.team, &Msg::BattleUnitData::Uuid, follower->RId);
            one && one->OwnerId == player.id)
            FollowerFeels(player, *follower, one->UnitAttr->Pressure);
}

}  // namespace practice
