/*
 * Tests the label for X first, so X wins if a clip has both; with neither, it throws.
 */
#include "common/gui/Axis.h"

#include "starpak/ui/RaraClip.h"

Text Axis::nameFor(const Ref<RaraClip>& clip)
{
    for (const char* name : {"X", "Y"})
        if (clip->hasLabel(Text("@") + name + "_Axis"))
            return name;
    throw Error("Could not determine Scroll Axis");
}
