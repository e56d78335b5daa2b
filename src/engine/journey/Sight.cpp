#include "engine/journey/Sight.h"

#include <charconv>
#include <cstdio>

#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "engine/world/Camera.h"
#include "engine/world/Collider.h"

namespace engine {

namespace {

bool IsNamed(const Node& node, std::string_view name) {
    std::string_view own = node.Name();
    if (own == name) return true;
    constexpr std::string_view kClone = "(Clone)";
    while (own.ends_with(kClone)) own.remove_suffix(kClone.size());
    return own == name;
}

Rect Around(const Node* node, const Camera& camera) {
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (const Vec3 corner : node->Rect()->WorldCorners()) {
        const Vec3 seen = camera.WorldToScreen(corner);
        low = {std::min(low.x, seen.x), std::min(low.y, seen.y)};
        high = {std::max(high.x, seen.x), std::max(high.y, seen.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Collect(Node* node, std::string_view name, std::vector<Node*>& found) {
    if (!node->ActiveSelf()) return;
    if (IsNamed(*node, name) && VisiblePart(node)) found.push_back(node);
    for (const auto& child : node->Children()) Collect(child.get(), name, found);
}

// Takes "[2]" off the end of a name and returns 2; returns 0 when there is no number.
size_t TakeNumber(std::string_view& name) {
    const size_t open = name.ends_with(']') ? name.rfind('[') : std::string_view::npos;
    size_t number = 0;
    if (open == std::string_view::npos) return 0;
    const auto [end, error] = std::from_chars(name.data() + open + 1, name.data() + name.size() - 1, number);
    if (error != std::errc() || end != name.data() + name.size() - 1) return 0;
    name = name.substr(0, open);
    return number;
}

std::string Percent(float part) { return std::to_string(std::lround(part * 100)) + "%"; }

// Returns the colour as "#RRGGBB".
std::string Hex(Color colour) {
    std::array<char, 8> text{};
    const auto byte = [](float part) { return static_cast<unsigned>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
    std::snprintf(text.data(), text.size(), "#%02x%02x%02x", byte(colour.r), byte(colour.g), byte(colour.b));
    return text.data();
}

}  // namespace

std::vector<Node*> FindVisible(std::string_view path) {
    std::vector<Node*> around;
    for (bool first = true; first || !path.empty(); first = false) {
        const size_t end = path.find('/');
        std::string_view name = path.substr(0, end);
        path = end == std::string_view::npos ? std::string_view() : path.substr(end + 1);
        const size_t number = TakeNumber(name);
        std::vector<Node*> found;
        if (first) {
            for (const auto& root : Scene::Roots()) Collect(root.get(), name, found);
        } else {
            for (const Node* node : around)
                for (const auto& child : node->Children()) Collect(child.get(), name, found);
            std::vector<Node*> once;  // each node once: a node can stand below two of the outer nodes
            for (Node* node : found)
                if (std::find(once.begin(), once.end(), node) == once.end()) once.push_back(node);
            found = std::move(once);
        }
        if (number > 0) found = number <= found.size() ? std::vector{found[number - 1]} : std::vector<Node*>{};
        around = std::move(found);
    }
    return around;
}

std::optional<Rect> VisiblePart(const Node* node) {
    const Vec2 screen = Application::ScreenSize();
    const Camera* camera = Canvas::CameraOf(node);
    if (!camera) return std::nullopt;
    Rect part{0, 0, screen.x, screen.y};
    if (!node->Rect()) {
        const Vec2 place = camera->WorldToScreen(node->Position()).Flat();
        return part.Contains(place) ? std::optional<Rect>({place.x, place.y, 0, 0}) : std::nullopt;
    }
    const Rect own = Around(node, *camera);
    part = part.Intersect(own);
    for (const Node* at = node->Parent(); at; at = at->Parent())
        if (at->Rect() && at->Get<RectMask>()) part = part.Intersect(Around(at, *camera));
    const bool seen = (part.width > 0 || own.width == 0) && (part.height > 0 || own.height == 0);
    return seen && part.x <= screen.x && part.y <= screen.y ? std::optional(part) : std::nullopt;
}

std::optional<Vec2> ReachablePlace(Node* node, std::string& covering) {
    const auto part = VisiblePart(node);
    if (!part) return std::nullopt;
    // A box in the world is touched at its middle, unless a window lies over it.
    if (const auto* box = node->Get<BoxCollider>()) {
        const Vec2 place =
            Canvas::CameraOf(node)->WorldToScreen(node->PointToWorld({box->offset.x, box->offset.y, 0})).Flat();
        const Node* above = HitTest(place);
        if (above) covering = above->Name();
        return above ? std::nullopt : std::optional(place);
    }
    const auto reaches = [node](Vec2 place) {
        const Node* hit = HitTest(place);
        return hit && hit->IsBelow(node);
    };
    if (reaches(part->Centre())) return part->Centre();
    Node* hit = HitTest(part->Centre());
    // A node that shows nothing itself is touched at the first graphic below it that the finger reaches.
    if (!node->Get<Graphic>())
        for (const Graphic* graphic : node->GetAllBelow<Graphic>()) {
            const auto own = graphic->node()->ActiveInHierarchy() ? VisiblePart(graphic->node()) : std::nullopt;
            if (own && reaches(own->Centre())) return own->Centre();
        }
    // A label on a button may be touched: the press goes to the button.
    if (hit && node->IsBelow(hit)) {
        for (Node* at = hit; at; at = at->Parent())
            for (const auto& component : at->Components())
                if (const auto* taker = dynamic_cast<const PointerTaker*>(component.get());
                    taker && taker->TakesPresses())
                    return part->Centre();
    }
    covering = hit ? hit->Name() : "";
    return std::nullopt;
}

std::string VisibleText(const Node* node) {
    std::string all;
    for (const Text* text : node->GetAllBelow<Text>())
        if (text->ActiveAndEnabled()) all += (all.empty() ? "" : "\n") + text->Value();
    return all;
}

std::string VisibleLook(const Node* node) {
    std::string all;
    const auto add = [&all](const std::string& word) { all += (all.empty() ? "" : " ") + word; };
    for (const Graphic* graphic : node->GetAllBelow<Graphic>()) {
        if (!graphic->ActiveAndEnabled()) continue;
        const auto* image = dynamic_cast<const Image*>(graphic);
        if (image && image->sprite) add(image->sprite->Name());
        if (graphic->material == Material::Grey) add("grey");
        if (graphic->color.WithAlpha(1) != Color()) add(Hex(graphic->color));
        if (image && image->FillAmount() < 1) add(Percent(image->FillAmount()));
    }
    for (const Slider* slider : node->GetAllBelow<Slider>())
        if (slider->ActiveAndEnabled() && slider->max > slider->min)
            add(Percent((slider->Value() - slider->min) / (slider->max - slider->min)));
    return all;
}

}  // namespace engine
