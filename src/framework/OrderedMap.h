#pragma once
#include "standard.h"

// A map that keeps the order in which its keys first came, also when a value is replaced. It is read by key or, walked
// or indexed, by position.
template <class Key, class Value>
class OrderedMap {
public:
    using value_type = std::pair<Key, Value>;
    using const_iterator = typename std::vector<value_type>::const_iterator;

    size_t size() const { return mEntries.size(); }
    bool empty() const { return mEntries.empty(); }
    auto begin() { return mEntries.begin(); }
    auto end() { return mEntries.end(); }
    auto begin() const { return mEntries.begin(); }
    auto end() const { return mEntries.end(); }
    value_type& At(size_t position) { return mEntries.at(position); }
    const value_type& At(size_t position) const { return mEntries.at(position); }

    bool Contains(const Key& key) const { return mPositions.contains(key); }
    // Null when the key is missing; good until the next key is added or removed.
    const Value* Find(const Key& key) const {
        auto found = mPositions.find(key);
        return found == mPositions.end() ? nullptr : &mEntries[found->second].second;
    }
    Value* Find(const Key& key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }

    // Adds the key with a default value when it is missing.
    Value& operator[](const Key& key) {
        auto [found, isNew] = mPositions.try_emplace(key, mEntries.size());
        if (isNew) mEntries.emplace_back(key, Value{});
        return mEntries[found->second].second;
    }

    bool Remove(const Key& key) {
        auto found = mPositions.extract(key);
        if (!found) return false;
        mEntries.erase(mEntries.begin() + found.mapped());
        for (size_t i = found.mapped(); i < mEntries.size(); i++) mPositions[mEntries[i].first] = i;
        return true;
    }

    void Clear() {
        mEntries.clear();
        mPositions.clear();
    }

private:
    std::vector<value_type> mEntries;
    std::unordered_map<Key, size_t> mPositions;
};
