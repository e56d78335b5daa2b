#pragma once
#include "features/FeatureFixture.h"
#include "features/Items.h"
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
    // Waits until a button that has sent a request takes another press: three seconds, if the player gets nothing new.
    static void FreeButtons() { Frame(4); }
};

}  // namespace VurHotfixRunTime
