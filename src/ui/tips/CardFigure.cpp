#include "ui/tips/CardFigure.h"

#include "engine/ui/Graphic.h"
#include "framework/Game.h"
#include "rules/ItemMainType.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Pets.h"
#include "tables/catalogue/Units.h"
#include "ui/framework/PointerListener.h"
#include "ui/framework/WindowsManager.h"
#include "ui/tips/Tips_ModelWnd.h"

namespace VurHotfixRunTime {

static constexpr int kFollowerCard = 15, kPetCard = 16;  // items' sub types

bool IsCard(const ::ItemBase& item) {
    return item.subType == kPetCard ||
           (item.mainType == static_cast<int>(ItemMainType::Prop) && item.subType == kFollowerCard);
}

bool CardFigure::Show(WindowExtendCreateUnit& window, const ::ItemBase& card, engine::Node* place, engine::Text* name) {
    Drop(window);
    const auto tell = [name](const std::string& text) {
        if (name) name->SetText(text);
    };
    tell("");
    if (!IsCard(card)) return false;
    const int key = std::atoi(card.num.c_str());  // the id stands before a "|"
    if (card.subType == kPetCard) {
        const auto* pet = PetBaseManager::instance().FindOrLog(key);
        if (!pet) return false;
        tell(pet->PetName);
        mModel = window.CreatePet(key, 0, place);
    } else {
        const auto* unit = UnitBaseManager::instance().FindOrLog(key);
        if (!unit) return false;
        tell(unit->Name);
        mModel = window.CreateUnit(static_cast<uint32_t>(key), place);
    }
    return mModel != nullptr;
}

void CardFigure::Drop(WindowExtendCreateUnit& window) {
    window.DestroyUnit(mModel);  // the figure is a unit or a pet: one of the two calls ends it
    window.DestroyPet(std::exchange(mModel, nullptr));
}

void Showcase::Use(WindowExtendCreateUnit& window, engine::Node* stage) {
    mWindow = &window;
    mStage = stage;
}

void Showcase::Show(int card) {
    const auto* row = ItemBaseManager::instance().FindOrLog(card);
    mStage->SetActive(row != nullptr);
    if (!row) return;
    mFigure.Show(*mWindow, *row, mStage->Find("Scaler"), mStage->Find<engine::Text>("NameText"));
    PointerListener::SetClick(mStage->Find("Btn_Info"), [row] { Game::WindowsMgr().ShowWindow<Tips_ModelWnd>(row); });
}

}  // namespace VurHotfixRunTime
