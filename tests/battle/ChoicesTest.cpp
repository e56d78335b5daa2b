// Tests decisions in dungeon runs: where a pointer stops, how an attribute widens the good part, who dies of an effect.
#include <gmock/gmock.h>

#include "battle/dungeon/objects/DivinationWnd.h"
#include "battle/dungeon/objects/MapWnd_ChooseThree.h"
#include "battle/dungeon/objects/Tips_MysteryMerchantWnd.h"
#include "battle/dungeon/objects/TrialSelectWnd.h"
#include "battle/dungeon/objects/WalkingBuffs.h"
#include "engine/journey/Sight.h"
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/character/CharacterDataController.h"
#include "protocol/Bag.h"
#include "protocol/Fight.h"
#include "protocol/Items.h"
#include "protocol/PVECommands.h"
#include "rules/KnownItem.h"
#include "rules/Player.h"
#include "support/Answers.h"
#include "ui/shared/Checks.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using Luck = Msg::ResultTrap;
using Outcome = Msg::AttrTestType;

auto Report(int64_t target, bool isDead, uint32_t buff = 0) {
    auto report = std::make_shared<Msg::BuffReport>();
    report->TargetUUID = target;
    report->IsDead = isDead;
    report->BuffID = buff;
    return report;
}

}  // namespace

TEST(DivinationWnd, TheEndsOfTheDialAreTheWorstWhereverLuckLies) {
    constexpr struct {
        float angle, luck;
        Luck result;
    } kCases[]{{0, 0, Luck::Best},     {15, 0, Luck::Best}, {15.1f, 0, Luck::Better}, {-44.9f, 20, Luck::Better},
               {45, 35, Luck::Bad},    {-45, 0, Luck::Bad}, {90, 0, Luck::Bad},       {40, 26, Luck::Best},
               {-40, -26, Luck::Best}, {46, 35, Luck::Bad}};
    for (const auto& [angle, luck, result] : kCases)
        EXPECT_EQ(DivinationWnd::ResultByAngle(angle, luck), result) << angle << " with luck at " << luck;
}

TEST(TrialSelectWnd, StrengthWidensWhatSucceeds) {
    const auto common = TrialSelectWnd::PartsOf(60, 5);
    EXPECT_EQ(common.At(0.04f), Outcome::AttrTestBest);
    EXPECT_EQ(common.At(0.06f), Outcome::AttrTestBetter);
    EXPECT_EQ(common.At(0.61f), Outcome::AttrTestBad);
    const auto sure = TrialSelectWnd::PartsOf(200, 5);  // the good part would be wider than the whole bar
    EXPECT_EQ(sure.At(1), Outcome::AttrTestBetter);
    EXPECT_EQ(sure.At(0.09f), Outcome::AttrTestBest);
    const auto kind = TrialSelectWnd::PartsOf(5, 10);  // the best part would be wider than all that succeeds
    EXPECT_EQ(kind.At(0.04f), Outcome::AttrTestBest);
    EXPECT_EQ(kind.At(0.06f), Outcome::AttrTestBad);
}

TEST(WalkingBuffs, FindTheDeadAtAnyDepth) {
    const auto outer = Report(1, true), inner = Report(2, false);
    inner->EffectReport = {Report(3, true), nullptr};
    outer->EffectReport = {inner};
    std::vector<int64_t> dead;
    WalkingBuffs::AddDead({outer, nullptr, Report(4, true)}, dead);
    EXPECT_THAT(dead, ElementsAre(1, 3, 4));
}

namespace {

class Offers : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        CommandHelper::Init();
        Enter(1);
        Game::Get<CharacterDataController>().SetGuideFlag(-1);  // no guide covers the screen
        Connect();
    }
};

}  // namespace

