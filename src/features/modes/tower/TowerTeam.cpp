#include "features/modes/tower/TowerTeam.h"

#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueInfo.h"
#include "features/followers/lineup/Embattle.h"
#include "features/modes/tower/TowerController.h"
#include "protocol/CreateRole.h"
#include "protocol/DailyTower.h"
#include "protocol/Retinue.h"
#include "protocol/Units.h"
#include "startup/basics/Spans.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

std::shared_ptr<const Msg::UnitAttr> AttributesOf(int64_t member) {
    const auto& character = Game::Get<CharacterDataController>().CharacterData();
    if (IsPlayer(member)) return character ? character->UnitAttr : nullptr;
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(member);
    return follower && follower->mRetinueData ? follower->mRetinueData->UnitAttr : nullptr;
}

}  // namespace

LineUpState TowerState(int64_t member) {
    constexpr float kFull = 100;
    if (const auto state = Game::Get<TowerController>().GetTowerGameSate(member))
        return {static_cast<float>(state->Hp) / kFull, static_cast<float>(state->Pressure) / kFull, state->Dead == 1};
    const auto attributes = AttributesOf(member);
    return {1, attributes ? static_cast<float>(attributes->Pressure) / kFull : 0, false};
}

std::string TimeToReset(int64_t left) {
    constexpr int kDays = 92, kHours = 31050, kMinutes = 31048, kSeconds = 31051;
    const int64_t days = left * kSecond / kDay;
    const std::string minutes = CommonHelper::Format(kMinutes, left / 60 % 60);
    if (left < 3600) return minutes + CommonHelper::Format(kSeconds, left % 60);
    const std::string hours = CommonHelper::Format(kHours, left / 3600 % 24) + minutes;
    return days ? CommonHelper::Format(kDays, days) + hours : hours;
}

}  // namespace VurHotfixRunTime
