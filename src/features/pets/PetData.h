#pragma once
#include "standard.h"

struct PetAttributeBase;
struct PetBase;
struct PetStartBase;

namespace Msg {
struct PetData;
}

namespace VurHotfixRunTime {

// A pet of the tables, whether the player has it or not. A pet that he lacks has the numbers of a new one.
class PetData {
public:
    explicit PetData(const ::PetBase& row);

    bool Hold() const { return m_PetData != nullptr; }
    int64_t Pid() const;  // the server's id of the pet; 0: the player lacks it
    int PetID() const;    // row of PetBase
    int Lv() const;
    int Exp() const;
    int Phase() const;  // the phase of its evolution, from 0
    int Star() const;
    int Loyalty() const;
    int LoyaltyLv() const;  // the stage that its loyalty has reached, from 0
    int DayLoyalty() const;
    bool IsBreak() const;  // the last stage of its loyalty is unlocked
    const std::string& PetName() const;

    // The level and the star that the next phase of evolution needs, and whether the pet has reached them.
    struct Evolution {
        int level, star;
        bool isLevelMet, isStarMet;
    };
    std::optional<Evolution> NextPhase() const;

    const ::PetBase* const PetBase;
    const ::PetStartBase *PetStartBase = nullptr, *NextPetStartBase = nullptr;              // null at the top star
    const ::PetAttributeBase *PetAttributeBase = nullptr, *NextPetAttributeBase = nullptr;  // null at the top level
    std::shared_ptr<const Msg::PetData> m_PetData;  // null: the player lacks the pet

private:
    friend class PetController;  // the only class that changes a pet
    void InitData(std::shared_ptr<const Msg::PetData> data);
};

// Returns a pet's portrait in a phase of its evolution.
std::string PetIcon(const ::PetBase& row, int phase);

// Returns the star skill that a pet has or will get next: the first from this star on. Null if no skill is left.
const ::PetStartBase* StarSkillOf(int petId, int star);

// Writes what loyalty adds to a pet's talent: "（忠诚加成+0.2%）"; nothing in the first stage.
std::string LoyaltyBonus(int petId, int level, int loyaltyIdx);

}  // namespace VurHotfixRunTime
