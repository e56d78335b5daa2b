#include "battle/settlement/LootGrid.h"
#include "battle/settlement/OpenSettlement.h"
#include "battle/settlement/PveInstanceFinishWnd.h"
#include "battle/settlement/PveInstanceFinishWnd_Countdown.h"
#include "battle/settlement/RewardWnd.h"
#include "battle/settlement/TipsFinishWnd.h"
#include "clock/HeartBeatController.h"
#include "engine/journey/Sight.h"
#include "engine/ui/Controls.h"
#include "features/Bags.h"
#include "features/inventory/TipsItemWnd.h"
#include "protocol/PVECommands.h"
#include "tables/catalogue/Characters.h"
#include "ui/boxes/TipsWnd.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using Notice = Msg::L2C_NoticeSettleInfo;
using Status = Notice::Types::InterfaceStatus;

class Settlements : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Game::Get<HeartBeatController>().ResetGameTime(1'772'971'200'000);
        Enter(1);
        Whole(BagTag::Pack, 16, {});
        Whole(BagTag::Gharry, 8, {});
    }
    static std::shared_ptr<Notice> Settled(Status status = Status::IsSuccess) {
        auto notice = std::make_shared<Notice>();
        notice->InterfaceStatus = status;
        notice->ItemData = {Reward(101001, 5), Reward(101004, 7), Reward(106001, 2)};
        notice->Info = {std::make_shared<Msg::MembersSettleInfo>()};
        notice->Info[0]->RoleId = 1010;
        notice->Info[0]->Level = 1;
        return notice;
    }
    static engine::Node* Cell(const WindowBase* window, int index) {
        return window->gameObject()->Find("ScrollView2")->Find("Content")->Child(static_cast<size_t>(index));
    }
};

