#pragma once
#include "engine/Component.h"
#include "framework/Provided.h"
#include "ui/pictures/IconOwner.h"

struct SkinBase;

namespace engine {
class Text;
}

namespace Msg {
struct NorAttr;
}

namespace VurHotfixRunTime {

// What the cell asks of the features above (Provided.h).
namespace Features {
// Writes the level, "Lv12"; for a player with a top grade (beyond the highest level), writes "+5" in gold instead.
inline Provided<void(engine::Text* text, int level, int topGrade)> ShowLevel =
    OrPending("TopGradeController::RefreshTextFont");
}  // namespace Features

// A player as others see him. PersonInfo::Of(*member) reads him from any record about a player.
struct PersonInfo {
    template <class Record>
    static PersonInfo Of(const Record& record);

    int64_t id = 0;
    int uid = 0;  // the short number by which players find each other
    std::string name;
    int role = 0, skin = 0;  // the unit of the player's class, and the skin's number
    int level = 0, topGrade = 0;
    bool isHeir = false;  // the character is in its second life or a later one
    bool isOnline = true;

private:
    void Take(const Msg::NorAttr* more);
};

// The cell that shows a player: portrait, name, level, whether he is online. It fills a node made from the shared
// template PersonCell, or any other with children of the same names; those that are missing are skipped. What a list
// shows besides (a rank, a score, buttons) its windows write themselves.
//
//   mMembers.Fill(members, &Member::PlayerId, [](engine::Node* row, const Member& member) {
//       PersonCell::Show(row, PersonInfo::Of(member));
//   });
class PersonCell final : public engine::Component, IconOwner {
public:
    using Portrait = std::string SkinBase::*;
    // Shows a player. The portrait stays empty for a skin that no table has. Names are shown as they were typed.
    static void Show(engine::Node* cell, const PersonInfo& person);
    static void Show(engine::Node* cell, const PersonInfo& person, Portrait portrait);

    std::unique_ptr<engine::Component> Copy() const override { return std::make_unique<PersonCell>(); }
    void OnEnable() override;
    void OnDisable() override { ReleaseIcons(); }

private:
    void ShowPortrait();

    std::string mPortrait;
    bool mIsOnline = true;
};

// Reads each field under the name that this record has for it.
template <class Record>
PersonInfo PersonInfo::Of(const Record& record) {
    PersonInfo person;
    if constexpr (requires { record.PlayerId; })
        person.id = record.PlayerId;
    else if constexpr (requires { record.MemberId; })
        person.id = record.MemberId;
    else if constexpr (requires { record.PId; })
        person.id = record.PId;
    if constexpr (requires { record.Uid; }) person.uid = static_cast<int>(record.Uid);

    if constexpr (requires { record.Name; })
        person.name = record.Name;
    else if constexpr (requires { record.PlayerName; })
        person.name = record.PlayerName;
    else if constexpr (requires { record.MemberName; })
        person.name = record.MemberName;

    if constexpr (requires { record.PRoleId; })
        person.role = static_cast<int>(record.PRoleId);
    else if constexpr (requires { record.UnitId; })
        person.role = static_cast<int>(record.UnitId);
    else
        person.role = static_cast<int>(record.RoleId);
    if constexpr (requires { record.SkinId; }) person.skin = static_cast<int>(record.SkinId);

    if constexpr (requires { record.Level; })
        person.level = static_cast<int>(record.Level);
    else if constexpr (requires { record.PlayerLv; })
        person.level = static_cast<int>(record.PlayerLv);
    else if constexpr (requires { record.MemberLv; })
        person.level = static_cast<int>(record.MemberLv);
    else if constexpr (requires { record.Plv; })
        person.level = static_cast<int>(record.Plv);
    else if constexpr (requires { record.Lv; })
        person.level = static_cast<int>(record.Lv);

    if constexpr (requires { record.Online; })
        person.isOnline = record.Online;
    else if constexpr (requires { record.IsOnline; })
        person.isOnline = record.IsOnline;
    if constexpr (requires { record.NorAttr; }) person.Take(record.NorAttr.get());
    return person;
}

}  // namespace VurHotfixRunTime
