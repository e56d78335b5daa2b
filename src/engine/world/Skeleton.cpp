#include "engine/world/Skeleton.h"

#include <nlohmann/json.hpp>

#include "engine/Node.h"
#include "engine/Time.h"
#include "engine/world/Curve.h"

namespace engine {

namespace {

enum Channel : uint8_t { X, Y, Rotation, ScaleX, ScaleY, Alpha, kChannels };
constexpr std::array<std::string_view, kChannels> kChannelNames{"x", "y", "rotation", "scaleX", "scaleY", "alpha"};

struct Pose {
    std::array<float, kChannels> value{0, 0, 0, 1, 1, 1};
};

struct Bone {
    std::string name;
    int parent = -1;
    Pose rest;
};

// A sprite, with the values of it that drawing needs.
struct Look {
    Ref<Sprite> sprite;
    Rect texture;
    Vec2 size;

    Look() = default;
    explicit Look(Sprite& shown) : sprite(&shown), texture(shown.TextureRect()), size(shown.area.Size()) {}
};

struct Slot {
    std::string name, picture;
    int bone = 0;
    Matrix place;  // where the sprite's middle lies on its bone
    Look look;
    Color color;
};

struct Track {
    bool ofSlot;
    int target;
    Channel channel;
    Curve curve;
};

struct Clip {
    float length = 0;
    std::vector<Track> tracks;
};

Pose ReadPose(const nlohmann::json& json) {
    Pose pose;
    for (size_t channel = 0; channel < kChannels; ++channel)
        pose.value[channel] = json.value(std::string(kChannelNames[channel]), pose.value[channel]);
    return pose;
}

Matrix PlaceOf(const Pose& pose) {
    return Matrix::From({pose.value[X], pose.value[Y]}, Quaternion::Euler({0, 0, pose.value[Rotation]}),
                        {pose.value[ScaleX], pose.value[ScaleY], 1});
}

template <class Named>
int IndexOf(const std::vector<Named>& all, std::string_view name) {
    const auto found = std::find_if(all.begin(), all.end(), [name](const Named& one) { return one.name == name; });
    if (found == all.end()) throw std::runtime_error("the skeleton has no \"" + std::string(name) + "\"");
    return static_cast<int>(found - all.begin());
}

}  // namespace

struct SkeletonData::Parts {
    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::map<std::string, Clip, std::less<>> clips;

    void ReadBones(const nlohmann::json& list) {
        for (const auto& json : list) {
            const std::string parent = json.value("parent", "");
            bones.push_back({json.value("name", ""), parent.empty() ? -1 : IndexOf(bones, parent), ReadPose(json)});
        }
    }

    void ReadSlots(const nlohmann::json& list, const std::vector<Ref<Sprite>>& sprites) {
        for (const auto& json : list) {
            Slot slot;
            slot.picture = json.value("sprite", "");
            slot.name = json.value("name", slot.picture);
            slot.bone = IndexOf(bones, json.value("bone", ""));
            slot.place = PlaceOf(ReadPose(json));
            slot.color = Color::Parse(json.value("color", "white")).value_or(Color{});
            for (const auto& sprite : sprites)
                if (sprite && sprite->Name() == slot.picture) slot.look = Look(*sprite);
            slots.push_back(std::move(slot));
        }
    }

    void ReadClips(const nlohmann::json& list) {
        for (const auto& [name, json] : list.items()) {
            Clip& clip = clips[name];
            for (const auto& [track, keys] : json.items()) {
                if (track == "length")
                    clip.length = keys.get<float>();
                else
                    clip.tracks.push_back(ReadTrack(track, keys));
            }
        }
    }

    Track ReadTrack(const std::string& name, const nlohmann::json& keys) const {
        const size_t point = name.rfind('.');
        const std::string_view target = std::string_view(name).substr(0, point);
        const auto channel = std::find(kChannelNames.begin(), kChannelNames.end(), name.substr(point + 1));
        if (channel == kChannelNames.end()) throw std::runtime_error("no such track: " + name);
        Track track{*channel == "alpha", 0, static_cast<Channel>(channel - kChannelNames.begin()), {}};
        track.target = track.ofSlot ? IndexOf(slots, target) : IndexOf(bones, target);
        for (const auto& key : keys) track.curve.keys.push_back({key.at(0).get<float>(), key.at(1).get<float>()});
        return track;
    }

