// Tests the window of the town's buildings, and how a building rises.
#include "features/Bags.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildingLevelWnd.h"
#include "features/home/BuildingWnd.h"
#include "features/hub/MainWnd_Money.h"
#include "protocol/BuildingCommands.h"
#include "protocol/TaskCommands.h"
#include "support/Seen.h"

namespace VurHotfixRunTime {

namespace {

using Msg::BuildType;
using testing::ElementsAre;
using testing::StartsWith;

class Buildings : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Say<L2C_RspTaskListCommand>();  // no main task is left: every feature is unlocked
        HaveBuildings({{BuildType::Restaurant, 1}, {BuildType::Training, 2}});
    }
    static void Rise(BuildType type, int level, int retCode = 0) {
        Say<L2C_RspBuildingLvUp>([=](auto& reply) {
            reply.RetCode = retCode;
            reply.BuildType = type;
            reply.Level = level;
        });
    }

    // These functions read and touch the page on which buildings rise; it has a tab for each of the two.
    static void Select(const WindowBase* page, BuildType type) {
        Click(page->gameObject()->Find("Tags")->Child(type == BuildType::Training ? 1 : 0));
    }
    static std::string Levels(const WindowBase* page) {
        return TextOf(page, "OldLevelText") + " " + TextOf(page, "NewLevelText");
    }
};

TEST_F(Buildings, EachPageHasItsOwnTitleAndLevel) {
    Enter(40);
    const struct {
        int building;
        std::string head;  // with "^" if the building can rise
    } kCases[]{{1, "酒楼 1级 ^"}, {3, "演武堂 2级 ^"}, {5, "杂货集 "},
               {33, "寻宝工坊 "}, {34, "钟山墓园 "},   {1, "酒楼 1级 ^"}};
    for (const auto& one : kCases) {
        const auto* window = Open<BuildingWnd>(one.building, -1);
        EXPECT_EQ(TextOf(window, "TitleText") + " " + TextOf(window, "LevelText") +
                      (Sees(window, "Button_Level") ? " ^" : ""),
                  one.head);
    }
}

TEST_F(Buildings, AnOpenPageFollowsItsBuilding) {
    Enter(40);
    const auto* window = Open<BuildingWnd>(1, -1);
    const auto relief = [&] { return TextOf(window->gameObject()->Find("RelaxType"), "Text_Effect"); };
    ASSERT_TRUE(Until([&] { return relief() == "压力-17"; })) << relief();
    Rise(BuildType::Restaurant, 2);
    EXPECT_EQ(TextOf(window, "LevelText"), "2级");
    EXPECT_EQ(relief(), "压力-19");
}

TEST_F(Buildings, TheirLevelLeadsToWhereTheyRise) {
    Enter(40);
    for (const auto& [building, name, tab] : {std::tuple(1, "半盏灯酒楼", 0u), {3, "演武堂", 1u}}) {
        Click(Open<BuildingWnd>(building, -1)->gameObject()->Find("Button_Level"));
        auto* rising = Game::WindowsMgr().FindWindow<BuildingLevelWnd>();
        ASSERT_TRUE(rising && Until([&] { return rising->IsVisible(); }));
        EXPECT_EQ(TextOf(rising, "BuildingName"), name);
        EXPECT_TRUE(Sees(rising->gameObject()->Find("Tags")->Child(tab), "Image_Page_Active"));
        Game::WindowsMgr().CloseWindow<BuildingLevelWnd>();
    }
}

TEST_F(Buildings, TheirWindowTakesChatAndMoneyAlong) {
    Enter(40);
    const auto* window = Open<BuildingWnd>(1, -1);
    const auto* chat = Game::WindowsMgr().FindWindowByName("MainWnd_Chat");
    ASSERT_TRUE(chat && Until([&] { return chat->IsVisible(); }));
    const auto* money = Game::WindowsMgr().FindWindow<MainWnd_Money>();
    ASSERT_TRUE(money && Until([&] { return money->IsVisible(); }));
    Click(window->gameObject()->Find("Button_Close"));
    EXPECT_FALSE(window->IsVisible());
    EXPECT_FALSE(money->IsVisible());
    EXPECT_FALSE(chat->IsVisible());
}

TEST_F(Buildings, OpenAtTheLevelThatTheyName) {
    constexpr auto kFarm = ClientBuildingType::Farm;
    for (const auto& [level, isOpen] : {std::pair(7, false), {8, true}}) {
        Enter(level);
        EXPECT_EQ(Game::Get<BuildingController>().GetBuildingIsOpen(kFarm), isOpen) << level;
    }
}

