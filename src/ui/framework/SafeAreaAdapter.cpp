// <SafeAreaAdapter/> on a full-screen panel keeps its controls clear of the camera of very wide phones.
#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/templates/Template.h"
#include "ui/framework/SafeArea.h"

namespace VurHotfixRunTime {

namespace {

class SafeAreaAdapter final : public engine::Copied<SafeAreaAdapter> {
public:
    float DesignUIWidth = 1280;

    void OnCreate() override {
        if (auto* rect = node()->Rect()) rect->SetOffsets({CameraInset(DesignUIWidth), 0}, {0, 0});
    }
};

const engine::TemplateReader::Register kSafeAreaAdapter("SafeAreaAdapter", [](engine::Node& node, auto& fields, auto&) {
    fields.Read("designWidth", node.Add<SafeAreaAdapter>()->DesignUIWidth);
});

}  // namespace

}  // namespace VurHotfixRunTime
