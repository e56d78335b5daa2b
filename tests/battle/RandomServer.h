#pragma once
#include <gtest/gtest.h>

#include <random>

#include "battle/fight/FightState.h"
#include "protocol/Fight.h"
#include "protocol/Units.h"

// A game server that makes up random rounds, with every kind of report, and keeps their results.
class RandomServer {
public:
    struct Fighter {
        int64_t id;
        bool isDefender;
        int place;
        int health;
        std::map<int64_t, int> buffs;
    };
    // Writes fighters as "1 80 [7x2] 3 100 | 5 20": number, health and buffs of each, attackers first.
    static std::string Tell(const std::vector<Fighter>& ordered) {
        std::string told[2];
        for (const Fighter& one : ordered) {
            std::string& side = told[one.isDefender];
            side += std::to_string(one.id) + " " + std::to_string(one.health) + " ";
            for (const auto& [buff, times] : one.buffs)
                side += "[" + std::to_string(buff) + "x" + std::to_string(times) + "] ";
        }
        return told[0] + "| " + told[1];
    }

    explicit RandomServer(unsigned seed) : mDice(seed) {
        for (int id = 1; id <= 8; ++id) mFighters.push_back({id, id > 4, (id - 1) % 4, 100, {}});
    }

    Msg::FightInfoDef Start() {
        Msg::FightInfoDef info;
        info.Attacker = std::make_shared<Msg::FighterInfoDef>();
        info.Defender = std::make_shared<Msg::FighterInfoDef>();
        for (const Fighter& fighter : mFighters)
            (fighter.isDefender ? info.Defender : info.Attacker)->BattleUnitDatas.push_back(Record(fighter));
        return info;
    }

    Msg::RoundReport Round() {
        Msg::RoundReport report;
        for (int count = Roll(3); count > 0; --count) {
            report.Starts.push_back(std::make_shared<Msg::StartReport>());
            report.Starts.back()->Buffs = Buffs(1);
        }
        for (int count = Roll(5); count > 0; --count) report.Actions.push_back(Action());
        for (int count = Roll(3); count > 0; --count) {
            report.Ends.push_back(std::make_shared<Msg::EndReport>());
            report.Ends.back()->Buffs = Buffs(1);
        }
        return report;
    }

    std::string Told() const {
        auto ordered = mFighters;
        std::ranges::stable_sort(ordered, {}, [](const Fighter& one) { return std::pair(one.isDefender, one.place); });
        return Tell(ordered);
    }
    static std::string Told(const VurHotfixRunTime::FightState& fight) {
        std::vector<Fighter> ordered;
        for (const bool isDefender : {false, true})
            for (const auto& unit : isDefender ? fight.Defenders() : fight.Attackers()) {
                Fighter one{unit->Uuid, isDefender, 0, static_cast<int>(unit->UnitAttr->Hp), {}};
                for (const auto& buff : unit->Buffer) one.buffs[buff->BufferUUID] = buff->Count;
                ordered.push_back(one);
            }
        return Tell(ordered);
    }

private:
    int Roll(int below) { return std::uniform_int_distribution(0, below - 1)(mDice); }
    bool Chance(int percent) { return Roll(100) < percent; }

    // Returns a random living fighter; at times null, with the id of a dead or unknown one, which clients ignore.
    Fighter* Somebody(int64_t& id) {
        if (mFighters.empty() || Chance(10)) {
            id = mFallen.empty() || Chance(50) ? 5'000
                                               : mFallen[static_cast<size_t>(Roll(static_cast<int>(mFallen.size())))];
            return nullptr;
        }
        Fighter& one = mFighters[static_cast<size_t>(Roll(static_cast<int>(mFighters.size())))];
        id = one.id;
        return &one;
    }
    Fighter* Find(int64_t id) {
        const auto found = std::ranges::find(mFighters, id, &Fighter::id);
        return found == mFighters.end() ? nullptr : &*found;
    }
    Fighter Remove(int64_t id) {
        const Fighter gone = *Find(id);
        std::erase_if(mFighters, [id](const Fighter& one) { return one.id == id; });
        return gone;
    }
    void Die(int64_t id) {
        Remove(id);
        mFallen.push_back(id);
    }

    static std::shared_ptr<Msg::BattleUnitData> Record(const Fighter& fighter) {
        auto record = std::make_shared<Msg::BattleUnitData>();
        record->Uuid = fighter.id;
        record->UnitId = fighter.isDefender ? 3001 : 2001;
        record->UnitAttr = std::make_shared<Msg::UnitAttr>();
        record->UnitAttr->MaxHp = 100;
        record->UnitAttr->Hp = static_cast<uint32_t>(fighter.health);
        return record;
    }

    std::shared_ptr<Msg::AlterValue> Health(Fighter* fighter) {
        const int now = Roll(100) + 1;
        auto value = std::make_shared<Msg::AlterValue>();
        value->AttriDatas.push_back(std::make_shared<Msg::AttriData>());
        Msg::AttriData& data = *value->AttriDatas.back();
        data.AttriType = Msg::EAttributeType::Hp;
        data.Value = now;
        data.Dvalue = fighter ? std::abs(now - fighter->health) : now;
        data.Type = fighter && now > fighter->health ? Msg::EAttriDataType::Increase : Msg::EAttriDataType::Reduce;
        if (fighter) fighter->health = now;
        return value;
    }

