#include "engine/journey/Journey.h"

#include <filesystem>

#include "engine/RealWait.h"
#include "engine/Time.h"
#include "engine/system/Bundle.h"
#include "engine/system/BundleFile.h"
#include "engine/system/File.h"
#include "engine/ui/Controls.h"
#include "support/Finger.h"

using namespace engine;

namespace {

class JourneyTest : public FingerTest {
protected:
    static std::string Play(const std::string& steps) {
        return Journey("test", steps, {.pictures = testing::TempDir(), .files = testing::TempDir()}).Run();
    }
};

}  // namespace

TEST_F(JourneyTest, PlaysWhatAPersonWouldDo) {
    Node* window = Box("LoginWnd(Clone)", {100, 100, 600, 400});
    Node* field = Box("InputField_Account", {0, 0, 300, 40}, window);
    for (const char* name : {"Placeholder", "Text"}) {
        Node* label = Node::Create(name, field);
        label->Add<RectTransform>()->Stretch();
        label->Add<Text>();
    }
    field->Add<InputField>()->SetText("old");
    Node* first = Box("Item (1)", {0, 100, 50, 50}, window);
    Node* second = Box("Item (1)", {60, 100, 50, 50}, window);
    int clicks = 0;
    for (Node* item : {first, second}) item->Add<Button>();
    second->Add<PointerReceiver>()->click.Add([&](PointerEvent&) { window->SetActive(++clicks < 2); });
    const std::string failure = Play(R"(
# the way in
wait LoginWnd
type LoginWnd/InputField_Account 大 侠
expect InputField_Account "大 侠"
click "LoginWnd/Item (1)[2]"   # the second one
click "Item (1)[2]"
gone LoginWnd
)");
    EXPECT_EQ(failure, "");
    EXPECT_EQ(clicks, 2);
}

TEST_F(JourneyTest, TellsPicturesColoursAndBars) {
    Node* button = Box("Button", {100, 100, 100, 100});
    Sprite sword("icon_sword", nullptr, {0, 0, 10, 10});
    auto* image = button->Add<Image>();
    image->sprite = &sword;
    image->material = Material::Grey;
    Box("Text", {0, 0, 10, 10}, button)->Add<Text>()->color = {1, 0, 0};
    Box("Bar", {300, 0, 10, 10})->Add<Slider>()->SetValue(0.4f);
    EXPECT_EQ(Play("shows Button icon_sword\nshows Button grey\nshows Button/Text #ff0000\nshows Bar 40%"), "");
    EXPECT_EQ(Play("shows Button shield"), "line 1, shows Button shield: it says \"icon_sword grey #ff0000\"");
}

TEST_F(JourneyTest, SaysWhatWentWrong) {
    Node* button = Box("Button", {100, 100, 100, 100});
    button->Add<Button>();
    Box("Mask", {0, 0, 800, 700});
    EXPECT_EQ(Play("wait Mask\nclick Button"), "line 2, click Button: Button: covered by Mask");
    EXPECT_EQ(Play("wait Nobody 1"), "line 1, wait Nobody 1: Nobody is not to be seen");
    EXPECT_EQ(Play("jump Mask"), "line 1, jump Mask: no such step: jump");
    EXPECT_EQ(Play("swipe 1 2 3"), "line 1, swipe 1 2 3: the step needs more words");
}

// The button counts its touches. Later, a long press on it also opens a mask that nothing closes.
TEST_F(JourneyTest, AChildsFingerFindsTheDeadEnd) {
    Node* button = Box("Button", {100, 100, 100, 100});
    button->Add<Button>();
    auto* count = Node::Create("Count", button)->Add<Text>();
    Node* mask = Box("Mask", {0, 0, 800, 700});
    mask->Add<PointerReceiver>()->click.Add([](PointerEvent&) {});
    mask->SetActive(false);
    bool opens = false;
    double down = 0;
    auto* receiver = button->Add<PointerReceiver>();
    receiver->down.Add([&](PointerEvent&) { down = Time::UnscaledNow(); });
    receiver->up.Add([&](PointerEvent&) {
        count->SetText(count->Value() + "1");
        mask->SetActive(opens && Time::UnscaledNow() - down > 1);
    });
    EXPECT_EQ(Play("fiddle 200"), "");
    opens = true;
    EXPECT_EQ(Play("fiddle 900"), "line 1, fiddle 900: nothing answers the finger");
}

