/*
 * Clears the room's shared instance before the base class ends the sounds.
 */
#include "v00/ui/baccarat/BaccaratSounds.h"

void BaccaratSounds::destroy()
{
    instance = nullptr;
    TableSounds::destroy();
}