    // Gives a fighter a new form, which keeps his place.
    std::shared_ptr<Msg::BattleUnitData> Transform(int64_t id) {
        Fighter form = Remove(id);
        if (Chance(50)) form.id = mNext++;
        form.health = 1 + Roll(100);
        form.buffs.clear();
        mFighters.push_back(form);
        return Record(form);
    }

    std::vector<std::shared_ptr<Msg::BuffReport>> Buffs(int depth) {
        using Type = Msg::BuffReport::Types::EAlterType;
        std::vector<std::shared_ptr<Msg::BuffReport>> reports;
        for (int count = Roll(3); count > 0; --count) {
            auto report = std::make_shared<Msg::BuffReport>();
            reports.push_back(report);
            Fighter* target = Somebody(report->TargetUUID);
            if (target && Chance(5)) {
                report->TransformUnit = Transform(target->id);
                target = Find(report->TargetUUID);  // null if the new form has another id
            }
            report->Type = static_cast<Type>(Roll(6));
            report->BuffUUID = 1 + Roll(5);
            report->BuffID = 2001;
            report->ResultType = 1 + Roll(38);
            report->Times = Roll(4);
            if (target) {
                const bool isKnown = target->buffs.contains(report->BuffUUID);
                if (report->Type == Type::Remove)
                    target->buffs.erase(report->BuffUUID);
                else if (report->Type == Type::Add || (isKnown && report->Type != Type::Miss))
                    target->buffs[report->BuffUUID] = report->Times;
            }
            if (Chance(30)) report->Value = Health(target);
            if (depth > 0) report->EffectReport = Buffs(depth - 1);
            report->IsDead = Chance(3);
            if (report->IsDead && Find(report->TargetUUID)) Die(report->TargetUUID);
        }
        return reports;
    }

    std::shared_ptr<Msg::TargetReport> Target(int64_t owner, int depth) {
        using Type = Msg::TargetReport::Types::ETargetReportType;
        using Effect = Msg::TargetReport::Types::ESkillEffectState;
        auto report = std::make_shared<Msg::TargetReport>();
        Fighter* target = Somebody(report->TargetUUID);
        report->Type = static_cast<Type>(Roll(16));
        report->SkillEffects = static_cast<Effect>(Roll(4));
        const bool isHit = report->SkillEffects == Effect::Normal || report->SkillEffects == Effect::Crit;
        if (isHit && Chance(90)) report->Value = Health(target);
        if (Chance(8)) {
            report->IsDead = true;
            if (target) {
                const Fighter dead = *target;
                Die(dead.id);
                if (Chance(30)) {
                    mFighters.push_back({dead.id, dead.isDefender, dead.place, 50, {}});
                    mFallen.pop_back();
                    report->RebornUnit = Record(mFighters.back());
                }
            }
        }
        const Fighter* caller = Find(owner);
        if (caller && report->Type == Type::CallPartner) {
            const Fighter partner{mNext++, caller->isDefender, 4 + Roll(4), 30, {}};
            mFighters.push_back(partner);
            report->NewUnit.push_back(Record(partner));
            report->FighterIndexs.push_back(std::make_shared<Msg::FighterIndexs>());
            report->FighterIndexs.back()->Uuid = partner.id;
            report->FighterIndexs.back()->Index = partner.place;
        } else if (caller && Chance(5)) {
            report->TransformUnit = Transform(owner);
        }
        if (Chance(30)) report->Buffs = Buffs(1);
        if (depth > 0 && Chance(30)) report->Report.push_back(Skill(depth - 1));
        return report;
    }

    std::shared_ptr<Msg::SkillOperReport> Skill(int depth) {
        auto report = std::make_shared<Msg::SkillOperReport>();
        Somebody(report->OwnerUUID);
        report->SkillID = kSkills[static_cast<size_t>(Roll(std::size(kSkills)))];
        for (int count = Roll(4); count > 0; --count) report->Targets.push_back(Target(report->OwnerUUID, depth));
        return report;
    }

    std::shared_ptr<Msg::ActionReport> Action() {
        auto report = std::make_shared<Msg::ActionReport>();
        Somebody(report->OwnerUUID);
        report->Buffs = Buffs(1);
        if (Chance(90)) {
            report->OperaReport = std::make_shared<Msg::OperaReport>();
            Msg::OperaReport& operation = *report->OperaReport;
            if (Chance(20)) {
                operation.Oper = Msg::EOperType::Item;
                operation.ItemReport = std::make_shared<Msg::ItemOperReport>();
                operation.ItemReport->OwnerUUID = report->OwnerUUID;
                operation.ItemReport->Report = Buffs(1);
            } else if (Chance(95)) {
                operation.SkillReport = Skill(2);
            }
            operation.PressureBuffs = Buffs(0);
        }
        report->PressureBuffs = Buffs(0);
        return report;
    }

    // The skills of the fight: strokes, special skills of the classes, one on all enemies, help for friends.
    static constexpr uint32_t kSkills[]{101001, 101006, 102006, 103002, 104001, 105004, 106008, 300601};

    std::mt19937 mDice;
    std::vector<Fighter> mFighters;
    std::vector<int64_t> mFallen;
    int64_t mNext = 100;
};
