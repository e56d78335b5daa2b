#pragma once
#include "engine/Signal.h"
#include "engine/draw/DrawList.h"

namespace engine {

// Bones, the pictures on them and the named clips that move them; made from a JSON text and its sprites:
//
//   {"bones": [{"name": "hip", "y": 60}, {"name": "arm", "parent": "hip", "x": 8, "y": 40, "rotation": -80}],
//    "slots": [{"bone": "arm", "sprite": "arm_leather", "x": 12, "rotation": 90, "name": "weapon"}],
//    "clips": {"run": {"length": 0.6, "arm.rotation": [[0, -20], [0.3, 20], [0.6, -20]], "weapon.alpha": [[0, 1]]}}}
//
// Slots are drawn in their order. A track adds to the bone's x, y and rotation, and multiplies scaleX, scaleY and a
// slot's alpha; between its keys the value changes smoothly.
class SkeletonData final : public Asset {
public:
    SkeletonData(std::string name, std::string_view text, std::vector<Ref<Sprite>> sprites);
    ~SkeletonData() override;
    bool HasClip(std::string_view name) const;
    float ClipLength(std::string_view name) const;
    // Returns the name of the picture that a slot shows; none when there is no such slot.
    std::optional<std::string> PictureOf(std::string_view slot) const;

private:
    friend class Skeleton;
    struct Parts;
    std::unique_ptr<Parts> mParts;
};

// A figure moved by its data's clips, on a clock of its own.
class Skeleton final : public Copied<Skeleton, Drawable> {
public:
    Ref<SkeletonData> data;
    bool flipX = false;
    float timeScale = 1;
    bool scaledTime = true;  // false: real time, and timeScale is ignored
    float scale = 0.01f;     // world units per unit of the data

    // Plays a clip from its start. When the data lacks the clip, the figure keeps what it plays.
    void Play(const std::string& clip, bool loop);
    const std::string& Playing() const { return mClip; }
    void Stop();
    Signal<> finished;  // fired when a clip that does not loop has ended
    // Shows another picture in a slot, in place of the data's own; none: the data's own again.
    void SetPicture(std::string_view slot, Sprite* picture);
    void Advance(float seconds);

    bool Runs() const override { return true; }
    void LateUpdate() override;
    void Draw(DrawList& list) const override;

private:
    std::string mClip;
    std::map<std::string, Ref<Sprite>, std::less<>> mPictures;
    float mTime = 0;
    bool mLoop = false, mPlaying = false;
};

}  // namespace engine
