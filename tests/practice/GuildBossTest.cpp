// Tests the practice server's guild bosses.
#include "practice/PracticeClient.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/ErrorCode.h"
#include "protocol/FightCommands.h"
#include "protocol/GuildBossCommands.h"
#include "protocol/GuildCommands.h"
#include "protocol/MailCommands.h"

using namespace VurHotfixRunTime;

namespace {

// The fixture puts one character into a guild at an hour when the boss may be fought. Start opens
// a try, Fight plays it to its end, and Info reads the boss, the tries left and the player's own
// rank. Start has to succeed before Fight is called.
class GuildBossTest : public PracticeTest {
protected:
    void SetUp() override {
        PracticeTest::SetUp();
        client = Join(Login("hero"));
        Enter(*client, Create(*client, "阿雾"));
        // Hour 19 matters: at hour 22 Start is refused with GuildBossNotInPlayTime.
        for (const char* order : {"level 40", "guild 3", "hour 19", "seed 1"}) Order(order);
    }
    // Nothing is awaited here, so an order shows only in the answers to later requests.
    void Order(const std::string& order) {
        client->Send<C2L_GMTool>([&](auto& request) { request.GmParam = order; });
    }
    auto Info() { return client->Request<C2L_GuildBossUIinfoCommand, L2C_GuildBossUIinfoCommand>(); }
    int Start() { return client->Request<C2L_GuildBossStartCommand, L2C_GuildBossStartCommand>()->Result; }
    // A request brings one round's report, and the loop repeats until a report carries
    // FightEndFlag. The settlement follows the last round unasked, so it is received and not
    // requested.
    auto Fight() {
        client->Send<C2L_GuildBossFightCommand>();
        while (!client->Request<C2L_AutoChooseCommand, L2C_NoticeRoundReportCommand>()->RoundReport->FightEndFlag)
            continue;
        return client->Receive<L2C_GuildBossSettleCommand>();
    }
    std::unique_ptr<PracticeClient> client;
};

TEST_F(GuildBossTest, KnowsWhoTookAnotherName) {
    ASSERT_EQ(Start(), 0);
    const int damage = Fight()->HurtHp;
    Order("give 119001 1");
    // The damage is recorded under the old name, so the rank is found afterwards only if it does
    // not depend on that name.
    client->Request<C2L_ChangeName, L2C_ChangeName>([](auto& request) { request.Name = "阿霁"; });
    const auto info = Info();
    ASSERT_TRUE(info->SelfUserRank);
    EXPECT_EQ(info->SelfUserRank->Hurt, damage);
}

TEST_F(GuildBossTest, WoundsStayUntilItFalls) {
    const auto before = Info();
    EXPECT_EQ(before->LeftCount, 3);
    ASSERT_EQ(Start(), 0);
    const int damage = Fight()->HurtHp;
    ASSERT_GT(damage, 0);
    auto info = Info();
    EXPECT_EQ(info->BossHp, before->BossHp - damage);
    EXPECT_EQ(info->LeftCount, 2);
    ASSERT_TRUE(info->SelfUserRank);
    EXPECT_EQ(info->SelfUserRank->Hurt, damage);

    // After this order one fight is enough to fell the boss, and the next one stands there with
    // full health.
    Order("guildboss 1");
    ASSERT_EQ(Start(), 0);
    Fight();
    info = Info();
    EXPECT_EQ(info->BossIndex, 1);
    EXPECT_EQ(info->BossHp, info->BossMaxHp);
    Order("guildboss 1");
    ASSERT_EQ(Start(), 0);
    Fight();
    info = Info();
    // The second fall completes the level, so the level rises to 2 and the index returns to 0.
    EXPECT_EQ(info->CurLevel, 2);
    EXPECT_EQ(info->BossIndex, 0);
    // One try wounded the boss and two felled one each, which uses up the 3 tries, so a fourth
    // start is refused.
    EXPECT_EQ(Start(), static_cast<int>(Msg::ErrorCode::GuildbossCountNotEnough));

    const auto ranks = client->Request<C2L_GuildBossAllRankInfoCommand, L2C_GuildBossAllRankInfoCommand>();
    ASSERT_GE(ranks->Infos.size(), 2u);
    EXPECT_TRUE(ranks->Infos[0]->SelfLevelRank->IsFinish);
    EXPECT_FALSE(ranks->Infos[1]->SelfLevelRank->IsFinish);
}

TEST_F(GuildBossTest, EveryMemberHearsWhatAFightHasChanged) {
    const auto other = Join(Login("heroine"));
    const int64_t id = Create(*other, "小满");
    Enter(*other, id);
    const auto guild = client->Request<C2L_GuildInfo, L2C_GuildInfo>()->Guildmsg;
    other->Send<C2L_GuildApplyBeMember>([&](auto& request) { request.GId = guild->GId; });
    // Waiting for this notice makes sure that the application has arrived before the president
    // agrees to it.
    ASSERT_TRUE(client->Receive<L2C_GuildApplyerModify>());
    client->Send<C2L_GuildAgreeMember>([&](auto& request) {
        request.PlayerId = id;
        request.Agree = true;
    });
    ASSERT_TRUE(other->Receive<L2C_GuildInfo>());
    const int health = Info()->BossHp;
    ASSERT_EQ(Start(), 0);
    const int damage = Fight()->HurtHp;
    // The client has fought once and has 2 tries left, while the other member still has all 3.
    for (const auto& [member, fights] : {std::pair(client.get(), 2), {other.get(), 3}}) {
        const auto news = member->Receive<L2C_GuildBossUIinfoCommand>();
        EXPECT_EQ(news->BossHp, health - damage);
        EXPECT_EQ(news->LeftCount, fights);
    }
}

TEST_F(GuildBossTest, WhoLeavesHasWoundedItUntilThen) {
    const auto before = Info();
    ASSERT_EQ(Start(), 0);
    client->Send<C2L_GuildBossFightCommand>();
    // Two rounds are played and their reports ignored, so that leaving interrupts a fight in which
    // damage was done.
    for (int round = 0; round < 2; ++round) client->Request<C2L_AutoChooseCommand, L2C_NoticeRoundReportCommand>();
    client->Send<C2L_ExitGuildBossCommand>();
    const auto info = Info();
    ASSERT_TRUE(info->SelfUserRank);
    EXPECT_GT(info->SelfUserRank->Hurt, 0);
    EXPECT_EQ(info->BossHp, before->BossHp - info->SelfUserRank->Hurt);
}

TEST_F(GuildBossTest, WhoOnlyLooksAtItEarnsNothing) {
    ASSERT_EQ(Start(), 0);
    client->Send<C2L_GuildBossFightCommand>();
    // No round is played before he leaves, yet a settlement must still come, with both lists
    // empty.
    const auto settlement = client->Request<C2L_ExitGuildBossCommand, L2C_GuildBossSettleCommand>();
    ASSERT_TRUE(settlement) << "his window waits for it";
    EXPECT_TRUE(settlement->Item.empty() && settlement->List.empty());
}

TEST_F(GuildBossTest, TheEveningEndsWithRewards) {
    ASSERT_EQ(Start(), 0);
    Fight();
    Order("hour 22");
    EXPECT_EQ(Start(), static_cast<int>(Msg::ErrorCode::GuildBossNotInPlayTime));
    // The reply is dropped; the request is made after the closing hour and before the mails are
    // read.
    Info();
    const auto mails = client->Request<C2L_MailList, L2C_MailList>()->Mail;
    EXPECT_TRUE(std::ranges::any_of(mails, [](const auto& mail) { return mail->Id == 6; }));
    // Going from 22 back to 19 begins a fresh evening: the used try is returned, so 3 are left and
    // not 2, and the ranking is empty.
    Order("hour 19");
    EXPECT_EQ(Info()->LeftCount, 3);
    EXPECT_TRUE(Info()->Userrank.empty());
}

}  // namespace
