// Sample data: a mailbox with five mails.
#include "clock/HeartBeatController.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/Items.h"
#include "protocol/MailCommands.h"
#include "startup/basics/Spans.h"
#include "ui/framework/WindowPreview.h"
#include "ui/items/SampleItem.h"

namespace VurHotfixRunTime {

namespace {

std::shared_ptr<Msg::MailInfo> Mail(int kind, int64_t daysAgo, std::vector<std::string> words, std::vector<int> items) {
    auto mail = std::make_shared<Msg::MailInfo>();
    mail->MailId = mail->Id = kind;
    mail->CreateTime = HeartBeatController::MSecond() - daysAgo * kDay;
    mail->ValidTime = mail->CreateTime + 7 * kDay;
    mail->HadRead = mail->HadPick = daysAgo > 2;
    mail->Description = std::move(words);
    for (const int item : items) mail->Info.push_back(SampleItem(item, 5));
    return mail;
}

const SampleData sMails{[] {
    ReceiveCommand<L2C_MailList>([](auto& reply) {
        reply.Mail = {Mail(1, 0, {}, {101001, 102001, 103001}), Mail(2, 1, {"12"}, {101001}),
                      Mail(4, 2, {"雾鲸", "3"}, {101002}), Mail(5, 3, {"雾鲸"}, {}), Mail(3, 8, {"9"}, {})};
    });
}};

}  // namespace

}  // namespace VurHotfixRunTime
