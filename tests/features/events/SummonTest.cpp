#include "clock/HeartBeatController.h"
#include "features/Bags.h"
#include "features/events/EventFixture.h"
#include "features/events/summon/LuckyDrawController.h"
#include "features/events/summon/ProbabilityPreviewWnd.h"
#include "features/events/summon/SummonResultsWnd.h"
#include "features/events/summon/SummonWnd.h"
#include "features/settings/SettingController.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/LuckyDrawCommands.h"
#include "protocol/SettingCommands.h"
#include "protocol/TaskCommands.h"
#include "support/Seen.h"
#include "ui/boxes/ConfirmBoxWnd.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/tips/Tips_ModelWnd.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;

// In the sample tables a draw costs a ticket (113001 for followers) or 100 gold (101002); ten cost 10 tickets or 900.
class Summon : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Enter(20, [](Msg::CharacterData& hero) {
            hero.GameMoney = std::make_shared<Msg::GameMoney>();
            hero.GameMoney->GoldVal = 500;
        });
        Say<L2C_RspTaskListCommand>([](auto& list) { Records::Add(list.MainTask).TaskId = 110; });
        Game::Get<HeartBeatController>().ResetGameTime(kToday);
    }
    static LuckyDrawController& Mine() { return Game::Get<LuckyDrawController>(); }
    static void Tell(int draws, bool isFestival) {
        Say<L2C_LuckyDrawInfo>([=](auto& info) {
            info.Type2DrawCount = draws;
            info.IsOpen = isFestival;
            info.Start = HeartBeatController::MSecond();
            info.End = HeartBeatController::MSecond() + 60'000;
        });
    }
    static std::string Guarantees(const SummonWnd* window) {
        Frame();
        return TextOf(window, "GuaranteeTenText") + " " + TextOf(window, "GuaranteeHundredText");
    }
};

TEST_F(Summon, CountsTowardsWhatIsSure) {
    const LuckyDrawBase& row = *LuckyDrawController::RowOf(2);
    EXPECT_EQ(Mine().DrawCount(row), 0) << "nothing is known yet";
    const std::pair<int, int> cases[] = {{0, 0}, {27, 27}, {50, 0}, {61, 0}};
    for (const auto& [told, count] : cases) {
        Tell(told, false);
        EXPECT_EQ(Mine().DrawCount(row), count);
    }
    float all = 0;
    for (const auto& chance : LuckyDrawController::ChancesOf(row)) all += chance.percent;
    EXPECT_NEAR(all, 100, 0.01);
}

TEST_F(Summon, FollowsTheFestival) {
    Connect();
    const auto* window = Open<SummonWnd>(4);  // there is no such tab: the first one opens
    Asked<C2L_LuckyDrawInfo>();
    Tell(27, false);
    EXPECT_EQ(Guarantees(window), "再召唤3次必得稀有随从 大奖保底：27/50");
    Tell(27, true);
    EXPECT_EQ(Guarantees(window), "再召唤10次必得稀有随从 大奖保底：0/50") << "it begins";
    EXPECT_THAT(Texts(window->gameObject(), "TextTime"), ElementsAre("11月15日-11月15日"));
    Click(window->gameObject()->Find("Tag")->Child(2));
    Tell(28, true);
    EXPECT_EQ(Guarantees(window), "再召唤2次必得稀有随从 大奖保底：28/50") << "the player's choice stays";
    Click(window->gameObject()->Find("Tag")->Child(1));
    Tell(28, false);
    EXPECT_EQ(Guarantees(window), "再召唤2次必得稀有随从 大奖保底：28/50") << "it is over";
}

TEST_F(Summon, AsksBeforeItSpends) {
    Connect();
    Tell(0, false);
    Node* view = Open<SummonWnd>()->gameObject();
    Asked<C2L_LuckyDrawInfo>();
    Click(view->Find("10")->Find("Button"));
    EXPECT_THAT(Tips(), ElementsAre("元宝不足！")) << "ten cost 900";
    Click(view->Find("1")->Find("Button"));
    Node* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>()->gameObject();
    EXPECT_EQ(TextOf(box, "Text_Content"), "是否消耗100个元宝进行召唤？");
    Frame(1);
    Click(box->Find("Button_Mid"));
    EXPECT_EQ(Asked<C2L_LuckyDraw>().Ltype, Msg::LuckyDrawType::Type2Draw1);
}

TEST_F(Summon, CostsGoldWhereNoTicketIsTaken) {
    LuckyDrawBase row = *LuckyDrawController::RowOf(2);
    row.Cost2 = {};
    const auto price = LuckyDrawController::PriceOf(row, true);
    EXPECT_EQ(std::pair(price.id, price.num), std::pair(101002, 900));
}

