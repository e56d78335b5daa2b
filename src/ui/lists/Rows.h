#pragma once
#include "engine/ui/RecyclingList.h"
#include "ui/lists/UIGridTool.h"

namespace VurHotfixRunTime {

// Shows the rows of a list, each known by its entry's key: a few below one node, or a long list (a node with a
// <RecyclingList/>), of which only the rows in view exist. A tap on a row chooses it and shows its mark.
//
//   mMails.Use(Find("MailList"), Find("Mail"));                               // in AfterInit: the place, one row
//   mMails.OnSelect([this](int64_t mailId) { ShowMail(mailId); });
//
//   mMails.Fill(mails, &MailInfo::MailId, [this](engine::Node* row, const MailInfo& mail) {
//       SetText("Title", mail.Title, row);
//   });
//   mMails.SelectFirst();
//   // Does nothing while the row is out of view:
//   SetActive("New", false, mMails.Of(mailId));
//
// Rows are reused: the function must set all that may differ. A chosen entry stays chosen while it is listed.
class Rows {
public:
    static constexpr int64_t kNone = -1;
    Rows() = default;
    Rows(const Rows&) = delete;  // the rows hold a pointer to this object
    Rows& operator=(const Rows&) = delete;

    // Sets the rows' place, their template (else the place's first child) and the child that marks the chosen row.
    void Use(engine::Node* place, engine::Node* row = nullptr, std::string mark = "Select");
    void OnSelect(std::function<void(int64_t key)> chosen) { mChosen = std::move(chosen); }

    // Shows a row for each entry. `key`: a member or function that gives an entry's key; else its place is the key.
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
    // Returns the row that shows this entry now, or null.
    engine::Node* Of(int64_t key) const;

    // Chooses an entry as a tap on its row does. The list scrolls until the whole row is in view.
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
    engine::Ref<engine::RecyclingList> mList;  // a long list, used in place of the grid
    std::vector<int64_t> mKeys;
    ShowRow mShow;
    std::function<void(int64_t key)> mChosen;
    std::string mMark;
    int64_t mSelected = kNone;
};

}  // namespace VurHotfixRunTime
