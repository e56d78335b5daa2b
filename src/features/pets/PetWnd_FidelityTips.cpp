/*
 * Draws the loyalty of the pet that PetController shows and lets the player pay to unlock its last
 * stage. AfterShow creates the figure once, then Refresh rewrites the texts, the stage rows and
 * the bar whenever pets, the team or tasks change. The pet is asked for anew each time instead of
 * being stored here. A click on the last row's bubble leads through OnBreak to a question about
 * the price and then to the request, whose result comes back as an update of the list.
 */
#include "features/pets/PetWnd_FidelityTips.h"

#include <numeric>

#include "features/guide/GuideController.h"
#include "features/pets/PetController.h"
#include "features/pets/PetEvents.h"
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskEvent.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Pets.h"
#include "ui/Window.h"
#include "ui/lists/ShortList.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<PetWnd_FidelityTips, WindowBase>();

constexpr int kBonus = 30011, kTasks = 30012, kTasksDone = 30013, kTitle = 30014, kBreak = 30032;  // ids of texts

PetController& Pets() { return Game::Get<PetController>(); }

// Returns a text that says how many of the daily tasks were handed in: only these raise a pet's loyalty.
std::string TasksOfToday() {
    const auto& tasks = Game::Get<TaskController>();
    const int all = tasks.DailyTaskCount();
    int done = 0;
    for (int task = 0; task < all; ++task) {
        const TaskInfoPtr one = tasks.GetDailyTaskInfo(static_cast<size_t>(task));
        // A task without info still counts in the total but never as done.
        done += one && one->mTaskState == TaskState::NotPickUp;
    }
    // With no daily tasks at all, 0 >= 0 chooses the text for a finished day.
    return done >= all ? CommonHelper::GetTranslate(kTasksDone) : CommonHelper::Format(kTasks, done, all);
}

}  // namespace

void PetWnd_FidelityTips::AfterInit() {
    m_FidelityStages.Use(Find("Attri"));
    m_BreakItem.Use(Find("ItemQuantity"));
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void PetWnd_FidelityTips::AfterShow() {
    Listen<PetListUpdateEvent>(&PetWnd_FidelityTips::Refresh);
    Listen<PetTeamEvent>(&PetWnd_FidelityTips::Refresh);  // fired with every new list of pets, too
    Listen<TaskEvent::TaskInfoEvent>(&PetWnd_FidelityTips::Refresh);
    const PetData* pet = Pets().ShowData();
    if (pet) CreatePet(pet->PetID(), pet->Phase(), Find("PetScaler"));
    // The rows must be filled before one can be revealed. Row 0 is stage 1, so a pet at stage 2
    // reveals row 2, which is stage 3; at the last stage the index is held at the last row.
    Refresh();
    if (pet) Reveal(m_FidelityStages.Of(std::min(pet->LoyaltyLv(), m_FidelityStages.Count() - 1)));  // the next one
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::PetWnd);
}

void PetWnd_FidelityTips::Refresh() {
    const PetData* pet = Pets().ShowData();
    if (!pet) return;
    RefreshByPetData(*pet);
    RefreshByAddition(*pet);
}

void PetWnd_FidelityTips::RefreshByPetData(const PetData& pet) {
    const auto& stages = pet.PetBase->loyaltyStage.loyalty;
    // Finds the first threshold above the loyalty, so the thresholds must ascend. With 0, 100 and
    // 300, a loyalty of exactly 100 has passed the second one and still needs 200.
    const auto next = std::ranges::upper_bound(stages, pet.Loyalty());
    SetText("GrowthDegreeText", engine::Format("{0}/{1}", pet.DayLoyalty(), pet.PetBase->loyaltyLimit));
    SetText("DailyTaskText", TasksOfToday());
    SetText("NameText", CommonHelper::Format(kTitle, pet.PetName()));
    SetText("AdvanceText", next == stages.end() ? 0 : *next - pet.Loyalty());
    m_BreakItem.Show(pet.PetBase->breakCost.itemId, pet.PetBase->breakCost.Num);
}

// Shows a loyalty stage for each threshold but the first. The last stage counts only after ReqPetBreak has unlocked it.
void PetWnd_FidelityTips::RefreshByAddition(const PetData& pet) {
    const auto& thresholds = pet.PetBase->loyaltyStage.loyalty;
    const auto& bonuses = pet.PetBase->loyaltyAttr.number;
    // Only stages found in both lists are drawn: 4 thresholds and 3 bonuses make 2 rows. Raising
    // the size to at least 1 keeps the unsigned subtraction from wrapping when a list is empty.
    const size_t stages = std::max<size_t>(std::min(thresholds.size(), bonuses.size()), 1) - 1;
    std::vector<size_t> places(stages);
    // The rows carry the numbers 1 to stages, which serve directly as indexes into both lists.
    std::iota(places.begin(), places.end(), size_t{1});
    m_FidelityStages.Fill(places, [&, this](engine::Node* row, size_t stage) {
        const bool isLast = stage == stages, isReached = pet.Loyalty() >= thresholds[stage];
        // Earlier stages follow the stage in the pet's record. The last one needs both its
        // threshold and the unlocking; between the two, the bubble offers to pay.
        const bool counts = isLast ? isReached && pet.IsBreak() : pet.LoyaltyLv() >= static_cast<int>(stage);
        SetPicture("Activate", "Pet", counts ? "dian1" : "dian2", row);
        SetText("Text", ColourEffect(CommonHelper::Format(kBonus, bonuses[stage] / 100), counts), row);
        SetText("Needed", thresholds[stage], row);
        SetActive("Tips_Bubble", isLast && isReached && !pet.IsBreak(), row);
        RegisterEventClick(Find("Tips_Bubble", row), [this] { OnBreak(); });
    });
    // Each stage owns an equal share of the bar.
    const auto reached = static_cast<size_t>(std::max(pet.LoyaltyLv(), 0));
    double filled = static_cast<double>(stages);
    // With thresholds 0, 100, 300 and 600, a loyalty of 200 at stage 1 fills 1 + 100/200 = 1.5 of
    // 3 shares. The test also keeps reached + 1 inside the list, and two equal thresholds add
    // nothing instead of dividing by zero.
    if (reached < stages) {
        const double way = thresholds[reached + 1] - thresholds[reached];
        filled = static_cast<double>(reached) + (way > 0 ? (pet.Loyalty() - thresholds[reached]) / way : 0);
    }
    ShowRatio(Find<engine::Image>("Fill"), filled, static_cast<double>(stages));
}

void PetWnd_FidelityTips::OnBreak() {
    const PetData* pet = Pets().ShowData();
    if (!pet || !pet->Hold()) return;
    const auto& [itemId, num] = std::pair(pet->PetBase->breakCost.itemId, pet->PetBase->breakCost.Num);
    const auto* item = ItemBaseManager::instance().Find(itemId);
    if (!item) return;
    // The Pid is copied into the answer's callback, so the request is for the pet that the
    // question was about, even if another one is shown by then.
    AskToPay(itemId, num, CommonHelper::Format(kBreak, num, item->name),
             [this, pid = pet->Pid()] { mWait.Press([&] { Pets().ReqPetBreak(pid); }); });
}

}  // namespace VurHotfixRunTime
