#pragma once

#include "runtime/Enum.h"

// How much of a package file is read.
class PakReadLevel : public Enum {
    CLASS()
public:
    static Constant<PakReadLevel> Version, PakInformation, BinaryDataDefinitions, Full;
};
