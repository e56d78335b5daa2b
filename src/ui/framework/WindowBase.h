#pragma once
#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/Task.h"
#include "framework/events/EventListener.h"
#include "ui/pictures/IconOwner.h"

namespace engine {
class Canvas;
class Text;
struct PointerEvent;
}  // namespace engine

namespace VurHotfixFramework {
class HeldBundle;
}

namespace VurHotfixRunTime {

class WndComponentBase;

// Every screen and popup of the game. A window lives for the whole run and owns one view, cloned from the template that
// BundleName names when it is first shown; afterwards it is hidden and shown again.
//
//   class MailWnd final : public WindowBase {              // its template: assets/ui/MailWnd.xml
//   public:
//       void InitData(int page) { mPage = page; }          // takes the values of ShowWindow<MailWnd>(3)
//   protected:
//       void AfterInit() override;                         // finds its controls and binds clicks, once
//       void AfterShow() override;                         // fills itself; closing ends its listening and icons
//   };
//   static const auto sType = Describe<MailWnd, WindowBase>();   // in the .cpp: reached by its name
//
// ui/Window.h lists the pieces that windows are built from.
class WindowBase : public VurHotfixFramework::EventListener, protected IconOwner {
public:
    // Layers from bottom to top, as bits for closing several at once.
    enum class EWindowType {
        Invalid = 0,
        None = 1,
        Main = 2,
        Normal = 4,
        Tips = 8,
        Guide = 16,
        Loading = 32,
        SystemNotice = 64,
        ALL = 127,
        AllButMain = 61,  // leaves out the system's notices as well
    };
    using ShowedHandle = std::function<void(WindowBase&)>;

    WindowBase();
    ~WindowBase() override;

    // Returns the name of the UI bundle and of the template in it.
    virtual const char* BundleName() const;  // by default the class's name
    // Returns false when the window must be ready in the same frame.
    virtual bool IsLoadAsync() const { return true; }

    // ---- Showing and closing. Top windows are shown and closed through the windows manager.
    void PreLoad(std::function<void()> loadedHandle = {});
    // Shows the window. If it is open already, AfterShow runs again, without BeforeClose in between.
    void Show(ShowedHandle showedHandle = {});
    // Sets a handler that runs once, after the next completed show.
    void SetShowHandle(ShowedHandle handle);
    void Close();
    // Closes the window for the player, or for a jump to another window.
    virtual void ManualClose() { Close(); }
    // Destroys the view; the next show makes a new one.
    void Destroy();

    bool IsVisible() const { return mIsVisible; }
    bool IsInited() const { return mIsInited; }
    bool IsLoading() const { return mLoads > 0; }
    bool IsDestroyed() const { return mIsDestroyed; }
    engine::Node* gameObject() const { return mGameObject; }
    engine::Node* ParentNodeTrans() const { return mParentNodeTrans; }
    void SetParentNodeTrans(engine::Node* node) { mParentNodeTrans = node; }
    EWindowType WindowType() const { return mWindowType; }
    int Order() const { return mOrder; }
    void SetCanvsSortOrder(int order);

    void InternalUpdate(float deltaTime);
    void InternalUpdateOneSecond(float time);
    void InternalUpdate10Frame(float time);

    // ---- Child windows live inside their parent's view: on one of its nodes, or with their own template below a node.
    template <class T>
    T* CreateChildWindow(engine::Node* parentNode, engine::Node* childGo = nullptr) {
        if (T* child = GetChildWindow<T>()) return child;
        auto made = std::make_unique<T>();
        T* child = made.get();
        AddChildWindow(std::move(made), parentNode, childGo);
        return child;
    }
    // Makes a child by its class's name, for another feature's page; null when there is no such window.
    WindowBase* CreateChildWindow(std::string_view name, engine::Node* parentNode, engine::Node* childGo = nullptr);
    template <class T>
    T* GetChildWindow() const {
        for (const auto& child : mChildWindows)
            if (typeid(*child) == typeid(T)) return static_cast<T*>(child.get());
        return nullptr;
    }
    WindowBase* GetChildWndByName(std::string_view name) const;
    size_t ChildWndCount() const { return mChildWindows.size(); }
    WindowBase* ParentWindow() const { return mParentWindow; }

