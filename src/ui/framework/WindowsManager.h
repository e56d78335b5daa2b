#pragma once
#include "framework/IWindowsManager.h"
#include "framework/objects/GameModule.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Owns every top window, one of each class, for the whole run. The shown windows of a layer lie above each other in the
// order in which they were shown last.
//
//   Game::WindowsMgr().ShowWindow<MailWnd>();
//   Game::WindowsMgr().ShowWindow<ShopWnd>(ShopTab::Gems, itemId);     // handed to its InitData
class WindowsManager final : public VurHotfixFramework::GameModuleBase, public IWindowsManager {
public:
    static constexpr int SortOrderBetweenWindow = 20;
    static constexpr int DepthBetweenParent = 2;
    using EWindowType = WindowBase::EWindowType;

    void SetWindowsRoot(engine::Node* root) override { mWindowRootTrans = root; }
    engine::Node* WindowsRoot() const { return mWindowRootTrans; }

    // Returns the window of exactly this class, or none when it was never created.
    template <class T>
    T* FindWindow() const {
        return static_cast<T*>(Find(typeid(T)));
    }
    WindowBase* FindWindowByName(std::string_view bundleName) const;
    template <class T>
    T* CreateWindow() {
        if (T* window = FindWindow<T>()) return window;
        return static_cast<T*>(Register(std::make_unique<T>()));
    }
    // Returns a window by its class's name, and makes it when needed; null when there is no such window.
    WindowBase* CreateWindowByName(std::string_view name);

    template <class T>
    T* PreLoadWindow(std::function<void()> loadedHandle = {}) {
        T* window = CreateWindow<T>();
        window->PreLoad(std::move(loadedHandle));
        return window;
    }
    template <class T, class... A>
    T* ShowWindow(A&&... values) {
        return ShowWindowThen<T>({}, std::forward<A>(values)...);
    }
    // Shows a window. The handle runs when the window is shown, which may be some frames later.
    template <class T, class... A>
    T* ShowWindowThen(WindowBase::ShowedHandle showedHandle, A&&... values) {
        T* window = CreateWindow<T>();
        BringToTop(window);
        if constexpr (requires { window->InitData(std::forward<A>(values)...); })
            window->InitData(std::forward<A>(values)...);
        else
            static_assert(sizeof...(A) == 0, "the window's InitData does not take these values");
        window->Show(std::move(showedHandle));
        return window;
    }
    WindowBase* ShowWindowByName(std::string_view name, WindowBase::ShowedHandle showedHandle = {});

    template <class T>
    void CloseWindow() {
        if (T* window = FindWindow<T>()) Close(window);
    }
    void Close(WindowBase* window);
    // Closes every visible or loading window of these layers, except one.
    void CloseWindow(EWindowType layers, const WindowBase* except = nullptr);
    // Whether the node belongs to a shown window of this layer.
    bool IsOn(EWindowType layer, const engine::Node* node) const;
    template <class T>
    void DestroyWindow() {
        if (T* window = FindWindow<T>()) window->Destroy();
    }

    void Update(float deltaTime) override;
    void Shutdown() override;

private:
    WindowBase* Find(const std::type_info& type) const;
    WindowBase* Register(std::unique_ptr<WindowBase> window);
    void BringToTop(WindowBase* window);

    engine::Ref<engine::Node> mWindowRootTrans;
    std::vector<std::unique_ptr<WindowBase>> mWindowsList;
    std::map<EWindowType, std::vector<WindowBase*>> mWinType2Windows;  // shown or loading, bottom first
    float mDeltaTime = 0;
    float mDeltaTime2 = 0;
    int mDeltaFrame = 0;
};

}  // namespace VurHotfixRunTime
