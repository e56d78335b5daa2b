#pragma once
#include "rules/EquipRow.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/tips/TipsHelper.h"

namespace Msg {
struct EquipData;
}

namespace VurHotfixRunTime {

// Returns the names and ranges of a piece's basic attributes, "9-10~11-13": the worst and the best that it can get.
std::vector<std::pair<std::string, std::string>> AttributeRanges(const EquipRow& row);

// Shows all that there is to know of one piece of equipment, in a node made from the shared template EquipPanel.
//
//   mPiece.Use(Find("Equip"));                                       // in AfterInit
//   mPiece.Show(item, OpenBuildingType::Bag, worn);                  // marks what is better or worse than the worn one
//   mPiece.SetButton("SellBtn", [this] { Sell(); });                 // without an action there is no button
class EquipTips : public IconOwner {
public:
    using Item = std::shared_ptr<ItemData>;

    void Use(engine::Node* panel);
    // Shows the piece, or hides the panel without one. A piece that nobody owns yet shows its attributes' ranges.
    void Show(const Item& piece, OpenBuildingType place, const Item& other = {});
    void SetButton(std::string_view name, std::function<void()> action);
    void OnLock(std::function<void()> handle);

    const std::vector<int32_t>& SuitID() const;  // the suits that the piece belongs to

private:
    void ShowHead();
    void ShowFacts();
    void ShowBase(const Item& other);
    void ShowExtra();
    void ShowSpecial();
    void ShowGems();
    engine::Node* Part(std::string_view name) const { return mPanel ? mPanel->Find(name) : nullptr; }
    void SetText(std::string_view name, const std::string& text, engine::Node* below = nullptr) const;

    engine::Ref<engine::Node> mPanel;
    ItemBox mCell;
    Rows mBase, mExtra, mGems;
    Item mPiece;
    const Msg::EquipData* mData = nullptr;  // null while nobody owns the piece
    bool mHasLock = false;
};

// Shows the suit of a piece and what it gives, in a node made from the shared template SuitPanel.
class SuitTips {
public:
    using Slots = std::vector<std::shared_ptr<Msg::Slot>>;

    void Use(engine::Node* panel);
    // Shows, of several suits, the one for this class; 0 stands for the player's. Without a suit the panel is hidden.
    void Show(const std::vector<int32_t>& suits, const Slots& worn, int64_t unitId);

private:
    engine::Ref<engine::Node> mPanel;
    Rows mSteps;
};

}  // namespace VurHotfixRunTime
