#include "engine/ui/RecyclingList.h"
#include "features/Bags.h"
#include "features/modes/treasure/InfiniteController.h"
#include "features/modes/treasure/InfiniteWnd.h"
#include "features/modes/treasure/InfiniteWnd_Ateliers.h"
#include "features/modes/treasure/PickedMix.h"
#include "features/remind/RemindController.h"
#include "rules/Mixing.h"
#include "support/Seen.h"
#include "tables/catalogue/Towers.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using namespace std::literals;

std::shared_ptr<Msg::Item> Map(int itemId, int quality, int tag = 0) {
    auto map = Piece(itemId);
    map->TreasureData = std::make_shared<Msg::TreasureData>();
    map->TreasureData->Quality = quality;
    map->TreasureData->Tag = tag;
    return map;
}

// The sample's recipes: three maps of a quality become a better one; one map and two inks a special one.
class Treasures : public BagFixture {
protected:
    static constexpr int kCinnabar = 117001, kGoldDust = 117003;

    void SetUp() override {
        BagFixture::SetUp();
        Connect();
        Enter(30);
        Whole(BagTag::Box, 60, {Slot(1, Piece(kCinnabar), 5), Slot(2, Piece(106001), 1)});
    }
    static void Hold(const std::vector<std::shared_ptr<Msg::Item>>& maps) {
        Say<L2C_RspSysItemPack>([&](auto& pack) {
            pack.BagTag = Msg::SysItemBagTag::Treasure;
            for (const auto& map : maps) pack.Slot.push_back(SysSlot(static_cast<int64_t>(pack.Slot.size()) + 1, map));
        });
    }
    static InfiniteController& Mine() { return Game::Get<InfiniteController>(); }
    static std::vector<int> Ids(const InfiniteController::Items& items) {
        std::vector<int> ids;
        for (const auto& item : items) ids.push_back(item->ID());
        return ids;
    }
    static Picks::Pick Pick(const std::shared_ptr<Msg::Item>& item, int count = 1) {
        auto data = ItemData::Spawn();
        data->Init(SysSlot(1, item, count));
        return {data, count};
    }
};

TEST_F(Treasures, AreListedBestFirst) {
    Hold({Map(116002, 2), Map(116003, 4), Map(116001, 4, 1), Map(116001, 2)});
    EXPECT_THAT(Ids(Mine().GetTreasureMaps()), ElementsAre(116001, 116003, 116001, 116002));
    EXPECT_EQ(Mine().CountPlain(4), 1);
    Mine().RefreshQualitySelect(2, true);
    EXPECT_THAT(Ids(Mine().GetAtelierItems()), ElementsAre(kCinnabar, 116001, 116002));
    EXPECT_EQ(Mine().GetTreasureMapsCount(), 4);
    Mine().RefreshQualitySelect(2, false);
    EXPECT_EQ(Mine().GetTreasureMaps().size(), 4u);
    Hold(std::vector(54, Map(116001, 1)));
    EXPECT_FALSE(Mine().IsAlmostFull());
    Hold(std::vector(55, Map(116001, 1)));
    EXPECT_TRUE(Mine().IsAlmostFull());
    EXPECT_FALSE(Mine().IsFull());
}

TEST_F(Treasures, MixByTheTablesRecipes) {
    const auto green = Map(116001, 1), blue = Map(116002, 2), purple = Map(116003, 3);
    const auto cinnabar = Piece(kCinnabar), dust = Piece(kGoldDust);
    const struct {
        std::vector<Picks::Pick> picked;
        int recipe, count;
    } cases[]{
        {{Pick(green)}, 0, 0},
        {{Pick(green), Pick(green)}, 2, 0},  // too few maps
        {{Pick(green), Pick(green), Pick(green)}, 2, 1},
        {{Pick(green), Pick(green), Pick(green), Pick(green)}, 2, 0},  // one map too many
        {{Pick(green), Pick(blue)}, 0, 0},
        {{Pick(cinnabar, 5)}, 0, 0},
        {{Pick(green), Pick(cinnabar, 2)}, 5, 1},
        {{Pick(cinnabar, 1), Pick(green)}, 5, 0},
        {{Pick(green), Pick(green), Pick(cinnabar, 2)}, 0, 0},
        {{Pick(blue), Pick(cinnabar, 2)}, 0, 0},
        {{Pick(purple), Pick(dust, 2)}, 7, 1},  // recipe 7 goes before recipe 8, which takes maps of any quality
        {{Pick(green), Pick(dust, 5)}, 8, 1},
        {{Pick(green), Pick(dust, 4)}, 8, 0},
    };
    for (const auto& [picked, recipe, count] : cases) {
        const auto mix = Mixing::Of(picked);
        EXPECT_EQ(std::pair(mix.recipe ? mix.recipe->ID : 0, mix.count), std::pair(recipe, count))
            << "case " << &picked - &cases[0].picked;
    }
}

