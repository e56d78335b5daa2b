#include "ui/lists/Rows.h"

#include "engine/system/Input.h"
#include "engine/ui/ForgetPress.h"
#include "startup/basics/Utility.h"
#include "ui/framework/PointerListener.h"
#include "ui/lists/ShortList.h"

namespace VurHotfixRunTime {

void Rows::Use(engine::Node* place, engine::Node* row, std::string mark) {
    mKeys.clear();
    mSelected = kNone;
    mMark = std::move(mark);
    mList = place ? place->Get<engine::RecyclingList>() : nullptr;
    if (mList) {
        if (row) mList->SetTemplate(row);
        mList->onShow.Set([this](engine::Node* cell, int index) { Show(cell, index); });
        mList->Fill(0);  // hides the template, which is no entry's row
    } else if (place) {
        mGrid = UIGridTool(place, row);
        mGrid.GenerateElem(0);
    }
}

void Rows::FillKeys(std::vector<int64_t> keys, ShowRow show) {
    const bool isOther = std::ranges::find_first_of(keys, mKeys) == keys.end();  // true if no entry was listed before
    for (size_t index = 0; engine::Input::PointerHeld() && index < std::min(mKeys.size(), keys.size()); ++index)
        if (mKeys[index] != keys[index]) engine::ForgetPress(Of(mKeys[index]));
    mKeys = std::move(keys);
    mShow = std::move(show);
    if (!std::ranges::count(mKeys, mSelected)) mSelected = kNone;
    if (mList) return mList->Fill(Count(), isOther ? 0 : engine::RecyclingList::kKeep);
    mGrid.GenerateElem(Count());
    for (int index = 0; index < Count(); ++index) Show(mGrid.Get(index), index);
    if (const engine::Node* first = mGrid.Get(0)) ScrollIfTooLong(first->Parent(), isOther);
}

void Rows::Show(engine::Node* row, int index) {
    if (!row || index >= Count()) return;
    const int64_t key = mKeys[static_cast<size_t>(index)];
    if (mChosen) {
        if (!row->Get<engine::Graphic>()) row->Add<engine::TouchArea>();  // makes the whole row touchable
        PointerListener::SetClick(row, [this, key] { Select(key); });
    }
    Utility::GameObj::SetActive(row->Find(mMark), key == mSelected);
    mShow(row, static_cast<size_t>(index));
}

engine::Node* Rows::Of(int64_t key) const {
    const auto found = std::ranges::find(mKeys, key);
    if (found == mKeys.end()) return nullptr;
    const int index = static_cast<int>(found - mKeys.begin());
    return mList ? mList->CellAt(index) : mGrid.Get(index);
}

void Rows::Select(int64_t key) {
    Mark(key);
    const auto found = std::ranges::find(mKeys, key);
    if (mList && found != mKeys.end()) mList->Reveal(static_cast<int>(found - mKeys.begin()));
    if (!mList) Reveal(Of(key));
    if (mChosen) mChosen(key);
}

void Rows::Mark(int64_t key) {
    const int64_t before = std::exchange(mSelected, key);
    for (const int64_t changed : {before, key})
        if (engine::Node* row = Of(changed)) Utility::GameObj::SetActive(row->Find(mMark), changed == key);
}

}  // namespace VurHotfixRunTime
