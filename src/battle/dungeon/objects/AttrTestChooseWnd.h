#pragma once
#include "battle/dungeon/objects/TeamDecisionWnd.h"

struct AttrTestChooseBase;
struct AttrTestChooseTextBase;

namespace Msg {
struct L2C_NoticeTriggerMapObj;
struct MapObjectData;
}  // namespace Msg

namespace VurHotfixRunTime {

namespace PveBattleCtrlEvents {
struct SrvNoticeAttrTestChooseResultEvent;
}

// Returns how likely the player's character passes a test, in percent: its own attribute against the difficulty.
float SuccessPercent(const AttrTestChooseBase& test);
uint32_t TestedAttribute(const AttrTestChooseBase& test);

// Asks on which attribute the team wants to be tested. The server picks one of the players' choices for the test.
class AttrTestChooseWnd final : public TeamDecisionWnd {
public:
    const char* BundleName() const override { return "TrialWnd"; }
    bool IsLoadAsync() const override { return false; }
    void InitData(std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> notice, std::shared_ptr<Msg::MapObjectData> object);
    void OnOption(int optionIdx);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    bool LetTryAgain() override;

private:
    void ShowOption(engine::Node* option, int index, int variant);
    void ChooseForHim();
    engine::Task<> ChooseFirst();
    const AttrTestChooseBase* TestOf(int index) const;
    const AttrTestChooseTextBase* TextOf(const AttrTestChooseBase& test, int variant) const;
    void OnChooseResult(const PveBattleCtrlEvents::SrvNoticeAttrTestChooseResultEvent& event);

    std::vector<engine::Node*> mOptions;
    std::vector<const AttrTestChooseTextBase*> mAttrTestChooseTextBases;  // texts of the options shown
    std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> mData;
    std::shared_ptr<Msg::MapObjectData> mObjectData;
    bool mIsCanChoose = true;
    engine::TaskScope mChoice;
};

}  // namespace VurHotfixRunTime
