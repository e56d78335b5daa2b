/*
 * Plays both the server and the player against the dungeon chapters. Messages fed in with Say set
 * up passed battles, team, bag and stamina; the tests then query the chapter controller or click
 * through the map and the battle panel, and check the texts, marks and outgoing requests that
 * result. Plain rules run on the Chapters fixture, while ChapterMap adds a character with a fixed
 * clock and an open map. State has to arrive before the window that shows it is opened, except
 * where a test checks that an open window follows a change.
 */
#include "clock/HeartBeatController.h"
#include "engine/system/Input.h"
#include "engine/ui/Controls.h"
#include "features/Bags.h"
#include "features/Followers.h"
#include "features/dungeons/BattleInfoWnd.h"
#include "features/dungeons/ChapterController.h"
#include "features/dungeons/ChapterEvent.h"
#include "features/dungeons/DeclaredWar.h"
#include "features/dungeons/DungeonChildWnd_Battle.h"
#include "features/dungeons/DungeonWnd_Map.h"
#include "features/dungeons/EntryCost.h"
#include "features/shops/BuyingTipsController.h"
#include "features/shops/BuyingTipsWnd.h"
#include "protocol/BagCommands.h"
#include "protocol/ChapterCommands.h"
#include "protocol/TaskCommands.h"
#include "rules/KnownItem.h"
#include "startup/basics/Spans.h"
#include "support/Answers.h"
#include "support/Seen.h"
#include "tables/catalogue/Battles.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Info = ChapterController::Info;

// Chapter 1 of the sample tables: battles 1001 to 1006, each unlocked by a level and by the battle before it; 1011 is a
// mystery realm, 1031 a battle for teams, 1041 a nightmare.
class Chapters : public BagFixture {
protected:
    static ChapterController& Mine() { return Game::Get<ChapterController>(); }
    // The list goes out as the server's own message, so the controller learns of passed battles by
    // its normal path. A character must have entered before the list can unlock anything in these
    // tests.
    static void Pass(const std::vector<int>& battles) {
        Say<L2C_RspCheckPointInfoCommand>([&](auto& info) { info.Checkpoint = battles; });
    }
    // Gives the player the task of battle 1003.
    static void BeginTask() { ReachTask(103); }
    // The box is looked up again at each call, so the same expression reads the second question
    // once the first has been answered. A box must already exist, because the result is
    // dereferenced at once.
    static MessageBoxWnd& Box() { return *Game::WindowsMgr().FindWindow<MessageBoxWnd>(); }
};

TEST_F(Chapters, OpenOneAfterTheOther) {
    EXPECT_FALSE(Mine().BattleStatus(1001));  // no character has entered the game
    Enter(2);
    EXPECT_TRUE(Mine().BattleStatus(1001));
    EXPECT_FALSE(Mine().BattleStatus(1002));
    EXPECT_TRUE(Mine().ChapterStatus(1, Info::Player));
    // 1001 is the entry that opens 1002; the other numbers around it must not disturb that.
    Pass({901, 999, 1001, 99999});
    EXPECT_TRUE(Mine().BattleStatus(1002));
    EXPECT_FALSE(Mine().BattleStatus(1003));  // battle 1003 needs level 3
    Pass({1041});
    EXPECT_TRUE(Mine().BattleStatus(1002));  // battle 1002 stays unlocked, though this list lacks 1001
    EXPECT_TRUE(Mine().ChapterStatus(1, Info::Nightmare));
    EXPECT_FALSE(Mine().ChapterStatus(2, Info::Player));
    EXPECT_FALSE(Mine().ChapterStatus(77, Info::Player));

    Enter(1, [](auto& character) { character.HisLevel = 30; });  // a new life, after one of level 30
    Pass({1002});
    // Battle 1003 needs level 3 and the character is at level 1, so it is the highest level once
    // reached, HisLevel 30, that counts here.
    EXPECT_TRUE(Mine().BattleStatus(1003));

    // Each list names the battles that may come before. An empty list or a 0 counts as met, and
    // one met entry after an unmet one is enough: {1005} is closed, but {1005, 1001} is open. The
    // unknown 77 closes the list even though 1001 follows it.
    const struct {
        std::vector<int> before;
        bool isOpen;
    } rules[] = {{{}, true},           {{0}, true},     {{1005, 0}, true},
                 {{1005, 1001}, true}, {{1005}, false}, {{77, 1001}, false}};
    for (const auto& rule : rules) EXPECT_EQ(Mine().BattleStatus(rule.before), rule.isOpen);
}