TEST_F(Buildings, TellWhatTheNextLevelCosts) {
    Enter(7);
    const auto* page = Open<BuildingLevelWnd>(static_cast<int>(BuildType::Restaurant));
    const auto costs = [&] {
        std::vector<std::string> lines;
        for (int line = 1; line <= 4; ++line)
            if (engine::Node* cost = page->gameObject()->Find("Cost" + std::to_string(line)); cost->ActiveSelf())
                lines.push_back(TextOf(cost, "Num").substr(TextOf(cost, "Num").find_last_of('/')));
        return lines;
    };
    EXPECT_EQ(TextOf(page, "BuildingName"), "半盏灯酒楼");
    EXPECT_EQ(Levels(page), "Lv.1 Lv.2");
    EXPECT_THAT(TextOf(page->gameObject()->Find("Level"), "InfoText"), StartsWith("换了新的屋顶"));
    EXPECT_THAT(costs(), ElementsAre("/4000", "/15", "/15", "/5"));
    EXPECT_EQ(Pictures(page->gameObject(), "BuildingIcon"), "tavern_1");
    Select(page, BuildType::Training);
    EXPECT_EQ(TextOf(page, "BuildingName"), "演武堂");
    EXPECT_EQ(Levels(page), "Lv.2 Lv.3");
    EXPECT_THAT(costs(), ElementsAre("/20000", "/40", "/40"));
    EXPECT_EQ(Pictures(page->gameObject(), "BuildingIcon"), "training_hall_2");
}

TEST_F(Buildings, RiseForMoneyAndMaterial) {
    constexpr int kPine = 115001, kSecond = 115002, kThird = 115003;
    Enter(7);
    OwnMoney(4000, 0);
    Connect();
    const auto* page = Open<BuildingLevelWnd>(static_cast<int>(BuildType::Restaurant));
    const auto rise = [&] { Click(page->gameObject()->Find("Button_Leveluo")); };
    rise();
    EXPECT_THAT(Tips(), ElementsAre("角色达到8级才能升级！"));
    ReachLevel(8);
    rise();
    EXPECT_THAT(Tips(), ElementsAre("升级所需材料不足！"));
    Whole(BagTag::Box, 20, {Slot(0, Piece(kPine), 15), Slot(1, Piece(kSecond), 15), Slot(2, Piece(kThird), 5)});
    rise();
    EXPECT_EQ(SkipTo<C2L_ReqBuildingLvUp>().BuildType, BuildType::Restaurant);
    Rise(BuildType::Restaurant, 2);
    EXPECT_THAT(Tips(), ElementsAre("建筑升级成功！"));
    EXPECT_EQ(Levels(page), "Lv.2 Lv.3");
    Rise(BuildType::Restaurant, 2, 1);
    EXPECT_THAT(Tips(), ElementsAre("当前无法进行该操作！"));

    Rise(BuildType::Training, 1);
    ReachLevel(10);
    OwnMoney(5000, 0);
    Whole(BagTag::Box, 20, {Slot(0, Piece(kPine), 20), Slot(1, Piece(kSecond), 20)});
    Select(page, BuildType::Training);
    rise();
    EXPECT_EQ(SkipTo<C2L_ReqBuildingLvUp>().BuildType, BuildType::Training);
}

TEST_F(Buildings, RiseToAHighestLevel) {
    Enter(40);
    const auto* page = Open<BuildingLevelWnd>(static_cast<int>(BuildType::Restaurant));
    Rise(BuildType::Restaurant, 5);
    EXPECT_FALSE(Sees(page, "Button_Leveluo"));
    EXPECT_TRUE(Sees(page, "MaxLevel"));
    engine::Node* highest = page->gameObject()->Find("MaxLevel");
    EXPECT_EQ(TextOf(highest, "NameText"), "Lv.5 半盏灯酒楼（已满级）");
    EXPECT_EQ(TextOf(highest, "InfoText"), "灯火通明，从关外都能看见。休息更解乏，饭菜更顶饱。");
    Select(page, BuildType::Training);
    EXPECT_TRUE(Sees(page, "Button_Leveluo"));
    EXPECT_FALSE(Sees(page, "MaxLevel"));
    Click(page->gameObject()->Find("Button_Close"));
    EXPECT_FALSE(page->IsVisible());
}

}  // namespace

}  // namespace VurHotfixRunTime
