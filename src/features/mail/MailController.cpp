#include "features/mail/MailController.h"

#include "features/mail/MailWndEvent.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "framework/commands/SendCommand.h"
#include "protocol/ErrorCode.h"
#include "protocol/Items.h"
#include "protocol/MailCommands.h"
#include "tables/catalogue/Texts.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"

namespace VurHotfixRunTime {

using Msg::ErrorCode, Msg::MailInfo, Msg::MailUpdateType;

namespace {

constexpr int kNoMail = 31099, kNoRoom = 627, kNothingToPick = 823, kNothingToDelete = 825;  // ids of texts

const AtLogin<L2C_MailList, &MailController::ReqMailList> sAtLogin{18};
const RedDot sUnread{"RT/ButtonList/Button_Email/Alert", [] { return Game::Get<MailController>().HasUnread(); }};

template <class Command>
void Send(int64_t mailId) {
    SendCommand<Command>([mailId](auto& request) { request.MailId = mailId; });
}

// A new letter that arrives meanwhile answers no request, nor does another letter whose time is over. ClearslotAll
// answers the request for all letters' goods, and no other message does.
const Requests::News sUpdates{
    Requests::kOpcode<L2C_MailUpdate>, "MailId", [](int request, const Msg::Message& message) {
        const auto type = static_cast<const Msg::L2C_MailUpdate&>(message).Type;
        const bool isForAll = Requests::OpcodeOf(request) == Requests::kOpcode<C2L_MailPickAll>;
        return type != MailUpdateType::Addmail && isForAll == (type == MailUpdateType::ClearslotAll);
    }};

// Logs when the tables have no text for a mail. It stays, for the player can take what it holds.
void LogMissingText(const MailInfo& mail) { MailBaseManager::instance().FindOrLog(mail.Id); }

}  // namespace

struct MailController::Replies {
    static inline const Handlers sAll{
        On<L2C_MailList>{[](MailController& me, const auto& reply) {
            me.mResetMail = false;
            me.mMailInfos.clear();
            for (const auto& mail : reply.Mail) Records::Put(me.mMailInfos, &MailInfo::MailId, mail);
            for (const auto& mail : me.mMailInfos) LogMissingText(*mail);
            me.Sort();
            me.RefreshAlert();
            Game::EventMgr().Fire(MailWndEvent::MailInfoEvent{});
        }},
        On<L2C_MailListReset>{[](MailController& me, const auto&) {
            me.mResetMail = true;
            Game::EventMgr().Fire(MailWndEvent::MailResetEvent{});
        }},
        On<L2C_MailUpdate>{
            {.texts = {{ErrorCode::PackIsFull, kNoRoom}, {ErrorCode::MailHadEmpty, kNothingToPick}}},
            [](MailController& me, const auto& push) {
                const int64_t mailId = me.Apply(push);
                me.RefreshAlert();
                Game::EventMgr().Fire(MailWndEvent::MailUpdateEvent{push.Type, mailId});
            },
        },
    };
};

void MailController::Reset() {
    ControllerBase::Reset();
    mMailInfos.clear();
    mPicks.clear();
}

MailController::Mail MailController::GetMail(int64_t mailId) const {
    return Records::Find(mMailInfos, &MailInfo::MailId, mailId);
}

bool MailController::HasUnread() const {
    return std::ranges::any_of(mMailInfos, [](const Mail& mail) { return !mail->HadRead; });
}

void MailController::Sort() {
    std::ranges::stable_sort(mMailInfos, std::greater(), [](const Mail& mail) { return mail->CreateTime; });
}

void MailController::RefreshAlert() const { RedDot::Refresh(); }

// ---- The server changes the mailbox

int64_t MailController::Apply(const Msg::L2C_MailUpdate& update) {
    switch (update.Type) {
        case MailUpdateType::ClearslotAll: PickAll(update.MailIds); return 0;
        case MailUpdateType::Addmail:
            if (!update.Mail || GetMail(update.Mail->MailId)) return 0;
            LogMissingText(*update.Mail);
            mMailInfos.push_back(update.Mail);
            Sort();
            return update.Mail->MailId;
        case MailUpdateType::Delete:
            return Records::Remove(mMailInfos, &MailInfo::MailId, update.MailId) ? update.MailId : 0;
        case MailUpdateType::Hadread: return Mark(update.MailId, &MailInfo::HadRead) ? update.MailId : 0;
        case MailUpdateType::Clearslot:
            if (!Mark(update.MailId, &MailInfo::HadPick)) return 0;
            RewardItemWnd::ShowRewards(GetMail(update.MailId)->Info);
            return update.MailId;
        default: return GetMail(update.MailId) ? update.MailId : 0;
    }
}

bool MailController::Mark(int64_t mailId, bool MailInfo::*what) {
    return Records::Change(mMailInfos, &MailInfo::MailId, mailId, [what](MailInfo& mail) { mail.*what = true; });
}

void MailController::PickAll(const std::vector<int64_t>& mailIds) {
    RewardItemWnd::ReceivedItems items;
    for (const int64_t mailId : mailIds) {
        if (!Mark(mailId, &MailInfo::HadPick) || !Mark(mailId, &MailInfo::HadRead)) continue;
        const Mail mail = GetMail(mailId);
        items.insert(items.end(), mail->Info.begin(), mail->Info.end());
    }
    RewardItemWnd::ShowRewards(items);
}

// ---- Requests to the server

void MailController::ReqMailList() { SendCommand<C2L_MailList>(); }
void MailController::ReqMailRead(int64_t mailId) {
    Send<C2L_MailRead>(mailId);
    Mark(mailId, &MailInfo::HadRead);
    RefreshAlert();
    Game::EventMgr().Fire(MailWndEvent::MailUpdateEvent{MailUpdateType::Hadread, mailId});
}
void MailController::ReqMailDel(int64_t mailId) { Send<C2L_MailDel>(mailId); }
void MailController::ReqMailPick(int64_t mailId) {
    mPicks[mailId].SendAwaiting<L2C_MailUpdate>([=] { Send<C2L_MailPick>(mailId); });
}

void MailController::ReqMailDelHadRead() {
    if (mMailInfos.empty()) return mResetMail ? ReqMailList() : TipsWnd::ShowText(kNoMail);
    const auto isDone = [](const Mail& mail) { return mail->HadRead && mail->HadPick; };
    if (std::ranges::none_of(mMailInfos, isDone)) return TipsWnd::ShowText(kNothingToDelete);
    SendCommand<C2L_MailDelHadRead>();
}

void MailController::ReqMailPickAll() {
    if (mMailInfos.empty()) return mResetMail ? ReqMailList() : TipsWnd::ShowText(kNoMail);
    if (std::ranges::all_of(mMailInfos, [](const Mail& mail) { return mail->HadPick; }))
        return TipsWnd::ShowText(kNothingToPick);
    mPicks[std::nullopt].SendAwaiting<L2C_MailUpdate>([] { SendCommand<C2L_MailPickAll>(); });
}

}  // namespace VurHotfixRunTime
