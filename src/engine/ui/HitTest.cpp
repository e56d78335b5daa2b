#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Stage.h"
#include "engine/world/Camera.h"

namespace engine {

Node* HitTest(Vec2 position) {
    const Stage stage;
    const std::vector<Camera*> cameras = Camera::All();
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
        const Ray ray = (*camera)->ScreenRay(position);
        const View view = (*camera)->GetView();
        for (auto item = stage.Items().rbegin(); item != stage.Items().rend(); ++item) {
            Node* node = item->drawable->node();
            if (!item->catchesPointer || !node->Rect() || !(*camera)->Shows(node->Layer())) continue;
            const auto met = Meet(ray, node->ToWorld());
            if (!met || !node->Rect()->LocalRect().Contains(met->place)) continue;
            if (const auto clip = stage.Clip(*item, view); clip && !clip->Contains(position)) continue;
            if (static_cast<const Graphic*>(item->drawable)->CatchesAt(met->place)) return node;
        }
    }
    return nullptr;
}

}  // namespace engine
