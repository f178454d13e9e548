#pragma once

#include "runtime/Runtime.h"

// Finds the classes of module features by their simple names. If the module packages contain a class with the same full
// name, it replaces the program's own class. A name that the program doesn't have is an error.
class ModuleClasses : public Object {
    CLASS()
public:
    // Finds a class by its name. Returns the program's Class, or the class of a script.
    static Ref<Object> find(Text name);
    static Ref<Object> create(Text name, Rest arguments = {});
    static Value getStatic(Text name, Text member);
    static Value callStatic(Text name, Text operation, Rest arguments = {});
    // callInstance() calls a function of the class's `instance`, and getOfInstance() reads one of its members. They
    // return null if there is no instance.
    static Value callInstance(Text name, Text operation, Rest arguments = {});
    static Value getOfInstance(Text name, Text member);

    // Removes all callbacks of the object at the next restart. This is needed for objects outside of a context.
    static void endWithRun(Ref<Object> object);
};

// A row of the tables that list how the modules start. It names a static function, or a member function to call on a
// new object.
struct ModuleStep {
    enum Receiver { Static, NewObject };

    const char* className;
    const char* operation;
    Receiver receiver = Static;
    bool (*isWanted)() = nullptr;

    static bool inMirtaz();
    static void run(std::span<const ModuleStep> steps);
};
