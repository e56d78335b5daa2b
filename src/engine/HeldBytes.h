#pragma once
#include "standard.h"

namespace engine {

// Bytes that stay in memory as long as a copy of this object exists, on whatever thread.
struct HeldBytes {
    std::string_view bytes;
    std::shared_ptr<const void> holder;

    HeldBytes() = default;
    HeldBytes(std::string_view bytes, std::shared_ptr<const void> holder) : bytes(bytes), holder(std::move(holder)) {}
    explicit HeldBytes(std::string own) : HeldBytes(std::make_shared<const std::string>(std::move(own))) {}
    // Maps a large file that nobody changes: only what is read takes memory. Returns none if it is missing or empty.
    static std::optional<HeldBytes> OfFile(const std::string& path);

private:
    explicit HeldBytes(const std::shared_ptr<const std::string>& own) : HeldBytes(*own, own) {}
};

}  // namespace engine
