#pragma once
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/FrameLoop.h"
#include "engine/Lower.h"
#include "engine/RealWait.h"
#include "engine/RectTransform.h"
#include "engine/system/Application.h"
#include "engine/system/BundleFile.h"
#include "engine/system/File.h"
#include "engine/system/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "framework/assets/ResourcesManager.h"
#include "framework/registry/TypeName.h"
#include "startup/GameSetup.h"
#include "startup/bundles/PathHelper.h"
#include "startup/log/Logger.h"
#include "support/GameFixture.h"
#include "support/TestFolder.h"
#include "tables/TableLoader.h"
#include "ui/framework/WindowsManager.h"

// A screen of 1280 x 720 with the windows' root, bundles written by the test, a finger, and the log's complaints.
//
//   Template("NoteWnd", R"(<Node> <Text name="Title"/> </Node>)");
//   Game::WindowsMgr().ShowWindow<NoteWnd>();
//   ASSERT_TRUE(Until([] { return ...; }));
class WindowFixture : public GameFixture {
protected:
    void SetUp() override {
        engine::Application::SetScreenSize(1280, 720);
        engine::Application::SetFolders(folder / "data", folder / "StreamingAssets", folder / "cache");
        std::filesystem::create_directories(folder / "products/RunTimeResources");
        GameSetup::instance().IsPublish = false;
        VurBaseFramework::PathHelper::Initalize();
        GameFixture::SetUp();
        screen = engine::Canvas::CreateScreen("Screen", engine::Layers::Number("UI"))->node();
        VurHotfixRunTime::Game::WindowsMgr().SetWindowsRoot(screen);
        Logger::AddLogger(log);
    }
    void TearDown() override {
        Until([] { return !engine::RealWait::Any(); });  // work in the background would complain in the next test's log
        engine::Input::Release();
        Logger::RemoveLogger(log);
        GameFixture::TearDown();
        VurBaseFramework::ResourcesManager::Instance().Shutdown();
        GameSetup::instance() = {};
    }

    void Bundle(EABType type, const std::string& name, const std::string& file, const std::string& bytes) const {
        const std::string bundle = engine::Lower(VurHotfixFramework::ResourcesManager::GetBundleNameByType(type, name));
        engine::WriteFile(folder / ("products/RunTimeResources/PC/StreamingAssets/" + bundle),
                          engine::BundleFile{bundle, false, {}, {{file, bytes}}}.Pack());
    }
    void Template(const std::string& name, const std::string& xml) const {
        Bundle(EABType::UI, name, name + ".xml", xml);
    }
    void Picture(EABType type, const std::string& name) const {
        constexpr std::string_view dot =  // a PNG file of one white pixel
            "89504e470d0a1a0a0000000d49484452000000010000000108060000001f15c4890000000b494441"
            "54789c63f80f040009fb03fdfb5e6b2b0000000049454e44ae426082";
        std::string bytes;
        for (size_t at = 0; at < dot.size(); at += 2)
            bytes += static_cast<char>(std::stoi(std::string(dot.substr(at, 2)), nullptr, 16));
        Bundle(type, name, name + ".png", bytes);
    }
    static int Loads(EABType type, const std::string& name) {
        return VurBaseFramework::ResourcesManager::Instance().RefCount(
            VurHotfixFramework::ResourcesManager::GetBundleNameByType(type, name));
    }

    // Runs most of a second: windows that have just opened or closed come to rest.
    static void ComeToRest() {
        for (int frame = 0; frame < 8; ++frame) Frame(0.1f);
    }
    // Shows a window, and waits until it is open and has grown to its full size. Throws when it does not open.
    template <class Window, class... A>
    static Window* Open(A&&... values) {
        auto* window = VurHotfixRunTime::Game::WindowsMgr().ShowWindow<Window>(std::forward<A>(values)...);
        if (!Until([&] { return window->IsVisible() && !window->IsLoading(); }))
            throw std::runtime_error(VurHotfixFramework::FullName(typeid(Window)) + " does not open");
        ComeToRest();
        return window;
    }
    // Returns what a text shows: the window's first text of this name, or the one below a node.
    static std::string TextOf(const VurHotfixRunTime::WindowBase* window, std::string_view name) {
        return TextOf(window->gameObject(), name);
    }
    static std::string TextOf(engine::Node* below, std::string_view name) {
        engine::Node* node = below ? below->Find(name) : nullptr;
        const auto* text = node ? node->Get<engine::Text>() : nullptr;
        return text ? text->Value() : "no text " + std::string(name);
    }
    // Returns a node's middle, in pixels of the screen.
    static engine::Vec2 Middle(engine::Node* node) {
        if (!node) throw std::runtime_error("the node to press is missing");
        const auto corners = node->Rect()->WorldCorners();
        return engine::Canvas::WorldToScreen((corners[0] + corners[2]) * 0.5f, node->Layer());
    }
    // Presses the middle of a node.
    static void Press(engine::Node* node) {
        Frame();  // the layouts settle first
        engine::Input::Press(Middle(node));
        Frame();
    }
    static void Drag(engine::Node* from, engine::Node* to) {
        const engine::Vec2 start = Middle(from), way = Middle(to) - start;
        Press(from);
        for (const float part : {0.25f, 0.5f, 0.75f, 1.0f}) {
            engine::Input::Move(start + way * part);
            Frame();
        }
        engine::Input::Release();
        Frame();
    }
    static void Click(engine::Node* node) {
        Press(node);
        engine::Input::Release();
        Frame();
    }

    // LoadTables loads the game's sample tables. UseTemplate takes a window's template as packed, without its pictures.
    void LoadTables() const {
        std::filesystem::create_directory_symlink(Products() / "table", folder / "products/RunTimeResources/table");
        TableLoader::LoadAll();
    }
    void UseTemplate(const std::string& name) const {
        const std::string place = "PC/StreamingAssets/assets/bundles/ui";
        std::filesystem::create_directories(folder / ("products/RunTimeResources/" + place));
        std::filesystem::copy(Products() / place / (engine::Lower(name) + ".ab"),
                              folder / ("products/RunTimeResources/" + place));
    }
    static std::filesystem::path Products() {
        return std::filesystem::canonical("/proc/self/exe").parent_path() / "products/RunTimeResources";
    }

    // Loads the game's own windows, pictures and tables. After this call, tests cannot write bundles.
    void LoadProducts() const {
        std::filesystem::remove_all(folder / "products/RunTimeResources/PC");
        std::filesystem::create_directory_symlink(Products() / "PC", folder / "products/RunTimeResources/PC");
        VurHotfixRunTime::Game::ResourcesMgr().LoadManifest();
        LoadTables();
    }

    // Returns a new node made from one of the game's templates, such as a camera or a stage.
    static engine::Node* Copy(const std::string& name) {
        auto& resources = VurHotfixRunTime::Game::ResourcesMgr();
        resources.LoadBundleByType(EABType::Misc, name);
        return resources.GetAssetByType<engine::TemplateAsset>(EABType::Misc, name)->Instantiate();
    }

    // Keeps the log's warnings and errors. The network's thread logs, too.
    struct Complaints final : IBaseLogger {
        void Log(const std::string&) override {}
        void LogWarning(const std::string& line) override { LogError(line); }
        void LogError(const std::string& line) override {
            const std::lock_guard guard(lock);
            lines.push_back(line);
        }
        std::mutex lock;
        std::vector<std::string> lines;
    };
    std::shared_ptr<Complaints> log = std::make_shared<Complaints>();
    engine::Node* screen = nullptr;
    TestFolder folder;
};
