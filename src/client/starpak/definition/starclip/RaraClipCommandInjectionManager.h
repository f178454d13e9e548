#pragma once

#include "runtime/Runtime.h"

class RaraClipDefinition;
class RaraClipFrame;

// Turns frame labels that it knows into commands and properties, while a clip is compiled.
class IRaraClipCommandInjector : public Interface {
    INTERFACE()
    virtual void injectIfApplicable(Text label, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> definition) = 0;
};

// Offers each label to all injectors, in the order in which they were added. Each run of the application begins
// without any.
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
