#pragma once
#include "practice/Player.h"
#include "rules/KnownItem.h"

namespace Msg {
enum class BagTag : int32_t;
enum class SysItemBagTag : int32_t;
struct Item;
struct ItemData;
}  // namespace Msg

namespace practice {

using VurHotfixRunTime::KnownItem;

struct Goods {
    int32_t id = 0;  // row of ItemBase
    int64_t count = 0;
    int quality = -1;  // of equipment; else that of its kind
};
using Received = std::vector<std::shared_ptr<Msg::ItemData>>;  // as reward windows show it

// Whatever it is: money, stamina, experience, a piece for a bag, a pack or a mere count. The client is told. What finds
// no room comes by mail. Things go into the first of the bags that has room.
Received Give(Player& player, const std::vector<Goods>& goods, const std::vector<Msg::BagTag>& bags = {Msg::BagTag{}});
// This very thing, as it was made, or so many of them.
std::shared_ptr<Msg::ItemData> GiveItem(Player& player, std::shared_ptr<Msg::Item> item,
                                        const std::vector<Msg::BagTag>& bags = {Msg::BagTag{}}, int count = 1);
// What found no room in the bags is sent after him.
void SendAfter(Player& player, const Received& left);
// What a letter holds: whether the main bag has room for it, and into it: equipment as it was made, all else fresh.
bool HasRoomFor(Player& player, const Received& goods);
void Unpack(Player& player, const Received& goods);
// It lies in no bag: a gem, a treasure map, or what is only counted.
bool HasOwnPack(int item);
// A row of RewardBase, with what it holds for the character's class.
Received GiveReward(Player& player, int reward);
std::vector<Goods> RewardOf(Player& player, int reward);

// Counted and taken wherever the client counts: purse, bags and packs.
int64_t CountOwned(Player& player, int id);
bool CanPay(Player& player, const std::vector<Goods>& price);
// All of it, or the request is refused.
void Pay(Player& player, const std::vector<Goods>& price);
// A single thing by its number in a pack, gems or treasure maps; refused when it isn't there.
std::shared_ptr<Msg::Item> TakeFromPack(Player& player, Msg::SysItemBagTag tag, int64_t idx);

}  // namespace practice
