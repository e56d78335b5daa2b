#pragma once
#include "protocol/Units.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

// Lists what one kind of fight does differently. Everything else is the same for
// all: a new mode is a new entry in FightMode.cpp.
struct FightMode {
    EProcedureType Procedure;
    // The rounds come as they are played, and the player chooses in between; false: recorded rounds only play.
    bool IsLive = true;
    Msg::SetModeType FirstSetting = Msg::SetModeType::SemiManual;
    // Says which skill is selected beforehand when a unit's turn to choose comes:
    // the one it used last, else the first usable one.
    enum class EReadySkill {
        Always,        // also before the unit has used a skill
        OnceUsed,      // only after the player has chosen a skill for the unit
        InFullManual,  // like OnceUsed, but only while the player decides for all his units
        Never,
    } ReadySkill = EReadySkill::Always;
    bool HasMonsterTips = true;  // a long touch on an enemy describes it
    bool HidesFoesHealth = false;
    // In a run the party fights where it stands; elsewhere both sides are made for the fight.
    bool HasParty = false;
    bool IsBoss = false;  // a single enemy fills all places: skills aim at the first
    // The rounds were recorded beforehand: the player's choices are not sent, and no name plates are shown.
    bool IsStaged = false;
    bool EndsEarly = false;      // the server may tell the end before it sends the last round
    bool IsMusicLooped = false;  // false: the music plays once, then there is silence
    int Speed = 0;               // speed at the start of a fight; 0: as the player has set it

    static const FightMode& Of(EProcedureType procedure);
};

}  // namespace VurHotfixRunTime
