#pragma once
#include "standard.h"

struct PetAttributeBase;
struct PetBase;
struct PetStartBase;

namespace Msg {
struct PetData;
}

namespace VurHotfixRunTime {

// One pet that the tables know, whether the player has it or not. Without it, it shows what it would be at first.
class PetData {
public:
    explicit PetData(const ::PetBase& row);

    bool Hold() const { return m_PetData != nullptr; }
    int64_t Pid() const;  // under which the server keeps it; 0 without it
    int PetID() const;    // its row
    int Lv() const;
    int Exp() const;
    int Phase() const;  // of its evolution, from 0
    int Star() const;
    int Loyalty() const;
    int LoyaltyLv() const;  // the stage that its loyalty has reached, from 0
    int DayLoyalty() const;
    bool IsBreak() const;  // its last stage is broken through
    const std::string& PetName() const;

    // The next phase's condition; none after the last one. It is met when the pet can evolve.
    struct Evolution {
        int level, star;
        bool isLevelMet, isStarMet;
    };
    std::optional<Evolution> NextPhase() const;

    const ::PetBase* const PetBase;
    const ::PetStartBase *PetStartBase = nullptr, *NextPetStartBase = nullptr;              // none beyond the top star
    const ::PetAttributeBase *PetAttributeBase = nullptr, *NextPetAttributeBase = nullptr;  // nor the top level
    std::shared_ptr<const Msg::PetData> m_PetData;  // none: the player does not have it

private:
    friend class PetController;  // who alone changes it
    void InitData(std::shared_ptr<const Msg::PetData> data);
};

// Its portrait in a phase of its evolution.
std::string PetIcon(const ::PetBase& row, int phase);

// The star skill that a pet has, or will have: the first from this star on. None when there is no such star.
const ::PetStartBase* StarSkillOf(int petId, int star);

// "（忠诚加成+0.2%）": what loyalty adds to a pet's talent; nothing in the first stage.
std::string LoyaltyBonus(int petId, int level, int loyaltyIdx);

}  // namespace VurHotfixRunTime
