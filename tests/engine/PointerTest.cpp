#include "engine/ui/Pointer.h"

#include <SDL.h>

#include "support/Finger.h"

using namespace engine;

namespace {

class PointerTest : public FingerTest {
protected:
    // Writes down those events of a node that the text names.
    PointerReceiver* Listen(Node* node, std::string_view what) {
        auto* receiver = node->GetOrAdd<PointerReceiver>();
        const std::vector<std::pair<std::string, PointerReceiver::Handlers*>> all{
            {"click", &receiver->click}, {"down", &receiver->down},   {"up", &receiver->up},
            {"enter", &receiver->enter}, {"exit", &receiver->exit},   {"begin", &receiver->beginDrag},
            {"drag", &receiver->drag},   {"end", &receiver->endDrag}, {"drop", &receiver->drop}};
        for (const auto& [name, handlers] : all)
            if (what.find(name) != std::string_view::npos)
                handlers->Add([this, node, name = name](PointerEvent& event) {
                    mTold += node->Name() + "." + name + " ";
                    mLast = event;
                });
        return receiver;
    }
    std::string Told() { return std::exchange(mTold, {}); }

    std::string mTold;
    PointerEvent mLast;
};

}  // namespace

TEST_F(PointerTest, TheTopmostThatCatchesTheFingerIsHit) {
    Node* below = Box("below", {0, 0, 200, 200});
    Node* above = Box("above", {100, 100, 200, 200});
    EXPECT_EQ(HitTest({50, 50}), below);
    EXPECT_EQ(HitTest({150, 150}), above);
    EXPECT_EQ(HitTest({500, 500}), nullptr);
    auto* raised = below->Add<Canvas>();
    raised->overrideSorting = true;
    raised->sortingOrder = 5;
    EXPECT_EQ(HitTest({150, 150}), below);
    below->Get<Image>()->raycastTarget = false;
    EXPECT_EQ(HitTest({150, 150}), above);
    above->Add<CanvasGroup>()->blocksRaycasts = false;
    EXPECT_EQ(HitTest({150, 150}), nullptr);
}

TEST_F(PointerTest, MasksCutWhatTheyHide) {
    Node* mask = Box("mask", {100, 100, 100, 100});
    mask->Add<RectMask>();
    Node* inside = Box("inside", {50, 50, 200, 200}, mask);
    EXPECT_EQ(HitTest({180, 180}), inside);
    EXPECT_EQ(HitTest({250, 250}), nullptr);
}

TEST_F(PointerTest, HitsFollowScaleAndRotationAndFlatNodes) {
    Node* node = Box("node", {300, 300, 100, 20});
    node->SetLocalEulerAngles({0, 0, 90});
    node->SetLocalScale({2, 2, 0});
    EXPECT_EQ(HitTest({350, 400}), node);
    EXPECT_EQ(HitTest({400, 310}), nullptr);
}

TEST_F(PointerTest, AClickGoesToTheNearestTakerAbove) {
    Node* outer = Box("outer", {0, 0, 300, 300});
    Node* inner = Box("inner", {0, 0, 200, 200}, outer);
    Node* label = Box("label", {0, 0, 100, 100}, inner);
    Listen(outer, "click down up");
    Listen(inner, "click down up");
    Click({50, 50});
    EXPECT_EQ(Told(), "inner.down inner.up inner.click ");
    EXPECT_EQ(mLast.over, label);
    EXPECT_EQ(mLast.pressed, inner);
    Click({250, 250});
    EXPECT_EQ(Told(), "outer.down outer.up outer.click ");
}

TEST_F(PointerTest, TheReleaseReachesThePressedNodeAnywhere) {
    Listen(Box("node", {0, 0, 100, 100}), "click down up");
    Drag({50, 50}, {600, 600});
    EXPECT_EQ(Told(), "node.down node.up ");
    Press({50, 50});
    MoveTo({600, 600});
    MoveTo({60, 60});
    Release();
    EXPECT_EQ(Told(), "node.down node.up node.click ");
}

