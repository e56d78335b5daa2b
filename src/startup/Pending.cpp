#include "startup/Pending.h"

#include <spdlog/spdlog.h>

void Pending(std::string_view operation) {
    static std::unordered_set<std::string> told;
    if (told.emplace(operation).second) spdlog::info("nobody answers: {}", operation);
}
