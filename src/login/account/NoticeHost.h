#pragma once
#include "engine/Object.h"
#include "engine/Task.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// A text of the notice host: "user_agreement.txt".
engine::Task<std::optional<std::string>> FetchNotice(std::string name);
// Shows it as soon as it is there, unless another one was asked for since. One that cannot be had changes nothing.
engine::Task<> ShowNotice(std::string name, engine::Ref<engine::Text> text);

}  // namespace VurHotfixRunTime
