#include "Pictures.h"

#include <SDL_image.h>

#include <set>

namespace {

using File = engine::BundleFile::File;
using Json = nlohmann::json;

constexpr int kSheetSize = 1024;
constexpr int kLargest = 512;  // larger pictures stay by themselves
constexpr int kMargin = 2;     // repeats the edge, so that neighbours never shine through

struct Free {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, Free>;

Surface NewSurface(int width, int height) {
    return Surface(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32));
}

Surface Read(const File& file) {
    const Surface read(IMG_Load_RW(SDL_RWFromConstMem(file.bytes.data(), static_cast<int>(file.bytes.size())), 1));
    if (!read) throw std::runtime_error(file.name + ": " + IMG_GetError());
    return Surface(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0));
}

std::string ToPng(SDL_Surface* surface) {
    std::string bytes(static_cast<size_t>(surface->w) * static_cast<size_t>(surface->h) * 5 + 4096, '\0');
    SDL_RWops* target = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
    const bool written = IMG_SavePNG_RW(surface, target, 0) == 0;
    bytes.resize(static_cast<size_t>(SDL_RWtell(target)));
    SDL_RWclose(target);
    if (!written) throw std::runtime_error(std::string("cannot write a picture: ") + IMG_GetError());
    return bytes;
}

// Fills rows of the sheet from the top, the highest pictures first.
struct Sheet {
    Surface surface = NewSurface(kSheetSize, kSheetSize);
    int x = 0, y = 0, rowHeight = 0;

    std::optional<SDL_Rect> Place(int width, int height) {
        const int takenWidth = width + 2 * kMargin, takenHeight = height + 2 * kMargin;
        if (x + takenWidth > kSheetSize) {
            x = 0;
            y += std::exchange(rowHeight, 0);
        }
        if (y + takenHeight > kSheetSize) return std::nullopt;
        const SDL_Rect place{x + kMargin, y + kMargin, width, height};
        x += takenWidth;
        rowHeight = std::max(rowHeight, takenHeight);
        return place;
    }

    void Draw(SDL_Surface* picture, const SDL_Rect& place) const {
        SDL_SetSurfaceBlendMode(picture, SDL_BLENDMODE_NONE);
        for (int far = kMargin; far >= 0; --far)  // nearer copies cover all but the edges of farther ones
            for (int dy = -far; dy <= far; ++dy)
                for (int dx = -far; dx <= far; ++dx)
                    if (std::max(std::abs(dx), std::abs(dy)) == far) Shifted(picture, place, dx, dy);
    }

private:
    void Shifted(SDL_Surface* picture, const SDL_Rect& place, int dx, int dy) const {
        SDL_Rect target{place.x + dx, place.y + dy, place.w, place.h};
        SDL_BlitSurface(picture, nullptr, surface.get(), &target);
    }
};

struct Small {
    std::string name;
    Surface surface;
};

void MakeSheets(std::vector<Small>& pictures, std::vector<File>& files, Json& sprites) {
    std::stable_sort(pictures.begin(), pictures.end(),
                     [](const Small& one, const Small& other) { return one.surface->h > other.surface->h; });
    std::optional<Sheet> sheet;
    int number = 0;
    std::string name;
    const auto end = [&] {
        if (!sheet) return;
        const int used = sheet->y + sheet->rowHeight;
        const Surface cut = NewSurface(kSheetSize, used);
        SDL_SetSurfaceBlendMode(sheet->surface.get(), SDL_BLENDMODE_NONE);
        SDL_BlitSurface(sheet->surface.get(), nullptr, cut.get(), nullptr);
        files.push_back({name + ".png", ToPng(cut.get())});
    };
    for (const Small& picture : pictures) {
        auto place = sheet ? sheet->Place(picture.surface->w, picture.surface->h) : std::nullopt;
        if (!place) {
            end();
            sheet.emplace();
            name = "sheet" + std::to_string(++number);
            place = sheet->Place(picture.surface->w, picture.surface->h);
        }
        sheet->Draw(picture.surface.get(), *place);
        Json& about = sprites[picture.name];
        about["picture"] = name;
        about["area"] = {place->x, place->y, place->w, place->h};
    }
    end();
}

}  // namespace

void PreparePictures(std::vector<File>& files, Json& sprites) {
    // A picture that is cut into parts is a sheet already.
    std::set<std::string> cut;
    for (const auto& about : sprites)
        if (about.contains("picture")) cut.insert(about["picture"].get<std::string>());

    std::vector<Small> small;
    std::vector<File> kept;
    for (File& file : files) {
        const bool drawn = file.name.ends_with(".svg");
        if (!drawn && !file.name.ends_with(".png")) {
            kept.push_back(std::move(file));
            continue;
        }
        Surface surface = Read(file);
        const std::string name = engine::AssetName(file.name);
        if (surface->w <= kLargest && surface->h <= kLargest && !cut.contains(name))
            small.push_back({name, std::move(surface)});
        else
            kept.push_back({name + ".png", drawn ? ToPng(surface.get()) : std::move(file.bytes)});
    }
    files = std::move(kept);
    if (small.size() == 1)
        files.push_back({small[0].name + ".png", ToPng(small[0].surface.get())});
    else
        MakeSheets(small, files, sprites);
}
