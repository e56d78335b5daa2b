#pragma once
#include "framework/Provided.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"

namespace Msg {
struct MembersSettleInfo;
}

namespace VurHotfixRunTime {

// What it asks of the guild war: what the guild that holds the chapter took of the loot; without a name nothing.
namespace Features {
struct GuildTax {
    std::string guildName;
    int tax = 0;
};
inline Provided<GuildTax()> GetGuildWarTax = OrPending("GuildWarController::mTax");
inline Provided<void()> ClearGuildWarTax = OrPending("GuildWarController::ClearGuildWarTax");
}  // namespace Features
struct GuildWarTaxEvent {};  // fired by the guild war: there is another tax

// The end of a run or a sweep (the template "Finish"): won or lost, what each member has learned, the rewards, and the
// loot to be sorted.
class FinishWnd : public WindowBase {
protected:
    using Members = std::vector<std::shared_ptr<Msg::MembersSettleInfo>>;
    using Rewards = std::vector<std::shared_ptr<Msg::ItemData>>;
    FinishWnd() { SetWindowType(EWindowType::Main); }

    void AfterInit() override;
    void BeforeClose() override;
    void RefreshDisplay(const Members& members, const Rewards& rewards);
    virtual bool IsLeaveShown() const { return true; }  // who went before the end is marked

private:
    void RefreshRoleI(engine::Node* row, const Msg::MembersSettleInfo& member);
    void OnGuildWarTaxEvent();

    Rows mMembers;
    ItemBoxes mReward;
};

}  // namespace VurHotfixRunTime
