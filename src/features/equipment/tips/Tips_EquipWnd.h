#pragma once
#include "features/equipment/tips/EquipTips.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The tip of a piece of equipment, wherever it is touched: opened by TipsHelper::ShowEquipTips. From the left: the
// compared piece and its suit, then the piece itself and its suit.
class Tips_EquipWnd : public WindowBase, public IEquipTips {
public:
    Tips_EquipWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(std::shared_ptr<ItemData> itemData, OpenBuildingType OpType, engine::Node* aimsObj) override;
    void SetEquipCompared(EquipCompared compared) override;
    void SetEquipComparison(std::shared_ptr<ItemData> comparedData, std::vector<std::shared_ptr<Msg::Slot>> slots,
                            int64_t unitId, bool replace) override;

protected:
    void AfterInit() override;

private:
    void SetButton(std::string_view name, const TipsAction& action);
    void OnComparison();
    void OnLockBtn();

    EquipTips m_EquipTips, m_ComparisonEquipTips;
    SuitTips m_SuitTips, m_ComparisonSuitTips;
    std::shared_ptr<ItemData> m_ItemData;
    OpenBuildingType m_OpenBuildingType = OpenBuildingType::Bag;
    engine::Ref<engine::Node> m_ItemGo;
};

}  // namespace VurHotfixRunTime
