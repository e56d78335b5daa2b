#pragma once
#include "battle/dungeon/objects/TeamDecisionWnd.h"

struct TopicBase;

namespace Msg {
struct L2C_NoticeTriggerMapObj;
}

namespace VurHotfixRunTime {

namespace PveBattleCtrlEvents {
struct SrvNoticeChooseResultEvent;
}

// Asks a question with up to three answers. Everybody may change his answer until the server ends the vote. Windows
// that ask outside of dungeon runs derive from this one and bring data of their own.
class PveChooseWnd : public TeamDecisionWnd {
public:
    const char* BundleName() const override { return "ThreeChoicesWnd"; }
    bool IsLoadAsync() const override { return false; }
    void InitData(std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> notice);

protected:
    virtual int GetTopicId() const;
    virtual int64_t GetTimeStamp() const;
    virtual bool CheckData() const { return mNotice != nullptr; }
    virtual int GetTranslateId(int index) const;
    virtual int GetDataCount() const;
    virtual const ::TopicBase* GetTopicBase() const;
    virtual void ResetData() { mNotice = nullptr; }
    virtual bool ReqOption(int index);  // sends the choice; returns false if the answer to an earlier one is still due
    virtual void InitRole();

    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;
    bool LetTryAgain() override { return CheckData() && SecondsUntil(GetTimeStamp()) > 0; }

private:
    bool CheckOptionIdx(int index) const { return CheckData() && index < GetDataCount(); }
    void OnOption(int index);
    void FrameOption(int index);
    void FrameCounted(int choice);
    void OnResult(const PveBattleCtrlEvents::SrvNoticeChooseResultEvent& event);

    std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> mNotice;
    std::vector<engine::Node*> mOptions;
    bool mIsCanChoose = true;
    std::optional<int> mNext;  // a choice made while the reply to an earlier one was due
};

}  // namespace VurHotfixRunTime
