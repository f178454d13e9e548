/*
 * Check hasMultipleResults first, since moveNextResult reads `roomStates` without a null test.
 */
#include "data/slot/SpinResponse.h"

bool SpinResponse::hasMultipleResults() const { return roomStates && !roomStates->isEmpty(); }
void SpinResponse::moveNextResult() { roomState = roomStates->shift(); }
