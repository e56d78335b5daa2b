#include "features/events/activities/ExchangeWnd.h"

#include "engine/RectTransform.h"
#include "features/events/activities/ExchangeController.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sDrops = Describe<BootyExchangeWnd, WindowBase>();
static const auto sPoints = Describe<PointExchangeWnd, WindowBase>();

template <class Controller>
static ExchangeController& The() {
    return Game::Get<Controller>();
}

// Writes the time left: "2天5小时", on the last day "3小时4分5秒".
static std::string TimeLeft(int64_t seconds) {
    constexpr int kDays = 92, kHours = 31050, kMinutes = 31048, kSeconds = 31051;
    const int64_t left = seconds * kSecond;
    const auto hours = CommonHelper::Format(kHours, left % kDay / kHour);
    if (left >= kDay) return CommonHelper::Format(kDays, left / kDay) + hours;
    return hours + CommonHelper::Format(kMinutes, left % kHour / kMinute) +
           CommonHelper::Format(kSeconds, seconds % 60);
}

ExchangeWnd::ExchangeWnd(StoreController::Location store, Exchange exchange, Texts texts)
    : FixedShop(store), mExchange(exchange), mTexts(texts) {}

void ExchangeWnd::AfterInit() {
    FixedShop::AfterInit();
    RegisterEventClick("Button_Close", [this] { Close(); });
    RegisterEventClick("Button_Rule", [this] { SetActive("Message", true); });
    RegisterEventClick("bgmask", [this] { SetActive("Message", false); });
}

void ExchangeWnd::AfterShow() {
    if (!mExchange().GetActivity().IsOpen()) return Close();
    FixedShop::AfterShow();
    Listen<ExchangeInfoEvent>(&ExchangeWnd::Refresh);
    SetActive("Message", false);
    SetText("Desc_Text", CommonHelper::GetTranslate(mTexts.rules));
    Refresh();
}

void ExchangeWnd::Refresh() {
    const ExchangeController& exchange = mExchange();
    CountDownTo(Find<engine::Text>("TimeText"), exchange.GetActivity().End(), {}, &TimeLeft);
    SetText("DurationText", exchange.IsCollecting()
                                ? DateRange(exchange.GetActivity().Begin(), exchange.CollectingEnd())
                                : CommonHelper::GetTranslate(mTexts.isOver));
}

BootyExchangeWnd::BootyExchangeWnd()
    : ExchangeWnd(StoreController::DropExchange, &The<BootyExchangeController>, {.rules = 13504, .isOver = 13507}) {}

// ---- The exchange for points

PointExchangeWnd::PointExchangeWnd()
    : ExchangeWnd(StoreController::PointExchange, &The<PointExchangeController>, {.rules = 13506, .isOver = 13508}) {}

void PointExchangeWnd::AfterInit() {
    ExchangeWnd::AfterInit();
    mSteps = UIGridTool(Find("grade"), nullptr);
}

void PointExchangeWnd::Refresh() {
    ExchangeWnd::Refresh();
    const auto& points = Game::Get<PointExchangeController>();
    const auto* row = points.Row();
    if (!row) return;
    constexpr double kWhole = 100;
    const auto& steps = row->ScoreP.Score.Value;
    const auto& rates = row->ScoreP.Percent.Value;
    const auto [step, way] = PointExchangeController::ProgressOf(points.Score(), steps);
    const auto rate = [&](size_t at) { return at < rates.size() ? rates[at] / kWhole : 1; };
    SetText("RateText", rate(static_cast<size_t>(step)), Find("RateBg"));
    SetText("ScoreText", points.Score(), Find("RateBg"));
    ShowRatio(Find<engine::Slider>("progress"), way, 1);

    constexpr float kMark = 90;  // the room that a step needs
    auto* view = Find<engine::ScrollView>("Steps");
    const float room = view->node()->Rect()->Size().x, needed = kMark * static_cast<float>(steps.size());
    Find("Scale")->Rect()->SetSizeDelta({std::max(needed - room, 0.0f), 0});
    view->SetPosition({way, 0});
    mSteps.Fill(steps, [&](engine::Node* mark, int32_t score, int at) {
        const engine::Vec2 place{static_cast<float>(at) / std::max(static_cast<float>(steps.size()) - 1, 1.0f), 0.5f};
        mark->Rect()->SetAnchors(place, place);
        SetText("RateText", engine::Format("x{0}", rate(static_cast<size_t>(at))), mark);
        SetText("Text", score, mark);
    });
}

}  // namespace VurHotfixRunTime
