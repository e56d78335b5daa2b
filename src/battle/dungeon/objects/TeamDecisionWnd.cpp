/*
 * Holds what the team's decision windows share: portraits found by player id, a countdown, a
 * delayed close that holds up the battle queue, and the answer to a refused request. Derived
 * windows that override AfterInit, AfterShow, Update or BeforeClose have to call these versions
 * too, since they set up, listen, advance the countdown and clean up. Swing is a separate timer
 * for a pointer that runs to and fro.
 */
#include "battle/dungeon/objects/TeamDecisionWnd.h"

#include <random>

#include "battle/fight/BattleQueue.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "clock/HeartBeatController.h"
#include "engine/Outside.h"
#include "features/character/CharacterDataController.h"
#include "protocol/Units.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "world/units/UnitHelper.h"

namespace VurHotfixRunTime {

void TeamDecisionWnd::AfterInit() {
    mTeam.Use(Find("TeamInfo"));
    engine::Node* countdown = Find("Countdown");
    mCountdown.Init(countdown, Find<engine::Image>("Image_Countdown", countdown),
                    Find<engine::Text>("Text_Countdown", countdown));
}

void TeamDecisionWnd::AfterShow() { Listen<PveBattleCtrlEvents::MapObjRefusedEvent>(&TeamDecisionWnd::OnRefused); }

void TeamDecisionWnd::OnRefused() {
    // A task in mTasks means that the window is already lingering before its close. Closing now
    // would cut short the time to read the results.
    const bool isClosing = !mTasks.IsEmpty();
    if (!isClosing && !LetTryAgain()) Close();
}

// Ends what could still act on the window after it has closed: the countdown's callback and a
// waiting Linger.
void TeamDecisionWnd::BeforeClose() {
    mCountdown.Stop();
    mTasks.Clear();
}
void TeamDecisionWnd::Update(float deltaTime) { mCountdown.Update(deltaTime); }

// Shows the portraits of the team's players, but not of followers, who don't decide.
void TeamDecisionWnd::ShowTeam(std::initializer_list<std::string_view> marks) {
    std::vector<std::pair<PveBattleController::UnitData, const UnitBase*>> players;
    for (const auto& unit : Game::Get<PveBattleController>().UnitDatas()) {
        const auto* row = UnitBaseManager::instance().Find(static_cast<int>(unit->UnitId));
        if (!row)
            Logger::LogErrorFormat("找不到UnitBase id -> {0}", unit->UnitId);
        else if (UnitHelper::IsRole(static_cast<EUnitType>(row->Type)))
            players.emplace_back(unit, row);
    }
    // The Uuid is the key by which PortraitOf finds a portrait later. The marks are copied into a
    // vector because an initializer_list doesn't own its elements.
    mTeam.Fill(
        players, [](const auto& player) { return player.first->Uuid; },
        [this, marks = std::vector(marks)](engine::Node* portrait, const auto& player) {
            SetIcon("UnitIcon", EIconType::Unit, player.second->Icon, portrait);
            SetActive("Leader", player.first->LeaderFlag == 1, portrait);
            for (const auto& mark : marks) SetActive(mark, false, portrait);
        });
}

engine::Node* TeamDecisionWnd::OwnPortrait() const { return PortraitOf(Game::Get<CharacterDataController>().UUID()); }

void TeamDecisionWnd::CountDown(float seconds, std::function<void()> ended) {
    mCountdown.Start(seconds, std::move(ended));
}

float TeamDecisionWnd::SecondsUntil(int64_t serverTime) {
    // Subtracts in whole milliseconds before converting, as a float can't hold a full clock value
    // exactly. 12,500 ms ahead gives 12.5; a time that has passed gives a negative number.
    return static_cast<float>(serverTime - HeartBeatController::MSecond()) / 1000;
}

void TeamDecisionWnd::CloseAfter(float seconds) { mTasks.Run(Linger(seconds)); }
engine::Task<> TeamDecisionWnd::Linger(float seconds) {
    // Kept in the coroutine until it ends, so the queue is held through the wait and the call of
    // Close().
    const auto shown = Game::Get<BattleQueue>().Take();
    co_await engine::Seconds(seconds);
    Close();
}

void Swing::Start(float secondsOfOneWay) {
    static std::minstd_rand sChance{engine::Outside::Seed()};
    // The lower limit keeps Place() from dividing by zero and the pointer from turning in nearly
    // every frame.
    mTime = std::max(secondsOfOneWay, 0.1f);
    mPassed = std::uniform_real_distribution<float>(0, mTime)(sChance);
    mIsMoving = mIsToRight = true;
}

void Swing::Update(float deltaTime) {
    if (!mIsMoving) return;
    mPassed += deltaTime;
    if (mPassed < mTime) return;
    // Time beyond the end is dropped, so a long frame turns the pointer only once: with mTime 1,
    // 0.9 + 0.3 puts it exactly at the side it has reached.
    mPassed = 0;
    mIsToRight = !mIsToRight;
}

// A quarter of the way is 0.25 when moving right and 0.75 when moving left. Stop() leaves mPassed
// alone, so the place can still be read afterwards.
float Swing::Place() const {
    const float way = std::min(mPassed / mTime, 1.0f);
    return mIsToRight ? way : 1 - way;
}

}  // namespace VurHotfixRunTime
