#include "features/equipment/smithy/Ornaments.h"

#include "engine/ui/Graphic.h"
#include "rules/Rules.h"
#include "startup/basics/Utility.h"
#include "ui/lists/AttributeRows.h"

namespace VurHotfixRunTime {

namespace {

template <class Text>
void ShowLines(engine::Node* rows, size_t count, const Text& textOf) {
    for (size_t index = 0; rows && index < rows->ChildCount(); ++index) {
        engine::Node* row = rows->Child(index);
        row->SetActive(index < count);
        if (index >= count) continue;
        const auto [name, value] = textOf(index);
        if (auto* text = Utility::GameObj::Find<engine::Text>(row, "Name")) text->SetText(name);
        if (auto* text = Utility::GameObj::Find<engine::Text>(row, "Value")) text->SetText(value);
    }
}

}  // namespace

// Shows one attribute in each row; rates have tenths, because players compare rolled values.
void ShowOrnamentLines(engine::Node* rows, const std::vector<AttributeRow>& lines, bool isNext) {
    ShowLines(rows, lines.size(), [&](size_t index) {
        const AttributeRow& line = lines[index];
        const std::string value = line.isRate ? Rules::PercentWithTenths(isNext ? line.next : line.value)
                                  : isNext    ? line.Next()
                                              : line.Value();
        return std::pair(line.Name(), value);
    });
}

void ShowUnknownLines(engine::Node* rows, size_t count) {
    ShowLines(rows, count, [](size_t) { return std::pair("???", ""); });
}

}  // namespace VurHotfixRunTime
