// Tests units with the game's own assets: their figures, tables and HUD.
#include "battle/dungeon/map/UnitCameraFollowComponent.h"
#include "battle/fight/FightState.h"
#include "battle/fight/FightingController.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "engine/RealWait.h"
#include "engine/journey/Sight.h"
#include "engine/system/Input.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "engine/world/Skeleton.h"
#include "features/character/CharacterDataController.h"
#include "framework/commands/CommandHelper.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/Fight.h"
#include "protocol/PVE.h"
#include "rules/StateKind.h"
#include "rules/UnitAttributeHelper.h"
#include "scenes/town/TownPlayer.h"
#include "support/WindowFixture.h"
#include "world/builders/GameDefine.h"
#include "world/camera/CameraHelper.h"
#include "world/effects/EffectPlayer.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"
#include "world/hud/HudInfo.h"
#include "world/hud/UnitHudFlagComponent.h"
#include "world/hud/UnitHudInfoComponent.h"
#include "world/hud/UnitHudPopupComponent.h"
#include "world/units/Gathering.h"
#include "world/units/PetAnimationComponent.h"
#include "world/units/SortOrder.h"
#include "world/units/UnitAnimationComponent.h"
#include "world/units/UnitAnimationController.h"
#include "world/units/UnitAvatarComponent.h"
#include "world/units/UnitBuffComponent.h"
#include "world/units/UnitEvents.h"
#include "world/units/UnitGroup.h"
#include "world/units/UnitHelper.h"
#include "world/units/UnitKinds.h"
#include "world/units/UnitMoveComponent.h"
#include "world/units/UnitTargets.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr uint32_t kGuard = 1010, kFollower = 2001, kMonster = 3001, kWorldBoss = 3301;
constexpr int64_t kOwn = 77;

std::shared_ptr<Msg::BattleUnitData> Record(int64_t uuid, uint32_t unitId, const std::string& name = "x") {
    auto record = std::make_shared<Msg::BattleUnitData>();
    record->Uuid = uuid;
    record->UnitId = unitId;
    record->Name = name;
    record->UnitAttr = std::make_shared<Msg::UnitAttr>();
    record->UnitAttr->MaxHp = record->UnitAttr->Hp = 100;
    return record;
}

class Units : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        LoadProducts();
        hud = Copy("HUD");
        CameraHelper::Init(Copy("MainCamera"));
        CameraHelper::InitHudCamera(hud);
        stage = Node::Create("stage");
    }
    // Lets the player enter the game with the character of this number.
    static void Enter(int64_t uuid) {
        CommandHelper::Init();
        const auto reply = std::make_shared<L2C_EnterGameCommand>();
        reply->Data->CharacterData = std::make_shared<Msg::CharacterData>();
        reply->Data->CharacterData->PlayerId = uuid;
        reply->Data->CharacterData->UnitId = kGuard;
        reply->Data->CharacterData->Level = 1;
        reply->Opcode = L2C_EnterGameCommand::kFirst << 8 | L2C_EnterGameCommand::kSecond;
        CommandHelper::ProcessCmd2Handler(reply);
        ASSERT_EQ(Game::Get<CharacterDataController>().UUID(), uuid);
    }
    static std::vector<int64_t> Members(const UnitGroup& group) {
        std::vector<int64_t> members;
        for (const auto& unit : group.Units()) members.push_back(unit->UUID());
        return members;
    }
    static std::vector<float> Places(const UnitGroup& group) {
        std::vector<float> places;
        for (const auto& unit : group.Units()) places.push_back(std::round(unit->Position().x * 1000) / 1000);
        return places;
    }

    Node *hud = nullptr, *stage = nullptr;
};

// ---- One unit

TEST_F(Units, TheirSkinIsPartOfTheirNumber) {
    const auto unit = EntityFactory::Create<Unit>(0, Unit::PutSkinID(kGuard, 1), true);
    EXPECT_EQ(unit->UnitID(), kGuard);
    EXPECT_EQ(Unit::SkinID(unit->PackedID()), 1);
    EXPECT_EQ(unit->Transform()->Name(), "1010_1");
    EXPECT_EQ(Unit::GetBundleName(kGuard), "1010");

    EXPECT_EQ(unit->Order(), SortOrder::SortOrder_Unit_UI);
    EXPECT_EQ(unit->GetComponents().size(), 1u);  // the skeleton is its only component
    ASSERT_TRUE(Until([&] { return unit->AnimationComponent()->IsLoaded(); }));
    unit->Dispose();
    EXPECT_EQ(Loads(EABType::Unit, "1010_1"), 0);
    EXPECT_THAT(log->lines, IsEmpty());
}