TEST_F(Chapters, AskBeforeSettingOut) {
    Connect();
    Enter(5);
    Say<L2C_RetinueListInfoCommand>([](auto& list) { list.RetinueList = {Follower(7, 2001)}; });
    // The 1 stands for the player himself and the zeros are free places. Follower 7 is owned but
    // not placed, which leads to the first question.
    Say<L2C_RetinueTeamCommand>([](auto& team) { team.RIds = {1, 0, 0, 0}; });
    Say<C2L_RspBagCommand>([](auto& reply) {
        reply.BagTag = Msg::BagTag::Pack;
        // The pack is present but holds nothing, which leads to the second question, about food.
        reply.Bag = std::make_shared<Msg::Bag>();
    });
    Mine().OnCheckPointStart(1001);
    EXPECT_THAT(TextOf(Box().gameObject(), "Text_Content"), HasSubstr("阵容还有空位"));
    // Cancelling declines the advice, not the battle: the first refusal leads on to the next
    // question, and the second lets the start go ahead.
    Box().OnCancel();
    EXPECT_THAT(TextOf(Box().gameObject(), "Text_Content"), HasSubstr("行囊里没有食物"));
    Box().OnCancel();
    // The request for food is taken off before the start request, in the order in which the test
    // expects them.
    Asked<C2L_SupplementaryFood>();
    EXPECT_EQ(Asked<C2L_ReqCheckPointStartCommand>().Checkpoint, 1001);

    const std::pair<int, const char*> refusals[] = {{10013, "等级"}, {10118, "体力"}, {10092, "条件"}, {1, "无法进入"}};
    // ElementsAre with one matcher demands exactly one tip per reply, so a tip left over from the
    // round before would fail the test. The result code is printed to tell which of the four
    // rounds failed.
    for (const auto& [result, words] : refusals) {
        Say<L2C_RspCheckPointStartCommand>([result](auto& reply) { reply.Result = result; });
        EXPECT_THAT(Tips(), ElementsAre(HasSubstr(words))) << result;
    }
}

TEST_F(Chapters, AreShownWhereTheTaskLeads) {
    Enter(9);
    Pass({1001, 1002});
    BeginTask();
    auto* map = Open<DungeonWnd_Map>();
    // Missions are numbered from 0 while battles are numbered from 1: Mission0 is battle 1001 and
    // Mission4 is battle 1005.
    const auto mission = [&](const char* name) { return map->ChapterNode(1)->Find("Info")->Find(name); };
    auto* info = Game::WindowsMgr().FindWindow<BattleInfoWnd>();
    // The test opens just the map; the panel comes along with it and needs some frames to appear.
    // The assertion also guards the uses of info below.
    ASSERT_TRUE(info && Until([&] { return info->IsVisible(); }));
    EXPECT_EQ(TextOf(info->gameObject(), "DungeonNameText"), "纸人巷");
    // Sweeping is offered for passed battles: 1003, where the task leads, is still to be won,
    // whereas 1001 below has been passed.
    EXPECT_FALSE(info->gameObject()->Find("Mopping-up")->ActiveSelf());

    Click(mission("Mission0"));
    EXPECT_EQ(TextOf(info->gameObject(), "DungeonNameText"), "井口");
    EXPECT_TRUE(info->gameObject()->Find("Mopping-up")->ActiveSelf());
    Click(mission("Mission4"));  // locked: the player has not passed the battle before it
    EXPECT_THAT(Tips(), ElementsAre(HasSubstr("尚未解锁")));
    // The character is at level 9, one short of what chapter 2 asks. The refused click must leave
    // the panel on the battle chosen before.
    Click(map->ChapterNode(2)->Find("Picture"));
    EXPECT_THAT(Tips(), ElementsAre(HasSubstr("10级后开启")));
    EXPECT_EQ(TextOf(info->gameObject(), "DungeonNameText"), "井口");

    Game::WindowsMgr().ShowWindow<DungeonWnd_Map>();  // shown again: the map stays where the player was
    ASSERT_TRUE(Until([&] { return info->IsVisible(); }));
    EXPECT_EQ(TextOf(info->gameObject(), "DungeonNameText"), "井口");

    Game::WindowsMgr().CloseWindow<DungeonWnd_Map>();
    EXPECT_FALSE(info->IsVisible());
}

