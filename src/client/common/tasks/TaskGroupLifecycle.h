#pragma once

#include "runtime/Runtime.h"

class ITaskAggregator;

// Notifies whenever any task group starts, is cancelled or completes.
class TaskGroupLifecycle : public Object {
    CLASS()
public:
    using GroupSignal = Signal<Ref<ITaskAggregator>>;
    PROPERTY static Ref<GroupSignal> taskGroupStarting();
    PROPERTY static Ref<GroupSignal> taskGroupCanceling();
    PROPERTY static Ref<GroupSignal> taskGroupCompleting();
};

// Names for task groups that are created without one. The name that was added last is used first.
class TaskNames : public Object {
    CLASS()
public:
    static void add(Text name);
    // Takes the next name from the list. Returns null if there are no names left.
    static Text next();
};
