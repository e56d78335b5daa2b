#include "features/events/activities/MoneyTreeWnd.h"

#include "clock/HeartBeatController.h"
#include "engine/ui/TextLayout.h"
#include "features/events/activities/ActTreeController.h"
#include "protocol/ActTreeCommands.h"
#include "rules/KnownItem.h"
#include "rules/Rules.h"
#include "startup/basics/Spans.h"
#include "ui/Window.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<MoneyTreeWnd, WindowBase>();

static ActTreeController& Tree() { return Game::Get<ActTreeController>(); }

void MoneyTreeWnd::AfterInit() {
    mSteps.Use(Find("Content"), Find("Task"));
    for (size_t place = 0; engine::Node* card = Card(place); ++place)
        RegisterEventClick(card, [this, place] { OnPick(static_cast<int>(place)); });
    RegisterEventClick("Button_Input", [this] { OnInput(); });
    RegisterEventClick("Button_Ruie", [this] { SetActive("Message", true); });
    RegisterEventClick("bgmask", [this] { SetActive("Message", false); });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void MoneyTreeWnd::AfterShow() {
    constexpr int kRules = 12121;
    Listen<ActTreeInfoEvent>(&MoneyTreeWnd::RefreshWnd);
    Listen<ActTreePayEvent>(&MoneyTreeWnd::OnActTreePay);
    Listen<ActTreeRecordEvent>(&MoneyTreeWnd::RefreshRecord);
    Listen<OwnedEvent>(&MoneyTreeWnd::RefreshMoney);
    Tree().ReqActTreeInfo();
    SetActive("Message", false);
    SetText("Desc_Text", CommonHelper::GetTranslate(kRules));
    ShowCards("Front", false);
    RefreshWnd();
    RefreshMoney();
    RefreshRecord();
}

void MoneyTreeWnd::RefreshWnd() {
    constexpr int kStep = 12118;
    if (!Tree().GetActivity().IsOpen()) return Close();
    const auto& info = *Tree().Info();
    mSteps.Fill(info.Info, [this, &info](engine::Node* row, const Msg::GoldInfo& step) {
        const bool isReached = step.State > 0;
        SetActive("Activate", isReached, row);
        SetActive("Normal", !isReached, row);
        SetText("Text",
                step.RmbVal
                    ? CommonHelper::Format(kStep, std::min(info.RmbCount, step.RmbVal), step.RmbVal, step.GoldNeed)
                    : engine::Format("可直接投入{0}元宝", step.GoldNeed),
                Find(isReached ? "Activate" : "Normal", row));
    });
    ShowTimeLeft();
    SetInputState(false);
}

void MoneyTreeWnd::RefreshMoney() { SetText("NumText", Rules::CountOwned(KnownItem::Gold), Find("Money")); }

void MoneyTreeWnd::RefreshRecord() {
    constexpr int kLine = 12119;
    std::string notice;
    const auto& payouts = Tree().Payouts();
    for (auto one = payouts.rbegin(); one != payouts.rend(); ++one)
        notice += CommonHelper::Format(kLine, engine::PlainWords((*one)->Name), (*one)->Goldnum, (*one)->Rate,
                                       (*one)->GoldAdd) +
                  "\n";
    SetText("NoticeText", notice);
}

// Shows the event's dates, and a countdown on its last day.
void MoneyTreeWnd::ShowTimeLeft() {
    const Activity& event = Tree().GetActivity();
    const bool isLastDay = event.End() - HeartBeatController::MSecond() < kDay;
    SetText("OpeningTime", DateRange(event.Begin(), event.End()));
    SetActive("RemainingTime", isLastDay);
    if (isLastDay) CountDownTo(Find<engine::Text>("RemainingText"), event.End());
}

// ---- Putting gold in and turning a card

void MoneyTreeWnd::SetInputState(bool isIn) {
    InputState = isIn;
    const auto step = Tree().Payable();
    // If no gold can be put in now, shows the amount that can be put in next.
    const auto& steps = Tree().Info()->Info;
    const auto next = std::ranges::find_if(steps, [](const auto& one) { return one->State == 0; });
    const auto shown = step ? step : next == steps.end() ? nullptr : std::shared_ptr<const Msg::GoldInfo>(*next);
    SetActive("Button_Input", shown != nullptr);
    SetText("Price", shown ? shown->GoldNeed : 0);
    UIHelper::GreyImage(Find<engine::Image>("Button_Input"), isIn || !step);
    ShowCards("Shine", isIn);
}

engine::Node* MoneyTreeWnd::Card(size_t place) const { return Find("MultiplyingPower")->Child(place); }
void MoneyTreeWnd::ShowCards(const char* side, bool isShown) {
    for (size_t place = 0; engine::Node* card = Card(place); ++place) SetActive(side, isShown, card);
}

void MoneyTreeWnd::OnInput() {
    constexpr int kTooPoor = 12120;
    const auto step = Tree().Payable();
    if (InputState || !step) return;
    if (!Rules::IsEnough(KnownItem::Gold, step->GoldNeed)) return TipsWnd::ShowText(kTooPoor);
    ShowCards("Front", false);
    SetInputState(true);
}

void MoneyTreeWnd::OnPick(int card) {
    if (InputState) mPick.SendAwaiting<L2C_ActTreePay>([card] { Tree().ReqActTreePay(card); });
}

void MoneyTreeWnd::OnActTreePay(const ActTreePayEvent& event) {
    constexpr int kTimes = 12122;
    RefreshWnd();
    const auto& rates = event.cmd->Rate;
    for (size_t place = 0; engine::Node* card = Card(place); ++place) {
        const bool isKnown = place < rates.size();
        SetActive("Front", true, card);
        SetActive("Select", isKnown && std::cmp_equal(place, event.cmd->GoldIndex), card);
        SetText("Text", CommonHelper::Format(kTimes, isKnown ? rates[place] : 1.0f), card);
    }
}

}  // namespace VurHotfixRunTime
