/*
 * Checks how items travel from server messages or plain ids into ItemData, and from there onto
 * cells, portraits, reward pages and tips. Small builders make the messages, ItemBox or a window
 * draws them, and the tests read back texts, active marks and sprite names from the nodes. Cells
 * are borrowed from a real preview window, whose loading has to finish first. Pictures may arrive
 * frames later, so tests about them wait before they look. Answers replace the game's rules while
 * they are in scope, and an empty log means that nothing was reported on the way.
 */
#include "protocol/Bag.h"
#include "protocol/ItemSysCount.h"
#include "protocol/Items.h"
#include "rules/Player.h"
#include "support/Answers.h"
#include "support/WindowFixture.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Tasks.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/items/HoldToFeed.h"
#include "ui/items/ItemBox.h"
#include "ui/people/UnitItem.h"
#include "ui/rewards/ClaimCell.h"
#include "ui/rewards/ItemDetailsWnd.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Checks.h"
#include "ui/tips/TipsMonsterWnd.h"
#include "ui/tips/Tips_ModelWnd.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Items of the sample tables.
constexpr int kCopper = 101001, kSpear = 201001, kGem = 111023, kFragment = 135150, kSword70 = 201501,
              kDarkGolden = 210150, kOrnament = 220701;

// Sets just the id. Equipment and treasure data stay unset unless a test adds them.
std::shared_ptr<Msg::Item> Piece(int id) {
    auto item = std::make_shared<Msg::Item>();
    item->ItemId = id;
    return item;
}
// Each call makes its own EquipData, so a test can change one piece without touching another.
std::shared_ptr<Msg::Item> Equipment(int id, int quality, int strengthened = 0) {
    auto item = Piece(id);
    item->EquipData = std::make_shared<Msg::EquipData>();
    item->EquipData->Quality = quality;
    item->EquipData->Slv = strengthened;
    return item;
}
// Takes the pointer by value: a caller can hand over a new item or keep its own reference and show
// the same one again.
std::shared_ptr<Msg::ItemData> Received(std::shared_ptr<Msg::Item> item, int count = 1) {
    auto received = std::make_shared<Msg::ItemData>();
    received->Item = std::move(item);
    received->Count = count;
    return received;
}

class Items : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        LoadProducts();
        sSaid.clear();
    }
    // Finds a node in an open window of type T once it has loaded. The window must have been shown
    // before, as the pointer is used unchecked. The result is null if loading doesn't end in time.
    template <class T>
    static Node* Part(const std::string& name) {
        auto* window = Game::WindowsMgr().FindWindow<T>();
        return Until([window] { return !window->IsLoading(); }) ? window->gameObject()->Find(name) : nullptr;
    }
    // Returns an item's cell like those of all lists.
    static Node* Cell() {
        // The preview is opened for the sake of its cell, and the one copper in it is drawn over
        // by the tests.
        Game::WindowsMgr().ShowWindow<ItemDetailsWnd>(std::vector<RewardBase::ItemData>{{{}, kCopper, 1}});
        return Part<ItemDetailsWnd>("Item");
    }
    // Returns what a player reads and sees on the cell: texts, then the marks.
    static std::vector<std::string> Seen(Node* cell) {
        std::vector<std::string> seen;
        for (const char* name : {"Text_Num", "Text_Time", "ForgingText"})
            if (const auto& text = cell->Find<engine::Text>(name)->Value(); !text.empty()) seen.push_back(text);
        // A mark counts by its own active flag, whether or not its parents are active. The order
        // of these two loops is the order of the expected lists below.
        for (const char* name : {"Limit", "Tatter", "LockOn", "Gem"})
            if (cell->Find(name)->ActiveSelf()) seen.push_back(name);
        return seen;
    }
    // An empty name means that no frame is set: not loaded yet, or already let go.
    static std::string FrameOf(Node* cell) {
        const auto* frame = cell->Find<engine::Image>("BG");
        return frame->sprite ? frame->sprite->Name() : "";
    }
    static inline std::vector<std::string> sSaid;
};

// ---- The data of an item

