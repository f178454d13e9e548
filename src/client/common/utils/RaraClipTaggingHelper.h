#pragma once

#include "runtime/Runtime.h"

class RaraClip;

// Lets a screen do something only once while a clip is on the stage.
class RaraClipTaggingHelper : public Object {
    CLASS()
public:
    // Returns true if the clip already has the tag. If not, adds the tag until the clip leaves the stage.
    static bool isRunningOrTagUntilRemovedFromStage(Ref<RaraClip> clip, Text tag);
};
