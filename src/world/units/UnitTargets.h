#pragma once
#include "engine/Math.h"
#include "standard.h"

namespace VurHotfixRunTime {

class Unit;
class UnitGroup;

// Units of one side that the player may choose: they pulse and bear a mark until they are cleared, and a touch finds
// them.
class UnitTargets {
public:
    enum class ESelf { NotAllow, Allow, Only };  // SkillBase::AimOwner

    // Whether the unit in this place, from 0, may be chosen. Positions count from 1; without any, all are meant.
    static bool IsMeant(const std::vector<int>& positions, ESelf rule, int place, bool isSelf);

    // Tells the player when nobody is meant.
    void Mark(const UnitGroup& group, const std::vector<int>& positions, ESelf rule, int64_t self, engine::Color pulse);
    void Clear();
    // Which one the finger chose, if any.
    Unit* Touch(engine::Vec2 screen) const;
    const std::vector<int64_t>& All() const { return mTargets; }

private:
    const UnitGroup* mGroup = nullptr;
    std::vector<int64_t> mTargets;
};

}  // namespace VurHotfixRunTime
