#pragma once
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "framework/Records.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/TaskCommands.h"
#include "startup/basics/Spans.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

inline constexpr int64_t kToday = 19'676 * kDay;  // the midnight at which the fifteenth of November 2023 begins

// Runs the game for a player who has gold to spend.
class EventFixture : public FeatureFixture {
protected:
    static void EnterWith(int gold, int level = 20) {
        Enter(level, [gold](Msg::CharacterData& hero) {
            hero.GameMoney = std::make_shared<Msg::GameMoney>();
            hero.GameMoney->GoldVal = gold;
        });
    }
    static void Rise(uint32_t level) {
        Say<L2C_NotifyModifyCharacterDataCommand>([level](auto& news) {
            news.MdfFlag = Msg::EMdfCharDataFlag::Level;
            news.Data = std::make_shared<Msg::CharacterData>();
            news.Data->Level = level;
        });
    }
    // Lets the player come to this task of the main line: it decides which features are unlocked.
    static void ReachTask(int id) {
        Say<L2C_RspTaskListCommand>([id](auto& list) { Records::Add(list.MainTask).TaskId = id; });
    }
    // Waits until a button that has sent a request takes another press: three seconds, if the player gets nothing new.
    static void FreeButtons() { Frame(4); }
};

}  // namespace VurHotfixRunTime
