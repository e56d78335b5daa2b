#include "framework/assets/AudioManager.h"

#include "engine/system/Audio.h"
#include "engine/system/Storage.h"
#include "framework/Game.h"
#include "framework/assets/ResourcesManager.h"
#include "startup/basics/IdGenerater.h"
#include "startup/log/Logger.h"

namespace VurHotfixFramework {

using engine::AudioClip;
using engine::AudioSource;
using engine::Storage;
using VurHotfixRunTime::Game;

float AudioManager::BgmVolume() { return Storage::GetFloat("BgmVolume", 1); }
float AudioManager::SoundVolume() { return Storage::GetFloat("SoundVolume", 1); }

void AudioManager::Init(engine::Node* audioRoot) {
    if (!audioRoot) return Logger::LogError("audioRoot is null!");
    mBgmAudioSource = audioRoot->Find<AudioSource>("BgmAudioSource");
    mCommonAudioSource = audioRoot->Find<AudioSource>("CommonAudioSource");
    mExAudioSourceRoot = audioRoot->Find("ExAudioSourceRoot");
    if (mBgmAudioSource) mBgmAudioSource->SetVolume(BgmVolume());
    if (mCommonAudioSource) mCommonAudioSource->SetVolume(SoundVolume());
}

void AudioManager::SetVolume(float value) {
    Storage::SetFloat("BgmVolume", value);
    Storage::SetFloat("SoundVolume", value);
    if (mBgmAudioSource) mBgmAudioSource->SetVolume(value);
    if (mCommonAudioSource) mCommonAudioSource->SetVolume(value);
}

void AudioManager::PlayBackgroundMusic(const std::string& audioName) {
    mIsStopBgm = false;
    if (!audioName.empty()) {
        mMusicWanted = audioName;
        LoadMusic(audioName).Forget();
    } else if (mBgmAudioSource && mBgmAudioSource->clip) {
        mBgmAudioSource->Play();
    }
}

// Plays the music once it has loaded, unless it was stopped or replaced while it loaded.
engine::Task<> AudioManager::LoadMusic(std::string name) {
    co_await LoadClip(name);
    AudioClip* clip = mName2AudioClipDict[name];
    if (mIsStopBgm || mMusicWanted != name || !clip || !mBgmAudioSource) co_return;
    mBgmAudioSource->clip = clip;
    mBgmAudioSource->Play();
}

engine::Task<> AudioManager::LoadClip(std::string name) {
    if (mName2AudioClipDict.contains(name)) co_return;
    co_await Game::ResourcesMgr().LoadBundleByTypeAsync(EABType::Audio, name);
    if (mName2AudioClipDict.contains(name))  // another call has loaded the clip during this wait
        Game::ResourcesMgr().UnLoadBundleByType(EABType::Audio, name);
    else
        mName2AudioClipDict[name] = Game::ResourcesMgr().GetAssetByType<AudioClip>(EABType::Audio, name);
}

void AudioManager::StopBackgroundMusic() {
    mIsStopBgm = true;
    if (mBgmAudioSource) mBgmAudioSource->Stop();
    StopSounds();
}

AudioClip* AudioManager::GetClip(const std::string& name) {
    const auto known = mName2AudioClipDict.find(name);
    if (known != mName2AudioClipDict.end()) return known->second;
    Game::ResourcesMgr().LoadBundleByType(EABType::Audio, name);
    return mName2AudioClipDict[name] = Game::ResourcesMgr().GetAssetByType<AudioClip>(EABType::Audio, name);
}

void AudioManager::Play2DSoundByName(const std::string& audioName) { PlayOnce(audioName).Forget(); }

engine::Task<> AudioManager::PlayOnce(std::string name) {
    co_await LoadClip(name);
    AudioClip* clip = mName2AudioClipDict[name];
    if (clip && mCommonAudioSource) mCommonAudioSource->PlayOneShot(clip);
}

int64_t AudioManager::Play2DSoundByNameEx(const std::string& audioName, bool loop) {
    AudioClip* clip = GetClip(audioName);
    AudioSource* source = clip ? FreeSource() : nullptr;
    if (!source) return 0;
    source->clip = clip;
    source->loop = loop;
    source->SetVolume(SoundVolume());
    source->Play();
    const int64_t id = IdGenerater::GenerateId();
    mID2AudioSourceDict.Add(id, source);
    return id;
}

// Returns a source whose sound has ended, and forgets that sound's id; otherwise a new source.
AudioSource* AudioManager::FreeSource() {
    for (AudioSource* source : mExAudioSourceList) {
        if (!source || source->Playing()) continue;
        mID2AudioSourceDict.RemoveByValue(source);
        return source;
    }
    if (!mExAudioSourceRoot) return nullptr;
    auto* source = engine::Node::Create("audio", mExAudioSourceRoot)->Add<AudioSource>();
    mExAudioSourceList.push_back(source);
    return source;
}

void AudioManager::StopSound(int64_t id) {
    if (AudioSource* source = mID2AudioSourceDict.GetValueByKey(id)) source->Stop();
    mID2AudioSourceDict.RemoveByKey(id);
}

void AudioManager::StopSounds() {
    for (AudioSource* source : mExAudioSourceList)
        if (source) source->Stop();
}

// Stops all sounds and unloads their clips. The next sound loads its clip again.
void AudioManager::Reset() {
    if (mBgmAudioSource) mBgmAudioSource->Stop();
    if (mCommonAudioSource) mCommonAudioSource->Stop();
    StopSounds();
    mID2AudioSourceDict.Clear();
    for (const auto& [name, clip] : std::exchange(mName2AudioClipDict, {}))
        Game::ResourcesMgr().UnLoadBundleByType(EABType::Audio, name);
}

}  // namespace VurHotfixFramework
