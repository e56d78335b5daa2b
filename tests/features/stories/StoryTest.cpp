#include "battle/fight/FightingController.h"
#include "battle/run/PveBattleController.h"
#include "features/FeatureFixture.h"
#include "features/character/CharacterDataController.h"
#include "features/guide/GuideController.h"
#include "features/remind/RemindController.h"
#include "features/stories/GossipController.h"
#include "features/stories/GossipRecordWnd.h"
#include "features/stories/GossipTalkWnd.h"
#include "features/stories/GossipTipsWnd.h"
#include "features/stories/GossipWnd.h"
#include "features/stories/PveAsideWnd.h"
#include "features/stories/PvePlotWnd.h"
#include "features/stories/StoryController.h"
#include "features/stories/TalkWnd.h"
#include "features/tasks/TaskEvent.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/GossipCommands.h"
#include "protocol/PVE.h"
#include "protocol/TaskCommands.h"
#include "protocol/Units.h"
#include "support/Seen.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Tasks.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Stories : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Game::Get<StoryController>();
        Game::Get<GuideController>();
        Enter(10);
    }
    template <class T>
    static bool Stands() {
        const T* window = Game::WindowsMgr().FindWindow<T>();
        return window && window->IsVisible();
    }
    static void ReachTask(int id) {
        Say<L2C_RspTaskListCommand>([id](auto& list) { Records::Add(list.MainTask).TaskId = id; });
    }
    // Returns whether the tavern is marked: one of its stories is free.
    static bool IsMarked() {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Tavern, Build_Child::Subset_3);
    }
    void Ask(const char* name) {
        static const ChooseBase* sThing = nullptr;
        for (const auto& row : ChooseBaseManager::instance().Rows())
            if (!sThing && !row.dialogue.dialogue.empty()) sThing = &row;
        ASSERT_TRUE(sThing);
        Game::EventMgr().FireNow(TaskEvent::TaskTalkEvent{.TalkType = TalkType::Triggered,
                                                          .ChooseBase = sThing,
                                                          .Invoking = [this, name] { mDone.push_back(name); }});
    }
    void EndTalk() {
        ASSERT_TRUE(Until([] { return Stands<TalkWnd>(); }));
        Game::WindowsMgr().CloseWindow<TalkWnd>();
        Frame();
    }
    std::vector<std::string> mDone;
};

// Code that waits for a talk's end always runs, whatever comes between: another talk, a guide that is skipped or ends.
TEST_F(Stories, EveryTalkReachesItsEnd) {
    Ask("first");
    Ask("second");
    EndTalk();
    EXPECT_THAT(mDone, ElementsAre("first"));
    EndTalk();
    EXPECT_THAT(mDone, ElementsAre("first", "second"));
    EXPECT_FALSE(Stands<TalkWnd>());

    auto& guide = Game::Get<GuideController>();
    guide.StartGuideByType(EActionGuideType::Instance1);
    Ask("after a skip");
    EXPECT_FALSE(Stands<TalkWnd>());
    guide.SkipGuide();
    EndTalk();
    guide.StartGuide(101, 2);
    Ask("after the last step");
    guide.TryStartNextGuide();
    EndTalk();
    EXPECT_THAT(mDone, ElementsAre("first", "second", "after a skip", "after the last step"));
}

// A touch writes out the page that is still being written; the next touch turns to the next page.
TEST_F(Stories, ATalkIsReadPageByPage) {
    Enter(10, [](auto& hero) { hero.Name = "顾长亭"; });
    const struct {
        const char *speaker, *other, *name, *portrait, *words;
    } pages[] = {{"Role", "Npc", "顾长亭", "bust_1010", "这些灯……会走路？"},
                 {"Npc", "Role", "钟声", "bust_4008", "……点……灯……的……人……"}};
    for (const char* reading : {"first", "second"}) {
        Game::EventMgr().FireNow(
            TaskEvent::TaskTalkEvent{.TalkType = TalkType::Direct, .TaskBase = TaskBaseManager::instance().Find(102)});
        ASSERT_TRUE(Until([] { return Stands<TalkWnd>(); })) << reading;
        engine::Node* talk = Game::WindowsMgr().FindWindow<TalkWnd>()->gameObject();
        for (const auto& page : pages) {
            Click(talk->Find("Image_Mask"));
            EXPECT_EQ(TextOf(talk->Find(page.speaker), "Text_Content"), page.words) << reading;
            EXPECT_EQ(TextOf(talk->Find(page.speaker), "NameText"), page.name);
            EXPECT_TRUE(talk->Find(page.speaker)->ActiveSelf()) << page.words;
            EXPECT_EQ(Pictures(talk->Find(page.speaker), "Icon"), page.portrait);
            EXPECT_FALSE(talk->Find(page.other)->ActiveSelf()) << page.words;
            Click(talk->Find("Image_Mask"));
        }
        EXPECT_FALSE(Stands<TalkWnd>());
        Frame();
    }
}