    // ---- Components follow the window's shows, closes and updates; one of each class.
    template <class K, class... A>
    K* AddComponent(A&&... arguments) {
        auto made = std::make_unique<K>();
        K* component = made.get();
        AttachComponent(std::move(made));
        if constexpr (requires { component->Init(std::forward<A>(arguments)...); })
            component->Init(std::forward<A>(arguments)...);
        return component;
    }
    template <class K>
    K* GetComponent() const {
        return static_cast<K*>(FindComponent(typeid(K)));
    }
    template <class K>
    void RemoveComponent() {
        DropComponent(typeid(K));
    }

protected:
    virtual void AfterInit() {}      // once, when the view is made
    virtual void InitSubWindow() {}  // after AfterInit: makes child windows
    virtual void AfterShow() {}      // at every show
    virtual void BeforeClose() {}    // before closing; listening ends by itself
    virtual void BeforeDestory() {}
    virtual void Update(float deltaTime) {}  // deltaTime: real seconds
    virtual void UpdateOneSecond(float time) {}
    virtual void Update10Frame(float time) {}
    // Runs when the window's canvases got another order, so that what draws outside canvases can follow.
    virtual void ReSortOrder() {}

    void SetWindowType(EWindowType type) { mWindowType = type; }

    // ---- These find the view's nodes by name: the node itself, a direct child, then depth first. A name that the
    // template lacks is logged; TryFind asks for a node that may be missing.
    engine::Node* Find(std::string_view name) const { return Find(name, mGameObject); }
    engine::Node* Find(std::string_view name, engine::Node* below) const;
    engine::Node* TryFind(std::string_view name) const { return TryFind(name, mGameObject); }
    static engine::Node* TryFind(std::string_view name, engine::Node* below) {
        return below ? below->Find(name) : nullptr;
    }
    template <class T>
    T* Find(std::string_view name) const {
        return Find<T>(name, mGameObject);
    }
    template <class T>
    T* Find(std::string_view name, engine::Node* below) const {
        engine::Node* node = Find(name, below);
        T* found = node ? node->Get<T>() : nullptr;
        if (node && !found) ReportMissing(name, typeid(T));
        return found;
    }
    // Follows a path of direct children, "CC/Info/Text". Logs a missing node and goes on with the next name.
    engine::Node* FindByPath(std::string_view path) const { return FindByPath(path, mGameObject); }
    static engine::Node* FindByPath(std::string_view path, engine::Node* below);
    template <class T>
    T* FindByPath(std::string_view path) const {
        engine::Node* node = FindByPath(path);
        T* found = node ? node->Get<T>() : nullptr;
        if (node && !found) ReportMissing(path, typeid(T));
        return found;
    }

    // ---- These change controls by name, in the whole view or below one node, such as a row. A name that the template
    // lacks is logged; without a node nothing happens.
    void SetText(std::string_view name, engine::FormatValue text) { SetText(name, text, mGameObject); }
    void SetText(std::string_view name, engine::FormatValue text, engine::Node* below);
    void SetActive(std::string_view name, bool active) { SetActive(name, active, mGameObject); }
    void SetActive(std::string_view name, bool active, engine::Node* below) { SetActive(Find(name, below), active); }
    using IconOwner::SetIcon;
    using IconOwner::SetPicture;
    void SetIcon(std::string_view name, EIconType kind, const std::string& icon) {
        SetIcon(name, kind, icon, mGameObject);
    }
    void SetIcon(std::string_view name, EIconType kind, const std::string& icon, engine::Node* below);
    void SetPicture(std::string_view name, const std::string& atlas, const std::string& sprite) {
        SetPicture(name, atlas, sprite, mGameObject);
    }
    void SetPicture(std::string_view name, const std::string& atlas, const std::string& sprite, engine::Node* below);
    template <class F>
    void RegisterEventClick(std::string_view name, F handler) {
        RegisterEventClick(Find(name), std::move(handler));
    }

    // These take a control instead of its name, which is faster for what changes often. For null nothing happens.
    static void SetText(engine::Text* text, engine::FormatValue value);
    static void SetActive(engine::Node* node, bool active) {
        if (node) node->SetActive(active);
    }
    static void SetActive(engine::Component* component, bool active) {
        if (component) component->node()->SetActive(active);
    }

