#pragma once

#include "platform/Service.h"

// Where the device keeps the program's files.
class Directories : public Service<Directories> {
    CLASS()
public:
    Text application; // As installed; read only.
    Text storage; // Private to the program.
    Text cache; // The system may empty it.
    Text documents;
    Text user;

    // Those of a desktop computer, for a program of that name.
    static Ref<Directories> ofDesktop(Text program);
};
