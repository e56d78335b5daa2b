#include "battle/fight/FightState.h"

#include "battle/fight/FightingHelper.h"
#include "battle/playback/reports/Targets.h"
#include "protocol/Fight.h"
#include "rules/UnitAttributeHelper.h"

namespace VurHotfixRunTime {

namespace {

// Calls the action for each entry that isn't null.
template <class T, class F>
void Each(const std::vector<std::shared_ptr<T>>& list, F&& action) {
    for (const auto& entry : list)
        if (entry) action(*entry);
}

// Replaces a shared record by a copy and returns it. Other holders keep the old record.
template <class T>
T& Unshare(std::shared_ptr<T>& shared) {
    shared = shared ? std::make_shared<T>(*shared) : std::make_shared<T>();
    return *shared;
}

void Apply(Msg::BattleUnitData& unit, const Msg::AlterValue* value) {
    if (!value) return;
    auto& attributes = Unshare(unit.UnitAttr);
    Each(value->AttriDatas, [&](const Msg::AttriData& data) {
        UnitAttributeHelper::SetAttrib(attributes, data.AttriType, static_cast<uint32_t>(std::max(data.Value, 0)));
    });
}

void Apply(Msg::BattleUnitData& unit, const Msg::BuffReport& report) {
    using Type = Msg::BuffReport::Types::EAlterType;
    const auto isIt = [&](const auto& buff) { return buff && buff->BufferUUID == report.BuffUUID; };
    const auto known = std::ranges::find_if(unit.Buffer, isIt);
    if (report.Type == Type::Remove) {
        if (known != unit.Buffer.end()) unit.Buffer.erase(known);
        return;
    }
    const bool isNew = known == unit.Buffer.end();
    if (report.Type == Type::Miss || (isNew && report.Type != Type::Add)) return;
    auto& buff = Unshare(isNew ? unit.Buffer.emplace_back() : *known);
    if (isNew) {
        buff.BufferUUID = report.BuffUUID;
        buff.BufferId = static_cast<int>(report.BuffID);
        buff.ResultType = report.ResultType;
    }
    buff.Count = report.Times;
    buff.Datas = report.Data;
}

}  // namespace

// ---- The units of both sides

// Makes both sides from the server's lists, without the fallen units that the lists hold after a reconnection.
FightState::FightState(const Units& attackers, const Units& defenders) {
    for (const EFightSide side : {EFightSide::Attacker, EFightSide::Defender}) {
        int place = 0;
        for (const auto& unit : side == EFightSide::Attacker ? attackers : defenders) {
            if (!unit) continue;
            Join(unit, {side, place++});
            if (unit->UnitAttr && unit->UnitAttr->MaxHp > 0 && unit->UnitAttr->Hp == 0) Leave(unit->Uuid);
        }
    }
}

FightState::FightState(const Msg::FightInfoDef& info)
    : FightState(info.Attacker ? info.Attacker->BattleUnitDatas : Units(),
                 info.Defender ? info.Defender->BattleUnitDatas : Units()) {}

FightState::Unit FightState::Find(int64_t uuid) const {
    for (const Units& side : mSides)
        for (const Unit& unit : side)
            if (unit->Uuid == uuid) return unit;
    return nullptr;
}

std::optional<EFightSide> FightState::SideOf(int64_t uuid) const {
    const auto found = mPlaces.find(uuid);
    return found == mPlaces.end() ? std::nullopt : std::optional(found->second.side);
}

void FightState::Join(const Unit& unit, Place place) {
    Leave(unit->Uuid);
    mPlaces[unit->Uuid] = place;
    On(place.side).push_back(unit);
    std::ranges::stable_sort(On(place.side), {}, [this](const Unit& one) { return mPlaces[one->Uuid].index; });
}

void FightState::Leave(int64_t uuid) {
    for (Units& side : mSides) std::erase_if(side, [uuid](const Unit& unit) { return unit->Uuid == uuid; });
}

Msg::BattleUnitData* FightState::Change(int64_t uuid) {
    for (Units& side : mSides)
        for (Unit& unit : side)
            if (unit->Uuid == uuid) return &Unshare(unit);
    return nullptr;
}

void FightState::UpdateSkills(const Msg::CDInfo& info) {
    auto* unit = Change(info.OwnerUUID);
    if (!unit) return;
    for (auto& skill : unit->Skill)
        Each(info.Info, [&](const Msg::SkillData& now) {
            if (skill && skill->SkillId == now.SkillId) FightingHelper::Assignment(Unshare(skill), now);
        });
}

void FightState::SetLeader(int64_t uuid) {
    for (Unit& unit : On(EFightSide::Attacker)) Unshare(unit).LeaderFlag = unit->Uuid == uuid;
}

// ---- Reports of rounds and skills

// Changes the fight's units by a report, in the server's order: each target of a skill, then the further skills which
// that hit set off. Skips units that aren't in the fight.
class FightState::ReportApplier {
public:
    explicit ReportApplier(FightState& fight) : mFight(fight) {}

