#include "battle/playback/reports/BTBuffReportGenerate.h"

#include "battle/playback/actions/Actions.h"
#include "protocol/Fight.h"
#include "rules/StateKind.h"

namespace VurHotfixRunTime {

using namespace BT;

namespace {

using Report = std::shared_ptr<Msg::BuffReport>;
using Groups = std::vector<std::pair<int, std::unique_ptr<BTParallelSequence>>>;

// Returns true if the report is about a new buff that a tip announces on the screen.
bool IsAnnounced(const Msg::BuffReport& report) {
    constexpr int kKinds[]{StateKind::Virtue, StateKind::Crash, StateKind::DeathsDoor};
    return report.Type == Msg::BuffReport::Types::EAlterType::Add && std::ranges::count(kKinds, report.ResultType);
}

void AddDeath(const Report& report, BTComposite& parent) {
    if (!report->IsDead) return;
    parent.AddChild(Do<ActionUnitDead>(report->TargetUUID, EDeadType::Buff));
    parent.AddChild(Do<ActionAlignUnitGroup>());
}

void Group(const BTBuffReportGenerate::Reports& reports, Groups& groups) {
    for (const Report& report : reports) {
        if (!report) continue;
        auto group = std::ranges::find(groups, report->ResultType, &Groups::value_type::first);
        if (group == groups.end())
            group = groups.insert(group, {report->ResultType, std::make_unique<BTParallelSequence>()});
        if (IsAnnounced(*report)) group->second->AddChild(Do<ActionBuffTips>(report->ResultType, report->TargetUUID));
        auto course = std::make_unique<BTSequence>();
        course->AddChild(Do<ActionBuffNormal>(Record<Msg::BuffReport>(report)));
        AddDeath(report, *course);
        group->second->AddChild(std::move(course));
        Group(report->EffectReport, groups);
    }
}

}  // namespace

void BTBuffReportGenerate::GenerateBuffReportNode(const Reports& reports, BTComposite& parent) {
    for (const Report& report : reports) {
        if (!report) continue;
        if (IsAnnounced(*report)) parent.AddChild(Do<ActionBuffTips>(report->ResultType, report->TargetUUID));
        if (report->TransformUnit)
            parent.AddChild(Do<ActionUnitTrans>(report->TargetUUID, report->TransformUnit, Places()));
        parent.AddChild(Do<ActionBuffNormal>(Record<Msg::BuffReport>(report)));
        GenerateBuffReportNode(report->EffectReport, parent);
        AddDeath(report, parent);
    }
}

BTNodePtr BTBuffReportGenerate::GenerateBuffReportNodeForType(const std::vector<const Reports*>& lists) {
    Groups groups;
    for (const Reports* reports : lists) Group(*reports, groups);
    auto result = std::make_unique<BTSequence>();
    for (auto& [type, group] : groups) result->AddChild(std::move(group));
    return result;
}

}  // namespace VurHotfixRunTime
