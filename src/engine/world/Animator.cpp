#include "engine/world/Animator.h"

#include "engine/Node.h"
#include "engine/Shown.h"
#include "engine/Time.h"

namespace engine {

namespace {

void SetColorPart(Node* node, float Color::*part, float value) {
    if (Color* color = ShownColor(node)) color->*part = value;
}

void Apply(Node* node, AnimationClip::Value what, float value) {
    const Vec3 place = node->LocalPosition(), scale = node->LocalScale();
    switch (what) {
        case AnimationClip::Value::X: return node->SetLocalPosition({value, place.y, place.z});
        case AnimationClip::Value::Y: return node->SetLocalPosition({place.x, value, place.z});
        case AnimationClip::Value::ScaleX: return node->SetLocalScale({value, scale.y, scale.z});
        case AnimationClip::Value::ScaleY: return node->SetLocalScale({scale.x, value, scale.z});
        case AnimationClip::Value::Rotation: return node->SetLocalEulerAngles({0, 0, value});
        case AnimationClip::Value::Alpha: return SetOpacity(node, value);
        case AnimationClip::Value::Red: return SetColorPart(node, &Color::r, value);
        case AnimationClip::Value::Green: return SetColorPart(node, &Color::g, value);
        case AnimationClip::Value::Blue: return SetColorPart(node, &Color::b, value);
        case AnimationClip::Value::Active: return node->SetActive(value > 0.5f);
    }
}

}  // namespace

void AnimationClip::Show(Node* node, float time) const {
    for (const Track& track : tracks)
        if (Node* target = track.path.empty() ? node : node->FindChild(track.path))
            Apply(target, track.value, track.curve.At(time));
}

AnimationClip* Animator::Clip(const std::string& name) const {
    for (const auto& clip : clips)
        if (clip && clip->Name() == name) return clip;
    return nullptr;
}

void Animator::AddClip(AnimationClip* clip) {
    if (clip && !Clip(clip->Name())) clips.emplace_back(clip);
}

bool Animator::Play(const std::string& name) {
    AnimationClip* clip = Clip(name);
    if (!clip) return false;
    mClip = clip;
    mTime = 0;
    mPlaying = true;
    return true;
}

void Animator::Rewind() {
    mTime = 0;
    if (mClip) mClip->Show(node(), 0);
}

void Animator::Advance(float seconds) {
    if (!mClip || !mPlaying) return;
    mTime += seconds;
    const float length = mClip->length;
    const bool over = !mClip->loop && mTime >= length;
    if (mClip->loop && length > 0) mTime = std::fmod(mTime, length);
    mClip->Show(node(), std::min(mTime, length));
    if (!over) return;
    mPlaying = false;
    finished();
}

void Animator::LateUpdate() { Advance((scaledTime ? Time::Delta() : Time::UnscaledDelta()) * speed); }

void Animator::OnDisable() {
    if (mClip && !mClip->loop) Stop();
}

void Animator::OnEnable() {
    if (!startClip.empty()) Play(startClip);
}

}  // namespace engine