TEST_F(Treasures, GoIntoTheWorkshopAndComeOutBetter) {
    Hold({Map(116001, 1), Map(116001, 1), Map(116001, 1), Map(116002, 2)});
    engine::Node* page = Open<InfiniteWnd_Ateliers>()->gameObject();
    const auto cell = [list = page->Find("BagView")->Get<engine::RecyclingList>()](int index) {
        return list->CellAt(index);  // in order: the ink, the blue map, the green ones
    };
    Click(cell(1));
    Click(cell(2));
    Click(page->Find("Button_blend"));
    EXPECT_THAT(Tips(), ElementsAre(HasSubstr("没有合适的配方")));
    Click(page->Find("Materials")->Child(0));
    for (const int map : {2, 3, 4}) Click(cell(map));  // each map can be picked only once
    Click(page->Find("Button_blend"));
    SayYes();
    const auto mix = Asked<C2L_TreasureMixCommand>();
    EXPECT_EQ(std::pair(mix.TmpId, mix.Num), std::pair(2, 1));
    EXPECT_THAT(mix.TreasureIdx, ElementsAre(1, 2, 3));

    const auto shows = [page](const char* name) { return page->Find(name)->ActiveInHierarchy(); };
    EXPECT_FALSE(shows("MaterialItemResult"));
    Say<L2C_TreasureMixCommand>([](auto& reply) { reply.Oitem = Reward(116002); });
    EXPECT_TRUE(Until([&] { return shows("MaterialItemResult"); }));
    EXPECT_FALSE(shows("Unknown")) << "the new map takes the question mark's place";
    EXPECT_EQ(Pictures(page->Find("MaterialItemResult"), "Image_Icon"), "treasure_map_2");
    Say<L2C_RspItemSysPackUpdate>([](auto& push) {
        push.BagTag = Msg::SysItemBagTag::Treasure;
        push.Slot = {SysSlot(1), SysSlot(2), SysSlot(3), SysSlot(5, Map(116002, 2))};
    });
    Frame();
    EXPECT_EQ(Pictures(cell(2), "Image_Icon"), "treasure_map_2");
    Click(cell(2));
    EXPECT_FALSE(shows("MaterialItemResult")) << "the next mix begins";
    EXPECT_EQ(Marks(cell(2), {"Select"}), "Select");
    EXPECT_EQ(Marks(cell(1), {"Select"}), "");
}

TEST_F(Treasures, TheBenchShowsWhatLiesOnIt) {
    Hold({Map(116001, 1), Map(116002, 2), Map(116001, 1), Map(116001, 1), Map(116001, 1)});
    engine::Node* page = Open<InfiniteWnd_Ateliers>()->gameObject();
    const auto touch = [list = page->Find("BagView")->Get<engine::RecyclingList>()](int index) {
        Click(list->CellAt(index));  // the cinnabar, the blue map, the green ones
    };
    engine::Node* bench = page->Find("Materials");
    const auto preview = [page] { return std::pair(Pictures(page, "Preview"), page->Find("Unknown")->ActiveSelf()); };
    EXPECT_TRUE(IsGrey(page->Find("Button_blend")));
    touch(0);
    touch(0);
    touch(2);
    EXPECT_FALSE(IsGrey(page->Find("Button_blend")));
    EXPECT_THAT(Texts(bench), ElementsAre("2"));
    EXPECT_EQ(preview(), std::pair("treasure_map_1"s, false));
    Click(bench->Child(1));
    EXPECT_EQ(preview(), std::pair(""s, true));
    EXPECT_EQ(Pictures(bench->Child(1), "Image_Icon"), "");
    EXPECT_THAT(Texts(bench), ElementsAre("2")) << "only the map is taken back";
    for (int piece = 2; piece < 5; ++piece) touch(0);
    EXPECT_THAT(Tips(), ElementsAre());
    touch(0);
    EXPECT_THAT(Tips(), ElementsAre("该道具已全部放入！"));
    EXPECT_THAT(Texts(bench), ElementsAre("5"));
    for (const int map : {2, 3, 4, 5}) touch(map);
    EXPECT_THAT(Tips(), ElementsAre("材料格已满！"));
    EXPECT_EQ(Pictures(bench->Child(3), "Image_Icon"), "treasure_map_1");
    Click(bench->Child(3));
    EXPECT_EQ(Pictures(bench->Child(3), "Image_Icon"), "");
    Update({Slot(2, Piece(106001), 2)});
    Say<L2C_RspItemSysPackUpdate>([](auto& gift) { gift.Slot = {SysSlot(6, Piece(111021))}; });
    Frame();
    EXPECT_THAT(Texts(bench), ElementsAre("5")) << "a gift of something else takes nothing away";
    Update({Slot(1, Piece(kCinnabar), 3)});
    Frame();
    EXPECT_THAT(Texts(bench), ElementsAre()) << "a picked thing may be gone";
    EXPECT_EQ(Pictures(bench->Child(0), "Image_Icon"), "treasure_map_1") << "the maps stay";
}

