#pragma once
#include "framework/Game.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

// Runs the game layer without a server, to look at single windows: ./play --window AnnouncementWnd, and the test of all
// windows.
class WindowPreview {
public:
    // Starts the game layer. Call it once, before anything else of the game.
    static void Start();
    // Opens a window by its class's name or its template's, with its sample values; none when there is no such window.
    static WindowBase* Show(const std::string& name);
    // Runs frames until everything is loaded and stands still.
    static void Settle();
};

// Fills in what the game would have learned from the server. Each folder adds its own:
//
//   const SampleData sMails{[] { ReceiveCommand<L2C_MailList>([](auto& reply) { reply.Mail = ...; }); }};
struct SampleData {
    explicit SampleData(std::function<void()> fill);
};

void AddSampleWindow(const std::type_info& type, std::function<WindowBase*()> show);

// Runs a sample's next step when its window is shown: now, or after loading. Returns the window.
WindowBase* WhenShown(WindowBase* window, std::function<void(WindowBase&)> then);

// Shows a window that cannot do without some values. Takes the values for its InitData, or a function that shows it;
// for a page, the function returns the window around it.
//
//   static const SampleWindow<PromptWnd> sPrompt{"邮件已全部领取"};
//   static const SampleWindow<MessageBoxWnd> sBox{[] { MessageBoxWnd::ShowMsgBox(EStyle::All, "要离开队伍吗？"); }};
//   static const SampleWindow<FightSkillWnd> sSkills{[] { return OpenWindow("BuildingWnd", 3, 0); }};
template <class T>
struct SampleWindow {
    template <class... A>
    explicit SampleWindow(A... values) {
        AddSampleWindow(typeid(T), [values...]() -> WindowBase* {
            if constexpr (sizeof...(A) == 1 && (std::is_invocable_r_v<WindowBase*, A> && ...)) {
                return (values(), ...);
            } else if constexpr (sizeof...(A) == 1 && (std::is_invocable_v<A> && ...)) {
                (values(), ...);
                return Game::WindowsMgr().FindWindow<T>();
            } else {
                return Game::WindowsMgr().ShowWindow<T>(values...);
            }
        });
    }
};

}  // namespace VurHotfixRunTime
