#pragma once
#include "protocol/Units.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

// What one kind of fight does differently. Everything else is the same for all: another mode is a line in
// FightMode.cpp.
struct FightMode {
    EProcedureType Procedure;
    // Its rounds come as they are played, and the player chooses in between; recorded ones only play.
    bool IsLive = true;
    Msg::SetModeType FirstSetting = Msg::SetModeType::SemiManual;
    // Which skill stands ready when a unit's turn to choose comes: the last one that it used, or the first of those
    // that it can use.
    enum class EReadySkill {
        Always,        // before any was used, the first
        OnceUsed,      // none before the player has touched one
        InFullManual,  // the same, and only while he decides for all his units
        Never,
    } ReadySkill = EReadySkill::Always;
    bool HasMonsterTips = true;  // a long touch tells about an enemy
    bool HidesFoesHealth = false;
    // In the run's own scene the party fights where it stands; elsewhere both sides are made for the fight.
    bool HasParty = false;
    bool IsBoss = false;  // there is one enemy: every aim is the first place
    // The rounds were recorded beforehand: nobody hears what the player chooses, and no name plates are shown.
    bool IsStaged = false;
    bool EndsEarly = false;      // its server may say that it is over before it tells of the last round
    bool IsMusicLooped = false;  // boss fights and duels are played to one piece of music, and end in silence
    int Speed = 0;               // to begin with; 0: the player's own

    static const FightMode& Of(EProcedureType procedure);
};

}  // namespace VurHotfixRunTime
