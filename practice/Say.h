#pragma once
#include <fmt/format.h>

#include <cstdio>

namespace practice {

// Writes a line for whoever watches the server.
template <class... Values>
void Say(fmt::format_string<Values...> text, Values&&... values) {
    fmt::print(stderr, "{}\n", fmt::format(text, std::forward<Values>(values)...));
}

}  // namespace practice