TEST_F(Units, AreDressedAsSoonAsTheyStand) {
    const auto unit = EntityFactory::Create<Unit>(0, kGuard, true);
    auto* dress = unit->AddComponent<UnitAvatarComponent>();
    dress->GenerateAvatar({{"third arm", "sleeve", "coat"}});
    EXPECT_THAT(log->lines, IsEmpty());
    const auto complained = [&] {
        return std::ranges::any_of(
            log->lines, [](const std::string& line) { return line.find("SlotName = third arm") != std::string::npos; });
    };
    EXPECT_TRUE(Until(complained));
    EXPECT_EQ(Loads(EABType::Skin, "coat"), 1);
    dress->GenerateAvatar({});
    EXPECT_EQ(Loads(EABType::Skin, "coat"), 0);
    unit->Dispose();
}

TEST_F(Units, NobodyStandsBehindAnotherWhileThereIsRoom) {
    Enter(kOwn);
    Gathering people({.root = stage, .end = 6, .rightEnd = 1});
    people.Add({kOwn, kGuard, "x"});
    for (int other = 0; other < 15; ++other) people.Add({0, kGuard, "x"});
    for (int frame = 0; frame < 8; ++frame) people.Update();
    std::set<float> places;
    for (const auto& unit : stage->Children()) places.insert(unit->LocalPosition().x);
    EXPECT_EQ(places.size(), 16u);
}

TEST_F(Units, ThePlayersOwnTurnsRoundWithTheFinger) {
    Enter(kOwn);
    Gathering people({.root = stage});
    people.Add({kOwn, kGuard, "x"});
    people.Update();
    people.Walk(true);
    engine::Input::Press({1200, 100});
    for (const bool isLeft : {false, true}) {
        Frame();
        people.Update();
        EXPECT_TRUE(LocalPlayer::sCurrent->MoveComponent()->IsMoving());
        EXPECT_EQ(LocalPlayer::sCurrent->MoveComponent()->IsLeftward(), isLeft);
        engine::Input::Move({100, 100});
    }
    engine::Input::Release();
    Frame();
}

TEST_F(Units, TheTableNamesTheirKind) {
    const auto create = [](uint32_t id) { return UnitHelper::CreateUnitByID(id, 5); };
    EXPECT_TRUE(dynamic_cast<Player*>(create(kGuard).get()));
    EXPECT_TRUE(dynamic_cast<Retinue*>(create(kFollower).get()));
    EXPECT_TRUE(dynamic_cast<Monster*>(create(kMonster).get()));
    EXPECT_THAT(log->lines, IsEmpty());
    EXPECT_FALSE(create(kWorldBoss));
    EXPECT_FALSE(create(999));
    EXPECT_THAT(log->lines, ElementsAre(HasSubstr("此单位类型未定义 Type = 32"), HasSubstr("找不到此单位 ID = 999")));

    EXPECT_TRUE(
        dynamic_cast<WorldBoss*>(UnitHelper::CreateUnitByIDForType(kWorldBoss, 5, 1, EUnitTypeFlag::WorldBoss).get()));
    EXPECT_TRUE(
        dynamic_cast<GuildBoss*>(UnitHelper::CreateUnitByIDForType(3401, 5, 1, EUnitTypeFlag::GuildBoss).get()));
}

TEST_F(Units, ASkeletonBeginsWithWhatWasAskedBefore) {
    const auto unit = UnitHelper::CreateUnitByID(kGuard, 5);
    unit->PlayAnimation("run", false);
    unit->SetFlipX(true);
    unit->SetOrder(123);
    ASSERT_TRUE(Until([&] { return unit->AnimationComponent()->IsLoaded(); }));
    const engine::Skeleton* skeleton = unit->AnimationComponent()->Animation();
    EXPECT_EQ(skeleton->Playing(), "run");
    EXPECT_TRUE(skeleton->flipX);
    EXPECT_EQ(skeleton->sortingOrder, 123);

    unit->PlayAnimation("idle_atk", false, 1.5f);
    EXPECT_TRUE(skeleton->scaledTime);
    unit->PlayAnimation("idle_atk", false, 0);
    EXPECT_FALSE(skeleton->scaledTime);
}

TEST_F(Units, RiseInTheColourThatTheyHadBesideTheFire) {
    const engine::Color dark{0.1f, 0.1f, 0.1f, 1}, light;
    const auto unit = UnitHelper::CreateUnitByID(kGuard, 5);
    ASSERT_TRUE(Until([&] { return unit->AnimationComponent()->IsLoaded(); }));
    unit->SetColor(dark);
    unit->PlayAnimation("103", true);
    unit->SetColor(light);
    unit->PlayAnimation("idle_nat", false);
    EXPECT_EQ(unit->AnimationComponent()->Animation()->color, light);
}

