/*
 * Replaces the signals at each call, so listeners must register again after init().
 */
#include "common/CommonSignals.h"

void CommonSignals::init()
{
    notifyError = make<Signal<Text>>();
    roomDestroying = make<Signal<>>();
    PakReadIOError = make<Signal<Text>>();
}