std::shared_ptr<Msg::StoryStep> Step(int step, int max, int price) {
    auto made = std::make_shared<Msg::StoryStep>();
    made->Step = step;
    made->Max = max;
    made->Cost = std::make_shared<Msg::StoryCost>();
    made->Cost->ItemId = 101001;
    made->Cost->ItemNum = price;
    return made;
}
// Tells what the two tellers in the tavern ask for their next stories, the price of a foretelling, and which stories
// the player has: their numbers, and whether each is finished.
void TellOffers(const std::shared_ptr<Msg::StoryStep>& first, const std::shared_ptr<Msg::StoryStep>& second,
                int foretelling, const std::vector<std::pair<int, bool>>& known = {}) {
    ReceiveCommand<L2C_StoryListInfoCommand>([&](auto& reply) {
        reply.Step1 = first;
        reply.Step2 = second;
        reply.DivinationCost = Step(0, 0, foretelling)->Cost;
        for (const auto& [id, isFinished] : known) {
            auto& story = Records::Add(reply.Info);
            story.Id = id;
            story.Finish = isFinished;
        }
    });
}

TEST_F(Stories, AreBoughtInTheTavern) {
    Connect();
    TellOffers(Step(0, 3, 0), Step(2, 2, 20), 5);
    engine::Node* view = Open<GossipWnd>()->gameObject();
    EXPECT_EQ(TextOf(view->Find("Button_Check"), "Text"), "传闻：2/5");
    EXPECT_THAT(Texts(view->Find("NPC1")->Find("Iconbg"), "Text"), ElementsAre("免费"));
    EXPECT_THAT(Texts(view->Find("NPC2")->Find("Iconbg"), "Text"), IsEmpty()) << "sold out";
    for (const char* teller : {"NPC2", "NPC3"}) {  // one has sold out, one has nothing to reveal
        Click(view->Find(teller));
        ComeToRest();
        EXPECT_FALSE(Stands<GossipTalkWnd>()) << teller;
    }
    Click(view->Find("NPC1"));
    ASSERT_TRUE(Until([] { return Stands<GossipTalkWnd>(); }));
    Click(Game::WindowsMgr().FindWindow<GossipTalkWnd>()->gameObject()->Find("Image_Mask"));
    EXPECT_EQ(Asked<C2L_StoryGetCommand>().Flag, 1) << "free: without a question";

    Click(view->Find("Button_Check"));
    EXPECT_FALSE(Stands<GossipRecordWnd>()) << "he has no story yet";
    ReceiveCommand<L2C_StoryGetCommand>([](auto& reply) {
        reply.Flag = 1;
        reply.Info = std::make_shared<Msg::StoryInfo>();
        reply.Info->Id = 2;
        reply.Step = Step(1, 3, 50);
    });
    Frame();
    engine::Node* message = view->Find("GetMessage");
    EXPECT_TRUE(message->ActiveSelf());
    Click(message->Find("BG"));
    EXPECT_TRUE(message->ActiveSelf()) << "it is still being written";
    EXPECT_EQ(TextOf(view->Find("Button_Check"), "Text"), "传闻：3/5");
    EXPECT_EQ(TextOf(view->Find("NPC1")->Find("Iconbg"), "Text"), "50");
    for (int frame = 0; frame < 80; ++frame) Frame(0.05f);
    EXPECT_EQ(TextOf(message, "Text"), StoryBaseManager::instance().Find(2)->content);
    Click(message->Find("BG"));
    EXPECT_FALSE(message->ActiveSelf());
    Click(view->Find("Button_Check"));
    ASSERT_TRUE(Until([] { return Stands<GossipRecordWnd>(); }));
    engine::Node* book = Game::WindowsMgr().FindWindow<GossipRecordWnd>()->gameObject();
    EXPECT_THAT(Texts(book, "MissionText"), ElementsAre(StoryBaseManager::instance().Find(2)->content));
    EXPECT_FALSE(Sees(book, "NPC"));
    Click(book->Find("Button_Close"));
    EXPECT_FALSE(Stands<GossipRecordWnd>());
}

