#include "engine/ui/Controls.h"
#include "features/Bags.h"
#include "features/Followers.h"
#include "features/followers/RetinueController.h"
#include "features/followers/growth/CharacterPreview.h"
#include "features/followers/growth/FollowExpWnd.h"
#include "features/followers/growth/FollowWnd_Attri.h"
#include "features/followers/growth/FollowWnd_Character.h"
#include "features/followers/growth/FollowWnd_Skill.h"
#include "features/followers/growth/FollowWnd_Star.h"
#include "features/followers/growth/Growth.h"
#include "features/followers/growth/StarUpWnd_Follow.h"
#include "features/followers/growth/Tips_FollowResInfo.h"
#include "features/shops/BuyingTipsWnd.h"
#include "framework/Records.h"
#include "protocol/TaskCommands.h"
#include "protocol/Units.h"
#include "support/Seen.h"
#include "tables/catalogue/Followers.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

namespace {

using Msg::RListType;
using testing::ElementsAre;

// Ids of the sample tables.
constexpr int kAsh = 2001, kHe = 2002, kFirstBook = 104001, kSecondBook = 104002, kLamp = 104201;
constexpr int64_t kRId = 101;

class FollowerGrowth : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Say<L2C_RspTaskListCommand>();
        Enter(10, [](auto& character) { character.GuideFlag = -1; });
        Connect();
    }
    static void Have(const std::function<void(Msg::RetinueData&)>& fill) {
        auto follower = Follower(kRId, kAsh, 5);
        follower->LvLimit = 60;
        for (const int id : {200101, 200102, 200103}) {
            Msg::SkillData& skill = Records::Add(follower->SkillInfo);
            skill.SkillId = id;
            skill.Level = 1;
        }
        fill(*follower);
        Say<L2C_RetinueListInfoCommand>([&](auto& reply) { reply.RetinueList = {follower}; });
    }
    static void Tell(RListType kind, const std::function<void(Msg::L2C_RetinueListUpdate&)>& fill) {
        Say<L2C_RetinueListUpdateCommand>([&](auto& update) {
            update.RId = kRId;
            update.Rltype = kind;
            fill(update);
        });
    }
    static void Trait(Msg::RetinueData& follower, int place, int id, int isLock = 0, int isLimit = 0) {
        Msg::RetinueCharacter& trait = Records::Add(follower.Character);
        trait.Idx = place;
        trait.Cid = id;
        trait.IsLock = isLock;
        trait.IsLimit = isLimit;
    }
    // Gives the follower an inborn trait, a good one, and one that sleeps.
    static void HaveTraits() {
        Have([](auto& follower) {
            Trait(follower, 0, 1, 0, 1);
            Trait(follower, 1, 11);
            Trait(follower, 2, 0);
        });
    }
    // Returns what marks a trait's place.
    static std::string TraitMarks(engine::Node* place) {
        return Marks(place, {"Good", "Bad", "LockItem", "Lock", "Unlock", "CharacterLock", "Jiantou", "Select"});
    }
};

TEST_F(FollowerGrowth, OneBookAfterTheOtherIsReadWhileTheButtonIsHeld) {
    Have([](auto&) {});
    Whole(BagTag::Box, 10, {Slot(0, Piece(kFirstBook)), Slot(1, Piece(kSecondBook), 5)});
    const auto* page = Open<FollowWnd_Attri>();
    Press(page->gameObject()->Find("LevelUpBtn"));
    EXPECT_EQ(Asked<C2L_RetinueLvUpCommand>().ItemId, kFirstBook);
    const auto answer = [](int level) {
        Tell(RListType::UpdateLv, [level](auto& update) { update.Level = static_cast<uint32_t>(level); });
    };
    Update({Slot(0)});
    answer(6);
    EXPECT_EQ(TextOf(page, "LvlText"), "6");
    for (int step = 0; step < 2; ++step) Frame(0.21f);
    const auto next = Asked<C2L_RetinueLvUpCommand>();
    EXPECT_EQ(next.ItemId, kSecondBook);
    EXPECT_EQ(next.Num, 1);
    EXPECT_EQ(Pictures(page->gameObject()->Find("ExpItems")),
              "cell_empty -follower_book_1 cell_empty follower_book_2 selected cell_empty -follower_book_3 cell_empty -"
              "follower_book_4");
    EXPECT_EQ(Reads(page->gameObject()->Find("ExpItems")), "5");
    answer(10);
    engine::Input::Release();
    Tips();
    Click(page->gameObject()->Find("LevelUpBtn"));
    EXPECT_THAT(Tips(), ElementsAre("随从等级不能超过角色等级！"));
}

