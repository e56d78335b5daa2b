#include "rules/UnitAttributeHelper.h"

#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

namespace {

using Attr = Msg::UnitAttr;

// The field of each attribute type; none for types that are not covered.
constexpr uint32_t Attr::*kFields[]{
    &Attr::MaxHp,
    &Attr::Hp,
    &Attr::MinAttack,
    &Attr::MaxAttack,
    &Attr::Dodge,
    &Attr::Crit,
    &Attr::Agility,
    &Attr::Precision,
    &Attr::Defense,
    &Attr::CiritResist,
    nullptr,
    nullptr,
    &Attr::StunResist,
    &Attr::BleedResist,
    &Attr::CorrosionResist,
    &Attr::IllResist,
    &Attr::DeadlyResist,
    &Attr::DebuffResist,
    &Attr::TrapResist,
    &Attr::Pressure,
    &Attr::LucklyFactor,
    &Attr::PressureRes,
    &Attr::Satiation,
    &Attr::MaxSatiation,
    &Attr::MaxPressure,
};

uint32_t Attr::*FieldOf(Msg::EAttributeType type) {
    const auto number = static_cast<size_t>(type);
    return number < std::size(kFields) ? kFields[number] : nullptr;
}

}  // namespace

uint32_t UnitAttributeHelper::GetAttrib(const Attr& unitAttr, Msg::EAttributeType type) {
    const auto field = FieldOf(type);
    return field ? unitAttr.*field : 0;
}

int32_t UnitAttributeHelper::SetAttrib(Attr& unitAttr, Msg::EAttributeType type, uint32_t value) {
    const auto field = FieldOf(type);
    const uint32_t last = field ? std::exchange(unitAttr.*field, value) : 0;
    return static_cast<int32_t>(value - last);
}

void UnitAttributeHelper::Assignment(Attr& target, const Attr* source) {
    if (!source) return Logger::LogError("空值");
    for (const auto field : kFields)
        if (field) target.*field = source->*field;
    target.Penetration = source->Penetration;
    target.CritDamage = source->CritDamage;
}

float UnitAttributeHelper::AttrRatio(const Attr& unitAttr, Msg::EAttributeType part, Msg::EAttributeType whole) {
    return static_cast<float>(GetAttrib(unitAttr, part)) /
           std::max(static_cast<float>(GetAttrib(unitAttr, whole)), 1.0f);
}

}  // namespace VurHotfixRunTime
