#pragma once
#include "clock/HeartBeatController.h"
#include "features/events/EventFixture.h"
#include "features/events/welfare/WelfareWnd.h"
#include "features/remind/RemindController.h"

namespace VurHotfixRunTime {

// Runs the window of welfare for a player of level 20, on the tenth of February 2024.
class WelfareFixture : public EventFixture {
protected:
    static constexpr int64_t kTenthOfFebruary2024 = 19'763 * kDay;

    void SetUp() override {
        EventFixture::SetUp();
        Enter(20);
        ReachTask(110);
        Game::Get<HeartBeatController>().ResetGameTime(kTenthOfFebruary2024);
    }
    static bool IsMarked(Build_Child page) {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Welfare, page);
    }
    template <class Page>
    engine::Node* OpenPage(int tab) {
        auto* window = Open<WelfareWnd>(tab);
        const auto* page = window->template GetChildWindow<Page>();
        EXPECT_TRUE(page && Until([page] { return page->IsVisible(); }));
        Frame();
        return page->gameObject();
    }
};

}  // namespace VurHotfixRunTime
