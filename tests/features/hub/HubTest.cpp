/*
 * Checks what the player sees in the hub: the main window, its task panel, the money bar, building
 * names, the meal offer and the town's pet. A test edits the fixture's hero and announces it with
 * a Flag, or delivers a reply as if from the server, and then reads texts and switches from the
 * nodes. Edits without their flag are not expected to show. Windows load and slide over several
 * frames, so tests wait with Until or run a frame before they look. The meal's price is plain
 * arithmetic and is tested without the fixture.
 */
#include "clock/HeartBeatController.h"
#include "engine/world/Camera.h"
#include "engine/world/Skeleton.h"
#include "features/Followers.h"
#include "features/HubFixture.h"
#include "features/character/CharacterDataController.h"
#include "features/character/LevelUpWnd.h"
#include "features/home/BuildingController.h"
#include "features/hub/GoldTipsWnd.h"
#include "features/hub/MainWnd.h"
#include "features/hub/MainWnd_Mission.h"
#include "features/hub/MainWnd_Money.h"
#include "features/hub/Meal.h"
#include "features/remind/RemindController.h"
#include "framework/assets/ResourcesManager.h"
#include "framework/net/NetworkManager.h"
#include "protocol/BuildCommands.h"
#include "protocol/RechargeCommands.h"
#include "rules/MealCost.h"
#include "ui/Window.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;
using testing::IsEmpty;

using Hub = HubFixture;

// ---- The hub

TEST_F(Hub, ShowsWhatIsOpenToThePlayer) {
    Node* view = Open<MainWnd>()->gameObject();
    EXPECT_EQ(Text(view, "AvatarInfo/Name"), "顾长亭");
    EXPECT_EQ(Text(view, "Level"), "Lv46");
    EXPECT_FALSE(view->Find("Warning")->ActiveSelf());
    EXPECT_FALSE(view->Find("Button_Arena")->ActiveSelf()) << "the main tasks before it are not done";
    EXPECT_TRUE(view->Find("Button_Setting")->ActiveSelf());

    // Reaching this task puts the ones before the arena behind the player. The button is checked
    // again below, after the hero's values were announced.
    ReachTask(116);
    hero->UnitAttr->Satiation = 50;
    hero->UnitAttr->Pressure = 30;
    Change(Flag::UnitAttr);
    EXPECT_TRUE(view->Find("Warning")->ActiveSelf());
    EXPECT_EQ(Text(view, "Slider_Hungry/Text_Exp"), "50%");
    // The bar wants a fraction, so a pressure of 30 out of 100 fills 0.3 of it.
    EXPECT_FLOAT_EQ(view->Find<engine::Image>("PressureFill")->FillAmount(), 0.3f);
    EXPECT_TRUE(view->Find("Button_Arena")->ActiveSelf());

    Game::WindowsMgr().CloseWindow<MainWnd>();
    const auto* tasks = Game::WindowsMgr().FindWindow<MainWnd_Mission>();
    // Both a missing and a hidden panel are fine here; it just must not outlive the hub on the
    // screen.
    EXPECT_FALSE(tasks && tasks->IsVisible()) << "the tasks go with the hub";
    hero->UnitAttr->Satiation = 90;
    Change(Flag::UnitAttr);
    // The nodes of the closed window can still be read. The old 50% in place of 90% shows that the
    // hub no longer listens to changes.
    EXPECT_EQ(Text(view, "Slider_Hungry/Text_Exp"), "50%") << "a closed hub does not follow";
}

