#include "ui/items/ItemBox.h"

#include <set>

#include "engine/ui/ForgetPress.h"
#include "engine/ui/Graphic.h"
#include "protocol/Items.h"
#include "rules/EquipRow.h"
#include "rules/Player.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Presentation.h"
#include "ui/framework/PointerListener.h"
#include "ui/items/ItemFrame.h"
#include "ui/items/TreasureOf.h"
#include "ui/lists/ShortList.h"
#include "ui/lists/UIGridTool.h"
#include "ui/shared/Checks.h"
#include "ui/shared/CommonHelper.h"
#include "ui/tips/TipsHelper.h"
#include "ui/widgets/Show.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kLevel = 71;
constexpr int kFragmentOfItem = 1;  // the sub type of an item's fragments
constexpr const char* kCommonImage = "CommonImage";

void SetText(const engine::Ref<engine::Text>& label, const std::string& text) {
    if (label) label->SetText(text);
}
void SetActive(const engine::Ref<engine::Node>& node, bool active) { Utility::GameObj::SetActive(node.get(), active); }

const Msg::EquipData* EquipOf(const ItemData* item) {
    return item && item->Item ? item->Item->EquipData.get() : nullptr;
}

// Returns whether both are the same item: sent again for the same cell, or moved to another cell of the bag.
bool IsSame(const ItemData& one, const ItemData& other) {
    return one.ID() == other.ID() && (one.Item == other.Item || one.Index == other.Index);
}

}  // namespace

// ---- ItemBox

void ItemBox::InitElem(engine::Node* itemGo) {
    using GameObj = Utility::GameObj;
    ItemGo = itemGo;
    mShown = {};
    Icon = GameObj::Find<engine::Image>(itemGo, "Image_Icon");
    BG = GameObj::Find<engine::Image>(itemGo, "BG");
    NameText = GameObj::Find<engine::Text>(itemGo, "Text_Name");
    NumText = GameObj::Find<engine::Text>(itemGo, "Text_Num");
    LevelText = GameObj::Find<engine::Text>(itemGo, "Text_Level");
    TimeText = GameObj::Find<engine::Text>(itemGo, "Text_Time");
    ForgingText = GameObj::Find<engine::Text>(itemGo, "ForgingText");
    Limit = GameObj::Find(itemGo, "Limit");
    Tatter = GameObj::Find(itemGo, "Tatter");
    LockOn = GameObj::Find(itemGo, "LockOn");
    Gem = GameObj::Find(itemGo, "Gem");
}

void ItemBox::RefreshByData(const std::shared_ptr<VurHotfixRunTime::ItemData>& itemData, int levelLimit) {
    if (!itemData || !itemData->ItemBase) {
        Logger::LogError("ItemBox InitData null Data!");
        return;
    }
    if (ItemData && !IsSame(*ItemData, *itemData)) engine::ForgetPress(ItemGo);
    // True when the item was only read from the bag again, without a change.
    const bool isUnchanged =
        ItemData != itemData && itemData->Item && itemData->Item == mShown.item && itemData->Count == mShown.count;
    ItemData = itemData;
    if (isUnchanged) return ShowLimit(levelLimit);
    mShown.item = itemData->Item;
    mShown.count = itemData->Count;
    const ::ItemBase& row = *itemData->ItemBase;
    const Msg::EquipData* equip = EquipOf(itemData.get());

    // Sets only a new picture: a list that is filled again must not flicker.
    if (std::exchange(mShown.icon, row.icon) != row.icon) SetIcon(Icon, EIconType::Item, row.icon);
    ShowFrame();
    SetText(NameText, row.name);
    SetText(NumText, itemData->Count > 1 ? std::to_string(itemData->Count) : "");
    const auto* gem = itemData->MainType() == static_cast<int>(ItemMainType::Gemstone)
                          ? GemBaseManager::instance().Find(row.itemId)
                          : nullptr;
    SetText(TimeText, gem ? CommonHelper::Format(kLevel, gem->gemLevel) : "");
    ShowLimit(levelLimit);
    SetActive(Tatter, row.mainType == static_cast<int>(ItemMainType::Fragment) && row.subType == kFragmentOfItem);
    SetText(ForgingText, itemData->IsEquip() && equip && equip->Slv > 0 ? engine::Format("+{0}", equip->Slv) : "");
    SetActive(LockOn, equip && itemData->Item->IsLock);
    ShowGems();
    ShowTreasure();
}

