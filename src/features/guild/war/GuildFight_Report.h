#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"

namespace Msg {
struct GuildWarBaseGuild;
struct WarActionPInfo;
}  // namespace Msg

namespace VurHotfixRunTime {

// Shows how the last two wars went: which guild won, and who beat whom. Each fight can be watched.
class GuildFight_Report final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    using Team = std::vector<std::shared_ptr<Msg::WarActionPInfo>>;
    void RequestReport();
    void Refresh();
    void ShowGuild(const char* side, const Msg::GuildWarBaseGuild* guild);
    void ShowTeam(engine::Node* side, const Team& team, bool hasWon);

    std::optional<TagTool> mTab;
    Rows mFights;
};

}  // namespace VurHotfixRunTime
