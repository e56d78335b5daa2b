#include "features/guide/GuideImageWnd.h"

#include "features/guide/GuideController.h"
#include "features/guide/ShowGuidePicture.h"
#include "tables/catalogue/Guides.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<GuideImageWnd, WindowBase>();

void GuideImageWnd::AfterInit() {
    RegisterEventClick("Button_Close", [this] {
        const bool isStep = std::exchange(mIsGuide, false);
        Close();
        if (isStep) Game::Get<GuideController>().TryStartNextGuide();
    });
}

void GuideImageWnd::AfterShow() {
    if (!mGuideBase) return;
    if (!mContentLoader) mContentLoader = ReferencePool::Fetch<ImageLoader>();
    mContentLoader->LoadByAbType(EABType::Misc, mGuideBase->TipsImgName, Find<engine::Image>("Image_Content"));
    SetText("Text_Title", mGuideBase->TipsImgTitle);
    SetText("Text_Content", mGuideBase->TipsImgDesc);
}

void ShowGuidePicture(int guide, int step) {
    Game::WindowsMgr().ShowWindow<GuideImageWnd>(GuideBaseManager::instance().Find(guide, step), false);
}

void GuideImageWnd::CloseStep() {
    auto* window = Game::WindowsMgr().FindWindow<GuideImageWnd>();
    if (!window || !std::exchange(window->mIsGuide, false)) return;
    window->Close();
}

void GuideImageWnd::BeforeClose() {
    mContentLoader = nullptr;
    mIsGuide = false;
}

}  // namespace VurHotfixRunTime
