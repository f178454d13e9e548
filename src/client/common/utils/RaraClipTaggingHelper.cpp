/*
 * Marks a clip with a client property, which a one-time listener removes when the clip leaves the
 * stage, so the tag can be set again.
 */
#include "common/utils/RaraClipTaggingHelper.h"

#include "common/utils/EventListenerHelper.h"
#include "starpak/ui/RaraClip.h"

bool RaraClipTaggingHelper::isRunningOrTagUntilRemovedFromStage(Ref<RaraClip> clip, Text tag)
{
    if (clip->containsClientProperty(tag))
        return true;
    clip->putClientProperty(tag, "1");
    EventListenerHelper::addOnce_(clip, "removedFromStage", {clip, [clip, tag] { clip->removeClientProperty(tag); }});
    return false;
}
