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
    Mail GetMail(int64_t mailId) const;  // none: not held
    int GetMailNum() const { return static_cast<int>(mMailInfos.size()); }
    bool ReacquireMail() const { return mResetMail; }  // the list is out of date: ask for it again
    bool HasUnread() const;
    void RefreshAlert() const;  // the red dot of the hub's button

    void ReqMailList();
    void ReqMailRead(int64_t mailId);  // it is read at once
    void ReqMailDel(int64_t mailId);
    void ReqMailPick(int64_t mailId);
    // These two tell the player when there is nothing to do.
    void ReqMailDelHadRead();
    void ReqMailPickAll();

private:
    struct Replies;
    // The mail it was about, or 0.
    int64_t Apply(const Msg::L2C_MailUpdate& update);
    bool Mark(int64_t mailId, bool Msg::MailInfo::*what);
    void PickAll(const std::vector<int64_t>& mailIds);
    void Sort();

    RecordList<Msg::MailInfo> mMailInfos;
    bool mResetMail = true;
    std::map<std::optional<int64_t>, SendOnce> mPicks;  // by mail; nothing: of all
};

}  // namespace VurHotfixRunTime