TEST_F(Hub, MovesItsUpperButtonsWithTheTaskPanel) {
    Node* view = Open<MainWnd>()->gameObject();
    const auto* panel = Game::WindowsMgr().FindWindow<MainWnd_Mission>();
    ASSERT_TRUE(panel && Until([panel] { return panel->IsVisible(); }));
    const Node* buttons = view->FindChild("RT/ButtonList");
    const float before = buttons->Rect()->AnchoredPosition().x;
    const Node* arrow = panel->gameObject()->Find("Dir");
    EXPECT_FLOAT_EQ(arrow->LocalScale().x, 1);
    Click(panel->gameObject()->Find("Click"));
    EXPECT_FLOAT_EQ(arrow->LocalScale().x, -1) << "the arrow shows the way back";
    // The buttons slide over several frames, so their goal is awaited. They have to move at least
    // 200 units to the right, and the second click must bring them back to where they started.
    ASSERT_TRUE(Until([&] { return buttons->Rect()->AnchoredPosition().x >= before + 200; }));
    Click(panel->gameObject()->Find("Click"));
    EXPECT_FLOAT_EQ(arrow->LocalScale().x, 1);
    ASSERT_TRUE(Until([&] { return buttons->Rect()->AnchoredPosition().x <= before; }));
}

TEST_F(Hub, MarksTheFoldedTasksWhenOneIsDone) {
    const auto* panel = Open<MainWnd_Mission>(true);
    const Node* mark = panel->gameObject()->Find("Finish");
    const auto fold = [&] {
        Click(panel->gameObject()->Find("Click"));
        // A whole second passes, so the slide is over before the mark is read or the panel is
        // clicked again.
        Frame(1);  // the list slides
    };
    const auto tell = [](int state) {
        ReceiveCommand<L2C_RspTaskListCommand>([&](auto& reply) { reply.SubTask = {Task(202, state)}; });
        Frame();
    };
    for (const int state : {0, 1}) {
        tell(state);
        EXPECT_FALSE(mark->ActiveSelf()) << "the list itself shows it";
        fold();
        EXPECT_EQ(mark->ActiveSelf(), state == 1);
        // The second fold opens the list again, so each round starts unfolded, where the mark has
        // to stay off whatever the state is.
        fold();
    }
    // The last round left the finished task in place, so folding shows the mark. The next reply
    // then arrives while the list is folded and has to clear it without another click.
    fold();
    EXPECT_TRUE(mark->ActiveSelf());
    tell(0);
    EXPECT_FALSE(mark->ActiveSelf()) << "the reward was taken";
}

TEST_F(Hub, CelebratesANewLevel) {
    Open<MainWnd>();
    // A level-up window that may already be open is closed first, so the one found below must come
    // from the step to level 47.
    Game::WindowsMgr().CloseWindow<LevelUpWnd>();
    Frame();
    hero->Level = 47;
    Change(Flag::Level);
    const auto* window = Game::WindowsMgr().FindWindow<LevelUpWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    EXPECT_EQ(TextOf(window, "level"), "47");
}

TEST_F(Hub, OffersTheFirstPaymentsRewardUntilItIsTaken) {
    Node* view = Open<MainWnd>()->gameObject();
    // The offer stays through states 0 and 1 and ends at 2. Going upwards, the last round has to
    // hide a button that was visible.
    for (const auto& [state, isOffered] : {std::pair(0, true), {1, true}, {2, false}}) {
        ReceiveCommand<L2C_RechargeStateUpdate>([&](auto& notice) { notice.RechargeState = state; });
        Frame(1.1f);
        EXPECT_EQ(view->Find("Button_FirstCharge")->ActiveSelf(), isOffered) << state;
    }
}

// A press counts for the pressed task, even if the list of tasks changes before the release.
TEST_F(Hub, APressedTaskStaysUnderTheFinger) {
    ReceiveCommand<L2C_RspTaskListCommand>([](auto& reply) { reply.SubTask = {Task(202, 1)}; });
    Node* row = Open<MainWnd_Mission>(true)->gameObject()->Find("Content")->Child(0);
    const std::string name = Text(row, "MissionName");
    // Press and release are separate steps here, so the reply below can change the list while the
    // finger is still down.
    Press(row->Find("Reward"));
    ReceiveCommand<L2C_RspTaskListCommand>([](auto& reply) {
        reply.MainTask = {Task(103)};  // this task comes first in the list
        reply.SubTask = {Task(202, 1)};
    });
    Frame();
    engine::Input::Release();
    Frame();
    EXPECT_TRUE(Until([] {
        const auto* reward = Game::WindowsMgr().FindWindowByName("RewardItemWnd2.0");
        return reward && reward->IsVisible();
    }));
    Frame();
    // The same row node now shows another task. This proves that the list did change under the
    // press, and that the reward came from the task that was pressed.
    EXPECT_NE(Text(row, "MissionName"), name);
}