TEST_F(Items, KnowWhatTheirSourceKnows) {
    // One object goes through the sources in turn, so each step also shows what is left over from
    // the one before.
    ItemData item;
    EXPECT_EQ(std::tuple(item.ID(), item.Index, item.StrengthenLevel), std::tuple(-1, -1, -1));
    item.Init(kCopper, 5);
    // Without a slot there is no place in the bag, so Index stays at -1, while the strengthening
    // becomes 0.
    EXPECT_EQ(std::tuple(item.ID(), item.Count, item.StrengthenLevel, item.Index), std::tuple(kCopper, 5, 0, -1));

    item.Init(std::make_shared<Msg::Slot>());  // an empty slot changes nothing
    EXPECT_EQ(item.ID(), kCopper);

    auto slot = std::make_shared<Msg::Slot>();
    slot->Index = 7;
    slot->Count = 1;
    slot->Item = Equipment(kDarkGolden, 5, 3);
    item.Init(slot);
    // Part and Level come from the item's table row, because the message built above sets neither.
    EXPECT_EQ(std::tuple(item.Index, item.Quality, item.StrengthenLevel, item.Part, item.Level),
              std::tuple(7, 5, 3, 1, 50));

    item.Init(Received(Equipment(kOrnament, 2), 4));
    // The count is now that of the received data. The slot no longer holds the count of 1 from the
    // step before.
    EXPECT_EQ(std::tuple(item.Count, item.slot->Count, item.Part, item.Level), std::tuple(4, 0, 7, 10));

    auto packSlot = std::make_shared<Msg::SysItemSlot>();
    packSlot->Item = Piece(kGem);
    item.Init(packSlot);
    EXPECT_EQ(item.Level, 3);
    EXPECT_THAT(log->lines, IsEmpty());

    // An unknown id doesn't leave the gem in place: the object goes back to id -1 and count 0, and
    // one line is logged.
    item.Init(1);
    EXPECT_EQ(std::tuple(item.ID(), item.MainType(), item.Count), std::tuple(-1, 0, 0));
    EXPECT_THAT(log->lines, ElementsAre(HasSubstr("找不到对应的物品表 ID = 1")));
}

// ---- Cells of items

