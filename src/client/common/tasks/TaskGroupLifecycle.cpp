/*
 * Holds the signals that all task groups share, and a stack of names for groups created without
 * one. Signals and stack are created at their first use, and later calls get the same objects.
 */
#include "common/tasks/TaskGroupLifecycle.h"

#include "common/tasks/ITaskAggregator.h"

using GroupSignal = TaskGroupLifecycle::GroupSignal;

Ref<GroupSignal> TaskGroupLifecycle::taskGroupStarting()
{
    // The Ref is never deleted, so the signal stays usable while other static objects are
    // destroyed at exit.
    static auto& signal = *new Ref(make<GroupSignal>());
    return signal;
}

Ref<GroupSignal> TaskGroupLifecycle::taskGroupCanceling()
{
    static auto& signal = *new Ref(make<GroupSignal>());
    return signal;
}

Ref<GroupSignal> TaskGroupLifecycle::taskGroupCompleting()
{
    static auto& signal = *new Ref(make<GroupSignal>());
    return signal;
}

static std::vector<Text>& pendingNames()
{
    static auto& names = *new std::vector<Text>;
    return names;
}

void TaskNames::add(Text name) { pendingNames().push_back(std::move(name)); }

Text TaskNames::next()
{
    if (pendingNames().empty())
        return nullptr;
    Text name = pendingNames().back();
    pendingNames().pop_back();
    return name;
}
