#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/shared/ItemBox.h"
#include "ui/widgets/Rows.h"

namespace Msg {
struct L2C_WbSettle;
struct SettleObjList;
}  // namespace Msg

namespace VurHotfixRunTime {

// What a fight against the world's boss has brought: the damage, what each one learned, the rewards.
class WorldBossFinishWnd final : public WindowBase {
public:
    using Settlement = std::shared_ptr<const Msg::L2C_WbSettle>;
    const char* BundleName() const override { return "WorldBossFinish"; }
    void InitData(Settlement settlement) { mSettleData = std::move(settlement); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mRewardContent.Clear(); }

private:
    void RefreshRetinue(engine::Node* row, const Msg::SettleObjList& member);

    Settlement mSettleData;
    Rows mRetinueContent;
    ItemBoxes mRewardContent;
};

}  // namespace VurHotfixRunTime
