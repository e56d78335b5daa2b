#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// The rows of ItemBase that mean something to the code. What merely fills a bag or a sample is named there by its
// number.
namespace KnownItems {
enum KnownItem : int32_t {
    // Money, and what else lies in no bag
    GoldToo = 100,  // another number of the same gold
    Copper = 101001,
    Gold = 101002,
    GiftedGold = 101003,
    Experience = 101004,
    ClothTicket = 101021,
    ClothThread = 101022,
    Stamina = 102001,
    Contribution = 103001,
    KeepsakeTicket = 104000,
    MysteryCoin = 108001,
    Honor = 108002,
    Prestige = 110001,
    EventPoints = 118002,
    DuelCoin = 140001,
    SpeedCharm = 150001,

    // What has its own effect or use
    Tea = 102002,
    Sack = 102003,
    Powder = 102004,
    Rations = 106104,
    Torch = 107001,
    Salve = 107004,
    Shovel = 107006,
    IntensifyStone = 109201,
    ChangeStone = 109202,
    WoodenChest = 114002,  // the silver and the golden one come after it
    SilverChest = 114003,
    GoldenChest = 114004,
    TreasureMap = 116001,
    NameCard = 119001,
    Bell = 130001,  // calls a boss
    SummitStone = 136001,
};
}
using KnownItems::KnownItem;

}  // namespace VurHotfixRunTime
