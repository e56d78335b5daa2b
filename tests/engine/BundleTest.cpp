#include "engine/system/Bundle.h"

#include <gtest/gtest.h>

#include "engine/FrameLoop.h"
#include "engine/Node.h"
#include "engine/Scene.h"
#include "engine/system/BundleFile.h"
#include "engine/system/File.h"
#include "engine/ui/Graphic.h"
#include "engine/world/Animator.h"
#include "support/TestFolder.h"

using namespace engine;

namespace {

// A picture of 2 x 2 pixels, red above blue.
const std::string kPicture =
    "<svg xmlns='http://www.w3.org/2000/svg' width='2' height='2'><rect width='2' height='1' fill='#ff0000'/>"
    "<rect y='1' width='2' height='1' fill='#0000ff'/></svg>";

class BundleTest : public testing::Test {
protected:
    void TearDown() override { Scene::Clear(); }

    std::string Write(const BundleFile& bundle) const {
        const std::string path = mFolder / std::to_string(std::hash<std::string>()(bundle.name));
        WriteFile(path, bundle.Pack());
        return path;
    }
    template <class T>
    static void WaitFor(const Task<T>& task) {
        for (int frame = 0; !task.Done() && frame < 5000; ++frame) {
            FrameLoop::Step(0.001f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(task.Done());
    }

    TestFolder mFolder;
    const BundleFile mAtlas{"assets/bundles/atlas/common.ab",
                            false,
                            {},
                            {{"flag.png", kPicture}, {"sprites.json", R"({"flag": {"border": [1, 2, 3, 4]},
                                "top": {"picture": "flag", "area": [0, 0, 2, 1], "pivot": [0, 1]}})"}}};
    const BundleFile mWindow{"assets/bundles/ui/mailwnd.ab",
                             false,
                             {mAtlas.name},
                             {{"MailWnd.xml", "<Node name='MailWnd'><Include template='Icon'/></Node>"},
                              {"shared/Icon.xml", "<Node name='Icon'><Image sprite='common/top'/></Node>"},
                              {"Looks.list.json", R"({"Objects": ["MailWnd", "common/flag", "nobody"]})"},
                              {"pulse.clip.json", R"({"loop": true, "Icon.alpha": [[0, 1], [0.5, 0]]})"},
                              {"about.txt", "text"},
                              {"broken.clip.json", "{"}}};
};

}  // namespace

TEST_F(BundleTest, MakesAssetsOfItsFiles) {
    const auto window = Bundle::Load(Write(mWindow));
    ASSERT_TRUE(window);
    EXPECT_EQ(window->Name(), mWindow.name);
    EXPECT_EQ(window->Find<TextAsset>("About")->text, "text");
    EXPECT_EQ(window->Find<AnimationClip>("pulse")->length, 0.5f);
    EXPECT_EQ(window->Find("nothing"), nullptr);
    EXPECT_EQ(window->Find<Sprite>("about"), nullptr);
    EXPECT_EQ(&window->LoadAllAssets(), &window->LoadAllAssets());
    EXPECT_EQ(window->LoadAllAssets().size(), 4u);  // the broken clip is left out
}

TEST_F(BundleTest, FindsWhatOtherBundlesHoldWheneverTheyCome) {
    const auto window = Bundle::Load(Write(mWindow));
    window->LoadAllAssets();
    const auto atlas = Bundle::Load(Write(mAtlas));
    Bundle::Load(Write(mAtlas));  // loads a second copy of the atlas, and releases it at once

    Node* made = window->Find<TemplateAsset>("MailWnd")->Instantiate();
    const Image* image = made->Find("Icon")->Get<Image>();
    ASSERT_TRUE(image->sprite);
    EXPECT_EQ(image->sprite->area, (Rect{0, 1, 2, 1}));  // the area is counted from the lower left corner
    EXPECT_EQ(image->sprite->pivot, (Vec2{0, 1}));

    const auto* list = window->Find<AssetList>("Looks");
    EXPECT_EQ(list->At<TemplateAsset>("Objects", 0), window->Find<TemplateAsset>("MailWnd"));
    EXPECT_EQ(list->At<Sprite>("Objects", 1)->top, 4);
    EXPECT_EQ(list->At<Sprite>("Objects", 0), nullptr);
    EXPECT_EQ(list->At<Sprite>("Objects", 2), nullptr);
    EXPECT_EQ(list->At<Sprite>("Objects", 3), nullptr);
    EXPECT_EQ(list->Count("Others"), 0u);
}

TEST_F(BundleTest, NothingIsTakenFromALoadThatSomebodyCouldNotWaitFor) {
    const auto loading = Bundle::LoadAsync(Write(mAtlas));
    WaitFor(loading);
    auto late = loading.await_resume();
    const auto atlas = Bundle::Load(Write(mAtlas));
    const auto window = Bundle::Load(Write(mWindow));
    Node* made = window->Find<TemplateAsset>("MailWnd")->Instantiate();
    late = nullptr;
    EXPECT_TRUE(made->Find("Icon")->Get<Image>()->sprite);
}

TEST_F(BundleTest, LoadsOffTheFrame) {
    const auto loading = Bundle::LoadAsync(Write(mAtlas));
    EXPECT_FALSE(loading.Done());
    WaitFor(loading);
    auto atlas = loading.await_resume();
    ASSERT_TRUE(atlas);
    const auto making = atlas->LoadAllAssetsAsync();
    WaitFor(making);
    EXPECT_TRUE(atlas->Find<Sprite>("flag"));

    const auto missing = Bundle::LoadAsync(mFolder / "missing");
    WaitFor(missing);
    EXPECT_FALSE(missing.await_resume());

    auto leaving = Bundle::Load(Write(mAtlas));
    const auto late = leaving->LoadAllAssetsAsync();
    leaving = nullptr;
    WaitFor(late);
}

TEST_F(BundleTest, DamagedFilesAreNone) {
    const std::string path = Write(mWindow), whole = mWindow.Pack();
    EXPECT_EQ(whole, mWindow.Pack());
    WriteFile(path, std::string_view(whole).substr(0, whole.size() / 2));
    EXPECT_FALSE(Bundle::Load(path));
    for (size_t length = 0; length < whole.size(); ++length)
        EXPECT_ANY_THROW(BundleFile::Parse(std::string_view(whole).substr(0, length))) << length;
    // One wrong byte in the contents is an error; in an unread field it may not matter.
    for (size_t place = 0; place < whole.size(); ++place) {
        std::string damaged = whole;
        damaged[place] ^= 0x55;
        try {
            const BundleFile read = BundleFile::Parse(damaged);
            for (const auto& file : read.files) {
                const std::string* original = mWindow.Find(file.name);
                EXPECT_TRUE(!original || *original == file.bytes) << place;
            }
        } catch (const std::exception&) {
        }
    }
}

TEST_F(BundleTest, AScenesBundleGivesTheScene) {
    const auto bundle = Bundle::Load(Write({"assets/bundles/scene/town.ab",
                                            true,
                                            {},
                                            {{"Town.xml", "<Node name='Town'><Node name='Building_0'/></Node>"}}}));
    EXPECT_TRUE(bundle->IsScene());
    Scene::Load("Town");
    FrameLoop::Step(0.1f);
    EXPECT_TRUE(Scene::Find("Building_0"));
}
