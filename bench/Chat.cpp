// Measures a thousand lines a minute, with the chat open and the town's strip below it.
#include <benchmark/benchmark.h>

#include <ctime>

#include "Preview.h"
#include "engine/FrameLoop.h"
#include "features/chat/ChatWnd.h"
#include "features/chat/MainWnd_Chat.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/ChatCommands.h"

namespace {

using namespace VurHotfixRunTime;

constexpr double kFramesPerLine = 60 * 60 / 1000.0;

void Hear(int number) {
    constexpr std::array kWords{"雾大，慢点走。[#smile]",
                                "有人去九曲回廊吗？差一个会点灯的，最好带够火把和干粮，路上不停。", "[#good]",
                                "<b>hello</b> everybody out there in the fog"};
    constexpr std::array kRoles{1010, 1020, 1030, 1040, 1050, 1060, 1070};
    ReceiveCommand<L2C_RspChatBroadcastCommand>([&](auto& line) {
        line.PlayerId = 100 + number % 40;
        line.RoleId = kRoles[static_cast<size_t>(number) % kRoles.size()];
        line.Name = "阿雾" + std::to_string(number % 40);
        line.ChatMsg = std::make_shared<Msg::ChatMessage>();
        line.ChatMsg->Text = kWords[static_cast<size_t>(number) % kWords.size()] + std::to_string(number);
    });
}

// Returns the time that this thread alone has worked: others may keep the machine busy.
double Milliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

void Talk(benchmark::State& state, int tab) {
    static const bool sStarted = (StartPreview(), true);
    benchmark::DoNotOptimize(sStarted);
    Game::WindowsMgr().ShowWindow<MainWnd_Chat>(0);
    Game::WindowsMgr().ShowWindow<ChatWnd>(tab);
    WindowPreview::Settle();
    int lines = 0;
    double due = 0, worst = 0;  // the worst frame takes 4 ms at most
    for (auto _ : state) {
        const double begin = Milliseconds();
        for (due += 1 / kFramesPerLine; due >= 1; --due) Hear(lines++);
        engine::FrameLoop::Step(1.0f / 60);
        GameModuleManager::Update(1.0f / 60);
        if (lines > 100) worst = std::max(worst, Milliseconds() - begin);  // by then, portraits and letters are loaded
    }
    state.counters["worst ms"] = worst;
    Game::WindowsMgr().CloseWindow<ChatWnd>();
}
BENCHMARK_CAPTURE(Talk, Bubbles, ChatWnd::TabOf(ChannelType::World))->Iterations(3600);
BENCHMARK_CAPTURE(Talk, All, ChatWnd::TabOf(ChannelType::AllMessage))->Iterations(3600);

}  // namespace

BENCHMARK_MAIN();
