#include "engine/ui/RecyclingList.h"

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Template.h"

namespace engine {

// ---- Lengths

void RecyclingList::Lengths::Reset(int lines, float usual) {
    mUsual = usual;
    mOwn.assign(static_cast<size_t>(lines), 0);
    mSums.assign(static_cast<size_t>(lines) + 1, 0);
}

void RecyclingList::Lengths::Resize(int lines) {
    const std::vector<float> own = std::exchange(mOwn, {});
    Reset(lines, mUsual);
    for (int line = 0; line < std::min(lines, static_cast<int>(own.size())); ++line)
        if (const float more = own[static_cast<size_t>(line)]; more != 0) Set(line, mUsual + more);
}

void RecyclingList::Lengths::Set(int line, float length) {
    float& own = mOwn[static_cast<size_t>(line)];
    const float change = length - mUsual - own;
    own += change;
    for (size_t at = static_cast<size_t>(line) + 1; at < mSums.size(); at += at & (~at + 1)) mSums[at] += change;
}

float RecyclingList::Lengths::Before(int line) const {
    float sum = mUsual * static_cast<float>(line);
    for (size_t at = static_cast<size_t>(line); at > 0; at &= at - 1) sum += mSums[at];
    return sum;
}

// The line that covers a place, the nearest one for places outside.
int RecyclingList::Lengths::At(float place) const {
    int low = 0, high = Lines();
    while (high - low > 1) {
        const int middle = (low + high) / 2;
        (Before(middle) <= place ? low : high) = middle;
    }
    return low;
}

// ---- Where things are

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
    const auto found = mCells.find(index);
    return found == mCells.end() ? nullptr : found->second;
}

// ---- Life

void RecyclingList::OnCreate() {
    auto* view = node()->GetOrAdd<ScrollView>();
    view->OnCreate();  // whichever of the two stands first in the template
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
    if (auto* layout = content->Get<LayoutGroup>()) {  // the list places its cells itself
        if (spacing == Vec2{}) spacing = layout->spacing;
        layout->SetEnabled(false);
    }
    if (mTemplate || !content->Child(0)) return;
    Node* cell = content->Child(0);
    cell->SetActive(false);
    cell->SetParent(node(), false);
    mTemplate = cell;
}

// A clone starts empty: its rows' nodes are spare ones, and whoever made it tells it anew what to show.
void RecyclingList::Rebind(const Twin& twin) {
    for (const auto& [index, cell] : mCells) mSpare.emplace_back(cell);
    for (Ref<Node>& cell : mSpare) {
        cell = twin(cell);
        if (cell) cell->SetActive(false);
    }
    mTemplate = twin(mTemplate);
    if (!mCells.empty()) mCount = 0;
    mCells.clear();
    mLengths = {};
    mStale.clear();
    mBusy = false;
    onShow = nullptr;
    onHide = nullptr;
    onShownAtEnd = nullptr;
}

void RecyclingList::SetTemplate(Node* cell) {
    HideAll();
    for (const Ref<Node>& spare : std::exchange(mSpare, {}))
        if (spare) spare->Destroy();
    mTemplate = cell;
    if (cell && cell->InScene()) cell->SetActive(false);
    mLengths = {};
    Follow();
}

void RecyclingList::LateUpdate() {
    for (const int index : std::exchange(mStale, {})) ShowAgain(index);
    Follow();
}

// ---- What the owner asks for

void RecyclingList::SetCount(int count) {
    count = std::max(count, 0);
    if (count == mCount) return;
    const bool fewer = count < mCount;
    mCount = count;
    while (!mCells.empty() && mCells.rbegin()->first >= count) Hide(mCells.rbegin()->first);
    for (const auto& [index, cell] : mCells) mStale.insert(index);
    if (!mTemplate) return;
    MeasureTemplate();
    if (fewer) ScrollTo(Scrolled());  // not past the new end
    Follow();
}

void RecyclingList::Refill(int first) {
    HideAll();
    if (!mTemplate) return;
    View()->StopMoving();
    MeasureTemplate();
    ScrollTo(first > 0 && mCount > 0 ? padding + mLengths.Before(LineOf(std::min(first, mCount - 1))) : 0);
    Follow();
}

