#pragma once

#include "runtime/Runtime.h"

class DynamicRaraClipCommandInjector;
class RaraClip;
class RaraClipDefinition;
class RaraClipFrame;

// The frame labels that the modules add; their commands are in ModuleCommands.h. A package that was read before has
// none of them.
class ModulesByOstrevo : public Object {
    CLASS()
public:
    // Once in a run of the application.
    static void init();
    PROPERTY static bool initialized();

    // ">": new clips begin at this frame, unless their package names another.
    static void processInitialFrame(Text label, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> definition);
    // For what is done once in the life of a clip: false at the first call, true from then on.
    static bool installed(Ref<RaraClip> clip, Text property);

private:
    static inline Weak<DynamicRaraClipCommandInjector> _injector;
};
