// <SafeAreaAdapter/> on a full-screen panel keeps its controls clear of the camera of very wide phones.
#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/system/Application.h"
#include "engine/templates/Template.h"

namespace VurHotfixRunTime {

namespace {

class SafeAreaAdapter final : public engine::Copied<SafeAreaAdapter> {
public:
    float DesignUIWidth = 1280;

    void OnCreate() override {
        constexpr float kWide = 2, kNotch = 100;  // pixels at the left edge
        const engine::Vec2 screen = engine::Application::ScreenSize();
        auto* rect = node()->Rect();
        if (!rect || screen.y <= 0) return;
        const float inset = screen.x / screen.y > kWide ? kNotch * DesignUIWidth / screen.x : 0;
        rect->SetOffsets({inset, 0}, {0, 0});
    }
};

const engine::TemplateReader::Register kSafeAreaAdapter("SafeAreaAdapter", [](engine::Node& node, auto& fields, auto&) {
    fields.Read("designWidth", node.Add<SafeAreaAdapter>()->DesignUIWidth);
});

}  // namespace

}  // namespace VurHotfixRunTime
