#include <SDL_image.h>

#include <thread>

#include "support/PictureTest.h"

#include "engine/FrameLoop.h"
#include "engine/draw/WindowRenderer.h"
#include "engine/world/Camera.h"
#include "engine/world/SpriteRenderer.h"

using namespace engine;

namespace {

constexpr const char *kBlack = "#000000", *kRed = "#FF0000", *kBlue = "#0000FF", *kWhite = "#FFFFFF",
                     *kGrey = "#4C4C4C";

class Drawing : public PictureTest {};

// Paints a red border of 4 pixels around green, the upper left corner blue.
uint32_t Framed(int x, int y) {
    if (x < 4 && y < 4) return 0xFF0000FF;
    return x < 4 || y < 4 || x >= 12 || y >= 12 ? 0xFFFF0000 : 0xFF00FF00;
}

// Returns the file of a picture of 4 x 2 pixels, the left half red.
std::string RedPicture() {
    const auto painted = Paint(4, 2, [](int x, int) { return x < 2 ? 0xFFFF0000u : 0x80FFFFFFu; });
    std::string file(1000, '\0');
    IMG_SavePNG_RW(painted->Surface(), SDL_RWFromMem(file.data(), static_cast<int>(file.size())), 1);
    return file;
}

}  // namespace

TEST_F(Drawing, CountsUpwardsFromTheLowerLeftCorner) {
    AddImage({10, 20, 30, 10}, "red");
    Draw();
    EXPECT_EQ(At(10, 20), kRed);
    EXPECT_EQ(At(39, 29), kRed);
    EXPECT_EQ(At(9, 20), kBlack);
    EXPECT_EQ(At(40, 29), kBlack);
    EXPECT_EQ(At(10, 30), kBlack);
    EXPECT_EQ(At(10, 19), kBlack);
}

TEST_F(Drawing, FollowsOrderThenHierarchy) {
    Image* first = AddImage({0, 0, 50, 50}, "red");
    Image* second = AddImage({0, 0, 50, 50}, "blue");
    Draw();
    EXPECT_EQ(At(5, 5), kBlue);
    first->node()->SetAsLastSibling();
    Draw();
    EXPECT_EQ(At(5, 5), kRed);
    auto* raised = second->node()->Add<Canvas>();
    raised->sortingOrder = 5;
    Draw();
    EXPECT_EQ(At(5, 5), kRed) << "an order that overrides nothing";
    raised->overrideSorting = true;
    Draw();
    EXPECT_EQ(At(5, 5), kBlue);
}

TEST_F(Drawing, SortsSpritesAndGraphicsTogether) {
    const auto texture = Paint(8, 8, [](int, int) { return 0xFF0000FF; });
    Sprite sprite("", texture.get(), {0, 0, 8, 8}, {0, 0});
    sprite.pixelsPerUnit = 1;
    AddImage({0, 0, 50, 50}, "red");
    auto* figure = Add({10, 10, 0, 0})->Add<SpriteRenderer>();
    figure->sprite = &sprite;
    figure->sortingOrder = 1;
    Draw();
    EXPECT_EQ(At(12, 12), kBlue);
    canvas->Get<Canvas>()->sortingOrder = 2;
    Draw();
    EXPECT_EQ(At(12, 12), kRed);
    figure->sortingLayer = 1;
    Draw();
    EXPECT_EQ(At(12, 12), kBlue);
}

TEST_F(Drawing, HidesWhatIsInactiveFadedOrOfAnotherLayer) {
    Image* image = AddImage({0, 0, 50, 50}, "white");
    auto* group = image->node()->Add<CanvasGroup>();
    group->alpha = 0.5f;
    Draw();
    EXPECT_EQ(At(5, 5), "#808080");
    group->alpha = std::nanf("");
    Draw();
    EXPECT_EQ(At(5, 5), kBlack);
    group->alpha = 7;
    Draw();
    EXPECT_EQ(At(5, 5), kWhite);
    image->SetEnabled(false);
    Draw();
    EXPECT_EQ(At(5, 5), kBlack);
    image->SetEnabled(true);
    image->node()->SetLayer(Layers::Number("HUD"));
    Draw();
    EXPECT_EQ(At(5, 5), kBlack);
}

