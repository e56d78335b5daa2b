// Tests the recorded fight before a run, with the game's own assets.
#include "RandomServer.h"
#include "StageFixture.h"
#include "battle/dungeon/PVEFightingPlot.h"
#include "battle/fight/FightingHelper.h"
#include "protocol/FightCommands.h"
#include "protocol/ZVirtualCommands.h"
#include "ui/shared/OpenWindow.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {

class Plots : public StageFixture {
protected:
    void SetUp() override {
        StageFixture::SetUp();
        Connect();
    }
    template <class Command>
    static void Record(int id, const std::function<void(typename Command::Message&)>& fill) {
        Say<L2C_ZVirtualCommand>([&](auto& recorded) {
            typename Command::Message message;
            fill(message);
            recorded.Id = id;
            recorded.Data = {static_cast<char>(Command::kFirst), static_cast<char>(Command::kSecond)};
            message.WriteTo(recorded.Data);
        });
    }
};

TEST_F(Plots, PlayTheirRoundsBetweenTheTalk) {
    int rounds = 0;
    bool isOver = false;
    Game::EventMgr().Subscribe<FightingEvents::RoundRptFinishEvent>([&] { ++rounds; });
    PVEFightingPlot plot;
    const auto loaded = plot.PreLoadRes();
    ASSERT_TRUE(Until([&] { return loaded.Done(); }));
    plot.Start([&] { isOver = true; });
    Asked<C2L_ZVirtualCommand>();

    RandomServer recorded(3);
    Record<L2C_NoticeStartFightCommand>(
        1, [&](auto& notice) { notice.FightInfo = std::make_shared<Msg::FightInfoDef>(recorded.Start()); });
    for (int round = 0; round < 2; ++round)
        Record<L2C_NoticeRoundReportCommand>(2 + round, [&](auto& notice) {
            notice.RoundReport = std::make_shared<Msg::RoundReport>(recorded.Round());
        });
    ASSERT_TRUE(Until([] { return FightingHelper::GetDefencer() != nullptr; }));
    const WindowBase* talk = Game::WindowsMgr().FindWindowByName("PvePlotWnd");
    ASSERT_TRUE(talk && talk->IsVisible());
    EXPECT_EQ(rounds, 0) << "they talk first";
    ASSERT_TRUE(Until([&] {
        Frame(0.2f);
        plot.Update(0.2f);
        return isOver;
    }));
    EXPECT_EQ(rounds, 2);
    EXPECT_FALSE(talk->IsVisible());
    plot.Release();
    EXPECT_FALSE(FightingHelper::GetDefencer());
    EXPECT_EQ(Game::Get<FightingController>().Speed(), 1);
}

}  // namespace

}  // namespace VurHotfixRunTime
