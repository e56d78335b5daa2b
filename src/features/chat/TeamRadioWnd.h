#pragma once
#include <deque>

#include "features/chat/ChatMessage.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// What the team says during a fight runs across the screen in lanes, never over each other: a line waits until one is
// free. The window goes with the last one.
class TeamRadioWnd final : public WindowBase {
public:
    TeamRadioWnd() { SetWindowType(EWindowType::SystemNotice); }
    void InitData(const ChatEntry& entry);

protected:
    void AfterInit() override;
    void Update(float deltaTime) override;
    void BeforeClose() override;

private:
    struct BulletScreen {
        engine::Node* text;
        float place, finish;  // from the right edge
    };
    struct BulletScreenLine {
        int height;
        float tail = 0;  // where the newest one ends
        std::vector<BulletScreen> moving;
        bool HasRoom(float gap) const { return moving.empty() || tail + gap <= 0; }
    };
    void SendBulletScreen();
    BulletScreenLine* GetBulletScreenLine();  // none has room yet
    void Move(BulletScreenLine& line, float way);
    engine::Node* TakeText();

    std::vector<BulletScreenLine> mLines;  // in the order in which they were first needed
    std::deque<ChatEntry> TeamRadioMessages;
    std::vector<engine::Node*> mIdle;
};

}  // namespace VurHotfixRunTime
