#pragma once
#include "practice/Session.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"

namespace practice {

// One of the character's four bags. Changes are kept, and told to the client, by Save.
class Bag {
public:
    Bag(Session& session, Msg::BagTag tag);

    const std::vector<std::shared_ptr<Msg::Slot>>& Cells() const { return mBag->Bag->Info; }
    std::shared_ptr<Msg::Slot> At(int index) const;  // or null
    int64_t Count(int item) const;
    bool IsFull() const { return Cells().size() >= static_cast<size_t>(mBag->Bag->CurSize); }

    // Onto pieces of its kind, then into free cells. What finds no room is left over.
    int Add(const std::shared_ptr<Msg::Item>& item, int count);
    void Remove(int index, int count);
    int64_t RemoveItem(int item, int64_t count);  // what it could not
    void Changed(const std::shared_ptr<Msg::Slot>& slot) { mChanged.push_back(slot); }
    void Sort();
    int Size() const { return mBag->Bag->CurSize; }
    void Expand(int cells);
    void Save();
    void Keep();  // what the client knows already

private:
    Session& mSession;
    std::shared_ptr<Msg::L2C_Bag> mBag;
    std::vector<std::shared_ptr<Msg::Slot>> mChanged;
};

// An item as it is found: equipment of this quality, or of the item's own, with attributes rolled by its table.
std::shared_ptr<Msg::Item> MakeItem(int id, int quality = -1);

}  // namespace practice