TEST_F(Units, TakeOnePoseAtATime) {
    const auto unit = UnitHelper::CreateUnitByID(kGuard, 5);
    const auto isSeen = [&](const char* pose) { return unit->GetActionGo(pose)->ActiveInHierarchy(); };
    unit->PlayAnimation("hit");
    EXPECT_TRUE(isSeen("hit"));
    unit->PlayAnimation("dodge");
    EXPECT_TRUE(isSeen("dodge") && !isSeen("hit"));
    unit->PlayAnimation("idle_nat", false);
    EXPECT_FALSE(isSeen("dodge"));
}

// A unit's skeleton stays loaded when a new connection resets the controllers.
TEST_F(Units, TheirFiguresStayWhenTheControllersForget) {
    const auto unit = UnitHelper::CreateUnitByID(kGuard, 5);
    ASSERT_TRUE(Until([&] { return unit->AnimationComponent()->IsLoaded(); }));
    Game::ControllerMgr().Reset();
    for (int other = 2001; other <= 2008; ++other) {  // more bundles than the manager keeps after their release
        Game::ResourcesMgr().LoadBundleByType(EABType::UnitSkeletonInfo, std::to_string(other));
        Game::ResourcesMgr().UnLoadBundleByType(EABType::UnitSkeletonInfo, std::to_string(other));
    }
    EXPECT_TRUE(unit->AnimationComponent()->Animation()->data);
    unit->Dispose();
    EXPECT_EQ(Loads(EABType::UnitSkeletonInfo, "1010"), 0);
}

TEST_F(Units, OneThatGoesWhileItLoadsLeavesNothing) {
    const auto unit = UnitHelper::CreateUnitByID(kGuard, 5);
    unit->Dispose();
    const auto next = UnitHelper::CreateUnitByID(kGuard, 6);  // takes the first unit's objects out of their pools
    ASSERT_TRUE(Until([&] { return next->AnimationComponent()->IsLoaded(); }));
    std::vector<engine::Skeleton*> figures;
    for (const auto& root : engine::Scene::Roots()) root->CollectBelow(figures);
    EXPECT_EQ(figures.size(), 1u);
    next->Dispose();
    Game::Get<UnitAnimationController>().Reset();
    EXPECT_EQ(Loads(EABType::UnitSkeletonInfo, "1010"), 0);
    EXPECT_EQ(Loads(EABType::Unit, "1010"), 0);
}

TEST_F(Units, TellWhenAnAttributeChanges) {
    Enter(kOwn);
    const auto unit = UnitHelper::CreateUnitByID(kGuard, kOwn);
    std::vector<std::string> told;
    Game::EventMgr().Subscribe<UnitEvents::AlterAttribute>([&](const UnitEvents::AlterAttribute& event) {
        told.push_back(std::to_string(event.LastValue) + ">" + std::to_string(event.NowValue) +
                       (event.IsOwner ? " own" : ""));
    });
    Msg::AlterValue change;
    for (const int value : {120, 120, 90}) {
        const auto data = change.AttriDatas.emplace_back(std::make_shared<Msg::AttriData>());
        data->AttriType = Msg::EAttributeType::Hp;
        data->Value = value;
    }
    unit->AlterAttributeValue(&change);
    EXPECT_THAT(told, ElementsAre("0>120 own", "120>90 own"));
}

TEST(UnitAttributes, AreFoundByTheirType) {
    using Type = Msg::EAttributeType;
    Msg::UnitAttr attributes;
    attributes.Crit = 5;
    attributes.Defense = 8;
    attributes.Penetration = 9;
    EXPECT_EQ(UnitAttributeHelper::GetAttrib(attributes, Type::Crit), 5u);
    EXPECT_EQ(UnitAttributeHelper::GetAttrib(attributes, Type::Defense), 8u);
    EXPECT_EQ(UnitAttributeHelper::GetAttrib(attributes, Type::Penetration), 0u);
    EXPECT_EQ(UnitAttributeHelper::GetAttrib(attributes, Type::GoldRate), 0u);
    EXPECT_EQ(UnitAttributeHelper::SetAttrib(attributes, Type::Hp, 120), 120);
    EXPECT_EQ(UnitAttributeHelper::SetAttrib(attributes, Type::Hp, 100), -20);
    EXPECT_EQ(UnitAttributeHelper::SetAttrib(attributes, Type::Penetration, 7), 7);
    EXPECT_EQ(UnitAttributeHelper::AttrRatio(attributes, Type::Hp, Type::MaxHp), 100);  // MaxHp is 0

    Msg::UnitAttr copy;
    copy.GoldRate = 3;
    UnitAttributeHelper::Assignment(copy, &attributes);
    EXPECT_EQ(copy.Penetration, 9u);
    EXPECT_EQ(copy.GoldRate, 3u);
}

// ---- Groups of units

