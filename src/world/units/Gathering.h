#pragma once
#include <deque>

#include "engine/Task.h"
#include "world/units/UnitKinds.h"

namespace VurHotfixRunTime {

// Shows people who stand about in a scene: the player's own unit walks towards his finger, all other units stroll in
// two rows behind it, so that every name can be read.
//
//   mPeople.emplace(Gathering::Place{.ground = -1.6f, .rightEnd = 1});
//   mPeople->Add({playerId, Unit::PutSkinID(role, skin), name});
//   mPeople->Walk(true);                                       // a finger lies on the ground, until Walk(false)
class Gathering {
public:
    struct Place {
        engine::Node* root = nullptr;  // parent of the units; null: the scene
        float ground = 0;
        int end = 4, rightEnd = 4;  // how far people walk to the left and to the right
    };
    struct Person {
        int64_t playerId = 0;  // 0: somebody whom the player doesn't know
        uint32_t packedId = 0;
        std::string name;
    };

    explicit Gathering(Place place) : mPlace(place) {}
    Gathering(const Gathering&) = delete;
    ~Gathering();

    // Adds a person in one of the next updates, two in each; does nothing if the person is there already.
    void Add(const Person& person) { mComing.push_back(person); }
    void Remove(int64_t playerId);
    // Makes these the people of the scene: all others leave, and those who are there already keep their places.
    void Set(const std::vector<Person>& people);
    void Walk(bool isHeld);
    void Update();

private:
    struct Standing {
        int64_t playerId;
        std::shared_ptr<Unit> unit;
        int row, spot;  // where the unit stands or walks to; the player's own unit counts for the first row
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
