#pragma once
#include "engine/Registered.h"
#include "ui/framework/WindowBase.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// Which buttons a box has; their bits.
enum class EStyle { Confirm = 1, Cancel = 2, All = 3 };

// What the boxes that ask something share: a text, two buttons and what they do. The box closes first, so that what the
// player chose may open it again. An open box that is asked for anew forgets its first question.
class BoxWnd : public WindowBase, public engine::Registered<BoxWnd> {
public:
    using Handle = std::function<void()>;
    bool IsLoadAsync() const override { return false; }

    // The one that stands, if any.
    static const BoxWnd* Open();

    // For who answers in the player's place.
    void OnConfirm();
    void OnCancel();

protected:
    BoxWnd() { SetWindowType(EWindowType::Tips); }
    void AfterInit() override;
    void SetShowData(EStyle style, const std::string& content, Handle confirmHandle, Handle cancelHandle);
    virtual void OnClose();

    engine::Text *mMsgContentLabel = nullptr, *mCanceText = nullptr, *mConfirmText = nullptr;
    engine::Node *mCanceBtn = nullptr, *mConfirmBtn = nullptr;
    Handle mConfirmHandle, mCancelHandle;
};

// Asks the player, with up to two buttons.
//
//   MessageBoxWnd::ShowMsgBox(EStyle::All, "要离开队伍吗？", [this] { ReqLeave(); });
class MessageBoxWnd final : public BoxWnd {
public:
    using EStyle = VurHotfixRunTime::EStyle;
    static void ShowMsgBox(EStyle style, const std::string& content, Handle confirmHandle = {},
                           Handle cancelHandle = {}, const std::string& cancel = "取消",
                           const std::string& confirm = "确定");
    // The close handle runs when the player answers neither way.
    static void ShowMsgBox2(EStyle style, const std::string& content, Handle confirmHandle, Handle cancelHandle,
                            Handle closeHandle, const std::string& cancel = "取消",
                            const std::string& confirm = "确定");

protected:
    void OnClose() override;

private:
    Handle mCloseHandle;
};

}  // namespace VurHotfixRunTime
