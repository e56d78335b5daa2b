// Tests how rounds are shown, with the game's own assets: trees, skill files, and whole fights that are cut short.
#include "PlayerData.h"
#include "RandomServer.h"
#include "StageFixture.h"
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingBuilder.h"
#include "battle/fight/FightingHelper.h"
#include "battle/fight/FightingOperateState.h"
#include "battle/hud/FightMainWndEvents.h"
#include "battle/hud/GuideFightWnd.h"
#include "battle/hud/pages/FightMainWnd_RoleInfo.h"
#include "battle/hud/tips/BuffTipsWnd.h"
#include "battle/hud/tips/FightTipsWnd.h"
#include "battle/hud/tips/Tips_FightMonsterWnd.h"
#include "battle/hud/tips/UseTipsWnd.h"
#include "battle/playback/PlaybackNeeds.h"
#include "battle/playback/actions/Actions.h"
#include "battle/playback/actions/Conditions.h"
#include "battle/playback/reports/BTBuffReportGenerate.h"
#include "battle/playback/reports/BTOperRptGenerate.h"
#include "battle/playback/reports/BTRoundRptGenerate.h"
#include "battle/playback/skills/BTSkillDataMgr.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "engine/RealWait.h"
#include "engine/journey/Sight.h"
#include "engine/system/Audio.h"
#include "engine/system/Input.h"
#include "engine/world/Camera.h"
#include "framework/Records.h"
#include "framework/assets/AudioManager.h"
#include "protocol/FightCommands.h"
#include "protocol/PVE.h"
#include "protocol/SkillData.h"
#include "rules/StateKind.h"
#include "support/Seen.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Skills.h"
#include "world/ExtraParams.h"
#include "world/builders/GameDefine.h"
#include "world/builders/PreLoader.h"
#include "world/events/FightingEvents.h"
#include "world/hud/UnitHudFlagComponent.h"
#include "world/units/BuffData.h"
#include "world/units/Unit.h"
#include "world/units/UnitAnimationComponent.h"
#include "world/units/UnitBuffComponent.h"
#include "world/units/UnitEvents.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

namespace {

using namespace BT;
using testing::ElementsAre;

// ---- Behaviour trees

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
    void SetUp() override {
        GameFixture::SetUp();
        sSeen.clear();
    }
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
    EXPECT_EQ(Tick(row), EBTResult::Running);  // only the child that throws ends, not the whole row
    EXPECT_EQ(Tick(row), EBTResult::Running);
    row.Clear();
    EXPECT_THAT(Seen(), ElementsAre("a", "a undone"));
    EXPECT_EQ(Tick(row), EBTResult::Running);  // after Clear, no child is played again
    EXPECT_EQ(Tick(row), EBTResult::Success);
    EXPECT_THAT(Seen(), testing::IsEmpty());
}

// Lists each tree's answers, one every half second: "+" for success, "-" for failure, "." while the tree runs.
TEST_F(Trees, AnswerByTheirKind) {
    const auto yes = [] { return Do<See>(std::string("yes")); };
    const auto no = [] { return If<[](const BTDatabase&) { return false; }>(); };
    const auto with = [](auto node, auto... children) {
        (node->AddChild(std::move(children)), ...);
        return BTNodePtr(std::move(node));
    };
    const auto is = [](bool answer) { return [answer](const BTDatabase&) { return answer; }; };
    const auto checked = [&](std::vector<BTConditional::Check> checks, EBTLogic logic) {
        return std::make_unique<BTConditionEvaluator>(std::move(checks), logic, yes());
    };
    const std::tuple<const char*, BTNodePtr, const char*> kCases[]{
        {"blank", BTActionBlank(), "...."},
        {"blank beside another", with(std::make_unique<BTParallelSelector>(), BTActionBlank(), yes()), "+"},
        {"inverter", std::make_unique<BTInverter>(no()), "+"},
        {"inverter of what goes on", std::make_unique<BTInverter>(BTActionBlank()), "..."},
        {"always succeed", std::make_unique<BTAlwaySucceed>(no()), "+"},
        {"delay", std::make_unique<BTDelay>(1.0f, no()), ".-"},
        {"timer", std::make_unique<BTTimer>(1.5f, no()), "..-"},
        {"repeater", std::make_unique<BTRepeater>(2, false, no()), "..+"},
        {"repeater of nothing", std::make_unique<BTRepeater>(0, false, no()), "+"},
        {"repeater until it fails", std::make_unique<BTRepeater>(true, no()), "-"},
        {"repeater for ever", std::make_unique<BTRepeater>(false, no()), "....."},
        {"all hold", checked({is(true), is(true)}, EBTLogic::And), "+"},
        {"not all hold", checked({is(true), is(false)}, EBTLogic::And), "-"},
        {"one holds", checked({is(false), is(true)}, EBTLogic::Or), "+"},
        {"none of none", checked({}, EBTLogic::Or), "-"},
        {"all of none", checked({}, EBTLogic::And), "+"},
        {"weights", with(std::make_unique<BTWeightRandomSelector>(std::vector{0, 3}), no(), yes()), "+"},
        {"by chance until none is left", with(std::make_unique<BTWeightRandomSelector>(), no(), no()), ".-"},
        {"is a skill's", BTCompareData(&BTDatabase::Kind, EBTReportType::Skill), "+"},
        {"is a buff's", BTCompareData(&BTDatabase::Kind, EBTReportType::BuffOnly), "-"},
        {"has a skill", BTCompareData(&BTDatabase::Skill), "-"},
    };
    for (const auto& [name, node, expected] : kCases) {
        node->Activate(stage);
        std::string answers;
        while (answers.size() < std::string_view(expected).size())
            answers += "+-."[static_cast<int>(Tick(*node, 0.5f))];
        EXPECT_EQ(answers, expected) << name;
    }
}

TEST_F(Trees, CallBackWhenTickedOrCleared) {
    const std::tuple<EBTExecuteOpt, int, int> kCases[]{
        {EBTExecuteOpt::OnTick, 1, 1}, {EBTExecuteOpt::OnClear, 0, 2}, {EBTExecuteOpt::Both, 1, 3}};
    for (const auto& [when, afterTicks, afterClears] : kCases) {
        int calls = 0;
        const BTNodePtr node = BTActionCallback([&](BTDatabase&) { ++calls; }, when);
        node->Activate(stage);
        for (int tick = 0; tick < 2; ++tick) EXPECT_EQ(Tick(*node), EBTResult::Success);
        EXPECT_EQ(calls, afterTicks);
        for (int clear = 0; clear < 2; ++clear) node->Clear();
        EXPECT_EQ(calls, afterClears);
    }
    BTSequence row;
    row.AddChild(BTActionResetData(&BTDatabase::Kind, EBTReportType::BuffOnly, EBTExecuteOpt::OnTick));
    row.AddChild(BTActionResetData(&BTDatabase::Kind, EBTReportType::Skill, EBTExecuteOpt::OnClear));
    row.AddChild(BTActionBlank());
    row.Activate(stage);
    for (int tick = 0; tick < 3; ++tick) EXPECT_EQ(Tick(row), EBTResult::Running);
    EXPECT_EQ(stage.Kind, EBTReportType::BuffOnly);
    row.Clear();
    EXPECT_EQ(stage.Kind, EBTReportType::Skill);
}

// Reads every kind of node that a skill file may name, also kinds that no file names yet.
TEST_F(Trees, AreReadWhateverTheirFilesName) {
    Msg::BTSkillData file;
    const auto node = file.RootNodeData = std::make_shared<Msg::BTSkillNodeData>();
    node->ConditionalIsAdditionalDamageData = std::make_shared<Msg::ConditionalIsAdditionalDamageData>();
    node->DecoratorTimer = std::make_shared<Msg::DecoratorTimerData>();
    node->DecoratorDelay = std::make_shared<Msg::DecoratorDelayData>();
    node->DrtIsHited = std::make_shared<Msg::DecoratorIsHitedData>();
    node->DrtIsEqualClearObjResult = std::make_shared<Msg::DrtIsEqualClearObjResultData>();
    node->ActionLog = std::make_shared<Msg::ActionLogData>();
    node->ActionWait = std::make_shared<Msg::ActionWaitData>();
    node->ActionWaitRandom = std::make_shared<Msg::ActionWaitRandomData>();
    node->ActionPlayAnimation = std::make_shared<Msg::ActionPlayAnimationData>();
    node->ActionPlayEffect = std::make_shared<Msg::ActionPlayEffectData>();
    node->ActionUnitCloseup = std::make_shared<Msg::ActionUnitCloseupData>();
    node->ActionCameraCloseup = std::make_shared<Msg::ActionCameraCloseupData>();
    node->ActionUnitMovement = std::make_shared<Msg::ActionUnitMovementData>();
    node->ActionResetUnit = std::make_shared<Msg::ActionResetUnitData>();
    node->ActionResetCamera = std::make_shared<Msg::ActionResetCameraData>();
    node->ActionConnectExSkill = std::make_shared<Msg::ActionConnectExSkillData>();
    node->ActionSceneObjCloseup = std::make_shared<Msg::ActionSceneObjCloseupData>();
    node->ActionPlayEffectEx = std::make_shared<Msg::ActionPlayEffectExData>();
    node->ActionPlaySound = std::make_shared<Msg::ActionPlaySoundData>();
    node->ActionUnitCloseupOffset = std::make_shared<Msg::ActionUnitCloseupOffsetData>();
    node->ChildNodes.push_back(std::make_shared<Msg::BTSkillNodeData>());
    std::vector<int> unknown;
    for (int kind = -1; kind <= 46; ++kind) {
        node->NodeType = static_cast<Msg::EBTSkillNodeType>(kind);
        if (!BTSkillDataMgr::SkillData2BTNode(file)) unknown.push_back(kind);
    }
    EXPECT_THAT(unknown, ElementsAre(-1, 5, 6, 7, 8, 9, 15, 16, 17, 18, 19, 25, 26, 27, 28, 29, 46));
}

// ---- Fights in a scene

