#pragma once
#include "engine/Object.h"
#include "engine/Task.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// Fetches a text from the notice host: "user_agreement.txt".
engine::Task<std::optional<std::string>> FetchNotice(std::string name);
// Shows a notice in a text when it arrives, unless another was asked for since. After a failure the text stays.
engine::Task<> ShowNotice(std::string name, engine::Ref<engine::Text> text);

}  // namespace VurHotfixRunTime
