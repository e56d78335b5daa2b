#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Lines over a fight or a run, each at a spot of its own, for as long as whoever shows one keeps what he was given:
//
//   mTip = FightTips::ShowAt(FightTips::EPos::CTTips, text);
//
// Another text at the same spot takes its place; letting go of the first one changes nothing then.
struct FightTips {
    enum class EPos { CTTips, CBTips, SkillTip_Left, SkillTip_Right, FightTips, MovingTips, AutoTips, Max };
    using Held = std::shared_ptr<const std::string>;

    [[nodiscard]] static Held ShowAt(EPos pos, std::string text = {});  // AutoTips is a sign without words
};

}  // namespace VurHotfixRunTime
