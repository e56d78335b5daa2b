/*
 * Offers four ways to summon pets: one call or ten, for copper or for an item. CallOf reads the
 * number of calls and the price of a way from the table, both for the prices that Refresh shows
 * and for a pressed button. Ask then checks the item and has the player confirm, and only after
 * that OnPetSummon checks the daily copper limit and sends the request.
 */
#include "features/pets/PetWnd_Summon.h"

#include "features/pets/PetController.h"
#include "features/pets/PetEvents.h"
#include "protocol/Pet.h"
#include "rules/Rules.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Pets.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/shared/Checks.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

using Msg::PetCallType;

namespace {

const auto sType = Describe<PetWnd_Summon, WindowBase>();
const TabPage sPage{"PetWnd_Summon", "PetWnd", 0};

constexpr int kNoMoreToday = 30023, kCallFor = 30024, kBuyMore = 30027;  // ids of texts

bool IsForCopper(PetCallType type) { return type == PetCallType::CallCopper1 || type == PetCallType::CallCopper10; }

// Returns the row for this way to summon pets: the table's first row is for copper, its second for an item.
const PetCallBase* RowOf(PetCallType type) {
    const auto& rows = PetCallBaseManager::instance().Rows();
    const size_t row = IsForCopper(type) ? 0 : 1;
    // A table with too few rows yields null, which each caller has to handle.
    return row < rows.size() ? &rows[row] : nullptr;
}

}  // namespace

PetWnd_Summon::Call PetWnd_Summon::CallOf(PetCallType type) {
    const PetCallBase* row = RowOf(type);
    // The fields left out become 0, so without a table row the call has no item and no price.
    if (!row) return {type};
    if (type == PetCallType::CallCopper10 || type == PetCallType::CallItem10)
        return {type, 10, row->cost.TenTimes.itemId, row->cost.TenTimes.Num};
    return {type, 1, row->cost.Single.itemId, row->cost.Single.Num};
}

void PetWnd_Summon::AfterInit() {
    // Drops the lines of an earlier run, so that repeated set-up does not leave two lines for one
    // way.
    mPrices.clear();
    AddCall("CopperSummon", "1", PetCallType::CallCopper1);
    AddCall("CopperSummon", "10", PetCallType::CallCopper10);
    AddCall("ItemSummon", "1", PetCallType::CallItem1);
    AddCall("ItemSummon", "10", PetCallType::CallItem10);
}

void PetWnd_Summon::AddCall(const char* card, const char* row, PetCallType type) {
    engine::Node* node = Find(row, Find(card));
    // Keeps only the type and builds the Call on the click, so the price is read from the table at
    // that moment.
    RegisterEventClick(Find("Button", node), [this, type] { Ask(CallOf(type)); });
    // Each CostLine has its own allocation, so its address stays the same when the vector grows.
    mPrices.emplace_back(type, std::make_unique<CostLine>()).second->Use(Find("Price", node));
}

void PetWnd_Summon::AfterShow() {
    Listen<PetPromoteEvent>(&PetWnd_Summon::Refresh);
    Refresh();
}

void PetWnd_Summon::Refresh() {
    for (const auto& [type, line] : mPrices) {
        const Call call = CallOf(type);
        line->Show(call.itemId, call.price);
    }
    // Both copper ways share one table row and one counter: 3 calls with a limit of 10 show as
    // "3/10".
    if (const PetCallBase* copper = RowOf(PetCallType::CallCopper1))
        SetText("CopperCallNumText",
                engine::Format("{0}/{1}", Game::Get<PetController>().CopperCallNum(), copper->dayLimit));
}

void PetWnd_Summon::Ask(const Call& call) {
    const auto* item = ItemBaseManager::instance().Find(call.itemId);
    const std::string name = item ? item->name : "";
    if (!IsForCopper(call.type) && !Rules::IsEnough(call.itemId, call.price))
        return MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kBuyMore, name),
                                         [] { JumpWndHelper::JumpWnd(JumpMainWnd::GoldShop); });
    // Copies the call into the callback: the reference points to a temporary of the click handler,
    // which may be gone when the player answers.
    AskToPay(call.itemId, call.price, CommonHelper::Format(kCallFor, call.price, name, call.calls),
             [this, call] { OnPetSummon(call); });
}

void PetWnd_Summon::OnPetSummon(const Call& call) {
    auto& pets = Game::Get<PetController>();
    const PetCallBase* row = RowOf(call.type);
    // All calls must fit into what is left of the day. With a limit of 10 and 3 used, 7 remain: a
    // single call passes, ten are refused. Without a table row there is no limit to check.
    if (IsForCopper(call.type) && row && row->dayLimit - pets.CopperCallNum() < call.calls)
        return TipsWnd::ShowText(kNoMoreToday);
    mWait.Press([&] { pets.ReqPetCall(call.type); });
}

}  // namespace VurHotfixRunTime
