#pragma once
#include "protocol/Units.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

// Lists what one kind of fight does differently. Everything else is the same for
// all: a new mode is a new entry in FightMode.cpp.
struct FightMode {
    EProcedureType Procedure;
    // True: the server sends round after round, and the player chooses in between. False: only plays recorded rounds.
    bool IsLive = true;
    Msg::SetModeType FirstSetting = Msg::SetModeType::SemiManual;
    // Says when a skill is selected for a unit before the player chooses: the skill that it used last, else the first
    // usable one.
    enum class EReadySkill {
        Always,        // also before the unit has used a skill
        OnceUsed,      // only after the player has chosen a skill for the unit
        InFullManual,  // like OnceUsed, but only while the player decides for all his units
        Never,
    } ReadySkill = EReadySkill::Always;
    bool HasMonsterTips = true;  // a long touch on an enemy describes it
    bool HidesFoesHealth = false;
    // True in a run: the walking party itself fights. In other modes the figures of both sides are made for the fight.
    bool HasParty = false;
    bool IsBoss = false;  // the enemy is one boss in all places of its side
    // The rounds were recorded beforehand: the player's choices are not sent, and no name plates are shown.
    bool IsStaged = false;
    bool EndsEarly = false;      // the server may tell the end before it sends the last round
    bool IsMusicLooped = false;  // false: the music plays once, then there is silence
    int Speed = 0;               // speed at the start of a fight; 0: as the player has set it

    static const FightMode& Of(EProcedureType procedure);
};

}  // namespace VurHotfixRunTime
