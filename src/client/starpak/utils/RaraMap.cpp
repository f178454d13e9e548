/*
 * Creates the shared map on first use and replaces it with an empty one at every restart signal.
 */
#include "starpak/utils/RaraMap.h"

#include "common/ApplicationRestartSignal.h"

Ref<HashMap> RaraMap::map()
{
    if (!_map) {
        onRestart();
        // Runs only once, because onRestart() never leaves `_map` null again.
        ApplicationRestartSignal::signal()->add(&RaraMap::onRestart);
    }
    return _map;
}

void RaraMap::onRestart() { _map = make<HashMap>(); }
