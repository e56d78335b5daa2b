#include "engine/world/Particles.h"

#include <numbers>
#include <random>

#include "engine/Node.h"

namespace engine {

namespace {

constexpr float kMost = 2000;  // the most particles at once

float Chance() {
    static std::minstd_rand random;
    return std::uniform_real_distribution<float>()(random);
}
}  // namespace

void Particles::OnEnable() {
    if (playOnStart) Play();
}

void Particles::Play() {
    Clear();
    mPlaying = true;
    mOwed = static_cast<float>(burst);
}

void Particles::Stop() { mPlaying = false; }

void Particles::Clear() {
    mParticles.clear();
    mTime = mOwed = 0;
    mPlaying = false;
}

void Particles::Advance(float seconds) {
    for (Particle& particle : mParticles) {
        particle.age += seconds;
        particle.speed += gravity * seconds;
        particle.place += particle.speed * seconds;
    }
    std::erase_if(mParticles, [this](const Particle& particle) { return !(particle.age < lifetime); });
    if (!mPlaying) return;
    mTime += seconds;
    mOwed = std::min(mOwed + rate * seconds, kMost);
    for (; mOwed >= 1; --mOwed) {
        if (mParticles.size() >= static_cast<size_t>(kMost)) break;
        const float angle = (direction + (Chance() - 0.5f) * spread) * std::numbers::pi_v<float> / 180;
        mParticles.push_back({{}, Vec2{std::cos(angle), std::sin(angle)} * (speed * (0.6f + 0.4f * Chance())), 0});
    }
    if (!loop && mTime >= duration) mPlaying = false;
}

void Particles::Draw(DrawList& list) const {
    if (mParticles.empty()) return;
    Texture* texture = sprite ? sprite->texture.get() : nullptr;
    const Rect area = sprite ? sprite->TextureRect() : Rect{0, 0, 1, 1};
    list.Use(texture, material);
    list.SetPlace(node()->ToWorld());
    for (const Particle& particle : mParticles) {
        const float part = particle.age / lifetime, size = Lerp(startSize, endSize, part);
        list.Quad({particle.place.x - size / 2, particle.place.y - size / 2, size, size}, area,
                  Lerp(startColor, endColor, part) * color);
    }
}

}  // namespace engine
