#include "features/equipment/EquipName.h"

#include "protocol/Items.h"
#include "rules/EquipRow.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Presentation.h"
#include "ui/items/ItemData.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

using Attributes = std::vector<std::shared_ptr<Msg::EquipAttr>>;
constexpr int kWithPrefix = 425;  // id of a text
constexpr int kBestQuality = 6;   // pieces of this quality have no prefix

const EquipPrefixNameBase* RowAt(const Attributes& attributes, size_t place) {
    return place < attributes.size() ? EquipPrefixNameBaseManager::instance().Find(attributes[place]->Id) : nullptr;
}

// Returns a name's prefix: each two attributes give one word. Least and greatest attack count as one attribute.
std::string Prefix(const Attributes& attributes) {
    constexpr int kLeastAttack = 2;
    std::string prefix;
    for (size_t place = 0; place < attributes.size(); ++place) {
        const auto* first = RowAt(attributes, place);
        if (!first) continue;
        size_t partner = place + 1;
        if (partner < attributes.size() && !RowAt(attributes, partner)) {
            if (attributes[place]->Id != kLeastAttack) continue;
            ++partner;
        }
        const auto* second = RowAt(attributes, partner);
        if (!second) {
            prefix += first->singleName;
            continue;
        }
        const auto& names = place < 2 ? first->doubleNameFront.name : first->doubleNamePost.name;
        const auto choice = static_cast<size_t>(second->num);
        const std::string name = choice < names.size() ? names[choice] : "";
        prefix = place < 2 ? name : prefix + name;
        place = partner;
    }
    return prefix;
}

std::string PlainName(const ItemData& piece) {
    const Msg::Item& item = *piece.Item;
    if (item.OrnamentData) {
        const auto* name = OrnamentNameBaseManager::instance().Find(item.OrnamentData->NameId);
        return (name ? name->NamePost : "") + piece.ItemBase->name;
    }
    if (!EquipRow::Find(piece.ID(), piece.Quality).Equip() || piece.Quality == kBestQuality)
        return piece.ItemBase->name;
    const std::string prefix = Prefix(item.EquipData->ExtraAttr);
    return prefix.empty() ? piece.ItemBase->name : CommonHelper::Format(kWithPrefix, prefix, piece.ItemBase->name);
}

}  // namespace

std::string EquipName(const ItemData& piece) {
    if (!piece.ItemBase) return "";
    const std::string name = piece.Item && piece.Item->EquipData ? PlainName(piece) : piece.ItemBase->name;
    const auto* look = ItemImageBaseManager::instance().Find(piece.Quality);
    return look ? engine::Format(look->color, name) : name;
}

std::string EquipName(const ItemData& piece, int level) {
    return EquipName(piece) + (level > 0 ? engine::Format("+{0}", level) : "");
}

std::string PartName(int part) {
    constexpr int kNames[]{0, 970, 966, 967, 971, 968, 969, 972, 973};  // ids of texts
    return part > 0 && part < std::ssize(kNames) ? CommonHelper::GetTranslate(kNames[part]) : "";
}

}  // namespace VurHotfixRunTime