    // Works out the places of all bones and the visibility of all slots at a moment.
    void PoseAt(const Clip* clip, float time, std::vector<Matrix>& places, std::vector<float>& alphas) const {
        std::vector<Pose> poses(bones.size());
        for (size_t index = 0; index < bones.size(); ++index) poses[index] = bones[index].rest;
        alphas.assign(slots.size(), 1);
        if (clip) {
            for (const Track& track : clip->tracks) {
                const float value = track.curve.At(time);
                if (track.ofSlot)
                    alphas[track.target] = value;
                else if (track.channel >= ScaleX)
                    poses[track.target].value[track.channel] *= value;
                else
                    poses[track.target].value[track.channel] += value;
            }
        }
        places.resize(bones.size());
        for (size_t index = 0; index < bones.size(); ++index) {
            const int parent = bones[index].parent;
            places[index] = parent < 0 ? PlaceOf(poses[index]) : places[parent] * PlaceOf(poses[index]);
        }
    }
};

SkeletonData::SkeletonData(std::string name, std::string_view text, std::vector<Ref<Sprite>> sprites)
    : Asset(std::move(name)), mParts(std::make_unique<Parts>()) {
    const auto json = nlohmann::json::parse(text);
    mParts->ReadBones(json.at("bones"));
    mParts->ReadSlots(json.at("slots"), sprites);
    mParts->ReadClips(json.at("clips"));
}

SkeletonData::~SkeletonData() = default;

bool SkeletonData::HasClip(std::string_view name) const { return mParts->clips.find(name) != mParts->clips.end(); }

float SkeletonData::ClipLength(std::string_view name) const {
    const auto found = mParts->clips.find(name);
    return found == mParts->clips.end() ? 0 : found->second.length;
}

std::optional<std::string> SkeletonData::PictureOf(std::string_view slot) const {
    const auto found = std::ranges::find(mParts->slots, slot, &Slot::name);
    return found == mParts->slots.end() ? std::nullopt : std::optional(found->picture);
}

void Skeleton::SetPicture(std::string_view slot, Sprite* picture) {
    if (picture)
        mPictures[std::string(slot)] = picture;
    else if (const auto own = mPictures.find(slot); own != mPictures.end())
        mPictures.erase(own);
}

void Skeleton::Play(const std::string& clip, bool loop) {
    if (!data || !data->HasClip(clip)) return;
    mClip = clip;
    mLoop = loop;
    mTime = 0;
    mPlaying = true;
}

void Skeleton::Stop() { mPlaying = false; }

void Skeleton::Advance(float seconds) {
    if (!mPlaying || !data) return;
    mTime += seconds;
    const float length = data->ClipLength(mClip);
    if (mTime < length) return;
    if (mLoop) {
        mTime = length > 0 ? std::fmod(mTime, length) : 0;
        return;
    }
    mTime = length;
    mPlaying = false;
    finished();
}

void Skeleton::LateUpdate() { Advance(scaledTime ? Time::Delta() * timeScale : Time::UnscaledDelta()); }

void Skeleton::Draw(DrawList& list) const {
    if (!data) return;
    const SkeletonData::Parts& parts = *data->mParts;
    static std::vector<Matrix> places;
    static std::vector<float> alphas;
    const auto clip = parts.clips.find(mClip);
    parts.PoseAt(clip == parts.clips.end() ? nullptr : &clip->second, mTime, places, alphas);
    const Matrix world = node()->ToWorld() * Matrix::From({}, {}, {flipX ? -scale : scale, scale, scale});
    for (size_t index = 0; index < parts.slots.size(); ++index) {
        if (alphas[index] <= 0) continue;
        const Slot& slot = parts.slots[index];
        const auto worn = mPictures.empty() ? mPictures.end() : mPictures.find(slot.name);
        std::optional<Look> own;
        if (worn != mPictures.end() && worn->second) own.emplace(*worn->second);
        const Look& look = own ? *own : slot.look;
        const Sprite* sprite = look.sprite;
        if (!sprite) continue;
        const Matrix at = world * places[slot.bone] * slot.place;
        const Vec2 half = look.size * 0.5f;
        const Color shown = slot.color * color;
        list.Use(sprite->texture, material);
        list.Quad({at.Point({-half.x, -half.y}), at.Point({-half.x, half.y}), at.Point({half.x, half.y}),
                   at.Point({half.x, -half.y})},
                  look.texture, shown.WithAlpha(shown.a * alphas[index]));
    }
}

}  // namespace engine
