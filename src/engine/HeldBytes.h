#pragma once
#include "standard.h"

namespace engine {

// Bytes that stay as long as somebody has a copy of this, on whatever thread.
struct HeldBytes {
    std::string_view bytes;
    std::shared_ptr<const void> holder;

    HeldBytes() = default;
    HeldBytes(std::string_view bytes, std::shared_ptr<const void> holder) : bytes(bytes), holder(std::move(holder)) {}
    explicit HeldBytes(std::string own) : HeldBytes(std::make_shared<const std::string>(std::move(own))) {}
    // Of a large file that stays as it is: only those parts of it take memory that are looked at. None without it.
    static std::optional<HeldBytes> OfFile(const std::string& path);

private:
    explicit HeldBytes(const std::shared_ptr<const std::string>& own) : HeldBytes(*own, own) {}
};

}  // namespace engine
