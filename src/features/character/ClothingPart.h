#pragma once
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/people/UnitItem.h"
#include "ui/pictures/WindowExtendCreateUnit.h"
#include "ui/shared/WaitButton.h"

namespace Msg {
struct SkinInfo;
enum class SkinOpt : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

namespace BagWndEvent {
struct L2C_SkinInfoEvent;
}

// The dresses of the character and of his followers, to look at, to buy and to wear: a page of PackWnd.
class ClothingPart final : public WindowExtendCreateUnit {
public:
    // Sets the unit whose dresses are shown first; 0 for the character.
    void InitData(int unitId) { mUnitId = unitId; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    using Skin = std::shared_ptr<const Msg::SkinInfo>;
    void ShowOwned();
    void OnSkinChange();
    void Referesh(const BagWndEvent::L2C_SkinInfoEvent& event);
    void ShowRole(engine::Node* cell, int unitId);
    void RefereshClothing(int unitId);
    void SelectClothing(int skinId);
    void RefereshCharacter(int skinId);
    void Buy();
    void Change(Msg::SkinOpt option);

    Rows mRoles, mClothing;                      // keys: units in mRoles, rows of SkinBase in mClothing
    std::map<int, std::vector<Skin>> mRoleInfo;  // dresses by the unit that they fit
    std::map<engine::Node*, std::unique_ptr<UnitItem>> mHeads;
    WindowModel* mUnit = nullptr;
    WaitButton mWait;
    int mUnitId = 0;
};

}  // namespace VurHotfixRunTime
