#include "ui/framework/WindowBase.h"

#include "engine/Log.h"
#include "engine/RectTransform.h"
#include "engine/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "framework/assets/HeldBundle.h"
#include "framework/registry/Registry.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "ui/framework/PointerListener.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

using VurHotfixFramework::HeldBundle;

WindowBase::WindowBase() = default;
WindowBase::~WindowBase() = default;

const char* WindowBase::BundleName() const {
    if (!mClassName) mClassName = VurHotfixFramework::ShortName(typeid(*this)).data();
    return mClassName;
}

// ---- Loading a window

void WindowBase::PreLoad(std::function<void()> loadedHandle) {
    mIsDestroyed = false;
    if (!mIsInited) return LoadWindowAsync(std::move(loadedHandle)).Forget();
    if (loadedHandle) loadedHandle();
}

void WindowBase::LoadWindowSync() {
    HeldBundle bundle(EABType::UI, BundleName());
    if (!mIsInited) CloneView(std::move(bundle));  // a load that is still under way then ends by itself
}

engine::Task<> WindowBase::LoadWindowAsync(std::function<void()> loadedHandle) {
    ++mLoads;
    const long begin = engine::Time::FrameCount();
    HeldBundle bundle;
    try {
        bundle = co_await HeldBundle::Load(EABType::UI, BundleName());
        const auto makePart = [&] {
            const auto* view = bundle.FindAsset<engine::TemplateAsset>(BundleName());
            return view && view->MakePart();
        };
        if (engine::Time::FrameCount() != begin) co_await engine::NextFrame();
        while (makePart()) co_await engine::NextFrame();  // makes one part of the template each frame
        static long frameOfLast = -1;  // views of windows that open together are made one after the other
        while (std::exchange(frameOfLast, engine::Time::FrameCount()) == engine::Time::FrameCount())
            co_await engine::NextFrame();
    } catch (...) {
        --mLoads;
        throw;
    }
    --mLoads;
    if (loadedHandle) loadedHandle();
    if (mIsDestroyed || mIsInited) co_return;  // another load was quicker, or nobody wants the view any more
    CloneView(std::move(bundle));
    if (mIsShowAfterLoaded) {  // the window is filled one frame after its view is made
        ++mLoads;
        co_await engine::NextFrame();
        --mLoads;
    }
    if (mIsShowAfterLoaded && mIsInited && !mIsVisible) Show();
}

void WindowBase::CloneView(HeldBundle bundle) {
    const auto* view = bundle.Asset<engine::TemplateAsset>();
    if (!view) throw std::runtime_error("the window has no template: " + std::string(BundleName()));
    mBundle = std::make_unique<HeldBundle>(std::move(bundle));
    try {
        engine::Node* made = view->Instantiate(mParentNodeTrans);
        if (!made) throw std::runtime_error("the window's template makes no view: " + std::string(BundleName()));
        InitWindow(made);
    } catch (...) {
        Destroy();  // no half-made view stays on the screen; the next show tries again
        throw;
    }
}

void WindowBase::InitWindow(engine::Node* view) {
    if (!view || mIsInited) return;
    std::erase_if(mFormerChildren, [](const auto& child) { return !child->IsLoading(); });
    view->SetParent(mParentNodeTrans, false);
    if (auto* rect = view->Rect()) {
        rect->Stretch();
        if (!mParentWindow) {
            const auto* scaler = view->GetAbove<engine::CanvasScaler>();
            rect->SetAnchors({0, 0.5f}, {1, 0.5f});
            rect->SetOffsets({}, {});
            rect->SetSize({rect->Size().x, scaler ? scaler->referenceResolution.y : 720});
        }
    }
    // Gives every top window a canvas, whether its template has one or not: windows lie above each other as a whole.
    if (!mParentWindow && !view->Get<engine::Canvas>()) view->Add<engine::Canvas>()->overrideSorting = true;
    mCanvasOrders.clear();
    for (auto* canvas : view->GetAllBelow<engine::Canvas>())
        if (canvas->overrideSorting) mCanvasOrders.emplace_back(canvas, canvas->sortingOrder);
    mGameObject = view;
    AfterInit();
    InitSubWindow();
    SetVisible(false);
    mIsInited = true;
}

