#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "framework/commands/On.h"
#include "framework/commands/SendOnce.h"
#include "protocol/ErrorCode.h"
#include "protocol/FriendCommands.h"
#include "protocol/GuildCommands.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/ManorCommands.h"
#include "protocol/PetCommands.h"
#include "protocol/RetinueCommands.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

namespace {

using Msg::ErrorCode;

class ForgeController final : public ControllerBase {
public:
    int made = 0, refused = 0;

private:
    struct Replies;
};

struct ForgeController::Replies {
    static inline const Handlers sAll{On<L2C_CatchThiefCommand>{
        {.texts = {{ErrorCode::PackIsFull, 822}, {ErrorCode::Insufficient, 0}}, .otherwise = 277, .fine = {10061}},
        [](ForgeController& me, const auto&) { ++me.made; },
        [](ForgeController& me, const auto&) { ++me.refused; },
    }};
};

class GateController final : public ControllerBase {
    static constexpr auto kNothing = [](GateController&, const auto&) {};
    static inline const Handlers sAll{On<L2C_DelApplyCommand>{kNothing}, OnView<L2C_ExitFarmCommand>{kNothing}};
};

class Replies : public FeatureFixture {
protected:
    static void Answer(int code) {
        Say<L2C_CatchThiefCommand>([code](auto& reply) { reply.RetCode = code; });
    }
};

TEST_F(Replies, ReachTheirHandlerOnlyWhenTheyAreNoRefusal) {
    const auto& forge = Game::Get<ForgeController>();
    Answer(0);
    Answer(10061);
    EXPECT_EQ(std::pair(forge.made, forge.refused), std::pair(2, 0));
    VurHotfixRunTime::Game::WindowsMgr().DestroyWindow<TipsWnd>();
    const std::vector<std::pair<int, std::string>> refusals{
        {10001, "背包已满！"}, {10002, ""}, {5, "您已离线！"}, {1, CommonHelper::GetTranslate(277)}};
    for (const auto& [code, text] : refusals) {
        Answer(code);
        EXPECT_EQ(Tips(), text.empty() ? std::vector<std::string>() : std::vector{text}) << code;
    }
    EXPECT_EQ(std::pair(forge.made, forge.refused), std::pair(2, 4));
}

TEST_F(Replies, TellWhatThePlayerAskedFor) {
    constexpr auto kFull = [](auto& reply) { reply.RetCode = static_cast<int>(ErrorCode::PackIsFull); };
    Say<L2C_DelApplyCommand>(kFull);
    EXPECT_EQ(Tips(), std::vector<std::string>{"背包已满！"}) << "in the words of the table";
    Say<L2C_ExitFarmCommand>(kFull);
    EXPECT_EQ(Tips(), std::vector<std::string>()) << "only how things stand";
    Say<L2C_GuildApplyerModify>(kFull);
    EXPECT_EQ(Tips(), std::vector<std::string>()) << "a notice";
    {
        const Requests::Unprompted unprompted;
        SendCommand<C2L_DelApplyCommand>();
    }
    SendCommand<C2L_DelApplyCommand>();
    Say<L2C_DelApplyCommand>(kFull);
    EXPECT_EQ(Tips(), std::vector<std::string>()) << "asked by the client itself";
    Say<L2C_DelApplyCommand>(kFull);
    EXPECT_EQ(Tips().size(), 1u);
}

TEST_F(Replies, FreeOnlyTheButtonWhoseRequestTheyAnswer) {
    WaitButton first, second, third;
    for (WaitButton* button : {&first, &second, &third})
        EXPECT_TRUE(button->Press([] { SendCommand<C2L_ExitFarmCommand>(); }));
    const auto waiting = [&] { return std::array{first.IsWaiting(), second.IsWaiting(), third.IsWaiting()}; };
    Say<L2C_ExitFarmCommand>();
    Say<L2C_ExitFarmCommand>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_EQ(waiting(), (std::array{true, false, true})) << "whether the player was told or not";
    Game::EventMgr().FireNow(OwnedEvent{});
    EXPECT_EQ(waiting(), (std::array{false, false, true})) << "what has changed may be a gift that came in between";
    Say<L2C_ExitFarmCommand>();
    EXPECT_EQ(waiting(), (std::array{false, false, false}));
    EXPECT_FALSE(first.Press([] {}));
    EXPECT_FALSE(first.IsWaiting()) << "nothing was asked";
}

// Such a message comes after a request, and also when another follower has changed, or something else about him.
TEST_F(Replies, AnswerOnlyRequestsForTheSameChangeOfTheSameFollower) {
    WaitButton star, summons;
    star.Press([] { SendCommand<C2L_RetinueStarUpCommand>([](auto& request) { request.RId = 7; }); });
    summons.Press([] { SendCommand<C2L_RetinueSummonCommand>(); });
    Game::EventMgr().FireNow(OwnedEvent{});
    const auto tell = [&](int64_t rid, Msg::RListType kind) {
        Say<L2C_RetinueListUpdateCommand>([=](auto& update) {
            update.RId = rid;
            update.Rltype = kind;
        });
        return std::pair(star.IsWaiting(), summons.IsWaiting());
    };
    EXPECT_EQ(tell(8, Msg::RListType::UpdateStar), std::pair(true, true));
    EXPECT_EQ(tell(7, Msg::RListType::UpdateAttr), std::pair(true, true));
    EXPECT_EQ(tell(7, Msg::RListType::UpdateStar), std::pair(false, true));
    EXPECT_EQ(tell(9, Msg::RListType::AddRetinue), std::pair(false, false));
}

// The pet's new level comes as news, too, and may come before the answer to its feeding.
TEST_F(Replies, AnswerOnlyTheFeedingOfTheSamePet) {
    using enum Msg::PListType;
    SendOnce feeding;
    const auto feed = [&] {
        feeding.SendAwaiting<L2C_PetListUpdate>(
            [] { SendCommand<C2L_PetLvUp>([](auto& request) { request.Pid = 7; }); });
    };
    const auto isWaiting = [&](int64_t pid, Msg::PListType kind, int code = 0) {
        Say<L2C_PetListUpdate>([=](auto& update) {
            update.Pid = pid;
            update.Pltype = kind;
            update.RetCode = code;
        });
        return feeding.IsWaiting();
    };
    feed();
    EXPECT_TRUE(isWaiting(8, PetLv));
    EXPECT_TRUE(isWaiting(7, PetLoyalty));
    EXPECT_FALSE(isWaiting(7, PetLv));
    feed();
    EXPECT_FALSE(isWaiting(0, PetNone, 1)) << "a refusal may hold nothing but its code";
}

TEST_F(Replies, FreeTheButtonThatWaitsForThem) {
    Connect();
    SendOnce button;
    const auto press = [&] {
        return button.SendAwaiting<L2C_CatchThiefCommand>([] { SendCommand<C2L_CatchThiefCommand>(); });
    };
    EXPECT_TRUE(press());
    EXPECT_FALSE(press());
    Answer(5);
    EXPECT_TRUE(press());
    Frame(4);
    EXPECT_FALSE(press());
    Frame(2);
    Say<L2C_RspGameServerTimeClock>();
    EXPECT_TRUE(press()) << "the reply never came";
    Answer(0);
    EXPECT_TRUE(button.SendAwaiting<L2C_CatchThiefCommand>([] {}));
    EXPECT_FALSE(button.IsWaiting()) << "nothing was asked";
}

// A missing answer counts as late, not as lost, until the server has answered a later request: the connection may only
// have stalled.
TEST_F(Replies, AreLateUntilALaterQuestionIsAnswered) {
    Connect();
    Game::Get<HeartBeatController>().ReqGameServerTimeClock();
    WaitButton button;
    const auto press = [&] { return button.Press([] { SendCommand<C2L_CatchThiefCommand>(); }); };
    press();
    Frame(2.9f);
    EXPECT_FALSE(press());
    EXPECT_EQ(Tips(), std::vector<std::string>());
    Frame(0.2f);
    Say<L2C_RspGameServerTimeClock>();  // answers an older question: proves no loss
    EXPECT_FALSE(press());
    EXPECT_EQ(Tips().size(), 1u) << "that the answer is on its way";
    Asked<C2L_CatchThiefCommand>();
    Asked<C2L_ReqGameServerTimeClock>();
    Say<L2C_RspGameServerTimeClock>();
    EXPECT_TRUE(press()) << "it was lost";
    EXPECT_EQ(NextRequest().first, kOpcode<C2L_CatchThiefCommand>) << "the time was asked for once";
    Frame(4);
    Game::NetworkMgr().DisconnectServer(static_cast<int>(EServerType::Game));
    Frame(5);
    EXPECT_TRUE(press()) << "nobody can be asked";
}

// A request for the server's time that got no answer must not make later waits longer.
TEST_F(Replies, AreNotAwaitedLongerBecauseTheServerOnceDidNotTellItsTime) {
    Connect();
    Game::Get<HeartBeatController>().ReqGameServerTimeClock();
    SendCommand<C2L_CatchThiefCommand>();
    Answer(0);
    WaitButton button;
    button.Press([] { SendCommand<C2L_CatchThiefCommand>(); });
    Frame(4);
    EXPECT_TRUE(button.IsWaiting());
    Say<L2C_RspGameServerTimeClock>();
    EXPECT_FALSE(button.IsWaiting());
}

TEST_F(Replies, AnswerOneQuestionOfTheirKind) {
    Connect();
    SendOnce first, second;
    for (SendOnce* request : {&first, &second})
        request->SendAwaiting<L2C_CatchThiefCommand>([] { SendCommand<C2L_CatchThiefCommand>(); });
    Answer(0);
    EXPECT_FALSE(first.IsWaiting());
    EXPECT_TRUE(second.IsWaiting());
}

// Servers answer donations, invitations and the like only when they refuse them: a refusal frees the button, even if
// earlier requests got no answer.
TEST_F(Replies, FreeTheButtonThoughEarlierRequestsWereAnsweredBySilence) {
    WaitButton button;
    SendOnce request;
    SendCommand<C2L_GuildContribute>();
    button.Press([] { SendCommand<C2L_GuildContribute>(); });
    request.SendAwaiting<L2C_GuildMsgModify>([] { SendCommand<C2L_GuildContribute>(); });
    Say<L2C_GuildOptRet>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_FALSE(button.IsWaiting());
    EXPECT_FALSE(request.IsWaiting());
    request.SendAwaiting<L2C_GuildMsgModify>([] { SendCommand<C2L_GuildContribute>(); });
    Say<L2C_GuildMsgModify>([](auto& push) { push.GuType = Msg::GUType::Gnotice; });
    EXPECT_TRUE(request.IsWaiting()) << "news of the guild";
    Say<L2C_GuildMsgModify>([](auto& push) { push.GuType = Msg::GUType::GcbInfo; });
    EXPECT_FALSE(request.IsWaiting());
}

}  // namespace

}  // namespace VurHotfixRunTime
