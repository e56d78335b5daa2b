#include "features/Bags.h"
#include "features/Followers.h"
#include "features/modes/searchmap/SearchMapChooseWnd.h"
#include "features/modes/searchmap/SearchMapController.h"
#include "features/modes/searchmap/SearchMapMinMapWnd.h"
#include "features/modes/searchmap/SearchMapShopWnd.h"
#include "features/modes/searchmap/SerachMapTradeWnd.h"
#include "framework/Records.h"
#include "protocol/ErrorCode.h"
#include "protocol/SearchMapCommands.h"
#include "support/Answers.h"
#include "support/Seen.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

std::vector<int> sTold;  // the events that scripts were told of

class SearchMap : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Enter(30);
        sTold.clear();
    }
    static SearchMapController& Map() { return Game::Get<SearchMapController>(); }
    static std::vector<int> Told() { return std::exchange(sTold, {}); }

    const Answers<void(int, std::shared_ptr<const Msg::Message>)> mScripts{
        Features::TriggerEvent, [](int event, std::shared_ptr<const Msg::Message>) { sTold.push_back(event); }};
};

TEST_F(SearchMap, HandsEveryAnswerToTheScripts) {
    Say<L2C_SearchMapStartGameCommand>();
    Say<L2C_SearchMapMoveCommand>([](auto& reply) { reply.RetCode = 5; });
    Say<L2C_TouchFightSettleCommand>();
    Say<L2C_SearchMapTeleportInfoCommand>([](auto& reply) { reply.RetCode = 3; });
    Say<L2C_SearchMapTeleportInfoCommand>();
    Say<L2C_SearchMapTouchOptionCommand>();
    EXPECT_THAT(Told(), ElementsAre(2, 6, 8, 17, 20));
}

TEST_F(SearchMap, SaysWhyItCannotBegin) {
    Connect();
    const auto refuse = [](Msg::SceneCode place) {
        Say<L2C_SearchMapStartGameCommand>([place](auto& reply) {
            reply.RetCode = static_cast<int>(Msg::ErrorCode::SearchMapStartError);
            reply.SceneCode = place;
        });
    };
    refuse(Msg::SceneCode::CheckPlayerIsInTeam);
    EXPECT_THAT(Tips(), ElementsAre("请先离开队伍！"));
    refuse(Msg::SceneCode::CheckPlayerIsInSearchMap);
    auto* box = const_cast<BoxWnd*>(BoxWnd::Open());
    ASSERT_TRUE(box) << "the way back";
    box->OnConfirm();
    Asked<C2L_SearchMapLeaveGameCommand>();
    Say<L2C_SearchMapLeaveGameCommand>();
    Asked<C2L_SearchMapStartGameCommand>();
    EXPECT_THAT(Told(), ElementsAre()) << "the scripts would go home";
}

TEST_F(SearchMap, DoesNotRepeatAStopWithinASecond) {
    Connect();
    Map().C2L_SearchMapStop(5);
    Map().C2L_SearchMapStop(5);
    Map().C2L_SearchMapStop(6);
    EXPECT_EQ(Asked<C2L_SearchMapStopCommand>().ToIdx, 5);
    EXPECT_EQ(Asked<C2L_SearchMapStopCommand>().ToIdx, 6);
}

// Scripts show a follower who joins the party by his own skin.
TEST_F(SearchMap, KnowsEverybodysSkin) {
    constexpr int64_t kMe = 7, kAsh = 102;
    Enter(30, [](auto& character) { character.PlayerId = kMe; });
    Say<L2C_RetinueListInfoCommand>([](auto& reply) { reply.RetinueList = {Follower(kAsh, 2001)}; });
    EXPECT_EQ(Map().SkinOf(kMe), 101000);
    EXPECT_EQ(Map().SkinOf(kAsh), 200100);
}

