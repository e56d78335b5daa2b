#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/modes/abyss/AbyssController.h"
#include "features/modes/abyss/AbyssWnd.h"
#include "features/modes/abyss/AbyssWnd_Preview.h"
#include "features/modes/abyss/Tips_RollPointWnd.h"
#include "features/teams/TeamWnd.h"
#include "protocol/AbyssCommands.h"
#include "protocol/Items.h"
#include "protocol/PVE.h"
#include "support/Seen.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "world/events/FightingCtrlEvents.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr int64_t kMe = 7;
constexpr int kFloor = 8001, kBoss = 8111, kOtherBoss = 8112;  // ids of the sample tables
constexpr int kPassed = 2;                                     // the state of a member who has given up an item

class Abyss : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(10, [](auto& character) {
            character.PlayerId = kMe;
            character.HisLevel = 40;
            character.GuideFlag = -1;  // no guide covers the windows
        });
        Connect();
    }
    void TearDown() override {
        Game::WindowsMgr().DestroyWindow<AbyssWnd>();
        Game::WindowsMgr().DestroyWindow<Tips_RollPointWnd>();
        Game::Get<FightingController>().SetMode(Msg::SetModeType::SemiManual);
        Game::Get<BattleQueue>().Reset();
        FeatureFixture::TearDown();
    }
    // Opens the window, and tells of two floors and of the first one's map: three rooms in a row, with a boss in the
    // second and in the third.
    static engine::Node* ShowFloors() {
        engine::Node* window = Open<AbyssWnd>()->gameObject();
        const auto* tabs = Game::WindowsMgr().FindWindow<AbyssWnd>();
        EXPECT_TRUE(Until([&] { return tabs->CurrentChildWnd()->IsVisible(); }));
        Say<L2C_AbyssMapInfoCMD>([](auto& floors) {
            for (const int floor : {kFloor, kFloor + 1}) Records::Add(floors.AbyssRecord).Id = floor;
            auto& map = Records::Add(floors.MapInfo);
            map.MapID = kFloor;
            map.BornRoomID = 1;
            for (const int boss : {0, kBoss, kOtherBoss}) {
                auto& room = Records::Add(map.Rooms);
                const int id = room.RoomID = static_cast<int>(map.Rooms.size());
                constexpr int kEast = 1, kWest = 3;
                if (id < 3) {
                    room.Direction2RoomID[kEast] = id + 1;
                    room.Direction2RoadID[kEast] = id;
                    auto& road = Records::Add(map.Roads);
                    road.RoadID = id;
                    road.SectionNum = 4;
                }
                if (id > 1) {
                    room.Direction2RoomID[kWest] = id - 1;
                    room.Direction2RoadID[kWest] = id - 1;
                }
                if (!boss) continue;
                auto& object = Records::Add(room.Obstacles);
                object.SceneObjectID = static_cast<uint32_t>(boss);
                object.IsBoss = object.IsShow = true;
            }
        });
        return window;
    }
    // Lets the players roll dice for two items: the player has not chosen yet, and another player has given up the
    // first one.
    static void Roll() {
        Say<L2C_AbyssRollEquipCMD>([](auto& roll) {
            for (int item = 0; item < 2; ++item) {
                auto& data = Records::Add(roll.EquipData);
                data.Oitem = std::make_shared<Msg::ItemData>();
                data.Oitem->Item = std::make_shared<Msg::Item>();
                data.Oitem->Item->ItemId = 109005;
                for (const int64_t id : {kMe, int64_t{8}}) {
                    auto& member = Records::Add(data.Info);
                    member.PlayerId = id;
                    member.RoleId = 1010;
                }
            }
            roll.EquipData[0]->Info[1]->State = kPassed;
        });
    }
    static void Choose(int item, int member, int64_t id, int number) {
        Say<L2C_AbyssRollEquipUpdateCMD>([&](auto& update) {
            update.Idx = item;
            update.Index = member;
            update.Info = std::make_shared<Msg::RollInfo>();
            update.Info->PlayerId = id;
            update.Info->RoleId = 1010;
            update.Info->State = 1;
            update.Info->RollNum = number;
        });
    }
    static engine::Node* RollWindow() {
        const auto* window = Game::WindowsMgr().FindWindow<Tips_RollPointWnd>();
        if (!window) return nullptr;
        Until([&] { return !window->IsLoading(); });
        for (int frame = 0; frame < 10; ++frame) Frame(0.1f);
        return window->IsVisible() ? window->gameObject() : nullptr;
    }
};

