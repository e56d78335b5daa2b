#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/PracticeClient.h"
#include "protocol/AchievementCommands.h"
#include "protocol/BagCommands.h"
#include "protocol/ChatCommands.h"
#include "protocol/FriendCommands.h"
#include "protocol/GMCommands.h"
#include "protocol/Items.h"
#include "protocol/SignCommands.h"
#include "support/ChildProcess.h"

using namespace VurHotfixRunTime;
using Msg::BagTag;

namespace {

constexpr int kIron = 109001, kPrice = 30;

std::shared_ptr<Msg::Slot> FindIron(PracticeClient& client) {
    const auto bag = client.Request<C2L_ReqBagCommand, C2L_RspBagCommand>()->Bag;
    for (const auto& slot : bag->Info)
        if (slot->Item->ItemId == kIron) return slot;
    return nullptr;
}

// Sends every request of the game, without anything in it.
void AskEverything(PracticeClient& client) {
    for (const auto& table : CommandRegistration::All())
        for (const CommandInfo& info : table) {
            const bool endsIt = info.message == "C2L_QuitGame";
            if (info.direction != CommandDirection::Request || endsIt) continue;
            client.SendBytes({0, 2, static_cast<char>(info.first), static_cast<char>(info.second)});
        }
}

}  // namespace

TEST_F(PracticeTest, SurvivesEveryRequestAtAnyTime) {
    auto client = Join(Login("hero"));
    AskEverything(*client);
    client = Join(Login("hero"));
    const int64_t id = Create(*client, "阿雾");
    ASSERT_NE(id, 0);
    ASSERT_TRUE(Enter(*client, id));
    AskEverything(*client);
    client = Join(Login("hero"));
    ASSERT_TRUE(Enter(*client, id));
    EXPECT_TRUE(FindIron(*client));
}

// Answers with another name count as notices: the player would not hear why he was refused.
TEST(Answers, BearTheirRequestsNameOrTheOneThatTheProtocolGives) {
    std::map<uint16_t, std::string_view> names;
    const auto opcode = [](const CommandInfo& info) { return static_cast<uint16_t>(info.first << 8 | info.second); };
    for (const auto& table : CommandRegistration::All())
        for (const CommandInfo& info : table)
            if (info.direction == CommandDirection::Response) names[opcode(info)] = info.name;
    for (const auto& table : CommandRegistration::All())
        for (const CommandInfo& info : table) {
            const auto reply = practice::Answer::Replies().find(opcode(info));
            if (info.direction != CommandDirection::Request || reply == practice::Answer::Replies().end()) continue;
            const CommandInfo* answer = AnswerTo(info);
            EXPECT_EQ(answer ? answer->name : "", names[reply->second]) << info.name;
        }
}

// A mute server sends only what was asked for or ordered. Journeys would not notice if it sent more.
TEST_F(OneCharacterTest, WhoIsMuteTellsOnlyWhatWasAskedForOrOrdered) {
    Command("whims mute");
    client->Request<C2L_SignIn, L2C_RspSignObtainItem>();
    Command("whims");  // an order without whims leaves the server mute
    Command("day 1");
    EXPECT_TRUE((client->Request<C2L_ReqSignInfo, L2C_RspSignInfo>()->IsSign)) << "that of yesterday came unasked";
    Command("coupons 3");
    EXPECT_EQ(client->Receive<L2C_RspCouponInfoCommand>()->Money, 3);
}

// A stalled connection brings answers and news later, in their order. Other players' connections go on.
TEST_F(OneCharacterTest, NothingIsLostOnALineThatStandsStill) {
    using Clock = std::chrono::steady_clock;
    const auto other = Join(Login("other"));
    Enter(*other, Create(*other, "小满"));
    const auto start = Clock::now();
    ASSERT_TRUE(Order("stall:2:阿雾"));
    EXPECT_FALSE(Order("stall:2:nobody"));
    client->Send<C2L_SignIn>();
    client->Send<C2L_ReqSignInfo>();
    other->Request<C2L_ReqSignInfo, L2C_RspSignInfo>();
    EXPECT_LT(Clock::now() - start, std::chrono::seconds(2));
    EXPECT_TRUE(client->Receive<L2C_RspSignObtainItem>());
    EXPECT_GE(Clock::now() - start, std::chrono::seconds(2));
    EXPECT_FALSE(client->Receive<L2C_RspSignInfo>()->IsSign) << "it was asked before he signed";
}

TEST_F(OneCharacterTest, TheClockGoesOnFromWhereItWasMoved) {
    Command("day 400");
    client->Request<C2L_ReqSignInfo, L2C_RspSignInfo>();
    client.reset();
    Stop();
    const int64_t before = practice::Now();
    practice::Ahead = 0;
    { const practice::Server morning({.port = 0, .data = folder / "practice.db", .isClockSet = true}); }
    EXPECT_EQ(practice::Ahead, 0) << "it was set for this start";
    Start();
    EXPECT_GE(practice::Now(), before);
    practice::Ahead = 0;
}

