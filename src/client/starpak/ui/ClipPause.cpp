/*
 * Shares a flag between a one-time frame listener and the returned function, so that playing on
 * doesn't override a later jump.
 */
#include "starpak/ui/ClipPause.h"

#include "starpak/ui/RaraClip.h"

Function<void()> pauseClip(const Ref<RaraClip>& clip)
{
    clip->stop();
    auto hasChanged = std::make_shared<bool>(false);
    clip->frameChanged()->addOnce(clip, [hasChanged] { *hasChanged = true; });
    return {clip, [clip, hasChanged] {
                if (!*hasChanged && clip->currentFrame() >= 0)
                    clip->play();
            }};
}
