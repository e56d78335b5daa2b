#pragma once
#include "features/pets/PetData.h"
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"

namespace Msg {
enum class PetCallType : int32_t;
struct L2C_PetListUpdate;
struct PetItemCost;
}  // namespace Msg

namespace VurHotfixRunTime {

// The player's pets: which there are, which one goes along into dungeons, and which one the pets' windows show.
class PetController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    int CopperCallNum() const { return mCopperCallNum; }  // how often pets were summoned for copper today

    // ---- All pets of the tables; the player's own pets come first
    int PackShowCount() const { return static_cast<int>(m_AllPetData.size()); }
    int PetCount() const;  // pets that the player has
    const PetData* GetDataByIndex(int index) const;
    const PetData* GetDataByBaseID(int petId) const;
    const PetData* GetPetdataByPid(int64_t pid) const;

    // ---- The pet that the windows show: the first one until another was chosen
    const PetData* ShowData() const;
    int ShowIndex() const;        // -1: there are no pets
    void SetShowData(int index);  // shows another pet, and fires PetSelectEvent
    bool IsSelect(int petId) const;
    void ShowFirst(int petId);  // puts this pet first and shows it, for a guide

    // ---- The pet that goes along into dungeons
    const PetData* IntoBattlePet() const;
    bool IsIntoBattlePet(int petId) const;

    void ReqPetCall(Msg::PetCallType petCallType);
    void ReqPetList();
    // Feeds the pet. Returns false, and tells the player, while an earlier feeding in any window is unanswered.
    bool ReqPetLvUp(int64_t pid, int itemId, int num);
    void ReqPetStarUp(int64_t pid, const std::vector<std::shared_ptr<Msg::PetItemCost>>& costs);
    void ReqPetEvolve(int64_t pid);
    void ReqPetBreak(int64_t pid);
    void ReqPetTeam();
    void ReqPetTeamSet(const std::vector<int64_t>& pids);
    void ReqPetInfo();

private:
    struct Replies;
    void InitPetBase();
    void SortPet();
    void Apply(const Msg::L2C_PetListUpdate& update);
    PetData* Find(int petId) const;

    std::vector<std::unique_ptr<PetData>> m_AllPetData;
    std::vector<int64_t> m_PetTeams;  // Pids of the pets that go along
    int mShown = 0;                   // row of PetBase
    int mCopperCallNum = 0;
    SendOnce mEvolving, mFeeding{SendOnce::Tells::AtOnce};
};

}  // namespace VurHotfixRunTime
