// The scenes whose builders are not there yet: each loads its main window, and leads back to the town.
#include "features/tasks/TaskEvent.h"
#include "startup/Pending.h"
#include "ui/boxes/TipsWnd.h"
#include "world/procedures/LoadingProcedure.h"

namespace VurHotfixRunTime {

namespace {

struct SceneNames {
    EProcedureType type;
    const char* window;
    const char* builder;
};

template <const SceneNames& Names>
class SceneProcedure final : public LoadingProcedure {
public:
    SceneProcedure() : LoadingProcedure(Names.type) {}
    void PreLoadRes() override {
        StartCounting();
        PreLoadWindow(Names.window);
        const auto loaded = Need();
        Pending(Names.builder);
        loaded();
    }
    void OnEnter(Machine& owner) override {
        LoadingProcedure::OnEnter(owner);
        Game::EventMgr().FireNow(TaskEvent::FSMcomplete{});
        TipsWnd::ShowText(31030);
        Game::EventMgr().Fire(ProcedureEvents::TransProcedureArgs{EProcedureType::House});
    }
};

constexpr SceneNames kGuildBoss{EProcedureType::GuildBoss, "GuildBossFightingWnd", "GuildBossGameBuilder::PreLoadRes"};
constexpr SceneNames kGuildWar{EProcedureType::Guildwar, "GuildWarWnd", "GuildWarGameBuilder::PreLoadRes"};

const RegisterProcedure<SceneProcedure<kGuildBoss>> sGuildBoss{EProcedureType::GuildBoss};
const RegisterProcedure<SceneProcedure<kGuildWar>> sGuildWar{EProcedureType::Guildwar};

// Without a scene of their own.
struct ProcedureMain final : ProcedureBase {
    ProcedureMain() : ProcedureBase(EProcedureType::Main) {}
};
struct ProcedureBattle final : ProcedureBase {
    ProcedureBattle() : ProcedureBase(EProcedureType::Battle) {}
};
const RegisterProcedure<ProcedureMain> sMain{EProcedureType::Main};
const RegisterProcedure<ProcedureBattle> sBattle{EProcedureType::Battle};

}  // namespace

}  // namespace VurHotfixRunTime