TEST_F(Units, StandInARowFromTheirAnchor) {
    UnitGroup group;
    group.Init({Record(1, kGuard), Record(2, kMonster)}, stage, 1);
    EXPECT_THAT(Places(group), ElementsAre(0.45f, 1.55f));
    EXPECT_TRUE(group.FirstUnit()->FlipX());
    EXPECT_EQ(group.GetUnitPos(2).x, group.TailUnitPos().x);
    EXPECT_FALSE(group.GetUnitByIndex(-1) || group.GetUnitByIndex(2));

    Enter(kOwn);
    UnitGroup own;
    own.Init({Record(kOwn, kGuard), Record(2, kFollower)}, stage, -1);
    EXPECT_EQ(own.Owner(), LocalPlayer::sCurrent);
    EXPECT_THAT(Places(own), ElementsAre(0, -1.1f));
    EXPECT_EQ(own.GetUnitPos(2).x, own.TailUnitPos().x);
    EXPECT_FALSE(own.FirstUnit()->FlipX());
    own.Release();
    EXPECT_FALSE(LocalPlayer::sCurrent);
}

TEST_F(Units, TheirPlatesTellThePlayerAndTheLeaderFromOthers) {
    Enter(kOwn);
    const auto leader = Record(1, kGuard);
    leader->LeaderFlag = 1;
    UnitGroup group;
    group.Init({leader, Record(kOwn, kGuard)}, stage, -1);
    for (const auto& unit : group.Units()) {
        const bool isOwn = unit->UUID() == kOwn;
        Node* plate = unit->HudInfoComponent()->HudInfo()->Instance();
        EXPECT_EQ(plate->Find("Leader")->ActiveSelf(), !isOwn);
        const bool isGreen = plate->Find<engine::Text>("Text_Name")->color.r < 0.5f;
        EXPECT_EQ(isGreen, isOwn);
    }
}

// A plate goes from unit to unit: the next one has nothing of the last.
TEST_F(Units, EachHasAPlateOfItsOwn) {
    const auto leader = UnitHelper::CreateUnitByID(kGuard, 5);
    leader->HudInfoComponent()->SetIsLeader(true);
    leader->HudInfoComponent()->Link(true);
    leader->HudInfoComponent()->EnablemHpBar(false);
    leader->BuffComponent()->AddBuff(1, 1, StateKind::Stunned, 3, {}, 0);
    leader->HudFlagComponent()->DisplayMarker(true);
    leader->HudFlagComponent()->DisplayHighlight(true);
    leader->HudFlagComponent()->DisplayWaiting(true);
    leader->Dispose();
    const auto next = UnitHelper::CreateUnitByID(kGuard, 6);
    for (const auto& mark : next->HudFlagComponent()->Flag()->Instance()->Children())
        EXPECT_FALSE(mark->ActiveSelf()) << mark->Name();
    Node* plate = next->HudInfoComponent()->HudInfo()->Instance();
    std::string parts;
    for (const char* part : {"Leader", "Link", "Buff0", "Slider_Hp", "Slider_Pressure"})
        if (plate->Find(part)->ActiveSelf()) parts += std::string(part) + " ";
    EXPECT_EQ(parts, "Slider_Hp Slider_Pressure ");
}

// The group keeps its other units when a notice names only those who came, left or died.
TEST_F(Units, TheGroupFollowsTheServersNotices) {
    using Type = Msg::L2C_NoticeUpdateMembers::Types::UpdateType;
    UnitGroup group;
    group.Init({Record(1, kGuard), Record(2, kFollower), Record(3, 2002)}, stage);
    const auto notice = [&](Type type, std::vector<std::shared_ptr<Msg::BattleUnitData>> data, int64_t leader = 0) {
        Msg::L2C_NoticeUpdateMembers message;
        message.UpdateType = type;
        message.Data = std::move(data);
        message.LeaderId = leader;
        group.ModifyMembers(&message);
    };
    notice(Type::MemberAdd, {Record(4, 2003)});
    EXPECT_THAT(Members(group), ElementsAre(1, 2, 3, 4));
    notice(Type::MemberRemove, {Record(2, kFollower)});
    EXPECT_THAT(Members(group), ElementsAre(1, 3, 4));
    EXPECT_EQ(group.UnitDatas().size(), 3u);
    notice(Type::MemberFormation, {Record(4, 2003), Record(1, kGuard), Record(3, 2002)});
    EXPECT_THAT(Members(group), ElementsAre(4, 1, 3));
    EXPECT_EQ(group.FirstUnit()->Position().x, -0.45f);
    notice(Type::MemberFixed, {Record(1, kGuard)});
    EXPECT_EQ(group.UnitDatas().size(), 3u);
    notice(Type::LeaderChange, {}, 3);
    EXPECT_FALSE(group.GetUnit(4)->HudInfoComponent()->IsLeader());
    EXPECT_TRUE(group.GetUnit(3)->HudInfoComponent()->IsLeader());
}

