#pragma once
#include <string_view>

// Logs once that nobody answers a question of lower code (framework/Provided.h); operation names who should answer. The
// asker goes on with an empty answer.
void Pending(std::string_view operation);
