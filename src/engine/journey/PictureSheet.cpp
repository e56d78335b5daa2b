#include "engine/journey/PictureSheet.h"

#include <SDL.h>
#include <SDL_image.h>

#include "engine/system/Application.h"

namespace engine {

namespace {

constexpr int kColumns = 5, kWidth = 384, kGap = 2;

SDL_Surface* NewSurface(int width, int height) {
    return SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32);
}

SDL_Surface* Shrunk(SDL_Surface* picture, int width, int height) {
    SDL_Surface* small = NewSurface(width, height);
    if (picture && small) SDL_SoftStretchLinear(picture, nullptr, small, nullptr);
    SDL_FreeSurface(picture);
    return small;
}

}  // namespace

PictureSheet::~PictureSheet() {
    for (SDL_Surface* picture : mPictures) SDL_FreeSurface(picture);
}

void PictureSheet::Add() {
    SDL_Surface* whole = Application::Picture();
    if (!whole) return;
    SDL_Surface* picture = SDL_ConvertSurfaceFormat(whole, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(whole);
    // Shrinks the picture by halves, so that every pixel counts.
    while (picture && picture->w >= 2 * kWidth) picture = Shrunk(picture, picture->w / 2, picture->h / 2);
    if (picture) picture = Shrunk(picture, kWidth, std::max(kWidth * picture->h / picture->w, 1));
    if (picture) mPictures.push_back(picture);
}

bool PictureSheet::Save(const std::string& path) const {
    if (mPictures.empty()) return false;
    const int count = static_cast<int>(mPictures.size());
    const int width = kWidth + kGap, height = mPictures.front()->h + kGap;
    SDL_Surface* sheet = NewSurface(std::min(count, kColumns) * width, (count + kColumns - 1) / kColumns * height);
    if (!sheet) return false;
    for (int index = 0; index < count; ++index) {
        SDL_Rect place{index % kColumns * width, index / kColumns * height, 0, 0};
        SDL_SetSurfaceBlendMode(mPictures[static_cast<size_t>(index)], SDL_BLENDMODE_NONE);
        SDL_BlitSurface(mPictures[static_cast<size_t>(index)], nullptr, sheet, &place);
    }
    const bool saved = IMG_SavePNG(sheet, path.c_str()) == 0;
    SDL_FreeSurface(sheet);
    return saved;
}

}  // namespace engine
