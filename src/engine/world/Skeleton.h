#pragma once
#include "engine/Signal.h"
#include "engine/draw/DrawList.h"

namespace engine {

// Bones, the pictures on them and the named clips that move them; made from a text and its sprites.
class SkeletonData final : public Asset {
public:
    SkeletonData(std::string name, std::string_view text, std::vector<Ref<Sprite>> sprites);
    ~SkeletonData() override;
    bool HasClip(std::string_view name) const;
    float ClipLength(std::string_view name) const;

private:
    friend class Skeleton;
    struct Parts;
    std::unique_ptr<Parts> mParts;
};

// A figure moved by its data's clips, on a clock of its own.
class Skeleton final : public Copied<Skeleton, Drawable> {
public:
    Ref<SkeletonData> data;
    Color color;
    bool flipX = false;
    Material material = Material::Default;
    int sortingLayer = 0, sortingOrder = 0;
    float timeScale = 1;
    bool scaledTime = true;  // false: real time, and timeScale is ignored
    float scale = 0.01f;     // world units per unit of the data

    // None for a clip the data lacks: the figure keeps what it plays.
    void Play(const std::string& clip, bool loop);
    const std::string& Playing() const { return mClip; }
    void Stop();
    Signal<> finished;  // a clip that does not loop came to its end
    // Moves the figure on; the frame loop does it for every active one.
    void Advance(float seconds);

    void Draw(DrawList& list) const override;
    int SortingLayer() const override { return sortingLayer; }
    int SortingOrder() const override { return sortingOrder; }

private:
    std::string mClip;
    float mTime = 0;
    bool mLoop = false, mPlaying = false;
};

}  // namespace engine
