/*
 * Checks the static helpers for texts, numbers, fights and rewards, and the two ways of opening a
 * window: by its name and by a list of numbers. The fixture loads the product tables before a
 * test, so the expected values are rows of those tables. The window tests open JumpTestWnd, which
 * notes its arguments in a static list. The jump test replaces the rules it depends on with
 * answers that write into gAsked, then compares that log in order. Both records outlive a single
 * test and are therefore cleared before use.
 */
#include "protocol/Fight.h"
#include "protocol/Units.h"
#include "support/Answers.h"
#include "support/WindowFixture.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Texts.h"
#include "ui/Window.h"
#include "ui/items/ItemData.h"
#include "ui/shared/Checks.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

// A window that is opened by its name alone.
class JumpTestWnd final : public WindowBase {
public:
    // The bundle's name differs from the class's name, so opening "JumpTestWnd" shows that windows
    // are looked up by type name and not by bundle.
    const char* BundleName() const override { return "FadeWnd"; }
    // Loading at once lets the tests check visibility straight after opening, without waiting for
    // frames.
    bool IsLoadAsync() const override { return false; }
    void InitData(int tab, int page) { sOpened.emplace_back(tab, page); }
    static inline std::vector<std::pair<int, int>> sOpened;
};

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// The initialiser runs before the tests below, so the type is already described when one of them
// asks for it by name.
const auto sType = Describe<JumpTestWnd, WindowBase>();
// Global, because the lambdas that write here capture nothing.
std::vector<std::string> gAsked;

class Helpers : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        LoadProducts();
        gAsked.clear();
    }
};

TEST_F(Helpers, TextsComeByTheirIds) {
    EXPECT_EQ(CommonHelper::GetTranslate(31124), "确定");
    // Id -1 has no text: the answer is empty, or the fallback if one is given. The log must stay
    // empty, as a missing text counts as no error here.
    EXPECT_EQ(CommonHelper::GetTranslate(-1), "");
    EXPECT_EQ(CommonHelper::GetTranslate(-1, "else"), "else");
    EXPECT_EQ(CommonHelper::Format(71, 5), "Lv.5");
    EXPECT_EQ(CommonHelper::GetMessyBase(14), "80");
    EXPECT_EQ(CommonHelper::GetValue(MessyBaseManager::instance(), 14, "else", "content"), "80");
    EXPECT_EQ(CommonHelper::GetValue(MessyBaseManager::instance(), -1, "else", "content"), "else");
    EXPECT_THAT(log->lines, IsEmpty());
}

TEST_F(Helpers, LargeNumbersAreCutShort) {
    // Decimals are cut and not rounded: 1999 gives 1.9K, where rounding would give 2K. A decimal
    // of zero is dropped, so 1000 gives 1K.
    const std::vector<std::pair<float, std::string>> english{{0, "0"},       {999, "999"},     {1000, "1K"},
                                                             {1999, "1.9K"}, {12390, "12.3K"}, {1'000'000, "1M"}};
    for (const auto& [number, text] : english) EXPECT_EQ(CommonHelper::UnitConversionToString(number), text);

    // The unit is static and would carry over into later tests, so it is set back at the end. Here
    // numbers below 10000 stay in full, and 123456789, which is 1.23 hundred millions, is written
    // with a bare 1.
    CommonHelper::unitOfNumType = CommonHelper::UnitOfNumType::Chinese;
    EXPECT_EQ(CommonHelper::UnitConversionToString(9999), "9999");
    EXPECT_EQ(CommonHelper::UnitConversionToString(10000), CommonHelper::Format(30036, 1));
    EXPECT_EQ(CommonHelper::UnitConversionToString(123456789), CommonHelper::Format(30037, 1));
    CommonHelper::unitOfNumType = CommonHelper::UnitOfNumType::English;
}

TEST_F(Helpers, ChancesHaveTheirWords) {
    struct Case {
        int percent, text;
        const char* icon;
    };
    // The steps have uneven edges: 10 and 50 still belong to the lower word, while 60 already
    // begins a new one after 59. Values outside 0 to 100 are held at the ends, so -5 reads like 10
    // and 150 like 100.
    for (const Case& one : {Case{-5, 30100, "0"}, Case{10, 30100, "0"}, Case{11, 30101, "20"}, Case{50, 30104, "40"},
                            Case{59, 30105, "50"}, Case{60, 30106, "80"}, Case{99, 30109, "90"},
                            Case{100, 30110, "100"}, Case{150, 30110, "100"}}) {
        EXPECT_EQ(CommonHelper::GetIdiom(one.percent), CommonHelper::GetTranslate(one.text)) << one.percent;
        EXPECT_EQ(CommonHelper::GetIdiomIcon(one.percent), one.icon) << one.percent;
    }
}

