/*
 * Plays two connected characters against the practice server and checks how guilds are founded,
 * joined, led, funded and left. Most tests first call BeTogether, which founds a guild and takes
 * the second player in, and then let one player act while the other receives the notice. Notices
 * of one type arrive in the order in which they were sent, so a test has to receive the earlier
 * ones before it can see a later one. Refusals and some successes come back as error codes, so a
 * code other than 0 need not mean failure.
 */
#include "PracticeClient.h"
#include "protocol/ErrorCode.h"
#include "protocol/FightCommands.h"
#include "protocol/GuildBossCommands.h"
#include "protocol/GuildCommands.h"
#include "protocol/GuildWarCommands.h"
#include "protocol/Items.h"
#include "protocol/MailCommands.h"
#include "protocol/SevenDayCommands.h"
#include "protocol/StoreCommands.h"

using namespace VurHotfixRunTime;

namespace {

using Msg::ErrorCode, Msg::GMType, Msg::GuildPosition;

// The fixture brings two characters into the game but founds no guild. A test does that itself,
// through BeTogether or Found.
class PracticeGuilds : public PracticeTest {
protected:
    // Keeps a connection together with the id of its character, which other players need to name
    // him in their requests. It can be moved but not copied, because it owns its client.
    struct Someone {
        std::unique_ptr<PracticeClient> client;
        int64_t id;
    };

    void SetUp() override {
        PracticeTest::SetUp();
        president = Come("hero", "阿雾");
        other = Come("heroine", "小满");
    }
    // The clients are members and would otherwise outlive the base class's TearDown, since a
    // fixture is destroyed only after it. They are closed here first.
    void TearDown() override {
        president.client.reset();
        other.client.reset();
        PracticeTest::TearDown();
    }
    Someone Come(const std::string& account, const std::string& name) {
        // The id is 0 until Create returns the real one, which needs the joined client.
        Someone someone{Join(Login(account)), 0};
        someone.id = Create(*someone.client, name);
        Enter(*someone.client, someone.id);
        return someone;
    }
    static void Command(const Someone& who, const std::string& line) {
        who.client->Send<C2L_GMTool>([&](auto& request) { request.GmParam = line; });
    }
    // The same reply type serves success and refusal: RetCode is 0 when the guild was founded, and
    // otherwise tells why not.
    static std::shared_ptr<Msg::L2C_GuildInfo> Found(const Someone& who, const std::string& name) {
        return who.client->Request<C2L_GuildCreate, L2C_GuildInfo>([&](auto& request) { request.Name = name; });
    }
    // For commands that are answered by L2C_GuildOptRet. Success has codes of its own here, such
    // as SuccessApplyGuild or ExitGuild, so callers compare with a named code and not with 0.
    template <class Command>
    static ErrorCode Answer(const Someone& who, const std::function<void(typename Command::Message&)>& fill = {}) {
        return static_cast<ErrorCode>(who.client->Request<Command, L2C_GuildOptRet>(fill)->RetCode);
    }
    template <class Command>
    static auto About(int64_t id) {
        // The id is captured by value, so the filler stays valid after About has returned.
        return [id](auto& request) { request.PlayerId = id; };
    }

    // Brings both players into one guild, and receives the server's notices about it.
    void BeTogether() {
        const auto guild = Found(president, "夜行");
        ASSERT_TRUE(guild->Guildmsg);
        EXPECT_EQ(Answer<C2L_GuildApplyBeMember>(other, [&](auto& request) { request.GId = guild->Guildmsg->GId; }),
                  ErrorCode::SuccessApplyGuild);
        // The application has to reach the president before he can agree to it, so this notice is
        // awaited first.
        EXPECT_EQ(president.client->Receive<L2C_GuildApplyerModify>()->Applyer->PlayerName, "小满");
        president.client->Send<C2L_GuildAgreeMember>([&](auto& request) {
            request.PlayerId = other.id;
            request.Agree = true;
        });
        EXPECT_EQ(other.client->Receive<L2C_GuildInfo>()->MemberList.size(), 2u);
        // Receiving this notice also clears the way: GrowByDonationsAndGiveBack later expects a
        // notice of the same type about a donation, and would otherwise get this older one.
        EXPECT_EQ(president.client->Receive<L2C_GuildMemberModify>()->Member->PlayerName, "小满");
    }
    // Sends without waiting for an answer; the change is seen in the L2C_GuildMemberModify
    // notices.
    static void Appoint(const Someone& by, int64_t whom, GuildPosition position) {
        by.client->Send<C2L_GuildPositionModify>([&](auto& request) {
            request.PlayerId = whom;
            request.Position = position;
        });
    }

