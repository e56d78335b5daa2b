#include "features/mail/MailController.h"

#include "features/mail/MailWndEvent.h"
#include "framework/OnCommand.h"
#include "framework/SendCommand.h"
#include "protocol/Items.h"
#include "protocol/MailCommands.h"
#include "startup/Logger.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kPackIsFull = 10001, kMailHadEmpty = 10178;                                    // answers of the server
constexpr int kNoMail = 31099, kNoRoom = 627, kNothingToPick = 823, kNothingToDelete = 825;  // texts

template <class Command>
void Ask(int64_t mailId) {
    SendCommand<Command>([mailId](auto& request) { request.MailId = mailId; });
}

}  // namespace

struct MailController::Replies {
    static inline const OnCommand<&MailController::OnRspMailList> sMailList;
    static inline const OnCommand<&MailController::OnRspMailUpdate> sMailUpdate;
    static inline const OnCommand<&MailController::OnRspMailListReset> sMailListReset;
};

void MailController::Reset() {
    ControllerBase::Reset();
    mMailInfos.clear();
}

MailController::Mail MailController::GetMail(int64_t mailId) const {
    const auto found = std::ranges::find(mMailInfos, mailId, [](const Mail& mail) { return mail->MailId; });
    return found == mMailInfos.end() ? nullptr : *found;
}

void MailController::RefreshAlert() const {
    const WindowBase* hub = Game::WindowsMgr().FindWindowByName("MainWnd");
    engine::Node* view = hub ? hub->gameObject() : nullptr;
    engine::Node* alert = view ? view->FindChild("RT/ButtonList/Button_Email/Alert") : nullptr;
    if (alert) alert->SetActive(std::ranges::any_of(mMailInfos, [](const Mail& mail) { return !mail->HadRead; }));
}

void MailController::Sort() {
    std::ranges::stable_sort(mMailInfos, std::greater(), [](const Mail& mail) { return mail->CreateTime; });
}

// ---- Replies

void MailController::OnRspMailList(const L2C_MailList& reply) {
    mResetMail = false;
    mMailInfos.clear();
    for (const Mail& mail : reply.Data->Mail) Add(mail);
    Sort();
    RefreshAlert();
    Game::EventMgr().Fire(MailWndEvent::MailInfoEvent{});
}

void MailController::OnRspMailListReset(const L2C_MailListReset&) { mResetMail = true; }

void MailController::OnRspMailUpdate(const L2C_MailUpdate& push) {
    switch (push.Data->RetCode) {
        case 0: break;
        case kPackIsFull: return TipsWnd::ShowText(kNoRoom);
        case kMailHadEmpty: return TipsWnd::ShowText(kNothingToPick);
        default: return Logger::LogErrorFormat("OnRspMailUpdate RetCode:{0}", push.Data->RetCode);
    }
    const int64_t mailId = Apply(*push.Data);
    Game::EventMgr().Fire(MailWndEvent::MailUpdateEvent{push.Data->Type, mailId});
}

void MailController::Add(const Mail& mail) {
    const auto held = std::ranges::find(mMailInfos, mail->MailId, [](const Mail& one) { return one->MailId; });
    if (held == mMailInfos.end())
        mMailInfos.push_back(mail);
    else
        *held = mail;
}

int64_t MailController::Apply(const Msg::L2C_MailUpdate& update) {
    using Msg::MailUpdateType;
    if (update.Type == MailUpdateType::ClearslotAll) {
        PickAll(update.MailIds);
        return 0;
    }
    if (update.Type == MailUpdateType::Addmail) {
        if (!update.Mail || GetMail(update.Mail->MailId)) return 0;
        Add(update.Mail);
        Sort();
        RefreshAlert();
        return update.Mail->MailId;
    }
    const Mail mail = GetMail(update.MailId);
    if (!mail) return 0;
    if (update.Type == MailUpdateType::Delete) std::erase(mMailInfos, mail);
    if (update.Type == MailUpdateType::Hadread) mail->HadRead = true;
    if (update.Type == MailUpdateType::Clearslot) {
        mail->HadPick = true;
        RewardItemWnd::ShowRewards(mail->Info);
    }
    return mail->MailId;
}

void MailController::PickAll(const std::vector<int64_t>& mailIds) {
    RewardItemWnd::ReceivedItems items;
    for (const int64_t mailId : mailIds) {
        const Mail mail = GetMail(mailId);
        if (!mail) continue;
        mail->HadPick = mail->HadRead = true;
        items.insert(items.end(), mail->Info.begin(), mail->Info.end());
    }
    RewardItemWnd::ShowRewards(items);
}

// ---- Requests

void MailController::ReqMailList() { SendCommand<C2L_MailList>(); }
void MailController::ReqMailRead(int64_t mailId) { Ask<C2L_MailRead>(mailId); }
void MailController::ReqMailDel(int64_t mailId) { Ask<C2L_MailDel>(mailId); }
void MailController::ReqMailPick(int64_t mailId) { Ask<C2L_MailPick>(mailId); }

void MailController::ReqMailDelHadRead() {
    if (mMailInfos.empty()) return TipsWnd::ShowText(kNoMail);
    const auto isDone = [](const Mail& mail) { return mail->HadRead && mail->HadPick; };
    if (std::ranges::none_of(mMailInfos, isDone)) return TipsWnd::ShowText(kNothingToDelete);
    SendCommand<C2L_MailDelHadRead>();
}

void MailController::ReqMailPickAll() {
    if (mMailInfos.empty()) return TipsWnd::ShowText(kNoMail);
    if (std::ranges::all_of(mMailInfos, [](const Mail& mail) { return mail->HadPick; }))
        return TipsWnd::ShowText(kNothingToPick);
    SendCommand<C2L_MailPickAll>();
}

}  // namespace VurHotfixRunTime
