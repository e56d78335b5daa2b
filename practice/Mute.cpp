// The whim "mute" (Whims.h): which messages the server then does not send.
#include "framework/commands/Requests.h"
#include "practice/Orders.h"
#include "practice/Speaker.h"
#include "practice/Whims.h"
#include "protocol/BagCommands.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/GuildCommands.h"
#include "protocol/MailCommands.h"
#include "protocol/ManorCommands.h"
#include "protocol/NewTeamCommands.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/PetCommands.h"
#include "protocol/RetinueCommands.h"
#include "protocol/SearchMapCommands.h"
#include "protocol/SeasonCommands.h"
#include "protocol/TaskCommands.h"
#include "protocol/TransferCommands.h"
#include "protocol/WorldBossCommands.h"

namespace practice {

namespace {

using Requests::kOpcode;

uint16_t OpcodeOf(const CommandInfo& info) { return static_cast<uint16_t>(info.first << 8 | info.second); }

// Answers that servers also send without a request: after any change, or after what other players have done.
constexpr uint16_t kNewsToo[]{
    kOpcode<C2L_RspBagUpdateCommand>,
    kOpcode<L2C_PlantDelCommand>,
    kOpcode<L2C_GuildOptRet>,
    kOpcode<L2C_PvpReadyCommand>,
    kOpcode<L2C_RetinueListUpdateCommand>,
    kOpcode<L2C_RspDailyTaskRewardUpdateCommand>,
    kOpcode<L2C_RspShowTaskCommand>,
    kOpcode<L2C_RspTaskUpdateCommand>,
    kOpcode<L2C_MailUpdate>,
    kOpcode<L2C_TeamJudgeInfoCommand>,
    kOpcode<L2C_TeamJudgeOptMsgCommand>,
    kOpcode<L2C_WbRankCommand>,
    kOpcode<L2C_BossInfoCommand>,
};
// Requests whose answer bears another name, or that have a second answer.
constexpr std::pair<uint16_t, uint16_t> kOtherAnswers[]{
    {kOpcode<C2L_TeamJudgeBossListCommand>, kOpcode<L2C_TeamJudgeListCommand>},
    {kOpcode<C2L_PetTeamSet>, kOpcode<L2C_PetTeam>},
    {kOpcode<C2L_SeasonPassLvUpCommand>, kOpcode<L2C_SeasonPassLvUpCommand>},
};
// Requests, each with a notice that a mute server doesn't send after it.
constexpr std::pair<uint16_t, uint16_t> kUnpromised[]{
    {kOpcode<C2L_EnterGameCommand>, kOpcode<L2C_TransferInfoUpdateCommand>},
    {kOpcode<C2L_ReEnterGame>, kOpcode<L2C_TransferInfoUpdateCommand>},
    {kOpcode<C2L_SearchMapChangeTeamCommand>, kOpcode<L2C_UpdateSMTeamStateCommand>},
};

// Returns for each answer the requests that it answers.
const std::unordered_map<uint16_t, std::vector<uint16_t>>& RequestsByAnswer() {
    static const auto sRequests = [] {
        std::unordered_map<uint16_t, std::vector<uint16_t>> requests;
        for (const auto& table : CommandRegistration::All())
            for (const CommandInfo& info : table)
                if (info.direction == CommandDirection::Request)
                    if (const CommandInfo* answer = AnswerTo(info))
                        requests[OpcodeOf(*answer)].push_back(OpcodeOf(info));
        for (const auto& [request, answer] : kOtherAnswers) requests[answer].push_back(request);
        for (const uint16_t news : kNewsToo) requests.erase(news);
        return requests;
    }();
    return sRequests;
}

}  // namespace

bool Whims::Withholds(uint16_t message, const CommandInfo* request) const {
    if (!mute || Ordered::IsUnderWay()) return false;
    const uint16_t asked = request ? OpcodeOf(*request) : 0;
    if (std::ranges::count(kUnpromised, std::pair(asked, message))) return true;
    const auto answer = RequestsByAnswer().find(message);
    return answer != RequestsByAnswer().end() && !std::ranges::count(answer->second, asked);
}

}  // namespace practice
