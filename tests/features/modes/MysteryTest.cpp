#include "features/Bags.h"
#include "features/modes/mystery/MysteryWnd.h"
#include "features/modes/mystery/MysteryWnd_Info.h"
#include "features/shops/QuickBuyWnd.h"
#include "framework/Records.h"
#include "protocol/ChapterCommands.h"
#include "protocol/StoreCommands.h"
#include "support/Seen.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Realm 1011 of the sample tables: ten floors in two phases; entering costs a token and some stamina.
class Mystery : public BagFixture {
protected:
    static constexpr int kRealm = 1011, kToken = 108001;
    static constexpr int64_t kMe = 7;

    void SetUp() override {
        BagFixture::SetUp();
        Connect();
        Enter(6, [](auto& character) {
            character.PlayerId = kMe;
            character.SkinId = 1;
            character.Name = "阿甲";
            character.FightVal = 700;
            character.VP = 20;
            character.GuideFlag = -1;  // no guide covers the windows
            character.GameMoney = std::make_shared<Msg::GameMoney>();
            character.GameMoney->HonorPoint = 700;
        });
        Whole(BagTag::Box, 60, {Slot(0, Piece(kToken), 2)});
    }
    static void Climbed(int next, int best = 0, int64_t time = 0) {
        Say<L2C_RspCheckPointInfoCommand>([=](auto& info) {
            info.MijingData = {std::make_shared<Msg::CheckPointMijing>()};
            info.MijingData[0]->Checkpoint = kRealm;
            info.MijingData[0]->CurLevel = next;
            info.MijingData[0]->BestLevel = best;
            info.MijingData[0]->Time = time;
        });
    }
    engine::Node* OpenRealm(int tab = 0) {
        auto* window = Open<MysteryWnd>(kRealm, tab, std::function<void()>());
        EXPECT_EQ(Asked<C2L_ReqCheckPointMijingRankCommand>().Checkpoint, kRealm);
        const WindowBase* page = window->CurrentChildWnd();
        EXPECT_TRUE(page && Until([&] { return page->IsVisible() && !page->IsLoading(); }));
        for (int frame = 0; frame < 5; ++frame) Frame(0.1f);
        return window->gameObject();
    }
};

TEST_F(Mystery, CountsInCapitalNumerals) {
    const std::pair<int, const char*> numbers[]{{1, "壹"},    {10, "壹拾"},    {11, "壹拾壹"},
                                                {20, "贰拾"}, {105, "壹佰伍"}, {0, "零"}};
    for (const auto& [number, text] : numbers) EXPECT_EQ(MysteryWnd_Info::NumberToChinese(number), text);
}

TEST_F(Mystery, ShowsThePhaseThatThePlayerHasReached) {
    Climbed(7, 6, 3725);
    engine::Node* realm = OpenRealm();
    EXPECT_EQ(TextOf(realm, "TimeText"), "最高6层，用时01:02:05");
    EXPECT_EQ(TextOf(realm->Find("GoOntBtn"), "Text"), "继续挑战");
    EXPECT_TRUE(realm->Find("RestartBtn")->ActiveSelf());
    std::vector<std::string> phases;
    for (const auto& phase : realm->Find("Phase")->Children())
        if (phase->ActiveSelf()) phases.push_back(Marks(phase.get(), {"Now", "Image_Page_Active"}));
    EXPECT_THAT(phases, ElementsAre("", "Now Image_Page_Active"));
    EXPECT_FALSE(realm->Find("ListTExt")->ActiveSelf());

    const auto floors = realm->Find("MysteryView")->GetAllBelow<engine::Text>();
    std::vector<std::string> rows;
    for (const engine::Text* floor : floors) {
        if (!floor->node()->ActiveInHierarchy()) continue;
        std::string row = floor->Value();
        for (const char* mark : {"Passed", "SelectBg", "LockBg", "Boss"})
            if (floor->node()->Parent()->Find(mark)->ActiveSelf()) row += std::string(" ") + mark;
        rows.push_back(row);
    }
    EXPECT_THAT(
        rows, ElementsAre("第壹层 Passed", "第贰层 SelectBg", "第叁层 LockBg", "第肆层 LockBg", "第伍层 LockBg Boss"));

    const auto now = [realm] { return realm->Find("Phase")->Child(0)->Find("Now")->ActiveSelf(); };
    Climbed(5, 4);
    EXPECT_TRUE(now()) << "this phase's last floor comes next";
    Climbed(10, 9);
    EXPECT_FALSE(now());
    EXPECT_TRUE(realm->Find("GoOntBtn")->ActiveSelf()) << "the last floor comes next";

    // When all floors are cleared, only the button that starts again from the first floor is left.
    Climbed(11, 10);
    EXPECT_FALSE(realm->Find("GoOntBtn")->ActiveSelf());
    Frame();
    Click(realm->Find("RestartBtn"));
    auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(box && box->IsVisible());
    box->OnConfirm();
    EXPECT_EQ(Asked<C2L_ReqResetMijingCommand>().Checkpoint, kRealm);
    Say<L2C_RspResetMijingCommand>([](auto& reply) {
        reply.Checkpoint = kRealm;
        reply.CurLevel = 1;
    });
    EXPECT_EQ(TextOf(realm->Find("GoOntBtn"), "Text"), "开始挑战");
    EXPECT_FALSE(realm->Find("RestartBtn")->ActiveSelf());
}