// If a place has no building, the buildings in all other places still get their own names.
TEST_F(Hub, NamesTheBuildingsThatStand) {
    Node* camera = Node::Create("Eye");
    camera->SetLocalPosition({0, 0, -10});
    camera->Add<engine::Camera>();
    Node* town = Node::Create("Town");
    auto& places = Game::Get<BuildingController>().mBuildingNameTransforms;
    for (int place = 0; place < 13; ++place) {
        // Place 4 stays empty on purpose, in the middle of the row, so that a name given by
        // counting buildings instead of places would slip by one.
        Node* building = place == 4 ? nullptr : Node::Create("Building", town);
        if (building) building->SetLocalPosition({static_cast<float>(place) * 0.3f, 0, 0});
        places.emplace_back(building);
    }
    BuildingNames names;
    names.Build(screen);
    std::vector<std::string> shown;
    for (const auto& child : screen->Children())
        if (child->Find("NameText")) shown.push_back(Text(child.get(), "NameText"));
    // Thirteen places less the empty one give twelve plates. The assertion also guards the look at
    // the first and last name below.
    ASSERT_EQ(shown.size(), 12u);
    EXPECT_EQ(shown[0], "铁匠铺");
    // The last name comes after the gap, so it is right only if the empty place used up its own
    // name.
    EXPECT_EQ(shown.back(), "钟山墓园");

    ReceiveCommand<L2C_RspTaskListCommand>([](auto&) {});  // no main task is left: every feature is unlocked
    Game::Get<RemindController>().OpenSign(Build_Bubble::Manor, Build_Child::Subset_0);
    for (const auto& child : screen->Children())
        EXPECT_EQ(child->Find("Alert")->ActiveSelf(), Text(child.get(), "NameText") == "农场");

    // The cemetery is named by its place, not by its plate's position. With one place empty, the
    // twelve plates no longer line up with the thirteen places.
    names.SetVisible(BuildingNames::kCemetery, false);
    for (const auto& child : screen->Children())
        EXPECT_EQ(child->ActiveSelf(), Text(child.get(), "NameText") != "钟山墓园");

    // The town was left and built anew: the same name plates find their buildings again.
    Node* plate = screen->Child(0);
    const float before = plate->Position().x;
    town->Destroy();
    // This call meets places whose buildings are destroyed and has to get past them. Then place 0
    // gets a new building at x = 1 instead of 0, so the next call must move its plate to the
    // right.
    names.Follow();
    places[0] = Node::Create("Building");
    places[0]->SetLocalPosition({1, 0, 0});
    names.Follow();
    EXPECT_GT(plate->Position().x, before);
}

// ---- Meals

TEST(Meal, CostsForHungerAndPressure) {
    struct {
        int satiation;
        std::vector<int> pressures;
        int perPressure, perHunger, cost;
    } const cases[] = {
        {80, {10, 15}, 2, 3, 86},  // an average of 12.5 counts as 13
        {100, {0}, 2, 3, 0},
        {120, {0, 0}, 2, 3, 0},  // more than full costs nothing
        {0, {}, 2, 3, 300},
    };
    for (const auto& one : cases)
        EXPECT_EQ(MealCost(one.satiation, one.pressures, one.perPressure, one.perHunger), one.cost);
}

