// Tests what the player does with his bags in their windows.
#include "clock/HeartBeatController.h"
#include "engine/journey/Sight.h"
#include "engine/ui/Controls.h"
#include "features/Bags.h"
#include "features/Followers.h"
#include "features/followers/RetinueController.h"
#include "features/inventory/BagController.h"
#include "features/inventory/BatchUseWnd.h"
#include "features/inventory/DressBest.h"
#include "features/inventory/ExpansionBuyWnd.h"
#include "features/inventory/LoopBagItem.h"
#include "features/inventory/PackWnd.h"
#include "features/inventory/QuickSellWnd.h"
#include "features/inventory/TipsItemWnd.h"
#include "protocol/CreateRole.h"
#include "protocol/PetCommands.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "tables/catalogue/Items.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/items/ItemData.h"
#include "ui/shared/OpenWindow.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;
using testing::IsEmpty;

// Items of the sample tables.
constexpr int kSpear = 201001, kCabbage = 106001, kDish = 106101, kTea = 102002, kSack = 102003, kGem = 111021;
constexpr int kWeaponPiece = 135150;  // 30 of them make a weapon

class BagWindows : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Enter(20, [](auto& character) {
            character.GameMoney = std::make_shared<Msg::GameMoney>();
            character.GameMoney->GoldVal = 1000;
        });
        Connect();
    }
    // Returns the view of one of the window's pages.
    static Node* Page(const PackWnd* window, const char* name) {
        const WindowBase* page = window->GetChildWndByName(name);
        EXPECT_TRUE(page && Until([page] { return page->IsVisible() && !page->IsLoading(); }));
        Frame();
        return page->gameObject();
    }
    // Returns the cell of the open page that shows this count.
    static Node* Cell(const PackWnd* window, const char* page, const std::string& count) {
        Node* list = Page(window, page)->Find("BagView");
        for (const auto* text : list->GetAllBelow<engine::Text>())
            if (text->node()->Name() == "Text_Num" && text->Value() == count && text->node()->ActiveInHierarchy())
                return text->node()->Parent();
        ADD_FAILURE() << "no cell shows " << count;
        return nullptr;
    }
    static std::vector<std::pair<int, int>> Lines(const Msg::C2L_BagSell& sale) {
        std::vector<std::pair<int, int>> lines;
        for (const auto& line : sale.SellData) lines.emplace_back(line->SrcIdx, line->Num);
        return lines;
    }
    // Opens the bag, and presses to sell all equipment of quality 1.
    static Node* SellQuality1() {
        Node* page = Page(Open<PackWnd>(int{PackWnd::Bag}, int64_t{0}), "PackWareHouseWnd");
        Click(page->Find("Button_SellMode"));
        Click(page->Find("Quality")->Child(1));
        Click(page->Find("Button_SureBtn"));
        return page;
    }
};

TEST_F(BagWindows, SellWhatIsPickedAndNothingTwice) {
    auto locked = Piece(kCabbage);
    locked->IsLock = true;
    Whole(BagTag::Box, 60,
          {Slot(0, Piece(kCabbage), 11), Slot(1, Piece(kCabbage), 12), Slot(5, locked, 13), Slot(6, Piece(kTea), 14)});
    auto* window = Open<PackWnd>(int{PackWnd::Bag}, int64_t{0});
    Node* page = Page(window, "PackWareHouseWnd");
    Click(page->Find("Button_SellMode"));
    for (const char* count : {"11", "12", "13", "14"}) Click(Cell(window, "PackWareHouseWnd", count));
    EXPECT_THAT(Tips(), ElementsAre("该物品已锁定！"));
    EXPECT_EQ(TextOf(page, "MoneyText"), std::to_string(11 * 5 + 12 * 5 + 14 * 50));
    Click(Cell(window, "PackWareHouseWnd", "11"));
    Update({Slot(6, Piece(kTea), 3)});  // the picked tea has changed: it is picked no more
    EXPECT_EQ(TextOf(page, "MoneyText"), std::to_string(12 * 5));

    Click(page->Find("Button_SureBtn"));
    Click(page->Find("Button_SureBtn"));
    EXPECT_THAT(Lines(Asked<C2L_BagSell>()), ElementsAre(std::pair(1, 12)));
    Say<L2C_BagSell>();
    EXPECT_FALSE(page->Find("SellMode")->ActiveSelf());
    Click(page->Find("Button_Reset"));
    Asked<C2L_ReqBagTidyCommand>();  // the second touch on Button_SureBtn sent no request
}

