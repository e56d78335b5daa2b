// Module 26: mails.
#include "practice/Mails.h"

#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/Orders.h"
#include "practice/Pieces.h"
#include "practice/Server.h"
#include "practice/Wording.h"
#include "protocol/Items.h"
#include "protocol/MailCommands.h"

namespace practice {

namespace {

using Msg::MailInfo;
using Msg::MailUpdateType;

using Letters = std::vector<std::shared_ptr<MailInfo>>;

constexpr int kWelcome = 1, kFriendsGift = 18;  // rows of MailBase
constexpr int kCapacity = 50;                   // row of MessyBase: the letters that a client's mailbox can hold

std::shared_ptr<MailInfo> Write(Letters& letters, int row, const std::vector<std::string>& arguments,
                                const Received& attached) {
    auto mail = std::make_shared<MailInfo>();
    mail->CreateTime = Now();
    for (const auto& other : letters) {
        mail->MailId = std::max(mail->MailId, other->MailId);
        // Makes the new letter the newest.
        mail->CreateTime = std::max(mail->CreateTime, other->CreateTime + 1);
    }
    ++mail->MailId;
    mail->Id = row;
    mail->Description = arguments;
    mail->ValidTime = Now() + 30 * kDay;
    mail->Info = attached;
    mail->HadPick = attached.empty();
    return letters.emplace_back(mail);
}

const InitialState<Msg::L2C_MailList> sMails([](Player&, Msg::L2C_MailList& list) {
    Write(list.Mail, kFriendsGift, {"沈三更"}, Attached({{106105, 2}, {107001, 5}}));
    Write(list.Mail, kWelcome, {}, Attached({{KnownItem::Copper, 5000}, {KnownItem::GiftedGold, 100}, {113001, 2}}));
});

void Tell(Player& player, MailUpdateType type, int64_t id) {
    player.Send<L2C_MailUpdate>([&](auto& update) {
        update.Type = type;
        update.MailId = id;
        update.HadRead = update.HadPick = true;
    });
}

// Makes the client ask for its list anew if the player has more letters than its mailbox can hold.
void TellIfOthersWait(Player& player) {
    if (std::ssize(player.State<Msg::L2C_MailList>().Mail) > Setting(kCapacity))
        player.Send<L2C_MailListReset>([](auto&) {});
}

// Removes the mails for which `which` is true.
void Delete(Player& player, const std::function<bool(const MailInfo&)>& which) {
    auto& letters = player.State<Msg::L2C_MailList>().Mail;
    const auto gone = std::ranges::stable_partition(letters, [&](const auto& mail) { return !which(*mail); });
    if (gone.empty()) return;
    TellIfOthersWait(player);
    for (const auto& mail : gone) Tell(player, MailUpdateType::Delete, mail->MailId);
    letters.erase(gone.begin(), gone.end());
}

// Returns the player's letters, after deleting those whose time is over.
Letters& LettersOf(Player& player) {
    Delete(player, [](const MailInfo& mail) { return mail.ValidTime <= Now(); });
    return player.State<Msg::L2C_MailList>().Mail;
}

// Returns as many letters as the client's mailbox can hold: first those with goods in them, then the newest.
Letters InMailbox(Player& player) {
    Letters letters = LettersOf(player);
    std::ranges::stable_partition(letters, &MailInfo::HadPick);
    return {letters.end() - std::min<ptrdiff_t>(std::ssize(letters), Setting(kCapacity)), letters.end()};
}
const On<C2L_MailList, L2C_MailList> sList([](Player& player, const auto&, auto& reply) {
    reply.Mail = InMailbox(player);
});

// Makes the client ask for its list anew if more letters with goods wait than its mailbox holds: emptied letters make
// room for them.
void TellIfFullOnesWait(Player& player) {
    if (std::ranges::count(LettersOf(player), false, &MailInfo::HadPick) > Setting(kCapacity))
        player.Send<L2C_MailListReset>([](auto&) {});
}

// Tells the player why he gets no goods. This is no Refusal, which would also undo the deletion of expired letters.
void Deny(Player& player, ErrorCode why) {
    player.Send<L2C_MailUpdate>([why](auto& update) { update.RetCode = static_cast<int32_t>(why); });
}

// Gives the player all goods of a letter, or none if there is no room for all.
bool Open(Player& player, MailInfo& mail) {
    if (!HasRoomFor(player, mail.Info)) return false;
    mail.HadPick = mail.HadRead = true;
    Unpack(player, mail.Info);
    return true;
}

const On<C2L_MailRead, L2C_MailUpdate> sRead([](Player& player, const Msg::C2L_MailRead& request) {
    const auto mail = Find(LettersOf(player), &MailInfo::MailId, request.MailId);
    if (!mail) return;  // the letter expired while the player looked at it
    mail->HadRead = true;
    Tell(player, MailUpdateType::Hadread, request.MailId);
});

const On<C2L_MailPick, L2C_MailUpdate> sPick([](Player& player, const Msg::C2L_MailPick& request) {
    const auto mail = Find(LettersOf(player), &MailInfo::MailId, request.MailId);
    if (!mail || mail->HadPick) return Deny(player, ErrorCode::MailHadEmpty);
    TellIfFullOnesWait(player);
    if (!Open(player, *mail)) return Deny(player, ErrorCode::PackIsFull);
    Tell(player, MailUpdateType::Clearslot, request.MailId);
});

const On<C2L_MailPickAll, L2C_MailUpdate> sPickAll([](Player& player, const auto&) {
    std::vector<int64_t> opened;
    bool isAnyFull = false;
    TellIfFullOnesWait(player);
    for (const auto& mail : InMailbox(player)) {
        if (mail->HadPick) continue;
        if (Open(player, *mail))
            opened.push_back(mail->MailId);
        else
            isAnyFull = true;
    }
    if (!opened.empty())
        player.Send<L2C_MailUpdate>([&](auto& update) {
            update.Type = MailUpdateType::ClearslotAll;
            update.MailIds = opened;
        });
    if (isAnyFull) return Deny(player, ErrorCode::PackIsFull);
    if (opened.empty()) Deny(player, ErrorCode::MailHadEmpty);
});

const On<C2L_MailDel> sDel([](Player& player, const Msg::C2L_MailDel& request) {
    Delete(player, [&](const MailInfo& mail) { return mail.MailId == request.MailId; });
});
const On<C2L_MailDelHadRead> sDelRead([](Player& player, const auto&) {
    Delete(player, [](const MailInfo& mail) { return mail.HadRead && mail.HadPick; });
});

// ---- For journeys and the console: sends a letter, mail:18,hero+106105-3+101001-500

const Order sSend("mail", [](Player& player, const std::string& what) {
    const Wording mail(what);
    SendMail(player, mail.row, mail.arguments, mail.goods);
});
// Tells the client that its list of letters is out of date.
const Order sReset("mails", [](Player& player, const std::string&) { player.Send<L2C_MailListReset>(); });

}  // namespace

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

void SendMail(Player& player, int row, const std::vector<std::string>& arguments, const Received& attached) {
    Letters& letters = LettersOf(player);
    const bool isFirst = player.server.whims.zero && !Find(letters, &MailInfo::MailId, int64_t{0});
    const auto mail = Write(letters, row, arguments, attached);
    if (isFirst) mail->MailId = 0;
    player.Send<L2C_MailUpdate>([&](auto& update) {
        update.Type = MailUpdateType::Addmail;
        update.Mail = mail;
    });
    TellIfOthersWait(player);
}

void SendMail(Player& player, int row, const std::vector<std::string>& arguments, const std::vector<Goods>& attached) {
    SendMail(player, row, arguments, Attached(attached));
}

void SendInParts(Player& player, int row, const std::vector<std::string>& arguments, const Received& attached) {
    constexpr ptrdiff_t kMost = 4;
    for (auto next = attached.begin(); next != attached.end();) {
        const auto end = next + std::min(kMost, attached.end() - next);
        SendMail(player, row, arguments, Received(next, end));
        next = end;
    }
}

void Leftovers::Add(int reward) { Add(RewardOf(mPlayer, reward)); }

void Leftovers::Add(const std::vector<Goods>& goods) {
    for (const Goods& one : goods) mCounts[one.id] += one.count;
}

void Leftovers::Send(const std::string& event) const {
    constexpr int kEventIsOver = 27;
    SendAs(kEventIsOver, {event});
}

void Leftovers::SendAs(int row, const std::vector<std::string>& arguments) const {
    std::vector<Goods> goods;
    for (const auto& [id, count] : mCounts) goods.push_back({id, count});
    SendInParts(mPlayer, row, arguments, Attached(goods));
}

}  // namespace practice
