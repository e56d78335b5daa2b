#include "world/units/UnitTargets.h"

#include "engine/Tween.h"
#include "engine/world/Camera.h"
#include "engine/world/Collider.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/shared/CommonHelper.h"
#include "world/builders/GameDefine.h"
#include "world/hud/UnitHudFlagComponent.h"
#include "world/units/Unit.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

constexpr const char* kPulse = "chosen";

bool UnitTargets::IsMeant(const std::vector<int>& positions, ESelf rule, int place, bool isSelf) {
    if (!positions.empty() && !std::ranges::count(positions, place + 1)) return false;
    return rule == ESelf::Allow || isSelf == (rule == ESelf::Only);
}

void UnitTargets::Mark(const UnitGroup& group, const std::vector<int>& positions, ESelf rule, int64_t self,
                       engine::Color pulse) {
    constexpr int kNobody = 345;  // id of a text
    constexpr float kSeconds = 0.5f;
    Clear();
    mGroup = &group;
    for (int place = 0; place < group.Count(); ++place) {
        Unit* unit = group.GetUnitByIndex(place);
        if (!IsMeant(positions, rule, place, unit->UUID() == self)) continue;
        mTargets.push_back(unit->UUID());
        if (auto* flag = unit->HudFlagComponent()) flag->DisplayHighlight(true);
        unit->SetColor({});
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

Unit* UnitTargets::Touch(engine::Vec2 screen) const {
    constexpr float kFar = 20;
    constexpr int kTap = 1;  // row of AudioBase
    if (mTargets.empty() || !GameDefine::CurrentCamera) return nullptr;
    const auto ray = GameDefine::CurrentCamera->ScreenRay(screen);
    for (const auto& hit : engine::CastRay(ray, kFar, engine::Layers::Mask({"Unit"})))
        for (const int64_t uuid : mTargets)
            if (Unit* unit = mGroup->GetUnit(uuid); unit && unit->TouchNodeGo() == hit.node) {
                CommonHelper::PlaySoundByID(kTap);
                return unit;
            }
    return nullptr;
}

}  // namespace VurHotfixRunTime
