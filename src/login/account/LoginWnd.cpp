#include "login/account/LoginWnd.h"

#include "login/ConnectionController.h"
#include "login/LoginController.h"
#include "login/LoginEvents.h"
#include "login/ProcedureLogin.h"
#include "startup/basics/Utility.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sLoginWnd = Describe<LoginWnd, WindowBase>();
const auto sRegisteredWnd = Describe<RegisteredWnd, WindowBase>();

// Returns what was typed, without the white space around it.
std::string Typed(const engine::InputField* field) { return std::string(Utility::Text::Trim(field->Value())); }

void Complain(int textId) { MessageBoxWnd::ShowMsgBox(EStyle::Confirm, CommonHelper::GetTranslate(textId)); }

}  // namespace

void LoginWnd::AfterInit() {
    ProcedureLogin::CloseLoading();
    mAccount = Find<engine::InputField>("InputField_Account");
    mPassword = Find<engine::InputField>("InputField_Password");
    mVersion = Find<engine::Text>("CC/Text (2)/Text (3)");
    if (engine::Node* dropdown = TryFind("Dropdown")) mDropdown = dropdown->Get<engine::Dropdown>();
    if (mDropdown)
        mDropdown->onChanged.Add([this](int index) {
            const auto& entry = mSaved.at(static_cast<size_t>(index));
            Fill(entry.mAccount, entry.Password);
        });
    RegisterEventClick("Button_Regist", [] { Game::WindowsMgr().ShowWindow<RegisteredWnd>(); });
    RegisterEventClick("Button_Login", [this] { OnLoginBtnClick(); });
    mPassword->onReturn.Add([this] { OnLoginBtnClick(); });
    RegisterEventClick("Announcement", [] { Game::Get<ConnectionController>().NoticeContent(); });
}

void LoginWnd::AfterShow() {
    Listen<CreateRoleWndEvent::RegisteredAttr>(&LoginWnd::OnRegistered);
    mSaved = AccountInfo::Read();
    if (mDropdown) {
        std::vector<std::string> accounts;
        for (const auto& entry : mSaved) accounts.push_back(entry.mAccount);
        mDropdown->ClearOptions();
        mDropdown->AddOptions(accounts);
        mDropdown->SetValue(0, false);
        SetActive(mDropdown, !accounts.front().empty());  // on a new device there is nothing to choose
    }
    Fill(mSaved.front().mAccount, mSaved.front().Password);
    mVersion->SetText(CommonHelper::GetMessyBase(92));
}

void LoginWnd::Fill(const std::string& account, const std::string& password) {
    mAccount->SetText(account);
    mPassword->SetText(password);
}

void LoginWnd::OnRegistered(const CreateRoleWndEvent::RegisteredAttr& event) { Fill(event.mAccount, event.mPassword); }

void LoginWnd::OnLoginBtnClick() {
    const std::string account = Typed(mAccount), password = Typed(mPassword);
    if (account.empty() || password.empty()) return Complain(31070);
    Game::Get<LoginController>().ReqLogin(account, password);
}

void RegisteredWnd::AfterInit() {
    mAccount = Find<engine::InputField>("InputField_Account");
    mPassword = Find<engine::InputField>("InputField_Password");
    RegisterEventClick("Button_Cancel", [this] { Close(); });
    RegisterEventClick("Button_Mid", [this] { OnRegistBtnClick(); });
    mPassword->onReturn.Add([this] { OnRegistBtnClick(); });
}

// Listens for the new account, which closes the window. A refusal leaves the typed name and password as they are.
void RegisteredWnd::AfterShow() { Listen<CreateRoleWndEvent::RegisteredAttr>(&RegisteredWnd::OnRegistered); }

void RegisteredWnd::BeforeClose() {
    mAccount->SetText("");
    mPassword->SetText("");
}

void RegisteredWnd::OnRegistBtnClick() {
    const std::string account = Typed(mAccount), password = Typed(mPassword);
    if (account.empty() || password.empty()) return Complain(31071);
    Game::Get<LoginController>().ReqRegist(account, password);
}

void RegisteredWnd::OnRegistered(const CreateRoleWndEvent::RegisteredAttr&) { Close(); }

}  // namespace VurHotfixRunTime
