/*
 * Records each request at once, not when its task runs, and skips an animated request that repeats
 * the last one.
 */
#include "common/gui/VisibilityHelper.h"

#include "common/gui/ClipVisibilityTask.h"
#include "common/tasks/NoOpTask.h"

Ref<ITask> VisibilityHelper::getVisibilityTask(bool visible, bool animate)
{
    if (std::exchange(_isShown, visible) == visible && animate)
        return make<NoOpTask>();
    return make<ClipVisibilityTask>(_clip, visible, animate, _prefix, !_contentAlwaysVisible);
}
