#include "framework/Entity.h"

#include <gmock/gmock.h>

#include "support/GameFixture.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;

std::vector<std::string> sTold;

struct Hull final : VurHotfixFramework::Component {
    int strength = 0;
};
struct Sail final : VurHotfixFramework::Component {
    void Dispose() override {
        Component::Dispose();
        throw std::runtime_error("on purpose");
    }
};
struct Ship final : Entity {
    std::string name;
};

class ShipFacade final : public ObjectEventFacade<Ship>,
                         public IAwake<std::string, int>,
                         public IStart,
                         public IUpdate,
                         public ILateUpdate {
    void Awake(std::string name, int strength) override {
        Get()->name = name;
        if (strength > 1) EntityFactory::Create<Ship, std::string, int>(name + "'s boat", 1);
        Get()->AddComponent<Hull>(strength);
    }
    void Start() override { sTold.push_back(Get()->name + " starts"); }
    void Update() override {
        sTold.push_back(Get()->name);
        if (Get()->name == "leaky") Get()->Dispose();
    }
    void LateUpdate() override { sTold.push_back(Get()->name + " late"); }
};
const ObjectEventFacadeAttribute<ShipFacade> sShipFacade;

class HullFacade final : public ObjectEventFacade<Hull>, public IAwake<int> {
    void Awake(int strength) override { Get()->strength = strength; }
};
const ObjectEventFacadeAttribute<HullFacade> sHullFacade;

class Entities : public GameFixture {
protected:
    static auto Launch(std::string name, int strength = 1) {
        return EntityFactory::Create<Ship, std::string, int>(name, strength);
    }
    static std::vector<std::string> Told() { return std::exchange(sTold, {}); }
};

}  // namespace

TEST_F(Entities, WakeOnceAndHaveTheirTurnEveryFrameUntilDisposed) {
    const auto ship = Launch("Anna", 2);
    EXPECT_EQ(ship->GetComponent<Hull>()->strength, 2);
    const auto leaky = Launch("leaky");
    Frame();
    EXPECT_THAT(Told(), ElementsAre("Anna starts", "Anna's boat starts", "leaky starts", "Anna", "Anna's boat", "leaky",
                                    "Anna late", "Anna's boat late"));
    EXPECT_TRUE(leaky->IsDispose());
    ship->Dispose();
    Frame();
    EXPECT_THAT(Told(), ElementsAre("Anna's boat", "Anna's boat late"));
    EXPECT_EQ(Launch("Berta"), leaky);  // from the pool, the one parked longest
    Frame();
    EXPECT_THAT(Told(), ElementsAre("Berta starts", "Anna's boat", "Berta", "Anna's boat late", "Berta late"));
}

TEST_F(Entities, OwnOneComponentOfEachClass) {
    const auto ship = Launch("Anna", 1);
    Hull* hull = ship->GetComponent<Hull>();
    EXPECT_EQ(hull->GetParent<Ship>(), ship.get());
    EXPECT_THROW(ship->AddComponent<Hull>(3), std::logic_error);
    EXPECT_EQ(ship->GetComponent<Hull>(), hull);
    ship->RemoveComponent<Hull>();
    EXPECT_TRUE(hull->IsDispose());
    EXPECT_EQ(ship->AddComponent<Hull>(4), hull);
    ship->RemoveComponent<Hull>();

    ship->AddComponent<Sail>();
    ship->AddComponent<Hull>(5);
    ship->Dispose();
    ship->Dispose();
    EXPECT_TRUE(hull->IsDispose());  // though the sail before it failed
    EXPECT_TRUE(ship->GetComponents().empty());
}

TEST_F(Entities, NeedAHookForTheirArguments) {
    EXPECT_THROW((EntityFactory::Create<Ship, int>(3)), std::logic_error);
    const auto ship = EntityFactory::CreateWithId<Ship>(77);
    EXPECT_EQ(ship->Id(), 77);
    EXPECT_EQ(ship->name, "");
}

}  // namespace VurHotfixRunTime
