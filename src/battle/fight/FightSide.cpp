#include "battle/fight/FightSide.h"

#include "rules/UnitAttributeHelper.h"
#include "world/units/BuffData.h"
#include "world/units/Unit.h"
#include "world/units/UnitBuffComponent.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

namespace {

// Sets the unit's attributes one by one. Each change fires an event, by which health bars and pages update.
void ShowAttributes(Unit& unit, const Msg::UnitAttr& attributes) {
    for (int type = 0; type <= static_cast<int>(Msg::EAttributeType::MaxPressure); ++type) {
        Msg::AttriData data;
        data.AttriType = static_cast<Msg::EAttributeType>(type);
        data.Value = static_cast<int>(UnitAttributeHelper::GetAttrib(attributes, data.AttriType));
        unit.AlterOneAttrValue(&data);
    }
}

void ShowBuffs(UnitBuffComponent& buffs, const std::vector<std::shared_ptr<Msg::BufferData>>& wanted) {
    std::vector<int64_t> held;
    for (const int type : buffs.BuffTypeOrderList())
        if (const auto* ids = buffs.GetBuffIDListByType(type)) held.insert(held.end(), ids->begin(), ids->end());
    for (const int64_t id : held)
        if (std::ranges::none_of(wanted, [id](const auto& buff) { return buff && buff->BufferUUID == id; }))
            buffs.RemoveBuff(id);
    for (const auto& buff : wanted) {
        if (!buff) continue;
        // Keeps the unit that protects this one by the buff: only reports name it, the fight's state doesn't.
        if (const auto known = buffs.GetBuffDataByID(buff->BufferUUID))
            buffs.UpdateBuff(buff->BufferUUID, buff->Count, buff->Datas, known->ProtecterUUID());
        else
            buffs.AddBuff(buff->BufferUUID, buff->BufferId, buff->ResultType, buff->Count, buff->Datas, 0);
    }
}

}  // namespace

void ShowSide(UnitGroup& group, const FightState::Units& units) {
    for (const auto& record : units) {
        Unit* unit = group.GetUnit(record->Uuid);
        if (!unit && !(unit = group.AddUnitEx(record))) continue;
        unit->SetColor({});
        unit->Transform()->SetLocalScale(engine::Vec3::One());
        if (record->UnitAttr) ShowAttributes(*unit, *record->UnitAttr);
        if (auto* buffs = unit->BuffComponent()) ShowBuffs(*buffs, record->Buffer);
    }
    group.LineUp(units);
    group.PlayAnimation("idle_atk");
}

}  // namespace VurHotfixRunTime
