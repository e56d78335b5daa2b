#include "world/units/UnitTargets.h"

#include "engine/Tween.h"
#include "engine/world/Camera.h"
#include "engine/world/Collider.h"
#include "ui/boxes/TipsWnd.h"
#include "world/builders/GameDefine.h"
#include "world/hud/UnitHudFlagComponent.h"
#include "world/units/Unit.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

constexpr const char* kPulse = "chosen";

void UnitTargets::Mark(const UnitGroup& group, const std::vector<int>& positions, ESelf rule, int64_t self,
                       engine::Color pulse) {
    constexpr int kNobody = 345;  // text
    constexpr float kSeconds = 0.5f;
    Clear();
    mGroup = &group;
    for (int place = 0; place < group.Count(); ++place) {
        Unit* unit = group.GetUnitByIndex(place);
        const bool isMeant = positions.empty() || std::ranges::find(positions, place + 1) != positions.end();
        const bool isSelf = unit->UUID() == self;
        if (!isMeant || (rule == ESelf::Only && !isSelf) || (rule == ESelf::NotAllow && isSelf)) continue;
        mTargets.push_back(unit->UUID());
        if (auto* flag = unit->HudFlagComponent()) flag->DisplayHighlight(true);
        engine::TweenValue(unit->Transform(), kPulse, kSeconds, [unit, pulse](float part) {
            unit->SetColor(engine::Lerp(engine::Color{}, pulse, part));
        }).SetLoops(-1, true);
    }
    if (mTargets.empty()) TipsWnd::ShowText(kNobody);
}

void UnitTargets::Clear() {
    for (const int64_t uuid : std::exchange(mTargets, {})) {
        Unit* unit = mGroup->GetUnit(uuid);
        if (!unit) continue;
        engine::TweenValue(unit->Transform(), kPulse, 0, [](float) {}).Kill();
        unit->SetColor({});
        if (auto* flag = unit->HudFlagComponent()) flag->DisplayHighlight(false);
    }
}

Unit* UnitTargets::At(engine::Vec2 screen) const {
    constexpr float kFar = 20;
    if (mTargets.empty() || !GameDefine::CurrentCamera) return nullptr;
    const auto ray = GameDefine::CurrentCamera->ScreenRay(screen);
    for (const auto& hit : engine::CastRay(ray, kFar, engine::Layers::Mask({"Unit"})))
        for (const int64_t uuid : mTargets)
            if (Unit* unit = mGroup->GetUnit(uuid); unit && unit->TouchNodeGo() == hit.node) return unit;
    return nullptr;
}

}  // namespace VurHotfixRunTime
