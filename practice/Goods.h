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
    int quality = -1;  // only for equipment; -1: the item's own quality
};
using Received = std::vector<std::shared_ptr<Msg::ItemData>>;  // goods that were given, for reward windows

// Gives goods of any kind (money, stamina, experience, items) and tells the client. Items go into the first of the bags
// that has room; what finds no room is sent by mail.
Received Give(Player& player, const std::vector<Goods>& goods, const std::vector<Msg::BagTag>& bags = {Msg::BagTag{}});
// Gives an item that has been made already, `count` times.
std::shared_ptr<Msg::ItemData> GiveItem(Player& player, std::shared_ptr<Msg::Item> item,
                                        const std::vector<Msg::BagTag>& bags = {Msg::BagTag{}}, int count = 1);
// Sends the player by mail what found no room in the bags.
void SendOverflow(Player& player, const Received& left);
// HasRoomFor says whether the bags have room for a letter's goods. Unpack gives the goods to the player.
bool HasRoomFor(Player& player, const Received& goods);
void Unpack(Player& player, const Received& goods);
// GiveReward gives the goods of a row of RewardBase for the character's class, RewardOf only lists them.
Received GiveReward(Player& player, int reward);
std::vector<Goods> RewardOf(Player& player, int reward);

// Counts how much of an item or a kind of money the player owns, in purse, bags and packs.
int64_t CountOwned(Player& player, int id);
bool CanPay(Player& player, const std::vector<Goods>& price);
// Takes the whole price, or refuses the request.
void Pay(Player& player, const std::vector<Goods>& price);
// Takes one gem or treasure map out of its pack; `idx` is its number in the pack. Refuses if there is none.
std::shared_ptr<Msg::Item> TakeFromPack(Player& player, Msg::SysItemBagTag tag, int64_t idx);

}  // namespace practice
