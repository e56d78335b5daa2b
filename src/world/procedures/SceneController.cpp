#include "world/procedures/SceneController.h"

#include "framework/OnCommand.h"
#include "protocol/SceneCommands.h"
#include "world/procedures/ProcedureHelper.h"

namespace VurHotfixRunTime {

struct SceneController::Replies {
    static inline const OnCommand<&SceneController::OnNoticeTransScene> sNoticeTransScene;
};

void SceneController::OnNoticeTransScene(const L2C_NoticeTransSceneCommand& notice) {
    const EProcedureType next = ProcedureHelper::SrvType2LocalType(notice.Data->Scene);
    Game::EventMgr().FireNow(ProcedureEvents::TransProcedureArgs{next});
    SceneID = next;
}

}  // namespace VurHotfixRunTime
