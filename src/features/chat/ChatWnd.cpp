#include "features/chat/ChatWnd.h"

#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "engine/system/Input.h"
#include "engine/ui/Canvas.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatSystemWnd.h"
#include "features/chat/TeamRadioWnd.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<ChatWnd, WindowBase>();

constexpr std::array kChannels{ChannelType::AllMessage, ChannelType::System, ChannelType::World, ChannelType::Team,
                               ChannelType::Guild};  // in the order of the tabs
constexpr int kWorld = 2, kTeam = 3;

}  // namespace

int ChatWnd::TabOf(ChannelType channel) {
    return static_cast<int>(std::ranges::find(kChannels, channel) - kChannels.begin());
}

bool ChatWnd::IsOpen(int tab) {
    if (tab < 0 || tab >= std::ssize(kChannels)) return false;  // a caller may ask for a channel without a tab
    return tab <= kWorld || ChatController::IsOpen(kChannels[static_cast<size_t>(tab)]);
}

void ChatWnd::AfterInit() {
    mTalk.Use(Find("ChatInfo"));
    const engine::Node* tabs = Find("Tag");
    for (int tab = 0; tab < static_cast<int>(kChannels.size()); ++tab)
        RegisterEventClick(tabs->Child(static_cast<size_t>(tab)), [this, tab] { ChannelTab(tab); });
    mHidden = Find("Chat")->Rect()->AnchoredPosition().x;
    RegisterEventClick("Button_Close", [this] { Slide(false); });
    RegisterEventClick("Title (1)", [] { Game::WindowsMgr().ShowWindow<ChatSystemWnd>(); });
    OnPressOutside(Find("bgmask"), [this] { OnPressBeside(); });
}

void ChatWnd::AfterShow() {
    Game::WindowsMgr().CloseWindow<TeamRadioWnd>();  // else the same words would also run across the screen
    if (IsOpen(kTeam))
        mTab = kTeam;
    else if (!IsOpen(mTab))
        mTab = kWorld;
    ChannelTab(mTab);
    Slide(true);
}

void ChatWnd::BeforeClose() {
    mTalk.Close();
    engine::KillTweens(Find("Chat"));
    Find("Chat")->Rect()->SetAnchoredPosition({mHidden, 0});
}

void ChatWnd::ChannelTab(int tab) {
    const ChannelType channel = kChannels[static_cast<size_t>(tab)];
    if (!IsOpen(tab)) return ChatController::TellWhyShut(channel);
    if (channel == ChannelType::World && !ChatController::IsOpen(channel)) ChatController::TellWhyShut(channel);
    mTab = tab;
    for (int one = 0; one < static_cast<int>(kChannels.size()); ++one) {
        engine::Node* tag = Find("Tag")->Child(static_cast<size_t>(one));
        TagTool::SetTagType(tag, one == tab);
        SetActive("Image_Page_Disable", !IsOpen(one), tag);
    }
    mTalk.Show(channel);
}

void ChatWnd::Slide(bool in) {
    constexpr float kSeconds = 0.5f;
    engine::Tween tween = engine::MoveAnchored(Find("Chat"), {in ? 0 : mHidden, 0}, kSeconds).SetRealTime();
    tween.SetEase(engine::Ease::OutCubic);
    if (!in) tween.OnComplete([this] { Close(); });
}

// Closes the chat, unless the press hit a window above: emoticons, settings, a tip.
void ChatWnd::OnPressBeside() {
    const engine::Node* touched = engine::HitTest(engine::Input::PointerPosition());
    auto* canvas = touched ? touched->GetAbove<engine::Canvas>() : nullptr;
    if (!canvas || canvas->Order() <= gameObject()->Get<engine::Canvas>()->Order()) Slide(false);
}

}  // namespace VurHotfixRunTime
