/*
 * Offers up to three lengths of timed training and sends the chosen one to SkillController.
 * InitData names the skill; AfterShow reads the offers from a settings row and puts them on the
 * tabs by index, so tab and offer share the same number. Select remembers that number, and OnBtn
 * uses it to find the offer, check its price and send the request.
 */
#include "features/skills/SkillTariningBoxWnd.h"

#include "features/skills/SkillController.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<SkillTariningBoxWnd, WindowBase>();
static const SampleWindow<SkillTariningBoxWnd> sSample{101001};

void SkillTariningBoxWnd::AfterInit() {
    mTabs = {Find("Type1"), Find("Type2"), Find("Type3")};
    for (int index = 0; index < std::ssize(mTabs); ++index)
        RegisterEventClick(mTabs[static_cast<size_t>(index)], [this, index] { Select(index); });
    RegisterEventClick("Button", [this] { OnBtn(); });
    RegisterEventClick("Button_Cloese", [this] { Close(); });
}

void SkillTariningBoxWnd::AfterShow() {
    constexpr int kOffers = 5;                      // row of MessyBase: "item-cost,hours-experience|..."
    constexpr int kHours = 196, kExperience = 197;  // ids of texts
    mOffers.clear();
    // The text "7,20,4,900" shows the order: the first pair is item and cost, the second hours and
    // experience. Groups with fewer than two pairs are skipped, and later offers move up a tab.
    for (const auto& pairs : ParsePairGroups(CommonHelper::GetMessyBase(kOffers)))
        if (pairs.size() >= 2) mOffers.push_back({pairs[0].id, pairs[0].count, pairs[1].id, pairs[1].count});
    // The smaller size is taken so that the list can shrink but not grow: five offers are cut to
    // the three tabs, while two stay two and the third tab is hidden.
    mOffers.resize(std::min(mOffers.size(), mTabs.size()));
    for (size_t index = 0; index < mTabs.size(); ++index) {
        SetActive(mTabs[index], index < mOffers.size());
        if (index >= mOffers.size()) continue;
        const Offer& offer = mOffers[index];
        const auto* item = ItemBaseManager::instance().Find(offer.item);
        SetText("Text_Time", CommonHelper::Format(kHours, offer.hours), mTabs[index]);
        SetText("Text_Tarining", CommonHelper::Format(kExperience, offer.exp), mTabs[index]);
        SetText("CostText", engine::Format("X{0}", offer.cost), mTabs[index]);
        SetIcon("CostIcon", EIconType::Item, item ? item->icon : "", mTabs[index]);
    }
    // The choice of the last time is kept while the window object lives, and is marked again.
    Select(mChosen);
}

void SkillTariningBoxWnd::Select(int index) {
    mChosen = index;
    for (int tab = 0; tab < std::ssize(mTabs); ++tab)
        SetActive("Checkmark", tab == index, mTabs[static_cast<size_t>(tab)]);
}

void SkillTariningBoxWnd::OnBtn() {
    constexpr int kTooLittle = 152;
    static const std::map<int, int> kTypes{{2, 0}, {4, 1}, {8, 2}};  // hours, and the type that the server gives them
    // The chosen tab may have no offer, as with an empty settings row; the window then closes
    // without a request.
    const Offer* offer = mChosen < std::ssize(mOffers) ? &mOffers[static_cast<size_t>(mChosen)] : nullptr;
    if (!offer || !CheckAfford(offer->item, offer->cost, kTooLittle)) return Close();
    // An offer of 4 hours is sent as type 1. Hours that are not in the map are sent as -1, so a
    // new length in the settings also needs an entry here.
    const auto type = kTypes.find(offer->hours);
    // The window stays open if the request reports false, so the player can choose again.
    if (Game::Get<SkillController>().ReqSkillTrainingHangUp(mSkill, type == kTypes.end() ? -1 : type->second)) Close();
}

}  // namespace VurHotfixRunTime
