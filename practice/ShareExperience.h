#pragma once
#include "practice/Character.h"
#include "practice/Companions.h"
#include "practice/Lists.h"
#include "practice/fight/Fight.h"
#include "protocol/Retinue.h"
#include "protocol/Units.h"

namespace practice {

// Gives a fight's experience to the units that took part, and lists them for the settlement, with what each had before.
template <class Member>
void ShareExperience(Player& player, const Fight::Side& team, int experience,
                     std::vector<std::shared_ptr<Member>>& members) {
    for (const auto& unit : team) {
        Member& member = Add(members);
        member.RoleId = static_cast<int>(unit->UnitId);
        member.SkinId = unit->SkinId;
        member.NorAttr = unit->NorAttr;
        member.Level = static_cast<int>(unit->Level);
        member.AddExp = experience;
        if (unit->Uuid == player.id) {
            member.CurExp = static_cast<int>(player.Character().Exp);
            AddExperience(player, experience);
        } else if (const auto follower =
                       Find(player.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, unit->Uuid)) {
            member.CurExp = static_cast<int>(follower->Exp);
            AddFollowerExperience(player, *follower, experience);
        }
    }
}

}  // namespace practice
