#pragma once
#include <deque>

#include "features/chat/ChatMessage.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The banner across which the system's notices run, one after the other; it closes after the last notice. In the town
// and on farms it lies at the screen's edge, elsewhere below the fighters' portraits.
class SystemRadioWnd final : public WindowBase {
public:
    SystemRadioWnd() { SetWindowType(EWindowType::SystemNotice); }
    void InitData(const ChatEntry& entry);

protected:
    void AfterShow() override { FindRoom(); }
    void Update(float deltaTime) override;
    void BeforeClose() override;

private:
    void NextRadio();
    void MoveTo(float x);
    void FindRoom();

    std::deque<ChatEntry> SystemRadioMessages;
    bool BePlaying = false;
    float mPlace = 0, DestinationPos = 0;  // distances from the banner's right edge
};

}  // namespace VurHotfixRunTime
