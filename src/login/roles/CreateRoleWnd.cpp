#include "login/roles/CreateRoleWnd.h"

#include "login/ConnectionController.h"
#include "login/LoginEvents.h"
#include "login/roles/CreateRoleController.h"
#include "login/roles/CreateRole_Wnd.h"
#include "login/roles/SlecetRole_Wnd.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/pictures/AtlasHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<CreateRoleWnd, WindowBase>();

void CreateRoleWnd::InitData(bool isTransfer) {
    mIsTransfer = isTransfer;
    if (isTransfer) IsCreate = true;
}

void CreateRoleWnd::InitSubWindow() {
    mSlecetRole_Wnd = CreateChildWindow<SlecetRole_Wnd>(Find("Info"));
    mCreateRole_Wnd = CreateChildWindow<CreateRole_Wnd>(Find("Info"));
}

void CreateRoleWnd::AfterShow() {
    if (!mIsTransfer) Game::Get<ConnectionController>().NoticeContent();
    Listen<CreateRoleEvent::SlecetRoleEvent>(&CreateRoleWnd::OnSlecetRole);
    Listen<CreateRoleEvent::GotoWndEvent>(&CreateRoleWnd::OnGoTo);
    SetText("Text (2)/Text (3)", CommonHelper::GetMessyBase(92));
    SetActive("CC", false);  // hidden until a class is chosen
    mSlecetRole_Wnd->Close();
    mCreateRole_Wnd->Close();
    if (!mIsTransfer) IsCreate = Game::Get<CreateRoleController>().CreatedRoleInfos.empty();
    ShowPage();
}

void CreateRoleWnd::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    mCreateRole_Wnd->ForgetName();  // clears the typed name: it is taken now, or was meant for another account
    mUnit = nullptr;
    mIsTransfer = false;
    SelectID = 0;
}

void CreateRoleWnd::ShowPage() {
    WindowBase* page = IsCreate ? static_cast<WindowBase*>(mCreateRole_Wnd) : mSlecetRole_Wnd;
    if (mIsTransfer) page = CreateChildWindow("CreateRole_Reincarnation", Find("Info"));
    if (page) page->Show();
}

void CreateRoleWnd::OnGoTo(const CreateRoleEvent::GotoWndEvent& event) {
    IsCreate = event.IsCreate;
    ShowPage();
}

void CreateRoleWnd::OnSlecetRole(const CreateRoleEvent::SlecetRoleEvent& event) {
    SelectID = event.SelectID;
    SkinID = event.SkinID;
    RefreshUI(event.IsTransfer);
}

void CreateRoleWnd::RefreshUI(bool isTransfer) {
    const int ifCreating = mIsTransfer || isTransfer ? 0 : 1;
    const auto& rows = CreatingRoleBaseManager::instance().Rows();
    const auto row = std::ranges::find_if(
        rows, [&](const auto& one) { return one.JobId == SelectID && one.IfCreating == ifCreating; });
    if (row != rows.end()) CreateRoleInfo = &*row;
    if (!CreateRoleInfo) return;
    SetActive("CC", true);

    SetPicture("TalentImage", AtlasHelper::CreateRole, CreateRoleInfo->MainClass);
    SetText("TalentText", CreateRoleInfo->Responsibility);
    auto* title = Find<engine::Image>("JobTips");
    SetPicture(title, AtlasHelper::CreateRole, CreateRoleInfo->JobName, [title] { title->SetNativeSize(); });
    const auto* unit = UnitBaseManager::instance().Find(CreateRoleInfo->JobId);
    SetText("JobName", unit ? unit->Name : "");
    SetText("StoryText", CreateRoleInfo->StoryText);
    for (const char* view : {"TalentView", "StoryView"}) Find<engine::ScrollView>(view)->ScrollToTop();
    if (mUnit) DestroyUnit(mUnit);
    mUnit = CreateUnit(static_cast<uint32_t>(SelectID), Find("Scaler"), SkinID, ECreateUnitType::CreateTeam);
    SetActive("AttributesBG", IsCreate);
    if (IsCreate) ShowSkill();
}

// Shows the skill that the class is best at.
void CreateRoleWnd::ShowSkill() {
    const auto* skill = SkillBaseManager::instance().Find(CreateRoleInfo->MethodsTheId);
    if (!skill) return Logger::LogErrorFormat("can not find SkillBaseManager ID={0}", CreateRoleInfo->MethodsTheId);
    SetIcon("Image_Icon", EIconType::Skill, skill->Icon, Find("AttributesBG"));
    SetText("SkillName", skill->Name);
    SetText("SkillDescribe", CreateRoleInfo->Describe);
}

}  // namespace VurHotfixRunTime
