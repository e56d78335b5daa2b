/*
 * Parks disposed pool records in queues by class, so that a later Fetch can take them again under
 * a new id.
 */
#include "startup/basics/ObjectPool.h"

#include "startup/Game.h"
#include "startup/basics/IdGenerater.h"

namespace VurBaseFramework {

Disposer::Disposer() : mInstanceId(IdGenerater::GenerateId()) {}

void Disposer::SetIsFromPool(bool isFromPool) {
    mIsFromPool = isFromPool;
    if (isFromPool && mInstanceId == 0) mInstanceId = IdGenerater::GenerateId();
}

void Disposer::Dispose() {
    if (IsDisposed()) return;
    // The zero id makes a second Dispose return early, so one object is never parked twice.
    mInstanceId = 0;
    if (mIsFromPool) Game::ObjectPool().Recycle(std::unique_ptr<Disposer>(this));
}

void ObjectPool::Recycle(std::unique_ptr<Disposer> object) {
    // Read before the move, which leaves the pointer empty.
    const std::type_index type = typeid(*object);
    mParked[type].push_back(std::move(object));
}

size_t ObjectPool::Count() const {
    size_t count = 0;
    for (const auto& [type, parked] : mParked) count += parked.size();
    return count;
}

}  // namespace VurBaseFramework
