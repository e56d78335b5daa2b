#include "clock/HeartBeatController.h"
#include "engine/ui/RecyclingList.h"
#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/Items.h"
#include "features/modes/tower/ChooseReFollowWnd.h"
#include "features/modes/tower/LingLongTowerWnd.h"
#include "features/modes/tower/TowerController.h"
#include "features/modes/tower/TowerFinishWnd.h"
#include "features/modes/tower/TowerTeam.h"
#include "features/modes/tower/TowerWnd_ChallengeLayer.h"
#include "features/modes/tower/TowerWnd_ChooseThree.h"
#include "features/modes/tower/Tower_Follow.h"
#include "protocol/DailyTowerCommands.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr int64_t kAsh = 101, kHe = 102, kLin = 103;  // followers

class Towers : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(30, [](auto& character) {
            character.Name = "阿甲";
            character.GuideFlag = -1;  // no guide covers the windows
        });
        Say<L2C_RetinueListInfoCommand>([](auto& reply) {
            reply.RetinueList = {Follower(kAsh, 2001), Follower(kHe, 2002, 5), Follower(kLin, 2003)};
            reply.RetinueList[1]->UnitAttr = std::make_shared<Msg::UnitAttr>();
            reply.RetinueList[1]->UnitAttr->Pressure = 30;
        });
    }
    // Tells of a tower that was climbed so far today, and once up to the best layer.
    static void Begin(int climbed, int best, bool mayBeginAnew = false) {
        Say<L2C_DailyTowerInfoCommand>([=](auto& info) {
            info.CurLayer = climbed;
            info.HisLayer = best;
            info.CanReset = mayBeginAnew;
            info.SkillFlag = true;
            info.ResetTime = HeartBeatController::MSecond() + 3 * kHour + 40 * kMinute + 30 * kSecond;
            info.UpdateTime = std::numeric_limits<int64_t>::max();
            info.DisplayList = {kAsh, 0, 0, 0};
            auto& monster = Records::Add(info.Mstate);
            monster.Id = 3101;
            monster.Hp = 50;
            monster.Lv = 5;
        });
    }
    static void Climb(int climbed, int best) {
        Say<L2C_DailyTowerUpdateStateCommand>([=](auto& push) {
            push.CurLayer = climbed;
            push.HisLayer = best;
        });
        for (int frame = 0; frame < 3; ++frame) Frame();
    }
    static engine::Node* OpenTower() {
        engine::Node* tower = Open<LingLongTowerWnd>()->gameObject();
        for (int frame = 0; frame < 5; ++frame) Frame();
        return tower;
    }
    template <class Page>
    static engine::Node* PageOf() {
        const auto* tower = Game::WindowsMgr().FindWindow<LingLongTowerWnd>();
        return tower->GetChildWindow<LingLongTowerWnd_MapInfo>()->GetChildWindow<Page>()->gameObject();
    }
    // Returns what is seen of each layer in the list, from the top.
    static std::vector<std::string> Layers(engine::Node* tower) {
        std::vector<std::string> layers;
        auto* list = tower->Find("MapView")->Get<engine::RecyclingList>();
        for (int place = 0; engine::Node* cell = place < 6 ? list->CellAt(place) : nullptr; ++place) {
            layers.push_back(TextOf(cell, "NumText") + " " +
                             Marks(cell, {"Fight", "Boss", "Boons", "Clear", "Chest", "ChestOpen", "Select"}));
        }
        return layers;
    }
};