void RecyclingList::RefillFromEnd() {
    HideAll();
    if (!mTemplate) return;
    View()->StopMoving();
    mFromEnd = true;
    Follow();
}

void RecyclingList::Refresh() {
    mStale.clear();
    std::vector<int> shown;
    for (const auto& [index, cell] : mCells) shown.push_back(index);
    for (const int index : shown) ShowAgain(index);
    Follow();
}

void RecyclingList::ShowAgain(int index) {
    Node* cell = CellAt(index);
    if (!cell || Gone()) return;
    Release(cell);
    Tell(index, cell);
}

void RecyclingList::Clear() {
    HideAll();
    SetCount(0);
}

// ---- Cells

void RecyclingList::Tell(int index, Node* cell) {
    mShown = true;
    Guarded(node()->Name(), [&] {
        for (size_t at = 0; at < cell->Components().size(); ++at)
            if (auto* own = dynamic_cast<ListCell*>(cell->Components()[at].get())) own->ScrollCellIndex(index);
        if (onShow) onShow(cell, index);
    });
}

void RecyclingList::Release(Node* cell) {
    Guarded(node()->Name(), [&] {
        for (size_t at = 0; at < cell->Components().size(); ++at)
            if (auto* own = dynamic_cast<ListCell*>(cell->Components()[at].get())) own->ScrollCellReturn();
        if (onHide) onHide(cell);
    });
}

void RecyclingList::Show(int index) {
    Node* cell = nullptr;
    while (!cell && !mSpare.empty()) {
        cell = mSpare.back();
        mSpare.pop_back();
    }
    if (!cell) {
        cell = mTemplate->Clone(View()->Content());
        cell->SetLayer(View()->Content()->Layer(), true);
    }
    mCells[index] = cell;
    Place(index, cell);
    cell->SetActive(true);
    Tell(index, cell);
}

void RecyclingList::Hide(int index) {
    const auto found = mCells.find(index);
    Node* cell = found->second;
    mCells.erase(found);
    mStale.erase(index);
    if (!cell) return;
    Release(cell);
    cell->SetActive(false);
    mSpare.emplace_back(cell);
}

void RecyclingList::HideAll() {
    while (!mCells.empty()) Hide(mCells.begin()->first);
}

// ---- Keeping the cells with the view

void RecyclingList::MeasureTemplate() {
    std::erase_if(mCells, [](const auto& entry) { return !entry.second; });  // somebody destroyed them
    mUsual = PreferredSize(mTemplate);
    const float length = Along(mUsual) + Gap();
    if (length != mLengths.Usual()) {
        mLengths.Reset(LineCount(), length);
        for (const auto& [index, cell] : mCells)
            if (index < mCount) Place(index, cell);
    } else if (mLengths.Lines() != LineCount()) {
        mLengths.Resize(LineCount());
    }
    FitContent();
}

void RecyclingList::FitContent() {
    RectTransform& rect = *View()->Content()->Rect();
    const float length = mCount == 0 ? 0 : padding * 2 + mLengths.Before(LineCount()) - Gap();
    const Vec2 delta = rect.SizeDelta();
    rect.SetSizeDelta(Upright() ? Vec2{delta.x, length} : Vec2{length, delta.y});
}

