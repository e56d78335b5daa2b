#include "startup/log/LoggerBehavior.h"

#include "engine/Format.h"
#include "engine/Scene.h"
#include "engine/system/Bundle.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "engine/world/Camera.h"

LoggerBehavior* LoggerBehavior::Open() {
    const auto* layout = engine::Resources::Load<engine::TemplateAsset>("LogPanel");
    if (!layout || !layout->Root()) return nullptr;
    constexpr int aboveAll = 1000;
    engine::Canvas* screen =
        engine::Canvas::CreateScreen("LogScreen", engine::Layers::Number("LogPanel"), {1280, 720}, aboveAll);
    screen->node()->SurviveScenes();
    if (screen->camera) screen->camera->node()->SurviveScenes();
    engine::Node* panel = layout->Instantiate(screen->node());
    panel->SetLayer(screen->node()->Layer(), true);
    return panel->Add<LoggerBehavior>();
}

void LoggerBehavior::Log(const std::string& message, LoggerType type) {
    if (instance) instance->Add(message, type);
}

void LoggerBehavior::OnCreate() {
    instance = this;
    constexpr std::array toggles{"Toggle_Log", "Toggle_Warning", "Toggle_Error"};
    for (size_t type = 0; type < toggles.size(); ++type) {
        auto* toggle = node()->Find<engine::Toggle>(toggles[type]);
        if (!toggle) continue;
        toggle->SetOn(true, false);
        toggle->onChanged.Add([this, type](bool on) {
            mShown[type] = on;
            mChanged = true;
        });
    }
    const auto onClick = [this](std::string_view button, auto handler) {
        if (engine::Node* found = node()->Find(button))
            found->GetOrAdd<engine::PointerReceiver>()->click.Add([handler](auto&) { handler(); });
    };
    onClick("Button_Clear", [this] { Clear(); });
    onClick("Button_Close", [this] { node()->SetActive(false); });
}

void LoggerBehavior::Add(const std::string& message, LoggerType type) {
    if (type != LoggerType::Log || std::ranges::count(mShown, true) == 0) return;
    if (mList.size() > LogMaxNum) mList.pop_front();
    mList.push_back({message, type});
    mChanged = true;
}

void LoggerBehavior::Clear() {
    mList.clear();
    mChanged = true;
}

void LoggerBehavior::Update() {
    if (!std::exchange(mChanged, false)) return;
    if (auto* lines = node()->Find<engine::Text>("Lines")) lines->SetText(Text());
}

std::string LoggerBehavior::Text() const {
    constexpr std::array colors{"white", "yellow", "red"};
    std::string text;
    for (const auto& [message, type] : mList)
        if (Shows(type)) text += engine::Format("<color={0}>{1}</color>\n", colors[static_cast<size_t>(type)], message);
    return text;
}
