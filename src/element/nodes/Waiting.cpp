// Nodes that wait: for a time, a trigger, a key, a click, an element that comes or goes; and a few that never wait.
#include "element/core/AssetVariables.h"
#include "element/core/Element.h"
#include "element/core/Node.h"
#include "engine/Time.h"
#include "engine/system/Input.h"

namespace ElementFramework {

class Go final : public Node {
public:
    std::shared_ptr<IntVar> Line = std::make_shared<IntVar>();

protected:
    int OnUpdate() override { return Line->getValue(); }
};

class SetBool final : public Node {
public:
    std::shared_ptr<BoolVar> Target = std::make_shared<BoolVar>(), mValue = std::make_shared<BoolVar>();

protected:
    int OnUpdate() override {
        Target->setValue(mValue->getValue());
        return 1;
    }
};

class TriggerEvent final : public Node {
public:
    std::shared_ptr<TriggerVar> trigger = std::make_shared<TriggerVar>();

protected:
    int OnUpdate() override {
        trigger->setValue(true);
        return 1;
    }
};

class WaitEvent final : public Node {
public:
    std::shared_ptr<TriggerVar> trigger = std::make_shared<TriggerVar>();

protected:
    int OnUpdate() override { return trigger->getValue(); }
};

// Is done each time that `Second` real seconds have passed since its start, or since it was last done.
class WaitForSecond final : public Node {
public:
    std::shared_ptr<FloatVar> Second = std::make_shared<FloatVar>();

protected:
    void OnStart() override { mSince = engine::Time::UnscaledNow(); }
    int OnUpdate() override {
        const double now = engine::Time::UnscaledNow();
        if (now - mSince < static_cast<double>(Second->getValue())) return 0;
        mSince = now;
        return 1;
    }

private:
    double mSince = 0;
};

// The base of nodes that watch a key, named as the engine names it: "Return", "Space", "A".
class OnKey : public Node {
public:
    std::string keyCode;
    std::shared_ptr<TriggerVar> mValue = std::make_shared<TriggerVar>();

protected:
    int Answer(bool hasHappened) {
        mValue->setValue(hasHappened);
        return hasHappened;
    }
};
class KeyDown final : public OnKey {
protected:
    int OnUpdate() override { return Answer(engine::Input::KeyDown(keyCode)); }
};
class KeyUp final : public OnKey {
protected:
    int OnUpdate() override { return Answer(engine::Input::KeyUp(keyCode)); }
};

// Is done once after a click on a button of the element's own screen.
class FairyBtnEvent final : public Node {
public:
    std::shared_ptr<FairyAssetVar> mRoot = std::make_shared<FairyAssetVar>();
    std::string BtnName;
    void OnElementExit() override {
        Node::OnElementExit();
        mHook.Release();
        mIsClicked = false;
    }

protected:
    void OnWake() override {
        auto* screen = dynamic_cast<FairyAssetVar*>(&mRoot->getTarget());
        if (!screen) throw std::runtime_error("mRoot is no screen");
        mHook = screen->OnClick(BtnName, [this] { return mIsClicked = true; });
    }
    int OnUpdate() override { return std::exchange(mIsClicked, false); }

private:
    Hook mHook;
    bool mIsClicked = false;
};

// Is done once after a copy of `element` came to the host, or left it.
class OnHostEvent : public Node {
public:
    std::shared_ptr<ElementVar> element = std::make_shared<ElementVar>();
    void OnElementExit() override {
        Node::OnElementExit();
        mHook.Release();
        mHasHappened = false;
    }

protected:
    void Hear(Event<Element&>& event) {
        mHook = event.Add([this](Element& other) { mHasHappened |= other.OriginalID == element->ElementID; });
    }
    int OnUpdate() override { return std::exchange(mHasHappened, false); }

private:
    Hook mHook;
    bool mHasHappened = false;
};
class OnAddEvent final : public OnHostEvent {
protected:
    void OnWake() override { Hear(Root().EventOnAdd); }
};
class OnRemoveEvent final : public OnHostEvent {
protected:
    void OnWake() override { Hear(Root().EventOnRemove); }
};

namespace {
const auto sGo = Describe<Go, Node>().Field("Line", &Go::Line);
const auto sSetBool = Describe<SetBool, Node>().Field("Target", &SetBool::Target).Field("mValue", &SetBool::mValue);
const auto sTrigger = Describe<TriggerEvent, Node>().Field("trigger", &TriggerEvent::trigger);
const auto sWaitEvent = Describe<WaitEvent, Node>().Field("trigger", &WaitEvent::trigger);
const auto sWait = Describe<WaitForSecond, Node>().Field("Second", &WaitForSecond::Second);
const auto sKey = Describe<OnKey, Node>().Field("keyCode", &OnKey::keyCode).Field("mValue", &OnKey::mValue);
const auto sKeyDown = Describe<KeyDown, OnKey>();
const auto sKeyUp = Describe<KeyUp, OnKey>();
const auto sClick =
    Describe<FairyBtnEvent, Node>().Field("mRoot", &FairyBtnEvent::mRoot).Field("BtnName", &FairyBtnEvent::BtnName);
const auto sHost = Describe<OnHostEvent, Node>().Field("element", &OnHostEvent::element);
const auto sAdd = Describe<OnAddEvent, OnHostEvent>();
const auto sRemove = Describe<OnRemoveEvent, OnHostEvent>();
}  // namespace

}  // namespace ElementFramework
