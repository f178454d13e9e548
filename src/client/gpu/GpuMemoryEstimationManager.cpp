/*
 * Adds up the bytes that callers report for PNG and CTEX, and writes them to the debug log after
 * each change, next to the memory figures of the application and the GPU. The two sums are only as
 * exact as these reports.
 */
#include "gpu/GpuMemoryEstimationManager.h"

#include "Platform.h"
#include "platform/application/Application.h"
#include "platform/clock/Clock.h"
#include "platform/display/Window.h"
#include "platform/log/Log.h"

static constinit Log logger(GpuMemoryEstimationManager::record);

static void logStatus()
{
    // Checked first, because building the message queries the application and the window.
    if (logger.isDebugEnabled())
        logger.debug("{0}", GpuMemoryEstimationManager::getMemoryStatusMessage());
}

void GpuMemoryEstimationManager::incPngMemBytes(double bytes)
{
    _pngBytes += bytes;
    logStatus();
    if (_pngBytes < LIMIT_BYTES || !Platform::current || !Platform::current->isAndroidOrIos())
        return;
    int now = Clock::the().milliseconds();
    if (now - lastAlertDisplayTime > ALERT_INTERVAL)
        lastAlertDisplayTime = now;
}

void GpuMemoryEstimationManager::incCtexMemBytes(double bytes)
{
    _ctexBytes += bytes;
    logStatus();
}

// Returns the number with one decimal if it is below 100, padded to six characters.
static std::string figure(double megabytes)
{
    // 99.5 becomes "99.5" and two spaces, 250.4 becomes "250" and three. This padding also
    // separates the figure from the label after it.
    char text[32];
    std::snprintf(text, sizeof text, "%-6.*f", megabytes < 100 ? 1 : 0, megabytes);
    return text;
}

Text GpuMemoryEstimationManager::getMemoryStatusMessage()
{
    // The factor is about 1 / 1048576, which turns bytes into megabytes.
    double ram = Application::isThere() ? Application::the().totalMemory() * 9.54e-7 : 0;
    double gpu = Window::isThere() ? Window::the().gpuMemory() : -1;
    // A negative value means that the GPU memory is unknown. It is shown as -1.0, whereas dividing
    // it first would give -0.0.
    return "Memory Stats:  RAM: " + figure(ram) + "GPU: " + figure(gpu < 0 ? -1 : gpu / (1 << 20))
        + " PNG: " + figure(_pngBytes / (1 << 20)) + " CTEX: " + figure(_ctexBytes / (1 << 20));
}
