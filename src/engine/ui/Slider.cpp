#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"

namespace engine {

bool Slider::TakesPresses() const { return interactable && node()->Find(handle); }

void Slider::SetRange(float low, float high) {
    min = low;
    max = high;
    SetValue(mValue);
    Show();
}

void Slider::SetValue(float value, bool tell) {
    if (wholeNumbers) value = std::nearbyint(value);
    value = std::isnan(value) ? min : std::clamp(value, min, std::max(min, max));
    if (value == mValue) return;
    mValue = value;
    Show();
    if (tell) onChanged(value);
}

void Slider::Follow(const PointerEvent& event) {
    Node* knob = node()->Find(handle);
    const Node* way = knob && knob->Parent() ? knob->Parent() : node();
    const auto place = Canvas::ScreenToLocal(way, event.position, event.camera);
    if (!place || !way->Rect() || way->Rect()->Size().x <= 0) return;
    const Rect rect = way->Rect()->LocalRect();
    SetValue(min + (max - min) * std::clamp((place->x - rect.x) / rect.width, 0.0f, 1.0f));
}

void Slider::Show() {
    const float part = max > min ? (mValue - min) / (max - min) : 0;
    if (Node* bar = node()->Find(fill); bar && bar != node()) {
        auto* image = bar->Get<Image>();
        if (image && image->type == Image::Type::Filled) {
            image->SetFillAmount(part);
        } else if (bar->Rect()) {
            bar->Rect()->SetAnchors({0, 0}, {part, 1});
            bar->Rect()->SetOffsets({}, {});
        }
    }
    if (Node* knob = node()->Find(handle); knob && knob->Rect()) {
        const float height = knob->Rect()->Pivot().y;
        knob->Rect()->SetAnchors({part, height}, {part, height});
        knob->Rect()->SetAnchoredPosition({});
    }
}

// ---- Registration for use in templates

static const TemplateReader::Register kSlider("Slider", [](Node& node, auto& fields, auto&) {
    auto* slider = node.Add<Slider>();
    fields.Read("interactable", slider->interactable);
    fields.Read("wholeNumbers", slider->wholeNumbers);
    fields.Read("fill", slider->fill);
    fields.Read("handle", slider->handle);
    fields.Read("min", slider->min);
    fields.Read("max", slider->max);
    float value = slider->min;
    fields.Read("value", value);
    slider->SetValue(value);
});

}  // namespace engine