// Each teller in the tavern makes his offer with his own face.
TEST_F(Stories, AreOfferedByTheTellerThatWasTouched) {
    Connect();
    Enter(10, [](auto& hero) {
        hero.GameMoney = std::make_shared<Msg::GameMoney>();
        hero.GameMoney->CopperVal = 500;
        hero.GameMoney->GoldVal = 20;
    });
    const auto forGold = Step(1, 3, 20);
    forGold->Cost->ItemId = 101002;
    TellOffers(Step(0, 3, 500), forGold, 5);
    engine::Node* view = Open<GossipWnd>()->gameObject();
    const struct {
        const char *name, *face, *offer, *coin, *question;
        int flag;
    } tellers[] = {{"NPC1", "NPC-story1", "500枚铜币", "copper_coin", "是否花费500铜币购买这条传闻？", 1},
                   {"NPC2", "NPC-story2", "20元宝", "ingot", "是否花费20元宝购买这条传闻？", 2}};
    for (const auto& teller : tellers) {
        EXPECT_EQ(Pictures(view->Find(teller.name), "Bg"), teller.face);
        EXPECT_EQ(Pictures(view->Find(teller.name), "Icon"), teller.coin);
        EXPECT_FALSE(TextOf(view->Find(teller.name)->Find("Image"), "Text").empty()) << teller.name;
        Click(view->Find(teller.name));
        ASSERT_TRUE(Until([] { return Stands<GossipTalkWnd>(); })) << teller.name;
        engine::Node* talk = Game::WindowsMgr().FindWindow<GossipTalkWnd>()->gameObject();
        EXPECT_EQ(Pictures(talk, "bg (1)"), teller.face);
        EXPECT_THAT(TextOf(talk, "Text_Content"), testing::HasSubstr(teller.offer));
        Click(talk->Find("Image_Mask"));
        EXPECT_EQ(SayYes(), teller.question);
        EXPECT_EQ(Asked<C2L_StoryGetCommand>().Flag, teller.flag);
        ReceiveCommand<L2C_StoryGetCommand>([](auto& reply) { reply.RetCode = 1; });
        Frame();
    }
}

TEST_F(Stories, ChangeTheirPricesInTheOpenTavern) {
    TellOffers(Step(0, 3, 500), Step(1, 3, 20), 5);
    engine::Node* view = Open<GossipWnd>()->gameObject();
    TellOffers(Step(2, 3, 900), Step(3, 3, 20), 7, {{1, false}});
    Frame();
    EXPECT_EQ(TextOf(view->Find("Button_Check"), "Text"), "传闻：5/6");
    EXPECT_THAT(Texts(view->Find("NPC1")->Find("Iconbg"), "Text"), ElementsAre("900"));
    EXPECT_THAT(Texts(view->Find("NPC3")->Find("Iconbg"), "Text"), ElementsAre("7"));
}

