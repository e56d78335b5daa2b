#include <gtest/gtest.h>
#include <zlib.h>

#include "Products.h"
#include "Publish.h"
#include "engine/system/Bundle.h"
#include "engine/system/BundleFile.h"
#include "engine/system/File.h"
#include "support/TestFolder.h"

using namespace engine;

namespace {

std::string Picture(int width, int height) {
    return "<svg xmlns='http://www.w3.org/2000/svg' width='" + std::to_string(width) + "' height='" +
           std::to_string(height) + "'><rect width='100%' height='100%' fill='#ff0000'/></svg>";
}

uint32_t Crc(std::string_view bytes) {
    return static_cast<uint32_t>(
        crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), static_cast<uInt>(bytes.size())));
}

class PackTest : public testing::Test {
protected:
    void Source(const std::string& name, const std::string& text) const { WriteFile(mAssets / name, text); }
    size_t Pack() const { return PackBundles({mAssets.Path()}, mProducts.Path()); }
    std::string Path(const std::string& bundle) const {
        return mProducts / ("RunTimeResources/PC/StreamingAssets/" + bundle);
    }
    std::unique_ptr<Bundle> Open(const std::string& bundle) const { return Bundle::Load(Path(bundle)); }

    TestFolder mAssets, mProducts;
};

}  // namespace

TEST_F(PackTest, BundlesKnowWhatTheyNeed) {
    Source("atlas/CommonImage/Box.svg", Picture(20, 10));
    Source("atlas/CommonImage/star.svg", Picture(30, 30));
    Source("atlas/CommonImage/sprites.json", R"({"Box": {"border": 3}})");
    Source("pictures/item/101.svg", Picture(8, 8));
    Source("ui/shared/Frame.xml", "<Node name='Frame'><Image sprite='{picture|none}'/></Node>");
    Source("ui/MailWnd.xml", "<Node name='MailWnd'><Frame picture='box'/><Image sprite='item/101'/></Node>");
    Source("house/BuildingResData.list.json", R"({"BuildingObjects": ["ui/MailWnd"]})");
    EXPECT_EQ(Pack(), 5u);  // with resources.ab, which is packed into the application

    const auto manifest = Open("StreamingAssets");
    const auto* needs = manifest->Find<BundleManifest>("AssetBundleManifest");
    ASSERT_TRUE(needs);
    const std::vector<std::string> window{"assets/bundles/atlas/commonimage.ab", "assets/bundles/icon/item/101.ab"};
    EXPECT_EQ(needs->Dependencies("assets/bundles/ui/mailwnd.ab"), window);
    EXPECT_EQ(needs->Dependencies("assets/bundles/house/buildingresdata.ab").size(), 3u);
    EXPECT_EQ(needs->Dependencies("assets/bundles/atlas/commonimage.ab").size(), 0u);

    const auto atlas = Open("assets/bundles/atlas/commonimage.ab");
    const auto* box = atlas->Find<Sprite>("Box");
    const auto* star = atlas->Find<Sprite>("star");
    ASSERT_TRUE(box && star);
    EXPECT_EQ(box->area.Size(), (Vec2{20, 10}));
    EXPECT_EQ(box->left, 3);
    EXPECT_EQ(box->texture.get(), star->texture.get());  // small pictures share a sheet
}

TEST_F(PackTest, FoldersLaidOutAlikeShareTheirBundles) {
    Source("kept/atlas/CommonImage/star.svg", Picture(30, 30));
    Source("drawn/atlas/CommonImage/box.svg", Picture(20, 10));
    Source("drawn/atlas/CommonImage/sprites.json", R"({"box": {"border": 3}})");
    PackBundles({mAssets / "kept", mAssets / "drawn"}, mProducts.Path());

    const auto atlas = Open("assets/bundles/atlas/commonimage.ab");
    const auto* box = atlas->Find<Sprite>("box");
    ASSERT_TRUE(box && atlas->Find<Sprite>("star"));
    EXPECT_EQ(box->left, 3);
}

TEST_F(PackTest, AStoredPictureWinsOverADrawnOne) {
    Source("kept/atlas/CommonImage/box.png", Picture(30, 30));
    Source("kept/atlas/CommonImage/sprites.json", R"({"box": {"border": 5}})");
    Source("drawn/atlas/CommonImage/box.svg", Picture(20, 10));
    Source("drawn/atlas/CommonImage/sprites.json", R"({"box": {"border": 3}})");
    PackBundles({mAssets / "kept", mAssets / "drawn"}, mProducts.Path());

    const auto atlas = Open("assets/bundles/atlas/commonimage.ab");
    const auto* box = atlas->Find<Sprite>("box");
    ASSERT_TRUE(box);
    EXPECT_EQ(box->area.Size(), (Vec2{30, 30}));
    EXPECT_EQ(box->left, 5);
}

TEST_F(PackTest, PacksOnlyWhatChanged) {
    Source("misc/a.txt", "one");
    Source("misc/b.txt", "one");
    EXPECT_EQ(Pack(), 3u);
    EXPECT_EQ(Pack(), 0u);
    Source("misc/a.txt", "another");
    EXPECT_EQ(Pack(), 1u);
    std::filesystem::remove(mAssets / "misc/b.txt");
    Pack();
    EXPECT_FALSE(std::filesystem::exists(Path("assets/bundles/misc/b.ab")));
}

TEST_F(PackTest, BundlesInACircleAreRefused) {
    Source("misc/a.list.json", R"({"all": ["misc/b"]})");
    Source("misc/b.list.json", R"({"all": ["misc/a"]})");
    EXPECT_THROW(Pack(), std::runtime_error);
}

TEST_F(PackTest, PublishesWhatTheUpdaterReads) {
    Source("misc/a.txt", "one");
    Source("packed/setting.txt", "development");
    Pack();
    WriteFile(mProducts / "RunTimeResources/table/ItemBase.tbl", "rows");
    WriteFile(mProducts / "setting", "published");
    Release release{2, 1, 70000, "Android", mProducts / "setting"};
    WritePackage(mProducts.Path(), release, mProducts / "app");
    WriteUpdate(mProducts.Path(), release, mProducts / "www");

    const auto version = ReadFile(mProducts / ("www/Android/" + std::to_string(Crc("resVersion"))));
    ASSERT_TRUE(version && version->size() == 10);
    EXPECT_EQ(version->substr(0, 6), std::string("\x02\x01\x70\x11\x01\x00", 6));
    uint32_t id;
    std::memcpy(&id, version->data() + 6, 4);
    const auto list = ReadFile(mProducts / ("www/Android/" + std::to_string(id)));
    ASSERT_TRUE(list);
    EXPECT_EQ(list->size(), 4u + 3 * 11);  // lists the manifest, a.ab and the table
    EXPECT_EQ(ReadFile(mProducts / ("app/" + std::to_string(id) + ".bytes")), list);
    EXPECT_EQ(ReadFile(mProducts / ("app/" + std::to_string(Crc("resVersion")))), list);

    const std::string table = std::to_string(Crc("rows"));
    EXPECT_EQ(ReadFile(mProducts / ("app/" + table + ".bytes")), "rows");
    EXPECT_EQ(ReadFile(mProducts / ("www/Android/" + table)), "rows");
    const std::string bundle = std::to_string(Crc(*ReadFile(Path("assets/bundles/misc/a.ab"))));
    EXPECT_TRUE(Bundle::Load(mProducts / ("app/" + bundle)));

    const auto packed = BundleFile::Parse(*ReadFile(mProducts / "app/resources.ab"));
    EXPECT_EQ(*packed.Find("setting.txt"), "published");
}
