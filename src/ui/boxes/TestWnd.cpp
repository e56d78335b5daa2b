#include "ui/boxes/TestWnd.h"

#include "framework/Game.h"
#include "framework/Registry.h"
#include "startup/Logger.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TestWnd, WindowBase>();

void TestWnd::AfterInit() { Logger::Log("TestWnd.AfterInit"); }
void TestWnd::AfterShow() { Logger::Log("TestWnd.AfterShow"); }
void TestWnd::BeforeClose() { Logger::Log("TestWnd.BeforeClose"); }

}  // namespace VurHotfixRunTime
