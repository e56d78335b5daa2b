#include "element/bridge/ElementScreen.h"

#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "engine/ui/Controls.h"
#include "ui/Window.h"

namespace ElementFramework {

using VurHotfixRunTime::EIconType, VurHotfixRunTime::WindowBase;

static const auto sType = VurHotfixFramework::Describe<ElementScreen, WindowBase>()
                              .Operation("SetText", &ElementScreen::Text)
                              .Operation("SetActive", &ElementScreen::Active)
                              .Operation("SetIcon", &ElementScreen::Icon)
                              .Operation("SetPicture", &ElementScreen::Picture)
                              .Operation("Move", &ElementScreen::Place)
                              .Operation("Copy", &ElementScreen::Copy)
                              .Operation("Raise", &ElementScreen::Raise)
                              .Operation("SetFill", &ElementScreen::Fill)
                              .Operation("IsVisible", &ElementScreen::IsVisible)
                              .Operation("Close", &ElementScreen::Leave);

// Shows the map of the wilds as a sample, before the party has moved.
static const VurHotfixRunTime::SampleWindow<ElementScreen> sSample{[] {
    constexpr int kColumns = 12, kRows = 9, kBlock = 64;
    const auto map = std::make_shared<FairyAssetVar>();
    map->Component = "WildsMap";
    auto* screen = VurHotfixRunTime::Game::WindowsMgr().ShowWindow<ElementScreen>(map);
    for (int place = 0; place < kColumns * kRows; ++place) {
        const std::string block = "Block" + std::to_string(place);
        screen->Copy("Map/Area" + std::to_string(place % kColumns / 4 + 1), block);
        screen->Place("Map/" + block, static_cast<float>(place % kColumns * kBlock),
                      static_cast<float>(place / kColumns * kBlock), 0);
    }
    screen->Raise("Map/Party");
}};

void ElementScreen::InitData(std::shared_ptr<FairyAssetVar> screen) {
    if (IsVisible()) Close();
    if (IsInited()) Destroy();
    mCopies = 0;
    mTemplate = screen->Component;
    mScreen = std::move(screen);
}

// Listens to the buttons that have click handlers and exist already: scripts may still make more by copying.
void ElementScreen::AfterShow() {
    if (!mScreen) return;
    mScreen->RegisterEvent = [this](const std::string& path) { Listen(path); };
    for (const std::string& path : mScreen->ButtonPaths())
        if (gameObject()->FindChild(path)) Listen(path);
}
void ElementScreen::BeforeClose() {
    if (const auto screen = std::exchange(mScreen, nullptr)) screen->RegisterEvent = nullptr;
}

void ElementScreen::Listen(const std::string& path) {
    RegisterEventClick(At(path), [this, path] {
        if (const auto screen = mScreen) screen->Click(path);
    });
}

engine::Node* ElementScreen::At(const std::string& path) {
    engine::Node* node = TryFind(path);
    if (!node) throw std::runtime_error("the screen has no \"" + path + "\"");
    return node;
}

void ElementScreen::Text(const std::string& path, const std::string& text) {
    SetText(At(path)->Get<engine::Text>(), text);
}
void ElementScreen::Active(const std::string& path, bool isActive) { At(path)->SetActive(isActive); }
void ElementScreen::Icon(const std::string& path, const std::string& kind, const std::string& icon) {
    SetIcon(At(path)->Get<engine::Image>(), kind == "unit" ? EIconType::Unit : EIconType::Item, icon);
}
void ElementScreen::Picture(const std::string& path, const std::string& atlas, const std::string& picture) {
    SetPicture(At(path)->Get<engine::Image>(), atlas, picture);
}

void ElementScreen::Place(const std::string& path, float x, float y, float seconds) {
    engine::Node* node = At(path);
    if (seconds > 0)
        engine::MoveAnchored(node, {x, y}, seconds).SetRealTime();
    else
        node->Rect()->SetAnchoredPosition({x, y});
}

static size_t CountBelow(const engine::Node& node) {
    size_t count = node.ChildCount();
    for (size_t index = 0; index < node.ChildCount(); ++index) count += CountBelow(*node.Child(index));
    return count;
}

void ElementScreen::Copy(const std::string& path, const std::string& name) {
    constexpr size_t kMostCopies = 1000, kLargest = 50;
    engine::Node* node = At(path);
    if (++mCopies > kMostCopies || CountBelow(*node) > kLargest) throw std::runtime_error("the screen gets too large");
    engine::Node* copy = node->Clone(node->Parent());
    copy->SetName(name);
    copy->SetActive(true);
}

void ElementScreen::Raise(const std::string& path) { At(path)->SetAsLastSibling(); }
void ElementScreen::Fill(const std::string& path, float how) {
    if (auto* bar = At(path)->Get<engine::Slider>()) bar->SetValue(how);
}

void ElementScreen::Leave() { Close(); }

}  // namespace ElementFramework
