// Recharge packs, cards, gifts and plans.
#pragma once
#include "tables/TableManager.h"

struct RechargeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RechargeBase", 0x2A8A543C};
    int64_t Key() const { return id; }

    int32_t id = 0;  // number of the recharge pack, which the purchase sends
    int32_t rType = 0;
    int32_t sIndex = 0;
    std::string title;
    std::string price;
    std::string icon;  // picture, one of the item icons
    std::string item;
    int32_t isFisrt = 0;
    std::string ext;
    int32_t mailId = 0;
    std::string sdk1_id;
    std::string sdk1_money;
    int32_t isBatch = 0;    // 0 = sold singly; other = a quantity can be chosen
    int32_t Realprice = 0;  // unit price in the quantity window
    std::string batchIcon;  // picture in the quantity window, one of the item icons
    std::string extra;      // label of the extra gold from the second purchase on; empty = none
    TABLE_COLUMNS(id, rType, sIndex, title, price, icon, item, isFisrt, ext, mailId, sdk1_id, sdk1_money, isBatch,
                  Realprice, batchIcon, extra)
};
using RechargeBaseManager = QX_Table::TableManager<RechargeBase>;

struct RechargeCardBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RechargeCardBase", 0x53688AFA};
    int64_t Key() const { return id; }

    int32_t id = 0;  // number of the card: 3 permanent, 4 monthly; the client uses no others
    std::string title;
    std::string price;
    std::string ItemList;
    int32_t reward = 0;  // RewardBase id of what the card gives
    std::string mail_reward;
    std::string mailId;
    std::string sdk1_id;
    std::string sdk1_money;
    TABLE_COLUMNS(id, title, price, ItemList, reward, mail_reward, mailId, sdk1_id, sdk1_money)
};
using RechargeCardBaseManager = QX_Table::TableManager<RechargeCardBase>;

struct RechargeCountRewardBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RechargeCountRewardBase", 0x130F59D8};
    int64_t Key() const { return id; }

    int32_t id = 0;  // number of the offer's period, named by the server
    int32_t type = 0;
    std::string price;   // five recharge targets joined by "|", 100 = one unit of money
    std::string item;    // contents of the boxes: "item id-count" joined by ",", boxes split by "|"
    std::string reward;  // final reward as "item id-count"
    std::string icon;
    std::string countDay;
    std::string showDay;
    std::string startTime;
    std::string dailyFreeReward;      // daily free rewards, written like `item`; the server says which group is given
    std::string dailyRechargeReward;  // daily recharge rewards, written like `item`: one group for each step
    TABLE_COLUMNS(id, type, price, item, reward, icon, countDay, showDay, startTime, dailyFreeReward,
                  dailyRechargeReward)
};
using RechargeCountRewardBaseManager = QX_Table::TableManager<RechargeCountRewardBase>;

struct RechargeDropBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RechargeDropBase", 0x479F69ED};
    int64_t Key() const { return id; }

    int32_t id = 0;     // number of a pack of the drop-exchange event, which the purchase sends
    int32_t rType = 0;  // kind of purchase, sent to the server with the order
    int32_t rTem = 0;   // group of the pack: DropExchangeBase says which group is on sale each day
    int32_t sIndex = 0;
    std::string title;
    std::string price;
    std::string icon;  // picture, one of the item icons
    std::string item;
    int32_t mailId = 0;
    std::string sdk1_id;
    std::string sdk1_money;
    int32_t isBatch = 0;     // 0 = sold singly; other = a quantity can be chosen
    int32_t Realprice = 0;   // unit price in the quantity window
    std::string batchIcon;   // picture in the quantity window, one of the item icons
    int32_t discount = 0;    // figure on the discount badge; 0 = no badge
    std::string priceImage;  // picture of the price without discount, sprite of atlas RechargeAltas3
    TABLE_COLUMNS(id, rType, rTem, sIndex, title, price, icon, item, mailId, sdk1_id, sdk1_money, isBatch, Realprice,
                  batchIcon, discount, priceImage)
};
using RechargeDropBaseManager = QX_Table::TableManager<RechargeDropBase>;

struct RechargeExchangeBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RechargeExchangeBase", 0x045B7E70};
    int64_t Key() const { return ID; }

    struct ScorePItemData : QX_Table::Binary {
        std::vector<int32_t> Value;
        TABLE_COLUMNS(Value)
    };
    struct ScorePData : QX_Table::Binary {
        ScorePItemData Percent;  // for each grade, the items that one yuan brings; 100 = one item
        ScorePItemData Score;    // score at which each grade begins, ascending
        TABLE_COLUMNS(Percent, Score)
    };

    int32_t ID = 0;       // activity number from the server
    int32_t EndTime = 0;  // recharging counts until this many days before the activity ends
    int32_t type = 0;
    ScorePData ScoreP;
    int32_t mailID = 0;
    int32_t itemID = 0;  // ItemBase id of the items that payments bring
    TABLE_COLUMNS(ID, EndTime, type, ScoreP, mailID, itemID)
};
using RechargeExchangeBaseManager = QX_Table::TableManager<RechargeExchangeBase>;

