#include "engine/system/Audio.h"

#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <thread>

#include "engine/Node.h"
#include "engine/Scene.h"
#include "engine/system/Bundle.h"
#include "engine/system/BundleFile.h"
#include "engine/system/File.h"
#include "support/TestFolder.h"

using namespace engine;

namespace {

// Returns silence of this length, as a wave file of 8 bits.
std::string Wave(uint32_t milliseconds) {
    const uint32_t rate = 8000, size = rate * milliseconds / 1000, riff = size + 36, format = 16;
    const uint16_t pcm = 1, bits = 8;
    std::string file;
    const auto put = [&file](const auto& value) { file.append(reinterpret_cast<const char*>(&value), sizeof value); };
    file = "RIFF";
    put(riff);
    file += "WAVEfmt ";
    put(format), put(pcm), put(pcm), put(rate), put(rate), put(pcm), put(bits);
    file += "data";
    put(size);
    return file + std::string(size, '\x80');
}

class AudioTest : public testing::Test {
protected:
    void SetUp() override {
        WriteFile(mFolder / "sounds",
                  BundleFile{"sounds", false, {}, {{"short.wav", Wave(100)}, {"long.wav", Wave(60000)}}}.Pack());
        mBundle = Bundle::Load(mFolder / "sounds");
        mShort = mBundle->Find<AudioClip>("short");
        mLong = mBundle->Find<AudioClip>("long");
        mSource = Node::Create("source")->Add<AudioSource>();
    }
    void TearDown() override { Scene::Clear(); }
    bool EndsSoon() const {
        for (int wait = 0; wait < 300 && mSource->Playing(); ++wait)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        return !mSource->Playing();
    }

    TestFolder mFolder;
    std::unique_ptr<Bundle> mBundle;
    AudioClip *mShort = nullptr, *mLong = nullptr;
    AudioSource* mSource = nullptr;
};

}  // namespace

TEST_F(AudioTest, PlaysToTheEndOrForEver) {
    ASSERT_TRUE(mShort && mLong);
    EXPECT_NEAR(mShort->Length(), 0.1, 0.01);
    mSource->Play();  // no clip is set yet
    EXPECT_FALSE(mSource->Playing());
    mSource->clip = mShort;
    mSource->Play();
    EXPECT_TRUE(mSource->Playing());
    EXPECT_TRUE(EndsSoon());
    mSource->loop = true;
    mSource->Play();
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    EXPECT_TRUE(mSource->Playing());
    mSource->Stop();
    EXPECT_FALSE(mSource->Playing());
}

TEST_F(AudioTest, AStoppedSoundEndsAlsoUnheard) {
    mSource->clip = mLong;
    mSource->loop = true;
    for (const float volume : {1.0f, 0.0f}) {
        mSource->SetVolume(volume);
        mSource->Play();
        mSource->Stop();
        for (int wait = 0; wait < 300 && Mix_Playing(-1) > 0; ++wait)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        EXPECT_EQ(Mix_Playing(-1), 0) << volume;
    }
}

TEST_F(AudioTest, SourcesDoNotDisturbEachOther) {
    mSource->clip = mLong;
    mSource->Play();
    for (int count = 0; count < 100; ++count) mSource->PlayOneShot(mShort);  // more sounds than the first channels
    auto* other = Node::Create("other")->Add<AudioSource>();
    other->PlayOneShot(mLong);
    mSource->Stop();
    EXPECT_FALSE(mSource->Playing());
    EXPECT_TRUE(other->Playing());
    mBundle = nullptr;  // the bundle's sounds end with the bundle
    EXPECT_FALSE(other->Playing());
    other->Play();
    EXPECT_FALSE(other->Playing());
}
