#pragma once
#include "engine/Time.h"
#include "engine/draw/DrawList.h"

namespace engine {

// Small sprites thrown out of a node: sparks, smoke, glow. All numbers come from the template.
class Particles final : public Copied<Particles, Drawable> {
public:
    Ref<Sprite> sprite;
    float rate = 10, lifetime = 1, duration = 1;  // rate: particles per second; lifetime, duration: seconds
    int burst = 0;                                // particles thrown at the start, all at once
    bool loop = true, playOnStart = true;
    float speed = 100, spread = 360, direction = 90;  // speed: units per second; spread, direction: degrees
    Vec2 gravity;
    float startSize = 20, endSize = 0;
    Color startColor, endColor{1, 1, 1, 0};

    Particles() { material = Material::Additive; }
    void Play();  // begins anew
    void Stop();  // throws no more particles; those in the air fly on to their end
    void Clear();
    void Advance(float seconds);

    void OnEnable() override;
    void OnDisable() override { Clear(); }
    bool Runs() const override { return true; }
    void LateUpdate() override { Advance(Time::Delta()); }
    void Draw(DrawList& list) const override;

private:
    struct Particle {
        Vec2 place, speed;
        float age;
    };
    std::vector<Particle> mParticles;
    float mTime = 0, mOwed = 0;
    bool mPlaying = false;
};

}  // namespace engine
