#include "startup/screens/UIBase.h"

#include "engine/RectTransform.h"
#include "engine/system/Bundle.h"
#include "startup/basics/Utility.h"

namespace VurBaseFramework {

void UIBase::Init() {
    const auto* layout = engine::Resources::Load<engine::TemplateAsset>(ResName());
    if (!layout || !mParentNodeTrans) return;
    mRootGo = layout->Instantiate(mParentNodeTrans);
    if (!mRootGo) return;
    if (engine::RectTransform* rect = mRootGo->Rect()) rect->Stretch();
    mRootGo->SetActive(false);
    mIsInit = true;
    AfterInit();
}

void UIBase::Show() {
    if (mIsShowed) return;
    if (!mIsInit) Init();
    Utility::GameObj::SetActive(mRootGo, true);
    mIsShowed = true;
    AfterShow();
}

void UIBase::Close() {
    if (!mIsShowed) return;
    BeforeClose();
    Utility::GameObj::SetActive(mRootGo, false);
    mIsShowed = false;
}

void UIBase::RegisterEventClick(engine::Node* node, engine::PointerReceiver::Handlers::Handler click) {
    if (node && click) node->GetOrAdd<engine::PointerReceiver>()->click.Add(std::move(click));
}

}  // namespace VurBaseFramework
