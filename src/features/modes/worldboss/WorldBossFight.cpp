// The scene of the world's boss: first the square before it, where everybody walks about, then the fight.
#include <ranges>

#include "battle/fight/FightScene.h"
#include "features/character/CharacterDataController.h"
#include "features/modes/worldboss/WorldBossController.h"
#include "login/ReconnectHelper.h"
#include "protocol/Units.h"
#include "protocol/WorldBoss.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/TouchHelper.h"
#include "world/events/FightingEvents.h"
#include "world/units/Gathering.h"
#include "world/units/UnitHelper.h"

namespace VurHotfixRunTime {

namespace {
constexpr auto kMode = EProcedureType::WorldBoss;
WorldBossController& Boss() { return Game::Get<WorldBossController>(); }
}  // namespace

class ProcedureWorldBoss final : public FightScene {
public:
    ProcedureWorldBoss()
        : FightScene(kMode, {"WorldBossMainBaseWnd", "WorldBossFightingWnd"}, {"HUD_WorldBoss", "HUDWorldBoss_Flag"}) {}
    void OnUpdate(Machine& owner, float deltaTime) override {
        FightScene::OnUpdate(owner, deltaTime);
        if (!mGathering) return;
        TouchHelper::CheckTouch([this](engine::Vec2) { mGathering->Walk(true); }, [this] { mGathering->Walk(false); });
        mGathering->Update();
    }
    void OnLeave(Machine& owner, bool isShutdown) override {
        mGathering.reset();
        if (ReconnectHelper::IsInGame) Boss().OnLeft();  // after a log-out, the next character has no pause
        FightScene::OnLeave(owner, isShutdown);
    }

protected:
    void OnStage() override {
        Boss().C2L_WbReady();
        OpenWindow("WorldBossFightingWnd");
        Listen<WbStartEvent>(&ProcedureWorldBoss::Gather);
        Listen<FightingEvents::FightingStartEvent>(&ProcedureWorldBoss::Scatter);
        Gather();
    }

private:
    void Gather() {
        constexpr size_t kShown = 15;  // other players; the first of the list is the player himself
        const auto& start = Boss().Data();
        if (!start) return;
        mGathering.emplace(Gathering::Place{.ground = -1.6f, .end = 6, .rightEnd = 1});  // beyond the end is the boss
        const auto& own = start->Data;
        if (own && UnitHelper::IsOwn(own->Uuid))
            mGathering->Add({own->Uuid, Look(own->UnitId, own->SkinId), Game::Get<CharacterDataController>().Name()});
        for (const auto& other : start->BattleUnitDatas | std::views::drop(1) | std::views::take(kShown))
            if (other) mGathering->Add({0, Look(static_cast<uint32_t>(other->UnitID), other->SkinId), other->Name});
    }
    static uint32_t Look(uint32_t unit, uint32_t skin) { return Unit::PutSkinID(unit, skin); }
    void Scatter() { mGathering.reset(); }
    std::optional<Gathering> mGathering;
};
static const RegisterProcedure<ProcedureWorldBoss> sProcedure{kMode};

}  // namespace VurHotfixRunTime
