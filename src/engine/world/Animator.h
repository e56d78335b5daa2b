#pragma once
#include "engine/Asset.h"
#include "engine/Component.h"
#include "engine/Signal.h"

namespace engine {

// A named course of values: where, how large, how turned, how visible a node and those below it are over time.
class AnimationClip final : public Asset {
public:
    enum class Value { X, Y, ScaleX, ScaleY, Rotation, Alpha, Active };
    struct Key {
        float time, value;
    };
    struct Track {
        std::string path;  // below the animated node; empty for itself
        Value value;
        std::vector<Key> keys;
    };
    using Asset::Asset;
    float length = 0;
    bool loop = false;
    std::vector<Track> tracks;
};

// Plays clips on its node, by their names.
class Animator final : public Copied<Animator, Behaviour> {
public:
    std::vector<Ref<AnimationClip>> clips;
    std::string startClip;  // plays when the node becomes active
    float speed = 1;
    bool scaledTime = true;

    bool Play(const std::string& clip);  // from the start; false when it has no such clip
    void AddClip(AnimationClip* clip);
    void Stop();
    void Rewind();
    bool Playing() const { return mPlaying; }
    // Moves on by this time at once; 0 shows the present state.
    void Sample(float seconds);
    Signal<> finished;

    void OnEnable() override;
    void Update() override;

private:
    Ref<AnimationClip> mClip;
    float mTime = 0;
    bool mPlaying = false;
};

}  // namespace engine
