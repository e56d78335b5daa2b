#include "engine/ui/Layout.h"

#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/templates/Template.h"
#include "engine/ui/Graphic.h"

namespace engine {

namespace {

LayoutGroup* GroupOf(const Node* node) {
    auto* group = node ? node->Get<LayoutGroup>() : nullptr;
    return group && group->Enabled() ? group : nullptr;
}

// Returns the size of the node's rectangle, or that of its children or text where it is fitted to those.
Vec2 FittedSize(const Node* node) {
    Vec2 size = node->Rect()->Size();
    if (const LayoutGroup* group = GroupOf(node); group && (group->fitWidth || group->fitHeight)) {
        const Vec2 needed = group->Needed();
        if (group->fitWidth) size.x = needed.x;
        if (group->fitHeight) size.y = needed.y;
    }
    const auto* fit = node->Get<FitText>();
    const auto* text = fit && fit->Enabled() ? node->Get<Text>() : nullptr;
    if (!text) return size;
    if (fit->width) size.x = text->PreferredSize().x;
    if (fit->width && fit->maxWidth > 0) size.x = std::min(size.x, fit->maxWidth);
    if (fit->height) size.y = text->PreferredHeight(size.x);
    return size;
}

}  // namespace

// Keeps the nodes to be arranged, and all layout elements. Looks in every frame which elements have changed: tweens
// change them without a call.
class LayoutKeeper {
public:
    static LayoutKeeper& Now() {
        static LayoutKeeper& keeper = *new LayoutKeeper;
        return keeper;
    }

    void Mark(Node* node) {
        if (node && (mDirty.empty() || mDirty.back().get() != node)) mDirty.emplace_back(node);
    }

    void Watch(LayoutElement* element) {
        element->mKnown = element->Wishes();
        if (!std::exchange(element->mListed, true)) mElements.emplace_back(element);
    }

    void Step() {
        std::erase_if(mElements, [this](const Ref<LayoutElement>& element) {
            if (!element) return true;
            if (element->mKnown != element->Wishes()) Mark(element->node());
            element->mKnown = element->Wishes();
            return false;
        });
        constexpr int kRounds = 4;  // at most, in a frame: arranging may show new rows, which then need arranging, too
        for (int round = 0; round < kRounds && !mDirty.empty(); ++round) {
            std::vector<Ref<Node>> tops;
            std::unordered_set<Node*> known;
            for (const Ref<Node>& node : std::exchange(mDirty, {})) {
                Node* top = node ? TopOf(node) : nullptr;
                if (top && top->ActiveInHierarchy() && known.insert(top).second) tops.emplace_back(top);
            }
            for (const Ref<Node>& top : tops)
                if (top) RebuildLayout(top);
        }
    }

    void Rebuild(Node* node) {
        const bool before = std::exchange(mChanged, false);
        constexpr int kPasses = 5;  // the first pass sets widths, later ones the heights of texts that wrap
        ++mArranging;
        RunGuarded(node->Name(), [this, node] {
            for (int pass = 0; pass < kPasses; ++pass) {
                Visit(node, true);
                if (!std::exchange(mChanged, false)) break;
            }
        });
        --mArranging;
        mChanged = before;
    }

    bool Arranging() const { return mArranging > 0; }

    void Resize(Node* node, Vec2 size) {
        const Vec2 now = node->Rect()->Size();
        if (std::abs(now.x - size.x) < 0.01f && std::abs(now.y - size.y) < 0.01f) return;
        node->Rect()->SetSize(size);
        mChanged = true;
    }

    // Sets a child's size and place. The corner counts to the right and down from the parent's upper left corner.
    void Place(Node* child, Vec2 corner, Vec2 size) {
        RectTransform& rect = *child->Rect();
        if (rect.AnchorMin() != Vec2{0, 1} || rect.AnchorMax() != Vec2{0, 1}) {
            rect.SetAnchors({0, 1}, {0, 1});
            rect.SetSizeDelta(size);
            mChanged = true;
        }
        Resize(child, size);
        rect.SetAnchoredPosition({corner.x + size.x * rect.Pivot().x, -corner.y - size.y * (1 - rect.Pivot().y)});
    }

private:
    static Node* TopOf(Node* node) {
        while (GroupOf(node->Parent())) node = node->Parent();
        return node;
    }

