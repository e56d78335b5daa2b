// Stores and merchants.
#pragma once
#include "tables/TableManager.h"

struct StoreBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"StoreBase", 0x5D21932B, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(id, shopLocation, 4); }

    struct CostType : QX_Table::Binary {
        int32_t currency = 0;  // ItemBase id of the item to pay
        int32_t cost = 0;
        TABLE_COLUMNS(currency, cost)
    };
    struct PriceList : QX_Table::Binary {
        std::vector<CostType> price;  // entry n is the price after n purchases; the last entry holds for all later ones
        TABLE_COLUMNS(price)
    };

    int32_t id = 0;       // number of the goods, unique across all shops
    int32_t goodsID = 0;  // ItemBase id of the item sold
    int32_t nums = 0;
    PriceList price;
    int32_t isPriceGrow = 0;   // 0 = several can be bought at once, other = one at a time
    int32_t shopLocation = 0;  // shop, 1 to 7
    int32_t LimitNum = 0;      // purchase limit; 0 or less = none
    int32_t DailyRefresh = 0;  // 1 = the limit counts per day
    TABLE_COLUMNS(id, goodsID, nums, price, isPriceGrow, shopLocation, LimitNum, DailyRefresh)
};
using StoreBaseManager = QX_Table::TableManager<StoreBase>;

struct StoreGridBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"StoreGridBase", 0xFCFA9FD4};
    int64_t Key() const { return id; }

    struct GridCost : QX_Table::Binary {
        int32_t currency = 0;  // ItemBase id of the item to pay
        int32_t cost = 0;
        TABLE_COLUMNS(currency, cost)
    };

    int32_t id = 0;             // slot of the random shop, from 1
    int32_t isDefaultOpen = 0;  // 0 = must be paid for, other = unlocked from the start
    GridCost openCost;          // what unlocking the slot costs
    TABLE_COLUMNS(id, isDefaultOpen, openCost)
};
using StoreGridBaseManager = QX_Table::TableManager<StoreGridBase>;

struct RandomStoreBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RandomStoreBase", 0x3D353BF4};
    int64_t Key() const { return id; }

    struct Cost : QX_Table::Binary {
        int32_t currency = 0;  // ItemBase id of the item to pay
        int32_t cost = 0;
        TABLE_COLUMNS(currency, cost)
    };
    struct GridCost : QX_Table::Binary {
        std::vector<Cost> Num;  // entry n is the price after n refreshes; the last entry holds for all later ones
        TABLE_COLUMNS(Num)
    };
    struct Officers : QX_Table::Binary {
        int32_t goodsId = 0;  // ItemBase id of the item sold
        int32_t goodsNum = 0;
        int32_t currency = 0;  // ItemBase id of the item to pay
        int32_t cost = 0;
        int32_t discount = 0;  // tenths of the full price; 10 = no discount
        int32_t probability = 0;
        TABLE_COLUMNS(goodsId, goodsNum, currency, cost, discount, probability)
    };
    struct OfficersShop : QX_Table::Binary {
        std::vector<Officers> Shop;  // goods; messages name them by position from 0
        TABLE_COLUMNS(Shop)
    };
    using Taoist = Officers;
    using TaoistShop = OfficersShop;
    using Assassin = Officers;
    using AssassinShop = OfficersShop;
    using Doctor = Officers;
    using DoctorShop = OfficersShop;
    using Bonze = Officers;
    using BonzeShop = OfficersShop;
    using Blades = Officers;
    using BladesShop = OfficersShop;
    using Hunter = Officers;
    using HunterShop = OfficersShop;
    using Luthier = Officers;
    using LuthierShop = OfficersShop;
    using YaoTong = Officers;
    using YaoTongShop = OfficersShop;

    int32_t id = 0;          // number of the shop's set of goods, sent by the server
    GridCost refreshCosts;   // price of a new offer
    OfficersShop Goods1010;  // goods for characters of unit 1010; the next eight fields name their unit in the same way
    TaoistShop Goods1020;
    AssassinShop Goods1030;
    DoctorShop Goods1040;
    BonzeShop Goods1050;
    BladesShop Goods1060;
    HunterShop Goods1070;
    LuthierShop Goods1080;
    YaoTongShop Goods1090;
    TABLE_COLUMNS(id, refreshCosts, Goods1010, Goods1020, Goods1030, Goods1040, Goods1050, Goods1060, Goods1070,
                  Goods1080, Goods1090)
};
using RandomStoreBaseManager = QX_Table::TableManager<RandomStoreBase>;

