#include "engine/system/Input.h"

#include <SDL.h>

#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/Time.h"
#include "engine/system/Application.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Takers.h"

namespace engine {

namespace {

struct KeyFrames {
    long down = -1, up = -1;
};

// What takes a press at a place: a node, or the world behind the windows.
class Touched {
public:
    explicit Touched(Vec2 place) : mPlace(place), mTaker(Taker()), mIsWorld(!mTaker) {}
    bool IsStillThere() const {
        const Node* taker = Taker();
        return taker ? taker == mTaker.get() : mIsWorld;
    }

private:
    Node* Taker() const { return PressTaker(mPlace, HitTest(mPlace)); }

    Vec2 mPlace;
    Ref<Node> mTaker;
    bool mIsWorld;
};

// A finger that the pointer follows now, or will follow next.
struct Finger {
    SDL_FingerID id;
    Vec2 start, place;
    std::optional<Touched> touched;  // only of a finger that came while another one was there
    bool hasLeft = false;
    std::optional<double> pressedAt;  // none while an earlier finger may still be tapping
};

struct State {
    std::vector<std::function<void()>> coming;
    std::optional<Vec2> moved;  // the pointer's last place: many moves in a frame count as one
    Vec2 position;
    bool held = false, cancelled = false;
    bool waits = false;  // the step that has just run has to run again in the next frame
    int texts = 0;       // texts that have come so far
    long downFrame = -1, upFrame = -1;
    std::vector<Finger> fingers;  // in the order in which they came
    int touches = 0;              // fingers on the screen, also those that only rest there
    std::map<std::string, KeyFrames, std::less<>> keys;
};

State& Now() {
    static State& state = *new State;
    return state;
}

void Queue(std::function<void()> step) {
    State& now = Now();
    if (now.moved)
        now.coming.push_back([to = *std::exchange(now.moved, std::nullopt)] {
            if (Input::PointerDown()) return void(Now().waits = true);  // whoever asks for the press sees where it was
            Now().position = to;
            Pointer::Move(to);
        });
    if (step) now.coming.push_back(std::move(step));
}

// Presses at a place. What an earlier finger has brought there meanwhile can be dragged, but takes no press.
void QueuePress(Vec2 position, std::optional<Touched> touched = {}) {
    Queue([=] {
        State& now = Now();
        if (Input::PointerUp()) return void(now.waits = true);  // whoever asks for the release sees where it was
        now.position = position;
        now.held = true;
        now.downFrame = Time::FrameCount();
        PressAt(position, !touched || touched->IsStillThere());
    });
}

void QueueRelease(bool cancelled, bool leaves) {
    Queue([=] {
        State& now = Now();
        // A quick tap lasts for a frame at least: whoever asks for the press sees what it was on.
        if (now.held && Input::PointerDown()) return void(now.waits = true);
        if (!std::exchange(now.held, false)) return;
        now.upFrame = Time::FrameCount();
        now.cancelled = cancelled;
        Pointer::Release(cancelled);
        if (leaves) Pointer::Leave();
    });
}

// Turns a place in the window, in the window's units from its upper left corner, into pixels of the screen.
Vec2 FromWindow(uint32_t window, int x, int y) {
    const Vec2 screen = Application::ScreenSize();
    int width = 0, height = 0;
    if (SDL_Window* shown = SDL_GetWindowFromID(window)) SDL_GetWindowSize(shown, &width, &height);
    if (width <= 0 || height <= 0) return {static_cast<float>(x), screen.y - static_cast<float>(y)};
    return {(static_cast<float>(x) + 0.5f) * screen.x / static_cast<float>(width),
            screen.y - (static_cast<float>(y) + 0.5f) * screen.y / static_cast<float>(height)};
}

void HandleFinger(const SDL_TouchFingerEvent& event) {
    State& now = Now();
    if (event.type == SDL_FINGERDOWN) ++now.touches;
    if (event.type == SDL_FINGERUP) now.touches = std::max(now.touches - 1, 0);
    if (SDL_GetTouchDeviceType(event.touchId) > SDL_TOUCH_DEVICE_DIRECT) return;  // a touchpad moves the mouse
    const Vec2 place = Application::ScreenSize() * Vec2{event.x, 1 - event.y};
    if (event.type == SDL_FINGERDOWN) {
        const auto touched = now.fingers.empty() ? std::nullopt : std::optional<Touched>(place);
        return void(now.fingers.push_back({event.fingerId, place, place, touched}));
    }
    const auto finger = std::ranges::find_if(
        now.fingers, [&event](const Finger& one) { return one.id == event.fingerId && !one.hasLeft; });
    if (finger == now.fingers.end()) return;  // it only rests on the screen
    finger->place = place;
    finger->hasLeft = event.type == SDL_FINGERUP;
}

// Makes the newest finger the pointer. One that came before it may first end its tap, so that overlapping taps all
// count; if it stays or moves, its press is cancelled.
void FollowFingers() {
    constexpr double kTap = 0.2;  // seconds
    auto& fingers = Now().fingers;
    while (!fingers.empty()) {
        Finger& first = fingers.front();
        if (!first.pressedAt) {
            first.pressedAt = Time::UnscaledNow();
            QueuePress(first.start, first.touched);
        }
        Input::Move(first.place);
        const bool mayTap =
            LastInputReadAt() - *first.pressedAt < kTap && (first.place - first.start).Length() < DragDistance();
        if (!first.hasLeft && (fingers.size() == 1 || mayTap)) return;
        QueueRelease(!first.hasLeft, true);
        fingers.erase(fingers.begin());
    }
}

// Takes the press away, for instance because another application comes to the front.
void Cancel() {
    Now().fingers.clear();
    QueueRelease(true, true);
}

void QueueKey(std::string_view name, long KeyFrames::*moment) {
    Queue([name = std::string(name), moment] { Now().keys[name].*moment = Time::FrameCount(); });
}
bool IsNow(std::string_view name, long KeyFrames::*moment) {
    const auto found = Now().keys.find(name);
    return found != Now().keys.end() && found->second.*moment == Time::FrameCount();
}

// Sends a key to the input field; a held key is sent again and again. A Backspace with a text right behind it comes
// from a keyboard that writes the text in place of its letters. That text may be read one frame later.
void Write(std::string_view key) {
    Queue([name = std::string(key), before = Now().texts, frame = Time::FrameCount()] {
        InputField* field = InputField::Current();
        if (!field) return;
        if (name != "Backspace") return field->Key(name);
        if (Now().texts > before) return field->TakeBack();
        if (HasRefusedLetter() && Time::FrameCount() == frame) return void(Now().waits = true);
        field->Key(name);
    });
}

void HandleKey(const SDL_KeyboardEvent& key) {
    const bool command = key.keysym.mod & (KMOD_CTRL | KMOD_GUI);
    const char* name = SDL_GetKeyName(key.keysym.sym);
    if (!key.repeat) QueueKey(name, &KeyFrames::down);
    if (command && key.keysym.sym == SDLK_v) {
        char* text = SDL_GetClipboardText();
        Input::Type(text ? text : "");
        SDL_free(text);
    } else if (!command) {
        const bool isBack = key.keysym.sym == SDLK_TAB && key.keysym.mod & KMOD_SHIFT;
        Write(isBack ? "Shift+Tab" : name);
    }
}

}  // namespace

Vec2 Input::PointerPosition() { return Now().position; }
bool Input::PointerHeld() { return Now().held; }
bool Input::PointerDown() { return Now().downFrame == Time::FrameCount(); }
bool Input::PointerUp() { return Now().upFrame == Time::FrameCount(); }
bool Input::PointerCancelled() { return PointerUp() && Now().cancelled; }
int Input::TouchCount() { return std::max(Now().touches, Now().held ? 1 : 0); }
bool Input::KeyDown(std::string_view name) { return IsNow(name, &KeyFrames::down); }
bool Input::KeyUp(std::string_view name) { return IsNow(name, &KeyFrames::up); }
bool Input::OverUI(Vec2 position) { return HitTest(position) || PressTaker(position, nullptr); }

void Input::Press(Vec2 position) { QueuePress(position); }

void Input::Move(Vec2 position) { Now().moved = position; }
void Input::Release() { QueueRelease(false, true); }
void Input::Scroll(Vec2 steps) {
    Queue([=] { Pointer::Scroll(steps); });
}

void Input::Type(std::string_view text) {
    ++Now().texts;
    Queue([text = std::string(text)] {
        if (InputField* field = InputField::Current()) field->Insert(text);
    });
}

void Input::Key(std::string_view name) {
    QueueKey(name, &KeyFrames::down);
    Write(name);
    QueueKey(name, &KeyFrames::up);
}

void Input::Handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_MOUSEMOTION: return Move(FromWindow(event.motion.windowID, event.motion.x, event.motion.y));
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT)
                Press(FromWindow(event.button.windowID, event.button.x, event.button.y));
            return;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) {
                Move(FromWindow(event.button.windowID, event.button.x, event.button.y));
                QueueRelease(false, false);
            }
            return;
        case SDL_MOUSEWHEEL: return Scroll({event.wheel.preciseX, event.wheel.preciseY});
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: return HandleFinger(event.tfinger);
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_LEAVE && !Now().held) Queue([] { Pointer::Leave(); });
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Cancel();
            return;
        case SDL_APP_WILLENTERBACKGROUND: return Cancel();
        case SDL_TEXTINPUT: return Type(event.text.text);
        case SDL_TEXTEDITING:
            return Queue([text = std::string(event.edit.text)] {
                if (InputField* field = InputField::Current()) field->Compose(text);
            });
        case SDL_KEYDOWN: return HandleKey(event.key);
        case SDL_KEYUP: return QueueKey(SDL_GetKeyName(event.key.keysym.sym), &KeyFrames::up);
        default: return;
    }
}

void Input::Deliver() {
    static const int listening = Application::Events().Add(&Input::Handle);
    (void)listening;
    FollowFingers();
    Queue(nullptr);
    auto& coming = Now().coming;
    const auto steps = std::exchange(coming, {});
    for (auto step = steps.begin(); step != steps.end(); ++step) {
        RunGuarded("input", *step);
        if (std::exchange(Now().waits, false)) return void(coming.insert(coming.begin(), step, steps.end()));
    }
}

static const int kListens = FrameLoop::Listening().Add(Input::Deliver);

}  // namespace engine
