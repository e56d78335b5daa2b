#include "battle/dungeon/objects/DivinationWnd.h"

#include <numbers>
#include <random>

#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "engine/Outside.h"
#include "engine/Tween.h"
#include "features/character/CharacterDataController.h"
#include "protocol/CreateRole.h"
#include "protocol/PVE.h"
#include "protocol/Units.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Scenes.h"
#include "ui/Window.h"
#include "world/ExtraParams.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<DivinationWnd, WindowBase>();

using Result = Msg::ResultTrap;
constexpr float kToSee = 3;  // seconds to look at the results

void DivinationWnd::InitData(int mapObjID, int sceneObjID) {
    mMapObjID = mapObjID;
    mSceneObjectID = sceneObjID;
}

void DivinationWnd::AfterInit() {
    TeamDecisionWnd::AfterInit();
    RegisterEventClick("Button_Stop", [this] { OnClickStopBtn(); });
}

void DivinationWnd::AfterShow() {
    TeamDecisionWnd::AfterShow();
    Listen<PveBattleCtrlEvents::SrvNoticeTrapResultEvent>(&DivinationWnd::OnResult);
    mTrapResults = nullptr;
    mIsRoleRootGoShowFinish = false;
    SetActive("TeamInfo", false);
    SetActive("Button_Stop", true);
    ShowTeam({"Luck", "UnLuck"});
    const auto* row = DivinationBaseManager::instance().Find(mSceneObjectID);
    if (!row) return Logger::LogErrorFormat("找不到 DivinationBase ID = {0}", mSceneObjectID);
    CountDown(static_cast<float>(row->LimitTime) / 1000, [this] { SettleResult(); });
    ShowLuck();
    mSwing.Start(SecondsOfOneWay());
    ShowPointer();
}

void DivinationWnd::ShowLuck() {
    constexpr float LUCK_X_RANGE = 50, kAboveFoot = 100;
    static std::minstd_rand sChance{engine::Outside::Seed()};
    const float x = std::uniform_real_distribution(-LUCK_X_RANGE, LUCK_X_RANGE)(sChance);
    mLuck = std::atan2(-x, kAboveFoot) * 180 / std::numbers::pi_v<float>;
    Find("LuckPart")->SetLocalEulerAngles({0, 0, mLuck});
}

// Returns the seconds that the pointer takes from side to side: more for some classes, and for characters who resist
// traps.
float DivinationWnd::SecondsOfOneWay() const {
    const auto& row = *DivinationBaseManager::instance().Find(mSceneObjectID);
    const auto& character = Game::Get<CharacterDataController>();
    const auto& speeds = row.UnitSpeeds.Data;
    const auto own = std::ranges::find(speeds, character.UnitID(), &DivinationBase::UnitID2Speed::UnitID);
    const int speed = own == speeds.end() ? row.DefaultSpeed : own->Speed;
    const auto data = character.CharacterData();
    const int64_t calm = data && data->UnitAttr ? int64_t{data->UnitAttr->TrapResist} : 0;
    return static_cast<float>(speed + calm * 100 / ExtraParams::TrapResForDivSpeedFactor) / 1000;
}

void DivinationWnd::Update(float deltaTime) {
    TeamDecisionWnd::Update(deltaTime);
    if (!mSwing.IsMoving()) return;
    mSwing.Update(deltaTime);
    ShowPointer();
}

void DivinationWnd::ShowPointer() { Find("Pointer")->SetLocalEulerAngles({0, 0, PointerAngle()}); }

Result DivinationWnd::ResultByAngle(float angle, float luck) {
    constexpr float ANGLE_RANGE = 15, kWorst = 45;
    if (std::abs(angle) >= kWorst) return Result::Bad;
    return std::abs(angle - luck) <= ANGLE_RANGE ? Result::Best : Result::Better;
}

void DivinationWnd::SettleResult() {
    if (!mSwing.IsMoving()) return;
    mSwing.Stop();
    StopCountdown();
    const Result result = ResultByAngle(PointerAngle(), mLuck);
    engine::Node* struck = Find(result == Result::Best ? "LuckPart" : "Pointer");
    engine::ScaleTo(struck, engine::Vec3::One() * 1.12f, 0.12f).SetLoops(4, true).SetRealTime();
    SetActive("Button_Stop", false);
    Game::Get<PveBattleController>().ReqClearupMapObj(mMapObjID,
                                                      [result](auto& request) { request.ResultTrap = result; });
    mTasks.Run(ShowTeamResults(result));
}

// Shows the player's own luck first, then that of the other players.
engine::Task<> DivinationWnd::ShowTeamResults(Result own) {
    SetActive("TeamInfo", true);
    ShowResult(OwnPortrait(), own);
    co_await engine::Seconds(1);
    mIsRoleRootGoShowFinish = true;
    DisplayAllRoleResult();
}

void DivinationWnd::DisplayAllRoleResult() {
    if (!mIsRoleRootGoShowFinish || !mTrapResults) return;
    for (const auto& one : mTrapResults->TrapResult)
        if (one) ShowResult(PortraitOf(one->PlayerId), one->ResultTrap);
}

void DivinationWnd::ShowResult(engine::Node* portrait, Result result) {
    if (!portrait) return;
    SetActive("Luck", result == Result::Best, portrait);
    SetActive("UnLuck", result != Result::Best, portrait);
}

void DivinationWnd::OnResult(const PveBattleCtrlEvents::SrvNoticeTrapResultEvent& event) {
    mTrapResults = event.Data;
    DisplayAllRoleResult();
    CloseAfter(kToSee);
}

void DivinationWnd::BeforeClose() {
    TeamDecisionWnd::BeforeClose();
    mSwing.Stop();
    mTasks.Clear();
}

}  // namespace VurHotfixRunTime
