#include "battle/dungeon/objects/AttrTestChooseWnd.h"

#include <random>

#include "battle/dungeon/objects/TrialSelectWnd.h"
#include "battle/fight/FightingController.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "engine/Outside.h"
#include "features/character/CharacterDataController.h"
#include "protocol/CreateRole.h"
#include "protocol/PVE.h"
#include "protocol/Units.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Characters.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<AttrTestChooseWnd, WindowBase>();

namespace {
constexpr const char* kAtlas = "DivinationAltas";
constexpr int kVariants = 3;  // variants of each question
}  // namespace

uint32_t TestedAttribute(const AttrTestChooseBase& test) {
    const auto character = Game::Get<CharacterDataController>().CharacterData();
    return character && character->UnitAttr ? CommonHelper::GetUnitAttri(*character->UnitAttr, test.mainType) : 1;
}

float SuccessPercent(const AttrTestChooseBase& test) {
    const int64_t hardship = int64_t{test.param} * 6000 / TestedAttribute(test);
    return std::max(static_cast<float>(20000 - hardship) * 0.01f, static_cast<float>(test.sucPer));
}

void AttrTestChooseWnd::InitData(std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> notice,
                                 std::shared_ptr<Msg::MapObjectData> object) {
    mData = std::move(notice);
    mObjectData = std::move(object);
}

void AttrTestChooseWnd::AfterInit() {
    mOptions.clear();
    TeamDecisionWnd::AfterInit();
    for (const auto& option : Find("OptionInfo")->Children()) {
        const int index = static_cast<int>(mOptions.size());
        mOptions.push_back(option.get());
        RegisterEventClick(option.get(), [this, index] {
            if (std::exchange(mIsCanChoose, false)) OnOption(index);
        });
    }
}

void AttrTestChooseWnd::AfterShow() {
    if (!mData || !mObjectData) return;
    TeamDecisionWnd::AfterShow();
    static std::minstd_rand sChance{engine::Outside::Seed()};
    const int variant = std::uniform_int_distribution(0, kVariants - 1)(sChance);
    mAttrTestChooseTextBases.clear();
    for (int index = 0; index < static_cast<int>(mOptions.size()); ++index)
        ShowOption(mOptions[static_cast<size_t>(index)], index, variant);
    if (!mAttrTestChooseTextBases.empty()) SetText("Question", mAttrTestChooseTextBases.back()->topic);
    ShowTeam({"Image"});
    mIsCanChoose = true;
    CountDown(SecondsUntil(mData->TimeStamp), [this] { ChooseForHim(); });
    if (Game::Get<FightingController>().Mode() == Msg::SetModeType::Hosting) mChoice.Run(ChooseFirst());
    Listen<PveBattleCtrlEvents::SrvNoticeAttrTestChooseResultEvent>(&AttrTestChooseWnd::OnChooseResult);
}

// Chooses the first option, unless the player has touched one.
void AttrTestChooseWnd::ChooseForHim() {
    if (std::exchange(mIsCanChoose, false)) OnOption(0);
}

bool AttrTestChooseWnd::LetTryAgain() {
    mIsCanChoose = mData && SecondsUntil(mData->TimeStamp) > 0;
    return mIsCanChoose;
}

// Chooses the first option after two seconds, for a player who lets the run play by itself.
engine::Task<> AttrTestChooseWnd::ChooseFirst() {
    constexpr float kTimeToSee = 2;
    co_await engine::Seconds(kTimeToSee);
    ChooseForHim();
}

const AttrTestChooseBase* AttrTestChooseWnd::TestOf(int index) const {
    const auto place = static_cast<size_t>(index);
    if (!mData || place >= mData->AttrTestChooseId.size()) return nullptr;
    const int id = mData->AttrTestChooseId[place];
    const auto* test = AttrTestChooseBaseManager::instance().Find(id);
    if (!test) Logger::LogErrorFormat("找不到属性测试ID AttrTestChooseBase ID -> {0}", id);
    return test;
}

const AttrTestChooseTextBase* AttrTestChooseWnd::TextOf(const AttrTestChooseBase& test, int variant) const {
    const int object = static_cast<int>(mObjectData->SceneObjectID);
    return AttrTestChooseTextBaseManager::instance().Find(variant * 10 + object + test.mainType * 1000);
}

void AttrTestChooseWnd::ShowOption(engine::Node* option, int index, int variant) {
    const auto* test = TestOf(index);
    const auto* text = test ? TextOf(*test, variant) : nullptr;
    SetActive(option, text != nullptr);
    if (test && !text)
        Logger::LogErrorFormat("题目找不到配置 AttrTestChooseTextBase  -> {0} Type -> {1} 编号:{2}",
                               mObjectData->SceneObjectID, test->mainType, variant);
    if (!text) return;
    mAttrTestChooseTextBases.push_back(text);
    const int percent = static_cast<int>(SuccessPercent(*test));
    SetActive("Select", false, option);
    SetText("OptionText", text->option, option);
    SetText("ProbabilityText", CommonHelper::GetIdiom(percent), option);
    SetPicture("Probability", kAtlas, CommonHelper::GetIdiomIcon(percent), option);
    SetPicture("Effect_Icon", kAtlas, test->attrIcon, option);
}

void AttrTestChooseWnd::OnOption(int optionIdx) {
    const auto* test = TestOf(optionIdx);
    if (!test) return;
    Game::Get<PveBattleController>().ReqClearupMapObj(mData->MapObjectID,
                                                      [&](auto& request) { request.AttrChooseIdx = optionIdx; });
    for (engine::Node* option : mOptions)
        SetActive("Select", option == mOptions[static_cast<size_t>(optionIdx)], option);
    if (engine::Node* own = OwnPortrait()) {
        SetActive("Image", true, own);
        SetPicture("Image", kAtlas, test->attrIcon, own);
    }
}

void AttrTestChooseWnd::OnChooseResult(const PveBattleCtrlEvents::SrvNoticeAttrTestChooseResultEvent& event) {
    const auto* test = AttrTestChooseBaseManager::instance().Find(event.Data->AttrChooseId);
    const AttrTestChooseTextBase* text = nullptr;
    if (test) {
        const auto shown =
            std::ranges::find(mAttrTestChooseTextBases, test->mainType, &AttrTestChooseTextBase::mainType);
        text = shown != mAttrTestChooseTextBases.end() ? *shown : TextOf(*test, 0);
    }
    if (!text) Logger::LogError("没有的选项类型");
    Game::WindowsMgr().ShowWindow<TrialSelectWnd>(event.Data, mObjectData, text);
    Close();
}

void AttrTestChooseWnd::BeforeClose() {
    TeamDecisionWnd::BeforeClose();
    mChoice.Clear();
    mData = nullptr;
    mObjectData = nullptr;
    mAttrTestChooseTextBases.clear();
}

}  // namespace VurHotfixRunTime