void ItemBox::ShowFrame() {
    const auto [atlas, sprite] = ItemFrame::Of(*ItemData);
    if (BG) SetPicture(BG, atlas, sprite, {}, atlas != kCommonImage);
}

// Marks equipment that the character cannot wear: its level lies above his own and above what his past lives allow.
void ItemBox::ShowLimit(int levelLimit) {
    const Msg::EquipData* equip = EquipOf(ItemData.get());
    if (!Limit || !equip) {
        SetActive(Limit, false);
        return;
    }
    constexpr int kDarkGoldenQuality = 5;
    auto row = EquipRow::Find(ItemData->ID(), equip->Quality);
    if (!row) row = EquipRow::Find(ItemData->ID(), kDarkGoldenQuality);
    const int needed = row ? row.LevelLimit() : 0;
    const int level = levelLimit ? levelLimit : Features::PlayerLevel();
    SetActive(Limit, level < needed && Features::EquipLimitLv() < needed);
}

void ItemBox::ShowGems() {
    const Msg::EquipData* equip = EquipOf(ItemData.get());
    SetActive(Gem, equip != nullptr);
    if (!Gem || !equip) return;
    for (size_t index = 0; index < Gem->ChildCount(); ++index) {
        auto* socket = Gem->Child(index)->Get<engine::Image>();
        if (!socket) continue;
        std::string icon;  // empty: the piece has no such socket
        if (index < equip->GemInfo.size() && equip->GemInfo[index]) {
            const Msg::GemInfo& info = *equip->GemInfo[index];
            const auto* gem = info.GemId ? GemBaseManager::instance().Find(info.GemId) : nullptr;
            const auto* empty = info.GemId ? nullptr : GemImageBaseManager::instance().Find(info.GemType);
            icon = gem ? gem->gemSmallIcon : empty ? empty->small_Bg : "";
        }
        SetIcon(socket, EIconType::Item, icon);
    }
}

void ItemBox::ShowTreasure() {
    const Msg::TreasureData* treasure = TreasureOf(ItemData.get());
    if (!treasure) return;
    SetText(TimeText, treasure->Lv > 0 ? CommonHelper::Format(kLevel, treasure->Lv) : "");
    SetText(ForgingText, treasure->AddLv > 0 ? engine::Format("+{0}", treasure->AddLv) : "");
}

void ItemBox::Mark(EItemMark mark, bool shown) {
    constexpr const char* kNames[]{"Select", "Worn", "New", "Alert", "Effect", "FoodBg"};
    engine::Node* node = ItemGo ? ItemGo->Find(kNames[static_cast<size_t>(mark)]) : nullptr;
    if (node) node->SetActive(shown);
}

void ItemBox::HideMarks() {
    for (const auto& mark : {Limit, LockOn, Tatter, Gem}) SetActive(mark, false);
    using enum EItemMark;
    for (const EItemMark mark : {Picked, Worn, New, Dot, Effect, Dish}) Mark(mark, false);
}

void ItemBox::Clear() {
    if (ItemData) {  // an empty cell keeps the frame it has
        engine::ForgetPress(ItemGo);
        ReleaseIcons();
    }
    ItemData = nullptr;
    mShown = {};
    HideMarks();
    for (const auto& label : {NameText, NumText, ForgingText, TimeText, LevelText}) SetText(label, "");
    SetPicture(BG, kCommonImage, "box", {}, false);
}

void ItemBox::SetNumText(const std::string& text) { SetText(NumText, text); }
void ItemBox::SetForgingText(const std::string& text) { SetText(ForgingText, text); }
void ItemBox::SetLevelText(const std::string& text) { SetText(LevelText, text); }

