// Tests the farms and the tavern of the practice server.
#include "PracticeClient.h"
#include "practice/Clock.h"
#include "protocol/Bag.h"
#include "protocol/BuildCommands.h"
#include "protocol/ChapterCommands.h"
#include "protocol/FriendCommands.h"
#include "protocol/ManorCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/SceneCommands.h"

namespace VurHotfixRunTime {

namespace {

constexpr int64_t kNeighbour = 9001;  // a friend from the start: his first plot is ripe, his second grows
// The last two are plot numbers on the neighbour's farm and not states of a crop.
constexpr int kCabbageSeed = 106201, kRipe = 1, kGrowing = 2;

// The base class supplies the client, the character and Command. The helpers here wrap requests
// for a plot, a farm and the kitchen. Some tests move practice::Ahead, which is shared by the
// whole process, and must put it back themselves.
class HomeTest : public OneCharacterTest {
protected:
    template <class Command, class Reply>
    auto OfLand(int plot) {
        return client->Request<Command, Reply>([plot](auto& request) { request.Index = plot; });
    }
    // The friend data is requested before the farm is entered, and its reply is dropped. The own
    // farm is entered in the same way, with the own id.
    auto Visit(int64_t owner) {
        client->Request<C2L_FriendDataCommand, L2C_FriendDataCommand>();
        return client->Request<C2L_EnterFarmCommand, L2C_EnterFarmCommand>(
            [owner](auto& request) { request.ManorPlayerId = owner; });
    }
    // A 0 among the materials stands for an empty place, as in {kCabbage, 0}. The result is 0 when
    // the dish was cooked.
    int Cook(const std::vector<int>& materials, int recipe, int count) {
        return client
            ->Request<C2L_ReqCookCommand, L2C_RspCookCommand>([&](auto& request) {
                request.ItemId = materials;
                request.CookId = recipe;
                request.Count = count;
            })
            ->RetCode;
    }
};

TEST_F(HomeTest, AVisitorHelpsAndTakesOnceFromEachPlot) {
    const auto farm = Visit(kNeighbour);
    ASSERT_EQ(farm->RetCode, 0);
    EXPECT_EQ(farm->Master->PlayerId, kNeighbour);
    for (const auto& land : farm->LandInfo) EXPECT_TRUE(land->CanStole);  // also the growing plot, once it is ripe
    // The extra parentheses are needed: without them the comma between the template arguments
    // would split the macro's arguments. The first watering counts, while a second one and one on
    // the ripe plot are refused.
    EXPECT_EQ((OfLand<C2L_WaterCommand, L2C_WaterCommand>(kGrowing)->WaterNum), 1);
    EXPECT_NE((OfLand<C2L_WaterCommand, L2C_WaterCommand>(kGrowing)->RetCode), 0);
    EXPECT_NE((OfLand<C2L_WaterCommand, L2C_WaterCommand>(kRipe)->RetCode), 0);
    EXPECT_EQ((OfLand<C2L_StoleCommand, L2C_StoleCommand>(kRipe)->StoleNum), 1);
    // The two refusals differ: 10041 for a plot he has taken from already, 10040 for one that is
    // not ripe yet.
    EXPECT_EQ((OfLand<C2L_StoleCommand, L2C_StoleCommand>(kRipe)->RetCode), 10041);
    EXPECT_EQ((OfLand<C2L_StoleCommand, L2C_StoleCommand>(kGrowing)->RetCode), 10040);
    EXPECT_NE(Visit(9002)->RetCode, 0);  // 9002 is no friend
}

TEST_F(HomeTest, FriendsHaveSomethingToHelpWithEachDay) {
    Visit(kNeighbour);
    OfLand<C2L_StoleCommand, L2C_StoleCommand>(kRipe);
    OfLand<C2L_WaterCommand, L2C_WaterCommand>(kGrowing);
    const int64_t before = practice::Ahead;
    practice::Ahead += kDay;
    const auto farm = Visit(kNeighbour);
    const int64_t then = practice::Now();
    // The clock is put back before the first assertion, because a failing ASSERT leaves the test
    // at once and later tests would run a day ahead. The moved time is kept in then for the
    // comparison.
    practice::Ahead = before;
    ASSERT_EQ(farm->LandInfo.size(), 2u);
    // Both plots were used up the day before, yet a ripe one can be taken from again and a growing
    // one watered again.
    for (const auto& land : farm->LandInfo) EXPECT_TRUE(land->HarvestTime <= then ? land->CanStole : land->CanWater);
}

TEST_F(HomeTest, AFarmIsLeftForADungeon) {
    const auto enter = [this] {
        const auto notice = client->Request<C2L_EnterFarmCommand, L2C_NoticeTransSceneCommand>(
            [this](auto& request) { request.ManorPlayerId = character->PlayerId; });
        // A missing notice gives false and is not dereferenced.
        return notice && notice->Scene == Msg::EGameScene::Farm;
    };
    // This earlier notice has the same type as the one that enter waits for, so it is taken out
    // first; otherwise enter would see the town and not the farm.
    client->Receive<L2C_NoticeTransSceneCommand>();  // the notice of the town
    EXPECT_TRUE(enter());
    client->Request<C2L_ReqCheckPointStartCommand, L2C_NoticeTransSceneCommand>(
        [](auto& request) { request.Checkpoint = 1001; });
    client->Request<C2L_ExitInstanceCommand, L2C_NoticeTransSceneCommand>();
    EXPECT_TRUE(enter());
}

TEST_F(HomeTest, ACropGrowsOnTheOwnFarmAlone) {
    const auto plant = [&](int plot) {
        return client
            ->Request<C2L_PlantAddCommand, L2C_PlantAddCommand>([plot](auto& request) {
                request.Index = plot;
                request.ItemId = kCabbageSeed;
            })
            ->RetCode;
    };
    // Two seeds are given and one is planted, so a seed is still there when the next two plantings
    // are refused.
    Command("give 106201 2");
    Visit(character->PlayerId);
    EXPECT_EQ(plant(0), 0);
    EXPECT_NE(plant(0), 0);  // this plot has a crop already
    EXPECT_NE(plant(3), 0);  // the player has not unlocked this plot
    // The crop was planted a moment ago and is not ripe; an hour later the same request yields 4.
    EXPECT_NE((OfLand<C2L_PlantGetCommand, L2C_PlantGetCommand>(0)->RetCode), 0);
    const int64_t before = practice::Ahead;
    practice::Ahead += kHour;
    const auto harvest = OfLand<C2L_PlantGetCommand, L2C_PlantGetCommand>(0);
    // Only the harvest needs the later time, so the clock is put back before anything can end the
    // test.
    practice::Ahead = before;
    ASSERT_EQ(harvest->FarmProduce.size(), 1u);
    EXPECT_EQ(harvest->FarmProduce.front()->Num, 4);
    EXPECT_NE((OfLand<C2L_PlantGetCommand, L2C_PlantGetCommand>(0)->RetCode), 0);
}

TEST_F(HomeTest, TheKitchenTakesWhatARecipeNeeds) {
    constexpr int kCabbage = 106001, kMutton = 106006, kFriedCabbage = 2, kStew = 14;
    // The first two dishes take 2 cabbages and the next four take 4, one for each dish even though
    // both places name cabbage. The 1 that is left is too little for three more but enough for the
    // stew.
    Command("give 106001 7");
    const auto known = [&] {
        return client->Request<C2L_ReqBuildInfoCommand, L2C_RspBuildInfoCommand>()->RestaurantInfo->Ids;
    };
    EXPECT_EQ(Cook({kCabbage, 0}, kFriedCabbage, 2), 0);
    EXPECT_EQ(Cook({kCabbage, kCabbage}, kFriedCabbage, 4), 0);
    EXPECT_NE(Cook({kCabbage, kCabbage}, kFriedCabbage, 3), 0);
    // The stew also needs mutton, so cabbage alone is refused, and the failed attempt must not
    // teach the recipe.
    EXPECT_NE(Cook({kCabbage, 0}, kStew, 1), 0);
    EXPECT_NE(Cook({kCabbage, 0}, kFriedCabbage, 900), 0);
    EXPECT_EQ(std::ranges::count(known(), kStew), 0);
    Command("give 106006 1");
    EXPECT_EQ(Cook({kCabbage, kMutton}, kStew, 1), 0);
    // A count of 1 means that the successful dish has added the recipe, and has added it once.
    EXPECT_EQ(std::ranges::count(known(), kStew), 1);
    // A full bag has room for more of an item that it already holds.
    constexpr int kRadish = 106002, kSoup = 3;
    Command("give 106001 2");
    Command("give 201001 200");
    // Fried cabbage is in the bag from the earlier dishes, so one more finds room.
    EXPECT_EQ(Cook({kCabbage, 0}, kFriedCabbage, 1), 0);
    EXPECT_NE(Cook({kRadish, 0}, kSoup, 1), 0);
}

}  // namespace

}  // namespace VurHotfixRunTime
