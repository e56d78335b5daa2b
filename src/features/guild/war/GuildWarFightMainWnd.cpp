#include "features/guild/war/GuildWarController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

// The window over a recorded fight of the guilds' war: a button to leave.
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
