#pragma once
#include "startup/basics/Dictionary.h"

// Pairs that are found by either side; keys are unique, and so are values. A null value counts as none: it is never
// kept and never found.
template <class K, class V>
class DoubleMap {
public:
    // Adds a pair, unless its key or its value is there already.
    void Add(const K& key, const V& value) {
        if (IsNone(value) || kv.Contains(key) || vk.Contains(value)) return;
        kv.Set(key, value);
        vk.Set(value, key);
    }
    void RemoveByKey(const K& key) {
        const V* value = kv.Find(key);
        if (!value) return;
        vk.Remove(*value);
        kv.Remove(key);
    }
    void RemoveByValue(const V& value) {
        const K* key = vk.Find(value);
        if (!key) return;
        kv.Remove(*key);
        vk.Remove(value);
    }
    void Clear() {
        kv.Clear();
        vk.Clear();
    }

    bool TryGetValueByKey(const K& key, V& value) const { return Copy(kv.Find(key), value); }
    bool TryGetKeyByValue(const V& value, K& key) const { return Copy(vk.Find(value), key); }
    // Return the other side of a pair, or a default value when there is no such pair.
    V GetValueByKey(const K& key) const { return kv.Get(key); }
    K GetKeyByValue(const V& value) const { return vk.Get(value); }
    bool ContainsKey(const K& key) const { return kv.Contains(key); }
    bool ContainsValue(const V& value) const { return vk.Contains(value); }
    // Whether both are known, though perhaps not as one pair.
    bool Contains(const K& key, const V& value) const { return ContainsKey(key) && ContainsValue(value); }

    size_t Count() const { return kv.Count(); }
    std::vector<K> Keys() const { return kv.Keys(); }
    std::vector<V> Values() const { return vk.Keys(); }
    void ForEach(const std::function<void(const K&, const V&)>& action) const {
        if (!action) return;
        for (const auto& [key, value] : kv) action(key, value);
    }

private:
    static bool IsNone(const V& value) {
        if constexpr (requires { value == nullptr; })
            return value == nullptr;
        else
            return false;
    }
    template <class T>
    static bool Copy(const T* found, T& to) {
        if (found) to = *found;
        return found != nullptr;
    }

    Dictionary<K, V> kv;
    Dictionary<V, K> vk;
};