TEST_F(PointerTest, AFastTapWithinOneFrameIsAClick) {
    Listen(Box("node", {0, 0, 100, 100}), "click");
    Input::Press({50, 50});
    Input::Release();
    Frame();
    EXPECT_TRUE(Input::PointerDown());
    EXPECT_EQ(Told(), "") << "a window that the click closes is still there for whoever asks what was pressed";
    Frame();
    EXPECT_TRUE(!Input::PointerDown() && Input::PointerUp());
    EXPECT_EQ(Told(), "node.click ");
}

TEST_F(PointerTest, AFastSwipeIsSeenWhereItBegan) {
    Input::Press({50, 50});
    Input::Move({600, 600});
    Input::Release();
    Frame();
    EXPECT_TRUE(Input::PointerDown());
    EXPECT_EQ(Input::PointerPosition().x, 50);
    Frame();
    EXPECT_TRUE(Input::PointerUp());
    EXPECT_EQ(Input::PointerPosition().x, 600);
}

// The letters stand for two fingers, each on a button of its own: a capital comes, a small letter leaves, a dot is a
// frame, and m moves the second finger. Overlapping taps count both; a finger that only rests on the screen holds up no
// other.
TEST_F(PointerTest, FingersDoNotHinderEachOther) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    SDL_InitSubSystem(SDL_INIT_VIDEO);  // knows the touch devices
    Listen(Box("a", {0, 0, 100, 100}), "click");
    Listen(Box("b", {200, 0, 100, 100}), "click");
    const auto touch = [](char letter) {
        const bool isFirst = letter == 'A' || letter == 'a';
        SDL_Event event{};
        event.type = letter == 'm' ? SDL_FINGERMOTION : letter < 'a' ? SDL_FINGERDOWN : SDL_FINGERUP;
        event.tfinger.fingerId = isFirst ? 1 : 2;
        event.tfinger.x = (isFirst ? 50.0f : letter == 'm' ? 290.0f : 250.0f) / 1280;
        event.tfinger.y = 670.0f / 720;
        Input::Handle(event);
    };
    for (const auto& [fingers, told] : {std::pair("ABab", "a.click b.click "),
                                        {"A.B.a.b", "a.click b.click "},
                                        {"A.B.b.a", "a.click b.click "},
                                        {"AaBbAaBb", "a.click b.click a.click b.click "},
                                        {"A....................B.b.a", "b.click "},
                                        {"A.B....................b.a", "b.click "}}) {
        for (const char letter : std::string_view(fingers)) letter == '.' ? Frame() : touch(letter);
        Frame(30);
        EXPECT_EQ(Told(), told) << fingers;
        EXPECT_EQ(Input::TouchCount(), 0);
    }
    const auto ask = [this](auto&) { Listen(Box("question", {200, 0, 100, 100}), "click begin"); };
    mScreen->Find("a")->Get<PointerReceiver>()->click.Add(ask);
    for (const char letter : std::string_view("A.B.a.b")) letter == '.' ? Frame() : touch(letter);
    Frame(30);
    EXPECT_EQ(Told(), "a.click ") << "nobody has read the question yet";
    mScreen->Find("question")->Destroy();
    for (const char letter : std::string_view("A.B.a..m.b")) letter == '.' ? Frame() : touch(letter);
    Frame(30);
    EXPECT_EQ(Told(), "a.click question.begin ") << "a list can be dragged at once";
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

TEST_F(PointerTest, ADoubleTapThatClosesAWindowLeavesAloneWhatLiesBehind) {
    Node* behind = Box("behind", {0, 0, 200, 200});
    Node* window = Box("window", {0, 0, 200, 200});
    window->Add<Canvas>();
    Listen(behind, "click");
    Listen(window, "click")->click.Add([window](auto&) { window->SetActive(false); });
    Click({50, 50});
    Input::Press({52, 50});
    FrameLoop::Step(0.4f);  // closing a large window may take that long
    EXPECT_TRUE(Pointer::IsSecondTouch());
    Release();
    EXPECT_FALSE(Pointer::IsSecondTouch());
    EXPECT_EQ(Told(), "window.click ");
    Frame(20);
    Click({50, 50});
    EXPECT_EQ(Told(), "behind.click ");
}

