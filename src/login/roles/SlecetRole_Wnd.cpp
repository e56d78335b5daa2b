#include "login/roles/SlecetRole_Wnd.h"

#include "clock/HeartBeatController.h"
#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "engine/ui/TextLayout.h"
#include "framework/Records.h"
#include "login/LoginController.h"
#include "login/LoginEvents.h"
#include "login/roles/CreateRoleController.h"
#include "login/roles/RoleCard.h"
#include "protocol/CreateRole.h"
#include "ui/Window.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sSlecetRole = Describe<SlecetRole_Wnd, WindowBase>();
const auto sDeleteRole = Describe<MessageBoxWnd_DeleteRole, WindowBase>();

constexpr engine::Vec2 kSlide{300, 0};
constexpr float kSlideTime = 0.5f;
constexpr int kWaiting = 0;  // the timer that closes the waiting window

auto& Roles() { return Game::Get<CreateRoleController>().CreatedRoleInfos; }

// Returns "1:2:5" for hours, minutes and seconds.
std::string TimeLeft(int64_t seconds) {
    const int64_t hours = seconds / 3600, minutes = seconds / 60 % 60;
    return hours > 0 ? engine::Format("{0}:{1}:{2}", hours, minutes, seconds % 60)
                     : engine::Format("{0}:{1}", minutes, seconds % 60);
}

std::shared_ptr<Msg::CreatedRoleInfo> SampleRole(int64_t id, uint32_t unit, const char* name, int64_t removed) {
    auto role = std::make_shared<Msg::CreatedRoleInfo>();
    role->PlayerId = id;
    role->UnitId = unit;
    role->Name = name;
    role->Level = static_cast<uint32_t>(10 * id);
    role->RemoveTime = removed;
    return role;
}
const SampleData sRoles{[] {
    const int64_t inAnHour = HeartBeatController::MSecond() + 3'725'000;
    Roles() = {SampleRole(4, 1010, "阿雾", 0), SampleRole(3, 1070, "沈照夜", inAnHour)};
}};
const SampleWindow<MessageBoxWnd_DeleteRole> sDelete{SampleRole(4, 1010, "阿雾", 0)};

}  // namespace

void SlecetRole_Wnd::AfterInit() {
    mSlecetRole = Find("RoleListView_LoopVertical/Content");
    mInitialPos = mSlecetRole->Rect()->AnchoredPosition();
    engine::MoveAnchored(mSlecetRole, mInitialPos - kSlide, 0);
    mNameLevelText = Find<engine::Text>("NameLevelText");
    mDeleteBtn = Find("DeleteBtn");
    mRegainBtn = Find("RegainBtn");
    for (size_t row = 0; row < mSlecetRole->ChildCount(); ++row)
        RegisterEventClick(mSlecetRole->Child(row), [this, row] { row < Roles().size() ? RefershShow(row) : Goto(); });
    RegisterEventClick("EnterBtn", [this] { OnEnterBtn(); });
    RegisterEventClick(mDeleteBtn, [this] {
        if (mSlecetInfo && mSlecetInfo->RemoveTime == 0)
            Game::WindowsMgr().ShowWindow<MessageBoxWnd_DeleteRole>(mSlecetInfo);
    });
    RegisterEventClick(mRegainBtn, [this] { OnRegainBtn(); });
}

void SlecetRole_Wnd::AfterShow() {
    Listen<DelRoleEvent>(&SlecetRole_Wnd::OnDelRole);
    RefreshRoleList();
    if (!Roles().empty()) RefershShow(LastPlayed());
    engine::MoveAnchored(mSlecetRole, mInitialPos, kSlideTime);
}

void SlecetRole_Wnd::BeforeClose() {
    for (const auto& row : mSlecetRole->Children()) ShowRow(row.get(), nullptr);
    mTimer.Clear();
    mSlecetInfo = nullptr;
}

size_t SlecetRole_Wnd::LastPlayed() const {
    const auto records = LastLoginRoleInfo::Read();
    const auto* last = FindByUID(records, Game::Get<LoginController>().UID);
    return PlaceOf(last ? last->playerId : 0);
}

size_t SlecetRole_Wnd::PlaceOf(int64_t playerId) {
    const auto& roles = Roles();
    const auto role = std::ranges::find(roles, playerId, [](const Info& one) { return one->PlayerId; });
    return role == roles.end() ? 0 : static_cast<size_t>(role - roles.begin());
}

// ---- The rows of the list

void SlecetRole_Wnd::RefreshRoleList() {
    const auto& roles = Roles();
    for (size_t index = 0; index < mSlecetRole->ChildCount(); ++index) {
        engine::Node* row = mSlecetRole->Child(index);
        SetActive(row, index < std::max(roles.size(), MaxCreatedRole));
        ShowRow(row, index < roles.size() ? roles[index] : nullptr);
    }
}

// Shows a role in its row. Without a role the row offers to make one.
void SlecetRole_Wnd::ShowRow(engine::Node* row, const Info& role) {
    SetActive("CreatBtn", !role, row);
    SetActive("RoleInfo", role != nullptr, row);
    SetActive("Inheritor_Bg", role && IsTransferred(*role), row);
    SetActive("Countdown", role && role->RemoveTime > 0, row);
    if (!role) return SetActive("Selected", false, row);
    ShowRole(row, *role, *this);
    UIHelper::GreyImage(Find<engine::Image>("Avatar", row), role->RemoveTime > 0);
    if (role->RemoveTime > 0) ShowCountdown(row, *role);
}

