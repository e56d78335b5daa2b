#pragma once
#include "engine/Node.h"
#include "framework/Provided.h"
#include "framework/objects/ObjectPoolManager.h"
#include "ui/items/ItemData.h"
#include "ui/pictures/ImageLoader.h"

struct ItemBase;
struct SkinBase;

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

// What it asks of the features above (Provided.h).
namespace Features {
inline Provided<int()> PlayerLevel = OrPending("CharacterDataController::Level");
inline Provided<int()> PlayerClass = OrPending("CharacterDataController::UnitID");  // its unit
inline Provided<const ::SkinBase*()> PlayerSkin = OrPending("CharacterDataController::SkinBase");
inline Provided<bool()> IsTransfer = OrPending("CharacterDataController::IsTransfer");
inline Provided<int()> EquipLimitLv = OrPending("TransferController::mEquipLimitLv");
struct FollowerLook {
    const ::SkinBase* skin = nullptr;  // none: there is no such follower
    int level = 0;
    int rare = 0;
    int star = 0;
    bool isOwned = true;
};
inline Provided<FollowerLook(int64_t rid)> GetRetinueInfo = OrPending("RetinueController::GetRetinueInfo");
}  // namespace Features

// What else a cell can say of its item: the children "Select", "Worn", "New", "Alert" and "Effect".
enum class EItemMark { Picked, Worn, New, Dot, Effect };

// The cell that shows an item: icon, frame of its quality, count, marks. It fills a node made from the shared template
// ItemCell, or any other with children of the same names; those that are missing are skipped.
//
//   mRewards = ItemBoxes(Find("Rewards"), Find("ItemCell"));         // in AfterInit: a grid of them, see below
//   mRewards.Show(row->CommonItems.data);                            // in AfterShow
class ItemBox : public IPoolObject, public IconOwner {
public:
    virtual void InitElem(engine::Node* itemGo);
    // A level limit of 0 stands for the player's own level.
    void RefreshByData(const std::shared_ptr<VurHotfixRunTime::ItemData>& itemData, int levelLimit = 0);
    // Shows or hides a mark; a cell without it stays as it is.
    void Mark(EItemMark mark, bool shown);
    // An empty cell: frame "box" and nothing else.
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

    std::string mShownIcon;
};

// A grid of item cells: takes boxes and items from their pools, shows the right tip when one is touched, and gives all
// back with Clear or its own end.
class ItemBoxes {
public:
    using Item = std::shared_ptr<ItemData>;
    using ClickHandle = std::function<void(ItemBox& box, int index)>;

    ItemBoxes();
    // The template is the first child unless it is named.
    explicit ItemBoxes(engine::Node* root, engine::Node* cell = nullptr);
    ItemBoxes(ItemBoxes&&) noexcept;
    ItemBoxes& operator=(ItemBoxes&&) noexcept;
    ~ItemBoxes();

    // Items, or anything with ItemID and Count, id and count, Id and Num, or a Msg::ItemData.
    template <class List>
    void Show(const List& entries, int levelLimit = 0) {
        std::vector<Item> items;
        for (const auto& entry : entries) items.push_back(ItemOf(entry));
        ShowItems(std::move(items), levelLimit);
    }
    // What a row of RewardBase holds for everybody; nothing for none.
    void ShowReward(int rewardId);
    // In place of the tips.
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

// What else a head can say: the children "Select", "Alert", "Exist" and "Hopeless".
enum class EUnitMark { Picked, Dot, InLineUp, BrokenDown };

// The head of the player or a follower with level, frame and stars. It fills a node made from one of the shared
// templates UnitCell, FollowerCell and OwnerCell, or any other with children of the same names.
class UnitItem : public IconOwner {
public:
    explicit UnitItem(engine::Node* unitGo);
    // 0: nobody, 1: the player, else a follower.
    void RefreshData(int64_t uid);
    // One whom the player may lack: he is grey then.
    void ShowFollower(const Features::FollowerLook& follower);
    // Shows or hides a mark; a head without it stays as it is.
    void Mark(EUnitMark mark, bool shown);
    void Dispose();

    engine::Ref<engine::Node> UnitGo;

private:
    engine::Ref<engine::Image> mBg, mUnitIcon;
    engine::Ref<engine::Text> mLevel;
};

// The heads of a list, each made when its cell is first shown:
//
//   mHeads.Of(cell).RefreshData(rid);
class UnitItems {
public:
    UnitItem& Of(engine::Node* cell);
    void Dispose();  // when the window closes

private:
    std::map<engine::Node*, std::unique_ptr<UnitItem>> mUnits;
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

}  // namespace VurHotfixRunTime