TEST_F(JourneyTest, PlaysTheStepsOfAnotherFile) {
    Node* field = Box("Field", {0, 0, 300, 40});
    Node* label = Node::Create("Text", field);
    label->Add<RectTransform>()->Stretch();
    label->Add<Text>();
    field->Add<InputField>();
    WriteFile(testing::TempDir() + "/shared.txt", "# the name\ntype Field $2\nexpect Field 阿雾\nwait Nobody 1");
    EXPECT_EQ(Play("wait Field\nplay shared.txt hero 阿雾"),
              "line 2, shared.txt 4, wait Nobody 1: Nobody is not to be seen");
    EXPECT_EQ(Play("play nowhere.txt"), "line 1, play nowhere.txt: there is no such file");
}

TEST_F(JourneyTest, RunsAheadOfTimeButWaitsForOthers) {
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    EXPECT_EQ(Play("sleep 60"), "");
    EXPECT_LT(Clock::now() - start, std::chrono::seconds(30));
    const auto asked = Clock::now();
    RealWait::Expect(std::chrono::milliseconds(200));
    EXPECT_EQ(Play("sleep 0.2"), "");
    EXPECT_GE(Clock::now() - asked, std::chrono::milliseconds(150));
    RealWait::Answered();
}

// On a stalled connection a journey repeats only those presses that have sent a request.
TEST_F(JourneyTest, PressesAgainWhatSeemsToDoNothing) {
    std::map<std::string, int> pressed;
    for (const std::string name : {"Buy", "Tick"}) {
        auto* receiver = Box(name, {name == "Buy" ? 100.0f : 400.0f, 100, 100, 100})->Add<PointerReceiver>();
        receiver->click.Add([&pressed, name](PointerEvent&) { ++pressed[name]; });
    }
    std::string ordered;
    const Journey::Options options{.server = [&](const std::string& what) { ordered = what; },
                                   .stalls = 1,
                                   .asked = [&] { return pressed["Buy"]; }};
    EXPECT_EQ(Journey("test", "click Buy\nclick Tick", options).Run(), "");
    EXPECT_TRUE(ordered.starts_with("stall:")) << ordered;
    EXPECT_GT(pressed["Buy"], 1);
    EXPECT_EQ(pressed["Tick"], 1);
}

TEST_F(JourneyTest, DragsFromHereToThere) {
    Node* item = Box("Item", {0, 0, 100, 100});
    Node* slot = Box("Slot", {500, 300, 100, 100});
    item->Add<PointerReceiver>()->drag.Add([](PointerEvent&) {});
    std::string dropped;
    slot->Add<PointerReceiver>()->drop.Add([&](PointerEvent& event) { dropped = event.dragged->Name(); });
    EXPECT_EQ(Play("drag Item to Slot"), "");
    EXPECT_EQ(std::exchange(dropped, ""), "Item");
    EXPECT_EQ(Play("drag Item 500 310"), "");
    EXPECT_EQ(dropped, "Item");
}

TEST_F(JourneyTest, EveryControlAnswersTheFinger) {
    const std::string products =
        std::filesystem::canonical("/proc/self/exe").parent_path() / "products/RunTimeResources/PC/StreamingAssets/";
    const std::string demo = "assets/bundles/ui/democontrols.ab";
    std::vector<std::unique_ptr<Bundle>> bundles;
    for (const std::string& needed : BundleFile::Parse(*ReadFile(products + demo)).dependencies)
        bundles.push_back(Bundle::Load(products + needed));
    bundles.push_back(Bundle::Load(products + demo));
    bundles.back()->Find<TemplateAsset>("DemoControls")->Instantiate(mScreen);
    EXPECT_EQ(Journey::Play("tests/engine/controls.txt", {}), 0);
}
