#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/pictures/ImageLoader.h"

struct GuideBase;

namespace VurHotfixRunTime {

// A page with a picture that explains something, as a step of a guide or on its own.
class GuideImageWnd final : public WindowBase {
public:
    GuideImageWnd() { SetWindowType(EWindowType::Tips); }
    bool IsLoadAsync() const override { return false; }
    void InitData(const ::GuideBase* guideBase, bool isGuide) {
        mGuideBase = guideBase;
        mIsGuide = isGuide;
    }
    // Closes the page of a guide that has ended, without starting the next step.
    static void CloseStep();

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    const ::GuideBase* mGuideBase = nullptr;
    bool mIsGuide = false;
    Pooled<ImageLoader> mContentLoader;
};

}  // namespace VurHotfixRunTime
