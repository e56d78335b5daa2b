#include <SDL_mixer.h>

#include "engine/Asset.h"

namespace engine {

AudioClip::AudioClip(std::string name, Mix_Chunk* sound) : Asset(std::move(name)), mSound(sound) {}

// Frees the sound; sources that still play the clip fall silent.
AudioClip::~AudioClip() { Mix_FreeChunk(mSound); }

float AudioClip::Length() const {
    int rate = 0, channels = 0;
    uint16_t format = 0;
    if (!mSound || !Mix_QuerySpec(&rate, &format, &channels)) return 0;
    const int bytesPerSecond = rate * channels * SDL_AUDIO_BITSIZE(format) / 8;
    return static_cast<float>(mSound->alen) / static_cast<float>(bytesPerSecond);
}

}  // namespace engine
