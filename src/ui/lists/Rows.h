#pragma once
#include "engine/ui/RecyclingList.h"
#include "ui/lists/UIGridTool.h"

namespace VurHotfixRunTime {

// The rows of a list, each known by its entry's key: a few below one node, or a long list (a node with a
// <RecyclingList/>), of which only the rows in view exist. One of them may be chosen: a tap does it and shows its mark.
//
//   mMails.Use(Find("MailList"), Find("Mail"));                               // in AfterInit: the place, one row
//   mMails.OnSelect([this](int64_t mailId) { ShowMail(mailId); });
//
//   mMails.Fill(mails, &MailInfo::MailId, [this](engine::Node* row, const MailInfo& mail) {
//       SetText("Title", mail.Title, row);
//   });
//   mMails.SelectFirst();
//   SetActive("New", false, mMails.Of(mailId));                               // nothing happens while it is out of
//   view
//
// Rows are shown again and again: the function sets all that may differ. What is chosen stays so while it is listed.
class Rows {
public:
    static constexpr int64_t kNone = -1;
    Rows() = default;
    Rows(const Rows&) = delete;  // its rows call it
    Rows& operator=(const Rows&) = delete;

    // Without a row given, the place's first child is one. The mark is a child of the row.
    void Use(engine::Node* place, engine::Node* row = nullptr, std::string mark = "Select");
    void OnSelect(std::function<void(int64_t key)> chosen) { mChosen = std::move(chosen); }

    // Entries may be pointers. The key is a member or a function of them; without one it is the entry's place.
    template <class List, class Key, class Show>
    void Fill(const List& entries, Key key, Show show) {
        std::vector<int64_t> keys;
        for (const auto& entry : entries) keys.push_back(static_cast<int64_t>(std::invoke(key, Entry(entry))));
        FillKeys(std::move(keys), [kept = std::vector(std::begin(entries), std::end(entries)), show = std::move(show)](
                                      engine::Node* row, size_t index) { show(row, Entry(kept[index])); });
    }
    template <class List, class Show>
    void Fill(const List& entries, Show show) {
        Fill(
            entries, [place = int64_t{0}](const auto&) mutable { return place++; }, std::move(show));
    }
    void Clear() { FillKeys({}, {}); }

    int Count() const { return static_cast<int>(mKeys.size()); }
    // The row that shows this entry now, if any does.
    engine::Node* Of(int64_t key) const;

    // As a tap on the row does. A long list scrolls until the row is seen whole.
    void Select(int64_t key);
    void SelectFirst() {
        if (!mKeys.empty()) Select(mKeys.front());
    }
    void Deselect() { Mark(kNone); }
    int64_t Selected() const { return mSelected; }

private:
    using ShowRow = std::function<void(engine::Node* row, size_t index)>;
    template <class E>
    static const auto& Entry(const E& entry) {
        if constexpr (requires { *entry; })
            return *entry;
        else
            return entry;
    }
    void FillKeys(std::vector<int64_t> keys, ShowRow show);
    void Show(engine::Node* row, int index);
    void Mark(int64_t key);

    UIGridTool mGrid;
    engine::Ref<engine::RecyclingList> mList;  // in place of the grid
    std::vector<int64_t> mKeys;
    ShowRow mShow;
    std::function<void(int64_t key)> mChosen;
    std::string mMark;
    int64_t mSelected = kNone;
};

}  // namespace VurHotfixRunTime
