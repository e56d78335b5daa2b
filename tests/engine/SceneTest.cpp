#include "engine/Scene.h"

#include <gtest/gtest.h>

#include "engine/FrameLoop.h"
#include "engine/RectTransform.h"
#include "engine/Task.h"
#include "engine/Time.h"

using namespace engine;

namespace {

struct Recorder : Copied<Recorder, Behaviour> {
    static inline std::vector<std::string> told;
    void Tell(const char* what) { told.push_back(node()->Name() + "." + what); }
    void OnCreate() override { Tell("create"); }
    void OnEnable() override { Tell("enable"); }
    void OnDisable() override { Tell("disable"); }
    void OnDestroy() override { Tell("destroy"); }
    void Start() override { Tell("start"); }
    void Update() override { Tell("update"); }
};

class SceneTest : public testing::Test {
protected:
    void SetUp() override { Recorder::told.clear(); }
    void TearDown() override { Scene::Clear(); }
    std::vector<std::string> Told() { return std::exchange(Recorder::told, {}); }
};

using Lines = std::vector<std::string>;

}  // namespace

TEST_F(SceneTest, RunsTheHooksInOrder) {
    Node* node = Node::Create("a");
    node->Add<Recorder>();
    EXPECT_EQ(Told(), (Lines{"a.create", "a.enable"}));
    FrameLoop::Step(0.1f);
    FrameLoop::Step(0.1f);
    EXPECT_EQ(Told(), (Lines{"a.start", "a.update", "a.update"}));
    node->SetActive(false);
    FrameLoop::Step(0.1f);
    node->SetActive(true);
    FrameLoop::Step(0.1f);
    EXPECT_EQ(Told(), (Lines{"a.disable", "a.enable", "a.update"}));
    node->Destroy();
    EXPECT_EQ(Told(), (Lines{"a.disable", "a.destroy"}));
}

TEST_F(SceneTest, DestroyedNodesReadAsNoneAtOnce) {
    Node* parent = Node::Create("parent");
    Ref<Node> child = Node::Create("child", parent);
    Ref<Recorder> recorder = child->Add<Recorder>();
    parent->Destroy();
    EXPECT_FALSE(child);
    EXPECT_FALSE(recorder);
    EXPECT_EQ(Scene::Find("child"), nullptr);
}

TEST_F(SceneTest, FindsTheNodeThenItsChildrenThenDepthFirst) {
    Node* root = Node::Create("root");
    Node* deep = Node::Create("x", Node::Create("first", root));
    Node* near = Node::Create("x", root);
    near->SetActive(false);
    EXPECT_EQ(root->Find("x"), near);
    EXPECT_EQ(root->FindChild("first/x"), deep);
    EXPECT_EQ(root->FindChild("first/none"), nullptr);
    EXPECT_EQ(root->Find(""), nullptr);
}

TEST_F(SceneTest, ClonesStandOnTheirOwn) {
    auto source = Node::CreateTemplate("cell");
    source->Add<RectTransform>()->SetSize({30, 20});
    source->Add<Recorder>();
    EXPECT_TRUE(Told().empty());
    Node* clone = source->Clone();
    EXPECT_EQ(clone->Name(), "cell(Clone)");
    EXPECT_EQ(clone->Rect()->Size(), (Vec2{30, 20}));
    EXPECT_EQ(Told(), (Lines{"cell(Clone).create", "cell(Clone).enable"}));
    FrameLoop::Step(0.1f);
    Told();
    clone->Clone()->SetName("twin");  // a clone of a node that already runs
    EXPECT_EQ(Told(), (Lines{"cell(Clone)(Clone).create", "cell(Clone)(Clone).enable"}));
    FrameLoop::Step(0.1f);
    EXPECT_EQ(Told(), (Lines{"twin.start", "cell(Clone).update", "twin.update"}));
}

TEST_F(SceneTest, KeepsTheWorldPlaceOrTheLocalValues) {
    Node* turned = Node::Create("turned");
    turned->SetLocalPosition({10, 0});
    turned->SetLocalEulerAngles({0, 0, 90});
    turned->SetLocalScale({2, 2, 2});
    Node* node = Node::Create("node");
    node->SetLocalPosition({1, 2});
    node->SetParent(turned);
    EXPECT_NEAR(node->Position().x, 1, 1e-4);
    EXPECT_NEAR(node->Position().y, 2, 1e-4);
    EXPECT_NEAR(node->LocalScale().x, 0.5, 1e-4);
    node->SetParent(nullptr, false);
    EXPECT_NEAR(node->Position().x, 1, 1e-4);
    EXPECT_NEAR(node->Position().y, 4.5, 1e-4);
    node->SetLocalEulerAngles({0, -5, 0});
    EXPECT_NEAR(node->LocalEulerAngles().y, 355, 1e-3);
}

TEST_F(SceneTest, RectanglesFollowTheirParents) {
    Node* canvas = Node::Create("canvas");
    canvas->Add<RectTransform>()->SetSize({400, 200});
    Node* child = Node::Create("child", canvas);
    auto* rect = child->Add<RectTransform>();
    rect->SetAnchors({0, 0}, {1, 0.5f});
    rect->SetOffsets({10, 20}, {-10, 0});
    EXPECT_EQ(rect->Size(), (Vec2{380, 80}));
    EXPECT_EQ(child->LocalPosition().Flat(), (Vec2{0, -40}));
    canvas->Rect()->SetSize({600, 400});
    EXPECT_EQ(rect->Size(), (Vec2{580, 180}));
    child->SetLocalPosition({5, 5});
    EXPECT_EQ(rect->AnchoredPosition(), (Vec2{5, 105}));
}

TEST_F(SceneTest, ReplacesAllButTheSurvivors) {
    auto town = Node::CreateTemplate("town");
    auto scene = Node::CreateTemplate("scene");
    Scene::SetSource([&](const std::string& name) { return name == "town" ? town.get() : nullptr; });
    Node::Create("kept")->SurviveScenes();
    Node::Create("left");
    std::string loaded;
    Scene::Loaded().Set([&](const std::string& name) { loaded = name; });
    Scene::Load("town");
    EXPECT_TRUE(Scene::Find("left"));
    FrameLoop::Step(0.1f);
    EXPECT_EQ(loaded, "town");
    EXPECT_TRUE(Scene::Find("kept"));
    EXPECT_FALSE(Scene::Find("left"));
    Scene::SetSource({});
    Scene::Loaded().Clear();
}

TEST_F(SceneTest, TasksGoOnInsideTheFrame) {
    std::string steps;
    const auto run = [&]() -> Task<int> {
        steps += "a";
        co_await NextFrame();
        steps += "b";
        co_await Seconds(0.5f);
        steps += "c";
        co_return 7;
    };
    const Task<int> task = run();
    for (int frame = 0; frame < 3; ++frame) FrameLoop::Step(0.2f);
    EXPECT_EQ(steps, "ab");
    FrameLoop::Step(0.2f);
    EXPECT_EQ(steps, "abc");
    EXPECT_EQ(task.await_resume(), 7);
}

TEST_F(SceneTest, TheTimeScaleCountsOnce) {
    Time::SetScale(2.5f);
    FrameLoop::Step(0.02f);
    EXPECT_FLOAT_EQ(Time::Delta(), 0.05f);
    EXPECT_FLOAT_EQ(Time::UnscaledDelta(), 0.02f);
    Time::SetScale(1);
}
