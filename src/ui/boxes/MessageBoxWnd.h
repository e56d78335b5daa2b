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
// player chose may open it again. A question stays until it is answered, and others wait behind it: nothing takes its
// place under the finger. Where a box is closed from elsewhere, those go as well.
class BoxWnd : public WindowBase, public engine::Registered<BoxWnd> {
public:
    using Handle = std::function<void()>;
    bool IsLoadAsync() const override { return false; }

    // The one that stands, if any.
    static const BoxWnd* Open();
    // For who opens a window that nobody asked for just then: the question that stands lies above it.
    static void ComeToTop();
    // The questions that wait behind it end with their scene.
    static void ForgetWaiting();

    // For who answers in the player's place.
    void OnConfirm();
    void OnCancel();

protected:
    BoxWnd() { SetWindowType(EWindowType::Tips); }
    // Has the question shown when no other one stands. Of another player's only the last one waits.
    static void Ask(std::function<void()> show, int64_t playerId = 0);

    void AfterInit() override;
    void BeforeClose() override;
    void Answer(Handle& handle);
    void SetShowData(EStyle style, const std::string& content, Handle confirmHandle, Handle cancelHandle);
    virtual void OnClose();

    engine::Text *mMsgContentLabel = nullptr, *mCanceText = nullptr, *mConfirmText = nullptr;
    engine::Node *mCanceBtn = nullptr, *mConfirmBtn = nullptr;
    Handle mConfirmHandle, mCancelHandle;

private:
    bool mIsAnswered = false;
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
    // Another player asks.
    static void ShowMsgBoxOf(int64_t playerId, const std::string& content, Handle confirmHandle);

protected:
    void OnClose() override { Answer(mCloseHandle); }

private:
    struct Question;
    static void ShowQuestion(const Question& question);
    Handle mCloseHandle;
};

}  // namespace VurHotfixRunTime
