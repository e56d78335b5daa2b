/*
 * Turns the feeding button's portions into requests and keeps the shown pet's level, bar and foods
 * up to date. Use binds the nodes and has to come before Show, which starts listening and draws.
 * The button calls Feed, which cuts the portion down to what the pet can use and sends it. The
 * list update that answers it announces the experience gained and draws again.
 */
#include "features/pets/PetFeeding.h"

#include "engine/ui/Controls.h"
#include "features/character/CharacterDataController.h"
#include "features/pets/PetController.h"
#include "features/pets/PetEvents.h"
#include "framework/Game.h"
#include "protocol/Pet.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Pets.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/widgets/Show.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kGained = 812, kNoneLeft = 816, kWasted = 30020, kTopLevel = 30021, kIsAtTop = 30025;  // ids of texts

// Returns how many of these foods the pet can still use: its level never rises above its master's, nor beyond the
// table's last.
int UsableCount(const PetData& pet, int count, int exp) {
    const auto& levels = PetAttributeBaseManager::instance();
    const int limit = Game::Get<CharacterDataController>().Level();
    const ::PetAttributeBase* last = nullptr;
    for (int level = pet.Lv(); level <= limit; ++level) {
        const auto* row = levels.Find(pet.PetID(), level);
        // Reaching the top level means filling the bar of the level before it. If the table ends
        // at 60 and the master is at 70, the search fails at 61 and takes row 59.
        last = row ? row : levels.Find(pet.PetID(), level - 2);
        if (!row) break;
    }
    if (!last || !pet.PetAttributeBase || exp < 1) return 0;
    const auto& now = *pet.PetAttributeBase;
    // What is left of this level, plus the levels up to the last one. With 100 - 30 left here and
    // totals of 500 and 800, the room is 370; food worth 50 is rounded up to 8 pieces. The sum is
    // done in 64 bits, and the count is limited before it is narrowed to int.
    const int64_t room = int64_t{now.exp} - pet.Exp() + last->totalExp - now.totalExp;
    return room < 2 ? 0 : static_cast<int>(std::min<int64_t>(count, (room + exp - 1) / exp));
}

}  // namespace

void PetFeeding::Use(engine::Node* view) {
    mView = view;
    mFoods.Use(view->Find("ExpItems"), [this] { mFeeding.BeginAnew(); });
    mFeeding.Use(view->Find("LevelUpBtn"), [this](int portion) { return Feed(portion); });
}

void PetFeeding::Show() {
    Listen<PetListUpdateEvent>(&PetFeeding::OnListUpdate);
    // Show also runs after each list update, so the button is opened only the first time after
    // Stop.
    if (!std::exchange(mIsOpen, true)) mFeeding.Open();
    const PetData* pet = Game::Get<PetController>().ShowData();
    if (!pet || !mView) return;
    mFoods.Show(pet->PetBase->ItemExp.items, &::PetBase::Item::itemId, &::PetBase::Item::ExpNum);
    if (auto* level = Utility::GameObj::Find<engine::Text>(mView, "LvlText")) level->SetText(std::to_string(pet->Lv()));
    engine::Node* bar = mView->Find("Exp");
    auto* text = Utility::GameObj::Find<engine::Text>(bar, "Text");
    auto* slider = bar ? bar->Get<engine::Slider>() : nullptr;
    if (pet->NextPetAttributeBase && pet->PetAttributeBase)
        return ShowRatio(slider, pet->Exp(), pet->PetAttributeBase->exp, text);
    // Without a next level there is nothing to measure against, so the bar is drawn full and a
    // text replaces the numbers.
    ShowRatio(slider, 1, 1);
    if (text) text->SetText(CommonHelper::GetTranslate(kIsAtTop));
}

// Returns how many pieces were really sent; 0 tells the button that nothing was fed.
int PetFeeding::Feed(int portion) {
    const auto refuse = [](int text) {
        TipsWnd::ShowText(text);
        return 0;
    };
    const PetData* pet = Game::Get<PetController>().ShowData();
    const ExpItem* food = mFoods.Selected();
    if (!pet || !pet->Hold() || !food) return 0;
    if (!pet->NextPetAttributeBase) return refuse(kTopLevel);
    if (food->Num < 1) return refuse(kNoneLeft);
    const int count = UsableCount(*pet, static_cast<int>(std::min<int64_t>(portion, food->Num)), food->ExpNum);
    if (count < 1) return refuse(kWasted);
    // Kept for OnListUpdate, since the message about the gain is written only when the answer
    // arrives.
    mExp = food->ExpNum;
    return Game::Get<PetController>().ReqPetLvUp(pet->Pid(), food->mItemBase->itemId, count) ? count : 0;
}

void PetFeeding::OnListUpdate(const PetListUpdateEvent& event) {
    // Other kinds of update only redraw. After 3 pieces worth 50 each the message says 150; if no
    // pieces were waiting for an answer, there is no message.
    if (event.Cmd->Pltype == Msg::PListType::PetLv)
        if (const int eaten = mFeeding.TakeEaten()) TipsWnd::ShowText(kGained, mExp * eaten);
    Show();
}

}  // namespace VurHotfixRunTime