// ---- Showing and closing

void WindowBase::SetShowHandle(ShowedHandle handle) {
    if (handle) mShowedHandles.push_back(std::move(handle));
}

void WindowBase::Show(ShowedHandle showedHandle) {
    mIsDestroyed = false;
    SetShowHandle(std::move(showedHandle));
    if (!mIsInited) {
        mIsShowAfterLoaded = true;
        if (IsLoadAsync()) {
            LoadWindowAsync({}).Forget();
            return;
        }
        LoadWindowSync();
    }
    SetVisible(true);
    if (mParentWindow) SetCanvsSortOrder(mParentWindow->mOrder + WindowsManager::DepthBetweenParent);
    SortCanvas();
    EachComponent([](WndComponentBase& component) { component.AfterShow(); });
    AfterShow();
    for (const auto& handle : std::exchange(mShowedHandles, {})) handle(*this);
}

void WindowBase::Close() {
    mShowedHandles.clear();
    mIsShowAfterLoaded = false;
    if (!mIsInited || !mIsVisible || mIsClosing) return;
    mIsClosing = true;  // BeforeClose may call Close again
    for (size_t index = 0; index < mChildWindows.size(); ++index) mChildWindows[index]->Close();
    engine::RunGuarded(BundleName(), [this] {
        EachComponent([](WndComponentBase& component) { component.BeforeClose(); });
        BeforeClose();
    });
    mIsClosing = false;
    StopListening();
    ReleaseIcons();
    SetVisible(false);
}

void WindowBase::Destroy() {
    BeforeDestory();
    StopListening();
    ReleaseIcons();
    for (const auto& component : mComponents) component->Dispose();
    mComponents.clear();
    for (const auto& child : mChildWindows) child->Destroy();
    std::move(mChildWindows.begin(), mChildWindows.end(), std::back_inserter(mFormerChildren));
    mChildWindows.clear();
    mIsDestroyed = true;
    mIsInited = mIsVisible = mIsShowAfterLoaded = false;
    if (mGameObject) mGameObject->Destroy();
    mGameObject = nullptr;
    mBundle.reset();
}

void WindowBase::SetVisible(bool visible) {
    mIsVisible = visible;
    SetActive(mGameObject, visible);
}

// ---- The order in which windows are drawn

void WindowBase::SetCanvsSortOrder(int order) {
    mOrder = order;
    if (!mIsVisible) return;
    SortCanvas();
    ReSortOrder();
}

void WindowBase::SortCanvas() {
    for (const auto& [canvas, offset] : mCanvasOrders)
        if (canvas) canvas->sortingOrder = mOrder + offset;
    EachVisibleChild(
        [this](WindowBase& child) { child.SetCanvsSortOrder(mOrder + WindowsManager::DepthBetweenParent); });
}

// ---- Updates of the window, its components and child windows

template <class Step>
void WindowBase::EachVisibleChild(Step step) {
    for (size_t index = 0; index < mChildWindows.size(); ++index)
        if (mChildWindows[index]->mIsVisible) step(*mChildWindows[index]);
}

void WindowBase::InternalUpdate(float deltaTime) {
    EachComponent([deltaTime](WndComponentBase& component) { component.Update(deltaTime); });
    Update(deltaTime);
    EachVisibleChild([deltaTime](WindowBase& child) { child.InternalUpdate(deltaTime); });
}

void WindowBase::InternalUpdateOneSecond(float time) {
    UpdateOneSecond(time);
    EachVisibleChild([time](WindowBase& child) { child.InternalUpdateOneSecond(time); });
}

void WindowBase::InternalUpdate10Frame(float time) {
    Update10Frame(time);
    EachVisibleChild([time](WindowBase& child) { child.InternalUpdate10Frame(time); });
}

// ---- Child windows

