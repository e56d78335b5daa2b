// Module 26: mails.
#include "practice/Mails.h"

#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/Orders.h"
#include "practice/Server.h"
#include "practice/Wording.h"
#include "protocol/Items.h"
#include "protocol/MailCommands.h"

namespace practice {

namespace {

using Msg::MailInfo;
using Msg::MailUpdateType;

constexpr int kWelcome = 1, kFriendsGift = 18;  // rows of MailBase

std::shared_ptr<MailInfo> Write(Msg::L2C_MailList& list, int row, const std::vector<std::string>& arguments,
                                const Received& attached) {
    auto mail = std::make_shared<MailInfo>();
    mail->CreateTime = Now();
    for (const auto& other : list.Mail) {
        mail->MailId = std::max(mail->MailId, other->MailId);
        mail->CreateTime = std::max(mail->CreateTime, other->CreateTime + 1);  // the newest, also within a millisecond
    }
    ++mail->MailId;
    mail->Id = row;
    mail->Description = arguments;
    mail->ValidTime = Now() + 30 * kDay;
    mail->Info = attached;
    mail->HadPick = attached.empty();
    return list.Mail.emplace_back(mail);
}

Received Attached(const std::vector<Goods>& goods) {
    Received attached;
    for (const Goods& one : goods) {
        Msg::ItemData& data = Add(attached);
        data.Count = static_cast<int32_t>(one.count);
        data.Item = std::make_shared<Msg::Item>();
        data.Item->ItemId = one.id;
    }
    return attached;
}

const AtFirst<Msg::L2C_MailList> sMails([](Player&, Msg::L2C_MailList& list) {
    Write(list, kFriendsGift, {"沈三更"}, Attached({{106105, 2}, {107001, 5}}));
    Write(list, kWelcome, {}, Attached({{KnownItem::Copper, 5000}, {KnownItem::GiftedGold, 100}, {113001, 2}}));
});

void Tell(Player& player, MailUpdateType type, int64_t id) {
    player.Send<L2C_MailUpdate>([&](auto& update) {
        update.Type = type;
        update.MailId = id;
        update.HadRead = update.HadPick = true;
    });
}

// Only when all of it finds room: else the letter keeps it.
bool Open(Player& player, MailInfo& mail) {
    if (!HasRoomFor(player, mail.Info)) return false;
    mail.HadPick = mail.HadRead = true;
    Unpack(player, mail.Info);
    return true;
}

const On<C2L_MailRead, L2C_MailUpdate> sRead([](Player& player, const Msg::C2L_MailRead& request) {
    auto& list = player.State<Msg::L2C_MailList>();
    Need(Find(list.Mail, &MailInfo::MailId, request.MailId)).HadRead = true;
    Tell(player, MailUpdateType::Hadread, request.MailId);
});

const On<C2L_MailPick, L2C_MailUpdate> sPick([](Player& player, const Msg::C2L_MailPick& request) {
    auto& list = player.State<Msg::L2C_MailList>();
    MailInfo& mail = Need(Find(list.Mail, &MailInfo::MailId, request.MailId), ErrorCode::MailHadEmpty);
    if (mail.HadPick) Refuse(ErrorCode::MailHadEmpty);
    if (!Open(player, mail)) Refuse(ErrorCode::PackIsFull);
    Tell(player, MailUpdateType::Clearslot, request.MailId);
});

const On<C2L_MailPickAll, L2C_MailUpdate> sPickAll([](Player& player, const auto&) {
    std::vector<int64_t> opened;
    bool isAnyFull = false;
    for (const auto& mail : std::vector(player.State<Msg::L2C_MailList>().Mail)) {
        if (mail->HadPick) continue;
        if (Open(player, *mail))
            opened.push_back(mail->MailId);
        else
            isAnyFull = true;
    }
    if (opened.empty()) Refuse(isAnyFull ? ErrorCode::PackIsFull : ErrorCode::MailHadEmpty);
    player.Send<L2C_MailUpdate>([&](auto& update) {
        update.Type = MailUpdateType::ClearslotAll;
        update.MailIds = opened;
    });
    if (!isAnyFull) return;  // else he hears why the others wait
    player.Send<L2C_MailUpdate>([](auto& update) { update.RetCode = static_cast<int32_t>(ErrorCode::PackIsFull); });
});

// Removes the mails of which this is true.
void Delete(Player& player, const std::function<bool(const MailInfo&)>& which) {
    for (const auto& mail : std::vector(player.State<Msg::L2C_MailList>().Mail)) {
        if (!which(*mail)) continue;
        std::erase(player.State<Msg::L2C_MailList>().Mail, mail);
        Tell(player, MailUpdateType::Delete, mail->MailId);
    }
}

const On<C2L_MailDel> sDel([](Player& player, const Msg::C2L_MailDel& request) {
    Delete(player, [&](const MailInfo& mail) { return mail.MailId == request.MailId; });
});
const On<C2L_MailDelHadRead> sDelRead([](Player& player, const auto&) {
    Delete(player, [](const MailInfo& mail) { return mail.HadRead && mail.HadPick; });
});

// ---- For journeys and the console: server mail:18,hero+106105-3+101001-500

const Order sSend("mail", [](Player& player, const std::string& what) {
    const Wording mail(what);
    SendMail(player, mail.row, mail.arguments, mail.goods);
});
// The list that the client holds is out of date.
const Order sReset("mails", [](Player& player, const std::string&) { player.Send<L2C_MailListReset>(); });

}  // namespace

void SendMail(Player& player, int row, const std::vector<std::string>& arguments, const Received& attached) {
    auto& list = player.State<Msg::L2C_MailList>();
    const bool isFirst = player.server.whims.zero && !Find(list.Mail, &MailInfo::MailId, int64_t{0});
    const auto mail = Write(list, row, arguments, attached);
    if (isFirst) mail->MailId = 0;
    player.Send<L2C_MailUpdate>([&](auto& update) {
        update.Type = MailUpdateType::Addmail;
        update.Mail = mail;
    });
}

void SendMail(Player& player, int row, const std::vector<std::string>& arguments, const std::vector<Goods>& attached) {
    SendMail(player, row, arguments, Attached(attached));
}

}  // namespace practice
