#pragma once
#include <list>

#include "standard.h"

// A hash map that keeps the order in which its keys came, also when a value is replaced. Its entries never move:
// references to them stay valid while other entries come and go.
template <class K, class V>
class Dictionary {
public:
    using Entry = std::pair<const K, V>;
    using value_type = Entry;
    using iterator = typename std::list<Entry>::iterator;
    using const_iterator = typename std::list<Entry>::const_iterator;

    Dictionary() = default;
    Dictionary(std::initializer_list<Entry> entries) {
        for (const auto& [key, value] : entries) Set(key, value);
    }
    Dictionary(const Dictionary& other) { *this = other; }
    Dictionary(Dictionary&&) = default;
    Dictionary& operator=(const Dictionary& other) {
        if (this == &other) return *this;
        Clear();
        for (const auto& [key, value] : other) Set(key, value);
        return *this;
    }
    Dictionary& operator=(Dictionary&&) = default;

    // Returns the key's value; adds a new value for a missing key.
    V& operator[](const K& key) {
        if (V* found = Find(key)) return *found;
        return Append(key, V{});
    }
    void Set(const K& key, V value) {
        if (V* found = Find(key))
            *found = std::move(value);
        else
            Append(key, std::move(value));
    }
    // Adds a value; returns false, and changes nothing, when the key is there already.
    bool Add(const K& key, V value) {
        if (Contains(key)) return false;
        Append(key, std::move(value));
        return true;
    }
    bool Remove(const K& key) {
        const auto found = mIndex.find(key);
        if (found == mIndex.end()) return false;
        const auto entry = found->second;
        mIndex.erase(found);
        mEntries.erase(entry);
        return true;
    }
    void Clear() {
        mIndex.clear();
        mEntries.clear();
    }

    bool Contains(const K& key) const { return mIndex.contains(key); }
    // Returns the key's value; none when the key is missing.
    V* Find(const K& key) { return const_cast<V*>(std::as_const(*this).Find(key)); }
    const V* Find(const K& key) const {
        const auto found = mIndex.find(key);
        return found == mIndex.end() ? nullptr : &found->second->second;
    }
    // Returns the key's value, or a default one.
    V Get(const K& key) const {
        const V* found = Find(key);
        return found ? *found : V{};
    }
    // Return the value of a key, or the entry at a position; throw std::out_of_range when there is none.
    V& At(const K& key) { return mIndex.at(key)->second; }
    const V& At(const K& key) const { return mIndex.at(key)->second; }
    const Entry& EntryAt(size_t position) const {
        if (position >= mEntries.size()) throw std::out_of_range("no entry at position " + std::to_string(position));
        return *std::next(mEntries.begin(), static_cast<std::ptrdiff_t>(position));
    }

    std::vector<K> Keys() const {
        std::vector<K> keys;
        keys.reserve(Count());
        for (const auto& entry : mEntries) keys.push_back(entry.first);
        return keys;
    }
    std::vector<V> Values() const {
        std::vector<V> values;
        values.reserve(Count());
        for (const auto& entry : mEntries) values.push_back(entry.second);
        return values;
    }

    size_t Count() const { return mEntries.size(); }
    bool Empty() const { return mEntries.empty(); }
    iterator begin() { return mEntries.begin(); }
    iterator end() { return mEntries.end(); }
    const_iterator begin() const { return mEntries.begin(); }
    const_iterator end() const { return mEntries.end(); }

private:
    V& Append(const K& key, V value) {
        mEntries.emplace_back(key, std::move(value));
        mIndex.emplace(key, std::prev(mEntries.end()));
        return mEntries.back().second;
    }

    std::list<Entry> mEntries;
    std::unordered_map<K, iterator> mIndex;
};

// Fills itself on look-up: reading a missing key adds a new value for it. Not in use: Dictionary does the same.
template <class K, class V>
class DictionaryEx : public Dictionary<K, V> {
public:
    using Dictionary<K, V>::Dictionary;
    void FoReach(const std::function<void(const K&, V&)>& action) {
        for (auto& [key, value] : *this) action(key, value);
    }
};

// A dictionary that is also a queue: its oldest entry leaves first.
template <class K, class V>
class QueueDictionary {
public:
    void Enqueue(const K& key, V value) {
        if (!mEntries.Add(key, std::move(value))) throw std::invalid_argument("the key is in the queue already");
    }
    void Dequeue() {
        if (!mEntries.Empty()) mEntries.Remove(K(FirstKey()));
    }
    bool Remove(const K& key) { return mEntries.Remove(key); }
    bool ContainsKey(const K& key) const { return mEntries.Contains(key); }
    size_t Count() const { return mEntries.Count(); }
    void Clear() { mEntries.Clear(); }
    // Return the oldest key or value, or a key's value; throw std::out_of_range when there is none.
    const K& FirstKey() const { return mEntries.EntryAt(0).first; }
    V& FirstValue() { return mEntries.At(FirstKey()); }
    V& Item(const K& key) { return mEntries.At(key); }

private:
    Dictionary<K, V> mEntries;
};
