#include "features/mail/MailWnd.h"

#include "clock/HeartBeatController.h"
#include "features/mail/MailController.h"
#include "features/mail/MailWndEvent.h"
#include "protocol/Items.h"
#include "protocol/Mail.h"
#include "startup/basics/Spans.h"
#include "startup/basics/TimeHelper.h"
#include "tables/catalogue/Texts.h"
#include "ui/Window.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<MailWnd, WindowBase>();
const HubButton sButton{{.name = "Button_Email", .press = [] { OpenWindow("MailWnd"); }}};
constexpr int kCapacity = 50;  // row of MessyBase

MailController& Mails() { return Game::Get<MailController>(); }

std::string Filled(const std::string& text, std::span<const std::string> values) {
    return engine::FormatText(text, std::vector<engine::FormatValue>(values.begin(), values.end()));
}

std::string TitleOf(const Msg::MailInfo& mail) {
    const MailBase* kind = MailBaseManager::instance().Find(mail.Id);
    return kind ? Filled(kind->title, mail.Title) : "邮件";
}

std::string DescriptionOf(const Msg::MailInfo& mail) {
    const MailBase* kind = MailBaseManager::instance().Find(mail.Id);
    return kind ? Filled(kind->description, mail.Description) : "";
}

// Writes the time left, as "3天"; nothing once it is over.
std::string TimeLeft(const Msg::MailInfo& mail) {
    const int64_t left = mail.ValidTime - HeartBeatController::MSecond();
    return left < 1 ? "" : CommonHelper::Format(92, left / kDay + 1);
}

std::string DateOf(const Msg::MailInfo& mail) {
    const DateTime sent = TimeHelper::GreenwishTime(mail.CreateTime, true);
    return CommonHelper::Format(626, sent.Year(), sent.Month(), sent.Day());
}

}  // namespace

void MailWnd::AfterInit() {
    engine::Node *list = Find("MailList"), *chosen = Find("MailInfo");
    mMails.Use(Find("Content", list), Find("Mail", list), "SelectBG");
    mMails.OnSelect([this](int64_t) {
        Read();
        for (const char* view : {"Letter", "RewardView"}) Find<engine::ScrollView>(view)->ScrollToTop();
    });
    mRewards = ItemBoxes(Find("Content", chosen), Find("Item", chosen));
    RegisterEventClick("Button_Close", [this] { Close(); });
    RegisterEventClick("Button_DelRead", [] { Mails().ReqMailDelHadRead(); });
    RegisterEventClick("Button_PickAll", [] { Mails().ReqMailPickAll(); });
    RegisterEventClick("Button_Get", [this] { Mails().ReqMailPick(mMails.Selected()); });
    RegisterEventClick("Button_Refresh", [] {
        const bool isFull = Mails().GetMailNum() >= CommonHelper::GetNumber(kCapacity, 0);
        isFull ? TipsWnd::ShowTips("邮箱已满，请先清理旧邮件！") : Mails().ReqMailList();
    });
}

void MailWnd::AfterShow() {
    Listen<MailWndEvent::MailInfoEvent>(&MailWnd::Refresh);
    Listen<MailWndEvent::MailUpdateEvent>(&MailWnd::OnUpdate);
    Listen<MailWndEvent::MailResetEvent>(&MailWnd::ShowMails);
    if (Mails().ReacquireMail()) Mails().ReqMailList();
    Refresh();
}

void MailWnd::BeforeClose() {
    mMails.Deselect();
    mRewards.Clear();
    Mails().RefreshAlert();
}

// ---- The list of mails

void MailWnd::Refresh() {
    mShown.clear();
    for (const auto& mail : Mails().GetAllMail()) mShown.push_back(mail->MailId);
    ShowMails();
    mMails.Selected() == Rows::kNone && !mShown.empty() ? mMails.SelectFirst() : Read();
}

void MailWnd::ShowMails() {
    std::erase_if(mShown, [](int64_t mailId) { return !Mails().GetMail(mailId); });
    mMails.Fill(mShown, std::identity(), [this](engine::Node* row, int64_t mailId) {
        const auto mail = Mails().GetMail(mailId);
        if (!mail) return;
        const std::string left = TimeLeft(*mail);
        SetText("TitleText", TitleOf(*mail), row);
        SetText("TimeText", left.empty() ? CommonHelper::GetTranslate(209) : left, row);
        SetActive("Open", mail->HadRead, row);
        SetActive("NotOpen", !mail->HadRead, row);
        SetActive("Message", !mail->HadRead, row);
        RegisterEventClick(Find("DelBtn", row), [this, mailId] { Delete(mailId); });
    });
    SetActive("NoMail", mShown.empty() && !Mails().ReacquireMail());
    SetActive("MailList", !mShown.empty());
    SetText("MailNumText", CommonHelper::Format(210, Mails().GetMailNum(), CommonHelper::GetMessyBase(kCapacity)));
    SetActive("Cat", Mails().ReacquireMail());
}

void MailWnd::OnUpdate(const MailWndEvent::MailUpdateEvent& event) {
    if (event.MailType == Msg::MailUpdateType::ClearslotAll) return Refresh();
    if (event.MailType == Msg::MailUpdateType::Addmail && !std::ranges::count(mShown, event.MailID))
        mShown.push_back(event.MailID);
    ShowMails();
    ShowChosen();
}

void MailWnd::Delete(int64_t mailId) {
    const auto mail = Mails().GetMail(mailId);
    if (!mail) return;
    const auto remove = [mailId] { Mails().ReqMailDel(mailId); };
    const bool isEmpty = mail->HadPick || mail->Info.empty();
    if (mail->HadRead && isEmpty) return remove();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(mail->HadRead ? 630 : 629), remove);
}

// ---- The chosen mail

void MailWnd::Read() {
    if (const auto mail = Mails().GetMail(mMails.Selected()); mail && !mail->HadRead) Mails().ReqMailRead(mail->MailId);
    ShowChosen();
}

void MailWnd::ShowChosen() {
    const auto mail = Mails().GetMail(mMails.Selected());
    SetActive("MailInfo", mail != nullptr);
    if (!mail) return;
    engine::Node* view = Find("MailInfo");
    SetText("TitleText", TitleOf(*mail), view);
    SetText("DescText", DescriptionOf(*mail), view);
    SetText("TimeText", TimeLeft(*mail), view);
    SetText("SendTimeText", DateOf(*mail), view);
    auto rewards = mail->HadPick ? decltype(mail->Info)() : mail->Info;
    std::ranges::stable_sort(rewards, {}, [](const auto& item) { return item->Item ? item->Item->ItemId : 0; });
    mRewards.Show(rewards);
    SetActive("ReceivedText", mail->HadPick && !mail->Info.empty(), view);
    SetActive("NoRewardText", mail->Info.empty(), view);
    SetActive("Button_Get", !rewards.empty(), view);
}

}  // namespace VurHotfixRunTime
