#include <cstdio>

#include "practice/Server.h"
#include "startup/GameSetup.h"
#include "tables/TableLoader.h"

// practice [--port N] [--data FILE] [--update FOLDER]; the tables come from the client's products.
int main(int count, char** arguments) {
    practice::Options options;
    for (int index = 1; index + 1 < count; index += 2) {
        const std::string_view name = arguments[index];
        if (name == "--port") options.port = static_cast<uint16_t>(std::stoi(arguments[index + 1]));
        if (name == "--data") options.data = arguments[index + 1];
        if (name == "--update") options.update = arguments[index + 1];
    }
    setvbuf(stdout, nullptr, _IOLBF, 0);
    try {
        GameSetup::instance().IsPublish = false;  // the tables of the build
        TableLoader::LoadAll();
        practice::Server server(options);
        std::printf("practice server at %s:%d\n", options.address.c_str(), options.port);
        server.Run();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
