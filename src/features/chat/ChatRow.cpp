#include "features/chat/ChatRow.h"

#include "clock/HeartBeatController.h"
#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/system/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "features/character/CharacterDataController.h"
#include "features/chat/ChatLine.h"
#include "protocol/Chat.h"
#include "protocol/Items.h"
#include "protocol/NewTeam.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Items.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/PointerListener.h"
#include "ui/framework/WindowsManager.h"
#include "ui/items/ItemData.h"
#include "ui/tips/TipsHelper.h"
#include "ui/tips/Tips_ModelWnd.h"
#include "ui/widgets/TextColorHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* kAtlas = "ChatAltas";
constexpr int kBattle = 276, kTooLate = 12103;  // ids of texts

struct Channel {
    Colours colour;
    int sign;  // row of MessyBase
    int name;  // id of a text
};
const Channel& LookOf(ChannelType channel) {
    static constexpr std::array kLooks{Channel{Colours::Channel_World, 1, 190},
                                       Channel{Colours::Channel_Private, 1, 190},
                                       Channel{Colours::Channel_Team, 3, 191}, Channel{Colours::Channel_Guild, 2, 193},
                                       Channel{Colours::Channel_System, 4, 192}};
    return kLooks[std::min(static_cast<size_t>(channel), kLooks.size() - 1)];
}

template <class T>
T* Below(engine::Node* node, std::string_view name) {
    return node ? node->Find<T>(name) : nullptr;
}
void SetText(engine::Node* node, std::string_view name, std::string text) {
    if (auto* label = Below<engine::Text>(node, name)) label->SetText(std::move(text));
}
void SetActive(engine::Node* node, std::string_view name, bool active) {
    if (engine::Node* found = node->Find(name)) found->SetActive(active);
}

bool IsOver(const ChatMessage& invitation) { return HeartBeatController::MSecond() - invitation.TheTime > kMinute; }

// Moves the node to the same place on the other side of its parent.
void Mirror(engine::Node* node) {
    engine::RectTransform& rect = *node->Rect();
    const engine::Vec2 low = rect.AnchorMin(), high = rect.AnchorMax(), from = rect.OffsetMin(), to = rect.OffsetMax();
    rect.SetPivot({1 - rect.Pivot().x, rect.Pivot().y});
    rect.SetAnchors({1 - high.x, low.y}, {1 - low.x, high.y});
    rect.SetOffsets({-to.x, from.y}, {-from.x, to.y});
}

}  // namespace

void ChatRow::OnDisable() {
    mEntry = nullptr;
    ReleaseIcons();
}

void ChatRow::Find() {
    if (mText) return;
    mText = Below<engine::Text>(node(), "Text");
    mBubble = node()->Find("TalkBg");
    mInvite = node()->Find("Invite");
    if (mBubble) {
        PointerListener::SetClick(node()->Find("ClickIcon"), [this] {
            if (!mIsOwn && mEntry) Features::ShowSender(mEntry, node()->Find("ClickIcon"));
        });
        PointerListener::SetClick(node()->Find("Button_GoTo"), [this] { Join(); });
    } else {
        PointerListener::SetClick(node(), [this] { ShowItem(); });
    }
}

void ChatRow::Show(const ChatEntry& entry) {
    if (entry == mEntry) return;
    Find();
    mEntry = entry;
    if (!entry || !mText) return;
    mBubble ? ShowBubble() : ShowLine();
}

// ---- A row of one line (ChatLineRow.xml)

void ChatRow::ShowLine() {
    const Channel& look = LookOf(mEntry->ChatEnv);
    ChatLine::Of(*mEntry).From(mEntry->Name).ShowOn(mText);
    mText->color = TextColorHelper::GetColour(look.colour);
    SetText(node(), "channel", CommonHelper::GetTranslate(look.name));
    SetPicture(Below<engine::Image>(node(), "ChatIcon"), kAtlas, CommonHelper::GetMessyBase(look.sign));
}