// The map of chapter 1, and the panel beside it. The player has passed all battles of the chapter, and his task leads
// to the third one.
class ChapterMap : public Chapters {
protected:
    static constexpr int64_t kNow = 1'700'000'000'000;
    // Everything the map shows is in place before it is opened, so its first display is already
    // complete. The tests that change something later therefore check the updates alone.
    void SetUp() override {
        Chapters::SetUp();
        Connect();
        Game::Get<HeartBeatController>().ResetGameTime(kNow);
        Enter(12, [](auto& character) {
            character.GuideFlag = -1;
            character.FightVal = 300;
            character.VP = 4;
            // 250 seconds from the fixed time, which the map shows as 04:10.
            character.NextVpUpdateTime = kNow + 250 * kSecond;
        });
        Say<L2C_RetinueListInfoCommand>([](auto& list) { list.RetinueList = {Follower(7, 2001, 5)}; });
        // The player takes the first place and follower 7 the second, so the team reads as levels
        // 12 and 5.
        Say<L2C_RetinueTeamCommand>([](auto& team) { team.RIds = {1, 7, 0, 0}; });
        Whole(BagTag::Box, 60, {Slot(0, Piece(KnownItem::MysteryCoin), 3)});
        Pass({1001, 1002, 1003, 1004, 1005, 1006});
        BeginTask();
        map = Open<DungeonWnd_Map>();
        battles = map->CurrentChildWnd()->gameObject();
        panel = Game::WindowsMgr().FindWindow<BattleInfoWnd>();
        ASSERT_TRUE(panel && Until([&] { return panel->IsVisible(); }));
    }
    // Returns the battles of chapter 1 that have this mark.
    std::string Marked(const char* mark) const {
        // Each name is followed by a space, the last one too, so a single hit reads "Mission2 "
        // and no hit gives an empty string. Inactive children are passed over.
        std::string found;
        for (const auto& one : map->ChapterNode(1)->Find("Info")->Find("Grid")->Children())
            if (one->ActiveSelf() && Sees(one.get(), mark)) found += one->Name() + " ";
        return found;
    }
    // Chooses the second battle, and waits until the panel has grown to its full size.
    void ChooseTheSecond() const {
        Click(map->ChapterNode(1)->Find("Info")->Find("Mission1"));
        ComeToRest();
    }

    // These pointers are set in SetUp and stay null until then. The windows are obtained from the
    // window manager, and the fixture does not delete them.
    DungeonWnd_Map* map = nullptr;
    engine::Node* battles = nullptr;  // the page of the battles, with the player's stamina, coins and team
    BattleInfoWnd* panel = nullptr;
};

TEST_F(ChapterMap, TellsWhatWaitsInABattle) {
    EXPECT_EQ(Reads(map->ChapterNode(1)), "第一章 沉钟之下 1 2 3 4 5 6");
    EXPECT_EQ(Reads(map->ChapterNode(2)), "第二章 锈水暗渠");
    EXPECT_EQ(Pictures(map->ChapterNode(2), "Picture"), "chapter_2");
    EXPECT_EQ(Marked("Passed"), "Mission0 Mission1 Mission2 Mission3 Mission4 Mission5 ");
    // SetUp waited just until the panel was visible, not until it had finished growing, so the
    // text is read after this.
    ComeToRest();
    EXPECT_EQ(Reads(panel->gameObject()),
              "纸人巷 赢得战斗 X5 纸人怕火，也怕被叫名字。 敌人 可能获得 380 58 2 3 3 随行补给 2 1 1 推荐战力 1050 "
              "扫荡 x1 出发");
    ChooseTheSecond();
    EXPECT_EQ(Reads(panel->gameObject()),
              "石阶 探索房间 X4 墙上的记号别擦，那是前人留的。 敌人 可能获得 320 48 2 3 3 5 随行补给 2 1 1 推荐战力 "
              "1050 扫荡 x1 出发");
    engine::Node* enemies = panel->gameObject()->Find("MonsterView");
    EXPECT_EQ(Pictures(enemies, "Icon"), "head_3001 head_3002 head_3003");
    Click(enemies->Find("Content")->Child(1));
    const WindowBase* enemy = nullptr;
    // The window is created some time after the click, so the search is repeated and its last
    // result kept in enemy. A second wait follows because a window that exists may still be
    // loading, and its text would be incomplete.
    ASSERT_TRUE(Until([&] { return (enemy = Game::WindowsMgr().FindWindowByName("Tips_MonsterWnd")); }));
    ASSERT_TRUE(Until([&] { return enemy->IsVisible() && !enemy->IsLoading(); }));
    EXPECT_EQ(Reads(enemy->gameObject()), "纸人 LV2 生命 56 不知是谁剪的纸人，风一吹就站了起来。");
}

