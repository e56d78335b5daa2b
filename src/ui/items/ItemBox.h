#pragma once
#include "engine/Node.h"
#include "framework/objects/ObjectPoolManager.h"
#include "ui/items/ItemData.h"
#include "ui/pictures/ImageLoader.h"

struct ItemBase;

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

// The marks that an item's cell can show: the children "Select", "Worn", "New", "Alert", "Effect" and "FoodBg".
enum class EItemMark { Picked, Worn, New, Dot, Effect, Dish };

// The cell that shows an item: icon, frame of its quality, count, marks. It fills a node made from the shared template
// ItemCell, or any other with children of the same names; those that are missing are skipped.
//
//   mRewards = ItemBoxes(Find("Rewards"), Find("ItemCell"));         // in AfterInit: a grid of them, see below
//   mRewards.Show(row->CommonItems.data);                            // in AfterShow
class ItemBox : public IPoolObject, public IconOwner {
public:
    virtual void InitElem(engine::Node* itemGo);
    // Shows an item. Marks equipment that needs a higher level than levelLimit; 0: than the player's level.
    void RefreshByData(const std::shared_ptr<VurHotfixRunTime::ItemData>& itemData, int levelLimit = 0);
    // Shows or hides a mark; a cell without it stays as it is.
    void Mark(EItemMark mark, bool shown);
    // Empties the cell: shows the frame "box" and nothing else.
    void Clear();
    void SetNumText(const std::string& text);
    void SetForgingText(const std::string& text);
    void SetLevelText(const std::string& text);

    void OnUnspawn() override;

    engine::Ref<engine::Node> ItemGo;
    std::shared_ptr<VurHotfixRunTime::ItemData> ItemData;
    engine::Ref<engine::Image> Icon, BG;
    engine::Ref<engine::Text> NameText, NumText, LevelText, TimeText, ForgingText;
    engine::Ref<engine::Node> Limit, Tatter, LockOn, Gem;

private:
    void ShowFrame();
    void ShowLimit(int levelLimit);
    void ShowGems();
    void ShowTreasure();
    void HideMarks();

    struct {
        std::string icon;
        std::shared_ptr<const Msg::Item> item;
        int count = 0;
    } mShown;  // what the cell shows now; ItemData may have changed since
};

// A grid of item cells: takes boxes and items from their pools, shows the right tip when one is touched, and gives all
// back with Clear or its own end.
class ItemBoxes {
public:
    using Item = std::shared_ptr<ItemData>;
    using ClickHandle = std::function<void(ItemBox& box, int index)>;

    ItemBoxes();
    // Makes a grid below a node. The cells' template is the first child unless `cell` names another node.
    explicit ItemBoxes(engine::Node* root, engine::Node* cell = nullptr);
    ItemBoxes(ItemBoxes&&) noexcept;
    ItemBoxes& operator=(ItemBoxes&&) noexcept;
    ~ItemBoxes();

    // Shows items, or anything with ItemID and Count, id and count, Id and Num, or a Msg::ItemData. Each has the box of
    // its place; the cell of an item that no row describes is hidden, but counts.
    template <class List>
    void Show(const List& entries, int levelLimit = 0) {
        std::vector<Item> items;
        for (const auto& entry : entries) items.push_back(ItemOf(entry));
        ShowItems(std::move(items), levelLimit);
    }
    // Shows the items that a row of RewardBase gives to everybody; nothing without such a row.
    void ShowReward(int rewardId);
    // Sets what a click on a cell does, in place of opening the item's tip.
    void OnClick(ClickHandle handle);
    int Count() const;
    ItemBox* Get(int index) const;
    void Clear();

private:
    template <class Entry>
    static Item ItemOf(const Entry& entry) {
        if constexpr (std::is_convertible_v<Entry, Item>) {
            return entry;
        } else {
            Item item = ItemData::Spawn();
            if constexpr (requires { entry.ItemID; })
                item->Init(entry.ItemID, entry.Count);
            else if constexpr (requires { entry.id; })
                item->Init(entry.id, static_cast<int>(entry.count));
            else if constexpr (requires { entry.Num; })
                item->Init(entry.Id, entry.Num);
            else
                item->Init(entry);
            return item;
        }
    }
    void ShowItems(std::vector<Item> items, int levelLimit);
    struct Cells;
    std::unique_ptr<Cells> mCells;
};

}  // namespace VurHotfixRunTime
