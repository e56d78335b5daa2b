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
#include "features/modes/worldboss/WorldBossFinishWnd.h"
#include "protocol/Chapter.h"
#include "protocol/PVECommands.h"
#include "protocol/WorldBossCommands.h"
#include "support/Answers.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "world/builders/ProcedureTypes.h"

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
    Whole(BagTag::Pack, 1, {Slot(0, Piece(106001), 4)});
    Frame();
    Click(Cell(window, 1));
    EXPECT_THAT(Tips(), testing::Contains(testing::HasSubstr("背包已满")));
    Whole(BagTag::Gharry, 8, {Slot(6, Piece(106001))});
    Frame();
    Click(Cell(window, 1));  // but more of the same joins its stack
    EXPECT_EQ(Asked<C2L_ReqBagClickMoveCommand>().SrcIdx, 6);
    Update({});

    // A long press on an item shows its tips and does not move it.
    EXPECT_EQ(TextOf(Cell(window, 0), "Text_Num"), "4");
    Press(Cell(window, 0));
    for (int frame = 0; frame < 6; ++frame) Frame(0.1f);
    engine::Input::Release();
    auto* tips = Game::WindowsMgr().FindWindow<TipsItemWnd>();
    ASSERT_TRUE(tips && Until([&] { return tips->IsVisible(); }));
    Game::WindowsMgr().Close(tips);

    Whole(BagTag::Gharry, 8, {});
    Whole(BagTag::Pack, 1, {});
    Frame();
    EXPECT_FALSE(window->gameObject()->Find("AutoFilter")->ActiveSelf());
    EXPECT_EQ(TextOf(Cell(window, 0), "Text_Num"), "") << "what was taken out is gone";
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
        EXPECT_EQ(window->Find("Reward")->ActiveSelf(), one.status == Status::IsSuccess);
    }
}

// Cards that the player has bought add places to the pack, each with its card's mark.
TEST_F(Settlements, MarkThePlacesThatCardsAdd) {
    const Answers cards(Features::IsCardActive, [](int card) { return card == 1 || card == 3; });
    Whole(BagTag::Pack, 24, {});
    Whole(BagTag::Gharry, 8, {Slot(0, Piece(106002))});
    const auto* window = Open<TipsFinishWnd>();
    std::string marks;
    for (int cell = 0; cell < 25; ++cell) {
        const engine::Node* mark = Cell(window, cell)->Find("Week");
        const std::string look = mark->ActiveSelf() ? engine::VisibleLook(mark) : "";
        marks += look == "art_zhou" ? 'w' : look == "art_forevet" ? 'e' : look.empty() ? '.' : '?';
    }
    EXPECT_EQ(marks, "................wweeeeee.");
}

