#pragma once
#include "standard.h"

// Works on lists of shared records, each found by one of its fields. Whoever holds a record can go on reading it while
// the list changes: a controller replaces a record and never writes into it.
//
//   Records::Put(mMails, &Msg::MailInfo::MailId, mail);
//   Records::Change(mMails, &Msg::MailInfo::MailId, id, [](auto& mail) { mail.HadRead = true; });
template <class T>
using RecordList = std::vector<std::shared_ptr<const T>>;

namespace Records {

// Returns the place of the record with this key; the list's end when there is none.
template <class List, class Owner, class Key>
auto Place(List& list, Key Owner::*key, const std::type_identity_t<Key>& id) {
    return std::ranges::find_if(list, [&](const auto& record) { return record && (*record).*key == id; });
}

// Returns the record with this key, or null.
template <class List, class Owner, class Key>
typename List::value_type Find(const List& list, Key Owner::*key, const std::type_identity_t<Key>& id) {
    const auto place = Place(list, key, id);
    return place == list.end() ? nullptr : *place;
}

// Returns the record at a position; null when the position is outside the list.
template <class List>
typename List::value_type At(const List& list, int64_t position) {
    return position < 0 || position >= std::ssize(list) ? nullptr : list[static_cast<size_t>(position)];
}

// Replaces the record with the same key, or adds the new one at the end.
template <class List, class Owner, class Key>
void Put(List& list, Key Owner::*key, typename List::value_type record) {
    if (!record) return;
    const auto place = Place(list, key, (*record).*key);
    if (place == list.end())
        list.push_back(std::move(record));
    else
        *place = std::move(record);
}

// Adds an empty record at the end and returns it to be filled.
template <class List>
auto& Add(List& list) {
    auto record = std::make_shared<std::remove_const_t<typename List::value_type::element_type>>();
    list.push_back(record);
    return *record;
}

// Replaces the record behind a pointer with a changed copy.
template <class Pointer, class F>
void Replace(Pointer& record, F&& change) {
    if (!record) return;
    auto changed = std::make_shared<std::remove_const_t<typename Pointer::element_type>>(*record);
    change(*changed);
    record = std::move(changed);
}

// Replaces the record with this key by a changed copy. Returns false when there is none.
template <class List, class Owner, class Key, class F>
bool Change(List& list, Key Owner::*key, const std::type_identity_t<Key>& id, F&& change) {
    const auto place = Place(list, key, id);
    if (place == list.end()) return false;
    Replace(*place, change);
    return true;
}

template <class List, class Owner, class Key>
bool Remove(List& list, Key Owner::*key, const std::type_identity_t<Key>& id) {
    const auto place = Place(list, key, id);
    if (place == list.end()) return false;
    list.erase(place);
    return true;
}

}  // namespace Records
