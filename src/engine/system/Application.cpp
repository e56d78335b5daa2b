#include "engine/system/Application.h"

#include <SDL.h>
#include <SDL_image.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <pwd.h>
#include <unistd.h>

#include <filesystem>
#include <thread>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/draw/Font.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/UnseenRenderer.h"
#include "engine/system/Audio.h"
#include "engine/system/File.h"
#include "engine/system/Input.h"
#include "engine/system/Storage.h"
#include "engine/ui/DrawScene.h"
#include "engine/ui/Takers.h"

namespace engine {

namespace {

using Clock = std::chrono::steady_clock;

struct State {
    Application::Options options;
    SDL_Window* window = nullptr;
    std::unique_ptr<Renderer> renderer;
    UnseenRenderer unseen;
    Signal<const SDL_Event&> events;
    Signal<> quit;
    bool quitting = false, running = false;
    int frameRate = 60;
    std::string persistent, streaming, temporary;
};
State& Now() {
    static State& made = *new State;
    return made;
}

int Width() { return static_cast<int>(Screen::size.x); }
int Height() { return static_cast<int>(Screen::size.y); }
void SetSize(int width, int height) { Screen::size = {static_cast<float>(width), static_cast<float>(height)}; }

std::string Variable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

// Returns the user's home folder, also for a program that was started without environment variables.
std::string Home() {
    if (std::string home = Variable("HOME"); !home.empty()) return home;
    const passwd* user = getpwuid(getuid());
    return user && user->pw_dir ? user->pw_dir : ".";
}

// The game's folder, in the folder that the environment variable names or in the usual one below the user's home.
std::string UserFolder(const char* variable, const char* usual) {
    const std::string folder = Variable(variable);
    const std::string above = !folder.empty() ? folder : Home() + "/" + usual;
    return above + "/" + Now().options.productName;
}

void FindFolders() {
    if (Now().persistent.empty()) Now().persistent = UserFolder("XDG_DATA_HOME", ".local/share");
    if (Now().temporary.empty()) Now().temporary = UserFolder("XDG_CACHE_HOME", ".cache");
}

// Makes the heap give large blocks (pictures, sounds, files) back to the system as soon as they are freed. By itself
// the heap begins to keep blocks of that size: after a few scenes that is as much as the game itself holds.
void GiveLargeBlocksBack() {
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 128 << 10);
#endif
}

void MakeFolder(const std::string& folder) {
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (error) Log(LogLevel::Error, "cannot make the folder " + folder + ": " + error.message());
}

void OpenWindow() {
    uint32_t flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    if (Application::Platform() != "PC") flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;  // hides the phone's own bars
    Now().window = SDL_CreateWindow(Now().options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                    Width(), Height(), flags);
    if (!Now().window) Log(LogLevel::Warning, std::string("no window, drawing in memory: ") + SDL_GetError());
}

void PumpEvents() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT) Application::Quit();
        if (event.type == SDL_APP_WILLENTERBACKGROUND) Storage::Save();  // a phone may end a game in the background
        if (event.type == SDL_RENDER_DEVICE_RESET && Now().renderer) Now().renderer->Renew();
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED && Now().window) {
            int width = 0, height = 0;
            SDL_GetWindowSizeInPixels(Now().window, &width, &height);
            Application::SetScreenSize(width, height);
        }
        Now().events(event);
    }
}

// Draws the frame. Without a window only Picture draws for real. While the window is minimised the game runs on,
// neither seen nor heard.
void DrawFrame() {
    const bool isHidden = Now().window && SDL_GetWindowFlags(Now().window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
    AudioDevice::SetHeard(!isHidden);
    if (!Now().renderer || isHidden) return;
    Renderer& renderer = Now().window ? *Now().renderer : Now().unseen;
    DrawScene(renderer);
    renderer.Present();
}

}  // namespace

// ---- Start, frames and end

void Application::Start(const Options& options) {
    GiveLargeBlocksBack();
    Now().options = options;
    Now().quitting = false;
    SetSize(std::max(options.width, 1), std::max(options.height, 1));
    FindFolders();
    MakeFolder(Now().persistent);
    MakeFolder(Now().temporary);

    if (options.headless) SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");  // keeps the back button from ending the game
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");        // else a finger would press once more as a mouse
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");        // and a mouse as a finger
    if (SDL_Init(SDL_INIT_VIDEO | SDL_INIT_EVENTS) != 0)
        Log(LogLevel::Warning, std::string("no screen: ") + SDL_GetError());
    keyboardTakesBack = SDL_HasScreenKeyboardSupport();
    if (!options.headless) OpenWindow();
    int width = Width(), height = Height();
    if (Now().window) SDL_GetWindowSizeInPixels(Now().window, &width, &height);
    SetSize(width, height);
    Now().renderer = Renderer::Create(Now().window, width, height);
    if (!Now().running) {
        FrameLoop::Polling().Add(PumpEvents);
        FrameLoop::Drawing().Add(DrawFrame);
    }
    Now().running = true;
}