TEST_F(PracticeTest, TheLastLoginHasTheCharacter) {
    const auto first = Join(Login("hero")), second = Join(Login("hero"));
    const int64_t id = Create(*first, "阿雾");
    ASSERT_TRUE(Enter(*first, id));
    ASSERT_TRUE(Enter(*second, id));
    EXPECT_THROW((first->Request<C2L_ReqBagCommand, C2L_RspBagCommand>()), std::runtime_error)
        << "the server has hung up";
    EXPECT_TRUE(FindIron(*second));
}

TEST_F(PracticeTest, PlayersBecomeFriendsAndTalk) {
    const auto one = Join(Login("one")), two = Join(Login("two"));
    const int64_t first = Create(*one, "阿雾"), second = Create(*two, "小满");
    Enter(*one, first);
    Enter(*two, second);
    const auto found =
        one->Request<C2L_SearchFriendCommand, L2C_SearchFriendCommand>([](auto& request) { request.Name = "小满"; });
    ASSERT_TRUE(found->OtherPlayerBaseData);
    EXPECT_TRUE(found->OtherPlayerBaseData->Online);
    one->Request<C2L_AskBeFriendCommand, L2C_AskBeFriendCommand>([&](auto& request) { request.PlayerId = second; });
    const auto asked = two->Receive<L2C_FriendDataAddCommand>();
    EXPECT_EQ(asked->FdlType, Msg::FDListType::FdApply);
    two->Request<C2L_AgreeBeFriendCommand, L2C_AgreeBeFriendCommand>([&](auto& request) {
        request.PlayerId = first;
        request.AgreeFlag = true;
    });
    EXPECT_EQ(one->Receive<L2C_FriendDataAddCommand>()->OtherPlayerBaseData->PlayerId, second);
    one->Send<C2L_ReqChatCommand>([&](auto& request) {
        request.ChatEnv = Msg::ChatEnv::ChatPrivate;
        request.TarPlayerId = second;
        request.ChatMsg = std::make_shared<Msg::ChatMessage>();
        request.ChatMsg->Text = "半盏灯见";
    });
    EXPECT_EQ(two->Receive<L2C_RspChatBroadcastCommand>()->ChatMsg->Text, "半盏灯见");
}

// Kills the server while a player sells iron: confirmed sales are kept, and iron and money make the same sum.
TEST_F(PracticeTest, AKillLosesNothingConfirmed) {
    auto client = Join(Login("hero"));
    const int64_t id = Create(*client, "阿雾");
    const auto before = Enter(*client, id);
    client->Send<C2L_GMTool>([](auto& request) { request.GmParam = "give 109001 9000"; });
    ASSERT_TRUE(FindIron(*client));  // by now the server has given the iron
    const int worth = before->GameMoney->CopperVal + kPrice * 9030;
    client.reset();
    Stop();
    int confirmed = 9030;
    for (int round = 0; round < 12; ++round) {
        int ports[2];
        ASSERT_EQ(pipe(ports), 0);
        const ChildProcess child([&] {
            practice::Server own(practice::Options{.port = 0, .data = folder / "practice.db"});
            const int places[2]{own.PlatformPort(), own.Games().front().port};
            if (write(ports[1], places, sizeof places) == sizeof places) own.Run();
        });
        close(ports[1]);
        int places[2]{};
        ASSERT_EQ(read(ports[0], places, sizeof places), static_cast<ssize_t>(sizeof places));
        PracticeClient platform(places[0]), game(places[1]);
        const auto login = platform.Request<C2L_LoginCommand, L2C_LoginCommand>([](auto& request) {
            request.Account = "hero";
            request.Password = "secret";
        });
        game.Request<C2L_CheckLogin, L2C_CheckLogin>([&](auto& request) { request.Token = login->Token; });
        const auto character = Enter(game, id);
        ASSERT_TRUE(character);
        int iron = 0, place = 0;
        const auto bag = game.Request<C2L_ReqBagCommand, C2L_RspBagCommand>()->Bag;
        for (const auto& slot : bag->Info)
            if (slot->Item->ItemId == kIron) iron += slot->Count, place = slot->Index;
        EXPECT_EQ(character->GameMoney->CopperVal + kPrice * iron, worth);
        EXPECT_LE(iron, confirmed);
        std::thread killer([&child, round] {
            std::this_thread::sleep_for(std::chrono::milliseconds(3 * round));
            child.Kill();
        });
        confirmed = iron;
        try {
            const auto sell = [&](auto& request) {
                request.SellData = {std::make_shared<Msg::SellData>()};
                request.SellData[0]->SrcIdx = place;
                request.SellData[0]->Num = 1;
            };
            while (game.Request<C2L_BagSell, L2C_BagSell>(sell)->RetCode == 0) --confirmed;
        } catch (const std::exception&) {  // the connection broke during a request
        }
        killer.join();
        close(ports[0]);
    }
    Start();
}
