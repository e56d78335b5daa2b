#include "features/equipment/smithy/EquipMentWnd_Recast.h"

#include "features/equipment/EquipController.h"
#include "features/equipment/EquipName.h"
#include "features/equipment/EquipWndEvent.h"
#include "features/equipment/smithy/EquipMentWnd_ItemSynthesisWnd.h"
#include "features/equipment/smithy/PieceCells.h"
#include "features/equipment/smithy/Strengthening.h"
#include "features/followers/RetinueEvent.h"
#include "features/guide/FunctionController.h"
#include "features/inventory/BagWndEvent.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "rules/Rules.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<EquipMentWnd_Recast, WindowBase>();

static const TabPage sPage{
    "EquipMentWnd_Recast", "EquipMentWnd", 2, {.isShown = IsFunctionOpen<ClientBuildingType::Tiejiangpu, 7>}};

namespace {

constexpr int kNoneChosen = 13512;  // id of a text

// Returns the price for the piece's quality; an empty pair if the table has no price.
ItemPair CostOf(const ItemData& piece, bool isReset) {
    constexpr int kReset = 1214, kPunching = 1216;
    const auto prices = ParsePairGroups(CommonHelper::GetMessyBase(isReset ? kReset : kPunching));
    const auto quality = static_cast<size_t>(piece.Quality);
    return quality < prices.size() && !prices[quality].empty() ? prices[quality].front() : ItemPair();
}

bool HasAllSockets(const ItemData& piece) { return std::ssize(piece.Item->EquipData->GemInfo) >= kMostSockets; }

}  // namespace

void EquipMentWnd_Recast::AfterInit() {
    constexpr int kRules = 13509;
    mOwners.Use(Find("Owners"), [this] {
        mPiece = nullptr;
        mList.BeginAnew();
        Refresh();
    });
    mList.Use(Find("Pieces"));
    mList.OnClick([this](ItemBox& box) { Choose(box.ItemData); });
    mList.OnHold(
        0.5f, [](ItemBox& box) { TipsHelper::ShowEquipTips(box.ItemGo.get(), box.ItemData, OpenBuildingType::Equip); });
    mList.OnShow([this](ItemBox& box) { box.Mark(EItemMark::Picked, box.ItemData == mPiece); });
    mBigCell.InitElem(Find("EquipItem"));
    mReturned = ItemBoxes(Find("Returned"), Find("ReturnedItem"));
    mCost.Use(Find("RecastItem"));
    mType.emplace(Find("Function"), [this](auto&) { ShowPiece(); });
    mEffects = AddComponent<WndPlayEffectComponent>();
    SetText("Desc_Text", CommonHelper::GetTranslate(kRules));
    RegisterEventClick("Btn", [this] { OnRecast(); });
    RegisterEventClick("Button_Rule", [this] { SetActive("Message", true); });
    RegisterEventClick("bgmask", [this] { SetActive("Message", false); });
    RegisterEventClick("Button_add", [this] {
        if (const auto* row = ItemBaseManager::instance().Find(mMaterial); row && row->ComMaterial)
            Game::WindowsMgr().ShowWindow<EquipMentWnd_ItemSynthesisWnd>(row->ComMaterial);
    });
}

void EquipMentWnd_Recast::AfterShow() {
    Listen<BagWndEvent::BagData>(&EquipMentWnd_Recast::OnChange);
    Listen<BagWndEvent::BagUpdateData>(&EquipMentWnd_Recast::OnChange);
    mChosen.Follow([this] { return std::vector{mPiece, mRecast}; });
    Listen<RetinueEvent::RetinueUpdateEvent>(&EquipMentWnd_Recast::OnChange);
    Listen<EquipWndEvent::RspBagEquipWash>(&EquipMentWnd_Recast::OnRspBagEquipWash);
    SetActive("Message", false);
    mType->Select(0);
    mOwners.Show(EquipOwner::kBag);
}

void EquipMentWnd_Recast::BeforeClose() {
    mPiece = nullptr;
    mIsEffectOn = false;  // an effect that the closing cuts off sends nothing
    mOwners.Clear();
    mList.Clear();
    mReturned.Clear();
    mCost.Hide();
}