TEST_F(Items, CellsShowWhatMatters) {
    // Level 30 lies below the 50 that the dark golden piece needs, which is what brings up "Limit"
    // further down.
    const Answers level(Features::PlayerLevel, [] { return 30; });
    Node* cell = Cell();
    auto box = Game::PoolMgr().GetObjectPool<ItemBox>().Spawn();
    box->InitElem(cell);
    // Makes new data for each call but keeps the same box and cell, so each expectation also
    // proves that the marks of the item before have gone. With a levelLimit of 0 the player's own
    // level counts.
    const auto show = [&](std::shared_ptr<Msg::Item> item, int count = 1, int levelLimit = 0) {
        auto data = std::make_shared<ItemData>();
        data->Init(Received(std::move(item), count));
        box->RefreshByData(data, levelLimit);
        return Seen(cell);
    };
    // A single piece shows no count, and numbers are written from 2 on.
    EXPECT_THAT(show(Piece(kCopper)), IsEmpty());
    EXPECT_THAT(show(Piece(kCopper), 2), ElementsAre("2"));
    EXPECT_THAT(show(Piece(kGem), 2), ElementsAre("2", "Lv.3"));
    EXPECT_THAT(show(Piece(kFragment)), ElementsAre("Tatter"));
    // "Gem" is the parent of the sockets. It is active for equipment even when the piece has no
    // sockets in its data.
    EXPECT_THAT(show(Equipment(kSpear, 1)), ElementsAre("Gem"));
    EXPECT_EQ(FrameOf(cell), "item_bg_1");
    EXPECT_THAT(show(Equipment(kSpear, 1, 3)), ElementsAre("+3", "Gem"));
    EXPECT_THAT(show(Equipment(kDarkGolden, 5)), ElementsAre("Limit", "Gem"));
    // The limit of 50 handed in replaces the player's 30, and the piece needs 50, so the mark goes
    // away: reaching the level exactly is enough.
    EXPECT_THAT(show(Equipment(kDarkGolden, 5), 1, 50), ElementsAre("Gem"));
    {
        // The block ends this answer before the next checks. Here the rule itself grants 50, with
        // the same effect as the argument above.
        const Answers lineage(Features::EquipLimitLv, [] { return 50; });
        EXPECT_THAT(show(Equipment(kDarkGolden, 5)), ElementsAre("Gem"));
    }
    auto locked = Equipment(kSpear, 99);
    locked->IsLock = true;
    EXPECT_THAT(show(locked), ElementsAre("LockOn", "Gem"));
    // A quality of 99 gives the plain frame and not a name built from the number.
    EXPECT_EQ(FrameOf(cell), "box");

    auto treasure = Piece(kCopper);
    treasure->TreasureData = std::make_shared<Msg::TreasureData>();
    treasure->TreasureData->Quality = 4;
    EXPECT_THAT(show(treasure), IsEmpty());
    // The frame follows the quality of the treasure, 4, although the item is plain copper.
    EXPECT_EQ(FrameOf(cell), "item_bg_4");
    // The copy is shallow: both items share one TreasureData, so the two levels set below change
    // the old item as well.
    treasure = std::make_shared<Msg::Item>(*treasure);  // the server sends the treasure map anew
    treasure->TreasureData->Lv = 2;
    treasure->TreasureData->AddLv = 1;
    EXPECT_THAT(show(treasure), ElementsAre("Lv.2", "+1"));

    Game::PoolMgr().GetObjectPool<ItemBox>().Unspawn(box);
    // Giving the box back to the pool also clears the cell: the icon is switched off.
    EXPECT_FALSE(cell->Find<engine::Image>("Image_Icon")->Enabled());
    EXPECT_THAT(log->lines, IsEmpty());
    // Missing data is reported in the log and must not crash, not even on a box that was given
    // back.
    box->RefreshByData(nullptr);
    EXPECT_THAT(log->lines, ElementsAre(HasSubstr("ItemBox InitData null Data!")));
}

TEST_F(Items, ACellMadeAnewShowsTheSameItem) {
    const Answers level(Features::PlayerLevel, [] { return 30; });
    const auto item = Equipment(kSpear, 1, 3);
    ItemBox box;
    // The second round gives the same item and the same box a new cell. A box that skipped drawing
    // because its item had not changed would leave that cell without "+3".
    for (int view = 0; view < 2; ++view) {
        Node* cell = Cell();
        box.InitElem(cell);
        auto data = std::make_shared<ItemData>();
        data->Init(Received(item, 1));
        box.RefreshByData(data);
        EXPECT_THAT(Seen(cell), ElementsAre("+3", "Gem"));
    }
}

TEST_F(Items, ACellWithoutARewardForgetsTheLastOne) {
    const auto& rows = RewardBaseManager::instance().Rows();
    // The first item must have a count above 1. A single piece writes no number, and the check for
    // an emptied text would then prove nothing.
    const auto reward = std::ranges::find_if(rows, [](const RewardBase& row) {
        return !row.CommonItems.data.empty() && row.CommonItems.data.front().Count > 1;
    });
    // Stops the test here, because the lines below read through the iterator.
    ASSERT_NE(reward, rows.end());
    Node* cell = Cell();
    ClaimCell::Show(cell, {.reward = reward->ID});
    EXPECT_EQ(TextOf(cell, "Text_Num"), std::to_string(reward->CommonItems.data.front().Count));
    // A claim without a reward has to clear the number that the call before wrote.
    ClaimCell::Show(cell, {});
    EXPECT_EQ(TextOf(cell, "Text_Num"), "");
}