TEST_F(Mystery, TellsWhatAFloorAsksAndBrings) {
    Climbed(7, 8);
    engine::Node* realm = OpenRealm();
    EXPECT_THAT(Texts(realm->Find("MysteryInfo")),
                ElementsAre("沉钟之下·秘境", "任务", "打赢秘境守卫 X6", "推荐战力", "3450", "我的纪录",
                            "最高8层，用时00:00:00", "通关奖励", "全部奖励", "1160", "552", "50", "2", "5", "秘境令",
                            "2/1", "体力", "20/1", "重新开始", "继续挑战"));
    Click(realm->Find("Phase")->Child(0));
    EXPECT_THAT(Texts(realm->Find("MysteryView")), ElementsAre("第壹层", "第贰层", "第叁层", "第肆层", "第伍层"));
    Click(realm->Find("Preview"));
    engine::Node* preview = realm->Find("TowerRewardTipsWnd");
    EXPECT_THAT(Texts(preview->Find("Content")->Child(0)),
                ElementsAre("第1层", "沉钟之下·秘境", "440", "72", "20", "5"));
    EXPECT_THAT(Texts(preview->Find("Content")->Child(1)),
                ElementsAre("第2层", "沉钟之下·秘境", "560", "112", "25", "5"));
    EXPECT_EQ(
        std::ranges::count_if(preview->Find("Content")->Children(), [](const auto& row) { return row->ActiveSelf(); }),
        10);
    Click(preview->Find("Button_Close"));
    EXPECT_FALSE(preview->ActiveSelf());
    for (int frame = 0; frame < 4; ++frame) Frame(0.1f);  // this is no double tap
    Click(realm->Find("Preview"));
    EXPECT_TRUE(preview->ActiveSelf());
    for (int frame = 0; frame < 4; ++frame) Frame(0.1f);
    engine::Input::Press({20, 20});  // beside the list
    Frame();
    engine::Input::Release();
    Frame();
    EXPECT_FALSE(preview->ActiveSelf());
    Click(realm->Find("GoOntBtn"));
    Asked<C2L_SupplementaryFood>();
    EXPECT_EQ(Asked<C2L_ReqCheckPointStartCommand>().Checkpoint, kRealm);
}

TEST_F(Mystery, EachRealmHasItsOwnFloors) {
    Climbed(7, 6);
    engine::Node* realm = OpenRealm();
    Game::WindowsMgr().CloseWindow<MysteryWnd>();
    bool isClosed = false;
    auto* window = Open<MysteryWnd>(2011, 0, std::function<void()>([&] { isClosed = true; }));
    ASSERT_TRUE(Until([&] { return window->CurrentChildWnd() && window->CurrentChildWnd()->IsVisible(); }));
    EXPECT_THAT(
        Texts(realm->Find("MysteryInfo")),
        ElementsAre("锈水暗渠·秘境", "任务", "打赢秘境守卫 X3", "推荐战力", "1750", "我的纪录", "无", "通关奖励",
                    "全部奖励", "1040", "432", "20", "3", "秘境令", "2/1", "体力", "20/1", "开始挑战"));
    EXPECT_EQ(Marks(realm->Find("MysteryView"), {"Passed", "SelectBg"}), "SelectBg");
    Click(realm->Find("CloseBtn"));
    EXPECT_TRUE(isClosed);
}

