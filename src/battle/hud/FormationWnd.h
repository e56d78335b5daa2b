#pragma once
#include "ui/pictures/WindowExtendCreateUnit.h"

namespace VurHotfixRunTime {

// Who walks where: the leader drags one member onto the place of another.
class FormationWnd final : public WindowExtendCreateUnit {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    struct UnitItem {
        engine::Node* RootGo;
        WindowModel* mUnit = nullptr;
    };
    void InitAlignList();
    void Refresh();
    void ShowMember(UnitItem& place, int64_t uuid);
    void RegistDrag(int place);
    void DropOn(int place, const engine::Node* target);
    void OnClickReAlign() const;

    std::vector<UnitItem> mUnitItemList;  // the first walks ahead
    std::vector<int64_t> mAlignUUIDList;  // who is to stand there
};

}  // namespace VurHotfixRunTime