// Windows mark cells by the places of their own entries.
TEST_F(Items, AnUnknownItemKeepsItsPlace) {
    ItemBoxes boxes(Cell()->Parent());
    // Id 1 has no row. Its cell is hidden but still takes place 0, so the gem stays at place 1,
    // where a window expects its second entry.
    boxes.Show(std::vector<ItemPair>{{1, 2}, {kGem, 3}});
    EXPECT_FALSE(boxes.Get(0)->ItemGo->ActiveSelf());
    EXPECT_EQ(boxes.Get(1)->ItemData->ID(), kGem);
    boxes.Show(std::vector<ItemPair>{{kCopper, 2}});
    // A cell hidden for an unknown item must come back once a known one takes its place.
    EXPECT_TRUE(boxes.Get(0)->ItemGo->ActiveSelf());
}

TEST_F(Items, AnItemThatIsUsedAgainForgetsTheLastOne) {
    auto reward = ItemData::Spawn();
    reward->Init(kCopper, 1200);
    // The pool may hand out the same object next, and a count of 1200 left in it would appear on
    // the preview.
    ItemData::Unspawn(reward);
    const auto preview = ItemData::Spawn();
    preview->Init(kCopper);  // a preview knows no count
    Node* cell = Cell();
    ItemBox box;
    box.InitElem(cell);
    box.RefreshByData(preview);
    EXPECT_EQ(TextOf(cell, "Text_Num"), "");
}

TEST_F(Items, SocketsShowTheirGems) {
    Node* cell = Cell();
    auto piece = Equipment(kSpear, 2);
    // One socket holds a gem and the other, with id 0, is empty.
    for (const int gem : {kGem, 0}) {
        auto socket = std::make_shared<Msg::GemInfo>();
        socket->GemType = 2;
        socket->GemId = gem;
        piece->EquipData->GemInfo.push_back(socket);
    }
    auto data = std::make_shared<ItemData>();
    data->Init(Received(piece));
    ItemBox box;
    box.InitElem(cell);
    box.RefreshByData(data);
    // Names the sprites of the active sockets in their order. A socket whose picture has not
    // arrived is left out, so the size tells when loading is done.
    const auto sockets = [cell] {
        std::vector<std::string> sprites;
        for (const auto& socket : cell->Find("Gem")->Children())
            if (const auto* image = socket->Get<engine::Image>(); socket->ActiveSelf() && image->sprite)
                sprites.push_back(image->sprite->Name());
        return sprites;
    };
    ASSERT_TRUE(Until([&] { return sockets().size() == 2; }));
    // The filled socket shows the picture of its gem, ending in the gem's level 3. The empty one
    // shows a hole named after its GemType 2.
    EXPECT_THAT(sockets(), ElementsAre("gem_1_3", "gem_hole_2"));
}

// The old item's frame may load late: it must not cover the new item's frame.
TEST_F(Items, ACellThatIsUsedAgainShowsOnlyTheNewItem) {
    Node* cell = Cell();
    auto& pool = Game::PoolMgr().GetObjectPool<ItemBox>();
    auto box = pool.Spawn();
    box->InitElem(cell);
    auto sword = std::make_shared<ItemData>(), copper = std::make_shared<ItemData>();
    sword->Init(Received(Equipment(kSword70, 4)));
    copper->Init(kCopper, 1);
    box->RefreshByData(sword);
    // Given back at once, while the sword's frame may still be loading. The pool is then free to
    // hand out the same box for the copper.
    pool.Unspawn(box);
    auto next = pool.Spawn();
    next->InitElem(cell);
    next->RefreshByData(copper);
    // Waits a fixed number of frames instead of for the right frame: the copper's frame could be
    // there early and be covered by the sword's later.
    for (int frame = 0; frame < 50; ++frame) Frame();
    EXPECT_EQ(FrameOf(cell), "item_bg_1");

    // Shows that the sword's frame does load by this name, so its absence above means something.
    next->RefreshByData(sword);
    ASSERT_TRUE(Until([&] { return FrameOf(cell) == "equip70_bg_4"; }));
}