TEST_F(Drawing, ClipsToAllMasksAround) {
    Node* outer = Add({10, 10, 40, 40});
    outer->Add<RectMask>();
    Node* inner = Add({20, 20, 60, 60}, outer);
    inner->Add<RectMask>();
    AddImage({-100, -100, 300, 300}, "red", inner);
    AddImage({60, 0, 10, 10}, "blue");
    Draw();
    EXPECT_EQ(At(30, 30), kRed);
    EXPECT_EQ(At(49, 49), kRed);
    EXPECT_EQ(At(29, 35), kBlack);
    EXPECT_EQ(At(50, 35), kBlack);
    EXPECT_EQ(At(65, 5), kBlue);
}

TEST_F(Drawing, FiguresMayReachBeyondAMask) {
    const auto texture = Paint(8, 8, [](int, int) { return 0xFFFF0000; });
    Sprite sprite("", texture.get(), {0, 0, 8, 8}, {0, 0});
    sprite.pixelsPerUnit = 1;
    Node* list = Add({0, 0, 30, 30});
    list->Add<RectMask>();
    auto* figure = Add({26, 10, 0, 0}, list)->Add<SpriteRenderer>();
    figure->sprite = &sprite;
    Draw();
    EXPECT_EQ(At(28, 12), kRed);
    EXPECT_EQ(At(32, 12), kBlack);
    figure->cutByMasks = false;
    Draw();
    EXPECT_EQ(At(32, 12), kRed);
}

TEST_F(Drawing, KeepsTheBordersOfSlicedPictures) {
    const auto texture = Paint(16, 16, Framed);
    Sprite sprite("", texture.get(), {0, 0, 16, 16});
    sprite.left = sprite.right = sprite.top = sprite.bottom = 4;
    Image* image = AddImage({0, 0, 80, 60}, "white");
    image->sprite = &sprite;
    image->type = Image::Type::Sliced;
    Draw();
    EXPECT_EQ(At(3, 56), kBlue);
    EXPECT_EQ(At(4, 56), kRed);
    EXPECT_EQ(At(40, 55), "#00FF00");
    EXPECT_EQ(At(76, 30), kRed);
    EXPECT_EQ(At(75, 30), "#00FF00");

    image->node()->Rect()->SetSize({4, 4});  // the picture is now smaller than its borders
    Draw();
    EXPECT_EQ(At(0, 3), kBlue);
    EXPECT_EQ(At(3, 0), kRed);
}

TEST_F(Drawing, FillsBarsAndRings) {
    Image* image = AddImage({0, 0, 100, 100}, "white");
    image->type = Image::Type::Filled;
    image->SetFillAmount(0.25f);
    Draw();
    EXPECT_EQ(At(24, 50), kWhite);
    EXPECT_EQ(At(25, 50), kBlack);
    image->fillFromEnd = true;
    Draw();
    EXPECT_EQ(At(74, 50), kBlack);
    EXPECT_EQ(At(75, 50), kWhite);

    image->fillFromEnd = false;
    image->fill = Image::Fill::Radial;
    image->SetFillAmount(0.3f);  // the ring ends a little past three o'clock
    Draw();
    EXPECT_EQ(At(55, 90), kWhite);
    EXPECT_EQ(At(90, 45), kWhite);
    EXPECT_EQ(At(45, 90), kBlack);
    EXPECT_EQ(At(90, 10), kBlack);

    struct {
        float given, shown;
    } const cases[]{
        {0.0f / std::numeric_limits<float>::min() * 0, 0}, {std::nanf(""), 0}, {-0.6f, 0}, {1.5f, 1}, {INFINITY, 1}};
    for (const auto& one : cases) {
        image->SetFillAmount(one.given);
        EXPECT_EQ(image->FillAmount(), one.shown) << one.given;
    }
}

