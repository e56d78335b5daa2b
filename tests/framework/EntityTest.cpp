/*
 * Checks the life of entities and components: waking, their turns in a frame, and disposal, also
 * when one of them throws. EntityFactory::Create passes its arguments to Awake; Frame() then runs
 * Start once and Update and LateUpdate each time. The ships write their turns into the shared
 * sTold, which Told() hands out and empties, so the expected lists show the order across all
 * entities.
 */
#include "framework/objects/Entity.h"

#include <gmock/gmock.h>

#include "support/GameFixture.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;

std::vector<std::string> sTold;

struct Hull final : VurHotfixFramework::Component {
    int strength = 0;
    void Awake(int howStrong) { strength = howStrong; }
};
struct Sail final : VurHotfixFramework::Component {
    void Dispose() override {
        Component::Dispose();
        throw std::runtime_error("on purpose");
    }
};
// Should it ever get a turn after its failed Awake, its Update would leave an entry in sTold.
struct Leak final : VurHotfixFramework::Component {
    void Awake() { throw std::runtime_error("on purpose"); }
    void Update() override { sTold.push_back("a leak without a ship"); }
};
struct Ship final : Entity {
    std::string name;
    std::shared_ptr<Ship> boat;

    void Awake(std::string called, int strength = 1) {
        name = std::move(called);
        // The boat gets the default strength of 1, so it makes no boat of its own and the
        // recursion ends.
        if (strength > 1) boat = EntityFactory::Create<Ship>(name + "'s boat");
        AddComponent<Hull>(strength);
    }
    void Start() override { sTold.push_back(name + " starts"); }
    void Update() override {
        sTold.push_back(name);
        // Disposes itself in the middle of its own turn, so its LateUpdate must not follow in the
        // same frame.
        if (name == "leaky") Dispose();
    }
    void LateUpdate() override { sTold.push_back(name + " late"); }
};

class Entities : public GameFixture {
protected:
    static auto Launch(std::string name, int strength = 1) { return EntityFactory::Create<Ship>(name, strength); }
    // Nothing else empties sTold, so a test that runs frames has to take its entries, or the next
    // test would find them.
    static std::vector<std::string> Told() { return std::exchange(sTold, {}); }
};

}  // namespace

TEST_F(Entities, WakeOnceAndHaveTheirTurnEveryFrameUntilDisposed) {
    const auto ship = Launch("Anna", 2);
    EXPECT_EQ(ship->GetComponent<Hull>()->strength, 2);
    const auto leaky = Launch("leaky");
    Frame();
    // Each phase runs through all entities before the next begins. Anna comes before her boat,
    // though the boat is made while she is still waking.
    EXPECT_THAT(Told(), ElementsAre("Anna starts", "Anna's boat starts", "leaky starts", "Anna", "Anna's boat", "leaky",
                                    "Anna late", "Anna's boat late"));
    EXPECT_TRUE(leaky->IsDispose());
    ship->Dispose();
    Frame();
    // Disposing a ship does not dispose its boat, which plays on as long as somebody holds it.
    EXPECT_THAT(Told(), ElementsAre("Anna's boat", "Anna's boat late"));
    ship->boat = nullptr;  // nobody keeps the boat any more
    Frame();
    EXPECT_THAT(Told(), ElementsAre());
}

TEST_F(Entities, OwnOneComponentOfEachClass) {
    const auto ship = Launch("Anna", 1);
    Hull* hull = ship->GetComponent<Hull>();
    EXPECT_EQ(hull->GetParent<Ship>(), ship.get());
    // The second hull is refused, and the first stays in place unchanged.
    EXPECT_THROW(ship->AddComponent<Hull>(3), std::logic_error);
    EXPECT_EQ(ship->GetComponent<Hull>(), hull);
    ship->RemoveComponent<Hull>();
    EXPECT_TRUE(hull->IsDispose());
    EXPECT_FALSE(ship->GetComponent<Hull>());

    ship->AddComponent<Sail>();
    hull = ship->AddComponent<Hull>(5);
    // The sail's exception must not come out of this call, and the second call must do nothing.
    ship->Dispose();
    ship->Dispose();
    EXPECT_TRUE(hull->IsDispose());  // disposed, though the sail before it threw
    EXPECT_TRUE(ship->GetComponents().empty());
}

TEST_F(Entities, WhatFailsToWakeIsGone) {
    const auto ship = Launch("Anna");
    // The exception reaches the caller, but the component is taken off again and the ship keeps
    // its turns.
    EXPECT_THROW(ship->AddComponent<Leak>(), std::runtime_error);
    EXPECT_FALSE(ship->GetComponent<Leak>());
    Frame();
    EXPECT_THAT(Told(), ElementsAre("Anna starts", "Anna", "Anna late"));
}

}  // namespace VurHotfixRunTime
