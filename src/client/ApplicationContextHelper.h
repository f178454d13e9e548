#pragma once

#include "runtime/Runtime.h"

class Context;

class IApplicationContextBuilder : public Interface {
    INTERFACE()
    virtual Ref<Context> buildApplicationContext() = 0;
};

// Builds the main context, which contains the objects that live as long as a run of the application (see Context.h).
// Notifies those who wait for it.
class ApplicationContextHelper : public Object {
    CLASS()
public:
    // Builds the main context. Returns null and logs the error if that fails.
    static Ref<Context> buildContext(Ref<IApplicationContextBuilder> builder);
    // Calls the callback once, when the main context has been built. A restart before that removes the callback.
    static void postInit(Function<void()> callback);
    PROPERTY static Ref<Signal<>> mainApplicationContextCreated();

private:
    static inline Ref<Signal<>> _created;
};
