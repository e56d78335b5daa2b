#pragma once
#include "engine/Math.h"
#include "engine/Signal.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace engine {

// A control reacts unless it, or a canvas group above it, is not interactable. Its graphic darkens while pressed.
class Control : public Component {
public:
    bool interactable = true;
    bool Reacts() const;
};

class Button final : public Copied<Button, Control> {
public:
    Signal<> onClick;
    float pressedScale = 0.95f;
    void OnCreate() override;
};

class Toggle final : public Copied<Toggle, Control> {
public:
    Signal<bool> onChanged;
    std::string group;  // of the toggles below one parent with the same group, at most one is on
    std::string mark = "Checkmark";  // the child shown while it is on

    bool IsOn() const { return mOn; }
    void SetOn(bool on, bool tell = true);
    void OnCreate() override;

private:
    bool mOn = false;
};

// Values outside the range, and what is no number, are brought into it.
class Slider final : public Copied<Slider, Control> {
public:
    Signal<float> onChanged;
    float min = 0, max = 1;
    bool wholeNumbers = false;
    std::string fill = "Fill", handle = "Handle";  // names of the nodes below that follow the value

    float Value() const { return mValue; }
    void SetValue(float value, bool tell = true);
    void SetRange(float min, float max);
    void OnCreate() override;
    void OnRectChanged() override;

private:
    void Show();
    float mValue = 0;
};

class InputField final : public Copied<InputField, Control> {
public:
    enum class Kind : uint8_t { Any, Number, Password };
    Signal<const std::string&> onChanged, onEndEdit;  // onChanged only when the text differs
    Kind kind = Kind::Any;
    int characterLimit = 0;  // 0: none
    bool multiLine = false;
    std::string label = "Text", placeholder = "Placeholder";  // names of the texts below

    const std::string& Value() const { return mText; }
    void SetText(const std::string& text, bool tell = true);
    void Focus();
    bool Focused() const;
    void OnCreate() override;
    void OnDisable() override;

    // What the keyboard does to the focused field.
    static InputField* Current();
    void Insert(std::string_view text);
    void Erase();
    void EndEdit();

private:
    void Show();
    std::string mText;
};

class Dropdown final : public Copied<Dropdown, Control> {
public:
    Signal<int> onChanged;
    std::string label = "Label", list = "Template", item = "Item";

    void ClearOptions();
    void AddOptions(const std::vector<std::string>& options);
    const std::vector<std::string>& Options() const { return mOptions; }
    int Value() const { return mValue; }
    void SetValue(int value, bool tell = true);
    void OnCreate() override;

private:
    void Show();
    void Toggle();
    std::vector<std::string> mOptions;
    int mValue = 0;
};

// Moves its content inside its viewport by drags and the wheel, with a little swing at the ends.
class ScrollView final : public Copied<ScrollView, Behaviour> {
public:
    bool horizontal = false, vertical = true;
    bool snapBack = true;
    std::string content = "Content", viewport = "Viewport";
    Signal<Vec2> onScroll;  // the position from (0, 0), lower left, to (1, 1), upper right

    Node* Content() const;
    Node* Viewport() const;
    Vec2 Position() const;
    void SetPosition(Vec2 position);
    void ScrollToTop() { SetPosition({0, 1}); }
    void StopMoving() { mSpeed = {}; }
    void OnCreate() override;
    void LateUpdate() override;

private:
    Vec2 Overshoot() const;
    Vec2 mSpeed;
    bool mDragged = false;
};

}  // namespace engine
