#pragma once
#include <deque>

#include "features/chat/ChatMessage.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Lets the team's words run across the screen in lanes, never over each other: a text waits until a lane is free. The
// window closes after the last text.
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
        float place, finish;  // distances from the right edge
    };
    struct BulletScreenLine {
        int height;
        float tail = 0;  // where the newest text ends
        std::vector<BulletScreen> moving;
        bool HasRoom(float gap) const { return moving.empty() || tail + gap <= 0; }
    };
    void SendBulletScreen();
    BulletScreenLine* GetBulletScreenLine();  // null while no lane has room
    void Move(BulletScreenLine& line, float way);
    engine::Node* TakeText();

    std::vector<BulletScreenLine> mLines;  // lanes, in the order of their first use
    std::deque<ChatEntry> TeamRadioMessages;
    std::vector<engine::Node*> mIdle;
};

}  // namespace VurHotfixRunTime
