#pragma once
#include "framework/Game.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

// The game layer without a server, to look at single windows: ./play --window MailWnd, and the test of all windows.
class WindowPreview {
public:
    // Once, before anything else of the game.
    static void Start();
    // Opens a window by its class's name, with its sample values; none when there is no such window.
    static WindowBase* Show(const std::string& name);
    // Frames until everything is loaded and stands still.
    static void Settle();
};

// What the game would have learned from the server by then. Rooms add theirs:
//
//   static const SampleData sMails{[] { Game::Get<MailController>().OnMailList(...); }};
struct SampleData {
    explicit SampleData(std::function<void()> fill);
};

void AddSampleWindow(const std::type_info& type, std::function<WindowBase*()> show);

// The values that a window is shown with, when it cannot do without:
//
//   static const SampleWindow<MessageBoxWnd> sSample{"确定要离开吗？"};
template <class T>
struct SampleWindow {
    template <class... A>
    explicit SampleWindow(A... values) {
        AddSampleWindow(typeid(T), [values...] { return Game::WindowsMgr().ShowWindow<T>(values...); });
    }
};

}  // namespace VurHotfixRunTime