TEST_F(FollowerGrowth, NoMoreBooksAreReadAtOnceThanLeadToTheMastersLevel) {
    const auto almost = [](auto& data) {
        data.Level = 9;
        data.Exp = RetinueAttributeBaseManager::instance().Find(kAsh, 9)->Exp - 1;
    };
    Have(almost);
    Whole(BagTag::Box, 10, {Slot(0, Piece(kFirstBook), 50)});
    Press(Open<FollowWnd_Attri>()->gameObject()->Find("LevelUpBtn"));
    for (int step = 0; step < 15; ++step) {  // held so long, the button would otherwise feed two books at once
        EXPECT_EQ(Asked<C2L_RetinueLvUpCommand>().Num, 1);
        Tell(RListType::UpdateLv, almost);
        Frame(0.21f);
    }
    engine::Input::Release();
}

TEST_F(FollowerGrowth, ARefusedBookIsOfferedAgainToTheFingerThatStaysThere) {
    Have([](auto&) {});
    Whole(BagTag::Box, 10, {Slot(0, Piece(kFirstBook), 5)});
    Press(Open<FollowWnd_Attri>()->gameObject()->Find("LevelUpBtn"));
    Asked<C2L_RetinueLvUpCommand>();
    Say<L2C_RetinueListUpdateCommand>([](auto& update) { update.RetCode = 1; });
    for (int step = 0; step < 3; ++step) Frame(0.21f);
    EXPECT_THAT(Unread(), testing::IsEmpty()) << "after a pause";
    for (int step = 0; step < 3; ++step) Frame(0.21f);
    EXPECT_EQ(Asked<C2L_RetinueLvUpCommand>().Num, 1);
    engine::Input::Release();
}

// The button feeds two books at once after a while.
TEST_F(FollowerGrowth, WhatTheBooksTaughtIsTold) {
    Have([](auto&) {});
    Whole(BagTag::Box, 10, {Slot(0, Piece(kFirstBook), 50)});
    Press(Open<FollowWnd_Attri>()->gameObject()->Find("LevelUpBtn"));
    int read = 1;
    for (int step = 0; read == 1 && step < 30; ++step) {
        read = Asked<C2L_RetinueLvUpCommand>().Num;
        Tips();
        Tell(RListType::UpdateLv, [](auto& update) { update.Level = 5; });
        Frame(0.21f);
    }
    engine::Input::Release();
    EXPECT_THAT(Tips(), ElementsAre("经验+200"));
}

