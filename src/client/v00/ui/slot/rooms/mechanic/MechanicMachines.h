#pragma once

#include "v00/ui/slot/rooms/mechanic/MechanicSpec.h"

// Creates the descriptions of all classic machines.
std::vector<MechanicSpec> makeMechanicRows();
