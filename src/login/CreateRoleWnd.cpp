#include "login/CreateRoleWnd.h"

#include "login/ConnectionController.h"
#include "login/CreateRoleController.h"
#include "login/CreateRole_Wnd.h"
#include "login/LoginEvents.h"
#include "login/SlecetRole_Wnd.h"
#include "startup/Logger.h"
#include "startup/Pending.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/shared/CommonHelper.h"
#include "ui/widgets/AtlasHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<CreateRoleWnd, WindowBase>();

void CreateRoleWnd::InitData(bool isTransfer) {
    mIsTransfer = isTransfer;
    if (isTransfer) IsCreate = true;
}

void CreateRoleWnd::AfterInit() {
    engine::Node* panel = Find("CC");
    mJobTips = Find<engine::Image>("JobTips", panel);
    ModelParent = Find("Scaler", Find("UnitPreview", panel));
    mTalentImage = Find<engine::Image>("TalentImage", panel);
    mTalentText = Find<engine::Text>("TalentText", panel);
    mAttributesBG = Find("AttributesBG", panel);
    mSkillName = Find<engine::Text>("SkillName", mAttributesBG);
    mSkillDescribe = Find<engine::Text>("SkillDescribe", mAttributesBG);
    mSkillIcon = Find<engine::Image>("Image_Icon", mAttributesBG);
    mJobName = Find<engine::Text>("JobName", panel);
    StoryText = Find<engine::Text>("StoryText", panel);
    mVersion = FindByPath<engine::Text>("Text (2)/Text (3)");
}

void CreateRoleWnd::InitSubWindow() {
    mSlecetRole_Wnd = CreateChildWindow<SlecetRole_Wnd>(Find("Info"));
    mCreateRole_Wnd = CreateChildWindow<CreateRole_Wnd>(Find("Info"));
}

void CreateRoleWnd::AfterShow() {
    if (!mIsTransfer) Game::Get<ConnectionController>().NoticeContent();
    Listen<CreateRoleEvent::SlecetRoleEvent>(&CreateRoleWnd::OnSlecetRole);
    Listen<CreateRoleEvent::GotoWndEvent>(&CreateRoleWnd::OnGoTo);
    mVersion->SetText(CommonHelper::GetMessyBase(92));
    mSlecetRole_Wnd->Close();
    mCreateRole_Wnd->Close();
    if (!mIsTransfer) IsCreate = Game::Get<CreateRoleController>().CreatedRoleInfos.empty();
    ShowPage();
}

void CreateRoleWnd::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    mUnit = nullptr;
    mIsTransfer = false;
    SelectID = 0;
    mJobTips->sprite = nullptr;
    SetActive(mJobTips, false);
}

void CreateRoleWnd::ShowPage() {
    if (mIsTransfer)
        Pending("CreateRole_Reincarnation::Show");
    else if (IsCreate)
        mCreateRole_Wnd->Show();
    else
        mSlecetRole_Wnd->Show();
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

    SetPicture(mTalentImage, AtlasHelper::CreateRole, CreateRoleInfo->MainClass);
    mTalentText->SetText(CreateRoleInfo->Responsibility);
    SetPicture(mJobTips, AtlasHelper::CreateRole, CreateRoleInfo->JobName, [this] { mJobTips->SetNativeSize(); });
    const auto* unit = UnitBaseManager::instance().Find(CreateRoleInfo->JobId);
    mJobName->SetText(unit ? unit->Name : "");
    StoryText->SetText(CreateRoleInfo->StoryText);
    if (mUnit) DestroyUnit(mUnit);
    mUnit = CreateUnit(static_cast<uint32_t>(SelectID), ModelParent, SkinID, ECreateUnitType::CreateTeam);
    SetActive(mAttributesBG, IsCreate);
    if (IsCreate) ShowSkill();
}

// What the class is best at.
void CreateRoleWnd::ShowSkill() {
    const auto* skill = SkillBaseManager::instance().Find(CreateRoleInfo->MethodsTheId);
    if (!skill) return Logger::LogErrorFormat("can not find SkillBaseManager ID={0}", CreateRoleInfo->MethodsTheId);
    SetIcon(mSkillIcon, EIconType::Skill, skill->Icon);
    mSkillName->SetText(skill->Name);
    mSkillDescribe->SetText(CreateRoleInfo->Describe);
}

}  // namespace VurHotfixRunTime
