/*
 * Turns the command line into one of two jobs: packing changed bundles for development, or writing
 * a package or an update from products that are already packed. Run sorts the words into folders
 * and options, and their mix picks the job. Failures travel as exceptions to main, which prints
 * them and returns 1; an unsuitable mix prints the help and returns 2.
 */
#include <iostream>

#include "Products.h"
#include "Publish.h"

namespace {

constexpr const char* kHelp =
    "pack ASSETS... PRODUCTS\n"
    "    Packs what changed in the folders ASSETS, each laid out as assets/ is, for the client in development.\n"
    "pack --publish MAJOR.MINOR.REVISION [--platform NAME] [--setting FILE] PRODUCTS [--package FOLDER] [--update "
    "FOLDER]\n"
    "    Writes the packed products as the application carries them, and as an update for a web server.\n";

Release ReadVersion(const std::string& text) {
    int major = 0, minor = 0, revision = 0;
    char end;
    // The %c catches whatever follows the third number: "1.2.3" converts three values and passes,
    // while "1.2.3b" converts four and "1.2" only two, so both throw.
    if (std::sscanf(text.c_str(), "%d.%d.%d%c", &major, &minor, &revision, &end) != 3 || major < 0 || major > 255 ||
        minor < 0 || minor > 255 || revision < 0)
        throw std::runtime_error("not a version: " + text);
    return {static_cast<uint8_t>(major), static_cast<uint8_t>(minor), revision, "PC", {}};
}

int Run(const std::vector<std::string>& words) {
    std::map<std::string, std::string> options;
    std::vector<std::string> folders;
    for (auto word = words.begin(); word != words.end(); ++word) {
        if (!word->starts_with("--")) {
            folders.push_back(*word);
            continue;
        }
        const std::string name = word->substr(2);
        if (++word == words.end()) throw std::runtime_error("--" + name + " wants a value");
        options[name] = *word;
    }
    if (options.empty() && folders.size() > 1) {
        // The last folder takes the products; those before it keep their order, because an earlier
        // one wins over a later one.
        const std::vector<std::filesystem::path> assets(folders.begin(), folders.end() - 1);
        if (const size_t written = PackBundles(assets, folders.back())) std::cout << written << " bundles packed\n";
        return 0;
    }
    if (!options.contains("publish") || folders.size() != 1) {
        std::cerr << kHelp;
        return 2;
    }
    Release release = ReadVersion(options["publish"]);
    if (options.contains("platform")) release.platform = options["platform"];
    release.setting = options["setting"];
    if (options.contains("package")) WritePackage(folders[0], release, options["package"]);
    if (options.contains("update")) WriteUpdate(folders[0], release, options["update"]);
    return 0;
}

}  // namespace

int main(int count, char** words) {
    try {
        return Run({words + 1, words + count});
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
