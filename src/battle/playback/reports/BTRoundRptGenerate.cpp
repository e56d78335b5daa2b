#include "battle/playback/reports/BTRoundRptGenerate.h"

#include "battle/playback/actions/Actions.h"
#include "battle/playback/reports/BTBuffReportGenerate.h"
#include "battle/playback/reports/BTOperRptGenerate.h"
#include "protocol/Fight.h"

namespace VurHotfixRunTime {

using namespace BT;

namespace {

BTNodePtr GenerateActionReportNode(const std::shared_ptr<Msg::ActionReport>& report) {
    auto action = std::make_unique<BTSequence>();
    action->AddChild(Do<ActionCameraView>(report->OwnerUUID));
    BTBuffReportGenerate::GenerateBuffReportNode(report->Buffs, *action);
    action->AddChild(Do<ActionMarker>(Record<Msg::ActionReport>(report)));
    if (report->OperaReport) action->AddChild(BTOperRptGenerate::GenerateOperRptNode(*report->OperaReport));
    BTBuffReportGenerate::GenerateBuffReportNode(report->PressureBuffs, *action);
    return action;
}

}  // namespace

BTNodePtr BTRoundRptGenerate::GenerateRoundReportNode(const Msg::RoundReport& report, int speed) {
    constexpr int64_t kNobody = 0;
    auto round = std::make_unique<BTSequence>();
    round->AddChild(Do<BTTimerScale>(speed));
    for (const auto& start : report.Starts)
        if (start) BTBuffReportGenerate::GenerateBuffReportNode(start->Buffs, *round);
    for (const auto& action : report.Actions)
        if (action) round->AddChild(GenerateActionReportNode(action));
    round->AddChild(Do<ActionCameraView>(kNobody));
    for (const auto& end : report.Ends)
        if (end) BTBuffReportGenerate::GenerateBuffReportNode(end->Buffs, *round);
    round->AddChild(Do<BTTimerScale>(0));
    return round;
}

}  // namespace VurHotfixRunTime