void ItemBox::OnUnspawn() {
    ItemData = nullptr;
    ReleaseIcons();
    mShown = {};
    HideMarks();
    for (const auto& label : {NumText, ForgingText}) SetText(label, "");
}

// ---- ItemBoxes

struct ItemBoxes::Cells {
    Cells(engine::Node* root, engine::Node* cell) : grid(root, cell) {}
    ~Cells() {
        if (!boxes.empty()) Show(0);  // an empty grid may outlive the pools, so it must not use them
    }

    // Shows so many cells, each with a box; boxes beyond that go back to their pool.
    void Show(size_t count) {
        grid.GenerateElem(static_cast<int>(count));
        auto& pool = Game::PoolMgr().GetObjectPool<ItemBox>();
        while (boxes.size() > count) {
            GiveBack(boxes.back()->ItemData);
            pool.Unspawn(boxes.back());
            boxes.pop_back();
        }
        while (boxes.size() < count) {
            const int index = static_cast<int>(boxes.size());
            auto& box = boxes.emplace_back(pool.Spawn());
            box->InitElem(grid.Get(index));
            if (auto* touch = PointerListener::Get(box->ItemGo))
                touch->click.Set([this, index](auto&) { OnClick(index); });
        }
    }
    // Gives an item back to its pool, unless somebody else still uses it.
    static void GiveBack(Item& item) {
        if (item.use_count() == 1) ItemData::Unspawn(item);
        item = nullptr;
    }
    void OnClick(int index) {
        if (index >= static_cast<int>(boxes.size())) return;
        const auto box = boxes[static_cast<size_t>(index)];
        if (click)
            click(*box, index);
        else if (box->ItemData)
            TipsHelper::ShowTips(box->ItemGo, box->ItemData);
    }

    UIGridTool grid;
    std::vector<std::shared_ptr<ItemBox>> boxes;
    ClickHandle click;
};

ItemBoxes::ItemBoxes() = default;
ItemBoxes::ItemBoxes(engine::Node* root, engine::Node* cell) : mCells(std::make_unique<Cells>(root, cell)) {}
ItemBoxes::ItemBoxes(ItemBoxes&&) noexcept = default;
ItemBoxes& ItemBoxes::operator=(ItemBoxes&&) noexcept = default;
ItemBoxes::~ItemBoxes() = default;

void ItemBoxes::ShowReward(int rewardId) {
    const auto* reward = RewardBaseManager::instance().Find(rewardId);
    Show(reward ? reward->CommonItems.data : std::vector<RewardBase::ItemData>());
}

void ItemBoxes::ShowItems(std::vector<Item> items, int levelLimit) {
    if (!mCells) return;
    std::multiset<int> old, now;
    for (const auto& box : mCells->boxes) old.insert(box->ItemData ? box->ItemData->ID() : 0);
    for (const Item& item : items) now.insert(item ? item->ID() : 0);
    // False if items were only added, or only taken away. Other rewards may well share some with these.
    const bool isOther = old.empty() || !(std::ranges::includes(now, old) || std::ranges::includes(old, now));
    mCells->Show(items.size());
    for (size_t index = 0; index < items.size(); ++index) {
        ItemBox& box = *mCells->boxes[index];
        const Item& item = items[index];
        const bool isKnown = item && item->ItemBase;
        Item before = box.ItemData;
        isKnown ? box.RefreshByData(item, levelLimit) : box.Clear();
        box.ItemData = item;
        SetActive(box.ItemGo, isKnown);
        if (before != item) Cells::GiveBack(before);
    }
    if (const engine::Node* first = mCells->grid.Get(0)) ScrollIfTooLong(first->Parent(), isOther);
}

void ItemBoxes::OnClick(ClickHandle handle) {
    if (mCells) mCells->click = std::move(handle);
}
int ItemBoxes::Count() const { return mCells ? static_cast<int>(mCells->boxes.size()) : 0; }
ItemBox* ItemBoxes::Get(int index) const {
    return index >= 0 && index < Count() ? mCells->boxes[static_cast<size_t>(index)].get() : nullptr;
}
void ItemBoxes::Clear() {
    if (mCells) mCells->Show(0);
}

}  // namespace VurHotfixRunTime
