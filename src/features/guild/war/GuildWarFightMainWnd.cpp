#include "features/guild/war/GuildWarController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

// Over a fight of the guilds' war that is watched: the way out.
class GuildWarFightMainWnd final : public WindowBase {
public:
    GuildWarFightMainWnd() { SetWindowType(EWindowType::Main); }

protected:
    void AfterInit() override {
        RegisterEventClick("Button", [] { Game::Get<GuildWarController>().ReqGuildWarActionExit(); });
    }
};
static const auto sType = Describe<GuildWarFightMainWnd, WindowBase>();

}  // namespace VurHotfixRunTime
