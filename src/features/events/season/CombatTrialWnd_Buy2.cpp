#include "features/events/season/CombatTrialWnd_Buy2.h"

#include "features/events/season/SeasonController.h"
#include "features/shops/recharge/Pay.h"
#include "rules/Split.h"
#include "tables/catalogue/Draws.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/lists/ShortList.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<CombatTrialWnd_Buy2, WindowBase>();

static SeasonController& Season() { return Game::Get<SeasonController>(); }

void CombatTrialWnd_Buy2::AfterInit() {
    mPrize.Use(*this, Find("Follow"));
    RegisterEventClick("Button_Close", [this] { Close(); });
    size_t place = 0;
    for (const auto& pass : RechargeSeasonPassManager::instance().Rows()) {
        if (place == Find("Passes")->ChildCount()) break;
        engine::Node* offer = Find("Passes")->Child(place++);
        SetText("TitleText", pass.title, offer);
        SetText("Text", pass.price, Find("Button", offer));
        UIGridTool(Find("ItemList", offer), nullptr)
            .Fill(Split(pass.ItemList, ','),
                  [this](engine::Node* line, std::string_view text, int) { SetText("Text", text, line); });
        ScrollIfTooLong(Find("ItemList", offer));
        RegisterEventClick(Find("Button", offer), [&pass] {
            if (!Season().HasPass()) Pay({pass.id, pass.rType});
        });
    }
}

// Shows the season's main prize. The window closes as soon as the player has the pass.
void CombatTrialWnd_Buy2::AfterShow() {
    Listen<SeasonPassInfoEvent>(&CombatTrialWnd_Buy2::OnSeason);
    if (!Season().Row()) return Close();
    mPrize.Show(Season().Row()->unitPreview);
}

void CombatTrialWnd_Buy2::OnSeason() {
    if (Season().HasPass()) Close();
}

}  // namespace VurHotfixRunTime