TEST_F(Units, AMemberComesBackToItsPlace) {
    UnitGroup group;
    group.Init({Record(1, kGuard), Record(2, kFollower), Record(3, 2002)}, stage);
    EXPECT_TRUE(group.RemoveUnit(2, false, true));
    EXPECT_FALSE(group.RemoveUnit(2));
    Unit* back = group.AddUnitEx(Record(2, 2003));
    EXPECT_THAT(Members(group), ElementsAre(1, 2, 3));
    EXPECT_EQ(back->Order(), 101);
    const auto step = [&](float seconds) {
        Frame(seconds);
        group.Update(seconds);
    };
    step(0.25f);
    EXPECT_FLOAT_EQ(back->Color().r, 0.25f);
    for (int i = 0; i < 4; ++i) step(0.25f);
    EXPECT_EQ(back->Color().r, 1);

    // While the player chooses a target, units that he cannot aim at stay dark.
    Unit* called = group.AddUnitEx(Record(4, 2003));
    step(0.25f);
    called->SetColor({0.5f, 0.5f, 0.5f, 1});
    step(0.25f);
    EXPECT_EQ(called->Color().r, 0.5f);
}

TEST_F(Units, WhoeverWaitsForTheRowIsToldOnce) {
    UnitGroup group;
    group.Init({Record(1, kGuard), Record(2, kFollower)}, stage);
    int told = 0;
    group.AlignTeam(true, [&] { ++told; });
    EXPECT_EQ(told, 1);  // the units stand in place already

    group.SetPosition({2, 0});
    group.AlignTeam(true, [&] { told += 10; });
    Frame(0.2f);
    group.SetPosition({3, 0});
    group.AlignTeam(true, [&] { told += 100; });  // a new layout begins before the first is done
    for (int i = 0; i < 10; ++i) Frame(0.1f);
    EXPECT_EQ(told, 111);
    EXPECT_THAT(Places(group), ElementsAre(2.55f, 1.45f));
}

// The tables name places from 1 on; a skill may be for oneself, for others, or for all.
TEST_F(Units, GlowWhileOneOfThemIsToBeChosen) {
    using enum UnitTargets::ESelf;
    constexpr engine::Color kRed{1, 0.2f, 0.2f, 1};
    UnitGroup group;
    group.Init({Record(1, kGuard), Record(2, kFollower), Record(3, 2002)}, stage);
    const auto glowing = [&group](bool isByColour) {
        std::string names;
        for (const auto& unit : group.Units()) {
            const bool isMarked = unit->HudFlagComponent()->Flag()->Instance()->Find("Image_Highlight")->ActiveSelf();
            if (isByColour ? unit->Color() != engine::Color() : isMarked) names += std::to_string(unit->UUID());
        }
        return names;
    };
    UnitTargets targets;
    for (const auto& [places, rule, expected] : {std::tuple{std::vector<int>{}, Allow, "123"},
                                                 {{2, 3}, Allow, "23"},
                                                 {{}, Only, "2"},
                                                 {{}, NotAllow, "13"},
                                                 {{1}, Only, ""}}) {
        targets.Mark(group, places, rule, 2, kRed);
        Frame(0.3f);
        for (const bool isByColour : {false, true}) EXPECT_EQ(glowing(isByColour), expected);
    }
    targets.Mark(group, {}, Allow, 2, kRed);
    Frame(0.3f);
    targets.Clear();
    Frame(0.3f);
    EXPECT_EQ(glowing(false) + glowing(true), "");
}

// ---- Walking

TEST_F(Units, WalkAndReportTheirArrival) {
    const auto unit = UnitHelper::CreateUnitByID(kGuard, 5);
    auto* move = unit->MoveComponent();
    std::vector<int64_t> arrived;
    Game::EventMgr().Subscribe<UnitEvents::UnitMoveEndEvent>(
        [&](const UnitEvents::UnitMoveEndEvent& event) { arrived.push_back(event.UUID); });

    const auto right = move->Walk({3, 5, 0});
    EXPECT_EQ(unit->AnimationComponent()->AnimationName(), "run");
    for (int frame = 0; frame < 15; ++frame) Frame(0.1f);
    EXPECT_FLOAT_EQ(unit->Position().x, 3);
    EXPECT_EQ(unit->Position().y, 0);
    EXPECT_FALSE(right.Done());
    Frame(0.1f);
    EXPECT_TRUE(right.Done());
    EXPECT_THAT(arrived, ElementsAre(5));
    EXPECT_EQ(unit->AnimationComponent()->AnimationName(), "idle_nat");

    const auto left = move->Walk({-2.1f, 0, 0});
    EXPECT_FLOAT_EQ(unit->Transform()->LocalEulerAngles().y, 180);
    Frame(1);
    EXPECT_FLOAT_EQ(unit->Position().x, 1.95f);
    move->Stop();
    EXPECT_TRUE(left.Done());
    Frame(1);
    EXPECT_FLOAT_EQ(unit->Position().x, 1.95f);
    EXPECT_THAT(arrived, ElementsAre(5));

    const auto last = move->Walk({1, 0, 0});
    unit->Dispose();
    EXPECT_TRUE(last.Done());  // a unit's walk ends with the unit
}

