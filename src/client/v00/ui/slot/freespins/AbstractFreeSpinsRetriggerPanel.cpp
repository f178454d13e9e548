#include "v00/ui/slot/freespins/AbstractFreeSpinsRetriggerPanel.h"

#include "data/slot/SpinResult.h"
#include "v00/ui/slot/freespins/FreeSpinsRetriggerPanel.h"

void AbstractFreeSpinsRetriggerPanel::prepareComponent(Ref<SpinResult>) {}