TEST_F(PointerTest, ALongHoldCanSwallowItsClick) {
    PointerEvent* press = nullptr;
    auto* receiver = Listen(Box("node", {0, 0, 100, 100}), "click up");
    receiver->down.Add([&](PointerEvent& event) { press = &event; });
    Press({50, 50});
    Frame(30);
    press->swallowClick = true;
    Release();
    EXPECT_EQ(Told(), "node.up ");
    Click({50, 50});
    EXPECT_EQ(Told(), "node.up node.click ");
}

TEST_F(PointerTest, DragsPassAPressedCellAndEndItsPress) {
    Node* strip = Box("strip", {0, 0, 600, 200});
    Node* cell = Box("cell", {0, 0, 100, 100}, strip);
    Listen(strip, "begin end");
    Listen(cell, "click down up");
    Drag({50, 50}, {90, 50}, 1);
    EXPECT_EQ(Told(), "cell.down cell.up strip.begin strip.end ");
    Drag({50, 50}, {54, 50}, 1);  // a small move of the finger is still a click
    EXPECT_EQ(Told(), "cell.down cell.up cell.click ");
}

TEST_F(PointerTest, ADropFindsWhatLiesUnderTheFinger) {
    Node* item = Box("item", {0, 0, 100, 100});
    Node* slot = Box("slot", {500, 0, 100, 100});
    Box("picture", {0, 0, 50, 50}, slot);
    Listen(item, "begin drag end");
    Listen(slot, "drop");
    Drag({50, 50}, {520, 20}, 1);
    EXPECT_EQ(Told(), "item.begin item.drag slot.drop item.end ");
    EXPECT_EQ(mLast.dragged, item);
    EXPECT_EQ(mLast.over->Name(), "picture");
}

TEST_F(PointerTest, EnterAndExitFollowTheParents) {
    Node* outer = Box("outer", {0, 0, 300, 300});
    Node* inner = Box("inner", {0, 0, 100, 100}, outer);
    Listen(outer, "enter exit");
    Listen(inner, "enter exit");
    MoveTo({50, 50});
    MoveTo({200, 200});
    MoveTo({50, 50});
    MoveTo({600, 600});
    EXPECT_EQ(Told(), "inner.enter outer.enter inner.exit inner.enter inner.exit outer.exit ");
}

TEST_F(PointerTest, HandlersMayDestroyWhatTheyServe) {
    Node* window = Box("window", {0, 0, 300, 300});
    Ref<Node> button = Box("button", {0, 0, 100, 100}, window);
    auto* receiver = Listen(button, "up click");
    receiver->down.Add([&](PointerEvent&) { window->Destroy(); });
    receiver->down.Add([&](PointerEvent& event) { mTold += "still " + event.pressed->Name() + " "; });
    Click({50, 50});
    EXPECT_EQ(Told(), "still button ");
    EXPECT_FALSE(button);
    Click({50, 50});
    EXPECT_EQ(Told(), "");
}

TEST_F(PointerTest, AFailingHandlerCostsOnlyItself) {
    Node* node = Box("node", {0, 0, 100, 100});
    node->Add<PointerReceiver>()->down.Add([](PointerEvent&) { throw std::runtime_error("broken"); });
    node->Get<PointerReceiver>()->up.Add([](PointerEvent&) { throw 7; });
    node->Get<PointerReceiver>()->click.Add([this](PointerEvent&) { mTold += "click"; });
    Click({50, 50});
    EXPECT_EQ(Told(), "click");
}

// Sends the events of the system's window, as a mouse causes them.
TEST_F(PointerTest, WindowEventsMoveTheFinger) {
    Listen(Box("node", {100, 500, 100, 100}), "click down up");
    const auto button = [](uint32_t type, int x, int y) {
        SDL_Event event{};
        event.type = type;
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = x;
        event.button.y = y;
        Input::Handle(event);
    };
    button(SDL_MOUSEBUTTONDOWN, 150, 150);
    button(SDL_MOUSEBUTTONUP, 150, 150);
    Frame(2);
    EXPECT_EQ(Told(), "node.down node.up node.click ");
    button(SDL_MOUSEBUTTONDOWN, 150, 150);
    SDL_Event away{};
    away.type = SDL_WINDOWEVENT;
    away.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    Input::Handle(away);
    Frame(2);
    EXPECT_FALSE(Input::PointerHeld());
    EXPECT_EQ(Told(), "node.down node.up ") << "a press that the system takes away ends without a click";
}
