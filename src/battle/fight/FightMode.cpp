#include "battle/fight/FightMode.h"

namespace VurHotfixRunTime {

namespace {

using enum FightMode::EReadySkill;
constexpr auto kFull = Msg::SetModeType::FullManual;
constexpr FightMode kModes[]{
    {.Procedure = EProcedureType::Pve, .HasParty = true, .IsMusicLooped = true},
    {.Procedure = EProcedureType::ExquisiteTower,
     .FirstSetting = kFull,
     .ReadySkill = OnceUsed,
     .IsMusicLooped = true,
     .Speed = 3},
    {.Procedure = EProcedureType::PvpSeachMap,
     .FirstSetting = kFull,
     .ReadySkill = OnceUsed,
     .IsMusicLooped = true,
     .Speed = 3},
    {.Procedure = EProcedureType::WorldBoss, .ReadySkill = InFullManual, .IsBoss = true},
    {.Procedure = EProcedureType::GuildBoss, .ReadySkill = OnceUsed, .IsBoss = true},
    {.Procedure = EProcedureType::PvpReal,
     .FirstSetting = kFull,
     .ReadySkill = Never,
     .HasMonsterTips = false,
     .HidesFoesHealth = true,
     .EndsEarly = true,
     .Speed = 2},
    {.Procedure = EProcedureType::Pvp, .IsLive = false, .IsMusicLooped = true, .Speed = 2},
    {.Procedure = EProcedureType::Battle,
     .FirstSetting = kFull,
     .ReadySkill = Never,
     .HasMonsterTips = false,
     .IsStaged = true},
    {.Procedure = EProcedureType::Guildwar, .IsLive = false, .Speed = 2},
};

}  // namespace

const FightMode& FightMode::Of(EProcedureType procedure) {
    const auto* mode = std::ranges::find(kModes, procedure, &FightMode::Procedure);
    return mode == std::end(kModes) ? kModes[0] : *mode;
}

}  // namespace VurHotfixRunTime
