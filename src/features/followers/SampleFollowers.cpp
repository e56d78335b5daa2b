// Sample data: three followers and their line-up.
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "protocol/RetinueCommands.h"
#include "protocol/Units.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

// Feeds two made-up answers through ReceiveCommand, as if the server had sent them. The list comes
// before the line-up, because the line-up names followers by the RIds that the list gives them.
static const SampleData sFollowers{[] {
    ReceiveCommand<L2C_RetinueListInfoCommand>([](auto& reply) {
        for (const int unitId : {2001, 2003, 2005}) {
            Msg::RetinueData& follower = Records::Add(reply.RetinueList);
            // Gives 2101, 2103 and 2105. None of them equals a unit id used here, so a search that
            // confuses the two ids finds none of these followers.
            follower.RId = 100 + unitId;
            follower.RetinueId = static_cast<uint32_t>(unitId);
            follower.Level = static_cast<uint32_t>(unitId - 1970);
            follower.LvLimit = 60;
            // Steps 0, 2 and 4. The field is unsigned, so a unit id below 2001 would wrap round to
            // a huge step.
            follower.Star = static_cast<uint32_t>(unitId - 2001);
            // 1000, 3000 and 5000: the strongest follower comes last in the list.
            follower.FightVal = 1000 * (unitId - 2000);
            follower.Exp = 900;
            follower.UnitAttr = std::make_shared<Msg::UnitAttr>();
            follower.UnitAttr->Hp = follower.UnitAttr->MaxHp = 1280;
            follower.UnitAttr->Pressure = 12;
            follower.UnitAttr->MinAttack = 86;
            follower.UnitAttr->MaxAttack = 112;
            follower.UnitAttr->Defense = 35;
            follower.UnitAttr->Crit = 650;
            for (int skill = 1; skill <= 3; ++skill) {
                Msg::SkillData& known = Records::Add(follower.SkillInfo);
                // Unit 2001 gets the skills 200101 to 200103, so no two of these followers share a
                // skill id.
                known.SkillId = unitId * 100 + skill;
                known.Level = skill;
                known.Exp = 40;
            }
            // Each follower has an inborn trait, a locked one and an empty slot; the last slot is closed.
            for (const auto& [place, trait] : {std::pair(0, unitId - 2000), {1, 14}, {2, 0}}) {
                Msg::RetinueCharacter& character = Records::Add(follower.Character);
                character.Idx = place;
                // Place 0 holds trait 1, 3 or 5, depending on the follower; place 1 holds 14 for
                // all three, and 0 marks the empty slot.
                character.Cid = trait;
                character.IsLimit = place == 0;
                character.IsLock = place == 1;
            }
            follower.Weapon = std::make_shared<Msg::RetinueWeapon>();
            follower.Weapon->RetinueId = follower.RetinueId;
            // Weapon levels 3, 9 and 15.
            follower.Weapon->Level = static_cast<uint32_t>(3 * (unitId - 2000));
            for (const auto& [type, value] : {std::pair(0, 60), {2, 8}, {3, 14}, {5, 300}}) {
                Msg::WeaponAttr& attribute = Records::Add(follower.Weapon->ExtraAttr);
                attribute.Id = type;
                attribute.Value = value;
            }
            Msg::Slot& hat = Records::Add(follower.Slot);
            hat.Index = 1;
            hat.Count = 1;
            hat.Item = std::make_shared<Msg::Item>();
            hat.Item->ItemId = 202300;
            hat.Item->EquipData = std::make_shared<Msg::EquipData>();
            hat.Item->EquipData->Quality = 3;
        }
    });
    // The player, units 2001 and 2003, and a free place. Unit 2005 stays out, so there is both
    // room and a follower left to fill it, the case that Inquire asks about.
    ReceiveCommand<L2C_RetinueTeamCommand>([](auto& reply) { reply.RIds = {1, 2101, 2103, 0}; });
}};

}  // namespace VurHotfixRunTime
