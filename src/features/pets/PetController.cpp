#include "features/pets/PetController.h"

#include "clock/HeartBeatController.h"
#include "features/pets/NewPetWnd.h"
#include "features/pets/PetEvents.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/ErrorCode.h"
#include "protocol/PetCommands.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Pets.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

using Msg::ErrorCode, Msg::PListType;

namespace {

constexpr int kModule = 24;                             // row of ModuleBase: the hours when the pets are requested anew
constexpr int kNoMoreToday = 30023, kIsClosed = 30022;  // ids of texts

const AtLogin<L2C_PetList, &PetController::ReqPetList> sListAtLogin{35};
const AtLogin<L2C_PetInfo, &PetController::ReqPetInfo> sInfoAtLogin{36};

template <class Command>
void Send(int64_t pid) {
    SendCommand<Command>([pid](auto& request) { request.Pid = pid; });
}

// Writes what the server has told into the record of a pet.
void Write(const Msg::L2C_PetListUpdate& update, Msg::PetData& pet) {
    switch (update.Pltype) {
        case PListType::PetLv:
            pet.Level = update.Level;
            pet.Exp = update.Exp;
            return;
        case PListType::PetLoyalty:
            pet.Loyalty = update.Loyalty;
            pet.LoyaltyIdx = update.LoyaltyIdx;
            pet.DayLoyalty = update.DayLoyalty;
            pet.IsBreak = update.IsBreak;
            return;
        case PListType::PetStar: pet.Star = update.Star; return;
        case PListType::PetEvolve: pet.IconIdx = update.IconIdx; return;
        default: return;
    }
}

// Only the fed pet's new level or experience answers a feeding, not its loyalty.
const Requests::News sUpdates{Requests::kOpcode<L2C_PetListUpdate>, "Pid", [](int, const Msg::Message& message) {
                                  return static_cast<const Msg::L2C_PetListUpdate&>(message).Pltype == PListType::PetLv;
                              }};

}  // namespace

struct PetController::Replies {
    static constexpr auto kNothing = [](PetController&, const auto&) {};  // L2C_PetListUpdate brings the new numbers

    static inline const Handlers sAll{
        On<L2C_PetCall>{
            {.texts = {{ErrorCode::TmpIsError, kNoMoreToday}, {ErrorCode::SystemIsClose, kIsClosed}}},
            [](PetController& me, const std::shared_ptr<Msg::L2C_PetCall>& reply) {
                me.mCopperCallNum = reply->CopperCallNum;
                Game::WindowsMgr().ShowWindow<NewPetWnd>(std::shared_ptr<const Msg::L2C_PetCall>(reply));
                Game::EventMgr().Fire(PetPromoteEvent{});
            },
        },
        OnView<L2C_PetList>{[](PetController& me, const auto& reply) {
            me.InitPetBase();
            for (const auto& pet : me.m_AllPetData) pet->InitData(nullptr);
            for (const auto& data : reply.Petdatas)
                if (PetData* pet = me.Find(data->BaseId))
                    pet->InitData(data);
                else
                    Logger::LogFormat("不存在的PetBase ID={0}", data->BaseId);
            me.SortPet();
            me.ReqPetTeam();
        }},
        On<L2C_PetListUpdate>{[](PetController& me, const std::shared_ptr<Msg::L2C_PetListUpdate>& update) {
            me.Apply(*update);
            Game::EventMgr().Fire(PetListUpdateEvent{update});
            if (update->Pltype == PListType::PetStar) Game::EventMgr().Fire(PetStarEvent{update->Pid});
            if (update->Pltype == PListType::PetEvolve) Game::EventMgr().Fire(PetEvolveEvent{update->Pid});
        }},
        OnView<L2C_PetTeam>{[](PetController& me, const auto& reply) {
            me.m_PetTeams = reply.Pid;
            std::erase(me.m_PetTeams, 0);
            Game::EventMgr().Fire(PetTeamEvent{});
        }},
        On<L2C_PetLvUp>{kNothing},
        On<L2C_PetStarUp>{kNothing},
        On<L2C_PetEvolve>{kNothing},
        On<L2C_PetBreak>{kNothing},
        On<L2C_PetTeamSet>{kNothing},
        OnView<L2C_PetInfo>{[](PetController& me, const auto& reply) {
            me.mCopperCallNum = reply.CopperCallNum;
            Game::EventMgr().Fire(PetPromoteEvent{});
        }},
    };
};

void PetController::Init() {
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kModule, [] {
        auto& pets = Game::Get<PetController>();
        pets.ReqPetList();
        pets.ReqPetInfo();
    });
}

void PetController::Reset() {
    ControllerBase::Reset();
    m_AllPetData.clear();
    m_PetTeams.clear();
    mShown = 0;
}

// ---- The records of the pets

void PetController::InitPetBase() {
    if (!m_AllPetData.empty()) return;
    for (const auto& row : PetBaseManager::instance().Rows())
        m_AllPetData.insert(m_AllPetData.begin(), std::make_unique<PetData>(row));  // the newest kinds first
}

