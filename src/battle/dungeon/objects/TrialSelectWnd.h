#pragma once
#include "battle/dungeon/objects/TeamDecisionWnd.h"

struct AttrTestChooseTextBase;

namespace Msg {
struct L2C_NoticeAttrTestChooseResult;
struct MapObjectData;
enum class AttrTestType : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

namespace PveBattleCtrlEvents {
struct SrvNoticeAttrTestResultEvent;
}

// Shows a test of skill: where the player stops the pointer decides how well his character does. The stronger the
// character, the wider the good part of the bar.
class TrialSelectWnd final : public TeamDecisionWnd {
public:
    bool IsLoadAsync() const override { return false; }
    void InitData(std::shared_ptr<Msg::L2C_NoticeAttrTestChooseResult> notice,
                  std::shared_ptr<Msg::MapObjectData> object, const AttrTestChooseTextBase* text);
    void SettleResult();

    // Parts of the bar, from its left end: best up to crit, good up to success, then bad.
    struct Parts {
        float crit, success;
        Msg::AttrTestType At(float place) const;
    };
    static Parts PartsOf(float successPercent, int leastCritPercent);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    void ShowBar();
    void ShowPointer();
    void ShowResult(engine::Node* portrait, Msg::AttrTestType result);
    void OnResult(const PveBattleCtrlEvents::SrvNoticeAttrTestResultEvent& event);

    std::shared_ptr<Msg::L2C_NoticeAttrTestChooseResult> mData;
    std::shared_ptr<Msg::MapObjectData> mObjData;
    const AttrTestChooseTextBase* mAttrTestChooseTextBase = nullptr;
    Parts mParts{};
    Swing mSwing;
};

}  // namespace VurHotfixRunTime