TEST_F(ChapterMap, SweepsABattle) {
    // Static, so that the handler below can reach it without a capture. It outlives the test body,
    // hence the clearing before use.
    static std::vector<int> sTold;
    sTold.clear();
    const Answers told(Features::TriggerEvent,
                       [](int event, std::shared_ptr<const Msg::Message>) { sTold.push_back(event); });
    ChooseTheSecond();
    Click(panel->gameObject()->Find("Button_Mid"));
    EXPECT_EQ(SayYes(), "是否使用1体力扫荡副本");
    // SkipTo passes over requests sent earlier, such as those that opening the map may have
    // caused.
    EXPECT_EQ(SkipTo<C2L_PveBattleFastCommand>().InstanceID, 1002u);
    Say<L2C_PveBattleFastCommand>();
    constexpr int kSwept = 18;  // the script that shows what the sweep has brought
    EXPECT_THAT(sTold, ElementsAre(kSwept));
}

TEST_F(ChapterMap, FollowsWhatChangesWhileItIsOpen) {
    const auto team = [this] { return Reads(battles->Find("BC")); };
    const auto purse = [this] {                                // stamina, the time until it grows, and coins
        Game::Get<HeartBeatController>().ResetGameTime(kNow);  // the window has taken a while to open
        Frame();
        return Reads(battles->Find("LB"));
    };
    EXPECT_FALSE(Sees(battles, "Button_Discovery")) << "the wilds open later";
    // Levels of player and follower, then the strength of the team: 300 from the player's
    // FightVal, which leaves 500 for the rest.
    EXPECT_EQ(team(), "12 5 阵容战力 800 布阵");
    Say<L2C_RetinueListUpdateCommand>([](auto& update) {
        update.RId = 7;
        update.Rltype = Msg::RListType::UpdateLv;
        update.Level = 6;
    });
    EXPECT_EQ(team(), "12 6 阵容战力 800 布阵");
    ChangeCharacter(Msg::EMdfCharDataFlag::FightVal, [](auto& character) { character.FightVal = 350; });
    // FightVal rose from 300 to 350, so the sum goes from 800 to 850. The follower's new level
    // alone did not move it.
    EXPECT_EQ(team(), "12 6 阵容战力 850 布阵");

    EXPECT_EQ(purse(), "4/6 04:10 3");
    Update({Slot(0, Piece(KnownItem::MysteryCoin), 5)});
    ChangeCharacter(Msg::EMdfCharDataFlag::Vp, [](auto& character) { character.VP = 6; });
    // With stamina at its limit of 6 there is nothing to wait for, so the countdown disappears
    // from the text.
    EXPECT_EQ(purse(), "6/6 5");

    EXPECT_EQ(Marked("Special"), "Mission2 ");
    // The task stays in the list and merely changes its state, yet the mark on its battle must go.
    Say<L2C_RspTaskUpdateCommand>([](auto& update) {
        update.UpdateType = Msg::TaskUpdateType::MainTaskOne;
        update.OptType = Msg::TaskOptType::Update;
        update.TaskId = 103;
        update.TaskInfo = std::make_shared<Msg::TaskData>();
        update.TaskInfo->TaskId = 103;
        update.TaskInfo->State = 1;  // the task is fulfilled
    });
    EXPECT_EQ(Marked("Special"), "");
}

