#include "practice/Clock.h"
#include "practice/PracticeClient.h"
#include "practice/wilds/Ground.h"
#include "protocol/DailyTowerCommands.h"
#include "protocol/ErrorCode.h"
#include "protocol/FightCommands.h"
#include "protocol/Items.h"
#include "protocol/SceneCommands.h"
#include "protocol/SearchMapCommands.h"

using namespace VurHotfixRunTime;
using Msg::SMType;

namespace {

class WildsTest : public OneCharacterTest {
protected:
    void SetUp() override {
        OneCharacterTest::SetUp();
        client->Receive<L2C_NoticeTransSceneCommand>();
        Command("level 20");
    }
    void TearDown() override {
        OneCharacterTest::TearDown();
        practice::Ahead = 0;
    }
    auto Start() { return client->Request<C2L_SearchMapStartGameCommand, L2C_SearchMapStartGameCommand>(); }
    void GoTo(SMType type) {
        Command("wilds " + std::to_string(static_cast<int>(type)));
        client->Receive<L2C_SearchMapStopCommand>();
    }
    auto Touch() { return client->Request<C2L_SearchMapTouchCommand, L2C_SearchMapTouchCommand>(); }
    int Choose(SMType type, int goods, int choice) {
        return client
            ->Request<C2L_SearchMapTouchOptionCommand, L2C_SearchMapTouchOptionCommand>([=](auto& request) {
                request.DataType = type;
                request.GoodsIdx = goods;
                request.ResultChoose = choice;
            })
            ->RetCode;
    }
};

}  // namespace

TEST_F(WildsTest, AreTheSameUntilMidnight) {
    const auto start = Start();
    ASSERT_EQ(start->RetCode, 0);
    EXPECT_EQ(start->Vit, 100);
    EXPECT_EQ(start->TeamState.front()->PerHp, 100);
    const auto again = Start();
    EXPECT_EQ(again->RetCode, static_cast<int>(Msg::ErrorCode::SearchMapStartError));
    EXPECT_EQ(again->SceneCode, Msg::SceneCode::CheckPlayerIsInSearchMap);
    client->Send<C2L_SearchMapLeaveGameCommand>();
    std::string before, after;
    Start()->WriteTo(after);
    start->WriteTo(before);
    EXPECT_EQ(before, after);
}

TEST_F(WildsTest, WhoComesBackIsSeenAsHeIsNow) {
    Start();
    client->Send<C2L_SearchMapLeaveGameCommand>();
    Command("level 25");
    EXPECT_EQ(Start()->TeamState.front()->Lv, 25);
}

TEST_F(WildsTest, EveryStepTakesStrength) {
    const auto start = Start();
    const auto way = practice::WayTo(start->Blocks, start->CurIdx, 40);
    const int aim = way.empty() ? 1 : way.back();
    const auto move = client->Request<C2L_SearchMapMoveCommand, L2C_SearchMapMoveCommand>(
        [aim](auto& request) { request.ToIdx = aim; });
    ASSERT_FALSE(move->Idxs.empty());
    const auto stop = [&](int place) {
        return client->Request<C2L_SearchMapStopCommand, L2C_SearchMapStopCommand>(
            [place](auto& request) { request.ToIdx = place; });
    };
    EXPECT_NE(stop(practice::kColumns * practice::kRows - 1)->RetCode, 0) << "that is not on the way";
    client->Send<C2L_SearchMapStopCommand>([&](auto& request) { request.ToIdx = move->StopIdx; });
    EXPECT_EQ(client->Receive<L2C_UpdateVitCommand>()->Vit, 100 - std::ssize(move->Idxs));
    EXPECT_EQ(client->Receive<L2C_SearchMapStopCommand>()->ToIdx, move->StopIdx);
}

TEST_F(WildsTest, AFightLeavesWoundsAndLoot) {
    Start();
    GoTo(SMType::DataTypeMoster);
    client->Send<C2L_SearchMapTouchCommand>();
    const auto scene = client->Receive<L2C_NoticeTransSceneCommand>();
    EXPECT_EQ(scene->Scene, Msg::EGameScene::PvpSeachMap);
    client->Request<C2L_DailyTowerFightReadyCommand, L2C_NoticeStartFightCommand>();
    while (!client->Request<C2L_AutoChooseCommand, L2C_NoticeRoundReportCommand>()->RoundReport->FightEndFlag) {
    }
    const auto settlement = client->Receive<L2C_TouchFightSettleCommand>();
    EXPECT_EQ(settlement->IsWin, !settlement->Oitem.empty());
    EXPECT_FALSE(settlement->Info.empty());
    client->Send<C2L_SearchMapLeaveGameCommand>();
    const auto later = Start();
    EXPECT_EQ(later->IsOut, !settlement->IsWin);
    EXPECT_LT(later->TeamState.front()->PerHp, 101);
    EXPECT_EQ(later->Vit, 95);
}

