#pragma once

#include "platform/Service.h"

// Knows the folders in which the device keeps the program's files.
class Directories : public Service<Directories> {
    CLASS()
public:
    Text application; // The installed program. Read only.
    Text storage; // Only for this program.
    Text cache; // Only for this program. The system may delete files here.
    Text documents;
    Text user;

    // Returns the folders that a desktop computer has for a program with this name.
    static Ref<Directories> ofDesktop(Text program);
};