void SlecetRole_Wnd::ShowCountdown(engine::Node* row, const Msg::CreatedRoleInfo& role) {
    CountDownTo(
        Find<engine::Text>("Text (1)", Find("Countdown", row)), role.RemoveTime,
        [id = role.PlayerId] {
            Game::EventMgr().Fire(DelRoleEvent{nullptr, true, id});
        },
        &TimeLeft);
}

void SlecetRole_Wnd::RefershShow(size_t index) {
    mSlecetInfo = Roles().at(index);
    for (size_t row = 0; row < mSlecetRole->ChildCount(); ++row)
        SetActive("Selected", row == index, mSlecetRole->Child(row));
    mNameLevelText->SetText(engine::Format("Lv{0} {1}", mSlecetInfo->Level, engine::PlainWords(mSlecetInfo->Name)));
    ShowDeleteButtons();
    Game::EventMgr().FireNow(CreateRoleEvent::SlecetRoleEvent{static_cast<int>(mSlecetInfo->UnitId),
                                                              mSlecetInfo->SkinId, IsTransferred(*mSlecetInfo)});
}

void SlecetRole_Wnd::ShowDeleteButtons() {
    SetActive(mDeleteBtn, mSlecetInfo && mSlecetInfo->RemoveTime == 0);
    SetActive(mRegainBtn, mSlecetInfo && mSlecetInfo->RemoveTime > 0);
}

// ---- The player's presses on the page's buttons

void SlecetRole_Wnd::Goto() {
    SetActive(mDeleteBtn, false);
    SetActive(mRegainBtn, false);
    engine::MoveAnchored(mSlecetRole, mInitialPos - kSlide, kSlideTime).OnComplete([this] {
        Game::EventMgr().FireNow(CreateRoleEvent::GotoWndEvent{true});
        Close();
    });
}

void SlecetRole_Wnd::OnEnterBtn() {
    if (!mSlecetInfo) return;
    if (mSlecetInfo->RemoveTime != 0) return TipsWnd::ShowText(12163);
    Game::Get<CreateRoleController>().ReqEnterGame(mSlecetInfo->PlayerId);
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
    mTimer.AddTimer(5, kWaiting, [this](int number) {
        mTimer.RemoveTimer(number);
        Game::WindowsMgr().CloseWindow<WaitingWnd>();
    });
}

void SlecetRole_Wnd::OnRegainBtn() {
    if (!mSlecetInfo || mSlecetInfo->RemoveTime <= 0) return;
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(12162), [id = mSlecetInfo->PlayerId] {
        Game::Get<CreateRoleController>().ReqDelRole(id, Msg::DelRoleType::Cancle);
    });
}

// ---- Updating the list: after the server's answer to a deletion, and when a deleted role is gone for good

void SlecetRole_Wnd::OnDelRole(const DelRoleEvent& event) {
    if (event.Update) return OnTimeOver(event.playerId);
    const auto& roles = Roles();
    for (size_t index = 0; index < std::min(roles.size(), mSlecetRole->ChildCount()); ++index)
        if (roles[index]->PlayerId == event.playerId) ShowRow(mSlecetRole->Child(index), roles[index]);
    if (mSlecetInfo) mSlecetInfo = Records::Find(roles, &Msg::CreatedRoleInfo::PlayerId, mSlecetInfo->PlayerId);
    ShowDeleteButtons();
}

void SlecetRole_Wnd::OnTimeOver(int64_t playerId) {
    std::erase_if(Roles(), [&](const Info& role) { return role->PlayerId == playerId; });
    RefreshRoleList();
    // The chosen role may stand in another row now.
    const int64_t chosen = mSlecetInfo ? std::exchange(mSlecetInfo, nullptr)->PlayerId : 0;
    Roles().empty() ? Goto() : RefershShow(PlaceOf(chosen));
}

// ---- The box that asks before a deletion

void MessageBoxWnd_DeleteRole::AfterInit() {
    RegisterEventClick("CC/offset/Button_Cloese", [this] { Close(); });
    RegisterEventClick("CC/offset/Button/Button_Cancel", [this] { Close(); });
    RegisterEventClick("CC/offset/Button/Button_Mid", [this] { OnConfirm(); });
}

void MessageBoxWnd_DeleteRole::AfterShow() {
    Find<engine::InputField>("CC/offset/InputField")->SetText("");
    SetText("CC/offset/Text_Content", CommonHelper::Format(12160, engine::PlainWords(m_slecetInfo->Name)));
}

void MessageBoxWnd_DeleteRole::OnConfirm() {
    if (Find<engine::InputField>("CC/offset/InputField")->Value() != CommonHelper::GetTranslate(12164)) return;
    Game::Get<CreateRoleController>().ReqDelRole(m_slecetInfo->PlayerId, Msg::DelRoleType::Roldel);
    Close();
}

}  // namespace VurHotfixRunTime
