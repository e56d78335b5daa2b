#include "features/equipment/smithy/EquipMentRecoverWnd.h"

#include "features/equipment/EquipName.h"
#include "features/equipment/PiecePlace.h"
#include "features/equipment/smithy/Strengthening.h"
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "features/inventory/BagController.h"
#include "features/inventory/BagWndEvent.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "rules/EquipRow.h"
#include "rules/Rules.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/pictures/WndPlayEffectComponent.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<EquipMentRecoverWnd, WindowBase>();

static const TabPage sPage{
    "EquipMentRecoverWnd", "EquipMentWnd", 5, {.isShown = IsFunctionOpen<ClientBuildingType::Tiejiangpu, 3>}};

namespace {

using Cost = Strengthening::Cost;

Cost PriceOf(const ItemData& piece) {
    const auto price = [](const auto& cost) { return Cost{cost.ID, cost.Num}; };
    const auto row = EquipRow::Find(piece.ID(), piece.Quality);
    if (row.Equip()) return price(row.Equip()->recoverCost);
    if (row.DarkGolden()) return price(row.DarkGolden()->recoverCost);
    return row.Ornament() ? price(row.Ornament()->returnCost) : Cost();
}

// Returns what strengthening the piece has cost; for an ornament, as a number of the first item that it can be fed.
std::vector<Cost> SpentOn(const ItemData& piece) {
    const auto* ornament = EquipRow::Find(piece.ID(), piece.Quality).Ornament();
    if (!ornament) return Strengthening::Of(piece).Spent(piece.StrengthenLevel);
    const auto& foods = ornament->oranmentCost.Data;
    if (foods.empty() || foods.front().Num < 1) return {};
    const auto& steps = ornament->Exp.Data;
    const auto levels = std::min<size_t>(static_cast<size_t>(std::max(piece.StrengthenLevel, 0)), steps.size());
    int64_t eaten = piece.Item->OrnamentData ? piece.Item->OrnamentData->Exp : 0;
    for (size_t level = 0; level < levels; ++level) eaten += steps[level];
    return {{foods.front().ID, eaten / foods.front().Num}};
}

}  // namespace

void EquipMentRecoverWnd::AfterInit() {
    mList.Use(Find("ItemSelect"));
    mList.OnClick([this](ItemBox& box) {
        Choose(box.ItemData);
        mList.Refresh();
    });
    mList.OnShow([this](ItemBox& box) { box.Mark(EItemMark::Picked, box.ItemData == mPiece); });
    mBigCell.InitElem(Find("EquipItem"));
    mReturned = ItemBoxes(Find("Content", Find("RecoverItem")), Find("ReturnedItem"));
    mCost.Use(Find("Cost"));
    mEffects = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Btn", [this] { OnRecycling(); });
}

void EquipMentRecoverWnd::AfterShow() {
    Listen<BagWndEvent::BagData>(&EquipMentRecoverWnd::OnChange);
    Listen<BagWndEvent::BagUpdateData>(&EquipMentRecoverWnd::OnChange);
    mChosen.Follow([this] { return std::vector{mPiece}; }, &mPlace);
    Listen<BagWndEvent::EquipRecycle>(&EquipMentRecoverWnd::EquipRecycleCallBack);
    RefreshEquipBar();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::EquipmentRecycling);
}

void EquipMentRecoverWnd::BeforeClose() {
    mPiece = nullptr;
    mList.Clear();
    mReturned.Clear();
    mCost.Hide();
}

void EquipMentRecoverWnd::Update(float) {
    if (std::exchange(mIsStale, false)) RefreshEquipBar();
}

void EquipMentRecoverWnd::RefreshEquipBar() {
    auto pieces = PiecesIn(Msg::BagTag::Box);
    std::erase_if(pieces, [](const Item& piece) { return piece->StrengthenLevel < 1 || piece->Item->IsLock; });
    const auto same = std::ranges::find_if(
        pieces, [&](const Item& piece) { return mPiece && piece->ID() == mPiece->ID() && PlaceOf(*piece) == mPlace; });
    Choose(same != pieces.end() ? *same : pieces.empty() ? nullptr : pieces.front());
    mList.Show(std::move(pieces), ItemList::kFullRows);
}

void EquipMentRecoverWnd::Choose(const Item& piece) {
    mPiece = piece;
    mPlace = piece ? PlaceOf(*piece) : std::nullopt;
    RefreshSelectInfo();
}

void EquipMentRecoverWnd::RefreshSelectInfo() {
    std::vector<Item> returned;
    for (const auto& [itemId, count] : mPiece ? SpentOn(*mPiece) : std::vector<Cost>()) {
        returned.push_back(ItemData::Spawn());
        returned.back()->Init(itemId, Rules::ReturnedByRecovery(count));
    }
    SetActive("EquipItem", mPiece != nullptr);
    SetText("Item_InfoText", mPiece ? EquipName(*mPiece) : "");
    SetActive("RecoverItem", !returned.empty());
    SetActive("TipsText", returned.empty());
    mReturned.Show(returned);
    const Cost price = mPiece ? PriceOf(*mPiece) : Cost();
    mCost.Show(price.itemId, price.count);
    if (mPiece) mBigCell.RefreshByData(mPiece);
}

void EquipMentRecoverWnd::OnRecycling() {
    constexpr int kAsk = 96;
    if (!mPiece) return;
    MessageBoxWnd::ShowMsgBox(
        EStyle::All, CommonHelper::Format(kAsk, PriceOf(*mPiece).count, EquipName(*mPiece, mPiece->StrengthenLevel)),
        [this, piece = mPiece] { FixRecycling(*piece); });
}

void EquipMentRecoverWnd::FixRecycling(const ItemData& piece) {
    constexpr int kLacksItems = 120, kNotNow = 543;
    const auto place = FindAgain(piece, {Msg::BagTag::Box, piece.Index});
    if (!place) return TipsWnd::ShowText(kNotNow);
    const Cost price = PriceOf(piece);
    if (!Rules::IsEnough(price.itemId, price.count)) return TipsWnd::ShowText(kLacksItems);
    mWait.Press([&] {
        mRecovered = piece.ItemBase->name;
        Game::Get<BagController>().ReqEquipRecycle(place->bagTag, place->index);
    });
}

void EquipMentRecoverWnd::EquipRecycleCallBack() {
    constexpr int kRecover = 3, kRecovered = 119;
    mWait.Free();
    mEffects->PlayEffect(kRecover, Find("EffectRoot"),
                         [name = mRecovered](auto*) { TipsWnd::ShowText(kRecovered, name); });
}

}  // namespace VurHotfixRunTime
