#include "framework/StartStep.h"

#include "startup/Pending.h"

namespace VurHotfixRunTime {

namespace {

auto& Steps() {
    static std::map<std::pair<StartStage, int>, std::vector<StartStep::Action>> steps;
    return steps;
}

}  // namespace

StartStep::StartStep(StartStage stage, Action action, int order) {
    Steps()[{stage, order}].push_back(std::move(action));
}

void StartStep::Run(StartStage stage, std::string_view whatFor, engine::Node* copy) {
    bool any = false;
    for (const auto& [place, actions] : Steps()) {
        if (place.first != stage) continue;
        for (const Action& action : actions) action(copy);
        any = true;
    }
    if (!any) Pending(whatFor);
}

}  // namespace VurHotfixRunTime