void ChatRow::ShowItem() {
    if (!mEntry || !mEntry->Item) return;
    const auto place = engine::Canvas::ScreenToLocal(mText->node(), engine::Input::PointerPosition());
    if (!place || !ChatLine::IsItemAt(*mText, *place)) return;
    auto reward = std::make_shared<Msg::ItemData>();
    reward->Count = 1;
    reward->Item = std::make_shared<Msg::Item>(*mEntry->Item);
    const auto item = ItemData::Spawn();
    item->Init(reward);
    const ItemBase* row = ItemBaseManager::instance().Find(mEntry->Item->ItemId);
    constexpr int kProp = static_cast<int>(ItemMainType::Prop), kFollower = 15, kPet = 16;
    if (row && row->mainType == kProp && (row->subType == kFollower || row->subType == kPet))
        Game::WindowsMgr().ShowWindow<Tips_ModelWnd>(row);
    else
        TipsHelper::ShowEquipOrItemTips(mText->node(), item,
                                        item->IsEquip() ? OpenBuildingType::Role : OpenBuildingType::RewardWnd);
}

// ---- A row with a bubble (ChatBubble.xml)

void ChatRow::ShowBubble() {
    SetIsOwn(mEntry->PlayerId == Game::Get<CharacterDataController>().UUID());
    SetPicture(mBubble->Get<engine::Image>(), "CommonImage", mIsOwn ? "friend_popo_me" : "friend_popo_other");
    const SkinBase* skin = SkinOf(mEntry->RoleId, mEntry->SkinId);
    SetIcon(Below<engine::Image>(node(), "PlayerIcon"), EIconType::Unit, skin ? skin->ChatIcon : "");
    if (auto* name = Below<engine::Text>(node(), "name")) {
        name->SetText(engine::PlainWords(mEntry->Name));
        name->color = TextColorHelper::GetColour(mIsOwn ? Colours::Self_Name : Colours::Other_Name);
    }
    const bool isInvitation = mInvite && mEntry->Message && mEntry->Message->ChatMsgType == Msg::ChatMsgType::Team;
    mBubble->SetActive(!isInvitation);
    if (mInvite) mInvite->SetActive(isInvitation);
    if (isInvitation) return ShowInvitation();
    ChatLine::Of(*mEntry).ShowOn(mText);
    mText->color = TextColorHelper::GetColour(mIsOwn ? Colours::Channel_Self : LookOf(mEntry->ChatEnv).colour);
}

// Puts the player's own words on the right, those of others on the left.
void ChatRow::SetIsOwn(bool isOwn) {
    if (std::exchange(mIsOwn, isOwn) == isOwn) return;
    for (const char* name : {"ClickIcon", "name"})
        if (engine::Node* part = node()->Find(name)) Mirror(part);
    for (engine::Node* part : {node(), mBubble})
        if (auto* layout = part->Get<engine::LayoutGroup>()) {
            std::swap(layout->left, layout->right);
            layout->align.x = 1 - layout->align.x;
            layout->MarkDirty();
        }
    using Align = engine::Text::Align;
    if (auto* name = Below<engine::Text>(node(), "name")) name->horizontal = isOwn ? Align::End : Align::Start;
}

void ChatRow::ShowInvitation() {
    const auto& team = mEntry->Message->Info;
    const BattleBase* battle = team ? BattleBaseManager::instance().Find(team->CheckPoint) : nullptr;
    const bool isOver = IsOver(*mEntry);
    SetActive(mInvite, "Button_GoTo", battle && !isOver && !mIsOwn);
    SetActive(mInvite, "Lose", isOver);
    SetText(mInvite, "NameText",
            !battle                  ? ""
            : team->TeamTreasureData ? Features::TreasureTitle(*team->TeamTreasureData, battle->name)
                                     : CommonHelper::Format(kBattle, battle->monsterLv, battle->name));
    SetText(mInvite, "NumText", team ? engine::Format("{0}/4", team->Num) : "");
    SetIcon(Below<engine::Image>(mInvite, "Image"), EIconType::Unit, battle ? battle->Icon : "");
    static const std::map<int, const char*> kGrounds{{BattleBase::Realm, "popo3"},
                                                     {BattleBase::RealmTier, "popo3"},
                                                     {BattleBase::Boss, "popo2"},
                                                     {BattleBase::Abyss, "popo4"}};
    const auto ground = kGrounds.find(battle ? battle->levelType : BattleBase::Ordinary);
    SetPicture(mInvite->Get<engine::Image>(), kAtlas, ground == kGrounds.end() ? "popo1" : ground->second);
}

void ChatRow::Join() {
    if (!mEntry || mIsOwn || !mEntry->Message) return;
    if (IsOver(*mEntry)) return TipsWnd::ShowText(kTooLate);
    if (const auto& team = mEntry->Message->Info) Features::JoinTeam(mEntry->Message->TeamId, team->CheckPoint);
}

}  // namespace VurHotfixRunTime
