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

// What a bundle holds. Bundles own their assets; everyone else keeps a Ref.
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
    // None when nothing of this class has the name.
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

// A picture: 32 bits a pixel, colours multiplied with their alpha. What can be made again is in memory only while
// somebody needs its pixels: a graphics card keeps a copy of its own.
class Texture final : public Asset {
public:
    Texture(std::string name, SDL_Surface* surface);  // takes the surface
    // From a picture file; none when the bytes are no picture.
    static std::unique_ptr<Texture> Read(std::string name, HeldBytes file);
    // Transparent; its rows take memory as they are first drawn on.
    static std::unique_ptr<Texture> Blank(std::string name, int width, int height);

    int Width() const { return mWidth; }
    int Height() const { return mHeight; }
    SDL_Surface* Surface();                // decoded when it is not in memory
    void LetGo();                          // until the next Surface
    void Changed(int firstRow, int rows);  // pixels of these rows, counted from the top

    // The same picture without colours, and at half its size: made when first asked for.
    Texture* Grey();
    Texture* Half();

    // ---- For renderers that keep a copy of their own
    // Of which card that copy is; a new one lacks everything.
    bool HasCopy(int card) const { return mCopyOf == card; }
    void SetCopy(std::shared_ptr<SDL_Texture> copy, int card);
    SDL_Texture* Copy() const { return mCopy.get(); }
    // Whether what the copy lacks can be had without waiting. Else it is made beside the frames; until then another
    // picture may stand for this one.
    bool IsAtHand();
    Texture* StandIn() const { return mStandIn; }
    // Hands over what the copy lacks, a large picture's over several frames. Whether the copy is whole now.
    using Take = std::function<void(const SDL_Rect& rows, const void* pixels, int pitch)>;
    bool RenewCopy(const Take& take);
    static void BeginPicture();
    // Whether the last picture lacked some that are still on their way.
    static bool AreComing();

private:
    using Maker = std::function<SurfaceHandle()>;
    Texture(std::string name, int width, int height, Maker make);
    Task<> MakeBeside();

    std::shared_ptr<void> mPixels;  // of a blank one
    SurfaceHandle mSurface;
    Maker mMake;  // on any thread; none for what cannot be made again
    bool mIsComing = false;
    int mWidth, mHeight;
    std::unique_ptr<Texture> mGrey, mHalf;
    Texture* mStandIn = nullptr;
    std::shared_ptr<SDL_Texture> mCopy;
    int mCopyOf = 0;
    int mStaleFrom = 0, mStaleTo = 0;  // rows that the copy lacks
    int mDrawnTo = 0;                  // of a blank one: nothing was drawn below
};

// A part of a texture, with the borders that stay unstretched when it is drawn sliced.
class Sprite final : public Asset {
public:
    Sprite(std::string name, Texture* texture, Rect area, Vec2 pivot = {0.5f, 0.5f});

    // Its part of the texture: 0 to 1 from the upper left corner.
    Rect TextureRect() const;
    bool HasBorders() const { return left > 0 || bottom > 0 || right > 0 || top > 0; }

    Ref<Texture> texture;
    Rect area;  // in pixels, from the lower left corner
    Vec2 pivot;
    float left = 0, bottom = 0, right = 0, top = 0;  // borders in pixels
    float pixelsPerUnit = 100;                       // of sprites in the world
};

class TextAsset final : public Asset {
public:
    TextAsset(std::string name, std::string text) : Asset(std::move(name)), text(std::move(text)) {}
    std::string text;  // or the bytes of a data file
};

// A window, a unit, an effect, a scene: cloned into the scene.
class TemplateAsset final : public Asset {
public:
    // Makes all of it; or, where a part will do, as much as a frame has room for: none while more is to come.
    using Maker = std::function<std::unique_ptr<Node>(bool isPart)>;
    TemplateAsset(std::string name, std::unique_ptr<Node> root);
    // Made at its first use.
    TemplateAsset(std::string name, Maker maker);
    ~TemplateAsset() override;
    // Ahead of its use, in a frame that has time left. False when it was made already.
    bool MakePart() const;
    // None when it could not be made; the log says why.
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
    AudioClip(std::string name, Mix_Chunk* sound);  // takes the sound
    ~AudioClip() override;
    float Length() const;  // seconds
    Mix_Chunk* Sound() const { return mSound; }

private:
    Mix_Chunk* mSound;
};

}  // namespace engine