TEST_F(Stories, AreForetoldOneByOne) {
    Connect();
    Enter(10, [](auto& hero) {
        hero.GameMoney = std::make_shared<Msg::GameMoney>();
        hero.GameMoney->CopperVal = 100;
    });
    Say<L2C_RspTaskListCommand>();  // with no task left, all of the tavern is open
    TellOffers(Step(3, 3, 0), Step(3, 3, 0), 0, {{4, true}, {1, false}, {6, false}});
    EXPECT_TRUE(IsMarked());
    engine::Node* tavern = Open<GossipWnd>()->gameObject();
    EXPECT_THAT(Texts(tavern->Find("NPC3")->Find("Iconbg"), "Text"), ElementsAre("免费"));
    Click(tavern->Find("NPC3"));
    const auto* window = Game::WindowsMgr().FindWindow<GossipRecordWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    engine::Node *view = window->gameObject(), *rows = view->Find("Record")->Find("Content");
    EXPECT_TRUE(Sees(view, "NPC"));
    EXPECT_FALSE(Sees(view, "Record"));
    EXPECT_EQ(TextOf(view->Find("TalkBg"), "Text"), "客官心中可有疑惑？让我为你卜上一卦。");
    Click(view->Find("Cancel"));
    EXPECT_FALSE(window->IsVisible());
    Click(tavern->Find("NPC3"));
    Click(view->Find("Confirm"));
    EXPECT_FALSE(Sees(view, "NPC"));
    ASSERT_TRUE(Until([] { return Stands<GossipTalkWnd>(); }));
    Click(Game::WindowsMgr().FindWindow<GossipTalkWnd>()->gameObject()->Find("Image_Mask"));

    EXPECT_THAT(Texts(rows, "ClewText"), ElementsAre("结果尚未揭晓", "结果尚未揭晓", "结果尚未揭晓"));
    EXPECT_THAT(Texts(rows, "Text_Num"), ElementsAre("20", "2000", "3"));
    EXPECT_EQ(CountSeen(rows->Child(0), "Star"), 4);
    EXPECT_EQ(CountSeen(rows->Child(1), "Star"), 2);
    EXPECT_TRUE(Sees(rows->Child(0), "Finish"));
    EXPECT_FALSE(Sees(rows->Child(1), "Finish") || Sees(rows->Child(0), "Button"));
    Click(rows->Child(1)->Find("Button"));
    SayYes();
    EXPECT_EQ(Asked<C2L_StoryDivinationCommand>().Id, 1);
    ReceiveCommand<L2C_StoryDivinationCommand>([](auto& reply) {
        reply.Info = std::make_shared<Msg::StoryInfo>();
        reply.Info->Id = 1;
        reply.Info->Flag = true;
        reply.DivinationCost = Step(0, 0, 2000)->Cost;
    });
    Frame();
    EXPECT_EQ(TextOf(rows->Child(1), "ClewText"), "原来茶是给温掌柜的爹留的。");
    EXPECT_FALSE(Sees(rows->Child(1), "Finish") || Sees(rows->Child(1), "Button"));
    EXPECT_TRUE(Sees(rows->Child(2), "Button"));
    EXPECT_THAT(Texts(tavern->Find("NPC3")->Find("Iconbg"), "Text"), ElementsAre("2000"));
    EXPECT_FALSE(IsMarked());
}

TEST_F(Stories, CallWhileOneIsFree) {
    Say<L2C_RspTaskListCommand>();  // with no task left, all of the tavern is open
    const struct {
        int copper, gold, foretelling;
        bool calls;
    } prices[] = {{5, 5, 5, false}, {0, 5, 5, true}, {5, 0, 5, true}, {5, 5, 0, true}, {5, 5, 5, false}};
    for (const auto& price : prices) {
        TellOffers(Step(1, 3, price.copper), Step(1, 3, price.gold), price.foretelling);
        EXPECT_EQ(IsMarked(), price.calls) << price.copper << " " << price.gold << " " << price.foretelling;
    }
}

TEST_F(Stories, AreKeptOnceEach) {
    Say<L2C_RspTaskListCommand>();
    TellOffers(Step(1, 3, 0), Step(1, 3, 5), 5, {{4, true}});
    EXPECT_TRUE(IsMarked());
    ReceiveCommand<L2C_StoryGetCommand>([](auto& reply) {
        reply.Flag = 1;
        reply.Info = std::make_shared<Msg::StoryInfo>();
        reply.Info->Id = 4;
        reply.Step = Step(2, 3, 50);
    });
    const auto& stories = Game::Get<GossipController>().Stories();
    ASSERT_EQ(stories.size(), 1) << "a finished one may come again";
    EXPECT_FALSE(stories.front()->Finish);
    EXPECT_FALSE(IsMarked());
}

// ---- The story of a run

