#include "practice/Clock.h"
#include "practice/PracticeClient.h"
#include "protocol/BagCommands.h"
#include "protocol/Items.h"
#include "protocol/PVECommands.h"
#include "protocol/PetCommands.h"
#include "protocol/Retinue.h"
#include "protocol/RetinueCommands.h"
#include "protocol/RetinueDispatchCommands.h"
#include "protocol/TaskCommands.h"
#include "rules/Inheritance.h"

using namespace VurHotfixRunTime;

namespace {

class CompanionsTest : public OneCharacterTest {
protected:
    auto Pets() const { return client->Request<C2L_PetList, L2C_PetList>()->Petdatas; }
    auto Call(Msg::PetCallType type) const {
        return client->Request<C2L_PetCall, L2C_PetCall>([&](auto& request) { request.PetCallType = type; });
    }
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

// The followers cannot reach a new level yet, but gain as much experience as their master's level allows.
TEST_F(CompanionsTest, ARunTeachesThemWhatItsSettlementSays) {
    Command("run 1001");
    Command("finish");
    const auto settlement = client->Request<C2L_SettleInfoCommand, L2C_NoticeSettleInfoCommand>();
    ASSERT_EQ(settlement->Info.size(), 4u);
    for (const auto& member : settlement->Info) {
        EXPECT_GT(member->AddExp, 0);
        EXPECT_EQ(member->CurrentExp, 0) << "what he had before";
    }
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
    Command("story 114");
    Command("tasks");
    const auto daily = client->Request<C2L_ReqTaskListCommand, L2C_RspTaskListCommand>()->DailyTask;
    int loyalty = 0;
    for (size_t task = 0; task < daily.size(); ++task) {
        client->Send<C2L_ReqTaskSubmitCommand>([&](auto& request) { request.TaskId = daily[task]->TaskId; });
        const auto told = client->Receive<L2C_PetListUpdate>();
        EXPECT_EQ(told->Pltype, Msg::PListType::PetLoyalty);
        loyalty = told->Loyalty;
    }
    EXPECT_EQ(loyalty, std::min<int>(30, 5 * static_cast<int>(daily.size()))) << "so much a day";
}

TEST_F(CompanionsTest, FollowersLearnOnTheirErrands) {
    Command("level 10");  // followers never rise above their master
    const auto followers = client->Request<C2L_RetinueListInfoCommand, L2C_RetinueListInfoCommand>()->RetinueList;
    const int errand = client->Request<C2L_RetinueDispatchTask, L2C_RetinueDispatchTask>()->Task.front()->TId;
    const auto send = [&](std::vector<int64_t> who) {
        return client->Request<C2L_RetinueDispatch, L2C_RetinueDispatch>([&](auto& request) {
            request.TId = errand;
            request.RId = who;
        });
    };
    const auto reward = [&] {
        return client->Request<C2L_RetinueDispatchGetReward, L2C_RetinueDispatchGetReward>(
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
    const auto after = client->Request<C2L_RetinueListInfoCommand, L2C_RetinueListInfoCommand>()->RetinueList;
    EXPECT_GT(after[0]->Level, followers[0]->Level);
    EXPECT_EQ(after[1]->Level, followers[1]->Level);
}

TEST_F(CompanionsTest, OtherErrandsAreOfferedTwiceADay) {
    const auto list = [this] { return client->Request<C2L_RetinueDispatchTask, L2C_RetinueDispatchTask>()->Task; };
    const auto before = list();
    const auto followers = client->Request<C2L_RetinueListInfoCommand, L2C_RetinueListInfoCommand>()->RetinueList;
    client->Request<C2L_RetinueDispatch, L2C_RetinueDispatch>([&](auto& request) {
        request.TId = before.front()->TId;
        request.RId = {followers.front()->RId};
    });
    bool isAnyNew = false;
    for (const char* hour : {"hour 12", "day 1", "hour 12", "day 1"}) {
        Command(hour);
        const auto now = list();
        ASSERT_EQ(now.size(), before.size());
        EXPECT_EQ(now.front()->TId, before.front()->TId);  // a follower is away on this errand
        for (size_t place = 1; place < now.size(); ++place) isAnyNew |= now[place]->TId != before[place]->TId;
    }
    EXPECT_TRUE(isAnyNew);
}

TEST_F(CompanionsTest, AFollowerGivesHisGrowthToAnother) {
    Command("level 30");
    Command("give 101002 5000");
    Command("give 104004 10");
    Command("give 109003 5");
    const auto followers = [&] {
        return client->Request<C2L_RetinueListInfoCommand, L2C_RetinueListInfoCommand>()->RetinueList;
    };
    const int64_t giver = followers()[0]->RId, receiver = followers()[1]->RId;
    const auto read = [&](int64_t who, int books) {
        client->Send<C2L_RetinueLvUpCommand>([&](auto& request) {
            request.RId = who;
            request.ItemId = 104004;
            request.Num = books;
        });
    };
    read(giver, 5);
    const auto forged = client->Request<C2L_RetinueWeaponLvUpCommand, L2C_RetinueWeaponLvUpCommand>(
        [&](auto& request) { request.RId = giver; });
    ASSERT_EQ(forged->Weapon->Level, 1u);
    EXPECT_EQ(forged->Weapon->ExtraAttr.size(), 1u);

    const auto inherit = [&](int64_t to, int64_t from) {
        return client->Request<C2L_RetinueInheritCommand, L2C_RetinueInheritCommand>([&](auto& request) {
            request.RId = to;
            request.TId = from;
        });
    };
    const uint32_t before = followers()[0]->Level;
    EXPECT_NE(inherit(giver, receiver)->RetCode, 0) << "he has less to give";
    const auto returned = inherit(receiver, giver);
    ASSERT_EQ(returned->RetCode, 0);
    ASSERT_EQ(returned->Oitem.size(), 1u) << "the weapon's oil";
    EXPECT_EQ(followers()[0]->Level, 1u);
    EXPECT_EQ(followers()[0]->Weapon->Level, 0u);
    EXPECT_GT(followers()[1]->Level, before / 2);
    EXPECT_LT(followers()[1]->Level, before);

    Command("give 104004 60");
    read(giver, 35);
    read(receiver, 25);
    constexpr int kMaster = 30, kShare = 70;
    const int promised = Inheritance::LevelAfter(*followers()[1], *followers()[0], kShare);
    EXPECT_GT(promised, kMaster);
    ASSERT_EQ(inherit(receiver, giver)->RetCode, 0);
    EXPECT_EQ(static_cast<int>(followers()[1]->Level), promised) << "nothing is lost on the way";
}

TEST_F(CompanionsTest, OneOfSeveralFollowsAnInvitation) {
    constexpr int kInvitation = 120019;
    Command("give 120019 1");
    const auto choose = [&](int index) {
        return client
            ->Request<C2L_RetinueChoiceOptCommand, L2C_RetinueChoiceOptCommand>([&](auto& request) {
                request.Index = index;
                request.ItemId = kInvitation;
            })
            ->RetCode;
    };
    EXPECT_NE(choose(3), 0);
    EXPECT_EQ(choose(1), 0);
    EXPECT_NE(choose(0), 0) << "it is used up";
    const auto followers = client->Request<C2L_RetinueListInfoCommand, L2C_RetinueListInfoCommand>()->RetinueList;
    EXPECT_EQ(followers.back()->RetinueId, 2006u);
}
