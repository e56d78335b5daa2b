#include "practice/Clock.h"
#include "practice/PracticeClient.h"
#include "protocol/GMCommands.h"
#include "protocol/Items.h"
#include "protocol/PetCommands.h"
#include "protocol/Retinue.h"
#include "protocol/RetinueCommands.h"
#include "protocol/RetinueDispatchCommands.h"
#include "protocol/TaskCommands.h"

using namespace VurHotfixRunTime;

namespace {

class CompanionsTest : public PracticeTest {
protected:
    void SetUp() override {
        PracticeTest::SetUp();
        client = Join(Login("hero"));
        Enter(*client, Create(*client, "阿雾"));
    }
    void TearDown() override {
        client.reset();
        PracticeTest::TearDown();
    }
    void Command(const std::string& line) const {
        client->Send<C2L_GMTool>([&](auto& request) { request.GmParam = line; });
    }
    auto Pets() const { return client->Ask<C2L_PetList, L2C_PetList>()->Petdatas; }
    auto Call(Msg::PetCallType type) const {
        return client->Ask<C2L_PetCall, L2C_PetCall>([&](auto& request) { request.PetCallType = type; });
    }

    std::unique_ptr<PracticeClient> client;
};

}  // namespace

TEST_F(CompanionsTest, PetsComeWhenTheyAreCalled) {
    Command("copper 100000");
    Command("give 105011 400");
    const size_t before = Pets().size();
    EXPECT_EQ(Call(Msg::PetCallType::CallCopper10)->CopperCallNum, 10);
    EXPECT_EQ(Call(Msg::PetCallType::CallCopper10)->CopperCallNum, 20);
    EXPECT_NE(Call(Msg::PetCallType::CallCopper1)->RetCode, 0) << "twenty a day";
    size_t met = Pets().size() - before;
    for (int call = 0; call < 40; ++call) {
        const auto reply = Call(Msg::PetCallType::CallItem10);
        ASSERT_EQ(reply->RetCode, 0);
        EXPECT_EQ(reply->Oitem.size(), 10u);
        met += reply->NewPetTag.size();
    }
    EXPECT_EQ(Pets().size(), before + met) << "a second one of a kind becomes keepsakes";
    EXPECT_GT(met, 0u);
}

TEST_F(CompanionsTest, PetsNeverRiseAboveTheirMaster) {
    Command("give 105004 5");
    const int64_t pet = Pets().front()->Pid;
    const auto feed = [&](int count) {
        client->Send<C2L_PetLvUp>([&](auto& request) {
            request.Pid = pet;
            request.Cost = std::make_shared<Msg::PetItemCost>();
            request.Cost->ItemId = 105004;
            request.Cost->Num = count;
        });
        return client->Receive<L2C_PetLvUp>()->RetCode;
    };
    EXPECT_EQ(feed(5), 0);
    EXPECT_EQ(Pets().front()->Level, 1);
    EXPECT_NE(feed(1), 0) << "none left";
}

TEST_F(CompanionsTest, PetsLikeAMasterWhoDoesHisDuty) {
    Command("level 20");
    Command("tasks");
    const auto daily = client->Ask<C2L_ReqTaskListCommand, L2C_RspTaskListCommand>()->DailyTask;
    int loyalty = 0;
    for (size_t task = 0; task < daily.size(); ++task) {
        client->Send<C2L_ReqTaskSubmitCommand>([&](auto& request) { request.TaskId = daily[task]->TaskId; });
        const auto told = client->Receive<L2C_PetListUpdate>();
        ASSERT_TRUE(told);
        EXPECT_EQ(told->Pltype, Msg::PListType::PetLoyalty);
        loyalty = told->Loyalty;
    }
    EXPECT_EQ(loyalty, std::min<int>(30, 5 * static_cast<int>(daily.size()))) << "so much a day";
}

TEST_F(CompanionsTest, FollowersLearnOnTheirErrands) {
    const auto followers = client->Ask<C2L_RetinueListInfoCommand, L2C_RetinueListInfoCommand>()->RetinueList;
    const int errand = client->Ask<C2L_RetinueDispatchTask, L2C_RetinueDispatchTask>()->Task.front()->TId;
    const auto send = [&](std::vector<int64_t> who) {
        return client->Ask<C2L_RetinueDispatch, L2C_RetinueDispatch>([&](auto& request) {
            request.TId = errand;
            request.RId = who;
        });
    };
    const auto reward = [&] {
        return client->Ask<C2L_RetinueDispatchGetReward, L2C_RetinueDispatchGetReward>(
            [&](auto& request) { request.TId = errand; });
    };
    EXPECT_NE(send({followers[0]->RId, followers[0]->RId})->RetCode, 0);
    EXPECT_GT(send({followers[0]->RId})->Task->EndTime, practice::Now());
    EXPECT_NE(send({followers[1]->RId})->RetCode, 0) << "it is under way";
    EXPECT_NE(reward()->RetCode, 0);
    Command("errands 0");
    const auto brought = reward();
    EXPECT_FALSE(brought->Oitem.empty());
    EXPECT_NE(brought->Task->TId, errand);
    const auto after = client->Ask<C2L_RetinueListInfoCommand, L2C_RetinueListInfoCommand>()->RetinueList;
    EXPECT_GT(after[0]->Level, followers[0]->Level);
    EXPECT_EQ(after[1]->Level, followers[1]->Level);
}