void RecyclingList::Place(int index, Node* cell) {
    const bool upright = Upright();
    const RectTransform& model = *mTemplate->Rect();
    const Vec2 around = View()->Content()->Rect()->Size();
    const Vec2 anchors = model.AnchorMax() - model.AnchorMin();
    const bool stretched = columns <= 1 && (upright ? anchors.x : anchors.y) > 0;
    const float length = mLengths.Of(LineOf(index)) - Gap();
    const float across = stretched ? (upright ? around.x : around.y) - padding * 2 : upright ? mUsual.x : mUsual.y;
    const float start = padding + mLengths.Before(LineOf(index));
    const auto column = static_cast<float>(index % std::max(columns, 1));
    const float side = padding + column * (across + (upright ? spacing.x : spacing.y));
    const Vec2 size = upright ? Vec2{across, length} : Vec2{length, across};
    const Vec2 corner = upright ? Vec2{side, start} : Vec2{start, side};
    RectTransform& rect = *cell->Rect();
    if (rect.AnchorMin() != Vec2{0, 1} || rect.AnchorMax() != Vec2{0, 1}) rect.SetAnchors({0, 1}, {0, 1});
    rect.SetSizeDelta(size);
    rect.SetAnchoredPosition({corner.x + size.x * rect.Pivot().x, -corner.y - size.y * (1 - rect.Pivot().y)});
}

// True when the cell asks for another length than its line had. Lines that begin above the view push it along, so that
// what is seen below them stays where it is.
bool RecyclingList::Measure(int index, Node* cell) {
    if (columns > 1) return false;
    const float before = mLengths.Of(index), length = Along(PreferredSize(cell)) + Gap();
    if (std::abs(length - before) < 0.01f) return false;
    const bool above = !mFromEnd && padding + mLengths.Before(index) < Scrolled();
    mLengths.Set(index, length);
    FitContent();
    if (above) View()->Shift(Upright() ? Vec2{0, length - before} : Vec2{before - length, 0});
    return true;
}

void RecyclingList::Follow() {
    mAgain = mBusy;  // asked for by a cell being shown: once more when that is done
    if (mBusy || !mTemplate || !View() || !View()->Content()) return;
    mBusy = true;
    constexpr int kRounds = 20;  // a cell that changes its length every time must not hold up the frame
    for (int round = 0; round < kRounds && !Gone(); ++round)
        if (!FollowOnce() && !std::exchange(mAgain, false)) break;
    mBusy = mAgain = false;
    if (Gone()) return;
    if (Room() > 0) mFromEnd = false;
    Told();
}

// True when the rows in view changed, so that others may fit now.
bool RecyclingList::FollowOnce() {
    MeasureTemplate();
    if (mFromEnd) ScrollTo(std::numeric_limits<float>::max());
    const float start = Scrolled() - padding, end = start + Room();
    const bool any = mCount > 0 && Room() > 0;
    const int width = std::max(columns, 1);
    const int first = any ? mLengths.At(start) * width : 0;
    const int last = any ? std::min((mLengths.At(end - 0.01f) + 1) * width, mCount) : 0;
    bool changed = false;
    std::vector<int> leaving;
    for (const auto& [index, cell] : mCells)
        if (index < first || index >= last) leaving.push_back(index);
    for (const int index : leaving)
        if (mCells.contains(index)) Hide(index);
    for (int index = first; index < last && index < mCount && !Gone(); ++index) {
        if (CellAt(index)) continue;
        Show(index);
        changed = true;
    }
    if (Gone()) return false;
    for (const auto& [index, cell] : mCells)
        if (index < mCount && Measure(index, cell)) changed = true;
    for (const auto& [index, cell] : mCells)
        if (index < mCount) Place(index, cell);
    if (changed || !leaving.empty()) Sort();
    return changed;
}

// The cells' nodes stand in the order of their rows.
void RecyclingList::Sort() {
    int place = 0;
    for (const auto& [index, cell] : mCells) {
        if (cell->SiblingIndex() != place) cell->SetSiblingIndex(place);
        ++place;
    }
}

void RecyclingList::Told() {
    if (!std::exchange(mShown, false) || !onShownAtEnd || !LastInView()) return;
    Guarded(node()->Name(), [this] { onShownAtEnd(); });
}

// ---- In templates

static const TemplateReader::Register kList("RecyclingList", [](Node& node, auto& fields, auto&) {
    auto* list = node.Add<RecyclingList>();
    fields.Read("columns", list->columns);
    fields.Read("spacing", list->spacing);
    fields.Read("padding", list->padding);
    int count = 0;  // rows to look at until somebody says how many there are
    fields.Read("count", count);
    list->SetCount(count);
});

}  // namespace engine