TEST_F(Mystery, RanksThePlayersByTheirBestFloor) {
    Climbed(3, 5, 65);
    engine::Node* realm = OpenRealm(2);
    EXPECT_EQ(Asked<C2L_ReqCheckPointMijingRankCommand>().Checkpoint, kRealm);
    const auto tell = [](const std::vector<std::tuple<int64_t, int, int>>& players) {
        Say<L2C_RspCheckPointMijingRankCommand>([&](auto& reply) {
            for (const auto& [id, floor, seconds] : players) {
                auto& player = Records::Add(reply.Data);
                player.PlayerId = id;
                player.Name = "P" + std::to_string(id);
                player.RoleId = 1010;
                player.RankNum = static_cast<int>(reply.Data.size());
                player.BestLevel = floor;
                player.BestTime = seconds;
                player.FightVal = 500;
            }
        });
        Frame();
    };
    tell({});
    EXPECT_TRUE(realm->Find("Nobody")->ActiveSelf());
    EXPECT_THAT(Texts(realm->Find("OwnInfo")), ElementsAre("未上榜", "阿甲", "第5层", "战力", "700", "00:01:05"));
    EXPECT_EQ(Pictures(realm->Find("OwnInfo"), "JobBg"), "head_1010_1");
    tell({{8, 9, 130}, {9, 8, 40}, {11, 0, 0}, {kMe, 5, 65}});
    EXPECT_FALSE(realm->Find("Nobody")->ActiveSelf());
    EXPECT_THAT(Texts(realm->Find("PlayerView")),
                ElementsAre("P8", "第9层", "战力", "500", "00:02:10", "P9", "第8层", "战力", "500", "00:00:40", "P11",
                            "无", "战力", "500", "无", "4", "P7", "第5层", "战力", "700", "00:01:05"));
    EXPECT_THAT(Texts(realm->Find("OwnInfo")), ElementsAre("4", "阿甲", "第5层", "战力", "700", "00:01:05"));

    std::vector<std::tuple<int64_t, int, int>> many;
    for (int64_t id = 20; id < 40; ++id) many.emplace_back(id, 5, 60);
    tell(many);
    auto* players = realm->Find("PlayerView")->Get<engine::RecyclingList>();
    players->Reveal(19);
    Frame();
    EXPECT_FALSE(players->CellAt(0));
    Game::WindowsMgr().CloseWindow<MysteryWnd>();
    OpenRealm(2);
    tell(many);
    EXPECT_TRUE(players->CellAt(0)) << "another ranking begins at its first place";
}

TEST_F(Mystery, SellsWhatThePlayerCanPayAndMayBuy) {
    constexpr int kBox = 401;  // a box costs 300 coins; three a day
    engine::Node* shop = OpenRealm(1)->Find("ShopView");
    const auto buy = [&] {
        Click(shop->Find("Btn"));
        auto* many = Game::WindowsMgr().FindWindow<QuickBuyWnd>();
        EXPECT_TRUE(many && Until([&] { return many->IsVisible() && !many->IsLoading(); }));
        for (int frame = 0; frame < 5; ++frame) Frame(0.1f);
        return many->gameObject();
    };
    const auto bought = [](int count) {
        Say<L2C_StoreBuyCommand>([count](auto& reply) {
            reply.Index = kBox;
            reply.BuyCount = count;
        });
    };
    engine::Node* many = buy();
    Click(many->Find("Add_Btn"));
    EXPECT_EQ(TextOf(many, "CostText"), "600");
    Click(many->Find("Add_Btn"));
    EXPECT_THAT(Tips(), ElementsAre("遗踪币不足！"));
    Click(many->Find("Button_Mid"));
    const auto purchase = Asked<C2L_StoreBuyWithNumCommand>();
    EXPECT_EQ(std::pair(purchase.Index, purchase.GoodNum), std::pair(kBox, 2));

    bought(2);
    EXPECT_THAT(Tips(), ElementsAre("购买成功！"));
    EXPECT_EQ(TextOf(shop, "Quota_Num"), "2/3");
    many = buy();
    Click(many->Find("Add_Btn"));
    EXPECT_THAT(Tips(), ElementsAre(HasSubstr("上限")));
    Click(many->Find("Button_Cancel"));
    bought(3);
    Tips();
    EXPECT_TRUE(shop->Find("AllSell")->ActiveSelf());
    Click(shop->Find("Btn"));
    EXPECT_THAT(Tips(), ElementsAre(HasSubstr("上限")));
}

}  // namespace

}  // namespace VurHotfixRunTime