TEST_F(FollowerGrowth, ThePageOfAttributesShowsHowFarTheFollowerIs) {
    Enter(60, [](auto& character) { character.GuideFlag = -1; });
    Have([](auto& follower) {
        follower.Level = follower.LvLimit = 40;
        follower.UnitAttr = std::make_shared<Msg::UnitAttr>();
        follower.UnitAttr->Hp = 80;
        follower.UnitAttr->MaxHp = 144;
        follower.UnitAttr->Pressure = 34;
    });
    engine::Node* page = Open<FollowWnd_Attri>()->gameObject();
    EXPECT_EQ(Reads(page),
              "生命 80/144 压力 34/"
              "100 攻击 0-0 防御 0 速度 0 精准 0 暴击 0% 暴击抗性 0% 闪避 0 穿透 0 抗性 等级 40 已满级 升级（可按住）");
    Click(page->Find("ResInfo"));
    const auto* resistances = Game::WindowsMgr().FindWindow<Tips_FollowResInfo>();
    ASSERT_TRUE(resistances && Until([&] { return resistances->IsVisible(); }));
    ComeToRest();
    Click(resistances->gameObject()->Find("Close"));
    EXPECT_FALSE(resistances->IsVisible());
    EXPECT_EQ(Pictures(page->Find("SkillView")),
              "skillbox_lv1 skill_thrust skillbox_lv1 skill_trap skillbox_lv1 skill_banner button_blue");
    EXPECT_FLOAT_EQ(page->Find("Exp")->Get<engine::Slider>()->Value(), 1);
    Click(page->Find("SkillView")->Find("Content")->Child(1));
    WindowBase* tip = Game::WindowsMgr().FindWindowByName("Tips_FightSkillWnd");
    ASSERT_TRUE(tip && Until([&] { return tip->IsVisible(); }));
    EXPECT_THAT(Reads(tip->gameObject()), testing::HasSubstr("绊马索"));
    tip->Close();
    Tell(RListType::UpdateRetinueData, [](auto& update) {
        auto follower =
            std::make_shared<Msg::RetinueData>(*Game::Get<RetinueController>().GetRetinueInfo(kRId)->mRetinueData);
        Records::Change(follower->SkillInfo, &Msg::SkillData::SkillId, 200102, [](auto& skill) {
            skill.OldSkillId = skill.SkillId;
            skill.SkillId = 200203;
        });
        update.RData = {follower};
    });
    EXPECT_EQ(Pictures(page->Find("SkillView"), "SkillIcon"), "skill_thrust skill_tea skill_banner")
        << "one was replaced";
    Tell(RListType::AddRetinue, [](auto& update) { update.RetinueData = Follower(102, kHe, 7); });
    Game::Get<RetinueController>().SetShowRetinue(kHe);
    Frame();
    EXPECT_EQ(TextOf(page, "LvlText"), "7") << "another follower";
}

TEST_F(FollowerGrowth, AFollowerLearnsNothingBeyondHisHighestLevel) {
    Enter(60, [](auto& character) { character.GuideFlag = -1; });
    Have([](auto& follower) { follower.Level = follower.LvLimit = 40; });
    engine::Node* page = Open<FollowWnd_Attri>()->gameObject();
    Click(page->Find("LevelUpBtn"));
    EXPECT_THAT(Tips(), ElementsAre("已达到等级上限！"));
    Say<L2C_RetinueBreachCommand>([](auto& reply) {
        reply.RId = kRId;
        reply.LvLimit = 41;
    });
    Frame();
    EXPECT_EQ(Reads(page->Find("ExpTips")), "等级 40 0/64040");
    Tips();
    Click(page->Find("LevelUpBtn"));  // the player has no books
    const auto* offer = Game::WindowsMgr().FindWindow<BuyingTipsWnd>();
    ASSERT_TRUE(offer && offer->IsVisible());
    EXPECT_EQ(Reads(offer->gameObject()), "补充 0/7 是否购买7个守钟人兵谱？ 花费 840 购买");
}

TEST_F(FollowerGrowth, TheBooksAreListedAsLongAsThereAreAny) {
    Have([](auto&) {});
    Whole(BagTag::Box, 10, {Slot(0, Piece(kSecondBook), 2), Slot(1, Piece(kFirstBook))});
    engine::Node* window = Open<FollowExpWnd>(Game::Get<RetinueController>().GetRetinueInfo(kAsh))->gameObject();
    EXPECT_EQ(Reads(window), "学习 点一本兵谱，随从就会读完它 粗制兵谱 2 手抄兵谱");
    Click(window->Find("Content")->Child(1));
    const auto read = Asked<C2L_RetinueLvUpCommand>();
    EXPECT_EQ(read.RId, kRId);
    EXPECT_EQ(read.ItemId, kSecondBook);
    EXPECT_EQ(read.Num, 1);
    Update({Slot(0, Piece(kSecondBook)), Slot(1)});
    Frame();
    EXPECT_EQ(Reads(window), "学习 点一本兵谱，随从就会读完它 手抄兵谱");
    Update({Slot(0)});
    Frame();
    EXPECT_EQ(Reads(window), "学习 点一本兵谱，随从就会读完它 没有兵谱了。");
    Tell(RListType::UpdateLv, [](auto& update) { update.Level = 79; });
    EXPECT_TRUE(window->ActiveInHierarchy());
    Tell(RListType::UpdateLv, [](auto& update) { update.Level = 80; });
    EXPECT_FALSE(window->ActiveInHierarchy()) << "nothing is left to learn";
}

