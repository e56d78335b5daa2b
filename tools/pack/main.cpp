#include <iostream>

#include "Products.h"

int main(int count, char** words) {
    const std::vector<std::string> arguments(words + 1, words + count);
    if (arguments.size() != 2) {
        std::cerr << "pack ASSETS PRODUCTS    packs what changed in the folder ASSETS for the client in development\n";
        return 2;
    }
    try {
        const size_t written = PackBundles(arguments[0], arguments[1]);
        if (written) std::cout << written << " bundles packed\n";
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
