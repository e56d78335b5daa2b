/*
 * Command-line wrapper that packs a folder of JSON tables.
 */
#include <cstdio>

#include "tools/tables/TablePacker.h"

int main(int count, char** arguments) {
    // Counts the program name too, so two folders make three.
    if (count != 3) {
        std::fputs("pack_tables IN_FOLDER OUT_FOLDER\n", stderr);
        return 2;
    }
    const auto errors = TablePacker::PackFolder(arguments[1], arguments[2]);
    for (const std::string& error : errors) std::fprintf(stderr, "%s\n", error.c_str());
    // A single failed table already gives 1.
    return errors.empty() ? 0 : 1;
}