TEST_F(FollowerGrowth, AStarsPageShowsTheWayToTheNext) {
    constexpr int kCopper = 101001, kToken = 132002;
    Have([](auto& follower) {
        follower.RetinueId = kHe;
        follower.Star = 3;
    });
    Own(kCopper, 9000);
    engine::Node* page = Open<FollowWnd_Star>()->gameObject();
    EXPECT_EQ(Reads(page),
              "贺老三 1 1/2 星级属性 生命 186 +64 攻击 18-24 +7-8 防御 12 +3 升星材料 贺老三的信物 <color=#E37C6B>0</"
              "color>/20 铜币 9000/4000 升星");
    EXPECT_EQ(Pictures(page->Find("StarPart")), "star");
    // Tells how far each line of the constellation is drawn, and what stands beside it.
    const auto sky = [page] {
        std::string all;
        for (const auto& line : page->Find("StarExp")->Children())
            all += std::to_string(static_cast<int>(line->Get<engine::Image>()->FillAmount() * 100)) + " ";
        return all + Marks(page, {"E_sx_tou", "StarExpLine"}) + " " + Marks(page->Find("AttriView"), {"Arrow"});
    };
    EXPECT_EQ(sky(), "50 0 0 0 0 0 E_sx_tou StarExpLine Arrow");
    EXPECT_EQ(Pictures(page->Find("Cost")), "section follower_token_2 copper_coin -button_gold");
    Click(page->Find("Button_Sure"));
    EXPECT_THAT(Tips(), ElementsAre("升星材料不足！"));
    Own(kToken, 20);
    Frame();
    EXPECT_EQ(Reads(page->Find("Cost")), "升星材料 贺老三的信物 20/20 铜币 9000/4000 升星");
    EXPECT_EQ(Pictures(page->Find("Cost")), "section follower_token_2 copper_coin button_gold");
    Click(page->Find("Button_Sure"));
    EXPECT_EQ(Asked<C2L_RetinueStarUpCommand>().RId, kRId);
    Tell(RListType::UpdateStar, [](auto& update) { update.Star = 4; });
    EXPECT_GT(page->Find("EffectRoot")->ChildCount(), 0u) << "the star comes out of a burst of light";
    Frame(1);
    const auto* notice = Game::WindowsMgr().FindWindow<StarUpWnd_Follow>();
    ASSERT_TRUE(notice && Until([&] { return notice->IsVisible(); }));
    EXPECT_EQ(Reads(notice->gameObject()), "升星成功 5 生命 186 250 攻击 18-24 25-32 防御 12 15");
    EXPECT_EQ(Pictures(notice->gameObject()->Find("StarPart")), "star star");
    EXPECT_EQ(Reads(page),
              "贺老三 2 0/2 星级属性 生命 250 +74 攻击 25-32 +5-10 防御 15 +6 升星材料 贺老三的信物 <color=#E37C6B>20</"
              "color>/25 铜币 9000/5000 升星");
    EXPECT_EQ(Pictures(page->Find("StarPart")), "star star");
    EXPECT_EQ(sky(), "100 0 0 0 0 0 StarExpLine Arrow");
    for (int frame = 0; frame < 25; ++frame) Frame(0.1f);
    EXPECT_FALSE(notice->IsVisible()) << "it was read";
    Tell(RListType::AddRetinue, [](auto& update) {
        update.RetinueData = Follower(102, kAsh);
        update.RetinueData->Star = 9;
    });
    Game::Get<RetinueController>().SetShowRetinue(kAsh);
    Frame();
    EXPECT_EQ(Reads(page),
              "阿灰 4 1/2 星级属性 生命 680 +112 攻击 65-90 +12-14 防御 45 +4 升星材料 阿灰的信物 <color=#E37C6B>0</"
              "color>/50 铜币 <color=#E37C6B>9000</color>/10000 升星");
    EXPECT_EQ(sky(), "100 100 100 50 0 0 E_sx_tou StarExpLine Arrow");
}

