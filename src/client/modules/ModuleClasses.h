#pragma once

#include "runtime/Runtime.h"

// The classes of the module features, by their simple names. Where the module packages carry a class of the same full
// name, it takes the place of the program's. A name that the program doesn't have is an error.
class ModuleClasses : public Object {
    CLASS()
public:
    // A Class, or a script's.
    static Ref<Object> find(Text name);
    static Ref<Object> create(Text name, Rest arguments = {});
    static Value getStatic(Text name, Text member);
    static Value callStatic(Text name, Text operation, Rest arguments = {});
    // Of the class's `instance`; null while it has none.
    static Value callInstance(Text name, Text operation, Rest arguments = {});
    static Value getOfInstance(Text name, Text member);

    // For what lives outside the context: its callbacks end with this run of the application.
    static void endWithRun(Ref<Object> object);
};

// A row of the tables by which the modules start: a static operation, or one of a new object.
struct ModuleStep {
    enum Receiver { Static, NewObject };

    const char* className;
    const char* operation;
    Receiver receiver = Static;
    bool (*isWanted)() = nullptr;

    static bool inMirtaz();
    static void run(std::span<const ModuleStep> steps);
};
