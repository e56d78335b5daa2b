#pragma once
#include "framework/ControllerBase.h"
#include "framework/Game.h"
#include "tables/Codes.h"

struct FunctionBase;

namespace VurHotfixRunTime {

namespace TaskEvent {
struct TaskDoneEvent;
}

// Which features are open to the player: by level and by the main tasks behind him. Child 0 is the feature itself, the
// others are parts of it as its window numbers them. What the table does not name is open.
class FunctionController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    bool GetFunctionOpen(ClientBuildingType type, int index = 0);
    bool GetFunctionOpen(int baseID);
    // What it takes to open the feature, or that it is open.
    std::string GetFunctionOpenText(ClientBuildingType type, int index = 0);

    using Rows = std::vector<const FunctionBase*>;
    // What opens next, for the hub's button and the window behind it.
    const Rows& GetNotice();
    const Rows& Notice() const { return mNotice; }  // as last asked for

private:
    void GetFunction();
    static bool IsOpen(const FunctionBase& row);
    void OnTaskDone(const TaskEvent::TaskDoneEvent& event);
    void TellNewlyOpen();
    Rows TakeNewlyOpen();

    std::map<std::pair<int, int>, const FunctionBase*> mFunctionBase;  // by feature and child
    std::map<int, Rows> mFunctionLvBase;                               // worth announcing, by level
    Rows mLvCorrelation;                                               // closed so far; their opening is told once
    Rows mNotice;
    bool mIsRead = false;
    bool mEliminateState = false;  // those that opened before anybody looked were dropped
};

// What a page's tab asks: {.isShown = IsFunctionOpen<ClientBuildingType::Skill, 1>}.
template <ClientBuildingType Type, int Index = 0>
bool IsFunctionOpen() {
    return Game::Get<FunctionController>().GetFunctionOpen(Type, Index);
}

}  // namespace VurHotfixRunTime
