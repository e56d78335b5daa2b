// Tests the farm and the tavern, as the server tells of them.
#include "clock/HeartBeatController.h"
#include "engine/world/SpriteRenderer.h"
#include "features/Bags.h"
#include "features/Followers.h"
#include "features/home/BuildingController.h"
#include "features/home/farm/HudLandTimer.h"
#include "features/home/farm/ManorController.h"
#include "features/home/farm/ManorEvent.h"
#include "features/home/tavern/CookWnd_ChildCookInfo.h"
#include "features/home/tavern/CookWnd_ChildEatInfo.h"
#include "features/home/tavern/RestWnd.h"
#include "features/home/tavern/TavernController.h"
#include "features/home/tavern/TavernWndEvent.h"
#include "features/remind/RemindController.h"
#include "protocol/BuildCommands.h"
#include "protocol/Building.h"
#include "protocol/BuildingCommands.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/ManorCommands.h"
#include "protocol/TaskCommands.h"
#include "rules/Food.h"
#include "rules/Recipe.h"
#include "tables/catalogue/Home.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;

constexpr int64_t kOwn = 1, kFriend = 7;

class Farm : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Say<L2C_RspTaskListCommand>();  // no main task is left: every feature is unlocked
        Enter(30, [](auto& hero) { hero.PlayerId = kOwn; });
        Hear<ManorEvent::EnterFarmEvent>("entered");
        Hear<ManorEvent::FarmPlayerInfoEvent>("people");
        Game::EventMgr().Subscribe<ManorEvent::UpdateFarmLandEvent>(
            [this](const auto& event) { heard.push_back("land " + std::to_string(event.Index)); });
    }
    static ManorController& Mine() { return Game::Get<ManorController>(); }
    static std::shared_ptr<Msg::FarmLandInfo> Crop(int index, int64_t harvestTime = 0) {
        auto land = std::make_shared<Msg::FarmLandInfo>();
        land->Index = index;
        land->ItemId = 106201;
        land->HarvestTime = harvestTime;
        return land;
    }
    static void Own(int plots, const std::vector<std::shared_ptr<Msg::FarmLandInfo>>& lands) {
        Say<L2C_ManorSysInfoCommand>([&](auto& reply) {
            reply.FarmInfo = std::make_shared<Msg::FarmInfo>();
            reply.FarmInfo->FarmLandNum = plots;
            reply.FarmInfo->LandInfo = lands;
        });
    }
    static void Visit(int64_t master, int retCode = 0) {
        Say<L2C_EnterFarmCommand>([&](auto& reply) {
            reply.RetCode = retCode;
            reply.Master = std::make_shared<Msg::FarmPlayerInfo>();
            reply.Master->PlayerId = master;
            reply.FarmLandNum = 3;
            reply.LandInfo = {Crop(0)};
        });
    }
    static void Change(int64_t master, int index) {
        Say<L2C_UpdateFarmLandCommand>([&](auto& push) {
            push.ManorPlayerId = master;
            push.LandInfo = Crop(index);
        });
    }
};

TEST_F(Farm, FindsTheFirstFreePlot) {
    Own(5, {Crop(0), Crop(1), Crop(3)});
    EXPECT_EQ(Mine().NullLand(), 2);
    Change(kOwn, 2);
    EXPECT_EQ(Mine().NullLand(), 4);
    Change(kOwn, 4);
    EXPECT_EQ(Mine().NullLand(), -1);
    Say<L2C_PlantDelCommand>([](auto& reply) {
        reply.ManorPlayerId = kOwn;
        reply.Index = 1;
    });
    EXPECT_EQ(Mine().NullLand(), 1);
    Own(12, {});
    for (int plot = 0; plot < ManorController::mMaxLand; ++plot) Change(kOwn, plot);
    EXPECT_EQ(Mine().NullLand(), -1);  // a farm has no tenth plot
}

TEST_F(Farm, NewsChangesTheFarmThatItNames) {
    Own(3, {});
    Visit(kFriend);
    EXPECT_FALSE(Mine().IsInOwnFarm());
    Heard();
    Change(kOwn, 1);
    Change(kFriend, 2);
    Change(99, 2);
    EXPECT_THAT(Heard(), ElementsAre("land 2"));
    EXPECT_FALSE(Mine().Land(1));
    EXPECT_TRUE(Mine().Land(2));
    Visit(kOwn);
    EXPECT_TRUE(Mine().IsInOwnFarm());
    EXPECT_EQ(Mine().MasterId(), kOwn);
    Visit(kFriend, 1);
    EXPECT_TRUE(Mine().IsInOwnFarm());  // the visit was refused
}

