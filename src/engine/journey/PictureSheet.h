#pragma once
#include "standard.h"

struct SDL_Surface;

namespace engine {

// Puts small pictures of the screen side by side on a large one: how something moves, seen at a glance.
class PictureSheet {
public:
    PictureSheet() = default;
    PictureSheet(const PictureSheet&) = delete;
    ~PictureSheet();

    // Adds what the screen shows now; nothing when no picture can be had.
    void Add();
    // Returns false without any picture, or when the file cannot be written.
    bool Save(const std::string& path) const;

private:
    std::vector<SDL_Surface*> mPictures;
};

}  // namespace engine
