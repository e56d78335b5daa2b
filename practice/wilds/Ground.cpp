/*
 * Builds the map of the wilds and finds ways across it. MakeWilds numbers the blocks, places the
 * contents of each area on free blocks and then has Obstruct put obstacles between them. The
 * contents must come first, because FreeBlock looks at DataType alone and would put a shop on an
 * obstacle. Reach, a breadth-first search, serves two purposes: IsWhole uses it to test that
 * obstacles cut nothing off, and WayTo to read back the party's route. No state is kept here
 * between calls; the blocks go to the caller.
 */
#include "practice/wilds/Ground.h"

#include <deque>

#include "practice/Clock.h"
#include "practice/Results.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Home.h"
#include "tables/catalogue/Scenes.h"

namespace practice {

namespace {

using Msg::SMType;

// Gives 12 / 3 = 4 columns to an area. The party starts its day on block 0, the entrance, so that
// block stays free of contents and obstacles.
constexpr int kAreas = 3, kAreaColumns = kColumns / kAreas, kEntrance = 0;

template <class Manager>
int AnyRow() {
    const auto& rows = Manager::instance().Rows();
    return static_cast<int>(rows[static_cast<size_t>(Random(0, static_cast<int>(rows.size()) - 1))].Key());
}

// Returns a monster that also lives in the dungeon of this area.
int SomeMonster(int area) {
    const auto& row = Need(AreaBaseManager::instance().Find(area));
    const auto& kinds = Need(BattleBaseManager::instance().Find(std::atoi(row.battle.c_str()))).monsterList.Monster;
    return kinds.at(static_cast<size_t>(Random(0, static_cast<int>(kinds.size()) - 1))).MonsterId;
}

// What each area holds: the kind of a block's content, how many such blocks, and the table row that describes them.
struct Content {
    SMType type;
    int count;
    int (*data)(int area);
};
constexpr int kTracks = 4;  // row of AreaBossBase: the tracks of a monster
const Content kContents[]{
    {SMType::DataTypeTeashop, 1, [](int area) { return area; }},
    {SMType::DataTypeBattle, 1, [](int area) { return area; }},  // row of AreaBossBase
    {SMType::DataTypeMoster, 3, &SomeMonster},
    {SMType::DataTypeMosterStealth, 1, &SomeMonster},
    {SMType::DataTypeMosterTask, 1, [](int) { return kTracks; }},
    {SMType::DataTypeStore, 1, [](int area) { return area; }},  // row of SceneStoreBase
    {SMType::DataTypeItemTask, 1, [](int) { return AnyRow<AreaTradeBaseManager>(); }},
    {SMType::DataTypeQuestions, 1, [](int) { return AnyRow<AreaTopicBaseManager>(); }},
    {SMType::DataTypePuzzleTask, 1, [](int) { return AnyRow<AreaTopicBaseManager>(); }},
    {SMType::DataTypeFarm, 1, [](int) { return AnyRow<CropBaseManager>(); }},
    {SMType::DataTypeInteractive, 2,
     [](int area) { return std::atoi(Need(AreaBaseManager::instance().Find(area)).Object2.c_str()); }},
};

std::vector<int> Neighbours(int place) {
    std::vector<int> near;
    const int column = place % kColumns;
    // The column checks keep a step from leaping into another row: block 12 is the first of its
    // row, so its neighbours are 13, 0 and 24, but not 11.
    if (column > 0) near.push_back(place - 1);
    if (column < kColumns - 1) near.push_back(place + 1);
    if (place >= kColumns) near.push_back(place - kColumns);
    if (place < kColumns * (kRows - 1)) near.push_back(place + kColumns);
    return near;
}

// Returns, for each block, the block before it on the shortest way; -1 for blocks that cannot be reached.
std::vector<int> Reach(const Blocks& blocks, int from, const std::function<bool(int place)>& isPassed) {
    std::vector<int> before(blocks.size(), -1);
    std::deque<int> open{from};
    before[static_cast<size_t>(from)] = from;
    while (!open.empty()) {
        const int place = open.front();
        open.pop_front();
        for (const int next : Neighbours(place)) {
            auto& known = before[static_cast<size_t>(next)];
            if (known >= 0 || blocks[static_cast<size_t>(next)]->IsHinder) continue;
            // Notes the way to a block before asking whether it may be passed: a guarded block can
            // thus be the end of a way, though no way leads on from it.
            known = place;
            if (isPassed(next)) open.push_back(next);
        }
    }
    return before;
}

bool IsWhole(const Blocks& blocks) {
    const auto before = Reach(blocks, kEntrance, [](int) { return true; });
    for (size_t place = 0; place < blocks.size(); ++place)
        if (!blocks[place]->IsHinder && before[place] < 0) return false;
    return true;
}

// Puts obstacles on free blocks, as long as everything can still be reached.
void Obstruct(const Blocks& blocks) {
    constexpr int kTries = 26;
    for (int attempt = 0; attempt < kTries; ++attempt) {
        auto& block = *blocks[static_cast<size_t>(Random(kEntrance + 1, std::ssize(blocks) - 1))];
        if (block.IsHinder || block.DataType != SMType::DataTypeNone) continue;
        block.IsHinder = true;
        // Needs the obstacle in place for the test, and takes it away again if a block has been
        // cut off. Tries that hit a taken block are lost, so fewer than 26 obstacles may result.
        block.IsHinder = IsWhole(blocks);
    }
}

// Draws until it hits a free block of the area. An area has 36 blocks and receives 14 contents, so
// there is one to find. Row 2, area 2 and offset 3 give 2 * 12 + 4 + 3 = block 31.
Msg::Block& FreeBlock(const Blocks& blocks, int area) {
    for (;;) {
        const int place = Random(0, kRows - 1) * kColumns + (area - 1) * kAreaColumns + Random(0, kAreaColumns - 1);
        auto& block = *blocks[static_cast<size_t>(place)];
        if (place != kEntrance && block.DataType == SMType::DataTypeNone) return block;
    }
}

}  // namespace

Blocks MakeWilds() {
    Blocks blocks;
    for (int place = 0; place < kColumns * kRows; ++place) {
        auto& block = *blocks.emplace_back(std::make_shared<Msg::Block>());
        block.Idx = place;
        block.Area = place % kColumns / kAreaColumns + 1;
    }
    for (int area = 1; area <= kAreas; ++area)
        for (const Content& content : kContents)
            for (int count = 0; count < content.count; ++count) {
                auto& block = FreeBlock(blocks, area);
                block.DataType = content.type;
                block.DataId = content.data(area);
            }
    Obstruct(blocks);
    return blocks;
}

const AreaBase& AreaOf(const Msg::Block& block) { return Need(AreaBaseManager::instance().Find(block.Area)); }

bool IsGuarded(const Msg::Block& block) {
    constexpr SMType kGuards[]{SMType::DataTypeMoster, SMType::DataTypeBattle, SMType::DataTypeMosterTask,
                               SMType::DataTypeMosterStealth};
    return !block.IsClear && std::ranges::count(kGuards, block.DataType);
}

std::vector<int> WayTo(const Blocks& blocks, int from, int to) {
    if (to < 0 || to >= std::ssize(blocks)) return {};
    // Lets ways lead through hidden monsters: the party meets them only by walking into them.
    const auto isPassed = [&](int place) {
        const auto& block = *blocks[static_cast<size_t>(place)];
        return !IsGuarded(block) || block.DataType == SMType::DataTypeMosterStealth;
    };
    const auto before = Reach(blocks, from, isPassed);
    std::vector<int> way;
    // Walks back from the goal to the start, which is why blocks are put in at the front. The
    // start itself is left out, so `to` equal to `from` gives an empty way.
    for (int place = to; place != from; place = before[static_cast<size_t>(place)]) {
        if (before[static_cast<size_t>(place)] < 0) return {};
        way.insert(way.begin(), place);
    }
    const auto met =
        std::ranges::find_if(way, [&](int place) { return IsGuarded(*blocks[static_cast<size_t>(place)]); });
    // Keeps the monster's own block as the last one: a way 1, 2, 3 with a hidden monster on 2
    // becomes 1, 2.
    if (met != way.end()) way.erase(std::next(met), way.end());
    return way;
}

}  // namespace practice
