#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// The rows of ItemBase that the code treats in a special way. Items that only fill a bag or a sample are not listed
// here; the code names them by their number.
namespace KnownItems {
enum KnownItem : int32_t {
    // Money, and other items that lie in no bag
    GoldToo = 100,  // another id for Gold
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

    // Items with their own effect or use
    Tea = 102002,
    Sack = 102003,
    Powder = 102004,
    Rations = 106104,
    Torch = 107001,
    Salve = 107004,
    Shovel = 107006,
    IntensifyStone = 109201,
    ChangeStone = 109202,
    WoodenChest = 114002,  // the silver and the golden chest have the next numbers
    SilverChest = 114003,
    GoldenChest = 114004,
    TreasureMap = 116001,
    NameCard = 119001,
    Bell = 130001,  // calls a boss for the player to fight
    SummitStone = 136001,
};
}
using KnownItems::KnownItem;

}  // namespace VurHotfixRunTime
