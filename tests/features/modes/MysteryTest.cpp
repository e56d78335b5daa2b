#include "features/Bags.h"
#include "features/modes/mystery/MysteryWnd.h"
#include "features/modes/mystery/MysteryWnd_Info.h"
#include "features/shops/QuickBuyWnd.h"
#include "protocol/ChapterCommands.h"
#include "protocol/StoreCommands.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Realm 1011 of the sample tables: ten floors in two phases; entering costs a token and some stamina.
class Mystery : public BagFixture {
protected:
    static constexpr int kRealm = 1011, kToken = 108001;

    void SetUp() override {
        BagFixture::SetUp();
        Connect();
        Enter(6, [](auto& character) {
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
    EXPECT_TRUE(realm->Find("Phase")->Child(1)->Find("Now")->ActiveSelf());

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
