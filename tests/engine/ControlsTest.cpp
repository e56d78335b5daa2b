#include "engine/ui/Controls.h"
#include "engine/ui/Takers.h"
#include "support/Finger.h"

using namespace engine;

namespace {

class ControlsTest : public FingerTest {
protected:
    InputField* Field(Node* parent = nullptr) {
        Node* node = Box("field", {0, 0, 300, 40}, parent);
        for (const char* name : {"Placeholder", "Text"}) {
            Node* label = Node::Create(name, node);
            label->Add<RectTransform>()->Stretch();
            label->Add<Text>()->SetText("name?");
        }
        return node->Add<InputField>();
    }
};

constexpr float kNoNumber = std::numeric_limits<float>::quiet_NaN();
constexpr float kEndless = std::numeric_limits<float>::infinity();

}  // namespace

TEST_F(ControlsTest, AButtonReactsUnlessItIsSilenced) {
    Node* node = Box("button", {0, 0, 100, 100});
    auto* button = node->Add<Button>();
    int clicks = 0;
    node->Add<PointerReceiver>()->click.Add([&](PointerEvent&) { ++clicks; });
    Press({50, 50});
    EXPECT_LT(node->LocalScale().x, 1);
    Release();
    EXPECT_EQ(node->LocalScale(), Vec3::One());
    EXPECT_EQ(node->Get<Image>()->color, Color{});
    EXPECT_EQ(clicks, 1);
    button->interactable = false;
    Click({50, 50});
    EXPECT_EQ(clicks, 1);
    button->interactable = true;
    mScreen->Add<CanvasGroup>()->interactable = false;
    Click({50, 50});
    EXPECT_EQ(clicks, 1);
}

// A pressed button shrinks away from a finger on its rim; the press still counts.
TEST_F(ControlsTest, AButtonAnswersOnItsRim) {
    Node* row = Box("row", {100, 100, 400, 100});
    Node* cell = Box("cell", {0, 0, 90, 100}, row);
    int rows = 0, cells = 0;
    for (const auto& [node, count] : {std::pair{row, &rows}, {cell, &cells}}) {
        node->Add<Button>();
        node->Add<PointerReceiver>()->click.Add([count = count](PointerEvent&) { ++*count; });
    }
    Click({498, 150});
    EXPECT_EQ(rows, 1);
    Click({193, 150});  // the pressed row shrinks, and its cell moves under the finger
    EXPECT_EQ(rows, 2);
    Click({101, 150});
    EXPECT_EQ(cells, 1);
}

TEST_F(ControlsTest, SmallOnesAnswerInTheGapsAroundThem) {
    Box("board", {0, 0, 500, 500});
    std::string clicked;
    const auto button = [&](const char* name, Rect place) {
        Node* node = Box(name, place);
        node->Add<Button>();
        node->Add<PointerReceiver>()->click.Add([&clicked, name](PointerEvent&) { clicked += name; });
    };
    button("s", {100, 100, 30, 30});
    button("w", {140, 100, 100, 100});
    const auto at = [&](Vec2 place) {
        clicked.clear();
        Click(place);
        return clicked;
    };
    EXPECT_EQ(at({85, 115}), "s");
    EXPECT_EQ(at({137, 115}), "s");
    EXPECT_EQ(at({145, 115}), "w");  // inside "w", not in the gap
    EXPECT_EQ(at({75, 115}), "");
    EXPECT_EQ(at({245, 150}), "");  // "w" is large enough: it answers only inside
}

