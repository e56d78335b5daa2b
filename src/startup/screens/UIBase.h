#pragma once
#include "engine/Node.h"
#include "engine/ui/Pointer.h"

namespace VurBaseFramework {

// A screen that shows before the game layer starts. It is made at its first show, from a layout in the application.
class UIBase {
public:
    virtual ~UIBase() = default;
    void SetParentNode(engine::Node* parent) { mParentNodeTrans = parent; }
    void Show();
    void Close();
    bool IsShowed() const { return mIsShowed; }
    virtual void Update(float deltaTime) {}

protected:
    virtual std::string ResName() const = 0;
    virtual void AfterInit() = 0;
    virtual void AfterShow() = 0;
    virtual void BeforeClose() = 0;

    // Returns the screen's outermost node; none while the layout is missing.
    engine::Node* RootGo() const { return mRootGo; }
    static void RegisterEventClick(engine::Node* node, engine::PointerReceiver::Handlers::Handler click);

private:
    void Init();

    engine::Ref<engine::Node> mParentNodeTrans, mRootGo;
    bool mIsInit = false, mIsShowed = false;
};

}  // namespace VurBaseFramework
