#pragma once
#include "framework/OnCommand.h"
#include "world/procedures/ProcedureTypes.h"

namespace VurHotfixRunTime {

struct L2C_NoticeTransSceneCommand;

// The server moves the player to another scene.
class SceneController final : public ControllerBase {
public:
    // The kind of scene the player is in or on the way to.
    EProcedureType SceneID = EProcedureType::Invalid;

private:
    void OnNoticeTransScene(const L2C_NoticeTransSceneCommand& notice);
    static inline const OnCommand<&SceneController::OnNoticeTransScene> sNoticeTransScene;
};

}  // namespace VurHotfixRunTime
