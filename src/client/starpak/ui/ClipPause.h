#pragma once

#include "runtime/Runtime.h"

class RaraClip;

// Stops the clip. The returned function lets it play on, unless it has changed its frame or was emptied in the
// meantime.
Function<void()> pauseClip(const Ref<RaraClip>& clip);