TEST_F(Farm, OpensOnePlotForOneAnswer) {
    Connect();
    Own(3, {});
    Mine().ReqOpenFarmLand();
    Mine().ReqOpenFarmLand();  // not sent: this plot would cost more than the player was told
    Asked<C2L_OpenFarmLandCommand>();
    EXPECT_EQ(Tips().size(), 0u) << "a double tap";
    Frame(0.4f);
    EXPECT_TRUE(Mine().IsTooSoonForLand());
    EXPECT_EQ(Tips().size(), 1u) << "that the answer is on its way";
    Mine().ReqFarmRecord();
    Asked<C2L_FarmRecordCommand>();  // no other request was sent before this one
    Say<L2C_OpenFarmLandCommand>([](auto& reply) { reply.FarmLandNum = 4; });
    Mine().ReqOpenFarmLand();
    Asked<C2L_OpenFarmLandCommand>();
}

TEST_F(Farm, CallsWhenACropIsRipe) {
    auto& remind = Game::Get<RemindController>();
    const auto isLit = [&] { return remind.GetRemindState(Build_Bubble::Manor, Build_Child::Subset_0); };
    constexpr int64_t now = 1'000'000;
    const auto pass = [](int64_t time) {
        Say<L2C_RspGameServerTimeClock>([time](auto& reply) { reply.ServerTime = time; });
        Frame();
    };
    Connect();
    pass(now);
    Own(3, {Crop(0, now + 60'000), Crop(1, now + 90'000)});
    EXPECT_FALSE(isLit());
    pass(now + 70'000);
    Asked<C2L_ManorSysInfoCommand>();
    Own(3, {Crop(0, now + 60'000)});
    EXPECT_TRUE(isLit());
}

// Entering a farm from the town also asks for today's waterings and thefts, and for friends with ripe crops.
TEST_F(Farm, TellsHowThingsStandWhenItIsEntered) {
    Connect();
    Mine().ReqEnterFarm(kFriend);
    Asked<C2L_ManorSysInfoCommand>();
    Asked<C2L_EnterFarmCommand>();
    Own(3, {});
    Visit(kFriend);
    Own(3, {});  // the two answers may come in either order
    EXPECT_EQ(Mine().MasterId(), kFriend);
}

TEST_F(Farm, APlotShowsHowFarItsCropIsGrown) {
    constexpr int64_t kNow = 10'000'000, kWhole = 1'800'000;  // milliseconds; a cabbage grows for half an hour
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    const VurHotfixFramework::HeldBundle pictures(EABType::Atlas, "FarmAltas");
    engine::Node* plot = engine::Node::Create("Land");
    for (const char* stage : {"Lv1Icon", "Lv2Icon", "Lv3Icon"})
        engine::Node::Create(stage, plot)->Add<engine::SpriteRenderer>();
    HudLandTimer timer;
    timer.InitInfo(plot, 0);
    for (const auto& [percent, picture] : {std::pair(0, "cabbage_seed"), {50, "cabbage_grow"}, {100, "cabbage_ripe"}}) {
        Own(3, {Crop(0, kNow + kWhole * (100 - percent) / 100)});
        timer.Show();
        std::vector<std::string> shown;
        for (const auto* one : plot->GetAllBelow<engine::SpriteRenderer>())
            if (one->node()->ActiveInHierarchy() && one->sprite) shown.push_back(one->sprite->Name());
        EXPECT_THAT(shown, ElementsAre(picture));
    }
}

TEST_F(Farm, ItsLogTellsWhatGuestsDidTheLatestFirst) {
    Say<L2C_FarmRecordCommand>([](auto& reply) {
        for (const auto deed : {Msg::FRType::Enter, Msg::FRType::Water, Msg::FRType::Steal}) {
            reply.Frdata.push_back(std::make_shared<Msg::FarmRecordData>());
            reply.Frdata.back()->PlayerName = "阿福";
            reply.Frdata.back()->FrType = deed;
            reply.Frdata.back()->ItemId = 106001;
            reply.Frdata.back()->Num = 2;
        }
    });
    const WindowBase* window = OpenWindow("FarmTIpsWnd");
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    std::vector<std::string> lines;
    for (const auto* text : window->gameObject()->Find("MessageView")->GetAllBelow<engine::Text>())
        if (text->node()->ActiveInHierarchy()) lines.push_back(text->Value());
    EXPECT_THAT(lines, ElementsAre("阿福偷走了白菜x2", "阿福帮您浇了水", "阿福来过您的农场"));
}

using Recipes = FeatureFixture;
using Tavern = FeatureFixture;

class Table : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Say<L2C_RspTaskListCommand>();  // no main task is left: every feature is unlocked
        Say<L2C_RspBuildingInfo>([](auto& reply) {
            reply.BuildMsg.push_back(std::make_shared<Msg::BuildMsg>());
            reply.BuildMsg.back()->Level = 1;
        });
    }
};

TEST_F(Recipes, ComeOfWhatLiesOnTheTable) {
    const auto of = [](std::vector<int> materials) {
        const Recipe recipe = Recipe::Of(std::move(materials));
        return std::tuple(recipe.row ? recipe.row->id : 0, recipe.materials, recipe.isDouble);
    };
    using List = std::vector<int>;
    EXPECT_EQ(of({}), std::tuple(0, List{}, false));
    EXPECT_EQ(of({106001}), std::tuple(2, List({106001, 0}), false));
    EXPECT_EQ(of({106001, 106001}), std::tuple(2, List({106001, 106001}), true));
    EXPECT_EQ(of({106005, 106002}), std::tuple(10, List({106002, 106005}), false));
    EXPECT_EQ(of({106001, 106002}), std::tuple(1, List({106001, 106002}), false));  // no recipe fits: porridge
}

TEST_F(Tavern, ARefusalChangesNoPrice) {
    auto& tavern = Game::Get<TavernController>();
    Say<L2C_RspBuildInfoCommand>([](auto& reply) {
        reply.RestaurantInfo = std::make_shared<Msg::RestaurantInfo>();
        reply.RestaurantInfo->Counts = {1, 0, 0};
    });
    const auto relax = [](int room, int count, int retCode) {
        Say<L2C_RspRelaxCommand>([=](auto& reply) {
            reply.RoomType = static_cast<Msg::RoomType>(room);
            reply.Count = count;
            reply.RetCode = retCode;
        });
    };
    relax(0, 5, 10002);
    EXPECT_EQ(tavern.RelaxCount(0), 1);
    relax(0, 2, 0);
    relax(9, 2, 0);  // there is no such room
    EXPECT_EQ(tavern.RelaxCount(0), 2);
    EXPECT_EQ(tavern.RelaxCount(9), 0);
}

TEST_F(Tavern, ARefusalLeavesTheBuildingAsItIs) {
    Say<L2C_RspBuildingInfo>([](auto& reply) {
        reply.BuildMsg.push_back(std::make_shared<Msg::BuildMsg>());
        reply.BuildMsg.back()->Level = 2;
    });
    Say<L2C_RspBuildingLvUp>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_TRUE(TavernController::Restaurant());
    EXPECT_EQ(Game::Get<BuildingController>().GetBuildingInfo(Msg::BuildType::Restaurant)->Level, 2);
}

TEST_F(Tavern, RecipesAreNewUntilABookHasShownThem) {
    auto& tavern = Game::Get<TavernController>();
    const auto know = [](const std::vector<int>& ids) {
        Say<L2C_RspRestaurantCookIdCommand>([&](auto& push) { push.Ids = ids; });
    };
    know({3});  // nothing is known of the tavern yet
    Say<L2C_RspBuildInfoCommand>([](auto& reply) {
        reply.RestaurantInfo = std::make_shared<Msg::RestaurantInfo>();
        reply.RestaurantInfo->Ids = {1, 2};
    });
    tavern.ClearNewMenuID();
    know({1, 2, 5});
    EXPECT_TRUE(tavern.NewMenuMatching(5));
    EXPECT_FALSE(tavern.NewMenuMatching(2));
    know({1, 2, 5, 6});
    EXPECT_TRUE(tavern.NewMenuMatching(5));
    EXPECT_THAT(tavern.MenuIDs(), ElementsAre(1, 2, 5, 6));
    tavern.ClearNewMenuID();
    EXPECT_FALSE(tavern.NewMenuMatching(5));
}

// When the bag changes, the food picked for the meal stays picked, as long as the bag holds that much.
TEST_F(Table, KeepsWhatWasPicked) {
    constexpr int kBun = 106104;
    Enter(30, [](auto& hero) { hero.UnitAttr = std::make_shared<Msg::UnitAttr>(); });
    Whole(BagTag::Box, 20, {Slot(0, Piece(kBun), 5), Slot(1, Piece(kBun), 1)});
    const auto* page = Open<CookWnd_ChildEatInfo>();
    engine::Node* cell = page->gameObject()->Find("BagView")->Find("Content")->Child(0);
    const auto plan = [&] {
        Frame();
        return page->gameObject()->Find("Plan")->ActiveSelf() ? TextOf(page, "PlanText") : "";
    };
    const auto expected = [](int portions) { return CommonHelper::Format(210, portions * SatiationOf(kBun), 100); };
    Click(cell);
    Click(cell);
    EXPECT_EQ(plan(), expected(2));
    Update({Slot(1)});
    Frame();
    EXPECT_EQ(plan(), expected(2));
    Update({Slot(0, Piece(kBun), 1)});
    Frame();
    EXPECT_EQ(plan(), expected(1)) << "no more than there is";
    Update({Slot(0)});
    Frame();
    EXPECT_EQ(plan(), "");
}

// Two cabbages make two dishes: of five cabbages, two pairs can be cooked.
TEST_F(Table, CooksOnlyWhatTheMaterialIsEnoughFor) {
    constexpr int kCabbage = 106001, kCabbageDish = 2;
    Enter(30);
    Say<L2C_RspBuildInfoCommand>([](auto& reply) {
        reply.RestaurantInfo = std::make_shared<Msg::RestaurantInfo>();
        reply.RestaurantInfo->Ids = {kCabbageDish};
    });
    Whole(BagTag::Box, 20, {Slot(0, Piece(kCabbage), 5)});
    engine::Node* page = Open<CookWnd_ChildCookInfo>()->gameObject();
    for (int piece = 0; piece < 2; ++piece) Click(page->Find("BagView")->Find("Content")->Child(0));
    for (int press = 0; press < 3; ++press) Click(page->Find("Number")->Find("Add_Btn"));
    EXPECT_EQ(TextOf(page->Find("Product"), "Text_Num"), "4");
}

TEST_F(Table, ADishCostsMoreEachTime) {
    Enter(30);
    Say<L2C_RspBuildInfoCommand>([](auto& reply) { reply.RestaurantInfo = std::make_shared<Msg::RestaurantInfo>(); });
    engine::Node* menu = Open<CookWnd_ChildEatInfo>()->gameObject()->Find("BuyList")->Find("Menu");
    EXPECT_EQ(TextOf(menu, "CostText"), "200");
    Say<L2C_RspRestaurantEatCommand>([](auto& reply) { reply.EatTime = 1; });
    EXPECT_EQ(TextOf(menu, "CostText"), "250");
}

TEST_F(Table, EveryGuestShowsHisOwnPressure) {
    const auto pressed = [](uint32_t pressure) {
        auto attributes = std::make_shared<Msg::UnitAttr>();
        attributes->Pressure = pressure;
        return attributes;
    };
    Enter(30, [&](auto& hero) {
        hero.UnitAttr = pressed(30);
        hero.PlayerId = kOwn;
    });
    Say<L2C_RetinueListInfoCommand>([&](auto& reply) {
        reply.RetinueList = {Follower(11, 2001), Follower(12, 2002)};
        reply.RetinueList[0]->UnitAttr = pressed(45);
        reply.RetinueList[1]->UnitAttr = pressed(60);
    });
    Say<L2C_RetinueTeamCommand>([](auto& reply) { reply.RIds = {11, 12}; });
    engine::Node* view = Open<RestWnd>()->gameObject();
    EXPECT_EQ(TextOf(view->Find("PlayerInfo"), "PressureText1"), "30/100");
    EXPECT_EQ(TextOf(view->Find("FollowView")->Child(0)->Find("FollowPressures"), "Text"), "45/100");
    EXPECT_EQ(TextOf(view->Find("FollowView")->Child(1)->Find("FollowPressures"), "Text"), "60/100");
}

TEST_F(Table, ServesTheDishThatWasTouched) {
    Enter(30, [](auto& hero) {
        hero.UnitAttr = std::make_shared<Msg::UnitAttr>();
        hero.GameMoney = std::make_shared<Msg::GameMoney>();
        hero.GameMoney->CopperVal = 10'000;
    });
    Connect();
    Click(Open<CookWnd_ChildEatInfo>()->gameObject()->Find("BuyList")->Child(1));
    const auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(question && Until([&] { return question->IsVisible(); }));
    EXPECT_EQ(TextOf(question, "Text_Content"), "花费400铜币享用这道菜，可恢复31点饱食度，是否继续？");
    Frame(1);
    Click(question->gameObject()->Find("Button_Mid"));
    EXPECT_EQ(Asked<C2L_ReqRestaurantEatCommand>().EatIdx, 1);
}

TEST_F(Table, SellsNothingToWhoIsFull) {
    const auto isOffered = [](int satiation) {
        Enter(30, [=](auto& hero) {
            hero.UnitAttr = std::make_shared<Msg::UnitAttr>();
            hero.UnitAttr->Satiation = satiation;
            hero.GameMoney = std::make_shared<Msg::GameMoney>();
            hero.GameMoney->CopperVal = 10'000;
        });
        const auto* page = Open<CookWnd_ChildEatInfo>();
        Click(page->gameObject()->Find("BuyList")->Find("Menu"));
        const auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
        return question && question->IsVisible();
    };
    EXPECT_FALSE(isOffered(100));
    EXPECT_TRUE(isOffered(99));
}

}  // namespace

}  // namespace VurHotfixRunTime
