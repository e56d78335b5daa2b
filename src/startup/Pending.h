#pragma once
#include <string_view>

// Logs once that no feature answers a question of lower code (framework/Provided.h); `operation` names the function
// that should answer. The caller goes on with an empty answer.
void Pending(std::string_view operation);
