#include "features/events/summon/SummonPools.h"

#include "engine/Tween.h"
#include "features/events/summon/LuckyDrawController.h"
#include "features/guide/FunctionController.h"
#include "tables/catalogue/Items.h"
#include "ui/framework/WindowsManager.h"
#include "ui/items/ItemData.h"
#include "ui/tips/TipsHelper.h"
#include "ui/tips/Tips_ModelWnd.h"

namespace VurHotfixRunTime {

static constexpr int kFollowerCard = 15, kPetCard = 16;  // sub types

bool SummonPool::IsOffered() const {
    constexpr int kFestival = 3;  // the first of its kinds
    return (kind < kFestival || Game::Get<LuckyDrawController>().IsFestival()) &&
           Game::Get<FunctionController>().GetFunctionOpen(ClientBuildingType::Summon, function);
}

bool IsCard(const ::ItemBase& item) {
    return item.subType == kPetCard ||
           (item.mainType == static_cast<int>(ItemMainType::Prop) && item.subType == kFollowerCard);
}

const WindowModel* ShowFigure(WindowExtendCreateUnit& window, const ::ItemBase& card, engine::Node* place) {
    const int id = std::atoi(card.num.c_str());
    if (card.subType == kPetCard) return window.CreatePet(id, 0, place);
    return window.CreateUnit(static_cast<uint32_t>(id), place);
}

void DropFigure(WindowExtendCreateUnit& window, const WindowModel*& figure) {
    if (!figure) return;
    window.DestroyUnit(figure);  // whichever it was
    window.DestroyPet(figure);
    figure = nullptr;
}

void Swell(engine::Node* text) {
    constexpr float kGrows = 0.2f, kShrinks = 0.3f;
    engine::ScaleTo(text, {1.5f, 1.5f, 1}, kGrows).SetRealTime().OnComplete([text = engine::Ref(text)] {
        if (text) engine::ScaleTo(text, engine::Vec3::One(), kShrinks).SetRealTime();
    });
}

void ShowPrizeTips(engine::Node* cell, const std::shared_ptr<ItemData>& prize) {
    if (!prize || !prize->ItemBase) return;
    if (IsCard(*prize->ItemBase))
        Game::WindowsMgr().ShowWindow<Tips_ModelWnd>(prize->ItemBase);
    else
        TipsHelper::ShowTips(cell, prize);
}

}  // namespace VurHotfixRunTime