// Nothing of the former mode stays, except that the second battle stays chosen.
TEST_F(ChapterMap, ShowsOneModeAfterTheOther) {
    ChooseTheSecond();
    // Returns one line for a mode: the label of each active tab, the background shown on the map,
    // the mark on chapter 2 and the battles of chapter 1. Something left over from the former mode
    // would appear as an extra word.
    const auto mode = [this](size_t tab) {
        Click(battles->Find("ModeTab")->Child(tab));
        for (int frame = 0; frame < 12; ++frame) Frame(0.1f);  // the map fades to the other mode
        std::string shown;
        for (const auto& one : battles->Find("ModeTab")->Children())
            if (Sees(one.get(), "Image_Page_Active")) shown += Reads(one.get()) + ", ";
        return shown + Marks(map->gameObject(), {"Chapter_Hard", "Chapter_Nightmare"}) + ", " +
               Marks(map->ChapterNode(2), {"Simple", "Hard", "Nightmare"}) + ", " +
               Reads(map->ChapterNode(1)->Find("Info"));
    };
    EXPECT_EQ(mode(1), "协力 协力, Chapter_Hard, Hard, 1 2 3");
    EXPECT_TRUE(panel->IsVisible());
    EXPECT_EQ(TextOf(panel, "DungeonNameText"), "灯油库·协力");
    EXPECT_EQ(mode(2), "噩梦 噩梦, Chapter_Nightmare, Nightmare, 1");
    // The gap between the commas is right: the normal mode shows neither of the two special
    // backgrounds.
    EXPECT_EQ(mode(0), "普通 普通, , Simple, 1 2 3 4 5 6");
}

// A player who lacks stamina is offered tea; once he has drunk it, he sets out without another click.
TEST_F(Chapters, BeginAfterACupOfTea) {
    Connect();
    Enter(5);
    Whole(BagTag::Box, 40, {Slot(1, Piece(KnownItem::Tea), 2)});
    bool hasBegun = false;
    WithEntryCost(*BattleBaseManager::instance().Find(1001), [&] { hasBegun = true; });
    const auto* offer = Game::WindowsMgr().FindWindow<BuyingTipsWnd>();
    ASSERT_TRUE(offer && Until([&] { return offer->IsVisible(); }));
    Game::Get<BuyingTipsController>().UseItem();
    const auto request = Asked<C2L_ReqBagUseItemCommand>();
    // The first number is the bag slot where the tea lies, the second the amount: one cup of the
    // two.
    EXPECT_EQ(std::pair(request.Index, request.Num), std::pair(1, 1));
    // Sending the request is not enough. The callback waits until the server reports the new
    // stamina, as the next step does.
    EXPECT_FALSE(hasBegun);
    ChangeCharacter(Msg::EMdfCharDataFlag::Vp, [](auto& character) { character.VP = 5; });
    EXPECT_TRUE(hasBegun);
    EXPECT_FALSE(offer->IsVisible());
}

// On the guild's tab, the map looks as in the normal mode, and shows who holds which chapter now.
TEST_F(Chapters, BelongToGuilds) {
    static std::map<int, std::string> sHolders;
    sHolders = {{1, "雾灯"}, {2, "守钟人"}};
    const Answers guild(Features::IsJoinGuild, [] { return true; });
    // The answer is worked out anew at each question, so changing sHolders changes what the map
    // learns. A chapter missing from the map, like 3, gets an empty guild name. The last value is
    // the bonus shown as a percentage: 5 * 2 gives the 10% read below.
    const Answers holder(Features::GetDeclareWarInfo, [](int chapter) {
        return Features::DeclaredWar{sHolders[chapter], "flag_" + std::to_string(chapter), 5 * chapter};
    });
    Enter(30, [](auto& character) { character.GuideFlag = -1; });
    Pass({1001, 1002, 1003, 1004, 1005, 1006});
    Say<L2C_RspTaskListCommand>();              // no main task is left: every feature is unlocked
    auto* map = Open<DungeonWnd_Map>(0, 1031);  // a battle of the hard mode
    engine::Node* view = map->gameObject();
    const auto shown = [&](const char* part) {
        std::vector<int> chapters;
        for (const int chapter : {1, 2, 3})
            if (map->ChapterNode(chapter)->Find(part)->ActiveSelf()) chapters.push_back(chapter);
        return chapters;
    };
    EXPECT_TRUE(view->Find("Chapter_Hard")->ActiveSelf());
    EXPECT_THAT(shown("Bg"), ElementsAre(1, 2));
    // Pressed and held rather than clicked, because the tip stays up just as long as the button is
    // down.
    Press(map->ChapterNode(2)->Find("Bg"));
    EXPECT_EQ(Reads(view->Find("Tips_Guild")), "占领公会：守钟人 10%");
    engine::Input::Release();
    Frame();
    EXPECT_EQ(Reads(view->Find("Tips_Guild")), "");
    sHolders.erase(1);
    // Erasing the holder tells the map nothing by itself; this event makes it ask again and drop
    // the flag of chapter 1.
    Game::EventMgr().FireNow(ChapterEvent::GuildWarChapterInfoEvent{});
    EXPECT_THAT(shown("Bg"), ElementsAre(2));

    Click(view->Find("Tab")->Child(1));
    EXPECT_FALSE(view->Find("Chapter_Hard")->ActiveSelf());
    EXPECT_THAT(shown("Simple"), ElementsAre(1, 2, 3));
    for (const int chapter : {1, 2}) {
        Click(map->ChapterNode(chapter)->Find("Picture"));
        // Exactly one chapter is selected at a time, so choosing 2 must also clear the mark on 1.
        EXPECT_THAT(shown("ChapterIconSelect"), ElementsAre(chapter));
    }
}

