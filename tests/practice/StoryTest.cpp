#include "practice/PracticeClient.h"
#include "protocol/GMCommands.h"
#include "protocol/GossipCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/TaskCommands.h"

using namespace VurHotfixRunTime;

namespace {

class StoryTest : public PracticeTest {
protected:
    void SetUp() override {
        PracticeTest::SetUp();
        client = Join(Login("hero"));
        Enter(*client, Create(*client, "阿雾"));
        Tell("level 10");
    }
    void TearDown() override {
        client.reset();
        PracticeTest::TearDown();
    }
    void Tell(const std::string& order) {
        client->Send<C2L_GMTool>([&](auto& request) { request.GmParam = order; });
    }
    bool Listen() {
        return client->Request<C2L_StoryGetCommand, L2C_StoryGetCommand>([](auto& request) { request.Flag = 1; })
                   ->RetCode == 0;
    }

    std::unique_ptr<PracticeClient> client;
};

}  // namespace

TEST_F(StoryTest, AreToldThreeTimesADay) {
    constexpr int kThreeStories = 205;
    Tell("story 105");
    client->Send<C2L_ReqTaskPickUpCommand>([](auto& request) { request.TaskId = kThreeStories; });
    for (int time = 0; time < 3; ++time) EXPECT_TRUE(Listen());
    EXPECT_FALSE(Listen());
    const auto tasks = client->Request<C2L_ReqTaskListCommand, L2C_RspTaskListCommand>();
    const auto task = std::ranges::find(tasks->SubTask, kThreeStories, [](const auto& one) { return one->TaskId; });
    ASSERT_NE(task, tasks->SubTask.end());
    EXPECT_EQ((*task)->State, 1);
    Tell("day 1");
    EXPECT_EQ((client->Request<C2L_StoryListInfoCommand, L2C_StoryListInfoCommand>()->Step1->Step), 0);
    EXPECT_TRUE(Listen());
}

// There are only five stories of each kind, so old ones are told again.
TEST_F(StoryTest, AreToldAgainOnceTheyHaveComeTrue) {
    const auto most = [this] {
        return client->Request<C2L_StoryListInfoCommand, L2C_StoryListInfoCommand>()->Step1->Max;
    };
    for (int time = 0; time < 3; ++time) EXPECT_TRUE(Listen());
    Tell("day 1");
    EXPECT_EQ(most(), 2);
    for (int time = 0; time < 2; ++time) EXPECT_TRUE(Listen());
    EXPECT_FALSE(Listen());
    Tell("run 1001");
    Tell("finish");
    client->Send<C2L_SettleInfoCommand>();
    const auto stories = client->Request<C2L_StoryListInfoCommand, L2C_StoryListInfoCommand>()->Info;
    EXPECT_TRUE(stories.front()->Finish && stories.front()->Flag) << "its end is known";
    EXPECT_EQ(most(), 3);
    EXPECT_TRUE(Listen());
}
