// Tests the practice server's arena.
#include "practice/PracticeClient.h"
#include "protocol/ArenaCommands.h"
#include "protocol/ArenaUICommands.h"
#include "protocol/FightCommands.h"
#include "protocol/MailCommands.h"

using namespace VurHotfixRunTime;

namespace {

class ArenaTest : public OneCharacterTest {
protected:
    auto Info() { return client->Request<C2L_ReqArenaSelfInfo, L2C_RspArenaSelfInfo>(); }
    // Fights the lowest of the opponents on offer, and returns the settlement.
    auto Fight() {
        const int lowest = static_cast<int>(Info()->RkPlayer.size()) - 1;
        client->Send<C2L_ArenaStart>([=](auto& request) { request.Index = lowest; });
        return client->Receive<L2C_NoticeArenaSettle>();
    }
};

TEST_F(ArenaTest, WhoWinsTakesTheOthersPlace) {
    Command("level 60");
    Command("seed 1");
    const auto before = Info();
    ASSERT_FALSE(before->RkPlayer.empty());
    const auto opponent = before->RkPlayer.back();
    const auto settlement = Fight();
    ASSERT_TRUE(settlement->IsWin);
    EXPECT_EQ(settlement->Rank, opponent->RankNum);
    EXPECT_EQ(settlement->ArenaRankType, Msg::EArenaRankType::Up);
    const auto after = Info();
    EXPECT_EQ(after->RankNum, opponent->RankNum);
    EXPECT_EQ(after->FreeCount, before->FreeCount - 1);
    EXPECT_GT(after->ShopNum, before->ShopNum);
    const auto report = client->Request<C2L_ReqArenaReport, L2C_RspArenaReport>();
    ASSERT_EQ(report->Msg.size(), 1u);
    EXPECT_EQ(report->Msg.front()->Name, opponent->Name);

    Command("day 1");
    EXPECT_EQ(Info()->FreeCount, before->FreeCount);
    std::set<int> letters;  // rows of MailBase: 3 for a new best rank, 2 for each day
    const auto mails = client->Request<C2L_MailList, L2C_MailList>();
    for (const auto& mail : mails->Mail) letters.insert(mail->Id);
    EXPECT_TRUE(letters.contains(2) && letters.contains(3));
}

TEST_F(ArenaTest, ADayIsRewardedByTheRankThatItEndedWith) {
    Command("level 60");
    Command("seed 1");
    ASSERT_TRUE(Fight()->IsWin);
    const int rank = Info()->RankNum;
    const auto first = std::exchange(client, Join(Login("阿云")));
    Enter(*client, Create(*client, "阿云"));
    Command("day 1");
    Command("level 80");
    ASSERT_EQ(Info()->RkPlayer.back()->RankNum, rank);
    ASSERT_TRUE(Fight()->IsWin);  // before the first player looks at the arena again

    first->Request<C2L_ReqArenaSelfInfo, L2C_RspArenaSelfInfo>();
    const auto mails = first->Request<C2L_MailList, L2C_MailList>()->Mail;
    const auto reward = std::ranges::find(mails, 2, [](const auto& mail) { return mail->Id; });
    ASSERT_NE(reward, mails.end());
    EXPECT_THAT((*reward)->Description, testing::ElementsAre(std::to_string(rank)));
}

// The player who lost his place gets the arena's state anew. His opponents stay the same, as his page may be open.
TEST_F(ArenaTest, WhoHasLostHisPlaceHearsOfIt) {
    Command("level 60");
    Command("seed 1");
    ASSERT_TRUE(Fight()->IsWin);
    const auto before = client->Receive<L2C_RspArenaSelfInfo>();
    const auto first = std::exchange(client, Join(Login("阿云")));
    Enter(*client, Create(*client, "阿云"));
    Command("level 80");
    ASSERT_TRUE(Fight()->IsWin);
    const auto after = first->Receive<L2C_RspArenaSelfInfo>();
    EXPECT_GT(after->RankNum, before->RankNum);
    ASSERT_EQ(after->RkPlayer.size(), before->RkPlayer.size());
    for (size_t place = 0; place < after->RkPlayer.size(); ++place)
        EXPECT_EQ(after->RkPlayer[place]->PId, before->RkPlayer[place]->PId);
}

TEST_F(ArenaTest, FightsRunOutAndMoreCostGold) {
    for (int fight = Info()->FreeCount; fight > 0; --fight) EXPECT_TRUE(Fight());
    const auto start = [this] { return client->Request<C2L_ArenaStart, L2C_ArenaStart>()->Result; };
    const auto buy = [this] { return client->Request<C2L_ReqArenaBuyFreeCount, L2C_RspArenaCount>()->RetCode; };
    EXPECT_NE(start(), 0);
    Command("give 101002 1000");
    EXPECT_EQ(buy(), 0);
    EXPECT_EQ(start(), 0);
}

}  // namespace