TEST_F(Units, ThePlayerWalksAboutTheTown) {
    Enter(kOwn);
    const TownPlayer player;
    const auto walkTo = [](engine::Vec3 ground) {
        Game::EventMgr().FireNow(UnitEvents::SceneTouchEvent{true, nullptr, ground});
        for (int frame = 0; frame < 40; ++frame) Frame(0.1f);
        return LocalPlayer::sCurrent->Position().x;
    };
    EXPECT_FLOAT_EQ(walkTo({0.5f, -2, 0}), 0.5f);
    EXPECT_FLOAT_EQ(walkTo({0, 3, 0}), 0.5f);  // a touch on the sky moves nobody
    const float houses = walkTo({9, -2, 0});
    EXPECT_LT(houses, 2);
    EXPECT_FLOAT_EQ(walkTo({20, -3, 0}), houses);
}

// ---- Pets, buffs and name plates

TEST_F(Units, TheirPetsRunAfterThem) {
    const auto unit = EntityFactory::Create<Unit>(0, kGuard, true);
    Msg::BattlePetData fox;
    fox.BaseId = 101;
    for (int pet = 0; pet < 2; ++pet) unit->AddPet(fox);
    const auto* pets = unit->GetComponent<PetAnimationComponent>();
    ASSERT_TRUE(Until([&] { return pets->Pet(0) && pets->Pet(1); }));
    const engine::Ref<Node> pet = pets->Pet(1);
    const auto away = [&] { return unit->Position().x - pet->Position().x; };
    const auto clip = [&] { return pet->Get<engine::Skeleton>()->Playing(); };
    const auto isTurned = [&] { return pet->Get<engine::Skeleton>()->flipX; };
    const float beside = away();
    Frame();
    EXPECT_EQ(clip(), "idle_nat");

    unit->SetLocalPositionX(2);
    Frame(0.1f);
    EXPECT_EQ(clip(), "run");
    EXPECT_FALSE(isTurned());
    EXPECT_THAT(away(), testing::AllOf(testing::Gt(beside + 1), testing::Lt(beside + 2)));
    for (int second = 0; second < 4; ++second) Frame(1);
    EXPECT_NEAR(away(), beside, 0.1f);
    EXPECT_EQ(clip(), "idle_nat");

    Game::EventMgr().FireNow(FightingCtrlEvents::NoticeRoundReportEvent{});  // a round: the master only steps forward
    unit->SetLocalPositionX(3);
    Frame(1);
    EXPECT_NEAR(away(), beside + 1, 0.1f);
    Game::EventMgr().FireNow(FightingEvents::RoundRptFinishEvent{});
    unit->SetLocalPositionX(20);
    Frame(0.01f);
    EXPECT_NEAR(away(), beside, 0.1f);  // a pet too far behind is set beside its master
    unit->SetFlipX(true);
    for (int second = 0; second < 4; ++second) Frame(1);
    EXPECT_NEAR(away(), -beside, 0.1f);  // the pet stays behind its master when he turns
    EXPECT_TRUE(isTurned()) << "it looks where he looks";
    unit->SetLocalPositionX(18);
    Frame(0.1f);
    EXPECT_TRUE(isTurned());

    unit->Dispose();
    Frame();
    EXPECT_FALSE(pet);
}

class Buffs : public Units {
protected:
    void SetUp() override {
        Units::SetUp();
        unit = UnitHelper::CreateUnitByID(kGuard, 5);
        buffs = unit->GetComponent<UnitBuffComponent>();
        plate = unit->HudInfoComponent()->HudInfo()->Instance();
        ASSERT_TRUE(plate);
    }
    void TearDown() override {
        Game::EventMgr().Unsubscribe<UnitEvents::BuffModifyEvent>();
        unit->Dispose();
        Units::TearDown();
    }
    void Add(int64_t uuid, int type) const { buffs->AddBuff(uuid, 1, type, 3, {}, 0); }
    int Icons() const {
        int icons = 0;
        for (const auto& place : plate->Find("Buff")->Children()) icons += place->ActiveSelf();
        return icons;
    }
    static constexpr int kStun = 9, kShield = 10, kMark = 13, kBurn = 37, kFrost = 38, kDeath = 19;
    std::shared_ptr<Unit> unit;
    UnitBuffComponent* buffs = nullptr;
    Node* plate = nullptr;
};

