/*
 * Helpers that the summon windows share: whether a draw is on offer, the pulse of a changed text,
 * and the details of a touched prize.
 */
#include "features/events/summon/SummonPools.h"

#include "engine/Tween.h"
#include "features/events/summon/LuckyDrawController.h"
#include "features/guide/FunctionController.h"
#include "tables/catalogue/Items.h"
#include "ui/framework/WindowsManager.h"
#include "ui/items/ItemData.h"
#include "ui/tips/CardFigure.h"
#include "ui/tips/TipsHelper.h"
#include "ui/tips/Tips_ModelWnd.h"

namespace VurHotfixRunTime {

bool SummonPool::IsOffered() const {
    constexpr int kFestival = 3;  // the festival's draws are kinds 3 and 4
    // Kinds 1 and 2 skip the festival check, but all four need their part of the summon building
    // to be unlocked.
    return (kind < kFestival || Game::Get<LuckyDrawController>().IsFestival()) &&
           Game::Get<FunctionController>().GetFunctionOpen(ClientBuildingType::Summon, function);
}

void Swell(engine::Node* text) {
    constexpr float kGrows = 0.2f, kShrinks = 0.3f;
    // The text may be destroyed while it grows, so the callback holds a Ref and tests it before
    // shrinking the text back.
    engine::ScaleTo(text, {1.5f, 1.5f, 1}, kGrows).SetRealTime().OnComplete([text = engine::Ref(text)] {
        if (text) engine::ScaleTo(text, engine::Vec3::One(), kShrinks).SetRealTime();
    });
}

void ShowPrizeTips(engine::Node* cell, const std::shared_ptr<ItemData>& prize) {
    // Empty cells and items without a table row have nothing to show.
    if (!prize || !prize->ItemBase) return;
    if (IsCard(*prize->ItemBase))
        Game::WindowsMgr().ShowWindow<Tips_ModelWnd>(prize->ItemBase);
    else
        TipsHelper::ShowTips(cell, prize);
}

}  // namespace VurHotfixRunTime
