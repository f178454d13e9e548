#pragma once

#include "runtime/Runtime.h"

// Finds the classes of modules by their simple names. Modules are features, such as mini-games, that scripts can
// replace: if a loaded package contains a script class with the same full name, it is used instead of the program's own
// class. A name that the program doesn't have is an error.
class ModuleClasses : public Object {
    CLASS()
public:
    // Finds a class by its name. Returns the program's Class, or the class of a script.
    static Ref<Object> find(Text name);
    static Ref<Object> create(Text name, Rest arguments = {});
    static Value getStatic(Text name, Text member);
    static Value callStatic(Text name, Text operation, Rest arguments = {});
    // Calls a function of the class's only object, which is its static member `instance`. getOfInstance() reads one of
    // its members. Returns null if there is no such object.
    static Value callInstance(Text name, Text operation, Rest arguments = {});
    static Value getOfInstance(Text name, Text member);

    // Removes all callbacks of the object at the next restart of the application. This is needed for objects that no
    // context destroys.
    static void endWithRun(Ref<Object> object);
};

// One step in the start of the modules, as a row of a table. It names a static function, or a member function to call
// on a new object.
struct ModuleStep {
    enum Receiver { Static, NewObject };

    const char* className;
    const char* operation;
    Receiver receiver = Static;
    bool (*isWanted)() = nullptr;

    static bool inMirtaz();
    static void run(std::span<const ModuleStep> steps);
};
