/*
 * Draws pack and carriage as one grid and turns taps into requests to move a stack. The bags
 * themselves are read from BagController and never written here: a tap or a gathering only asks
 * the server, and the bag events that follow set mIsStale, which makes the next Update redraw the
 * grid. RefreshUI fills the cells in order, and Cell creates those that are still lacking. Special
 * items come from ItemSysCountController and have their own list, whose height decides how much
 * room the grid gets.
 */
#include "battle/settlement/LootGrid.h"

#include "engine/RectTransform.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "features/inventory/BagController.h"
#include "features/inventory/BagWndEvent.h"
#include "features/inventory/ItemSysCountController.h"
#include "features/inventory/ItemSysEvents.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "rules/PackPlaces.h"
#include "startup/basics/Utility.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/PointerListener.h"
#include "ui/shared/CommonHelper.h"
#include "ui/tips/TipsHelper.h"
#include "ui/widgets/PressAndHold.h"

namespace VurHotfixRunTime {

using GameObj = Utility::GameObj;
using Msg::BagTag;

namespace {

constexpr int kPackIsFull = 822;  // id of a text

BagController& Bags() { return Game::Get<BagController>(); }

// Returns whether the item fits into the pack: there is a free place or a stack of the same item.
bool HasRoom(int itemId) {
    const auto pack = Bags().GetBag(BagTag::Pack);
    const auto isSame = [itemId](const auto& slot) { return slot->Item && slot->Item->ItemId == itemId; };
    // A null pack counts as having room. Stacks are matched by item id alone: with 20 of 20 places
    // taken, an item passes only if its id is already in the pack.
    return !pack || std::ssize(pack->Info) < pack->CurSize || std::ranges::any_of(pack->Info, isSame);
}

}  // namespace

void LootGrid::Init() {
    engine::Node* view = Parent->gameObject();
    mBagElemTool2 =
        UIGridTool(GameObj::Find(GameObj::Find(view, "ScrollView2"), "Content"), GameObj::Find(view, "Item2"));
    mSpeciaReward =
        ItemBoxes(GameObj::Find(GameObj::Find(view, "SpecialScrollView"), "Content"), GameObj::Find(view, "Item2"));
    PointerListener::SetClick(GameObj::Find(view, "AutoFilter"), [this] { OnAutoSelect(); });
}

void LootGrid::AfterShow() {
    Listen<BagWndEvent::BagUpdateData>(&LootGrid::OnBag);
    Listen<BagWndEvent::BagData>(&LootGrid::OnBag);
    Listen<ItemSysPackSellEvent>(&LootGrid::SpeciaReward);
    Parent->gameObject()->Find<engine::ScrollView>("ScrollView2")->ScrollToTop();
    // Only sends the request; RefreshUI below draws what the bags hold now, and a later bag event
    // brings the next redraw.
    OnAutoSelect();
    RefreshUI();
    SpeciaReward();
}

void LootGrid::BeforeClose() {
    StopListening();
    mRewardItems.clear();
    mSpeciaReward.Clear();
}

void LootGrid::Update(float) {
    // Clears the flag before the redraw, so several bag events within one frame cost a single
    // RefreshUI.
    if (std::exchange(mIsStale, false)) RefreshUI();
}

// Asks the server to move the best items of pack and carriage into the pack.
void LootGrid::OnAutoSelect() { Bags().ReqBagGather(true); }

void LootGrid::RefreshUI() {
    constexpr int kPackSize = 965;
    const auto pack = Bags().GetBag(BagTag::Pack), carriage = Bags().GetBag(BagTag::Gharry);
    // The pack counts by its places, empty ones included, the carriage only by its stacks: 20
    // places and 3 stacks give 23 cells, of which 20 to 22 show the carriage's stacks 0 to 2.
    const int size = pack ? pack->CurSize : 0, loaded = carriage ? static_cast<int>(carriage->Info.size()) : 0;
    engine::Node* view = Parent->gameObject();
    GameObj::SetActive(GameObj::Find(view, "AutoFilter"), loaded > 0);
    if (auto* text = GameObj::Find<engine::Text>(view, "ExplainNum"))
        text->SetText(CommonHelper::Format(kPackSize, size));

    PackPlaces::Cards cards{};
    for (size_t card = 0; card < cards.size(); ++card) cards[card] = Features::IsCardActive(static_cast<int>(card));
    // Must come before the loop, as Cell takes its node from the grid by index.
    mBagElemTool2.GenerateElem(size + loaded);
    for (int index = 0; index < size + loaded; ++index) {
        const bool isCar = index >= size;
        // Neither pointer can be null here: a missing pack gives a size of 0 and a missing
        // carriage a load of 0, so no index leads to them.
        const auto& slots = isCar ? carriage->Info : pack->Info;
        const auto place = static_cast<size_t>(isCar ? index - size : index);
        std::shared_ptr<ItemData> item;
        // Places behind the last stored slot are empty; their item stays null, which clears the
        // cell.
        if (place < slots.size()) {
            item = ItemData::Spawn();
            item->Init(slots[place]);
        }
        RewardItem& cell = Cell(index);
        cell.RefreshByData2(item, isCar);
        const int card = isCar ? -1 : PackPlaces::CardOf(index, size, cards);
        cell.RefreshCard(card < 0 ? "" : CommonHelper::CardImageName(card));
    }
}

RewardItem& LootGrid::Cell(int index) {
    while (std::ssize(mRewardItems) <= index) {
        RewardItem* cell = mRewardItems.emplace_back(std::make_unique<RewardItem>()).get();
        // The new cell is already in the list, hence the - 1: the first cell gets element 0.
        cell->InitElem(mBagElemTool2.Get(static_cast<int>(mRewardItems.size()) - 1));
        // The handlers may keep the raw pointer, because the list owns its cells by unique_ptr and
        // growing it doesn't move them. They read the cell's item when they run, so a refilled
        // cell needs no new handlers.
        PointerListener::SetClick(cell->ItemGo, [this, cell] { OnClickMove(*cell); });
        OnHold(cell->ItemGo, 0.4f, [cell] {
            if (cell->ItemData) TipsHelper::ShowTips(cell->ItemGo, cell->ItemData);
        });
    }
    return *mRewardItems[static_cast<size_t>(index)];
}

// Asks the server to move the stack; the bags' own update then shows it.
void LootGrid::OnClickMove(const RewardItem& cell) {
    if (!cell.ItemData || !cell.ItemData->slot) return;
    // Only the way into the pack is checked here; moves into the carriage are sent as they are.
    if (cell.IsCar && !HasRoom(cell.ItemData->ID())) return TipsWnd::ShowText(kPackIsFull);
    const BagTag from = cell.IsCar ? BagTag::Gharry : BagTag::Pack, to = cell.IsCar ? BagTag::Pack : BagTag::Gharry;
    Bags().ReqBagClickMove(from, to, cell.ItemData->slot->Index, true);
}

// Shows the special items below the bags; without special items, the bags fill this space.
void LootGrid::SpeciaReward() {
    ItemSysCountController::Items items;
    Game::Get<ItemSysCountController>().GetCopyInfoItems(items);
    mSpeciaReward.Show(items);
    engine::Node* view = Parent->gameObject();
    engine::Node* special = GameObj::Find(view, "SpecialScrollView");
    GameObj::SetActive(special, !items.empty());
    GameObj::SetActive(GameObj::Find(view, "NotGet"), items.empty());
    // A list 200 high lifts the lower edge of the bags to 212, which leaves a gap of 12.
    const float below = items.empty() ? 0 : special->Rect()->Size().y + 12;
    engine::RectTransform* bags = GameObj::Find(view, "ScrollView2")->Rect();
    bags->SetOffsets({bags->OffsetMin().x, below}, bags->OffsetMax());
}

}  // namespace VurHotfixRunTime