TEST_F(Drawing, TintsGreysAndAdds) {
    const auto texture = Paint(4, 4, [](int, int) { return 0xFFFF0000; });
    Sprite sprite("", texture.get(), {0, 0, 4, 4});
    Image* image = AddImage({0, 0, 50, 50}, "grey");
    image->sprite = &sprite;
    Draw();
    EXPECT_EQ(At(5, 5), "#800000");
    image->color = {};
    image->material = Material::Grey;
    Draw();
    EXPECT_EQ(At(5, 5), "#4C4C4C");
    image->material = Material::Additive;
    AddImage({0, 0, 50, 50}, "#102030")->node()->SetAsFirstSibling();
    Draw();
    EXPECT_EQ(At(5, 5), "#FF2030");
}

TEST_F(Drawing, TurnsAndMirrors) {
    const auto texture = Paint(2, 1, [](int x, int) { return x ? 0xFF0000FF : 0xFFFF0000; });
    Sprite sprite("", texture.get(), {0, 0, 2, 1});
    Image* image = AddImage({50, 50, 40, 20}, "white");
    image->sprite = &sprite;
    image->node()->SetLocalScale({-1, 1, 0});  // figures with a depth of 0 are drawn as well
    Draw();
    EXPECT_EQ(At(12, 60), kBlue);
    EXPECT_EQ(At(48, 60), kRed);
    image->node()->SetLocalScale(Vec3::One());
    image->node()->SetLocalEulerAngles({0, 0, 90});
    Draw();
    EXPECT_EQ(At(40, 52), kRed);
    EXPECT_EQ(At(40, 88), kBlue);
    EXPECT_EQ(At(55, 60), kBlack);
}

// A picture's two triangles must not both paint the pixels on their seam.
TEST_F(Drawing, LeavesNoSeamsInTurnedPictures) {
    Image* image = AddImage({100, 20, 50, 50}, "#FFFFFF80");
    image->node()->SetLocalEulerAngles({0, 0, 30});
    Draw();
    for (int y = 45; y < 60; ++y)
        for (int x = 90; x < 110; ++x) ASSERT_EQ(At(x, y), "#808080") << x << ' ' << y;
}

// A turned picture's far side looks narrower. Its middle stays at the node's middle, and level lines stay level.
TEST_F(Drawing, LaysPicturesThatLeadAwayAsTheyAreSeen) {
    Node* eye = Node::Create("eye");
    eye->SetPosition({0, 0, -10});
    auto* camera = eye->Add<Camera>();
    camera->orthographic = false;
    camera->fieldOfView = 90;
    camera->cullingMask = Layers::Mask({"Unit"});
    const auto texture = Paint(20, 20, [](int x, int y) {
        return y > 9 ? 0xFFFFFFFF : x < 10 ? 0xFFFF0000 : 0xFF0000FF;
    });
    Sprite sprite("", texture.get(), {0, 0, 20, 20});
    sprite.pixelsPerUnit = 2;
    Node* unit = Node::Create("unit");
    unit->SetLayer(Layers::Number("Unit"));
    unit->SetLocalEulerAngles({0, 60, 0});
    unit->Add<SpriteRenderer>()->sprite = &sprite;
    Draw();
    EXPECT_EQ(At(97, 55), kRed);
    EXPECT_EQ(At(103, 55), kBlue);
    for (int x = 103; x < 121; ++x) {
        EXPECT_EQ(At(x, 46), "#FFFFFF") << x;
        EXPECT_EQ(At(x, 53), kBlue) << x;
    }
}

