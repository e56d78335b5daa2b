#pragma once
#include "startup/basics/TimeManager.h"
#include "ui/framework/WindowBase.h"

namespace engine {
class Text;
}

namespace Msg {
struct CreatedRoleInfo;
}

namespace VurHotfixRunTime {

struct DelRoleEvent;

// The list page of CreateRoleWnd: enters the game with a role, deletes a role, or takes it back before it is gone.
class SlecetRole_Wnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override { mTimer.Update(); }

private:
    static constexpr size_t MaxCreatedRole = 4;
    using Info = std::shared_ptr<Msg::CreatedRoleInfo>;

    void RefreshRoleList();
    void ShowRow(engine::Node* row, const Info& role);
    void ShowCountdown(engine::Node* row, const Msg::CreatedRoleInfo& role);
    // Selects a role of the list.
    void RefershShow(size_t index);
    size_t LastPlayed() const;
    // Returns the role's place in the list; the first place for a role that is not listed.
    static size_t PlaceOf(int64_t playerId);
    void ShowDeleteButtons();
    // Goes to the page where a new role is made.
    void Goto();
    void OnDelRole(const DelRoleEvent& event);
    void OnTimeOver(int64_t playerId);
    void OnEnterBtn();
    void OnRegainBtn();

    engine::Node* mSlecetRole = nullptr;  // holds the rows
    engine::Vec2 mInitialPos;
    engine::Text* mNameLevelText = nullptr;
    engine::Node *mDeleteBtn = nullptr, *mRegainBtn = nullptr;
    Info mSlecetInfo;
    TimeManager::TimerSpawnHelp mTimer;
};

// Asks for a typed word before a role is deleted.
class MessageBoxWnd_DeleteRole final : public WindowBase {
public:
    void InitData(std::shared_ptr<Msg::CreatedRoleInfo> role) { m_slecetInfo = std::move(role); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnConfirm();
    std::shared_ptr<Msg::CreatedRoleInfo> m_slecetInfo;
};

}  // namespace VurHotfixRunTime
