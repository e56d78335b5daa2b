#pragma once
#include "framework/ControllerBase.h"

namespace Msg {
struct L2C_MailUpdate;
struct MailInfo;
}  // namespace Msg

namespace VurHotfixRunTime {

struct L2C_MailList;
struct L2C_MailListReset;
struct L2C_MailUpdate;

// The player's mailbox, the newest mail first.
class MailController final : public VurHotfixFramework::ControllerBase {
public:
    using Mail = std::shared_ptr<Msg::MailInfo>;

    void Reset() override;

    const std::vector<Mail>& GetAllMail() const { return mMailInfos; }
    Mail GetMail(int64_t mailId) const;  // none: not held
    int GetMailNum() const { return static_cast<int>(mMailInfos.size()); }
    bool ReacquireMail() const { return mResetMail; }  // the list is out of date: ask for it again
    void RefreshAlert() const;                         // the red dot of the hub's button

    void ReqMailList();
    void ReqMailRead(int64_t mailId);
    void ReqMailDel(int64_t mailId);
    void ReqMailPick(int64_t mailId);
    // These two tell the player when there is nothing to do.
    void ReqMailDelHadRead();
    void ReqMailPickAll();

private:
    struct Replies;
    void OnRspMailList(const L2C_MailList& reply);
    void OnRspMailUpdate(const L2C_MailUpdate& push);
    void OnRspMailListReset(const L2C_MailListReset& push);
    // The mail it was about, or 0.
    int64_t Apply(const Msg::L2C_MailUpdate& update);
    void Add(const Mail& mail);
    void PickAll(const std::vector<int64_t>& mailIds);
    void Sort();

    std::vector<Mail> mMailInfos;
    bool mResetMail = true;
};

}  // namespace VurHotfixRunTime
