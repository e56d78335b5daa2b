#pragma once
#include "login/roles/CreateRole_Wnd.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/widgets/UITypewriter.h"

namespace VurHotfixRunTime {

namespace CharacterDataCtrlEvents {
struct NotifyModifyCharacterDataEvent;
}

// The way into another life. A story tells that the time has come; then the player chooses: a lineage begins anew with
// any class, a break goes on with his own for a price. The first time there is only the lineage.
class lineageWnd final : public WindowBase {
public:
    lineageWnd() { SetWindowType(EWindowType::Tips); }
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override { mWriter.Update(deltaTime); }

private:
    void OnClick();
    void Tell();
    void Decide();
    void Confirm(bool isBreak);

    UITypewriter mWriter{0.05f};
    int mStep = 0;  // the line that is told
};

// A lineage or a break.
class SelectTipsWnd_lineage final : public WindowBase {
public:
    enum class TransferType { Lineage, Break };
    using Callback = std::function<void(TransferType)>;
    SelectTipsWnd_lineage() { SetWindowType(EWindowType::Tips); }
    void InitData(int costId, int costNum, Callback callback);

protected:
    void AfterInit() override;
    void AfterShow() override { mCost.Show(mCostID, mCostNum); }

private:
    void Choose(TransferType type);

    CostLine mCost;
    int mCostID = 0, mCostNum = 0;
    Callback mCallback;
};

// The page of the roles' window where the class of the next life is chosen.
class CreateRole_Reincarnation final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnModify(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event);
    void Select(size_t index);
    void OnReincarnation();

    std::vector<CreateRole_Wnd::CreateRole> mCreateRoles;
    int SelectID = 0;
};

}  // namespace VurHotfixRunTime
