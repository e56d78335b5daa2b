#include <charconv>
#include <cstdio>
#include <ctime>

#include "practice/Clock.h"
#include "practice/Server.h"
#include "startup/GameSetup.h"
#include "tables/TableLoader.h"

namespace {

// Sets the clock to a time as players' clocks show it; false when the text is no time. Journeys begin on a plain
// "morning", whenever they are played: in the middle of a week and of a month.
bool SetClock(std::string text) {
    if (text == "morning") text = "2027-03-10 09:00";
    std::tm time{};
    const char* end = strptime(text.c_str(), "%Y-%m-%d %H:%M", &time);
    if (!end || *end) return false;
    practice::Ahead += int64_t{timegm(&time)} * 1000 - practice::Now();
    return true;
}

// Reads the options; no value: an argument is wrong.
std::optional<practice::Options> Read(std::span<char*> arguments) {
    practice::Options options;
    for (size_t index = 1; index < arguments.size(); index += 2) {
        const std::string_view name = arguments[index];
        const std::string_view value = index + 1 < arguments.size() ? arguments[index + 1] : "";
        if (name == "--port") {
            const auto [end, error] = std::from_chars(value.begin(), value.end(), options.port);
            if (error != std::errc() || end != value.end()) return std::nullopt;
        } else if (name == "--data" && !value.empty()) {
            options.data = value;
        } else if (name == "--update" && !value.empty()) {
            options.update = value;
        } else if (name == "--whims") {
            options.whims = value;
        } else if (name == "--seed" && !value.empty()) {
            practice::Seed(static_cast<unsigned>(std::strtoul(std::string(value).c_str(), nullptr, 10)));
        } else if (name == "--clock" && SetClock(std::string(value))) {
            options.isClockSet = true;
        } else {
            return std::nullopt;
        }
    }
    return options;
}

}  // namespace

// Runs the server. Its first line of output is its address; all that happens goes to the error output.
int main(int count, char** arguments) {
    const auto options = Read({arguments, static_cast<size_t>(count)});
    if (!options) {
        std::fputs(
            "practice [--port N] [--data FILE] [--update FOLDER] [--clock morning] [--seed N] [--whims WHIM+WHIM]\n",
            stderr);
        return 2;
    }
    try {
        GameSetup::instance().IsPublish = false;  // makes LoadAll read the tables in the build folder
        TableLoader::LoadAll();
        practice::Server server(*options);
        std::printf("%s:%d\n", server.Address().c_str(), server.WebPort());
        std::fflush(stdout);
        server.Run();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
