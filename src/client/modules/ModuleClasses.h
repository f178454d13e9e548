#pragma once

#include "runtime/Runtime.h"

// The classes of the module features, by their simple names. Where the module packages carry a class of the same full
// name, it takes the place of the program's. What neither has is passed over: the answer is null.
class ModuleClasses : public Object {
    CLASS()
public:
    // A Class, or a script's.
    static Ref<Object> find(Text name);
    static Ref<Object> create(Text name, Rest arguments = {});
    static Value getStatic(Text name, Text member);
    static Value callStatic(Text name, Text operation, Rest arguments = {});
    // Of the class's `instance`; null also while it has none.
    static Value callInstance(Text name, Text operation, Rest arguments = {});
    static Value getOfInstance(Text name, Text member);

    // For what lives outside the context: its callbacks end with this run of the application.
    static void endWithRun(Ref<Object> object);
    // The names that were asked for in vain since the last call, with commas between them.
    static Text takeMissing();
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
