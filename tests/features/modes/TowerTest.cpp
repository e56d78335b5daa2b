#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/modes/tower/ChooseReFollowWnd.h"
#include "features/modes/tower/TowerFinishWnd.h"
#include "features/modes/tower/TowerTeam.h"
#include "protocol/DailyTowerCommands.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

namespace {

constexpr int64_t kAsh = 101, kHe = 102;  // followers

class Towers : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(30);
        Say<L2C_RetinueListInfoCommand>([](auto& reply) {
            reply.RetinueList = {Follower(kAsh, 2001), Follower(kHe, 2002)};
        });
    }
};

TEST_F(Towers, LeaveTheirMarksOnTheTeam) {
    Say<L2C_DailyTowerInfoCommand>([](auto& info) {
        auto& state = *info.State.emplace_back(std::make_shared<Msg::TowerGameSate>());
        state.Id = kAsh;
        state.Hp = 80;
        state.Pressure = 25;
    });
    const LineUpState hurt = TowerState(kAsh), sound = TowerState(kHe);
    EXPECT_FLOAT_EQ(hurt.hp, 0.8f);
    EXPECT_FLOAT_EQ(hurt.pressure, 0.25f);
    EXPECT_FLOAT_EQ(sound.hp, 1);
}

TEST_F(Towers, GiveBackTheFollowerWhomThePlayerChooses) {
    Connect();
    const auto* window = Open<ChooseReFollowWnd>(2, std::vector{kAsh, kHe});
    Click(window->gameObject()->Find("UnitView")->Find("Content")->Child(1));
    auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(box && box->IsVisible());
    EXPECT_THAT(TextOf(box, "Text_Content"), testing::HasSubstr("贺老三"));
    box->OnConfirm();
    const auto request = Asked<C2L_DailyTowerRandomUseCommand>();
    EXPECT_EQ(std::pair(request.Idx, request.Id), std::pair(2, kHe));
}

TEST_F(Towers, TellWhoFellInAFight) {
    const auto settlement = std::make_shared<Msg::L2C_DailyTowerSettle>();
    for (const bool isDead : {false, true}) {
        auto& member = *settlement->Info.emplace_back(std::make_shared<Msg::TowerSettleInfo>());
        member.RoleId = 2001;
        member.IsDead = isDead;
    }
    const engine::Node* rows = Open<TowerFinishWnd>(settlement)->gameObject()->Find("PlayerContent");
    std::vector<bool> fallen;
    for (const auto& row : rows->Children())
        if (row->ActiveSelf()) fallen.push_back(row->Find("Dead")->ActiveSelf());
    EXPECT_THAT(fallen, testing::ElementsAre(false, true));
}

TEST(TowerTimes, TellOnlyWhatMatters) {
    EXPECT_EQ(TimeToReset(2 * 86'400 + 3 * 3600 + 10 * 60 + 5), "2天3小时10分");
    EXPECT_EQ(TimeToReset(3 * 3600 + 10 * 60 + 5), "3小时10分");
    EXPECT_EQ(TimeToReset(10 * 60 + 5), "10分5秒");
}

}  // namespace

}  // namespace VurHotfixRunTime
