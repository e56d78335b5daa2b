#include "features/character/ClothingPart.h"

#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/inventory/BagController.h"
#include "features/inventory/BagWndEvent.h"
#include "protocol/Skin.h"
#include "rules/KnownItem.h"
#include "rules/Rules.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/items/ItemData.h"
#include "ui/people/UnitItem.h"
#include "ui/shared/Checks.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/tips/TipsHelper.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<ClothingPart, WindowBase>();

enum State { Locked, Owned, Worn };
constexpr std::pair<const char*, int> kMoney[]{{"Conversion", KnownItem::ClothTicket},
                                               {"Conversion2", KnownItem::ClothThread}};

CharacterDataController& Character() { return Game::Get<CharacterDataController>(); }
const ::SkinBase* RowOf(int64_t skinId) { return SkinBaseManager::instance().Find(skinId); }

}  // namespace

void ClothingPart::AfterInit() {
    mHeads.clear();
    mRoles.Use(Find("FollowView"));
    mRoles.OnSelect([this](int64_t unitId) { RefereshClothing(static_cast<int>(unitId)); });
    mClothing.Use(Find("ClothingView"));
    mClothing.OnSelect([this](int64_t skinId) { SelectClothing(static_cast<int>(skinId)); });
    for (const auto& [name, item] : kMoney)
        RegisterEventClick(name, [this, name, item] {
            const auto data = ItemData::Spawn();
            data->Init(item);
            TipsHelper::ShowItemTips(Find(name), data, OpenBuildingType::Store);
        });
    RegisterEventClick("Button_Buy", [this] { Buy(); });
    RegisterEventClick("Button_Use", [this] { Change(Msg::SkinOpt::Change); });
}

void ClothingPart::AfterShow() {
    if (!mUnitId) mUnitId = Character().UnitID();
    Listen<BagWndEvent::L2C_SkinInfoEvent>(&ClothingPart::Referesh);
    Listen<BagWndEvent::L2C_SkinChangeEvent>(&ClothingPart::OnSkinChange);
    Listen<OwnedEvent>(&ClothingPart::ShowOwned);
    ShowOwned();
    SetActive("Button_Buy", false);
    SetActive("Button_Use", false);
    Game::Get<BagController>().C2L_SkinInfo();
}

void ClothingPart::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    mUnit = nullptr;
    mUnitId = 0;
    mClothing.Deselect();
}

void ClothingPart::OnSkinChange() {
    mWait.Free();
    Game::Get<BagController>().C2L_SkinInfo();
}

void ClothingPart::ShowOwned() {
    for (const auto& [name, item] : kMoney) SetText("NumText", Rules::CountOwned(item), Find(name));
}

void ClothingPart::Referesh(const BagWndEvent::L2C_SkinInfoEvent& event) {
    if (!event.data) return;
    mRoleInfo.clear();
    for (const auto& skin : event.data->SkinInfo)
        if (const ::SkinBase* row = RowOf(skin->TmpId)) mRoleInfo[row->UnitId].push_back(skin);
    for (auto& [unitId, skins] : mRoleInfo) std::ranges::stable_sort(skins, {}, &Msg::SkinInfo::TmpId);

    std::vector<int> units{Character().UnitID()};
    std::ranges::copy(Game::Get<RetinueController>().ExistingRntourage(), std::back_inserter(units));
    mRoles.Fill(units, std::identity(), [this](engine::Node* cell, int unitId) { ShowRole(cell, unitId); });
    mRoles.Select(std::ranges::count(units, mUnitId) ? mUnitId : units.front());
}

void ClothingPart::ShowRole(engine::Node* cell, int unitId) {
    auto& head = mHeads[cell];
    if (!head) head = std::make_unique<UnitItem>(cell);
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(unitId);
    head->RefreshData(follower ? follower->RId() : RetinueController::kPlayer);
}

// Lists the unit's dresses. If the same unit was shown before, its chosen dress stays chosen.
void ClothingPart::RefereshClothing(int unitId) {
    const int64_t chosen = std::exchange(mUnitId, unitId) == unitId ? mClothing.Selected() : Rows::kNone;
    const auto& skins = mRoleInfo[unitId];
    mClothing.Fill(skins, &Msg::SkinInfo::TmpId, [this](engine::Node* cell, const Msg::SkinInfo& skin) {
        const ::SkinBase& row = *RowOf(skin.TmpId);
        SetIcon("BustIcon", EIconType::Unit, row.skinIcon, cell);
        UIHelper::GreyImage(Find<engine::Image>("BustIcon", cell), skin.State == Locked);
        SetText("Name", row.name, cell);
        SetActive("Use", skin.State == Worn, cell);
        SetActive("Lock", skin.State == Locked, cell);
    });
    if (std::ranges::count(skins, chosen, &Msg::SkinInfo::TmpId)) return mClothing.Select(chosen);
    const auto worn = std::ranges::find(skins, int{Worn}, &Msg::SkinInfo::State);
    if (worn != skins.end()) return mClothing.Select((*worn)->TmpId);
    mClothing.Deselect();
    SetActive("Button_Buy", false);
    SetActive("Button_Use", false);
    RefereshCharacter(unitId * 100);
}

void ClothingPart::SelectClothing(int skinId) {
    const auto& skins = mRoleInfo[mUnitId];
    const auto skin = std::ranges::find(skins, skinId, &Msg::SkinInfo::TmpId);
    const ::SkinBase* row = RowOf(skinId);
    if (skin == skins.end() || !row) return;
    SetActive("Button_Buy", (*skin)->State == Locked);
    SetActive("Button_Use", (*skin)->State == Owned);
    SetText("DressName", row->name);
    SetText("Description", row->Description);
    if (const auto price = ParsePairs(row->Price); !price.empty()) {
        const auto* item = ItemBaseManager::instance().Find(price[0].id);
        SetText("Text", engine::Format("X{0}", price[0].count), Find("Button_Buy"));
        SetIcon("CostIcon", EIconType::Item, item ? item->smallIcon : "");
    }
    RefereshCharacter(skinId);
}

void ClothingPart::RefereshCharacter(int skinId) {
    if (mUnit) DestroyUnit(std::exchange(mUnit, nullptr));
    mUnit = CreateUnit(static_cast<uint32_t>(skinId / 100), Find("Scaler"), static_cast<uint32_t>(skinId % 100));
}

void ClothingPart::Buy() {
    const ::SkinBase* row = RowOf(mClothing.Selected());
    if (!row) return;
    const auto price = ParsePairs(row->Price);
    const auto buy = [this] { Change(Msg::SkinOpt::Open); };
    const std::string question = CommonHelper::GetTranslate(row->tradeTips);
    if (price.empty())
        MessageBoxWnd::ShowMsgBox(EStyle::All, question, buy);
    else
        AskToPay(price[0].id, price[0].count, question, buy);
}

void ClothingPart::Change(Msg::SkinOpt option) {
    const ::SkinBase* row = RowOf(mClothing.Selected());
    if (!row) return;
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(row->UnitId);
    mWait.Press([&] { Game::Get<BagController>().C2L_SkinChange(row->id, follower ? follower->RId() : 0, option); });
}

}  // namespace VurHotfixRunTime
