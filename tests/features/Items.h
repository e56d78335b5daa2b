/*
 * Makes the records that tests put into server messages: items, the slots that hold them, and
 * rewards. The functions build on Piece, directly or through an item passed in, and each call
 * returns a new record that the test may alter.
 */
#pragma once
#include "protocol/Bag.h"
#include "protocol/ItemSysCount.h"
#include "protocol/Items.h"

// These two functions return items, as the server sends them.
inline std::shared_ptr<Msg::Item> Piece(int itemId) {
    auto item = std::make_shared<Msg::Item>();
    item->ItemId = itemId;
    return item;
}
inline std::shared_ptr<Msg::Item> Equipment(int itemId, int quality) {
    auto item = Piece(itemId);
    // Only equipment gets this part; a plain Piece leaves it unset.
    item->EquipData = std::make_shared<Msg::EquipData>();
    item->EquipData->Quality = quality;
    return item;
}
// Returns a slot, as the server sends it; without an item: the slot was emptied.
inline std::shared_ptr<Msg::Slot> Slot(int index, std::shared_ptr<Msg::Item> item = nullptr, int count = 1) {
    auto slot = std::make_shared<Msg::Slot>();
    slot->Index = index;
    // Read before the item is moved away, as the pointer is null afterwards. Slot(3) therefore has
    // count 0, even though count defaults to 1.
    slot->Count = item ? count : 0;
    slot->Item = std::move(item);
    return slot;
}
inline std::shared_ptr<Msg::SysItemSlot> SysSlot(int64_t idx, std::shared_ptr<Msg::Item> item = nullptr,
                                                 int count = 1) {
    auto slot = std::make_shared<Msg::SysItemSlot>();
    slot->Idx = idx;
    // As in Slot, the count has to be settled before the move.
    slot->Count = item ? count : 0;
    slot->Item = std::move(item);
    return slot;
}
inline std::shared_ptr<Msg::ItemData> Reward(int itemId, int count = 1) {
    auto reward = std::make_shared<Msg::ItemData>();
    reward->Item = Piece(itemId);
    reward->Count = count;
    return reward;
}
