/*
 * Looks up a reel's stop delay, treating a null list like one that is too short for the reel.
 */
#include "v00/ui/slot/reels/StopReelsContext.h"

#include "platform/log/Log.h"

static constinit Log logger(StopReelsContext::record);

int StopReelsContext::delayOf(Ref<List<int>> delays, int reelNumber)
{
    if (delays && reelNumber >= 0 && reelNumber < delays->size())
        return delays[reelNumber];
    logger.warn("The spin properties lack a delay for reel {0}", reelNumber);
    return 0;
}
