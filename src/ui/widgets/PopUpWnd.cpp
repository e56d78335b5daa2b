/*
 * Lets a panel grow and fade in, and move to its place if it has a starting point. OnCreate notes
 * the resting place, Play starts the tweens from there, and the template reader at the end fills
 * the public fields.
 */
#include "ui/widgets/PopUpWnd.h"

#include "engine/Node.h"
#include "engine/Shown.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"

namespace VurHotfixRunTime {

void PopUpWnd::OnCreate() {
    node()->GetOrAdd<engine::CanvasGroup>();
    // Taken once and not during a move, so a Play that breaks off another still ends at the right
    // place.
    mTargetPos = node()->LocalPosition();
}

void PopUpWnd::Play(int index) {
    // Tweens still running would pull against the new ones.
    engine::KillTweens(node());
    node()->SetLocalScale({});
    engine::SetOpacity(node(), 0);
    engine::ScaleTo(node(), engine::Vec3::One(), Timer).SetEase(Ease).SetRealTime();
    engine::FadeTo(node(), 1, Timer).SetEase(Ease).SetRealTime();
    // Without such a starting point the panel only grows and fades.
    if (index < 0 || index >= static_cast<int>(GeneratePos.size())) return;
    const engine::Vec2 from = GeneratePos[static_cast<size_t>(index)];
    // With a place of (10, 20) and an offset of (0, -80) it starts at (10, -60).
    node()->SetLocalPosition(mTargetPos + engine::Vec3{from.x, from.y, 0});
    engine::MoveLocal(node(), mTargetPos, Timer).SetEase(Ease).SetRealTime();
}

void PopUpWnd::OnDisable() { engine::KillTweens(node(), true); }

static const engine::TemplateReader::Register kPopUpWnd("PopUpWnd", [](engine::Node& node, auto& fields, auto&) {
    auto* popUp = node.Add<PopUpWnd>();
    fields.Read("timer", popUp->Timer);
    fields.Read("auto", popUp->DefaultStatus);
    const auto numbers = engine::SplitWords(fields("from"));
    // Takes the numbers in pairs; a single one left at the end is ignored.
    for (size_t at = 0; at + 1 < numbers.size(); at += 2)
        popUp->GeneratePos.emplace_back(std::strtof(numbers[at].data(), nullptr),
                                        std::strtof(numbers[at + 1].data(), nullptr));
});

}  // namespace VurHotfixRunTime
