/*
 * Tests loading from bundles, the pool of copies and the audio manager against real files in a
 * temporary folder. Each test writes the bundles it needs, loads them by kind and short name, and
 * then compares the bundle's reference count with the number of users it should have. Sounds are
 * loaded over several frames, so those tests step the frame loop until the expected state is
 * reached.
 */
#include <gmock/gmock.h>

#include "engine/FrameLoop.h"
#include "engine/Lower.h"
#include "engine/system/Application.h"
#include "engine/system/Audio.h"
#include "engine/system/BundleFile.h"
#include "engine/system/File.h"
#include "framework/assets/AudioManager.h"
#include "framework/assets/ResourcesPool.h"
#include "framework/net/Buffer.h"
#include "startup/GameSetup.h"
#include "startup/bundles/PathHelper.h"
#include "support/GameFixture.h"
#include "support/TestFolder.h"

namespace VurHotfixRunTime {

namespace {

using engine::AudioSource;
using engine::Node;

// Gives each test its own folder, with its own bundles.
class Resources : public GameFixture {
protected:
    // The folders and the publish flag are set before the paths are worked out, and the paths
    // before the game starts.
    void SetUp() override {
        engine::Application::SetFolders(folder / "data", folder / "StreamingAssets", folder / "cache");
        GameSetup::instance().IsPublish = false;
        VurBaseFramework::PathHelper::Initalize();
        GameFixture::SetUp();
    }
    // Ends the game before the bundles it uses, then puts the shared setup back to its defaults,
    // since it outlives the test.
    void TearDown() override {
        GameFixture::TearDown();
        bundles().Shutdown();
        GameSetup::instance() = {};
    }
    // Packs a single asset into a bundle. The file name is in lower case, while
    // GetBundleNameByType keeps the case it is given, as with shaderCollect.
    void Write(EABType type, const std::string& name, const std::string& file, const std::string& bytes) const {
        const std::string bundle = engine::Lower(VurHotfixFramework::ResourcesManager::GetBundleNameByType(type, name));
        engine::WriteFile(folder / ("products/RunTimeResources/PC/StreamingAssets/" + bundle),
                          engine::BundleFile{bundle, false, {}, {{file, bytes}}}.Pack());
    }
    // Counts the loads of a bundle that have not been given back yet; this is how the tests notice
    // a load kept too long or released too early.
    static int Loads(EABType type, const std::string& name) {
        return bundles().RefCount(VurHotfixFramework::ResourcesManager::GetBundleNameByType(type, name));
    }
    static VurBaseFramework::ResourcesManager& bundles() { return VurBaseFramework::ResourcesManager::Instance(); }
    TestFolder folder;
};

}  // namespace

TEST_F(Resources, AreFoundByTheirKindAndShortName) {
    using Manager = VurHotfixFramework::ResourcesManager;
    EXPECT_EQ(Manager::GetBundleNameByType(EABType::Invalid, "a"), "a.ab");
    EXPECT_EQ(Manager::GetBundleNameByType(EABType::IconItem, "101"), "assets/bundles/icon/item/101.ab");
    EXPECT_EQ(Manager::GetBundleNameByType(EABType::Shader, "shaderCollect"), "assets/bundles/shaderCollect.ab");

    Write(EABType::Unit, "1001", "1001.txt", "a unit");
    Game::ResourcesMgr().LoadBundleByType(EABType::Unit, "1001");
    // The asset is found without its extension: 1001 stands for 1001.txt. Asking for another asset
    // class, or for a bundle that was not loaded, gives null.
    const auto* text = Game::ResourcesMgr().GetAssetByType<engine::TextAsset>(EABType::Unit, "1001");
    ASSERT_TRUE(text);
    EXPECT_EQ(text->text, "a unit");
    EXPECT_FALSE(Game::ResourcesMgr().GetAssetByType<engine::Sprite>(EABType::Unit, "1001"));
    EXPECT_FALSE(Game::ResourcesMgr().GetAssetByType<engine::TextAsset>(EABType::Unit, "1002"));
}

TEST_F(Resources, CopiesWaitInThePoolWithTheirBundles) {
    Write(EABType::Effect, "fire", "fire.txt", "");
    auto& pool = Game::ResourcesMgr().ResPool();
    EXPECT_FALSE(pool.Spawn(EABType::Effect, "fire"));
    Node* first = Node::Create("fire1");
    Node* second = Node::Create("fire2");
    for (Node* node : {first, second}) {
        // Each copy in the pool stands for one load of its bundle, so the bundle is loaded once
        // for each node.
        Game::ResourcesMgr().LoadBundleByType(EABType::Effect, "fire");
        pool.Despawn(EABType::Effect, "fire", node);
    }
    EXPECT_EQ(first->Parent()->Name(), "Effect");
    // The copy that was parked first comes out first, and it is detached from the node that
    // collects parked copies.
    EXPECT_EQ(pool.Spawn(EABType::Effect, "fire"), first);
    EXPECT_FALSE(first->Parent());
    pool.Despawn(EABType::Effect, "fire", first);

    // The Ref turns empty when its node is destroyed, which the plain pointer first could not
    // show.
    const engine::Ref<Node> parked = first;
    // Each kind has its own bit in the flag. Clearing Unit leaves the two effects and their two
    // loads; clearing Effect destroys the copies and brings the count from 2 to 0.
    pool.ClearByTypeFlag(1 << static_cast<int>(EABType::Unit));
    EXPECT_EQ(Loads(EABType::Effect, "fire"), 2);
    pool.ClearByTypeFlag(1 << static_cast<int>(EABType::Effect));
    EXPECT_EQ(Loads(EABType::Effect, "fire"), 0);
    EXPECT_FALSE(parked);
    EXPECT_FALSE(pool.Spawn(EABType::Effect, "fire"));
}

class Sounds : public Resources {
protected:
    void SetUp() override {
        ::setenv("SDL_AUDIODRIVER", "dummy", 1);
        Resources::SetUp();
        for (const char* name : {"sea", "harbour"})
            Write(EABType::Audio, name, std::string(name) + ".wav", Silence(30));
        // Builds the node tree that Init works on: one source for music, one for common sounds and
        // an empty root below which sources with an id are added.
        root = Node::Create("AudioMgr");
        for (const char* name : {"BgmAudioSource", "CommonAudioSource"}) Node::Create(name, root)->Add<AudioSource>();
        Node::Create("ExAudioSourceRoot", root);
        Game::AudioMgr().Init(root);
    }
    // Returns a silent sound file of so many seconds.
    static std::string Silence(int seconds) {
        constexpr int rate = 8000;
        BufferWriter data;
        // One byte holds one sample, so 30 seconds at 8000 samples take 240000 bytes.
        const auto size = static_cast<uint32_t>(seconds * rate);
        data.Bytes() = "RIFF";
        // The RIFF size covers what follows it: 4 bytes for WAVE, 24 for the format chunk and 8
        // for the data header make 36, plus the samples.
        data.Write(size + 36).Bytes() += "WAVEfmt ";
        // A format chunk of 16 bytes: PCM, one channel, the sample rate and the bytes per second.
        // These last two are equal because a sample is one byte.
        data.Write(uint32_t{16}).Write(uint16_t{1}).Write(uint16_t{1}).Write(uint32_t{rate}).Write(uint32_t{rate});
        data.Write(uint16_t{1}).Write(uint16_t{8}).Bytes() += "data";
        data.Write(size);
        // Samples of 8 bits are unsigned in a WAV file, so silence is the middle value 0x80, not
        // zero.
        return data.Bytes() + std::string(size, '\x80');
    }
    AudioSource* music() const { return root->Find<AudioSource>("BgmAudioSource"); }
    AudioSource* extra(size_t index) const { return root->Find("ExAudioSourceRoot")->Child(index)->Get<AudioSource>(); }
    // Steps frames until the wanted clip plays. The clip is tested for null before its name is
    // read, because there may be none while the sound loads.
    bool Plays(std::string_view name) {
        return Until([&] {
            engine::FrameLoop::Step(0.01f);
            return music()->Playing() && music()->clip && music()->clip->Name() == name;
        });
    }
    Node* root = nullptr;
};

TEST_F(Sounds, TheMusicAskedForLastPlays) {
    Game::AudioMgr().PlayBackgroundMusic();  // no music is known yet
    Game::AudioMgr().PlayBackgroundMusic("sea");
    Game::AudioMgr().PlayBackgroundMusic("harbour");
    Game::AudioMgr().PlayBackgroundMusic("sea");
    Game::AudioMgr().PlayBackgroundMusic("harbour");
    ASSERT_TRUE(Plays("harbour"));
    // Four requests must not leave four loads behind: once the late ones have settled, each piece
    // of music holds its bundle once.
    EXPECT_TRUE(Until([&] {
        engine::FrameLoop::Step(0.01f);
        return Loads(EABType::Audio, "sea") == 1 && Loads(EABType::Audio, "harbour") == 1;
    }));
    EXPECT_EQ(music()->clip->Name(), "harbour");

    Game::AudioMgr().StopBackgroundMusic();
    EXPECT_FALSE(music()->Playing());
    // Without a name the last music is played again; its clip is already there, so it sounds at
    // once without a frame in between.
    Game::AudioMgr().PlayBackgroundMusic();
    EXPECT_TRUE(music()->Playing());
    Game::AudioMgr().StopBackgroundMusic();
    Game::AudioMgr().PlayBackgroundMusic("sea");
    EXPECT_TRUE(Plays("sea")) << "another scene has its own";
    Game::AudioMgr().Reset();
    Game::AudioMgr().Reset();
    EXPECT_EQ(Loads(EABType::Audio, "harbour"), 0);
    Game::AudioMgr().PlayBackgroundMusic("sea");
    // Stops before the load can finish. The fifty frames give the load time to arrive, and it must
    // not start the music then.
    Game::AudioMgr().StopBackgroundMusic();
    for (int i = 0; i < 50; ++i) engine::FrameLoop::Step(0.01f);
    EXPECT_FALSE(music()->Playing());
}

TEST_F(Sounds, WithoutAnIdAreHeardAsWell) {
    Game::AudioMgr().Play2DSoundByName("sea");
    EXPECT_TRUE(Until([&] {
        engine::FrameLoop::Step(0.01f);
        return root->Find<AudioSource>("CommonAudioSource")->Playing();
    }));
}

TEST_F(Sounds, WithAnIdCanBeStoppedAndFreeTheirSource) {
    auto& audio = Game::AudioMgr();
    // An id of 0 means that no sound was started, and stopping 0 below has no effect.
    EXPECT_EQ(audio.Play2DSoundByNameEx("no such sound", false), 0);
    audio.SetVolume(0.5f);
    EXPECT_EQ(music()->Volume(), 0.5f);
    EXPECT_EQ(root->Find<AudioSource>("CommonAudioSource")->Volume(), 0.5f);
    const int64_t first = audio.Play2DSoundByNameEx("sea", true);
    audio.SetVolume(0);
    const int64_t second = audio.Play2DSoundByNameEx("sea", true);
    // SetVolume changes the music and common sources at once, but a sound with an id keeps the
    // volume it started with: 0.5 for the first and 0 for the second.
    EXPECT_EQ(extra(0)->Volume(), 0.5f);
    EXPECT_EQ(extra(1)->Volume(), 0);
    EXPECT_EQ(VurHotfixFramework::AudioManager::SoundVolume(), 0);

    audio.StopSound(first);
    const int64_t third = audio.Play2DSoundByNameEx("harbour", true);
    // Stopping the first sound freed source 0, and the third takes it over under a new id.
    EXPECT_EQ(extra(0)->clip->Name(), "harbour");
    // The old id must not reach the new sound, although both used the same source.
    audio.StopSound(first);
    audio.StopSound(0);
    EXPECT_TRUE(extra(0)->Playing());
    audio.StopSound(third);
    audio.StopSound(second);
    EXPECT_FALSE(extra(0)->Playing() || extra(1)->Playing());
    // Three sounds needed only two sources, because a free one is used before another is made.
    EXPECT_EQ(root->Find("ExAudioSourceRoot")->ChildCount(), 2u);
}

}  // namespace VurHotfixRunTime
