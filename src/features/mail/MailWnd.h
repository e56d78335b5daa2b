#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

namespace MailWndEvent {
struct MailUpdateEvent;
}

// The mailbox: its mails on the left, the chosen one with what it holds on the right.
class MailWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void Refresh();  // lists all mails, newest first; selects the first if nothing is selected
    void ShowMails();
    void Read();  // marks the chosen mail as read
    void ShowChosen();
    void Delete(int64_t mailId);
    void OnUpdate(const MailWndEvent::MailUpdateEvent& event);

    std::vector<int64_t> mShown;  // mail ids; a mail that has just arrived stands last
    Rows mMails;
    ItemBoxes mRewards;
};

}  // namespace VurHotfixRunTime
