#include "ui/boxes/WaitingWnd.h"

#include "framework/registry/Registry.h"
#include "ui/boxes/NetTipsWnd.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WaitingWnd, WindowBase>();

void WaitingWnd::Update(float) {
    const auto* question = Game::WindowsMgr().FindWindow<NetTipsWnd>();
    SetActive("Look", !question || !question->IsVisible());  // the question itself darkens what lies below
    if (mCurtain.Step()) Close();
}

}  // namespace VurHotfixRunTime
