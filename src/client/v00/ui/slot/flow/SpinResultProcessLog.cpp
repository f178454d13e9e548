/*
 * Starts the log empty, publishes it as the current instance and withdraws it.
 */
#include "v00/ui/slot/flow/SpinResultProcessLog.h"

void SpinResultProcessLog::init()
{
    clear();
    instance = this;
}

void SpinResultProcessLog::destroy() { instance = nullptr; }
