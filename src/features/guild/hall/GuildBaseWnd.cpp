#include "features/guild/hall/GuildBaseWnd.h"

#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "features/friends/FriendController.h"
#include "features/guide/GuideController.h"
#include "features/guild/hall/GuildController.h"
#include "features/guild/hall/GuildHelper.h"
#include "features/guild/hall/GuildInfoWnd.h"
#include "features/guild/hall/GuildWndEvent.h"
#include "features/remind/RemindController.h"
#include "protocol/GuildCommands.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/people/PersonCell.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

using Msg::GuildApplyer, Msg::GuildMember, Msg::GuildPosition;

namespace {

const auto sType = Describe<GuildBaseWnd, WindowBase>();
const TabPage sPage{
    "GuildBaseWnd", "BuildingCreateGuildWnd", 0, {.mark = MarkTab<Build_Bubble::Guild, Build_Child::Subset_0>}};

GuildController& Guilds() { return Game::Get<GuildController>(); }
bool IsOfficer() { return Guilds().MyPosition() >= GuildPosition::GuildVicePresident; }

// Sorts members who are online to the top: the highest office first, within an office the smallest contribution first.
RecordList<GuildMember> GuildMsgSort(RecordList<GuildMember> members) {
    std::ranges::stable_sort(members, {}, [](const auto& member) {
        return member->IsOnline ? std::tuple(0, -static_cast<int>(member->Position), member->Contribution)
                                : std::tuple(1, 0, 0);
    });
    return members;
}

}  // namespace

void GuildBaseWnd::AfterInit() {
    mMembers.Use(Find("Member"));
    mMembers.OnSelect([this](int64_t id) { OnClickMember(id); });
    mApplyers.Use(Find("Accpet"));
    RegisterEventClick("Button_Reward", [this] { OnRewardBtn(); });
    RegisterEventClick("Button_Apply", [this] { ShowApplyers(!mIsApplyers); });
    RegisterEventClick("Button_Leave", [this] { OnLeaveBtn(); });
    RegisterEventClick("ChangeDesc", [this] { EditNotice(true); });
    RegisterEventClick("Button_Cancel", [this] { EditNotice(false); });
    RegisterEventClick("Button_Change", [this] {
        Guilds().ReqGuildNoticeModify(Find<engine::InputField>("ChangeGuildText")->Value());
        EditNotice(false);
    });
}

void GuildBaseWnd::AfterShow() {
    Listen<GuildWndEvent::GuildInfo>(&GuildBaseWnd::RefreshUI);
    Listen<GuildWndEvent::GuildBaseInfo>(&GuildBaseWnd::RefreshGuildInfo);
    Listen<GuildWndEvent::GUildCBTimeUpdate>(&GuildBaseWnd::RefreshCbTime);
    Listen<GuildWndEvent::GUildMemberInfoUpdate>(&GuildBaseWnd::RefreshGuildMemberList);
    Listen<GuildWndEvent::GuildApplyList>(&GuildBaseWnd::RefreshGuildApplyList);
    Listen<GuildWndEvent::Guide4GuildEvent>(&GuildBaseWnd::OnGuide);
    EditNotice(false);
    ShowApplyers(false);
    RefreshUI();
    Game::Get<RemindController>().EnterBubble(Build_Bubble::Guild);
    Game::Get<GuideController>().ReqGuide4Guild(false);
}

void GuildBaseWnd::RefreshUI() {
    RefreshGuildInfo();
    RefreshGuildMemberList();
}

// ---- The guild's own data

void GuildBaseWnd::RefreshGuildInfo() {
    constexpr int kLevel = 409;
    const auto guild = Guilds().GetGuildInfo();
    if (!guild) return;
    SetText("GuildNameText", engine::PlainWords(guild->GuildName));
    SetPicture("GuildBigIcon", "GuildFlag", GuildHelper::GuildBigIcon(guild->GuildLogo));
    SetText("LevelText", CommonHelper::Format(kLevel, guild->GuildLevel));
    SetText("GuildText", engine::PlainWords(guild->Notice));
    GuildHelper::ShowExperience(Find("Exp"), *guild);
    ShowCount();
    RefreshCbTime();
}

void GuildBaseWnd::RefreshCbTime() {
    const bool isDue = Guilds().GetRewardStatus();
    UIHelper::GreyImage(Find<engine::Image>("Button_Reward"), !isDue);
    SetDot(Find("Button_Reward"), isDue, "Message");
}

void GuildBaseWnd::OnRewardBtn() {
    constexpr int kNotYet = 234;
    if (!Guilds().GetRewardStatus())
        return MessageBoxWnd::ShowMsgBox(EStyle::Confirm, CommonHelper::GetTranslate(kNotYet));
    mClaiming.SendAwaiting<L2C_RspGuildObtainItem>([] { Guilds().ReqGetGuildWelfare(); });
}

