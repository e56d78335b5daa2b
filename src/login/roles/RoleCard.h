#pragma once

namespace engine {
class Node;
}

namespace Msg {
struct CreatedRoleInfo;
}

namespace VurHotfixRunTime {

class IconOwner;

// Shows a role in the controls "Avatar", "NameText", "LevelText" and "TopGradeText" below the node.
void ShowRole(engine::Node* card, const Msg::CreatedRoleInfo& role, IconOwner& icons);
// Returns whether the role is in its second life or a later one.
bool IsTransferred(const Msg::CreatedRoleInfo& role);

}  // namespace VurHotfixRunTime
