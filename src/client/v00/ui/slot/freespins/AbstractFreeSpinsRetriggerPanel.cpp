/*
 * Gives panels that need no preparation an empty default for it.
 */
#include "v00/ui/slot/freespins/AbstractFreeSpinsRetriggerPanel.h"

#include "data/slot/SpinResult.h"

void AbstractFreeSpinsRetriggerPanel::prepareComponent(Ref<SpinResult>) {}
