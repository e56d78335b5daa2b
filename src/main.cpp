#include <filesystem>
#include <iostream>
#include <thread>

#include "engine/Asset.h"
#include "engine/FrameLoop.h"
#include "engine/Node.h"
#include "engine/Outside.h"
#include "engine/RealWait.h"
#include "engine/Scene.h"
#include "engine/journey/Journey.h"
#include "engine/system/Application.h"
#include "engine/system/Bundle.h"
#include "engine/system/Web.h"
#include "engine/ui/Canvas.h"
#include "framework/assets/ResourcesManager.h"
#include "framework/commands/Requests.h"
#include "framework/net/Pace.h"
#include "login/DeskHost.h"
#include "startup/GameApplication.h"
#include "startup/GameSetup.h"
#include "startup/log/LoggerBehavior.h"
#include "ui/framework/WindowPreview.h"

namespace {

struct Options {
    engine::Application::Options application;
    std::string templateName, window, picture, journey, pictures = ".", server;
    bool log = false, allSizes = false, pace = false;
    int stalls = 0;
};

constexpr const char* kUsage =
    "client [--headless] [--size SIZE] [--server HOST:PORT] [--log] [--journey FILE [--pictures FOLDER] [--pace]\n"
    "       [--stalls N]]\n"
    "       [--template NAME | --window NAME [--picture FILE]]\n"
    "  --size      desk, phone, tablet or WIDTHxHEIGHT; all: pictures of the first three\n"
    "  --server    plays against another machine than the setting names\n"
    "  --log       shows what the server tells for the log\n"
    "  --journey   plays the steps of a file and ends; its pictures go to the folder\n"
    "  --pace      the journey is the same each time: a practice server that has no other player keeps pace with it\n"
    "  --stalls    at every Nth click of the journey the line stands still, and its player presses again\n"
    "  --window    opens one window by its class's name, without a server\n"
    "  --template  shows one template of assets/ui/\n"
    "  --picture   saves a picture of it and ends\n";

// Reads the program's arguments; returns none when they are wrong.
std::optional<Options> Read(std::span<char*> arguments) {
    Options options;
    options.application.title = "雾港旅团";
    for (size_t index = 1; index < arguments.size(); ++index) {
        const std::string_view name = arguments[index];
        if (name == "--headless") {
            options.application.headless = true;
            continue;
        }
        if (name == "--pace") {
            options.pace = true;
            engine::Outside::Simulate();
            continue;
        }
        if (name == "--log") {
            options.log = true;
            continue;
        }
        if (index + 1 == arguments.size()) return std::nullopt;
        const char* value = arguments[++index];
        if (name == "--size") {
            options.allSizes = value == std::string_view("all");
            const auto size = engine::Application::ReadSize(options.allSizes ? "desk" : value);
            if (!size) return std::nullopt;
            std::tie(options.application.width, options.application.height) = *size;
        } else if (name == "--template") {
            options.templateName = value;
        } else if (name == "--window") {
            options.window = value;
        } else if (name == "--picture") {
            options.picture = value;
        } else if (name == "--journey") {
            options.journey = value;
        } else if (name == "--pictures") {
            options.pictures = value;
        } else if (name == "--server") {
            options.server = value;
        } else if (name == "--stalls") {
            options.stalls = std::atoi(value);
        } else {
            return std::nullopt;
        }
    }
    return options;
}

// Gives the practice server a journey's order; throws when it is refused.
void Control(const std::string& server, const std::string& what) {
    const auto request = engine::WebRequest::Get("http://" + server + "/control/" + what, 5);
    while (!request->Done()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    if (!request->Error().empty())  // the body of a refusal says why
        throw std::runtime_error(request->Body().empty() ? request->Error() : request->Body());
    // The server now sends the client what the order changed: frames keep to real time while it arrives.
    engine::RealWait::Expect(std::chrono::milliseconds(500));
}

// Plays the journey, or runs frames until the player ends the program.
bool Run(const Options& options) {
    if (!options.journey.empty()) {
        engine::Journey::Options journey{options.pictures, options.application.headless ? 0.0f : 1.0f, {}};
        if (!options.server.empty()) journey.server = [&](const std::string& what) { Control(options.server, what); };
        journey.stalls = options.server.empty() ? 0 : options.stalls;
        journey.asked = VurHotfixRunTime::Requests::Count;
        std::optional<VurHotfixRunTime::Pace> pace;
        if (options.pace) journey.pace = [&pace = pace.emplace(options.server)] { pace.Go(); };
        return engine::Journey::Play(options.journey, journey) == 0;
    }
    engine::Application::Run();
    return true;
}

// Shows one template on a canvas of its own; returns none when there is no such template.
engine::Node* ShowTemplate(const std::string& name) {
    auto& resources = VurHotfixRunTime::Game::ResourcesMgr();
    resources.LoadBundleByType(EABType::UI, name);
    const auto* view = resources.GetAssetByType<engine::TemplateAsset>(EABType::UI, name);
    if (!view) return nullptr;
    engine::Node* canvas = engine::Canvas::CreateScreen("Preview", engine::Layers::Number("UI"))->node();
    return view->Instantiate(canvas) ? canvas : nullptr;
}

// Shows one window on sample data, or one template. For all sizes, "mail-phone.png" and "mail-tablet.png" are saved
// beside "mail.png".
bool Show(const Options& options) {
    using VurHotfixRunTime::WindowPreview;
    WindowPreview::Start();
    VurHotfixRunTime::WindowBase* window = nullptr;
    engine::Node* view = nullptr;
    const auto show = [&] {
        if (options.templateName.empty())
            window = WindowPreview::Show(options.window);
        else
            view = ShowTemplate(options.templateName);
        return window || view;
    };
    bool done = show();
    if (!done) std::cerr << "there is no " << options.window << options.templateName << '\n';
    if (done && options.picture.empty()) done = Run(options);
    if (done && !options.picture.empty()) {
        WindowPreview::Settle();
        done = engine::Application::SavePicture(options.picture);
        for (const std::string size : {"phone", "tablet"}) {
            if (!done || !options.allSizes) break;
            if (window) window->Close();
            window ? window->Destroy() : view->Destroy();  // each size gets a new view, as on a device of that size
            engine::Journey::Resize(size);
            show();
            WindowPreview::Settle();
            std::filesystem::path file = options.picture;
            file.replace_filename(file.stem().string() + "-" + size + file.extension().string());
            done = engine::Application::SavePicture(file);
        }
    }
    VurHotfixFramework::GameModuleManager::Shutdown();
    return done;
}

// Starts the game itself and runs it.
bool Play(const Options& options) {
    engine::WebRequest::Prepare();
    GameSetup::UseServer(options.server);
    engine::Resources::Load<engine::TextAsset>("setting");  // unpacked now: later it could hold up a frame
    if (!options.server.empty()) VurHotfixRunTime::StartDeskHost(options.server);
    engine::Node::Create("GameApplication")->Add<GameApplication>();
    if (options.log) LoggerBehavior::Open();
    return Run(options);
}

}  // namespace

int main(int count, char** arguments) {
    const auto options = Read({arguments, static_cast<size_t>(count)});
    if (!options) {
        std::cerr << kUsage;
        return 2;
    }
    engine::Application::Start(options->application);
    bool done = true;
    if (!options->templateName.empty() || !options->window.empty())
        done = Show(*options);
    else
        done = Play(*options);
    engine::Application::End();
    return done ? 0 : 1;
}