TEST_F(Drawing, DrawsCamerasByDepthAndDistance) {
    Node* eye = Node::Create("eye");
    eye->SetPosition({0, 0, -10});
    auto* camera = eye->Add<Camera>();
    camera->orthographic = false;
    camera->fieldOfView = 90;  // the camera sees 20 units of height at a distance of 10
    camera->cullingMask = Layers::Mask({"Unit"});
    camera->background = Color::Parse("blue");
    camera->depth = -1;
    const auto texture = Paint(1, 1, [](int, int) { return 0xFFFF0000; });
    Sprite sprite("", texture.get(), {0, 0, 1, 1});
    sprite.pixelsPerUnit = 0.5f;
    Node* unit = Node::Create("unit");
    unit->SetLayer(Layers::Number("Unit"));
    unit->Add<SpriteRenderer>()->sprite = &sprite;
    AddImage({0, 0, 10, 10}, "white");
    Draw();
    EXPECT_EQ(At(5, 5), kWhite);
    EXPECT_EQ(At(20, 20), kBlue);
    EXPECT_EQ(At(104, 50), kRed);
    EXPECT_EQ(At(106, 50), kBlue);
    unit->SetPosition({0, 0, 10});  // twice as far from the camera
    Draw();
    EXPECT_EQ(At(101, 50), kRed);
    EXPECT_EQ(At(104, 50), kBlue);
    unit->SetPosition({0, 0, -20});
    Draw();
    EXPECT_EQ(At(100, 50), kBlue) << "behind the camera";

    camera->grey = true;
    unit->SetPosition({});
    Draw();
    EXPECT_EQ(At(100, 50), "#4C4C4C");
    camera->grey = false;
    camera->blur = true;
    Draw();
    EXPECT_NE(At(107, 50), kBlue);
    EXPECT_EQ(At(5, 5), kWhite) << "what comes later stays sharp";
}

TEST_F(Drawing, FindsPlacesOnTheScreenAndBack) {
    Node* node = Add({30, 40, 20, 20});
    EXPECT_EQ(Canvas::WorldToScreen(node->Position(), node->Layer()), (Vec2{30, 40}));
    const auto local = Canvas::ScreenToLocal(node, {35, 47});
    ASSERT_TRUE(local);
    EXPECT_NEAR(local->x, 5, 0.001f);
    EXPECT_NEAR(local->y, 7, 0.001f);
    node->SetLocalEulerAngles({0, 90, 0});
    EXPECT_FALSE(Canvas::ScreenToLocal(node, {35, 47})) << "seen from its edge";

    Node* eye = Node::Create("eye");
    auto* camera = eye->Add<Camera>();
    camera->orthographic = false;
    eye->SetPosition({3, 4, -10});
    eye->SetLocalEulerAngles({10, 20, 0});
    const Vec3 point{1, 2, 5}, seen = camera->WorldToScreen(point), back = camera->ScreenToWorld(seen);
    EXPECT_LT((back - point).Length(), 0.001f);
    const Ray ray = camera->ScreenRay(seen.Flat());
    const Vec3 way = point - ray.origin;
    EXPECT_LT((ray.origin + ray.direction * way.Length() - point).Length(), 0.001f);
}

TEST_F(Drawing, ScalesTheCanvasToTheScreen) {
    struct {
        int width, height;
        Vec2 size;
    } const cases[]{
        {1280, 720, {1280, 720}}, {2400, 1080, {1600, 720}}, {1024, 768, {1280, 960}}, {360, 640, {1280, 2275.56f}}};
    auto* scaler = canvas->Get<CanvasScaler>();
    scaler->referenceResolution = {1280, 720};
    for (const auto& one : cases) {
        Application::SetScreenSize(one.width, one.height);
        scaler->Apply();
        EXPECT_LT((canvas->Rect()->Size() - one.size).Length(), 0.01f) << one.width;
        const Vec3 corner = canvas->Rect()->WorldCorners()[2];
        const Vec2 seen = Canvas::WorldToScreen(corner, canvas->Layer());
        EXPECT_LT((seen - Vec2{static_cast<float>(one.width), static_cast<float>(one.height)}).Length(), 0.01f)
            << one.width;
    }
}