// Other servers' tables may know fewer stars than a follower has.
TEST_F(FollowerGrowth, AStarThatTheTablesLackLeavesThePageEmpty) {
    Have([](auto& follower) { follower.Star = 1; });
    const auto* page = Open<FollowWnd_Star>();
    EXPECT_TRUE(Sees(page, "NameText"));
    Have([](auto& follower) { follower.Star = 99; });
    Game::Get<RetinueController>().SetShowRetinue(kAsh);
    Frame();
    EXPECT_EQ(Reads(page->gameObject()), "");
    EXPECT_THAT(log->lines, testing::Contains(testing::HasSubstr("RetinueStarBase")));
}

TEST_F(FollowerGrowth, ANewStarIsAnnounced) {
    Have([](auto& follower) { follower.Star = 1; });
    const auto* page = Open<FollowWnd_Star>();
    EXPECT_EQ(TextOf(page, "StarNum"), "1/2");
    EXPECT_EQ(TextOf(page->gameObject()->Find("AttriView"), "Next"), "+50");
    Tell(RListType::UpdateStar, [](auto& update) { update.Star = 2; });
    Frame(1);
    EXPECT_TRUE(Shown<StarUpWnd_Follow>());
    Tell(RListType::UpdateStar, [](auto& update) { update.Star = 3; });
    Frame(1);
    EXPECT_FALSE(Shown<StarUpWnd_Follow>()) << "that was half a star";
    Tell(RListType::UpdateStar, [](auto& update) { update.Star = 10; });
    EXPECT_FALSE(page->gameObject()->Find("StarNum")->ActiveInHierarchy()) << "no step is left";
    EXPECT_TRUE(page->gameObject()->Find("MaxStar")->ActiveInHierarchy());
    EXPECT_FALSE(page->gameObject()->Find("Cost")->ActiveInHierarchy());
}

TEST_F(FollowerGrowth, TheFirstFreeTraitIsChangedWhateverIsChosen) {
    Have([](auto& follower) {
        Trait(follower, 0, 1, 0, 1);
        Trait(follower, 1, 11, 1);
        Trait(follower, 2, 12);
    });
    Whole(BagTag::Box, 10, {Slot(0, Piece(kLamp), 5)});
    const auto* page = Open<FollowWnd_Character>();
    EXPECT_EQ(TextOf(page->gameObject()->Find("Cost"), "Num"), "5/2") << "one is locked";
    Click(page->gameObject()->Find("AwakeningBtn"));
    auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(question && question->IsVisible());
    question->OnConfirm();
    const auto change = Asked<C2L_RetinueCharacterChangeCommand>();
    EXPECT_EQ(change.RId, kRId);
    EXPECT_EQ(change.Idx, 2);
    EXPECT_TRUE(change.IsChange);

    Tell(RListType::UpdateCharacter, [](auto& update) { Records::Add(update.Character).Idx = 3; });
    EXPECT_EQ(TextOf(page->gameObject()->Find("AwakeningBtn"), "Text"), "觉醒") << "a new one waits";
    EXPECT_EQ(TextOf(page->gameObject()->Find("Cost"), "Num"), "5/1");
}

