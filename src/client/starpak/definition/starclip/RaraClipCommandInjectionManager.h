#pragma once

#include "runtime/Runtime.h"

class RaraClipDefinition;
class RaraClipFrame;

// Turns the frame labels that it knows, such as "@play", into commands and properties of the clip. It is called for
// each label while a package is read.
class IRaraClipCommandInjector : public Interface {
    INTERFACE()
    virtual void injectIfApplicable(Text label, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> definition) = 0;
};

// Passes each frame label to all injectors, which can turn it into commands of the clip. They are called in the order
// in which they were added, and have to be added again after a restart.
class RaraClipCommandInjectionManager : public Object {
    CLASS()
public:
    PROPERTY static Ref<RaraClipCommandInjectionManager> instance();
    void addRaraClipCommandInjector(Ref<IRaraClipCommandInjector> injector) { _injectors->push(injector); }
    void injectCommandByFrameLabel(Ref<RaraClipDefinition> definition, Ref<RaraClipFrame> frame, Text label);

private:
    static inline Ref<RaraClipCommandInjectionManager> _instance;
    Ref<List<Ref<IRaraClipCommandInjector>>> _injectors = make<List<Ref<IRaraClipCommandInjector>>>();
};