TEST_F(Treasures, AreSiftedAtTheBenchToo) {
    Hold({Map(116001, 1), Map(116002, 2), Map(116001, 1)});
    engine::Node* page = Open<InfiniteWnd_Ateliers>()->gameObject();
    const auto* list = page->Find("BagView")->Get<engine::RecyclingList>();
    EXPECT_EQ(Pictures(list->CellAt(2), "Image_Icon"), "treasure_map_1");
    Mine().RefreshQualitySelect(2, true);
    Frame();
    EXPECT_EQ(Pictures(list->CellAt(1), "Image_Icon"), "treasure_map_2");
    EXPECT_EQ(Pictures(list->CellAt(2), "Image_Icon"), "") << "the green maps are not listed";
    Mine().RefreshQualitySelect(2, false);
}

TEST_F(Treasures, AreMadeByRecipesThatCanBeRead) {
    auto& remind = Game::Get<RemindController>();
    remind.SetSign(true, Build_Bubble::Infinite, Build_Child::Subset_2);
    engine::Node* button = Open<InfiniteWnd_Ateliers>()->gameObject()->Find("Recipes");
    EXPECT_EQ(Marks(button, {"Alert"}), "Alert");
    Click(button);
    EXPECT_FALSE(remind.GetRemindState(Build_Bubble::Infinite, Build_Child::Subset_2)) << "they are read";
    const auto* book = Game::WindowsMgr().FindWindow<InfiniteWnd_MenuInfo>();
    ASSERT_TRUE(book && Until([&] { return book->IsVisible(); }));
    EXPECT_EQ(Reads(book->gameObject()->Find("MenuBar")),
              "合成配方 荒井图 ← 3 沉船图 ← 3 古墓图 ← 3 钟楼图 ← 3 荒井图 ← 2 沉船图 ← 2 古墓图 ← 2 钟楼图 ← 5");
}

TEST_F(Treasures, AMapLiesInTheCompassUntilItIsTakenBack) {
    Hold({Map(116001, 1, 1), Map(116002, 2)});
    engine::Node* page = Open<InfiniteWnd_TreasureMap>()->gameObject();
    const auto compass = [page] {
        auto words = Texts(page->Find("Compass"));
        words.push_back(IsGrey(page->Find("Button_go")) ? "grey" : "bright");
        return words;
    };
    const auto empty = compass();
    EXPECT_THAT(empty, ElementsAre("寻宝", HasSubstr("选一张藏宝图"), "出发寻宝", "grey"));
    Click(page->Find("BagView")->Get<engine::RecyclingList>()->CellAt(1));
    EXPECT_THAT(compass(), ElementsAre("寻宝", "荒井图", "词缀：丰饶", "宝箱数量增加", "出发寻宝", "bright"));
    EXPECT_EQ(Pictures(page->Find("MaterialItem"), "Image_Icon"), "treasure_map_1");
    const auto isMarked = [list = page->Find("BagView")->Get<engine::RecyclingList>()](int map) {
        return Sees(list->CellAt(map), "Select");
    };
    EXPECT_TRUE(isMarked(1) && !isMarked(0));
    Click(page->Find("MaterialItem"));
    EXPECT_FALSE(isMarked(1));
    EXPECT_EQ(compass(), empty);
    Click(page->Find("ResInfo"));
    EXPECT_THAT(TextOf(page->Find("Message"), "Desc_Text"), HasSubstr("放入一张藏宝图即可开始探索"));
    EXPECT_TRUE(page->Find("Message")->ActiveSelf());
    Click(page->Find("bgmask"));
    EXPECT_FALSE(page->Find("Message")->ActiveSelf());
    Click(page->Find("Button_go"));
    EXPECT_THAT(Tips(), ElementsAre("请先放入藏宝图！"));
    Click(page->Find("BagView")->Get<engine::RecyclingList>()->CellAt(0));
    Click(page->Find("Button_go"));
    EXPECT_EQ(Asked<C2L_TreasureStartGameCommand>().TreasureIdx, 2);
}

