#include "ui/boxes/TestWnd.h"

#include "framework/Game.h"
#include "framework/registry/Registry.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TestWnd, WindowBase>();

void TestWnd::AfterInit() { Logger::Log("TestWnd.AfterInit"); }
void TestWnd::AfterShow() { Logger::Log("TestWnd.AfterShow"); }
void TestWnd::BeforeClose() { Logger::Log("TestWnd.BeforeClose"); }

}  // namespace VurHotfixRunTime
