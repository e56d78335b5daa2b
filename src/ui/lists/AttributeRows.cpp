#include "ui/lists/AttributeRows.h"

#include "protocol/Items.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kMixAttack = 2, kMaxAttack = 3, kAttackName = 346;

struct Kind {
    int name = 0;            // the id of the text that names the attribute
    bool isPercent = false;  // the value counts hundredths of a percent
};
const std::map<int, Kind> kKinds{
    {0, {52}},        {kMixAttack, {54}}, {kMaxAttack, {55}}, {4, {53}},         {5, {56, true}},  {6, {57}},
    {7, {58}},        {8, {59}},          {9, {60, true}},    {10, {61}},        {11, {62, true}}, {12, {63, true}},
    {13, {67, true}}, {14, {64, true}},   {15, {65, true}},   {16, {66, true}},  {17, {68, true}}, {18, {69, true}},
    {20, {70}},       {21, {796, true}},  {25, {795, true}},  {27, {943, true}}, {28, {944}},      {29, {945, true}},
    {30, {946}},      {31, {947}},        {32, {948}},        {33, {949}},       {34, {950}},      {35, {951}},
};

Kind KindOf(int type) {
    const auto found = kKinds.find(type);
    return found == kKinds.end() ? Kind{} : found->second;
}

std::string TextOf(const AttributeRow& row, int64_t value, std::optional<int64_t> max) {
    if (max) return engine::Format("{0}-{1}", value, *max);
    return row.isRate ? engine::Format("{0}%", value / 100) : std::to_string(value);
}

std::vector<AttributeRow> Joined(const std::vector<AttributeRow>& attributes) {
    std::vector<AttributeRow> rows;
    AttributeRow least, greatest;  // the two values of the attack, until both are known
    for (const AttributeRow& row : attributes) {
        if (row.isRate && row.type == kMaxAttack) continue;  // the rate of the least attack is shown for both
        if (row.isRate || (row.type != kMixAttack && row.type != kMaxAttack)) {
            rows.push_back(row);
            continue;
        }
        (row.type == kMixAttack ? least : greatest) = row;
        if (std::max(least.value, least.next) < 1 || std::max(greatest.value, greatest.next) < 1) continue;
        rows.push_back({kMixAttack, least.value, greatest.value, least.next, greatest.next});
        least = greatest = {};
    }
    return rows;
}

}  // namespace

AttributeRow AttributeRow::Of(int type, int64_t value) {
    return {.type = type, .value = value, .isRate = KindOf(type).isPercent};
}

std::string AttributeName(int type) { return CommonHelper::GetTranslate(KindOf(type).name); }

std::string AttributeRow::Name() const {
    const bool isAttack = type == kMixAttack || type == kMaxAttack;
    return isAttack ? CommonHelper::GetTranslate(kAttackName) : AttributeName(type);
}
std::string AttributeRow::Value() const { return TextOf(*this, value, max); }

std::string AttributeRow::Next() const {
    if (next < 1 || (max && nextMax < 1)) return "";
    return TextOf(*this, next, max ? std::optional(nextMax) : std::nullopt);
}

std::string AttributeRow::Gain() const {
    const int64_t gain = std::max<int64_t>(next - value, 0), maxGain = max ? std::max<int64_t>(nextMax - *max, 0) : 0;
    return gain + maxGain > 0 ? "+" + TextOf(*this, gain, max ? std::optional(maxGain) : std::nullopt) : "";
}

int AttributeRow::CompareWith(const std::vector<AttributeRow>& others) const {
    const auto other = std::ranges::find_if(
        others, [this](const AttributeRow& row) { return row.type == type && row.isRate == isRate; });
    if (other == others.end()) return 0;
    const auto sign = [](int64_t own, int64_t its) { return own > its ? 1 : own < its ? -1 : 0; };
    if (isRate) return sign(value / 100, other->value / 100);
    if (!max || !other->max) return sign(value, other->value);
    // Compares two ranges of attack by their sums, then by their greatest values.
    const int bySum = sign(value + *max, other->value + *other->max);
    return bySum ? bySum : sign(*max, *other->max);
}

std::vector<AttributeRow> AttributeRows(const std::vector<std::pair<int, int64_t>>& attributes) {
    std::vector<AttributeRow> rows;
    for (const auto& [type, value] : attributes) rows.push_back(AttributeRow::Of(type, value));
    return Joined(rows);
}

std::vector<AttributeRow> AttributeRows(const std::vector<std::pair<int, int64_t>>& now,
                                        const std::vector<std::pair<int, int64_t>>& next) {
    std::vector<AttributeRow> rows;
    const auto rowOf = [&rows](int type) -> AttributeRow& {
        const auto found = std::ranges::find(rows, type, &AttributeRow::type);
        return found != rows.end() ? *found : rows.emplace_back(type, 0, std::nullopt, 0, 0, KindOf(type).isPercent);
    };
    for (const auto& [type, value] : now) rowOf(type).value = value;
    for (const auto& [type, value] : next) rowOf(type).next = value;
    return Joined(rows);
}

std::vector<AttributeRow> AttributeRows(const std::vector<std::shared_ptr<Msg::EquipAttr>>& attributes) {
    std::vector<AttributeRow> rows;
    for (const auto& attribute : attributes)
        rows.push_back({.type = attribute->Id,
                        .value = attribute->Value,
                        .next = attribute->NextValue,
                        .isRate = attribute->Tag == 1});
    return Joined(rows);
}

}  // namespace VurHotfixRunTime
