#pragma once
#include "standard.h"

namespace Model {

// Several items under one key, in key order. No key has an empty list; emptied lists are kept for reuse. Not in use:
// the game keeps lists in a Dictionary.
template <class T, class K>
class MultiMap {
public:
    using List = std::vector<K>;

    const std::map<T, List>& GetDictionary() const { return mLists; }
    size_t Count() const { return mLists.size(); }
    // Returns the first key and its list; throws std::out_of_range when the map is empty.
    const std::pair<const T, List>& First() const {
        if (mLists.empty()) throw std::out_of_range("the map is empty");
        return *mLists.begin();
    }

    void Add(const T& key, K item) {
        auto found = mLists.find(key);
        if (found == mLists.end()) found = mLists.emplace(key, FetchList()).first;
        found->second.push_back(std::move(item));
    }
    bool Remove(const T& key, const K& item) {
        const auto found = mLists.find(key);
        if (found == mLists.end()) return false;
        const auto at = std::ranges::find(found->second, item);
        if (at == found->second.end()) return false;
        found->second.erase(at);
        if (found->second.empty()) Remove(key);
        return true;
    }
    bool Remove(const T& key) {
        const auto found = mLists.find(key);
        if (found == mLists.end()) return false;
        RecycleList(std::move(found->second));
        mLists.erase(found);
        return true;
    }

    // Returns the key's list, or none.
    const List* Item(const T& key) const {
        const auto found = mLists.find(key);
        return found == mLists.end() ? nullptr : &found->second;
    }
    List GetAll(const T& key) const {
        const List* list = Item(key);
        return list ? *list : List{};
    }
    K GetOne(const T& key) const {
        const List* list = Item(key);
        return list ? list->front() : K{};
    }
    bool Contains(const T& key, const K& item) const {
        const List* list = Item(key);
        return list && std::ranges::find(*list, item) != list->end();
    }

    List FetchList() {
        if (mSpare.empty()) return {};
        List list = std::move(mSpare.back());
        mSpare.pop_back();
        return list;
    }
    void RecycleList(List list) {
        if (mSpare.size() > 100) return;
        list.clear();
        mSpare.push_back(std::move(list));
    }

private:
    std::map<T, List> mLists;
    std::vector<List> mSpare;
};

}  // namespace Model