TEST_F(Drawing, SurvivesDivisionsByNothing) {
    const float none = 0, broken[]{none / none, 1 / none, -1 / none, 1e30f};
    for (const float value : broken) {
        for (const float angle : {0.0f, 30.0f}) {
            Node* node = AddImage({0, 0, 10, 10}, "red")->node();
            node->Add<Text>()->SetText("一");
            node->Add<RectMask>();
            node->SetLocalEulerAngles({0, 0, angle});
            node->SetLocalScale({value, 1, 1});
            AddImage({0, 0, 10, 10}, "red")->node()->Rect()->SetSize({value, value});
        }
    }
    AddImage({50, 50, 10, 10}, "white");
    Draw();
    EXPECT_EQ(At(55, 55), kWhite);
}

TEST_F(Drawing, PicturesComeBackWhenTheirPixelsAreNeeded) {
    const auto picture = Texture::Read("picture", HeldBytes(RedPicture()));
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->Width(), 4);
    const auto corner = [](Texture* texture) { return *static_cast<uint32_t*>(texture->Surface()->pixels); };
    EXPECT_EQ(corner(picture.get()), 0xFFFF0000u);
    picture->FreePixels();
    EXPECT_EQ(corner(picture->Grey()), 0xFF4C4C4Cu);
    EXPECT_EQ(corner(picture.get()), 0xFFFF0000u);
    EXPECT_FALSE(Texture::Read("picture", HeldBytes("no picture")));
}

// A graphics card holds its own copy of a picture, and gets a new one after it has lost everything. Frames never wait
// for the pixels: a picture that comes late is drawn late, and one that turns grey keeps its colours until its grey
// copy is there.
TEST_F(Drawing, PicturesAreUploadedAgainAfterTheDeviceWasLost) {
    const auto picture = Texture::Read("picture", HeldBytes(RedPicture()));
    auto* image = Add({10, 10, 40, 20})->Add<RawImage>();
    image->texture = picture.get();
    std::unique_ptr<SDL_Surface, Free> screen(
        SDL_CreateRGBSurfaceWithFormat(0, kWidth, kHeight, 32, SDL_PIXELFORMAT_ARGB8888));
    WindowRenderer renderer(SDL_CreateSoftwareRenderer(screen.get()));
    const auto drawn = [&] {
        DrawScene(renderer);
        this->picture.reset(renderer.Picture());
        EXPECT_EQ(At(5, 20), kBlack);
        return At(20, 20);
    };
    const auto comes = [&](const std::string& before, const std::string& after) {
        EXPECT_EQ(drawn(), before);
        for (int frame = 0; frame < 5000 && drawn() != after; ++frame) {
            FrameLoop::Step(0.001f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_EQ(drawn(), after);
        EXPECT_EQ(drawn(), after);
    };
    comes(kBlack, kRed);
    image->material = Material::Grey;
    comes(kRed, kGrey);
    renderer.Renew();
    comes(kBlack, kGrey);
}

// After a loss the system may refuse a new renderer for a while.
TEST_F(Drawing, ALostPictureComesBackInALaterFrame) {
    const std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> window(
        SDL_CreateWindow("", 0, 0, kWidth, kHeight, SDL_WINDOW_HIDDEN), SDL_DestroyWindow);
    const auto allow = [](const char* driver) { SDL_SetHint(SDL_HINT_RENDER_DRIVER, driver); };
    allow("software");
    WindowRenderer renderer(WindowRenderer::OpenHardware(window.get()));
    allow("none");
    renderer.Renew();
    EXPECT_FALSE(renderer.Picture());
    renderer.Present();
    allow("software");
    renderer.Present();
    renderer.Clear({1, 0, 0, 1});
    picture.reset(renderer.Picture());
    ASSERT_TRUE(picture);
    EXPECT_EQ(At(5, 5), kRed);
}
