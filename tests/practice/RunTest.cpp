#include <set>

#include "engine/system/Web.h"
#include "practice/Bags.h"
#include "practice/Clock.h"
#include "practice/PracticeClient.h"
#include "practice/run/Loot.h"
#include "practice/run/Map.h"
#include "protocol/BagCommands.h"
#include "protocol/BuildCommands.h"
#include "protocol/ChapterCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/FightCommands.h"
#include "protocol/GMCommands.h"
#include "protocol/Items.h"
#include "protocol/Mail.h"
#include "protocol/PVECommands.h"
#include "protocol/PetCommands.h"
#include "protocol/ReEnterPveCommands.h"
#include "protocol/RechargeCommands.h"
#include "protocol/SceneCommands.h"
#include "protocol/TaskCommands.h"
#include "protocol/Units.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Battles.h"

using namespace VurHotfixRunTime;

namespace {

class RunTest : public PracticeTest {
protected:
    static constexpr int kTutorial = 901;

    void SetUp() override {
        PracticeTest::SetUp();
        token = Login("hero");
        client = Join(token);
        character = Create(*client, "阿雾");
        Enter(*client, character);
        client->Receive<L2C_NoticeTransSceneCommand>();
        client->Send<C2L_GMTool>([](auto& request) { request.GmParam = "level 20"; });
    }
    void TearDown() override {
        client.reset();
        PracticeTest::TearDown();
    }
    std::shared_ptr<Msg::MapInfo> Start(int battle) const {
        client->Send<C2L_ReqCheckPointStartCommand>([&](auto& request) { request.Checkpoint = battle; });
        const auto info = client->Receive<L2C_NoticePveBattleInfoCommand>();
        EXPECT_TRUE(info && info->Teammates.size() > 1);
        client->Receive<L2C_NoticeTransSceneCommand>();
        client->Request<C2L_PveBattleReadiedCommand, L2C_NoticePveGameStartCommand>();
        return info ? info->MapInfo : nullptr;
    }
    // Lets the server fight until somebody has won.
    Msg::EFightingRsultType Fight() const {
        for (int round = 0; round < 40; ++round) {
            const auto report = client->Request<C2L_AutoChooseCommand, L2C_NoticeRoundReportCommand>()->RoundReport;
            if (report->FightEndFlag) return client->Receive<L2C_NoticeEndFightCommand>()->ResultType;
        }
        return {};
    }
    void ClearUp(int object) const {
        const auto trigger = client->Request<C2L_TriggerMapObjCommand, L2C_NoticeTriggerMapObjCommand>(
            [&](auto& request) { request.MapObjectID = object; });
        client->Send<C2L_ClearupMapObjCommand>([&](auto& request) { request.MapObjectID = object; });
        if (trigger->ClearType != Msg::L2C_NoticeTriggerMapObj::Types::ClearType::Fight) return;
        EXPECT_FALSE(client->Receive<L2C_NoticeStartFightCommand>()->FightInfo->Defender->BattleUnitDatas.empty());
        EXPECT_EQ(Fight(), Msg::EFightingRsultType::AttackerWin);
    }

    std::string token;
    std::unique_ptr<PracticeClient> client;
    int64_t character = 0;
};

}  // namespace