struct RandomExchangeStoreBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"RandomExchangeStoreBase", 0xE6419ADC};
    int64_t Key() const { return id; }

    struct Commodity : QX_Table::Binary {
        int32_t Id = 0;  // ItemBase id of the item sold
        int32_t Num = 0;
        int32_t currency = 0;  // ItemBase id of the item to pay
        int32_t cost = 0;
        int32_t discount = 0;  // tenths of the full price; 10 = no discount
        int32_t probability = 0;
        TABLE_COLUMNS(Id, Num, currency, cost, discount, probability)
    };
    struct ExchangeShop : QX_Table::Binary {
        std::vector<Commodity> exchangeShop;  // goods; messages name them by position from 0
        TABLE_COLUMNS(exchangeShop)
    };
    struct Cost : QX_Table::Binary {
        int32_t currency = 0;  // ItemBase id of the item to pay
        int32_t cost = 0;
        TABLE_COLUMNS(currency, cost)
    };
    struct GridCost : QX_Table::Binary {
        std::vector<Cost> Num;  // entry n is the price after n refreshes; the last entry holds for all later ones
        TABLE_COLUMNS(Num)
    };

    int32_t id = 0;  // row number; the code uses only the table's first row
    ExchangeShop CommodityPools;
    GridCost refreshCosts;  // price of a new offer
    TABLE_COLUMNS(id, CommodityPools, refreshCosts)
};
using RandomExchangeStoreBaseManager = QX_Table::TableManager<RandomExchangeStoreBase>;

struct SceneStoreBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"SceneStoreBase", 0x53427D29};
    int64_t Key() const { return Id; }

    struct GoodsInfo : QX_Table::Binary {
        int32_t itemID = 0;  // ItemBase id of the item to pay, copper or gold
        int32_t num = 0;
        int32_t exchange = 0;  // ItemBase id of the item sold
        int32_t count = 0;
        int32_t descout = 0;  // tenths of the full price; 10 = no discount
        TABLE_COLUMNS(itemID, num, exchange, count, descout)
    };
    struct Groups : QX_Table::Binary {
        std::vector<GoodsInfo> goodGroups;  // goods; messages name them by position from 0
        TABLE_COLUMNS(goodGroups)
    };

    int32_t Id = 0;  // number of the merchant's stock, sent by the server
    Groups Goods;
    int32_t Num = 0;
    int32_t MailId = 0;
    TABLE_COLUMNS(Id, Goods, Num, MailId)
};
using SceneStoreBaseManager = QX_Table::TableManager<SceneStoreBase>;

struct FarmStoreBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"FarmStoreBase", 0x47A3E2C3};
    int64_t Key() const { return id; }

    struct Price : QX_Table::Binary {
        int32_t itemId = 0;  // ItemBase id of the item to pay
        int32_t num = 0;
        TABLE_COLUMNS(itemId, num)
    };

    int32_t id = 0;       // number of the goods in the farm's shop, sent by the server
    int32_t goodsID = 0;  // ItemBase id of the item sold
    int32_t nums = 0;
    Price price;
    TABLE_COLUMNS(id, goodsID, nums, price)
};
using FarmStoreBaseManager = QX_Table::TableManager<FarmStoreBase>;
