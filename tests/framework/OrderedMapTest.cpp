/*
 * Checks that a map keeps the order in which its keys were inserted.
 */
#include "framework/OrderedMap.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::Pair;

TEST(OrderedMap, KeepsTheOrderInWhichKeysFirstCame) {
    OrderedMap<int, std::string> map;
    map[7] = "seven";
    map[1] = "one";
    map[4] = "four";
    // A new value for a known key keeps its place; only a removed key returns at the end.
    map[7] = "SEVEN";
    EXPECT_THAT(map, ElementsAre(Pair(7, "SEVEN"), Pair(1, "one"), Pair(4, "four")));

    EXPECT_TRUE(map.Remove(1));
    EXPECT_FALSE(map.Remove(1));
    map[1] = "again";
    EXPECT_THAT(map, ElementsAre(Pair(7, "SEVEN"), Pair(4, "four"), Pair(1, "again")));
    // At takes a position, not a key: place 1 holds the key 4.
    EXPECT_EQ(map.At(1).second, "four");
    EXPECT_EQ(*map.Find(1), "again");
    EXPECT_EQ(map.Find(2), nullptr);
}