// Special things need no room. They may come while the loot is already shown.
TEST_F(Settlements, ListSpecialThingsApart) {
    const auto* window = Open<TipsFinishWnd>();
    engine::Node* special = window->gameObject()->Find("SpecialScrollView");
    EXPECT_FALSE(special->ActiveSelf());
    EXPECT_TRUE(window->gameObject()->Find("NotGet")->ActiveSelf());
    Say<L2C_RspItemSysPackCopyInfo>([](auto& push) { push.Items = {Reward(106105, 3), Reward(108001)}; });
    Frame();
    EXPECT_TRUE(special->ActiveSelf());
    EXPECT_FALSE(window->gameObject()->Find("NotGet")->ActiveSelf());
    EXPECT_EQ(special->Find("Content")->ChildCount(), 2u);
    EXPECT_EQ(TextOf(special->Find("Content"), "Text_Num"), "3");
    const engine::Node* bags = window->gameObject()->Find("ScrollView2");
    EXPECT_GE(bags->Rect()->WorldCorners()[0].y, special->Rect()->WorldCorners()[1].y) << "below the bags";

    // What the bags get while they are shown appears, too.
    Update({Slot(0, Piece(106001), 6)}, BagTag::Pack);
    Frame();
    EXPECT_EQ(TextOf(Cell(window, 0), "Text_Num"), "6");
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

    // A player who doesn't answer sees the result when the time is up.
    notice->TimeStamp = HeartBeatController::MSecond() + 20'000;
    Open<PveInstanceFinishWnd_Countdown>(notice);
    Game::Get<HeartBeatController>().ResetGameTime(notice->TimeStamp);
    for (int frame = 0; frame < 3; ++frame) Frame();
    EXPECT_FALSE(question->IsVisible());
    EXPECT_TRUE(Shown<PveInstanceFinishWnd>());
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
    notice->InterfaceStatus = Status::IsFailed;
    EXPECT_TRUE(Open<InfiniteFinishWnd>(notice)->gameObject()->Find("Reward")->ActiveSelf())
        << "a treasure map brings something in any case";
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

TEST_F(Settlements, TellHowFarTheRealmWent) {
    const auto notice = std::make_shared<Msg::L2C_NoticeMijingSettleInfo>();
    notice->CurrentLevel = 8;
    notice->HistoryBestLevel = 13;
    notice->Info = Settled()->Info;
    for (const bool isCleared : {true, false}) {
        notice->Items = Settled()->ItemData;
        if (!isCleared) notice->Items.clear();
        engine::Node* window = Open<PveMysteryFinishWnd>(notice)->gameObject();
        EXPECT_EQ(TextOf(window, "PresentLevelNum"), "本次到达：8层");
        EXPECT_EQ(TextOf(window, "HistoryLevelNum"), "历史最高：13层");
        EXPECT_EQ(window->Find("Success")->ActiveSelf(), isCleared);
        EXPECT_EQ(window->Find("Fail")->ActiveSelf(), !isCleared);
        const auto& rewards = window->Find("Reward")->Find("Content")->Children();
        EXPECT_EQ(std::ranges::count_if(rewards, &engine::Node::ActiveSelf), isCleared ? 2 : 0);
        EXPECT_EQ(window->Find("PlayerContent")->ChildCount(), 1u);
    }
    Connect();
    Click(Game::WindowsMgr().FindWindow<PveMysteryFinishWnd>()->gameObject()->Find("Button_Exit"));
    Asked<C2L_ExitInstanceCommand>();
}

TEST_F(Settlements, OfASweepEndWithTheLoot) {
    Connect();
    const auto reply = std::make_shared<Msg::L2C_PveBattleFast>();
    reply->Info = Settled()->Info;
    reply->ItemData = Settled()->ItemData;
    auto* window = Open<FastInstanceFinishWnd>(reply);
    Asked<C2L_ReqBagGatherCommand>();
    engine::Node* rewards = window->gameObject()->Find("Reward")->Find("Content");
    EXPECT_EQ(rewards->ChildCount(), 2u);
    EXPECT_EQ(TextOf(rewards->Child(0), "Text_Num") + " " + TextOf(rewards->Child(1), "Text_Num"), "5 2");
    EXPECT_TRUE(Until([&] { return engine::VisibleLook(rewards->Child(1)->Find("Image_Icon")) == "cabbage"; }));
    EXPECT_EQ(TextOf(window->gameObject()->Find("PlayerContent"), "LvlText"), "1");
    Click(window->gameObject()->Find("Button_Exit"));
    Asked<C2L_BagSettleCommand>();
    EXPECT_FALSE(window->IsVisible());
}

// The player may leave early: then the window opens before the results are known.
TEST_F(Settlements, OfABossTellTheDamageOnceItIsKnown) {
    Connect();
    auto* window = Open<WorldBossFinishWnd>(BossSettlement());
    EXPECT_FALSE(window->gameObject()->Find("Text_tips")->ActiveSelf());
    EXPECT_FALSE(window->gameObject()->Find("Reward")->ActiveSelf());

    BossSettlement result;
    result.hasArrived = true;
    result.damage = 1843;
    result.members = {{.unitId = 1010, .level = 5, .skinId = 1, .learned = 20, .known = 30},
                      {.unitId = 2001, .level = 2, .learned = 10, .known = 15},
                      {.unitId = 2002, .level = 9, .topGrade = 1},
                      {.unitId = 2003, .level = 9, .topGrade = 100}};
    result.items = {Reward(106001, 2), Reward(106002, 3)};
    Open<WorldBossFinishWnd>(result);
    EXPECT_EQ(TextOf(window, "Text_tips"), "本次对世界首领造成伤害：1843");
    EXPECT_TRUE(window->gameObject()->Find("Text_tips")->ActiveSelf());
    EXPECT_TRUE(window->gameObject()->Find("Reward")->ActiveSelf());
    const engine::Node* rewards = window->gameObject()->Find("RewardContent");
    ASSERT_EQ(rewards->ChildCount(), 2u);
    EXPECT_EQ(TextOf(rewards->Child(0), "Text_Num") + " " + TextOf(rewards->Child(1), "Text_Num"), "2 3");
    const engine::Node* rows = window->gameObject()->Find("RetinueContent");
    struct Case {
        const char *level, *experience, *frame, *face;
        float known;
        int needed;
    };
    size_t row = 0;
    for (const Case& one :
         {Case{"5", "+20", "headkuang2", "head_1010_1", 50, PlayerAttributeBaseManager::instance().Find(1010, 6)->Exp},
          {"2", "+10", "head_frame_2", "head_2001", 25, RetinueAttributeBaseManager::instance().Find(2001, 3)->Exp}}) {
        engine::Node* member = rows->Child(row++);
        EXPECT_EQ(TextOf(member, "LvlText"), one.level);
        EXPECT_EQ(TextOf(member, "ExpText"), one.experience);
        const std::string look = std::string(one.frame) + " " + one.face;
        EXPECT_TRUE(Until([&] { return engine::VisibleLook(member->Find("Bg")) == look; })) << look;
        EXPECT_FLOAT_EQ(member->Find("Exp")->Get<engine::Slider>()->Value(),
                        one.known / static_cast<float>(one.needed));
    }
    for (const size_t place : {0u, 2u, 3u}) {  // the ground of those who have grown beyond the highest level
        EXPECT_EQ(rows->Child(place)->Find("BeyondBg2")->ActiveSelf(), place == 2);
        EXPECT_EQ(rows->Child(place)->Find("BeyondBg1")->ActiveSelf(), place == 3);
    }
    Hear<ProcedureEvents::TransProcedureArgs>("home");
    Click(window->gameObject()->Find("Button_Exit"));
    Asked<C2L_LeaveWbCommand>();
    EXPECT_THAT(Heard(), ElementsAre("home"));
}

TEST_F(Settlements, TellTheTaxOfThisRunOnly) {
    static Features::GuildTax sTax;
    const Answers tax(Features::GetGuildWarTax, [] { return sTax; });
    const Answers clear(Features::ClearGuildWarTax, [] { sTax = {}; });
    const auto* window = Open<PveInstanceFinishWnd>(Settled());
    sTax = {"归雁", 30};
    Game::EventMgr().FireNow(GuildWarTaxEvent{});
    EXPECT_EQ(TextOf(window, "ContributionText"), "已向公会【归雁】缴纳税收：30");
    Game::WindowsMgr().CloseWindow<PveInstanceFinishWnd>();
    Open<PveInstanceFinishWnd>(Settled());
    EXPECT_EQ(TextOf(window, "ContributionText"), "");
}

TEST_F(Settlements, OfferTheWayBackOnce) {
    Connect();
    const auto notice = Settled();
    notice->TimeStamp = HeartBeatController::MSecond() + 60'000;
    notice->Info[0]->IsLeader = true;
    notice->Info.emplace_back(std::make_shared<Msg::MembersSettleInfo>())->RoleId = 2001;
    auto* offer = Open<PveInstanceFinishWnd_Countdown>(notice);
    EXPECT_THAT(TextOf(offer, "CountdownText"), testing::MatchesRegex("5[0-9]秒后进入结算"));  // the clock runs on
    const engine::Node* team = offer->gameObject()->Find("TeamInfo");
    for (const auto& [place, face] : {std::pair{0u, "head_1010"}, {1u, "head_2001"}}) {
        EXPECT_TRUE(Until([&] { return engine::VisibleLook(team->Child(place)->Find("UnitIcon")) == face; })) << face;
        EXPECT_EQ(team->Child(place)->Find("TeamMaster")->ActiveSelf(), place == 0);
    }
    for (int press = 0; press < 2; ++press) Click(offer->gameObject()->Find("Button_Back2Pve"));
    Asked<C2L_Back2PveCommand>();

    Click(offer->gameObject()->Find("Button_GoPack"));
    EXPECT_FALSE(offer->IsVisible());
    Asked<C2L_LeaveTeamCommand>();
    auto* window = Game::WindowsMgr().FindWindow<PveInstanceFinishWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    EXPECT_EQ(window->gameObject()->Find("Reward")->Find("Content")->ChildCount(), 2u);  // experience is listed apart
    Asked<C2L_ReqBagGatherCommand>();
    ComeToRest();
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
    hero.SkinId = 1;
    Member& follower = *notice->Info.emplace_back(std::make_shared<Member>());
    follower.RoleId = 2001;
    follower.MemberType = Member::Types::MemberType::Follow;
    follower.Status = Member::Types::MemberStatus::IsDead;
    follower.Level = 2;
    follower.AddExp = 40;
    engine::Node* rows = Open<PveInstanceFinishWnd>(notice)->gameObject()->Find("PlayerContent");
    const float needed = static_cast<float>(PlayerAttributeBaseManager::instance().Find(1010, 5)->Exp);
    const auto bar = [&](size_t row) { return rows->Child(row)->Find("Bar")->Get<engine::Slider>()->Value(); };
    for (const auto& [row, name, level, experience] : {std::tuple{0u, "阿雾", "5", "+70"}, {1u, "阿灰", "2", "+40"}}) {
        EXPECT_EQ(TextOf(rows->Child(row), "NameText"), name);
        EXPECT_EQ(TextOf(rows->Child(row), "LvlText"), level);
        EXPECT_EQ(TextOf(rows->Child(row), "ExpText"), experience);
        EXPECT_EQ(rows->Child(row)->Find("Leader")->ActiveSelf(), row == 0);
        EXPECT_EQ(rows->Child(row)->Find("Dead")->ActiveSelf(), row == 1);
        const float before = bar(row);
        EXPECT_GE(before, row == 0 ? 50 / needed : 0) << "it begins with what he had";
        for (int frame = 0; frame < 5; ++frame) Frame(0.1f);
        EXPECT_GT(bar(row), before) << "it fills while the player looks";
    }
    for (const size_t row : {0u, 1u}) {
        const auto look = [&](const char* part) { return engine::VisibleLook(rows->Child(row)->Find(part)); };
        EXPECT_TRUE(Until([&] { return look("HeadIcon") == (row ? "head_2001" : "head_1010_1"); }));
        EXPECT_THAT(look("Exp"), testing::StartsWith(row ? "follower_row_2" : "exp_bg2"));
    }
    for (int second = 0; second < 3; ++second) Frame(1);
    EXPECT_FLOAT_EQ(bar(0), (50 + 70) / needed);
    EXPECT_FLOAT_EQ(bar(1), 40 / static_cast<float>(RetinueAttributeBaseManager::instance().Find(2001, 2)->Exp));
    for (const auto& [grade, ground] : {std::pair{1u, "BeyondBg2"}, {99u, "BeyondBg2"}, {100u, "BeyondBg1"}}) {
        hero.NorAttr = std::make_shared<Msg::NorAttr>();
        hero.NorAttr->TopGrade = grade;
        Open<PveInstanceFinishWnd>(notice);
        for (const char* one : {"BeyondBg1", "BeyondBg2"})
            EXPECT_EQ(rows->Child(0)->Find(one)->ActiveSelf(), std::string_view(one) == ground) << grade;
    }
}

TEST_F(Settlements, ShowWhatWasFoundForAWhile) {
    constexpr int kCopper = 101001, kGold = 101002, kExperience = 101004;
    const RewardWnd::Received found{Reward(kCopper, 5), Reward(106001, 2), Reward(kGold, 8), Reward(kCopper, 4)};
    auto* window = Open<RewardWnd>(found);
    const auto isShown = [window](const char* part) { return window->gameObject()->Find(part)->ActiveInHierarchy(); };
    EXPECT_EQ(TextOf(window, "GoldText"), "x 9");
    EXPECT_TRUE(isShown("Gold") && !isShown("Exp"));
    const engine::Node* things = window->gameObject()->Find("ItemGrid");
    ASSERT_EQ(things->ChildCount(), 2u) << "gold is shown like a thing";
    EXPECT_EQ(TextOf(things->Child(0), "Text_Num") + " " + TextOf(things->Child(1), "Text_Num"), "2 8");
    Open<RewardWnd>(RewardWnd::Received{Reward(kCopper, 1)});  // copper alone also counts as found
    EXPECT_TRUE(isShown("Gold") && !isShown("NoItem") && !isShown("ItemGrid"));
    const auto height = [window] {
        Frame();
        return window->gameObject()->Find("Values")->Position().y;
    };
    const float before = height();
    Open<RewardWnd>(RewardWnd::Received(7, Reward(106001, 1)));  // more than there is room for
    Open<RewardWnd>(RewardWnd::Received{Reward(kCopper, 1)});
    EXPECT_EQ(height(), before) << "a long row of things leaves no gap behind";
    Open<RewardWnd>(RewardWnd::Received{Reward(kExperience, 1)});
    EXPECT_TRUE(isShown("Exp") && !isShown("Gold"));
    EXPECT_EQ(TextOf(window, "ExpText"), "x 1");
    Open<RewardWnd>(RewardWnd::Received{});  // shown again: the earlier rewards are gone
    EXPECT_FALSE(window->gameObject()->Find("Gold")->ActiveSelf());
    EXPECT_TRUE(window->gameObject()->Find("NoItem")->ActiveSelf());
    for (int second = 0; second < 11; ++second) Frame(1);
    EXPECT_FALSE(window->IsVisible());
    Open<RewardWnd>(found);
    Click(window->gameObject()->Find("Button_Mid"));
    EXPECT_FALSE(window->IsVisible());
}

}  // namespace

}  // namespace VurHotfixRunTime
