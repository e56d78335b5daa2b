// Plays sounds when the player touches something. Every button has a click sound; other sounds stand in templates:
// <PointerSound audio="12"/> beside a button, <PlaySound audio="5" delay="0.5"/>.
#include "engine/Node.h"
#include "engine/Time.h"
#include "engine/templates/Template.h"
#include "engine/ui/Controls.h"
#include "framework/StartStep.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

// Plays a sound when its node is touched in the way that TriggerType names.
class PointerSound final : public engine::Copied<PointerSound>, public engine::PointerTaker {
public:
    engine::PointerEvent::Kind TriggerType = engine::PointerEvent::Kind::Click;
    int AudioID = 0;

    void OnPointer(engine::PointerEvent& event) override {
        if (event.kind == TriggerType) CommonHelper::PlaySoundByID(AudioID);
    }
};

// Plays a sound each time its node appears, after a delay.
class PlaySound final : public engine::Copied<PlaySound, engine::Behaviour> {
public:
    int AudioID = 0;
    float Delay = 0;

    void OnEnable() override { mTime = 0; }
    void Update() override {
        if (mTime > Delay) return;
        mTime += engine::Time::Delta();
        if (mTime > Delay) CommonHelper::PlaySoundByID(AudioID);
    }

private:
    float mTime = 0;
};

constexpr int kClick = 2;
const StartStep sClicks{StartStage::Tables, [](engine::Node*) {  // the screens before this stage are silent
                            engine::Control::onClicked = [](const engine::Node& node) {
                                const auto* own = node.Get<PointerSound>();
                                if (!own || own->TriggerType != engine::PointerEvent::Kind::Click)
                                    CommonHelper::PlaySoundByID(kClick);
                            };
                        }};

const engine::TemplateReader::Register kPointerSound("PointerSound", [](engine::Node& node, auto& fields, auto&) {
    using Kind = engine::PointerEvent::Kind;
    auto* sound = node.Add<PointerSound>();
    fields.Read("audio", sound->AudioID);
    fields.ReadName("on", sound->TriggerType,
                    {{"enter", Kind::Enter},
                     {"down", Kind::Down},
                     {"beginDrag", Kind::BeginDrag},
                     {"endDrag", Kind::EndDrag},
                     {"drop", Kind::Drop},
                     {"click", Kind::Click},
                     {"up", Kind::Up},
                     {"exit", Kind::Exit}});
});

const engine::TemplateReader::Register kPlaySound("PlaySound", [](engine::Node& node, auto& fields, auto&) {
    auto* sound = node.Add<PlaySound>();
    fields.Read("audio", sound->AudioID);
    fields.Read("delay", sound->Delay);
});

}  // namespace

}  // namespace VurHotfixRunTime
