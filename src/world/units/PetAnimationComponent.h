#pragma once
#include "engine/Node.h"
#include "engine/Task.h"
#include "framework/events/EventListener.h"
#include "framework/objects/Entity.h"

struct PetBase;

namespace engine {
class Skeleton;
}
namespace Msg {
struct BattlePetData;
}

namespace VurHotfixRunTime {

class Unit;

// Lets pets run after a unit on a map, each to a place of its own beside the unit. While a round is played the pets
// stay where they are; after standing for a while they do tricks.
class PetAnimationComponent final : public VurHotfixFramework::Component, public VurHotfixFramework::EventListener {
public:
    void Awake(Unit* owner) { mOwner = owner; }
    void Update() override;
    void Dispose() override;

    void AddPet(const Msg::BattlePetData& petData);
    void SetOrder(int order);
    void SetVisible(bool visible);
    size_t Count() const { return mPets.size(); }
    engine::Node* Pet(size_t index) const { return mPets[index].node; }

private:
    enum class State { Invalid, Idle, Run };
    struct Follower {
        const PetBase* row;
        int stage;  // stage of the pet's growth
        engine::Ref<engine::Node> node;
        engine::Vec3 target{};
        State state = State::Invalid;
        float idleTime = 0;   // seconds since the pet stopped, or since its last trick
        float trickTime = 0;  // seconds until the trick ends
    };
    engine::Task<> Load(size_t pet);
    void Follow(Follower& pet, float seconds);
    void Idle(Follower& pet, float seconds);
    engine::Vec3 PlaceOf(const Follower& pet) const;
    void OnRound() { mIsFighting = true; }
    void OnRoundEnd() { mIsFighting = false; }
    void OnCamp() { mJumping = 0.2f; }

    Unit* mOwner = nullptr;
    std::vector<Follower> mPets;
    bool mIsFighting = false;  // true while a round is shown
    float mJumping = 0;        // seconds in which pets jump to their places, as a camp moves their master at once
    engine::TaskScope mLoads;
};

}  // namespace VurHotfixRunTime
