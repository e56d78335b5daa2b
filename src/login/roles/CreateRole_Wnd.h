#pragma once
#include "ui/framework/WindowBase.h"

namespace engine {
class InputField;
}

namespace VurHotfixRunTime {

class RoundSlide;
namespace CreateRoleEvent {
struct SlecetRoleIndexEvent;
}

// The page of CreateRoleWnd where a new role is made: a class from the wheel and a name.
class CreateRole_Wnd final : public WindowBase {
public:
    // One slot of a wheel of classes; the page of the lineage transfer shows them as well.
    struct CreateRole {
        engine::Node* mItemGo = nullptr;
        int UnitId = 0;
        std::string JobName;

        // Shows the unit's head.
        void RefreshData(int unitId, const std::string& jobName, IconOwner& icons);
        void SetSelected(bool selected) const;
    };

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefershShow(int slot);
    void OnSlecetRoleIndex(const CreateRoleEvent::SlecetRoleIndexEvent& event);
    void OnRandomName();
    void OnCreateBtn();
    void OnBackBtn();
    void onEndEdit(const std::string& text);

    engine::InputField* RenameText = nullptr;
    engine::Node* mCreateRole = nullptr;
    engine::Vec2 mInitialPos;
    RoundSlide* mRoundSlide = nullptr;
    std::vector<CreateRole> mCreateRoles;
    int SelectID = 0;
};

}  // namespace VurHotfixRunTime
