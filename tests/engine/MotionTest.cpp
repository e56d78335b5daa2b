#include <gtest/gtest.h>

#include "engine/FrameLoop.h"
#include "engine/Scene.h"
#include "engine/Shown.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "engine/world/Animator.h"
#include "engine/world/Collider.h"
#include "engine/world/Skeleton.h"
#include "engine/world/SpriteRenderer.h"

using namespace engine;

namespace {

class Motion : public testing::Test {
protected:
    void TearDown() override {
        Scene::Clear();
        Time::SetScale(1);
        FrameLoop::Step(10);
    }
    void Run(float seconds) {
        for (float time = 0; time < seconds - 0.001f; time += 0.1f) FrameLoop::Step(0.1f);
    }
    Node* node = Node::Create("node");
    int ended = 0;
};

}  // namespace

TEST_F(Motion, TweensReachTheirTargetAndTellItOnce) {
    MoveLocalX(node, 10, 0.5f).SetEase(Ease::Linear).OnComplete([this] { ++ended; });
    Run(0.2f);
    EXPECT_NEAR(node->LocalPosition().x, 4, 1e-3);
    Run(1);
    EXPECT_FLOAT_EQ(node->LocalPosition().x, 10);
    EXPECT_EQ(ended, 1);
}

TEST_F(Motion, ATweenToThePresentValueLastsItsTime) {
    MoveLocalX(node, 0, 1).OnComplete([this] { ++ended; });
    Run(0.8f);
    EXPECT_EQ(ended, 0);
    Run(0.4f);
    EXPECT_EQ(ended, 1);
}

TEST_F(Motion, ANewerTweenTakesOverSilently) {
    MoveLocal(node, {10, 0}, 1).OnComplete([this] { ended += 10; });
    Run(0.5f);
    MoveLocal(node, {}, 0.5f).OnComplete([this] { ++ended; });
    Run(2);
    EXPECT_EQ(node->LocalPosition(), Vec3{});
    EXPECT_EQ(ended, 1);
}

TEST_F(Motion, ADestroyedTargetStillReportsTheEnd) {
    MoveLocal(node, {10, 0}, 5).OnComplete([this] { ++ended; });
    Run(0.2f);
    node->Destroy();
    Run(0.2f);
    EXPECT_EQ(ended, 1);
}

TEST_F(Motion, EndlessTweensSwingAndStayWhereTheyAreKilled) {
    auto* sprite = node->Add<SpriteRenderer>();
    Tween pulse = ColorTo(node, {0, 0, 0, 1}, 0.5f).SetEase(Ease::Linear).SetLoops(-1, true);
    Run(0.5f);
    EXPECT_NEAR(sprite->color.r, 0, 1e-3);
    Run(0.4f);
    EXPECT_NEAR(sprite->color.r, 0.8f, 1e-3);
    pulse.Kill(true);
    Run(0.5f);
    EXPECT_NEAR(sprite->color.r, 0.8f, 1e-3);
}

TEST_F(Motion, TurnsTheShorterWay) {
    node->SetLocalEulerAngles({0, 0, 350});
    RotateTo(node, {0, 0, 20}, 1).SetEase(Ease::Linear);
    Run(0.5f);
    EXPECT_NEAR(node->LocalEulerAngles().z, 5, 0.1);
}

TEST_F(Motion, FollowsTheTimeScaleUnlessTold) {
    Time::SetScale(0);
    Node* other = Node::Create("other");
    MoveLocalX(node, 10, 0.5f);
    MoveLocalX(other, 10, 0.5f).SetRealTime();
    Run(1);
    EXPECT_EQ(node->LocalPosition().x, 0);
    EXPECT_EQ(other->LocalPosition().x, 10);
}

TEST_F(Motion, ClipsMoveTheNodesTheyName) {
    AnimationClip clip("pop");
    clip.length = 1;
    clip.tracks = {{"", AnimationClip::Value::ScaleX, {{{0, 0}, {1, 2}}}},
                   {"glow", AnimationClip::Value::Alpha, {{{0, 1}, {1, 0}}}}};
    Node* glow = Node::Create("glow", node);
    auto* animator = node->Add<Animator>();
    animator->AddClip(&clip);
    animator->finished.Add([this] { ++ended; });
    EXPECT_FALSE(animator->Play("none"));
    EXPECT_TRUE(animator->Play("pop"));
    animator->Advance(0);
    EXPECT_FLOAT_EQ(node->LocalScale().x, 0);
    Run(0.5f);
    EXPECT_NEAR(node->LocalScale().x, 1, 0.01);
    EXPECT_NEAR(Opacity(glow), 0.5f, 0.01);
    Run(1);
    EXPECT_EQ(ended, 1);
    animator->Play("pop");
    Run(0.3f);
    node->SetActive(false);
    node->SetActive(true);
    EXPECT_FALSE(animator->Playing()) << "what was cut off does not go on in the next showing";
}

TEST_F(Motion, RaysMeetTheBoxesOfTheirLayers) {
    node->SetLayer(Layers::Number("Touch"));
    node->SetLocalPosition({3, 0, 5});
    node->SetLocalScale({2, 2, 0});  // a depth of 0, as the scale of a canvas may have
    auto* box = node->Add<BoxCollider>();
    Node* nearer = Node::Create("nearer");
    nearer->SetLocalPosition({3, 0, 2});
    nearer->Add<BoxCollider>();
    const Ray ray{{3.8f, 0, 0}, {0, 0, 1}};
    EXPECT_EQ(CastRay(ray, 20, Layers::Mask({"Touch"})).size(), 1u);
    EXPECT_TRUE(CastRay(ray, 20, Layers::Mask({"Unit"})).empty());
    EXPECT_TRUE(CastRay(ray, 4, ~0u).empty());
    const auto both = CastRay({{3, 0, 0}, {0, 0, 1}}, 20, ~0u);
    ASSERT_EQ(both.size(), 2u);
    EXPECT_EQ(both[0].node, nearer);
    EXPECT_EQ(both[1].point, (Vec3{3, 0, 5}));
    box->SetEnabled(false);
    EXPECT_TRUE(CastRay(ray, 20, ~0u).empty());
}

TEST_F(Motion, FiguresKeepTheirOwnClock) {
    SkeletonData data("205", R"({"bones": [{"name": "hip"}], "slots": [],
        "clips": {"run": {"length": 1, "hip.y": [[0, 0], [0.5, 9]]}, "born": {"length": 0.3}}})",
                      {});
    auto* figure = node->Add<Skeleton>();
    figure->data = &data;
    figure->finished.Add([this] { ++ended; });
    figure->Play("run", true);
    figure->Play("none", true);
    EXPECT_EQ(figure->Playing(), "run");
    Time::SetScale(0);
    figure->Play("born", false);
    Run(1);
    EXPECT_EQ(ended, 0);
    figure->scaledTime = false;
    Run(1);
    EXPECT_EQ(ended, 1);
}
