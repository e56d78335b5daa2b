#include "practice/PracticeClient.h"
#include "protocol/ErrorCode.h"
#include "protocol/FriendCommands.h"
#include "protocol/ManorCommands.h"

using namespace VurHotfixRunTime;

TEST_F(PracticeTest, LetsInWhoKnowsThePassword) {
    EXPECT_NE(Login("hero"), "");
    EXPECT_NE(Login("hero"), "");  // the account exists by now, with the same password
    EXPECT_EQ(Login("hero", "guess"), "");
    EXPECT_EQ(Login("", "secret"), "");
    PracticeClient client(server->PlatformPort());
    const auto taken = client.Request<C2L_RegisterCommand, L2C_RegisterCommand>([](auto& message) {
        message.Account = "hero";
        message.Password = "mine now";
    });
    EXPECT_NE(taken->Result, 0u);
    EXPECT_NE(Login("hero"), "");
}

TEST_F(PracticeTest, FindsACharacterAgainAfterARestart) {
    auto client = Join(Login("hero"));
    const int64_t id = Create(*client, "阿雾");
    ASSERT_NE(id, 0);
    client.reset();
    Stop();
    Start();
    client = Join(Login("hero"));
    const auto roles = client->Request<C2L_GetRoleCommand, L2C_GetRoleCommand>();
    ASSERT_EQ(roles->RolesInfo.size(), 1u);
    EXPECT_EQ(roles->RolesInfo[0]->Name, "阿雾");
    const auto character = Enter(*client, id);
    ASSERT_TRUE(character);
    EXPECT_EQ(character->Name, "阿雾");
    EXPECT_GT(character->FightVal, 0);
}

TEST_F(PracticeTest, KeepsOthersOutOfACharacter) {
    const int64_t id = Create(*Join(Login("hero")), "阿雾");
    EXPECT_EQ(Enter(*Join(Login("thief")), id), nullptr);
    EXPECT_EQ(Enter(*Join("no such token"), id), nullptr);
    const auto thief = Join(Login("thief"));
    EXPECT_EQ(Create(*thief, "阿雾"), 0);  // another player has this name
    Enter(*thief, Create(*thief, "阿霁"));
    const auto renamed = thief->Request<C2L_ChangeName, L2C_ChangeName>([](auto& request) { request.Name = "阿雾"; });
    EXPECT_EQ(renamed->RetCode, static_cast<int>(Msg::ErrorCode::NameExist));
}

TEST_F(PracticeTest, HangsUpOnWhoSendsNonsenseOnly) {
    PracticeClient honest(server->PlatformPort()), liar(server->PlatformPort());
    liar.SendBytes("\xFF\xFF\x01\x01");
    EXPECT_THROW(liar.Receive<L2C_LoginCommand>(), std::runtime_error);
    honest.SendBytes(std::string("\x00\x01\x07", 3));              // half an opcode
    honest.SendBytes(std::string("\x00\x04\xFA\xFA\x01\x02", 6));  // an opcode that does not exist
    honest.SendBytes(std::string("\x00\x04\x01\x03\x0A\x7F", 6));  // a text longer than its message
    EXPECT_EQ((honest.Request<C2L_ServerListCommand, L2C_ServerListCommand>()->Info.size()), server->Games().size());
}

TEST_F(PracticeTest, AnswersWhatItDoesNotKnowWithDefaults) {
    auto client = Join(Login("hero"));
    Enter(*client, Create(*client, "阿雾"));
    const auto record = client->Request<C2L_FarmRecordCommand, L2C_FarmRecordCommand>();
    EXPECT_TRUE(record->Frdata.empty());
}
