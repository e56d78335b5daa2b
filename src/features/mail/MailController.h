#pragma once
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "framework/commands/SendOnce.h"

namespace Msg {
struct L2C_MailUpdate;
struct MailInfo;
}  // namespace Msg

namespace VurHotfixRunTime {

// The player's mailbox, the newest mail first.
class MailController final : public VurHotfixFramework::ControllerBase {
public:
    using Mail = std::shared_ptr<const Msg::MailInfo>;

    void Reset() override;

    const RecordList<Msg::MailInfo>& GetAllMail() const { return mMailInfos; }
    Mail GetMail(int64_t mailId) const;  // null: there is no such mail
    int GetMailNum() const { return static_cast<int>(mMailInfos.size()); }
    bool ReacquireMail() const { return mResetMail; }  // the list is out of date: ask for it again
    bool HasUnread() const;
    void RefreshAlert() const;  // refreshes the red dot on the hub's button

    void ReqMailList();
    void ReqMailRead(int64_t mailId);  // marks the mail as read at once
    void ReqMailDel(int64_t mailId);
    void ReqMailPick(int64_t mailId);
    // These two requests tell the player if there is nothing to do.
    void ReqMailDelHadRead();
    void ReqMailPickAll();

private:
    struct Replies;
    // Applies an update. Returns the id of the changed mail, or 0.
    int64_t Apply(const Msg::L2C_MailUpdate& update);
    bool Mark(int64_t mailId, bool Msg::MailInfo::*what);
    void PickAll(const std::vector<int64_t>& mailIds);
    void Sort();

    RecordList<Msg::MailInfo> mMailInfos;
    bool mResetMail = true;
    std::map<std::optional<int64_t>, SendOnce> mPicks;  // requests to pick, by mail id; nullopt: of all mails
};

}  // namespace VurHotfixRunTime
