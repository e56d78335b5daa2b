#pragma once
#include "engine/Registered.h"
#include "ui/framework/WindowBase.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// The buttons of a box, as bits.
enum class EStyle { Confirm = 1, Cancel = 2, All = 3 };

// The base of all boxes that ask something: a text, two buttons, their handlers. The box closes before a handler runs,
// so that the handler may open it again. New questions wait until the open one is answered: none takes its place under
// the finger. When a box is closed without an answer, the waiting questions are dropped.
class BoxWnd : public WindowBase, public engine::Registered<BoxWnd> {
public:
    using Handle = std::function<void()>;
    bool IsLoadAsync() const override { return false; }

    // Returns the open box, or null.
    static const BoxWnd* Open();
    // Brings the open question to the front. Call it after opening a window that the player did not ask for.
    static void ComeToTop();
    // Drops all waiting questions, for instance at a change of scene.
    static void ForgetWaiting();

    // These answer the question, by a click or from code in the player's place.
    void OnConfirm();
    void OnCancel();

protected:
    BoxWnd() { SetWindowType(EWindowType::Tips); }
    // Shows the question as soon as no other one is open. Of another player's questions only the last one waits.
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
    // Shows a message box. The close handle runs when the player closes it without an answer.
    static void ShowMsgBox2(EStyle style, const std::string& content, Handle confirmHandle, Handle cancelHandle,
                            Handle closeHandle, const std::string& cancel = "取消",
                            const std::string& confirm = "确定");
    // Shows a question that another player asks.
    static void ShowMsgBoxOf(int64_t playerId, const std::string& content, Handle confirmHandle);

protected:
    void OnClose() override { Answer(mCloseHandle); }

private:
    struct Question;
    static void ShowQuestion(const Question& question);
    Handle mCloseHandle;
};

}  // namespace VurHotfixRunTime