    void Visit(Node* node, bool fits) {
        if (fits && node->Rect()) Resize(node, FittedSize(node));
        LayoutGroup* group = GroupOf(node);
        if (group && node->Rect()) group->Arrange();
        for (size_t index = 0; index < node->ChildCount(); ++index)
            if (Node* child = node->Child(index); child->ActiveSelf()) Visit(child, !group);
    }

    std::vector<Ref<Node>> mDirty;
    std::vector<Ref<LayoutElement>> mElements;
    int mArranging = 0;
    bool mChanged = false;
};

namespace {
const int sArranging = FrameLoop::Arranging().Add([] { LayoutKeeper::Now().Step(); });
}  // namespace

void RebuildLayout(Node* node) {
    if (node) LayoutKeeper::Now().Rebuild(node);
}

void LayoutChanged(Node* node) {
    if (node && node->InScene()) LayoutKeeper::Now().Mark(node);
}

Vec2 PreferredSize(const Node* node) {
    if (!node || !node->Rect()) return {};
    Vec2 size = FittedSize(node);
    if (const auto* element = node->Get<LayoutElement>(); element && element->Enabled()) {
        if (element->preferredSize.x > 0) size.x = element->preferredSize.x;
        if (element->preferredSize.y > 0) size.y = element->preferredSize.y;
    }
    return size;
}

// ---- Layout components

void LayoutElement::OnEnable() {
    LayoutKeeper::Now().Watch(this);
    LayoutChanged(node());
}

void FitText::OnEnable() { LayoutChanged(node()); }

void LayoutGroup::MarkDirty() { LayoutChanged(node()); }

void LayoutGroup::OnRectChanged() {
    if (!LayoutKeeper::Now().Arranging()) MarkDirty();  // a running layout reaches this group anyway
}

std::vector<Node*> LayoutGroup::Placed() const {
    std::vector<Node*> placed;
    for (const auto& child : node()->Children()) {
        if (!child->ActiveSelf() || !child->Rect()) continue;
        const auto* element = child->Get<LayoutElement>();
        if (!element || !element->Enabled() || !element->ignore) placed.push_back(child.get());
    }
    return placed;
}

Vec2 LayoutGroup::Room() const { return node()->Rect()->Size() - Padded({}); }

Vec2 LayoutGroup::LineNeeds(bool upright) const {
    Vec2 needs;
    const std::vector<Node*> placed = Placed();
    for (const Node* child : placed) {
        const Vec2 size = PreferredSize(child);
        needs = upright ? Vec2{std::max(needs.x, size.x), needs.y + size.y}
                        : Vec2{needs.x + size.x, std::max(needs.y, size.y)};
    }
    const float gaps = placed.empty() ? 0 : static_cast<float>(placed.size() - 1);
    return Padded(needs + (upright ? Vec2{0, spacing.y * gaps} : Vec2{spacing.x * gaps, 0}));
}

void LayoutGroup::ArrangeLine(bool upright, bool stretch) {
    const Vec2 room = Room(), spare = room + Padded({}) - LineNeeds(upright);
    const float leftover = upright ? spare.y : spare.x;
    const std::vector<Node*> placed = Placed();
    const auto share = [](const Node* child) {
        const auto* element = child->Get<LayoutElement>();
        return element && element->Enabled() ? std::max(element->flexible, 0.0f) : 0;
    };
    float shares = 0;
    for (const Node* child : placed) shares += share(child);
    const float unit = shares > 0 && leftover > 0 ? leftover / shares : 0;
    const float start = unit > 0 ? 0 : leftover * (upright ? 1 - align.y : align.x);
    Vec2 corner = upright ? Vec2{left, top + start} : Vec2{left + start, top};
    for (Node* child : placed) {
        Vec2 size = PreferredSize(child);
        (upright ? size.y : size.x) += unit * share(child);
        if (stretch) (upright ? size.x : size.y) = upright ? room.x : room.y;
        const Vec2 side = upright ? Vec2{(room.x - size.x) * align.x, 0} : Vec2{0, (room.y - size.y) * (1 - align.y)};
        LayoutKeeper::Now().Place(child, corner + side, size);
        corner += upright ? Vec2{0, size.y + spacing.y} : Vec2{size.x + spacing.x, 0};
    }
}

int GridLayout::Columns(int cells) const {
    if (columns > 0) return columns;
    if (fitWidth) return std::max(cells, 1);
    return std::max(static_cast<int>((Room().x + spacing.x + 0.01f) / std::max(cellSize.x + spacing.x, 1.0f)), 1);
}

Vec2 GridLayout::Needed() const {
    const int cells = static_cast<int>(Placed().size()), wide = Columns(cells);
    if (cells == 0) return Padded({});
    const Vec2 count{static_cast<float>(std::min(cells, wide)), static_cast<float>((cells + wide - 1) / wide)};
    return Padded(cellSize * count + spacing * (count - Vec2{1, 1}));
}

// Places the cells. A last line with fewer cells begins where the other lines do, or ends there if aligned right.
void GridLayout::Arrange() {
    const std::vector<Node*> placed = Placed();
    const int cells = static_cast<int>(placed.size()), wide = Columns(cells), last = cells / wide;
    const int missing = align.x == 1 && last > 0 ? wide - cells % wide : 0;
    const Vec2 spare = node()->Rect()->Size() - Needed();
    const Vec2 start{left + spare.x * align.x, top + spare.y * (1 - align.y)};
    for (size_t index = 0; index < placed.size(); ++index) {
        const int line = static_cast<int>(index) / wide;
        const Vec2 cell{static_cast<float>(static_cast<int>(index) % wide + (line == last ? missing : 0)),
                        static_cast<float>(line)};
        LayoutKeeper::Now().Place(placed[index], start + cell * (cellSize + spacing), cellSize);
    }
}

// ---- Registration for use in templates

namespace {

// Reads padding="20", "x y" or "left top right bottom"; align="center", "right bottom"; fit="width height".
void ReadGroup(const TemplateReader::Fields& fields, LayoutGroup& group) {
    const std::vector<std::string_view> padding = SplitWords(fields("padding"));
    if (padding.size() == 4) {
        const std::array<float*, 4> sides{&group.left, &group.top, &group.right, &group.bottom};
        for (size_t side = 0; side < sides.size(); ++side)
            TemplateReader::Fields([&](auto) { return padding[side]; }).Read("padding", *sides[side]);
    } else {
        Vec2 around;
        fields.Read("padding", around);
        group.left = group.right = around.x;
        group.top = group.bottom = around.y;
    }
    fields.Read("spacing", group.spacing);
    for (const std::string_view word : SplitWords(fields("fit")))
        (word == "width" ? group.fitWidth : group.fitHeight) = true;
    const std::vector<std::string_view> words = SplitWords(fields("align"));
    if (words.size() == 1 && words[0] == "center") group.align = {0.5f, 0.5f};
    for (const std::string_view word : words) {
        if (word == "left")
            group.align.x = 0;
        else if (word == "center")
            group.align.x = 0.5f;
        else if (word == "right")
            group.align.x = 1;
        else if (word == "top")
            group.align.y = 1;
        else if (word == "middle")
            group.align.y = 0.5f;
        else if (word == "bottom")
            group.align.y = 0;
        else
            throw std::runtime_error("no way to align: " + std::string(word));
    }
}

}  // namespace

static const TemplateReader::Register kRow("RowLayout", [](Node& node, auto& fields, auto&) {
    auto* row = node.Add<RowLayout>();
    ReadGroup(fields, *row);
    fields.Read("stretchHeight", row->stretchHeight);
});

static const TemplateReader::Register kColumn("ColumnLayout", [](Node& node, auto& fields, auto&) {
    auto* column = node.Add<ColumnLayout>();
    ReadGroup(fields, *column);
    fields.Read("stretchWidth", column->stretchWidth);
});

static const TemplateReader::Register kGrid("GridLayout", [](Node& node, auto& fields, auto&) {
    auto* grid = node.Add<GridLayout>();
    ReadGroup(fields, *grid);
    fields.Read("cell", grid->cellSize);
    fields.Read("columns", grid->columns);
});

static const TemplateReader::Register kElement("LayoutElement", [](Node& node, auto& fields, auto&) {
    auto* element = node.Add<LayoutElement>();
    fields.Read("preferred", element->preferredSize);
    fields.Read("flexible", element->flexible);
    fields.Read("ignore", element->ignore);
});

static const TemplateReader::Register kFit("FitText", [](Node& node, auto& fields, auto&) {
    auto* fit = node.Add<FitText>();
    fields.Read("width", fit->width);
    fields.Read("height", fit->height);
    fields.Read("maxWidth", fit->maxWidth);
});

}  // namespace engine
