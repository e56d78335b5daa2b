#pragma once
#include <set>

#include "practice/Player.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"

struct BattleBase;
struct OrnamentsBase;

namespace practice {

// One of a character's four bags, live as all of its state. The player hears of every change by itself.
class Bag {
public:
    using Slot = std::shared_ptr<Msg::Slot>;

    Bag(Player& player, Msg::BagTag tag);

    const std::vector<Slot>& Cells() const { return mBag.Info; }
    Slot At(int index) const;  // or null
    int64_t Count(int item) const;
    int Size() const { return mBag.CurSize; }
    bool IsFull() const { return Cells().size() >= static_cast<size_t>(mBag.CurSize); }

    // Onto pieces of its kind, then into free cells. What finds no room is left over.
    int Add(const std::shared_ptr<Msg::Item>& item, int count);
    void Remove(int index, int count);
    int64_t RemoveItem(int item, int64_t count);  // what it could not
    void Changed(const Slot& slot);               // by whoever changed what lies there
    void Sort();
    void Resize(int cells);

private:
    Player& mPlayer;
    const Msg::BagTag mTag;
    Msg::Bag& mBag;
};

// An item as it is found: equipment of this quality, or of the item's own, with attributes rolled by its table.
std::shared_ptr<Msg::Item> MakeItem(int id, int quality = -1);
// Where a treasure map leads: a row of BattleBase, or null.
const BattleBase* LeadsTo(int map);
// What an ornament adds: so many lines, each of another kind. The attack is one line of two halves, one after the
// other.
std::vector<std::shared_ptr<Msg::EquipAttr>> RollLines(const OrnamentsBase& ornament, int count,
                                                       const std::set<int>& without = {});

}  // namespace practice