// A touch just beside a lock, a price or a cell counts for it, too. Inside its own area a control gets all touches,
// unless a smaller control lies on it.
TEST_F(ControlsTest, WhatIsNoButtonAnswersAroundItselfToo) {
    std::string clicked;
    const auto place = [&](const char* name, Rect rect) {
        Box(name, rect)->Add<PointerReceiver>()->click.Add([&clicked, name](PointerEvent&) { clicked = name; });
    };
    place("ground", {0, 0, 600, 300});
    place("cell", {100, 100, 60, 60});
    place("next cell", {160, 100, 60, 60});
    place("lock", {400, 100, 44, 34});
    place("large", {500, 200, 30, 30});
    mScreen->Find("large")->SetLocalScale({2, 2, 1});  // 60 wide now, from 485 to 545
    const std::pair<Vec2, const char*> cases[]{{{96, 130}, "cell"},    {{157, 130}, "cell"},  {{163, 130}, "next cell"},
                                               {{420, 84}, "lock"},    {{420, 76}, "ground"}, {{455, 120}, "lock"},
                                               {{300, 200}, "ground"}, {{549, 215}, "large"}, {{556, 215}, "ground"}};
    for (const auto& [finger, name] : cases) {
        Click(finger);
        EXPECT_EQ(clicked, name) << finger.x << " " << finger.y;
    }
}

TEST_F(ControlsTest, AButtonThatNobodyListensToLeavesThePressToWhatItLiesOn) {
    Node* row = Box("row", {0, 0, 400, 100});
    Node* face = Box("face", {20, 20, 60, 60}, row);
    int rows = 0, faces = 0;
    row->Add<PointerReceiver>()->click.Add([&](PointerEvent&) { ++rows; });
    face->Add<Button>();
    Click({50, 50});
    Click({17, 50});  // beside the face, on the row
    EXPECT_EQ(rows, 2);
    face->Add<PointerReceiver>()->click.Add([&](PointerEvent&) { ++faces; });
    Click({50, 50});
    EXPECT_EQ(faces, 1);
    EXPECT_EQ(rows, 2);
}

TEST_F(ControlsTest, OneToggleOfAGroupIsOn) {
    std::vector<Toggle*> toggles;
    std::string told;
    for (int index = 0; index < 3; ++index) {
        Node* node = Box("tab" + std::to_string(index), {index * 100.0f, 0, 100, 50});
        Box("Checkmark", {0, 0, 10, 10}, node);
        toggles.push_back(node->Add<Toggle>());
        toggles.back()->group = "tabs";
        toggles.back()->onChanged.Add([&told, index](bool on) { told += std::to_string(index) + (on ? "+" : "-"); });
    }
    toggles[0]->SetOn(true, false);
    Click({150, 25});
    EXPECT_EQ(told, "0-1+");
    Click({150, 25});  // a second click leaves the tab on
    EXPECT_TRUE(!toggles[0]->IsOn() && toggles[1]->IsOn());
    EXPECT_TRUE(toggles[1]->node()->Find("Checkmark")->ActiveSelf());
    EXPECT_FALSE(toggles[0]->node()->Find("Checkmark")->ActiveSelf());
}

TEST_F(ControlsTest, SlidersClampWhateverTheyGet) {
    Node* node = Box("bar", {0, 0, 200, 20});
    Node* fill = Box("Fill", {0, 0, 1, 1}, node);
    auto* slider = node->Add<Slider>();
    const std::vector<std::pair<float, float>> cases{{0.25f, 0.25f}, {1.1f, 1},      {-3, 0},
                                                     {0.5f, 0.5f},   {kNoNumber, 0}, {kEndless, 1}};
    for (const auto& [given, kept] : cases) {
        slider->SetValue(given);
        EXPECT_EQ(slider->Value(), kept);
        EXPECT_FLOAT_EQ(fill->Rect()->Size().x, 200 * kept);
    }
    slider->SetRange(0, 680);
    slider->SetValue(340);
    EXPECT_FLOAT_EQ(fill->Rect()->Size().x, 100);
    slider->SetRange(0, 0);
    EXPECT_EQ(slider->Value(), 0);
}