TEST_F(RunTest, KeepsWhatATreasureMapPromises) {
    using practice::Affix;
    constexpr int kMap = 116001, kChest = 21, kTraps[]{40, 41};
    const auto leadsTo = [](Affix affix) {
        const auto treasure = std::make_shared<Msg::TreasureData>();
        treasure->Tag = static_cast<int>(affix);
        const auto map = practice::MakeMap(*practice::LeadsTo(kMap), 1);
        practice::ApplyAffix(*map, treasure);
        return map;
    };
    const auto count = [&](Affix affix, const auto& isMeant) {
        int found = 0;
        const auto map = leadsTo(affix);
        for (const auto& room : map->Rooms) found += static_cast<int>(std::ranges::count_if(room->Obstacles, isMeant));
        return found;
    };
    const auto isBoss = [](const auto& object) { return object->IsBoss; };
    EXPECT_EQ(count(Affix::None, isBoss), 1);
    EXPECT_EQ(count(Affix::Echo, isBoss), 2);
    for (int draw = 0; draw < 10; ++draw) {
        EXPECT_EQ(count(Affix::Silence,
                        [&](const auto& object) {
                            return std::ranges::count(kTraps, static_cast<int>(object->SceneObjectID)) > 0;
                        }),
                  0);
        const auto map = leadsTo(Affix::Plenty);
        for (const auto& room : map->Rooms)
            EXPECT_TRUE(room->RoomID == 1 || std::ranges::any_of(room->Obstacles, [](const auto& object) {
                            return object->SceneObjectID == kChest;
                        }));
    }
}

// The followers are far below their master, so the run raises them, but not him.
TEST_F(RunTest, FollowersWhoRiseOnTheWayAreStrongerAtOnce) {
    Start(1006);
    client->Send<C2L_GMTool>([](auto& request) { request.GmParam = "finish"; });
    client->Send<C2L_SettleInfoCommand>();
    const auto news = client->Receive<L2C_PveNoticeUpdateMembersCommand>();
    ASSERT_TRUE(news && news->Data.size() > 1);
    EXPECT_GT(news->Data[1]->Level, 1u);
}