// The bag is tidied while the player looks at his tea: he must not use or sell the item that now lies in the tea's
// cell.
TEST_F(BagWindows, LeaveAloneWhatHasTakenTheCellOfAnother) {
    Whole(BagTag::Box, 60, {Slot(0, Piece(kTea), 14), Slot(1, Piece(kCabbage), 12)});
    auto* window = Open<PackWnd>(int{PackWnd::Bag}, int64_t{0});
    const auto press = [&](const char* button) {
        Click(Cell(window, "PackWareHouseWnd", "14"));
        const auto* tips = Game::WindowsMgr().FindWindow<TipsItemWnd>();
        ASSERT_TRUE(tips && Until([tips] { return tips->IsVisible(); }));
        Whole(BagTag::Box, 60, {Slot(0, Piece(kSack), 1), Slot(1, Piece(kTea), 14)});
        Click(tips->gameObject()->Find(button));
    };
    press("UseBtn");
    EXPECT_THAT(Tips(), ElementsAre("当前无法进行该操作！"));
    Whole(BagTag::Box, 60, {Slot(0, Piece(kTea), 14)});
    press("SellBtn");
    const auto* count = Game::WindowsMgr().FindWindow<QuickSellWnd>();
    ASSERT_TRUE(count && Until([count] { return count->IsVisible(); }));
    ComeToRest();
    Click(count->gameObject()->Find("Button_Mid"));
    EXPECT_THAT(Tips(), ElementsAre("当前无法进行该操作！"));
    Click(Page(window, "PackWareHouseWnd")->Find("Button_Reset"));
    Asked<C2L_ReqBagTidyCommand>();  // no other request was sent before this one
}

// While a sale is unanswered, the question how many to sell stays open, and its button sends no second sale.
TEST_F(BagWindows, AskAgainHowManyToSellWhenASaleIsUnanswered) {
    Whole(BagTag::Box, 60, {Slot(0, Piece(kTea), 14)});
    const auto sell = [] {
        LoopBagItem::Sell(Game::Get<BagController>().GetBagItem(BagTag::Box, 0), BagTag::Box);
        const auto* question = Game::WindowsMgr().FindWindow<QuickSellWnd>();
        EXPECT_TRUE(question && Until([question] { return question->IsVisible() && !question->IsLoading(); }));
        Frame(1);
        Click(question->gameObject()->Find("Button_Mid"));
        return !question->IsVisible();
    };
    EXPECT_TRUE(sell());
    Asked<C2L_BagSell>();
    EXPECT_FALSE(sell());
    EXPECT_THAT(Unread(), IsEmpty());
    EXPECT_THAT(Tips(), testing::SizeIs(1)) << "he reads why";
    Say<L2C_BagSell>();
    EXPECT_TRUE(sell());
    Asked<C2L_BagSell>();
}

TEST_F(BagWindows, AskBeforeTheyGiveAwayWhatIsValuable) {
    auto strong = Equipment(kSpear, 1);
    strong->EquipData->Slv = 4;
    Whole(BagTag::Box, 60,
          {Slot(0, strong), Slot(1, Equipment(kSpear, 1)), Slot(2, Piece(kCabbage), 9), Slot(3, Equipment(kSpear, 0)),
           Slot(4, Equipment(kSpear, 2))});
    SellQuality1();
    auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(question && question->IsVisible());
    question->OnConfirm();
    EXPECT_THAT(Lines(Asked<C2L_BagSell>()), ElementsAre(std::pair(0, 1), std::pair(1, 1)));
}

TEST_F(BagWindows, AskBeforeTheySellWhatIsBetterThanWhatIsWorn) {
    Whole(BagTag::Equipbar, 10, {});
    Whole(BagTag::Box, 60, {Slot(0, Equipment(kSpear, 1))});
    Node* page = SellQuality1();
    auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(question && question->IsVisible());
    question->OnCancel();
    Update({Slot(1, Equipment(kSpear, 1))}, BagTag::Equipbar);
    Click(page->Find("Button_SureBtn"));
    EXPECT_THAT(Lines(Asked<C2L_BagSell>()), ElementsAre(std::pair(0, 1)));
}

