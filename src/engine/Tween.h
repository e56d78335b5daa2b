#pragma once
#include "engine/Math.h"
#include "engine/Object.h"

namespace engine {

class Node;

enum class Ease {
    Linear,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    OutExpo,
    InBack,
    OutBack,
    InOutBack
};

// Moves a value from where it stands to a target. A tween starts with the next frame and lasts its full time, even if
// the value is there already. When its node is destroyed, the tween ends and still calls OnComplete, for somebody may
// wait for it. A newer tween of the same value replaces it: a replaced or killed tween doesn't call OnComplete.
class Tween {
public:
    // SetLoops: a count of -1 repeats for ever; yoyo goes back and forth.
    Tween& SetEase(Ease ease);
    Tween& SetLoops(int count, bool yoyo = false);
    Tween& SetDelay(float seconds);
    Tween& SetRealTime();  // ignores the time scale
    Tween& OnComplete(std::function<void()> done);
    // Ends the tween. With complete the value jumps to its target and OnComplete runs; an endless tween just stops.
    void Kill(bool complete = false);
    bool Running() const;

    struct State;
    Tween() = default;
    explicit Tween(std::shared_ptr<State> state) : mState(std::move(state)) {}

private:
    std::shared_ptr<State> mState;
};

// Tweens any value: step gets 0 to 1, eased. Tweens of one node with the same channel replace each other.
Tween TweenValue(Node* node, std::string_view channel, float seconds, std::function<void(float)> step);

Tween MoveLocal(Node* node, Vec3 target, float seconds);
Tween MoveLocalX(Node* node, float target, float seconds);
Tween MoveAnchored(Node* node, Vec2 target, float seconds);
Tween ScaleTo(Node* node, Vec3 target, float seconds);
Tween RotateTo(Node* node, Vec3 degrees, float seconds);  // turns the shorter way round
// ColorTo changes the colour of what the node itself shows, FadeTo the opacity of the node with all below it.
Tween ColorTo(Node* node, Color target, float seconds);
Tween FadeTo(Node* node, float alpha, float seconds);
// Kills every tween that runs on this node.
void KillTweens(Node* node, bool complete = false);

}  // namespace engine
