/*
 * Tests the module manager and several services built on it: controllers, timers and the pools for
 * references and objects. The module tests use modules that write to a shared list, while the
 * others start the game through a fixture and move time on with frames. What matters in most of
 * them is order: who runs first, what waits for the next frame and what happens when something is
 * added, removed or reset meanwhile.
 */
#include <gmock/gmock.h>

#include "framework/ProcedureManager.h"
#include "framework/assets/AudioManager.h"
#include "framework/events/TimerManager.h"
#include "framework/net/NetworkManager.h"
#include "framework/objects/ObjectManager.h"
#include "framework/objects/ObjectPoolManager.h"
#include "support/GameFixture.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;

// Lives outside the modules so that it can still be read after Shutdown has ended them; SetUp
// empties it for each test.
std::vector<std::string> sTold;

struct ITeller {
    virtual ~ITeller() = default;
};
template <int Order, char Name>
struct Teller final : GameModuleBase, ITeller {
    int Priority() const override { return Order; }
    void Update(float deltaTime) override {
        // std::to_string(0.25f) gives 0.250000, and its first four characters make the entry a0.25
        // for the module a.
        sTold.push_back(Name + std::to_string(deltaTime).substr(0, 4));
        // Throws after writing its entry, so the test can show that the modules behind b still get
        // their update.
        if (Name == 'b') throw std::runtime_error("on purpose");
    }
    void Shutdown() override { sTold.push_back({Name}); }
};

class Modules : public testing::Test {
protected:
    void SetUp() override { sTold.clear(); }
    void TearDown() override { GameModuleManager::Shutdown(); }
};

}  // namespace

TEST_F(Modules, TickByPriorityThenAgeAndEndTheOtherWayRound) {
    GameModuleManager::CreateModule<Teller<0, 'a'>>();
    GameModuleManager::CreateModule<Teller<5, 'b'>>();
    GameModuleManager::CreateModule<Teller<0, 'c'>>();
    GameModuleManager::CreateModule<Teller<-1, 'd'>>();
    GameModuleManager::CreateModule<Teller<9, 'e'>>();
    GameModuleManager::Update(0.25f);
    // Higher priorities run first: 9, 5, 0, 0, -1. The modules a and c are equal, so the older one
    // goes first. Shutdown walks the same list backwards.
    EXPECT_THAT(sTold, ElementsAre("e0.25", "b0.25", "a0.25", "c0.25", "d0.25"));
    // Five modules implement ITeller; the search by interface yields the one with the highest
    // priority.
    EXPECT_TRUE((dynamic_cast<Teller<9, 'e'>*>(GameModuleManager::GetModule<ITeller>())));
    EXPECT_FALSE(GameModuleManager::GetModule<EventManager>());

    sTold.clear();
    // Puts one object into the pool, so the count of zero below shows that Shutdown empties the
    // pool too.
    ReferencePool::Recycle(std::make_unique<ReferenceDisposer>());
    GameModuleManager::Shutdown();
    EXPECT_THAT(sTold, ElementsAre("d", "c", "a", "b", "e"));
    EXPECT_FALSE(GameModuleManager::GetModule<ITeller>());
    EXPECT_EQ(ReferencePool::Count(), 0);
}

namespace {

struct CountingController : ControllerBase {
    int inits = 0, updates = 0;
    void Init() override {
        ControllerBase::Init();
        ++inits;
    }
    void Update(float) override { ++updates; }
};
struct LateController final : CountingController {};
struct EarlyController final : ControllerBase {
    // Makes LateController in the middle of the manager's round through its controllers.
    void Update(float) override { Game::Get<LateController>(); }
};

}  // namespace

class Controllers : public GameFixture {};

TEST_F(Controllers, AreMadeOnceAndInitialisedAgainAfterAReset) {
    auto& late = Game::Get<LateController>();
    EXPECT_EQ(&Game::Get<CountingController>(), &late);  // an existing controller is also found by its base classes
    EXPECT_EQ(late.inits, 1);
    Game::ControllerMgr().Reset();
    // A reset keeps the controller object but marks it as not initialised; the next Get returns
    // the same address and runs Init a second time.
    EXPECT_FALSE(late.IsInited());
    EXPECT_EQ(&Game::Get<LateController>(), &late);
    EXPECT_EQ(late.inits, 2);
}

TEST_F(Controllers, MadeDuringAnUpdateWaitForTheNext) {
    Game::Get<EarlyController>();
    Frame();
    // The first frame only creates the late controller, so its count is still 0; the second frame
    // brings it to 1.
    EXPECT_EQ(Game::Get<LateController>().updates, 0);
    Frame();
    EXPECT_EQ(Game::Get<LateController>().updates, 1);
}