void GuildBaseWnd::EditNotice(bool isEdited) {
    SetActive("GuildText", !isEdited);
    SetActive("Button_Reward", !isEdited);
    SetActive("ChangeDesc", !isEdited && IsOfficer());
    SetActive("Edit", isEdited);
    Find<engine::InputField>("ChangeGuildText")->SetText("");
}

// ---- Members and applicants

void GuildBaseWnd::RefreshGuildMemberList() {
    mMembers.Fill(GuildMsgSort(Guilds().GetGuildMembers()), &GuildMember::PlayerId,
                  [this](engine::Node* row, const GuildMember& member) {
                      PersonCell::Show(Find("Person", row), PersonInfo::Of(member));
                      SetText("JobText", GuildHelper::GetGuildJob(member.Position), row);
                      SetText("SegmentText", member.PvpLv, row);
                      SetText("DevoteText", member.Contribution, row);
                  });
    mMembers.Deselect();
    SetActive("Button_Apply", IsOfficer());
    SetActive("ChangeDesc", IsOfficer() && !Find("Edit")->ActiveSelf());
    if (!IsOfficer()) ShowApplyers(false);
    RefreshGuildApplyList();
}

void GuildBaseWnd::RefreshGuildApplyList() {
    const auto& applyers = Guilds().GetApplyers();
    mApplyers.Fill(applyers, &GuildApplyer::PlayerId, [this](engine::Node* row, const GuildApplyer& applyer) {
        const int64_t id = applyer.PlayerId;
        const auto* unit = UnitBaseManager::instance().Find(applyer.RoleId);
        PersonCell::Show(Find("Person", row), PersonInfo::Of(applyer));
        SetText("JobText", unit ? unit->Name : "", row);
        RegisterEventClick(Find("Button_yes", row), [id] { Guilds().ReqGuildAgreeMember(id, true); });
        RegisterEventClick(Find("Button_refuse", row), [id] { Guilds().ReqGuildAgreeMember(id, false); });
        RegisterEventClick(Find("Button_check", row), [id] { Game::Get<FriendController>().ReqViewPlayerData(id); });
    });
    SetActive("NoApplyer", mIsApplyers && applyers.empty());
    SetDot(Find("Button_Apply"), !applyers.empty(), "Message");
    ShowCount();
}

void GuildBaseWnd::ShowApplyers(bool isShown) {
    constexpr int kApplyers = 229, kMembers = 230, kToApplyers = 231, kToMembers = 232;
    mIsApplyers = isShown;
    SetActive("Member", !isShown);
    SetActive("Accpet", isShown);
    SetActive("NoApplyer", isShown && Guilds().GetApplyers().empty());
    SetText("Text", CommonHelper::GetTranslate(isShown ? kApplyers : kMembers), Find("Header"));
    SetText("Text", CommonHelper::GetTranslate(isShown ? kToMembers : kToApplyers), Find("Button_Apply"));
    ShowCount();
}

void GuildBaseWnd::ShowCount() {
    const auto guild = Guilds().GetGuildInfo();
    if (mIsApplyers)
        SetText("PlayerNumText", Guilds().GetApplyers().size());
    else
        SetText("PlayerNumText", guild ? GuildHelper::MemberCount(*guild) : "");
}

void GuildBaseWnd::OnClickMember(int64_t playerId) {
    engine::Node* row = mMembers.Of(playerId);
    mMembers.Deselect();
    if (playerId == Game::Get<CharacterDataController>().UUID()) return;
    Game::WindowsMgr().ShowWindow<GuildInfoWnd>(Guilds().GetSingleMembers(playerId), row);
}

// Lets the player leave the guild after a question. Asks the last member twice, because his leaving ends the guild.
void GuildBaseWnd::OnLeaveBtn() {
    constexpr int kLeave = 243, kDisband = 245, kHandOver = 246;
    const auto ask = [] {
        MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kLeave), [] { Guilds().ReqGuildQuit(); });
    };
    if (Guilds().MyPosition() != GuildPosition::GuildPresident) return ask();
    if (Guilds().GetGuildMembers().size() > 1) return TipsWnd::ShowText(kHandOver);
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kDisband), ask);
}

void GuildBaseWnd::OnGuide() {
    constexpr int kDue = 1, kGuide = 1023;
    auto& guide = Game::Get<GuideController>();
    if (guide.Guide4GuildState != kDue) return;
    guide.StartGuide(kGuide);
    guide.ReqGuide4Guild(true);
}

}  // namespace VurHotfixRunTime
