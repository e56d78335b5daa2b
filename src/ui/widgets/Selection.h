#pragma once
#include "engine/Node.h"

namespace VurHotfixRunTime {

// One marked cell among many. It remembers what is selected, not where: cells of a recycling list keep the right look.
//
//   mSelection.Bind(cell, mail->Id);             // whenever a cell is filled
//   mSelection.Select(mail->Id);                 // moves the mark: the child "Select" of the cell that shows it
class Selection {
public:
    static constexpr int64_t kNone = -1;
    explicit Selection(std::string mark = "Select") : mMark(std::move(mark)) {}

    void Bind(engine::Node* cell, int64_t key);
    void Select(int64_t key);
    void Clear() { Select(kNone); }
    int64_t Selected() const { return mSelected; }
    bool IsSelected(int64_t key) const { return key == mSelected; }

private:
    void Show(engine::Node* cell, int64_t key) const;
    std::string mMark;
    int64_t mSelected = kNone;
    std::vector<std::pair<engine::Ref<engine::Node>, int64_t>> mCells;
};

}  // namespace VurHotfixRunTime
