#include "features/equipment/DarkGoldenController.h"

#include "features/inventory/ItemSysCountController.h"
#include "features/inventory/ItemSysEvents.h"
#include "features/remind/RemindController.h"
#include "rules/Player.h"
#include "startup/basics/Dictionary.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Items.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

void DarkGoldenController::Init() {
    ControllerBase::Init();
    Listen<ItemSysCountEvent>(&DarkGoldenController::SynthesisRemind);
    Listen<ItemSysCountUpdateEvent>(&DarkGoldenController::OnItemSysCountUpdate);
}

// Updates the book's red dot if the item whose count has changed is a fragment.
void DarkGoldenController::OnItemSysCountUpdate(const ItemSysCountUpdateEvent& event) {
    constexpr int kFragment = 1;  // sub type of fragments
    const auto* row = ItemBaseManager::instance().Find(event.UpdateItemId);
    if (row && row->subType == kFragment && GetComposeNum(row->itemId) > 0) SynthesisRemind();
}

std::vector<int> DarkGoldenController::DarkGolden(int part) {
    Dictionary<int, std::vector<int>> byPart;
    for (const auto& row : DarkGoldenBookBaseManager::instance().Rows()) {
        if (row.unitId && row.unitId != Features::PlayerClass()) continue;
        auto& fragments = byPart[row.part];
        fragments.insert(fragments.end(), row.piecesId.ID.begin(), row.piecesId.ID.end());
    }
    if (part != kAllParts) return byPart.Get(part);
    std::vector<int> all;
    for (const auto& [one, fragments] : byPart) all.insert(all.end(), fragments.begin(), fragments.end());
    return all;
}

int DarkGoldenController::GetComposeNum(int fragmentId) {
    const auto* row = DarkGoldenComposeBaseManager::instance().Find(fragmentId);
    return row ? row->num : 0;
}

bool DarkGoldenController::CanCompose(int fragmentId) {
    const int needed = GetComposeNum(fragmentId);
    return needed > 0 && Game::Get<ItemSysCountController>().ItemSysCount(fragmentId) >= needed;
}

bool DarkGoldenController::CanComposeAny(int part) { return std::ranges::any_of(DarkGolden(part), CanCompose); }

void DarkGoldenController::ReqDarkGoldenCompose(int fragmentId) {
    constexpr int kLacksFragments = 753, kAsk = 735;
    if (!CanCompose(fragmentId)) return TipsWnd::ShowText(kLacksFragments);
    const auto* row = ItemBaseManager::instance().Find(fragmentId);
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kAsk, row ? row->name : ""), [fragmentId] {
        Game::Get<ItemSysCountController>().ReqSysDarkGoldenCompose(fragmentId);
    });
}

void DarkGoldenController::SynthesisRemind() {
    Game::Get<RemindController>().SetSign(CanComposeAny(kAllParts), Build_Bubble::Illustration, Build_Child::None);
}

void DarkGoldenController::CloseRemind() {
    Game::Get<RemindController>().CloseSign(Build_Bubble::Illustration, Build_Child::None);
}

}  // namespace VurHotfixRunTime
