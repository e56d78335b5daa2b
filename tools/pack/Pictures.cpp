#include "Pictures.h"

#include <SDL_image.h>
#include <webp/encode.h>

#include <set>

namespace {

using File = engine::BundleFile::File;
using Json = nlohmann::json;

constexpr int kSheetSize = 1024;
constexpr int kLargest = 512;  // pixels; larger pictures are not put on a sheet
constexpr int kMargin = 2;     // pixels that repeat each picture's edge, so that its neighbours never shine through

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

// Returns the picture as WebP without loss: a third smaller than PNG, and read more than twice as fast.
File Encoded(const std::string& name, SDL_Surface* surface) {
    constexpr int kEffort = 3;  // effort 3 of 9: more takes much longer, and makes files only one percent smaller
    WebPConfig config;
    WebPPicture picture;
    WebPMemoryWriter writer;
    WebPMemoryWriterInit(&writer);
    if (!WebPConfigInit(&config) || !WebPConfigLosslessPreset(&config, kEffort) || !WebPPictureInit(&picture))
        throw std::runtime_error(name + ": another WebP library was built with");
    picture.use_argb = 1;
    picture.width = surface->w;
    picture.height = surface->h;
    picture.writer = WebPMemoryWrite;
    picture.custom_ptr = &writer;
    const bool written = WebPPictureImportRGBA(&picture, static_cast<uint8_t*>(surface->pixels), surface->pitch) &&
                         WebPEncode(&config, &picture);
    std::string bytes(reinterpret_cast<char*>(writer.mem), writer.size);
    WebPPictureFree(&picture);
    WebPMemoryWriterClear(&writer);
    if (!written) throw std::runtime_error(name + ": cannot write the picture");
    return {name + ".webp", std::move(bytes)};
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
        for (int far = kMargin; far >= 0; --far)  // repeats the picture's edge pixels around the picture
            for (int dy = -far; dy <= far; ++dy)
                for (int dx = -far; dx <= far; ++dx)
                    if (std::max(std::abs(dx), std::abs(dy)) == far) DrawShifted(picture, place, dx, dy);
    }

private:
    void DrawShifted(SDL_Surface* picture, const SDL_Rect& place, int dx, int dy) const {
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
        files.push_back(Encoded(name, cut.get()));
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
        if (!file.name.ends_with(".svg") && !file.name.ends_with(".png")) {
            kept.push_back(std::move(file));
            continue;
        }
        Surface surface = Read(file);
        const std::string name = engine::AssetName(file.name);
        if (surface->w <= kLargest && surface->h <= kLargest && !cut.contains(name))
            small.push_back({name, std::move(surface)});
        else
            kept.push_back(Encoded(name, surface.get()));
    }
    files = std::move(kept);
    if (small.size() == 1)
        files.push_back(Encoded(small[0].name, small[0].surface.get()));
    else
        MakeSheets(small, files, sprites);
}
