#pragma once
#include "framework/commands/Requests.h"
#include "framework/events/EventListener.h"
#include "ui/lists/Rows.h"
#include "ui/pictures/IconOwner.h"

struct ItemBase;

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

// A button that feeds for as long as it is held: at once, then five times a second, but never before the last portion
// was answered, or lost. Portions begin with one and grow by one every two seconds. A refused one is followed by a
// pause. In a list the finger may be about to scroll: there it feeds once it has stayed, or lifts where it was set
// down.
//
//   mFeeding.Use(Find("LevelUpBtn"), [this](int portion) { return Feed(portion); });   // in AfterInit
//   mFeeding.Open();                                                                    // in AfterShow
//   if (const int eaten = mFeeding.Answered()) ...                                      // when the new numbers are
//   there
class HoldToFeed final : public VurHotfixFramework::EventListener {
public:
    // Sends a request for up to this much. 0: none went out, and the finger has to press anew; else how much it was.
    using Feed = std::function<int(int portion)>;
    void Use(engine::Node* button, Feed feed);
    // Forgets a portion that was answered while the window was closed, where nobody took the new numbers.
    void Open();
    // How much was eaten since the last time; the next portion may go.
    int Answered();
    // Another food: its first portion is one again.
    void BeginAnew() { mPortion = 1; }

private:
    static constexpr float kInterval = 0.2f, kGrows = 2;  // seconds
    void Begin();
    void Press();
    void Step();
    void OnRefused(const RefusedEvent& event);

    Feed mFeed;
    Requests::Wait mWait;  // for the last portion's answer
    int mPortion = 1, mEaten = 0;
    float mHeld = 0;   // seconds since portions grew
    float mPause = 0;  // seconds before the next one
    bool mHasEnded = false;
};

// An item that gives experience to a follower or a pet: how many the player owns, and whether it is selected.
class ExpItem : public IconOwner {
public:
    explicit ExpItem(engine::Node* itemGo);
    void RefreshData(int id, int exp);
    void RefreshNum();
    ExpItem& OnSelect(bool active);
    void Dispose();

    const ::ItemBase* mItemBase = nullptr;
    int64_t Num = 0;
    int ExpNum = 0;
    std::string mExpNumTips;
    engine::Ref<engine::Node> mItemGo;

private:
    engine::Ref<engine::Image> mIcon;
    engine::Ref<engine::Text> mNum_Text;
    engine::Ref<engine::Node> mSelect;
};

// The foods to choose from, each with the experience that it gives: one is chosen, a long press tells what it is, and
// the numbers follow what the player owns. Its cell is made from the shared template FoodCell.
//
//   mFoods.Use(Find("ExpItems"));                                                       // in AfterInit
//   mFoods.Show(row.ItemExp.items, &PetBase::Item::itemId, &PetBase::Item::ExpNum);     // in AfterShow
//   if (const ExpItem* food = mFoods.Selected()) ...
class FoodRow final : public VurHotfixFramework::EventListener {
public:
    void Use(engine::Node* place, std::function<void()> chosen = {});
    // The first one is chosen, unless one was.
    template <class List, class Id, class Exp>
    void Show(const List& foods, Id id, Exp exp) {
        std::vector<Food> all;
        for (const auto& food : foods) all.push_back({std::invoke(id, food), std::invoke(exp, food)});
        ShowAll(all);
    }
    void Stop() { StopListening(); }  // when the window closes
    void Select(int index);
    int SelectedIndex() const;  // -1: none
    const ExpItem* Selected() const { return Get(SelectedIndex()); }
    const ExpItem* Get(int index) const;

private:
    struct Food {
        int itemId, exp;
    };
    void ShowAll(const std::vector<Food>& foods);
    void RefreshNums();

    Rows mRows;
    std::vector<int> mIds;
    std::map<int, std::unique_ptr<ExpItem>> mFoods;  // by their items
};

}  // namespace VurHotfixRunTime
