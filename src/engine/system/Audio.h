#pragma once
#include "engine/Asset.h"
#include "engine/Component.h"

namespace engine {

// Plays one clip, and short sounds over it. Several sources can play at once.
class AudioSource final : public Copied<AudioSource> {
public:
    Ref<AudioClip> clip;
    bool loop = false;

    void Play();  // plays the clip from its start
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

// The machine's sound device. Without one everything runs the same, unheard.
class AudioDevice {
public:
    static void Open();  // opens the device once; sources and bundles with sounds call this
    static void SetHeard(bool heard);
};

}  // namespace engine
