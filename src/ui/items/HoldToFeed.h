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

// A button that feeds while it is held: at once, then five times a second, but never before the last portion was
// answered, or lost. Portions begin with one and grow by one every two seconds. A refusal is followed by a pause. In a
// list the finger may be about to scroll: there feeding begins once the finger has stayed for a moment, or when it
// lifts from the button.
//
//   mFeeding.Use(Find("LevelUpBtn"), [this](int portion) { return Feed(portion); });   // in AfterInit
//   mFeeding.Open();                                                                    // in AfterShow
//   // When the new experience has arrived from the server:
//   if (const int eaten = mFeeding.TakeEaten()) ...
class HoldToFeed final : public VurHotfixFramework::EventListener {
public:
    // Asks for up to `portion`, returns the amount asked for. 0: nothing was sent, and the player has to press again.
    using Feed = std::function<int(int portion)>;
    void Use(engine::Node* button, Feed feed);
    // Forgets a portion that was answered while the window was closed: nobody called TakeEaten then.
    void Open();
    // Returns the amount eaten since the last call, and lets the next portion go out.
    int TakeEaten();
    // Starts with a portion of one again, for another food.
    void BeginAnew() { mPortion = 1; }

private:
    static constexpr float kInterval = 0.2f, kGrows = 2;  // seconds between portions, and until they grow
    void Begin();
    void Press();
    void Step();
    void OnRefused(const RefusedEvent& event);

    Feed mFeed;
    Requests::Wait mWait;  // waits for the last portion's answer
    int mPortion = 1, mEaten = 0;
    float mHeld = 0;   // seconds since portions grew
    float mPause = 0;  // seconds before the next portion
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

// Shows foods to choose from, each with the experience that it gives. One food is chosen, a long press opens its tip,
// and the numbers follow what the player owns. The cells are made from the shared template FoodCell.
//
//   mFoods.Use(Find("ExpItems"));                                                       // in AfterInit
//   mFoods.Show(row.ItemExp.items, &PetBase::Item::itemId, &PetBase::Item::ExpNum);     // in AfterShow
//   if (const ExpItem* food = mFoods.Selected()) ...
class FoodRow final : public VurHotfixFramework::EventListener {
public:
    void Use(engine::Node* place, std::function<void()> chosen = {});
    // Shows the foods. Chooses the first food, unless one was chosen before.
    template <class List, class Id, class Exp>
    void Show(const List& foods, Id id, Exp exp) {
        std::vector<Food> all;
        for (const auto& food : foods) all.push_back({std::invoke(id, food), std::invoke(exp, food)});
        ShowAll(all);
    }
    void Stop() { StopListening(); }  // called when the window closes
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
    std::map<int, std::unique_ptr<ExpItem>> mFoods;  // by item id
};

}  // namespace VurHotfixRunTime