TEST_F(Treasures, AMapTellsItsOwnAffix) {
    Hold({Map(116001, 1, 1), Map(116001, 1)});
    engine::Node* page = Open<InfiniteWnd_TreasureMap>()->gameObject();
    const auto affixOf = [page](int map) {
        Click(page->Find("BagView")->Get<engine::RecyclingList>()->CellAt(map));
        return std::pair(TextOf(page, "Affix"), TextOf(page, "AffixDes"));
    };
    EXPECT_EQ(affixOf(0), std::pair("词缀：丰饶"s, "宝箱数量增加"s));
    EXPECT_EQ(affixOf(1), std::pair("无词缀"s, ""s));
}

TEST_F(Treasures, AreCountedAndSiftedInTheWorkshop) {
    Hold({Map(116001, 1), Map(116002, 2), Map(116002, 2)});
    auto* window = Open<InfiniteWnd>();
    ASSERT_TRUE(Until([&] { return window->CurrentChildWnd() && window->CurrentChildWnd()->IsVisible(); }));
    for (int frame = 0; frame < 5; ++frame) Frame(0.1f);
    engine::Node* root = window->gameObject();
    const auto listed = [list = root->Find("BagView")->Get<engine::RecyclingList>()] {
        int maps = 0;
        while (Pictures(list->CellAt(maps), "Image_Icon").starts_with("treasure_map")) ++maps;
        return maps;
    };
    EXPECT_EQ(TextOf(root, "BagNum_Text"), "3/60");
    EXPECT_EQ(listed(), 3);
    Click(root->Find("Quality")->Child(2));
    EXPECT_EQ(listed(), 2);
    Click(root->Find("Quality")->Child(2));
    Click(root->Find("Quality")->Child(6));
    EXPECT_EQ(listed(), 0);
    Click(root->Find("Quality")->Child(6));
    Say<L2C_RspItemSysPackUpdate>([](auto& push) {
        push.BagTag = Msg::SysItemBagTag::Treasure;
        push.Slot = {SysSlot(1)};
    });
    Frame();
    EXPECT_EQ(TextOf(root, "BagNum_Text"), "2/60");
    EXPECT_EQ(listed(), 2);
    Hold({Map(116001, 1)});
    Frame();
    EXPECT_EQ(TextOf(root, "BagNum_Text"), "3/60") << "a large pack comes in parts, maybe late";
}

// The plainest maps are chosen first: a touch by mistake mixes only those.
TEST_F(Treasures, AreMixedAllAtOnceFromThePlainestUp) {
    const auto improved = Map(116002, 2);
    improved->TreasureData->AddLv = 1;
    Hold({Map(116000, 0), Map(116000, 0), Map(116000, 0), Map(116002, 2), Map(116002, 2), Map(116002, 2), improved});
    engine::Node* page = Open<InfiniteWnd_Ateliers>()->gameObject();
    Click(page->Find("ALL_Button"));
    auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(box && box->IsVisible());
    box->OnConfirm();
    EXPECT_EQ(Asked<C2L_TreasureMixBatchCommand>().MixBatchType, 1);
    Say<L2C_TreasureMixBatchCommand>([](auto& reply) { reply.Oitem = {Reward(116001)}; });
    EXPECT_THAT(Tips(), ElementsAre("合成成功！"));
    EXPECT_TRUE(Shown<RewardItemWnd>());
    page->Find<engine::Dropdown>("Option_Button")->SetValue(0);
    Click(page->Find("ALL_Button"));
    EXPECT_THAT(TextOf(box, "Text_Content"), HasSubstr("3张蓝色"));
    box->OnCancel();
    page->Find<engine::Dropdown>("Option_Button")->SetValue(1);
    Click(page->Find("ALL_Button"));
    EXPECT_THAT(Tips(), ElementsAre("藏宝图数量不足，无法批量合成！"));
}

}  // namespace

}  // namespace VurHotfixRunTime
