#pragma once
#include "engine/Asset.h"
#include "engine/Node.h"
#include "engine/Task.h"
#include "framework/objects/GameModule.h"
#include "startup/basics/DoubleMap.h"

namespace engine {
class AudioSource;
}

namespace VurHotfixFramework {

// Plays music and sounds by the names of their clips. A name without a clip plays nothing.
class AudioManager final : public GameModuleBase {
public:
    void Init(engine::Node* audioRoot);

    // Plays this music once it has loaded; without a name, plays the last music again.
    void PlayBackgroundMusic(const std::string& audioName = {});
    // Returns the name of the music that was asked for last.
    const std::string& BackgroundMusic() const { return mMusicWanted; }
    // Stops the music, and every sound that was started with an id.
    void StopBackgroundMusic();
    void Play2DSoundByName(const std::string& audioName);
    // Plays a sound and returns the id that stops it; 0 when there is no such sound.
    int64_t Play2DSoundByNameEx(const std::string& audioName, bool loop);
    void StopSound(int64_t id);
    void Reset();

    // Volumes go from 0 to 1 and are kept for the next run.
    static float BgmVolume();
    static float SoundVolume();
    void SetVolume(float value);

    void Shutdown() override { Reset(); }

private:
    using Source = engine::Ref<engine::AudioSource>;
    using Clip = engine::Ref<engine::AudioClip>;

    engine::Task<> LoadMusic(std::string name);
    engine::Task<> PlayOnce(std::string name);
    engine::Task<> LoadClip(std::string name);
    engine::AudioClip* GetClip(const std::string& name);
    engine::AudioSource* FreeSource();
    void StopSounds();

    engine::Ref<engine::Node> mExAudioSourceRoot;
    Source mBgmAudioSource, mCommonAudioSource;
    std::vector<Source> mExAudioSourceList;
    DoubleMap<int64_t, engine::AudioSource*> mID2AudioSourceDict;
    std::unordered_map<std::string, Clip> mName2AudioClipDict;  // null for a sound that does not exist
    std::string mMusicWanted;
    bool mIsStopBgm = false;
};

}  // namespace VurHotfixFramework
