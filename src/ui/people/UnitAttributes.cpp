/*
 * Copies a unit's numbers into a view whose children are found by name. Plain attributes run
 * through a table that ties a text's name to a field and a format, while the attack range and the
 * state bars, which combine two values, are written by hand.
 */
#include "ui/people/UnitAttributes.h"

#include "engine/Format.h"
#include "engine/ui/Graphic.h"
#include "protocol/Units.h"
#include "rules/Rules.h"
#include "startup/basics/Utility.h"
#include "ui/widgets/Show.h"

namespace VurHotfixRunTime {

namespace {

using Msg::UnitAttr;

// One row of the table. The member pointer lets a single loop read different fields of the record,
// so a new uint32_t attribute needs only a new row.
struct Entry {
    const char* text;
    uint32_t UnitAttr::*value;
    bool isPercent = false;
};
// Rows without the third value are written as whole numbers; the others go through Rules::Percent.
constexpr Entry kEntries[]{
    {"DefText", &UnitAttr::Defense},
    {"SpeedText", &UnitAttr::Agility},
    {"PrecisionText", &UnitAttr::Precision},
    {"CritText", &UnitAttr::Crit, true},
    {"CritResText", &UnitAttr::CiritResist, true},
    {"DodgeText", &UnitAttr::Dodge},
    {"PenetrationText", &UnitAttr::Penetration},
    {"StunResText", &UnitAttr::StunResist, true},
    {"CorrosionResText", &UnitAttr::CorrosionResist, true},
    {"IllResText", &UnitAttr::IllResist, true},
    {"BleedResText", &UnitAttr::BleedResist, true},
    {"DebuffResText", &UnitAttr::DebuffResist, true},
    {"TrapResText", &UnitAttr::TrapResist, true},
    {"DeadResText", &UnitAttr::DeadlyResist, true},
};

}  // namespace

void ShowUnitAttributes(engine::Node* view, const UnitAttr& attributes) {
    const auto show = [view](const char* name, const std::string& value) {
        if (auto* text = Utility::GameObj::Find<engine::Text>(view, name)) text->SetText(value);
    };
    show("AttackText", engine::Format("{0}-{1}", attributes.MinAttack, attributes.MaxAttack));
    for (const Entry& entry : kEntries) {
        const uint32_t value = attributes.*entry.value;
        show(entry.text, entry.isPercent ? Rules::Percent(value) : std::to_string(value));
    }
}

void ShowUnitState(engine::Node* view, const UnitAttr& attributes) {
    constexpr double kFull = 100;  // pressure beyond it fills a second bar over the first
    using GameObj = Utility::GameObj;
    // Looks for the bar first and the fill inside it, because the bars share the child name "Fill"
    // and a search from the view could not tell them apart.
    const auto bar = [view](const char* name, const char* fill) {
        return GameObj::Find<engine::Image>(GameObj::Find(view, name), fill);
    };
    const auto write = [view](const char* name, uint32_t value, uint32_t most) {
        if (auto* text = GameObj::Find<engine::Text>(view, name)) text->SetText(engine::Format("{0}/{1}", value, most));
    };
    const double pressure = attributes.Pressure;
    ShowRatio(bar("Health", "Fill"), attributes.Hp, attributes.MaxHp);
    ShowRatio(bar("SatiFaction", "Fill"), attributes.Satiation, attributes.MaxSatiation);
    ShowRatio(bar("Pressure", "Fill"), pressure, kFull);
    // At a pressure of 150 the first bar gets 150 of 100 and this one 50 of 100; at 30 this one
    // gets -70 of 100.
    ShowRatio(bar("Pressure", "Fill2"), pressure - kFull, kFull);
    write("HpText", attributes.Hp, attributes.MaxHp);
    write("SatisfactionText", attributes.Satiation, attributes.MaxSatiation);
    // The number is not split like the bars, so a pressure of 150 reads "150/100".
    write("PressureText1", attributes.Pressure, 100);
}

}  // namespace VurHotfixRunTime
