#include "engine/Node.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"

namespace engine {

using Kind = PointerEvent::Kind;

bool Control::Reacts() const {
    if (!interactable || !ActiveAndEnabled()) return false;
    for (const Node* at = node(); at; at = at->Parent())
        if (const auto* group = at->Get<CanvasGroup>(); group && group->Enabled() && !group->interactable) return false;
    return true;
}

void Control::OnPointer(PointerEvent& event) {
    if (event.kind == Kind::Up) ShowPressed(false);
    if (!Reacts()) return;
    if (event.kind == Kind::Down) {
        ShowPressed(true);
        Pressed(event);
    }
    if (event.kind == Kind::Drag) Dragged(event);
    if (event.kind != Kind::Click) return;
    if (onClicked) onClicked(*node());
    Clicked(event);
}

void Control::ShowPressed(bool pressed) {
    auto* graphic = node()->Get<Graphic>();
    if (!graphic || pressed == mOwnColor.has_value()) return;
    constexpr Color dark{0.8f, 0.8f, 0.8f, 1};
    if (pressed) {
        mOwnColor = graphic->color;
        graphic->color = *mOwnColor * dark;
    } else if (const Color own = *std::exchange(mOwnColor, std::nullopt); graphic->color == own * dark) {
        graphic->color = own;  // undoes only its own darkening, not a colour that was set during the press
    }
}

bool Button::TakesPresses() const {
    const auto* listener = node()->Get<PointerReceiver>();
    return listener && listener->TakesPresses();
}

void Button::ShowPressed(bool pressed) {
    Control::ShowPressed(pressed);
    if (pressed == mOwnScale.has_value()) return;
    if (pressed) {
        mOwnScale = node()->LocalScale();
        node()->SetLocalScale(*mOwnScale * pressedScale);
    } else if (const Vec3 own = *std::exchange(mOwnScale, std::nullopt); node()->LocalScale() == own * pressedScale) {
        node()->SetLocalScale(own);
    }
}

// ---- Toggle

void Toggle::Clicked(PointerEvent&) {
    if (mOn && !group.empty()) return;  // only another toggle of the group switches this one off
    SetOn(!mOn);
}

void Toggle::SetOn(bool on, bool tell) {
    if (mOn == on) return;
    mOn = on;
    Show();
    if (on && !group.empty() && node()->Parent()) {
        std::vector<Ref<Toggle>> others;
        for (const auto& sibling : node()->Parent()->Children())
            if (auto* other = sibling->Get<Toggle>(); other && other != this && other->group == group)
                others.emplace_back(other);
        for (const Ref<Toggle>& other : others)
            if (other) other->SetOn(false, tell);
    }
    if (tell) onChanged(on);
}

void Toggle::Show() {
    if (Node* shown = node()->Find(mark); shown && shown != node()) shown->SetActive(mOn);
}

// ---- Registration for use in templates

static const TemplateReader::Register kButton("Button", [](Node& node, auto& fields, auto&) {
    auto* button = node.Add<Button>();
    fields.Read("interactable", button->interactable);
    fields.Read("pressedScale", button->pressedScale);
});

static const TemplateReader::Register kToggle("Toggle", [](Node& node, auto& fields, auto&) {
    auto* toggle = node.Add<Toggle>();
    fields.Read("interactable", toggle->interactable);
    fields.Read("group", toggle->group);
    fields.Read("mark", toggle->mark);
    bool on = false;
    fields.Read("on", on);
    toggle->SetOn(on);
});

static const TemplateReader::Register kTouch("TouchArea", [](Node& node, auto&, auto&) { node.Add<TouchArea>(); });

}  // namespace engine
