#include "ui/pictures/WindowModel.h"

#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "engine/world/Skeleton.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

using VurHotfixFramework::HeldBundle;

namespace {
constexpr float kUnitsInWindow = 2;  // canvas units for one unit of the figure
}

WindowModel::WindowModel(const std::string& bundle, engine::Node* parent)
    : mSelf(std::make_shared<WindowModel*>(this)), mNode(engine::Node::Create(bundle, parent)) {
    mNode->SetLayer(parent->Layer());
    mNode->Add<engine::RectTransform>()->SetSizeDelta({});
    mNode->Add<engine::Skeleton>()->scale = kUnitsInWindow;
    Load(mSelf, bundle).Forget();
}

WindowModel::~WindowModel() {
    if (mNode) mNode->Destroy();
}

engine::Task<> WindowModel::Load(std::weak_ptr<WindowModel*> model, std::string name) {
    HeldBundle bundle = co_await HeldBundle::Load(EABType::UnitSkeletonInfo, std::move(name));
    if (const auto wanted = model.lock()) (*wanted)->OnLoaded(std::move(bundle));
}

void WindowModel::OnLoaded(HeldBundle bundle) {
    mBundle = std::move(bundle);
    auto* data = mBundle.Asset<engine::SkeletonData>();
    engine::Skeleton* skeleton = Animation();
    if (!data || !skeleton) return;
    skeleton->data = data;
    skeleton->Play(mAnimationName, mIsLooping);
    if (const auto handle = std::exchange(mLoadedHandle, nullptr)) handle(*this);
}

engine::Skeleton* WindowModel::Animation() const { return mNode ? mNode->Get<engine::Skeleton>() : nullptr; }

void WindowModel::PlayAnimation(const std::string& name, bool loop) {
    mAnimationName = name;
    mIsLooping = loop;
    if (auto* skeleton = Animation(); skeleton && skeleton->data) skeleton->Play(name, loop);
}

void WindowModel::SetOrder(int order) {
    if (auto* skeleton = Animation()) skeleton->sortingOrder = order;
}

void WindowModel::SetVisible(bool visible) {
    if (mNode) mNode->SetActive(visible);
}

void WindowModel::SetFlipX(bool flip) {
    if (auto* skeleton = Animation()) skeleton->flipX = flip;
}

void WindowModel::FadeIn() {
    auto* skeleton = Animation();
    if (!skeleton) return;
    SetVisible(true);
    skeleton->color = {1, 1, 1, 0};
    engine::ColorTo(mNode, {}, 0.5f).SetRealTime();
}

void WindowModel::WhenLoaded(LoadedHandle handle) {
    if (auto* skeleton = Animation(); skeleton && skeleton->data)
        handle(*this);
    else
        mLoadedHandle = std::move(handle);
}

}  // namespace VurHotfixRunTime
