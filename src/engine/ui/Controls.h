#pragma once
#include "engine/Math.h"
#include "engine/Signal.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace engine {

// The base of buttons, sliders and other controls. A control reacts unless it, or a canvas group above it, is not
// interactable, but always takes the press. Its graphic darkens while pressed.
class Control : public Component, public PointerTaker {
public:
    bool interactable = true;
    bool Reacts() const;
    // Called for every click on a control that reacts, for the sound that all controls share.
    static inline void (*onClicked)(const Node& node) = nullptr;

    bool TakesPresses() const override { return true; }
    void OnPointer(PointerEvent& event) override;
    void OnDisable() override { ShowPressed(false); }
    void Rebind(const Twin&) override { ShowPressed(false); }  // a clone of a pressed control is not pressed

protected:
    virtual void Pressed(PointerEvent& event) {}
    virtual void Dragged(PointerEvent& event) {}
    virtual void Clicked(PointerEvent& event) {}
    virtual void ShowPressed(bool pressed);

private:
    std::optional<Color> mOwnColor;  // the graphic's own colour, while it is darkened
};

// Becomes smaller while pressed; its node's PointerReceiver gets the click. A button without a listener is only a
// picture: a press on it goes to its parent.
class Button final : public Copied<Button, Control> {
public:
    float pressedScale = 0.95f;
    bool TakesPresses() const override;

protected:
    void ShowPressed(bool pressed) override;

private:
    std::optional<Vec3> mOwnScale;
};

class Toggle final : public Copied<Toggle, Control> {
public:
    Signal<bool> onChanged;
    std::string group;               // of the toggles below one parent with the same group, at most one is on
    std::string mark = "Checkmark";  // the child that shows while the toggle is on

    bool IsOn() const { return mOn; }
    void SetOn(bool on, bool tell = true);
    void OnCreate() override { Show(); }

protected:
    void Clicked(PointerEvent& event) override;

private:
    void Show();
    bool mOn = false;
};

// Shows a value between min and max, and lets the player change it; other values are brought into this range. Without a
// handle the slider only shows its value and lets the pointer through.
class Slider final : public Copied<Slider, Control> {
public:
    Signal<float> onChanged;
    float min = 0, max = 1;
    bool wholeNumbers = false;
    std::string fill = "Fill", handle = "Handle";  // names of the nodes below that follow the value

    float Value() const { return mValue; }
    void SetValue(float value, bool tell = true);
    void SetRange(float min, float max);

    void OnCreate() override { Show(); }
    bool TakesPresses() const override;
    bool TakesDrags() const override { return TakesPresses(); }

protected:
    void Pressed(PointerEvent& event) override { Follow(event); }
    void Dragged(PointerEvent& event) override { Follow(event); }

private:
    void Follow(const PointerEvent& event);
    void Show();
    float mValue = 0;
};

class InputField final : public Copied<InputField, Control> {
public:
    enum class Kind : uint8_t { Any, Number, Password };
    Signal<const std::string&> onChanged, onEndEdit;  // onChanged fires only when the text differs
    Signal<> onReturn;                                // fired when the key Return ends the input
    Kind kind = Kind::Any;
    int characterLimit = 0;  // 0: no limit
    bool multiLine = false;
    std::string label = "Text", placeholder = "Placeholder";  // names of the texts below

    const std::string& Value() const { return mText; }
    void SetText(const std::string& text, bool tell = true);
    void Focus();
    bool Focused() const { return Current() == this; }
    void OnCreate() override;
    void OnDisable() override;
    void Rebind(const Twin& twin) override;

    // Current returns the focused field; the functions below do what the keyboard does to a field.
    static InputField* Current();
    void Insert(std::string_view text);
    void Compose(std::string_view text);  // shows text at the cursor until the input method hands it over
    void Erase();
    void TakeBack();  // erases the last character that the keyboard wrote, if the field had room for it
    void Key(std::string_view name);
    void EndEdit();
    // Returns where the cursor stands, in the label's space.
    Vec2 CaretPlace() const;

protected:
    void Clicked(PointerEvent& event) override;

private:
    Text* Label() const;
    std::string Allowed(std::string_view text, size_t room) const;
    void Change(std::string text, size_t caret, bool tell = true);
    void Show();
    void Scroll(Text& text) const;
    void FocusNeighbour(int step) const;
    std::string Shown(std::string_view text) const;

    std::string mText, mComposed;
    size_t mCaret = 0;       // bytes before the cursor
    size_t mCaretShown = 0;  // characters of the label before the cursor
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
    void OnDisable() override;
    void Rebind(const Twin& twin) override;

protected:
    void Clicked(PointerEvent& event) override;

private:
    void Show();
    void Open();
    void Close();
    std::vector<std::string> mOptions;
    int mValue = 0;
    Ref<Node> mOpened, mAround;
};

// Catches the pointer and shows nothing: a button without a picture, the background of a list.
class TouchArea final : public Copied<TouchArea, Graphic> {
public:
    void Draw(DrawList&) const override {}
};

// Moves its content inside its viewport by drags and the wheel, with a little swing at the ends. The content is the
// node that the field content names, else the viewport's first child. Where the template lacks a viewport or a content,
// the scroll view makes it around the children that stand there.
class ScrollView final : public Copied<ScrollView, Behaviour>, public PointerTaker {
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
    void StopMoving() { mNow.speed = {}; }
    // Whether there is more content than the viewport shows.
    bool CanMove() const;

    void OnCreate() override;
    void OnDisable() override;
    void LateUpdate() override;
    bool TakesDrags() const override;
    bool WantsDrag(Vec2 way) const override;
    bool TakesScrolls() const override { return CanMove(); }
    void OnPointer(PointerEvent& event) override;
    // Moves the content without counting this as movement, when something out of sight has changed its size.
    void Shift(Vec2 way);

private:
    Rect Place() const;
    Vec2 Overshoot() const;
    void DragTo(const PointerEvent& event);
    void Turn(Vec2 steps);
    void Glide(float seconds);

    struct Movement {
        Vec2 speed;
        Vec2 grabbed;  // during a drag, the content's place less the pointer's
        Vec2 before;   // where the content stood in the last frame
        Vec2 told{-1, -1};
        bool dragged = false;
    };
    NotCopied<Movement> mNow;
};

}  // namespace engine