TEST_F(Buffs, EachTypeHasOneIcon) {
    int told = 0;
    Game::EventMgr().Subscribe<UnitEvents::BuffModifyEvent>([&] { ++told; });
    Add(1, kStun);
    Add(2, kStun);
    Add(3, kShield);
    EXPECT_EQ(Icons(), 2);
    const auto looks = [this] { return engine::VisibleLook(plate->Find("Buff")); };
    plate->SetActive(true);
    EXPECT_TRUE(Until([&] { return looks() == "buff_stun buff_shield"; })) << looks();
    EXPECT_THAT(buffs->BuffTypeOrderList(), ElementsAre(kStun, kShield));
    buffs->RemoveBuff(1);
    EXPECT_EQ(Icons(), 2);
    buffs->RemoveBuff(2);
    EXPECT_EQ(Icons(), 1);
    EXPECT_EQ(looks(), "buff_shield");
    EXPECT_THAT(buffs->BuffTypeOrderList(), ElementsAre(kShield));
    EXPECT_TRUE(buffs->GetBuffIDListByType(kStun)->empty());
    EXPECT_FALSE(buffs->GetBuffIDListByType(kMark));
    EXPECT_EQ(told, 5);
    Add(3, kShield);  // the unit has this buff already: an update
    EXPECT_EQ(told, 6);
    EXPECT_EQ(buffs->BuffCount(), 1);
}

TEST_F(Buffs, ASixthTypeWaitsForAPlace) {
    const std::vector types{kStun, kShield, kMark, kBurn, kFrost, kDeath};
    for (size_t index = 0; index < types.size(); ++index) Add(static_cast<int64_t>(index), types[index]);
    EXPECT_EQ(Icons(), 5);
    buffs->RemoveBuff(1);
    EXPECT_EQ(Icons(), 5);
    for (const int64_t uuid : {0, 2, 3, 4}) buffs->RemoveBuff(uuid);
    EXPECT_EQ(Icons(), 1);
}

TEST_F(Buffs, ThePlateShowsHowTheUnitFares) {
    Msg::UnitAttr attributes;
    attributes.MaxHp = 200;
    attributes.Hp = 50;
    attributes.MaxPressure = 100;
    attributes.Pressure = 75;
    unit->InitAttribute("阿灰", 3, &attributes, 0, true);
    Frame(0.05f);
    Frame(0.06f);
    EXPECT_EQ(plate->Find<engine::Text>("Text_Name")->Value(), "阿灰");
    EXPECT_FLOAT_EQ(plate->Find<engine::Slider>("Slider_Hp")->Value(), 0.25f);
    EXPECT_FLOAT_EQ(plate->Find<engine::Image>("Fill1")->FillAmount(), 1);
    EXPECT_FLOAT_EQ(plate->Find<engine::Image>("Fill2")->FillAmount(), 0.5f);
    EXPECT_TRUE(plate->Find("Inheritor_Bg")->ActiveSelf());
    unit->UnitAttrib().Hp = 20;
    Frame(0.11f);
    EXPECT_FLOAT_EQ(plate->Find<engine::Slider>("Slider_Hp")->Value(), 0.1f);
    unit->SetDead();
    EXPECT_FALSE(plate->ActiveSelf());
}

TEST_F(Buffs, ThePlateStandsWhereTheSceneShowsTheUnit) {
    unit->SetLocalPostion({2, 1, 0});
    Frame();
    Frame();
    const engine::Vec3 wanted = CameraHelper::MainCamera->WorldToScreen(unit->HudButtomNode()->Position());
    const engine::Vec3 shown = CameraHelper::HudCamera->WorldToScreen(plate->Position());
    EXPECT_NEAR(shown.x, wanted.x, 0.5f);
    EXPECT_NEAR(shown.y, wanted.y, 0.5f);
}

// ---- Popups and effects

TEST_F(Buffs, PopupsLiveAsLongAsTheyMove) {
    const Node* shown = CameraHelper::HudPopupCanvasRootGo;
    auto* popups = unit->HudPopupComponent();
    popups->Popup(EPopupType::Damage, -1234);
    popups->Popup(EPopupType::Bubble, 0, "一二三四五六七八九十");
    ASSERT_EQ(shown->ChildCount(), 2u);
    EXPECT_EQ(shown->Child(0)->GetBelow<engine::Text>()->Value(), "-1234");
    for (int frame = 0; frame < 12; ++frame) Frame(0.1f);
    ASSERT_EQ(shown->ChildCount(), 1u);
    EXPECT_EQ(shown->Child(0)->Find("Bubble_Normal")->GetBelow<engine::Text>()->Value(), "一二三四五六七八九十");
    for (int frame = 0; frame < 14; ++frame) Frame(0.1f);
    EXPECT_EQ(shown->ChildCount(), 0u);

    popups->Popup(EPopupType::Bubble, 0, "");
    popups->Popup(EPopupType::Invalid);
    Frame();
    EXPECT_EQ(shown->ChildCount(), 0u);
    EXPECT_THAT(log->lines, ElementsAre(HasSubstr("找不到相应的对象池")));
}

