// Tests the guilds' war on the practice server.
#include "practice/PracticeClient.h"
#include "protocol/ChapterCommands.h"
#include "protocol/FightCommands.h"
#include "protocol/GuildCommands.h"
#include "protocol/GuildWarCommands.h"
#include "protocol/Items.h"
#include "protocol/MailCommands.h"
#include "protocol/SceneCommands.h"

using namespace VurHotfixRunTime;

namespace {

constexpr int kChapter = 2, kPrice = 450'000;  // one neighbours' guild holds the chapter, another bids 400,000

// The fixture gives the player a guild, a level, money and an hour at which bids are taken. Tests
// then move the clock: at hour 18 the bids are decided, and at hour 21 the war is over.
class GuildWarTest : public PracticeTest {
protected:
    void SetUp() override {
        PracticeTest::SetUp();
        client = Join(Login("hero"));
        Enter(*client, Create(*client, "阿雾"));
        // The copper covers more than one bid: 450,000 and later 200,000 make 650,000 of the
        // 1,000,000.
        for (const char* order : {"guild 3", "level 60", "hour 12", "copper 1000000"}) Order(order);
    }
    void Order(const std::string& order) {
        client->Send<C2L_GMTool>([&](auto& request) { request.GmParam = order; });
    }
    auto Info() { return client->Request<C2L_GuildWarInfo, L2C_GuildWarInfo>(); }
    // Returns 0 for an accepted bid. The chapter is the one already held by a neighbours' guild
    // unless another is named.
    int Declare(int price, int chapter = kChapter) {
        return client
            ->Request<C2L_GuildWarDeclare, L2C_GuildWarDeclare>([=](auto& request) {
                request.CId = chapter;
                request.Price = price;
            })
            ->RetCode;
    }
    std::unique_ptr<PracticeClient> client;
};

TEST_F(GuildWarTest, TheBestBidFightsAndTheWinnerHoldsTheChapter) {
    // A price of 1 is too low, and after the accepted bid a second one at the same price is
    // refused.
    EXPECT_NE(Declare(1), 0);
    EXPECT_EQ(Declare(kPrice), 0);
    EXPECT_NE(Declare(kPrice), 0);
    const auto bids = client->Request<C2L_GuildWarDeclarePriceList, L2C_GuildWarDeclarePriceList>(
        [](auto& request) { request.CId = kChapter; });
    ASSERT_GE(bids->Info.size(), 2u);
    // The list begins with the highest bid, 450,000 before 400,000. The player's guild bears his
    // own name.
    EXPECT_EQ(bids->Info.front()->GuildName, "阿雾");

    Order("hour 18");
    auto info = Info();
    EXPECT_TRUE(info->ShowDeclareState);
    // State 1 means that the bid has won; ALostBidComesBackToThoseWhoPaidIt sees 2 for a lost one.
    EXPECT_EQ(info->DeclareState, 1);
    const auto pairings = client->Request<C2L_GuildWarDeclareWarList, L2C_GuildWarDeclareWarList>();
    // Only the best bidder meets the holder, so there is one pairing and the lower bid is not in
    // it.
    ASSERT_EQ(pairings->Info.size(), 1u);
    EXPECT_EQ(pairings->Info.front()->GuildName1, "阿雾");

    Order("hour 21");
    info = Info();
    EXPECT_FALSE(info->ShowDeclareState);
    const auto report =
        client->Request<C2L_GuildWarActionList, L2C_GuildWarActionList>([](auto& request) { request.Tag = 1; });
    ASSERT_FALSE(report->Item.empty());
    // The test does not demand a victory. It checks that the report and the occupation agree;
    // OccupyInfo is null when the guild holds nothing, which has to go with a lost war.
    EXPECT_EQ(report->GuildWarBaseGuild1->IsGWin, info->OccupyInfo && info->OccupyInfo->CId == kChapter);

    // A recorded fight begins and ends like any fight.
    const auto fight = client->Request<C2L_GuildWarAction, L2C_GuildWarAction>([&](auto& request) {
        request.Tag = 1;
        request.No = report->Item.front()->No;
    });
    ASSERT_GE(fight->FightAction.size(), 3u);
    // Joins the first two bytes into one number, the first as the high byte: 1 and 2 would give 1
    // * 256 + 2 = 258. Data shorter than that throws, because at checks the index.
    const auto opcode = [](const auto& action) { return action->Data.at(0) << 8 | action->Data.at(1); };
    EXPECT_EQ(opcode(fight->FightAction.front()),
              L2C_NoticeStartFightCommand::kFirst << 8 | L2C_NoticeStartFightCommand::kSecond);
    EXPECT_EQ(opcode(fight->FightAction.back()),
              L2C_NoticeEndFightCommand::kFirst << 8 | L2C_NoticeEndFightCommand::kSecond);
}

TEST_F(GuildWarTest, WhoWinsAnotherChapterWhileTheOldOneIsAttackedKeepsTheNew) {
    constexpr int kFree = 1;
    // This test needs a victory to go on, so the level is raised above that of the fixture.
    Order("level 70");
    EXPECT_EQ(Declare(kPrice), 0);
    Order("hour 21");
    auto info = Info();
    ASSERT_TRUE(info->OccupyInfo);
    EXPECT_EQ(info->OccupyInfo->CId, kChapter);
    EXPECT_EQ(info->GuildMoney, 0) << "who held it before has earned that day";
    // Read now, because OccupyInfo describes the new chapter after the second war.
    const int earnings = info->OccupyInfo->Earnings;
    // Going from 21 back to 12 leads to the next day, when bids are taken again.
    Order("hour 12");
    EXPECT_EQ(Declare(200'000, kFree), 0);
    Order("hour 21");
    info = Info();
    ASSERT_TRUE(info->OccupyInfo);
    EXPECT_EQ(info->OccupyInfo->CId, kFree);
    EXPECT_EQ(info->GuildMoney, earnings) << "of the day on which it still held the old one";
}

TEST_F(GuildWarTest, ALostBidComesBackToThoseWhoPaidIt) {
    constexpr int kLate = 400'000, kCoffers = 150'000;  // the neighbours bid the same price, and earlier
    // The coffers are filled before the bid, so the price is paid from two purses: 150,000 by the
    // guild and the remaining 250,000 by the player.
    Order("coffers " + std::to_string(kCoffers));
    EXPECT_EQ(Declare(kLate), 0);
    Order("hour 18");
    const auto info = Info();
    EXPECT_EQ(info->DeclareState, 2);
    EXPECT_EQ(info->GuildMoney, kCoffers);
    const auto letters = client->Request<C2L_MailList, L2C_MailList>()->Mail;
    ASSERT_FALSE(letters.empty());
    ASSERT_EQ(letters.back()->Info.size(), 1u);
    // Each purse gets its own part back: the coffers stand at 150,000 again, and the letter brings
    // 400,000 - 150,000 = 250,000.
    EXPECT_EQ(letters.back()->Info.front()->Count, kLate - kCoffers);
}

TEST_F(GuildWarTest, ABidOfAGuildThatIsDissolvedComesBackToItsPresident) {
    EXPECT_EQ(Declare(kPrice), 0);
    // The player is alone in his guild, so quitting dissolves it while the bid is still open. The
    // coffers were not filled, and the letter returns the full 450,000.
    client->Request<C2L_GuildQuit, L2C_GuildOptRet>();
    const auto letters = client->Request<C2L_MailList, L2C_MailList>()->Mail;
    ASSERT_EQ(letters.back()->Info.size(), 1u);
    EXPECT_EQ(letters.back()->Info.front()->Count, kPrice);
}

TEST_F(GuildWarTest, AChapterEarnsOnDaysWhenNobodyComes) {
    constexpr int kFree = 1;
    EXPECT_EQ(Declare(200'000, kFree), 0);
    Order("hour 21");
    const auto won = Info();
    ASSERT_TRUE(won->OccupyInfo);
    Order("day 4");
    // Three days' earnings are added to what the guild had after its victory, though no one asked
    // for anything in between.
    EXPECT_EQ(Info()->GuildMoney, won->GuildMoney + 3 * won->OccupyInfo->Earnings);
}

TEST_F(GuildWarTest, TheCoffersAreSharedByPosition) {
    Order("coffers 500000");
    // Rate1 and Rate4 are percentages of the price; the other rates are left unset.
    const auto share = [&](int price, int president, int members) {
        return client
            ->Request<C2L_GuildWarAllocation, L2C_GuildWarAllocation>([=](auto& request) {
                request.Price = price;
                request.Rate1 = president;
                request.Rate4 = members;
            })
            ->RetCode;
    };
    // The first call asks for more than the 500,000 in the coffers, and the second gives away 60 +
    // 60 = 120 percent. Neither may take anything.
    EXPECT_NE(share(600'000, 100, 0), 0);
    EXPECT_NE(share(100'000, 60, 60), 0);
    EXPECT_EQ(share(200'000, 50, 0), 0);
    // Only what is handed out leaves the coffers: 50 percent of 200,000 is 100,000, so 400,000 of
    // 500,000 remain.
    EXPECT_EQ((client->Request<C2L_GuildWarMoney, L2C_GuildWarMoney>()->GuildMoney), 400'000);
}

TEST_F(GuildWarTest, OthersPayTaxWhereAGuildHoldsTheChapter) {
    // The battle's number contains its chapter: 2 * 1000 + 1 = 2001, which lies in the chapter
    // that the neighbours hold.
    constexpr int kBattle = kChapter * 1000 + 1;
    Info();
    Order("passed " + std::to_string(kBattle));
    client->Send<C2L_PveBattleFastCommand>([](auto& request) { request.InstanceID = kBattle; });
    // The tax notice comes unasked after the battle and names the guild that holds the chapter.
    const auto tax = client->Receive<L2C_GuildWarTax>();
    EXPECT_EQ(tax->GuildName, "听潮阁");
    EXPECT_GT(tax->GuildTax, 0);
}

}  // namespace
