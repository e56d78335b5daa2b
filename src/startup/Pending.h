#pragma once
#include <string_view>

// Says once in the log that nobody answers a question of a lower room: framework/Provided.h, which names who should.
// The asker goes on with an empty answer.
void Pending(std::string_view operation);
