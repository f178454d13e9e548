/*
 * Starts the native zip extension once and records in `active` whether it can be used.
 */
#include "services/zip/ZipService.h"

#include "platform/extensions/Device.h"
#include "platform/log/Log.h"

void ZipService::init()
{
    // The flag is set before the start, so a failed start isn't repeated.
    if (std::exchange(_isInitialised, true))
        return;
    active = false;
    try {
        NativeZip::the().start();
        active = NativeZip::the().isSupported();
        if (!active)
            Log(record).error("The zip extension has started, but is not supported on this device");
    } catch (const Error& error) {
        Log(record).error("The zip service has failed to start: {0}", error.stackText());
    }
}
