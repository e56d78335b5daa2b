#pragma once
#include "standard.h"

// Lists of shared records, each known by one of its fields. Whoever holds a record reads on safely while the list
// changes: a controller never writes into one that it has handed out, it replaces it.
//
//   Records::Put(mMails, &Msg::MailInfo::MailId, mail);
//   Records::Change(mMails, &Msg::MailInfo::MailId, id, [](auto& mail) { mail.HadRead = true; });
template <class T>
using RecordList = std::vector<std::shared_ptr<const T>>;

namespace Records {

// Where it stands; the end when there is none.
template <class List, class Owner, class Key>
auto Place(List& list, Key Owner::*key, const std::type_identity_t<Key>& id) {
    return std::ranges::find_if(list, [&](const auto& record) { return record && (*record).*key == id; });
}

// None when there is no such record.
template <class List, class Owner, class Key>
typename List::value_type Find(const List& list, Key Owner::*key, const std::type_identity_t<Key>& id) {
    const auto place = Place(list, key, id);
    return place == list.end() ? nullptr : *place;
}

// The record at a position that may lie beside the list: then none.
template <class List>
typename List::value_type At(const List& list, int64_t position) {
    return position < 0 || position >= std::ssize(list) ? nullptr : list[static_cast<size_t>(position)];
}

// In the place of the one with the same key, or at the end.
template <class List, class Owner, class Key>
void Put(List& list, Key Owner::*key, typename List::value_type record) {
    if (!record) return;
    const auto place = Place(list, key, (*record).*key);
    if (place == list.end())
        list.push_back(std::move(record));
    else
        *place = std::move(record);
}

// A new one at the end, to be filled.
template <class List>
auto& Add(List& list) {
    auto record = std::make_shared<std::remove_const_t<typename List::value_type::element_type>>();
    list.push_back(record);
    return *record;
}

// A changed copy of what a pointer shows takes its place.
template <class Pointer, class F>
void Replace(Pointer& record, F&& change) {
    if (!record) return;
    auto changed = std::make_shared<std::remove_const_t<typename Pointer::element_type>>(*record);
    change(*changed);
    record = std::move(changed);
}

// The same for one of a list. False when there is no such record.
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
