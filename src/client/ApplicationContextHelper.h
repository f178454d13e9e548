#pragma once

#include "runtime/Runtime.h"

class Context;

class IApplicationContextBuilder : public Interface {
    INTERFACE()
    virtual Ref<Context> buildApplicationContext() = 0;
};

// Builds the main context, and tells who waits for it.
class ApplicationContextHelper : public Object {
    CLASS()
public:
    // Null when it fails; the log tells why.
    static Ref<Context> buildContext(Ref<IApplicationContextBuilder> builder);
    // Calls once, when the context of this run stands. A restart before that drops the callback.
    static void postInit(Function<void()> callback);
    PROPERTY static Ref<Signal<>> mainApplicationContextCreated();

private:
    static inline Ref<Signal<>> _created;
};