TEST_F(Helpers, FightsReadUnitsAndChanges) {
    Msg::UnitAttr unit;
    unit.CiritResist = 7;
    unit.Penetration = 9;
    EXPECT_EQ(CommonHelper::GetUnitAttri(unit, 2), 7u);
    EXPECT_EQ(CommonHelper::GetUnitAttri(unit, 10), 9u);
    // These types read neither of the fields set above and answer 1, not 0.
    for (const int type : {0, 1, 11}) EXPECT_EQ(CommonHelper::GetUnitAttri(unit, type), 1u);

    using Effect = Msg::TargetReport::Types::ESkillEffectState;
    const auto popup = [](Effect effect, Msg::EAttriDataType change, auto attribute) {
        return CommonHelper::PopupTypeTransForm(attribute, static_cast<int>(effect), change);
    };
    using Msg::EAttriDataType, Msg::EAttributeType;
    // The attribute counts before the effect: a critical change of MaxHp shows nothing. For Hp,
    // the direction of the change then tells critical healing from critical damage.
    EXPECT_EQ(popup(Effect::Crit, EAttriDataType::Increase, EAttributeType::MaxHp), EPopupType::Invalid);
    EXPECT_EQ(popup(Effect::Crit, EAttriDataType::Increase, EAttributeType::Hp), EPopupType::CritAddBlood);
    EXPECT_EQ(popup(Effect::Crit, EAttriDataType::Reduce, EAttributeType::Hp), EPopupType::CritDamage);
    EXPECT_EQ(popup(Effect::Dodgy, EAttriDataType::Reduce, EAttributeType::Hp), EPopupType::Dodge);
    EXPECT_EQ(popup(Effect::Normal, EAttriDataType::Reduce, EAttributeType::Hp), EPopupType::Damage);
}

TEST_F(Helpers, RewardsFitTheProfession) {
    const auto ids = [](EUnitType profession) {
        std::vector<int> found;
        for (const auto& item : CommonHelper::ItemsByRewardID(1001, profession)) found.push_back(item->ID());
        return found;
    };
    // The items for everyone come first, and the piece for the profession follows. A Boss has no
    // such piece and gets the common two.
    EXPECT_THAT(ids(EUnitType::Tasoism), ElementsAre(101001, 101004, 201002));
    EXPECT_THAT(ids(EUnitType::Boss), ElementsAre(101001, 101004));
    EXPECT_THAT(CommonHelper::ItemsByRewardID(-1, EUnitType::Soldier), IsEmpty());
    // Exactly one line: the unknown id is reported, and the two lookups before it reported
    // nothing.
    EXPECT_THAT(log->lines, ElementsAre(HasSubstr("找不到相应的奖励表  ID = -1")));
    // An id without a row falls back to row 0.
    EXPECT_EQ(CommonHelper::GetItemImageBase(99), ItemImageBaseManager::instance().Get(0));
    EXPECT_EQ(CommonHelper::CardImageName(2) + CommonHelper::CardImageName(4), "art_yue");
}

// ---- Jumps to windows

TEST_F(Helpers, WindowsOpenByTheirNames) {
    // The list is static, so entries of an earlier run would still be in it.
    JumpTestWnd::sOpened.clear();
    ASSERT_TRUE(OpenWindow("JumpTestWnd", 3, -1));
    EXPECT_THAT(JumpTestWnd::sOpened, ElementsAre(std::pair(3, -1)));
    EXPECT_TRUE(Game::WindowsMgr().FindWindow<JumpTestWnd>()->IsVisible());
    EXPECT_FALSE(OpenWindow("NoSuchWnd", 3));
}

TEST_F(Helpers, JumpsAskWhetherTheWayIsOpen) {
    static bool locked = false;
    // The initialiser of a static runs once per process, so a repeated test needs this assignment.
    locked = false;
    const Answers lock(Features::IsLocked, [](ClientBuildingType type, int index) {
        gAsked.push_back(engine::Format("{0}.{1}", type, index));
        return locked;
    });
    const Answers fight(Features::ReqTransferFight,
                        [](int task) { gAsked.push_back("fight " + std::to_string(task)); });
    const Answers guild(Features::IsJoinGuild, [] { return false; });
    // Jumps from a freshly opened window and returns what happened, in a fixed order: the
    // questions asked, "stays" if the first window is still visible, "tip" if a prompt is. The
    // prompt is closed so that the next jump doesn't count it again.
    const auto jump = [](const std::vector<int32_t>& list) {
        gAsked.clear();
        auto* from = Game::WindowsMgr().ShowWindow<JumpTestWnd>(0, 0);
        JumpWndHelper::JumpWnd(list, from);
        if (from->IsVisible()) gAsked.push_back("stays");
        if (auto* tips = Game::WindowsMgr().FindWindowByName("PromptWnd"); tips && tips->IsVisible()) {
            gAsked.push_back("tip");
            tips->Close();
        }
        return gAsked;
    };
    EXPECT_THAT(jump({}), ElementsAre("stays"));
    // Without its second number, the task, 212 does nothing. With 7 behind it, the fight for task
    // 7 is requested and the window stays.
    EXPECT_THAT(jump({212}), ElementsAre("stays"));
    EXPECT_THAT(jump({212, 7}), ElementsAre("fight 7", "stays"));
    EXPECT_THAT(jump({104}), IsEmpty());
    EXPECT_THAT(jump({101}), ElementsAre("12.0"));
    EXPECT_THAT(jump({209}), ElementsAre("0.7", "tip")) << "the page's own tab is asked, which is not there yet";
    // The second number is the type that is asked about, and the index is the third number plus
    // one: {10, 4, 1} asks for 4.2.
    EXPECT_THAT(jump({10, 4, 1}), ElementsAre("4.2"));
    EXPECT_THAT(jump({10, 4, 2}), ElementsAre("4.3", "tip"));
    // When locked, the jump ends in a tip, and the first window is gone even so, since "stays" is
    // missing.
    locked = true;
    EXPECT_THAT(jump({107}), ElementsAre("15.0", "tip"));
}

}  // namespace

}  // namespace VurHotfixRunTime
