#pragma once

#include "runtime/Runtime.h"

class ITaskAggregator;

// Tells of every task group that starts, is cancelled or completes.
class TaskGroupLifecycle : public Object {
    CLASS()
public:
    using GroupSignal = Signal<Ref<ITaskAggregator>>;
    PROPERTY static Ref<GroupSignal> taskGroupStarting();
    PROPERTY static Ref<GroupSignal> taskGroupCanceling();
    PROPERTY static Ref<GroupSignal> taskGroupCompleting();
};

// Names for the next groups that are made without one; the last one is taken first.
class TaskNames : public Object {
    CLASS()
public:
    static void add(Text name);
    // Null when none is left.
    static Text next();
};