TEST_F(Summon, ShowsWhatCameAndEndsWithARefusal) {
    Tell(0, false);
    const auto draw = [](int retCode) {
        Say<L2C_LuckyDraw>([=](auto& reply) {
            reply.RetCode = retCode;
            reply.Ltype = Msg::LuckyDrawType::Type2Draw1;
            reply.Type2DrawCount = 1;
            reply.Oitem = {Reward(132001, 5)};
        });
    };
    draw(0);
    const auto* window = Game::WindowsMgr().FindWindow<SummonResultsWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    Node* end = window->gameObject()->Find("End");
    EXPECT_FALSE(end->ActiveSelf());
    EXPECT_TRUE(Until([&] { return end->ActiveSelf(); }));
    EXPECT_EQ(TextOf(window, "GuaranteeHundredText"), "大奖保底：1/50");
    draw(10199);
    EXPECT_FALSE(window->IsVisible());
    EXPECT_THAT(Tips(), ElementsAre("背包和邮箱都已满，请先清理！"));
}

TEST_F(Summon, UncoversRarePrizesInALightOfTheirOwn) {
    Say<L2C_LuckyDraw>([](auto& reply) {
        reply.Ltype = Msg::LuckyDrawType::Type1Draw10;
        reply.Oitem = {Reward(132001), Reward(114004)};
    });
    const auto* window = Game::WindowsMgr().FindWindow<SummonResultsWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    const auto light = [&](size_t prize) {
        const Node* place = window->gameObject()->Find("PetContent")->Child(prize)->Find("Effects");
        return place->ChildCount() ? place->Child(0)->Name() : "";
    };
    ASSERT_TRUE(Until([&] { return !light(0).empty() && !light(1).empty(); }));
    EXPECT_EQ(light(0), "E_ui_reveal(Clone)");
    EXPECT_EQ(light(1), "E_ui_reveal_rare(Clone)");
}

// The player is asked once more before gold is spent, though he has silenced the question for tickets.
TEST_F(Summon, WithoutAnAnswerThePlayerMayGoOn) {
    Connect();
    Game::Get<SettingController>().ReqSetting(SettingController::Summon);
    Asked<C2L_SettingCommand>();
    Tell(0, false);
    Say<L2C_LuckyDraw>([](auto& reply) {
        reply.Ltype = Msg::LuckyDrawType::Type2Draw1;
        reply.Oitem = {Reward(132001, 5)};
    });
    const auto* window = Game::WindowsMgr().FindWindow<SummonResultsWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    Node *view = window->gameObject(), *end = view->Find("End");
    ASSERT_TRUE(Until([&] { return end->ActiveInHierarchy(); }));
    Click(view->Find("Button_Again"));
    const auto* question = Game::WindowsMgr().FindWindow<ConfirmBoxWnd>();
    ASSERT_TRUE(question && Until([&] { return question->IsVisible(); }));
    Frame(1);
    Click(question->gameObject()->Find("Button_Mid"));
    EXPECT_FALSE(end->ActiveSelf()) << "one draw at a time";
    EXPECT_TRUE(Until([&] { return end->ActiveSelf(); }));
    EXPECT_EQ(Asked<C2L_LuckyDraw>().Ltype, Msg::LuckyDrawType::Type2Draw1);
}

// Tells the client what a draw has brought. The prize at the place `turned` has turned into something else: the player
// had that follower already.
void Draw(Msg::LuckyDrawType type, const std::vector<std::shared_ptr<Msg::ItemData>>& prizes, int turned = -1) {
    ReceiveCommand<L2C_LuckyDraw>([&](auto& reply) {
        reply.Ltype = type;
        reply.Type1DrawCount = 4;
        reply.Type2DrawCount = 7;
        reply.Type3DrawCount = 8;
        reply.Type4DrawCount = 9;
        reply.Oitem = prizes;
        if (turned < 0) return;
        auto& change = Records::Add(reply.OitemChange);
        change.Index = turned;
        change.Oitem = Reward(132001, 20);
    });
}

