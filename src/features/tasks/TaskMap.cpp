#include "features/tasks/TaskMap.h"

namespace VurHotfixRunTime {

TaskInfoPtr TaskMap::Find(int taskId) const {
    for (const Place& place : mPlaces)
        if (place.task && place.taskId == taskId) return place.task;
    return nullptr;
}

TaskInfoPtr TaskMap::At(size_t position) const {
    for (const Place& place : mPlaces)
        if (place.task && position-- == 0) return place.task;
    return nullptr;
}

void TaskMap::Set(int taskId, TaskInfoPtr task) {
    for (Place& place : mPlaces)
        if (place.task && place.taskId == taskId) {
            place.task = std::move(task);
            return;
        }
    if (mFree.empty()) {
        mPlaces.push_back({taskId, std::move(task)});
        return;
    }
    mPlaces[mFree.back()] = {taskId, std::move(task)};
    mFree.pop_back();
}

void TaskMap::Remove(int taskId) {
    for (size_t index = 0; index < mPlaces.size(); ++index) {
        if (!mPlaces[index].task || mPlaces[index].taskId != taskId) continue;
        mPlaces[index].task = nullptr;
        mFree.push_back(index);
        return;
    }
}

void TaskMap::Clear() {
    mPlaces.clear();
    mFree.clear();
}

std::vector<TaskInfoPtr> TaskMap::All() const {
    std::vector<TaskInfoPtr> tasks;
    for (const Place& place : mPlaces)
        if (place.task) tasks.push_back(place.task);
    return tasks;
}

}  // namespace VurHotfixRunTime