TEST_F(Abyss, TellsHowOftenAFloorCanStillBeEntered) {
    engine::Node* window = Open<AbyssWnd>()->gameObject();
    Asked<C2L_AbyssMapInfoCMD>();
    EXPECT_FALSE(Sees(window, "Button_Enter")) << "nothing is known yet";
    Say<L2C_AbyssMapInfoCMD>([](auto& floors) {
        auto& record = Records::Add(floors.AbyssRecord);
        record.Id = kFloor;
        record.Count = 1;
    });
    EXPECT_EQ(TextOf(window, "Count"), "1/2");
    EXPECT_TRUE(Sees(window, "Button_Enter"));
    engine::Node* floors = window->Find("FloorContent");
    EXPECT_FALSE(Sees(floors->Child(1), "Lock")) << "an earlier life has reached its level";
    EXPECT_TRUE(Sees(floors->Child(2), "Lock"));

    Click(window->Find("Button_Add"));
    auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    EXPECT_THAT(TextOf(box->gameObject(), "Text_Content"), HasSubstr("20元宝"));
    box->OnConfirm();
    EXPECT_EQ(Asked<C2L_AbyssBuyCountCMD>().Id, kFloor);
    Asked<C2L_AbyssMapInfoCMD>();
    Say<L2C_AbyssBuyCountCMD>([](auto& reply) { reply.RetCode = 10002; });
    EXPECT_THAT(Tips(), ElementsAre("所需物品不足！"));
    Say<L2C_AbyssBuyCountCMD>([](auto& reply) { reply.RetCode = 77777; });
    EXPECT_THAT(Tips(), ElementsAre("错误代码77777"));

    Say<L2C_AbyssCountUpateCMD>([](auto& update) {
        update.AbyssRecord = std::make_shared<Msg::AbyssRecord>();
        update.AbyssRecord->Id = kFloor;
        update.AbyssRecord->Count = update.AbyssRecord->PayCount = 2;
    });
    EXPECT_EQ(TextOf(window, "Count"), "0/2");
    EXPECT_FALSE(Sees(window, "Button_Enter"));
    Click(window->Find("Button_Add"));
    EXPECT_THAT(Tips(), ElementsAre("今日购买次数已达上限"));
    Click(floors->Child(2));
    EXPECT_FALSE(Sees(window, "Button_Add")) << "nobody can use an entry to a locked floor";
}

TEST_F(Abyss, TellsWhatWaitsOnEachFloor) {
    engine::Node* window = ShowFloors();
    engine::Node* floors = window->Find("FloorContent");
    engine::Node* information = window->Find("Information");
    const auto drops = [information] { return Pictures(information->Find("ItemList"), "Image_Icon"); };
    EXPECT_THAT(Texts(floors), ElementsAre("第一层·井眼", "第二层·空市", "第三层·钟膛", "50级解锁"));
    EXPECT_THAT(Texts(information), ElementsAre("第一层·井眼", "井底的井，水是倒着流的。", "角色达到20级", "首领掉落",
                                                "石雁", "今日次数", "2/2", "组队前往"));
    EXPECT_EQ(drops(), "dark_1_shard bell_bronze chest_gold treasure_ticket");
    Click(floors->Child(1));
    EXPECT_THAT(Texts(information), ElementsAre("第二层·空市", "灯市散场以后的样子。", "角色达到35级", "首领掉落",
                                                "今日次数", "2/2", "组队前往"))
        << "its map is unknown";
    EXPECT_EQ(drops(), "");
}

TEST_F(Abyss, ShowsTheBossOfTheTouchedRoom) {
    engine::Node* window = ShowFloors();
    std::vector<engine::Node*> rooms;  // from the first one, which has no boss
    for (const auto& piece : window->Find("Pieces")->Children())
        if (piece->Find("Room_Select") && piece->ActiveSelf()) rooms.push_back(piece.get());
    const auto chosen = [&] {
        std::vector<bool> chosen;
        for (engine::Node* room : rooms) chosen.push_back(Sees(room, "Room_Select"));
        return chosen;
    };
    ASSERT_THAT(chosen(), ElementsAre(false, true, false));
    Click(rooms[2]);
    EXPECT_THAT(chosen(), ElementsAre(false, false, true));
    EXPECT_EQ(TextOf(window->Find("Information"), "BossName"), "锈水河伯");
    Click(rooms[0]);
    EXPECT_THAT(chosen(), ElementsAre(false, false, true)) << "nobody waits there";

    Click(window->Find("ShowMap"));
    EXPECT_TRUE(Sees(window, "FullScreenMap"));
    engine::Input::Press({20, 20});  // beside the map
    Frame();
    engine::Input::Release();
    Frame();
    EXPECT_FALSE(Sees(window, "FullScreenMap"));
}

