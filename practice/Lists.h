#pragma once
#include "standard.h"

// Functions for lists of messages, which most states hold.
namespace practice {

// Returns the entry whose field has this value, or null.
template <class Entry, class Field, class Value>
std::shared_ptr<Entry> Find(const std::vector<std::shared_ptr<Entry>>& list, Field Entry::*field, const Value& value) {
    for (const auto& entry : list)
        if (std::cmp_equal((*entry).*field, value)) return entry;
    return nullptr;
}

// Adds a new entry at the end.
template <class Entry>
Entry& Add(std::vector<std::shared_ptr<Entry>>& list) {
    return *list.emplace_back(std::make_shared<Entry>());
}

template <class Entry, class Field, class Value>
bool Remove(std::vector<std::shared_ptr<Entry>>& list, Field Entry::*field, const Value& value) {
    return std::erase_if(list, [&](const auto& entry) { return std::cmp_equal((*entry).*field, value); }) > 0;
}

}  // namespace practice