TEST_F(Items, PortraitsShowWhoStandsThere) {
    const Answers level(Features::PlayerLevel, [] { return 30; });
    const Answers skin(Features::PlayerSkin, [] { return SkinBaseManager::instance().Get(0); });
    // Only rid 77 has a skin; other ids get a null one. The 12 is the level, and the 3 returns in
    // the name of the frame.
    const Answers follower(Features::GetRetinueInfo, [](int64_t rid) {
        return Features::FollowerLook{rid == 77 ? SkinBaseManager::instance().Get(1) : nullptr, 12, 3};
    });
    Node* cell = Cell();
    // The preview's cell has other names than a portrait looks for, so its parts are renamed
    // before the portrait is made.
    cell->Find("BG")->SetName("Bg");
    cell->Find("Text_Num")->SetName("Level");
    UnitItem portrait(cell);
    // Returns the frame and the level text with a space between. "headkuang2 " therefore means a
    // frame without a level.
    const auto seen = [&](int64_t uid) {
        portrait.RefreshData(uid);
        // Lets the waits that are still running finish, so that the frame read below belongs to
        // this uid.
        Until([] { return !engine::RealWait::Any(); });
        const auto* frame = cell->Find<engine::Image>("Bg");
        return (frame->sprite ? frame->sprite->Name() : "") + " " + cell->Find<engine::Text>("Level")->Value();
    };
    EXPECT_EQ(seen(0), "headkuang2 ");
    EXPECT_EQ(seen(1), "headkuang2_o 30");
    {
        const Answers grade(Features::PlayerTopGrade, [] { return 3; });
        EXPECT_THAT(seen(1), testing::HasSubstr("+3")) << "the top grade takes the level's place";
    }
    EXPECT_EQ(seen(77), "head_frame_3 12");
    // Going back to nobody has to remove both the follower's frame and the level 12.
    EXPECT_EQ(seen(0), "headkuang2 ");
}

TEST_F(Items, ExperienceItemsTellHowManyThereAre) {
    static int owned = 0;
    owned = 0;
    const Answers count(Features::GetArticleNum, [](int) -> int64_t { return owned; });
    Node* cell = Cell();
    // Renamed before ExpItem is made, which looks for its parts under these names.
    cell->Find("Image_Icon")->SetName("Icon");
    cell->Find("Text_Num")->SetName("Num_Text");
    ExpItem item(cell);
    item.RefreshData(kCopper, 50);
    EXPECT_EQ(item.mExpNumTips, "经验+50");
    // With none owned the number is left empty, not written as 0, and the icon turns grey.
    EXPECT_EQ(cell->Find<engine::Text>("Num_Text")->Value(), "");
    EXPECT_EQ(cell->Find<engine::Image>("Icon")->material, engine::Material::Grey);
    owned = 3;
    // RefreshNum asks for the owned count again and redraws number and icon, without the item
    // being set anew.
    item.RefreshNum();
    EXPECT_EQ(cell->Find<engine::Text>("Num_Text")->Value(), "3");
    EXPECT_EQ(cell->Find<engine::Image>("Icon")->material, engine::Material::Default);
}

// ---- Rewards

class Rewards : public Items {
protected:
    // Joins frame name and count without a gap: "item_bg_130" is the frame item_bg_1 with a count
    // of 30. Cells that are switched off are passed over, as a page may hold fewer than six.
    static std::vector<std::string> Cells() {
        std::vector<std::string> cells;
        for (const auto& cell : Part<RewardItemWnd>("ItemContent")->Children()) {
            if (!cell->ActiveSelf()) continue;
            cells.push_back(FrameOf(cell.get()) + cell->Find<engine::Text>("Text_Num")->Value());
        }
        return cells;
    }
    static std::string Buttons() {
        std::string shown;
        for (const char* name : {"LeftBtn", "RightBtn"})
            if (Part<RewardItemWnd>(name)->ActiveSelf()) shown += name;
        return shown;
    }
};