class Timers : public GameFixture {
public:
    auto Tell(std::string what) {
        return [this, what] { told += what; };
    }
    // Adds itself again with no delay. The new timer must wait for the next frame, or one frame
    // would run it without end.
    void Again() {
        told += "!";
        Game::TimerMgr().AddTimer(0, {this, &Timers::Again});
    }
    std::string told;
};

TEST_F(Timers, RunOnceWhenTheirTimeHasComeTheLastAddedFirst) {
    Game::TimerMgr().AddTimer(0, Tell("0"));
    Game::TimerMgr().AddTimer(0.3f, Tell("a"));
    Game::TimerMgr().AddTimer(0.5f, Tell("c"));
    Game::TimerMgr().AddTimer(0.25f, Tell("b"));
    Frame(0.2f);
    // After 0.2 seconds only the timer without delay is due. At 0.4 both a (0.3) and b (0.25) are,
    // and b runs first because it was added later, not because it is shorter. At 0.6 c follows,
    // and the last frame shows that nothing repeats.
    EXPECT_EQ(told, "0");
    Frame(0.2f);
    EXPECT_EQ(told, "0ba");
    Frame(0.2f);
    Frame(0.2f);
    EXPECT_EQ(told, "0bac");
}

TEST_F(Timers, MayBeAddedAndRemovedByTheirOwn) {
    Game::TimerMgr().AddTimer(0, Tell("never"));
    Game::TimerMgr().AddTimer(1, {this, &Timers::Again});
    // A timer is found by its delay and its handle together, and the delay need only be close:
    // 1.0001 matches 1.
    Game::TimerMgr().RemoveTimer(1.0001f, {this, &Timers::Again});
    Game::TimerMgr().Shutdown();
    Frame(2);
    EXPECT_EQ(told, "");

    // Kept in a variable because adding and removing must present the same handle.
    const TimerManager::Handle due = Tell("x");
    Game::TimerMgr().AddTimer(0, due);
    Game::TimerMgr().AddTimer(0, {this, &Timers::Again});
    // Added last and so run first, this timer removes due before its turn in the same frame. No x
    // appears, while Again still runs once in each frame.
    Game::TimerMgr().AddTimer(0, [&] { Game::TimerMgr().RemoveTimer(0.00001f, due); });
    Frame();
    EXPECT_EQ(told, "!");
    Frame();
    EXPECT_EQ(told, "!!");
}

namespace {

struct Coin final : ReferenceDisposer {
    int value = 0;
    std::string held;
    // Clears only the string; value stays as it was, and the pool test relies on this difference.
    void Dispose() override { held.clear(); }
};

struct Card final : IPoolObject {
    std::string told;
    void OnInit() override { told += "i"; }
    void OnSpawn() override { told += "s"; }
    void OnUnspawn() override { told += "u"; }
    void OnRelease() override { told += "r"; }
};

}  // namespace

class Pools : public GameFixture {};

TEST_F(Pools, GiveReferencesBackWithTheirOldValues) {
    auto coin = ReferencePool::Fetch<Coin>();
    coin->value = 5;
    coin->held = "x";
    const Coin* first = coin.get();
    // Letting go of the pointer gives the object back to the pool instead of deleting it.
    coin.reset();
    EXPECT_EQ(ReferencePool::Count<Coin>(), 1);
    const auto again = ReferencePool::Fetch<Coin>();
    EXPECT_EQ(again.get(), first);
    EXPECT_EQ(again->value, 5);
    EXPECT_EQ(again->held, "");
    // The only pooled coin is still held by again, so this fetch has to make a new one.
    EXPECT_NE(ReferencePool::Fetch<Coin>().get(), first);
}

TEST_F(Pools, LeadObjectsThroughTheirLives) {
    auto& pool = Game::PoolMgr().GetObjectPool<Card>();
    const auto first = pool.Spawn(), second = pool.Spawn();
    const int64_t id = first->Id();
    EXPECT_NE(id, second->Id());
    pool.Unspawn(second);
    pool.Unspawn(first);
    pool.Unspawn(first);  // this object lies in the pool already
    pool.Unspawn(nullptr);
    // The pool hands out the object that has waited longest: second went in before first.
    EXPECT_EQ(pool.Spawn(), second);
    EXPECT_EQ(pool.Spawn(), first);
    EXPECT_NE(first->Id(), id);
    // Init ran once, then spawn, unspawn and spawn. The repeated Unspawn left no second u, and the
    // new life brought a new id.
    EXPECT_EQ(first->told, "isus");
    pool.Unspawn(first);
    Game::PoolMgr().Release();
    EXPECT_EQ(first->told, "isusur");
    EXPECT_FALSE(Game::PoolMgr().GetObjectPoolByType(typeid(Card)));
}

}  // namespace VurHotfixRunTime
