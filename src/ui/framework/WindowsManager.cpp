#include "ui/framework/WindowsManager.h"

#include "engine/Log.h"
#include "engine/Time.h"
#include "framework/registry/Registry.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

namespace {

const WindowsModule<WindowsManager> sModule;

int BaseOrder(WindowBase::EWindowType layer) {
    using enum WindowBase::EWindowType;
    constexpr std::array layers{None, Main, Normal, Tips, Guide, Loading, SystemNotice};
    const auto found = std::find(layers.begin(), layers.end(), layer);
    return found == layers.end() ? 0 : static_cast<int>(found - layers.begin()) * 200;
}

}  // namespace

WindowBase* WindowsManager::Find(const std::type_info& type) const {
    for (const auto& window : mWindowsList)
        if (typeid(*window) == type) return window.get();
    return nullptr;
}

WindowBase* WindowsManager::FindWindowByName(std::string_view bundleName) const {
    for (const auto& window : mWindowsList) {
        const char* name = window->BundleName();
        // Compares the first letter alone before the whole name: that is faster.
        if (bundleName.starts_with(*name) && bundleName == name) return window.get();
    }
    return nullptr;
}

WindowBase* WindowsManager::Register(std::unique_ptr<WindowBase> window) {
    window->SetParentNodeTrans(mWindowRootTrans);
    mWindowsList.push_back(std::move(window));
    return mWindowsList.back().get();
}

WindowBase* WindowsManager::CreateWindowByName(std::string_view name) {
    const TypeDescriptor* type = Registry::Find(name);
    if (!type || !Registry::IsA(*type, typeid(WindowBase))) {
        Logger::LogErrorFormat("there is no window {0}", name);
        return nullptr;
    }
    if (WindowBase* window = Find(*type->type)) return window;
    auto made = Registry::Make<WindowBase>(name);
    return made ? Register(std::move(made)) : nullptr;
}

WindowBase* WindowsManager::ShowWindowByName(std::string_view name, WindowBase::ShowedHandle showedHandle) {
    WindowBase* window = CreateWindowByName(name);
    if (!window) return nullptr;
    BringToTop(window);
    window->Show(std::move(showedHandle));
    return window;
}

// Puts a window on top of its layer. Drops windows that closed by themselves from the layer's list.
void WindowsManager::BringToTop(WindowBase* window) {
    auto& shown = mWinType2Windows[window->WindowType()];
    std::erase_if(
        shown, [window](const WindowBase* one) { return one == window || (!one->IsLoading() && !one->IsVisible()); });
    shown.push_back(window);
    int order = BaseOrder(window->WindowType());
    for (WindowBase* one : shown) {
        one->SetCanvsSortOrder(order);
        order += SortOrderBetweenWindow;
    }
}

void WindowsManager::Close(WindowBase* window) {
    std::erase(mWinType2Windows[window->WindowType()], window);
    window->Close();
}

void WindowsManager::CloseWindow(EWindowType layers, const WindowBase* except) {
    for (size_t index = 0; index < mWindowsList.size(); ++index) {
        WindowBase* window = mWindowsList[index].get();
        if (window != except && (window->IsVisible() || window->IsLoading()) &&
            (static_cast<int>(window->WindowType()) & static_cast<int>(layers)))
            Close(window);
    }
}

bool WindowsManager::IsOn(EWindowType layer, const engine::Node* node) const {
    return node && std::ranges::any_of(mWindowsList, [&](const auto& window) {
               return window->WindowType() == layer && window->IsVisible() && node->IsBelow(window->gameObject());
           });
}

void WindowsManager::Update(float deltaTime) {
    mDeltaTime += deltaTime;
    mDeltaTime2 += deltaTime;
    const bool isSecond = mDeltaTime >= 1, isTenth = ++mDeltaFrame >= 10;
    const size_t count = mWindowsList.size();
    for (size_t index = 0; index < count; ++index) {
        WindowBase* window = mWindowsList[index].get();
        if (!window->IsVisible()) continue;
        engine::RunGuarded(window->BundleName(), [&] {
            window->InternalUpdate(engine::Time::UnscaledDelta());
            if (isSecond) window->InternalUpdateOneSecond(mDeltaTime);
            if (isTenth) window->InternalUpdate10Frame(mDeltaTime2);
        });
    }
    if (isSecond) mDeltaTime = 0;
    if (isTenth) mDeltaTime2 = 0, mDeltaFrame = 0;
}

void WindowsManager::Shutdown() {
    for (const auto& window : mWindowsList) window->Destroy();
    mWinType2Windows.clear();
    std::exchange(mWindowsList, {});  // a window's end may still look for another one
}

}  // namespace VurHotfixRunTime
