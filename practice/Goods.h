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
    int quality = -1;  // of equipment; -1: the item's own
};
using Received = std::vector<std::shared_ptr<Msg::ItemData>>;  // as reward windows show goods

// Gives goods of any kind: money, stamina, experience, things for bags and packs, or mere counts. Tells the client.
// Things go into the first of the bags that has room; what finds no room comes by mail.
Received Give(Player& player, const std::vector<Goods>& goods, const std::vector<Msg::BagTag>& bags = {Msg::BagTag{}});
// Gives this very item, as it was made, `count` times.
std::shared_ptr<Msg::ItemData> GiveItem(Player& player, std::shared_ptr<Msg::Item> item,
                                        const std::vector<Msg::BagTag>& bags = {Msg::BagTag{}}, int count = 1);
// Sends the player by mail what found no room in the bags.
void SendAfter(Player& player, const Received& left);
// Says whether the main bag has room for a letter's goods. Unpack gives them: equipment as it was made, all else new.
bool HasRoomFor(Player& player, const Received& goods);
void Unpack(Player& player, const Received& goods);
// Says whether an item lies in no bag: a gem, a treasure map, or what is only counted.
bool HasOwnPack(int item);
// Gives, or only lists, a row of RewardBase, with what it holds for the character's class.
Received GiveReward(Player& player, int reward);
std::vector<Goods> RewardOf(Player& player, int reward);

// Counts what the player owns wherever the client counts: purse, bags and packs.
int64_t CountOwned(Player& player, int id);
bool CanPay(Player& player, const std::vector<Goods>& price);
// Takes the whole price, or refuses the request.
void Pay(Player& player, const std::vector<Goods>& price);
// Takes a single gem or treasure map out of its pack, by its number there; refused when it isn't there.
std::shared_ptr<Msg::Item> TakeFromPack(Player& player, Msg::SysItemBagTag tag, int64_t idx);

}  // namespace practice
