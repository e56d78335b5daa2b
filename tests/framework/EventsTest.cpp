/*
 * Checks when events arrive, in which order, and what handlers may do meanwhile. Fire queues an
 * event, from any thread, and the next Frame() delivers it; FireNow calls the handlers at once.
 * Handlers are subscribed directly to the EventManager or through an EventListener, which can take
 * its own off again. They note what they hear in told or in Ear::heard, and the tests compare
 * those lists.
 */
#include <gmock/gmock.h>

#include <thread>

#include "support/GameFixture.h"

namespace VurHotfixRunTime {

namespace {

struct Rang {
    int number = 0;
};
struct Answered {
    int number = 0;
};

using testing::ElementsAre;

// Writes down the events that it hears.
struct Ear : EventListener {
    using EventListener::Listen;
    using EventListener::StopListening;
    std::vector<int> heard;
    void OnRang(const Rang& event) { heard.push_back(event.number); }
    // Takes no event although it is subscribed to one; -1 marks its calls among the numbers.
    void OnAny() { heard.push_back(-1); }
};

class Events : public GameFixture {
protected:
    EventManager& events() { return Game::EventMgr(); }
    std::vector<std::string> told;
    // The name is captured by value because the handler outlives this call. Tell("a") turns
    // Rang{3} into "a3".
    auto Tell(std::string who) {
        return [this, who](const Rang& event) { told.push_back(who + std::to_string(event.number)); };
    }
};

}  // namespace

TEST_F(Events, ArriveWithTheNextUpdateInTheOrderOfFiringAndSubscribing) {
    events().Subscribe<Rang>(Tell("a"));
    events().Subscribe<Rang>(Tell("b"));
    events().Fire(Rang{1});
    events().Fire(Rang{2});
    events().FireNow(Rang{3});
    // The event fired last comes first, since FireNow does not wait for the two in the queue.
    EXPECT_THAT(told, ElementsAre("a3", "b3"));
    Frame();
    EXPECT_THAT(told, ElementsAre("a3", "b3", "a1", "b1", "a2", "b2"));
}

TEST_F(Events, FiredByAHandlerComeInTheSamePassAfterThoseQueuedBefore) {
    events().Subscribe<Rang>([&](const Rang& event) {
        told.push_back("rang" + std::to_string(event.number));
        // Fired while the queue is being worked off, so it goes behind Rang{2} but does not wait
        // for another frame.
        if (event.number == 1) events().Fire(Answered{});
    });
    events().Subscribe<Answered>([&] { told.push_back("answered"); });
    events().Fire(Rang{1});
    events().Fire(Rang{2});
    Frame();
    EXPECT_THAT(told, ElementsAre("rang1", "rang2", "answered"));
}

TEST_F(Events, UnsubscribingTakesOneOfEqualHandlersOff) {
    Ear ear;
    const Delegate<const Rang&> handler{&ear, &Ear::OnRang};
    events().Subscribe<Rang>(handler);
    events().Subscribe<Rang>({&ear, &Ear::OnAny});
    // Equal to the first handler, as it has the same object and method, yet it is kept as a second
    // subscription.
    events().Subscribe<Rang>({&ear, &Ear::OnRang});
    events().Unsubscribe<Rang>(handler);
    events().FireNow(Rang{1});
    // Of the two equal handlers the later one went: without the first, -1 would come before 1.
    EXPECT_THAT(ear.heard, ElementsAre(1, -1));
    events().Unsubscribe<Rang>({&ear, &Ear::OnRang});
    EXPECT_FALSE(events().Check<Rang>(handler));
    EXPECT_TRUE(events().Check<Rang>({&ear, &Ear::OnAny}));
    // Without a handler this takes off all that are left for the event. The next line removes one
    // that was never subscribed, which changes nothing.
    events().Unsubscribe<Rang>();
    events().Unsubscribe<Answered>(Delegate<const Answered&>([] {}));
    events().FireNow(Rang{2});
    EXPECT_THAT(ear.heard, ElementsAre(1, -1));
}

TEST_F(Events, AHandlerMayUnsubscribeOthersAndDestroyListeners) {
    Ear leaving;
    auto gone = std::make_unique<Ear>();
    std::vector<int> heardLast;
    // Subscribed first, so it runs before the two listeners on which it acts. It runs again for
    // the second event, when gone is already empty, hence the check.
    events().Subscribe<Rang>([&] {
        leaving.StopListening();
        if (gone) heardLast = gone->heard;
        gone.reset();
    });
    leaving.Listen<Rang>(&Ear::OnRang);
    gone->Listen<Rang>(&Ear::OnRang);
    events().FireNow(Rang{1});  // reaches the listener that has just stopped, but not the destroyed one
    events().FireNow(Rang{2});
    EXPECT_THAT(leaving.heard, ElementsAre(1));
    // Copied just before the listener was destroyed: it had heard nothing up to then.
    EXPECT_TRUE(heardLast.empty());
}

TEST_F(Events, ListeningAgainChangesNothingUntilItStopped) {
    Ear ear;
    const auto listen = [&] {
        ear.Listen<Rang>(&Ear::OnRang);
        ear.Listen<Rang>(&Ear::OnAny);
    };
    listen();
    // Unlike Subscribe, Listen keeps a handler once however often it is given, so each event is
    // heard as one pair.
    listen();
    events().FireNow(Rang{1});
    EXPECT_THAT(ear.heard, ElementsAre(1, -1));
    ear.StopListening<Rang>();
    events().FireNow(Rang{2});
    listen();
    events().FireNow(Rang{3});
    // Event 2 is missing because StopListening took both handlers off; listening again brought
    // them back in the same order.
    EXPECT_THAT(ear.heard, ElementsAre(1, -1, 3, -1));
}

TEST_F(Events, AFailingHandlerKeepsNothingFromTheOthers) {
    events().Subscribe<Rang>([] { throw std::runtime_error("on purpose"); });
    events().Subscribe<Rang>(Tell("b"));
    events().Fire(Rang{1});
    events().Fire(Rang{2});
    Frame();
    EXPECT_THAT(told, ElementsAre("b1", "b2"));
}

TEST_F(Events, FiredFromOtherThreadsAllArriveOnTheMainOne) {
    constexpr int threads = 4, each = 2000;
    const auto mainThread = std::this_thread::get_id();
    std::vector<int> last(threads, -1);
    int arrived = 0;
    events().Subscribe<Rang>([&](const Rang& event) {
        ASSERT_EQ(std::this_thread::get_id(), mainThread);
        // The number holds the thread and its count: 4001 is thread 2, count 1. Events of one
        // thread must arrive in rising order, while those of different threads may mix. The list
        // and the counter need no lock, as this handler runs on the main thread alone.
        ASSERT_LT(last[event.number / each], event.number);
        last[event.number / each] = event.number;
        ++arrived;
    });
    std::vector<std::thread> workers;
    for (int t = 0; t < threads; ++t)
        workers.emplace_back([&, t] {
            for (int i = 0; i < each; ++i) events().Fire(Rang{t * each + i});
        });
    // Waits while the workers may still be firing, so events are queued and delivered at the same
    // time. EXPECT lets the test go on to the joins even if some never arrive.
    EXPECT_TRUE(Until([&] { return arrived == threads * each; }));
    for (auto& worker : workers) worker.join();
}

}  // namespace VurHotfixRunTime
