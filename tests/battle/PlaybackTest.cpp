// How rounds are shown, on the real products: trees, skill files, and whole fights that are cut short.
#include "RandomServer.h"
#include "StageFixture.h"
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingBuilder.h"
#include "battle/fight/FightingEvents.h"
#include "battle/fight/FightingHelper.h"
#include "battle/playback/BuffData.h"
#include "battle/playback/PlaybackNeeds.h"
#include "battle/playback/actions/Actions.h"
#include "battle/playback/skills/BTSkillDataMgr.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "protocol/FightCommands.h"
#include "tables/catalogue/Skills.h"
#include "world/builders/PreLoader.h"
#include "world/units/Unit.h"
#include "world/units/UnitBuffComponent.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

namespace {

using namespace BT;
using testing::ElementsAre;

// ---- Trees

std::vector<std::string> sSeen;

void See(BTDatabase&, std::string what) { sSeen.push_back(what); }
Course SeeLong(BTDatabase&, std::string what) {
    const Undo undo([what] { sSeen.push_back(what + " undone"); });
    sSeen.push_back(what);
    co_await Seconds{1};
    sSeen.push_back(what + " later");
}
void Throw(BTDatabase&) { throw std::runtime_error("no such thing"); }

class Trees : public GameFixture {
protected:
    static std::vector<std::string> Seen() { return std::exchange(sSeen, {}); }
    static EBTResult Tick(BTNode& node, float seconds = 0.02f) {
        engine::Time::Advance(seconds);
        return node.Tick();
    }
    BTDatabase stage;
};

TEST_F(Trees, PlayOneAfterTheOtherOrAllAtOnce) {
    BTSequence row;
    auto both = std::make_unique<BTParallelSequence>();
    both->AddChild(Do<SeeLong>(std::string("a")));
    both->AddChild(Do<See>(std::string("b")));
    row.AddChild(std::move(both));
    row.AddChild(nullptr);
    row.AddChild(Do<See>(std::string("c")));
    row.Activate(stage);
    EXPECT_EQ(Tick(row), EBTResult::Running);
    EXPECT_THAT(Seen(), ElementsAre("a", "b"));
    EXPECT_EQ(Tick(row, 1.5f), EBTResult::Running);
    EXPECT_THAT(Seen(), ElementsAre("a later", "a undone"));
    EXPECT_EQ(Tick(row), EBTResult::Success);
    EXPECT_THAT(Seen(), ElementsAre("c"));
}

TEST_F(Trees, UndoWhatIsUnderWayWhenTheyAreDropped) {
    BTSequence row;
    row.AddChild(Do<Throw>());
    row.AddChild(Do<SeeLong>(std::string("a")));
    row.Activate(stage);
    EXPECT_EQ(Tick(row), EBTResult::Running);  // who throws ends alone
    EXPECT_EQ(Tick(row), EBTResult::Running);
    row.Clear();
    EXPECT_THAT(Seen(), ElementsAre("a", "a undone"));
    EXPECT_EQ(Tick(row), EBTResult::Running);  // what was played isn't played again
    EXPECT_EQ(Tick(row), EBTResult::Success);
    EXPECT_THAT(Seen(), testing::IsEmpty());
}

// ---- Fights in a scene

class Playbacks : public StageFixture {
protected:
    void SetUp() override {
        StageFixture::SetUp();
        closeups.Init();
        fight.Init(closeups, nullptr);
        Game::Get<BattleQueue>().SetStage(true);
    }
    void TearDown() override {
        fight.Release();
        closeups.Release();
        StageFixture::TearDown();
    }
    void Pass(float seconds) {
        Frame(seconds);
        fight.Update(seconds);
    }
    // As RandomServer tells it.
    static std::string Seen() {
        std::vector<RandomServer::Fighter> units;
        for (const UnitGroup* side : {FightingHelper::GetAttacker(), FightingHelper::GetDefencer()})
            for (const auto& unit : side->Units()) {
                const bool isDefender = side == FightingHelper::GetDefencer();
                units.push_back({unit->UUID(), isDefender, 0, static_cast<int>(unit->UnitAttrib().Hp), {}});
                const auto* buffs = unit->BuffComponent();
                for (const int type : buffs->BuffTypeOrderList())
                    for (const int64_t id : *buffs->GetBuffIDListByType(type))
                        units.back().buffs[id] = buffs->GetBuffDataByID(id)->Time();
            }
        return RandomServer::Tell(units);
    }
    CloseupMgr closeups;
    FightingBuilder fight{EProcedureType::ExquisiteTower};
};

// Played to the end, or cut short by the time limit: what stands there then is what the server has.
TEST_F(Playbacks, EndAsTheServerSays) {
    bool isOver = false;
    Game::EventMgr().Subscribe<FightingEvents::RoundRptFinishEvent>([&] { isOver = true; });
    for (unsigned seed = 0; seed < 6; ++seed) {
        RandomServer server(seed);
        Say<L2C_NoticeStartFightCommand>(
            [&](auto& notice) { notice.FightInfo = std::make_shared<Msg::FightInfoDef>(server.Start()); });
        ASSERT_TRUE(Until([] { return FightingHelper::GetDefencer() != nullptr; }));
        for (int round = 0; round < 4; ++round) {
            const auto report = server.Round();
            isOver = false;
            Say<L2C_NoticeRoundReportCommand>(
                [&](auto& notice) { notice.RoundReport = std::make_shared<Msg::RoundReport>(report); });
            int frame = 0;
            ASSERT_TRUE(Until([&] {
                Pass(frame++ < 20 * round ? 0.1f : 10);  // longer and longer until it is cut
                return isOver;
            }));
            ASSERT_EQ(Seen(), server.Told()) << "seed " << seed << ", round " << round << ": " << report.ToJson();
            EXPECT_EQ(engine::Time::Scale(), 1);
        }
        Say<L2C_NoticeEndFightCommand>();
        EXPECT_FALSE(FightingHelper::GetDefencer());
    }
}

// What a round needs was loaded before it began: here the disk is gone meanwhile.
TEST_F(Playbacks, ReadNothing) {
    PreLoader scene;
    AddStage(scene);
    const auto stage = scene.StartLoad();
    ASSERT_TRUE(Until([&] { return stage.Done(); }));
    bool isOver = false;
    Game::EventMgr().Subscribe<FightingEvents::RoundRptFinishEvent>([&] { isOver = true; });
    RandomServer server(5);
    Say<L2C_NoticeStartFightCommand>(
        [&](auto& notice) { notice.FightInfo = std::make_shared<Msg::FightInfoDef>(server.Start()); });
    ASSERT_TRUE(Until([] { return FightingHelper::GetDefencer() != nullptr; }));
    const std::filesystem::path resources = folder / "products/RunTimeResources", away = folder / "away";
    for (int round = 0; round < 8; ++round) {
        isOver = false;
        Say<L2C_NoticeRoundReportCommand>(
            [&](auto& notice) { notice.RoundReport = std::make_shared<Msg::RoundReport>(server.Round()); });
        ASSERT_TRUE(Until([&] {
            Pass(0.02f);
            return isOver || engine::Time::Scale() != 1;
        }));
        std::filesystem::rename(resources, away);
        ASSERT_TRUE(Until([&] {
            Pass(0.05f);
            return isOver;
        }));
        std::filesystem::rename(away, resources);
    }
    const auto isMissed = [](const std::string& line) {
        return line.find("assets/bundles") != std::string::npos || line.find("no playback") != std::string::npos;
    };
    EXPECT_THAT(log->lines, testing::Not(testing::Contains(testing::Truly(isMissed))));
}

// For scripts: the state is there at once, its scene lasts.
TEST_F(Playbacks, GiveAStateWithItsScene) {
    constexpr int kCrash = 16;
    RandomServer server(5);
    Say<L2C_NoticeStartFightCommand>(
        [&](auto& notice) { notice.FightInfo = std::make_shared<Msg::FightInfoDef>(server.Start()); });
    ASSERT_TRUE(Until([] { return FightingHelper::GetDefencer() != nullptr; }));
    const Unit& unit = *FightingHelper::GetDefencer()->Units().front();
    const auto report = std::make_shared<Msg::BuffReport>();
    report->TargetUUID = unit.UUID();
    report->BuffUUID = 77;
    report->ResultType = kCrash;
    BTDatabase stage;
    stage.Attacker = FightingHelper::GetAttacker();
    stage.Defencer = FightingHelper::GetDefencer();
    stage.Closeups = &closeups;
    const BTNodePtr state = Do<ActionBuffAttachExBT>(Record<Msg::BuffReport>(report));
    state->Activate(stage);
    EXPECT_EQ(state->Tick(), EBTResult::Running);
    EXPECT_TRUE(unit.BuffComponent()->GetBuffDataByID(77));
    EXPECT_TRUE(Until([&] {
        Pass(0.05f);
        return state->Tick() == EBTResult::Success;
    }));
}

TEST_F(Playbacks, KnowEverySkill) {
    for (const SkillBase& skill : SkillBaseManager::instance().Rows())
        EXPECT_TRUE(BTSkillDataMgr::GetBTSkillRootNode(skill.ID)) << skill.ID;
    for (const int state : {10, 20}) EXPECT_TRUE(BTSkillDataMgr::GetBTSkillRootNode(state));
}

}  // namespace

}  // namespace VurHotfixRunTime
