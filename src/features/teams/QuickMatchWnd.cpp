#include "features/teams/QuickMatchWnd.h"

#include <fmt/format.h>

#include "clock/HeartBeatController.h"
#include "features/teams/TeamController.h"
#include "features/teams/TeamWndEvent.h"
#include "protocol/NewTeam.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<QuickMatchWnd, WindowBase>();

void QuickMatchWnd::AfterInit() {
    RegisterEventClick("Button_Out", [] { Game::Get<TeamController>().ReqTeamJudgeMatchCancle(); });
}

void QuickMatchWnd::AfterShow() {
    Listen<TeamWndEvent::QuickMatchEvent>(&QuickMatchWnd::MatchInfo);
    mBegan = HeartBeatController::MSecond();
    mTurned = 0;
    MatchInfo();
}

void QuickMatchWnd::MatchInfo() {
    const auto& found = Game::Get<TeamController>().MatchInfo;
    engine::Node* places = Find("PlayerView");
    for (int seat = 0; seat < TeamController::kSeats; ++seat) {
        engine::Node* place = places->Child(seat);
        const auto mate = Records::Find(found, &Msg::TeamJudgeMatchInfo::Idx, seat);
        const auto* unit = mate ? UnitBaseManager::instance().Find(mate->RoleId) : nullptr;
        SetIcon("Icon", EIconType::Unit, unit ? unit->ChatIcon : "", place);
        SetActive("Waiting", !mate, place);
    }
}

void QuickMatchWnd::Update(float deltaTime) {
    constexpr float kStep = 0.5f;
    constexpr int kSteps = 4;
    const int64_t seconds = std::max<int64_t>(HeartBeatController::MSecond() - mBegan, 0) / 1000;
    SetText("TimeText", fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60));
    mTurned += deltaTime;
    const int step = static_cast<int>(mTurned / kStep) % kSteps;
    for (const auto& place : Find("PlayerView")->Children())
        Find<engine::Image>("Waiting", place.get())->SetFillAmount(static_cast<float>(step) * 0.33f);
}

}  // namespace VurHotfixRunTime