TEST_F(FollowerGrowth, EachTraitTellsWhatItIs) {
    HaveTraits();
    engine::Node* page = Open<FollowWnd_Character>()->gameObject();
    engine::Node *slots = page->Find("CharacterContent"), *column = page->Find("CharacterlAttri");
    EXPECT_EQ(Reads(slots), "急性子 天生 勇猛 待觉醒 3星解锁");
    std::vector<std::string> marks;
    for (const auto& slot : slots->Children()) marks.push_back(TraitMarks(slot.get()));
    EXPECT_THAT(marks, ElementsAre("Good Select", "Good LockItem Unlock", "", "CharacterLock"));
    EXPECT_EQ(Reads(column),
              "【急性子】 阿灰与生俱来的性子，速度提高5%。 速度 +5% 心灯 <color=#E37C6B>0</color>/1 觉醒");
    Click(slots->Child(1));
    EXPECT_EQ(Reads(column), "【勇猛】 见到敌人就往前冲。攻击提高6%。 攻击 +6% 心灯 <color=#E37C6B>0</color>/1 觉醒");
    Click(slots->Child(2));
    EXPECT_EQ(Reads(column), "??? 觉醒以后，才知道他是什么性子。 心灯 <color=#E37C6B>0</color>/1 觉醒");

    Tell(RListType::AddRetinue, [](auto& update) {
        update.RetinueData = Follower(102, kHe, 7);
        Trait(*update.RetinueData, 0, 2, 0, 1);
    });
    Game::Get<RetinueController>().SetShowRetinue(kHe);
    Frame();
    EXPECT_EQ(Reads(page->Find("Character")), "7 贺老三 全部性格 规则 心宽 天生 20级解锁 40级解锁 3星解锁");
    EXPECT_EQ(Pictures(page->Find("HeadIcon")), "head_frame_2 head_2002");
    EXPECT_EQ(Reads(column), "【心宽】 贺老三与生俱来的性子，生命提高8%。 生命 +8%");
}

TEST_F(FollowerGrowth, ATraitIsLockedAndChanged) {
    HaveTraits();
    engine::Node* page = Open<FollowWnd_Character>()->gameObject();
    engine::Node *slots = page->Find("CharacterContent"), *second = slots->Child(1);
    const auto change = [](int id, int isLock) {
        Tell(RListType::UpdateCharacter, [=](auto& update) {
            auto& trait = Records::Add(update.Character);
            trait.Idx = 1;
            trait.Cid = id;
            trait.IsLock = isLock;
        });
        Frame(5);  // the effect ends
        Frame();
    };
    // Touches the lock, and returns the question.
    const auto setLock = [&](bool isLocked) {
        Click(second->Find("LockItem"));
        const std::string question = SayYes();
        const auto asked = Asked<C2L_RetinueCharacterLockCommand>();
        EXPECT_EQ(asked.RId, kRId);
        EXPECT_EQ(std::pair(int{asked.Idx}, bool{asked.Lock}), std::pair(1, isLocked));
        change(11, isLocked);
        return question;
    };
    EXPECT_EQ(setLock(true), "锁定后更换性格时将保留该性格，确定锁定吗？");
    EXPECT_EQ(TraitMarks(second), "Good LockItem Lock");
    EXPECT_EQ(setLock(false), "确定解除该性格的锁定吗？");
    EXPECT_EQ(TraitMarks(second), "Good LockItem Unlock");

    // Another trait comes: a bad one.
    const auto colour = [&] { return second->Find("Text_Name")->Get<engine::Text>()->color; };
    const engine::Color good = colour();
    Click(second);
    change(31, 0);
    EXPECT_EQ(Reads(slots), "急性子 天生 胆小 待觉醒 3星解锁");
    EXPECT_EQ(TraitMarks(second), "Bad LockItem Unlock Select");
    EXPECT_GT(good.g, good.r) << "a good one's name is green, a bad one's red";
    EXPECT_GT(colour().r, colour().g);
    EXPECT_EQ(Reads(page->Find("CharacterlAttri")),
              "【胆小】 听见风声就往后躲。压力抗性降低5%。 压力抗性 -5% 心灯 <color=#E37C6B>0</color>/1 觉醒");
}