    // Each binds a handler in place of the one before. The handler takes the event or nothing.
    template <class F>
    void RegisterEventClick(engine::Node* node, F handler) {
        Bind(node, Pointer::Click, Handler(std::move(handler)));
    }
    template <class F>
    void RegisterEventClickDown(engine::Node* node, F handler) {
        Bind(node, Pointer::Down, Handler(std::move(handler)));
    }
    template <class F>
    void RegisterEventClickUp(engine::Node* node, F handler) {
        Bind(node, Pointer::Up, Handler(std::move(handler)));
    }
    template <class F>
    void RegisterEventClickEnter(engine::Node* node, F handler) {
        Bind(node, Pointer::Enter, Handler(std::move(handler)));
    }
    template <class F>
    void RegisterEventClickExit(engine::Node* node, F handler) {
        Bind(node, Pointer::Exit, Handler(std::move(handler)));
    }
    template <class F>
    void RegisterEventClickBeginDrag(engine::Node* node, F handler) {
        Bind(node, Pointer::BeginDrag, Handler(std::move(handler)));
    }
    template <class F>
    void RegisterEventClickDrag(engine::Node* node, F handler) {
        Bind(node, Pointer::Drag, Handler(std::move(handler)));
    }
    template <class F>
    void RegisterEventClickEndDrag(engine::Node* node, F handler) {
        Bind(node, Pointer::EndDrag, Handler(std::move(handler)));
    }

private:
    enum class Pointer { Click, Down, Up, Enter, Exit, BeginDrag, Drag, EndDrag };
    using PointerHandler = std::function<void(engine::PointerEvent&)>;
    template <class F>
    static PointerHandler Handler(F handler) {
        if constexpr (std::is_invocable_v<F, engine::PointerEvent&>)
            return handler;
        else
            return [handler = std::move(handler)](engine::PointerEvent&) mutable { handler(); };
    }
    static void Bind(engine::Node* node, Pointer what, PointerHandler handler);
    void ReportMissing(std::string_view name, const std::type_info& type) const;

    void LoadWindowSync();
    engine::Task<> LoadWindowAsync(std::function<void()> loadedHandle);
    void CloneView(VurHotfixFramework::HeldBundle bundle);
    void InitWindow(engine::Node* view);
    void SetVisible(bool visible);
    void SortCanvas();
    void AddChildWindow(std::unique_ptr<WindowBase> child, engine::Node* parentNode, engine::Node* childGo);
    template <class Step>
    void EachComponent(Step step);
    template <class Step>
    void EachVisibleChild(Step step);
    void AttachComponent(std::unique_ptr<WndComponentBase> component);
    WndComponentBase* FindComponent(const std::type_info& type) const;
    void DropComponent(const std::type_info& type);

    engine::Ref<engine::Node> mParentNodeTrans;
    engine::Ref<engine::Node> mGameObject;
    std::unique_ptr<VurHotfixFramework::HeldBundle> mBundle;  // the view's bundle
    bool mIsVisible = false;
    mutable const char* mClassName = nullptr;
    bool mIsInited = false;
    bool mIsDestroyed = false;
    bool mIsShowAfterLoaded = false;
    bool mIsClosing = false;
    int mLoads = 0;
    std::vector<ShowedHandle> mShowedHandles;
    WindowBase* mParentWindow = nullptr;
    std::vector<std::unique_ptr<WindowBase>> mChildWindows;
    std::vector<std::unique_ptr<WindowBase>> mFormerChildren;  // children of a former view: their code may still run
    std::vector<std::pair<engine::Ref<engine::Canvas>, int>> mCanvasOrders;
    EWindowType mWindowType = EWindowType::Normal;
    int mOrder = 0;
    std::vector<std::unique_ptr<WndComponentBase>> mComponents;  // also disposed ones: the window may point to them
};

// The base of parts that several windows use. A part is shown, updated and closed with its window: see AddComponent.
class WndComponentBase {
public:
    virtual ~WndComponentBase() = default;
    virtual void AfterShow() {}
    virtual void BeforeClose() {}
    virtual void Update(float deltaTime) {}
    virtual void Dispose() { IsDispose = true; }

    WindowBase* Parent = nullptr;
    bool IsDispose = false;
};

}  // namespace VurHotfixRunTime
