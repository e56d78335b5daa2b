#pragma once
#include "login/DeviceRecords.h"
#include "ui/framework/WindowBase.h"

namespace engine {
class Dropdown;
class InputField;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

namespace CreateRoleWndEvent {
struct RegisteredAttr;
}

// Asks for account and password, and offers the accounts that were used on this device before.
class LoginWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Fill(const std::string& account, const std::string& password);
    void OnRegistered(const CreateRoleWndEvent::RegisteredAttr& event);
    void OnLoginBtnClick();

    engine::InputField *mAccount = nullptr, *mPassword = nullptr;
    engine::Dropdown* mDropdown = nullptr;
    engine::Text* mVersion = nullptr;
    std::vector<AccountInfo> mSaved;
};

// Makes a new account on the platform server.
class RegisteredWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnRegistered(const CreateRoleWndEvent::RegisteredAttr& event);
    void OnRegistBtnClick();
    engine::InputField *mAccount = nullptr, *mPassword = nullptr;
};

}  // namespace VurHotfixRunTime