TEST_F(Summon, ShowsWhatTheChosenDrawMayBring) {
    Tell(0, false);
    const auto* window = Open<SummonWnd>();
    Node *view = window->gameObject(), *pool = view->Find("Pool");
    EXPECT_EQ(TextOf(view, "PrizeName"), "云九娘的帖子");
    EXPECT_THAT(Texts(pool->Find("Content"), "Text_Name"), ElementsAre("云九娘的帖子", "断雁的帖子", "钟无眠的帖子"));
    EXPECT_FALSE(Sees(view, "Treasure") || Sees(view, "RemainingTime"));
    const auto hasFigure = [view] { return view->Find("Scaler")->ChildCount() > 0; };
    EXPECT_TRUE(Until(hasFigure));
    EXPECT_THAT(Texts(view->Find("Tag"), "Text"), ElementsAre("招贤榜", "聚宝盆"));
    EXPECT_TRUE(Sees(view->Find("Tag")->Child(2), "Image_Page_Active"));
    EXPECT_THAT(Texts(pool, "Name"), ElementsAre("元宝", "元宝"));
    EXPECT_THAT(Texts(pool, "Num"), ElementsAre("500/100", testing::HasSubstr("/900")));
    Click(view->Find("Tag")->Child(3));
    EXPECT_EQ(TextOf(view, "PrizeName"), "无声钟槌");
    EXPECT_THAT(Texts(pool->Find("Content"), "Text_Name"), ElementsAre("无声钟槌", "听潮面甲", "渡厄重袍", "金宝箱"));
    EXPECT_TRUE(Sees(view, "Treasure"));
    EXPECT_EQ(Pictures(view, "Treasure"), "dark_1");
    EXPECT_FALSE(hasFigure());
    Click(view->Find("Tag")->Child(2));
    EXPECT_EQ(TextOf(view, "PrizeName"), "云九娘的帖子");
    EXPECT_FALSE(Sees(view, "Treasure"));

    Click(view->Find("Tag")->Child(3));
    Click(view->Find("Button_Close"));
    EXPECT_FALSE(window->IsVisible());
    Open<SummonWnd>();
    EXPECT_EQ(TextOf(view, "PrizeName"), "云九娘的帖子") << "the followers again";
}

TEST_F(Summon, TellsMoreOfATouchedPrize) {
    Tell(0, false);
    Node *view = Open<SummonWnd>()->gameObject(), *prizes = view->Find("Pool")->Find("Content");
    Click(prizes->Child(1));
    EXPECT_TRUE(Shown<Tips_ModelWnd>()) << "a follower in person";
    Click(view->Find("Tag")->Child(3));
    Click(prizes->Child(3));
    EXPECT_FALSE(Shown<Tips_ModelWnd>()) << "a chest has a simple tip";
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Tips);
}

TEST_F(Summon, CountsEachKindOfDraw) {
    Tell(0, false);
    const auto* window = Open<SummonWnd>();
    Click(window->gameObject()->Find("Tag")->Child(3));
    Draw(Msg::LuckyDrawType::Type1Draw1, {Reward(101001)});
    Frame();
    EXPECT_EQ(TextOf(window, "GuaranteeHundredText"), "大奖保底：4/50");
    Game::WindowsMgr().CloseWindow<SummonResultsWnd>();
    Click(window->gameObject()->Find("Tag")->Child(2));
    Draw(Msg::LuckyDrawType::Type2Draw1, {Reward(132001, 5)});
    EXPECT_EQ(Guarantees(window), "再召唤3次必得稀有随从 大奖保底：7/50");
    for (const auto& [kind, count] : {std::pair{3, 8}, {4, 9}})
        EXPECT_EQ(Mine().DrawCount(*LuckyDrawController::RowOf(kind)), count);
}

TEST_F(Summon, TellsEveryChance) {
    Tell(0, false);
    Click(Open<SummonWnd>()->gameObject()->Find("Show_Button"));
    const auto* window = Game::WindowsMgr().FindWindow<ProbabilityPreviewWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    for (int frame = 0; frame < 20; ++frame) Frame(0.1f);
    Node *view = window->gameObject(), *prizes = view->Find("PrizeView");
    EXPECT_EQ(Texts(view->Find("Tag"), "Text").size(), 2) << "no festival";
    EXPECT_EQ(TextOf(view, "Title"), "随从召唤概率");
    const auto first = [prizes] {
        Node* cell = prizes->Get<engine::RecyclingList>()->CellAt(0);
        return TextOf(cell, "ChanceText") + " x" + TextOf(cell, "Text_Num");
    };
    EXPECT_EQ(first(), "阿灰的信物 12% x5");
    auto* list = prizes->Get<engine::ScrollView>();
    list->SetPosition({});
    for (int frame = 0; frame < 5; ++frame) Frame(0.1f);
    EXPECT_THAT(Texts(prizes, "ChanceText"), testing::Contains("钟无眠的帖子 0.2%"));
    const int last = prizes->Get<engine::RecyclingList>()->Count() - 1;
    Click(prizes->Get<engine::RecyclingList>()->CellAt(last)->Find("Cell"));
    EXPECT_TRUE(Shown<Tips_ModelWnd>());
    Click(view->Find("Tag")->Child(3));
    for (int frame = 0; frame < 5; ++frame) Frame(0.1f);
    EXPECT_EQ(TextOf(view, "Title"), "道具召唤概率");
    EXPECT_EQ(list->Position().y, 1) << "from the top";
    EXPECT_EQ(first(), "铜币 20% x3000");
    Click(view->Find("Close"));
    EXPECT_FALSE(window->IsVisible());
}