TEST_F(Rewards, ComeSixToAPage) {
    // Exactly six fill one page, so there are no buttons for turning pages yet.
    RewardItemWnd::TableItems items(6, {{}, kCopper, 1});
    RewardItemWnd::ShowRewards(items);
    EXPECT_EQ(Cells().size(), 6u);
    EXPECT_EQ(Buttons(), "");
    EXPECT_TRUE(Part<RewardItemWnd>("ItemInfo")->ActiveSelf());

    // Rewards that come while the window is open join the list.
    RewardItemWnd::ShowRewards(RewardItemWnd::TableItems{{{}, kCopper, 30}});
    // The seventh reward opens a second page. The window stays on the first, so just the way to
    // the right is offered.
    EXPECT_EQ(Buttons(), "RightBtn");
    Click(Part<RewardItemWnd>("RightBtn"));
    EXPECT_THAT(Cells(), ElementsAre("item_bg_130"));
    EXPECT_EQ(Buttons(), "LeftBtn");
    Click(Part<RewardItemWnd>("LeftBtn"));
    EXPECT_EQ(Cells().size(), 6u);
    Click(Part<RewardItemWnd>("RewardBtn"));
    EXPECT_FALSE(Game::WindowsMgr().FindWindow<RewardItemWnd>()->IsVisible());
    EXPECT_THAT(log->lines, IsEmpty());
}

TEST_F(Rewards, StacksOfOneKindStandTogetherBehindTheSinglePieces) {
    RewardItemWnd::ShowRewards({Received(Piece(kCopper), 10), Received(Equipment(kSpear, 2)), Received(Piece(kGem), 2),
                                Received(Piece(kCopper), 5), Received(Equipment(kSpear, 0))});
    // The two spears come first, in the order received. The copper follows as one stack of 10 + 5
    // = 15, then the gem with its 2.
    EXPECT_THAT(Cells(), ElementsAre("item_bg_2", "item_bg_0", "item_bg_115", "item_bg_22"));
}

TEST_F(Rewards, ATaskIsHandedInOnceAndByTheButtonAlone) {
    static const TaskBase* waiting = nullptr;
    waiting = TaskBaseManager::instance().Get(0);
    // The exchange gives the task away once. A later question gets null, so the rewards that come
    // second belong to no task.
    const Answers task(Features::GetTaskBase, [] { return std::exchange(waiting, nullptr); });
    const Answers submit(Features::TaskSubmit,
                         [](const TaskBase* row) { sSaid.push_back("submit " + std::to_string(row->id)); });

    RewardItemWnd::ShowRewards(RewardItemWnd::TableItems{{{}, kCopper, 1}});
    EXPECT_EQ(Part<RewardItemWnd>("MissionName")->Get<engine::Text>()->Value(), "【主线】井口的灯");
    // Rewards that come while a task's rewards are shown have to wait.
    RewardItemWnd::ShowRewards(RewardItemWnd::TableItems{{{}, kCopper, 2}});
    // The task's view must still be there, because the second rewards may not take its place
    // before it is handed in.
    EXPECT_TRUE(Part<RewardItemWnd>("MissionInfo")->ActiveSelf());
    Click(Part<RewardItemWnd>("RewardBtn"));
    EXPECT_THAT(sSaid, ElementsAre("submit 101"));
    // The same button press hands in the task and moves on to the waiting rewards: "item_bg_12" is
    // one copper cell with a count of 2.
    EXPECT_TRUE(Part<RewardItemWnd>("ItemInfo")->ActiveSelf());
    EXPECT_THAT(Cells(), ElementsAre("item_bg_12"));
    Click(Part<RewardItemWnd>("RewardBtn"));

    waiting = TaskBaseManager::instance().Get(0);
    RewardItemWnd::ShowRewards(RewardItemWnd::TableItems{{{}, kCopper, 1}});
    // This time the window is closed from outside and not by its button.
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::ALL);
    Frame();
    // Still the one entry from before: neither closing the plain rewards nor closing from outside
    // has handed in a task. The frame before it leaves time for a late call.
    EXPECT_EQ(sSaid.size(), 1u);
}

TEST_F(Items, ATouchBesideThePreviewClosesIt) {
    Node* cell = Cell();
    // Gives the pictures time to load. Without that, the empty frame at the end would prove
    // nothing.
    for (int frame = 0; frame < 30; ++frame) Frame();
    auto* window = Game::WindowsMgr().FindWindow<ItemDetailsWnd>();
    // A click on the cell's parent falls inside the preview and must leave it open.
    Click(cell->Parent());
    EXPECT_TRUE(window->IsVisible());
    engine::Input::Press({20, 20});
    Frame();
    EXPECT_FALSE(window->IsVisible());
    EXPECT_EQ(FrameOf(cell), "") << "the cell's pictures are let go";
}

