#pragma once
#include "engine/Math.h"
#include "standard.h"

namespace VurHotfixRunTime {

class Unit;
class UnitGroup;

// Marks the units of one side that the player may choose: they pulse
// until they are cleared, and a touch finds them.
class UnitTargets {
public:
    enum class ESelf { NotAllow, Allow, Only };  // values of SkillBase::AimOwner

    // Returns whether the unit in this place, from 0, may be chosen. Positions count from 1; an empty list allows all.
    static bool IsMeant(const std::vector<int>& positions, ESelf rule, int place, bool isSelf);

    // Marks the units that may be chosen; tells the player when there are none.
    void Mark(const UnitGroup& group, const std::vector<int>& positions, ESelf rule, int64_t self, engine::Color pulse);
    void Clear();
    // Returns the marked unit under the finger; null if there is none.
    Unit* Touch(engine::Vec2 screen) const;
    const std::vector<int64_t>& All() const { return mTargets; }

private:
    const UnitGroup* mGroup = nullptr;
    std::vector<int64_t> mTargets;
};

}  // namespace VurHotfixRunTime
