#pragma once
#include "framework/registry/Registry.h"

namespace ElementFramework {

// Counts the memory that scripts use outside the Lua state: values in variables and among an entity's data, and
// functions that wait to be called. All objects of this class together have a limit: the constructor throws when it is
// exceeded.
class Kept {
public:
    Kept() = default;
    explicit Kept(size_t size) {
        constexpr size_t kMost = 64 << 20;
        if (sAll + size > kMost) throw std::runtime_error("the scripts keep too much");
        sAll += mSize = size;
    }
    explicit Kept(const VurHotfixFramework::Value& value) : Kept(SizeOf(value)) {}
    Kept(Kept&& other) noexcept : mSize(std::exchange(other.mSize, 0)) {}
    Kept& operator=(Kept&& other) noexcept {
        std::swap(mSize, other.mSize);
        return *this;
    }
    ~Kept() { sAll -= mSize; }

private:
    static size_t SizeOf(const VurHotfixFramework::Value& value) {
        constexpr size_t kEach = 100;  // bytes for the value itself
        if (const auto* text = std::get_if<std::string>(&value)) return kEach + text->size();
        const auto* list = std::get_if<std::shared_ptr<const VurHotfixFramework::Values>>(&value);
        size_t size = kEach;
        if (list)
            for (const auto& entry : **list) size += SizeOf(entry);
        return size;
    }

    size_t mSize = 0;
    static inline size_t sAll = 0;
};

}  // namespace ElementFramework