// ---- Tips of items

TEST_F(Items, CardsShowWhatTheyGive) {
    constexpr int kFollowerCard = 120001;  // "2008|0"
    Game::WindowsMgr().ShowWindow<Tips_ModelWnd>(ItemBaseManager::instance().Find(kFollowerCard));
    const Node* skills = Part<Tips_ModelWnd>("Skill");
    EXPECT_EQ(skills->Child(0)->Get<engine::Text>()->Value(), UnitBaseManager::instance().Find(2008)->Name);
    const auto& names = SkillPreviewBaseManager::instance().Find(2008)->skillName.skill;
    for (size_t row = 1; row < skills->ChildCount(); ++row)
        EXPECT_EQ(skills->Child(row)->ActiveSelf(), row <= names.size()) << row;

    Game::WindowsMgr().ShowWindow<Tips_ModelWnd>(ItemBaseManager::instance().Find(kCopper));
    // Copper names no unit, and the follower's name from the call before must not remain.
    EXPECT_EQ(skills->Child(0)->Get<engine::Text>()->Value(), "");
}

TEST_F(Items, MonstersTellTheirLevel) {
    constexpr int kLampServant = 3001;
    TipsHelper::ShowMonsterTips(screen, kLampServant, 12, OpenBuildingType::Role);
    EXPECT_EQ(Part<TipsMonsterWnd>("LevelText")->Get<engine::Text>()->Value(), "LV12");
    TipsHelper::ShowMonsterTips(screen, kLampServant, 9999, OpenBuildingType::Role);
    // At level 9999 the name comes out empty, so nothing of the tip shown before is left under the
    // new one.
    EXPECT_EQ(Part<TipsMonsterWnd>("NameText")->Get<engine::Text>()->Value(), "");
}

TEST_F(Items, TipsOpenTowardsTheMiddleAndStayOnTheScreen) {
    const auto add = [this](engine::Vec2 place, engine::Vec2 size) {
        Node* node = Node::Create("node", screen);
        auto* rect = node->Add<engine::RectTransform>();
        rect->SetSize(size);
        rect->SetAnchoredPosition(place);
        return rect;
    };
    struct Case {
        engine::Vec2 touched, size, pivot, place;
    };
    // The expected places are the same for both sizes: tips are placed in the units of the scaled
    // screen, not in pixels.
    for (const engine::Vec2 pixels : {engine::Vec2{1280, 720}, engine::Vec2{2560, 1440}}) {
        engine::Application::SetScreenSize(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
        // A frame passes so that the layout takes over the new size before anything is measured.
        Frame();
        // The pivot is the corner that lies on the touched point, so the tip opens towards the
        // middle. A tip of 500 at y = 100 would reach down to -400, past the edge at -360. It is
        // moved up to 155, where its lower end is 155 - 500 = -345, which leaves 15 to the edge.
        for (const Case& one :
             {Case{{-300, 100}, {400, 200}, {0, 1}, {-300, 100}}, Case{{300, 100}, {400, 200}, {1, 1}, {300, 100}},
              Case{{-300, -100}, {400, 200}, {0, 0}, {-300, -100}}, Case{{300, -100}, {400, 200}, {1, 0}, {300, -100}},
              Case{{-300, 100}, {400, 500}, {0, 1}, {-300, 155}},
              Case{{-300, -100}, {400, 500}, {0, 0}, {-300, -155}}}) {
            auto* tips = add({}, one.size);
            TipsHelper::AnchorPosition(tips, add(one.touched, {80, 80})->node());
            EXPECT_EQ(tips->Pivot(), one.pivot);
            EXPECT_NEAR(tips->node()->LocalPosition().x, one.place.x, 0.1f);
            EXPECT_NEAR(tips->node()->LocalPosition().y, one.place.y, 0.1f);
        }
    }
}

}  // namespace

}  // namespace VurHotfixRunTime