TEST_F(Abyss, OpensOnItsFirstFloor) {
    engine::Node* window = ShowFloors();
    auto* tabs = Game::WindowsMgr().FindWindow<AbyssWnd>();
    engine::Node* floors = window->Find("FloorContent");
    engine::Node* information = window->Find("Information");
    const auto first = Texts(information);
    Click(floors->Child(1));
    ASSERT_NE(Texts(information), first);
    tabs->TabIndex(1);
    ASSERT_TRUE(Until([&] { return tabs->CurrentChildWnd() && tabs->CurrentChildWnd()->IsVisible(); }));
    EXPECT_FALSE(information->ActiveSelf());
    Click(floors->Child(0));
    tabs->TabIndex(0);
    Frame();
    EXPECT_EQ(Texts(information), first) << "the floor was changed beside the ranking";

    Click(floors->Child(1));
    Click(window->Find("Button_Close"));
    EXPECT_FALSE(tabs->IsVisible());
    Enter(10, [](auto& character) {
        character.HisLevel = 50;
        character.GuideFlag = -1;
    });
    Open<AbyssWnd>();
    EXPECT_EQ(Texts(information), first);
    EXPECT_THAT(Texts(floors), ElementsAre("第一层·井眼", "第二层·空市", "第三层·钟膛")) << "all are unlocked";
    Click(window->Find("Button_Enter"));
    EXPECT_TRUE(Shown<TeamWnd>());
    EXPECT_FALSE(tabs->IsVisible());
}

TEST_F(Abyss, ShowsARankingUnderItsBoss) {
    engine::Node* window = Open<AbyssWnd>()->gameObject();
    Asked<C2L_AbyssMapInfoCMD>();
    Game::WindowsMgr().FindWindow<AbyssWnd>()->TabIndex(1);
    const auto isShown = [&] { return window->Find("SpeedRank") && window->Find("SpeedRank")->ActiveInHierarchy(); };
    ASSERT_TRUE(Until(isShown));
    EXPECT_EQ(Asked<C2L_AbyssRankCMD>().BossId, kBoss);
    const auto tell = [](const std::string& name, std::vector<int> places) {
        Say<L2C_AbyssRankCMD>([&](auto& reply) {
            reply.Datas = std::make_shared<Msg::AbyssRankData>();
            for (const int place : places) {
                auto& rank = Records::Add(reply.Datas->Rank);
                rank.Idx = place;
                rank.Time = 95.7 + place;
                auto& member = Records::Add(rank.Team);
                member.RoleId = 1010;
                member.Name = name + std::to_string(place + 1);
            }
        });
    };
    tell("甲", {3, 0});
    Game::Get<AbyssController>().C2L_AbyssRank(kOtherBoss);
    tell("乙", {0});  // this answer does not name its boss
    std::vector<std::string> names, times;
    for (const auto* text : window->Find("SpeedRank")->GetAllBelow<engine::Text>()) {
        if (!text->node()->ActiveInHierarchy()) continue;
        if (text->node()->Name() == "NameText") names.push_back(text->Value());
        if (text->node()->Name() == "Time") times.push_back(text->Value());
    }
    EXPECT_THAT(names, ElementsAre("甲1", "甲4"));
    EXPECT_THAT(times, ElementsAre("通关时间：95秒", "通关时间：98秒"));
    EXPECT_TRUE(Sees(window, "Nobody"));

    Say<L2C_AbyssRankCMD>([](auto& reply) {
        reply.Datas = std::make_shared<Msg::AbyssRankData>();
        reply.Datas->BossId = kBoss;
        for (const char* name : {"丙", "丁"}) Records::Add(reply.Datas->FirstTeam).Name = name;
        Records::Add(Records::Add(reply.Datas->Rank).Team).Name = "戊";
    });
    EXPECT_THAT(Texts(window->Find("FirstTeam")), ElementsAre("丙", "丁"));
    EXPECT_FALSE(Sees(window, "Nobody"));
    engine::Node* bosses = window->Find("Bosses");
    EXPECT_THAT(Texts(bosses), ElementsAre("石雁", "锈水河伯"));
    EXPECT_EQ(Pictures(bosses->Child(1), "Icon"), "head_3202");
    Click(bosses->Child(1));
    EXPECT_THAT(Texts(window->Find("FirstTeam")), ElementsAre());
    EXPECT_TRUE(Sees(window, "Nobody"));
}

