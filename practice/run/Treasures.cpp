// Module 8: following and mixing treasure maps.
#include "practice/run/Answers.h"

#include "practice/Bags.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/run/Map.h"
#include "practice/run/Party.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "rules/Mixing.h"
#include "tables/catalogue/Towers.h"

namespace practice {

namespace {

using Map = std::shared_ptr<Msg::Item>;
using MapSlot = std::shared_ptr<Msg::SysItemSlot>;

const std::vector<MapSlot>& MapsOf(Player& player) {
    return player.State<Msg::L2C_ItemSysPack>(static_cast<int>(Msg::SysItemBagTag::Treasure)).Slot;
}

// ---- Following a map

const On<C2L_TreasureStartGameCommand, L2C_TreasureStartGameCommand> sStart([](Player& player, const auto& request,
                                                                               auto&) {
    const Map map = TakeFromPack(player, Msg::SysItemBagTag::Treasure, request.TreasureIdx);
    const BattleBase battle = AdaptBattle(Need(map->TreasureData), Need(LeadsTo(map->ItemId)));
    SetOut(player, battle, Team(player), map->TreasureData);
});

// ---- Mixing maps

// Mixes plain maps into a better one, or makes a single map anew with materials: this gives the map a special affix.
std::shared_ptr<Msg::ItemData> Mix(Player& player, const TreasureMixBase& recipe, const std::vector<int64_t>& maps) {
    // Both needs read as optional pairs: a quality with the number of maps, and a material with
    // its amount. Either may be missing.
    const auto quality = Mixing::ReadNeed(recipe.qualityIN), material = Mixing::ReadNeed(recipe.item);
    // With a material the recipe takes exactly one map, otherwise as many as qualityIN asks for: a
    // need of {2, 5} means five maps of quality 2.
    if (std::cmp_not_equal(maps.size(), material ? 1 : Need(quality).second)) Refuse();
    int level = 0;
    for (const int64_t idx : maps) {
        const Map map = TakeFromPack(player, Msg::SysItemBagTag::Treasure, idx);
        // A recipe without a quality takes a map of any quality.
        if (quality && map->TreasureData->Quality != quality->first) Refuse();
        level = std::max(level, map->TreasureData->Lv);
    }
    if (material) Pay(player, {{material->first, material->second}});
    const Map product = MakeItem(recipe.product);
    // The product gets the highest level among the maps put in, unless MakeItem gave it a higher
    // one: maps of levels 40, 55 and 50 and a product of level 1 give level 55.
    product->TreasureData->Lv = std::max(product->TreasureData->Lv, level);
    // Tag becomes at least 1 here, so sMixAll, which wants Tag 0, leaves this map out of later
    // batches.
    if (material) product->TreasureData->Tag = Random(1, TreasureAffixBaseManager::instance().Size());
    return GiveItem(player, product);
}

const On<C2L_TreasureMixCommand, L2C_TreasureMixCommand> sMix([](Player& player, const auto& request, auto& reply) {
    const auto& recipe = Need(TreasureMixBaseManager::instance().Find(request.TmpId));
    if (request.Num != 1) Refuse();
    reply.Oitem = Mix(player, recipe, request.TreasureIdx);
});

// Mixes as many maps as there are full sets of plain ones.
const On<C2L_TreasureMixBatchCommand, L2C_TreasureMixBatchCommand> sMixAll([](Player& player, const auto& request,
                                                                              auto& reply) {
    // The client's type is one above the quality: type 3 mixes maps of quality 2.
    const int quality = request.MixBatchType - 1;
    const TreasureMixBase& recipe = Need(Mixing::Find(quality, 0));
    const auto needed = static_cast<size_t>(Need(Mixing::ReadNeed(recipe.qualityIN)).second);
    std::vector<int64_t> plain;
    for (const MapSlot& slot : MapsOf(player)) {
        const Msg::TreasureData& map = *slot->Item->TreasureData;
        // Collects the indexes first and mixes afterwards, because Mix takes maps out of the very
        // bag that this loop walks through.
        if (map.Quality == quality && map.Tag == 0 && map.AddLv == 0) plain.push_back(slot->Idx);
    }
    if (plain.size() < needed) Refuse();
    reply.MixBatchType = request.MixBatchType;
    // Takes sets from the end, so that shortening the list drops the used indexes. With 7 plain
    // maps and 3 needed, it mixes the last three, then the three before them, and leaves the first
    // one.
    for (; plain.size() >= needed; plain.resize(plain.size() - needed))
        reply.Oitem.push_back(
            Mix(player, recipe, std::vector(plain.end() - static_cast<std::ptrdiff_t>(needed), plain.end())));
});

}  // namespace

}  // namespace practice
