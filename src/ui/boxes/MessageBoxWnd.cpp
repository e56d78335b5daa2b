#include "ui/boxes/MessageBoxWnd.h"

#include "engine/ui/Graphic.h"
#include "framework/registry/Registry.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<MessageBoxWnd, WindowBase>();

constexpr int kCancel = 31123, kConfirm = 31124;

bool Has(EStyle style, EStyle button) { return (static_cast<int>(style) & static_cast<int>(button)) != 0; }

}  // namespace

// ---- What all boxes share

const BoxWnd* BoxWnd::Open() {
    const auto open = std::ranges::find_if(All(), [](const BoxWnd* box) { return box->IsVisible(); });
    return open == All().end() ? nullptr : *open;
}

void BoxWnd::AfterInit() {
    mMsgContentLabel = Find<engine::Text>("Text_Content");
    mConfirmBtn = Find("Button_Mid");
    mConfirmText = Find<engine::Text>("Text", mConfirmBtn);
    mCanceBtn = Find("Button_Cancel");
    mCanceText = Find<engine::Text>("Text", mCanceBtn);
    RegisterEventClick(mConfirmBtn, [this] { OnConfirm(); });
    RegisterEventClick(mCanceBtn, [this] { OnCancel(); });
    RegisterEventClick("Button_Cloese", [this] { OnClose(); });
}

void BoxWnd::SetShowData(EStyle style, const std::string& content, Handle confirmHandle, Handle cancelHandle) {
    mMsgContentLabel->SetText(content);
    mConfirmHandle = std::move(confirmHandle);
    mCancelHandle = std::move(cancelHandle);
    SetActive(mConfirmBtn, Has(style, EStyle::Confirm));
    SetActive(mCanceBtn, Has(style, EStyle::Cancel));
}

void BoxWnd::OnConfirm() {
    const Handle chosen = std::exchange(mConfirmHandle, {});
    Close();
    if (chosen) chosen();
}

void BoxWnd::OnCancel() {
    const Handle chosen = std::exchange(mCancelHandle, {});
    Close();
    if (chosen) chosen();
}

void BoxWnd::OnClose() { Close(); }

// ---- The message box

void MessageBoxWnd::ShowMsgBox(EStyle style, const std::string& content, Handle confirmHandle, Handle cancelHandle,
                               const std::string& cancel, const std::string& confirm) {
    ShowMsgBox2(style, content, std::move(confirmHandle), std::move(cancelHandle), {}, cancel, confirm);
}

void MessageBoxWnd::ShowMsgBox2(EStyle style, const std::string& content, Handle confirmHandle, Handle cancelHandle,
                                Handle closeHandle, const std::string& cancel, const std::string& confirm) {
    auto* box = Game::WindowsMgr().ShowWindow<MessageBoxWnd>();
    box->SetShowData(style, content, std::move(confirmHandle), std::move(cancelHandle));
    box->mCloseHandle = std::move(closeHandle);
    box->mCanceText->SetText(cancel == "取消" ? CommonHelper::GetTranslate(kCancel, cancel) : cancel);
    box->mConfirmText->SetText(confirm == "确定" ? CommonHelper::GetTranslate(kConfirm, confirm) : confirm);
}

void MessageBoxWnd::OnClose() {
    const Handle chosen = std::exchange(mCloseHandle, {});
    Close();
    if (chosen) chosen();
}

}  // namespace VurHotfixRunTime
