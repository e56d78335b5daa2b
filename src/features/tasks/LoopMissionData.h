#pragma once
#include "features/tasks/TaskInfo.h"
#include "ui/lists/LoopItemIndex.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// A row of the task list.
class LoopMissionData final : public ListCell<LoopMissionData> {
    void Find() override;
    void RefreshData() override;
    void OnClick();
    void ShowSelected();

    engine::Node *mSelectBg = nullptr, *mAccept = nullptr, *mFinish = nullptr;
    engine::Text* mMissionTitleName = nullptr;
    TaskInfoPtr mTaskInfo;
};

}  // namespace VurHotfixRunTime
