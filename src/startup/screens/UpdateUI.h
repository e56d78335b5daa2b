#pragma once
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "startup/screens/UIBase.h"

namespace VurBaseFramework {

// Says that the client looks for an update, or how far the download is.
class UpdateUI final : public UIBase {
public:
    static constexpr float SPEED = 100;  // percent by which the bar grows in a second, at most

    void ShowChecking();
    void ShowUpdateing();
    void SetUpdateProgress(float percent) { mUpdateProgress = percent; }
    void Update(float deltaTime) override;

private:
    std::string ResName() const override { return "UpdateUI"; }
    void AfterInit() override;
    void AfterShow() override {}
    void BeforeClose() override {}
    void Refresh();

    engine::Ref<engine::Node> mCheckingGo, mUpdateingGo;
    engine::Ref<engine::Text> mUpdateTipText;
    engine::Ref<engine::Slider> mDownloadProgressSlider;
    float mUpdateProgress = 0, mShowProgress = 0;
    int mLastShowProgress = -1;
};

}  // namespace VurBaseFramework
