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
    void InitData(int tab) { mOpenTab = tab; }

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override { mOpenTab = Talk; }

private:
    void OnAdd(const FriendWndEvent::FriendDataAddEvent& event);
    void OnDelete(const FriendWndEvent::FriendDataDelEvent& event);

    int mOpenTab = Talk;
};

}  // namespace VurHotfixRunTime
