#include "engine/system/Secret.h"

#include <sodium.h>

#include <filesystem>

#include "engine/Log.h"
#include "engine/system/Application.h"
#include "engine/system/File.h"
#include "engine/system/FileLock.h"

namespace engine {

namespace {

constexpr std::string_view kMark = "sealed:";
constexpr int kLetters = sodium_base64_VARIANT_ORIGINAL;
using Key = std::array<unsigned char, crypto_secretbox_KEYBYTES>;

std::string KeyFile() { return Application::PersistentDataPath() + "/installation.key"; }

std::optional<Key> ReadKey() {
    const auto bytes = ReadFile(KeyFile());
    Key key;
    if (!bytes || bytes->size() != key.size()) return std::nullopt;
    std::copy(bytes->begin(), bytes->end(), key.begin());
    return key;
}

// Reads the key; makes one where there is none yet.
Key TakeKey() {
    if (const auto key = ReadKey()) return *key;
    const FileLock lock(KeyFile());
    if (const auto key = ReadKey()) return *key;  // another client made the key while this one waited
    Key key;
    std::error_code none;
    if (std::filesystem::file_size(KeyFile(), none) == key.size())  // keeps an unreadable key: older texts need it
        throw std::runtime_error("the key of this installation cannot be read: " + KeyFile());
    randombytes_buf(key.data(), key.size());
    WriteFile(KeyFile(), {reinterpret_cast<const char*>(key.data()), key.size()});  // only the player may read it
    return key;
}

void Start() {
    if (sodium_init() < 0) throw std::runtime_error("no randomness for secrets");
}

}  // namespace

void Secret::Prepare() {
    Start();
    TakeKey();
}

std::string Secret::Seal(std::string_view text) {
    Start();
    const Key key = TakeKey();
    std::vector<unsigned char> box(crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES + text.size());
    randombytes_buf(box.data(), crypto_secretbox_NONCEBYTES);
    crypto_secretbox_easy(box.data() + crypto_secretbox_NONCEBYTES, reinterpret_cast<const unsigned char*>(text.data()),
                          text.size(), box.data(), key.data());
    std::string letters(sodium_base64_encoded_len(box.size(), kLetters), '\0');
    sodium_bin2base64(letters.data(), letters.size(), box.data(), box.size(), kLetters);
    letters.pop_back();  // removes the closing zero byte
    return std::string(kMark) + letters;
}

std::string Secret::Open(std::string_view sealed) {
    if (!sealed.starts_with(kMark)) return std::string(sealed);
    sealed.remove_prefix(kMark.size());
    Start();
    const auto key = ReadKey();
    std::vector<unsigned char> box(sealed.size());
    size_t size = 0;
    const bool isRead =
        sodium_base642bin(box.data(), box.size(), sealed.data(), sealed.size(), nullptr, &size, nullptr, kLetters) == 0;
    constexpr size_t kAround = crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES;
    if (key && isRead && size >= kAround) {
        std::string text(size - kAround, '\0');
        if (crypto_secretbox_open_easy(reinterpret_cast<unsigned char*>(text.data()),
                                       box.data() + crypto_secretbox_NONCEBYTES, size - crypto_secretbox_NONCEBYTES,
                                       box.data(), key->data()) == 0)
            return text;
    }
    Log(LogLevel::Error, "a secret of another installation, or a damaged one, is left out");
    return {};
}

}  // namespace engine
