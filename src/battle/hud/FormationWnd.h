#pragma once
#include "ui/pictures/WindowExtendCreateUnit.h"

namespace VurHotfixRunTime {

// Sets the order in which the party walks: the leader drags a member onto another's place to swap them.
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

    std::vector<UnitItem> mUnitItemList;  // in the order in which the party walks
    std::vector<int64_t> mAlignUUIDList;  // the member planned for each place
};

}  // namespace VurHotfixRunTime
