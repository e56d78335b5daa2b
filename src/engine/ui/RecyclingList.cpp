#include "engine/ui/RecyclingList.h"

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/Time.h"
#include "engine/templates/Template.h"
#include "engine/ui/Layout.h"

namespace engine {

// Marks a list whose template says columns="0": as many cells stand side by side as there is room for.
struct FittingColumns final : Copied<FittingColumns, Component> {};

// ---- Lines of cells

float RecyclingList::Lines::Length(int line) const {
    const auto at = static_cast<size_t>(line);
    return static_cast<float>(mBegin[at + 1] - mBegin[at]);
}

int RecyclingList::Lines::At(float place) const {
    const auto after = std::upper_bound(mBegin.begin(), mBegin.end() - 1, static_cast<double>(place));
    return std::max(static_cast<int>(after - mBegin.begin()) - 1, 0);
}

void RecyclingList::Lines::Resize(int lines) {
    mBegin.reserve(static_cast<size_t>(lines) + 1);
    while (Count() < lines) mBegin.push_back(mBegin.back() + mUsual);
    mBegin.resize(static_cast<size_t>(lines) + 1);
}

void RecyclingList::Lines::SetUsual(float length) {
    mUsual = static_cast<double>(length);
    const int lines = Count();
    mBegin.resize(1);
    Resize(lines);
}

void RecyclingList::Lines::SetLength(int line, float length) {
    const double change = static_cast<double>(length - Length(line));
    for (auto at = static_cast<size_t>(line) + 1; at < mBegin.size(); ++at) mBegin[at] += change;
}

void RecyclingList::Lines::DropFirst(int lines) {
    mBegin.erase(mBegin.begin(), mBegin.begin() + lines);
    const double gone = mBegin.front();
    for (double& begin : mBegin) begin -= gone;
}

// ---- Places of the view and the cells

ScrollView* RecyclingList::View() const { return node()->Get<ScrollView>(); }
bool RecyclingList::Upright() const { return View()->vertical; }

float RecyclingList::Scrolled() const {
    const Vec2 place = View()->Content()->Rect()->AnchoredPosition();
    return Upright() ? place.y : -place.x;
}

void RecyclingList::ScrollTo(float place) {
    const float far = Along(View()->Content()->Rect()->Size()) - Room();
    const float change = std::clamp(place, 0.0f, std::max(far, 0.0f)) - Scrolled();
    View()->Shift(Upright() ? Vec2{0, change} : Vec2{-change, 0});
}

float RecyclingList::Room() const { return Along(View()->Viewport()->Rect()->Size()); }

Node* RecyclingList::CellAt(int index) const {
    const auto found = mRows.cells.find(index);
    return found == mRows.cells.end() ? nullptr : found->second;
}

// ---- Creating the list and its template

void RecyclingList::OnCreate() {
    auto* view = node()->GetOrAdd<ScrollView>();
    view->OnCreate();  // makes the content now: the node may create its ScrollView only after this list
    Node* content = view->Content();
    auto* rect = content->Rect();
    const Vec2 min = rect->AnchorMin(), max = rect->AnchorMax(), pivot = rect->Pivot();
    if (view->vertical) {
        rect->SetPivot({pivot.x, 1});
        rect->SetAnchors({min.x, 1}, {max.x, 1});
    } else {
        rect->SetPivot({0, pivot.y});
        rect->SetAnchors({0, min.y}, {0, max.y});
    }
    rect->SetAnchoredPosition(view->vertical ? Vec2{rect->AnchoredPosition().x, 0}
                                             : Vec2{0, rect->AnchoredPosition().y});
    view->onScroll.Add([this](Vec2) { Follow(); });
    if (auto* layout = content->Get<LayoutGroup>()) {  // switched off below: the list places its cells itself
        if (spacing == Vec2{}) spacing = layout->spacing;
        layout->SetEnabled(false);
    }
    mRows.count = samples;
    if (mTemplate)  // this list is a clone: its rows show another list's data
        while (content->Child(0)) content->Child(0)->Destroy();
    if (!content->Child(0)) return;
    Node* cell = content->Child(0);
    cell->SetActive(false);
    cell->SetParent(node(), false);
    mTemplate = cell;
}

void RecyclingList::SetTemplate(Node* cell) {
    HideAll();
    for (const Ref<Node>& spare : std::exchange(mRows.spare, {}))
        if (spare) spare->Destroy();
    mTemplate = cell;
    if (cell && cell->InScene()) cell->SetActive(false);
    mRows.lines.SetUsual(0);
    Follow();
}

// ---- What the list's owner calls

void RecyclingList::Fill(int count, int first) {
    samples = 0;
    mRows.count = std::max(count, 0);
    for (const auto& [index, cell] : mRows.cells) mRows.stale.insert(index);
    if (first != kKeep) mRows.first = first;
    Follow();
}

void RecyclingList::Reveal(int index) {
    mRows.wanted = index;
    Follow();
}

void RecyclingList::DropFirst(int rows) {
    const int lines = std::min(LineOf(rows), mRows.lines.Count());
    rows = std::clamp(rows, 0, mRows.count);
    mRows.count -= rows;
    while (!mRows.cells.empty() && mRows.cells.begin()->first < rows) Hide(mRows.cells.begin()->first);
    mRows.stale.clear();
    for (const auto& [index, cell] : std::exchange(mRows.cells, {})) {
        mRows.cells[index - rows] = cell;
        mRows.stale.insert(index - rows);
    }
    if (lines <= 0) return;
    const float gone = mRows.lines.Begin(lines);
    mRows.lines.DropFirst(lines);
    ScrollTo(Scrolled() - gone);
    FitContent();
}

void RecyclingList::ShowAgain(int index) {
    Node* cell = CellAt(index);
    if (!cell) return;
    Release(cell);
    FillCell(index, cell);
}

// ---- Showing and hiding cells

void RecyclingList::FillCell(int index, Node* cell) {
    mRows.shown = true;
    RunGuarded(node()->Name(), [&] {
        for (size_t at = 0; at < cell->Components().size(); ++at)
            if (auto* own = dynamic_cast<ListCell*>(cell->Components()[at].get())) own->ScrollCellIndex(index);
        onShow(cell, index);
    });
}

void RecyclingList::Release(Node* cell) {
    RunGuarded(node()->Name(), [&] {
        for (size_t at = 0; at < cell->Components().size(); ++at)
            if (auto* own = dynamic_cast<ListCell*>(cell->Components()[at].get())) own->ScrollCellReturn();
        onHide(cell);
    });
}

void RecyclingList::Show(int index) {
    Node* cell = nullptr;
    while (!cell && !mRows.spare.empty()) {
        cell = mRows.spare.back();
        mRows.spare.pop_back();
    }
    if (!cell) {
        cell = mTemplate->Clone(View()->Content());
        cell->SetLayer(View()->Content()->Layer(), true);
    }
    mRows.cells[index] = cell;
    Place(index, cell);
    cell->SetActive(true);
    FillCell(index, cell);
}

void RecyclingList::Hide(int index) {
    const auto found = mRows.cells.find(index);
    Node* cell = found->second;
    mRows.cells.erase(found);
    mRows.stale.erase(index);
    if (!cell) return;
    Release(cell);
    cell->SetActive(false);
    mRows.spare.emplace_back(cell);
}

void RecyclingList::HideAll() {
    while (!mRows.cells.empty()) Hide(mRows.cells.begin()->first);
}

// ---- Keeping the cells with the view

void RecyclingList::MeasureTemplate() {
    std::erase_if(mRows.cells, [](const auto& entry) { return !entry.second; });  // forgets cells that were destroyed
    mRows.usual = PreferredSize(mTemplate);
    if (node()->Get<FittingColumns>()) {
        const auto across = [this](Vec2 size) { return Upright() ? size.x : size.y; };
        const float room = across(View()->Content()->Rect()->Size()) - padding * 2 + across(spacing);
        const float cell = across(mRows.usual + spacing);
        columns = cell > 0 ? std::max(static_cast<int>(room / cell), 1) : 1;
    }
    const bool fewer = LineCount() < mRows.lines.Count();
    mRows.lines.Resize(LineCount());
    if (const float length = Along(mRows.usual) + Gap(); length != mRows.lines.Usual()) {
        mRows.lines.SetUsual(length);
        for (const auto& [index, cell] : mRows.cells)
            if (index < mRows.count) Place(index, cell);
    }
    FitContent();
    if (fewer) ScrollTo(Scrolled());  // the view must not stand past the new end
}

void RecyclingList::FitContent() {
    RectTransform& rect = *View()->Content()->Rect();
    const float length = mRows.count == 0 ? 0 : padding * 2 + mRows.lines.Begin(LineCount()) - Gap();
    const Vec2 delta = rect.SizeDelta();
    rect.SetSizeDelta(Upright() ? Vec2{delta.x, length} : Vec2{length, delta.y});
}

void RecyclingList::Place(int index, Node* cell) {
    const bool upright = Upright();
    const RectTransform& model = *mTemplate->Rect();
    const Vec2 around = View()->Content()->Rect()->Size();
    const Vec2 anchors = model.AnchorMax() - model.AnchorMin();
    const bool stretched = columns <= 1 && (upright ? anchors.x : anchors.y) > 0;
    const float length = mRows.lines.Length(LineOf(index)) - Gap();
    const float across = stretched ? (upright ? around.x : around.y) - padding * 2
                         : upright ? mRows.usual.x
                                   : mRows.usual.y;
    const float start = padding + mRows.lines.Begin(LineOf(index));
    const auto column = static_cast<float>(index % std::max(columns, 1));
    const float side = padding + column * (across + (upright ? spacing.x : spacing.y));
    const Vec2 size = upright ? Vec2{across, length} : Vec2{length, across};
    const Vec2 corner = upright ? Vec2{side, start} : Vec2{start, side};
    RectTransform& rect = *cell->Rect();
    if (rect.AnchorMin() != Vec2{0, 1} || rect.AnchorMax() != Vec2{0, 1}) rect.SetAnchors({0, 1}, {0, 1});
    rect.SetSizeDelta(size);
    rect.SetAnchoredPosition({corner.x + size.x * rect.Pivot().x, -corner.y - size.y * (1 - rect.Pivot().y)});
}

// Gives a line the length that its cell asks for; returns whether that changed it. When a line above the view changes,
// the view moves along, so that what is seen stays where it is.
bool RecyclingList::Measure(int index, Node* cell) {
    if (columns > 1) return false;
    const float before = mRows.lines.Length(index), length = Along(PreferredSize(cell)) + Gap();
    if (std::abs(length - before) < 0.01f) return false;
    const bool above = !mRows.first && padding + mRows.lines.Begin(index) < Scrolled();
    mRows.lines.SetLength(index, length);
    FitContent();
    if (above) View()->Shift(Upright() ? Vec2{0, length - before} : Vec2{before - length, 0});
    return true;
}

void RecyclingList::Follow() {
    mRows.again = mRows.busy;  // called while a cell is being shown: runs once more after that
    if (mRows.busy || !mTemplate || !View() || !View()->Content()) return;
    mRows.busy = true;
    constexpr int kRounds = 20;  // a cell that changes its length every time must not hold up the frame
    for (int round = 0; round < kRounds && !Gone(); ++round)
        if (!FollowOnce() && !std::exchange(mRows.again, false)) break;
    mRows.busy = mRows.again = false;
    if (Gone()) return;
    if (Room() > 0) mRows.first = mRows.wanted = std::nullopt;
    TellShownAtEnd();
}

void RecyclingList::GoToFirst() {
    View()->StopMoving();
    const int first = *mRows.first;
    ScrollTo(first >= mRows.count ? std::numeric_limits<float>::max()
             : first > 0          ? padding + mRows.lines.Begin(LineOf(first))
                                  : 0);
}

void RecyclingList::GoToWanted() {
    const int line = LineOf(*mRows.wanted);
    if (line < 0 || line >= mRows.lines.Count()) return;
    const float begin = padding + mRows.lines.Begin(line), end = begin + mRows.lines.Length(line);
    if (begin < Scrolled() || end > Scrolled() + Room()) View()->StopMoving();
    if (end > Scrolled() + Room()) ScrollTo(end - Room());
    if (begin < Scrolled()) ScrollTo(begin);
}

// Shows the rows that fit into the view. Returns true when rows or their lengths changed: then more rows may fit.
bool RecyclingList::FollowOnce() {
    MeasureTemplate();
    if (mRows.first) GoToFirst();
    if (mRows.wanted) GoToWanted();
    const float start = Scrolled() - padding, end = start + Room();
    const bool any = mRows.count > 0 && Room() > 0;
    const int width = std::max(columns, 1);
    const int first = any ? mRows.lines.At(start) * width : 0;
    const int last = any ? std::min((mRows.lines.At(end - 0.01f) + 1) * width, mRows.count) : 0;
    bool changed = false;
    std::vector<int> leaving;
    for (const auto& [index, cell] : mRows.cells)
        if (index < first || index >= last) leaving.push_back(index);
    for (const int index : leaving)
        if (mRows.cells.contains(index)) Hide(index);
    for (const int index : std::exchange(mRows.stale, {}))
        if (!Gone()) ShowAgain(index);
    for (int index = first; index < last && index < mRows.count && !Gone(); ++index) {
        if (CellAt(index)) continue;
        if (mRows.spare.empty() && !CountNewCell()) break;
        Show(index);
        changed = true;
    }
    if (Gone()) return false;
    for (const auto& [index, cell] : mRows.cells)
        if (index < mRows.count && Measure(index, cell)) changed = true;
    for (const auto& [index, cell] : mRows.cells)
        if (index < mRows.count) Place(index, cell);
    if (changed || !leaving.empty()) Sort();
    return changed;
}

// Counts one more new cell; returns false when this frame has made enough of them. A grid's cells have fixed places, so
// they need not all come at once.
bool RecyclingList::CountNewCell() {
    constexpr int kInAFrame = 12;
    if (columns <= 1) return true;
    if (std::exchange(mRows.frame, Time::FrameCount()) != Time::FrameCount()) mRows.made = 0;
    return ++mRows.made <= kInAFrame;
}

// Puts the cells' nodes into the order of their rows.
void RecyclingList::Sort() {
    int place = 0;
    for (const auto& [index, cell] : mRows.cells) {
        if (cell->SiblingIndex() != place) cell->SetSiblingIndex(place);
        ++place;
    }
}

void RecyclingList::TellShownAtEnd() {
    if (!std::exchange(mRows.shown, false) || !LastInView()) return;
    RunGuarded(node()->Name(), [this] { onShownAtEnd(); });
}

// ---- Registration for use in templates

static const TemplateReader::Register kList("RecyclingList", [](Node& node, auto& fields, auto&) {
    auto* list = node.Add<RecyclingList>();
    fields.Read("columns", list->columns);
    list->columns = std::min(list->columns, 1000);
    if (list->columns == 0) node.Add<FittingColumns>();
    fields.Read("spacing", list->spacing);
    fields.Read("padding", list->padding);
    fields.Read("count", list->samples);
    list->samples = std::clamp(list->samples, 0, 1000);
});

}  // namespace engine
