#include "features/modes/treasure/InfiniteController.h"

#include "features/inventory/BagController.h"
#include "features/inventory/CellsInQuestion.h"
#include "features/inventory/ItemSysCountController.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/BagCommands.h"
#include "protocol/ErrorCode.h"
#include "protocol/ItemSysCount.h"
#include "protocol/Items.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Towers.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kNoRecipe = 12183, kMixed = 656, kNotNow = 426, kInTeam = 555;  // ids of texts

std::vector<ItemSysCountController::SlotPtr> Maps() {
    return Game::Get<ItemSysCountController>().GetItemOfBagtype(Msg::SysItemBagTag::Treasure);
}

// The pack of maps, as CellsInQuestion names it. It is reserved while maps are mixed: any map may move to another cell.
constexpr Msg::BagTag kMaps = CellsInQuestion::AsBag(Msg::SysItemBagTag::Treasure);
PiecePlace CellOf(const ItemData& map) {
    return CellsInQuestion::CellOf(Msg::SysItemBagTag::Treasure, map.SysItemSlot->Idx);
}

const Msg::TreasureData& DataOf(const Msg::Item& map) {
    static const Msg::TreasureData sPlain;
    return map.TreasureData ? *map.TreasureData : sPlain;
}

// Returns whether the item is of the same kind as the material that recipes ask for.
bool IsMaterial(const Msg::Slot& slot) {
    for (const auto& recipe : TreasureMixBaseManager::instance().Rows()) {
        if (recipe.item.empty()) continue;
        const auto* wanted = ItemBaseManager::instance().Find(std::atoi(recipe.item.c_str()));
        const auto* row = slot.Item ? ItemBaseManager::instance().Find(slot.Item->ItemId) : nullptr;
        return wanted && row && row->mainType == wanted->mainType && row->subType == wanted->subType;
    }
    return false;
}

}  // namespace

struct InfiniteController::Replies {
    static inline const Handlers sAll{
        On<L2C_TreasureMixCommand>{
            {.otherwise = kNoRecipe},
            [](InfiniteController&, const auto& reply) { Game::EventMgr().Fire(RspTreasureMixEvent{reply.Oitem}); },
            [](InfiniteController&, const auto&) { Game::EventMgr().Fire(RspTreasureMixEvent{}); },
        },
        On<L2C_TreasureMixBatchCommand>{
            {.otherwise = kNoRecipe},
            [](InfiniteController&, const auto& reply) {
                TipsWnd::ShowText(kMixed);
                RewardItemWnd::ShowRewards(reply.Oitem);
            },
        },
        // Handles only refusals: the run begins with other messages.
        On<L2C_TreasureStartGameCommand>{
            {.texts = {{Msg::ErrorCode::IsInTeam, kInTeam}}, .otherwise = kNotNow},
            [](InfiniteController&, const auto&) {},
        },
    };
};

// ---- Treasure maps

InfiniteController::Items InfiniteController::GetTreasureMaps() const {
    Items maps;
    for (const auto& slot : Maps()) {
        if (!mQualitySelects.empty() && !mQualitySelects.contains(DataOf(*slot->Item).Quality)) continue;
        maps.push_back(ItemData::Spawn());
        maps.back()->Init(slot);
    }
    std::ranges::stable_sort(maps, {},
                             [](const Item& map) { return std::pair(-DataOf(*map->Item).Quality, map->ID()); });
    return maps;
}

InfiniteController::Items InfiniteController::GetAtelierItems() const {
    Items items;
    const auto bag = Game::Get<BagController>().GetBag(Msg::BagTag::Box);
    for (const auto& slot : bag ? bag->Info : std::vector<std::shared_ptr<Msg::Slot>>()) {
        if (!IsMaterial(*slot)) continue;
        items.push_back(ItemData::Spawn());
        items.back()->Init(slot);
    }
    std::ranges::stable_sort(items, {}, &ItemData::ID);
    const Items maps = GetTreasureMaps();
    items.insert(items.end(), maps.begin(), maps.end());
    return items;
}

void InfiniteController::RefreshQualitySelect(int quality, bool selected) {
    if (selected)
        mQualitySelects.insert(quality);
    else
        mQualitySelects.erase(quality);
    Game::EventMgr().Fire(QualitySelectEvent{});
}

int InfiniteController::GetTreasureMapsCount() const { return static_cast<int>(Maps().size()); }

int InfiniteController::CountPlain(int quality) const {
    return static_cast<int>(std::ranges::count_if(Maps(), [quality](const auto& slot) {
        const Msg::TreasureData& map = DataOf(*slot->Item);
        return map.Quality == quality && map.Tag == 0 && map.AddLv == 0;
    }));
}

int InfiniteController::Capacity() {
    constexpr int kMost = 105;  // row of MessyBase
    return CommonHelper::GetNumber(kMost, std::numeric_limits<int>::max());
}

bool InfiniteController::IsAlmostFull() const {
    constexpr int kMany = 106;
    return GetTreasureMapsCount() >= CommonHelper::GetNumber(kMany, std::numeric_limits<int>::max());
}

// ---- Requests

void InfiniteController::ReqTreasureMix(const Items& maps, int recipe, int count) {
    CellsInQuestion::Cells mixed;
    for (const Item& map : maps) mixed.push_back(CellOf(*map));
    if (!CellsInQuestion::CheckFree(mixed) || !CellsInQuestion::ReserveBags({kMaps})) return;
    SendCommand<C2L_TreasureMixCommand>([&](auto& request) {
        for (const Item& map : maps) request.TreasureIdx.push_back(map->SysItemSlot->Idx);
        request.TmpId = recipe;
        request.Num = count;
    });
}

void InfiniteController::ReqTreasureMixBatch(int quality) {
    if (!CellsInQuestion::ReserveBags({kMaps})) return;
    SendCommand<C2L_TreasureMixBatchCommand>([quality](auto& request) { request.MixBatchType = quality + 1; });
}

void InfiniteController::ReqTreasureStartGame(const ItemData& map) {
    if (!CellsInQuestion::CheckFree({CellOf(map)})) return;
    SendCommand<C2L_TreasureStartGameCommand>([&](auto& request) { request.TreasureIdx = map.SysItemSlot->Idx; });
}

}  // namespace VurHotfixRunTime
