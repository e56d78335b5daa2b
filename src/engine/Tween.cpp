#include "engine/Tween.h"

#include <numbers>

#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/Shown.h"
#include "engine/Time.h"

namespace engine {

using Step = std::function<void(float)>;

struct Tween::State {
    Ref<Node> node;
    std::string channel;
    float seconds = 0;
    std::function<Step()> begin;  // reads where the value stands, and returns what moves it from there
    Step step;
    std::function<void()> done;
    Ease ease = Ease::OutQuad;
    int loops = 1;
    bool yoyo = false, realTime = false, listed = false;
    float delay = 0, time = 0;

    float Part() const {
        const float rounds = seconds > 0 ? time / seconds : static_cast<float>(std::max(loops, 1));
        const bool over = loops >= 0 && rounds >= static_cast<float>(loops);
        const float round = over ? static_cast<float>(std::max(loops - 1, 0)) : std::floor(rounds);
        const float part = over ? 1 : rounds - round;
        return yoyo && static_cast<int>(round) % 2 ? 1 - part : part;
    }
    bool Over() const { return loops >= 0 && time >= seconds * static_cast<float>(loops); }
};

namespace {

using States = std::vector<std::shared_ptr<Tween::State>>;

States& All() {
    static States& all = *new States;
    return all;
}

float OutBack(float part) {
    constexpr float kSwing = 1.70158f;
    const float rest = part - 1;
    return 1 + (kSwing + 1) * rest * rest * rest + kSwing * rest * rest;
}

float OutPower(float part, int power) { return 1 - std::pow(1 - part, static_cast<float>(power)); }

// In turns an ease-out into the ease-in that mirrors it; InOut joins both.
template <class Out>
float In(float part, Out out) {
    return 1 - out(1 - part);
}
template <class Out>
float InOut(float part, Out out) {
    return part < 0.5f ? In(part * 2, out) / 2 : 0.5f + out(part * 2 - 1) / 2;
}

float Eased(Ease ease, float part) {
    const auto square = [](float p) { return OutPower(p, 2); };
    const auto cube = [](float p) { return OutPower(p, 3); };
    switch (ease) {
        case Ease::Linear: return part;
        case Ease::InQuad: return In(part, square);
        case Ease::OutQuad: return square(part);
        case Ease::InOutQuad: return InOut(part, square);
        case Ease::InCubic: return In(part, cube);
        case Ease::OutCubic: return cube(part);
        case Ease::InOutCubic: return InOut(part, cube);
        case Ease::OutExpo: return part >= 1 ? 1 : 1 - std::pow(2.0f, -10 * part);
        case Ease::InBack: return In(part, OutBack);
        case Ease::OutBack: return OutBack(part);
        case Ease::InOutBack: return InOut(part, OutBack);
    }
    return part;
}

void Show(Tween::State& tween) {
    if (!tween.node) return;
    if (!tween.step) tween.step = tween.begin();
    tween.step(Eased(tween.ease, tween.Part()));
}

// Advances one tween; returns true when it is over.
bool Advance(Tween::State& tween) {
    const float delta = tween.realTime ? Time::UnscaledDelta() : Time::Delta();
    if (tween.node && tween.delay > 0) {
        tween.delay -= delta;
        return false;
    }
    tween.time += delta;
    if (tween.loops < 0 && tween.seconds > 0)
        tween.time = std::fmod(tween.time, 2 * tween.seconds);  // stays exact for days
    Show(tween);
    return !tween.node || tween.Over();
}

void AdvanceAll() {
    const States now = All();
    for (const auto& tween : now) {
        if (!tween->listed) continue;
        RunGuarded("tween", [&] {
            if (!Advance(*tween)) return;
            tween->listed = false;
            if (tween->done) tween->done();
        });
    }
    std::erase_if(All(), [](const auto& tween) { return !tween->listed; });
}

const int joined = FrameLoop::Polling().Add(AdvanceAll);

Tween Start(Node* node, std::string_view channel, float seconds, std::function<Step()> begin) {
    if (!node) return {};
    for (const auto& running : All())
        if (running->node == node && running->channel == channel) running->listed = false;
    auto state = std::make_shared<Tween::State>();
    state->node = node;
    state->channel = channel;
    state->seconds = seconds;
    state->begin = std::move(begin);
    state->listed = true;
    All().push_back(state);
    return Tween(state);
}

// Tweens a value that get reads and set writes.
template <class Value, class Get, class Set>
Tween To(Node* node, std::string_view channel, Value target, float seconds, Get get, Set set) {
    return Start(node, channel, seconds, [node = Ref<Node>(node), target, get, set]() -> Step {
        return [node, from = get(*node), target, set](float part) { set(*node, Lerp(from, target, part)); };
    });
}

float ShorterWay(float from, float to) { return from + std::remainder(to - from, 360.0f); }

}  // namespace

Tween& Tween::SetEase(Ease ease) {
    if (mState) mState->ease = ease;
    return *this;
}

Tween& Tween::SetLoops(int count, bool yoyo) {
    if (!mState) return *this;
    mState->loops = count;
    mState->yoyo = yoyo;
    return *this;
}

Tween& Tween::SetDelay(float seconds) {
    if (mState) mState->delay = seconds;
    return *this;
}

Tween& Tween::SetRealTime() {
    if (mState) mState->realTime = true;
    return *this;
}

Tween& Tween::OnComplete(std::function<void()> done) {
    if (mState)
        mState->done = std::move(done);
    else if (done)
        done();  // without a node the tween is over at once
    return *this;
}

void Tween::Kill(bool complete) {
    if (!mState || !mState->listed) return;
    mState->listed = false;
    if (!complete || mState->loops < 0) return;
    mState->time = mState->seconds * static_cast<float>(mState->loops);
    Show(*mState);
    if (mState->done) mState->done();
}

bool Tween::Running() const { return mState && mState->listed; }

Tween TweenValue(Node* node, std::string_view channel, float seconds, std::function<void(float)> step) {
    return Start(node, channel, seconds, [step = std::move(step)] { return step; });
}

Tween MoveLocal(Node* node, Vec3 target, float seconds) {
    return To(
        node, "place", target, seconds, [](Node& at) { return at.LocalPosition(); },
        [](Node& at, Vec3 place) { at.SetLocalPosition(place); });
}

Tween MoveLocalX(Node* node, float target, float seconds) {
    return To(
        node, "place.x", target, seconds, [](Node& at) { return at.LocalPosition().x; },
        [](Node& at, float x) {
            at.SetLocalPosition({x, at.LocalPosition().y, at.LocalPosition().z});
        });
}

Tween MoveAnchored(Node* node, Vec2 target, float seconds) {
    if (!node || !node->Rect()) return MoveLocal(node, target, seconds);
    return To(
        node, "place", target, seconds, [](Node& at) { return at.Rect()->AnchoredPosition(); },
        [](Node& at, Vec2 place) { at.Rect()->SetAnchoredPosition(place); });
}

Tween ScaleTo(Node* node, Vec3 target, float seconds) {
    return To(
        node, "scale", target, seconds, [](Node& at) { return at.LocalScale(); },
        [](Node& at, Vec3 scale) { at.SetLocalScale(scale); });
}

Tween RotateTo(Node* node, Vec3 degrees, float seconds) {
    return Start(node, "rotation", seconds, [node = Ref<Node>(node), degrees]() -> Step {
        const Vec3 from = node->LocalEulerAngles();
        const Vec3 to{ShorterWay(from.x, degrees.x), ShorterWay(from.y, degrees.y), ShorterWay(from.z, degrees.z)};
        return [node, from, to](float part) { node->SetLocalEulerAngles(Lerp(from, to, part)); };
    });
}

Tween ColorTo(Node* node, Color target, float seconds) {
    return To(
        node, "colour", target, seconds,
        [](Node& at) {
            const Color* shown = ShownColor(&at);
            return shown ? *shown : Color{};
        },
        [](Node& at, Color color) {
            if (Color* shown = ShownColor(&at)) *shown = color;
        });
}

Tween FadeTo(Node* node, float alpha, float seconds) {
    return To(
        node, "opacity", alpha, seconds, [](Node& at) { return Opacity(&at); },
        [](Node& at, float opacity) { SetOpacity(&at, opacity); });
}

void KillTweens(Node* node, bool complete) {
    const States now = All();
    for (const auto& tween : now)
        if (tween->node == node) Tween(tween).Kill(complete);
}

}  // namespace engine
