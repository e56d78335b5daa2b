#pragma once
#include "features/tasks/TaskInfo.h"

namespace VurHotfixRunTime {

// Tasks by id, in an order of their own: a new one takes the place that was freed last, else comes to the end. So a
// task that turns into the next one keeps its place, and position 0 stays the main task's.
class TaskMap {
public:
    TaskInfoPtr Find(int taskId) const;
    // Returns the task at this position; null past the end.
    TaskInfoPtr At(size_t position) const;
    size_t Count() const { return mPlaces.size() - mFree.size(); }
    void Set(int taskId, TaskInfoPtr task);
    void Remove(int taskId);
    void Clear();
    // Returns all tasks in their order.
    std::vector<TaskInfoPtr> All() const;
    // Sorts the tasks, and leaves no gaps between them.
    template <class Less>
    void Sort(Less less) {
        std::vector<TaskInfoPtr> tasks = All();
        std::stable_sort(tasks.begin(), tasks.end(), less);
        Clear();
        for (auto& task : tasks) Set(task->TaskId, task);
    }

private:
    struct Place {
        int taskId = 0;
        TaskInfoPtr task;  // null: the place is free
    };
    std::vector<Place> mPlaces;
    std::vector<size_t> mFree;  // free places, the last freed at the end
};

}  // namespace VurHotfixRunTime
