#pragma once

#include "runtime/Runtime.h"

class DynamicRaraClipCommandInjector;
class RaraClip;
class RaraClipDefinition;
class RaraClipFrame;

// Registers additional commands that artists can write into frame labels, such as "@fly_to". They are in
// ModuleCommands.h. They don't work in packages that were read before init() was called.
class ModulesByOstrevo : public Object {
    CLASS()
public:
    // Registers the commands. Only the first call in a run of the application has an effect.
    static void init();
    PROPERTY static bool initialized();

    // Handles the label ">": new clips begin at this frame, unless their package names another one.
    static void processInitialFrame(Text label, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> definition);
    // Returns whether this was called before for the same clip and property. Use it for things that must be done only
    // once per clip.
    static bool installed(Ref<RaraClip> clip, Text property);

private:
    static inline Weak<DynamicRaraClipCommandInjector> _injector;
};
