#include <gtest/gtest.h>

#include <thread>

#include "engine/Scene.h"
#include "startup/Game.h"
#include "startup/basics/DoubleMap.h"
#include "startup/basics/EQueue.h"
#include "startup/basics/IdGenerater.h"
#include "startup/basics/MultiMap.h"
#include "startup/bundles/GameObjectPool.h"

using VurBaseFramework::Disposer;
using VurBaseFramework::Game;

TEST(Dictionary, KeepsTheOrderOfItsKeys) {
    Dictionary<int, std::string> names{{5, "five"}, {1, "one"}, {3, "three"}};
    std::string& three = names[3];
    names.Set(5, "FIVE");
    names.Remove(1);
    for (int i = 10; i < 100; ++i) names[i] = "later";
    names[1] = "one again";
    EXPECT_EQ(&three, names.Find(3));
    EXPECT_EQ(names.EntryAt(0).second, "FIVE");
    EXPECT_EQ(names.EntryAt(1).second, "three");
    EXPECT_EQ(names.Keys().back(), 1);

    Dictionary<int, std::string> copy = names;
    names.Clear();
    EXPECT_EQ(copy.Get(3), "three");
    EXPECT_EQ(copy.Get(4), "");
    EXPECT_THROW(copy.At(4), std::out_of_range);
}

TEST(Dictionary, QueueDictionaryGivesTheOldestFirst) {
    QueueDictionary<std::string, int> queue;
    queue.Dequeue();
    EXPECT_THROW(queue.FirstKey(), std::out_of_range);
    queue.Enqueue("a", 1);
    queue.Enqueue("b", 2);
    queue.Enqueue("c", 3);
    EXPECT_THROW(queue.Enqueue("b", 4), std::invalid_argument);
    queue.Remove("a");
    EXPECT_EQ(queue.FirstValue(), 2);
    queue.Dequeue();
    EXPECT_EQ(queue.FirstKey(), "c");
    EXPECT_EQ(queue.Count(), 1u);
}

TEST(DoubleMap, KeepsBothSidesInStep) {
    DoubleMap<int, std::string> map;
    map.Add(1, "one");
    map.Add(2, "two");
    map.Add(1, "other");
    map.Add(3, "two");
    EXPECT_EQ(map.Keys(), (std::vector{1, 2}));
    EXPECT_EQ(map.GetKeyByValue("two"), 2);
    EXPECT_TRUE(map.Contains(1, "two"));
    map.RemoveByValue("one");
    EXPECT_FALSE(map.ContainsKey(1));
    EXPECT_EQ(map.Count(), 1u);

    DoubleMap<int, int*> pointers;
    pointers.Add(1, nullptr);
    EXPECT_FALSE(pointers.ContainsValue(nullptr));
}

TEST(MultiMap, DropsAKeyWithItsLastItem) {
    Model::MultiMap<int, std::string> map;
    map.Add(2, "b");
    map.Add(1, "a");
    map.Add(2, "c");
    EXPECT_EQ(map.First().first, 1);
    EXPECT_FALSE(map.Remove(2, "x"));
    EXPECT_TRUE(map.Remove(2, "b"));
    EXPECT_EQ(map.GetOne(2), "c");
    EXPECT_TRUE(map.Remove(2, "c"));
    EXPECT_EQ(map.Count(), 1u);
    EXPECT_EQ(map.Item(2), nullptr);
}

TEST(IdGenerater, GivesEachThreadItsOwnIds) {
    std::array<std::vector<int64_t>, 4> made;
    {
        std::vector<std::jthread> threads;
        for (auto& ids : made)
            threads.emplace_back([&ids] {
                for (int i = 0; i < 5000; ++i) ids.push_back(IdGenerater::GenerateId());
            });
    }
    std::unordered_set<int64_t> all;
    for (const auto& ids : made) all.insert(ids.begin(), ids.end());
    EXPECT_EQ(all.size(), 20'000u);
}

namespace {
struct Record : Disposer {
    int value = 0;
};
}  // namespace

TEST(ObjectPool, GivesDisposedObjectsAgainUnderANewId) {
    Game::Close();
    auto first = Game::ObjectPool().Fetch<Record>();
    Record* place = first.get();
    const int64_t id = first->InstanceId();
    first->value = 7;
    first.reset();
    EXPECT_TRUE(place->IsDisposed());
    auto again = Game::ObjectPool().Fetch<Record>();
    EXPECT_EQ(again.get(), place);
    EXPECT_EQ(again->value, 7);  // a record keeps its values: whoever takes it sets every field
    EXPECT_NE(again->InstanceId(), id);
    EXPECT_FALSE(again->IsDisposed());

    Game::Close();
    again.reset();  // the record goes into the new pool
    EXPECT_EQ(Game::ObjectPool().Count(), 1u);
}

TEST(GameObjectPool, ParksNodesBelowItsRoot) {
    engine::Node* root = engine::Node::Create("root");
    GameObjectPool pool(root);
    engine::Ref<engine::Node> first = engine::Node::Create("first");
    engine::Ref<engine::Node> second = engine::Node::Create("second");
    first->SetLocalPosition({3, 4});
    root->SetLocalPosition({100, 0});
    pool.Despawn("unit", nullptr);
    pool.Despawn("unit", first);
    pool.Despawn("unit", second);
    EXPECT_EQ(first->Parent(), root);
    EXPECT_EQ(pool.Spawn("other"), nullptr);
    EXPECT_EQ(pool.Spawn("unit"), first);
    EXPECT_EQ(first->Parent(), nullptr);
    EXPECT_EQ(first->Position(), engine::Vec3(3, 4));

    std::string told;
    pool.Clear([&](const std::string& name, int count) { told += name + std::to_string(count); });
    EXPECT_EQ(told, "unit1");
    EXPECT_TRUE(first);
    EXPECT_FALSE(second);
    engine::Scene::Clear();
}
