#include "framework/StartStep.h"

namespace VurHotfixRunTime {

void StartStep::Run(StartStage stage, engine::Node* copy) {
    std::vector<const StartStep*> steps;
    std::ranges::copy_if(All(), std::back_inserter(steps), [stage](const auto* step) { return step->stage == stage; });
    std::ranges::stable_sort(steps, {}, &StartStep::order);
    for (const StartStep* step : steps) step->action(copy);
}

}  // namespace VurHotfixRunTime
