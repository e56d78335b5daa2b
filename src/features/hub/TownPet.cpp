/*
 * Leads a pet round a list of points near a building. ReadRoute parses the points, Start creates a
 * root node that moves and a pet node that carries the figure, and Update runs to the current
 * point, rests there and picks the next. Three flags mark what is still to do at the current point
 * and are set again together when the rest ends.
 */
#include "features/hub/TownPet.h"

#include <nlohmann/json.hpp>

#include "engine/Scene.h"
#include "engine/world/Skeleton.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

std::vector<TownPet::Behavio> TownPet::ReadRoute(const std::string& text) {
    std::vector<Behavio> route;
    try {
        for (const auto& point : nlohmann::json::parse(text)) {
            const auto& at = point.at("Point");
            route.push_back({{at.at("x"), at.at("y"), at.at("z")},
                             point.at("animaName"),
                             point.at("delay"),
                             point.at("sr"),
                             point.at("acceleration"),
                             point.at("Order"),
                             point.at("size")});
        }
    } catch (const std::exception& error) {
        Logger::LogErrorFormat("the pet's round: {0}", error.what());
        // Drops the points read before the error, so the caller gets the whole round or nothing.
        route.clear();
    }
    return route;
}

void TownPet::Start(engine::Node* anchor, std::vector<Behavio> route) {
    Stop();
    // Two points are the least, because the pet starts at the second and runs to the first. An
    // earlier walk has already ended here, even if the new one is refused.
    if (!anchor || route.size() < 2) return;
    mRoute = std::move(route);
    mAnchor = anchor;
    mRoot = engine::Node::Create("root", anchor->Parent());
    mRoot->SetLocalPosition(anchor->LocalPosition() + mRoute[1].Point);
    mPet = engine::Node::Create("pet", mRoot);
    mRoot->SetLayer(anchor->Layer(), true);
    mIndex = 0;
    isRun = isMove = isanimaName = true;
    mDelay = 0;

    mFigure = HeldBundle(EABType::UnitSkeletonInfo, "4");
    auto* skeleton = mPet->Add<engine::Skeleton>();
    skeleton->data = mFigure.Asset<engine::SkeletonData>();
    skeleton->sortingLayer = engine::Layers::SortingNumber("House_Building");
}

void TownPet::Stop() {
    if (mRoot) mRoot->Destroy();
    mFigure.Release();
}

void TownPet::Play(const std::string& clip, const Behavio& at) {
    auto* skeleton = mPet->Get<engine::Skeleton>();
    skeleton->sortingOrder = at.Order;
    skeleton->Play(clip, true);
}

void TownPet::Update(float deltaTime) {
    if (!mRoot || !mPet || !mAnchor) return;
    const Behavio& to = mRoute[mIndex];
    const engine::Vec3 target = mAnchor->LocalPosition() + to.Point;
    if (std::exchange(isRun, false)) {
        mPet->SetLocalScale(engine::Vec3::One() * to.size);
        Play("run", to);
    }
    if (isMove) RunTowards(target, to, deltaTime);
    // Each step covers a part of the way that is left, so the pet may never reach the exact point
    // and needs this tolerance.
    constexpr float kArrived = 0.2236f;  // distance at which the pet has arrived
    if ((target - mRoot->LocalPosition()).Length() > kArrived) return;

    isMove = false;
    if (std::exchange(isanimaName, false)) Play(to.animaName, to);
    // The frame of arrival counts towards the rest already; a delay of 0 ends it in the same
    // update.
    mDelay += deltaTime;
    if (mDelay < to.delay) return;
    mDelay = 0;
    isMove = isanimaName = isRun = true;
    mIndex = (mIndex + 1) % mRoute.size();
}

// Moves the pet towards the target, equally fast at any frame rate.
void TownPet::RunTowards(engine::Vec3 target, const Behavio& to, float deltaTime) {
    constexpr float kFramesPerSecond = 60;
    const float part = std::clamp(to.sr * std::clamp(to.acceleration, 0.0f, 1.0f), 0.0f, 1.0f);
    const engine::Vec3 from = mRoot->LocalPosition();
    const engine::Vec3 way = target - from;
    // Part is the share of the remaining way run in 1/60 second. At 0.1, a frame of 1/30 second
    // covers 1 - 0.9² = 0.19, as much as two short frames.
    mRoot->SetLocalPosition(from + way * (1 - std::pow(1 - part, deltaTime * kFramesPerSecond)));
    mPet->Get<engine::Skeleton>()->flipX = way.x < 0;
}

}  // namespace VurHotfixRunTime
