// Tests the tavern: rest, the kitchen and the table.
#include "clock/HeartBeatController.h"
#include "features/Bags.h"
#include "features/Followers.h"
#include "features/home/BuildingController.h"
#include "features/home/tavern/CookChildWnd_MenuInfo.h"
#include "features/home/tavern/CookWnd_ChildCookInfo.h"
#include "features/home/tavern/CookWnd_ChildEatInfo.h"
#include "features/home/tavern/RestWnd.h"
#include "features/home/tavern/RestaurantWnd_Cook.h"
#include "features/home/tavern/TavernController.h"
#include "features/home/tavern/TavernWndEvent.h"
#include "features/remind/RemindController.h"
#include "protocol/BuildCommands.h"
#include "protocol/Building.h"
#include "protocol/BuildingCommands.h"
#include "protocol/TaskCommands.h"
#include "rules/Food.h"
#include "rules/Recipe.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "tables/catalogue/Home.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr int kCabbage = 106001, kRadish = 106002, kBun = 106104, kSkewers = 106106;  // items
constexpr int kCabbageDish = 2;                                                       // a recipe

using Recipes = FeatureFixture;

class Tavern : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Say<L2C_RspTaskListCommand>();  // no main task is left: every feature is unlocked
        HaveBuildings({{Msg::BuildType::Restaurant, 1}});
    }
    // Tells of the tavern's prices, recipes and free food: as on a new day, unless changed by this function.
    static void Tell(const std::function<void(Msg::RestaurantInfo&)>& change = {}) {
        Say<L2C_RspBuildInfoCommand>([&](auto& reply) {
            reply.RestaurantInfo = std::make_shared<Msg::RestaurantInfo>();
            if (change) change(*reply.RestaurantInfo);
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
    Tell([](auto& info) { info.Counts = {1, 0, 0}; });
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
    HaveBuildings({{Msg::BuildType::Restaurant, 2}});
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
    Tell([](auto& info) { info.Ids = {1, 2}; });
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
TEST_F(Tavern, KeepsWhatWasPicked) {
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
TEST_F(Tavern, CooksOnlyWhatTheMaterialIsEnoughFor) {
    Enter(30);
    Tell([](auto& info) { info.Ids = {kCabbageDish}; });
    Whole(BagTag::Box, 20, {Slot(0, Piece(kCabbage), 5)});
    engine::Node* page = Open<CookWnd_ChildCookInfo>()->gameObject();
    for (int piece = 0; piece < 2; ++piece) Click(page->Find("BagView")->Find("Content")->Child(0));
    for (int press = 0; press < 3; ++press) Click(page->Find("Number")->Find("Add_Btn"));
    EXPECT_EQ(TextOf(page->Find("Product"), "Text_Num"), "4");
}

TEST_F(Tavern, ADishCostsMoreEachTime) {
    Enter(30);
    Tell();
    engine::Node* menu = Open<CookWnd_ChildEatInfo>()->gameObject()->Find("BuyList")->Find("Menu");
    EXPECT_EQ(TextOf(menu, "CostText"), "200");
    Say<L2C_RspRestaurantEatCommand>([](auto& reply) { reply.EatTime = 1; });
    EXPECT_EQ(TextOf(menu, "CostText"), "250");
    Say<L2C_RspRestaurantEatCommand>([](auto& reply) {
        reply.EatIdx = 1;
        reply.EatTime = 2;
    });
    EXPECT_EQ(TextOf(menu, "CostText"), "250");
    engine::Node* second = menu->Parent()->Child(1);
    EXPECT_EQ(TextOf(second, "CostText"), "600") << "400 at first, 100 more each time";
    EXPECT_EQ(TextOf(second, "NameText"), "羊肉串");
    EXPECT_EQ(TextOf(second, "GainText"), "+31");
    EXPECT_THAT(Pictures(second), HasSubstr("skewers_dish"));
    EXPECT_THAT(Pictures(second), HasSubstr("copper_coin"));
    Tell();
    EXPECT_EQ(TextOf(second, "CostText"), "400") << "a new day";
}

TEST_F(Tavern, EveryGuestShowsHisOwnPressure) {
    const auto pressed = [](uint32_t pressure) {
        auto attributes = std::make_shared<Msg::UnitAttr>();
        attributes->Pressure = pressure;
        return attributes;
    };
    Enter(30, [&](auto& hero) {
        hero.UnitAttr = pressed(30);
        hero.PlayerId = 1;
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

TEST_F(Tavern, ServesTheDishThatWasTouched) {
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

TEST_F(Tavern, SellsNothingToWhoIsFull) {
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

// ---- The rooms

// Brings the player and two followers to the tavern, all of them with full pressure.
class Rooms : public Tavern {
protected:
    using Flag = Msg::EMdfCharDataFlag;
    static constexpr int kFear = 3005;  // a state that full pressure brings

    void SetUp() override {
        Tavern::SetUp();
        Enter(30, [](auto& hero) {
            SetPressure(hero, 100, kFear);
            hero.PlayerId = 1;
            hero.Name = "阿雾";
            hero.GameMoney = std::make_shared<Msg::GameMoney>();
            hero.GameMoney->CopperVal = 10'000;
        });
        Tell();
        Say<L2C_RetinueListInfoCommand>([](auto& reply) {
            reply.RetinueList = {Follower(11, 2001), Follower(12, 2002)};
            for (const auto& one : reply.RetinueList) SetPressure(*one, 100, kFear);
        });
        Say<L2C_RetinueTeamCommand>([](auto& reply) { reply.RIds = {11, 12}; });
        Remind().OpenSign(Build_Bubble::Tavern, Build_Child::Subset_0);
        page = Open<RestWnd>()->gameObject();
        rooms = page->Find("RelaxType");
        me = page->Find("PlayerInfo");
        first = page->Find("FollowView")->Child(0);
        second = page->Find("FollowView")->Child(1);
    }
    static void SetPressure(auto& person, uint32_t pressure, int state) {
        person.UnitAttr = std::make_shared<Msg::UnitAttr>();
        person.UnitAttr->Pressure = pressure;
        person.BufferInfo = std::make_shared<Msg::CharacterBuffer>();
        person.BufferInfo->BufferId = state;
    }
    static RemindController& Remind() { return Game::Get<RemindController>(); }
    static bool HasDot() { return Remind().GetRemindState(Build_Bubble::Tavern, Build_Child::Subset_0); }

    engine::Node *page = nullptr, *rooms = nullptr;
    engine::Node *me = nullptr, *first = nullptr, *second = nullptr;  // the player and his followers
};

TEST_F(Rooms, ShowWhatTheyOfferAndToWhom) {
    EXPECT_FALSE(HasDot()) << "the player sees for himself";
    EXPECT_EQ(TextOf(me, "NameText"), "阿雾");
    EXPECT_THAT(Pictures(me), HasSubstr("head_1010"));
    EXPECT_EQ(TextOf(second, "NameText"), "贺老三");
    EXPECT_THAT(Pictures(second), HasSubstr("head_2002"));

    EXPECT_TRUE(Sees(rooms->Child(0), "SelectBg"));
    EXPECT_FALSE(Sees(rooms->Child(0), "hungryInfo")) << "no meal in the hall";
    EXPECT_EQ(TextOf(rooms->Child(1), "Text_Name"), "雅间");
    EXPECT_EQ(TextOf(rooms->Child(1), "Text_Effect"), "压力-42");
    EXPECT_EQ(TextOf(rooms->Child(1), "HungryText"), "+10");
    EXPECT_EQ(Pictures(rooms->Child(1), "Picture"), "room_1");
    EXPECT_THAT(Pictures(rooms->Child(1)), HasSubstr("copper_coin"));
    EXPECT_THAT(Pictures(rooms->Child(2)), HasSubstr("ingot"));
}

TEST_F(Rooms, CostMoreEachNight) {
    Connect();
    Click(rooms->Child(1));
    for (const auto& [night, price] : {std::pair(1, "1200"), {2, "1500"}, {3, "1800"}}) {
        EXPECT_EQ(TextOf(rooms->Child(1), "CostText_Num"), price);
        EXPECT_EQ(TextOf(rooms->Child(0), "CostText_Num"), "300");
        Click(page->Find("Button_Buy"));
        EXPECT_EQ(SayYes(), "是否花费" + std::string(price) + "铜币在雅间休息？");
        EXPECT_EQ(SkipTo<C2L_ReqRelaxCommand>().RoomType, Msg::RoomType::NiceRoom);
        Say<L2C_RspRelaxCommand>([n = night](auto& reply) {
            reply.RoomType = Msg::RoomType::NiceRoom;
            reply.Count = n;
        });
        EXPECT_TRUE(Sees(page, "EffectRoot")) << "the night";
        for (int frame = 0; frame < 20; ++frame) Frame(0.1f);
        EXPECT_FALSE(Sees(page, "EffectRoot"));
        for (engine::Node* guest : {me, second}) EXPECT_TRUE(guest->Find("HeadIcon")->Find("E_ui_rest(Clone)"));
        EXPECT_THAT(Tips(), ElementsAre("在雅间休息完毕，压力降低42点！"));
    }
    EXPECT_TRUE(HasDot()) << "somebody still needs a rest";
}

TEST_F(Rooms, ShowWhoIsStillHopeless) {
    for (engine::Node* guest : {me, first, second}) EXPECT_TRUE(Sees(guest, "Hopeless"));
    Say<L2C_RetinueListUpdateCommand>([](auto& update) {
        update.Rltype = Msg::RListType::UpdateAttr;
        update.RId = 12;
        SetPressure(update, 58, 0);
    });
    ChangeCharacter(static_cast<Flag>(static_cast<int>(Flag::UnitAttr) | static_cast<int>(Flag::Buff)),
                    [](auto& character) { SetPressure(character, 58, 0); });
    Frame();
    EXPECT_EQ(TextOf(second->Find("FollowPressures"), "Text"), "58/100");
    EXPECT_FALSE(Sees(second, "Hopeless"));
    EXPECT_TRUE(Sees(first, "Hopeless"));
    EXPECT_FALSE(Sees(me, "Hopeless"));
}

// ---- The kitchen

TEST_F(Tavern, TheCookHasFreeFoodFromTimeToTime) {
    constexpr int64_t kNow = 10'000'000;
    Enter(30);
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    Tell([](auto& info) { info.UpdateTime = kNow - 1; });
    Connect();
    const auto* page = Open<RestaurantWnd_Cook>();
    const auto basket = [&] {
        return std::string(Sees(page, "RewardIcon") ? "gift " : "") +
               (Sees(page, "RewardIcon-Active") ? "clock " : "") + TextOf(page, "TextMessage");
    };
    const auto isLit = [] {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Tavern, Build_Child::Subset_1);
    };
    EXPECT_TRUE(Until([&] { return Sees(page, "MaterialContent"); })) << "the hearth beside it";
    EXPECT_EQ(basket(), "gift 可领取");
    EXPECT_TRUE(isLit());
    Click(page->gameObject()->Find("GetClick"));
    SkipTo<C2L_ReqGetFoodCommand>();
    Say<L2C_RspGetFoodCommand>([](auto& reply) { reply.UpdateTime = kNow + 2 * kHour + kMinute / 2; });
    const auto* reward = Game::WindowsMgr().FindWindow<RewardItemWnd>();
    ASSERT_TRUE(reward && Until([&] { return reward->IsVisible(); }));
    EXPECT_THAT(Texts(reward->gameObject(), "Text_Num"), ElementsAre("3", "2"));
    Game::WindowsMgr().CloseWindow<RewardItemWnd>();
    EXPECT_THAT(basket(), testing::StartsWith("clock 02:00:"));
    EXPECT_FALSE(isLit());
    Game::Get<HeartBeatController>().ResetGameTime(kNow + 3 * kHour);
    Frame(1.1f);
    EXPECT_EQ(basket(), "gift 可领取");
    Tell([](auto& info) { info.UpdateTime = kNow + 5 * kHour + kMinute / 2; });
    EXPECT_THAT(basket(), testing::StartsWith("clock 02:00:"));
}

TEST_F(Tavern, IsAskedForAnewEveryDay) {
    Enter(30);
    Tell();
    Game::Get<HeartBeatController>().ResetGameTime(20'000 * kDay + kHour);
    Frame();
    Connect();
    Game::Get<HeartBeatController>().ResetGameTime(20'001 * kDay + kHour);
    Frame();
    SkipTo<C2L_ReqBuildInfoCommand>();  // prices are low again
}

TEST_F(Tavern, ItsRecipesBelongToOneAccount) {
    auto& tavern = Game::Get<TavernController>();
    Tell([](auto& info) { info.Ids = {1}; });
    Say<L2C_RspRestaurantCookIdCommand>([](auto& push) { push.Ids = {1, 2}; });
    EXPECT_TRUE(tavern.NewMenuMatching(2));
    tavern.Reset();  // the player logs out
    EXPECT_TRUE(tavern.MenuIDs().empty());
    EXPECT_FALSE(tavern.NewMenuMatching(2));
}

// ---- The hearth

TEST_F(Tavern, TheHearthTakesTwoMaterials) {
    Enter(30);
    Tell();
    Whole(BagTag::Box, 20, {Slot(0, Piece(kCabbage), 1), Slot(1, Piece(kRadish), 5), Slot(2, Piece(kBun))});
    engine::Node* page = Open<CookWnd_ChildCookInfo>()->gameObject();
    engine::Node *bag = page->Find("BagView")->Find("Content"), *table = page->Find("MaterialContent");
    const auto onTable = [&] {
        std::string pictures;
        for (const auto& place : table->Children())
            pictures += Sees(place.get(), "Full") ? Pictures(place.get(), "Image_Icon") + " " : "- ";
        return pictures;
    };
    EXPECT_EQ(onTable(), "- - ");
    EXPECT_FALSE(Sees(page, "Product"));
    EXPECT_TRUE(IsGrey(page->Find("Btn")));
    EXPECT_FALSE(Sees(bag->Child(1), "FoodBg"));
    EXPECT_TRUE(Sees(bag->Child(2), "FoodBg")) << "a dish is no material";
    Click(bag->Child(0));
    EXPECT_TRUE(Sees(page, "Product"));
    EXPECT_FALSE(IsGrey(page->Find("Btn")));
    Click(bag->Child(0));
    EXPECT_THAT(Tips(), ElementsAre("该食材数量不足！"));
    Click(bag->Child(1));
    EXPECT_EQ(onTable(), "cabbage radish ");
    Click(bag->Child(1));
    EXPECT_THAT(Tips(), ElementsAre("材料格已满！"));
    Click(table->Child(0));
    EXPECT_EQ(onTable(), "radish - ");
    Click(table->Child(0));
    EXPECT_EQ(onTable(), "- - ");
    EXPECT_FALSE(Sees(page, "Product"));
    EXPECT_TRUE(IsGrey(page->Find("Btn")));
    Click(page->Find("Btn"));
    EXPECT_THAT(Tips(), ElementsAre("没有对应的菜谱，无法烹饪！"));
}

TEST_F(Tavern, TheHearthTellsOnceWhyItCooksNoMore) {
    Enter(30);
    Tell([](auto& info) { info.Ids = {kCabbageDish}; });
    Whole(BagTag::Box, 20, {Slot(0, Piece(kCabbage), 2)});
    engine::Node* page = Open<CookWnd_ChildCookInfo>()->gameObject();
    Click(page->Find("BagView")->Find("Content")->Child(0));
    engine::Node* more = page->Find("Number")->Find("Add_Btn");
    const auto hold = [more] {
        Press(more);
        for (int tenth = 0; tenth < 10; ++tenth) Frame(0.1f);
        engine::Input::Release();
        Frame();
    };
    hold();
    EXPECT_EQ(page->Find("Number")->Find<engine::InputField>("InputField")->Value(), "2");
    EXPECT_THAT(Tips(), testing::IsEmpty()) << "a hold just ends";
    hold();
    EXPECT_THAT(Tips(), ElementsAre("该食材数量不足！")) << "a hold that can add nothing";
    Click(more);
    EXPECT_THAT(Tips(), ElementsAre("该食材数量不足！"));
}

TEST_F(Tavern, ANewDishComesIntoTheBook) {
    Enter(30);
    Tell();
    Whole(BagTag::Box, 20, {Slot(0, Piece(kCabbage), 8)});
    Connect();
    engine::Node* page = Open<CookWnd_ChildCookInfo>()->gameObject();
    engine::Node *bag = page->Find("BagView")->Find("Content"), *product = page->Find("Product");
    const auto cook = [&] {
        Click(page->Find("Btn"));
        const auto request = SkipTo<C2L_ReqCookCommand>();
        EXPECT_EQ(request.CookId, kCabbageDish);
        EXPECT_EQ(request.ItemId.front(), kCabbage);
        return request.Count;
    };
    const auto serve = [&] {
        Say<L2C_RspCookCommand>();
        EXPECT_TRUE(Sees(page->Find("MaterialContent"), "Full")) << "until the dish is ready";
        for (int frame = 0; frame < 12; ++frame) Frame(0.1f);
        EXPECT_FALSE(Sees(page->Find("MaterialContent"), "Full"));
        const bool isNew = page->Find("Menu")->Find("EffectRoot")->ChildCount() > 0;
        EXPECT_THAT(Tips(), ElementsAre("烹饪成功！"));
        return isNew;
    };

    // An unknown dish is cooked once; then its recipe is known.
    Click(bag->Child(0));
    EXPECT_EQ(TextOf(product, "Item_Name"), "???");
    EXPECT_THAT(Pictures(product), HasSubstr("shenmi"));
    EXPECT_NE(TextOf(page, "TalkText"), "") << "the cook has something to say";
    EXPECT_FALSE(Sees(page, "Number"));
    EXPECT_EQ(cook(), 1);
    Say<L2C_RspRestaurantCookIdCommand>([](auto& push) { push.Ids = {kCabbageDish}; });
    EXPECT_TRUE(Sees(page->Find("Menu"), "Alert"));
    EXPECT_TRUE(serve()) << "the book shines for a new recipe";
    EXPECT_TRUE(Sees(page, "Product"));
    EXPECT_EQ(TextOf(product, "Item_Name"), "清炒白菜");
    EXPECT_THAT(Pictures(product), HasSubstr("cabbage_dish"));

    // The known dish can be cooked several times at once, and twice as many come of two pieces.
    for (int piece = 0; piece < 2; ++piece) Click(bag->Child(0));
    EXPECT_EQ(TextOf(product, "Text_Num"), "2");
    Click(page->Find("Number")->Find("Add_Btn"));
    EXPECT_EQ(TextOf(product, "Text_Num"), "4");
    EXPECT_EQ(cook(), 4);
    EXPECT_FALSE(serve());
    EXPECT_EQ(TextOf(product, "Text_Num"), "4") << "all that were cooked";
    Click(bag->Child(0));
    EXPECT_EQ(TextOf(product, "Text_Num"), "") << "a single dish has no number";

    // The book marks a new recipe until it has been opened once.
    for (const bool isNew : {true, false}) {
        Click(page->Find("Menu"));
        EXPECT_FALSE(Sees(page->Find("Menu"), "Alert"));
        auto* book = Game::WindowsMgr().FindWindow<CookChildWnd_MenuInfo>();
        ASSERT_TRUE(book && Until([&] { return book->IsVisible(); }));
        engine::Node* row = book->gameObject()->Find("MenuBar")->Find("Content")->Child(0);
        EXPECT_EQ(TextOf(row, "Text"), "清炒白菜");
        EXPECT_EQ(Sees(row, "New"), isNew);
        EXPECT_TRUE(Sees(row, "Item (1)"));
        EXPECT_FALSE(Sees(row, "Item (2)")) << "it takes one material";
        if (!isNew) {  // the open book shows a recipe as soon as it comes
            constexpr int kStew = 10;
            Say<L2C_RspRestaurantCookIdCommand>([](auto& push) { push.Ids = {kCabbageDish, kStew}; });
            EXPECT_EQ(TextOf(row->Parent()->Child(1), "Text"), "萝卜炖羊");
            EXPECT_TRUE(Sees(row->Parent()->Child(1), "Item (2)"));
            EXPECT_FALSE(Sees(page->Find("Menu"), "Alert"));
        }
        Game::WindowsMgr().CloseWindow<CookChildWnd_MenuInfo>();
    }
}

// ---- The player's own food

TEST_F(Tavern, EatsWhatWasPicked) {
    Enter(30, [](auto& hero) {
        hero.UnitAttr = std::make_shared<Msg::UnitAttr>();
        hero.UnitAttr->Satiation = 10;
    });
    Whole(BagTag::Box, 20, {Slot(0, Piece(kCabbage), 3), Slot(4, Piece(kBun), 3), Slot(5, Piece(kSkewers), 1)});
    Connect();
    const auto* page = Open<CookWnd_ChildEatInfo>();
    engine::Node* bag = page->gameObject()->Find("BagView")->Find("Content");
    const auto numbers = [&] {
        Frame();
        return TextOf(bag->Child(0), "Text_Num") + " " + TextOf(bag->Child(1), "Text_Num");
    };
    const auto eat = [&] { Click(page->gameObject()->Find("Btn")); };
    EXPECT_EQ(numbers(), "3 1") << "nobody eats raw cabbage";
    EXPECT_FALSE(Sees(page, "NoFood"));
    EXPECT_FALSE(Sees(page, "Plan"));
    eat();
    EXPECT_THAT(Tips(), ElementsAre("请先选择物品！"));
    for (const int cell : {0, 0, 1}) Click(bag->Child(static_cast<size_t>(cell)));
    EXPECT_EQ(numbers(), "已选2份 已选1份");
    EXPECT_EQ(TextOf(page, "PlanText"), engine::Format("{0}/100", 10 + 2 * SatiationOf(kBun) + SatiationOf(kSkewers)));
    Click(bag->Child(1));
    EXPECT_EQ(numbers(), "已选2份 1") << "after the last one, none is picked";
    eat();
    const auto request = SkipTo<C2L_ReqRestaurantEatFoodCommand>();
    ASSERT_EQ(request.Items.size(), 1u);
    EXPECT_EQ(std::pair(request.Items[0]->BagIdx, request.Items[0]->Num), std::pair(4, 2));
    Say<L2C_RspRestaurantEatFoodCommand>();
    Update({Slot(4, Piece(kBun), 1)});
    EXPECT_THAT(Tips(), ElementsAre("用餐完毕！"));
    EXPECT_EQ(numbers(), "1 1") << "nothing is picked any more";
    EXPECT_FALSE(Sees(page, "Plan"));
    Update({Slot(4), Slot(5)});
    Frame();
    EXPECT_TRUE(Sees(page, "NoFood"));
}

TEST_F(Tavern, AQuickMealClearsTheTavernsDot) {
    Enter(30);
    auto& remind = Game::Get<RemindController>();
    remind.OpenSign(Build_Bubble::Tavern, Build_Child::Subset_0);
    ASSERT_TRUE(remind.GetRemindState(Build_Bubble::Tavern, Build_Child::Subset_0));
    Say<L2C_RestaurantFeedCommand>();
    EXPECT_THAT(Tips(), ElementsAre("饱食度已补满！"));
    EXPECT_FALSE(remind.GetRemindState(Build_Bubble::Tavern, Build_Child::Subset_0));
}

}  // namespace

}  // namespace VurHotfixRunTime