// Runs frames and sleeps for the rest of each one's time; with a window a bit less, as the screen's refresh ends the
// frame. Time that a long frame has lost is not made up for.
void Application::Run() {
    auto next = Clock::now(), before = next;
    while (!Now().quitting) {
        const auto now = Clock::now();
        FrameLoop::Step(std::chrono::duration<float>(now - before).count());
        before = now;
        const int64_t whole = 1'000'000'000 / Now().frameRate;
        next = std::max(next + std::chrono::nanoseconds(Now().window ? whole * 19 / 20 : whole), Clock::now());
        std::this_thread::sleep_until(next);
    }
}

void Application::Quit() { Now().quitting = true; }
bool Application::Quitting() { return Now().quitting; }
Signal<>& Application::OnQuit() { return Now().quit; }
Signal<const SDL_Event&>& Application::Events() { return Now().events; }

void Application::End() {
    Now().quit();
    Storage::Save();
    Scene::Clear();
    Font::Clear();  // comes before the renderer's end: the font's pages still use it
    Now().renderer = nullptr;
    if (Now().window) SDL_DestroyWindow(std::exchange(Now().window, nullptr));
    SDL_Quit();
}

void Application::SetTargetFrameRate(int framesPerSecond) { Now().frameRate = std::clamp(framesPerSecond, 1, 1000); }
void Application::NeverSleep() { SDL_DisableScreenSaver(); }

const std::string& Application::Platform() {
#if defined(__ANDROID__)
    static const std::string name = "Android";
#elif defined(__APPLE__)
    static const std::string name = "IOS";
#else
    static const std::string name = "PC";
#endif
    return name;
}

const std::string& Application::ProductName() { return Now().options.productName; }

// Whether any network interface runs; the loopback counts, as a local server can be reached there.
bool Application::NetworkReachable() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return true;
    bool reachable = false;
    for (const ifaddrs* one = all; one && !reachable; one = one->ifa_next)
        reachable = one->ifa_addr && (one->ifa_flags & IFF_UP) && (one->ifa_flags & IFF_RUNNING);
    freeifaddrs(all);
    return reachable;
}

// ---- Files

const std::string& Application::PersistentDataPath() { return Now().persistent; }
const std::string& Application::StreamingAssetsPath() {
    if (Now().streaming.empty()) {
        char* beside = SDL_GetBasePath();
        Now().streaming = std::string(beside ? beside : "./") + "StreamingAssets";
        SDL_free(beside);
    }
    return Now().streaming;
}
const std::string& Application::TemporaryCachePath() { return Now().temporary; }

void Application::SetFolders(std::string persistent, std::string streaming, std::string temporary) {
    Storage::Save();  // files being written in the background still go to the old folders
    Now().persistent = std::move(persistent);
    Now().streaming = std::move(streaming);
    Now().temporary = std::move(temporary);
}

std::optional<std::string> Application::Fetch(const std::string& path) {
    constexpr std::string_view kScheme = "file://";
    return ReadFile(path.starts_with(kScheme) ? path.substr(kScheme.size()) : path);
}

// ---- The screen

Vec2 Application::ScreenSize() { return Screen::size; }

void Application::SetScreenSize(int width, int height) {
    if (width <= 0 || height <= 0 || (width == Width() && height == Height())) return;
    SetSize(width, height);
    if (Now().renderer) Now().renderer->Resize(width, height);
}

std::optional<std::pair<int, int>> Application::ReadSize(const std::string& text) {
    if (text == "desk") return std::pair(1280, 720);
    if (text == "phone") return std::pair(2340, 1080);
    if (text == "tablet") return std::pair(1024, 768);
    int width = 0, height = 0, read = 0;
    const bool isSize = std::sscanf(text.c_str(), "%5dx%5d%n", &width, &height, &read) == 2 &&
                        static_cast<size_t>(read) == text.size() && width > 0 && height > 0;
    return isSize ? std::optional(std::pair(width, height)) : std::nullopt;
}

SDL_Surface* Application::Picture() {
    if (!Now().renderer) return nullptr;
    if (!Now().window) {
        DrawScene(*Now().renderer);
        DrawScene(Now().unseen);  // frees the pixels that only this picture needed
    }
    return Now().renderer->Picture();
}

bool Application::SavePicture(const std::string& path) {
    SDL_Surface* picture = Picture();
    if (!picture) return false;
    if (const auto folder = std::filesystem::path(path).parent_path(); !folder.empty()) MakeFolder(folder);
    const bool saved = IMG_SavePNG(picture, path.c_str()) == 0;
    SDL_FreeSurface(picture);
    return saved;
}

}  // namespace engine
