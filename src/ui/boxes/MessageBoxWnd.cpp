/*
 * Asks questions one at a time. Ask shows a question at once or, while a box is open, puts it into
 * a queue that serves all boxes. Answer takes the chosen handler, closes the box and then runs the
 * handler. On closing, BeforeClose starts the delayed showing of the next question, or empties the
 * queue if nobody answered. Player numbers let a waiting question be replaced or withdrawn.
 */
#include "ui/boxes/MessageBoxWnd.h"

#include "engine/Task.h"
#include "engine/ui/Graphic.h"
#include "framework/registry/Registry.h"
#include "ui/boxes/HeldQuestion.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<MessageBoxWnd, WindowBase>();

constexpr int kCancel = 31123, kConfirm = 31124;

// Tests one button's bit: All is 3, and 3 & 2 finds Cancel; Confirm is 1, and 1 & 2 gives 0.
bool Has(EStyle style, EStyle button) { return (static_cast<int>(style) & static_cast<int>(button)) != 0; }

// ---- Questions that wait until the open question is answered

struct Waiting {
    int64_t playerId;
    std::function<void()> show;
};
std::deque<Waiting> sWaiting;
int64_t sAsking = 0;  // the player whose question the message box has shown last

void ForgetWaitingOf(int64_t playerId) {
    std::erase_if(sWaiting, [playerId](const Waiting& one) { return one.playerId == playerId; });
}

// Shows the next question a moment after the last answer: a double tap must not answer what nobody has read.
engine::Task<> ShowNext() {
    constexpr float kMoment = 0.4f;
    co_await engine::Seconds(kMoment);
    // Checked after the pause, because the queue may have been emptied meanwhile, or the answer's
    // handler may have opened another box. In that case the closing of that box starts the next
    // attempt.
    if (sWaiting.empty() || BoxWnd::Open()) co_return;
    const Waiting next = std::move(sWaiting.front());
    sWaiting.pop_front();
    next.show();
}

}  // namespace

// ---- BoxWnd, the base of all boxes

const BoxWnd* BoxWnd::Open() {
    const auto open = std::ranges::find_if(All(), [](const BoxWnd* box) { return box->IsVisible(); });
    return open == All().end() ? nullptr : *open;
}

void BoxWnd::ComeToTop() {
    if (const BoxWnd* box = Open()) Game::WindowsMgr().ShowWindowByName(box->BundleName());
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

// The number 0 means no particular player, and such questions all wait. With any other number the
// newer question replaces the older: if player 7 asks twice, only the second waits, at the end of
// the queue.
void BoxWnd::Ask(std::function<void()> show, int64_t playerId) {
    if (!Open()) return show();
    if (playerId) ForgetWaitingOf(playerId);
    sWaiting.push_back({playerId, std::move(show)});
}

void BoxWnd::ForgetWaiting() { sWaiting.clear(); }

void BoxWnd::BeforeClose() {
    // Comes before the test below, so that an unanswered close leaves nothing to show next.
    if (!mIsAnswered) ForgetWaiting();
    if (!sWaiting.empty()) ShowNext().Forget();
}

void BoxWnd::Answer(Handle& handle) {
    // Moves the handler out of the box first: it may ask a new question, which would overwrite the
    // stored function while it runs.
    const Handle chosen = std::exchange(handle, {});
    // Holds only during Close, where it tells BeforeClose to keep the waiting questions.
    mIsAnswered = true;
    Close();
    mIsAnswered = false;
    if (chosen) chosen();
}

void BoxWnd::OnConfirm() { Answer(mConfirmHandle); }
void BoxWnd::OnCancel() { Answer(mCancelHandle); }

// Counts as an answer although no handler runs, so the waiting questions stay in the queue.
void BoxWnd::OnClose() {
    Handle none;
    Answer(none);
}

// ---- The message box

void MessageBoxWnd::ShowMsgBox(EStyle style, const std::string& content, Handle confirmHandle, Handle cancelHandle,
                               const std::string& cancel, const std::string& confirm) {
    ShowMsgBox2(style, content, std::move(confirmHandle), std::move(cancelHandle), {}, cancel, confirm);
}

struct MessageBoxWnd::Question {
    EStyle style;
    std::string content;
    Handle confirmHandle, cancelHandle, closeHandle;
    std::string cancel = "取消", confirm = "确定";
    int64_t playerId = 0;
};

void MessageBoxWnd::ShowQuestion(const Question& question) {
    // The names follow the order of Question's fields; a field added there needs a name here.
    const auto& [style, content, confirmHandle, cancelHandle, closeHandle, cancel, confirm, playerId] = question;
    auto* box = Game::WindowsMgr().ShowWindow<MessageBoxWnd>();
    box->SetShowData(style, content, confirmHandle, cancelHandle);
    box->mCloseHandle = closeHandle;
    sAsking = playerId;
    // Only the default labels are translated; a caller's own label is shown as given.
    box->mCanceText->SetText(cancel == "取消" ? CommonHelper::GetTranslate(kCancel, cancel) : cancel);
    box->mConfirmText->SetText(confirm == "确定" ? CommonHelper::GetTranslate(kConfirm, confirm) : confirm);
}

void MessageBoxWnd::ShowMsgBox2(EStyle style, const std::string& content, Handle confirmHandle, Handle cancelHandle,
                                Handle closeHandle, const std::string& cancel, const std::string& confirm) {
    Ask([question = Question{style, content, std::move(confirmHandle), std::move(cancelHandle), std::move(closeHandle),
                             cancel, confirm}] { ShowQuestion(question); });
}

void MessageBoxWnd::ShowMsgBoxOf(int64_t playerId, const std::string& content, Handle confirmHandle) {
    Question question{EStyle::All, content, std::move(confirmHandle)};
    question.playerId = playerId;
    Ask([question] { ShowQuestion(question); }, playerId);
}

// Asks the question under a player number that nobody has. By this number the question is found and closed when the
// returned pointer ends.
std::shared_ptr<const void> HoldQuestion(const std::string& content, std::function<void()> confirm) {
    static int64_t sLast = 0;
    const int64_t nobody = --sLast;  // players' numbers lie above 0
    MessageBoxWnd::ShowMsgBoxOf(nobody, content, std::move(confirm));
    // The pointer itself is null, so testing it tells nothing. Its deleter still runs when the
    // last copy goes, and withdraws the question whether it is waiting or open.
    return {nullptr, [nobody](const void*) {
                ForgetWaitingOf(nobody);
                auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
                // sAsking keeps its number after the box has closed, hence the test for visibility
                // too. Cancelling runs no handler here, as ShowMsgBoxOf sets none, and lets the
                // next question follow.
                if (box && box->IsVisible() && sAsking == nobody) box->OnCancel();
            }};
}

}  // namespace VurHotfixRunTime
