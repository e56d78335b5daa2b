// Registers the components of the world for use in templates. Other components are registered beside their classes.
#include "engine/Node.h"
#include "engine/Scene.h"
#include "engine/templates/Template.h"
#include "engine/world/Animator.h"
#include "engine/world/Collider.h"
#include "engine/world/Particles.h"
#include "engine/world/Skeleton.h"
#include "engine/world/SpriteRenderer.h"

namespace engine {

namespace {

using Fields = TemplateReader::Fields;

void ReadDrawable(const Fields& fields, Drawable& drawn) {
    if (const std::string_view layer = fields("sortingLayer"); !layer.empty())
        drawn.sortingLayer = Layers::SortingNumber(layer);
    fields.Read("sortingOrder", drawn.sortingOrder);
    ReadLook(fields, drawn);
}

// Reads <Animator clips="open close" play="open"/>.
const TemplateReader::Register kAnimator("Animator", [](Node& node, auto& fields, auto& source) {
    auto* animator = node.Add<Animator>();
    for (const std::string_view clip : SplitWords(fields("clips")))
        if (auto* found = FindAsset<AnimationClip>(source, clip)) animator->AddClip(found);
    fields.Read("play", animator->startClip);
    fields.Read("speed", animator->speed);
    fields.Read("scaledTime", animator->scaledTime);
});

const TemplateReader::Register kSpriteRenderer("SpriteRenderer", [](Node& node, auto& fields, auto& source) {
    auto* renderer = node.Add<SpriteRenderer>();
    renderer->sprite = FindAsset<Sprite>(source, fields("sprite"));
    fields.Read("flipX", renderer->flipX);
    ReadDrawable(fields, *renderer);
});

// Reads <Skeleton data="unitskeletoninfo/101" play="idle_nat"/>.
const TemplateReader::Register kSkeleton("Skeleton", [](Node& node, auto& fields, auto& source) {
    auto* skeleton = node.Add<Skeleton>();
    skeleton->data = FindAsset<SkeletonData>(source, fields("data"));
    fields.Read("flipX", skeleton->flipX);
    fields.Read("timeScale", skeleton->timeScale);
    fields.Read("scaledTime", skeleton->scaledTime);
    fields.Read("unitScale", skeleton->scale);
    ReadDrawable(fields, *skeleton);
    if (const std::string_view clip = fields("play"); !clip.empty()) skeleton->Play(std::string(clip), true);
});

// Reads <Particles sprite="spark" rate="20" speed="80" gravity="0 -200" startColor="gold" endColor="gold*0"/>.
const TemplateReader::Register kParticles("Particles", [](Node& node, auto& fields, auto& source) {
    auto* particles = node.Add<Particles>();
    particles->sprite = FindAsset<Sprite>(source, fields("sprite"));
    const std::pair<const char*, float Particles::*> numbers[]{
        {"rate", &Particles::rate},           {"lifetime", &Particles::lifetime}, {"duration", &Particles::duration},
        {"speed", &Particles::speed},         {"spread", &Particles::spread},     {"direction", &Particles::direction},
        {"startSize", &Particles::startSize}, {"endSize", &Particles::endSize}};
    for (const auto& [name, number] : numbers) fields.Read(name, particles->*number);
    fields.Read("burst", particles->burst);
    fields.Read("loop", particles->loop);
    fields.Read("playOnStart", particles->playOnStart);
    fields.Read("gravity", particles->gravity);
    fields.Read("startColor", particles->startColor);
    fields.Read("endColor", particles->endColor);
    ReadDrawable(fields, *particles);
});

const TemplateReader::Register kBoxCollider("BoxCollider", [](Node& node, auto& fields, auto&) {
    auto* box = node.Add<BoxCollider>();
    fields.Read("size", box->size);
    fields.Read("offset", box->offset);
});

}  // namespace

}  // namespace engine
