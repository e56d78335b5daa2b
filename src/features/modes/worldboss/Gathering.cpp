#include "features/modes/worldboss/Gathering.h"

#include <random>

#include "engine/system/Input.h"
#include "engine/world/Camera.h"
#include "features/character/CharacterDataController.h"
#include "protocol/Units.h"
#include "protocol/WorldBoss.h"
#include "world/builders/GameDefine.h"
#include "world/builders/TouchHelper.h"
#include "world/hud/HudInfo.h"
#include "world/hud/UnitHudInfoComponent.h"
#include "world/units/UnitMoveComponent.h"

namespace VurHotfixRunTime {

namespace {

// The boss stands at the right.
constexpr float kGround = -1.6f, kEnd = 4, kStep = 0.32f;
constexpr int kOrder = 51;
constexpr size_t kShown = 15;  // besides the player

int Random(int first, int last) {
    static std::mt19937 random{std::random_device()()};
    return std::uniform_int_distribution(first, last)(random);
}

void ShowName(Unit& unit, const std::string& name) {
    const Msg::UnitAttr healthy;
    unit.InitAttribute(name, 1, &healthy);
    unit.HudInfoComponent()->HudInfo()->DisplayBars(false);
}

}  // namespace

Gathering::Gathering(const Msg::L2C_WbStart& start) {
    for (const auto& other : start.BattleUnitDatas) {
        if (!other || mUnits.size() >= kShown) continue;
        const auto unit = Add(0, Unit::PutSkinID(static_cast<uint32_t>(other->UnitID), other->SkinId),
                              static_cast<float>(Random(-4, 1)));
        ShowName(*unit, other->Name);
        mStrolls.Run(Stroll(unit));
    }
    const auto& own = start.Data;
    if (own && own->Uuid == Game::Get<CharacterDataController>().UUID())
        mOwn = Add(own->Uuid, Unit::PutSkinID(static_cast<uint32_t>(own->UnitId), own->SkinId), 0);
    if (mOwn) ShowName(*mOwn, Game::Get<CharacterDataController>().Name());
}

Gathering::~Gathering() {
    for (const auto& unit : mUnits) unit->Dispose();
}

std::shared_ptr<Unit> Gathering::Add(int64_t uuid, uint32_t packedId, float x) {
    const auto unit = uuid ? std::shared_ptr<Unit>(EntityFactory::Create<LocalPlayer>(uuid, packedId))
                           : std::shared_ptr<Unit>(EntityFactory::Create<Player>(Random(1, 1 << 30), packedId));
    unit->PlayAnimation("idle_nat", false);
    unit->SetOrder(kOrder);
    unit->SetLocalPostion({x, kGround, 0});
    return mUnits.emplace_back(unit);
}

engine::Task<> Gathering::Stroll(std::weak_ptr<Unit> stroller) {
    for (;;) {
        co_await engine::Seconds(static_cast<float>(Random(10, 60)) / 10);
        const auto unit = stroller.lock();
        if (!unit || !unit->MoveComponent()) co_return;
        const auto aim = static_cast<float>(Random(-4, 1));
        const auto walk = unit->MoveComponent()->Walk({aim - unit->Position().x, 0, 0});
        co_await walk;
    }
}

void Gathering::Update() {
    if (!mOwn) return;
    TouchHelper::CheckTouch([this](engine::Vec2) { mIsHeld = true; },
                            [this] {
                                if (std::exchange(mIsHeld, false)) mOwn->MoveComponent()->Stop();
                            });
    if (mIsHeld) WalkTo(engine::Input::PointerPosition());
}

void Gathering::WalkTo(engine::Vec2 finger) {
    if (!GameDefine::CurrentCamera || mOwn->MoveComponent()->IsMoving()) return;
    const engine::Ray ray = GameDefine::CurrentCamera->ScreenRay(finger);
    const float aim = ray.origin.x - ray.direction.x * ray.origin.z / ray.direction.z;
    const float way = std::clamp(aim, -kEnd, kEnd) - mOwn->Position().x;
    if (std::abs(way) >= kStep) mOwn->MoveComponent()->Walk({way, 0, 0}).Forget();
}

}  // namespace VurHotfixRunTime
