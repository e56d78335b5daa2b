// <FullScreen/> stretches a node to the screen's edges: windows have a fixed height, and tablets are higher. With
// safe="true" the node leaves a wide phone's camera free.
#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "ui/framework/SafeArea.h"

namespace VurHotfixRunTime {

namespace {

class FullScreen final : public engine::Copied<FullScreen, engine::Behaviour> {
public:
    bool isSafe = false;
    void OnEnable() override { Fit(); }
    void Update() override { Fit(); }

private:
    void Fit() {
        auto* canvas = node()->GetAbove<engine::Canvas>();
        const engine::Node* parent = node()->Parent();
        if (!canvas || !parent || !parent->Rect() || !node()->Rect()) return;
        const auto corners = canvas->RootCanvas()->node()->Rect()->WorldCorners();
        const engine::Rect room = parent->Rect()->LocalRect();
        engine::Vec2 low = parent->PointToLocal(corners[0]).Flat() - room.Min();
        const engine::Vec2 high = parent->PointToLocal(corners[2]).Flat() - room.Min() - room.Size();
        if (isSafe) low.x += CameraInset(canvas->RootCanvas()->node()->Rect()->Size().x);
        engine::RectTransform& rect = *node()->Rect();
        const bool fits = rect.AnchorMin() == engine::Vec2{} && rect.AnchorMax() == engine::Vec2{1, 1};
        if (fits && rect.OffsetMin() == low && rect.OffsetMax() == high) return;
        rect.SetAnchors({0, 0}, {1, 1});
        rect.SetOffsets(low, high);
    }
};

const engine::TemplateReader::Register kRegister("FullScreen", [](engine::Node& node, auto& fields, auto&) {
    fields.Read("safe", node.Add<FullScreen>()->isSafe);
});

}  // namespace

}  // namespace VurHotfixRunTime
