#include "engine/system/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/templates/Template.h"

namespace engine {

namespace {

// The format of the game's own sound files, so that loading them converts nothing.
constexpr int kRate = 22050, kSpeakers = 1, kSamples = 512;
constexpr int kFirstChannels = 32;

// Returns the source that plays on each channel. A source that was destroyed has stopped its own channels.
std::vector<const AudioSource*>& Players() {
    static std::vector<const AudioSource*>& players = *new std::vector<const AudioSource*>;
    return players;
}

template <class Step>
void EachChannel(const AudioSource* source, Step step) {
    for (size_t channel = 0; channel < Players().size(); ++channel)
        if (Players()[channel] == source && Mix_Playing(static_cast<int>(channel))) step(static_cast<int>(channel));
}

bool OpenMixer() {
    return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
           Mix_OpenAudioDevice(kRate, AUDIO_S16SYS, kSpeakers, kSamples, nullptr, 0) == 0;
}

}  // namespace

void AudioDevice::Open() {
    static bool tried = false;
    if (std::exchange(tried, true)) return;
    // Chooses silence if there is no screen: the search for a sound device takes time, and nobody listens.
    const char* screen = SDL_GetCurrentVideoDriver();
    if (screen && std::string_view(screen) == "dummy") SDL_setenv("SDL_AUDIODRIVER", "dummy", 0);
    if (!OpenMixer()) {
        Log(LogLevel::Warning, std::string("no sound: ") + SDL_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
        if (!OpenMixer()) return Log(LogLevel::Error, std::string("no sound at all: ") + SDL_GetError());
    }
    Mix_Init(MIX_INIT_OGG);  // done here, because any thread may decode the first sound
    Players().resize(static_cast<size_t>(Mix_AllocateChannels(kFirstChannels)));
}

// Mutes all sounds or makes them heard again. Muted sounds play on, so that they are not all heard later.
void AudioDevice::SetHeard(bool heard) { Mix_MasterVolume(heard ? MIX_MAX_VOLUME : 0); }

void AudioSource::Begin(AudioClip* sound, bool repeat) {
    if (!sound || !sound->Sound()) return;
    AudioDevice::Open();
    const int loops = repeat ? -1 : 0;
    int channel = Mix_PlayChannel(-1, sound->Sound(), loops);
    if (channel < 0) {  // all channels are busy: makes more
        Players().resize(static_cast<size_t>(Mix_AllocateChannels(static_cast<int>(Players().size()) * 2)));
        channel = Mix_PlayChannel(-1, sound->Sound(), loops);
    }
    if (channel < 0) return;
    Players()[static_cast<size_t>(channel)] = this;
    Mix_Volume(channel, static_cast<int>(std::lround(mVolume * MIX_MAX_VOLUME)));
}

void AudioSource::Play() {
    Stop();
    Begin(clip, loop);
}

void AudioSource::PlayOneShot(AudioClip* sound) { Begin(sound, false); }

void AudioSource::Stop() {
    constexpr int kFade = 200;  // milliseconds; a sound that ends at once makes a click
    EachChannel(this, [](int channel) {
        Players()[static_cast<size_t>(channel)] = nullptr;
        if (!Mix_FadeOutChannel(channel, kFade)) Mix_HaltChannel(channel);  // a channel at volume 0 never fades
    });
}

bool AudioSource::Playing() const {
    bool playing = false;
    EachChannel(this, [&playing](int) { playing = true; });
    return playing;
}

void AudioSource::SetVolume(float volume) {
    mVolume = std::isfinite(volume) ? std::clamp(volume, 0.f, 1.f) : 0;
    EachChannel(this,
                [this](int channel) { Mix_Volume(channel, static_cast<int>(std::lround(mVolume * MIX_MAX_VOLUME))); });
}

// ---- Registration for use in templates

static const TemplateReader::Register kAudioSource("AudioSource", [](Node& node, auto& fields, auto& source) {
    auto* audio = node.Add<AudioSource>();
    audio->clip = FindAsset<AudioClip>(source, fields("clip"));
    fields.Read("loop", audio->loop);
    float volume = 1;
    fields.Read("volume", volume);
    audio->SetVolume(volume);
});

}  // namespace engine
