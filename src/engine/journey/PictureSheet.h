#pragma once
#include "standard.h"

struct SDL_Surface;

namespace engine {

// Puts small pictures of the screen side by side on a large one, to show how something moves.
class PictureSheet {
public:
    PictureSheet() = default;
    PictureSheet(const PictureSheet&) = delete;
    ~PictureSheet();

    // Adds a picture of the screen as it is now, if one can be taken.
    void Add();
    // Saves the large picture; returns false when there is nothing on it, or when the file cannot be written.
    bool Save(const std::string& path) const;

private:
    std::vector<SDL_Surface*> mPictures;
};

}  // namespace engine
