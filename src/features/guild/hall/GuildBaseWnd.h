#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// The guild's hall: shows the guild, its members, and, to officers, who wants to join.
class GuildBaseWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "GuildWnd_Base"; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshUI();
    void RefreshGuildInfo();
    void RefreshCbTime();
    void RefreshGuildMemberList();
    void RefreshGuildApplyList();
    void ShowApplyers(bool isShown);
    void ShowCount();
    void EditNotice(bool isEdited);

    void OnClickMember(int64_t playerId);
    void OnRewardBtn();
    void OnLeaveBtn();
    void OnGuide();

    Rows mMembers, mApplyers;
    bool mIsApplyers = false;  // true while applicants are shown in place of the members
    SendOnce mClaiming;
};

}  // namespace VurHotfixRunTime