    // The names tell the roles that BeTogether gives them; until then neither has a guild.
    Someone president, other;
};

// A new character can pay for two guilds.
TEST_F(PracticeGuilds, AreFoundedForTheirPrice) {
    // A neighbours' guild has this name already. The refusal costs nothing, since two foundings
    // can still be paid for afterwards.
    EXPECT_EQ(Found(president, "半盏灯")->RetCode, static_cast<int>(ErrorCode::GuildExist));
    const auto guild = Found(president, "夜行");
    ASSERT_EQ(guild->RetCode, 0);
    EXPECT_EQ(guild->MemberList.front()->Position, GuildPosition::GuildPresident);
    EXPECT_EQ(guild->GuildCbInfo->CbInfo.size(), 3u);
    EXPECT_TRUE(president.client->Receive<L2C_GuildApplyerModify>()) << "a neighbour wants to join";
    // A president who is alone may quit, and the guild goes with him. With another member in it he
    // is refused, as ObeyTheirOfficers checks.
    EXPECT_EQ(Answer<C2L_GuildQuit>(president), ErrorCode::ExitGuild);
    EXPECT_EQ(Found(president, "夜行")->RetCode, 0) << "the name is free again";
    EXPECT_EQ(Answer<C2L_GuildQuit>(president), ErrorCode::ExitGuild);
    EXPECT_EQ(Found(president, "夜行")->RetCode, static_cast<int>(ErrorCode::Insufficient));
}

TEST_F(PracticeGuilds, WithoutMembersAreGoneWhenTheServerStarts) {
    president.client.reset();
    other.client.reset();
    // The database is opened directly only between Stop and Start, while the server does not run.
    // The group added there has no members, and the restarted server does not list it.
    Stop();
    practice::Store(folder / "practice.db").AddGroup("空屋");
    Start();
    const auto visitor = Come("visitor", "阿舟");
    const auto guilds = visitor.client->Request<C2L_GuildList, L2C_GuildList>()->Guildmsg;
    EXPECT_EQ(guilds.size(), 3u) << "the neighbours'";
}

TEST_F(PracticeGuilds, ObeyTheirOfficers) {
    BeTogether();
    EXPECT_EQ(Answer<C2L_GuildDelMember>(other, About<C2L_GuildDelMember>(president.id)), ErrorCode::GuildPowerLimit);
    EXPECT_EQ(Answer<C2L_GuildQuit>(president), ErrorCode::GuildPowerLimit) << "he hands over first";

    // One appointment brings two notices: first the rise of the new president, then the change of
    // the old one. They are received in that order.
    Appoint(president, other.id, GuildPosition::GuildPresident);
    const auto rises = other.client->Receive<L2C_GuildMemberModify>();
    EXPECT_EQ(rises->Position, GuildPosition::GuildPresident);
    EXPECT_EQ(other.client->Receive<L2C_GuildMemberModify>()->PlayerId, president.id) << "he is like others now";

    other.client->Send<C2L_GuildNoticeModify>([](auto& request) { request.Notice = "带好火把"; });
    EXPECT_EQ(president.client->Receive<L2C_GuildMsgModify>()->Notice, "带好火把");
    // Sent without asking for an answer, because the code ExitGuild goes to the player who was
    // removed. The one who removed him gets a member notice marked Mdel.
    other.client->Send<C2L_GuildDelMember>(About<C2L_GuildDelMember>(president.id));
    EXPECT_EQ(president.client->Receive<L2C_GuildOptRet>()->RetCode, static_cast<int>(ErrorCode::ExitGuild));
    EXPECT_EQ(other.client->Receive<L2C_GuildMemberModify>()->GmType, GMType::Mdel);
}

TEST_F(PracticeGuilds, SellOnlyToTheirMembers) {
    constexpr int kOfTheGuild = 208, kContribution = 103001;
    const auto buy = [&] {
        return president.client
            ->Request<C2L_StoreBuyWithNumCommand, L2C_StoreBuyCommand>([](auto& request) {
                request.Index = kOfTheGuild;
                request.GoodNum = 1;
            })
            ->RetCode;
    };
    Found(president, "夜行");
    // The contribution is given directly, so the purchase needs no donations before it.
    Command(president, "give " + std::to_string(kContribution) + " 1000");
    EXPECT_EQ(buy(), 0);
    EXPECT_EQ(Answer<C2L_GuildQuit>(president), ErrorCode::ExitGuild);
    // The same purchase is now refused. ExitGuild is a refusal here, while two lines above it
    // confirms that he has left.
    EXPECT_EQ(buy(), static_cast<int>(ErrorCode::ExitGuild));
}

TEST_F(PracticeGuilds, GrowByDonationsAndGiveBack) {
    BeTogether();
    Command(other, "give 101001 100000");
    other.client->Send<C2L_GuildContribute>();
    EXPECT_EQ(other.client->Receive<L2C_GuildMsgModify>()->GcbCount, 1);
    // One donation gives the donor 50 contribution and the guild 20 experience, and the president
    // learns of both without asking.
    EXPECT_EQ(president.client->Receive<L2C_GuildMemberModify>()->Contribution, 50);
    EXPECT_EQ(president.client->Receive<L2C_GuildMsgModify>()->GuildCurExp, 20);
    // With the first donation these make 1 + 4 = 5, and the sixth is answered with the limit.
    for (int more = 0; more < 4; ++more) other.client->Send<C2L_GuildContribute>();
    EXPECT_EQ(Answer<C2L_GuildContribute>(other), ErrorCode::CuildContributeLimit) << "that is enough for a day";

    const auto learn = [&] {
        return other.client->Request<C2L_LearnGuildSkill, L2C_LearnGuildSkill>(
            [](auto& request) { request.SkillId = 1; });
    };
    // The first lesson brings the skill to level 1, which is as far as the new guild allows, so
    // the second is refused.
    EXPECT_EQ(learn()->Skill->SkillLv, 1);
    EXPECT_EQ(learn()->RetCode, static_cast<int>(ErrorCode::Levellimit)) << "the guild has to grow first";
    other.client->Send<C2L_GetGuildWelfare>();
    EXPECT_FALSE(other.client->Receive<L2C_RspGuildObtainItem>()->Oitem.empty());
    EXPECT_EQ(Answer<C2L_GetGuildWelfare>(other), ErrorCode::WithoutGuildWelfare) << "once a day";
}

TEST_F(PracticeGuilds, ShareWhatTheirBossLeavesWithWhoStillFoughtWhenItFell) {
    constexpr int kShare = 7;  // a row of MailBase
    BeTogether();
    // The list holds pointers, because a braced list would have to copy its elements and Someone
    // cannot be copied.
    for (const Someone* one : {&president, &other}) Command(*one, "level 40");
    Command(president, "hour 19");
    // Plays a single round and leaves the fight open, so that a player is still in it when the
    // boss falls.
    const auto begin = [](const Someone& who) {
        who.client->Request<C2L_GuildBossStartCommand, L2C_GuildBossStartCommand>();
        who.client->Send<C2L_GuildBossFightCommand>();
        who.client->Request<C2L_AutoChooseCommand, L2C_NoticeRoundReportCommand>();
    };
    begin(other);
    // The order has to stand between the two fights: the other player's round comes before it and
    // does not fell the boss, and the president's round after it does.
    Command(president, "guildboss 1");
    begin(president);
    president.client->Request<C2L_ExitGuildBossCommand, L2C_GuildBossSettleCommand>();
    other.client->Request<C2L_ExitGuildBossCommand, L2C_GuildBossSettleCommand>();
    for (const Someone* one : {&president, &other}) {
        const auto letters = one->client->Request<C2L_MailList, L2C_MailList>()->Mail;
        // Exactly one letter is expected, so a missing share fails the test and so does a share
        // sent twice, by the fall and again by leaving.
        EXPECT_EQ(std::ranges::count(letters, kShare, [](const auto& letter) { return letter->Id; }), 1);
    }
}

TEST_F(PracticeGuilds, SeeAtOnceWhatTheirPresidentBidsFor) {
    constexpr int kFree = 1, kPrice = 200'000;
    BeTogether();
    Command(president, "hour 12");
    // The bid of 200,000 has to be paid for, and 1,000,000 covers it.
    Command(president, "copper 1000000");
    president.client->Send<C2L_GuildWarDeclare>([](auto& request) {
        request.CId = kFree;
        request.Price = kPrice;
    });
    // The other member has asked for nothing: both the guild's own bid and the map with its count
    // of 1 are sent to him.
    EXPECT_EQ(other.client->Receive<L2C_GuildWarInfo>()->DeclareWarInfo->CId, kFree);
    const auto map = other.client->Receive<L2C_GuildWarMapInfo>();
    EXPECT_EQ(map->Info.front()->CId, kFree);
    EXPECT_EQ(map->Info.front()->DeclareWarNum, 1);
}

TEST_F(PracticeGuilds, OfNeighboursTakeEverybody) {
    // No guild is named and nobody has to agree; the player is taken into the neighbours' guild at
    // once.
    other.client->Send<C2L_GuildApplyBeMember>();
    EXPECT_EQ(other.client->Receive<L2C_GuildInfo>()->Guildmsg->GuildName, "半盏灯");
}

}  // namespace

TEST_F(PracticeGuilds, AreWhatTheFifthDayAsksFor) {
    const auto days = [this] {
        return president.client->Request<C2L_SevenDayInfoCommand, L2C_SevenDayInfoCommand>()->RewardInfo.size();
    };
    EXPECT_EQ(days(), 1u);
    // The list holds 1 entry at first and 5 after this order, so the fifth day is open before the
    // guild is founded.
    Command(president, "day 4");
    EXPECT_EQ(days(), 5u);
    // Found is not used, because the reply awaited here is the progress of a task and not the
    // guild's data.
    president.client->Send<C2L_GuildCreate>([](auto& request) { request.Name = "夜行"; });
    const auto news = president.client->Receive<L2C_SevenDayTaskInfoCommand>();
    EXPECT_EQ(news->Tid, 501);
    EXPECT_EQ(news->Step, 1);
}