TEST_F(Buffs, ABubbleShowsTheSpeakersMind) {
    const auto bubble = [this](int state) {
        Add(1, state);
        unit->HudPopupComponent()->Popup(EPopupType::Bubble, 0, "一");
        std::string seen;
        const Node* shown = CameraHelper::HudPopupCanvasRootGo;
        for (const auto& kind : shown->Child(shown->ChildCount() - 1)->Children())
            if (kind->ActiveSelf()) seen += kind->Name();
        buffs->RemoveBuff(1);
        return seen;
    };
    EXPECT_EQ(bubble(kStun), "Bubble_Normal");
    EXPECT_EQ(bubble(StateKind::Crash), "Bubble_Evil");
    EXPECT_EQ(bubble(StateKind::Virtue), "Bubble_Godness");
}

TEST_F(Units, EffectsEndWithTheirTime) {
    EffectPlayer player;
    EffectObject* effect = player.PlayEffect("E_ui_level_up", 0.5f, stage, {1, 2, 0});
    EXPECT_EQ(effect->EffectTrans()->Parent(), stage);
    EXPECT_EQ(effect->EffectTrans()->LocalPosition().y, 2);
    EXPECT_TRUE(effect->Instance());
    player.Update(0.3f);
    EXPECT_EQ(stage->ChildCount(), 1u);
    player.Update(0.3f);
    EXPECT_EQ(stage->ChildCount(), 0u);

    // An effect removed before it was loaded goes back into the pool. The next user of its object gets only the new
    // effect.
    EffectObject* late = player.PlayEffect("E_ui_new_star", 1, stage, {}, {}, true);
    player.RemoveEffect(late);
    EffectObject* next = player.PlayEffect("E_ui_level_up", 1, stage);
    ASSERT_TRUE(Until([] { return !engine::RealWait::Any(); }));
    EXPECT_THAT(next->Instance()->Name(), HasSubstr("E_ui_level_up"));
    EXPECT_EQ(stage->ChildCount(), 1u);
}

// ---- Cameras

TEST_F(Units, TheCameraFollowsTheLeadingUnit) {
    const auto unit = UnitHelper::CreateUnitByID(kGuard, 5);
    Node* rig = CameraHelper::CameraRootGo;
    auto* follow = unit->AddComponent<UnitCameraFollowComponent>(unit.get(), rig);
    unit->SetLocalPositionX(4);
    Frame();
    EXPECT_EQ(rig->LocalPosition().x, 0);  // the camera stays until it knows its bounds

    follow->SetValidBound({-2, 6});
    Frame();
    EXPECT_FLOAT_EQ(rig->LocalPosition().x, 1.25f);  // a quarter of the way to 5: the unit at 4, and 1 ahead of it
    Game::EventMgr().FireNow(PveBattleCtrlEvents::SrvNoticeEnterRoadEvent{});
    Frame();
    EXPECT_FLOAT_EQ(rig->LocalPosition().x, 5);
    unit->SetLocalPositionX(20);
    Frame();
    EXPECT_FLOAT_EQ(rig->LocalPosition().x, 6);
    Game::Get<FightingController>().Continue(FightState(Msg::FightInfoDef()));
    for (const auto& [isInRoom, end] : {std::pair{false, 11.0f}, {true, 6.0f}}) {  // a fight on a road needs more room
        Game::Get<PveBattleController>().InitPveBattleInfo(
            {.BattleID = 1001, .Map = std::make_shared<Msg::MapInfo>(), .IsInRoom = isInRoom});
        for (int frame = 0; frame < 60; ++frame) Frame();
        EXPECT_NEAR(rig->LocalPosition().x, end, 0.001f);
    }
    Game::Get<FightingController>().LeaveFight();
}

TEST_F(Units, TheScenesCameraFitsTheScreen) {
    struct Case {
        int width, height;
        float depth;
        bool isWide;
    };
    for (const Case& screenCase : {Case{1920, 1080, 0.99976f, false}, Case{2400, 1080, 0.79980f, true}}) {
        engine::Application::SetScreenSize(screenCase.width, screenCase.height);
        Node* rig = Copy("MainCamera");
        const float before = rig->Find("CameraAdaptive")->LocalPosition().z;
        CameraHelper::Init(rig);
        EXPECT_NEAR(CameraHelper::CameraAdaptiveGo->LocalPosition().z / before, screenCase.depth, 0.0001f);
        // On a wide screen the camera sinks, so that the ground stays above the windows at the screen's foot.
        EXPECT_EQ(CameraHelper::CameraAdaptiveGo->LocalPosition().y < -0.1f, screenCase.isWide);
        EXPECT_EQ(GameDefine::CurrentCamera, CameraHelper::MainCamera);
    }
}

}  // namespace

}  // namespace VurHotfixRunTime
