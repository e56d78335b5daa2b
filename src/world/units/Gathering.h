#pragma once
#include <deque>

#include "engine/Task.h"
#include "world/units/UnitKinds.h"

namespace VurHotfixRunTime {

// People who stand about in a scene: the others stroll, the player's own unit walks towards his finger. The others
// stand in two rows behind him, so that every name can be read.
//
//   mPeople.emplace(Gathering::Place{.ground = -1.6f, .rightEnd = 1});
//   mPeople->Add({playerId, Unit::PutSkinID(role, skin), name});
//   mPeople->Walk(true);                                       // a finger lies on the ground, until Walk(false)
class Gathering {
public:
    struct Place {
        engine::Node* root = nullptr;  // what they stand on; none: the scene
        float ground = 0;
        int end = 4, rightEnd = 4;  // how far they walk to the left and to the right
    };
    struct Person {
        int64_t playerId = 0;  // 0: somebody
        uint32_t packedId = 0;
        std::string name;
    };

    explicit Gathering(Place place) : mPlace(place) {}
    Gathering(const Gathering&) = delete;
    ~Gathering();

    // He comes with one of the next updates, a few with each; nothing happens when he is there already.
    void Add(const Person& person) { mComing.push_back(person); }
    void Remove(int64_t playerId);
    // Whoever is not among them leaves, the others stay where they are.
    void Set(const std::vector<Person>& people);
    void Walk(bool isHeld);
    void Update();

private:
    struct Standing {
        int64_t playerId;
        std::shared_ptr<Unit> unit;
        int row, spot;  // where he stands, or walks to; the player counts to the first row
    };
    void Appear(const Person& person);
    engine::Task<> Stroll(std::weak_ptr<Unit> stroller);
    int SpotOf(const Standing& one) const;
    int EmptySpot(int row) const;
    int NextSpot(const Standing& one) const;
    int EmptiestRow() const;
    void WalkTo(engine::Vec2 finger);

    const Place mPlace;
    std::vector<Standing> mUnits;
    std::deque<Person> mComing;
    std::shared_ptr<Unit> mOwn;
    engine::TaskScope mStrolls;
    bool mIsHeld = false;
};

}  // namespace VurHotfixRunTime
