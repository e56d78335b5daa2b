#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

namespace FriendWndEvent {
struct FriendDataAddEvent;
struct FriendDataDelEvent;
}  // namespace FriendWndEvent

// The player's friends: the page of talks, and the one where new friends are found.
class FriendWnd final : public TabWindowBase {
public:
    enum Tab { Talk, Add };

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;

private:
    void OnAdd(const FriendWndEvent::FriendDataAddEvent& event);
    void OnDelete(const FriendWndEvent::FriendDataDelEvent& event);
};

}  // namespace VurHotfixRunTime