    void ApplyReport(const std::vector<std::shared_ptr<Msg::BuffReport>>& buffs) {
        Each(buffs, [this](const Msg::BuffReport& report) {
            if (report.TransformUnit) Replace(report.TargetUUID, report.TransformUnit, {});
            if (auto* unit = mFight.Change(report.TargetUUID)) {
                Apply(*unit, report);
                Apply(*unit, report.Value.get());
            }
            ApplyReport(report.EffectReport);
            if (report.IsDead) mFight.Leave(report.TargetUUID);
        });
    }

    void ApplyReport(const Msg::OperaReport& operation) {
        if (operation.Oper == Msg::EOperType::Skill && operation.SkillReport) ApplyReport(*operation.SkillReport);
        if (operation.Oper == Msg::EOperType::Item && operation.ItemReport) ApplyReport(operation.ItemReport->Report);
        ApplyReport(operation.PressureBuffs);
    }

private:
    using Indexs = std::vector<std::shared_ptr<Msg::FighterIndexs>>;

    void ApplyReport(const Msg::SkillOperReport& skill) {
        Each(skill.Targets, [&](const Msg::TargetReport& target) {
            if (auto* unit = IsMissed(target) ? nullptr : mFight.Change(target.TargetUUID))
                Apply(*unit, target.Value.get());
            if (target.IsDead) mFight.Leave(target.TargetUUID);
            if (target.RebornUnit) Replace(target.TargetUUID, target.RebornUnit, target.FighterIndexs);
            if (target.Type == Msg::TargetReport::Types::ETargetReportType::CallPartner) Call(skill.OwnerUUID, target);
            if (target.TransformUnit) Replace(skill.OwnerUUID, target.TransformUnit, target.FighterIndexs);
            ApplyReport(target.Buffs);
            Each(target.Report, [this](const Msg::SkillOperReport& nested) { ApplyReport(nested); });
        });
    }

    void TakePlaces(const Indexs& places) {
        Each(places, [this](const Msg::FighterIndexs& place) {
            if (const auto found = mFight.mPlaces.find(place.Uuid); found != mFight.mPlaces.end())
                found->second.index = place.Index;
        });
    }
    static std::optional<int> PlaceIn(const Indexs& places, int64_t uuid) {
        const auto found = std::ranges::find_if(places, [uuid](const auto& one) { return one && one->Uuid == uuid; });
        return found == places.end() ? std::nullopt : std::optional((*found)->Index);
    }

    // Replaces a unit by its new form, or a fallen unit by its revived one, on the same side.
    void Replace(int64_t uuid, const Unit& unit, const Indexs& places) {
        const auto before = mFight.mPlaces.find(uuid);
        if (before == mFight.mPlaces.end()) return;
        const Place place{before->second.side, PlaceIn(places, unit->Uuid).value_or(before->second.index)};
        TakePlaces(places);
        mFight.Leave(uuid);
        mFight.Join(unit, place);
    }

    void Call(int64_t caller, const Msg::TargetReport& target) {
        const EFightSide side = mFight.SideOf(caller).value_or(EFightSide::Defender);
        TakePlaces(target.FighterIndexs);
        for (const Unit& unit : target.NewUnit)
            if (unit) mFight.Join(unit, {side, PlaceIn(target.FighterIndexs, unit->Uuid).value_or(LastPlace(side))});
    }
    int LastPlace(EFightSide side) const {
        const Units& units = mFight.On(side);
        return units.empty() ? 0 : mFight.mPlaces[units.back()->Uuid].index + 1;
    }

    FightState& mFight;
};

void FightState::ApplyReport(const Msg::RoundReport& report) {
    ReportApplier round(*this);
    Each(report.Starts, [&](const Msg::StartReport& start) { round.ApplyReport(start.Buffs); });
    Each(report.Actions, [&](const Msg::ActionReport& action) {
        round.ApplyReport(action.Buffs);
        if (action.OperaReport) round.ApplyReport(*action.OperaReport);
        round.ApplyReport(action.PressureBuffs);
    });
    Each(report.Ends, [&](const Msg::EndReport& end) { round.ApplyReport(end.Buffs); });
}

}  // namespace VurHotfixRunTime
