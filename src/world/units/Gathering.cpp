#include "world/units/Gathering.h"

#include <random>
#include <ranges>

#include "engine/Outside.h"
#include "engine/system/Input.h"
#include "engine/world/Camera.h"
#include "protocol/Units.h"
#include "world/builders/GameDefine.h"
#include "world/hud/UnitHudInfoComponent.h"
#include "world/units/UnitHelper.h"
#include "world/units/UnitMoveComponent.h"

namespace VurHotfixRunTime {

namespace {

constexpr float kStep = 0.32f;
constexpr int kOrder = 51, kRows = 2;  // drawing order of the player's unit; number of rows behind it
constexpr float kDepth = 0.23f;        // distance from row to row

// Returns the x of a spot. The spots of the rear row lie between those of the front row.
float XOf(int row, int spot) { return static_cast<float>(spot) + (row == kRows ? 0.5f : 0); }

int Random(int first, int last) {
    static std::mt19937 random{engine::Outside::Seed()};
    return std::uniform_int_distribution(first, last)(random);
}

void ShowName(Unit& unit, const std::string& name) {
    const Msg::UnitAttr healthy;
    unit.InitAttribute(name, 1, &healthy);
    unit.HudInfoComponent()->EnablemHpBar(false);
}

std::shared_ptr<Unit> Make(const Gathering::Person& person, bool isOwn) {
    if (isOwn) return EntityFactory::Create<LocalPlayer>(person.playerId, person.packedId);
    const int64_t id = person.playerId ? person.playerId : Random(1, 1 << 30);
    return EntityFactory::Create<Player>(id, person.packedId);
}

}  // namespace

Gathering::~Gathering() {
    for (const Standing& one : mUnits) one.unit->Dispose();
}

void Gathering::Appear(const Person& person) {
    const int64_t id = person.playerId;
    if (id && std::ranges::count(mUnits, id, &Standing::playerId)) return;
    const bool isOwn = UnitHelper::IsOwn(id);
    const auto unit = Make(person, isOwn);
    const int row = isOwn ? 1 : EmptiestRow(), spot = isOwn ? 0 : EmptySpot(row), depth = isOwn ? 0 : row;
    mUnits.push_back({id, unit, row, spot});
    if (mPlace.root) unit->Transform()->SetParent(mPlace.root, false);
    unit->PlayAnimation("idle_nat", false);
    unit->SetOrder(kOrder - depth);
    unit->SetLocalPostion({XOf(row, spot), mPlace.ground + kDepth * static_cast<float>(depth), 0});
    ShowName(*unit, person.name);
    if (isOwn)
        mOwn = unit;
    else
        mStrolls.Run(Stroll(unit));
}

void Gathering::Remove(int64_t playerId) {
    std::erase_if(mComing, [playerId](const Person& person) { return person.playerId == playerId; });
    const auto place = std::ranges::find(mUnits, playerId, &Standing::playerId);
    if (place == mUnits.end()) return;
    const auto unit = place->unit;
    mUnits.erase(place);
    if (unit == mOwn) mOwn = nullptr;
    unit->Dispose();
}

void Gathering::Set(const std::vector<Person>& people) {
    std::vector<int64_t> gone;
    for (const Standing& one : mUnits)
        if (!std::ranges::count(people, one.playerId, &Person::playerId)) gone.push_back(one.playerId);
    for (const int64_t id : gone) Remove(id);
    mComing.assign(people.begin(), people.end());  // Appear passes over people who are here already
}

int Gathering::EmptiestRow() const {
    std::array<int, kRows + 1> crowds{};
    for (const Standing& one : mUnits) ++crowds[static_cast<size_t>(one.row)];
    return static_cast<int>(std::min_element(crowds.begin() + 1, crowds.end()) - crowds.begin());
}

// Returns the spot where a unit stands. The player's own unit may stand between spots: returns the nearest one.
int Gathering::SpotOf(const Standing& one) const {
    return one.unit == mOwn ? static_cast<int>(std::lround(one.unit->Position().x)) : one.spot;
}

// Returns a random one of the row's emptiest spots.
int Gathering::EmptySpot(int row) const {
    std::map<int, int> crowds;
    for (int spot = -mPlace.end; spot <= mPlace.rightEnd; ++spot) crowds[spot];
    for (const Standing& one : mUnits)
        if (one.row == row) ++crowds[SpotOf(one)];
    const int fewest = std::ranges::min(crowds | std::views::values);
    std::erase_if(crowds, [fewest](const auto& crowd) { return crowd.second != fewest; });
    return std::next(crowds.begin(), Random(0, static_cast<int>(crowds.size()) - 1))->first;
}

// Returns a random spot that the unit reaches without passing anybody, as names that overlap can't be read.
int Gathering::NextSpot(const Standing& one) const {
    const auto isFree = [&](int spot) {
        return spot >= -mPlace.end && spot <= mPlace.rightEnd &&
               std::ranges::none_of(
                   mUnits, [&](const Standing& other) { return other.row == one.row && SpotOf(other) == spot; });
    };
    int left = one.spot, right = one.spot;
    while (isFree(left - 1)) --left;
    while (isFree(right + 1)) ++right;
    return Random(left, right);
}

engine::Task<> Gathering::Stroll(std::weak_ptr<Unit> stroller) {
    for (;;) {
        co_await engine::Seconds(static_cast<float>(Random(10, 60)) / 10);
        const auto unit = stroller.lock();
        const auto place = std::ranges::find(mUnits, unit, &Standing::unit);
        if (place == mUnits.end() || !unit->MoveComponent()) co_return;
        place->spot = NextSpot(*place);
        const auto walk = unit->MoveComponent()->Walk({XOf(place->row, place->spot) - unit->Position().x, 0, 0});
        co_await walk;
    }
}

void Gathering::Walk(bool isHeld) {
    if (std::exchange(mIsHeld, isHeld) && !isHeld && mOwn) mOwn->MoveComponent()->Stop();
}

void Gathering::Update() {
    constexpr int kAtOnce = 2;
    for (int one = 0; one < kAtOnce && !mComing.empty(); ++one) {
        Appear(mComing.front());
        mComing.pop_front();
    }
    if (mIsHeld && mOwn) WalkTo(engine::Input::PointerPosition());
}

void Gathering::WalkTo(engine::Vec2 finger) {
    if (!GameDefine::CurrentCamera) return;
    const engine::Ray ray = GameDefine::CurrentCamera->ScreenRay(finger);
    const float aim = ray.origin.x - ray.direction.x * ray.origin.z / ray.direction.z;
    const auto left = static_cast<float>(-mPlace.end), right = static_cast<float>(mPlace.rightEnd);
    const float way = std::clamp(aim, left, right) - mOwn->Position().x;
    if (std::abs(way) < kStep) return mOwn->MoveComponent()->Stop();
    mOwn->MoveComponent()->Walk({way, 0, 0}).Forget();
}

}  // namespace VurHotfixRunTime
