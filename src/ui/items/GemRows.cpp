#include "ui/items/GemRows.h"

#include "protocol/Items.h"
#include "tables/catalogue/Equipment.h"

namespace VurHotfixRunTime {

std::vector<AttributeRow> GemRows(int gemId, const std::vector<std::shared_ptr<Msg::GemAttr>>& rolled) {
    const GemBase* gem = GemBaseManager::instance().Find(gemId);
    if (!gem) return {};
    std::vector<std::pair<int, int64_t>> attributes;
    for (const auto& one : gem->gemAttribute.Attri) attributes.emplace_back(one.ID, one.Num);
    for (const auto& one : rolled) attributes.emplace_back(one->AttrId, one->AttrVal);
    return AttributeRows(attributes);
}

std::string GemText(int gemId, const std::vector<std::shared_ptr<Msg::GemAttr>>& rolled, std::string_view between) {
    std::string text;
    for (const AttributeRow& row : GemRows(gemId, rolled)) {
        if (!text.empty()) text += between;
        text += row.Name() + " +" + row.Value();
    }
    return text;
}

}  // namespace VurHotfixRunTime
