/*
 * Runs queued notices from right to left, one at a time. InitData only queues; Update moves the
 * current text and, once it is through, lets NextRadio start the next one or close the window.
 * BePlaying tells whether a text is on its way, and MoveTo keeps mPlace and the text's position
 * equal.
 */
#include "features/chat/SystemRadioWnd.h"

#include "engine/RectTransform.h"
#include "features/chat/ChatLine.h"
#include "scenes/procedures/SceneController.h"
#include "ui/Window.h"
#include "ui/widgets/TextColorHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<SystemRadioWnd, WindowBase>();

void SystemRadioWnd::InitData(const ChatEntry& entry) {
    constexpr size_t kMost = 20;  // notices that wait; one more pushes out the oldest
    SystemRadioMessages.push_back(entry);
    if (SystemRadioMessages.size() > kMost) SystemRadioMessages.pop_front();
}

void SystemRadioWnd::Update(float deltaTime) {
    constexpr float kSpeed = 120;  // units a second
    if (BePlaying) {
        MoveTo(mPlace - kSpeed * deltaTime);
        BePlaying = mPlace >= DestinationPos;
    }
    if (!BePlaying) NextRadio();
}

void SystemRadioWnd::BeforeClose() {
    SystemRadioMessages.clear();
    BePlaying = false;
    MoveTo(0);
}

void SystemRadioWnd::NextRadio() {
    MoveTo(0);
    if (SystemRadioMessages.empty()) return Close();
    // Takes a copy, since pop_front destroys the element in the queue.
    const ChatEntry entry = SystemRadioMessages.front();
    SystemRadioMessages.pop_front();
    const ChatLine line = ChatLine::Of(*entry).From(entry->Name);
    // BePlaying is still false here, so the next Update goes on to the following notice.
    if (line.IsEmpty()) return;
    auto* text = Find<engine::Text>("RadioText");
    line.ShowOn(text);
    text->color = TextColorHelper::GetColour(Colours::Channel_System);
    // The scene may have changed since the last notice, so the banner's place is chosen anew for
    // each.
    FindRoom();
    // A text 400 wide on a background 340 wide ends at -740, which takes a little over six seconds
    // at 120 units a second.
    DestinationPos = -(text->PreferredSize().x + Find("Bg")->Rect()->Size().x);
    BePlaying = true;
}

void SystemRadioWnd::FindRoom() {
    const bool isAtHome = Game::Get<SceneController>().IsAtHome();
    engine::RectTransform& board = *Find("Board")->Rect();
    board.SetAnchoredPosition(isAtHome ? engine::Vec2{-115, -2} : engine::Vec2{0, -84});
    board.SetSize(isAtHome ? engine::Vec2{340, 40} : engine::Vec2{720, 50});
}

void SystemRadioWnd::MoveTo(float x) {
    mPlace = x;
    engine::RectTransform& rect = *Find("RadioText")->Rect();
    rect.SetAnchoredPosition({x, rect.AnchoredPosition().y});
}

}  // namespace VurHotfixRunTime
