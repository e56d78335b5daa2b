#include "startup/screens/UpdateUI.h"

#include "engine/Format.h"
#include "startup/basics/Utility.h"

namespace VurBaseFramework {

void UpdateUI::AfterInit() {
    mCheckingGo = Utility::GameObj::Find(RootGo(), "CheckUpdate");
    mUpdateingGo = Utility::GameObj::Find(RootGo(), "Updateing");
    mUpdateTipText = Utility::GameObj::Find<engine::Text>(mUpdateingGo, "Label_Tip");
    mDownloadProgressSlider = Utility::GameObj::Find<engine::Slider>(mUpdateingGo, "Slider_Progress");
}

void UpdateUI::ShowChecking() {
    Utility::GameObj::SetActive(mCheckingGo, true);
    Utility::GameObj::SetActive(mUpdateingGo, false);
}

void UpdateUI::ShowUpdateing() {
    Utility::GameObj::SetActive(mCheckingGo, false);
    Utility::GameObj::SetActive(mUpdateingGo, true);
    mUpdateProgress = mShowProgress = 0;
    mLastShowProgress = -1;
    Refresh();
}

void UpdateUI::Update(float deltaTime) {
    if (mUpdateProgress <= mShowProgress) return;
    mShowProgress = std::min(mShowProgress + deltaTime * SPEED, mUpdateProgress);
    Refresh();
}

void UpdateUI::Refresh() {
    if (mShowProgress - static_cast<float>(mLastShowProgress) >= 1) {
        mLastShowProgress = static_cast<int>(mShowProgress);
        if (mUpdateTipText) mUpdateTipText->SetText(engine::Format("{0} %", mLastShowProgress));
    }
    if (mDownloadProgressSlider) mDownloadProgressSlider->SetValue(mShowProgress * 0.01f);
}

}  // namespace VurBaseFramework
