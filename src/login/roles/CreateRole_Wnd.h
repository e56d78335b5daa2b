#pragma once
#include "login/roles/ClassSlot.h"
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
    void ForgetName();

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
    std::vector<ClassSlot> mCreateRoles;
    int SelectID = 0;
};

}  // namespace VurHotfixRunTime