void EquipMentWnd_Recast::Update(float) {
    if (!std::exchange(mIsStale, false)) return;
    mOwners.Refresh();
    Refresh();
}

// Lists the pieces anew; a chosen piece that has changed is no longer chosen.
void EquipMentWnd_Recast::Refresh() {
    auto pieces = PiecesForTheSmith(mOwners.Owner());
    const auto same =
        std::ranges::find_if(pieces, [&](const Item& piece) { return mPiece && piece->slot == mPiece->slot; });
    mPiece = same == pieces.end() ? nullptr : *same;
    mList.SetWearerLevel(LevelOf(mOwners.Owner()));
    mList.Show(std::move(pieces), ItemList::kFullRows);
    ShowPiece();
}

void EquipMentWnd_Recast::Choose(const Item& piece) {
    constexpr int kLocked = 955;
    mEffects->ClearItemEffect(Find("EffectRoot"));  // ends the effect of a running recast, which then sends its request
    const bool isLocked = piece->Item->IsLock;
    if (isLocked) TipsWnd::ShowText(kLocked);
    mPiece = isLocked ? nullptr : piece;
    mList.Refresh();
    ShowPiece();
}

void EquipMentWnd_Recast::ShowPiece() {
    SetActive("EquipItem", mPiece != nullptr);
    SetActive("Cost", mPiece != nullptr);
    SetText("Item_InfoText", mPiece ? EquipName(*mPiece) : "");
    SetText("Text", IsReset() ? "重置" : "打孔", Find("Btn"));
    const ItemPair cost = mPiece ? CostOf(*mPiece, IsReset()) : ItemPair();
    mMaterial = cost.id;
    mCost.Show(cost.id, cost.count);
    const auto* row = ItemBaseManager::instance().Find(cost.id);
    SetActive("Button_add", row && row->ComMaterial);
    if (mPiece) mBigCell.RefreshByData(mPiece);
    ShowReturned();
}

// Shows what a reset gives back: part of what strengthening has cost.
void EquipMentWnd_Recast::ShowReturned() {
    std::vector<Item> returned;
    if (mPiece && IsReset()) {
        for (const auto& [itemId, count] : Strengthening::Of(*mPiece).Spent(mPiece->StrengthenLevel)) {
            returned.push_back(ItemData::Spawn());
            returned.back()->Init(itemId, Rules::ReturnedByRecast(count));
        }
    }
    SetActive("Caption", mPiece && IsReset());
    SetActive("TipsText", returned.empty());
    SetText("TipsText", !mPiece                  ? CommonHelper::GetTranslate(kNoneChosen)
                        : IsReset()              ? "没有可以返还的材料"
                        : HasAllSockets(*mPiece) ? "宝石孔已达上限，无法继续打孔"
                                                 : "打孔不会改变强化等级和属性");
    mReturned.Show(returned);
}

void EquipMentWnd_Recast::OnRecast() {
    constexpr int kLacksMaterial = 273, kNotPossible = 543, kRecast = 55;
    const auto place = mPiece ? PlaceOf(*mPiece) : std::nullopt;
    if (!place) return TipsWnd::ShowText(kNoneChosen);
    if (!IsReset() && HasAllSockets(*mPiece)) return TipsWnd::ShowText(kNotPossible);
    if (!mCost.IsEnough()) return TipsWnd::ShowText(kLacksMaterial);
    if (mIsEffectOn || !mWait.CheckReady()) return;
    mIsEffectOn = true;
    mRecast = mPiece;
    const auto type = IsReset() ? Msg::EquipWashType::WashTypeReset : Msg::EquipWashType::WashTypePunching;
    mEffects->PlayEffect(kRecast, Find("EffectRoot"), [this, type, piece = mPiece](auto*) {
        mIsEffectOn = false;
        if (const auto now = PlaceOf(*piece))
            mWait.Press([&] { Game::Get<EquipController>().ReqBagEquipWash(type, *now); });
    });
}

// Deselects the recast piece, unless the player has chosen another one before the answer.
void EquipMentWnd_Recast::OnRspBagEquipWash() {
    mWait.Free();
    const Item recast = std::exchange(mRecast, nullptr);
    if (mPiece && recast && mPiece->slot == recast->slot) mPiece = nullptr;
    OnChange();
}

}  // namespace VurHotfixRunTime
