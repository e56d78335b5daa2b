#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Lists guilds that a player without a guild can ask to join.
class JoinGuildWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "CreateGuildWnd_Join"; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshGuildList();
    void RefreshInfo(int64_t guildId);
    void OnSearch();

    Rows mGuilds;
};

}  // namespace VurHotfixRunTime