// After two quick taps, two answers are on their way: each ranking is kept for the right boss, even if the answer names
// none.
TEST_F(Abyss, KeepsEachRankingForTheBossThatItWasAskedFor) {
    auto& abyss = Game::Get<AbyssController>();
    const auto answer = [](int named, double seconds) {
        Say<L2C_AbyssRankCMD>([&](auto& reply) {
            reply.Datas = std::make_shared<Msg::AbyssRankData>();
            reply.Datas->BossId = named;
            Records::Add(reply.Datas->Rank).Time = seconds;
        });
    };
    const auto fastest = [&](int boss) { return abyss.RankOf(boss)->Rank.front()->Time; };
    struct Case {
        const char* what;
        int first, second;  // the bosses that the answers name
        double own, other;
    };
    for (const auto& [what, first, second, own, other] :
         {Case{"neither is named", 0, 0, 1, 2}, {"named in another order", kOtherBoss, kBoss, 2, 1}}) {
        SCOPED_TRACE(what);
        for (const int boss : {kBoss, kOtherBoss}) abyss.C2L_AbyssRank(boss);
        answer(first, 1);
        answer(second, 2);
        EXPECT_EQ(fastest(kBoss), own);
        EXPECT_EQ(fastest(kOtherBoss), other);
    }
}

