#pragma once
#include "framework/ControllerBase.h"
#include "framework/Game.h"
#include "tables/Codes.h"

struct FunctionBase;

namespace VurHotfixRunTime {

namespace TaskEvent {
struct TaskDoneEvent;
}

// Tells which features are unlocked, by the player's level and his finished main tasks. index 0 is the whole feature,
// other numbers are its parts, as its window counts them. Features that the table does not name are unlocked.
class FunctionController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    bool GetFunctionOpen(ClientBuildingType type, int index = 0);
    bool GetFunctionOpen(int baseID);
    // Returns a text that says what unlocks the feature, or that it is unlocked.
    std::string GetFunctionOpenText(ClientBuildingType type, int index = 0);

    using Rows = std::vector<const FunctionBase*>;
    // Returns the features that are unlocked next, which the hub's button and its window announce.
    const Rows& GetNotice();
    const Rows& Notice() const { return mNotice; }  // what GetNotice returned last

private:
    void GetFunction();
    static bool IsOpen(const FunctionBase& row);
    void OnTaskDone(const TaskEvent::TaskDoneEvent& event);
    void TellNewlyOpen();
    Rows TakeNewlyOpen();

    std::map<std::pair<int, int>, const FunctionBase*> mFunctionBase;  // by feature and index
    std::map<int, Rows> mFunctionLvBase;                               // features to announce, by level
    Rows mLvCorrelation;                                               // locked features, announced once unlocked
    Rows mNotice;
    bool mIsRead = false;
    bool mEliminateState = false;  // whether the first GetNotice has removed unlocked features from mLvCorrelation
};

// Whether a feature is unlocked, for a page's tab: {.isShown = IsFunctionOpen<ClientBuildingType::Skill, 1>}.
template <ClientBuildingType Type, int Index = 0>
bool IsFunctionOpen() {
    return Game::Get<FunctionController>().GetFunctionOpen(Type, Index);
}

}  // namespace VurHotfixRunTime