struct RechargeGiftBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RechargeGiftBase", 0xA4A3D098};
    int64_t Key() const { return id; }

    int32_t id = 0;  // number of the gift pack, which the purchase sends
    int32_t type = 0;
    std::string title;
    std::string price;
    std::string ItemList;   // contents; each piece between U+3010 and U+3011 is one line, the rest is skipped
    std::string picture;    // picture as "atlas/sprite"
    int32_t rType = 0;      // kind of purchase, sent to the server with the order
    int32_t Realprice = 0;  // unit price in the quantity window
    std::string ItemIcon;   // picture in the quantity window, one of the item icons
    int32_t isBatch = 0;    // 0 = sold singly; other = a quantity can be chosen
    TABLE_COLUMNS(id, type, title, price, ItemList, picture, rType, Realprice, ItemIcon, isBatch)
};
using RechargeGiftBaseManager = QX_Table::TableManager<RechargeGiftBase>;

struct RechargeGift2Base : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RechargeGift2Base", 0x01FB5F39};
    int64_t Key() const { return ID; }

    int32_t ID = 0;     // number of the limited-time gift, named by the server and sent by the purchase
    int32_t rType = 0;  // kind of purchase, sent to the server with the order
    std::string title;
    std::string price;  // label of the pay button
    std::string Icon;
    int32_t reward = 0;  // RewardBase id of the contents
    std::string sdk1_id;
    int32_t UIType = 0;  // window layout, counted from 0
    TABLE_COLUMNS(ID, rType, title, price, Icon, reward, sdk1_id, UIType)
};
using RechargeGift2BaseManager = QX_Table::TableManager<RechargeGift2Base>;

struct RechargeGift3Base : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RechargeGift3Base", 0x01FB5F39};
    int64_t Key() const { return ID; }

    int32_t ID = 0;      // number of the follow-up gift, which the purchase sends
    int32_t rType = 0;   // kind of purchase, sent to the server with the order
    std::string title;   // label of the town's button for this gift
    std::string price;   // label of the pay button
    std::string Icon;    // picture of the town's button for this gift, sprite of atlas city
    int32_t reward = 0;  // RewardBase id of the contents
    std::string sdk1_id;
    int32_t Uiicon = 0;  // which step mark is lit, from 0
    TABLE_COLUMNS(ID, rType, title, price, Icon, reward, sdk1_id, Uiicon)
};
using RechargeGift3BaseManager = QX_Table::TableManager<RechargeGift3Base>;

struct RechargeInvestBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RechargeInvestBase", 0x60CFF6AB};
    int64_t Key() const { return id; }

    int32_t id = 0;      // number of the investment plan, which the purchase sends
    std::string time;    // payout times joined by ",", in minutes after the plan's start
    std::string reward;  // gold of each payout, joined by ","
    int32_t rType = 0;   // kind of purchase, sent to the server with the order
    std::string sdk1_id;
    int32_t sdk1_money = 0;
    std::string exreward;  // reward for every day after the last payout, as "item id-count"
    TABLE_COLUMNS(id, time, reward, rType, sdk1_id, sdk1_money, exreward)
};
using RechargeInvestBaseManager = QX_Table::TableManager<RechargeInvestBase>;

struct RechargeSeasonPass : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RechargeSeasonPass", 0xB00EF010};
    int64_t Key() const { return id; }

    int32_t id = 0;  // number of the season pass, which the purchase sends: first row ordinary, second advanced
    int32_t reward = 0;
    int32_t mailId = 0;
    std::string price;
    std::string ItemList;  // privileges joined by ",", one line each
    int32_t rType = 0;     // kind of purchase, sent to the server with the order
    std::string sdk1_id;
    std::string sdk1_money;
    std::string title;
    TABLE_COLUMNS(id, reward, mailId, price, ItemList, rType, sdk1_id, sdk1_money, title)
};
using RechargeSeasonPassManager = QX_Table::TableManager<RechargeSeasonPass>;

struct RechargeStoreBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RechargeStoreBase", 0xD1BD6B3F};
    int64_t Key() const { return id; }

    int32_t id = 0;             // number of the limited gift, by which messages name it
    int32_t type = 0;           // 1 = free, 2 = paid
    std::string price;          // label of the buy button
    std::string Limitdescript;  // text of the purchase limit; {0} = left, {1} = num
    int32_t num = 0;
    std::string Items;       // contents, "item id-count" joined by ","
    int32_t ChangeType = 0;  // kind of purchase, sent to the server with the order of a paid gift
    TABLE_COLUMNS(id, type, price, Limitdescript, num, Items, ChangeType)
};
using RechargeStoreBaseManager = QX_Table::TableManager<RechargeStoreBase>;

struct RechargeStore2Base : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RechargeStore2Base", 0x3EF6ECA2};
    int64_t Key() const { return id; }

    struct Item : QX_Table::Binary {
        int32_t id = 0;  // ItemBase id of the item to pay
        int32_t num = 0;
        TABLE_COLUMNS(id, num)
    };

    int32_t id = 0;     // number of a gift in the flash-sale store, named by the server
    int32_t group = 0;  // 1 = free; other = paid with items
    int32_t num = 0;
    std::string Limitdescript;  // limit text; for paid gifts a format with {0} = available, {1} = num
    int32_t Reward = 0;         // RewardBase id of the contents
    Item price;                 // price of a paid gift
    TABLE_COLUMNS(id, group, num, Limitdescript, Reward, price)
};
using RechargeStore2BaseManager = QX_Table::TableManager<RechargeStore2Base>;
