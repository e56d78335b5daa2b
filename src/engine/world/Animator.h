#pragma once
#include "engine/Asset.h"
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/world/Curve.h"

namespace engine {

// A named animation: how places, sizes, rotations and colours of a node and of those below it change over time.
class AnimationClip final : public Asset {
public:
    enum class Value { X, Y, ScaleX, ScaleY, Rotation, Alpha, Red, Green, Blue, Active };
    struct Track {
        std::string path;  // path to a node below the animated one; empty: the animated node
        Value value;
        Curve curve;
    };
    using Asset::Asset;
    float length = 0;
    bool loop = false;
    std::vector<Track> tracks;

    void Show(Node* node, float time) const;
};

// Plays clips on its node, by their names.
class Animator final : public Copied<Animator, Behaviour> {
public:
    std::vector<Ref<AnimationClip>> clips;
    std::string startClip;  // plays when the node becomes active
    float speed = 1;
    bool scaledTime = true;
    Signal<> finished;  // fired when a clip that does not loop has ended

    bool Play(const std::string& clip);  // from the clip's start; false when there is no such clip
    void AddClip(AnimationClip* clip);
    AnimationClip* Clip(const std::string& name) const;
    void Stop() { mPlaying = false; }
    // Goes back to the clip's first moment and shows it at once.
    void Rewind();
    bool Playing() const { return mPlaying; }
    // Moves the clip on by this time at once; 0 shows the present state.
    void Advance(float seconds);

    void OnEnable() override;
    void OnDisable() override;  // ends a clip that does not loop: it does not go on when the node shows again
    void LateUpdate() override;

private:
    Ref<AnimationClip> mClip;
    float mTime = 0;
    bool mPlaying = false;
};

}  // namespace engine
