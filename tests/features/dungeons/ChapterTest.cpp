#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/dungeons/BattleInfoWnd.h"
#include "features/dungeons/ChapterController.h"
#include "features/dungeons/ChapterEvent.h"
#include "features/dungeons/DungeonChildWnd_Battle.h"
#include "features/dungeons/DungeonWnd_Map.h"
#include "protocol/BagCommands.h"
#include "protocol/ChapterCommands.h"
#include "protocol/TaskCommands.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Info = ChapterController::Info;

// Chapter 1 of the sample tables: battles 1001 to 1006, each unlocked by a level and by the battle before it; 1011 is a
// mystery realm, 1031 a battle for teams, 1041 a nightmare.
class Chapters : public FeatureFixture {
protected:
    static ChapterController& Mine() { return Game::Get<ChapterController>(); }
    static void Pass(const std::vector<int>& battles) {
        Say<L2C_RspCheckPointInfoCommand>([&](auto& info) { info.Checkpoint = battles; });
    }
    static MessageBoxWnd& Box() { return *Game::WindowsMgr().FindWindow<MessageBoxWnd>(); }
};

TEST_F(Chapters, OpenOneAfterTheOther) {
    EXPECT_FALSE(Mine().BattleStatus(1001));  // no character has entered the game
    Enter(2);
    EXPECT_TRUE(Mine().BattleStatus(1001));
    EXPECT_FALSE(Mine().BattleStatus(1002));
    EXPECT_TRUE(Mine().ChapterStatus(1, Info::Player));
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
    EXPECT_TRUE(Mine().BattleStatus(1003));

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
    Say<L2C_RetinueTeamCommand>([](auto& team) { team.RIds = {1, 0, 0, 0}; });
    Say<C2L_RspBagCommand>([](auto& reply) {
        reply.BagTag = Msg::BagTag::Pack;
        reply.Bag = std::make_shared<Msg::Bag>();
    });
    Mine().OnCheckPointStart(1001);
    EXPECT_THAT(TextOf(Box().gameObject(), "Text_Content"), HasSubstr("阵容还有空位"));
    Box().OnCancel();
    EXPECT_THAT(TextOf(Box().gameObject(), "Text_Content"), HasSubstr("行囊里没有食物"));
    Box().OnCancel();
    Asked<C2L_SupplementaryFood>();
    EXPECT_EQ(Asked<C2L_ReqCheckPointStartCommand>().Checkpoint, 1001);

    const std::pair<int, const char*> refusals[] = {{10013, "等级"}, {10118, "体力"}, {10092, "条件"}, {1, "无法进入"}};
    for (const auto& [result, words] : refusals) {
        Say<L2C_RspCheckPointStartCommand>([result](auto& reply) { reply.Result = result; });
        EXPECT_THAT(Tips(), ElementsAre(HasSubstr(words))) << result;
    }
}

TEST_F(Chapters, AreShownWhereTheTaskLeads) {
    Enter(9);
    Pass({1001, 1002});
    Say<L2C_RspTaskListCommand>([](auto& list) {
        list.MainTask = {std::make_shared<Msg::TaskData>()};
        list.MainTask.front()->TaskId = 103;  // the task of battle 1003
    });
    auto* map = Open<DungeonWnd_Map>();
    const auto mission = [&](const char* name) { return map->ChapterNode(1)->Find("Info")->Find(name); };
    auto* info = Game::WindowsMgr().FindWindow<BattleInfoWnd>();
    ASSERT_TRUE(info && Until([&] { return info->IsVisible(); }));
    EXPECT_EQ(TextOf(info->gameObject(), "DungeonNameText"), "纸人巷");
    EXPECT_FALSE(info->gameObject()->Find("Mopping-up")->ActiveSelf());

    Click(mission("Mission0"));
    EXPECT_EQ(TextOf(info->gameObject(), "DungeonNameText"), "井口");
    EXPECT_TRUE(info->gameObject()->Find("Mopping-up")->ActiveSelf());
    Click(mission("Mission4"));  // locked: the player has not passed the battle before it
    EXPECT_THAT(Tips(), ElementsAre(HasSubstr("尚未解锁")));
    Click(map->ChapterNode(2)->Find("Picture"));
    EXPECT_THAT(Tips(), ElementsAre(HasSubstr("10级后开启")));
    EXPECT_EQ(TextOf(info->gameObject(), "DungeonNameText"), "井口");

    Game::WindowsMgr().ShowWindow<DungeonWnd_Map>();  // shown again: the map stays where the player was
    ASSERT_TRUE(Until([&] { return info->IsVisible(); }));
    EXPECT_EQ(TextOf(info->gameObject(), "DungeonNameText"), "井口");

    Game::WindowsMgr().CloseWindow<DungeonWnd_Map>();
    EXPECT_FALSE(info->IsVisible());
}

// A level that the player reaches while the map is open unlocks battles on it at once.
TEST_F(Chapters, OpenWhileTheyAreLookedAt) {
    Enter(2);
    Pass({1001, 1002});
    const auto* map = Open<DungeonWnd_Map>();
    const engine::Node* lock = map->ChapterNode(1)->Find("Info")->Find("Mission2")->Find("MissionLock");
    EXPECT_TRUE(lock->ActiveSelf());
    Say<L2C_NotifyModifyCharacterDataCommand>([](auto& change) {
        change.MdfFlag = Msg::EMdfCharDataFlag::Level;
        change.Data = std::make_shared<Msg::CharacterData>();
        change.Data->Level = 3;
    });
    EXPECT_FALSE(lock->ActiveSelf());
}

TEST_F(Chapters, ARealmsRankingTakesThePlaceOfTheOneBefore) {
    for (const int64_t player : {7, 8})
        Say<L2C_RspCheckPointMijingRankCommand>([=](auto& reply) { Records::Add(reply.Data).PlayerId = player; });
    EXPECT_EQ(Mine().MijingRankCount(), 1);
    EXPECT_TRUE(Mine().RankData(8));
}

}  // namespace

}  // namespace VurHotfixRunTime
