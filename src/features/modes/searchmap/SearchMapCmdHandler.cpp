// Passes the server's messages about the search map on to the element scripts, refusals included.
#include "battle/fight/FightingController.h"
#include "features/modes/searchmap/SearchMapController.h"
#include "framework/commands/On.h"
#include "protocol/ErrorCode.h"
#include "protocol/SearchMapCommands.h"
#include "tables/catalogue/Texts.h"
#include "ui/Window.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

namespace {

// Passes a server message on to the scripts unchanged: PassesToScripts<L2C_UpdateVitCommand>{11} as their event 11.
template <class Command>
struct PassesToScripts : On<Command> {
    using Message = std::shared_ptr<typename Command::Message>;
    explicit PassesToScripts(int event)
        : On<Command>(Codes{.isQuiet = true, .isAll = true}, [event](SearchMapController&, const Message& message) {
              Features::TriggerEvent(event, message);
          }) {}
};

// Tells why the player cannot enter. If the server still has him on the map since a lost connection, he may start anew.
void OnNoStart(SearchMapController& me, Msg::SceneCode place) {
    const auto* reason = ErrorCodeManager::instance().Find(static_cast<int>(place));
    if (place != Msg::SceneCode::CheckPlayerIsInSearchMap) return reason ? TipsWnd::ShowTips(reason->descript) : void();
    MessageBoxWnd::ShowMsgBox(EStyle::All, reason ? reason->descript : "是否离开并重新探索？",
                              [&me] { me.StartAnew(); });
}

const Handlers sAll{
    On<L2C_SearchMapStartGameCommand>{
        {.isQuiet = true, .isAll = true},
        [](SearchMapController& me, const std::shared_ptr<Msg::L2C_SearchMapStartGame>& reply) {
            const bool isElsewhere = reply->RetCode == static_cast<int>(Msg::ErrorCode::SearchMapStartError);
            isElsewhere ? OnNoStart(me, reply->SceneCode) : Features::TriggerEvent(2, reply);
        },
    },
    PassesToScripts<L2C_SearchMapAddHistoryRewardCommand>{3},
    PassesToScripts<L2C_SearchMapHistoryRewardCommand>{4},
    On<L2C_SearchMapLeaveGameCommand>{
        {.isQuiet = true, .isAll = true},
        [](SearchMapController& me, const std::shared_ptr<Msg::L2C_SearchMapLeaveGame>& reply) {
            if (!me.EnterAgain()) Features::TriggerEvent(5, reply);
        },
    },
    PassesToScripts<L2C_SearchMapMoveCommand>{6},
    PassesToScripts<L2C_SearchMapStopCommand>{7},
    On<L2C_TouchFightSettleCommand>{
        {.isQuiet = true, .isAll = true},
        [](SearchMapController&, const std::shared_ptr<Msg::L2C_TouchFightSettle>& result) {
            Game::Get<FightingController>().AfterFight([result] { Features::TriggerEvent(8, result); });
        },
    },
    PassesToScripts<L2C_UpdateOutStateCommand>{9},
    PassesToScripts<L2C_UpdateSMTeamStateCommand>{10},
    PassesToScripts<L2C_UpdateVitCommand>{11},
    PassesToScripts<L2C_UpdateBlockCommand>{12},
    PassesToScripts<L2C_SearchMapRewardCommand>{13},
    PassesToScripts<L2C_SearchMapChangeTeamCommand>{14},
    PassesToScripts<L2C_SearchMapTeleportCommand>{16},
    On<L2C_SearchMapTeleportInfoCommand>{
        [](SearchMapController&, const std::shared_ptr<Msg::L2C_SearchMapTeleportInfo>& points) {
            Features::TriggerEvent(17, points);
        }},
    PassesToScripts<L2C_SearchMapTouchCommand>{19},
    On<L2C_SearchMapTouchOptionCommand>{
        {.isQuiet = true, .isAll = true},
        [](SearchMapController&, const std::shared_ptr<Msg::L2C_SearchMapTouchOption>& reply) {
            Game::EventMgr().Fire(SearchMapTouchOptionEvent{reply});
            Features::TriggerEvent(20, reply);
        },
    },
};

}  // namespace

}  // namespace VurHotfixRunTime