TEST_F(ControlsTest, ASliderWithAHandleFollowsTheFinger) {
    Node* node = Box("slider", {100, 0, 200, 20});
    int told = 0;
    auto* slider = node->Add<Slider>();
    slider->onChanged.Add([&](float value) {
        ++told;
        if (value > 0.6f) slider->SetValue(0.6f, false);  // this handler limits the value to 0.6
    });
    Click({200, 10});
    EXPECT_EQ(slider->Value(), 0);  // without a handle, a slider only shows its value
    Box("Handle", {0, 0, 20, 20}, node);
    Click({200, 10});
    EXPECT_NEAR(slider->Value(), 0.5, 0.01);
    EXPECT_EQ(told, 1);
    Drag({200, 10}, {900, 300}, 1);
    EXPECT_FLOAT_EQ(slider->Value(), 0.6f);
}

TEST_F(ControlsTest, TextIsTypedIntoTheFocusedField) {
    InputField* field = Field();
    std::string told;
    field->onChanged.Add([&](const std::string& text) {
        told += "[" + text + "]";
        field->SetText(text);  // rewriting the same text must not go on for ever
    });
    field->onEndEdit.Add([&](const std::string& text) { told += "(" + text + ")"; });
    Input::Type("lost");
    Click({150, 20});
    ASSERT_TRUE(field->Focused());
    EXPECT_TRUE(field->node()->Find("Placeholder")->ActiveSelf());
    Input::Type("侠客");
    Input::Key("Left");
    Input::Type("a");
    Input::Key("Backspace");
    Input::Key("Delete");
    Frame();
    EXPECT_EQ(field->Value(), "侠");
    EXPECT_FALSE(field->node()->Find("Placeholder")->ActiveSelf());
    Click({600, 600});
    EXPECT_FALSE(field->Focused());
    EXPECT_EQ(told, "[侠客][侠a客][侠客][侠](侠)");
}

TEST_F(ControlsTest, KeysLeadThroughTheFieldsOfAWindow) {
    Node* window = Box("window", {0, 0, 600, 400});
    window->Add<Canvas>();
    Field();
    InputField *account = Field(window), *hidden = Field(window), *password = Field(window);
    hidden->node()->SetActive(false);
    int entered = 0;
    password->onReturn.Add([&] { ++entered; });
    account->Focus();
    for (const auto& [key, next] : {std::pair("Tab", password), {"Tab", account}, {"Shift+Tab", password}}) {
        Input::Key(key);
        Frame();
        EXPECT_TRUE(next->Focused());
    }
    Input::Key("Escape");
    Frame();
    EXPECT_EQ(entered, 0);
    password->Focus();
    Input::Key("Return");
    Frame();
    EXPECT_EQ(entered, 1);
    EXPECT_FALSE(password->Focused());
}

TEST_F(ControlsTest, FieldsKeepTheirLimitsInCharacters) {
    InputField* field = Field();
    field->characterLimit = 3;
    field->Focus();
    field->Insert("大侠\n客栈");
    EXPECT_EQ(field->Value(), "大侠客");
    field->SetText("<b>");
    EXPECT_GT(field->node()->Find<Text>("Text")->Characters()[2].width, 0) << "what is typed shows as it is";
    field->kind = InputField::Kind::Number;
    field->SetText("-1x2");
    EXPECT_EQ(field->Value(), "-12");
    field->kind = InputField::Kind::Password;
    field->SetText("秘密");
    EXPECT_EQ(field->node()->Find<Text>("Text")->Value(), "**");
}

