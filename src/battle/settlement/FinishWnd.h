#pragma once
#include "battle/settlement/GuildTax.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"

namespace Msg {
struct MembersSettleInfo;
}

namespace VurHotfixRunTime {

// Shows the end of a run or a sweep (the template "Finish"): won or lost, the members' experience, the rewards, and the
// loot to be sorted.
class FinishWnd : public WindowBase {
protected:
    using Members = std::vector<std::shared_ptr<Msg::MembersSettleInfo>>;
    using Rewards = std::vector<std::shared_ptr<Msg::ItemData>>;
    FinishWnd() { SetWindowType(EWindowType::Main); }

    void AfterInit() override;
    void BeforeClose() override;
    void RefreshDisplay(const Members& members, const Rewards& rewards);
    virtual bool IsLeaveShown() const { return true; }  // whether members who left before the end are marked

private:
    void RefreshRoleI(engine::Node* row, const Msg::MembersSettleInfo& member);
    void OnGuildWarTaxEvent();

    Rows mMembers;
    ItemBoxes mReward;
};

}  // namespace VurHotfixRunTime
