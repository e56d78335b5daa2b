#include "framework/objects/ReferencePool.h"

#include "startup/log/Logger.h"

namespace VurHotfixFramework {

namespace {

using Queue = std::deque<std::unique_ptr<ReferenceDisposer>>;

struct Pool {
    std::mutex lock;
    std::unordered_map<std::type_index, Queue> parked;
};

// Returns the pool, which is never destroyed: objects come back to it until the very end of the program.
Pool& ThePool() {
    static auto* pool = new Pool;
    return *pool;
}

}  // namespace

void Recycler::operator()(ReferenceDisposer* reference) const {
    std::unique_ptr<ReferenceDisposer> owned(reference);
    reference->Dispose();
    ReferencePool::Recycle(std::move(owned));
}

std::unique_ptr<ReferenceDisposer> ReferencePool::Take(const std::type_info& type) {
    Pool& pool = ThePool();
    const std::lock_guard guard(pool.lock);
    Queue& queue = pool.parked[type];
    if (queue.empty()) return nullptr;
    auto reference = std::move(queue.front());
    queue.pop_front();
    return reference;
}

void ReferencePool::Recycle(std::unique_ptr<ReferenceDisposer> reference) {
    if (!reference) return Logger::LogError("Reference is invalid.");
    Pool& pool = ThePool();
    const std::type_info& type = typeid(*reference);
    const std::lock_guard guard(pool.lock);
    pool.parked[type].push_back(std::move(reference));
}

int ReferencePool::Count() {
    Pool& pool = ThePool();
    const std::lock_guard guard(pool.lock);
    return static_cast<int>(pool.parked.size());
}

int ReferencePool::Count(const std::type_info& type) {
    Pool& pool = ThePool();
    const std::lock_guard guard(pool.lock);
    const auto queue = pool.parked.find(type);
    return queue == pool.parked.end() ? 0 : static_cast<int>(queue->second.size());
}

void ReferencePool::Clear(const std::type_info& type) {
    Queue gone;
    Pool& pool = ThePool();
    const std::lock_guard guard(pool.lock);
    if (const auto queue = pool.parked.find(type); queue != pool.parked.end()) gone.swap(queue->second);
}

void ReferencePool::ClearAll() {
    std::unordered_map<std::type_index, Queue> gone;
    Pool& pool = ThePool();
    const std::lock_guard guard(pool.lock);
    gone.swap(pool.parked);
}

}  // namespace VurHotfixFramework
