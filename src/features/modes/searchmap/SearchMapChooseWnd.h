#pragma once
#include "battle/dungeon/objects/PveChooseWnd.h"

namespace Msg {
struct L2C_SearchMapTouch;
}

namespace VurHotfixRunTime {

struct SearchMapTouchOptionEvent;

// A riddle on the search map: the player answers alone.
class SearchMapChooseWnd final : public PveChooseWnd {
public:
    void InitData(std::shared_ptr<Msg::L2C_SearchMapTouch> a, const std::string& id);  // id: a row of AreaTopicBase

protected:
    int GetTopicId() const override { return mTopicId; }
    int64_t GetTimeStamp() const override;
    bool CheckData() const override { return mData != nullptr; }
    int GetTranslateId(int index) const override;
    int GetDataCount() const override;
    const ::TopicBase* GetTopicBase() const override;
    void ResetData() override { mData = nullptr; }
    bool ReqOption(int index) override;
    void InitRole() override { SetActive("TeamInfo", false); }

    void AfterShow() override;

private:
    void OnAnswered(const SearchMapTouchOptionEvent& event);

    std::shared_ptr<Msg::L2C_SearchMapTouch> mData;
    int mTopicId = 0;
};

}  // namespace VurHotfixRunTime
