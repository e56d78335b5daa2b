// Compares the practice server's fights with what the client makes of their reports.
#include <gtest/gtest.h>

#include "battle/fight/FightState.h"
#include "practice/fight/Kinds.h"
#include "practice/fight/States.h"
#include "protocol/Units.h"
#include "support/WindowFixture.h"

namespace practice {

namespace {

// Writes the living units as "101:80 2001x3", one side after the other: id, health and states.
std::string Told(const Fight::Side& attackers, const Fight::Side& defenders) {
    std::string told;
    for (const auto* side : {&attackers, &defenders}) {
        for (const auto& unit : *side) {
            if (unit->UnitAttr->Hp == 0) continue;
            told += std::to_string(unit->Uuid) + ":" + std::to_string(unit->UnitAttr->Hp) + " ";
            std::set<std::string> states;
            for (const auto& state : unit->Buffer)
                states.insert(std::to_string(state->BufferId) + "x" + std::to_string(state->Count) + " ");
            for (const auto& state : states) told += state;
        }
        told += "| ";
    }
    return told;
}

class Fights : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        LoadProducts();
        ASSERT_FALSE(Monster(3002, 5, 1)->Skill.empty());
    }
    static Fight::Side Side(int64_t first) {
        Fight::Side side;
        for (int64_t id = first; id < first + 3; ++id) side.push_back(Monster(3002, 5, id));
        return side;
    }
    // Returns a copy of a side, as a client would receive it.
    static Fight::Side Sent(const Fight::Side& side) {
        Fight::Side sent;
        for (const auto& unit : side) {
            sent.push_back(std::make_shared<Msg::BattleUnitData>(*unit));
            sent.back()->UnitAttr = std::make_shared<Msg::UnitAttr>(*unit->UnitAttr);
        }
        return sent;
    }
};

TEST_F(Fights, EveryKindOfRoundLeavesTheClientWithTheServersState) {
    for (const auto& [name, add] : Kinds()) {
        Fight fight(Side(1), Side(11));
        VurHotfixRunTime::FightState seen(Sent(fight.Attackers()), Sent(fight.Defenders()));
        ASSERT_TRUE(fight.OrderRound(name));
        for (int round = 0; round < 3; ++round) {
            const auto report = fight.PlayRound();
            seen.ApplyReport(*report);
            ASSERT_EQ(Told(seen.Attackers(), seen.Defenders()), Told(fight.Attackers(), fight.Defenders()))
                << name << ", round " << round << ": " << report->ToJson();
        }
    }
}

TEST_F(Fights, StatesThatHurtSayHowMuch) {
    constexpr int kBleeding = 2012, kStunned = 2015;  // BuffBase: takes 6 percent of the health; lasts a round
    const auto unit = Monster(3002, 5, 1);
    const auto told = AddState(*unit, kBleeding);
    ASSERT_EQ(told->Data.size(), 1u);
    EXPECT_EQ(told->Data[0]->Value, static_cast<int>(unit->UnitAttr->MaxHp) * 6 / 100);
    EXPECT_EQ(unit->Buffer.back()->Datas.size(), 1u);
    const auto boss = Monster(3002, 5, 2);  // a boss whom a hundred players fight
    boss->UnitAttr->MaxHp *= 100;
    EXPECT_EQ(AddState(*boss, kBleeding)->Data[0]->Value, told->Data[0]->Value);
    EXPECT_TRUE(AddState(*unit, kStunned)->Data.empty());
}

