/*
 * Tests the questions a client asks after login, with the test playing the server. The controller
 * sends requests, closes a stage when its reply arrives and runs the waiting actions once the
 * stages are closed. The tests read the requests, answer some, and pass time directly to Update to
 * reach repeated requests and time limits without waiting.
 */
#include <gmock/gmock.h>

#include "LoginFixture.h"
#include "framework/commands/AtLogin.h"
#include "login/SystemDataAcquisitionController.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/SignCommands.h"
#include "protocol/TaskCommands.h"
#include "protocol/TransferCommands.h"
#include "protocol/ZVirtualCommands.h"

namespace VurHotfixRunTime {

class Acquisition : public LoginFixture {
protected:
    void SetUp() override {
        LoginFixture::SetUp();
        Connect(EServerType::Game);
    }
    // Each action adds one to done, so the counter shows how many callers have been told.
    void Fetch(bool force = false) {
        Controller().ReqAcquisition([this] { ++done; }, force);
    }
    int Next() { return NextRequest().first; }
    std::vector<int> Next(int count) {
        std::vector<int> opcodes;
        while (count-- > 0) opcodes.push_back(Next());
        return opcodes;
    }
    // The stage of the transfer question, left open by some tests as the last one; kNone is meant
    // to match no stage, so that CloseAllBut closes them all.
    static constexpr int kTransfer = 56, kNone = -1;
    // Closes all questions but this one, as if their replies had come.
    void CloseAllBut(int kept) {
        for (const LoginQuestion* question : LoginQuestion::InOrder())
            if (question->stage != kept) Controller().CollectComplete(question->stage);
    }

    static SystemDataAcquisitionController& Controller() { return Game::Get<SystemDataAcquisitionController>(); }
    int done = 0;
};

TEST_F(Acquisition, AsksForOneThingAfterTheOther) {
    Fetch();
    Fetch();  // this action waits with the first one
    Frame();
    // Seven requests go out before the controller waits; the next one, 7169, is read only after
    // the reply with the task list.
    EXPECT_THAT(Next(7), testing::ElementsAre(2049, 2049, 2049, 2049, 11528, 11528, 5633));
    Frame();
    Say<L2C_RspTaskListCommand>();
    Frame();
    EXPECT_EQ(Next(), 7169);
    // An answer that comes early closes its own stage; the awaited question is sent again.
    Say<L2C_RspItemSysCount>();
    Frame();
    EXPECT_EQ(Next(), 7169);
    CloseAllBut(kTransfer);
    EXPECT_EQ(done, 0);
    Say<L2C_TransferEquipInfoCommand>();
    // This answer closes the last open stage, and both waiting actions run. A later Fetch finds
    // everything collected and runs its action at once, giving 3.
    EXPECT_EQ(done, 2);
    EXPECT_EQ(Asked<C2L_ZGetInfoCommand>().Data.size(), 32u);
    Fetch();
    EXPECT_EQ(done, 3);
}

// Two questions with one stage would both end at the first answer.
TEST_F(Acquisition, EveryQuestionHasItsOwnStage) {
    std::set<int> stages;
    // insert returns false in second when the stage is already in the set.
    for (const LoginQuestion* question : LoginQuestion::InOrder())
        EXPECT_TRUE(stages.insert(question->stage).second) << "two questions have the stage " << question->stage;
}

TEST_F(Acquisition, GoesOnWithoutWhatNeverComes) {
    Fetch();
    CloseAllBut(kTransfer);
    Frame();
    SkipTo<C2L_TransferEquipInfoCommand>();
    // The question is sent three times in all: once at first and again after each of two waits of
    // ten seconds. The third wait ends it without an answer.
    for (int attempt = 1; attempt < 3; ++attempt) {
        EXPECT_EQ(done, 0);
        Controller().Update(10);
        Frame();
        SkipTo<C2L_TransferEquipInfoCommand>();
    }
    Controller().Update(10);
    EXPECT_EQ(done, 1);
}

// A bag that comes empty is not requested again.
TEST_F(Acquisition, RequestsBagsUntilTheyCome) {
    using Msg::BagTag, Msg::SysItemBagTag;
    const auto come = [](BagTag tag) { Say<C2L_RspBagCommand>([&](auto& reply) { reply.BagTag = tag; }); };
    Fetch();
    CloseAllBut(kNone);
    // Throws away the requests sent so far, so that the checks below see only the repeated ones.
    Unread();
    for (const BagTag tag : {BagTag::Pack, BagTag::Gharry, BagTag::Equipbar}) come(tag);
    Say<L2C_RspSysItemPack>([](auto& reply) { reply.BagTag = SysItemBagTag::Gem; });
    // Only Box and Treasure are still missing, and each ten seconds bring one request for each of
    // them and nothing else.
    for (int time = 0; time < 4; ++time) {
        Controller().Update(10);
        EXPECT_EQ(Asked<C2L_ReqBagCommand>().BagTag, BagTag::Box);
        EXPECT_EQ(Asked<C2L_ReqSysItemPack>().BagTag, SysItemBagTag::Treasure);
        EXPECT_THAT(Unread(), testing::IsEmpty());
    }
    come(BagTag::Box);
    // Treasure has not come yet, so without the reset it would be requested again here.
    Game::ControllerMgr().Reset();  // another character has other packs
    Controller().Update(10);
    EXPECT_THAT(Unread(), testing::IsEmpty());
    EXPECT_THAT(log->lines, testing::IsEmpty());
}

TEST_F(Acquisition, EndsWhenTheServerFallsSilent) {
    Fetch();
    for (int second = 0; second < 100; ++second) Controller().Update(1);
    EXPECT_EQ(done, 1);
    Fetch();  // asks every question again
    // Ending through silence does not count as having the data: the new action waits, unlike after
    // a complete round, where it runs at once.
    EXPECT_EQ(done, 1);
}

TEST_F(Acquisition, StartsAnewAfterAReset) {
    Fetch();
    Game::ControllerMgr().Reset();
    CloseAllBut(kNone);
    EXPECT_EQ(done, 0);  // the reset has also dropped the waiting action
    Fetch();
    // Forcing a new round must not lose the action that already waits; both run when the stages
    // close.
    Fetch(true);
    CloseAllBut(kNone);
    EXPECT_EQ(done, 2);
}

}  // namespace VurHotfixRunTime