TEST_F(Hub, OffersAMealThatFillsTheParty) {
    // The connection has to stand before the offer is accepted, because the test then looks for
    // the command sent to the server.
    Connect();
    ReachTask(116);
    hero->UnitAttr->Satiation = 80;
    hero->UnitAttr->Pressure = 10;
    Change(Flag::UnitAttr);
    Node* button = Open<MainWnd>()->gameObject()->Find("Slider_Hungry")->Find("Btn");
    Click(button);
    // The price follows the same sum as in the test above: 20 missing points at 3 each and a
    // pressure of 10 at 2 each make 80.
    EXPECT_EQ(SayYes(), "是否花费80铜币补满饱食度，并消除全队的压力？");
    Asked<C2L_RestaurantFeedCommand>();

    Say<L2C_RetinueListInfoCommand>([](auto& reply) {
        reply.RetinueList = {Follower(11, 2001)};
        reply.RetinueList.front()->UnitAttr = std::make_shared<Msg::UnitAttr>();
        reply.RetinueList.front()->UnitAttr->Pressure = 30;
    });
    // The list brings the follower's pressure, and this reply puts him into the team. The average
    // of 10 and 30 is 20, so the price rises to 60 + 40 = 100.
    Say<L2C_RetinueTeamCommand>([](auto& reply) { reply.RIds = {11}; });
    Click(button);
    EXPECT_THAT(SayYes(), testing::HasSubstr("100铜币")) << "it relieves the follower, too";
}

// ---- The money bar

TEST_F(Hub, FollowsMoneyAndStaminaOnly) {
    Node* view = Open<MainWnd_Money>(Currency::Main)->gameObject();
    EXPECT_EQ(Text(view, "Main/TongBiText"), "1.5K");
    EXPECT_EQ(Text(view, "TiliText"), "6/6");
    EXPECT_FALSE(view->Find("TimeText")->ActiveSelf());
    hero->GameMoney->CopperVal = 2500;
    hero->VP = 5;
    // Copper and stamina have both changed, but this flag concerns neither, so the bar must keep
    // its old texts. Each of the two flags below then updates its own text and leaves the other
    // alone.
    Change(Flag::Exp);
    EXPECT_EQ(Text(view, "Main/TongBiText"), "1.5K");
    Change(Flag::GameMoney);
    EXPECT_EQ(Text(view, "Main/TongBiText"), "2.5K");
    EXPECT_EQ(Text(view, "TiliText"), "6/6");
    Change(Flag::Vp);
    EXPECT_EQ(Text(view, "TiliText"), "5/6");
}

TEST_F(Hub, ShowsEachCurrencyInABuilding) {
    Msg::GameMoney& money = *hero->GameMoney;
    // Every currency gets a different amount, so a text that shows the wrong one is noticed.
    money.ContributionVal = 3;
    money.PrestigeVal = 4;
    money.HonorPoint = 5;
    money.ArmyTick = 6;
    money.GoldVal = 7;
    money.UbGoldVal = 3;
    Change(Flag::GameMoney);
    Node* view = Open<MainWnd_Money>(Currency::Building)->gameObject();
    const std::pair<std::string, const char*> kShown[]{
        {"TongBi", "1.5K"}, {"BangpaiBi", "3"}, {"JingjiBi", "4"}, {"YizongBi", "5"}, {"BiwuBi", "6"}};
    for (const auto& [currency, text] : kShown)
        EXPECT_EQ(Text(view, "Building/" + currency + "/TongBiText"), text) << currency;
    // Both kinds of ingots are shown as one sum: 7 + 3 = 10.
    EXPECT_EQ(Text(view, "Building/YuanBao/YuanBaoText"), "10");
}

TEST_F(Hub, ATouchOnACurrencyTellsWhatItIs) {
    const auto* window = Open<MainWnd_Money>(Currency::Main);
    Node *main = window->gameObject()->Find("Main"), *building = window->gameObject()->Find("Building");
    for (const auto& [currency, name] : {std::pair("TongBi", "铜币"), {"Tili", "体力"}})
        EXPECT_EQ(NameOf(main->Find(currency)), name);
    Click(main->Find("YuanBao"));
    EXPECT_TRUE(Shown<GoldTipsWnd>());

    // Opening the bar again for buildings switches its visible part, which the touches on the
    // building's currencies need. The nodes fetched above remain in use.
    Open<MainWnd_Money>(Currency::Building);
    for (const auto& [currency, name] : {std::pair("TongBi", "铜币"),
                                         {"BangpaiBi", "公会贡献"},
                                         {"JingjiBi", "威望"},
                                         {"YizongBi", "遗踪币"},
                                         {"BiwuBi", "擂台令"}})
        EXPECT_EQ(NameOf(building->Find(currency)), name);

    Node* gold = Open<GoldTipsWnd>(engine::Vec3())->gameObject();
    for (const auto& [kind, name] : {std::pair("UbGold", "赠礼元宝"), {"Gold", "元宝"}})
        EXPECT_EQ(NameOf(gold->Find(kind)), name);
}