TEST_F(WildsTest, ThePartyIsChangedOnTheMapOnly) {
    const auto change = [&](const std::vector<int64_t>& ids) {
        return client
            ->Request<C2L_SearchMapChangeTeamCommand, L2C_SearchMapChangeTeamCommand>(
                [&](auto& request) { request.Id = ids; })
            ->Result;
    };
    EXPECT_NE(change({1}), 0) << "he is at home";
    const auto start = Start();
    ASSERT_GT(start->TeamState.size(), 1u);
    const int64_t follower = start->TeamState.back()->Id;
    client->Send<C2L_SearchMapChangeTeamCommand>([&](auto& request) { request.Id = {1, follower}; });
    EXPECT_EQ(client->Receive<L2C_UpdateSMTeamStateCommand>()->TeamState.size(), 2u);
    EXPECT_EQ(client->Receive<L2C_SearchMapChangeTeamCommand>()->Result, 0);
    for (const auto& wrong : {std::vector<int64_t>{}, {0, 0}, {follower, follower}, {1, 77}})
        EXPECT_NE(change(wrong), 0);
    GoTo(SMType::DataTypeMoster);
    client->Send<C2L_SearchMapTouchCommand>();
    ASSERT_TRUE(client->Receive<L2C_NoticeTransSceneCommand>());
    EXPECT_NE(change({1}), 0) << "he fights";
}

TEST_F(WildsTest, ShopsSellEachThingOnce) {
    Command("give 101001 50000");
    Command("give 101002 500");
    Start();
    GoTo(SMType::DataTypeStore);
    const auto offered = Touch()->Goods;
    ASSERT_EQ(offered.size(), 3u);
    EXPECT_EQ(Choose(SMType::DataTypeStore, offered[1]->Idx, 0), 0);
    EXPECT_NE(Choose(SMType::DataTypeStore, offered[1]->Idx, 0), 0);
    EXPECT_NE(Choose(SMType::DataTypeItemTask, 0, 1), 0) << "nobody trades here";
    const auto goods = Touch()->Goods;
    EXPECT_TRUE(goods[0]->CanBuy);
    EXPECT_FALSE(goods[1]->CanBuy);
}

TEST_F(WildsTest, APieceIsSoldAsItWasShown) {
    Command("give 101001 50000");
    Command("seed 1");
    std::shared_ptr<Msg::SMStoreGoods> piece;
    for (int day = 0; day < 30 && !piece; ++day) {
        Command("day 1");
        Start();
        GoTo(SMType::DataTypeStore);
        const auto offer = Touch();
        for (const auto& goods : offer->Goods)
            if (goods->Equip) piece = goods;
        if (!piece) client->Send<C2L_SearchMapLeaveGameCommand>();
    }
    ASSERT_TRUE(piece);
    client->Send<C2L_SearchMapTouchOptionCommand>([&](auto& request) {
        request.DataType = SMType::DataTypeStore;
        request.GoodsIdx = piece->Idx;
    });
    const auto bought = client->Receive<L2C_SearchMapRewardCommand>();
    ASSERT_EQ(bought->Oitem.size(), 1u);
    std::string shown, received;
    piece->Equip->WriteTo(shown);
    bought->Oitem.front()->Item->WriteTo(received);
    EXPECT_EQ(shown, received);
}

TEST_F(WildsTest, ATeaHouseHealsAndIsFoundAgain) {
    Command("give 101001 5000");
    Start();
    const auto points = [&] {
        return client->Request<C2L_SearchMapTeleportInfoCommand, L2C_SearchMapTeleportInfoCommand>();
    };
    const auto travel = [&](int id) {
        return client->Request<C2L_SearchMapTeleportCommand, L2C_SearchMapTeleportCommand>(
            [id](auto& request) { request.Id = id; });
    };
    EXPECT_TRUE(points()->Info.front()->IsLock);
    EXPECT_NE(travel(1)->RetCode, 0);
    GoTo(SMType::DataTypeTeashop);
    Touch();
    const auto here = points();
    ASSERT_GT(here->CurBuildId, 0);
    EXPECT_FALSE(here->Info[static_cast<size_t>(here->CurBuildId) - 1]->IsLock);
    EXPECT_EQ(Choose(SMType::DataTypeTeashop, 0, 1), 0);
    GoTo(SMType::DataTypeStore);
    EXPECT_EQ(travel(here->CurBuildId)->RetCode, 0);
}

TEST_F(WildsTest, ARiddleIsAskedOnceAndAPuzzleUntilItIsSolved) {
    Start();
    for (const auto& [type, isAskedAgain] :
         {std::pair{SMType::DataTypeQuestions, false}, {SMType::DataTypePuzzleTask, true}}) {
        GoTo(type);
        const auto question = Touch();
        EXPECT_EQ(question->ChooseItem.size(), 3u);
        EXPECT_GT(question->ChooseTimeStamp, practice::Now());
        EXPECT_EQ(Choose(type, 0, 9), 0) << "no such answer is right";
        EXPECT_EQ(Touch()->RetCode == 0, isAskedAgain);
    }
}

TEST(Wilds, LeadEverywhereUntilSomebodyStandsInTheWay) {
    GameSetup::instance().IsPublish = false;
    TableLoader::LoadAll();
    for (unsigned seed = 1; seed <= 20; ++seed)
        practice::WithSeed(seed, [] {
            const auto blocks = practice::MakeWilds();
            ASSERT_EQ(blocks.size(), size_t{practice::kColumns * practice::kRows});
            for (const auto& block : blocks) block->IsClear = true;  // all enemies are beaten
            for (const auto& block : blocks)
                if (block->Idx && !block->IsHinder) {
                    EXPECT_EQ(practice::WayTo(blocks, 0, block->Idx).back(), block->Idx);
                }
        });
}