TEST_F(Offers, OfAMerchantCostWhatTheirTagSays) {
    static int64_t sCopper, sGold;
    std::tie(sCopper, sGold) = std::pair(1000, 12);
    const Answers owned(Features::GetArticleNum, [](int item) { return item == KnownItem::Copper ? sCopper : sGold; });
    const auto notice = std::make_shared<Msg::L2C_NoticeTriggerMapObj>();
    notice->MapObjectID = 7;
    notice->SceneStoreId = 1;
    for (const int index : {0, 4, 7}) {
        auto& goods = *notice->Goods.emplace_back(std::make_shared<Msg::StoreGoods>());
        goods.Idx = index;
        goods.CanBuy = true;
    }
    auto* shop = Open<Tips_MysteryMerchantWnd>(notice);
    const auto place = [shop](int slot) {
        return shop->gameObject()->Find("Commodity (" + std::to_string(slot) + ")");
    };
    const auto money = [shop] {
        return TextOf(shop->gameObject()->Find("TongBi"), "NumText") + " " +
               TextOf(shop->gameObject()->Find("YuanBao"), "NumText");
    };
    EXPECT_EQ(money(), "1000 12");
    struct Case {
        const char *name, *count, *price, *currency, *discount;
    };
    int slot = 0;
    for (const Case& one : {Case{"火把", "3", "300", "copper_coin", ""},
                            {"神行符", "", "12", "ingot", "8折"},
                            {"招贤帖", "", "36", "ingot", "6折"}}) {
        engine::Node* goods = place(slot++);
        EXPECT_EQ(TextOf(goods, "NameText"), one.name);
        EXPECT_EQ(TextOf(goods, "Text_Num"), one.count);
        EXPECT_EQ(TextOf(goods, "PriceText"), one.price);
        EXPECT_TRUE(Until([&] { return engine::VisibleLook(goods->Find("Icon")) == one.currency; }));
        EXPECT_EQ(goods->Find("Discount")->ActiveSelf() ? TextOf(goods, "Text_Discount") : "", one.discount);
    }
    Click(place(2)->Find("Button"));
    EXPECT_THAT(SayYes(), testing::HasSubstr("元宝不足"));
    Click(place(1)->Find("Button"));
    EXPECT_THAT(SayYes(), testing::HasSubstr("是否愿意花12元宝购买1个神行符"));
    const auto bought = Asked<C2L_ClearupMapObjCommand>();
    EXPECT_EQ(std::pair(bought.MapObjectID, bought.Idx), std::pair(7, 4));
    sGold -= 12;
    Game::EventMgr().FireNow(OwnedEvent{});
    Say<L2C_ClearupMapObjCommand>();
    EXPECT_EQ(money(), "1000 0");
    for (const int other : {0, 1, 2}) {
        EXPECT_EQ(place(other)->Find("Clear")->ActiveSelf(), other == 1);
        EXPECT_EQ(place(other)->Find("Button")->ActiveSelf(), other != 1);
    }

    // The next merchant has one thing only. Whoever lacks copper is offered some.
    static int64_t sLacking;
    const Answers more(Features::OfferToBuy, [](int, int64_t needed, std::function<void()>) { sLacking = needed; });
    const auto next = std::make_shared<Msg::L2C_NoticeTriggerMapObj>();
    next->SceneStoreId = 1;
    auto& armour = *next->Goods.emplace_back(std::make_shared<Msg::StoreGoods>());
    armour.Idx = 6;
    armour.CanBuy = true;
    armour.Equip = Equipment(203200, 3);
    Open<Tips_MysteryMerchantWnd>(next);
    EXPECT_FALSE(place(1)->ActiveSelf() || place(2)->ActiveSelf());
    EXPECT_THAT(TextOf(place(0), "NameText"), testing::HasSubstr("边军札甲"));
    EXPECT_EQ(TextOf(place(0), "PriceText"), "3200");
    Click(place(0)->Find("Button"));
    EXPECT_EQ(sLacking, 3200);
    Click(shop->gameObject()->Find("Close"));
    EXPECT_FALSE(shop->IsVisible());
}

TEST_F(Offers, OfGiftsAreTakenAsTheyAreShown) {
    const auto notice = std::make_shared<Msg::L2C_NoticeTriggerMapObj>();
    notice->MapObjectID = 7;
    notice->ChooseBuffId = 1;
    notice->ChooseBuffIndex = {0, 2};
    auto* window = Open<MapWnd_ChooseThree>(notice);
    const auto card = [window](const char* name) { return window->gameObject()->Find(name); };
    EXPECT_EQ(TextOf(card("Item1"), "Title"), "磨利");
    EXPECT_EQ(TextOf(card("Item1"), "Desc"), "本次探索中攻击提高10%");
    EXPECT_TRUE(Until([&] { return engine::VisibleLook(card("Item1")->Find("Icon")) == "buff_up"; }));
    EXPECT_EQ(TextOf(card("Item2"), "Title"), "轻装");
    EXPECT_FALSE(card("Item3")->ActiveSelf());
    Click(card("CC")->Find("Button"));
    EXPECT_FALSE(window->IsVisible()) << "the player wants none";
    Open<MapWnd_ChooseThree>(notice);
    Click(card("Item2")->Find("Button_select"));
    EXPECT_FALSE(window->IsVisible());
    const auto taken = Asked<C2L_ClearupMapObjCommand>();
    EXPECT_EQ(std::pair(taken.MapObjectID, taken.CbuffIndex), std::pair(7, 1));
}

}  // namespace VurHotfixRunTime
