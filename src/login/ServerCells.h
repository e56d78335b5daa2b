#pragma once
#include "ui/widgets/LoopItemIndex.h"

// The rows of ServerSlecetWnd.
namespace VurHotfixRunTime {

// A server under the present tab: a tap enters it.
class ServerCell final : public ListCell<ServerCell> {
protected:
    void Find() override;
    void RefreshData() override;
};

// One of the account's roles: a tap enters its server and the game.
class RoleCell final : public ListCell<RoleCell> {
protected:
    void Find() override;
    void RefreshData() override;
};

// A row of the whole list as the server sent it, for lists outside that window.
class LoopServerInfo final : public ListCell<LoopServerInfo> {
protected:
    void Find() override;
    void RefreshData() override;
};

}  // namespace VurHotfixRunTime