TEST_F(Stories, StayWithTheRunTheyBelongTo) {
    engine::Node* button = engine::Node::Create("button", screen);
    auto& stories = Game::Get<GossipController>();
    stories.BottonState(button);
    EXPECT_FALSE(button->ActiveSelf());
    ReceiveCommand<L2C_StoryListInfoCommand>([](auto& reply) { Records::Add(reply.Info).Id = 3; });
    for (const int state : {1, 2}) {
        ReceiveCommand<L2C_StoryTriggerCommand>([state](auto& push) {
            push.Flag = state;
            push.Id = 3;
        });
        EXPECT_TRUE(button->ActiveSelf()) << state;
        EXPECT_EQ(stories.Stories().front()->Finish, state == 2);
        engine::Node* view = Open<MessageTipsWnd_Gossip>()->gameObject();
        EXPECT_EQ(TextOf(view, "Text"), "灯市上有人卖记忆，买的人第二天都忘了自己买过。");
        EXPECT_EQ(Sees(view, "Finish"), state == 2);
        Click(view->Find("Button_Close"));
        EXPECT_FALSE(view->ActiveSelf());
    }
    stories.Clear();
    EXPECT_FALSE(button->ActiveSelf());
}

// The window shows either the notice that a dungeon has one of the tavern's stories, or the story's stamp.
TEST_F(Stories, TheStampAndTheNoticeNeverStandTogether) {
    for (const bool isStamp : {false, true}) {
        engine::Node* view = Open<GossipTipsWnd>(isStamp)->gameObject();
        EXPECT_EQ(view->Find("Over")->ActiveSelf(), isStamp);
        EXPECT_EQ(view->Find("CTTips")->ActiveSelf(), !isStamp);
        for (int frame = 0; frame < 30; ++frame) Frame(0.1f);
        EXPECT_FALSE(view->ActiveSelf()) << "it goes by itself";
    }
}

// While a foe speaks, the countdown for the player's choice stands still.
TEST_F(Stories, AFoesWordsTakeNoTimeFromTheFight) {
    std::vector<bool> held;
    Game::EventMgr().Subscribe<FightingEvents::IgnoreOperateCountdownEvent>(
        [&](const auto& event) { held.push_back(event.UnOperate); });
    Game::EventMgr().FireNow(TaskEvent::TaskTalkEvent{.TalkType = TalkType::EncounterMonster, .TalkID = 2011});
    EXPECT_THAT(held, ElementsAre(true));
    EndTalk();
    EXPECT_THAT(held, ElementsAre(true, false));
}

TEST_F(Stories, ARunBeginsWithItsTasksTalkOnce) {
    ReachTask(102);
    auto& run = Game::Get<PveBattleController>();
    const auto talks = [&run](int battle, bool isBack) {
        run.InitPveBattleInfo({.BattleID = battle, .Map = std::make_shared<Msg::MapInfo>()});
        Game::Get<StoryController>().FightTalk(isBack);
        for (int frame = 0; frame < 20; ++frame) Frame();
        return Stands<TalkWnd>();
    };
    EXPECT_FALSE(talks(1002, false)) << "another battle";
    EXPECT_FALSE(talks(1001, true)) << "he has come back into the run";
    EXPECT_TRUE(talks(1001, false));
    EndTalk();
    EXPECT_FALSE(Game::Get<GuideController>().IsGuideing());
    ReachTask(104);
    EXPECT_TRUE(talks(1004, false));
    EndTalk();
    EXPECT_TRUE(Game::Get<GuideController>().IsGuideing()) << "this one leads to a lesson";
}

TEST_F(Stories, AFoeSpeaksWhenHeIsMet) {
    Connect();
    ReachTask(106);
    auto& stories = Game::Get<StoryController>();
    Game::Get<PveBattleController>().InitPveBattleInfo({.BattleID = 1006, .Map = std::make_shared<Msg::MapInfo>()});
    const auto meet = [&stories](int unit) {
        auto foe = std::make_shared<Msg::BattleUnitData>();
        foe->UnitId = static_cast<uint32_t>(unit);
        stories.CheckFightTalk({foe});
        for (int frame = 0; frame < 20; ++frame) Frame();
        return Stands<TalkWnd>();
    };
    stories.EnterTheCopy(true);
    auto& fight = Game::Get<FightingController>();
    fight.SetMode(Msg::SetModeType::Hosting);
    EXPECT_FALSE(meet(3202)) << "somebody else";
    EXPECT_TRUE(meet(3201));
    EXPECT_EQ(fight.Mode(), Msg::SetModeType::SemiManual) << "the player chooses from here on";
    engine::Node* talk = Game::WindowsMgr().FindWindow<TalkWnd>()->gameObject();
    Click(talk->Find("PassBtn"));
    EXPECT_FALSE(Stands<TalkWnd>());
    EXPECT_FALSE(meet(3201)) << "once is enough";
}

