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
    void Refresh();  // newest first; who reads none yet begins with that one
    void ShowMails();
    void Read();  // the chosen one
    void ShowChosen();
    void Delete(int64_t mailId);
    void OnUpdate(const MailWndEvent::MailUpdateEvent& event);

    std::vector<int64_t> mShown;  // what arrives meanwhile stands last
    Rows mMails;
    ItemBoxes mRewards;
};

}  // namespace VurHotfixRunTime
