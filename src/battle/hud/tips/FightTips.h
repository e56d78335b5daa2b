#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Shows texts over a fight or a run, each at a spot of its own, for as long as the caller keeps the returned handle:
//
//   mTip = FightTips::ShowAt(FightTips::EPos::CTTips, text);
//
// A new text at the same spot replaces the old one; letting go of the old handle then changes nothing.
struct FightTips {
    enum class EPos { CTTips, CBTips, SkillTip_Left, SkillTip_Right, FightTips, MovingTips, AutoTips, Max };
    using Held = std::shared_ptr<const std::string>;

    [[nodiscard]] static Held ShowAt(EPos pos, std::string text = {});  // AutoTips: a sign without text
};

}  // namespace VurHotfixRunTime
