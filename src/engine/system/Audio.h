#pragma once
#include "engine/Asset.h"
#include "engine/Component.h"

namespace engine {

// Plays one clip, and short ones over it. Several play at once, one per source.
class AudioSource final : public Copied<AudioSource> {
public:
    Ref<AudioClip> clip;
    bool loop = false;

    void Play();  // from the start
    void PlayOneShot(AudioClip* sound);
    void Stop();
    bool Playing() const;
    float Volume() const { return mVolume; }
    void SetVolume(float volume);
    void OnDestroy() override { Stop(); }

private:
    void Begin(AudioClip* sound, bool repeat);

    float mVolume = 1;
};

// Without a device everything runs the same, unheard.
class AudioDevice {
public:
    static void Open();  // once; clips and sources do it themselves
    static void SetHeard(bool heard);
};

}  // namespace engine
