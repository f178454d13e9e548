#pragma once

#include "runtime/Runtime.h"

class RaraClip;

// Lets a screen do something only once as long as a clip stays on the stage.
class RaraClipTaggingHelper : public Object {
    CLASS()
public:
    // Whether the clip is tagged. If not, it is from now on, until it leaves the stage.
    static bool isRunningOrTagUntilRemovedFromStage(Ref<RaraClip> clip, Text tag);
};
