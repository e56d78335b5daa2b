/*
 * Offers up to three gifts as cards and sends the position of the one the player clicks. AfterInit
 * binds the clicks to fixed node paths, AfterShow fills the cards from the notice that InitData
 * has stored, and a click hands the choice to PveBattleController and closes the window. Without a
 * notice the cards are hidden, and nothing is sent.
 */
#include "battle/dungeon/objects/MapWnd_ChooseThree.h"

#include "battle/run/PveBattleController.h"
#include "features/guide/GuideController.h"
#include "protocol/PVE.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<MapWnd_ChooseThree, WindowBase>();

constexpr int kCards = 3;

void MapWnd_ChooseThree::AfterInit() {
    RegisterEventClick(FindByPath("CC/Button"), [this] { Close(); });
    for (int slot = 0; slot < kCards; ++slot)
        RegisterEventClick(FindByPath(engine::Format("CC/ChooseContent/Item{0}/Button_select", slot + 1)),
                           [this, slot] { Choose(slot); });
}

void MapWnd_ChooseThree::AfterShow() {
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::GSZL);
    for (int slot = 0; slot < kCards; ++slot)
        ShowBuff(FindByPath(engine::Format("CC/ChooseContent/Item{0}", slot + 1)), slot);
}

// Shows the gift on a card; a card without one is hidden.
void MapWnd_ChooseThree::ShowBuff(engine::Node* card, int slot) {
    // The gift is found in two steps: ChooseBuffIndex holds positions in the row's buff list, not
    // buff ids. With {0, 2, 3}, slot 1 shows the third buff of the list.
    const auto* row = data ? NewChooseBaseManager::instance().Find(data->ChooseBuffId) : nullptr;
    const auto place = static_cast<size_t>(slot);
    const BuffBase* buff = nullptr;
    if (row && place < data->ChooseBuffIndex.size()) {
        // A negative index becomes a huge size_t here, so the one comparison below refuses it too.
        const auto index = static_cast<size_t>(data->ChooseBuffIndex[place]);
        if (index < row->BuffID.BuffID.size()) buff = BuffBaseManager::instance().Find(row->BuffID.BuffID[index].BufID);
    }
    SetActive(card, buff != nullptr);
    if (!buff) return;
    SetIcon("Icon", EIconType::Buff, buff->bufficon, card);
    SetText("Title", buff->Name, card);
    SetText("Desc", buff->Desc, card);
    SetPicture("Edge_icon", buff->atlas, buff->levelIcon, card);
}

// Sends the slot counted from 0, neither the buff's id nor its place in the row: the middle card
// sends 1. The window closes without waiting for a reply.
void MapWnd_ChooseThree::Choose(int slot) {
    if (data)
        Game::Get<PveBattleController>().ReqClearupMapObj(data->MapObjectID,
                                                          [slot](auto& request) { request.CbuffIndex = slot; });
    Close();
}

}  // namespace VurHotfixRunTime
