#pragma once
#include "standard.h"

namespace engine {

// A value that changes smoothly from key to key, and stays the same before the first and after the last key.
struct Curve {
    struct Key {
        float time, value;
    };
    std::vector<Key> keys;  // sorted by time

    float At(float time) const {
        const auto next = std::find_if(keys.begin(), keys.end(), [time](const Key& key) { return key.time > time; });
        if (next == keys.begin()) return keys.empty() ? 0 : next->value;
        const Key& before = *(next - 1);
        if (next == keys.end()) return before.value;
        const float part = (time - before.time) / (next->time - before.time);
        return before.value + (next->value - before.value) * part * part * (3 - 2 * part);
    }
};

}  // namespace engine
