#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/lists/TagTool.h"
#include "ui/lists/UIGridTool.h"
#include "ui/shared/WaitButton.h"

namespace Msg {
enum class BuildType : int32_t;
}

namespace VurHotfixRunTime {

struct BuildingInfo;
namespace BuildingWndEvent {
struct BuildingLvUp;
}

// Raises the level of the restaurant and the training hall: shows what the next level brings, costs and requires.
class BuildingLevelWnd final : public WindowBase {
public:
    // Chooses the building to show; without this call, the last one is shown again.
    void InitData(int buildType) { mSelectBuildType = static_cast<Msg::BuildType>(buildType); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshInfo();
    void OnLevelBtn();
    void OnLevelCallBack(const BuildingWndEvent::BuildingLvUp& event);
    const BuildingInfo* Building() const;

    std::optional<TagTool> mTags;
    Msg::BuildType mSelectBuildType{};
    UIGridTool mMaterials;
    std::map<int, CostLine> mCosts;  // one for each material
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