void PetController::SortPet() { std::ranges::stable_sort(m_AllPetData, std::greater(), &PetData::Hold); }

void PetController::Apply(const Msg::L2C_PetListUpdate& update) {
    if (update.Pltype == PListType::PetAdd) {
        InitPetBase();
        PetData* pet = update.PetData ? Find(update.PetData->BaseId) : nullptr;
        if (!pet) return Logger::LogError("a new pet that the tables do not know");
        pet->InitData(update.PetData);
        return SortPet();
    }
    const PetData* held = GetPetdataByPid(update.Pid);
    if (!held) return;
    auto changed = std::make_shared<Msg::PetData>(*held->m_PetData);
    Write(update, *changed);
    Find(held->PetID())->InitData(std::move(changed));
}

PetData* PetController::Find(int petId) const {
    const auto found = std::ranges::find(m_AllPetData, petId, &PetData::PetID);
    return found == m_AllPetData.end() ? nullptr : found->get();
}

int PetController::PetCount() const { return static_cast<int>(std::ranges::count_if(m_AllPetData, &PetData::Hold)); }

const PetData* PetController::GetDataByIndex(int index) const {
    return index >= 0 && index < PackShowCount() ? m_AllPetData[static_cast<size_t>(index)].get() : nullptr;
}

const PetData* PetController::GetDataByBaseID(int petId) const { return Find(petId); }

const PetData* PetController::GetPetdataByPid(int64_t pid) const {
    const auto found =
        std::ranges::find_if(m_AllPetData, [pid](const auto& pet) { return pet->Hold() && pet->Pid() == pid; });
    return found == m_AllPetData.end() ? nullptr : found->get();
}

// ---- The shown pet

const PetData* PetController::ShowData() const {
    const PetData* shown = Find(mShown);
    return shown ? shown : GetDataByIndex(0);
}

int PetController::ShowIndex() const {
    const PetData* shown = ShowData();
    return shown ? static_cast<int>(std::ranges::find(m_AllPetData, shown, &std::unique_ptr<PetData>::get) -
                                    m_AllPetData.begin())
                 : -1;
}

void PetController::SetShowData(int index) {
    const PetData* pet = GetDataByIndex(index);
    if (!pet) return;
    mShown = pet->PetID();
    Game::EventMgr().Fire(PetSelectEvent{});
}

bool PetController::IsSelect(int petId) const {
    const PetData* shown = ShowData();
    return shown && shown->PetID() == petId;
}

void PetController::ShowFirst(int petId) {
    SortPet();
    const auto pet = std::ranges::find(m_AllPetData, petId, &PetData::PetID);
    if (pet == m_AllPetData.end()) return;
    std::rotate(m_AllPetData.begin(), pet, std::next(pet));
    mShown = petId;
}

// ---- The pet that goes along

const PetData* PetController::IntoBattlePet() const {
    return m_PetTeams.empty() ? nullptr : GetPetdataByPid(m_PetTeams.front());
}

bool PetController::IsIntoBattlePet(int petId) const {
    const PetData* pet = IntoBattlePet();
    return pet && pet->PetID() == petId;
}

// ---- Requests

void PetController::ReqPetList() { SendCommand<C2L_PetList>(); }
void PetController::ReqPetTeam() { SendCommand<C2L_PetTeam>(); }
void PetController::ReqPetInfo() { SendCommand<C2L_PetInfo>(); }
void PetController::ReqPetEvolve(int64_t pid) {
    mEvolving.SendAwaiting<L2C_PetEvolve>([=] { Send<C2L_PetEvolve>(pid); });
}
void PetController::ReqPetBreak(int64_t pid) { Send<C2L_PetBreak>(pid); }

void PetController::ReqPetCall(Msg::PetCallType petCallType) {
    SendCommand<C2L_PetCall>([petCallType](auto& request) { request.PetCallType = petCallType; });
}

// Feeds the pet. Waits for the pet's new numbers, not for the reply, which may come later.
bool PetController::ReqPetLvUp(int64_t pid, int itemId, int num) {
    return mFeeding.SendAwaiting<L2C_PetListUpdate>([=] {
        SendCommand<C2L_PetLvUp>([=](auto& request) {
            request.Pid = pid;
            request.Cost = std::make_shared<Msg::PetItemCost>();
            request.Cost->ItemId = itemId;
            request.Cost->Num = num;
        });
    });
}

void PetController::ReqPetStarUp(int64_t pid, const std::vector<std::shared_ptr<Msg::PetItemCost>>& costs) {
    SendCommand<C2L_PetStarUp>([&](auto& request) {
        request.Pid = pid;
        request.Costs = costs;
    });
}

void PetController::ReqPetTeamSet(const std::vector<int64_t>& pids) {
    SendCommand<C2L_PetTeamSet>([&](auto& request) { request.Pid = pids; });
}

}  // namespace VurHotfixRunTime