TEST_F(SearchMap, ARiddleClosesWhenItIsAnswered) {
    Connect();
    const auto touch = std::make_shared<Msg::L2C_SearchMapTouch>();
    touch->DataType = Msg::SMType::DataTypeQuestions;
    for (const auto& [choice, text] : {std::pair(6, 40201), {7, 40202}}) {
        auto& item = Records::Add(touch->ChooseItem);
        item.ChooseId = choice;
        item.TranslateId = text;
    }
    auto* window = Game::WindowsMgr().ShowWindow<SearchMapChooseWnd>(touch, std::string("1"));
    for (int frame = 0; frame < 10; ++frame) Frame(0.1f);  // the window pops open
    engine::Node* options = window->gameObject()->Find("ChoiceView");
    EXPECT_EQ(TextOf(window, "TitleText"), "路遇");
    EXPECT_EQ(TextOf(window, "Text_Question"), "路边的稻草人问你：今年的风从哪边来？");
    EXPECT_THAT(Texts(options), ElementsAre("1", "从海上来", "2", "从井里来"));
    Click(options->Child(1));
    EXPECT_EQ(Asked<C2L_SearchMapTouchOptionCommand>().ResultChoose, 7);
    const auto answer = [](Msg::SMType type) {
        Say<L2C_SearchMapTouchOptionCommand>([type](auto& reply) { reply.DataType = type; });
        Frame();
    };
    answer(Msg::SMType::DataTypeInteractive);
    EXPECT_TRUE(window->IsVisible());
    answer(Msg::SMType::DataTypeQuestions);
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(SearchMap, AMerchantSellsEachThingOnce) {
    Connect();
    OwnMoney(5000, 0);
    const auto touch = std::make_shared<Msg::L2C_SearchMapTouch>();
    touch->DataType = Msg::SMType::DataTypeStore;
    for (const int index : {0, 3, 1}) {
        auto& goods = Records::Add(touch->Goods);
        goods.Idx = index;
        goods.CanBuy = index != 1;
    }
    engine::Node* shop = Open<SearchMapShopWnd>(touch, std::string("1"))->gameObject();
    EXPECT_THAT(Texts(shop->Find("Goods")), ElementsAre("3", "火把", "300", "买下", "2", "羊肉串", "400", "买下", "2",
                                                        "金创药", "450", "9折", "已经卖掉了"));
    Click(shop->Find("Commodity (1)")->Find("Button"));
    auto* box = const_cast<BoxWnd*>(BoxWnd::Open());
    ASSERT_TRUE(box);
    box->OnConfirm();
    const auto asked = Asked<C2L_SearchMapTouchOptionCommand>();
    EXPECT_EQ(std::tuple(asked.DataType, asked.GoodsIdx, asked.ResultChoose),
              std::tuple(Msg::SMType::DataTypeStore, 3, 0));
    Say<L2C_SearchMapTouchOptionCommand>([](auto& reply) { reply.DataType = Msg::SMType::DataTypeStore; });
    EXPECT_THAT(Texts(shop->Find("Goods")), ElementsAre("3", "火把", "300", "买下", "2", "羊肉串", "400", "已经卖掉了",
                                                        "2", "金创药", "450", "9折", "已经卖掉了"));
}

TEST_F(SearchMap, ATravellerTradesOnceHeIsGivenWhatHeWants) {
    constexpr int kTorch = 107001;
    Connect();
    const auto touch = std::make_shared<Msg::L2C_SearchMapTouch>();
    touch->DataType = Msg::SMType::DataTypeItemTask;
    auto* window = Open<SerachMapTradeWnd>(touch, std::string("2"));
    engine::Node* trade = window->gameObject();
    EXPECT_THAT(Texts(trade), ElementsAre("以物易物", "天快黑了，火把比金子值钱。", "他想要", "火把",
                                          HasSubstr("0</color>/3"), "他愿意给", "交换"));
    EXPECT_EQ(Pictures(trade->Find("ItemContent"), "Image_Icon"), "chest_wood");
    Click(trade->Find("Button_Trade"));
    EXPECT_THAT(Tips(), ElementsAre("火把不足！"));
    Whole(BagTag::Box, 60, {Slot(1, Piece(kTorch), 3)});
    Click(trade->Find("Button_Trade"));
    const auto asked = Asked<C2L_SearchMapTouchOptionCommand>();
    EXPECT_EQ(std::pair(asked.GoodsIdx, asked.ResultChoose), std::pair(0, 1));
    const auto answer = [](Msg::SMType type, int code) {
        Say<L2C_SearchMapTouchOptionCommand>([=](auto& reply) {
            reply.DataType = type;
            reply.RetCode = code;
        });
        Frame();
    };
    answer(Msg::SMType::DataTypeItemTask, 1);
    answer(Msg::SMType::DataTypeStore, 0);
    EXPECT_TRUE(window->IsVisible()) << "a refusal, and another event's answer";
    answer(Msg::SMType::DataTypeItemTask, 0);
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(SearchMap, ScriptsPaintThingsInTheirQualitysColour) {
    auto* image = engine::Node::Create("Frame", screen)->Add<engine::Image>();
    std::vector<std::string> frames;
    for (const int quality : {1, 4}) {
        Map().SetQulity(image, Equipment(203200, quality));
        frames.push_back(Pictures(screen, "Frame"));
        Map().SetQulitySettle(image, Equipment(203200, quality));
        frames.push_back(Pictures(screen, "Frame"));
    }
    EXPECT_THAT(frames, ElementsAre("item_bg_1", "reward_bg_1", "item_bg_4", "reward_bg_4"));
}

TEST_F(SearchMap, TheMapGrowsInSteps) {
    engine::Node* map = Open<SearchMapMinMapWnd>()->gameObject();
    const auto buttons = [map] { return std::pair(IsGrey(map->Find("Less_Btn")), IsGrey(map->Find("Add_Btn"))); };
    EXPECT_EQ(buttons(), std::pair(true, false));
    Click(map->Find("Less"));
    EXPECT_THAT(Tips(), ElementsAre("已经缩小到最小！"));
    Click(map->Find("Add"));
    EXPECT_EQ(buttons(), std::pair(false, false));
    for (int step = 0; step < 2; ++step) Click(map->Find("Add"));
    EXPECT_THAT(Tips(), ElementsAre());
    EXPECT_EQ(buttons(), std::pair(false, true));
    Click(map->Find("Add"));
    EXPECT_THAT(Tips(), ElementsAre("已经放大到最大！"));
    Click(map->Find("Less"));
    EXPECT_EQ(buttons(), std::pair(false, false));
    EXPECT_NEAR(map->Find("mask")->Find("bg")->LocalScale().x, 2.25f, 0.01f);
}

// The map is the square in the middle of the picture, so both have the same middle.
TEST_F(SearchMap, TheMapShowsWhereThePlayerStands) {
    auto* window = Game::WindowsMgr().ShowWindow<SearchMapMinMapWnd>();
    ASSERT_TRUE(Until([&] { return !window->IsLoading(); }));
    const auto* picture = window->gameObject()->Find("mask")->Find("bg")->Rect();
    const auto* marker = picture->node()->Find("pos")->Rect();
    const engine::Vec2 size = picture->Size();
    window->SetCurPos({50, 25, 0});
    EXPECT_NEAR(marker->AnchoredPosition().x, size.x / 2, 0.1);
    EXPECT_NEAR(marker->AnchoredPosition().y, size.y / 4, 0.1);
    EXPECT_EQ(picture->AnchoredPosition().x, 0) << "all of it is seen";
    for (int frame = 0; frame < 10; ++frame) Frame(0.1f);
    Click(window->gameObject()->Find("Add_Btn"));
    EXPECT_LT(picture->AnchoredPosition().x, 0);
    EXPECT_EQ(Pictures(window->gameObject(), "HeadIcon"), "head_1010");
}

TEST_F(SearchMap, TheMapIsDraggedAndFindsThePlayerAgain) {
    auto* window = Open<SearchMapMinMapWnd>();
    window->SetCurPos({50, 25, 0});
    const auto* picture = window->gameObject()->Find("mask")->Find("bg")->Rect();
    Click(window->gameObject()->Find("Add_Btn"));  // before that, all of it is seen
    const engine::Vec2 home = picture->AnchoredPosition();
    Press(window->gameObject()->Find("mask"));
    engine::Input::Move({600, 300});
    Frame();
    engine::Input::Move({580, 280});
    Frame();
    engine::Input::Release();
    Frame();
    EXPECT_NE(picture->AnchoredPosition().x, home.x);
    EXPECT_NE(picture->AnchoredPosition().y, home.y);
    Click(window->gameObject()->Find("Button_CurPos"));
    EXPECT_EQ(picture->AnchoredPosition().x, home.x) << "back to the player";
    EXPECT_EQ(picture->AnchoredPosition().y, home.y);
}

}  // namespace

}  // namespace VurHotfixRunTime