// A phone's keyboard writes the letters of a word, takes them back one by one and writes the word. The word may be read
// one frame after that. A Backspace without a word behind it is the player's own.
TEST_F(ControlsTest, AKeyboardTakesBackOnlyWhatItWrote) {
    InputField* field = Field();
    field->characterLimit = 3;
    field->Focus();
    const auto type = [field](const std::string& text) {
        field->SetText("");
        field->Insert(text);
        for (const char* letter : {"z", "h", "a"}) field->Insert(letter);
    };
    const auto read = [](const std::function<void()>& keys) {
        const int reading = FrameLoop::Polling().Add(keys);
        Frame();
        FrameLoop::Polling().Remove(reading);
    };
    const auto erase = [&](int times, const std::string& word, bool isLate = false) {
        const auto write = [&] {
            if (!word.empty()) Input::Type(word);
        };
        read([&] {
            for (int time = 0; time < times; ++time) Input::Key("Backspace");
            if (!isLate) write();
        });
        read([&] {
            if (isLate) write();
        });
        return field->Value();
    };
    type("大侠客");
    EXPECT_EQ(erase(3, "张三"), "张三") << "a desk's keyboard takes nothing back";
    keyboardTakesBack = true;
    type("大侠客");
    EXPECT_EQ(erase(3, "张三"), "大侠客");
    EXPECT_EQ(erase(1, ""), "大侠");
    type("大侠客");
    EXPECT_EQ(erase(3, "张三", true), "大侠客");
    type("大侠");
    EXPECT_EQ(erase(3, "张三"), "大侠张");
    type("大侠");
    EXPECT_EQ(erase(1, ""), "大侠") << "only the first letter had found room";
    EXPECT_EQ(erase(2, "张三"), "大侠张");
    keyboardTakesBack = false;
}

TEST_F(ControlsTest, WhatIsBeingComposedShowsAtTheCursor) {
    InputField* field = Field();
    field->SetText("ab");
    field->Focus();
    field->Key("Left");
    field->Compose("ni");
    EXPECT_EQ(field->node()->Find<Text>("Text")->Value(), "anib");
    field->Key("Backspace");  // the input method handles this key itself
    EXPECT_EQ(field->Value(), "ab");
    field->Insert("你");
    EXPECT_EQ(field->node()->Find<Text>("Text")->Value(), "a你b");
    field->Compose("hao");
    Click({600, 600});
    EXPECT_EQ(field->Value(), "a你haob") << "who goes on takes it as it stands";
}

TEST_F(ControlsTest, ALongLineMovesWithItsCursor) {
    InputField* field = Field();
    field->Focus();
    const Rect room = field->node()->Find("Text")->Rect()->LocalRect();
    const auto caret = [&] { return field->CaretPlace().x - room.x; };
    field->Insert(std::string(100, '8'));
    EXPECT_NEAR(caret(), room.width, 3);
    field->Key("Home");
    EXPECT_NEAR(caret(), 0, 1);
    for (int key = 0; key < 100; ++key) field->Key("Delete");
    EXPECT_EQ(field->node()->Find<Text>("Text")->scrolled, 0);
}

TEST_F(ControlsTest, ADropdownOffersItsOptions) {
    Node* node = Box("server", {0, 300, 200, 40});
    Node* label = Node::Create("Label", node);
    label->Add<RectTransform>()->Stretch();
    label->Add<Text>();
    Node* list = Box("Template", {0, -200, 200, 200}, node);
    Node* item = Box("Item", {0, 0, 200, 40}, list);
    Node::Create("Text", item)->Add<RectTransform>()->Stretch();
    item->Child(0)->Add<Text>()->raycastTarget = false;
    auto* dropdown = node->Add<Dropdown>();
    dropdown->AddOptions({"one", "two", "three"});
    int chosen = -1;
    dropdown->onChanged.Add([&](int value) { chosen = value; });
    EXPECT_EQ(label->Get<Text>()->Value(), "one");
    Click({100, 320});
    EXPECT_EQ(node->Find("Item1")->Find<Text>("Text")->Value(), "two");
    Click({100, 240});  // the list's second row
    EXPECT_EQ(chosen, 1);
    EXPECT_EQ(label->Get<Text>()->Value(), "two");
    EXPECT_EQ(node->Find("Options"), nullptr);
    chosen = -1;
    Click({100, 320});
    Click({100, 240});
    EXPECT_EQ(chosen, 1) << "the same one again";
    Click({100, 320});
    Click({900, 600});  // outside of the open list: closes it
    EXPECT_EQ(node->Find("Options"), nullptr);
}
