#pragma once
#include <set>

#include "practice/Player.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"

struct BattleBase;
struct OrnamentsBase;

namespace practice {

// One of a character's four bags. Its functions store each change, and tell the player of it.
class Bag {
public:
    using Slot = std::shared_ptr<Msg::Slot>;

    Bag(Player& player, Msg::BagTag tag);

    const std::vector<Slot>& Cells() const { return mBag.Info; }
    Slot At(int index) const;  // null: the cell is empty
    int64_t Count(int item) const;
    int Size() const { return mBag.CurSize; }
    bool IsFull() const { return Cells().size() >= static_cast<size_t>(mBag.CurSize); }

    // Adds an item to stacks of its kind, then to free cells. Returns how many found no room.
    int Add(const std::shared_ptr<Msg::Item>& item, int count);
    void Remove(int index, int count);
    int64_t RemoveItem(int item, int64_t count);  // returns how many were missing
    void TellChanged(const Slot& slot);           // tells the player; call it after changing the item in the slot
    void Sort();
    void Resize(int cells);

private:
    Player& mPlayer;
    const Msg::BagTag mTag;
    Msg::Bag& mBag;
};

// Makes an item. Equipment gets this quality (-1: the item's own), and attributes that are rolled by its table.
std::shared_ptr<Msg::Item> MakeItem(int id, int quality = -1);
// Returns where a treasure map leads: a row of BattleBase, or null.
const BattleBase* LeadsTo(int map);
// Rolls `count` attribute lines for an ornament, each of another kind, and none of a kind in `without`. The attack
// counts as one line, but has two entries: the least and the greatest.
std::vector<std::shared_ptr<Msg::EquipAttr>> RollLines(const OrnamentsBase& ornament, int count,
                                                       const std::set<int>& without = {});

}  // namespace practice
