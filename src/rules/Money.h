#pragma once
#include "protocol/CreateRole.h"
#include "rules/KnownItem.h"

namespace VurHotfixRunTime {

using Money = int32_t Msg::GameMoney::*;

// Which money of the purse an item stands for; nullptr: none.
inline Money MoneyOf(int item) {
    static const std::unordered_map<int, Money> sMoney{
        {KnownItem::Copper, &Msg::GameMoney::CopperVal},
        {KnownItem::Gold, &Msg::GameMoney::GoldVal},
        {KnownItem::GoldToo, &Msg::GameMoney::GoldVal},
        {KnownItem::GiftedGold, &Msg::GameMoney::UbGoldVal},
        {KnownItem::Contribution, &Msg::GameMoney::ContributionVal},
        {KnownItem::Honor, &Msg::GameMoney::HonorPoint},
        {KnownItem::Prestige, &Msg::GameMoney::PrestigeVal},
        {KnownItem::DuelCoin, &Msg::GameMoney::ArmyTick},
        {KnownItem::SpeedCharm, &Msg::GameMoney::SpeedCoin},
    };
    const auto found = sMoney.find(item);
    return found == sMoney.end() ? nullptr : found->second;
}

}  // namespace VurHotfixRunTime