TEST_F(Towers, ShowTheNextLayerAfterEachVictory) {
    Connect();
    Begin(4, 6);
    engine::Node* tower = OpenTower();
    EXPECT_THAT(Layers(tower),
                ElementsAre("6 Fight", "5 Boss Chest Select", "4 Clear", "3 Clear", "2 Clear", "1 Clear"));
    engine::Node* page = PageOf<TowerWnd_ChallengeLayer>();
    EXPECT_THAT(Texts(page),
                ElementsAre("玲珑塔 第5层", "历史最高：第6层", "3小时40分", "提灯将", "Lv5", "通关奖励", "1250", "400",
                            "登塔阵容", "1", "建议战力", "2250", "队伍战力", "100", "重置", "快速挑战4层", "挑战"));
    EXPECT_EQ(page->Find("Monster")->Child(0)->Find<engine::Image>("Hp")->FillAmount(), 0.5f);
    EXPECT_TRUE(IsGrey(page->Find("Button_Recover")));
    Climb(5, 7);
    EXPECT_THAT(Layers(tower),
                ElementsAre("6 Fight Select", "5 Boss ChestOpen", "4 Clear", "3 Clear", "2 Clear", "1 Clear"));
    EXPECT_THAT(Texts(page),
                ElementsAre("玲珑塔 第6层", "历史最高：第7层", "3小时40分", "提灯将", "Lv5", "通关奖励", "1400", "460",
                            "登塔阵容", "1", "建议战力", "1950", "队伍战力", "100", "重置", "快速挑战5层", "挑战"));
    Say<L2C_DailyTowerBoxCommand>([](auto& reply) { reply.BoxSate = 5; });
    EXPECT_EQ(Layers(tower)[1], "5 Clear");
}

