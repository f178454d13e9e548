/*
 * Lets code add steps to a group without knowing which kind of group it is. The append methods put
 * a step at the end and the prepend methods at the front; those that return a group allow calls to
 * be chained.
 */
#pragma once

#include "common/tasks/ITask.h"

class EventDispatcher;
class RaraClip;

// A task that runs other tasks as its steps.
class ITaskAggregator : public virtual ITask {
    INTERFACE()
    virtual Ref<ITaskAggregator> appendMethod(AnyFunction function, Rest arguments = {}) = 0;
    virtual void prependMethod(AnyFunction function, Rest arguments = {}) = 0;
    // The returned group can be chained on even if no pause was added.
    virtual Ref<ITaskAggregator> appendDelay(int milliseconds) = 0;
    virtual void prependDelay(int milliseconds) = 0;
    virtual void appendParallel(Ref<ITask> task1, Ref<ITask> task2 = nullptr, Ref<ITask> task3 = nullptr,
        Ref<ITask> task4 = nullptr, Ref<ITask> task5 = nullptr, Ref<ITask> task6 = nullptr, Ref<ITask> task7 = nullptr,
        Ref<ITask> task8 = nullptr) = 0;
    virtual void appendEventBasedMethodTask(
        Ref<EventDispatcher> dispatcher, Text eventType, AnyFunction function, Rest arguments = {}) = 0;
    virtual void prependEventBasedMethodTask(
        Ref<EventDispatcher> dispatcher, Text eventType, AnyFunction function, Rest arguments = {}) = 0;
    // A weight of 0 or less leaves the task's own weight unchanged.
    virtual Ref<ITaskAggregator> appendTask(Ref<ITask> task, int relativeWeight = -1) = 0;
    virtual void prependTask(Ref<ITask> task) = 0;
    virtual Ref<ITaskAggregator> appendClipPlay(
        Ref<RaraClip> clip, Text label = nullptr, bool stopOnCancel = true, Text completeEventType = "complete") = 0;
    // Unlike appendClipPlay(), this offers no choice about stopping the clip on cancel.
    virtual void prependClipPlay(Ref<RaraClip> clip, Text label = nullptr, Text completeEventType = "complete") = 0;
};
