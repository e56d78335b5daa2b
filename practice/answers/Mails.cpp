// Module 26: mails.
#include "practice/Mails.h"

#include "practice/Clock.h"
#include "protocol/Items.h"
#include "protocol/MailCommands.h"

namespace practice {

namespace {

using Msg::MailUpdateType;
using Mail = std::shared_ptr<Msg::MailInfo>;

constexpr int kWelcome = 1, kFriendsGift = 18, kMerchant = 21;  // rows of MailBase
constexpr int kAlreadyTaken = 10178;

Mail NewMail(const Msg::L2C_MailList& list, int row, const std::vector<std::string>& arguments) {
    auto mail = std::make_shared<Msg::MailInfo>();
    for (const Mail& other : list.Mail) mail->MailId = std::max(mail->MailId, other->MailId);
    ++mail->MailId;
    mail->Id = row;
    mail->Description = arguments;
    mail->CreateTime = Now();
    mail->ValidTime = Now() + 30 * kDay;
    return mail;
}

Received Attached(const std::vector<Goods>& goods) {
    Received attached;
    for (const auto& [item, count] : goods) {
        attached.push_back(std::make_shared<Msg::ItemData>());
        attached.back()->Count = static_cast<int32_t>(count);
        attached.back()->Item = std::make_shared<Msg::Item>();
        attached.back()->Item->ItemId = item;
    }
    return attached;
}

const AtFirst<Msg::L2C_MailList> sMails([](Session&, Msg::L2C_MailList& list) {
    const auto add = [&](int row, std::vector<std::string> arguments, const std::vector<Goods>& goods) {
        list.Mail.push_back(NewMail(list, row, arguments));
        list.Mail.back()->Info = Attached(goods);
        list.Mail.back()->HadPick = goods.empty();
    };
    add(kMerchant, {}, {});
    add(kFriendsGift, {"沈三更"}, {{106105, 2}, {107001, 5}});
    add(kWelcome, {}, {{101001, 5000}, {101003, 100}, {113001, 2}});
});

Mail Find(const Msg::L2C_MailList& list, int64_t id) {
    const auto found = std::ranges::find(list.Mail, id, [](const Mail& mail) { return mail->MailId; });
    return found == list.Mail.end() ? nullptr : *found;
}

void Tell(Session& session, MailUpdateType type, int64_t id) {
    session.Send<L2C_MailUpdate>([&](auto& update) {
        update.Type = type;
        update.MailId = id;
        update.HadRead = update.HadPick = true;
    });
}
void Refuse(Session& session) {
    session.Send<L2C_MailUpdate>([](auto& update) { update.RetCode = kAlreadyTaken; });
}

// The goods are given once the list is written: what finds no room comes back as a new mail.
void Open(const Mail& mail, std::vector<Goods>& goods) {
    mail->HadPick = mail->HadRead = true;
    for (const auto& item : mail->Info) goods.push_back({item->Item->ItemId, item->Count});
}

const On<C2L_MailRead> sRead([](Session& session, const Msg::C2L_MailRead& request) {
    const auto list = session.Read<Msg::L2C_MailList>();
    const Mail mail = Find(*list, request.MailId);
    if (!mail) return;
    mail->HadRead = true;
    session.Write(*list);
    Tell(session, MailUpdateType::Hadread, request.MailId);
});

const On<C2L_MailPick> sPick([](Session& session, const Msg::C2L_MailPick& request) {
    const auto list = session.Read<Msg::L2C_MailList>();
    const Mail mail = Find(*list, request.MailId);
    if (!mail || mail->HadPick) return Refuse(session);
    std::vector<Goods> goods;
    Open(mail, goods);
    session.Write(*list);
    Give(session, goods);
    Tell(session, MailUpdateType::Clearslot, request.MailId);
});

const On<C2L_MailPickAll> sPickAll([](Session& session, const auto&) {
    const auto list = session.Read<Msg::L2C_MailList>();
    std::vector<int64_t> opened;
    std::vector<Goods> goods;
    for (const Mail& mail : list->Mail) {
        if (mail->HadPick) continue;
        Open(mail, goods);
        opened.push_back(mail->MailId);
    }
    if (opened.empty()) return Refuse(session);
    session.Write(*list);
    Give(session, goods);
    session.Send<L2C_MailUpdate>([&](auto& update) {
        update.Type = MailUpdateType::ClearslotAll;
        update.MailIds = opened;
    });
});

// Removes the mails of which this is true.
void Delete(Session& session, const std::function<bool(const Msg::MailInfo&)>& which) {
    const auto list = session.Read<Msg::L2C_MailList>();
    std::vector<int64_t> gone;
    for (const Mail& mail : list->Mail)
        if (which(*mail)) gone.push_back(mail->MailId);
    std::erase_if(list->Mail, [&](const Mail& mail) { return which(*mail); });
    session.Write(*list);
    for (const int64_t id : gone) Tell(session, MailUpdateType::Delete, id);
}

const On<C2L_MailDel> sDel([](Session& session, const Msg::C2L_MailDel& request) {
    Delete(session, [&](const auto& mail) { return mail.MailId == request.MailId; });
});
const On<C2L_MailDelHadRead> sDelRead([](Session& session, const auto&) {
    Delete(session, [](const auto& mail) { return mail.HadRead && mail.HadPick; });
});

}  // namespace

void SendMail(Session& session, int row, const std::vector<std::string>& arguments, const Received& attached) {
    const auto list = session.Read<Msg::L2C_MailList>();
    const Mail mail = NewMail(*list, row, arguments);
    mail->Info = attached;
    mail->HadPick = attached.empty();
    list->Mail.push_back(mail);
    session.Write(*list);
    session.Send<L2C_MailUpdate>([&](auto& update) {
        update.Type = MailUpdateType::Addmail;
        update.Mail = mail;
    });
}

}  // namespace practice
