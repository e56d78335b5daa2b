#include "features/equipment/smithy/OrnamentMaterials.h"

#include "features/equipment/EquipController.h"
#include "features/equipment/EquipName.h"
#include "features/equipment/EquipWndEvent.h"
#include "features/equipment/PiecePlace.h"
#include "features/equipment/smithy/Ornaments.h"
#include "features/equipment/smithy/PieceCells.h"
#include "features/inventory/BagController.h"
#include "framework/Records.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "rules/EquipRow.h"
#include "rules/OrnamentGrowth.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kGain = 740;  // id of a text

int FoodValue(const ItemData& piece) {
    return VurHotfixRunTime::FoodValue(piece.ID(), piece.Quality, piece.StrengthenLevel);
}

}  // namespace

void OrnamentMaterials::AfterInit() {
    mFeeding.clear();
    mTabs.emplace(Find("Tab"), [this](auto&) { RefreshMaterials(); });
    mTabs->Select(0);
    mItems.Use(Find("Items"));
    mItems.OnShow([this](ItemBox& box) {
        SetText("ItemName", box.ItemData->ItemBase->name, box.ItemGo.get());
        SetText("EXP", CommonHelper::Format(kGain, box.ItemData->ItemBase->num), box.ItemGo.get());
        box.SetNumText(std::to_string(box.ItemData->Count));
        UIHelper::GreyImage(box.Icon.get(), box.ItemData->Count < 1);
        auto& feeding = mFeeding[&box];
        if (feeding) return;
        feeding = std::make_unique<HoldToFeed>();
        feeding->Use(box.ItemGo.get(), [this, &box](int) { return box.ItemData && EatItem(*box.ItemData) ? 1 : 0; });
    });
    mEquips.Use(Find("Equips"));
    mEquips.ShowPicks(mPicks);
    mEquips.OnShow([this](ItemBox& box) {
        SetText("ItemName", EquipName(*box.ItemData), box.ItemGo.get());
        SetText("EXP", CommonHelper::Format(kGain, FoodValue(*box.ItemData)), box.ItemGo.get());
    });
    mEquips.OnClick([this](ItemBox& box) { mPicks.Toggle(box.ItemData); });
    mPicks.Allow([this](const ItemData& piece) { return CheckFood(piece); });
    mPicks.OnChange([this] {
        mEquips.Refresh();
        if (mPicked) mPicked(mPicks.Sum([](const ItemData& piece, int) { return FoodValue(piece); }));
    });
    mQualities.Use(Find("Quality"), [this](int quality, bool on) { OnSelectQuality(quality, on); });
    RegisterEventClick("Button_Intensify", [this] { OnIntensify(); });
}

void OrnamentMaterials::AfterShow() {
    Listen<EquipWndEvent::OrnamentsIntensify>(&OrnamentMaterials::OnOrnamentsIntensify);
    for (const auto& [box, feeding] : mFeeding) feeding->Open();
    RefreshMaterials();
}

void OrnamentMaterials::BeforeClose() {
    mPicks.Clear();
    mItems.Clear();
    mEquips.Clear();
}

void OrnamentMaterials::SetOrnament(const Item& ornament) {
    mOrnament = ornament;
    if (IsVisible()) RefreshMaterials();
}

void OrnamentMaterials::RefreshMaterials() {
    const bool isEquip = mTabs->GetSelectTagIndex() == 1;
    SetActive("Items", !isEquip);
    SetActive("EquipPart", isEquip);
    mPicks.Clear();
    mQualities.Clear();
    if (!mOrnament) return;
    isEquip ? ShowEquips() : ShowItems();
}

// Lists the items that the ornament can be fed. Only the table's row for its lowest quality names them.
void OrnamentMaterials::ShowItems() {
    constexpr int kPlainest = 1;
    std::vector<Item> items;
    if (const auto* row = OrnamentsBaseManager::instance().Find(mOrnament->ID(), kPlainest))
        for (const auto& food : row->oranmentCost.Data) {
            items.push_back(ItemData::Spawn());
            items.back()->Init(food.ID, Game::Get<BagController>().GetBagArticleNum(food.ID));
        }
    mItems.Show(std::move(items));
}

void OrnamentMaterials::ShowEquips() {
    auto pieces = PiecesIn(Msg::BagTag::Box);
    std::ranges::stable_sort(pieces, {}, &ItemData::Quality);
    mEquips.Show(std::move(pieces));
}

// ---- Feeding pieces of equipment

bool OrnamentMaterials::CheckFood(const ItemData& piece) const {
    constexpr int kItself = 993, kLocked = 955;
    const bool isItself = piece.slot == mOrnament->slot;
    if (isItself || piece.Item->IsLock) TipsWnd::ShowText(isItself ? kItself : kLocked);
    return !isItself && !piece.Item->IsLock;
}

void OrnamentMaterials::OnSelectQuality(int quality, bool on) {
    const auto isMeant = [&](const ItemData& piece) {
        return piece.Quality == quality && !piece.Item->IsLock && piece.slot != mOrnament->slot;
    };
    if (on)
        mPicks.AddAll(mEquips.Items(), isMeant);
    else
        mPicks.RemoveAll(isMeant);
}

// Feeds the picked pieces. If some were strengthened or have gems, asks once, naming the most strengthened one.
void OrnamentMaterials::OnIntensify() {
    Item dearest;
    for (const auto& [piece, count] : mPicks.All())
        if (IsWorkedOn(*piece) && (!dearest || piece->StrengthenLevel > dearest->StrengthenLevel)) dearest = piece;
    dearest ? AskToUseUp(*dearest, [this] { EatPicked(); }) : EatPicked();
}

void OrnamentMaterials::EatPicked() {
    const auto place = mOrnament ? PlaceOf(*mOrnament) : std::nullopt;
    if (!place || mPicks.Empty()) return;
    std::vector<std::shared_ptr<Msg::OrnamentCostEquip>> pieces;
    for (const auto& [piece, count] : mPicks.All()) {
        Msg::OrnamentCostEquip& eaten = Records::Add(pieces);
        eaten.BagTag = Msg::BagTag::Box;
        eaten.SrcIdx = piece->Index;
    }
    mWait.Press([&] { Game::Get<EquipController>().ReqOrnamentIntensify(*place, std::move(pieces), {}); });
}

// ---- Feeding items

bool OrnamentMaterials::EatItem(const ItemData& item) {
    constexpr int kUsedUp = 954;
    const auto place = mOrnament ? PlaceOf(*mOrnament) : std::nullopt;
    if (item.Count < 1) TipsWnd::ShowText(kUsedUp, item.ItemBase->name);
    if (!place || item.Count < 1) return false;
    std::vector<std::shared_ptr<Msg::OrnamentCostItem>> items;
    Msg::OrnamentCostItem& eaten = Records::Add(items);
    eaten.ItemId = item.ID();
    eaten.Num = 1;
    Game::Get<EquipController>().ReqOrnamentIntensify(*place, {}, std::move(items));
    return true;
}

void OrnamentMaterials::OnOrnamentsIntensify(const EquipWndEvent::OrnamentsIntensify& event) {
    mWait.Free();
    if (event.RetCode != 0) return;
    for (const auto& [box, feeding] : mFeeding) feeding->TakeEaten();
}

}  // namespace VurHotfixRunTime