TEST_F(Abyss, LetsTheTeamRollForWhatABossLeaves) {
    auto& queue = Game::Get<BattleQueue>();
    queue.Block(true);  // another command is still shown
    Roll();
    Choose(0, 1, 8, 40);
    EXPECT_FALSE(RollWindow());
    queue.Block(false);
    engine::Node* window = RollWindow();
    ASSERT_TRUE(window);
    EXPECT_FALSE(queue.IsIdle()) << "the way goes on after it";
    Asked<C2L_AbyssRollEquipTimeCMD>();
    engine::Node* first = window->Find("ItemsList")->Child(0);
    engine::Node* players = first->Find("PlayerList");
    EXPECT_EQ(TextOf(players->Child(1), "Count_Num"), "40") << "chosen before the window stood";
    EXPECT_TRUE(Sees(players->Child(1), "Get"));
    Say<L2C_AbyssRollEquipTimeCMD>(
        [](auto& time) { time.TimeOut = HeartBeatController::MSecond() - HeartBeatController::FromUtc(0) + 119'000; });
    EXPECT_THAT(TextOf(window, "TimeText"), HasSubstr("剩余11"));  // a slow machine may lose some of the 119 seconds

    Click(first->Find("Roll_Button"));
    const auto chosen = Asked<C2L_AbyssRollChooseCMD>();
    EXPECT_EQ(chosen.Idx, 0);
    EXPECT_FALSE(chosen.IsGiveUp);
    Say<L2C_AbyssRollChooseCMD>([](auto& reply) { reply.RetCode = 1; });
    Click(first->Find("Roll_Button"));
    Asked<C2L_AbyssRollChooseCMD>();  // a refused player may try again
    Choose(0, 0, kMe, 40);
    EXPECT_TRUE(Sees(players->Child(0), "Get")) << "of equal numbers the first one wins";
    EXPECT_FALSE(Sees(players->Child(1), "Get"));
    Choose(0, 1, 8, 60);
    EXPECT_EQ(Marks(players->Child(0), {"MeBg", "Normal", "Abstain", "Get"}), "MeBg");
    EXPECT_EQ(Marks(players->Child(1), {"MeBg", "Normal", "Abstain", "Get"}), "Get") << "the highest number wins";
    EXPECT_THAT(Texts(first), ElementsAre("钟铜", "40", "60", "我的点数", "40"));
    EXPECT_EQ(Marks(first, {"Roll_Button", "Abstain_Button", "RollBg", "Abstain_Txt"}), "RollBg");
    Choose(5, 0, kMe, 1);  // there is no item 5
    EXPECT_FALSE(log->lines.empty());

    Say<L2C_AbyssRollStopCMD>();
    Frame();
    EXPECT_TRUE(queue.IsIdle());
    EXPECT_THAT(TextOf(window, "TimeText"), HasSubstr("秒后关闭"));

    Roll();  // the next boss falls at once
    HeartBeatController& clock = Game::Get<HeartBeatController>();
    clock.ResetGameTime(HeartBeatController::MSecond() + 10'000);
    Frame();
    EXPECT_TRUE(RollWindow()) << "the last roll's end does not close it";
}

TEST_F(Abyss, MarksWhoHasPassed) {
    Roll();
    engine::Node* window = RollWindow();
    ASSERT_TRUE(window);
    Asked<C2L_AbyssRollEquipTimeCMD>();
    engine::Node* second = window->Find("ItemsList")->Child(1);
    const auto buttons = [second] { return Marks(second, {"Roll_Button", "Abstain_Button", "RollBg", "Abstain_Txt"}); };
    EXPECT_EQ(buttons(), "Roll_Button Abstain_Button");
    EXPECT_THAT(Texts(second->Find("PlayerList")), ElementsAre("未决定", "未决定"));
    EXPECT_EQ(Pictures(second->Find("Item"), "Image_Icon"), "bell_bronze");
    Click(second->Find("Abstain_Button"));
    const auto passed = Asked<C2L_AbyssRollChooseCMD>();
    EXPECT_EQ(std::pair(passed.Idx, passed.IsGiveUp), std::pair(1, true));
    Choose(0, 1, 8, 60);  // another player's number: the row is drawn again
    EXPECT_EQ(buttons(), "");

    Say<L2C_AbyssRollStopCMD>([](auto& stop) {  // time is over: who has not chosen has passed
        for (int item = 0; item < 2; ++item) {
            auto& data = Records::Add(stop.EquipData);
            for (const int64_t id : {kMe, int64_t{8}}) {
                auto& member = Records::Add(data.Info);
                member.PlayerId = id;
                member.RoleId = 1010;
                member.State = kPassed;
            }
        }
    });
    EXPECT_EQ(buttons(), "Abstain_Txt");
    EXPECT_THAT(Texts(second->Find("PlayerList")), ElementsAre("放弃", "放弃"));
}

// Closing the window of the dice gives up the items that are left: otherwise the other players would have to wait.
TEST_F(Abyss, GivesUpWhatIsLeftWhenTheRollIsClosed) {
    Roll();
    engine::Node* window = RollWindow();
    ASSERT_TRUE(window);
    Asked<C2L_AbyssRollEquipTimeCMD>();
    Choose(0, 0, kMe, 12);
    Click(window->Find("Close"));
    Game::WindowsMgr().FindWindow<MessageBoxWnd>()->OnConfirm();
    const auto given = Asked<C2L_AbyssRollChooseCMD>();
    EXPECT_EQ(given.Idx, 1);
    EXPECT_TRUE(given.IsGiveUp);
    EXPECT_FALSE(RollWindow());
}

TEST_F(Abyss, RollsByItselfOnceForEachThing) {
    Game::Get<FightingController>().SetMode(Msg::SetModeType::Hosting);
    Roll();
    ASSERT_TRUE(RollWindow());
    Asked<C2L_AbyssRollEquipTimeCMD>();
    EXPECT_EQ(Asked<C2L_AbyssRollChooseCMD>().Idx, 0);
    EXPECT_EQ(Asked<C2L_AbyssRollChooseCMD>().Idx, 1);
    Choose(0, 0, kMe, 12);
    Choose(0, 1, 8, 13);
    Game::Get<AbyssController>().C2L_AbyssRank(kBoss);
    Asked<C2L_AbyssRankCMD>();  // no other request was sent before this one
}

TEST_F(Abyss, RollsByItselfOnceThePartyPlaysByItself) {
    Roll();
    ASSERT_TRUE(RollWindow());
    Asked<C2L_AbyssRollEquipTimeCMD>();
    Game::Get<FightingController>().SetMode(Msg::SetModeType::Hosting);
    Game::EventMgr().FireNow(FightingCtrlEvents::SetModeChange{});
    EXPECT_EQ(Asked<C2L_AbyssRollChooseCMD>().Idx, 0);
}

}  // namespace

}  // namespace VurHotfixRunTime
