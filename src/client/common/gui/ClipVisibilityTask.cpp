/*
 * Moves a clip to its shown or hidden state and then completes the task. Both ways through
 * executeImpl() end in finish(), which sets the final visibility before it reports completion, so
 * whoever waits for the task finds the clip in its final state.
 */
#include "common/gui/ClipVisibilityTask.h"

#include "common/utils/ClipUtils.h"
#include "starpak/ui/RaraClip.h"

ClipVisibilityTask::ClipVisibilityTask(
    Ref<RaraClip> clip, bool visible, bool animate, Text prefix, bool enforceVisibilityOnComplete)
    : clip(std::move(clip)), visible(visible), animate(animate), prefix(std::move(prefix)),
      enforceVisibilityOnComplete(enforceVisibilityOnComplete)
{
}

void ClipVisibilityTask::executeImpl(Ref<ExecutionContext>)
{
    // The clip must be visible to play its animation, even the one for hiding.
    clip->setVisible(true);
    if (animate) {
        ClipUtils::gotoAndPlay(clip, "#" + prefix + (visible ? "Show" : "Hide"), {this, &ClipVisibilityTask::finish});
        return;
    }
    clip->gotoAndStop("#" + prefix + (visible ? "Shown" : "Hidden"));
    finish();
}

void ClipVisibilityTask::finish()
{
    // If this isn't enforced, the clip stays visible even after hiding, because executeImpl() has
    // switched it on.
    if (enforceVisibilityOnComplete)
        clip->setVisible(visible);
    dispatchComplete();
}