TEST_F(Settlements, MoveStacksBetweenPackAndCarriage) {
    Connect();
    Whole(BagTag::Pack, 3, {Slot(2, Piece(106001), 4)});
    Whole(BagTag::Gharry, 8, {Slot(5, Piece(106002), 3)});
    auto* window = Open<TipsFinishWnd>();
    EXPECT_TRUE(Asked<C2L_ReqBagGatherCommand>().IsSave);
    EXPECT_EQ(TextOf(window, "ExplainNum"), "行囊容量：3");
    for (const int cell : {0, 2, 3}) EXPECT_EQ(Cell(window, cell)->Find("None")->ActiveSelf(), cell == 3) << cell;
    Click(Cell(window, 0));  // ignored: the server is still tidying the bags
    Update({});

    Click(Cell(window, 0));
    const auto out = Asked<C2L_ReqBagClickMoveCommand>();
    EXPECT_EQ(std::tuple(out.SrcBagTag, out.DesBagTag, out.SrcIdx), std::tuple(BagTag::Pack, BagTag::Gharry, 2));
    Click(Cell(window, 1));  // an empty cell: nothing is sent
    Click(Cell(window, 3));
    const auto in = Asked<C2L_ReqBagClickMoveCommand>();
    EXPECT_EQ(std::tuple(in.SrcBagTag, in.DesBagTag, in.SrcIdx), std::tuple(BagTag::Gharry, BagTag::Pack, 5));
    EXPECT_TRUE(out.All && in.All) << "whole stacks";

    // The pack has no place for another kind of item.
    Whole(BagTag::Pack, 1, {Slot(0, Piece(106001))});
    Frame();
    Click(Cell(window, 1));
    for (int frame = 0; frame < 5; ++frame) Frame(0.1f);
    EXPECT_THAT(engine::VisibleText(Game::WindowsMgr().FindWindow<TipsWnd>()->gameObject()),
                testing::HasSubstr("背包已满"));

    // A long press on an item shows its tips and does not move it.
    Press(Cell(window, 0));
    for (int frame = 0; frame < 6; ++frame) Frame(0.1f);
    engine::Input::Release();
    auto* tips = Game::WindowsMgr().FindWindow<TipsItemWnd>();
    ASSERT_TRUE(tips && Until([&] { return tips->IsVisible(); }));
    Game::WindowsMgr().Close(tips);

    Whole(BagTag::Gharry, 8, {});
    Frame();
    EXPECT_FALSE(window->gameObject()->Find("AutoFilter")->ActiveSelf());
    Click(window->gameObject()->Find("Button_Exit"));
    Asked<C2L_BagSettleCommand>();
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(Settlements, OpenTheWindowThatFits) {
    const struct {
        Status status;
        int64_t timeToGoBack;
        bool isExplored, isOffered;
    } cases[] = {{Status::IsSuccess, 60'000, false, true},
                 {Status::IsSuccess, 60'000, true, false},
                 {Status::IsSuccess, 0, false, false},
                 {Status::IsFailed, 60'000, false, false},
                 {Status::FailedWithoutCarriage, 60'000, false, false}};
    for (const auto& one : cases) {
        const auto notice = Settled(one.status);
        if (one.timeToGoBack) notice->TimeStamp = HeartBeatController::MSecond() + one.timeToGoBack;
        OpenSettlement(notice, one.isExplored);
        EXPECT_EQ(Shown<PveInstanceFinishWnd_Countdown>(), one.isOffered);
        EXPECT_EQ(Shown<PveInstanceFinishWnd>(), !one.isOffered);
        if (one.isOffered) continue;
        engine::Node* window = Game::WindowsMgr().FindWindow<PveInstanceFinishWnd>()->gameObject();
        EXPECT_EQ(window->Find("Success")->ActiveSelf(), one.status == Status::IsSuccess);
        EXPECT_EQ(window->Find("Fail")->ActiveSelf(), one.status != Status::IsSuccess);
    }
}

// When the player asks at the last moment to go back into the run, the window waits for the answer.
TEST_F(Settlements, AreNotHurriedByTheirClock) {
    Connect();
    const auto notice = Settled();
    notice->TimeStamp = HeartBeatController::MSecond() + 20'000;
    auto* question = Open<PveInstanceFinishWnd_Countdown>(notice);
    Click(question->gameObject()->Find("Button_Back2Pve"));
    Asked<C2L_Back2PveCommand>();
    Game::Get<HeartBeatController>().ResetGameTime(notice->TimeStamp);
    for (int frame = 0; frame < 3; ++frame) Frame();
    EXPECT_TRUE(question->IsVisible());
    Say<L2C_Back2PveCommand>();
    EXPECT_FALSE(question->IsVisible() || Shown<PveInstanceFinishWnd>());
}

TEST_F(Settlements, HaveOtherWindowsForOtherModes) {
    const auto notice = Settled();
    notice->Info[0]->Status = Msg::MembersSettleInfo::Types::MemberStatus::IsLeave;
    notice->IsTreasure = true;
    const auto isMarked = [&]<class Window>(Window* window) {
        return window->gameObject()->Find("PlayerContent")->Find("Leave")->ActiveSelf();
    };
    EXPECT_FALSE(isMarked(Open<InfiniteFinishWnd>(notice)));
    EXPECT_TRUE(isMarked(Open<AbyssFinishWnd>(notice)));
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Normal);
    OpenSettlement(notice, false);
    EXPECT_TRUE(Shown<InfiniteFinishWnd>());
    notice->IsAbyss = true;
    OpenSettlement(notice, false);
    EXPECT_TRUE(Shown<AbyssFinishWnd>());
}

TEST_F(Settlements, AddUpWhatTheFloorsOfARealmHaveBrought) {
    constexpr int kCabbage = 106001, kTorch = 107001, kMap = 116001;  // maps can't be stacked
    std::vector<std::pair<int, int>> merged;
    for (const auto& item : PveMysteryFinishWnd::Merged(
             {Reward(kCabbage, 2), Reward(kTorch, 1), Reward(kCabbage, 3), Reward(kMap), Reward(kTorch, 4)}))
        merged.emplace_back(item->Item->ItemId, item->Count);
    EXPECT_THAT(merged, ElementsAre(std::pair(kMap, 1), std::pair(kCabbage, 5), std::pair(kTorch, 5)));
}

TEST_F(Settlements, OfferTheWayBackOnce) {
    Connect();
    const auto notice = Settled();
    notice->TimeStamp = HeartBeatController::MSecond() + 60'000;
    auto* offer = Open<PveInstanceFinishWnd_Countdown>(notice);
    for (int press = 0; press < 2; ++press) Click(offer->gameObject()->Find("Button_Back2Pve"));
    Asked<C2L_Back2PveCommand>();

    Click(offer->gameObject()->Find("Button_GoPack"));
    EXPECT_FALSE(offer->IsVisible());
    Asked<C2L_LeaveTeamCommand>();
    auto* window = Game::WindowsMgr().FindWindow<PveInstanceFinishWnd>();
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    EXPECT_EQ(window->gameObject()->Find("Reward")->Find("Content")->ChildCount(), 2u);  // experience is listed apart
    Asked<C2L_ReqBagGatherCommand>();
    for (int frame = 0; frame < 8; ++frame) Frame(0.1f);
    Click(window->gameObject()->Find("Button_Exit"));
    Asked<C2L_ExitInstanceCommand>();
    EXPECT_TRUE(window->IsVisible());  // the window stays until the scene changes
    Game::WindowsMgr().CloseWindow<PveInstanceFinishWnd>();
}

TEST_F(Settlements, TellHowEachMemberFared) {
    using Member = Msg::MembersSettleInfo;
    const auto notice = Settled();
    Member& hero = *notice->Info[0];
    hero.Name = "阿雾";
    hero.IsLeader = true;
    hero.Level = 5;
    hero.AddExp = 70;
    hero.CurrentExp = 50;
    Member& follower = *notice->Info.emplace_back(std::make_shared<Member>());
    follower.RoleId = 2001;
    follower.MemberType = Member::Types::MemberType::Follow;
    follower.Status = Member::Types::MemberStatus::IsDead;
    follower.Level = 2;
    follower.AddExp = 40;
    engine::Node* rows = Open<PveInstanceFinishWnd>(notice)->gameObject()->Find("PlayerContent");
    const auto bar = [&](size_t row) { return rows->Child(row)->Find("Bar")->Get<engine::Slider>()->Value(); };
    for (const auto& [row, name, level, experience] : {std::tuple{0u, "阿雾", "5", "+70"}, {1u, "阿灰", "2", "+40"}}) {
        EXPECT_EQ(TextOf(rows->Child(row), "NameText"), name);
        EXPECT_EQ(TextOf(rows->Child(row), "LvlText"), level);
        EXPECT_EQ(TextOf(rows->Child(row), "ExpText"), experience);
        EXPECT_EQ(rows->Child(row)->Find("Leader")->ActiveSelf(), row == 0);
        EXPECT_EQ(rows->Child(row)->Find("Dead")->ActiveSelf(), row == 1);
        const float before = bar(row);
        for (int frame = 0; frame < 5; ++frame) Frame(0.1f);
        EXPECT_GT(bar(row), before) << "it fills while the player looks";
    }
    for (int second = 0; second < 3; ++second) Frame(1);
    const float needed = static_cast<float>(PlayerAttributeBaseManager::instance().Find(1010, 5)->Exp);
    EXPECT_FLOAT_EQ(bar(0), (50 + 70) / needed);
}

TEST_F(Settlements, ShowWhatWasFoundForAWhile) {
    const RewardWnd::Received found{Reward(101001, 5), Reward(106001, 2)};
    auto* window = Open<RewardWnd>(found);
    EXPECT_EQ(TextOf(window, "GoldText"), "x 5");
    EXPECT_FALSE(window->gameObject()->Find("Exp")->ActiveSelf());
    Open<RewardWnd>(RewardWnd::Received{Reward(101001, 5)});  // copper alone also counts as found
    EXPECT_FALSE(window->gameObject()->Find("NoItem")->ActiveSelf());
    Open<RewardWnd>(RewardWnd::Received{});  // shown again: the earlier rewards are gone
    EXPECT_FALSE(window->gameObject()->Find("Gold")->ActiveSelf());
    EXPECT_TRUE(window->gameObject()->Find("NoItem")->ActiveSelf());
    for (int second = 0; second < 11; ++second) Frame(1);
    EXPECT_FALSE(window->IsVisible());
}

}  // namespace

}  // namespace VurHotfixRunTime
