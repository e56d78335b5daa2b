#include "features/FeatureFixture.h"
#include "framework/commands/AskOnce.h"
#include "framework/commands/On.h"
#include "protocol/ErrorCode.h"
#include "protocol/ManorCommands.h"

namespace VurHotfixRunTime {

namespace {

using Msg::ErrorCode;

class ForgeController final : public ControllerBase {
public:
    int made = 0, refused = 0;

private:
    static inline const Handlers sAll{On<L2C_CatchThiefCommand>{
        {.texts = {{ErrorCode::PackIsFull, 822}, {ErrorCode::Insufficient, 0}}, .otherwise = 277, .fine = {10061}},
        [](ForgeController& me, const auto&) { ++me.made; },
        [](ForgeController& me, const auto&) { ++me.refused; },
    }};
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
        {10001, "背包已满！"}, {10002, ""}, {5, CommonHelper::GetTranslate(277)}};
    for (const auto& [code, text] : refusals) {
        Answer(code);
        EXPECT_EQ(Tips(), text.empty() ? std::vector<std::string>() : std::vector{text}) << code;
    }
    EXPECT_EQ(std::pair(forge.made, forge.refused), std::pair(2, 3));
}

TEST_F(Replies, FreeTheButtonThatWaitsForThem) {
    Connect();
    AskOnce button;
    const auto press = [&] {
        return button.Until<L2C_CatchThiefCommand>([] { SendCommand<C2L_CatchThiefCommand>(); });
    };
    EXPECT_TRUE(press());
    EXPECT_FALSE(press());
    Answer(5);
    EXPECT_TRUE(press());
    Frame(4);
    EXPECT_FALSE(press());
    Frame(2);
    EXPECT_TRUE(press()) << "the reply never came";
    Answer(0);
    EXPECT_TRUE(button.Until<L2C_CatchThiefCommand>([] {}));
    EXPECT_FALSE(button.IsWaiting()) << "nothing was asked";
}

}  // namespace

}  // namespace VurHotfixRunTime
