// The guild's page about its boss: the bosses, and beside them the rankings.
#include "features/guild/boss/GuildBossController.h"
#include "features/guild/boss/GuildBossWnd_BossWnd.h"
#include "features/guild/boss/GuildBossWnd_RankWnd.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"

namespace VurHotfixRunTime {

class GuildWnd_Boss final : public WindowBase {
protected:
    void InitSubWindow() override {
        CreateChildWindow<GuildBossWnd_RankWnd>(Find("Info"));
        CreateChildWindow<GuildBossWnd_BossWnd>(Find("Info"));
    }
    void AfterShow() override {
        GetChildWindow<GuildBossWnd_RankWnd>()->Show();
        GetChildWindow<GuildBossWnd_BossWnd>()->Show();
        Game::Get<GuildBossController>().ReqGuildBossUIinfo();
    }
};

static const auto sType = Describe<GuildWnd_Boss, WindowBase>();
static const TabPage sPage{"GuildWnd_Boss", "BuildingCreateGuildWnd", 4};

}  // namespace VurHotfixRunTime
