#pragma once
#include <deque>

#include "standard.h"

// A queue, first in, first out, which is read from the oldest to the newest item.
template <class T>
class EQueue {
public:
    void Enqueue(T item) { mItems.push_back(std::move(item)); }
    // Removes and returns the oldest item; throws std::out_of_range if the queue is empty.
    T Dequeue() {
        if (mItems.empty()) throw std::out_of_range("the queue is empty");
        T first = std::move(mItems.front());
        mItems.pop_front();
        return first;
    }
    size_t Count() const { return mItems.size(); }
    bool Empty() const { return mItems.empty(); }
    void Clear() { mItems.clear(); }
    auto begin() const { return mItems.begin(); }
    auto end() const { return mItems.end(); }

private:
    std::deque<T> mItems;
};
