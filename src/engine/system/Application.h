#pragma once
#include "engine/Math.h"
#include "engine/Signal.h"

struct SDL_Surface;
union SDL_Event;

namespace engine {

// The program around the frame loop: its start and end, its window, its folders.
class Application {
public:
    struct Options {
        std::string productName = "client";  // names the folder of the player's data
        std::string title;                   // shown on the window
        int width = 1280, height = 720;
        bool headless = false;  // opens no window, and draws the same picture in memory
    };

    static void Start(const Options& options);
    // Runs frames at the target rate until Quit.
    static void Run();
    static void Quit();
    static bool Quitting();
    static Signal<>& OnQuit();
    static void End();

    // Fires for every event of the window, at the start of a frame, before any update.
    static Signal<const SDL_Event&>& Events();

    static void SetTargetFrameRate(int framesPerSecond);
    static void NeverSleep();
    // The running platform as web addresses name it: "Android", "IOS", "PC".
    static const std::string& Platform();
    static const std::string& ProductName();
    static bool NetworkReachable();

    // Folders: for the player's data, for the package's read-only files, and for files that may be lost.
    static const std::string& PersistentDataPath();
    static const std::string& StreamingAssetsPath();
    static const std::string& TemporaryCachePath();
    static void SetFolders(std::string persistent, std::string streaming, std::string temporary);
    // Returns the bytes of a file by its path, "file://" addresses included; none when it cannot be read.
    static std::optional<std::string> Fetch(const std::string& path);

    // Size of the drawing area in pixels.
    static Vec2 ScreenSize();
    static void SetScreenSize(int width, int height);
    // Reads a screen size: "desk", "phone" (a wide one), "tablet" or "WIDTHxHEIGHT"; returns none for other words.
    static std::optional<std::pair<int, int>> ReadSize(const std::string& text);
    // Returns the last drawn frame, to be freed by the caller; none if it cannot be read.
    static SDL_Surface* Picture();
    // Saves the last drawn frame as a PNG file; returns false when it cannot be written.
    static bool SavePicture(const std::string& path);
};

}  // namespace engine
