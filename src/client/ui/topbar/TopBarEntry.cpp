/*
 * Turns a click into a sequence: the pre-click task runs first, unless it is null, and then
 * handleClick.
 */
#include "ui/topbar/TopBarEntry.h"

#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"

TopBarEntry::TopBarEntry() : _preClickTask(make<NoOpTask>()) {}

void TopBarEntry::onClicked()
{
    auto steps = make<TaskSequence>();
    if (_preClickTask)
        steps->appendTask(_preClickTask);
    steps->appendMethod({this, &TopBarEntry::handleClick});
    steps->execute();
}
