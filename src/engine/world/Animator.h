#pragma once
#include "engine/Asset.h"
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/world/Curve.h"

namespace engine {

// A named course of values: where, how large, how turned, in what colour a node and those below it are over time.
class AnimationClip final : public Asset {
public:
    enum class Value { X, Y, ScaleX, ScaleY, Rotation, Alpha, Red, Green, Blue, Active };
    struct Track {
        std::string path;  // below the animated node; empty for itself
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
    Signal<> finished;  // a clip that does not loop came to its end

    bool Play(const std::string& clip);  // from the start; false when it has no such clip
    void AddClip(AnimationClip* clip);
    AnimationClip* Clip(const std::string& name) const;
    void Stop() { mPlaying = false; }
    // Back to the first moment, shown at once.
    void Rewind();
    bool Playing() const { return mPlaying; }
    // Moves on by this time at once; 0 shows the present state.
    void Advance(float seconds);

    void OnEnable() override;
    void OnDisable() override;  // a clip that does not loop is over then, and plays on in no later showing
    void LateUpdate() override;

private:
    Ref<AnimationClip> mClip;
    float mTime = 0;
    bool mPlaying = false;
};

}  // namespace engine
