// <SafeAreaAdapter/> on a full-screen panel keeps its controls clear of the camera of very wide phones.
#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/templates/Template.h"
#include "ui/framework/SafeArea.h"

namespace VurHotfixRunTime {

namespace {

class SafeAreaAdapter final : public engine::Copied<SafeAreaAdapter, engine::Behaviour> {
public:
    float DesignUIWidth = 1280;

    void OnEnable() override { Fit(); }
    void Update() override { Fit(); }

private:
    // Fits the panel again when the screen has changed: a fold was opened, a window grew.
    void Fit() {
        const float inset = CameraInset(DesignUIWidth);
        if (!node()->Rect() || mFitted == inset) return;
        node()->Rect()->SetOffsets({inset, 0}, {0, 0});
        mFitted = inset;
    }

    std::optional<float> mFitted;
};

const engine::TemplateReader::Register kSafeAreaAdapter("SafeAreaAdapter", [](engine::Node& node, auto& fields, auto&) {
    fields.Read("designWidth", node.Add<SafeAreaAdapter>()->DesignUIWidth);
});

}  // namespace

}  // namespace VurHotfixRunTime
