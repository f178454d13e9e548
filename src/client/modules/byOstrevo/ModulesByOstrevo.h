#pragma once

#include "runtime/Runtime.h"

class DynamicRaraClipCommandInjector;
class RaraClip;
class RaraClipDefinition;
class RaraClipFrame;

// Registers the frame labels that the modules add. Their commands are in ModuleCommands.h. They don't work in packages
// that were read before init() was called.
class ModulesByOstrevo : public Object {
    CLASS()
public:
    // Only has an effect once per run of the application.
    static void init();
    PROPERTY static bool initialized();

    // Handles the label ">": new clips begin at this frame, unless their package names another one.
    static void processInitialFrame(Text label, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> definition);
    // Returns false when it is first called for a clip and property, and true from then on. Use it for things that must
    // be done only once per clip.
    static bool installed(Ref<RaraClip> clip, Text property);

private:
    static inline Weak<DynamicRaraClipCommandInjector> _injector;
};