TEST_F(Chapters, HaveARealmEach) {
    Enter(30, [](auto& character) { character.GuideFlag = -1; });
    Pass({1001, 1002, 1003, 1004, 1005, 1006, 2001, 2002, 2003, 2004});
    for (const int chapter : {1, 2}) {
        auto* map = Open<DungeonWnd_Map>(0, 1000 * chapter + 1);
        Click(map->ChapterNode(chapter)->Find("Info")->Find("Mystery"));
        // Comparing the chapter matters in the second round, when MysteryBase may still hold the
        // realm of chapter 1.
        EXPECT_TRUE(Until([&] { return Mine().MysteryBase && Mine().MysteryBase->chapterId == chapter; })) << chapter;
        Game::WindowsMgr().FindWindowByName("MysteryWnd")->Close();
        map->Close();
    }
}

TEST_F(Chapters, GoOnWhereARealmWasReset) {
    const auto tier = [](int current) {
        Say<L2C_RspCheckPointInfoCommand>([=](auto& info) {
            // The record has to arrive before SetMysteryBase, which takes the tiers from it.
            // ChallengeTier equals CurLevel and Tier is one less, so 4 gives 3 and 4, and 1 gives
            // 0 and 1. The better BestLevel of 6 has no say.
            auto& record = Records::Add(info.MijingData);
            record.Checkpoint = 1011;
            record.CurLevel = current;
            record.BestLevel = 6;
        });
        Mine().SetMysteryBase(*BattleBaseManager::instance().Find(1011));
        return std::pair(Mine().Tier, Mine().ChallengeTier);
    };
    EXPECT_EQ(tier(4), std::pair(3, 4));
    EXPECT_EQ(tier(1), std::pair(0, 1));
}

// A level that the player reaches while the map is open unlocks battles on it at once.
TEST_F(Chapters, OpenWhileTheyAreLookedAt) {
    Enter(2);
    Pass({1001, 1002});
    const auto* map = Open<DungeonWnd_Map>();
    // Mission2 is battle 1003. Its forerunner 1002 is passed, so the missing level 3 is all that
    // keeps it locked. The same node is read again after the change, with no frame in between.
    const engine::Node* lock = map->ChapterNode(1)->Find("Info")->Find("Mission2")->Find("MissionLock");
    EXPECT_TRUE(lock->ActiveSelf());
    ChangeCharacter(Msg::EMdfCharDataFlag::Level, [](auto& character) { character.Level = 3; });
    EXPECT_FALSE(lock->ActiveSelf());
}

TEST_F(Chapters, ARealmsRankingTakesThePlaceOfTheOneBefore) {
    for (const int64_t player : {7, 8})
        Say<L2C_RspCheckPointMijingRankCommand>([=](auto& reply) { Records::Add(reply.Data).PlayerId = player; });
    // Two replies with one player each leave a count of 1, and it is player 8, from the later
    // reply, who is found.
    EXPECT_EQ(Mine().MijingRankCount(), 1);
    EXPECT_TRUE(Mine().RankData(8));
}

}  // namespace

}  // namespace VurHotfixRunTime
