#pragma once
#include "engine/HeldBytes.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Task.h"

struct SDL_Rect;
struct SDL_Surface;
struct SDL_Texture;
struct Mix_Chunk;

namespace engine {

class Node;

// A picture, text, template or sound of a bundle. Bundles own their assets; everyone else keeps a Ref.
class Asset : public Object {
public:
    explicit Asset(std::string name) : mName(std::move(name)) {}
    const std::string& Name() const { return mName; }

private:
    std::string mName;
};

// Finds assets by the names that templates and lists give them.
class AssetFinder {
public:
    using Fits = bool (*)(Asset*);
    using Search = std::function<Asset*(const std::string& name, Fits fits)>;
    AssetFinder() = default;
    explicit AssetFinder(Search search) : mSearch(std::move(search)) {}

    template <class T>
    static bool Is(Asset* asset) {
        return dynamic_cast<T*>(asset) != nullptr;
    }
    // Returns the asset of class T with this name, or none.
    template <class T>
    T* Find(const std::string& name) const {
        return mSearch ? static_cast<T*>(mSearch(name, Is<T>)) : nullptr;
    }

private:
    Search mSearch;
};

struct FreeSurface {
    void operator()(SDL_Surface* surface) const;
};
using SurfaceHandle = std::unique_ptr<SDL_Surface, FreeSurface>;

// A picture of 32 bits a pixel, colours multiplied by their alpha. Pixels that can be made again stay in memory only
// while somebody needs them: the graphics card keeps its own copy.
class Texture final : public Asset {
public:
    Texture(std::string name, SDL_Surface* surface);  // takes ownership of the surface
    // Reads a picture file; returns none when the bytes are no picture.
    static std::unique_ptr<Texture> Read(std::string name, HeldBytes file);
    // Makes a transparent picture, whose rows take memory only when first drawn on.
    static std::unique_ptr<Texture> Blank(std::string name, int width, int height);

    int Width() const { return mWidth; }
    int Height() const { return mHeight; }
    SDL_Surface* Surface();                    // decodes the picture when it is not in memory
    void FreePixels();                         // frees the pixels if Surface can make them again
    void MarkChanged(int firstRow, int rows);  // tells that these rows have new pixels; row 0 is the top

    // Grey returns this picture without colours, Half the picture at half its size; each is made when first asked for.
    Texture* Grey();
    Texture* Half();

    // ---- For renderers that keep a copy of the pixels on a graphics card
    // Whether the copy is on this graphics card. A newly set copy still lacks all pixels.
    bool HasCopy(int card) const { return mCopyOf == card; }
    void SetCopy(std::shared_ptr<SDL_Texture> copy, int card);
    SDL_Texture* CardCopy() const { return mCopy.get(); }
    // Whether the pixels that the copy lacks are in memory. If not, they are made in the background; until then another
    // picture, StandIn, may be drawn instead.
    bool MakeReady();
    Texture* StandIn() const { return mStandIn; }
    // Passes the rows that the copy lacks to `take`, in parts if they are many. Returns whether the copy is now whole.
    using Take = std::function<void(const SDL_Rect& rows, const void* pixels, int pitch)>;
    bool RenewCopy(const Take& take);
    static void BeginPicture();
    // Whether the last frame was drawn without some pictures that are still being made.
    static bool AnyPending();

private:
    using Maker = std::function<SurfaceHandle()>;
    Texture(std::string name, int width, int height, Maker make);
    Task<> MakeInBackground();

    std::shared_ptr<void> mPixels;  // the memory of a blank texture
    SurfaceHandle mSurface;
    Maker mMake;  // makes the pixels, on any thread; none when they cannot be made again
    bool mIsPending = false;
    int mWidth, mHeight;
    std::unique_ptr<Texture> mGrey, mHalf;
    Texture* mStandIn = nullptr;
    std::shared_ptr<SDL_Texture> mCopy;
    int mCopyOf = 0;
    int mStaleFrom = 0, mStaleTo = 0;  // rows that the copy lacks
    int mDrawnTo = 0;                  // in a blank texture, the rows from here on are still empty
};

// A part of a texture, with the borders that stay unstretched when it is drawn sliced.
class Sprite final : public Asset {
public:
    Sprite(std::string name, Texture* texture, Rect area, Vec2 pivot = {0.5f, 0.5f});

    // Returns the area as parts of the texture, 0 to 1, from the upper left corner.
    Rect TextureRect() const;
    bool HasBorders() const { return left > 0 || bottom > 0 || right > 0 || top > 0; }

    Ref<Texture> texture;
    Rect area;  // in pixels, from the lower left corner
    Vec2 pivot;
    float left = 0, bottom = 0, right = 0, top = 0;  // borders in pixels
    float pixelsPerUnit = 100;                       // used for sprites in the world
};

class TextAsset final : public Asset {
public:
    TextAsset(std::string name, std::string text) : Asset(std::move(name)), text(std::move(text)) {}
    std::string text;  // a text, or the bytes of a data file
};

// The template of a window, a unit, an effect or a scene; it is cloned to be shown.
class TemplateAsset final : public Asset {
public:
    // Makes the nodes; with isPart only as many as the frame has time for, and returns none until all are made.
    using Maker = std::function<std::unique_ptr<Node>(bool isPart)>;
    TemplateAsset(std::string name, std::unique_ptr<Node> root);
    // Calls the maker when the template is first used.
    TemplateAsset(std::string name, Maker maker);
    ~TemplateAsset() override;
    // Makes a part ahead of use, in a frame that has time left. Returns false when all was made already.
    bool MakePart() const;
    // Returns the template's outermost node; none when the nodes could not be made: the log says why.
    Node* Root() const;
    std::unique_ptr<Node> TakeRoot();
    Node* Instantiate(Node* parent = nullptr) const;

private:
    void Make(bool isPart) const;
    mutable std::unique_ptr<Node> mRoot;
    mutable Maker mMaker;
};

class AudioClip final : public Asset {
public:
    AudioClip(std::string name, Mix_Chunk* sound);  // takes ownership of the sound
    ~AudioClip() override;
    float Length() const;  // seconds
    Mix_Chunk* Sound() const { return mSound; }

private:
    Mix_Chunk* mSound;
};

}  // namespace engine
