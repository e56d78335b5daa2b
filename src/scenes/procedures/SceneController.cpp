#include "scenes/procedures/SceneController.h"

#include "framework/commands/On.h"
#include "protocol/SceneCommands.h"
#include "scenes/procedures/ProcedureHelper.h"
#include "ui/boxes/TipsWnd.h"

namespace VurHotfixRunTime {

struct SceneController::Replies {
    static inline const Handlers sAll{
        On<L2C_NoticeTransSceneCommand>{[](SceneController& me, const auto& notice) {
            const EProcedureType next = ProcedureHelper::SrvType2LocalType(notice.Scene);
            Game::EventMgr().FireNow(ProcedureEvents::TransProcedureArgs{next});
            me.SceneID = next;
        }},
    };
};

bool SceneController::IsAtHome() const { return SceneID == EProcedureType::House || SceneID == EProcedureType::Farm; }

bool SceneController::CheckAtHome() const {
    constexpr int kNotNow = 543;  // id of a text
    if (!IsAtHome()) TipsWnd::ShowText(kNotNow);
    return IsAtHome();
}

}  // namespace VurHotfixRunTime