TEST_F(Hub, ShowsTheMoneyOfThePlaceWhereThePlayerIs) {
    hero->GameMoney->GoldVal = 70;
    Change(Flag::GameMoney);
    const auto* window = Open<MainWnd_Money>(Currency::Main);
    Node *main = window->gameObject()->Find("Main"), *building = window->gameObject()->Find("Building");
    EXPECT_EQ(TextOf(main, "YuanBaoText"), "70");
    // The bar starts in its main form, so going to the building first makes both rounds a real
    // switch.
    for (const auto place : {Currency::Building, Currency::Main}) {
        Open<MainWnd_Money>(place);
        EXPECT_EQ(main->ActiveSelf(), place == Currency::Main);
        EXPECT_EQ(building->ActiveSelf(), place == Currency::Building);
    }
}

TEST_F(Hub, ItsMoneyLeadsToTheShopsThatSellIt) {
    Node* bar = Open<MainWnd_Money>(Currency::Main)->gameObject()->Find("Main");
    for (const auto& [button, shop] : {std::pair("Skip1", "RechargeWnd"), {"Skip2", "MallWnd"}}) {
        Click(bar->Find(button));
        auto* window = Game::WindowsMgr().FindWindowByName(shop);
        ASSERT_TRUE(window) << shop;
        EXPECT_TRUE(Until([&] { return window->IsVisible(); }));
        // The shop is closed again, so it does not cover the bar when the next button is clicked.
        Game::WindowsMgr().Close(window);
    }
}