TEST_F(Towers, AreClimbedAgainWithoutAFightOnceADay) {
    Connect();
    Begin(5, 7);
    OpenTower();
    engine::Node* page = PageOf<TowerWnd_ChallengeLayer>();
    Click(page->Find("FastFightTips"));
    engine::Node* list = page->Find("TowerRewardTipsWnd");
    engine::Node* row = list->Find("RewardView")->Get<engine::RecyclingList>()->CellAt(1);
    EXPECT_THAT(Texts(row), ElementsAre("玲珑塔 第2层", "640", "180"));
    EXPECT_EQ(Marks(page, {"TowerRewardTipsWnd", "Monster"}), "TowerRewardTipsWnd");
    Click(list->Find("CloseRewards"));
    EXPECT_EQ(Marks(page, {"TowerRewardTipsWnd", "Monster"}), "Monster");

    Click(page->Find("Button_Fast"));
    EXPECT_THAT(SayYes(), HasSubstr("第5层"));
    EXPECT_TRUE(Asked<C2L_DailyTowerPlayCommand>().IsQuick);
    EXPECT_TRUE(page->Find("Quick")->ActiveSelf());
    Say<L2C_DailyTowerPlayCommand>([](auto& reply) {
        reply.IsQuick = reply.HadFast = true;
        reply.Oitem = {Reward(101001)};
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    for (int frame = 0; frame < 3; ++frame) Frame();
    EXPECT_FALSE(page->Find("Quick")->ActiveSelf());
}

TEST_F(Towers, AreFoughtByThoseWhoStand) {
    Connect();
    Begin(4, 6);
    OpenTower();
    engine::Node* page = PageOf<TowerWnd_ChallengeLayer>();
    const auto wound = [](int64_t id, int health, Msg::DailyTowerType type) {
        Say<L2C_DailyTowerUpdateCommand>([&](auto& push) {
            push.Type = type;
            auto& state = Records::Add(push.State);
            state.Id = id;
            state.Hp = health;
            state.Dead = health == 0;
            auto& monster = Records::Add(push.Mstate);
            monster.Id = 3101;
            monster.Hp = 20;
        });
        Frame();
    };
    engine::Node* member = page->Find("UnitView")->Child(0);
    wound(kAsh, 60, Msg::DailyTowerType::UpdateStateAll);
    EXPECT_FLOAT_EQ(member->Find("State")->Find<engine::Image>("Hp")->FillAmount(), 0.6f);
    wound(kAsh, 60, Msg::DailyTowerType::UpdateStateMonster);
    EXPECT_FLOAT_EQ(page->Find("Monster")->Child(0)->Find<engine::Image>("Hp")->FillAmount(), 0.2f);
    const auto fight = [page] {
        Click(page->Find("Button_Fight"));
        auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();  // there are free places
        if (box && box->IsVisible()) box->OnCancel();
    };
    fight();
    EXPECT_FALSE(Asked<C2L_DailyTowerPlayCommand>().IsQuick);
    Say<L2C_DailyTowerPlayCommand>();
    wound(kAsh, 0, Msg::DailyTowerType::UpdateStateAll);
    EXPECT_TRUE(member->Find("Dead")->ActiveSelf());
    fight();
    EXPECT_THAT(Tips(), ElementsAre("没有可以出战的队员！"));
    Click(page->Find("UnitView"));
    EXPECT_TRUE(Shown<Tower_Follow>());
}

TEST_F(Towers, EndAtTheTop) {
    Begin(0, 0);
    OpenTower();
    EXPECT_FALSE(PageOf<TowerWnd_ChallengeLayer>()->Find("Quick")->ActiveSelf()) << "nothing was ever climbed";
    Climb(TowerController::Height(), TowerController::Height());
    EXPECT_EQ(Marks(PageOf<TowerWnd_ChallengeLayer>(), {"TowerFinish", "Button_Fight"}), "TowerFinish");
}

TEST_F(Towers, ShowTheTeamThatClimbsThem) {
    Begin(5, 7);
    OpenTower();
    engine::Node* page = PageOf<TowerWnd_ChallengeLayer>();
    Say<L2C_DailyTowerDisplaySetCommand>([](auto& reply) { reply.DisplayList = {kHe, kAsh, kLin, 1}; });
    EXPECT_THAT(Texts(page->Find("UnitView")), ElementsAre("5", "1", "1", "30"));
    EXPECT_EQ(TextOf(page, "NowFightTips"), "700");
}

// In other modes, the player always fights himself.
TEST_F(Towers, CanBeLeftToTheFollowers) {
    Connect();
    Say<L2C_DailyTowerInfoCommand>([](auto& info) { info.DisplayList = {1, kAsh, 0, 0}; });
    engine::Node* window = Open<Tower_Follow>()->gameObject();
    Click(window->Find("RolePart")->Children().back()->Find("RemoveBtn"));
    Click(window->Find("Button_Sure"));
    EXPECT_THAT(Asked<C2L_DailyTowerDisplaySetCommand>().DisplayList, ElementsAre(kAsh, 0, 0, 0));
}

TEST_F(Towers, OfferBoonsToTheTeam) {
    Connect();
    Begin(7, 7);
    OpenTower();
    engine::Node* page = PageOf<TowerWnd_ChooseThree>();
    Asked<C2L_DailyTowerRandomCommand>();
    engine::Node* cards = page->Find("ChooseContent");
    EXPECT_THAT(Texts(cards), ElementsAre()) << "the offer is still to come";
    Say<L2C_DailyTowerRandomCommand>([](auto& offer) { offer.BaseId = {1, 2, 4}; });
    EXPECT_EQ(TextOf(page, "Title"), "玲珑塔 第8层");
    EXPECT_THAT(Texts(cards), ElementsAre("磨刀石", "本轮所有技能伤害提高20%。", "本轮技能增益：0/1", "选择", "热汤",
                                          "全队恢复40%生命。", "选择", "还魂灯", "复活一名阵亡的随从。", "选择"));
    EXPECT_EQ(Pictures(cards->Child(0), "Icon"), "tower_boon_skill");
    EXPECT_EQ(TextOf(page->Find("Time"), "Text"), "3小时40分");
    engine::Node* member = page->Find("FollowView")->Get<engine::RecyclingList>()->CellAt(1);
    const auto health = [member] { return member->Find("State")->Find<engine::Image>("Hp")->FillAmount(); };
    EXPECT_EQ(health(), 1);

    const auto choose = [cards](size_t card) { Click(cards->Child(card)->Find("Button_select")); };
    choose(2);
    EXPECT_THAT(Tips(), ElementsAre("没有需要复活的随从！"));
    choose(0);
    EXPECT_EQ(Asked<C2L_DailyTowerRandomUseCommand>().Idx, 0);
    Say<L2C_DailyTowerRandomUseCommand>();
    EXPECT_THAT(Tips(), ElementsAre("技能增益已生效！"));
    choose(1);
    EXPECT_EQ(Asked<C2L_DailyTowerRandomUseCommand>().Idx, 1);
    Say<L2C_DailyTowerUpdateCommand>([](auto& push) {  // the skills' boon was taken, too
        push.Type = Msg::DailyTowerType::UpdateStateAll;
        for (const int64_t id : {kAsh, kHe, kLin}) {
            auto& state = Records::Add(push.State);
            state.Id = id;
            state.Hp = 80;
            state.Dead = id == kLin;
        }
    });
    EXPECT_EQ(health(), 0.8f);
    Say<L2C_DailyTowerRandomUseCommand>();
    EXPECT_THAT(Tips(), ElementsAre("全队生命已恢复！"));
    choose(0);
    EXPECT_THAT(Tips(), ElementsAre("本轮已选择过技能增益！"));
    choose(2);
    const auto* fallen = Game::WindowsMgr().FindWindow<ChooseReFollowWnd>();
    ASSERT_TRUE(fallen && Until([&] { return fallen->IsVisible(); }));
    EXPECT_THAT(Texts(fallen->gameObject()->Find("UnitView")), ElementsAre("柳算盘"));
    Game::WindowsMgr().CloseWindow<ChooseReFollowWnd>();

    Climb(8, 8);
    EXPECT_FALSE(page->ActiveInHierarchy());
    EXPECT_EQ(TextOf(PageOf<TowerWnd_ChallengeLayer>(), "Title"), "玲珑塔 第9层");
}

TEST_F(Towers, BeginAnewWhenThePlayerWishes) {
    Connect();
    Begin(4, 6, true);
    engine::Node* tower = OpenTower();
    EXPECT_FALSE(IsGrey(tower->Find("Button_Recover")));
    Click(tower->Find("Button_Recover"));
    SayYes();
    Asked<C2L_DailyTowerResetCommand>();
    Say<L2C_DailyTowerResetCommand>();
    Asked<C2L_DailyTowerInfoCommand>();
    Begin(0, 6);
    for (int frame = 0; frame < 3; ++frame) Frame();
    EXPECT_EQ(TextOf(PageOf<TowerWnd_ChallengeLayer>(), "Title"), "玲珑塔 第1层");
}

TEST_F(Towers, OpenAChestOnce) {
    Connect();
    Begin(5, 5);
    const auto open = [](int layer) {
        auto* window = OpenWindow("ChestRewardWnd", layer);
        EXPECT_TRUE(Until([&] { return window->IsVisible(); }));
        ComeToRest();
        return window;
    };
    auto* chest = open(10);
    EXPECT_THAT(Texts(chest->gameObject()), ElementsAre("宝箱奖励", "20", "通关第10层后可领取"));
    chest->Close();
    open(5);
    EXPECT_THAT(Texts(chest->gameObject()), ElementsAre("宝箱奖励", "15", "领取"));
    Click(chest->gameObject()->Find("Button_Mid"));
    EXPECT_EQ(Asked<C2L_DailyTowerBoxCommand>().BoxSate, 5);
    EXPECT_FALSE(chest->IsVisible());
    Say<L2C_DailyTowerBoxCommand>([](auto& reply) {
        reply.BoxSate = 5;
        reply.Oitem = {Reward(101001)};
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    open(5);
    EXPECT_THAT(Texts(chest->gameObject()), ElementsAre("宝箱奖励", "15", "已领取"));
}

TEST_F(Towers, LeaveTheirMarksOnTheTeam) {
    Say<L2C_DailyTowerInfoCommand>([](auto& info) {
        auto& state = *info.State.emplace_back(std::make_shared<Msg::TowerGameSate>());
        state.Id = kAsh;
        state.Hp = 80;
        state.Pressure = 25;
        auto& fallen = *info.State.emplace_back(std::make_shared<Msg::TowerGameSate>());
        fallen.Id = kLin;
        fallen.Dead = 1;
    });
    const LineUpState hurt = TowerState(kAsh), sound = TowerState(kHe);
    EXPECT_FLOAT_EQ(hurt.hp, 0.8f);
    EXPECT_FLOAT_EQ(hurt.pressure, 0.25f);
    EXPECT_FLOAT_EQ(sound.hp, 1);
    EXPECT_FLOAT_EQ(sound.pressure, 0.3f);
    EXPECT_TRUE(TowerState(kLin).isFallen);
    EXPECT_FALSE(sound.isFallen);
}

TEST_F(Towers, GiveBackTheFollowerWhomThePlayerChooses) {
    Connect();
    const auto* window = Open<ChooseReFollowWnd>(2, std::vector{kAsh, kHe});
    engine::Node* cells = window->gameObject()->Find("UnitView")->Find("Content");
    EXPECT_THAT(Texts(cells), ElementsAre("阿灰", "贺老三"));
    EXPECT_TRUE(IsGrey(cells->Child(0)->Find("UnitIcon")));
    EXPECT_EQ(Pictures(cells->Child(0), "UnitIcon"), "-bust_2001");
    Click(cells->Child(1));
    EXPECT_THAT(SayYes(), HasSubstr("贺老三"));
    const auto request = Asked<C2L_DailyTowerRandomUseCommand>();
    EXPECT_EQ(std::pair(request.Idx, request.Id), std::pair(2, kHe));
    Say<L2C_DailyTowerRandomUseCommand>();
    EXPECT_THAT(Tips(), ElementsAre(HasSubstr("贺老三")));
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(Towers, TellHowAFightEnded) {
    using Shown = std::vector<std::string>;
    for (const auto& [isWon, words] :
         {std::pair(true, Shown{"挑战成功", "挑战成功！当前第4层，历史最高第6层", "阿甲", "阿灰", "柳算盘", "通关奖励",
                                "20", "返回城镇"}),
          {false, {"挑战失败", "挑战失败！当前第4层，历史最高第6层", "阿甲", "阿灰", "柳算盘", "返回城镇"}}}) {
        const auto settlement = std::make_shared<Msg::L2C_DailyTowerSettle>();
        settlement->IsWin = isWon;
        settlement->CurLevel = 4;
        settlement->HostoryMaxLevel = 6;
        settlement->Oitem = {Reward(101001, 20)};
        for (const int role : {1010, 2001, 2003}) {
            auto& member = *settlement->Info.emplace_back(std::make_shared<Msg::TowerSettleInfo>());
            member.RoleId = role;
            member.CurrentHp = member.MaxPressure = 100;
            member.MaxHp = 200;
            member.CurPressure = 25;
        }
        engine::Node* window = Open<TowerFinishWnd>(settlement)->gameObject();
        EXPECT_EQ(Texts(window), words);
        std::vector<std::string> frames;
        for (const auto& row : window->Find("PlayerContent")->Children())
            if (row->ActiveSelf()) frames.push_back(Pictures(row.get(), "HeadIcon") + " " + Pictures(row.get(), "Bg"));
        EXPECT_THAT(frames, ElementsAre("head_1010 headkuang2", "head_2001 head_frame_2", "head_2003 head_frame_3"));
        EXPECT_EQ(window->Find("PlayerContent")->Child(0)->Find<engine::Slider>("pressure")->Value(), 0.25f);
        EXPECT_EQ(window->Find("PlayerContent")->Child(0)->Find<engine::Slider>("Blood")->Value(), 0.5f);
        Game::WindowsMgr().CloseWindow<TowerFinishWnd>();
    }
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
    EXPECT_THAT(fallen, ElementsAre(false, true));
}

TEST_F(Towers, TellWhenTheyBeginAnew) {
    EXPECT_EQ(TimeToReset(2 * 86'400 + 3 * 3600 + 10 * 60 + 5), "2天3小时10分");
    EXPECT_EQ(TimeToReset(3 * 3600 + 10 * 60 + 5), "3小时10分");
    EXPECT_EQ(TimeToReset(10 * 60 + 5), "10分5秒");
}

}  // namespace

}  // namespace VurHotfixRunTime
