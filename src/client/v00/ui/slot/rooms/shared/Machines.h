#pragma once

#include "v00/ui/slot/rooms/shared/MachineSpec.h"

// Creates the rows that describe the slot machines. Use MachineSpec::all(), which keeps them.
std::vector<MachineSpec> createMachines();