// Whoever walks on no longer hears what a thing on the way has to say.
TEST_F(Stories, ThingsLeftBehindFallSilent) {
    Ask("first");
    Ask("second");
    ASSERT_TRUE(Until([] { return Stands<TalkWnd>(); }));
    Game::Get<StoryController>().DropObjectTalks();
    for (int frame = 0; frame < 20; ++frame) Frame();
    EXPECT_FALSE(Stands<TalkWnd>());
    EXPECT_THAT(mDone, IsEmpty());
}

// Two parts of the talk wait for a round each; the caller hears each time whether the talk is over.
TEST_F(Stories, ThePlotGoesOnBetweenRounds) {
    Enter(10, [](auto& hero) { hero.Name = "顾长亭"; });
    std::vector<bool> told;
    const auto show = [&] { Game::WindowsMgr().ShowWindow<PvePlotWnd>([&](bool isOver) { told.push_back(isOver); }); };
    const auto wait = [&](size_t calls) {
        for (int frame = 0; frame < 1000 && told.size() < calls; ++frame) Frame(0.1f);
    };
    show();
    engine::Node* view = Game::WindowsMgr().FindWindow<PvePlotWnd>()->gameObject();
    std::vector<std::string> pages;  // those that are told in the dark end with a star
    for (int frame = 0; frame < 1000 && told.empty(); ++frame) {
        Frame(0.1f);
        const std::string page = TextOf(view->Find("Role"), "NameText") + (Sees(view, "Image_Mask") ? "*" : "");
        if (pages.empty() || pages.back() != page) pages.push_back(page);
    }
    EXPECT_THAT(pages, ElementsAre("顾长亭*", "？？？"));
    EXPECT_FALSE(Sees(view, "Talk")) << "the fight goes on";
    show();
    wait(2);
    show();
    for (int frame = 0; frame < 1000 && told.size() < 3 && !Sees(view, "Image_Mask2"); ++frame) Frame(0.1f);
    EXPECT_TRUE(Sees(view, "Image_Mask2")) << "all turns white";
    EXPECT_FALSE(Sees(view, "Talk"));
    wait(3);
    EXPECT_THAT(told, ElementsAre(false, false, true));
    EXPECT_FALSE(Stands<PvePlotWnd>());
    show();
    EXPECT_TRUE(Sees(view, "Image_Mask")) << "from the beginning";
    EXPECT_FALSE(Sees(view, "Image_Mask2"));
    Click(view->Find("Skip"));
    EXPECT_THAT(told, ElementsAre(false, false, true, true));
}

TEST_F(Stories, AnAsideGoesWithItsLastLine) {
    AsideBase aside = *AsideBaseManager::instance().Find(2);
    const struct {
        const char* words;
        int seconds;
    } cases[] = {{"灯亮了。", 4}, {"灯亮了。\n路动了。\n钟响了。", 12}, {"灯灭了。", 4}};
    for (const auto& one : cases) {
        aside.Desc = one.words;
        Game::WindowsMgr().ShowWindow<PveAsideWnd>(&aside);
        ASSERT_TRUE(Until([] { return Stands<PveAsideWnd>(); }));
        const auto* words = Game::WindowsMgr().FindWindow<PveAsideWnd>()->gameObject()->Find("Text_Desc")->Rect();
        EXPECT_EQ(words->AnchoredPosition().y, 0) << one.words;
        for (int frame = 0; frame < one.seconds * 10 - 2; ++frame) Frame(0.1f);
        EXPECT_EQ(words->AnchoredPosition().y > 0, one.seconds > 4) << one.words;
        EXPECT_TRUE(Stands<PveAsideWnd>()) << one.words;
        for (int frame = 0; frame < 20 && Stands<PveAsideWnd>(); ++frame) Frame(0.1f);
        EXPECT_FALSE(Stands<PveAsideWnd>()) << one.words;
    }
}

}  // namespace

}  // namespace VurHotfixRunTime
