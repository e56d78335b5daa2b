#pragma once
#include "ui/pictures/WindowExtendCreateUnit.h"

struct CreatingRoleBase;

namespace VurHotfixRunTime {

namespace CreateRoleEvent {
struct GotoWndEvent;
struct SlecetRoleEvent;
}  // namespace CreateRoleEvent

class CreateRole_Wnd;
class SlecetRole_Wnd;

// Shows the account's roles on this server: the list of them, or the page where a new one is made. Beside the page
// stands the figure of the class that is chosen on it.
class CreateRoleWnd final : public WindowExtendCreateUnit {
public:
    // isTransfer: a lineage transfer, which chooses the class of the next life.
    void InitData(bool isTransfer);

protected:
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnSlecetRole(const CreateRoleEvent::SlecetRoleEvent& event);
    void OnGoTo(const CreateRoleEvent::GotoWndEvent& event);
    void ShowPage();
    void RefreshUI(bool isTransfer);
    void ShowSkill();

    SlecetRole_Wnd* mSlecetRole_Wnd = nullptr;
    CreateRole_Wnd* mCreateRole_Wnd = nullptr;

    bool mIsTransfer = false;
    bool IsCreate = false;  // the page for a new role is shown
    int SelectID = 0;       // the class's unit
    uint32_t SkinID = 0;
    WindowModel* mUnit = nullptr;
    const CreatingRoleBase* CreateRoleInfo = nullptr;
};

}  // namespace VurHotfixRunTime
