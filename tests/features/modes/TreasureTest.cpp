#include "engine/ui/RecyclingList.h"
#include "features/Bags.h"
#include "features/modes/treasure/InfiniteController.h"
#include "features/modes/treasure/InfiniteWnd.h"
#include "features/modes/treasure/InfiniteWnd_Ateliers.h"
#include "features/modes/treasure/PickedMix.h"
#include "rules/Mixing.h"
#include "tables/catalogue/Towers.h"
#include "ui/boxes/MessageBoxWnd.h"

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
    auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(box && box->IsVisible());
    box->OnConfirm();
    const auto mix = Asked<C2L_TreasureMixCommand>();
    EXPECT_EQ(std::pair(mix.TmpId, mix.Num), std::pair(2, 1));
    EXPECT_THAT(mix.TreasureIdx, ElementsAre(1, 2, 3));

    const auto shows = [page](const char* name) { return page->Find(name)->ActiveInHierarchy(); };
    EXPECT_FALSE(shows("MaterialItemResult"));
    Say<L2C_TreasureMixCommand>([](auto& reply) { reply.Oitem = Reward(116002); });
    EXPECT_TRUE(Until([&] { return shows("MaterialItemResult"); }));
    EXPECT_FALSE(shows("Unknown")) << "the new map takes the question mark's place";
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

// The plainest maps are chosen first: a touch by mistake mixes only those.
TEST_F(Treasures, AreMixedAllAtOnceFromThePlainestUp) {
    Hold({Map(116000, 0), Map(116000, 0), Map(116000, 0), Map(116002, 2), Map(116002, 2), Map(116002, 2)});
    Click(Open<InfiniteWnd_Ateliers>()->gameObject()->Find("ALL_Button"));
    auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(box && box->IsVisible());
    box->OnConfirm();
    EXPECT_EQ(Asked<C2L_TreasureMixBatchCommand>().MixBatchType, 1);
}

}  // namespace

}  // namespace VurHotfixRunTime
