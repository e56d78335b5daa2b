#include "PracticeClient.h"
#include "protocol/ChatCommands.h"
#include "protocol/SettingCommands.h"

using namespace VurHotfixRunTime;

namespace {

class PracticeChats : public PracticeTest {
protected:
    void SetUp() override {
        PracticeTest::SetUp();
        one = Join(Login("hero"));
        two = Join(Login("heroine"));
        Enter(*one, Create(*one, "阿雾"));
        Enter(*two, Create(*two, "小满"));
    }
    // Says words in a channel, and returns the code of the server's reply.
    static int Speak(PracticeClient& client, Msg::ChatEnv channel, const std::string& words, int64_t to = 0) {
        client.Send<C2L_ReqChatCommand>([&](auto& request) {
            request.ChatEnv = channel;
            request.TarPlayerId = to;
            request.ChatMsg = std::make_shared<Msg::ChatMessage>();
            request.ChatMsg->Text = words;
        });
        return client.Receive<L2C_RspChatCommand>()->RetCode;
    }
    static std::string Heard(PracticeClient& client) {
        const auto line = client.Receive<L2C_RspChatBroadcastCommand>();
        return line ? line->Name + "：" + line->ChatMsg->Text : "";
    }
    static void Wish(PracticeClient& client, const std::function<void(Msg::ChatSetting&)>& change) {
        client.Request<C2L_SettingCommand, L2C_SettingCommand>([&](auto& request) {
            request.ChatSetting = std::make_shared<Msg::ChatSetting>();
            change(*request.ChatSetting);
        });
    }

    std::unique_ptr<PracticeClient> one, two;
};

TEST_F(PracticeChats, ReachWhoWantsToHearThem) {
    using Msg::ChatEnv;
    EXPECT_EQ(Speak(*one, ChatEnv::ChatWorld, "一"), 0);
    EXPECT_EQ(Heard(*two), "阿雾：一");
    Wish(*two, [](auto&) {});
    EXPECT_EQ(Speak(*one, ChatEnv::ChatWorld, "二"), 0);
    Wish(*two, [](auto& wishes) { wishes.ReceiveWorldMsg = 1; });
    EXPECT_EQ(Speak(*one, ChatEnv::ChatWorld, "三"), 0);
    EXPECT_EQ(Heard(*two), "阿雾：三");

    EXPECT_EQ(Speak(*one, ChatEnv::ChatGuild, "有人吗"), 10053);
    EXPECT_EQ(Speak(*one, ChatEnv::ChatWorld, ""), 10000);
    EXPECT_EQ(Speak(*one, ChatEnv::ChatWorld, std::string(5000, 'x')), 10000);
    constexpr int64_t kAway = 9003;
    EXPECT_EQ(Speak(*one, ChatEnv::ChatPrivate, "在吗", kAway), 10049);
}

TEST_F(PracticeChats, NeighboursAnswerWhoCallsThem) {
    EXPECT_EQ(Speak(*one, Msg::ChatEnv::ChatWorld, "白露，你好"), 0);
    EXPECT_EQ(Heard(*two), "阿雾：白露，你好");
    EXPECT_TRUE(Heard(*two).starts_with("白露：你好呀！"));
}

}  // namespace