TEST_F(Hub, TellsWhenTheNextStaminaComes) {
    Game::Get<HeartBeatController>().ResetGameTime(1'000'000'000'000);
    Node* view = Open<MainWnd_Money>(Currency::Main)->gameObject();
    const auto left = [&](int64_t milliseconds) {
        // Stamina has to be below its full 6, because the time is hidden when there is nothing to
        // wait for.
        hero->VP = 5;
        hero->NextVpUpdateTime = HeartBeatController::MSecond() + milliseconds;
        Change(Flag::Vp);
        return Text(view, "TimeText");
    };
    // 125.9 seconds are cut to 125, not rounded, which gives 2 minutes and 5 seconds. A moment
    // that has already passed must give zero instead of a negative time.
    EXPECT_EQ(left(125'900), "02:05");
    EXPECT_EQ(left(-1'500), "00:00") << "the server's clock may lag behind";
}

TEST_F(Hub, KeepsTheTipsOfTheIngotsOnTheScreen) {
    hero->GameMoney->GoldVal = 7;
    hero->GameMoney->UbGoldVal = 3;
    Change(Flag::GameMoney);
    const auto corners = screen->Rect()->WorldCorners();
    // The corners of the screen are the hardest spots, as tips opened there would stick out unless
    // they are pushed back in.
    for (const engine::Vec3 touched : corners) {
        Node* view = Open<GoldTipsWnd>(touched)->gameObject();
        EXPECT_EQ(Text(view, "Gold/NumText"), "7");
        EXPECT_EQ(Text(view, "UbGold/NumText"), "3");
        const auto panel = view->Find("offset")->Rect()->WorldCorners();
        // Corner 0 holds the smallest x and y and corner 2 the largest, so these two are enough to
        // compare the rectangles. The 0.01 allows for rounding.
        EXPECT_GE(panel[0].x, corners[0].x - 0.01f);
        EXPECT_GE(panel[0].y, corners[0].y - 0.01f);
        EXPECT_LE(panel[2].x, corners[2].x + 0.01f);
        EXPECT_LE(panel[2].y, corners[2].y + 0.01f);
    }
}

// ---- The town's pet

TEST_F(Hub, APetWalksItsRound) {
    Node* house = Node::Create("Building_10", Node::Create("Town"));
    house->SetLocalPosition({5, 1, 0});
    auto route = TownPet::ReadRoute(CommonHelper::GetMessyBase(8888));
    ASSERT_EQ(route.size(), 3u);
    for (size_t point = 0; point < route.size(); ++point) {
        route[point].delay = 0.5f;
        // The sizes become 0.5, 0.75 and 1, which a float holds exactly, so they can be compared
        // without a tolerance below.
        route[point].size = 0.5f + static_cast<float>(point) * 0.25f;
    }
    const auto figures = [] {
        const std::string bundle = ResourcesManager::GetBundleNameByType(EABType::UnitSkeletonInfo, "4");
        return VurBaseFramework::ResourcesManager::Instance().RefCount(bundle);
    };
    // The count is taken before the pet exists, so that the end of the test can tell whether its
    // figure was given back.
    const int before = figures();
    TownPet pet;
    pet.Start(house, route);
    ASSERT_TRUE(pet.IsWalking());
    // The pet appears at the second point of its round, measured from its house, while its index
    // still starts at 0, as the visits below show.
    EXPECT_EQ(pet.Root()->LocalPosition(), house->LocalPosition() + route[1].Point);
    std::vector<size_t> visited{pet.Index()};
    std::set<std::string> clips;
    std::set<float> sizes;
    // The round ends after five points. The limit of 5000 frames, 100 seconds of walking, keeps a
    // pet that is stuck from running the test forever.
    for (int frame = 0; frame < 5000 && visited.size() < 5; ++frame) {
        const float from = pet.Root()->LocalPosition().x;
        pet.Update(0.02f);
        const float way = pet.Root()->LocalPosition().x - from;
        const bool looksLeft = pet.Root()->Find<engine::Skeleton>("pet")->flipX;
        // A frame without sideways movement says nothing about the direction, so the check is
        // skipped while the pet rests.
        ASSERT_TRUE(way == 0 || looksLeft == (way < 0)) << "it looks where it runs";
        if (pet.Index() != visited.back()) visited.push_back(pet.Index());
        clips.insert(pet.Root()->Find<engine::Skeleton>("pet")->Playing());
        sizes.insert(pet.Root()->Find("pet")->LocalScale().x);
    }
    // After the last point the pet goes on with the first one, so five entries cover a full round
    // and the start of the next.
    EXPECT_THAT(visited, ElementsAre(0, 1, 2, 0, 1));
    for (const auto& point : route) EXPECT_TRUE(clips.contains(point.animaName)) << point.animaName;
    EXPECT_TRUE(clips.contains("run"));
    // The set would also collect any size in between, so the pet has to change its size at once
    // and not gradually.
    EXPECT_THAT(sizes, ElementsAre(0.5f, 0.75f, 1)) << "it is smaller where it is farther away";
    house->Parent()->Destroy();
    // The pet's node went with the town. The update has to notice this and end the walk, and Stop
    // must still give the figure back afterwards.
    pet.Update(0.02f);
    EXPECT_FALSE(pet.IsWalking());
    pet.Stop();
    EXPECT_EQ(figures(), before) << "its figure is let go, though the town took the pet along";
}

TEST_F(Hub, ABrokenRoundIsNone) {
    // An empty text, a point without its fields, an object instead of a list and a list of numbers
    // all give an empty route. Each of the four leaves one line in the log.
    for (const char* text : {"", "[{}]", "{\"Point\": 1}", "[1, 2]"}) EXPECT_THAT(TownPet::ReadRoute(text), IsEmpty());
    EXPECT_EQ(log->lines.size(), 4u);
}

}  // namespace

}  // namespace VurHotfixRunTime
