#pragma once
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "protocol/CreateRoleCommands.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

// Runs the game for a player who has gold to spend.
class EventFixture : public FeatureFixture {
protected:
    static void EnterWith(int gold, int level = 20) {
        Enter(level, [gold](Msg::CharacterData& hero) {
            hero.GameMoney = std::make_shared<Msg::GameMoney>();
            hero.GameMoney->GoldVal = gold;
        });
    }
};

}  // namespace VurHotfixRunTime