// A new follower steps forward once. One that the player has already turns into something else among the prizes.
TEST_F(Summon, PresentsEachNewcomerOnce) {
    Draw(Msg::LuckyDrawType::Type2Draw10, {Reward(120011), Reward(120012), Reward(120015), Reward(120011)}, 1);
    const auto* window = Game::WindowsMgr().FindWindow<SummonResultsWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    Node *view = window->gameObject(), *stage = view->Find("ShowModel"), *prizes = view->Find("PetContent");
    EXPECT_FALSE(Sees(view, "Prizes")) << "they come later";
    std::vector<std::string> newcomers;
    for (int touch = 0; touch < 5 && stage->ActiveInHierarchy(); ++touch) {
        newcomers.push_back(TextOf(stage, "ModelName"));
        Frame(0.1f);
        Click(stage);
        Frame(0.1f);
    }
    EXPECT_THAT(newcomers, ElementsAre("阿灰", "云九娘"));
    EXPECT_EQ(CountSeen(prizes, "Cover"), 4);
    EXPECT_TRUE(Sees(view, "RetinueGuaranteeImage"));
    EXPECT_FALSE(Sees(view, "PropGuaranteeImage"));
    ASSERT_TRUE(Until([&] { return Sees(view, "End"); }));
    EXPECT_THAT(Texts(prizes, "Text_Name"), ElementsAre("阿灰的帖子", "阿灰的信物", "云九娘的帖子", "阿灰的帖子"));
    EXPECT_EQ(CountSeen(prizes, "Cover"), 0);
    Click(prizes->Child(2));
    EXPECT_TRUE(Shown<Tips_ModelWnd>());
    EXPECT_THAT(TextOf(view->Find("Price"), "Num"), testing::HasSubstr("/900"));

    Draw(Msg::LuckyDrawType::Type1Draw1, {Reward(101001, 3000)});
    ASSERT_TRUE(Until([&] { return Sees(view, "Prizes"); }));
    EXPECT_EQ(CountSeen(prizes, "Cover"), 1) << "covered again";
    EXPECT_FALSE(Sees(view, "RetinueGuaranteeImage") || Sees(view, "End"));
    EXPECT_TRUE(Sees(view, "PropGuaranteeImage"));
    EXPECT_EQ(TextOf(view->Find("Price"), "Num"), "500/100");
    ASSERT_TRUE(Until([&] { return Sees(view, "End"); }));
    Click(view->Find("Button_Exit"));
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(Summon, TakesTicketsWhileThereAreAny) {
    Tell(0, false);
    Whole(BagTag::Box, 60, {Slot(0, Piece(113001), 1)});
    Node* offers = Open<SummonWnd>()->gameObject()->Find("Pool");
    EXPECT_THAT(Texts(offers, "Name"), ElementsAre("招贤帖", "元宝"));
    Draw(Msg::LuckyDrawType::Type2Draw1, {Reward(132001, 5)});
    const auto* window = Game::WindowsMgr().FindWindow<SummonResultsWnd>();
    ASSERT_TRUE(window && Until([&] { return Sees(window->gameObject(), "End"); }));
    Node* again = window->gameObject()->Find("Price");
    EXPECT_EQ(TextOf(again, "Name"), "招贤帖");
    Update({Slot(0)});
    Frame();
    EXPECT_EQ(TextOf(again, "Name"), "元宝") << "the last one was spent";
    EXPECT_THAT(Texts(offers, "Name"), ElementsAre("元宝", "元宝"));
}

TEST_F(Summon, NamesEquipmentByItsQuality) {
    auto piece = Reward(210150);
    piece->Item = Equipment(210150, 5);
    Draw(Msg::LuckyDrawType::Type1Draw1, {piece});
    const auto* window = Game::WindowsMgr().FindWindow<SummonResultsWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    EXPECT_EQ(TextOf(window->gameObject()->Find("PetContent"), "Text_Name"), "<color=#e8c352>无声钟槌</color>");
}

}  // namespace

}  // namespace VurHotfixRunTime