// When a card ends, the pack loses the card's places; what lay there stays the player's.
TEST_F(RunTest, ThePackIsAsLargeAsTheCardsMakeIt) {
    using Msg::BagTag;
    constexpr int kCard = 1, kMonthly = 4, kDish = 106105;
    const auto bag = [&](BagTag tag) {
        return client->Request<C2L_ReqBagCommand, C2L_RspBagCommand>([=](auto& request) { request.BagTag = tag; })->Bag;
    };
    const auto dishes = [&] {
        int count = 0;
        for (const auto& one : {bag(BagTag::Box), bag(BagTag::Pack)})
            for (const auto& slot : one->Info) count += slot->Item->ItemId == kDish ? slot->Count : 0;
        return count;
    };
    const auto command = [&](const std::string& line) {
        client->Send<C2L_GMTool>([&](auto& request) { request.GmParam = line; });
    };
    const auto order = client->Request<C2L_RechargeGet, L2C_RechargeGet>([](auto& request) {
        request.RechargeType = kCard;
        request.RechargeId = kMonthly;
        request.Count = 1;
    });
    const auto page =
        engine::WebRequest::Get("http://127.0.0.1:" + std::to_string(server->WebPort()) + "/pay/" + order->OrderId, 5);
    while (!page->Done()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(bag(BagTag::Pack)->CurSize, 16) << "until a run begins";
    Start(1001);
    EXPECT_EQ(bag(BagTag::Pack)->CurSize, 20);
    client->Request<C2L_ExitInstanceCommand, L2C_NoticeTransSceneCommand>();

    while (bag(BagTag::Pack)->Info.size() < 20) {
        command("give 106105 999");
        const auto box = bag(BagTag::Box);
        for (const auto& slot : box->Info)
            if (slot->Item->ItemId == kDish)
                client->Send<C2L_ReqBagClickMoveCommand>([&](auto& request) {
                    request.DesBagTag = BagTag::Pack;
                    request.SrcIdx = slot->Index;
                });
    }
    const int before = dishes();
    command("day 31");
    Start(1001);
    EXPECT_EQ(bag(BagTag::Pack)->CurSize, 16);
    EXPECT_EQ(bag(BagTag::Pack)->Info.size(), 16u);
    EXPECT_EQ(dishes(), before);
}

TEST_F(RunTest, PutsNothingWhereItWouldMislead) {
    constexpr int kCalledBoss = 5501, kRealm = 1015;
    constexpr uint32_t kBoss = 12, kStairs = 60;  // rows of SceneObjectBase
    const auto things = [](int battle) {
        const auto map = practice::MakeMap(*BattleBaseManager::instance().Find(battle), 1);
        std::multiset<uint32_t> kinds;
        for (const auto& place : map->Roads)
            for (const auto& thing : place->Obstacles) kinds.insert(thing->SceneObjectID);
        for (const auto& place : map->Rooms)
            for (const auto& thing : place->Obstacles) kinds.insert(thing->SceneObjectID);
        return kinds;
    };
    for (int map = 0; map < 50; ++map) {
        const auto behind = things(kCalledBoss);
        EXPECT_EQ(behind.count(kBoss), 1u);
        EXPECT_EQ(behind.count(10) + behind.count(11), 0u);  // the only enemy there is the boss
        EXPECT_EQ(things(kRealm).count(kStairs), 0u);        // a realm's floors are climbed by clearing them
    }
}

TEST_F(RunTest, LeadsThroughRoomsAndFightsToTheReward) {
    const auto map = Start(kTutorial);
    ASSERT_TRUE(map);
    // Walks the whole map and clears what stands there: every room can be reached.
    std::vector<int> way{map->BornRoomID};
    std::unordered_set<int> seen{map->BornRoomID};
    const auto roomOf = [&](int id) {
        return *std::ranges::find(map->Rooms, id, [](const auto& room) { return room->RoomID; });
    };
    const auto walk = [&](int road, int room) {
        const auto notice = client->Request<C2L_EnterRoadCommand, L2C_NoticeEnterRoadCommand>(
            [&](auto& request) { request.RoadID = road; });
        EXPECT_EQ(notice->ToRoomID, room);
        const auto found = std::ranges::find(map->Roads, road, [](const auto& one) { return one->RoadID; });
        for (const auto& object : (*found)->Obstacles)
            if (!std::exchange(object->IsDestroy, true)) ClearUp(object->MapObjectID);
        client->Request<C2L_EnterRoomCommand, L2C_NoticeEnterRoomCommand>(
            [&](auto& request) { request.RoomID = room; });
    };
    while (!way.empty()) {
        const auto room = roomOf(way.back());
        const auto next =
            std::ranges::find_if(room->Direction2RoomID, [&](const auto& one) { return !seen.contains(one.second); });
        if (next == room->Direction2RoomID.end()) {
            way.pop_back();
            if (way.empty()) break;
            for (const auto& [direction, back] : room->Direction2RoomID)
                if (back == way.back()) walk(*room->Direction2RoadID.Find(direction), back);
            continue;
        }
        seen.insert(next->second);
        way.push_back(next->second);
        walk(*room->Direction2RoadID.Find(next->first), next->second);
    }
    EXPECT_EQ(seen.size(), map->Rooms.size());

    const auto end = client->Request<C2L_SettleInfoCommand, L2C_NoticeSettleInfoCommand>();
    EXPECT_TRUE(end->IsFinish);
    EXPECT_FALSE(end->ItemData.empty());
    const auto scene = client->Request<C2L_ExitInstanceCommand, L2C_NoticeTransSceneCommand>();
    EXPECT_EQ(scene->Scene, Msg::EGameScene::House);
    const auto chapters = client->Request<C2L_ReqCheckPointInfoCommand, L2C_RspCheckPointInfoCommand>();
    EXPECT_EQ(chapters->Checkpoint, std::vector{kTutorial});
    EXPECT_EQ((client->Request<C2L_ReqTaskListCommand, L2C_RspTaskListCommand>()->MainTask[0]->State), 1);
}

// The first pet reaches its third star here, which gives everybody nine percent more health.
TEST_F(RunTest, TakesPetsAlongWhoHelp) {
    client->Send<C2L_GMTool>([](auto& request) { request.GmParam = "give 133001 25"; });
    for (const int count : {10, 15})
        client->Request<C2L_PetStarUp, L2C_PetStarUp>([&](auto& request) {
            request.Pid = 1;
            request.Costs = {std::make_shared<Msg::PetItemCost>()};
            request.Costs[0]->ItemId = 133001;
            request.Costs[0]->Num = count;
        });
    const auto own = Enter(*client, character)->UnitAttr;
    const auto info = client->Request<C2L_ReqCheckPointStartCommand, L2C_NoticePveBattleInfoCommand>(
        [](auto& request) { request.Checkpoint = kTutorial; });
    for (const auto& unit : info->Teammates) EXPECT_EQ(unit->UnitAttr->Hp, unit->UnitAttr->MaxHp);
    EXPECT_EQ(info->Teammates[0]->UnitAttr->MaxHp, own->MaxHp + own->MaxHp * 900 / 10'000);
}

TEST_F(RunTest, SendsAfterHimWhatHisBagCannotHold) {
    using practice::Bag, practice::MakeItem;
    constexpr int kAxe = 201001, kDish = 106105;
    client.reset();
    Stop();
    practice::Server asleep({.port = 0, .data = folder / "practice.db"});
    asleep.Do([&] {
        practice::Player& hero = asleep.PlayerOf(character);
        Bag box(hero, Msg::BagTag::Box), pack(hero, Msg::BagTag::Pack), carriage(hero, Msg::BagTag::Gharry);
        while (!box.IsFull()) box.Add(MakeItem(kAxe), 1);
        for (const int item : {kAxe, kDish}) pack.Add(MakeItem(item), 1);
        carriage.Add(MakeItem(kAxe), 1);
        practice::Unload(hero);
        ASSERT_EQ(pack.Cells().size(), 1);
        EXPECT_EQ(pack.Cells().front()->Item->ItemId, kDish);
        EXPECT_TRUE(carriage.Cells().empty());
        const auto& letter = *hero.State<Msg::L2C_MailList>().Mail.back();
        ASSERT_EQ(letter.Info.size(), 1);
        EXPECT_EQ(letter.Info.front()->Item->ItemId, kAxe);
    });
}

// The player keeps the best loot, whether he leaves early or his connection breaks while he sorts it.
TEST_F(RunTest, WhoHasNotSortedHisLootTakesTheBestAlong) {
    using practice::Bag, practice::MakeItem;
    constexpr int kAxe = 201001, kCabbage = 106001;
    const auto carried = [&](Msg::BagTag tag) { return Bag(*server->Find(character), tag).Count(kAxe); };
    for (const bool isCut : {false, true}) {
        Start(kTutorial);
        int64_t before = 0;
        server->Do([&] {
            Bag pack(*server->Find(character), Msg::BagTag::Pack),
                carriage(*server->Find(character), Msg::BagTag::Gharry);
            while (!pack.IsFull()) pack.Add(MakeItem(kCabbage), 999);
            carriage.Add(MakeItem(kAxe, 5), 1);
            Bag(*server->Find(character), Msg::BagTag::Box).RemoveItem(kCabbage, 99'999);  // removes earlier cabbages
            before = carried(Msg::BagTag::Box);
        });
        if (isCut) {
            client->Request<C2L_SettleInfoCommand, L2C_NoticeSettleInfoCommand>();
            client->Request<C2L_IsInPveBattleCommand, L2C_IsInPveBattleCommand>();
        } else {
            client->Request<C2L_ExitInstanceCommand, L2C_NoticeTransSceneCommand>();
        }
        server->Do([&] { EXPECT_EQ(carried(Msg::BagTag::Box), before + 1) << isCut; });
    }
}

TEST_F(RunTest, ABreakdownLastsUntilARest) {
    constexpr int kSuspicion = 3006;
    client.reset();
    Stop();
    {
        practice::Server asleep({.port = 0, .data = folder / "practice.db"});
        asleep.Do([&] {
            Msg::CharacterData& hero = asleep.PlayerOf(character).Character();
            hero.UnitAttr->Pressure = 70;
            hero.BufferInfo->BufferId = kSuspicion;
        });
    }
    PracticeTest::Start();
    client = Join(Login("hero"));
    Enter(*client, character);
    const auto run = client->Request<C2L_ReqCheckPointStartCommand, L2C_NoticePveBattleInfoCommand>(
        [](auto& request) { request.Checkpoint = kTutorial; });
    ASSERT_EQ(run->Teammates[0]->Buffer.size(), 1u);
    EXPECT_EQ(run->Teammates[0]->Buffer[0]->BufferId, kSuspicion);
    client->Request<C2L_ExitInstanceCommand, L2C_NoticeTransSceneCommand>();
    EXPECT_EQ(Enter(*client, character)->BufferInfo->BufferId, kSuspicion);
    client->Send<C2L_ReqRelaxCommand>([](auto& request) { request.RoomType = Msg::RoomType::NiceRoom; });
    EXPECT_EQ(client->Receive<L2C_RspRelaxCommand>()->RetCode, 0);
    EXPECT_EQ(Enter(*client, character)->BufferInfo->BufferId, 0);
}

TEST_F(RunTest, RemembersTheQuickestClimbOfARealm) {
    constexpr int kRealm = 1011;
    const auto tell = [&](const char* order) {
        client->Send<C2L_GMTool>([&](auto& request) { request.GmParam = order; });
    };
    tell("give 108001 3");
    tell("give 102001 3");
    const auto timeOfClimb = [&](bool isSlow) {
        client->Request<C2L_ReqCheckPointStartCommand, L2C_NoticePveBattleInfoCommand>(
            [](auto& request) { request.Checkpoint = kRealm; });
        if (isSlow) tell("day 2");
        tell("finish");
        client->Send<C2L_ExitInstanceCommand>();
        const auto known = client->Request<C2L_ReqCheckPointInfoCommand, L2C_RspCheckPointInfoCommand>();
        client->Send<C2L_ReqResetMijingCommand>([](auto& request) { request.Checkpoint = kRealm; });
        EXPECT_EQ(known->MijingData.front()->BestLevel, 1);
        return known->MijingData.front()->Time;
    };
    EXPECT_GE(timeOfClimb(true), kDay / kSecond);
    EXPECT_LT(timeOfClimb(false), kDay / kSecond);
    EXPECT_LT(timeOfClimb(true), kDay / kSecond);
}

TEST_F(RunTest, WaitsForWhoWasCutOff) {
    ASSERT_TRUE(Start(kTutorial));
    client = Join(token);
    Enter(*client, character);
    EXPECT_EQ((client->Request<C2L_IsInPveBattleCommand, L2C_IsInPveBattleCommand>()->Result), 0);
    const auto last = client->Request<C2L_ReenterLastPveBattleCommand, L2C_ReenterLastPveBattleCommand>();
    EXPECT_EQ(last->InstanceID, static_cast<uint32_t>(kTutorial));
    client->Request<C2L_ExitInstanceCommand, L2C_NoticeTransSceneCommand>();
    EXPECT_NE((client->Request<C2L_IsInPveBattleCommand, L2C_IsInPveBattleCommand>()->Result), 0);
}

TEST_F(RunTest, AWonRunIsOverUnlessHeWentBackIn) {
    const int64_t before = practice::Ahead;
    enum Way { kNone, kFromSettlement, kAfterBreak };
    for (const Way way : {kNone, kFromSettlement, kAfterBreak}) {
        EXPECT_TRUE(Start(kTutorial));
        client->Send<C2L_GMTool>([](auto& request) { request.GmParam = "finish"; });
        EXPECT_NE((client->Request<C2L_SettleInfoCommand, L2C_NoticeSettleInfoCommand>()->TimeStamp), 0);
        if (way == kFromSettlement) client->Request<C2L_Back2PveCommand, L2C_Back2PveCommand>();
        if (way == kAfterBreak) client->Request<C2L_ReenterLastPveBattleCommand, L2C_ReenterLastPveBattleCommand>();
        practice::Ahead += kMinute;
        const auto last = client->Request<C2L_ReenterLastPveBattleCommand, L2C_ReenterLastPveBattleCommand>();
        EXPECT_EQ(last->MapInfo != nullptr, way != kNone) << "who is still asked whether he wants to";
        EXPECT_EQ((client->Request<C2L_IsInPveBattleCommand, L2C_IsInPveBattleCommand>()->Result == 0), way != kNone);
        if (way != kNone) client->Request<C2L_ExitInstanceCommand, L2C_NoticeTransSceneCommand>();
    }
    practice::Ahead = before;
}

TEST_F(RunTest, WhoGivesARunUpSetsOutAnewWithTheSameSupplies) {
    constexpr int kTorch = 107001;
    const auto torches = [this] {
        int count = 0;
        const auto pack = client->Request<C2L_ReqBagCommand, C2L_RspBagCommand>(
            [](auto& request) { request.BagTag = Msg::BagTag::Pack; });
        for (const auto& slot : pack->Bag->Info)
            if (slot->Item->ItemId == kTorch) count += slot->Count;
        return count;
    };
    ASSERT_TRUE(Start(kTutorial));
    const int given = torches();
    EXPECT_GT(given, 0);
    client->Request<C2L_CancelPveBattleCommand, L2C_CancelBattleCommand>();
    ASSERT_TRUE(Start(kTutorial));
    EXPECT_EQ(torches(), given);
}

TEST_F(RunTest, TakesOnlySkillsThatTheUnitHas) {
    const auto map = Start(kTutorial);
    ASSERT_TRUE(map);
    const int road = map->Rooms[0]->Direction2RoadID.begin()->second;
    client->Request<C2L_EnterRoadCommand, L2C_NoticeEnterRoadCommand>([&](auto& request) { request.RoadID = road; });
    const auto found = std::ranges::find(map->Roads, road, [](const auto& one) { return one->RoadID; });
    client->Send<C2L_ClearupMapObjCommand>(
        [&](auto& request) { request.MapObjectID = (*found)->Obstacles[0]->MapObjectID; });
    const auto fight = client->Receive<L2C_NoticeStartFightCommand>()->FightInfo;
    const auto choose = [&](int64_t unit, int skill) {
        return client->Request<C2L_ChoseOperationCommand, L2C_ChoseOperationResultCommand>([&](auto& request) {
            request.OperInfo = std::make_shared<Msg::ChooseOperDef>();
            request.OperInfo->DstId = unit;
            request.OperInfo->SkillOper = std::make_shared<Msg::SkillOper>();
            request.OperInfo->SkillOper->SkillID = static_cast<uint32_t>(skill);
            request.OperInfo->SkillOper->Targets = {fight->Defender->BattleUnitDatas[0]->Uuid};
        });
    };
    const auto& own = fight->Attacker->BattleUnitDatas[0];
    EXPECT_NE(choose(own->Uuid, 300101)->Result, 0);
    EXPECT_NE(choose(fight->Defender->BattleUnitDatas[0]->Uuid, 300101)->Result, 0);
    EXPECT_EQ(choose(own->Uuid, own->Skill[0]->SkillId)->Result, 0);
    const auto report = client->Receive<L2C_NoticeRoundReportCommand>()->RoundReport;
    const auto action = std::ranges::find(report->Actions, own->Uuid, [](const auto& one) { return one->OwnerUUID; });
    ASSERT_NE(action, report->Actions.end());
    EXPECT_EQ((*action)->OperaReport->SkillReport->SkillID, static_cast<uint32_t>(own->Skill[0]->SkillId));
}

TEST_F(RunTest, AsksNobodyWhoIsStunned) {
    ASSERT_TRUE(Start(kTutorial));
    for (const char* order : {"fight 3002", "fight stun"})
        client->Send<C2L_GMTool>([&](auto& request) { request.GmParam = order; });
    ASSERT_TRUE(client->Receive<L2C_NoticeStartFightCommand>());
    EXPECT_EQ((client->Request<C2L_AutoChooseCommand, L2C_NoticeRoundReportCommand>()->RoundReport->Round), 1);
    const auto next = client->Receive<L2C_NoticeRoundReportCommand>();
    ASSERT_TRUE(next) << "his turn is lost, whatever he would choose";
    EXPECT_FALSE(std::ranges::count(next->RoundReport->Actions, character, &Msg::ActionReport::OwnerUUID));
    EXPECT_EQ((client->Request<C2L_AutoChooseCommand, L2C_NoticeRoundReportCommand>()->RoundReport->Round), 3);
}

TEST_F(RunTest, AGiftLastsForTheWholeRun) {
    constexpr int kBells = 8;  // a value of SceneObjectBase::ClearType
    client->Send<C2L_GMTool>([](auto& request) { request.GmParam = "object " + std::to_string(kBells); });
    const auto map = Start(kTutorial);
    ASSERT_TRUE(map);
    const int bells = map->Rooms.front()->Obstacles.front()->MapObjectID;
    client->Request<C2L_TriggerMapObjCommand, L2C_NoticeTriggerMapObjCommand>(
        [&](auto& request) { request.MapObjectID = bells; });
    client->Request<C2L_ClearupMapObjCommand, L2C_NoticeClearupMapObjCommand>([&](auto& request) {
        request.MapObjectID = bells;
        request.CbuffIndex = 1;
    });
    const auto powers = client->Request<C2L_ChooseBuffListCommand, L2C_ChooseBuffListCommand>();
    ASSERT_EQ(powers->BuffId.size(), 1u);
    const auto last = client->Request<C2L_ReenterLastPveBattleCommand, L2C_ReenterLastPveBattleCommand>();
    for (const auto& unit : last->Teammates)
        EXPECT_EQ(std::ranges::count(unit->Buffer, powers->BuffId[0], [](const auto& one) { return one->BufferId; }),
                  1);
}

// Clearing an object uses up a supply, here a shovel against rubble, and a torch after bad luck with a trap.
TEST_F(RunTest, SuppliesHelpWithWhatStandsInTheWay) {
    constexpr int kRubble = 30, kCrossbow = 40, kShovel = 107006, kTorch = 107001, kItems = 1;
    const auto owned = [this](int item) {
        int count = 0;
        const auto pack = client->Request<C2L_ReqBagCommand, C2L_RspBagCommand>(
            [](auto& request) { request.BagTag = Msg::BagTag::Pack; });
        for (const auto& slot : pack->Bag->Info)
            if (slot->Item->ItemId == item) count += slot->Count;
        return count;
    };
    for (const auto& [thing, tool] : {std::pair(kRubble, kShovel), std::pair(kCrossbow, kTorch)}) {
        client->Send<C2L_GMTool>([&](auto& request) { request.GmParam = "object " + std::to_string(thing); });
        const auto map = Start(kTutorial);
        ASSERT_TRUE(map);
        const int object = map->Rooms.front()->Obstacles.front()->MapObjectID;
        const int before = owned(tool);
        if (thing == kRubble)
            client->Send<C2L_TriggerMapObjCommand>([&](auto& request) { request.MapObjectID = object; });
        else  // a party that walks past a trap has stepped on it
            client->Send<C2L_MoveCommand>([](auto& request) {
                request.Pos = std::make_shared<Msg::MapPosition>();
                request.Pos->XGrid = 28;
            });
        EXPECT_EQ(client->Receive<L2C_NoticeTriggerMapObjCommand>()->MapObjectID, object);
        const auto cleared =
            client->Request<C2L_ClearupMapObjCommand, L2C_NoticeClearupMapObjCommand>([&](auto& request) {
                request.MapObjectID = object;
                request.ResultTrap = Msg::ResultTrap::Bad;
            });
        EXPECT_EQ(cleared->Result->ResultType, kItems);
        EXPECT_NE(cleared->Result->TipsId, 0);
        EXPECT_EQ(owned(tool), before - 1);
        client->Request<C2L_CancelPveBattleCommand, L2C_CancelBattleCommand>();
    }
}
