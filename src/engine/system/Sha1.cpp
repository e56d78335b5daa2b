#include "engine/system/Sha1.h"

#include <openssl/evp.h>

namespace engine {

std::string Sha1(std::string_view bytes) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
    unsigned int size = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest.data(), &size, EVP_sha1(), nullptr);
    std::string text;
    for (const unsigned char byte : std::span(digest.data(), size)) {
        constexpr std::string_view kDigits = "0123456789ABCDEF";
        text += {kDigits[byte >> 4], kDigits[byte & 15]};
    }
    return text;
}

}  // namespace engine