TEST_F(BagWindows, MoveFoodWithATouchAndNotWithAHold) {
    Whole(BagTag::Box, 60, {Slot(3, Piece(kCabbage), 11)});
    Whole(BagTag::Pack, 6, {Slot(4, Piece(kCabbage), 22)});
    auto* window = Open<PackWnd>(int{PackWnd::Supplies}, int64_t{0});
    const std::tuple<const char*, const char*, float> cells[]{{"PackWareHouseWnd", "11", 0.5f},
                                                              {"PackBagWnd", "22", 1.1f}};
    for (const auto& [page, count, longEnough] : cells) {
        Press(Cell(window, page, count));
        for (float held = 0; held < longEnough; held += 0.1f) Frame(0.1f);
        engine::Input::Release();
        Frame();
        Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Tips);
        Click(Cell(window, page, count));
    }
    const auto in = Asked<C2L_ReqBagClickMoveCommand>(), out = Asked<C2L_ReqBagClickMoveCommand>();
    EXPECT_EQ(std::tuple(in.SrcBagTag, in.SrcIdx, out.SrcBagTag, out.SrcIdx),
              std::tuple(BagTag::Box, 3, BagTag::Pack, 4));
    EXPECT_FALSE(in.All || out.All) << "one piece at a time";
}

TEST_F(BagWindows, PutOnTheBestPieces) {
    const auto piece = [](int index, int part, int worth, int strengthened = 0, int quality = 1) {
        auto item = std::make_shared<ItemData>();
        item->Init(std::shared_ptr<const Msg::Slot>(Slot(index, Equipment(kSpear, quality))));
        auto data = std::make_shared<Msg::EquipData>(*item->Item->EquipData);
        data->FightVal = worth;
        data->Slv = strengthened;
        auto own = std::make_shared<Msg::Item>(*item->Item);
        own->EquipData = data;
        item->Item = own;
        item->Part = part;
        return item;
    };
    const auto chosen = [](const auto& worn, const auto& candidates) {
        std::vector<int> indices;
        for (const auto& item : DressBest(worn, candidates)) indices.push_back(item->Index);
        return indices;
    };
    using Items = std::vector<std::shared_ptr<ItemData>>;
    EXPECT_THAT(chosen(Items{piece(0, 2, 50)},
                       Items{piece(1, 2, 50), piece(2, 2, 60), piece(3, 2, 55), piece(4, 3, 1), piece(5, 3, 1)}),
                ElementsAre(2, 4));
    // Ornaments are compared by their strengthening first.
    EXPECT_THAT(chosen(Items{piece(0, 7, 99, 3, 4)}, Items{piece(1, 7, 1, 5, 1), piece(2, 7, 99, 3, 5)}),
                ElementsAre(1));

    // Pieces are put on one after the other, however late an answer is; a refusal does not stop that.
    Whole(BagTag::Equipbar, 10, {});
    auto notHis = Equipment(201002, 2);  // a weapon for another class
    notHis->EquipData->FightVal = 99;
    Whole(BagTag::Box, 60, {Slot(0, Equipment(201001, 0)), Slot(1, Equipment(202000, 0)), Slot(2, notHis)});
    auto* window = Open<PackWnd>(int{PackWnd::Bag}, int64_t{0});
    Node* page = Page(window, "PackWareHouseWnd");
    Click(page->Find("Tag")->Child(1));
    Click(page->Find("Button_Wear"));
    EXPECT_EQ(Asked<C2L_BagTakeOnEquip>().SrcIdx, 0);
    for (int tenth = 0; tenth < 42; ++tenth) Frame(0.1f);
    Click(page->Find("Button_Wear"));
    Update({}, BagTag::Box, 5);
    for (int tenth = 0; tenth < 12; ++tenth) Frame(0.1f);
    EXPECT_EQ(Asked<C2L_BagTakeOnEquip>().SrcIdx, 1);
    Tips();
    Update({Slot(0, Equipment(202000, 0))}, BagTag::Equipbar);
    EXPECT_THAT(Tips(), ElementsAre("穿戴完成！"));
}