void WindowBase::AddChildWindow(std::unique_ptr<WindowBase> child, engine::Node* parentNode, engine::Node* childGo) {
    WindowBase* added = child.get();
    added->mParentWindow = this;
    added->mParentNodeTrans = parentNode;
    mChildWindows.push_back(std::move(child));
    added->InitWindow(childGo);
}

WindowBase* WindowBase::CreateChildWindow(std::string_view name, engine::Node* parentNode, engine::Node* childGo) {
    auto made = Registry::Make<WindowBase>(name);
    if (!made) {
        Logger::LogErrorFormat("there is no window {0}", name);
        return nullptr;
    }
    for (const auto& child : mChildWindows)
        if (typeid(*child) == typeid(*made)) return child.get();
    WindowBase* child = made.get();
    AddChildWindow(std::move(made), parentNode, childGo);
    return child;
}

WindowBase* WindowBase::GetChildWndByName(std::string_view name) const {
    for (const auto& child : mChildWindows)
        if (name == child->BundleName()) return child.get();
    return nullptr;
}

// ---- Components: the last attached comes first

template <class Step>
void WindowBase::EachComponent(Step step) {
    for (size_t index = mComponents.size(); index-- > 0;)
        if (index < mComponents.size() && !mComponents[index]->IsDispose) step(*mComponents[index]);
}

WndComponentBase* WindowBase::FindComponent(const std::type_info& type) const {
    for (const auto& component : mComponents)
        if (typeid(*component) == type && !component->IsDispose) return component.get();
    return nullptr;
}

void WindowBase::AttachComponent(std::unique_ptr<WndComponentBase> component) {
    const std::type_info& type = typeid(*component);
    if (FindComponent(type))
        throw std::logic_error("AddComponent, component already exist, component: " +
                               VurHotfixFramework::FullName(type));
    component->Parent = this;
    mComponents.push_back(std::move(component));
}

void WindowBase::DropComponent(const std::type_info& type) {
    if (WndComponentBase* component = FindComponent(type)) component->Dispose();
}

// ---- Finding nodes in the view

engine::Node* WindowBase::Find(std::string_view name, engine::Node* below) const {
    engine::Node* found = TryFind(name, below);
    if (!found && below) ReportMissing(name, typeid(engine::Node));
    return found;
}

engine::Node* WindowBase::FindByPath(std::string_view path, engine::Node* below) {
    return Utility::GameObj::FindByPath(below, path);
}

void WindowBase::ReportMissing(std::string_view name, const std::type_info& type) const {
    Logger::LogWarningFormat("{0}: the template has no {1} \"{2}\"", BundleName(), VurHotfixFramework::FullName(type),
                             name);
}

void WindowBase::SetText(engine::Text* text, engine::FormatValue value) {
    if (text) text->SetText(value.Text());
}

void WindowBase::SetText(std::string_view name, engine::FormatValue text, engine::Node* below) {
    SetText(Find<engine::Text>(name, below), text);
}

void WindowBase::SetIcon(std::string_view name, EIconType kind, const std::string& icon, engine::Node* below) {
    SetIcon(Find<engine::Image>(name, below), kind, icon);
}

void WindowBase::SetPicture(std::string_view name, const std::string& atlas, const std::string& sprite,
                            engine::Node* below) {
    SetPicture(Find<engine::Image>(name, below), atlas, sprite);
}

void WindowBase::Bind(engine::Node* node, Pointer what, PointerHandler handler) {
    if (!node || !handler) return;
    auto* receiver = PointerListener::Get(node);
    using Handlers = engine::PointerReceiver::Handlers;
    constexpr std::array<Handlers engine::PointerReceiver::*, 8> kinds{
        &engine::PointerReceiver::click, &engine::PointerReceiver::down,   &engine::PointerReceiver::up,
        &engine::PointerReceiver::enter, &engine::PointerReceiver::exit,   &engine::PointerReceiver::beginDrag,
        &engine::PointerReceiver::drag,  &engine::PointerReceiver::endDrag};
    (receiver->*kinds[static_cast<size_t>(what)]).Set(std::move(handler));
}

}  // namespace VurHotfixRunTime
