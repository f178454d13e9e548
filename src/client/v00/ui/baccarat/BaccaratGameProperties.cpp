/*
 * Waits for the room's signal before it reads the table's settings, once.
 */
#include "v00/ui/baccarat/BaccaratGameProperties.h"

#include "v00/ui/baccarat/BaccaratRoomSignals.h"

void BaccaratGameProperties::init() { signals->initGameProperties()->addOnce(this, &BaccaratGameProperties::load); }