TEST_F(Fights, MistHidesAndSharpEyesStrikeAsOftenAsTheySay) {
    constexpr int kMist = 2004, kSharpEyes = 2005, kInspired = 2001;  // rows of BuffBase: 25, 15 and 20 percent
    using Type = Msg::EAttributeType;
    const auto unit = Monster(3002, 5, 1);
    for (const int state : {kMist, kSharpEyes, kInspired}) AddState(*unit, state);
    EXPECT_EQ(WithStates(*unit, Type::Dodge, 5), 30);
    EXPECT_EQ(WithStates(*unit, Type::Crit, 510), 2'010);
    EXPECT_EQ(WithStates(*unit, Type::MinAttack, 50), 60);
    EXPECT_EQ(WithStates(*unit, Type::MinAttack, 4), 5);
}

TEST_F(Fights, AWoundBringsHeroesToDeathsDoorFirst) {
    constexpr int kBleeding = 2012;
    const auto hero = Monster(3002, 5, 1), monster = Monster(3002, 5, 2);
    hero->UnitAttr->MaxPressure = 100;
    for (const auto& unit : {hero, monster}) {
        unit->UnitAttr->Hp = 1;
        AddState(*unit, kBleeding);
        Suffer(*unit);
    }
    EXPECT_EQ(hero->UnitAttr->Hp, 1u);
    EXPECT_TRUE(HasState(*hero, StateKind::DeathsDoor));
    EXPECT_EQ(monster->UnitAttr->Hp, 0u);
}

TEST_F(Fights, ABlowThatIsEnduredIsAWoundAllTheSame) {
    const auto heroes = Side(1);
    for (const auto& hero : heroes) {
        hero->UnitAttr->Hp = 1;
        hero->UnitAttr->MaxPressure = 100;
        hero->UnitAttr->DeadlyResist = 10'000;
    }
    Fight fight(heroes, Side(11));
    int wounds = 0;
    for (int round = 0; round < 5; ++round) {
        const auto report = fight.PlayRound();
        for (const auto& action : report->Actions)
            for (const auto& target : action->OperaReport->SkillReport->Targets) {
                if (target->TargetUUID > 10 || !target->Value) continue;
                ++wounds;
                EXPECT_EQ(target->Value->AttriDatas.front()->Type, Msg::EAttriDataType::Reduce);
            }
    }
    EXPECT_GT(wounds, 0);
}

TEST_F(Fights, WhoIsHealedLeavesDeathsDoorAtOnce) {
    constexpr int kDying = 3009;
    const auto hero = Monster(3002, 5, 1);
    AddState(*hero, kDying);
    hero->UnitAttr->Hp = 1;
    EXPECT_TRUE(Recover(*hero).empty());
    hero->UnitAttr->Hp = hero->UnitAttr->MaxHp;
    EXPECT_EQ(Recover(*hero).size(), 1u);
    EXPECT_TRUE(hero->Buffer.empty());
}

TEST_F(Fights, DreadTriesTheMindAsEveryFrightDoes) {
    constexpr int kDread = 2014, kTea = 4004;  // rows of BuffBase: adds 5 pressure a round; lowers that by a fifth
    const auto unit = Monster(3002, 5, 1);
    unit->UnitAttr->MaxPressure = 100;
    unit->UnitAttr->Pressure = 92;
    for (const int state : {kDread, kTea}) AddState(*unit, state);
    Suffer(*unit);
    EXPECT_EQ(unit->UnitAttr->Pressure, 96u);
    Suffer(*unit);
    EXPECT_TRUE(HasState(*unit, StateKind::Virtue) || HasState(*unit, StateKind::Crash));
}

// Makes a unit that always hits, and has only this skill: a row of SkillBase.
Fight::Unit Skilled(int64_t id, int skill) {
    const auto unit = Monster(3002, 5, id);
    unit->UnitAttr->Precision = 1'000;
    unit->Skill.resize(1);
    unit->Skill.front()->SkillId = skill;
    return unit;
}
bool Use(Fight& fight, const Fight::Unit& unit, const Fight::Unit& target) {
    Msg::ChooseOperDef choice;
    choice.DstId = unit->Uuid;
    choice.SkillOper = std::make_shared<Msg::SkillOper>();
    choice.SkillOper->SkillID = unit->Skill.front()->SkillId;
    choice.SkillOper->Targets = {target->Uuid};
    return fight.Choose(choice);
}
constexpr int kNeedle = 104003, kDarkness = 108004, kCover = 101005, kFist = 300301;

TEST_F(Fights, WeakHealersHealAsOftenAsTheyMay) {
    const auto healer = Skilled(1, kNeedle), wounded = Skilled(2, kCover), enemy = Skilled(11, kDarkness);
    healer->Skill.front()->IsNotLimitCount = false;
    healer->Skill.front()->InstanceCount = 1;
    wounded->UnitAttr->Hp = 1;
    Fight fight({healer, wounded}, {enemy});
    healer->Skill.front()->BattleCount = 1;  // one use in this fight: the skill's row knows no limit
    ASSERT_TRUE(Use(fight, healer, wounded));
    fight.PlayRound();
    EXPECT_GT(wounded->UnitAttr->Hp, 1u);
    for (int round = 0; round < 5; ++round) fight.PlayRound();
    EXPECT_EQ(healer->Skill.front()->Cd, 0);
    EXPECT_FALSE(Use(fight, healer, wounded));
}

TEST_F(Fights, NobodySoothesTheCalm) {
    constexpr int kLullaby = 107003;  // soothes all friends
    for (const uint32_t pressure : {0, 50}) {
        const auto player = Skilled(1, kLullaby), enemy = Skilled(11, kCover);
        Fight::Side side{player, Skilled(2, kCover), Skilled(3, kCover), Skilled(4, kCover)};
        player->Skill.push_back(Skilled(0, kFist)->Skill.front());
        for (const auto& unit : side) {
            unit->OwnerId = 1;  // players' units choose what helps most
            unit->UnitAttr->Pressure = pressure;
        }
        Fight fight(side, {enemy});
        fight.PlayRound();
        EXPECT_EQ(HasState(*side.back(), StateKind::Calm), pressure > 0);
    }
}

TEST_F(Fights, SkillsAreReadyForTheNextFight) {
    constexpr int kThrust = 101006;  // this skill rests for four rounds
    const auto hero = Skilled(1, kThrust), enemy = Skilled(11, kCover);
    hero->UnitAttr->Agility = 1'000;
    Fight fight({hero}, {enemy});
    enemy->UnitAttr->Hp = 1;
    ASSERT_TRUE(Use(fight, hero, enemy));
    const auto report = fight.PlayRound();
    ASSERT_EQ(fight.GetState(), Fight::State::Won);
    EXPECT_EQ(report->CdInfos.front()->Info.front()->Cd, 0);
}

TEST_F(Fights, WhoGuardsAFriendTakesTheBlowsAndDarknessOnlyBlinds) {
    const auto guard = Skilled(1, kCover), guarded = Skilled(2, kDarkness), enemy = Skilled(11, kFist);
    guard->UnitAttr->Agility = 1'000;
    Fight fight({guard, guarded}, {enemy});
    ASSERT_TRUE(Use(fight, guard, guarded) && Use(fight, guarded, enemy) && Use(fight, enemy, guarded));
    fight.PlayRound();
    EXPECT_EQ(guarded->UnitAttr->Hp, guarded->UnitAttr->MaxHp);
    EXPECT_LT(guard->UnitAttr->Hp, guard->UnitAttr->MaxHp);
    EXPECT_EQ(enemy->UnitAttr->Hp, enemy->UnitAttr->MaxHp);
    EXPECT_TRUE(HasState(*enemy, StateKind::Blind));
    const auto report = fight.PlayRound();
    const auto told = std::ranges::find(report->Ends, guarded->Uuid, &Msg::EndReport::OwnerUUID);
    ASSERT_NE(told, report->Ends.end());
    EXPECT_EQ((*told)->Buffs.front()->ProtectUUID, guard->Uuid);
}

TEST_F(Fights, ABetterTrainedFriendsHelpTakesTheOthersPlace) {
    constexpr int kWard = 102004;  // protects all friends
    const auto beginner = Skilled(1, kWard), master = Skilled(2, kWard), enemy = Skilled(11, kCover);
    beginner->UnitAttr->Agility = 1'000;
    master->Skill.front()->Level = 5;
    Fight fight({beginner, master}, {enemy});
    VurHotfixRunTime::FightState seen(Sent(fight.Attackers()), Sent(fight.Defenders()));
    seen.ApplyReport(*fight.PlayRound());
    EXPECT_EQ(Told(seen.Attackers(), seen.Defenders()), Told(fight.Attackers(), fight.Defenders()));
    ASSERT_EQ(beginner->Buffer.size(), 1u);
    EXPECT_GT(Strength(beginner->Buffer.front()->BufferId), Strength(2002));
}

TEST_F(Fights, NoSalveIsLostOnTheFallen) {
    constexpr int kSalve = 107004;
    const auto hero = Skilled(1, kCover), friend_ = Skilled(2, kCover), enemy = Skilled(11, kFist);
    enemy->UnitAttr->Agility = 1'000;
    hero->UnitAttr->Hp = friend_->UnitAttr->Hp = 1;
    Fight fight({hero, friend_}, {enemy});
    ASSERT_TRUE(fight.ChooseItem(hero->Uuid, kSalve, friend_->Uuid) && Use(fight, enemy, friend_));
    fight.PlayRound();
    EXPECT_EQ(friend_->UnitAttr->Hp, 0u);
    EXPECT_GT(hero->UnitAttr->Hp, 1u);
}

TEST_F(Fights, AParasiteFeedsWhoHasLaidIt) {
    constexpr int kWorm = 109002;
    const auto healer = Skilled(1, kWorm), enemy = Skilled(11, kDarkness);
    healer->UnitAttr->Hp = 1;
    healer->UnitAttr->MinAttack = healer->UnitAttr->MaxAttack = 1;
    Fight fight({healer}, {enemy});
    ASSERT_TRUE(Use(fight, healer, enemy));
    fight.PlayRound();
    ASSERT_TRUE(HasState(*enemy, StateKind::Parasite));
    fight.PlayRound();
    EXPECT_GT(healer->UnitAttr->Hp, 1u);
}

// Pieces of equipment do in a fight what their texts promise.
TEST_F(Fights, EquipmentDoesWhatItsTextSays) {
    constexpr int kAlways = 10'000;
    size_t acted = 0;
    const auto blow = [&acted](const Gear& own, const Gear& others, int crit = 0) {
        const auto hero = Skilled(1, kFist), enemy = Skilled(11, kFist);
        hero->UnitAttr->Agility = 1'000;
        hero->UnitAttr->MinAttack = hero->UnitAttr->MaxAttack = 100;
        hero->UnitAttr->Crit = static_cast<uint32_t>(crit);
        enemy->UnitAttr->Hp = enemy->UnitAttr->MaxHp = 10'000;
        enemy->UnitAttr->MinAttack = enemy->UnitAttr->MaxAttack = 0;
        Fight fight({hero}, {enemy});
        fight.gear = {{1, own}, {11, others}};
        EXPECT_TRUE(Use(fight, hero, enemy));
        acted = fight.PlayRound()->Actions.size();
        return static_cast<int>(10'000 - enemy->UnitAttr->Hp);
    };
    const Gear none;
    const int plain = blow(none, none), sharp = blow(none, none, kAlways);
    EXPECT_EQ(acted, 2u);
    EXPECT_NEAR(blow(none, {{{Gear::Softens, 5'000}}}), plain / 2, 1);
    EXPECT_NEAR(blow({{{Gear::SharpensCrits, 5'000}}}, none, kAlways), sharp * 3 / 2, 1);
    EXPECT_NEAR(blow(none, {{{Gear::SoftensCrits, 5'000}}}, kAlways), sharp / 2, 1);
    EXPECT_EQ(blow(none, {{{Gear::SoftensCrits, 5'000}}}), plain);
    blow({{{Gear::Stuns, kAlways}}}, none);
    EXPECT_EQ(acted, 1u) << "who is stunned waits";
}

TEST_F(Fights, AWholeSuitTakesTheFirstDeadlyBlow) {
    const auto hero = Skilled(1, kDarkness), enemy = Skilled(11, kFist);
    hero->UnitAttr->Hp = 2;
    Fight fight({hero}, {enemy});
    fight.gear[1].hasBell = true;
    VurHotfixRunTime::FightState seen(Sent(fight.Attackers()), Sent(fight.Defenders()));
    seen.ApplyReport(*fight.PlayRound());
    EXPECT_EQ(hero->UnitAttr->Hp, 2u);
    EXPECT_EQ(Told(seen.Attackers(), seen.Defenders()), Told(fight.Attackers(), fight.Defenders()));
    fight.PlayRound();
    EXPECT_EQ(hero->UnitAttr->Hp, 0u);
}

TEST_F(Fights, OrdinaryOnesComeToAnEnd) {
    for (int time = 0; time < 20; ++time) {
        Fight fight(Side(1), Side(11));
        VurHotfixRunTime::FightState seen(Sent(fight.Attackers()), Sent(fight.Defenders()));
        int rounds = 0;
        while (fight.GetState() == Fight::State::Open && ++rounds < 100) seen.ApplyReport(*fight.PlayRound());
        EXPECT_LT(rounds, 100);
        EXPECT_EQ(Told(seen.Attackers(), seen.Defenders()), Told(fight.Attackers(), fight.Defenders()));
    }
}

}  // namespace

}  // namespace practice
