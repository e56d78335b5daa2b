#pragma once
#include "engine/Math.h"
#include "engine/Object.h"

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

// A picture: 32 bits a pixel, colours multiplied with their alpha. What can be made again is in memory only while
// somebody needs its pixels: a graphics device keeps a copy of its own.
class Texture final : public Asset {
public:
    Texture(std::string name, SDL_Surface* surface);  // takes the surface
    ~Texture() override;
    // From the bytes of a picture file, which the caller keeps as long as the texture; none when they are no picture.
    // Who owns them may be named, so that work beside the frames can hold them, too.
    static std::unique_ptr<Texture> Read(std::string name, std::string_view file, std::weak_ptr<const void> owner = {});

    // Transparent; its rows take memory as they are first drawn on.
    static std::unique_ptr<Texture> Blank(std::string name, int width, int height);

    int Width() const { return mWidth; }
    int Height() const { return mHeight; }
    SDL_Surface* Surface();  // decoded when it is not in memory
    void LetGo();            // until the next Surface
    // Tells that pixels of these rows were changed, counted from the top.
    void Changed(int firstRow, int rows);

    // The same picture without colours, and at half its size: made when first asked for. On a screen the grey one is
    // made beside the frames; until then this one stands for it.
    Texture* Grey();
    Texture* Half();

    // Decodes it before somebody asks, where there is a screen.
    void DecodeBeside();
    bool Comes() const { return mComes; }
    // Does such work away from the frames and hands over what came out; whoever has a screen sets it.
    using Maker = std::function<SDL_Surface*()>;
    static std::function<void(Maker, std::function<void(SDL_Surface*)>)>& Beside();

private:
    friend class WindowRenderer;
    Texture(std::string name, int width, int height, Maker make);
    std::shared_ptr<void> mPixels;  // of a blank one
    SDL_Surface* mSurface = nullptr;
    Maker mMake;
    int mWidth, mHeight;
    void MakeBeside(Texture* made, void (*change)(SDL_Surface*));
    std::weak_ptr<const void> mOwner;  // of the file's bytes
    std::unique_ptr<Texture> mGrey, mHalf;
    bool mComes = false;  // its pixels are being made beside the frames
    std::shared_ptr<SDL_Texture> mUploaded;
    int mUploadedFor = 0;              // which life of the graphics device that copy belongs to
    int mStaleFrom = 0, mStaleTo = 0;  // rows that the copy lacks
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
    using Maker = std::function<std::unique_ptr<Node>()>;
    TemplateAsset(std::string name, std::unique_ptr<Node> root);
    // Made at its first use.
    TemplateAsset(std::string name, Maker maker);
    ~TemplateAsset() override;
    // None when it could not be made; the log says why.
    Node* Root() const;
    std::unique_ptr<Node> TakeRoot();
    Node* Instantiate(Node* parent = nullptr) const;

private:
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
