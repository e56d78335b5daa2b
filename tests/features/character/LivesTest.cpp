// Tests the character's dresses, and the equipment that he gets back from former lives.
#include "engine/ui/Controls.h"
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/character/CemeteryWnd.h"
#include "features/character/ClothingPart.h"
#include "features/character/SelectTipsWnd_lineage.h"
#include "features/character/lineageWnd.h"
#include "protocol/SkinCommands.h"
#include "protocol/TransferCommands.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class DressesAndLives : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(80, [](auto& data) { data.GameMoney = std::make_shared<Msg::GameMoney>(); });
        Connect();
    }
};

TEST_F(DressesAndLives, SellDressesOnceAndPutThemOn) {
    const auto tell = [](int state) {
        Say<L2C_SkinInfoCommand>([=](auto& reply) {
            for (const auto& [id, how] : {std::pair(101001, state), {101000, 2}}) {
                reply.SkinInfo.push_back(std::make_shared<Msg::SkinInfo>());
                reply.SkinInfo.back()->TmpId = id;
                reply.SkinInfo.back()->State = how;
            }
        });
    };
    auto* page = Open<ClothingPart>(0);
    Asked<C2L_SkinInfoCommand>();
    tell(1);
    engine::Node *buy = page->gameObject()->Find("Button_Buy"), *use = page->gameObject()->Find("Button_Use");
    EXPECT_EQ(TextOf(page, "DressName"), "旧衣");
    EXPECT_FALSE(buy->ActiveSelf() || use->ActiveSelf()) << "he wears it";

    const auto dress = [page](size_t index) {
        auto cells = page->gameObject()->Find("ClothingView")->GetAllBelow<engine::Button>();
        std::erase_if(cells, [](const engine::Button* cell) { return !cell->node()->ActiveInHierarchy(); });
        return cells.at(index)->node();
    };
    Click(dress(1));
    EXPECT_TRUE(use->ActiveSelf());
    Click(use);
    Click(use);
    const auto request = Asked<C2L_SkinChangeCommand>();
    EXPECT_EQ(std::pair(request.TmpId, request.Opt), std::pair(101001, Msg::SkinOpt::Change));
    Say<L2C_SkinChangeCommand>();
    Asked<C2L_SkinInfoCommand>();  // no second change was sent before this request

    tell(0);
    Click(dress(1));
    EXPECT_EQ(TextOf(buy, "Text"), "X300");
    Click(buy);
    EXPECT_FALSE(Shown<MessageBoxWnd>()) << "he cannot pay";
}

TEST_F(DressesAndLives, GiveBackWhatFormerLivesLeft) {
    Say<L2C_TransferInfoCommand>([](auto& reply) {
        for (int life = 0; life < 4; ++life) {
            reply.InfoItem.push_back(std::make_shared<Msg::TransferInfoItem>());
            reply.InfoItem.back()->UnitId = 1010;
            reply.InfoItem.back()->CreateTime = life;
        }
    });
    Say<L2C_TransferEquipInfoCommand>([](auto& reply) {
        reply.UnitId = 1020;
        for (const int64_t id : {7, 8}) {
            reply.EquipItem.push_back(std::make_shared<Msg::TransferEquipItem>());
            reply.EquipItem.back()->EquipId = id;
            reply.EquipItem.back()->Item = Equipment(202300, 3);
        }
    });
    auto* page = Open<CemeteryWnd_LifeStory>();
    EXPECT_EQ(TextOf(page, "PageNum_Text"), "1/2");
    Click(page->gameObject()->Find("Button_TakeOne"));
    EXPECT_THAT(Tips(), ElementsAre("请先选择装备！"));
    const auto cells = page->gameObject()->Find("BagView")->GetAllBelow<engine::Button>();
    Click(cells[0]->node());
    Click(cells[1]->node());
    Click(page->gameObject()->Find("Button_TakeOne"));
    const auto request = Asked<C2L_TransferEquipGetCommand>();
    EXPECT_EQ(std::pair(request.UnitId, request.EquipId), std::pair(1020, int64_t{8}));
    Say<L2C_TransferEquipDelCommand>([](auto& push) {
        push.UnitId = 1020;
        push.EquipId = {7, 8};
    });
    Click(page->gameObject()->Find("Button_TakeALL"));
    EXPECT_THAT(Tips(), ElementsAre("没有可以取回的装备！"));
}

TEST_F(DressesAndLives, BeginAnotherTime) {
    Enter(80, [](auto& data) {
        data.NorAttr = std::make_shared<Msg::NorAttr>();
        data.NorAttr->TransferCount = 1;
    });
    auto* story = Open<lineageWnd>();
    for (int touch = 0; touch < 4; ++touch) Click(story->gameObject()->Find("Bg"));  // ends the story, line by line
    auto* choice = Game::WindowsMgr().FindWindow<SelectTipsWnd_lineage>();
    ASSERT_TRUE(choice && Until([choice] { return choice->IsVisible(); }));
    for (int frame = 0; frame < 8; ++frame) Frame(0.1f);  // the window grows to its full size
    engine::Node* cost = choice->gameObject()->Find("Cost");
    EXPECT_EQ(TextOf(cost, "Name") + TextOf(cost, "Num"), "元宝<color=#E37C6B>0</color>/400");  // for a third life
    Click(choice->gameObject()->Find("Button_Cancel"));
    EXPECT_FALSE(choice->IsVisible() || story->IsVisible());
    EXPECT_THAT(Tips(), ElementsAre("下次登录时可以再作选择。"));
}

}  // namespace

}  // namespace VurHotfixRunTime
