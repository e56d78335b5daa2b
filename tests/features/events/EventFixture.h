#pragma once
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/Read.h"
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
    static void Own(int gold) {
        Say<L2C_NotifyModifyCharacterDataCommand>([gold](auto& news) {
            news.MdfFlag = Msg::EMdfCharDataFlag::GameMoney;
            news.Data = std::make_shared<Msg::CharacterData>();
            news.Data->GameMoney = std::make_shared<Msg::GameMoney>();
            news.Data->GameMoney->GoldVal = gold;
        });
    }
    // Says yes to the open question, and returns what it asked.
    static std::string Confirm() {
        const auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
        if (!box || !box->IsVisible()) return "no question";
        const std::string question = TextOf(box, "Text_Content");
        Frame(1);
        Click(box->gameObject()->Find("Button_Mid"));
        return question;
    }
};

}  // namespace VurHotfixRunTime