TEST_F(FollowerGrowth, AllTraitsAreListedTheGoodOnesFirst) {
    Have([](auto&) {});
    engine::Node* page = Open<FollowWnd_Character>()->gameObject();
    engine::Node* list = page->Find("Preview");
    const auto first = [&] {
        engine::Node* card = list->Find("Card1");
        return Reads(card) + " " + Marks(card, {"Good", "Bad"}) + " " + Pictures(list->Find("Tab"));
    };
    Click(page->Find("previewInfo"));
    EXPECT_EQ(first(), "【豁达】 暴击抗性 +6% Good tab_active tab_normal");
    EXPECT_EQ(TextOf(list, "PageText"), "1/1");
    Click(list->Find("Tab")->Child(1));
    EXPECT_EQ(first(), "【娇气】 生命 -5% Bad tab_normal tab_active");
    EXPECT_EQ(Reads(list->Find("ContentList")),
              "【娇气】 生命 -5% 【健忘】 暴击 -3% 【毛躁】 精准 -4% 【贪吃】 闪避 -4% 【懒散】 速度 "
              "-3% 【胆小】 压力抗性 -5%");
    Click(list->Find("Close"));
    EXPECT_FALSE(list->ActiveSelf());
    Click(page->Find("ResInfo"));
    EXPECT_THAT(Reads(page->Find("Message")), testing::HasSubstr("觉醒可以获得新的性格"));
    Click(page->Find("Message"));
    EXPECT_FALSE(page->Find("Message")->ActiveSelf());
    Click(page->Find("previewInfo"));
    EXPECT_EQ(first(), "【豁达】 暴击抗性 +6% Good tab_active tab_normal");
}

TEST_F(FollowerGrowth, ASleepingTraitCallsOnlyWhoCanWakeIt) {
    Have([](auto& follower) { Records::Add(follower.Character).Idx = 0; });
    const auto* page = Open<FollowWnd_Character>();
    const auto calls = [page] {
        return page->gameObject()->Find("CharacterContent")->Child(0)->Find("Jiantou")->ActiveSelf();
    };
    EXPECT_FALSE(calls());
    Whole(BagTag::Box, 10, {Slot(0, Piece(kLamp), 5)});
    Frame();
    EXPECT_TRUE(calls());
}

TEST_F(FollowerGrowth, ASkillIsTrainedUpToItsOwnersLevel) {
    Have([](auto& follower) {
        follower.SkillInfo[1]->Level = 5;
        follower.SkillInfo.back()->SkillId = 200104;
        follower.SkillInfo.back()->OldSkillId = 200103;  // skill 200103 has turned into 200104
    });
    const auto skills = SkillsOf(*Game::Get<RetinueController>().GetRetinueInfo(kAsh));
    ASSERT_EQ(skills.size(), 3u);
    EXPECT_EQ(skills.back()->SkillId, 200104);

    const auto* page = Open<FollowWnd_Skill>();
    engine::Node* cells = page->gameObject()->Find("Content");
    Click(cells->Child(1));
    Click(page->gameObject()->Find("Skilldetailed")->Find("Button"));
    EXPECT_THAT(Tips(), ElementsAre("随从等级不足！"));
    // An answer about the first skill comes while the page shows the second one.
    Say<L2C_RetinueSkillTrainingCommand>([](auto& reply) {
        reply.RId = kRId;
        reply.SkillId = 200101;
        reply.Level = 2;
    });
    EXPECT_EQ(TextOf(cells->Child(0), "Text_Level"), "Lv.2");
    EXPECT_EQ(TextOf(cells->Child(1), "Text_Level"), "Lv.5");
}

