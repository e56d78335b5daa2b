#pragma once
#include <string_view>

// Marks a call to something that is not built yet: says so once in the log and does nothing else.
// Whoever builds the class finds its callers by searching for its name.
void Pending(std::string_view operation);
