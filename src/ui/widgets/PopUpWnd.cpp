// <PopUpWnd/> on a panel: whenever it appears, it grows and fades in, from elsewhere if "from" says so.
#include "engine/Node.h"
#include "engine/Shown.h"
#include "engine/Tween.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"

namespace VurHotfixRunTime {

namespace {

class PopUpWnd final : public engine::Copied<PopUpWnd> {
public:
    std::optional<engine::Vec2> GeneratePos;  // seen from where the panel stands
    float Timer = 0.5f;
    engine::Ease Ease = engine::Ease::InOutBack;

    void OnCreate() override {
        node()->GetOrAdd<engine::CanvasGroup>();
        mTargetPos = node()->LocalPosition();
    }
    void OnEnable() override {
        node()->SetLocalScale({});
        engine::SetOpacity(node(), 0);
        engine::ScaleTo(node(), engine::Vec3::One(), Timer).SetEase(Ease).SetRealTime();
        engine::FadeTo(node(), 1, Timer).SetEase(Ease).SetRealTime();
        if (!GeneratePos) return;
        node()->SetLocalPosition(mTargetPos + engine::Vec3{GeneratePos->x, GeneratePos->y, 0});
        engine::MoveLocal(node(), mTargetPos, Timer).SetEase(Ease).SetRealTime();
    }
    void OnDisable() override { engine::KillTweens(node(), true); }

private:
    engine::Vec3 mTargetPos;
};

const engine::TemplateReader::Register kPopUpWnd("PopUpWnd", [](engine::Node& node, auto& fields, auto&) {
    auto* popUp = node.Add<PopUpWnd>();
    fields.Read("timer", popUp->Timer);
    if (fields("from").empty()) return;
    engine::Vec2 from;
    fields.Read("from", from);
    popUp->GeneratePos = from;
});

}  // namespace

}  // namespace VurHotfixRunTime