// The training's answer changes the list and the panel beside it; another follower's skills begin with the first.
TEST_F(FollowerGrowth, ThePanelShowsTheChosenSkill) {
    Have([](auto&) {});
    Tell(RListType::AddRetinue, [](auto& update) {
        update.RetinueData = Follower(102, kHe, 5);
        for (const int id : {200201, 200202, 200203}) {
            Msg::SkillData& skill = Records::Add(update.RetinueData->SkillInfo);
            skill.SkillId = id;
            skill.Level = 1;
        }
    });
    Game::Get<RetinueController>().SetShowRetinue(kAsh);
    engine::Node* page = Open<FollowWnd_Skill>()->gameObject();
    engine::Node *cells = page->Find("Content"), *panel = page->Find("Skilldetailed");
    EXPECT_EQ(Reads(cells), "Lv.1 急递枪 0/100 Lv.1 绊马索 0/100 Lv.1 报信 0/100");
    EXPECT_EQ(
        Reads(panel),
        "急递枪 Lv.1 0/100 对敌方单个目标造成110%的伤害。 下一级 对敌方单个目标造成113%的伤害。 铜币 <color=#E37C6B>0</"
        "color>/200 训练");
    Click(cells->Child(1));
    EXPECT_EQ(Reads(panel),
              "绊马索 Lv.1 0/"
              "100 对敌方单个目标造成70%的伤害；目标陷入【迟缓】：速度降低20%，持续3回合。 冷却：2回合 下一级 "
              "冷却：2回合 对敌方单个目标造成73%的伤害；目标陷入【迟缓】：速度降低20%，持续3回合。 铜币 <color=#E37C6B>"
              "0</color>/200 训练");
    std::vector<std::string> shown;
    Own(101001, 9000);
    for (const int level : {1, 2}) {
        Click(panel->Find("Button"));
        const auto asked = Asked<C2L_RetinueSkillTrainingCommand>();
        EXPECT_EQ(std::pair(asked.RId, asked.SkillId), std::pair(kRId, 200102));
        Say<L2C_RetinueSkillTrainingCommand>([&](auto& reply) {
            reply.RId = kRId;
            reply.SkillId = 200102;
            reply.Level = level;
            reply.Exp = level == 1 ? 2 : 0;
        });
        Frame();
        shown.push_back(TextOf(panel, "SkillLevel") + " " + Reads(panel->Find("SkillExp")) + " " + Tips().at(0));
    }
    EXPECT_THAT(shown, ElementsAre("Lv.1 2/100 操作成功！", "Lv.2 0/300 技能等级已更新！"));
    EXPECT_EQ(Reads(panel),
              "绊马索 Lv.2 0/"
              "300 对敌方单个目标造成73%的伤害；目标陷入【迟缓】：速度降低20%，持续3回合。 冷却：2回合 下一级 "
              "冷却：2回合 对敌方单个目标造成76%的伤害；目标陷入【迟缓】：速度降低20%，持续3回合。 铜币 9000/800 训练");
    EXPECT_EQ(Reads(cells), "Lv.1 急递枪 0/100 Lv.2 绊马索 0/300 Lv.1 报信 0/100");
    Game::Get<RetinueController>().SetShowRetinue(kHe);
    Frame();
    EXPECT_EQ(Reads(cells), "Lv.1 颠勺 0/100 Lv.1 锅盖挡 0/100 Lv.1 热汤 0/100");
    EXPECT_EQ(Reads(panel),
              "颠勺 Lv.1 0/100 对敌方单个目标造成90%的伤害。 下一级 对敌方单个目标造成93%的伤害。 铜币 9000/200 训练");
}

TEST_F(FollowerGrowth, BothHalvesOfTheAttackAreOneLineOfATrait) {
    const auto lines = [](const std::vector<std::pair<int, int>>& changes) {
        ::RetinueCharacterBase row;
        for (const auto& [type, num] : changes) {
            row.Attri.attribute.emplace_back().type = type;
            row.Attri.attribute.back().num = num;
        }
        std::string text;
        for (const TraitLine& line : TraitLines(row)) text += line.name + line.value + " ";
        return text;
    };
    EXPECT_EQ(lines({{2, 500}, {3, 800}, {5, 300}}), "攻击+8% 暴击+3% ");
    EXPECT_EQ(lines({{2, 600}}), "攻击+6% ");
    EXPECT_EQ(lines({{5, -50}, {6, 0}, {7, 1250}}), "暴击0% 速度+0% 精准+12% ");
}

TEST(CharacterPreview, ComesToRestAtTheNearestPage) {
    for (const auto& [x, page] :
         {std::pair(0.f, 0), {-300, 0}, {-301, 1}, {-900, 2}, {-1500, 3}, {-1800, 3}, {-9999, 3}})
        EXPECT_EQ(CharacterPreview::PageAt(x, 600, 4), page) << x;
}

}  // namespace

}  // namespace VurHotfixRunTime