TEST_F(BagWindows, HaveNoTipForAnItemThatTheTablesLack) {
    const auto unknown = ItemData::Spawn();
    unknown->Init(987'654);
    TipsHelper::ShowTips(nullptr, unknown);
    const auto* tips = Game::WindowsMgr().FindWindow<TipsItemWnd>();
    EXPECT_FALSE(tips && (tips->IsVisible() || tips->IsLoading()));
}

TEST_F(BagWindows, ComposeAWeaponOnceAllItsPiecesAreThere) {
    constexpr int kNeeded = 30;
    for (const int count : {kNeeded - 1, kNeeded}) {
        Whole(BagTag::Box, 60, {Slot(0, Piece(kWeaponPiece), count)});
        Click(Cell(Open<PackWnd>(int{PackWnd::Bag}, int64_t{0}), "PackWareHouseWnd", std::to_string(count)));
        auto* tips = Game::WindowsMgr().FindWindow<TipsItemWnd>();
        ASSERT_TRUE(tips && Until([tips] { return tips->IsVisible(); }));
        EXPECT_EQ(TextOf(tips, "BtnName"), "合成");
        EXPECT_EQ(TextOf(tips, "NumText"), std::to_string(count) + "/30");
        const auto* button = tips->gameObject()->Find("UseBtn")->Get<engine::Image>();
        EXPECT_EQ(button->material == engine::Material::Grey, count < kNeeded);
        ComeToRest();
        Click(tips->gameObject()->Find("UseBtn"));
        EXPECT_THAT(Tips(), testing::SizeIs(count < kNeeded ? 1 : 0));
        if (count == kNeeded) Asked<C2L_DarkGoldenCompose>();
    }
}

TEST_F(BagWindows, TellHowLongADishKeeps) {
    constexpr int kFreshDish = 106105;
    const std::pair<int64_t, const char*> cases[]{{-kHour, "已过期"}, {3 * kDay + kHour, "3天"}};
    for (const auto& [left, text] : cases) {
        auto dish = Piece(kFreshDish);
        dish->FoodData = std::make_shared<Msg::FoodData>();
        dish->FoodData->Overdue = HeartBeatController::MSecond() + left;
        Whole(BagTag::Box, 60, {Slot(0, dish, 9)});
        Click(Cell(Open<PackWnd>(int{PackWnd::Bag}, int64_t{0}), "PackWareHouseWnd", "9"));
        auto* tips = Game::WindowsMgr().FindWindow<TipsItemWnd>();
        ASSERT_TRUE(tips && Until([tips] { return tips->IsVisible(); }));
        EXPECT_TRUE(tips->gameObject()->Find("Time")->ActiveSelf());
        EXPECT_EQ(TextOf(tips, "Text_Time"), text);
        tips->Close();
    }
}

TEST_F(BagWindows, UseSeveralAtOnce) {
    Whole(BagTag::Box, 60, {Slot(2, Piece(kTea), 25)});
    auto* window = Open<BatchUseWnd>(2);
    auto* field = window->gameObject()->Find("InputField")->Get<engine::InputField>();
    EXPECT_EQ(field->Value(), "10");
    Click(window->gameObject()->Find("Add_Btn"));
    EXPECT_THAT(Tips(), ElementsAre("一次最多使用10个！"));
    field->SetText("30");
    EXPECT_EQ(field->Value(), "10");
    field->SetText("7");
    Update({Slot(4, Piece(kSack))});
    EXPECT_EQ(field->Value(), "7") << "a gift changes nothing";
    Click(window->gameObject()->Find("Button_Mid"));
    Click(window->gameObject()->Find("Button_Mid"));
    const auto use = Asked<C2L_ReqBagUseItemCommand>();
    EXPECT_EQ(std::pair(use.Index, use.Num), std::pair(2, 7));
    Update({Slot(4, Piece(kSack), 2)});
    EXPECT_EQ(field->Value(), "7");
    Update({Slot(2, Piece(kTea), 18)});
    EXPECT_EQ(field->Value(), "10");
    field->SetText("5");
    Click(window->gameObject()->Find("Button_Mid"));
    EXPECT_EQ(Asked<C2L_ReqBagUseItemCommand>().Num, 5);
    field->SetText("4");
    Update({Slot(2, Piece(kTea), 13)});
    EXPECT_EQ(field->Value(), "4") << "chosen for the next use";
    Update({Slot(2, Piece(kTea), 3)});
    EXPECT_EQ(field->Value(), "3") << "no more are left";
    Click(window->gameObject()->Find("Button_Mid"));
    EXPECT_EQ(Asked<C2L_ReqBagUseItemCommand>().Num, 3);
    Update({Slot(2)});
    EXPECT_FALSE(window->IsVisible());
}

// Each sack adds a cell.
TEST_F(BagWindows, UseNoMoreSacksThanTheBagCanGrow) {
    const int most = BackpackExpandBaseManager::instance().Rows().back().id;
    Whole(BagTag::Box, most - 2, {Slot(3, Piece(kSack), 4)});
    auto* window = Open<BatchUseWnd>(3);
    Click(window->gameObject()->Find("Button_Mid"));
    EXPECT_THAT(Tips(), testing::SizeIs(1)) << "four are too many";
    window->gameObject()->Find("InputField")->Get<engine::InputField>()->SetText("2");
    Frame(1);
    Click(window->gameObject()->Find("Button_Mid"));
    EXPECT_EQ(Asked<C2L_ReqBagUseItemCommand>().Num, 2);
}

TEST_F(BagWindows, BuyCells) {
    const auto& rows = BackpackExpandBaseManager::instance().Rows();
    OwnMoney(0, 15);
    Whole(BagTag::Box, rows.front().id - 1, {});
    auto* window = Open<ExpansionBuyWnd>();
    window->gameObject()->Find("InputField")->Get<engine::InputField>()->SetText("3");
    EXPECT_EQ(TextOf(window, "CostText"), "15") << "all of his gold";
    Click(window->gameObject()->Find("Button_Mid"));
    EXPECT_EQ(Asked<C2L_BagExpand>().Size, 3);

    Say<L2C_BagExpand>();
    window = Open<ExpansionBuyWnd>();
    EXPECT_EQ(TextOf(window, "CurSizeText"), engine::Format("0/{0}", rows.front().id - 1));
    window->gameObject()->Find("InputField")->Get<engine::InputField>()->SetText("4");
    Click(window->gameObject()->Find("Button_Mid"));
    EXPECT_THAT(Tips(), testing::SizeIs(1)) << "that is more than he has";

    Whole(BagTag::Box, rows.back().id, {});
    window = Open<ExpansionBuyWnd>();
    Click(window->gameObject()->Find("Add_Btn"));
    EXPECT_EQ(TextOf(window, "CostText"), "0");
    EXPECT_THAT(log->lines, IsEmpty());
}

TEST_F(BagWindows, TellThatNothingLiesOnTheCarriage) {
    Whole(BagTag::Gharry, 8, {});
    const WindowBase* window = OpenWindow("CarriageWnd");
    ASSERT_TRUE(Until([window] { return window->IsVisible() && !window->IsLoading(); }));
    EXPECT_TRUE(window->gameObject()->Find("Empty")->ActiveSelf());
    Update({Slot(3, Piece(kTea), 2)}, BagTag::Gharry);
    Frame();
    EXPECT_FALSE(window->gameObject()->Find("Empty")->ActiveSelf());
}

TEST_F(BagWindows, ShowEachKindOfItemOnItsTab) {
    constexpr int kChest = 114001, kTorch = 107001;
    auto old = Equipment(kSpear, 2);
    old->EquipData->IsOld = true;
    Whole(BagTag::Box, 60,
          {Slot(0, Equipment(kSpear, 1)), Slot(1, old), Slot(2, Piece(kCabbage), 11), Slot(3, Piece(kChest), 12),
           Slot(4, Piece(kTea), 13), Slot(7, Piece(kDish), 14), Slot(8, Piece(kTorch), 16)});
    Say<L2C_RspSysItemPack>([](auto& reply) { reply.Slot = {SysSlot(5, Piece(kGem), 15)}; });
    auto* window = Open<PackWnd>(int{PackWnd::Bag}, int64_t{0});
    Node* page = Page(window, "PackWareHouseWnd");
    const auto shown = [&] {
        std::vector<std::string> items = RowTexts(page->Find("BagView")->Find("Content"));
        std::erase(items, "");
        return items;
    };
    struct Case {
        size_t tab;
        std::vector<std::string> items;
        const char* below;
    };
    for (const auto& [tab, items, below] : {Case{1, {"新"}, "按品质 一键穿戴"},
                                            {2, {"11", "14", "16"}, "出售"},
                                            {3, {"Lv.1 15"}, "出售"},
                                            {4, {"12", "13"}, "出售"},
                                            {0, {"新", "11", "12", "13", "14", "16"}, "7/60 扩容 整理 出售"}}) {
        Click(page->Find("Tag")->Child(tab));
        EXPECT_EQ(shown(), items);
        std::string all;
        for (const char* part : {"ExtensionBg", "Normal", "Normal1"})
            if (const std::string words = Reads(page->Find(part)); !words.empty()) all += " " + words;
        EXPECT_EQ(all, " " + std::string(below));
    }

    Update({Slot(8)});
    EXPECT_EQ(Reads(page->Find("ExtensionBg")), "6/60");

    // Whoever has seen the bag has seen what is new.
    window->Close();
    Asked<C2L_BagRead>();
    Say<L2C_BagRead>([](auto& reply) { reply.SrcIdx = {0, 1}; });
    Open<PackWnd>(int{PackWnd::Bag}, int64_t{0});
    EXPECT_THAT(shown(), ElementsAre("11", "12", "13", "14"));
}

TEST_F(BagWindows, SortEquipmentByQualityOrLevel) {
    constexpr int kHigherSpear = 201101;
    const auto piece = [](int id, int quality, int steps) {
        auto item = Equipment(id, quality);
        item->EquipData->Slv = steps;
        item->EquipData->IsOld = true;
        return item;
    };
    Whole(BagTag::Box, 60,
          {Slot(0, piece(kSpear, 1, 1)), Slot(1, piece(kSpear, 2, 2)), Slot(2, piece(kHigherSpear, 1, 3))});
    Node* page = Page(Open<PackWnd>(int{PackWnd::Bag}, int64_t{0}), "PackWareHouseWnd");
    Click(page->Find("Tag")->Child(1));
    const auto order = [&] {
        std::vector<std::string> order = RowTexts(page->Find("BagView")->Find("Content"));
        std::erase(order, "");
        return order;
    };
    EXPECT_THAT(order(), ElementsAre("+2", "+1", "+3"));
    Click(page->Find("Button_Reset2"));
    EXPECT_THAT(order(), ElementsAre("+3", "+2", "+1")) << "equals stay as they stood";
    EXPECT_EQ(Reads(page->Find("Button_Reset2")), "按等级");
    Click(page->Find("Button_Reset2"));
    EXPECT_THAT(order(), ElementsAre("+2", "+3", "+1"));
}

TEST_F(BagWindows, APieceIsNewUntilItIsHeld) {
    Whole(BagTag::Box, 60, {Slot(0, Equipment(kSpear, 1))});
    Node* page = Page(Open<PackWnd>(int{PackWnd::Bag}, int64_t{0}), "PackWareHouseWnd");
    Node* piece = page->Find("BagView")->Find("Content")->Child(0);
    EXPECT_TRUE(Sees(piece, "New"));
    Press(piece);
    for (int tenth = 0; tenth < 6; ++tenth) Frame(0.1f);
    engine::Input::Release();
    EXPECT_FALSE(Sees(piece, "New"));
}

TEST_F(BagWindows, SellGemsFromTheirTab) {
    constexpr int kOther = 111041;
    Whole(BagTag::Box, 60, {});
    Say<L2C_RspSysItemPack>([](auto& reply) {
        reply.Slot = {SysSlot(5, Piece(kGem), 15), SysSlot(6, Piece(kOther), 16)};
    });
    Node* page = Page(Open<PackWnd>(int{PackWnd::Bag}, int64_t{0}), "PackWareHouseWnd");
    Click(page->Find("Tag")->Child(3));
    Click(page->Find("Button_SellMode"));
    EXPECT_TRUE(page->Find("Tag")->ActiveSelf()) << "only the first tab sells by quality";
    Click(page->Find("Tag")->Child(2));
    EXPECT_FALSE(page->Find("SellMode")->ActiveSelf()) << "another tab sells something else";
    Click(page->Find("Tag")->Child(3));
    Click(page->Find("Button_SellMode"));
    Click(page->Find("BagView")->Find("Content")->Child(1));
    EXPECT_EQ(Reads(page->Find("SellMode")), "320 取消 出售");
    Click(page->Find("Button_SureBtn"));
    const auto sale = Asked<C2L_ReqItemSysPackSell>();
    ASSERT_EQ(sale.SellData.size(), 1u);
    EXPECT_EQ(std::pair(sale.SellData[0]->Idx, sale.SellData[0]->Count), std::pair(int64_t{6}, 16));
    Say<L2C_RspItemSysPackSell>([](auto& reply) { reply.Count = 320; });
    EXPECT_FALSE(page->Find("SellMode")->ActiveSelf());
    EXPECT_THAT(Tips(), ElementsAre("出售获得：320"));
    Click(page->Find("Tag")->Child(0));
    Click(page->Find("Button_SellMode"));
    EXPECT_FALSE(page->Find("Tag")->ActiveSelf());
}

TEST_F(BagWindows, PackFoodForARun) {
    Whole(BagTag::Box, 60, {Slot(0, Piece(kCabbage), 11), Slot(1, Piece(kTea), 12), Slot(2, Piece(kDish), 13)});
    Whole(BagTag::Pack, 6, {});
    auto* window = Open<PackWnd>(int{PackWnd::Supplies}, int64_t{0});
    const auto bag = [&] { return Reads(Page(window, "PackWareHouseWnd")); };
    const auto pack = [&] { return Reads(Page(window, "PackBagWnd")); };
    EXPECT_EQ(bag(), "食物 13 11");
    EXPECT_EQ(pack(), "随身行囊 0/6 轻触物品即可放入或取出");
    Update({Slot(2, Piece(kDish), 12)});
    Update({Slot(0, Piece(kDish), 1), Slot(1, Piece(kDish), 7)}, BagTag::Pack);
    EXPECT_EQ(bag(), "食物 12 11");
    EXPECT_EQ(pack(), "随身行囊 2/6 7 轻触物品即可放入或取出");
}

// Lists how the tip of each item ends: what somebody pays for it, and its buttons.
TEST_F(BagWindows, TellWhatCanBeDoneWithAnItem) {
    constexpr int kNest = 120031, kTicket = 119001;
    for (const auto& [id, end] : {std::pair{kTea, "恢复2点体力。 售价 50 出售 获取 使用"},
                                  {kNest, "打开就能带走宠物雪团。 使用"},
                                  {kDish, "恢复5点饱食度。 售价 5 出售"},
                                  {kTicket, "点背包里名字旁的“改名”。 售价 100 出售"},
                                  {kWeaponPiece, "集齐残片可以合成无声钟槌。 售价 200 出售 合成"}}) {
        Whole(BagTag::Box, 60, {Slot(0, Piece(id), 9)});
        Click(Cell(Open<PackWnd>(int{PackWnd::Bag}, int64_t{0}), "PackWareHouseWnd", "9"));
        auto* tips = Game::WindowsMgr().FindWindow<TipsItemWnd>();
        ASSERT_TRUE(tips && Until([tips] { return tips->IsVisible(); }));
        EXPECT_THAT(Reads(tips->gameObject()), testing::EndsWith(end));
        tips->Close();
    }
}

TEST_F(BagWindows, ShowWhoComesOutOfAnItem) {
    Whole(BagTag::Box, 60, {});
    Say<L2C_RetinueListInfoCommand>();
    Open<PackWnd>(int{PackWnd::Bag}, int64_t{0});
    const auto told = [](const char* name) {
        auto* window = Game::WindowsMgr().FindWindowByName(name);
        EXPECT_TRUE(window && Until([&] { return window->IsVisible() && !window->IsLoading(); })) << name;
        const std::string words = Reads(window->gameObject());
        Game::WindowsMgr().Close(window);
        return words;
    };
    for (const auto& [unit, name] : {std::pair{2001, "阿灰"}, {2002, "贺老三"}}) {
        Say<L2C_RetinueListUpdateCommand>([unit = unit](auto& update) {
            update.Rltype = Msg::RListType::AddRetinue;
            update.RId = unit;
            update.RetinueData = Follower(unit, unit);
        });
        EXPECT_THAT(told("RetinueUnlockWnd"), testing::HasSubstr(name));
        EXPECT_EQ(Game::Get<RetinueController>().ShowRetinueInfo()->rid(), unit);
    }
    Say<L2C_PetListUpdate>([](auto& update) {
        update.Pltype = Msg::PListType::PetAdd;
        update.PetData = std::make_shared<Msg::PetData>();
        update.PetData->BaseId = 103;
    });
    EXPECT_THAT(told("NewPetWnd"), testing::HasSubstr("纸鸢"));
}

TEST_F(BagWindows, SellAsManyFragmentsAsThePlayerWishes) {
    constexpr int kToken = 132001, kDown = 133001;
    Whole(BagTag::Box, 60, {});
    for (const auto& [id, count] : {std::pair{kToken, 30}, {kDown, 20}}) Own(id, count);
    auto* window = Open<PackWnd>(int{PackWnd::Debris}, int64_t{0});
    Node* page = Page(window, "PackDebrisWnd");
    EXPECT_EQ(Reads(page), "30 20 兑换");
    Click(Cell(window, "PackDebrisWnd", "20"));
    auto* tips = Game::WindowsMgr().FindWindow<TipsItemWnd>();
    ASSERT_TRUE(tips && Until([tips] { return tips->IsVisible(); }));
    EXPECT_EQ(Reads(tips->gameObject()), "雪团的绒毛 雪团掉下来的一点东西，用来给它升星。 售价 100 出售 获取");
    Click(tips->gameObject()->Find("SellBtn"));
    const auto* count = Game::WindowsMgr().FindWindow<QuickSellWnd>();
    ASSERT_TRUE(count && Until([count] { return count->IsVisible() && !count->IsLoading(); }));
    ComeToRest();
    Click(count->gameObject()->Find("Add_Btn"));
    EXPECT_EQ(Reads(count->gameObject()), "出售 20 雪团的绒毛 请选择出售数量 - 2 + 售价 200 取消 出售");
    Click(count->gameObject()->Find("Button_Mid"));
    const auto sale = Asked<C2L_ItemSysExchangeSell>();
    ASSERT_EQ(sale.ItemCount.size(), 1u);
    EXPECT_EQ(std::pair(sale.ItemCount[0]->ItemId, sale.ItemCount[0]->Count), std::pair(kDown, 2));
}

TEST_F(BagWindows, ExchangeAllPiecesOfThePickedFragments) {
    constexpr int kToken = 132001, kDown = 133001;
    Whole(BagTag::Box, 60, {});
    Own(kToken, 30);
    Own(kDown, 20);
    auto* window = Open<PackWnd>(int{PackWnd::Debris}, int64_t{0});
    Node* page = Page(window, "PackDebrisWnd");
    Click(page->Find("Button_SellMode"));
    EXPECT_EQ(Reads(page), "30 20 0 取消 兑换");
    Click(Cell(window, "PackDebrisWnd", "30"));
    Click(Cell(window, "PackDebrisWnd", "20"));
    EXPECT_EQ(Reads(page->Find("SellMode")), "5000 取消 兑换");
    Own(kToken, 25);  // the sum follows the count
    EXPECT_EQ(Reads(page->Find("SellMode")), "4500 取消 兑换");
    Click(page->Find("Button_SureBtn"));
    std::vector<int> counts;
    for (const auto& line : Asked<C2L_ItemSysExchangeSell>().ItemCount) counts.push_back(line->Count);
    EXPECT_THAT(counts, testing::UnorderedElementsAre(25, 20));
    Click(page->Find("Button_CancleBtn"));
    EXPECT_EQ(Reads(page), "25 20 兑换");
}

TEST_F(BagWindows, SellAPieceOnlyWhenThePlayerIsSure) {
    Whole(BagTag::Equipbar, 10, {Slot(1, Equipment(kSpear, 1))});
    Whole(BagTag::Box, 60, {Slot(4, Equipment(kSpear, 2))});
    Node* page = Page(Open<PackWnd>(int{PackWnd::Bag}, int64_t{0}), "PackWareHouseWnd");
    Click(page->Find("Tag")->Child(1));
    Click(page->Find("BagView")->Find("Content")->Child(0));
    const auto* tips = Game::WindowsMgr().FindWindowByName("Tips_EquipWnd");
    ASSERT_TRUE(tips && Until([tips] { return tips->IsVisible() && !tips->IsLoading(); }));
    ComeToRest();
    Node* own = tips->gameObject()->Find("Equip");
    EXPECT_EQ(Reads(own->Find("Btn")), "出售 锻造 穿戴");
    EXPECT_EQ(Asked<C2L_BagRead>().SrcIdx, 4) << "it is no longer new";
    EXPECT_TRUE(tips->gameObject()->Find("ComparedEquip")->ActiveInHierarchy());
    Click(own->Find("SellBtn"));
    EXPECT_NE(SayYes(), "no question");
    EXPECT_THAT(Lines(Asked<C2L_BagSell>()), ElementsAre(std::pair(4, 1)));
}

TEST_F(BagWindows, PickAndUnpickAQuality) {
    Whole(BagTag::Box, 60, {Slot(0, Equipment(kSpear, 1)), Slot(1, Equipment(kSpear, 2))});
    Node* page = Page(Open<PackWnd>(int{PackWnd::Bag}, int64_t{0}), "PackWareHouseWnd");
    const auto sum = [page] { return TextOf(page, "MoneyText"); };
    Click(page->Find("Button_SellMode"));
    Click(page->Find("Quality")->Child(1));
    const std::string one = sum();
    EXPECT_NE(one, "0");
    Click(page->Find("Quality")->Child(2));
    EXPECT_NE(sum(), one);
    Click(page->Find("Quality")->Child(2));
    EXPECT_EQ(sum(), one);
    Click(page->Find("Button_CancleBtn"));
    Click(page->Find("Button_SellMode"));
    EXPECT_EQ(sum(), "0");
    EXPECT_FALSE(page->Find("Quality")->Child(1)->Find("Checkmark")->ActiveInHierarchy());
}

}  // namespace

}  // namespace VurHotfixRunTime
