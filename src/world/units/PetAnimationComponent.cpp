#include "world/units/PetAnimationComponent.h"

#include <random>

#include "engine/Outside.h"
#include "engine/Time.h"
#include "engine/world/Skeleton.h"
#include "protocol/Units.h"
#include "rules/Split.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Pets.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"
#include "world/events/PveCampCtrlEvents.h"
#include "world/units/SortOrder.h"
#include "world/units/Unit.h"
#include "world/units/UnitAnimationController.h"

namespace VurHotfixRunTime {

namespace {

int RandomBelow(int end) {
    static std::minstd_rand sRandom{engine::Outside::Seed()};
    return std::uniform_int_distribution<int>(0, end - 1)(sRandom);
}

// Returns the clip for a stage of growth, or the first clip if the stage has none.
std::string ClipOf(const auto& clips, int stage) {
    if (clips.empty()) return "idle_nat";
    return std::string(clips[stage >= 0 && stage < std::ssize(clips) ? static_cast<size_t>(stage) : 0]);
}

void Play(engine::Node* node, const std::string& clip) { node->Get<engine::Skeleton>()->Play(clip, true); }

}  // namespace

void PetAnimationComponent::AddPet(const Msg::BattlePetData& petData) {
    const auto* row = PetBaseManager::instance().Find(petData.BaseId);
    if (!row) return Logger::LogErrorFormat("can not find PetBaseManager ID={0}", petData.BaseId);
    Listen<FightingCtrlEvents::NoticeRoundReportEvent>(&PetAnimationComponent::OnRound);
    Listen<FightingEvents::RoundRptFinishEvent>(&PetAnimationComponent::OnRoundEnd);
    Listen<PveCampCtrlEvents::SrvNotifyPveCampStartEvent1>(&PetAnimationComponent::OnCamp);
    Listen<PveCampCtrlEvents::SrvNotifyPveCampStopEvent>(&PetAnimationComponent::OnCamp);
    mPets.push_back({row, petData.IconIdx});
    mLoads.Run(Load(mPets.size() - 1));
}

engine::Task<> PetAnimationComponent::Load(size_t pet) {
    const std::string model = mPets[pet].row->model;
    const auto data = co_await Game::Get<UnitAnimationController>().GetPetSkeletonData(model);
    if (!data) {
        Logger::LogErrorFormat("the pet {0} has no skeleton", model);
        co_return;
    }
    Follower& follower = mPets[pet];
    follower.node = engine::Node::Create("PetRoot");
    follower.node->SetPosition(follower.target = PlaceOf(follower));
    const auto& scale = follower.row->Scale;
    follower.node->SetLocalScale({static_cast<float>(scale.x) * 0.01f, static_cast<float>(scale.y) * 0.01f, 1});
    auto* skeleton = follower.node->Add<engine::Skeleton>();
    skeleton->data = data;
    skeleton->sortingLayer = SortLayer::LayerID_Unit;
    SetOrder(mOwner->Order());
    SetVisible(mOwner->Visible());
}

void PetAnimationComponent::Dispose() {
    if (IsDispose()) return;
    Component::Dispose();
    StopListening();
    mLoads.Clear();
    for (const Follower& pet : mPets)
        if (pet.node) pet.node->Destroy();
    mPets.clear();
}

void PetAnimationComponent::SetOrder(int order) {
    for (const Follower& pet : mPets)
        if (pet.node) pet.node->Get<engine::Skeleton>()->sortingOrder = order + pet.row->Order;
}

void PetAnimationComponent::SetVisible(bool visible) {
    for (const Follower& pet : mPets)
        if (pet.node) pet.node->SetActive(visible);
}

// ---- Movement of pets

void PetAnimationComponent::Update() {
    if (!mOwner->Transform()) return;
    mJumping = std::max(mJumping - engine::Time::Delta(), 0.0f);
    for (Follower& pet : mPets)
        if (pet.node) Follow(pet, engine::Time::Delta());
}

// Returns the pet's place behind its master, whichever way the master looks.
engine::Vec3 PetAnimationComponent::PlaceOf(const Follower& pet) const {
    const engine::Node* feet = mOwner->HudButtomNode() ? mOwner->HudButtomNode() : mOwner->Transform();
    const auto& place = pet.row->RelativePos;
    // Scales the distance with the master, who is smaller in the town.
    const float size = std::abs(mOwner->Transform()->LocalScale().y) * 0.01f;
    const float side = mOwner->FlipX() ? -size : size;
    return feet->Position() + engine::Vec3{static_cast<float>(place.x) * side, static_cast<float>(place.y) * size, 0};
}

void PetAnimationComponent::Follow(Follower& pet, float seconds) {
    // Keeps the pet beside its master in close views.
    if (mOwner->AnimationNode()) pet.node->SetLayer(mOwner->AnimationNode()->Layer());
    constexpr float kThere = 0.1f, kTooFar = 3.5f;
    // The share of the way that is left after each frame, and the frames in a second.
    constexpr float kLeftEachFrame = 0.98f, kFrames = 60;
    const bool isNew = pet.state == State::Invalid;  // a new pet is placed at once: units may have moved
    if (isNew) pet.node->SetPosition(PlaceOf(pet));
    if (isNew || !mIsFighting) pet.target = PlaceOf(pet);
    const engine::Vec3 at = pet.node->Position(), way = pet.target - at;
    if (way.Length() < kThere) return Idle(pet, seconds);
    pet.node->Get<engine::Skeleton>()->flipX = way.x < 0;
    if (std::exchange(pet.state, State::Run) != State::Run) Play(pet.node, ClipOf(Split(pet.row->Run, ','), pet.stage));
    const float part = way.Length() > kTooFar || mJumping > 0 ? 1 : 1 - std::pow(kLeftEachFrame, seconds * kFrames);
    pet.node->SetPosition(at + way * part);
}

// Lets a standing pet look where its master looks, and do a trick after a while.
void PetAnimationComponent::Idle(Follower& pet, float seconds) {
    constexpr float kPatience = 8;
    constexpr int kAnyTime = 9'999'999;
    const auto stand = [&pet] {
        pet.trickTime = 0;
        Play(pet.node, ClipOf(pet.row->Idle.NatName, pet.stage));
    };
    if (std::exchange(pet.state, State::Idle) != State::Idle) {
        pet.node->Get<engine::Skeleton>()->flipX = mOwner->FlipX();
        pet.idleTime = 0;
        stand();
    }
    if (pet.trickTime > 0 && (pet.trickTime -= seconds) <= 0) stand();
    pet.idleTime += seconds;
    const auto& stages = pet.row->Animations.anims;
    if (pet.idleTime < kPatience || pet.stage < 0 || pet.stage >= std::ssize(stages)) return;
    pet.idleTime = 0;
    const auto& tricks = stages[static_cast<size_t>(pet.stage)].anim;
    if (tricks.empty()) return;
    const auto& trick = tricks[static_cast<size_t>(RandomBelow(static_cast<int>(tricks.size())))];
    pet.trickTime = static_cast<float>(trick.time == kAnyTime ? 1000 + RandomBelow(4000) : trick.time) * 0.001f;
    Play(pet.node, trick.name);
}

}  // namespace VurHotfixRunTime
