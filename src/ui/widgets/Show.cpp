#include "ui/widgets/Show.h"

#include "engine/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "startup/basics/Utility.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kHeldAndNeeded = 210, kTooFewHeld = 420;

std::string Filled(int textId, engine::FormatValue first, int64_t second) {
    return engine::Format(CommonHelper::GetTranslate(textId, "{0}/{1}"), first, second);
}

}  // namespace

void ShowRatio(engine::Component* bar, double value, double max, engine::Text* text) {
    const auto ratio = max > 0 ? static_cast<float>(std::clamp(value / max, 0.0, 1.0)) : 0.0f;
    if (auto* slider = dynamic_cast<engine::Slider*>(bar))
        slider->SetValue(slider->min + (slider->max - slider->min) * ratio, false);
    else if (auto* image = dynamic_cast<engine::Image*>(bar))
        image->SetFillAmount(ratio);
    if (text) text->SetText(Filled(kHeldAndNeeded, std::llround(value), std::llround(max)));
}

bool ShowHeld(engine::Text* text, int64_t held, int64_t needed) {
    const bool suffices = held >= needed;
    constexpr int64_t kLong = 10'000;
    if (!text) return suffices;
    const bool isShort = !suffices || held < kLong;
    const std::string shown =
        isShort ? std::to_string(held) : CommonHelper::UnitConversionToString(static_cast<float>(held));
    text->SetText(Filled(suffices ? kHeldAndNeeded : kTooFewHeld, shown, needed));
    return suffices;
}

void ShowStars(engine::Node* stars, int count) {
    if (!stars) return;
    stars->SetActive(count > 0);
    if (auto* number = Utility::GameObj::Find<engine::Text>(stars, "StarNum"))
        return number->SetText(std::to_string(count));
    for (size_t index = 0; index < stars->ChildCount(); ++index)
        stars->Child(index)->SetActive(static_cast<int>(index) < count);
}

void ShowOne(engine::Node* choices, int index) {
    if (!choices) return;
    for (size_t child = 0; child < choices->ChildCount(); ++child)
        choices->Child(child)->SetActive(static_cast<int>(child) == index);
}

std::string ColourEffect(const std::string& text, bool isInForce) {
    return engine::Format(isInForce ? "<color=#B9D2D9FF>{0}</color>" : "<color=#677983FF>{0}</color>", text);
}

void SetDot(engine::Node* node, bool lit, std::string_view name) {
    if (node) Utility::GameObj::SetActive(node->Find(name), lit);
}

void PlaceAt(engine::Node* node, engine::Vec2 screen) {
    if (const auto place = node ? engine::Canvas::ScreenToWorld(node->Parent(), screen) : std::nullopt)
        node->SetPosition(*place);
}

}  // namespace VurHotfixRunTime