class Playbacks : public StageFixture {
protected:
    void SetUp() override {
        StageFixture::SetUp();
        closeups.Init();
        fight.Init(closeups, nullptr);
        Game::Get<BattleQueue>().SetSceneLoaded(true);
        ExtraParams::FightReleaseSkillTime = 20;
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
    // Returns where the unit's body is on the screen.
    static engine::Vec2 PlaceOf(const Unit& unit) {
        const engine::Vec3 body = unit.TouchNodeGo()->Position() + engine::Vec3{0, 0.5f, 0};  // above the feet
        return GameDefine::CurrentCamera->WorldToScreen(body).Flat();
    }
    // Gives the game its sound, which nobody hears; returns what plays the music.
    static engine::AudioSource* StartSound() {
        ::setenv("SDL_AUDIODRIVER", "dummy", 1);
        engine::Node* root = engine::Node::Create("AudioMgr");
        auto* music = engine::Node::Create("BgmAudioSource", root)->Add<engine::AudioSource>();
        engine::Node::Create("ExAudioSourceRoot", root);
        Game::AudioMgr().Init(root);
        return music;
    }
    // Begins a fight, and waits until both sides stand.
    void Begin(const std::function<void(Msg::FightInfoDef&)>& change = {}) {
        RandomServer server(5);
        Begin(server, change);
    }
    void Begin(RandomServer& server, const std::function<void(Msg::FightInfoDef&)>& change = {}) {
        Say<L2C_NoticeStartFightCommand>([&](auto& notice) {
            notice.FightInfo = std::make_shared<Msg::FightInfoDef>(server.Start());
            if (change) change(*notice.FightInfo);
        });
        ASSERT_TRUE(Until([] { return FightingHelper::GetDefencer() != nullptr; }));
        stage.Attacker = FightingHelper::GetAttacker();
        stage.Defencer = FightingHelper::GetDefencer();
        stage.Closeups = &closeups;
    }
    // Begins a fight in which the hero knows these skills.
    void BeginWith(const std::vector<int>& skills) {
        Begin([&](auto& info) {
            for (const int id : skills) {
                auto& skill = Records::Add(info.Attacker->BattleUnitDatas.front()->Skill);
                skill.SkillId = id;
                skill.Level = 1;
                skill.IsNotLimitCount = true;
            }
        });
    }
    // Returns the report of a common blow.
    static std::shared_ptr<Msg::SkillOperReport> Blow(int64_t striker, int64_t struck) {
        const auto skill = std::make_shared<Msg::SkillOperReport>();
        skill->OwnerUUID = striker;
        skill->SkillID = kStroke;
        Records::Add(skill->Targets).TargetUUID = struck;
        return skill;
    }
    static Msg::OperaReport Strike(int64_t striker, int64_t struck) {
        Msg::OperaReport action;
        action.Oper = Msg::EOperType::Skill;
        action.SkillReport = Blow(striker, struck);
        return action;
    }
    // Adds to a report that a unit's health changes by this much, and what it is then.
    static void ChangeHealth(std::shared_ptr<Msg::AlterValue>& report, int difference, int health,
                             Msg::EAttriDataType type = Msg::EAttriDataType::Reduce) {
        if (!report) report = std::make_shared<Msg::AlterValue>();
        auto& change = Records::Add(report->AttriDatas);
        change.AttriType = Msg::EAttributeType::Hp;
        change.Type = type;
        change.Value = health;
        change.Dvalue = difference;
    }
    // Plays a tree to its end.
    void Play(BTNode& tree) {
        tree.Activate(stage);
        EXPECT_TRUE(Until([&] {
            Pass(0.05f);
            return tree.Tick() == EBTResult::Success;
        }));
    }
    static constexpr int kStroke = 101001;  // a row of SkillBase
    // Returns a report of this state on the unit.
    static std::shared_ptr<Msg::BuffReport> State(
        const Unit& unit, int64_t id, int state,
        Msg::BuffReport::Types::EAlterType change = Msg::BuffReport::Types::EAlterType::Add) {
        auto report = std::make_shared<Msg::BuffReport>();
        report->TargetUUID = unit.UUID();
        report->BuffUUID = id;
        report->ResultType = state;
        report->Type = change;
        return report;
    }
    // Returns the effects that are playing on the unit, an "<" before each that is mirrored.
    static std::string Effects(const Unit& unit) {
        std::string names;
        for (const auto& place : unit.EffectNode()->Children())
            for (const auto& effect : place->Children()) {
                const std::string& name = effect->Name();
                names += (names.empty() ? "" : " ") + std::string(place->LocalEulerAngles().y > 90 ? "<" : "") +
                         name.substr(0, name.find('('));
            }
        return names;
    }
    // Returns the last number that came up over a unit: its kind and its value.
    static std::string Number() {
        const auto& shown = CameraHelper::HudPopupCanvasRootGo->Children();
        if (shown.empty()) return "";
        const std::string& name = shown.back()->Name();
        return name.substr(0, name.find('(')) + " " + TextOf(shown.back().get(), "Text_Value");
    }
    // Returns the text that is shown at this spot over the fight; nothing if there is none.
    static std::string Tip(const char* spot) {
        const auto* window = Game::WindowsMgr().FindWindow<FightTipsWnd>();
        return window && window->IsVisible() ? engine::VisibleText(window->gameObject()->Find(spot)) : "";
    }
    // Returns the units in the scene, written as RandomServer::Told does.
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
    BTDatabase stage;
};

// Whether a round plays to its end or the time limit cuts it short, the scene then shows the server's state.
TEST_F(Playbacks, EndAsTheServerSays) {
    bool isOver = false;
    Game::EventMgr().Subscribe<FightingEvents::RoundRptFinishEvent>([&] { isOver = true; });
    for (unsigned seed = 0; seed < 6; ++seed) {
        RandomServer server(seed);
        Begin(server);
        for (int round = 0; round < 4; ++round) {
            const auto report = server.Round();
            isOver = false;
            Say<L2C_NoticeRoundReportCommand>(
                [&](auto& notice) { notice.RoundReport = std::make_shared<Msg::RoundReport>(report); });
            int frame = 0;
            ASSERT_TRUE(Until([&] {
                Pass(frame++ < 20 * round ? 0.1f : 10);  // later rounds play longer before the time limit cuts them
                return isOver;
            }));
            ASSERT_EQ(Seen(), server.Told()) << "seed " << seed << ", round " << round << ": " << report.ToJson();
            for (const auto& unit : FightingHelper::GetAttacker()->Units())
                EXPECT_EQ(unit->AnimationComponent()->AnimationName(), "idle_atk") << "ready for the next round";
            EXPECT_EQ(engine::Time::Scale(), 1);
        }
        Say<L2C_NoticeEndFightCommand>();
        EXPECT_FALSE(FightingHelper::GetDefencer());
    }
}

// Resets the controllers after 0, 1, 2 ... frames of a fight's loading.
TEST_F(Playbacks, MayBeOverBeforeTheyAreLoaded) {
    for (int frames = 0; frames < 40; ++frames) {
        Say<L2C_NoticeStartFightCommand>([&](auto& notice) {
            notice.FightInfo = std::make_shared<Msg::FightInfoDef>(RandomServer(static_cast<unsigned>(frames)).Start());
        });
        for (int frame = 0; frame < frames; ++frame) Pass(0.01f);
        Game::ControllerMgr().Reset();
        for (int frame = 0; frame < 5; ++frame) Pass(0.01f);
    }
    RandomServer server(40);
    Say<L2C_NoticeStartFightCommand>(
        [&](auto& notice) { notice.FightInfo = std::make_shared<Msg::FightInfoDef>(server.Start()); });
    EXPECT_TRUE(Until([&] { return FightingHelper::GetDefencer() && Seen() == server.Told(); })) << "the next one";
}

// A round reads no files while it plays: the test moves the bundles away when the round has begun.
TEST_F(Playbacks, ReadNothing) {
    PreLoader scene;
    AddStage(scene);
    const auto loaded = scene.StartLoad();
    ASSERT_TRUE(Until([&] { return loaded.Done(); }));
    bool isOver = false;
    Game::EventMgr().Subscribe<FightingEvents::RoundRptFinishEvent>([&] { isOver = true; });
    RandomServer server(5);
    Begin(server);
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

// Targets list a boss, who stands alone, once for each place that a skill aims at, and each party member once.
TEST_F(Playbacks, AimAtEveryPlaceInBossFights) {
    RandomServer server(5);
    Begin(server);
    UnitGroup &party = *FightingHelper::GetAttacker(), &enemies = *FightingHelper::GetDefencer();
    Pass(0.2f);
    ASSERT_TRUE(Until([] { return !engine::RealWait::Any(); }));  // the units' figures load in the background
    Pass(4);
    const auto aimedWith = [&](const SkillBase& skill, const Unit& touched) {
        FightingOperateState choosing;
        const auto asked =
            choosing.Start(party.Units().front()->UUID(), party, enemies, FightMode::Of(EProcedureType::WorldBoss));
        Game::EventMgr().FireNow(FightMainSkillWndEvent::SelectSkillEvent{&skill});
        engine::Input::Press(PlaceOf(touched));
        for (int frame = 0; frame < 4; ++frame) {
            Frame(0.02f);
            choosing.Update();
            if (frame == 1) engine::Input::Release();
        }
        return asked.Done() && asked.await_resume() ? asked.await_resume()->Targets : std::vector<int64_t>();
    };
    const auto aimedAt = [&](int skill, const Unit& touched) {
        return aimedWith(*SkillBaseManager::instance().Find(skill), touched);
    };
    constexpr int kCharm = 102004, kTaunt = 101004;  // both skills aim at all four places
    EXPECT_EQ(aimedAt(kCharm, *party.Units()[1]).size(), party.Units().size());
    const Unit& boss = *enemies.Units().front();
    EXPECT_EQ(aimedAt(kTaunt, boss), std::vector<int64_t>(4, boss.UUID()));
    EXPECT_EQ(aimedAt(kStroke, boss), std::vector<int64_t>(2, boss.UUID())) << "it strikes two places";
    constexpr int kGuard = 200202;  // for one friend: the one who is touched
    EXPECT_THAT(aimedAt(kGuard, *party.Units()[1]), ElementsAre(party.Units()[1]->UUID()));
    SkillBase anywhere = *SkillBaseManager::instance().Find(kCharm);
    anywhere.AimPos.Pos.clear();
    EXPECT_THAT(aimedWith(anywhere, *party.Units()[1]), ElementsAre(party.Units()[1]->UUID())) << "it names no places";
}

// Lists for each scene and mode whether the player's first turn, and his later ones, begin with a chosen skill.
TEST_F(Playbacks, HaveASkillReadyWhereTheModeSaysSo) {
    using enum Msg::SetModeType;
    BeginWith({kStroke});
    UnitGroup &party = *FightingHelper::GetAttacker(), &enemies = *FightingHelper::GetDefencer();
    const int64_t hero = party.Units().front()->UUID();
    int chosen = 0;
    Game::EventMgr().Subscribe<FightMainSkillWndEvent::SelectSkillEvent>([&] { ++chosen; });
    struct Case {
        EProcedureType scene;
        Msg::SetModeType mode;
        bool isReadyAtFirst, isReadyLater;
    };
    for (const Case& one : {Case{EProcedureType::Pve, SemiManual, true, true},
                            {EProcedureType::Pve, Hosting, false, false},
                            {EProcedureType::ExquisiteTower, SemiManual, false, true},
                            {EProcedureType::WorldBoss, SemiManual, false, false},
                            {EProcedureType::WorldBoss, FullManual, false, true},
                            {EProcedureType::PvpReal, FullManual, false, false}}) {
        Game::Get<FightingController>().SetMode(one.mode);
        FightingOperateState choosing;
        const auto isReady = [&] {
            choosing.Start(hero, party, enemies, FightMode::Of(one.scene)).Forget();
            chosen = 0;
            choosing.Update();
            return chosen > 0;
        };
        EXPECT_EQ(isReady(), one.isReadyAtFirst);
        Game::EventMgr().FireNow(FightMainSkillWndEvent::SelectSkillEvent{SkillBaseManager::instance().Find(kStroke)});
        EXPECT_EQ(isReady(), one.isReadyLater);
    }
}

// The player can put a chosen item away again. While he chooses, the unit whose turn it is stands in the light.
TEST_F(Playbacks, LetThePlayerChooseAnew) {
    constexpr int kOther = 101002, kBandage = 107002, kPlace = 2;
    BeginWith({kOther, kStroke});
    Carry({{kPlace, kBandage}});
    ASSERT_TRUE(Until([] { return Game::Get<FightingController>().mCurRole != 0; }));
    UnitGroup &party = *FightingHelper::GetAttacker(), &enemies = *FightingHelper::GetDefencer();
    const auto isGrey = [&party](size_t place) { return party.Units()[place]->Color() != engine::Color(); };
    std::vector<int> chosen;
    Game::EventMgr().Subscribe<FightMainSkillWndEvent::SelectSkillEvent>(
        [&](const FightMainSkillWndEvent::SelectSkillEvent& event) { chosen.push_back(event.SelectedSkill->ID); });
    FightingOperateState choosing;
    choosing.Start(party.Units().front()->UUID(), party, enemies, FightMode::Of(EProcedureType::Pve)).Forget();
    choosing.Update();
    EXPECT_THAT(std::exchange(chosen, {}), ElementsAre(kStroke)) << "the skill with the lowest number";
    EXPECT_FALSE(isGrey(0));
    EXPECT_TRUE(isGrey(1));
    Game::EventMgr().FireNow(FightMainBagWndEvent::SelectItemEvent{kPlace});
    auto* card = Game::WindowsMgr().FindWindow<UseTipsWnd>();
    ASSERT_TRUE(card && Until([card] { return card->IsVisible() && !card->IsLoading(); }));
    EXPECT_EQ(Reads(card->gameObject()), "绷带 请选择使用的对象");
    choosing.Update();
    EXPECT_THAT(chosen, testing::IsEmpty());
    card->Close();
    choosing.Update();
    choosing.Update();
    EXPECT_THAT(chosen, ElementsAre(kStroke));
    EXPECT_TRUE(isGrey(1));
    Game::Get<FightingController>().SetMode(Msg::SetModeType::Hosting);
    EXPECT_FALSE(isGrey(1)) << "the server chooses now";
}

// The player chooses for his own character, and in full manual mode also for the next unit. When he has chosen for all,
// nobody is grey any more.
TEST_F(Playbacks, AskForOthersOnlyInFullManualMode) {
    constexpr int kSmash = 101006;  // a row of SkillBase
    EnterAs(1);
    auto& fighting = Game::Get<FightingController>();
    for (const auto& [mode, next] : {std::pair{Msg::SetModeType::SemiManual, 1}, {Msg::SetModeType::FullManual, 2}}) {
        fighting.SetMode(mode);
        fighting.mCurRole = 0;
        Begin();
        ASSERT_TRUE(Until([&] { return fighting.mCurRole == 1; }));
        Pass(0.2f);
        ASSERT_TRUE(Until([] { return !engine::RealWait::Any(); }));  // the units' figures load in the background
        Pass(4);
        Game::EventMgr().FireNow(FightMainSkillWndEvent::SelectSkillEvent{SkillBaseManager::instance().Find(kSmash)});
        const auto& party = FightingHelper::GetAttacker()->Units();
        EXPECT_NE(party.back()->Color(), engine::Color());
        engine::Input::Press(PlaceOf(*FightingHelper::GetDefencer()->Units().front()));
        Pass(0.02f);
        Pass(0.02f);
        engine::Input::Release();
        Pass(0.02f);
        EXPECT_EQ(fighting.mCurRole, next);
        EXPECT_EQ(party.back()->Color(), engine::Color());
        Say<L2C_NoticeEndFightCommand>();
    }
}

// In full manual mode the server hears whom each choice is for; the hourglass stands over whoever is still to choose.
TEST_F(Playbacks, SendEachChoiceForItsUnit) {
    constexpr int kSmash = 101006, kSalve = 107004, kPlace = 2;
    EnterAs(1);
    Carry({{kPlace, kSalve}});
    auto& fighting = Game::Get<FightingController>();
    fighting.SetMode(Msg::SetModeType::FullManual);
    Begin();
    ASSERT_TRUE(Until([&] { return fighting.mCurRole == 1; }));
    Pass(0.2f);
    ASSERT_TRUE(Until([] { return !engine::RealWait::Any(); }));  // the units' figures load in the background
    Pass(4);
    Connect();
    const auto& party = FightingHelper::GetAttacker()->Units();
    const auto& enemies = FightingHelper::GetDefencer()->Units();
    const auto waitFor = [&party] {
        std::string units;
        for (const auto& unit : party)
            if (unit->HudFlagComponent()->Flag()->Instance()->Find("Image_Time")->ActiveSelf())
                units += std::to_string(unit->UUID());
        return units;
    };
    const auto touch = [this](const Unit& unit) {
        engine::Input::Press(PlaceOf(unit));
        Pass(0.02f);
        Pass(0.02f);
        engine::Input::Release();
        Pass(0.02f);
        return Asked<C2L_ChoseOperationCommand>().OperInfo;
    };
    const auto strike = [&](const Unit& enemy) {
        Game::EventMgr().FireNow(FightMainSkillWndEvent::SelectSkillEvent{SkillBaseManager::instance().Find(kSmash)});
        const auto choice = touch(enemy);
        EXPECT_EQ(choice->SkillOper->Targets, std::vector{enemy.UUID()});
        return choice->DstId;
    };
    EXPECT_EQ(waitFor(), "1");
    EXPECT_EQ(strike(*enemies[0]), 1);
    EXPECT_EQ(waitFor(), "2");
    EXPECT_EQ(strike(*enemies[1]), 2);
    Game::EventMgr().FireNow(FightMainBagWndEvent::SelectItemEvent{kPlace});
    const auto gift = touch(*party[0]);
    EXPECT_EQ(std::pair(gift->ItemOper->Slot, gift->ItemOper->Target), std::pair(kPlace, int64_t{1}));
    EXPECT_EQ(strike(*enemies[0]), 4);
    EXPECT_EQ(waitFor(), "");
    EXPECT_EQ(fighting.mCurRole, 1) << "the pages show the hero again";
}

// When the time is up, the server decides for all units, and the player is asked for none of them.
TEST_F(Playbacks, AskNobodyWhenTheTimeIsUp) {
    int asked = 0;
    Game::EventMgr().Subscribe<FightingEvents::OpenSkillClickEvent>([&asked] { ++asked; });
    EnterAs(1);
    Game::Get<FightingController>().SetMode(Msg::SetModeType::FullManual);
    Begin();
    ASSERT_TRUE(Until([&] { return asked > 0; }));
    Connect();
    Pass(15);  // of the 20 seconds that there are to choose
    EXPECT_EQ(asked, 1);
    Pass(10);
    Pass(0.1f);
    EXPECT_EQ(asked, 1);
    Asked<C2L_AutoChooseCommand>();
}

// The lesson about the first fight points at the nearest of the enemies whom the skill can hit.
TEST_F(Playbacks, TeachWhomToStrike) {
    EnterAs(1);
    BeginWith({kStroke});
    ASSERT_TRUE(Until([] { return Game::Get<FightingController>().mCurRole == 1; }));
    Pass(1);
    Open<FightMainWnd_RoleInfo>();
    engine::Node* lesson = Open<GuideFightWnd>()->gameObject();
    for (const auto& [page, button] : {std::pair{"Step0", "bgmask"}, {"Step1", "bgmask"}, {"Step2", "Mask"}}) {
        Click(lesson->Find(page)->Find(button));
        Frame(0.3f);
    }
    ASSERT_TRUE(lesson->Find("Step3")->ActiveSelf());
    engine::Node* mark = lesson->Find("TargetPos");
    const engine::Vec2 place = engine::Canvas::WorldToScreen(mark->Position(), mark->Layer());
    const Unit& nearest = *FightingHelper::GetDefencer()->Units().front();
    EXPECT_LT((place - GameDefine::CurrentCamera->WorldToScreen(nearest.Transform()->Position()).Flat()).Length(), 1);
    Game::WindowsMgr().CloseWindow<GuideFightWnd>();  // an open guide would block all other touches
}

TEST_F(Playbacks, MarkThoseWhoAreBadlyHurt) {
    Begin();
    const Unit& unit = *FightingHelper::GetAttacker()->Units().front();
    for (const auto& [health, isMarked] : {std::pair{20u, true}, {60u, false}}) {
        unit.UnitAttrib().Hp = health;
        Pass(1.1f);
        Pass(1.1f);
        EXPECT_EQ(unit.EffectNode()->Find("effectObj") != nullptr, isMarked) << health;
    }
}

// An item is used while the party opens a chest: the close view stays until both have been shown.
TEST_F(Playbacks, ShareTheStage) {
    Begin();
    Unit& unit = *FightingHelper::GetAttacker()->Units().front();
    const engine::Node* row = unit.Transform()->Parent();
    const float place = unit.Position().x;
    auto chest = closeups.Play(), bandage = closeups.Play();
    closeups.Units.AddUnit(unit, 0, 0.3f, 0, false);
    const engine::Ref<engine::Node> copy = engine::Node::Create("chest");
    closeups.Objects.AddGameObject(copy, 0, 0, 0);
    engine::Time::SetScale(2.5f);
    bandage = nullptr;
    EXPECT_NE(unit.Transform()->Parent(), row);
    EXPECT_NE(unit.Position().x, place);
    EXPECT_TRUE(copy);
    chest = nullptr;
    EXPECT_EQ(unit.Transform()->Parent(), row);
    EXPECT_FLOAT_EQ(unit.Position().x, place);
    EXPECT_EQ(engine::Time::Scale(), 1);
    Frame();
    EXPECT_FALSE(copy);
}

// The camera comes nearer, shakes with the blow, and goes back as it came.
TEST_F(Playbacks, ComeNearerInCloseViews) {
    const auto zoom = [this] { return closeups.Objs.ActionCamera->fieldOfView; };
    const float before = zoom();
    const engine::Vec3 rest = closeups.Objs.CameraNode->LocalPosition();
    const auto view = std::make_shared<Msg::ActionCameraCloseupData>();
    view->CameraActionID = 1;
    const auto back = std::make_shared<Msg::ActionResetCameraData>();
    back->Duration = 600;
    stage.Closeups = &closeups;
    const BTNodePtr nearer = Do<ActionCameraCloseup>(Record<Msg::ActionCameraCloseupData>(view));
    nearer->Activate(stage);
    bool hasShaken = false;
    EXPECT_TRUE(Until([&] {
        Pass(0.05f);
        const bool isOver = nearer->Tick() == EBTResult::Success;
        hasShaken = hasShaken || closeups.Objs.CameraNode->LocalPosition().x != rest.x;
        return isOver;
    }));
    const float near = before * static_cast<float>(CloseupBaseManager::instance().Find(1)->CloseUp.ScaleFactor) / 100;
    EXPECT_FLOAT_EQ(zoom(), near);
    EXPECT_TRUE(hasShaken);
    EXPECT_EQ(GameDefine::CurrentCamera, closeups.Objs.ActionCamera);
    EXPECT_TRUE(closeups.Objs.CameraNode->ActiveSelf());
    const BTNodePtr away = Do<ActionResetCamera>(Record<Msg::ActionResetCameraData>(back));
    away->Activate(stage);
    for (int frame = 0; frame < 5; ++frame) {
        away->Tick();
        Pass(0.05f);
    }
    EXPECT_GT(zoom(), near);
    EXPECT_LT(zoom(), before);
    Play(*away);
    EXPECT_EQ(zoom(), before);
    EXPECT_EQ(closeups.Objs.CameraNode->LocalPosition().x, rest.x);
    EXPECT_EQ(GameDefine::CurrentCamera, CameraHelper::MainCamera);
    EXPECT_FALSE(closeups.Objs.CameraNode->ActiveSelf());
}

// A close view lights only its own units, not those of the view before. Touches find every unit at any time.
TEST_F(Playbacks, LightOnlyThoseWhomACloseViewIsAbout) {
    Begin();
    const auto& party = FightingHelper::GetAttacker()->Units();
    const int touched = party[0]->TouchNodeGo()->Layer();
    const auto isLit = [&](size_t place) {
        return party[place]->AnimationNode()->Layer() == closeups.Objs.ActionNode(0)->Layer();
    };
    for (const size_t place : {0u, 1u}) {
        closeups.Units.AddUnit(*party[place], 0, 0, 0, false);
        EXPECT_EQ(isLit(0), place == 0);
        EXPECT_EQ(isLit(1), place == 1);
        EXPECT_EQ(party[place]->TouchNodeGo()->Layer(), touched);
        closeups.Units.PutBack();
    }
}

// The tower's music plays in a loop; that of world bosses and duels plays once.
TEST_F(Playbacks, LoopTheirMusicWhereTheyMay) {
    const engine::Node* sources = StartSound()->node()->Parent()->Find("ExAudioSourceRoot");
    RandomServer server(5);
    for (const auto& [mode, isLooped] : {std::pair{EProcedureType::ExquisiteTower, true},
                                         {EProcedureType::WorldBoss, false},
                                         {EProcedureType::PvpReal, false}}) {
        fight.Release();
        FightingBuilder other(mode);
        other.Init(closeups, nullptr);
        Say<L2C_NoticeStartFightCommand>(
            [&](auto& notice) { notice.FightInfo = std::make_shared<Msg::FightInfoDef>(server.Start()); });
        ASSERT_TRUE(Until([&] { return !sources->Children().empty() && FightingHelper::GetDefencer(); }));
        const auto* music = sources->Child(0)->Get<engine::AudioSource>();
        EXPECT_TRUE(music->Playing());
        EXPECT_EQ(music->loop, isLooped);
        other.Release();
        EXPECT_FALSE(music->Playing());
    }
}

TEST_F(Playbacks, GiveTheSceneItsMusicBack) {
    const auto* music = StartSound();
    Game::AudioMgr().PlayBackgroundMusic(ActionAudioBaseManager::instance().Find(9)->AudioName);
    ASSERT_TRUE(Until([&] { return music->Playing(); }));
    Begin();
    EXPECT_FALSE(music->Playing());
    Say<L2C_NoticeEndFightCommand>();
    Pass(1.1f);
    Pass(0.1f);
    EXPECT_TRUE(music->Playing());
}

// A unit that dies of its own attack falls after the attack, not in the middle of it.
TEST_F(Playbacks, LetWhoDiesOfHisOwnBlowFinishIt) {
    Begin();
    const int64_t striker = stage.Attacker->Units().front()->UUID();
    const auto action = std::make_shared<Msg::ActionReport>();
    action->OwnerUUID = striker;
    action->OperaReport = std::make_shared<Msg::OperaReport>();
    action->OperaReport->SkillReport = Blow(striker, stage.Defencer->Units().front()->UUID());
    const auto wound = Blow(striker, striker);
    wound->Targets.back()->Type = Msg::TargetReport::Types::ETargetReportType::Injury;
    wound->Targets.back()->IsDead = true;
    action->OperaReport->SkillReport->Targets.back()->Report.push_back(wound);
    Say<L2C_NoticeRoundReportCommand>([&](auto& notice) {
        notice.RoundReport = std::make_shared<Msg::RoundReport>();
        notice.RoundReport->Actions.push_back(action);
    });
    bool wasClose = false, isDarkClose = false;
    EXPECT_TRUE(Until([&] {
        Pass(0.02f);
        const Unit* unit = FightingHelper::GetAttacker()->GetUnit(striker);
        const bool isClose = closeups.Objs.CameraNode->ActiveSelf();
        wasClose = wasClose || isClose;
        isDarkClose = isDarkClose || (unit && unit->Color().r < 0.4f && isClose);
        return !unit;
    }));
    EXPECT_TRUE(wasClose);
    EXPECT_FALSE(isDarkClose);
}

TEST_F(Playbacks, LetWhomABlowMissesStepAside) {
    Begin();
    const UnitGroup& party = *FightingHelper::GetAttacker();
    const auto skill = std::make_shared<Msg::SkillOperReport>();
    skill->OwnerUUID = FightingHelper::GetDefencer()->Units().front()->UUID();
    using enum Msg::TargetReport::Types::ESkillEffectState;
    for (const auto& [place, effect] : {std::pair{0u, Crit}, {1u, Dodgy}, {2u, Petprotect}}) {
        auto& target = Records::Add(skill->Targets);
        target.TargetUUID = party.Units()[place]->UUID();
        target.SkillEffects = effect;
    }
    stage.Skill = skill;
    const auto pose = std::make_shared<Msg::ActionPlayAnimationData>();
    pose->ActorType = Msg::EActorType::Target;
    pose->Animation = "hit";
    ActionPlayAnimation(stage, pose);
    const auto shows = [&](size_t place, const char* name) {
        return party.Units()[place]->GetActionGo(name)->ActiveSelf();
    };
    EXPECT_TRUE(shows(0, "hit"));
    EXPECT_TRUE(shows(1, "dodge"));
    EXPECT_TRUE(shows(2, "dodge"));
}

// Skill files branch on how the blow fell, and on what became of a map's object.
TEST_F(Playbacks, TellTheirScriptsHowTheBlowFell) {
    using enum Msg::TargetReport::Types::ESkillEffectState;
    for (const auto& [effect, isCritical, isHit] :
         {std::tuple{Normal, false, true}, {Crit, true, true}, {Dodgy, false, false}, {Petprotect, false, false}}) {
        const auto blow = Blow(1, 2);
        blow->Targets.front()->SkillEffects = effect;
        stage.Skill = blow;
        EXPECT_EQ(ConditionIsCrit(stage), isCritical);
        EXPECT_EQ(DrtIsHited(stage, 0), isHit);
        EXPECT_FALSE(DrtIsHited(stage, 1)) << "there is only one target";
    }
    const auto opened = std::make_shared<Msg::L2C_NoticeClearupMapObjResult>();
    opened->Result = std::make_shared<Msg::MapObjResult>();
    opened->Result->ResultType = 2;
    stage.Clearup = opened;
    for (const int result : {1, 2}) EXPECT_EQ(DrtIsEqualClearObjResult(stage, result), result == 2);
}

// A splash has its own moment: until then, those beside the target stand still.
TEST_F(Playbacks, LetTheSplashComeAfterTheBlow) {
    Begin();
    const auto& enemies = stage.Defencer->Units();
    const auto blow = Blow(stage.Attacker->Units().front()->UUID(), enemies[0]->UUID());
    auto& beside = Records::Add(blow->Targets);
    beside.TargetUUID = enemies[1]->UUID();
    beside.Type = Msg::TargetReport::Types::ETargetReportType::Splash;
    stage.Skill = blow;
    for (const bool isSplash : {false, true}) {
        const auto pose = std::make_shared<Msg::ActionPlayAnimationData>();
        pose->ActorType = Msg::EActorType::Target;
        pose->Animation = "hit";
        pose->IsAdditionalDamage = isSplash;
        ActionPlayAnimation(stage, pose);
        EXPECT_TRUE(enemies[0]->GetActionGo("hit")->ActiveSelf());
        EXPECT_EQ(enemies[1]->GetActionGo("hit")->ActiveSelf(), isSplash);
    }
}

TEST_F(Playbacks, TellWhatABlowTakes) {
    Begin();
    const Unit& struck = *FightingHelper::GetAttacker()->Units().front();
    const auto loss = std::make_shared<Msg::AttriData>();
    loss->AttriType = Msg::EAttributeType::Hp;
    loss->Type = Msg::EAttriDataType::Reduce;
    loss->Value = 41;
    loss->Dvalue = 7;
    const BTNodePtr blow = Do<ActionAlterAndPopupAttr>(struck.UUID(), Record<Msg::AttriData>(loss), 0, 1.0f);
    blow->Activate(stage);
    blow->Tick();
    EXPECT_EQ(struck.UnitAttrib().Hp, 41u);
    EXPECT_EQ(TextOf(CameraHelper::HudPopupCanvasRootGo, "Text_Value"), "7");
    const auto* card = Open<Tips_FightMonsterWnd>(&struck, engine::Vec2());
    EXPECT_EQ(TextOf(card, "HpText"), engine::Format("41/{0}", struck.UnitAttrib().MaxHp));
}

TEST_F(Playbacks, TellOnACardWhatAnEnemyCan) {
    Begin([](auto& info) {
        Msg::BattleUnitData& enemy = *info.Defender->BattleUnitDatas.front();
        enemy.Level = 7;
        Msg::UnitAttr& now = *enemy.UnitAttr;
        now.MinAttack = 2;
        now.MaxAttack = 3;
        now.Defense = 4;
        now.Dodge = 5;
        now.Agility = 6;
        now.StunResist = 700;
        now.CorrosionResist = 800;
        now.BleedResist = 900;
        now.DebuffResist = 1000;
    });
    const Unit* enemy = FightingHelper::GetDefencer()->Units().front().get();
    const auto* card = Open<Tips_FightMonsterWnd>(enemy, engine::Vec2());
    for (const auto& [name, text] : {std::pair{"NameText", "灯奴"},
                                     {"TypeText", "灯怪"},
                                     {"LevelText", "Lv7"},
                                     {"HpText", "100/100"},
                                     {"AttackText", "2-3"},
                                     {"DefText", "4"},
                                     {"DodgeText", "5"},
                                     {"SpeedText", "6"},
                                     {"StunResText", "7%"},
                                     {"CorrosionResText", "8%"},
                                     {"BleedResText", "9%"},
                                     {"DebuffResText", "10%"}})
        EXPECT_EQ(TextOf(card, name), text) << name;
    EXPECT_TRUE(Until([&] { return engine::VisibleLook(card->gameObject()->Find("Icon")) == "head_3001"; }));
}

// A skin has effects of its own, and whoever looks to the left sends them to the left.
TEST_F(Playbacks, ShowEachEffectOnItsTarget) {
    Begin([](auto& info) {
        Msg::BattleUnitData& dressed = *info.Attacker->BattleUnitDatas[1];
        dressed.UnitId = 2005;
        dressed.SkinId = 1;
    });
    stage.Kind = EBTReportType::Skill;
    const auto &party = stage.Attacker->Units(), &enemies = stage.Defencer->Units();
    const auto effect = std::make_shared<Msg::ActionPlayEffectData>();
    effect->ActorType = Msg::EActorType::Target;
    for (const char* name : {"E_hit", "E_heal"}) {
        auto& one = Records::Add(effect->MEffect);
        one.EffectName = name;
        one.Duration = 500;
    }
    for (const bool isOurs : {true, false}) {
        const auto& struck = isOurs ? enemies : party;
        const auto blow = Blow((isOurs ? party : enemies)[0]->UUID(), struck[0]->UUID());
        Records::Add(blow->Targets).TargetUUID = struck[1]->UUID();
        stage.Skill = blow;
        effect->TargetIndex = 1;
        ActionPlayEffect(stage, effect);
        EXPECT_EQ(Effects(*struck[0]), "");
        EXPECT_EQ(Effects(*struck[1]), isOurs ? "<E_hit" : "E_heal");
    }
}

TEST_F(Playbacks, LetAnArrowArriveBeforeItStrikes) {
    Begin();
    const auto effect = std::make_shared<Msg::ActionPlayEffectData>();
    effect->ActorType = Msg::EActorType::Target;
    for (const UnitGroup* side : {stage.Defencer, stage.Attacker}) {
        const auto skill = std::make_shared<Msg::SkillOperReport>();
        skill->OwnerUUID = stage.Attacker->Units()[0]->UUID();
        Records::Add(skill->Targets).TargetUUID = side->Units()[1]->UUID();
        stage.Skill = skill;
        stage.IsStruck = std::make_shared<bool>(false);
        ActionPlayEffect(stage, effect);
        EXPECT_EQ(*stage.IsStruck, side == stage.Attacker) << "only help is there with its effect";
    }
}

// A script sees a unit's new state at once, while the change is still being shown.
TEST_F(Playbacks, GiveAStateWithItsScene) {
    constexpr int kCrash = 16;
    Begin();
    const Unit& unit = *FightingHelper::GetDefencer()->Units().front();
    const auto report = std::make_shared<Msg::BuffReport>();
    report->TargetUUID = unit.UUID();
    report->BuffUUID = 77;
    report->ResultType = kCrash;
    const BTNodePtr state = Do<ActionBuffAttachExBT>(Record<Msg::BuffReport>(report));
    state->Activate(stage);
    EXPECT_EQ(state->Tick(), EBTResult::Running);
    EXPECT_TRUE(unit.BuffComponent()->GetBuffDataByID(77));
    EXPECT_TRUE(Until([&] {
        Pass(0.05f);
        return state->Tick() == EBTResult::Success;
    }));
}

TEST_F(Playbacks, SayWhoDoesWhatToWhom) {
    Begin();
    const auto mark = [](const Unit& unit) {
        engine::Node* flag = unit.HudFlagComponent()->Flag()->Instance();
        return engine::VisibleLook(flag->Find("Image_Marker"));
    };
    for (const bool isOurs : {true, false}) {
        const Unit& actor = *(isOurs ? stage.Attacker : stage.Defencer)->Units().front();
        const Unit& target = *(isOurs ? stage.Defencer : stage.Attacker)->Units().front();
        const auto action = std::make_shared<Msg::ActionReport>();
        action->OwnerUUID = actor.UUID();
        action->OperaReport = std::make_shared<Msg::OperaReport>();
        action->OperaReport->SkillReport = Blow(actor.UUID(), target.UUID());
        const BTNodePtr shown = Do<ActionMarker>(Record<Msg::ActionReport>(action));
        shown->Activate(stage);
        shown->Tick();
        Frame();
        EXPECT_EQ(mark(actor), "aim_me");
        EXPECT_EQ(mark(target), "aim_ebemy");
        const std::string& name = SkillBaseManager::instance().Find(kStroke)->Name;
        EXPECT_EQ(Tip("SkillTip_Left"), isOurs ? name : "");
        EXPECT_EQ(Tip("SkillTip_Right"), isOurs ? "" : name);
        Play(*shown);
        EXPECT_EQ(mark(actor) + mark(target), "");
    }
}

// A friend may catch a blow: the mark stays under the one whom it was meant for.
TEST_F(Playbacks, MarkWhoIsMeant) {
    Begin();
    const auto& enemies = stage.Defencer->Units();
    const int64_t actor = stage.Attacker->Units().front()->UUID();
    for (const bool isItem : {false, true}) {
        const auto action = std::make_shared<Msg::ActionReport>();
        action->OwnerUUID = actor;
        action->OperaReport = std::make_shared<Msg::OperaReport>();
        if (isItem) {
            action->OperaReport->ItemReport = std::make_shared<Msg::ItemOperReport>();
            action->OperaReport->ItemReport->TargetUUID = enemies[1]->UUID();
        } else {
            action->OperaReport->SkillReport = Blow(actor, enemies[0]->UUID());
            action->OperaReport->SkillReport->Targets.front()->SrcUUID = enemies[1]->UUID();
        }
        const BTNodePtr shown = Do<ActionMarker>(Record<Msg::ActionReport>(action));
        shown->Activate(stage);
        shown->Tick();
        const auto isMarked = [&](size_t place) {
            return enemies[place]->HudFlagComponent()->Flag()->Instance()->Find("Image_Marker")->ActiveSelf();
        };
        EXPECT_TRUE(isMarked(1) && !isMarked(0)) << isItem;
        Play(*shown);
        EXPECT_FALSE(isMarked(1));
    }
}

TEST_F(Playbacks, TellEachChangeOfAState) {
    constexpr int kStronger = 1;  // a row of BuffEffectBase
    Begin();
    const Unit& unit = *stage.Defencer->Units().front();
    using enum Msg::BuffReport::Types::EAlterType;
    for (const auto& [change, rounds, effect] :
         {std::tuple{Add, 2, "E_buff_up"}, {Enhance, 5, "E_buff_up"}, {Weaken, 1, ""}, {Miss, 1, "E_miss"}}) {
        const auto report = State(unit, 77, kStronger, change);
        report->Times = rounds;
        const BTNodePtr shown = Do<ActionBuffNormal>(Record<Msg::BuffReport>(report));
        shown->Activate(stage);
        shown->Tick();
        EXPECT_EQ(Effects(unit), effect);
        Play(*shown);
        Pass(1);
        EXPECT_EQ(unit.BuffComponent()->GetBuffDataByID(77)->Time(), rounds);
    }
}

// A hero who breaks down, or grows beyond himself, says so himself.
TEST_F(Playbacks, LetTheHeroSpeakHisMind) {
    constexpr uint32_t kFear = 3005;  // a row of BuffBase
    Begin();
    const Unit& unit = *stage.Attacker->Units().front();
    const auto report = State(unit, 77, StateKind::Crash, Msg::BuffReport::Types::EAlterType::Effect);
    report->BuffID = kFear;
    const BTNodePtr words = Do<ActionBuffNormal>(Record<Msg::BuffReport>(report));
    words->Activate(stage);
    words->Tick();
    for (int frame = 0; frame < 30; ++frame) Pass(0.05f);
    EXPECT_THAT(engine::VisibleText(CameraHelper::HudPopupCanvasRootGo),
                testing::HasSubstr(BuffBaseManager::instance().Find(kFear)->FightDesc));
    Play(*words);
}

// States change at the beginning of a round, of a turn, by what a unit does, and at the end. Meanwhile the acting unit
// is marked, and the camera turns towards it.
TEST_F(Playbacks, ShowEveryPartOfARound) {
    using enum StateKinds::StateKind;
    Begin();
    const Unit& unit = *stage.Defencer->Units().front();
    const int64_t actor = stage.Attacker->Units().front()->UUID();
    int64_t last = 0;
    const auto next = [&] { return std::vector{State(unit, ++last, Weakened)}; };
    Msg::RoundReport round;
    Records::Add(round.Starts).Buffs = next();
    round.Starts.front()->Buffs.front()->EffectReport = next();
    for (const auto kind : {Msg::EOperType::Skill, Msg::EOperType::Item}) {
        auto& action = Records::Add(round.Actions);
        action.OwnerUUID = actor;
        action.Buffs = next();
        action.PressureBuffs = next();
        action.OperaReport = std::make_shared<Msg::OperaReport>();
        action.OperaReport->Oper = kind;
        action.OperaReport->PressureBuffs = next();
        if (kind == Msg::EOperType::Skill) {
            action.OperaReport->SkillReport = Blow(actor, unit.UUID());
            action.OperaReport->SkillReport->Targets.front()->Buffs = next();
        } else {
            action.OperaReport->ItemReport = std::make_shared<Msg::ItemOperReport>();
            action.OperaReport->ItemReport->OwnerUUID = action.OperaReport->ItemReport->TargetUUID = actor;
            action.OperaReport->ItemReport->Report = next();
        }
    }
    Records::Add(round.Ends).Buffs = next();
    const engine::Node* camera = CameraHelper::CameraAdaptiveGo->Find("CameraCtrler");
    const engine::Node* mark =
        stage.Attacker->Units().front()->HudFlagComponent()->Flag()->Instance()->Find("Image_Marker");
    bool wasMarked = false, wasTurned = false;
    const BTNodePtr shown = BTRoundRptGenerate::GenerateRoundReportNode(round, 1);
    shown->Activate(stage);
    EXPECT_TRUE(Until([&] {
        Pass(0.05f);
        wasMarked = wasMarked || mark->ActiveSelf();
        wasTurned = wasTurned || std::abs(std::remainder(camera->EulerAngles().y, 360)) > 1;
        return shown->Tick() == EBTResult::Success;
    }));
    EXPECT_TRUE(wasMarked && wasTurned);
    EXPECT_NEAR(std::remainder(camera->EulerAngles().y, 360), 0, 0.1f);
    EXPECT_EQ(engine::Time::Scale(), 1);
    for (int64_t id = 1; id <= last; ++id) EXPECT_TRUE(unit.BuffComponent()->GetBuffDataByID(id)) << id;
    EXPECT_EQ(last, 11);
}

TEST_F(Playbacks, ShowAStateUntilItEnds) {
    Begin();
    const Unit& unit = *stage.Defencer->Units().front();
    using enum Msg::BuffReport::Types::EAlterType;
    for (const auto change : {Add, Remove}) {
        const auto report = std::make_shared<Msg::BuffReport>();
        report->TargetUUID = unit.UUID();
        report->BuffUUID = 77;
        report->ResultType = StateKind::Stunned;
        report->Type = change;
        Play(*Do<ActionBuffNormal>(Record<Msg::BuffReport>(report)));
        EXPECT_EQ(unit.BuffComponent()->IsExistBuffByType(StateKind::Stunned), change == Add);
        EXPECT_EQ(unit.BuffComponent()->IsExistBuffKeepEffect(StateKind::Stunned), change == Add)
            << "its lasting effect";
        EXPECT_EQ(Effects(unit), change == Add ? "E_stun" : "");
    }
}

TEST_F(Playbacks, BeginWithTheStatesThatUnitsBring) {
    Begin([](auto& info) {
        auto& state = Records::Add(info.Defender->BattleUnitDatas[1]->Buffer);
        state.BufferUUID = 7;
        state.ResultType = StateKind::Stunned;
        state.Count = 2;
    });
    const auto& enemies = stage.Defencer->Units();
    ASSERT_TRUE(enemies[1]->BuffComponent()->GetBuffDataByID(7));
    EXPECT_EQ(enemies[1]->BuffComponent()->GetBuffDataByID(7)->Time(), 2);
    EXPECT_EQ(Effects(*enemies[1]), "E_stun");
    EXPECT_EQ(Effects(*enemies[0]), "");
}

TEST_F(Playbacks, ListTheStatesOfOneUnitOnly) {
    Begin();
    const auto& units = stage.Defencer->Units();
    const auto befall = [&units](size_t place, StateKind state) {
        units[place]->BuffComponent()->AddBuff(state, 0, state, 2, {}, 0);
    };
    befall(0, StateKind::Stunned);
    const auto* list = Open<BuffTipsWnd>(units[0]->BuffComponent());
    befall(1, StateKind::Bleeding);
    EXPECT_EQ(TextOf(list, "Text_BuffName"), "眩晕");
    constexpr int kFear = 3005;  // a row of BuffBase
    units[0]->BuffComponent()->AddBuff(77, kFear, StateKind::Crash, 3, {}, 0);
    EXPECT_EQ(Reads(list->gameObject()), "状态 眩晕 无法行动，持续2回合 恐惧 速度降低，可能跳过行动");

    // The list closes when its unit dies or has no state any more.
    Game::EventMgr().FireNow(UnitEvents::DeadEvent{units[1].get()});
    EXPECT_TRUE(list->IsVisible());
    Game::EventMgr().FireNow(UnitEvents::DeadEvent{units[0].get()});
    EXPECT_FALSE(list->IsVisible());
    Open<BuffTipsWnd>(units[1]->BuffComponent());
    units[1]->BuffComponent()->RemoveBuff(StateKind::Bleeding);
    EXPECT_FALSE(list->IsVisible());
}

TEST_F(Playbacks, AnnounceWhatBefallsAUnit) {
    Begin();
    const Unit& unit = *stage.Defencer->Units().front();
    struct Case {
        StateKind state;
        uint32_t buff;  // a row of BuffBase
        const char *words, *name;
    };
    for (const Case& one : {Case{StateKind::DeathsDoor, 0, "濒临死亡", ""},
                            {StateKind::Crash, 3005, "正在经受考验", "恐惧"},
                            {StateKind::Virtue, 3001, "正在经受考验", "坚毅"}}) {
        const auto report = std::make_shared<Msg::BuffReport>();
        report->TargetUUID = unit.UUID();
        report->BuffUUID = report->ResultType = one.state;
        report->BuffID = one.buff;
        report->Type = Msg::BuffReport::Types::EAlterType::Add;
        BTSequence round;
        BTBuffReportGenerate::GenerateBuffReportNode({report}, round);
        round.Activate(stage);
        round.Tick();
        Frame();
        EXPECT_THAT(Tip("CTTips"), testing::AllOf(testing::HasSubstr(unit.Name()), testing::HasSubstr(one.words)));
        std::string name;
        EXPECT_TRUE(Until([&] {
            Pass(0.05f);
            if (name.empty()) name = Tip("CBTips");
            return round.Tick() == EBTResult::Success;
        }));
        EXPECT_EQ(name, one.name);

        // What the state does later isn't announced again.
        report->Type = Msg::BuffReport::Types::EAlterType::Effect;
        BTSequence later;
        BTBuffReportGenerate::GenerateBuffReportNode({report}, later);
        later.Activate(stage);
        later.Tick();
        Frame();
        EXPECT_EQ(Tip("CTTips"), "");
        later.Clear();
    }
}

// Whoever strikes looks at his target in close views too, from whichever side he comes.
TEST_F(Playbacks, LetCloseViewsShowBothSides) {
    Begin();
    for (const bool isOurs : {true, false}) {
        const Unit& actor = *(isOurs ? stage.Attacker : stage.Defencer)->Units().front();
        const Unit& target = *(isOurs ? stage.Defencer : stage.Attacker)->Units().front();
        stage.Skill = Blow(actor.UUID(), target.UUID());
        for (const auto& [who, place] : {std::pair{Msg::EActorType::Self, 2}, {Msg::EActorType::Target, 5}}) {
            const auto view = std::make_shared<Msg::ActionUnitCloseupData>();
            view->ActorType = who;
            view->CloseupPos = place;
            view->OffsetX = 30;
            ActionUnitCloseup(stage, view);
        }
        EXPECT_EQ(actor.Transform()->Parent(), closeups.Objs.ActionNode(isOurs ? 2 : 5));
        EXPECT_EQ(target.Transform()->Parent(), closeups.Objs.ActionNode(isOurs ? 5 : 2));
        for (const Unit* unit : {&actor, &target})
            EXPECT_FLOAT_EQ(unit->Transform()->LocalPosition().x, isOurs ? 0.3f : -0.3f);
        closeups.Units.PutBack();
    }
}

// A mark says why somebody strikes again. It is gone after the strike.
TEST_F(Playbacks, TellASecondStrikeFromAPursuit) {
    Begin();
    using enum Msg::TargetReport::Types::ETargetReportType;
    const Unit &striker = *stage.Attacker->Units().front(), &struck = *stage.Defencer->Units().front();
    const Unit& friendOfHis = *stage.Attacker->Units()[1];
    for (const auto& [kind, mark, marked] : {std::tuple{DoubleHit, BTOperRptGenerate::kDoubleHit, &striker},
                                             {PursitHit, BTOperRptGenerate::kPursitHit, &striker},
                                             {RevengeHit, BTOperRptGenerate::kRevengeHit, &friendOfHis}}) {
        Msg::OperaReport action = Strike(striker.UUID(), struck.UUID());
        action.SkillReport->Targets.front()->Report = {Blow(striker.UUID(), struck.UUID())};
        auto& second = *action.SkillReport->Targets.front()->Report.front()->Targets.front();
        second.Type = kind;
        second.SrcUUID = friendOfHis.UUID();
        const int health = 40 + static_cast<int>(kind);
        ChangeHealth(second.Value, 5, health);
        const BTNodePtr round = BTOperRptGenerate::GenerateOperRptNode(action);
        round->Activate(stage);
        EXPECT_TRUE(Until([&] {
            Pass(0.05f);
            round->Tick();
            return marked->BuffComponent()->IsExistBuffByType(mark);
        }));
        Play(*round);
        EXPECT_EQ(marked->BuffComponent()->BuffCount(), 0);
        EXPECT_EQ(struck.UnitAttrib().Hp, static_cast<uint32_t>(health));
    }
}

TEST_F(Playbacks, GiveEachKindOfBlowItsOwnWord) {
    Begin();
    using enum Msg::TargetReport::Types::ESkillEffectState;
    using enum Msg::EAttriDataType;
    for (const auto& [effect, type, popup] : {std::tuple{Normal, Reduce, "HUD_Popup_Damage("},
                                              {Crit, Reduce, "HUD_Popup_DamageCrit"},
                                              {Dodgy, Reduce, "HUD_Popup_Dodge"},
                                              {Petprotect, Reduce, "HUD_Popup_Shield"},
                                              {Normal, Increase, "HUD_Popup_AddHp("},
                                              {Crit, Increase, "HUD_Popup_AddHpCrit"}}) {
        const auto change = std::make_shared<Msg::AttriData>();
        change->AttriType = Msg::EAttributeType::Hp;
        change->Type = type;
        const BTNodePtr blow = Do<ActionAlterAndPopupAttr>(stage.Defencer->Units().front()->UUID(),
                                                           Record<Msg::AttriData>(change), static_cast<int>(effect), 0);
        blow->Activate(stage);
        blow->Tick();
        const auto& shown = CameraHelper::HudPopupCanvasRootGo->Children();
        ASSERT_FALSE(shown.empty()) << popup;
        EXPECT_THAT(shown.back()->Name(), testing::HasSubstr(popup));
    }
}

// Who drains blood from several enemies sees the sum.
TEST_F(Playbacks, AddUpWhatABlowGivesBack) {
    Begin();
    using enum Msg::TargetReport::Types::ETargetReportType;
    const Unit& striker = *stage.Attacker->Units().front();
    for (const auto& [kind, effect] : {std::pair{SuckBlood, "E_drain"}, {Injury, "E_injury"}}) {
        Msg::OperaReport action = Strike(striker.UUID(), stage.Defencer->Units().front()->UUID());
        const auto drain = Blow(striker.UUID(), striker.UUID());
        drain->Targets.front()->Type = kind;
        for (const int health : {30, 42})
            ChangeHealth(drain->Targets.front()->Value, 12, health,
                         kind == Injury ? Msg::EAttriDataType::Reduce : Msg::EAttriDataType::Increase);
        action.SkillReport->Targets.front()->Report = {drain};
        const BTNodePtr blow = BTOperRptGenerate::GenerateOperRptNode(action);
        blow->Activate(stage);
        std::string seen;
        EXPECT_TRUE(Until([&] {
            Pass(0.05f);
            blow->Tick();
            seen = Effects(striker);
            return seen.find(effect) != std::string::npos;
        }));
        EXPECT_EQ(Number(), kind == Injury ? "HUD_Popup_Damage 24" : "HUD_Popup_AddHp 24");
        EXPECT_EQ(striker.UnitAttrib().Hp, 42u);
        Play(*blow);
    }
}

// A unit that strikes back does so with its own skill, and its blow takes and causes what any other does.
TEST_F(Playbacks, ShowWhatAStrikeBackDoes) {
    Begin();
    const Unit &striker = *stage.Attacker->Units().front(), &struck = *stage.Defencer->Units().front();
    const auto blow = Blow(striker.UUID(), struck.UUID()), back = Blow(struck.UUID(), striker.UUID());
    back->Targets.front()->Type = Msg::TargetReport::Types::ETargetReportType::CounterAttack;
    back->Targets.front()->Buffs = {State(striker, 7, StateKind::Weakened)};
    ChangeHealth(back->Targets.front()->Value, 45, 55);
    blow->Targets.front()->Report = {back};
    stage.Skill = blow;
    const BTNodePtr first = Do<ActionConnectExSkill>();
    first->Activate(stage);
    EXPECT_TRUE(Until([&] {
        Pass(0.05f);
        first->Tick();
        return striker.GetActionGo("hit")->ActiveSelf();
    }));
    Play(*first);
    EXPECT_EQ(striker.UnitAttrib().Hp, 55u);
    EXPECT_TRUE(striker.BuffComponent()->GetBuffDataByID(7));
    back->Targets.front()->IsDead = true;
    const int64_t fallen = striker.UUID();
    Play(*Do<ActionConnectExSkill>());
    EXPECT_FALSE(stage.Attacker->GetUnit(fallen));
}

TEST_F(Playbacks, SayThatABlowMisses) {
    Begin();
    Msg::OperaReport action = Strike(stage.Attacker->Units().front()->UUID(), stage.Defencer->Units().front()->UUID());
    action.SkillReport->Targets.front()->SkillEffects = Msg::TargetReport::Types::ESkillEffectState::Dodgy;
    const BTNodePtr blow = BTOperRptGenerate::GenerateOperRptNode(action);
    blow->Activate(stage);
    bool isSaid = false;
    EXPECT_TRUE(Until([&] {
        Pass(0.05f);
        const bool isOver = blow->Tick() == EBTResult::Success;
        const auto& shown = CameraHelper::HudPopupCanvasRootGo->Children();
        isSaid = isSaid || (!shown.empty() && shown.back()->Name().find("HUD_Popup_Dodge") != std::string::npos);
        return isOver;
    }));
    EXPECT_TRUE(isSaid);
}

TEST_F(Playbacks, RemoveWhomABlowKills) {
    Begin();
    const int64_t struck = stage.Defencer->Units().front()->UUID();
    Msg::OperaReport action = Strike(stage.Attacker->Units().front()->UUID(), struck);
    action.SkillReport->Targets.front()->IsDead = true;
    Play(*BTOperRptGenerate::GenerateOperRptNode(action));
    EXPECT_FALSE(stage.Defencer->GetUnit(struck));
}

// Whoever falls, rises, is called or takes another form does so while the player looks, and the rows close up. The
// party's units have the numbers 1 to 4, the enemies 5 to 8.
TEST_F(Playbacks, ShowWhoIsThereAfterEachBlow) {
    using enum Msg::TargetReport::Types::ETargetReportType;
    Begin();
    UnitGroup &ours = *stage.Attacker, &theirs = *stage.Defencer;
    const auto form = [](int64_t id, uint32_t kind) {
        auto unit = std::make_shared<Msg::BattleUnitData>();
        unit->Uuid = id;
        unit->UnitId = kind;
        unit->UnitAttr = std::make_shared<Msg::UnitAttr>();
        unit->UnitAttr->Hp = unit->UnitAttr->MaxHp = 50;
        return unit;
    };
    const auto strike = [this](int64_t striker, int64_t struck, const std::function<void(Msg::TargetReport&)>& result) {
        Msg::OperaReport action = Strike(striker, struck);
        result(*action.SkillReport->Targets.front());
        Play(*BTOperRptGenerate::GenerateOperRptNode(action));
    };
    const auto suffer = [this](const std::shared_ptr<Msg::BuffReport>& report) {
        BTSequence round;
        BTBuffReportGenerate::GenerateBuffReportNode({report}, round);
        Play(round);
    };
    const auto ids = [](const UnitGroup& side) {
        std::vector<int64_t> units;
        for (const auto& unit : side.Units()) units.push_back(unit->UUID());
        return units;
    };
    const auto step = [&theirs](size_t place) {
        return std::abs(theirs.Units()[place]->Position().x - theirs.Units()[place - 1]->Position().x);
    };
    const float apart = step(1);
    strike(1, 5, [&](auto& target) { target.TransformUnit = form(60, 2002); });
    EXPECT_THAT(ids(ours), testing::UnorderedElementsAre(60, 2, 3, 4));
    EXPECT_EQ(ours.GetUnit(60)->UnitID(), 2002u);
    strike(5, 2, [&](auto& target) {
        target.Type = CallPartner;
        target.NewUnit = {form(61, 3001)};
    });
    EXPECT_THAT(ids(theirs), testing::UnorderedElementsAre(5, 6, 7, 8, 61));
    strike(2, 6, [&](auto& target) {
        target.IsDead = true;
        target.RebornUnit = form(6, 3001);
    });
    ASSERT_TRUE(theirs.GetUnit(6));
    EXPECT_EQ(theirs.GetUnit(6)->UnitAttrib().Hp, 50u);
    const auto poison = State(*theirs.Units()[1], 9, StateKind::Poison, Msg::BuffReport::Types::EAlterType::Effect);
    poison->IsDead = true;
    suffer(poison);
    EXPECT_EQ(theirs.Count(), 4);
    EXPECT_FALSE(theirs.GetUnit(poison->TargetUUID));
    for (const size_t place : {1u, 2u, 3u}) EXPECT_NEAR(step(place), apart, 0.01f);
    const auto curse = State(*ours.GetUnit(3), 9, StateKind::Weakened);
    curse->TransformUnit = form(62, 2003);
    suffer(curse);
    EXPECT_THAT(ids(ours), testing::UnorderedElementsAre(60, 2, 62, 4));
}

TEST_F(Playbacks, TellTheDamageWhenTheBlowLands) {
    Begin();
    const Unit& struck = *stage.Defencer->Units().front();
    Msg::OperaReport action = Strike(stage.Attacker->Units().front()->UUID(), struck.UUID());
    ChangeHealth(action.SkillReport->Targets.front()->Value, 12, 88);
    const BTNodePtr blow = BTOperRptGenerate::GenerateOperRptNode(action);
    blow->Activate(stage);
    EXPECT_TRUE(Until([&] {
        Pass(0.05f);
        blow->Tick();
        return !Number().empty();
    }));
    EXPECT_EQ(Number(), "HUD_Popup_Damage 12");
    EXPECT_TRUE(struck.GetActionGo("hit")->ActiveSelf());
    Play(*blow);
}

TEST_F(Playbacks, ShowHowUnitsComeAndGo) {
    Begin();
    Unit& dying = *stage.Defencer->Units()[1];
    const BTNodePtr death = Do<ActionUnitDead>(dying.UUID(), EDeadType::Skill);
    death->Activate(stage);
    std::string seen;
    for (int frame = 0; frame < 12; ++frame) {
        Pass(0.05f);
        death->Tick();
        if (seen.empty()) seen = Effects(dying);
    }
    EXPECT_EQ(seen, kDeathEffect);
    death->Clear();

    // Who is called stands where the server says, among the others.
    const auto call = std::make_shared<Msg::TargetReport>();
    auto& partner = Records::Add(call->NewUnit);
    partner.Uuid = 50;
    partner.UnitId = 3001;
    partner.UnitAttr = std::make_shared<Msg::UnitAttr>();
    for (const auto& [id, place] : {std::pair{5, 0}, {6, 1}, {7, 2}, {50, 3}, {8, 4}}) {
        auto& index = Records::Add(call->FighterIndexs);
        index.Uuid = id;
        index.Index = place;
    }
    const BTNodePtr called = Do<ActioncallPartner>(stage.Defencer->Units()[0]->UUID(), Record<Msg::TargetReport>(call));
    called->Activate(stage);
    called->Tick();
    ASSERT_EQ(stage.Defencer->Count(), 5);
    EXPECT_EQ(stage.Defencer->Units()[3]->UUID(), 50);
    EXPECT_EQ(Effects(*stage.Defencer->Units()[3]), PartnerEffect());
    Play(*called);

    // Whoever rises again has a pose of his own for it.
    const auto risen = std::make_shared<Msg::BattleUnitData>(partner);
    const BTNodePtr birth = Do<ActionUnitBorn>(UnitData(risen));
    birth->Activate(stage);
    birth->Tick();
    const Unit* unit = stage.Defencer->GetUnit(50);
    ASSERT_TRUE(unit);
    EXPECT_EQ(unit->AnimationComponent()->AnimationName(), "born");
}

// Both sides step and look towards each other.
TEST_F(Playbacks, MoveTowardsTheOtherSide) {
    Begin();
    engine::Node* camera = CameraHelper::CameraAdaptiveGo->Find("CameraCtrler");
    for (const bool isOurs : {true, false}) {
        const Unit& actor = *(isOurs ? stage.Attacker : stage.Defencer)->Units().front();
        stage.Skill = Blow(actor.UUID(), actor.UUID());
        const auto step = std::make_shared<Msg::ActionUnitMovementData>();
        step->ActorType = Msg::EActorType::Self;
        step->MoveDisX = 100;
        step->Duration = 100;
        const float before = actor.Position().x;
        Play(*Do<ActionUnitMovement>(Record<Msg::ActionUnitMovementData>(step)));
        EXPECT_NEAR(actor.Position().x - before, isOurs ? 1 : -1, 0.01f);
        Play(*Do<ActionCameraView>(actor.UUID()));
        EXPECT_EQ(camera->EulerAngles().y > 180, isOurs);
        Play(*Do<ActionCameraView>(int64_t{0}));
        EXPECT_NEAR(std::remainder(camera->EulerAngles().y, 360), 0, 0.1f) << "nobody acts any more";
    }
}

// During a blow, names and health bars are hidden, and both units take its poses. Then they stand as before.
TEST_F(Playbacks, ShowNothingButTheBlowWhileItFalls) {
    Begin();
    const Unit &striker = *stage.Attacker->Units().front(), &struck = *stage.Defencer->Units().front();
    const auto hasNames = [] { return (CameraHelper::HudCamera->cullingMask & engine::Layers::Mask({"HUD"})) != 0; };
    const auto poses = [&] { return !striker.AnimationNode()->ActiveSelf() && !struck.AnimationNode()->ActiveSelf(); };
    Msg::OperaReport action = Strike(striker.UUID(), struck.UUID());
    const BTNodePtr blow = BTOperRptGenerate::GenerateOperRptNode(action);
    blow->Activate(stage);
    EXPECT_TRUE(Until([&] {
        Pass(0.05f);
        blow->Tick();
        return poses();
    }));
    EXPECT_FALSE(hasNames());
    Play(*blow);
    EXPECT_TRUE(hasNames());
    EXPECT_TRUE(striker.AnimationNode()->ActiveSelf() && struck.AnimationNode()->ActiveSelf());
}

TEST_F(Playbacks, AreAsFastAsThePlayerWants) {
    for (const auto& [speed, scale] : {std::pair{0, 1.0f}, {1, 1.5f}, {2, 2.5f}, {3, 4.0f}}) {
        const BTNodePtr round = BTRoundRptGenerate::GenerateRoundReportNode({}, speed);
        round->Activate(stage);
        round->Tick();
        EXPECT_EQ(engine::Time::Scale(), scale);
    }
}

// Each state that hurts or helps has its own kind of number. "PressureCure" is the one of pressure that rises.
TEST_F(Playbacks, TellWhatAStateTakes) {
    Begin();
    const Unit& unit = *stage.Defencer->Units().front();
    for (const auto& [state, popup] : {std::pair{StateKind::Bleeding, "HUD_Popup_BooldDamage("},
                                       {StateKind::Poison, "HUD_Popup_PoisonDamage("},
                                       {StateKind::Burning, "HUD_Popup_BurnDamage"},
                                       {StateKind::Parasite, "HUD_Popup_PoisonDamage2"},
                                       {StateKind::Panic, "HUD_Popup_PressureCure"},
                                       {StateKind::Calm, "HUD_Popup_PressureDamage"},
                                       {StateKind::Hungry, "HUD_Popup_LowHungry"},
                                       {StateKind::Meal, "HUD_Popup_AddHungry"},
                                       {StateKind::Recovery, "HUD_Popup_AddHp("}}) {
        const auto report = std::make_shared<Msg::BuffReport>();
        report->TargetUUID = unit.UUID();
        report->ResultType = state;
        report->Type = Msg::BuffReport::Types::EAlterType::Effect;
        report->Value = std::make_shared<Msg::AlterValue>();
        auto& change = Records::Add(report->Value->AttriDatas);
        change.AttriType = Msg::EAttributeType::Hp;
        change.Value = 30 + state;
        change.Dvalue = 7;
        const BTNodePtr effect = Do<ActionBuffNormal>(Record<Msg::BuffReport>(report));
        effect->Activate(stage);
        effect->Tick();
        const auto& shown = CameraHelper::HudPopupCanvasRootGo->Children();
        ASSERT_FALSE(shown.empty()) << popup;
        EXPECT_THAT(shown.back()->Name(), testing::HasSubstr(popup));
        EXPECT_EQ(TextOf(shown.back().get(), "Text_Value"), "7");
        EXPECT_EQ(unit.UnitAttrib().Hp, static_cast<uint32_t>(change.Value));
        Play(*effect);
    }
}

TEST_F(Playbacks, SoundLikeTheirSkills) {
    constexpr int kAny = 1;
    Frame();  // each sound is heard once a frame, and never in frame 0
    const auto sound = std::make_shared<Msg::ActionPlaySoundData>();
    sound->AudioID = kAny;
    ActionPlaySound(stage, sound);
    const std::string& name = AudioBaseManager::instance().Find(kAny)->Name;
    EXPECT_TRUE(Until([&] { return Loads(EABType::Audio, name) > 0; }));
}

TEST_F(Playbacks, KnowEverySkill) {
    for (const SkillBase& skill : SkillBaseManager::instance().Rows())
        EXPECT_TRUE(BTSkillDataMgr::GetBTSkillRootNode(skill.ID)) << skill.ID;
    for (const int state : {10, 20}) EXPECT_TRUE(BTSkillDataMgr::GetBTSkillRootNode(state));
    EXPECT_NE(BTSkillDataMgr::SceneOfBuff(StateKind::Virtue), BTSkillDataMgr::SceneOfBuff(StateKind::Crash));
}

}  // namespace

}  // namespace VurHotfixRunTime
